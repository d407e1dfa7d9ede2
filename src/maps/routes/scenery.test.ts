/** What stands where along the three routes. Pictures and sprites are stand-ins that only tell their names. */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { FONT_RDY, shell, type Tier } from '../../shell/state';
import { S } from '../../vehicle/state';
import { EU_MAP, europe } from '../europe/module';
import { EU_LVL, euYonAd } from '../europe/namedSigns';
import { EU_ADL } from '../europe/signs.data';
import { JP_CABLE } from '../japan/bridge';
import { JP_MAP, japan } from '../japan/module';
import { JP_ROWS } from '../japan/rows';
import { sheetOf } from '../pictures/sheet';
import { EU, US } from '../state';
import { US_CABLE } from '../usa/bridge';
import { US_MAP, usa } from '../usa/module';
import { US_ROWS } from '../usa/rows';
import { EMPTY } from './rows';
import { kabloH } from './suspension';

// All is drawn as it is, not as a copy of its size.
vi.mock('../pictures/cells', () => ({ beginCells() {}, copyCell: () => false }));
// Other exports of the module stay real; this one class never reports a steady state, in whatever
// test it is used.
vi.mock('../../render/lean', async (load) => ({
  ...(await load<object>()),
  Steadiness: class {
    isSteady = () => false;
  },
}));

const MAPS = { usa: [US_MAP, usa], europe: [EU_MAP, europe], japan: [JP_MAP, japan] } as const;
/**
 * A picture that is not listed here gets a width of 2000, so the left edges expected below depend
 * on these figures.
 */
const WIDTHS: Record<string, number> = {
  vya: 1200,
  tren: 300,
  tramvay: 100,
  taksi: 48,
  tekne: 124,
  kule: 110,
  agizY: 336,
  agizD: 336,
};

const HEIGHT = 100;

/**
 * The cast hides that only these three members exist: code under test may read the size, and
 * `drawImage` below reads the `id`.
 */
const named = (id: string, width: number) => ({ id, width, height: HEIGHT }) as HTMLCanvasElement;

/** The upper edge of each when it was last drawn. */
const tops: Record<string, number> = {};

/** The left edge of every picture and sprite that is drawn with the car at a route metre, by its name. */
function drawnAt(name: keyof typeof MAPS, metre: number): Record<string, number[]> {
  const [{ store }, { layers }] = MAPS[name];
  const drawn: Record<string, number[]> = {};
  const drawImage = ({ id }: HTMLCanvasElement, ...place: number[]) => {
    // Counting from the end finds the destination in both the five- and the nine-argument form of
    // `drawImage`, because both close with x, y, width and height.
    tops[id] = place.at(-3) ?? Number.NaN;
    // Repeated drawings append, and a key keeps the place of its first drawing, so key order is
    // drawing order; `find` and `findLast` below rely on that.
    drawn[id] = [...(drawn[id] ?? []), Math.round(place.at(-4) ?? Number.NaN)];
  };
  // The transform reads as the identity, and any other member is a function that does nothing.
  // Translations and scales are therefore not applied: the edges recorded are the raw arguments.
  const members: Record<string | symbol, unknown> = { drawImage, getTransform: () => ({ a: 1, b: 0, e: 0 }) };
  shell.ctx = new Proxy(shell.ctx ?? {}, { get: (_, member) => members[member] ?? (() => {}) });
  vi.spyOn(store, 'hold').mockImplementation(() => {});
  vi.spyOn(store, 'preload').mockImplementation(() => {});
  vi.spyOn(store, 'kat').mockImplementation((key) => sheetOf(named(key, WIDTHS[key] ?? 2000)));
  // Every sprite counts as baked already, so `canvasOf` returns at once and no paint job runs. The
  // `@` keeps baked sprites apart from pictures of the same name.
  vi.spyOn(store, 'baked').mockImplementation((key) => named(`@${key}`, 100));
  // A metre is 22 units, so this scroll puts the car's own metre at x = 120, the figure from which
  // many expectations below are reckoned.
  layers?.far?.(22 * metre, 0, metre);
  layers?.behindRoad?.(22 * metre, 0, metre);
  return drawn;
}

/** The picture that fills the left of the view, among those whose name begins so. */
const tileAt = (name: keyof typeof MAPS, metre: number, prefix: RegExp): string | undefined =>
  Object.entries(drawnAt(name, metre)).find(([key, lefts]) => prefix.test(key) && lefts.includes(-40))?.[0];

beforeEach(() => {
  vi.stubGlobal('Image', class {});
  Object.assign(shell, { DW: 960, GQUAL: 'hi', SCREEN: 'game' });
  Object.assign(S, { wOff: 0, time: 0 });
  US.bas = EU.bas = 0;
  FONT_RDY.ok = true;
});

