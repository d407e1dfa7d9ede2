/** The Rhine bridge from its deck: four steel arches ("kemer") with their piers, lamps and railing. */

import { plate } from '../../shell/draw/shapes';
import { HORIZON, OWN_X } from '../../shell/raceLayout';
import { pole, rail } from '../routes/brushes';
import { type Built, drawBuilt } from '../routes/built';
import { railing } from '../routes/railing';
import { drawPosts, litPosts, seritCiz } from '../routes/rows';
import { standing } from '../routes/sprites';
import { ink, metreAt, type Span, stage, xOf } from '../routes/stage';
import { beacon, drawBeacon } from '../routes/suspension';
import { lampLight } from './roadside';

/** The arches begin so far inside the bridge's ends, m; there are so many, of this rise. */
const EU_RK_UC = 20;
const EU_RK_N = 4;
const EU_RK_H = 78;
/** Where the arches spring from the deck. */
const DECK_Y = HORIZON - 18;

/** Half an arch, from its pier to its crown. */
const HALF: readonly Built[] = [
  { key: 'kemer0', footX: 0 },
  { key: 'kemer1', footX: -1045 },
];
const OTHER_HALF = HALF.map((piece): Built => ({ ...piece, mirrored: true }));
const PIER: Built = { key: 'ayak', footX: 20 };

/** The upper chord of an arch from `a` to `b`. */
function euKemerY(metre: number, a: number, b: number): number {
  const u = (metre - a) / (b - a);
  return DECK_Y - EU_RK_H * 4 * u * (1 - u);
}

const ARCH_LAMP = beacon('#fff2dc', 'rgba(255,236,200,0.30)', 'rgba(255,246,220,1)');

function drawArch(a: number, b: number, B: Span): void {
  for (const piece of HALF) drawBuilt(piece, xOf(a));
  for (const piece of OTHER_HALF) drawBuilt(piece, xOf(b));
  if (!stage.night) return;
  const last = Math.min(b - 6, metreAt(B.xb));
  for (let metre = 16 * Math.ceil(Math.max(a + 6, metreAt(B.xa)) / 16); metre <= last; metre += 16) {
    drawBeacon(ARCH_LAMP, xOf(metre), euKemerY(metre, a, b));
  }
}

const LAMP = standing('rkLamba', [-2, -81, 14, -18], () => {
  const steel = ink('#55605f', '#30383a');
  pole(steel, -1.5, -78, 3, 60);
  rail(steel, -1.5, -80, 12, 3);
  plate(ink('#dfe4e6', '#ffe6b0'), 6, -80, 7, 4, 1.4);
});
const LAMP_LIGHT = lampLight('rkLambaL', 9, -78);
const LAMPS = litPosts(LAMP, LAMP_LIGHT, { every: 48, clear: 12, shift: OWN_X });

const euRay = railing({
  balusters: 6,
  posts: 88,
  postW: 5,
  colours: () => ({
    rails: ink('#3f6462', '#26383a'),
    posts: ink('#5e8a86', '#34494a'),
    deck: ink('#6c7270', '#2e3433'),
  }),
});

export function euKopruYol(B: Span): void {
  const first = B.a + EU_RK_UC;
  const length = (B.b - B.a - 2 * EU_RK_UC) / EU_RK_N;
  for (let n = 0; n < EU_RK_N; n++) drawArch(first + n * length, first + (n + 1) * length, B);
  for (let joint = 1; joint < EU_RK_N; joint++) drawBuilt(PIER, xOf(first + joint * length));
  drawPosts(LAMPS, B);
  seritCiz(euRay, B);
}

export const BRIDGE_SPRITES = [euRay, LAMP, LAMP_LIGHT, ARCH_LAMP.light];
