/** The white suspension bridge over Tokyo's bay, from its deck. */

import { mod } from '../../core/math';
import { HORIZON, OWN_X } from '../../shell/raceLayout';
import { every, fading, glazeDown, grain, ledge, pole, rail, varyStones } from '../routes/brushes';
import type { Built, Gate } from '../routes/built';
import { drawPosts, type Posts, STRIP_W, seritCiz } from '../routes/rows';
import { panel } from '../routes/sprites';
import { ink, type Span, stage } from '../routes/stage';
import { beacon, type Cable, cableY, drawBeacon, drawTowers, hangers, strokeCable } from '../routes/suspension';

const JP_RB_KULE = 160;
/**
 * Up is negative, so this lies 380 above the horizon. The cable's ceiling and the test that hides
 * lamps both derive from it.
 */
const TOP = -380;
export const JP_CABLE: Cable = { kule: JP_RB_KULE, peak: 76, sag: 3, end: 2, curve: 1.6, deck: 0, ceiling: -TOP };

const HANGERS = hangers(JP_CABLE, 10, 14, 1.2, () => ink('#e6eaee', '#7c8694'));

const TOWER: Built = { key: 'kopruKule', footX: 74 };

/** The cable's lamps are red, warm white and green in turn. */
const JP_LC_RGB = ['255,80,70', '255,250,240', '90,255,140'];
/**
 * The triplets are stored bare so that each can be wrapped both as a solid colour and at 0.35
 * opacity.
 */
const BEACONS = JP_LC_RGB.map((rgb) => beacon(`rgb(${rgb})`, `rgba(${rgb},0.35)`, `rgb(${rgb})`));

const CABLE_LIGHTS: Posts = {
  every: 6,
  clear: 8,
  shift: OWN_X,
  reach: 12,
  draw(x, metre, B) {
    const y = cableY(JP_CABLE, metre, B);
    // Lamps show only between 376 and 18 above the horizon. The metre picks the colour: 12 gives
    // 2, green, and 18 gives 3, which wraps to 0, red. The 3 is the length of `JP_LC_RGB` and must
    // change with it.
    if (y > HORIZON + TOP + 4 && y < HORIZON - 18) drawBeacon(BEACONS[mod(Math.round(metre / 6), 3)], x, y);
  },
};

const jpRay = panel('ray', STRIP_W, 22, 0, () => {
  const white = ink('#f0f2f4', '#59616b');
  rail(white, 0, 2, STRIP_W, 3);
  rail(white, 0, 10, STRIP_W, 2);
  every(44, 0, STRIP_W, (x) => pole(white, x, 2, 3, 14));
  ledge(ink('#b8bec4', '#3c434b'), 0, 14, STRIP_W, 8);
  varyStones([0, 14, STRIP_W, 8], 44, 8, 0.04);
  glazeDown(fading(0, 0.22), 0, 16, STRIP_W, 6);
  grain('stone', 0.14);
});

/**
 * Paints from back to front: the cable covers the hangers' ends, the towers cover the cable, and
 * the railing comes last, in front of them all.
 */
export function jpKopruYol(B: Span): void {
  drawPosts(HANGERS, B);
  strokeCable(JP_CABLE, B, ink('#f4f6f8', '#9aa4b2'), 4);
  strokeCable(JP_CABLE, B, 'rgba(40,56,84,0.28)', 1.4, -1.3);
  drawTowers(JP_CABLE, TOWER, B);
  if (stage.night) drawPosts(CABLE_LIGHTS, B);
  seritCiz(jpRay, B);
}

const IN_TOWN: Built = { key: 'ankraj0', footX: 96 };
const IN_COUNTRY: Built = { key: 'ankraj1', footX: 96 };

/**
 * Only `kir` gets the country anchorage; any other region falls back to the town's. Both keys must
 * also stand in `JP_BUILT`, from which the picture files are listed.
 */
export const jpAnkraj: Gate = (beyond) => (beyond === 'kir' ? IN_COUNTRY : IN_TOWN);

export const BRIDGE_SPRITES = [jpRay, ...BEACONS.map(({ light }) => light)];
