/*
 * Checks that wear and repairs made on two devices, since both knew an engine as `WORN`, all count
 * when their choices are brought together. Only the total `d` is compared, which `choose` sums up
 * anew from the named wears.
 */
import { expect, test } from 'vitest';
import { choicesOf, choose, nameWears, withChoicesSince } from './choices';

const WORN = { d: 0.25, w: { 1000: 0.25 } };
const REPAIRED = { d: 0, w: {} };
const WORN_FURTHER = { d: 0.375, w: { 1000: 0.375 } };

test.each<[string, here: object, there: object, expected: number]>([
  ['wear on both', WORN_FURTHER, { d: 0.5, w: { 1000: 0.5 } }, 0.625],
  ['a repair here, and wear there', REPAIRED, WORN_FURTHER, 0.125],
  ['wear after a repair here, and wear there', { d: 0.5, w: { 2000: 0.5 } }, WORN_FURTHER, 0.625],
  ['a repair there, and wear here', WORN_FURTHER, REPAIRED, 0.125],
  ['a repair on both', REPAIRED, REPAIRED, 0],
  ['a repair here, and an older game that has done nothing', REPAIRED, { d: 0.25 }, 0],
  ['a repair here, and wear in an older game', REPAIRED, { d: 0.375 }, 0.125],
  [
    'a repair here, and wear in an older game that has been updated since',
    REPAIRED,
    { d: 0.375, w: { 0: 0.375 } },
    0.125,
  ],
  ['wear here, and a repair with wear after it in an older game', WORN_FURTHER, { d: 0.125 }, 0.25],
])('%s of an engine that both knew as worn', (_, here, there, expected) => {
  // A copy, since `nameWears` and `choose` write into the save and several rows share the same
  // constants.
  const save = { dmgs: { m2: structuredClone(there) } };
  const had = choicesOf({ dmgs: { m2: WORN } });
  // Has to come before `choicesOf(save)`: a bare `d` of 0.375 is first split into 0.25 for the
  // wear `1000` and 0.125 without a name, so a repair here takes back just the 0.25.
  nameWears(save, had);
  choose(save, withChoicesSince(had, choicesOf({ dmgs: { m2: here } }), choicesOf(save)));
  expect(save.dmgs.m2).toMatchObject({ d: expected });
});
