/** Headlight (far) beams, in a car's own frame. */

import type { Rect } from '../../core/geometry';
import { mod } from '../../core/math';
import { DRY, isikYagis, SNOW } from '../../drive/weather/darkness';
import { ask } from '../../shell/ask';
import { line, standAt } from '../../shell/draw/shapes';
import { frameOf, PictureCache } from '../../shell/pictures';
import { PXM } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { RAINW } from '../fx/state';
import { hash } from '../hash';
import { render, TSUS } from '../state';
import { drawKeptLight, type Light } from './keptLight';
import { drawLight, FAINTEST, isikTex } from './textures';

/** A cone's length as a multiple of its beam vector. */
export const ISIK_HZ_BOY = 2.3;
/** The share of the body's pitch that the own beam does not follow: all of it would throw the light off the road. */
const LEVELLING = 0.85;
/** Where another car's light meets the road, in its frame. */
const OTHER_GROUND = 47;

/** Draws the soft cone (hüzme); false when there is nothing to draw it with, or nothing to see. */
export function hzCiz(x: number, y: number, angle: number, length: number, halfWidth: number, alpha: number): boolean {
  if (!(alpha > FAINTEST) || !isikTex('hz')) return false;
  const ctx = standAt(x, y);
  ctx.rotate(angle);
  drawLight('hz', alpha, 0, -halfWidth, length, 2 * halfWidth);
  ctx.restore();
  return true;
}

/** Rain or snow falling through a cone, in the cone's frame. It drifts towards the lamp as the car drives. */
export function hzYagisCiz(length: number, halfWidth: number, kind: number): void {
  const { ctx } = shell;
  const snow = kind === SNOW;
  const count = shell.EQN === 2 ? 18 : 10;
  const flow = (Math.max(0, S.speed) * PXM * 0.35) / Math.max(40, length);
  const opacity = ctx.globalAlpha;
  const lean = 3.5 * RAINW.sl;
  ctx.fillStyle = 'rgb(255,252,246)';
  for (let i = 0; i < count; i++) {
    const pace = hash(1.93 * i + 2.7);
    const along = mod(hash(3.17 * i + 0.5) - S.time * flow * (0.6 + 0.6 * pace), 1);
    const fall = snow ? 0.25 + 0.3 * pace : 1.8 + 1.1 * pace;
    const across = 2 * mod(hash(7.31 * i + 1.1) + S.time * fall, 1) - 1;
    const alpha = (1 - along) ** 1.2 * (1 - 0.55 * Math.abs(across)) * (snow ? 0.95 : 0.75);
    if (alpha < 0.05) continue;
    const x = 6 + 0.9 * along * length;
    const y = across * halfWidth * (0.12 + 0.88 * along);
    ctx.globalAlpha = opacity * alpha;
    if (snow) ctx.fillRect(x - 1.1, y - 1.1, 2.2, 2.2);
    else line('rgb(255,248,226)', 0.55, x + lean, y - 3.5, x - lean, y + 3.5);
  }
  ctx.globalAlpha = opacity;
}

/** A beam's glare on a wet (ıslak) road, and the reflection of the lamp at `lampX`. */
export function farIslakCiz(x: number, y: number, width: number, lampX?: number | null, scale = 1): void {
  if (!render.ISIK_ON || shell.EQN === 0 || isikYagis() === DRY) return;
  drawLight('hav', 0.42, x - 0.45 * width, y - 4 * scale, 1.5 * width, 14 * scale);
  if (lampX != null) drawLight('yan', 0.8, lampX - 10 * scale, y, 30 * scale, 34 * scale);
}

/** The beam being drawn, from its lamp; `ground` is how far below that the road lies. */
const lit = { dx: 0, length: 0, angle: 0, halfWidth: 0, high: false, ground: 0 };

function drawCones(x: number, y: number): void {
  const { length, angle, halfWidth, high } = lit;
  hzCiz(x, y, angle, length, halfWidth, high ? 1 : 0.9);
  if (high) hzCiz(x, y, angle, 0.75 * length, 0.6 * halfWidth, 0.5);
}

/** The own beam follows the car's least movement: it is kept at angles between which its faint tip moves by so many pixels. */
const TIP_STEP = 3;
/** How far the tip usually lies above and below the lamp, in lengths. There is room for it, so that all angles share one size. */
const TIP_ROOM = { above: 0.04, below: 0.12 };
const SIZE_STEP = Math.log(1.04);
const OWN_CONES = new PictureCache<number>({ scope: 'drive', limit: 4 });
/** The cones last asked for. */
let lastCones = -1;

