/** The edge of Europe's road: a strip ("şerit") for each region, and lanterns in Amsterdam and Bavaria. */

import { box, plate } from '../../shell/draw/shapes';
import { cone, every, fading, glazeDown, glow, grain, ledge, pole, rail, sheen, varyStones } from '../routes/brushes';
import { paintGuardRail } from '../routes/railing';
import { drawPosts, litPosts, type Posts, STRIP_W, seritCiz } from '../routes/rows';
import { glowing, panel, type Sprite, standing } from '../routes/sprites';
import { ink, levelInk, type Span, stage } from '../routes/stage';

/**
 * Builds the sprites along the near edge of Europe's road and the functions that draw them for a
 * stretch of it. Painters fill a strip 24 units high from y = 0 downwards, while lanterns stand on
 * y = 0 and reach up into negative y. `edge` ties a strip to optional lamps, and regions.ts takes
 * the result from `EU_EDGES` as each region's `edge`. The Rhine bridge has no entry here, since
 * its region uses `euKopruYol` instead.
 */
const EU_LAMBA_M = 38;
const W = STRIP_W;

/** The quay ("rıhtım") with its bollards. */
function euSrRihtim(): void {
  const brown = ink('#4a2a22', '#1c1414');
  box(levelInk('#9a968c', '#34363c'), 0, 20, W, 4);
  varyStones([0, 20, W, 4], 22, 4, 0.09);
  box(levelInk('#bdb9ae', '#45474e'), 0, 19, W, 1.5);
  grain('stone', 0.25);
  every(22, 6, W, (x) => {
    pole(brown, x, 10, 3.4, 10);
    rail(brown, x - 0.4, 9, 4.2, 1.6);
  });
}

/** The cycle ("bisiklet") path. */
function euSrBisiklet(): void {
  box(levelInk('#5c8a3c', '#1a2a1e'), 0, 13, W, 3);
  grain('earth', 0.7);
  box(levelInk('#a8503e', '#3c2426'), 0, 16, W, 8);
  // The dashes, 10 long in every 20, are left out in winter.
  if (!stage.winter) every(20, 0, W, (x) => box(ink('#eceae2', '#6a6e76'), x, 16.4, 10, 1.2));
  glazeDown(fading(0, 0.16), 0, 18, W, 6);
  grain('stone', 0.25);
  every(110, 30, W, (x) => {
    pole(ink('#f2f2ee', '#6e727a'), x, 4, 2.2, 10);
    pole(ink('#c8282a', '#5a2024'), x, 5, 2.2, 2);
  });
}

/** The motorway's barrier. */
function euSrBariyer(): void {
  every(80, 0, W, (x) => pole(ink('#7d8288', '#2b2f36'), x, 8, 4, 16));
  paintGuardRail(7, 1.6, 80, 2);
  every(220, 40, W, (x) => {
    pole(ink('#f2f2ee', '#6e727a'), x, 2, 3, 22);
    pole('#16181a', x, 6, 3, 3);
  });
}

/** The river wall ("duvar") of red sandstone. */
function euSrDuvar(): void {
  const joint = ink('#84523f', '#2a1f1e');
  box(ink('#a86a54', '#3c2c2a'), 0, 10, W, 14);
  // Tones vary in blocks of 26 by 7, the size that the joints below mark out: upright ones every
  // 26, and one at y = 17 that halves the wall's 14 units. Change these numbers together.
  varyStones([0, 10, W, 14], 26, 7, 0.1);
  every(26, 0, W, (x) => box(joint, x, 10, 1.2, 14));
  box(joint, 0, 17, W, 0.9);
  // The coping comes after the joints and covers their tops, as it spans y 8 to 11 and the wall
  // begins at 10.
  ledge(ink('#c08a72', '#4a3834'), 0, 8, W, 3, 3);
  glazeDown(fading(0, 0.24), 0, 18, W, 6);
  grain('stone', 0.3);
}

/** The pavement ("kaldırım"). */
function euSrKaldirim(): void {
  box(levelInk('#b0aa9e', '#383a40'), 0, 14, W, 8);
  varyStones([0, 14, W, 8], 30, 8, 0.06);
  every(30, 0, W, (x) => box(ink('#8a857a', '#282a30'), x, 14, 1, 8));
  glazeDown(fading(0.2, 0), 0, 14, W, 4);
  ledge(ink('#cbc7bd', '#46484f'), 0, 22, W, 2);
  grain('stone', 0.24);
}