describe('the roadside', () => {
  const _ = EMPTY;

  it.each([
    [US_ROWS.krs, [1, 5, 1, 1, 5, _, 1, _, _, 1, _, 5, 1, 4, _, _, _, _, _, _, _, _, _, _, _]],
    [JP_ROWS.kir, [5, 1, 5, _, 1, _, 5, _, _, _, _, 6, 3]],
  ])('is the same on every device', (row, cells) => {
    // The list serves twice: its length says how many slots are asked for, and its values are the
    // choices that must come out.
    expect(cells.map((_cell, slot) => row.kenarSec(slot, false))).toEqual(cells);
  });

  it('has lamps and signs at fixed metres, but no signs in New York', () => {
    // Nested arrays must match in length too, so exactly one lamp, at 22 * 26 - 4 = 568, and one
    // sign, at 99, may be drawn.
    expect(drawnAt('usa', 310)).toMatchObject({ '@lamba': [22 * (336 - 310) - 4], '@tab': [22 * 7 - 55] });
    expect(drawnAt('usa', 9910)).not.toHaveProperty('@tab');
  });

  it.each<[Tier, boolean]>([
    ['mid', true],
    ['lo', false],
  ])("on tier %s names Europe's places as the car passes them: %s", (tier, shown) => {
    shell.GQUAL = tier;
    // This is metre 2180. Where the sign is not drawn, `left` is undefined, the sum below becomes
    // NaN and the comparison gives false.
    const [left] = drawnAt('europe', 1712 + 0.36 * 1300)['@lv:nl:Muiden'] ?? [];
    expect(Math.abs(left + 46 - 120) <= 23).toBe(shown);
  });

  it('never shows two direction signs at once', () => {
    // Left edges are gathered over all matching keys, so one sign drawn twice counts as crowded
    // just like two different ones.
    const crowded = (metre: number) =>
      Object.entries(drawnAt('europe', metre)).flatMap(([key, lefts]) => (/^@lv:(mavi|yesil)/.test(key) ? lefts : []))
        .length > 1;
    const metres = Array.from({ length: 160 }, (_, i) => 3030 + 50 * i);
    expect(metres.filter(crowded)).toEqual([]);
  });

  it.each([US_ROWS.col, US_ROWS.krs])('never repeats a sign in one view', ({ kenarSec, sheet }) => {
    // This gives 35 slots, so two equal signs must stand at least that far apart.
    const inView = Math.ceil(1600 / 46);
    const signs = Array.from({ length: 5000 }, (_slot, i) => kenarSec(i, false)).map((cell, i) => ({ cell, i }));
    const built = signs.filter(({ cell }) => sheet.levhaMi(cell));
    // Without enough signs the check for repeats would pass on an empty list and prove nothing.
    expect(built.length).toBeGreaterThan(10);
    expect(
      built.filter(({ cell, i }) => built.some((other) => other.cell === cell && other.i > i && other.i - i < inView)),
    ).toEqual([]);
  });

  it('points to the next place in the Alps, and bakes each name once', () => {
    expect([0, 0.3, 0.9].map((share) => euYonAd(EU_ADL.alp, share))).toEqual(['Walenstadt', 'Andermatt', 'Gotthard']);
    expect([EU_LVL.length, new Set(EU_LVL.map(({ key }) => key)).size]).toEqual([20, 20]);
  });
});

describe('the bands of tiles', () => {
  it.each<[keyof typeof MAPS, RegExp, number, string | undefined]>([
    ['usa', /^sfY/, 10, 'sfY3'],
    ['usa', /^sfY/, 1150, 'sfY3'],
    ['usa', /^sfY/, 1300, undefined],
    ['usa', /^nyY/, 9444 + 586, undefined],
    ['usa', /^nyY/, 9444 + 586 + 2 * 12_404, undefined],
    ['usa', /^nyY/, 9444 + 800, 'nyY1'],
    ['europe', /^(amsY|kopru)/, 860, 'kopru'],
    ['europe', /^alpY/, 9044 + 900, undefined],
    ['europe', /^alpY/, 9044 + 1600, 'alpY1'],
    ['japan', /^tkY/, 120, 'tkYa1'],
    ['japan', /^tkY/, 1400, 'tkY1'],
  ])('of %s, %s at %d m: %s', (name, band, metre, key) => {
    // Undefined means that no picture of the band has a copy beginning at -40, even if one is
    // drawn further right.
    expect(tileAt(name, metre, band)).toBe(key);
  });

  it('let the train run only on the deck of a viaduct that shows', () => {
    const trainAt = (seconds: number, metre = 9044 + 1250) => {
      S.time = seconds;
      return drawnAt('europe', metre).tren;
    };
    // The deck begins at 190 − 600 + 326, and the train is 300 long.
    expect([trainAt(1), trainAt(10), trainAt(20), trainAt(10, 9200)]).toEqual([[-84], [76], undefined, undefined]);
  });
});

