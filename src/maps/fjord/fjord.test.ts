/*
 * Checks the fjord's pure rules without drawing anything: how distances fold into the 4800 m loop,
 * what the roadside holds at a given metre, and how strong the sunbeam is. The roadside tests walk
 * through the slots of one loop and turn them back into metres. Their exact counts rest on the
 * hash seeds, densities and spacings, so a change to any of these can move them.
 */
import { describe, expect, it } from 'vitest';
import { PXM } from '../../shell/raceLayout';
import { FJ_KENAR_GAP, nearSprite, roadsideProp } from './near';
import { lapX } from './pictures';
import { FJ_TUN, fjLocal, fjordAgacA, fjordEkoHedef, fjordKopru, fjordSec, fjYakin } from './route';
import { beamStrength } from './sunbeam';

/** Design units to the metre in the near layer. */
const NEAR = 0.55 * PXM;
const slotsOfALoop = (step: number) => Array.from({ length: Math.ceil((4800 * NEAR) / step) }, (_, slot) => slot);

describe('the loop', () => {
  it('repeats in both directions, and takes a broken distance for the start', () => {
    expect([-100, 9650, Number.NaN].map(fjLocal)).toEqual([4700, 50, 0]);
    // A section begins at its own first metre: 700 is already tunnel, while -1 folds to 4799.
    expect([699.9, 700, 4800, -1].map(fjordSec)).toEqual(['burun', 'tunel', 'kiyi', 'ada']);
    expect([fjordKopru(4800 + 4125), fjordKopru(2300)]).toEqual([
      { on: 1, t: 0.25, i: 1 },
      { on: 0, t: 0, i: -1 },
    ]);
  });

  it('looks across its seam for the nearest tunnel and the nearest islet', () => {
    // From 4700 the tunnel that starts at 700 is nearer on the next lap, at 5500, than 3700 m
    // back.
    expect([fjYakin(FJ_TUN, 4700 * PXM), fjYakin([], 0)]).toEqual([[5500, 5800], null]);
    // The islet at 120 comes round again at 4920, which is 125 m ahead of 4795.
    expect(lapX(120, 0, 0.14, 4795 * PXM)).toBeCloseTo(190 + 125 * 0.14 * PXM);
  });

  it("begins the echo with the car's nose", () => {
    expect([691, 698, 705, Number.NaN].map(fjordEkoHedef)).toEqual([0, 0.5, 1, 0]);
  });
});

describe('the roadside', () => {
  it('is wooded by section, and bare at tunnels and bridges', () => {
    const densities = { 2600: 1, 1100: 0.45, 1500: 0.3, 3500: 0.12, 200: 0.3, 4600: 0.3, 700: 0, 1000: 0, 1800: 0 };
    for (const [metre, density] of Object.entries(densities)) expect(fjordAgacA(+metre), metre).toBeCloseTo(density);
    const standing = (step: number) => slotsOfALoop(step).filter((slot) => nearSprite(slot, step)).length;
    // The steps are those of drawTreesAndRocks: 64 normally, 96 on the low tier.
    expect([standing(64), standing(96)]).toEqual([252, 169]);
  });

  it('has its lamps in the village alone', () => {
    // Undoes the slot-to-metre sum of roadsideProp, with 190 as the anchor.
    const metresOf = (prop: string) =>
      slotsOfALoop(FJ_KENAR_GAP)
        .filter((slot) => roadsideProp(slot) === prop)
        .map((slot) => Math.round((slot * FJ_KENAR_GAP - 190) / NEAR));
    const lamps = metresOf('lamp');
    expect([lamps.length, lamps[0], lamps.at(-1), metresOf('sign').length]).toEqual([11, 1224, 1596, 22]);
  });

  it('has no two signs side by side', () => {
    const signs = slotsOfALoop(FJ_KENAR_GAP).filter((slot) => roadsideProp(slot) === 'sign');
    expect(signs.filter((slot) => signs.includes(slot + 1))).toEqual([]);
  });
});

// A partly hidden sun gives the strongest beam here, stronger than one in the open.
it.each([
  ['in the open', 1, -3, 0.42],
  ['cut by a ridge', 0.357, -0.7, 1],
  ['just set', 0, 1.25, 0.25],
  ['long set', 0, 2.5, 0],
])('gives the beam of a sun %s its strength', (_, visible, depth, strength) => {
  expect(beamStrength(visible, depth)).toBeCloseTo(strength);
});
