/** A short sample of `npm run monkey`. */
import { afterAll, expect, test } from 'vitest';
import { closeGames } from './bench';
import { playMonkey, SAVES } from './bench/monkey';

afterAll(closeGames);

// Both the faults and the visits are checked, because a run that never got past its first screen
// would have no faults either.
test('random touches, keys and interruptions break nothing, and the back button leads to the menu', async () => {
  const { faults, visits } = await playMonkey(SAVES.rich, 1, 120);
  expect(faults).toEqual([]);
  expect(Object.keys(visits).length, 'screens seen').toBeGreaterThan(2);
});