/** The cones a step higher or lower: they serve while the car or the road's slope moves. */
const nearlySame = (key: number) => OWN_CONES.use(key - 1) ?? OWN_CONES.use(key + 1);

const newCones = (key: number, area: Rect, scale: number) =>
  ask(() => OWN_CONES.paint(key, frameOf(area, scale), () => drawCones(0, 0)), nearlySame(key));

/** The same cones, copied onto whole pixels. */
function drawOwnCones(x: number, y: number): void {
  const { ctx } = shell;
  const { a, b, c, d, e, f } = ctx.getTransform();
  if (a <= 0) {
    drawCones(x, y);
    return;
  }
  const { length, angle, halfWidth, high } = lit;
  const size = Math.round(Math.log(Math.hypot(a, b)) / SIZE_STEP);
  const scale = Math.exp(size * SIZE_STEP);
  const steps = Math.round(((angle + Math.atan2(b, a)) * length * scale) / TIP_STEP);
  lit.angle = (steps * TIP_STEP) / (length * scale);
  const drop = length * Math.sin(lit.angle);
  const top = Math.min(-TIP_ROOM.above * length, drop) - halfWidth;
  const bottom = Math.max(TIP_ROOM.below * length, drop) + halfWidth;
  const area = { x: -halfWidth, y: top, w: length + halfWidth, h: bottom - top };
  const key = ((Math.round(length) * 2 + (high ? 1 : 0)) * 256 + size) * 8192 + steps;
  const steady = key === lastCones;
  lastCones = key;
  const kept = OWN_CONES.use(key) ?? (steady ? null : nearlySame(key)) ?? newCones(key, area, scale);
  lit.angle = angle;
  if (!kept) return;
  ctx.resetTransform();
  ctx.drawImage(kept.cv, Math.round(a * x + c * y + e - kept.x), Math.round(b * x + d * y + f - kept.y));
  ctx.setTransform(a, b, c, d, e, f);
}

/** Another car's beam with its light on the road. */
const OTHER_BEAM: Light = {
  id() {
    const shape =
      ((Math.round(lit.length) * 256 + Math.round(100 * lit.angle)) * 256 + Math.round(lit.halfWidth)) * 128;
    return 4 * (shape + lit.ground) + (lit.high ? 2 : 0) + (isikYagis() === DRY ? 0 : 1);
  },
  extent() {
    const drop = lit.length * Math.sin(lit.angle);
    const top = Math.min(0, drop) - lit.halfWidth;
    return { x: -8, y: top, w: lit.length + 8, h: Math.max(drop + lit.halfWidth, lit.ground + 28) - top };
  },
  paint() {
    const { dx, length, ground } = lit;
    drawCones(0, 0);
    drawLight('hav', isikYagis() === DRY ? 0.32 : 0.5, 6, ground - 9, 0.8 * length, 18);
    farIslakCiz(0.55 * dx, ground, 0.5 * length, 0, 0.8);
  },
};

/**
 * The soft beam of a lamp at (x, y); `beam` is its vector, which `reach` lengthens.
 * False tells the caller to draw its plain polygon instead.
 */
export function farHuzmeCiz(
  x: number,
  y: number,
  beam: readonly number[],
  reach: number,
  spread: number,
  highBeam: boolean,
  ownCar: boolean,
): boolean {
  if (!render.ISIK_ON || shell.EQN === 0 || !isikTex('hz')) return false;
  const dy = beam[1] * reach + 0.4 * spread;
  lit.dx = beam[0] * reach;
  lit.length = ISIK_HZ_BOY * Math.hypot(lit.dx, dy);
  lit.angle = Math.atan2(dy, lit.dx) + (ownCar ? LEVELLING * (S.pitch + S.jolt + TSUS.p) : 0);
  lit.halfWidth = spread * (highBeam ? 3 : 2.6);
  lit.high = highBeam;
  lit.ground = Math.round(OTHER_GROUND - y - 4);
  if (!ownCar) {
    drawKeptLight(OTHER_BEAM, x, y + 4);
    return true;
  }
  drawOwnCones(x, y + 4);
  const falling = isikYagis();
  if (falling !== DRY) {
    const ctx = standAt(x, y + 4);
    ctx.rotate(lit.angle);
    hzYagisCiz(lit.length, lit.halfWidth, falling);
    ctx.restore();
  }
  return true;
}
