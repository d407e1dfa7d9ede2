/** Every screen and window once in a wordy language, the main ones in another. `npm run walk` shows them in any. */
import { afterAll, expect, test } from 'vitest';
import { PLACES } from '../tools/walk/places';
import { openWalk } from '../tools/walk/walk';
import { closeGames } from './bench';

afterAll(closeGames);

test.each([
  ['ru', 'no screen', PLACES],
  ['de', 'no main screen', PLACES.filter(({ main }) => main)],
] as const)(
  'in "%s" %s shows Turkish, or a text that is cut, clipped, covered, or elsewhere on another display',
  async (language, _, places) => {
    const walk = await openWalk(language, { width: 900 });
    const faults: string[] = [];
    for (const place of places) {
      const sight = await walk.visit(place);
      const moved = await walk.moveWindow();
      faults.push(...[...sight.faults, ...moved].map((fault) => `${place.name}: ${fault}`));
    }
    expect([...faults, ...walk.game.errors]).toEqual([]);
    await walk.game.close();
  },
  600_000,
);
