import { randomUUID } from 'node:crypto';
import { SECOND } from './clock';
import type { Server } from './service';

/** So long after its process has died, a lease is free again. */
export const LEASE_MS = 9 * SECOND;
const RENEW_EVERY = LEASE_MS / 3;

export interface Lease {
  release(): Promise<void>;
}

/**
 * The right to be the one process that does something; null when another has it. It is renewed until released.
 * `lost` is called if another process has taken it meanwhile, because this one stalled or was cut off.
 */
export async function takeLease({ live, clock }: Server, name: string, lost: () => void): Promise<Lease | null> {
  const key = `lease:${name}`;
  const holder = randomUUID();
  if (!(await live.swap(key, null, holder, LEASE_MS))) return null;
  let released = false;

  const stillOurs = async () =>
    (await live.swap(key, holder, holder, LEASE_MS)) || (!released && (await live.swap(key, null, holder, LEASE_MS)));
  async function renew(): Promise<void> {
    // While Redis is away, nobody else can take it either.
    const held = await stillOurs().catch(() => true);
    if (released) return;
    if (held) cancel = clock.after(RENEW_EVERY, renew);
    else lost();
  }
  let cancel = clock.after(RENEW_EVERY, renew);

  return {
    async release() {
      released = true;
      cancel();
      await live.swap(key, holder, null, 0).catch(() => {});
    },
  };
}
