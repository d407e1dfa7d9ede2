import { isIPv6 } from 'node:net';
import { MINUTE, SECOND } from './clock';
import type { Live } from './live/live';
import { Refusal } from './refusal';

/** Refuses whatever comes more than `most` times in `ms` under this key. */
export async function limit(live: Live, key: string, most: number, ms = MINUTE, error = 'rate'): Promise<void> {
  const { count, msLeft } = await live.count(key, ms);
  if (count > most) throw new Refusal(429, error, { retry: Math.ceil(msLeft / SECOND) });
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
