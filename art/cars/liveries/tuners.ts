// Liveries of the street and rally cars, by skin id.
import { BLACK, GOLD, type Livery, WHITE } from './livery';

/** An ocean trench lit from below. */
export const r34_bay: Livery = {
  gear: 'wide',
  paint(b) {
    b.coat('^0:#04164e 0.45:#0a38b0 1:#1458e0');
    b.halftone([-10, 55], 64, 'rgba(0,224,255,0.3)', 6);
    b.neon('-2,78 22,78 30,30,20 70,30,20 76,66 102,66', 15, '#3cecff');
    b.neon('34,44 66,44', 8, '#3cecff');
  },
};

/** A prototype's dazzle, with the whole spectrum breaking through. */
export const m2_proto: Livery = {
  gear: 'wide',
  paint(b) {
    b.coat(BLACK);
    b.shards([0, 100], [0, 170], 150, 380, ['#2c2d30', '#4a4c50', '#1c1c1e']);
    // One string of stops serves the flash, the small shards and the spine, so a change of hue
    // here reaches them together.
    const spectrum = '0:#8a2be2 0.2:#2a5cff 0.4:#10d0e0 0.58:#40e050 0.76:#ffe020 1:#ff7a10';
    b.shape('-2,96 30,88 26,76 102,64 102,44 40,50 44,62 -2,66', spectrum, WHITE, 6);
    b.shards([10, 90], [10, 45], 16, 420, [spectrum]);
    b.spine(26, spectrum);
  },
};

/**
 * The name of an export here is its key in LIVERIES, because index.ts spreads this module whole.
 * Renaming it changes the skin id, and an export of the same name in exotics, spread later, would
 * replace it.
 */
export const hatch: Livery = {
  gear: 'duck',
  paint(b) {
    b.coat('#b80e2c');
    b.facets([-6, 70], 260, ['#4c0414', '#7a0820', '#a40c28', '#dc2444', '#f0506a']);
    b.shape('30,74 102,70 102,82 44,84', WHITE);
    b.slashes(27, 2, -3, 5, [WHITE, WHITE, WHITE], 0.55);
  },
};

export const golf: Livery = {
  gear: 'street',
  paint(b) {
    b.coat('^0:#3a1060 0.26:#b02c6c 0.44:#f47a28 0.62:#fcc838 1:#fce08a');
    b.disc(14, 74, 250, '#fff2b8');
    // Bars thin as they rise, being 7 - v / 14 high: the one at 10 ends near 16.3, the one at 70
    // ends at 72. They follow the disc so that they cut across it.
    for (const v of [10, 26, 40, 60, 70]) b.band(v, v + 7 - v / 14, '#3a1060');
    b.spine(30, GOLD);
  },
};

export const sahin: Livery = {
  gear: 'rally',
  paint(b) {
    b.coat(WHITE);
    b.band(-20, 46, '#1a44a0');
    b.sweep(22, 56, 11, 14, ['#f0c020', '#e06818', '#c41c1c']);
    b.text('31', 10, 76, 170, BLACK);
    b.spray([0, 100], [-5, 55], 700, 13, 'rgba(132,96,56,0.7)');
  },
};

export const honda: Livery = {
  gear: 'race',
  paint(b) {
    b.coat('#f6cc10');
    b.shape('-2,-20 -2,240 22,240 44,-20', BLACK);
    // Fourteen leaning bars, 2 wide and 3.1 apart, stand on 16 while their tops drop by 4.6 a
    // step. The first reaches 88 and the last, from 70.3, only 28.2. A bar at i = 16 would have
    // its top at 14.4, below its own foot, so the loop can't grow past 16 bars.
    for (let i = 0; i < 14; i++)
      b.shape(
        `${30 + i * 3.1},16 ${31 + i * 3.1},${88 - i * 4.6} ${33 + i * 3.1},${88 - i * 4.6} ${32 + i * 3.1},16`,
        i < 5 ? '#e0141c' : BLACK,
      );
    // Follows the slanted edge of the black tail, 22,240 to 44,-20, one unit further toward the
    // nose; move the two together.
    b.line('23,240 45,-20', 26, '#e0141c');
    b.text('9', 10, 128, 150, '#f6cc10');
  },
};

