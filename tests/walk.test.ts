/** The main screens in the two languages with the longest words. `npm run walk` goes through all screens in any. */
import { afterAll, expect, test } from 'vitest';
import { PLACES } from '../tools/walk/places';
import { openWalk } from '../tools/walk/walk';
import { closeGames } from './bench';

afterAll(closeGames);

test.each(['de', 'ru'] as const)(
  'in "%s" no main screen shows Turkish, or a text that is cut, clipped or covered',
  async (language) => {
    const walk = await openWalk(language, { width: 900 });
    const faults: string[] = [];
    for (const place of PLACES.filter(({ main }) => main)) {
      const sight = await walk.visit(place);
      faults.push(...sight.faults.map((fault) => `${place.name}: ${fault}`));
    }
    expect([...faults, ...walk.game.errors]).toEqual([]);
    await walk.game.close();
  },
  120_000,
);
