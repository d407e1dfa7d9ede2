/** The edge of the USA's road: a kerb with lamps, trees and signs in the cities, a barrier in the country. */

import { hash } from '../../render/hash';
import { box, fillPath, plate, strokePath } from '../../shell/draw/shapes';
import { HORIZON, PXM } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { cone, every, fading, glazeDown, glow, grain, pole, sheen, varyStones } from '../routes/brushes';
import { drawCell } from '../routes/layers';
import { paintGuardRail } from '../routes/railing';
import { drawPosts, litPosts, type Posts, STRIP_W, seritCiz } from '../routes/rows';
import { paintBoard, paintWordBars, yazi } from '../routes/signs';
import { glowing, lettered, panel, standing } from '../routes/sprites';
import { ink, levelInk, type Span, stage } from '../routes/stage';
import { LARGE_SIGNS, US_AGAC } from './rows';

/** The distance of the street lamps, m. */
const US_LAMBA_M = 42;

/**
 * Laid in coats, each over the last: the two stone courses, their variation, the joints, then
 * shade, shine and grain. The joints must keep the 44 units given to `varyStones`, or they would
 * cut through the stones.
 */
const usKaldirim = standing('kal', [0, -10, STRIP_W, 2], () => {
  box(levelInk('#aaa69c', '#363940'), 0, -10, STRIP_W, 8);
  box(ink('#c9c6be', '#45484f'), 0, -2, STRIP_W, 4);
  varyStones([0, -10, STRIP_W, 12], 44, 8, 0.05);
  every(44, 0, STRIP_W, (x) => box(ink('#84817a', '#26282e'), x, -10, 1, 8));
  glazeDown(fading(0.22, 0), 0, -10, STRIP_W, 4);
  box(sheen(0.4), 0, -2, STRIP_W, 0.7);
  grain('stone', 0.24);
});

/**
 * The posts and the guard rail share the pitch of 110. The posts reach from 6 to 6 + 16 = 22, the
 * foot of the panel.
 */
const usBariyer = panel('bar', STRIP_W, 22, 0, () => {
  every(110, 4, STRIP_W, (x) => pole(ink('#7d8288', '#2b2f36'), x, 6, 5, 16));
  paintGuardRail(5, 2, 110, 6.5);
});

const LAMP = standing('lamba', [-4, -108, 42, -8], () => {
  const { ctx } = shell;
  const steel = ink('#7a8086', '#2e3236');
  ctx.beginPath();
  // The curved arm runs from the top of the pole to the lamp head. It is stroked first, so that
  // the pole and the head cover its ends.
  ctx.moveTo(0, -95);
  ctx.quadraticCurveTo(0, -105, 28, -104);
  strokePath(steel, 3);
  pole(steel, -2, -96, 4, 88);
  plate(steel, 24, -106, 16, 5, 2.4);
  box(sheen(0.36), 26, -105.6, 12, 0.9);
  plate(ink('#d8dde2', '#ffe2a6'), 26, -101, 12, 2, 1);
});

const LAMP_LIGHT = glowing('lambaL', [-8, -120, 72, 0], () => {
  cone('rgba(255,206,140,0.15)', 32, -100, 2, 62);
  glow('rgba(255,220,160,0.45)', 22, -108, 20, 12);
  // The same rectangle as the lit pane of `LAMP`; move the two together.
  box('#fff0cc', 26, -101, 12, 2);
});

/** The green guide sign ("tabela"). */
const usTabela = lettered(
  panel('tab', 110, 96, 55, () => {
    const { ctx } = shell;
    for (const x of [18, 88]) pole(ink('#8a9096', '#3a3e44'), x, 34, 4, 62);
    paintBoard(ink('#1d6b3f', '#227a4c'), '#f2f6f2', [2, 4, 106, 38], 2.5, 1.6);
    // biome-ignore format: a table
    paintWordBars('#f2f6f2', [[12, 13, 46, 3.4], [12, 21, 36, 3.4], [12, 29, 40, 3]]);
    // The route shield: a flat top, straight sides and a rounded foot. The number is written after
    // the fill, which would hide it.
    ctx.beginPath();
    ctx.moveTo(70, 10);
    ctx.lineTo(92, 10);
    ctx.lineTo(92, 26);
    ctx.quadraticCurveTo(81, 36, 70, 26);
    fillPath('#f2f6f2');
    yazi('101', '#16181a', 81, 19, 9);
    if (stage.night) plate('rgba(255,250,220,0.16)', 2, 4, 106, 38, 2);
  }),
);

/**
 * Measured from the sign's foot, while the panel is measured from its top left corner. The foot is
 * at (55, 96), so the board's corner (2, 4) becomes (-53, -92) here.
 */
const SIGN_LIGHT = glowing('tabL', [-67, -106, 67, -40], () => {
  glow('rgba(120,255,170,0.10)', -53, -92, 106, 38);
  glow('rgba(255,255,240,0.2)', -43, -83, 46, 14);
});

const LAMPS = litPosts(LAMP, LAMP_LIGHT, { every: US_LAMBA_M, clear: 4, shift: 0 });
/**
 * `LARGE_SIGNS` is in metres, the shift of a row in drawing units. `losAngeles` in the rows reads
 * the same values to leave out small signs that these would hide, so both follow one change.
 */
const SIGNS = litPosts(usTabela, SIGN_LIGHT, { every: LARGE_SIGNS.every, clear: 20, shift: LARGE_SIGNS.shift * PXM });

/** The street trees are pictured at 12.1 units to the metre. */
const TREE = { every: 23, scale: PXM / 12.1 };

const STREET_TREES: Posts = {
  every: TREE.every,
  clear: 8,
  shift: 9 * PXM,
  reach: (US_AGAC.width * TREE.scale) / 2,
  draw(x, metre) {
    // The die depends on the slot's number alone, so a slot keeps its tree from frame to frame;
    // rounding removes small errors in `metre` that would change the hash. Below 0.12 it is cell
    // 9, from there to 0.32 cell 10, and above that the slot stays empty.
    const die = hash(Math.round(metre / TREE.every) * 1.91 + 5);
    const sheet = die < 0.32 && stage.store.kat(US_AGAC.key);
    if (sheet) drawCell(US_AGAC, sheet, die < 0.12 ? 9 : 10, x, HORIZON + 1, TREE.scale);
  },
};

/**
 * The street trees are not here, as they are cells of the picture sheet `usAgac`.
 */
export const ROADSIDE_SPRITES = [usBariyer, usKaldirim, LAMP, usTabela, LAMP_LIGHT, SIGN_LIGHT];

/** A city's ("kent") roadside; `tabelaYok` leaves its signs out. */
export function usKentKenar(B: Span, tabelaYok = false): void {
  // The pavement goes first, so that the lamps, trees and signs stand on it; the signs come last
  // and cover the trees.
  seritCiz(usKaldirim, B);
  drawPosts(LAMPS, B);
  drawPosts(STREET_TREES, B);
  if (!tabelaYok) drawPosts(SIGNS, B);
}

export function usKirBariyer(B: Span): void {
  seritCiz(usBariyer, B);
}
