/** The ground under a region's pictures, and the verges of its road. */

import { seededRandom } from '../../render/hash';
import { sideways } from '../../render/scenery/props';
import { DRIFT } from '../../render/world/road/ground';
import { EDGES } from '../../render/world/road/groundPaint';
import { box, type Ink, oval, standAt, verticalGradient } from '../../shell/draw/shapes';
import { GRAD, gradG } from '../../shell/gradients';
import { HORIZON } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { inView, view } from '../pictures/draw';
import { SNOW, USUAL_TINTS } from '../pictures/mode';
import { fading, shadow, sheen } from './brushes';
import { FRONT_ROW } from './rows';
import { drawRepeated, type Sprite } from './sprites';
import { type Span, stage } from './stage';

/** The pictures end near the horizon, and a falling road turns away from them: the ground fills what opens. */
const GROUND = { above: 3, below: 100 };
const MOTTLE_W = 440;
const PATCHES_IN_A_STEP = 200;

/** Light and dark patches, the larger the nearer, that suit a ground of any colour. */
export const MOTTLE: Sprite = {
  key: 'zemin',
  left: 0,
  top: 0,
  w: MOTTLE_W,
  h: GROUND.below,
  *paint() {
    const random = seededRandom(41);
    for (let patch = 0; patch < 2600; patch++) {
      if (patch % PATCHES_IN_A_STEP === 0) yield;
      const y = 1 + GROUND.below * random() ** 1.7;
      const half = (2 + y / 9) * (0.3 + random());
      const paint = patch % 2 ? shadow(0.14 * random()) : sheen(0.09 * random());
      oval(paint, half + (MOTTLE_W - 2 * half) * random(), y, half, 0.17 * half);
    }
    box(verticalGradient(0, GROUND.below, fading(0, 0.3)), 0, 0, MOTTLE_W, GROUND.below);
  },
};

/** It begins `above` the horizon, where the pictures before it end. */
export function drawGround(colour: string, isWater: boolean, { xa, xb }: Span, above = GROUND.above): void {
  const tint = stage.winter && !isWater ? SNOW : USUAL_TINTS[stage.store.mode];
  const top = HORIZON - above;
  // A level road covers all but the first rows.
  const height = above + (S.grade === 0 ? GROUND.above : GROUND.below);
  box(colour, xa, top, xb - xa, height);
  if (tint) box(tint, xa, top, xb - xa, height);
  if (S.grade !== 0 && shell.GQUAL !== 'lo') drawRepeated(MOTTLE, -stage.px * FRONT_ROW.p, xa, xb);
}

function coverBoth(paint: Ink, left: number, width: number): void {
  box(paint, left, HORIZON, width, EDGES.far);
  // A rising road shows more of the near one than is painted of it.
  box(paint, left, HORIZON + EDGES.near, width, EDGES.end);
}

/** From a colour at 0 to nothing at 1. */
const newFade = (colour: string) => () =>
  sideways(0, 1, [
    [0, colour],
    [1, colour.replace(/[\d.]+\)$/, '0)')],
  ]);
const fadeOf = (colour: string): CanvasGradient => GRAD.get(colour) ?? gradG(colour, newFade(colour));

/** Beyond an end of what it covers, a colour thins out as the grass does; `reach` is below 0 towards the left. */
function coverBeyond(colour: string, end: number, reach: number): void {
  if (!inView(end, end, DRIFT.reach)) return;
  const ctx = standAt(end, 0);
  ctx.scale(reach, 1);
  coverBoth(fadeOf(colour), 0, 1);
  ctx.restore();
}

/** Lays an rgba colour over the grass on both sides of the road. */
export function coverVerges(colour: string, from: number, to: number): void {
  const left = Math.max(from, view.vL);
  const right = Math.min(to, view.vR);
  if (right > left) coverBoth(colour, left, right - left);
  coverBeyond(colour, from, -DRIFT.reach);
  coverBeyond(colour, to, DRIFT.reach);
}
