/** For random histories of devices against a test's server. `server/saves/histories.test.ts` shows one. */
import fc from 'fast-check';
import { FAULTS, type Fate } from './network';
import type { TestServer } from './server';

/** A bad network: each call of the value gives a fresh `network.fate`. A failing history shrinks to its fewest faults. */
export function faultsInTurn(share = 0.2): fc.Arbitrary<() => () => Fate> {
  const fate = fc.oneof(
    { withCrossShrink: true },
    { weight: Math.round(100 * (1 - share)), arbitrary: fc.constant<Fate>('pass') },
    { weight: Math.round(100 * share), arbitrary: fc.constantFrom<Fate>(...FAULTS) },
  );
  return fc.array(fate, { maxLength: 120, size: 'max' }).map((fates) =>
    Object.assign(
      (turn = 0) =>
        (): Fate =>
          fates[turn++] ?? 'pass',
      { [fc.toStringMethod]: () => fates.join(', ') },
    ),
  );
}

/** The coins that saves of this account have taken in, by the server's own books. */
export async function paidCredits({ inside }: TestServer, uid: string): Promise<number> {
  const paid = inside.database.selectFrom('credits').select('amount').where('uid', '=', uid).where('rev', '>', 0);
  return (await paid.execute()).reduce((sum, { amount }) => sum + amount, 0);
}