export const rx7: Livery = {
  gear: 'wide',
  paint(b) {
    b.coat('^0:#141414 0.5:#2a2a2b 1:#3c3c3d');
    b.ridge(4, 52, 9, '^0:#ffb020 0.16:#f0500c 0.44:#5c0c04', 'peaks');
    b.ridge(-4, 26, 6, '#161616', 'peaks', '#ff8a18');
    b.spray([0, 90], [36, 150], 170, 11, '#ff7a1c');
  },
};

export const z350: Livery = {
  gear: 'wide',
  paint(b) {
    b.coat('0:#55575a 0.6:#a4a6a8 1:#c8c9ca');
    b.halftone([-10, 45], 52, '#202021');
    b.blades(58, 6, 1500, [26, 26], 4, 70, BLACK, 6.5);
    b.blades(56.6, 12, 1300, [26, 26], 4, 38, '#e01c18', 6.5);
  },
};

export const evo8: Livery = {
  gear: 'wide',
  paint(b) {
    b.coat('#18191a');
    b.weave(130, [[0, 5, 'rgba(170,240,20,0.22)']]);
    // Each chevron is w wide and points 9 units toward the nose at height 52. The starts and
    // widths leave an equal gap of 4 between neighbours, as in 56 - (44 + 8) and 35 - (28 + 3), so
    // a new width needs a new start too.
    for (const [u, w] of [
      [56, 13],
      [44, 8],
      [35, 5],
      [28, 3],
    ])
      b.shape(`${u},4 ${u + 9},52 ${u},100 ${u + w},100 ${u + w + 9},52 ${u + w},4`, '#b4f014');
    b.shape('84,-20 93,52 84,200 103,200 103,-20', '#b4f014');
    b.spine(24, '#b4f014');
  },
};

export const impreza: Livery = {
  gear: 'rally',
  paint(b) {
    b.coat('^0:#1440b0 0.6:#2270e4 1:#4a9cf4');
    b.disc(16, 86, 120, '#f8d428');
    b.ridge(34, 50, 15, '^0.2:#8cb8ec 0.5:#ffffff', 'peaks');
    b.ridge(12, 34, 11, '#0c2478', 'peaks', '#f8d428');
    b.number('5', '#0c2478', '#f8d428', 'square');
  },
};

export const c63: Livery = {
  gear: 'race',
  paint(b) {
    b.coat('0:#141415 0.4:#3a3c3e 0.75:#b8bcc0 1:#dcdfe2');
    b.halftone([0, 70], 46, 'rgba(16,200,184,0.75)');
    b.neon('-2,86 30,84,900 62,30,900 102,40', 20, '#20f0d8');
    b.neon('-2,60 26,58,900 56,14,900 102,20', 8, '#20f0d8');
  },
};

export const m2: Livery = {
  gear: 'race',
  paint(b) {
    b.coat(WHITE);
    b.facets([-6, 72], 230, ['#5a1cb0', '#2448e0', '#14a8e8', '#28d080', '#f8d820', '#f4701c', '#e82468']);
    b.line('30,52 58,52 60,76 63,22 66,64 68,52 102,52', 18, BLACK);
  },
};

export const supra: Livery = {
  gear: 'street',
  paint(b) {
    b.coat('^0:#d85808 0.5:#f8941c 1:#ffb838');
    b.halftone([-14, 44], 120, '#5a2406', 6);
    // The dark blades come first because the pale set shares their anchor but is shorter and
    // narrower, which leaves a dark rim.
    b.blades(84, 26, 2700, [3, 13], 4, 50, BLACK);
    b.blades(84, 26, 2300, [5, 11], 3, 24, '#fff0c0');
  },
};

export const r34: Livery = {
  gear: 'race',
  paint(b) {
    b.coat('0:#dcecf8 1:#f6f9fc');
    b.facets([-6, 62], 210, ['#0c3488', '#1c64cc', '#50a4ec', '#a4d4f8']);
    b.shards([30, 92], [6, 60], 30, 620, ['#1c64cc', '#7cc0f4', '#0c3488']);
  },
};