/** The wooden fence ("çit"). */
function euSrCit(): void {
  every(24, 2, W, (x) => pole(ink('#6e4e30', '#261e1a'), x, 8, 3, 16));
  for (const y of [11, 17]) rail(ink('#8e6a42', '#30261f'), 0, y, W, 2.4);
  varyStones([3.5, 8, W - 3.5, 16], 24, 7, 0.07);
  grain('stone', 0.5);
}

/** The light of a lamp whose flame is at (x, y). */
export const lampLight = (key: string, x: number, y: number): Sprite =>
  glowing(key, [x - 36, y - 18, x + 36, 0], () => {
    cone('rgba(255,206,140,0.15)', x, y + 2, x - 26, x + 26);
    glow('rgba(255,220,160,0.5)', x - 8, y - 6, 16, 12);
    box('#fff0cc', x - 3, y - 2, 6, 4);
  });

/**
 * A function and not a constant, so that the colour is chosen whenever a lantern is painted.
 */
const iron = () => ink('#24282a', '#121416');

function paintGlass(x: number, y: number, w: number, h: number): void {
  box(ink('#dfe4e0', '#ffe2a6'), x, y, w, h);
  box(sheen(0.6), x + 0.8, y, 1.2, h);
  // Taking the bar's own 0.5 off the width keeps the last one inside the pane: at w = 6 they start
  // at 0, 2.75 and 5.5.
  for (const bar of [0, 0.5, 1]) box(iron(), x + bar * (w - 0.5), y, 0.5, h);
}

const CLASSIC_LANTERN = standing('lamba0', [-5, -97, 5, -2], () => {
  pole(iron(), -1.6, -86, 3.2, 84);
  paintGlass(-3, -93, 6, 7);
  plate(iron(), -4, -96, 8, 3, 1.4);
  rail(iron(), -4.5, -86, 9, 2);
});

const HANGING_LANTERN = standing('lamba1', [-2, -89, 17, -2], () => {
  pole(iron(), -1.6, -86, 3.2, 84);
  rail(iron(), -1.6, -88, 16, 3);
  plate(iron(), 10, -86, 6, 4, 1.2);
  paintGlass(9.5, -82, 7, 8);
});

/**
 * In the order of `LANTERNS`, with each flame inside its lantern's glass. The hanging one's glass
 * spans x 9.5 to 16.5 and y -82 to -74, hence (13, -78). Move a glass and its flame must follow.
 */
const LANTERN_LIGHTS = [lampLight('lamba0L', 0, -90), lampLight('lamba1L', 13, -78)];
const LANTERNS = [CLASSIC_LANTERN, HANGING_LANTERN];

/**
 * `stil` picks the lantern and its light by the same index.
 */
const euLambalar = (stil: 0 | 1): Posts =>
  litPosts(LANTERNS[stil], LANTERN_LIGHTS[stil], { every: EU_LAMBA_M, clear: 4, shift: 0 });

const euSerit = (key: string, paint: () => void): Sprite => panel(key, W, 24, 0, paint);

const STRIPS = {
  ams: euSerit('srAms', euSrRihtim),
  pld: euSerit('srPld', euSrBisiklet),
  obn: euSerit('srObn', euSrBariyer),
  ren: euSerit('srRen', euSrDuvar),
  bav: euSerit('srBav', euSrKaldirim),
  alp: euSerit('srAlp', euSrCit),
};

const edge = (strip: Sprite, lamps?: Posts) => (B: Span) => {
  // The strip goes first, so that the lamps stand in front of it.
  seritCiz(strip, B);
  if (lamps) drawPosts(lamps, B);
};

export const EU_EDGES = {
  ams: edge(STRIPS.ams, euLambalar(0)),
  pld: edge(STRIPS.pld),
  obn: edge(STRIPS.obn),
  ren: edge(STRIPS.ren),
  bav: edge(STRIPS.bav, euLambalar(1)),
  alp: edge(STRIPS.alp),
};

export const ROADSIDE_SPRITES = [...Object.values(STRIPS), ...LANTERNS, ...LANTERN_LIGHTS];