describe('the pavement', () => {
  // Its ends fade into the view from just outside.
  it.each<[string, number, readonly number[]]>([
    ['ends where Amsterdam does', 1706, [120 - 22 * 1706, 120 + 22 * 6]],
    ['lies under the next overpass', 3018, [120 - 22 * 6, 120 + 22 * 6]],
    ['is still there when that is just out of view', 3033, [120 - 22 * 21, 120 - 22 * 9]],
    ['is missing in the countryside', 3300, []],
    ['begins with the bridge over the Rhine, and has no end in view', 4524, [120, Infinity]],
  ])('%s', (_, metre, stretches) => {
    // The stretches come from what the last drawing left behind, so this call is needed although
    // its result is dropped.
    drawnAt('europe', metre);
    // The numbers are a start and an end in view units. At metre 1706 the pavement ends 6 m ahead
    // of the car, at 120 + 132 = 252.
    expect(europe.pavedStretches?.()).toEqual(stretches);
  });
});

describe('tunnels and bridges', () => {
  it.each<[keyof typeof MAPS, readonly number[], readonly string[]]>([
    ['usa', [2900, 3460, 7672, 8232, 11_844], ['agizD', 'agizY', 'agizY', 'agizY', 'agizD']],
    ['europe', [6824, 7384, 8484, 9044, 11_344], ['agiz1', 'agiz1', 'agiz1', 'agiz2', 'agiz2']],
    ['japan', [5100, 5520], ['agizK', 'agizK']],
  ])('of %s begin and end in portals that suit the land outside', (name, borders, portals) => {
    const portalAt = (metre: number) => Object.keys(drawnAt(name, metre)).find((key) => key.startsWith('agiz'));
    expect(borders.map(portalAt)).toEqual(portals);
  });

  it('begin and end their lining on the faces, and show no land from within', () => {
    const entry = drawnAt('usa', 2900);
    // The lining's leftmost copy begins at the car, while the portal, 336 wide, runs from -122 to
    // 214 and so straddles that border.
    expect([Math.min(...entry['@tun']), entry.agizD]).toEqual([120, [120 - 242]]);
    // `US.ici` reflects the latest drawing, so it must be read before the next `drawnAt`. In the
    // last check the array is evaluated from left to right, which reads it after the exit is
    // drawn.
    expect(US.ici).toBe(1);
    // The list must be exact: anything of the land that was still drawn would add a key.
    expect(Object.keys(drawnAt('usa', 3200)).sort()).toEqual(['@tun', '@tun2', '@tun3', '@tun4']);
    // An exit is mirrored: its right edge is drawn first.
    expect([drawnAt('usa', 3460).agizY, US.ici]).toEqual([[-(120 + 242)], 0]);
  });

  it('cover every other border, unless a portal does', () => {
    // The last match is the cover drawn over the others. The optional `@` admits both pictures and
    // baked sprites.
    const covers = (name: keyof typeof MAPS, metres: number[]) =>
      metres.map((metre) => Object.keys(drawnAt(name, metre)).findLast((key) => /^@?(ankraj|ust|rhein)/.test(key)));
    expect(covers('usa', [1800, 2900, 5066])).toEqual(['ankraj', undefined, '@ustLevha']);
    expect(covers('europe', [1706, 3018, 4524, 5324])).toEqual(['@ust0', '@ust1', '@rhein', '@rhein']);
    expect(covers('japan', [1600, 2500])).toEqual(['ankraj0', 'ankraj1']);
  });

  it('leave no sky between the Rhine and its bank', () => {
    drawnAt('europe', 4950);
    // Canvas y grows downwards, so the bank's lower edge must lie below the water's upper edge:
    // the two overlap.
    expect(tops.rkpK1 + HEIGHT).toBeGreaterThan(tops['@su']);
  });

  it('hang their cables from end to tower to mid-span and back', () => {
    const bridge = { tip: '', a: 1000, b: 2100, i: 0 };
    const heights = [1000, 1190, 1370, 1550, 1910, 2100].map((metre) => kabloH(US_CABLE, metre, bridge));
    // The towers stand 190 m inside the ends. Metre 1370 is halfway from mid-span to a tower:
    // (2740 - 3100) / 720 = -0.5, whose square takes a quarter of the rise of 149 above the sag of
    // 3. A tower's own metre falls to the main span's formula, where the ratio is ±1 and gives the
    // full 152.
    expect(heights).toEqual([1.5, 152, 3 + 149 / 4, 3, 152, 1.5]);
    // This metre is 80 m from the far end, halfway to the tower, so it tests the side span's power
    // curve; a fractional power calls for a tolerant comparison.
    expect(kabloH(JP_CABLE, 2020, bridge)).toBeCloseTo(2 + 74 * 0.5 ** 1.6);
  });
});