export const m3gtr: Livery = {
  gear: 'street',
  paint(b) {
    b.coat('#1440b8');
    for (const [from, v, turn, to] of [
      [2, 86, 30, 60],
      [2, 68, 24, 72],
      [28, 20, 44, 68],
      [36, 10, 54, 74],
      [60, 88, 80, 96],
    ]) {
      // Lines above 50 step down by 18 and the others step up by 20, so they bend toward the
      // middle. The first row runs along 86 to 30, drops to 68 by 33 and goes on to 60.
      const end = v + (v > 50 ? -18 : 20);
      b.line(`${from},${v} ${turn},${v} ${turn + 3},${end} ${to},${end}`, 16, '#dfe6ee');
      b.disc(to, end, 30, '#dfe6ee');
      // Repeats the coat colour on top of the larger disc, so that it reads as a ring; a new coat
      // colour has to be copied here.
      b.disc(to, end, 14, '#1440b8');
    }
    b.shape('-2,104 -2,240 70,240 70,104', '#c8ced6');
  },
};

export const p993: Livery = {
  gear: 'duck',
  paint(b) {
    b.coat('#f2ead6');
    ['#c02418', '#ec7418', '#f4bc24'].forEach((colour, i) => {
      // Stripes start and end 15 apart but close to 12 and 13 at the two bends. The first goes
      // through 58, 70, 22 and 20, the last through 88, 94, 48 and 50.
      b.line(`-2,${58 + i * 15} 20,${70 + i * 12},700 44,${22 + i * 13},700 102,${20 + i * 15}`, 92, colour);
    });
    b.number('3', BLACK, WHITE);
  },
};

export const passat_ks_a: Livery = {
  gear: 'street',
  paint(b) {
    b.coat('0:#b8a0ec 0.2:#8cd0f0 0.4:#a8f0d4 0.58:#f8ecc0 0.78:#f8b4d4 1:#b4b8f8');
    // A ribbon goes out along its first four corners and back along the last two, so it is 16 deep
    // at 30, 14 deep at 64 and runs to a point at both ends.
    for (const v of [10, 40, 70])
      b.shape(
        `-2,${v} 30,${v + 40},900 64,${v - 20},900 102,${v + 20} 64,${v - 6},900 30,${v + 56},900`,
        'rgba(255,255,255,0.5)',
      );
    b.spray([0, 100], [0, 160], 260, 7, '#ffffff');
    // Comes after the flecks, which reach up to 160, so that the dark top covers those above 106.
    b.band(106, 260, '#26222e');
  },
};

export const fabiars_ks_a: Livery = {
  gear: 'rally',
  paint(b) {
    b.coat(WHITE);
    b.shape('-2,-20 -2,150 26,96 20,80 62,50 52,40 102,30 102,-20', '#2ca838');
    b.shards([0, 70], [10, 100], 34, 520, [BLACK, '#9ce028', '#146020']);
    b.number('22', BLACK, '#f8d820', 'square');
    b.spray([0, 100], [-5, 60], 600, 13, 'rgba(120,88,52,0.7)');
  },
};

export const w124_ks_a: Livery = {
  gear: 'duck',
  paint(b) {
    b.coat('#151312');
    for (const v of [62, 90]) b.line(`1,${v} 99,${v}`, 10, GOLD);
    b.arches(40, 12, GOLD);
    b.blades(52, 68, 900, [-2, 12], 4, 16, GOLD);
    // Mirrors the fan above about u = 54: the anchors lie 2 either side of it and the signs of the
    // length and angles are turned. Change both calls alike.
    b.blades(56, 68, -900, [2, -12], 4, -16, GOLD);
    b.shape('54,58 51.6,72,30 51.6,92 56.4,92 56.4,72,30', GOLD, '#151312');
    b.spine(22, GOLD);
  },
};

export const leon_ks_b: Livery = {
  gear: 'street',
  paint(b) {
    b.coat('0:#e8f4fc 0.45:#6cb8f0 0.6:#28305c 1:#200808');
    b.facets([-6, 50], 200, ['#ffffff', '#c4e4fc', '#7cc0f4', '#3884dc']);
    b.flames(42, '0.4:#d01410 0.7:#f87814 1:#ffd840', '#ffe9a0');
  },
};

