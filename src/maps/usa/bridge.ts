/** The Golden Gate from its deck: cables, towers, lamps and railing. */

import { box, plate } from '../../shell/draw/shapes';
import { HORIZON, OWN_X } from '../../shell/raceLayout';
import { cone, glow, pole, rail } from '../routes/brushes';
import type { Built } from '../routes/built';
import { railing } from '../routes/railing';
import { drawPosts, litPosts, type Posts, seritCiz } from '../routes/rows';
import { glowing, standing } from '../routes/sprites';
import { ink, type Span, stage } from '../routes/stage';
import { beacon, type Cable, cableY, drawBeacon, drawTowers, hangers, strokeCable } from '../routes/suspension';

/** The bridge's orange ("turuncu") and its dark shade, by day and by night. */
const US_TUR = '#c0442a';
const US_TUR_K = '#93321e';
const US_TUR_N = '#a8503a';
const US_TUR_NK = '#7a3424';

const US_GG_KULE = 190;
const TOP = -400;
export const US_CABLE: Cable = { kule: US_GG_KULE, peak: 152, sag: 3, end: 1.5, curve: 1.5, deck: 14, ceiling: -TOP };

const HANGERS = hangers(US_CABLE, 15.2, 16, 2, () => ink(US_TUR, US_TUR_NK));

const TOWER: Built = { key: 'kopruKule', footX: 98 };

/**
 * The four numbers are the left, top, right and bottom edges, not a size: the pole ends at -74 +
 * 52 = -22, the bottom edge.
 */
const LAMP = standing('ggLamba', [-3, -77, 15, -22], () => {
  const steel = ink('#8a3a24', '#5a4a40');
  pole(steel, -2, -74, 4, 52);
  rail(steel, -2, -76, 14, 3);
  plate(ink('#e8e2d2', '#ffd690'), 6, -76, 8, 5, 1.5);
});

const LAMP_LIGHT = glowing('ggLambaL', [-24, -94, 46, 0], () => {
  cone('rgba(255,200,120,0.16)', 10, -74, -14, 36);
  glow('rgba(255,214,150,0.5)', 2, -82, 16, 13);
  box('#fff0cc', 6, -76, 8, 5);
});

const ANY_LAMP = litPosts(LAMP, LAMP_LIGHT, { every: 50, clear: 10, shift: OWN_X });
/**
 * Leaves out a lamp less than 12 m from a tower. `fromEnd` is the distance to the nearer end, so
 * one test serves both towers: 200 m in, |200 - 190| = 10 and the lamp is skipped; 250 m in, it is
 * drawn.
 */
const LAMPS: Posts = {
  ...ANY_LAMP,
  draw(x, metre, B) {
    const fromEnd = Math.min(metre - B.a, B.b - metre);
    if (Math.abs(fromEnd - US_GG_KULE) >= 12) ANY_LAMP.draw(x, metre, B);
  },
};

const WARNING = beacon('#ff5040', 'rgba(255,70,50,0.35)', 'rgba(255,90,70,1)');
const WARNING_LIGHTS: Posts = {
  every: 24,
  clear: 8,
  shift: OWN_X,
  reach: 12,
  draw(x, metre, B) {
    const y = cableY(US_CABLE, metre, B);
    // The lights ride on the cable, whose height changes along the bridge. They are dropped within
    // 4 units of the cable's ceiling and where it hangs lower than 30 above the horizon.
    if (y > HORIZON + TOP + 4 && y < HORIZON - 30) drawBeacon(WARNING, x, y);
  },
};

const usRay = railing({
  balusters: 5,
  posts: 110,
  postW: 6,
  colours: () => ({ rails: ink(US_TUR, US_TUR_NK), posts: ink('#cf4c30', US_TUR_N), deck: ink('#8c3a26', '#41322e') }),
});

/**
 * Painted from back to front. The cable is stroked twice, 8 wide in the dark shade and then 4 wide
 * in the lighter one, so that a dark edge remains; the towers then cover the cable, and the
 * railing comes last, before everything else.
 */
export function usKopruYol(B: Span): void {
  drawPosts(HANGERS, B);
  strokeCable(US_CABLE, B, ink(US_TUR_K, US_TUR_NK), 8);
  strokeCable(US_CABLE, B, ink('#d4573a', US_TUR_N), 4, 2);
  drawTowers(US_CABLE, TOWER, B);
  drawPosts(LAMPS, B);
  if (stage.night) drawPosts(WARNING_LIGHTS, B);
  seritCiz(usRay, B);
}

/**
 * The tower is not listed, as its key `kopruKule` names a picture file in `US_SRC`.
 */
export const BRIDGE_SPRITES = [usRay, LAMP, LAMP_LIGHT, WARNING.light];
