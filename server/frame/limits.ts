import { isIPv6 } from 'node:net';
import { DAY, MINUTE, SECOND } from './clock';
import type { Live } from './live/live';
import { Refusal } from './refusal';
import type { OpenCall } from './routes';

/** Refuses whatever comes more than `most` times in `ms` under this key. One thing may count as several. */
export async function limit(live: Live, key: string, most: number, ms = MINUTE, error = 'rate', by = 1): Promise<void> {
  const { count, msLeft } = await live.count(key, ms, by);
  if (count > most) throw new Refusal(429, error, { retry: Math.ceil(msLeft / SECOND) });
}

/** While Redis is away nothing can be counted, and playing and saving go on. Guessing at codes must not. */
export function onlyRefusals(error: unknown): void {
  if (error instanceof Refusal) throw error;
}

/** Of what one address adds in a day to the records that stay. Behind a phone network's address lives a whole town. */
const BLOCK_BYTES = 4096;
const MOST_BLOCKS_A_DAY = 32_768;

/** The whole blocks that a text fills. */
export const blocksOf = (text: string): number => Math.floor(Buffer.byteLength(text) / BLOCK_BYTES);

/**
 * Refuses what adds so many blocks, once its sender's address has had its share. A save's size sways: what it gives up can
 * be taken again.
 */
export async function takeSpace({ live, address, afterCommit }: OpenCall, blocks: number): Promise<void> {
  const key = `space:${address}`;
  if (blocks > 0) await limit(live, key, MOST_BLOCKS_A_DAY, DAY, 'rate', blocks).catch(onlyRefusals);
  if (blocks < 0) afterCommit(async () => void (await live.count(key, DAY, blocks).catch(() => {})));
}

/** What counts as one address: of IPv6 the first half, since every household has a whole one to itself. */
export function networkOf(address: string): string {
  if (!isIPv6(address) || address.includes('.')) return address.replace(/^::ffff:/, '');
  const [head, tail = []] = address.split('::').map((part) => (part ? part.split(':') : []));
  const groups = [...head, ...Array<string>(8 - head.length - tail.length).fill('0'), ...tail];
  return groups
    .slice(0, 4)
    .map((group) => Number.parseInt(group, 16))
    .join(':');
}