export const leon_ks_a: Livery = {
  gear: 'wide',
  paint(b) {
    b.coat('#46494d');
    b.shape('-2,-20 -2,240 38,240 22,-20', BLACK);
    b.slashes(22, 5, 6.4, 16, ['#cc7c3c', '#cc7c3c', '#cc7c3c'], 1.9);
    b.checks([0, 20], 66, 3, 11, ['#cc7c3c', BLACK]);
    b.number('1', BLACK, '#e0a060', 'square');
    b.spine(24, '#cc7c3c');
  },
};

export const i20n_ks_b: Livery = {
  gear: 'rally',
  paint(b) {
    b.coat('#84bce8');
    b.shape('-2,-20 -2,104 20,100 48,20 102,12 102,-20', '#102c70');
    // Shares the corners 20,100, 48,20 and 102,12 with the navy shape, so the orange lies along
    // its upper edge without a gap.
    b.shape('20,100 27,100 53,30 102,24 102,12 48,20', '#f04820');
    b.shards([56, 96], [46, 90], 10, 460, [WHITE]);
    b.number('11', '#102c70', WHITE, 'square', '#f04820');
  },
};

export const s2000_ks_a: Livery = {
  gear: 'duck',
  paint(b) {
    b.coat('#fcd850');
    b.rays(22, 50, 18, '#fca830');
    b.disc(22, 62, 270, '#fff4c8');
    b.ridge(30, 38, 15, '#28b4d0', 'waves', WHITE);
    b.ridge(8, 30, 11, '#1058a8', 'waves', WHITE);
  },
};

export const scirocco_ks_a: Livery = {
  gear: 'race',
  paint(b) {
    b.coat('^0:#281470 0.5:#4a28b0 1:#1c1c20');
    b.ridge(10, 36, 14, '#2c78e8', 'waves', '#bfe4ff');
    b.neon('-2,96 18,78 16,94 44,62 41,82 70,50 68,66 100,44', 10, '#ffe838');
    b.shape('-2,100 20,84 17,100 46,68 43,88 72,54 40,70 42,54 14,82 16,70', '#ffe838');
  },
};

export const golf8_ks_a: Livery = {
  gear: 'street',
  paint(b) {
    b.coat('#c8141c');
    // The second coat has to run inside the callback, which confines it to the tail; outside, it
    // would paint over the red.
    b.within('-2,-20 -2,240 30,240 62,-20', () => {
      b.coat('#1c1c1e');
      b.weave(250, [
        [0, 84, 'rgba(150,152,156,0.36)'],
        [110, 20, '#d8181c'],
        [170, 9, 'rgba(255,255,255,0.8)'],
      ]);
    });
    // Drawn outside the callback, along the slanted edge of the confined area, so it can lie over
    // both colours and cover the join.
    b.line('30,240 62,-20', 24, WHITE);
  },
};

export const golf8_ks_gumus: Livery = {
  gear: 'race',
  paint(b) {
    b.coat('0:#70747a 0.5:#c4c8ce 1:#e6e8ec');
    // Heights climb by 12 while the remainder staggers the starts: 94, 77, 90, 73, 86, 69, 82. The
    // fifth, at 86 and height 64, is the red one.
    for (let i = 0; i < 7; i++)
      b.blades(94 - ((i * 17) % 30), 16 + i * 12, 2900, [1, 1], 1, 22, i === 4 ? '#d8141c' : '#1c1d1f');
    b.band(106, 260, BLACK);
  },
};

/** The police's own estate; the patrol car wears it too. */
export const rs6c8_polis: Livery = {
  paint(b) {
    b.coat(WHITE);
    b.shape('-2,-20 -2,96 20,92 30,70 72,66 80,84 102,80 102,-20', '#12348c');
    b.checks([29, 72], 12, 2, 10, ['#e4ec20', '#1c58d8']);
    // Retraces the upper edge of the blue corner for corner, so both strings must change together.
    b.line('-2,96 20,92 30,70 72,66 80,84 102,80', 20, '#e4ec20');
    b.text('POLICE', 51, 50, 138, WHITE);
  },
};
