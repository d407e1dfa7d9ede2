/** The edge of Tokyo's expressway: a noise barrier, lamps and signs. */

import { box, disc, plate, polygon } from '../../shell/draw/shapes';
import { PXM } from '../../shell/raceLayout';
import { cone, every, fading, glazeDown, glow, grain, pole, rail, sheen, varyStones } from '../routes/brushes';
import { drawPosts, litPosts, STRIP_W, seritCiz } from '../routes/rows';
import { paintBoard, paintWordBars, yazi } from '../routes/signs';
import { glowing, lettered, panel, standing } from '../routes/sprites';
import { ink, type Span, stage } from '../routes/stage';

/** The distances of the street lamps and of the signs, m. */
const JP_LAMBA_M = 40;
const JP_TABELA_M = 260;
const SIGN_GREEN = '#1a6b40';

/**
 * A function, so that `ink` chooses its colour each time a sprite is painted and not once at load.
 */
const steel = () => ink('#98a0a8', '#3a414b');

const jpBariyer = panel('bar', STRIP_W, 40, 0, () => {
  box(ink('#b4b6b4', '#383d45'), 0, 28, STRIP_W, 12);
  varyStones([2, 28, STRIP_W - 2, 12], 88, 12, 0.05);
  box(ink('#8c9092', '#282c33'), 0, 28, STRIP_W, 2);
  glazeDown(fading(0, 0.26), 0, 32, STRIP_W, 8);
  grain('stone', 0.28);
  box(ink('rgba(190,220,235,0.30)', 'rgba(120,150,180,0.14)'), 0, 4, STRIP_W, 24);
  // Streaks and posts share the 88 step. For the post at 88 the streak leans from 118..134 at the
  // top to 104..120 at the bottom, clear of the posts on both sides.
  every(88, 0, STRIP_W, (x) => {
    polygon(sheen(0.12), [x + 30, 4, x + 46, 4, x + 32, 28, x + 16, 28]);
    pole(steel(), x, 2, 4, 26);
  });
  // Painted last, to cover the tops of the posts, which also begin at 2.
  rail(steel(), 0, 2, STRIP_W, 3);
});

/**
 * The box must hold all that is painted: the pole runs from -78 to -26, and the head reaches x 22.
 * A longer arm needs a wider box.
 */
const LAMP = standing('lamba', [-2, -81, 23, -26], () => {
  pole(steel(), -1.5, -78, 3, 52);
  rail(steel(), -1.5, -80, 22, 3);
  plate(ink('#cfd5da', '#ffe6b0'), 12, -78, 10, 3, 1.3);
});

const LAMP_LIGHT = glowing('lambaL', [-16, -94, 50, 0], () => {
  // Cone and glow centre on x 17, the middle of the lamp's head (12 + 10 / 2). If the head moves
  // in `LAMP`, all three shapes here must follow.
  cone('rgba(255,214,150,0.16)', 17, -76, -6, 40);
  glow('rgba(255,226,170,0.45)', 8, -82, 18, 11);
  box('#fff0cc', 12, -78, 10, 3);
});

const jpTabela = lettered(
  panel('tab', 96, 80, 48, () => {
    const white = '#f2f6f2';
    // The posts come before the board, which hides their upper ends.
    for (const x of [20, 72]) pole(steel(), x, 30, 4, 50);
    paintBoard(ink(SIGN_GREEN, '#1f7a4a'), white, [4, 4, 88, 34], 2, 1.5);
    // biome-ignore format: a table
    paintWordBars(white, [[12, 12, 34, 3], [12, 19, 26, 3], [12, 26, 30, 3]]);
    disc(white, 70, 18, 8);
    yazi('C1', SIGN_GREEN, 70, 18.5, 8);
    polygon(white, [80, 30, 86, 34, 80, 38]);
    box(white, 62, 33, 18, 2);
    if (stage.night) plate('rgba(255,250,220,0.18)', 4, 4, 88, 34, 2);
  }),
);

/**
 * Measured from the sign's foot at its middle, so the board's 4..92 by 4..38 becomes -44..44 by
 * -76..-42. The green glow reaches just past that.
 */
const SIGN_LIGHT = glowing('tabL', [-60, -92, 60, -28], () => {
  glow('rgba(120,255,170,0.10)', -46, -78, 92, 36);
  glow('rgba(255,255,240,0.22)', -36, -70, 34, 12);
});

const LAMPS = litPosts(LAMP, LAMP_LIGHT, { every: JP_LAMBA_M, clear: 4, shift: 0 });
/**
 * Spacings of 40 and 260 m coincide every 520 m; the shift of 17 m keeps a sign from standing at a
 * lamp there.
 */
const SIGNS = litPosts(jpTabela, SIGN_LIGHT, { every: JP_TABELA_M, clear: 20, shift: 17 * PXM });

export const ROADSIDE_SPRITES = [jpBariyer, LAMP, jpTabela, LAMP_LIGHT, SIGN_LIGHT];

export function jpKentKenar(B: Span): void {
  seritCiz(jpBariyer, B);
  drawPosts(LAMPS, B);
  drawPosts(SIGNS, B);
}
