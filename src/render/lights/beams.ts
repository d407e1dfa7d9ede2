/** Headlight (far) beams, in a car's own frame. */

import { mod } from '../../core/math';
import { DRY, isikYagis, SNOW } from '../../drive/weather/darkness';
import { ask } from '../../shell/ask';
import { fillPath, standAt, strokePath } from '../../shell/draw/shapes';
import { frameOf, type Picture, PictureCache } from '../../shell/pictures';
import { PXM } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { RAINW } from '../fx/state';
import { hash } from '../hash';
import { copyLeaningLight, isItsTurn } from '../lean';
import { render, TSUS } from '../state';
import { frameOfRows, type Rows } from './keptLight';
import { drawGleam, drawRoadLight, type RoadLight } from './roadLight';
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

/** What falls through a cone is drawn in so many strengths at once. */
const FALLING_STRENGTHS = 4;

/** Rain or snow falling through a cone, in the cone's frame. It drifts towards the lamp as the car drives. */
export function hzYagisCiz(length: number, halfWidth: number, kind: number): void {
  const { ctx } = shell;
  const snow = kind === SNOW;
  const count = shell.EQN === 2 ? 18 : 10;
  const flow = (Math.max(0, S.speed) * PXM * 0.35) / Math.max(40, length);
  const opacity = ctx.globalAlpha;
  const lean = 3.5 * RAINW.sl;
  for (let strength = 0; strength < FALLING_STRENGTHS; strength++) {
    ctx.beginPath();
    for (let i = 0; i < count; i++) {
      const pace = hash(1.93 * i + 2.7);
      const along = mod(hash(3.17 * i + 0.5) - S.time * flow * (0.6 + 0.6 * pace), 1);
      const fall = snow ? 0.25 + 0.3 * pace : 1.8 + 1.1 * pace;
      const across = 2 * mod(hash(7.31 * i + 1.1) + S.time * fall, 1) - 1;
      const alpha = (1 - along) ** 1.2 * (1 - 0.55 * Math.abs(across));
      if (alpha < 0.06 || Math.floor(alpha * FALLING_STRENGTHS) !== strength) continue;
      const x = 6 + 0.9 * along * length;
      const y = across * halfWidth * (0.12 + 0.88 * along);
      if (snow) ctx.rect(x - 1.1, y - 1.1, 2.2, 2.2);
      else {
        ctx.moveTo(x + lean, y - 3.5);
        ctx.lineTo(x - lean, y + 3.5);
      }
    }
    ctx.globalAlpha = (opacity * (snow ? 0.95 : 0.75) * (strength + 0.5)) / FALLING_STRENGTHS;
    if (snow) fillPath('rgb(255,252,246)');
    else strokePath('rgb(255,248,226)', 0.55);
  }
  ctx.globalAlpha = opacity;
}

/** The beam being drawn, from its lamp; `ground` is how far below that the road lies. */
const lit = { dx: 0, length: 0, angle: 0, halfWidth: 0, high: false, ground: 0 };

function drawCones(x: number, y: number): void {
  const { length, angle, halfWidth, high } = lit;
  hzCiz(x, y, angle, length, halfWidth, high ? 1 : 0.9);
  if (high) hzCiz(x, y, angle, 0.75 * length, 0.6 * halfWidth, 0.5);
}

/** How far a cone is seen, round its outline: shares of its length, and of half its width. */
// biome-ignore format: a table
const CONE_EDGE = [
  [0, 0.15], [0.1, -0.24], [0.3, -0.41], [0.5, -0.55], [0.75, -0.64], [0.96, -0.38],
  [0.96, 0.5], [0.86, 0.8], [0.6, 0.97], [0.3, 0.97], [0.1, 0.7],
] as const;

const shown: Rows = { top: 0, bottom: 0 };

/** Notes that the beam shows at a point, about its lamp, when it is turned. */
function show(x: number, y: number, sin: number, cos: number): void {
  const height = y * cos + x * sin;
  shown.top = Math.min(shown.top, height);
  shown.bottom = Math.max(shown.bottom, height);
}

/** The heights between which the cones show. */
function coneRows(lean: number): Rows {
  const sin = Math.sin(lit.angle + lean);
  const cos = Math.cos(lit.angle + lean);
  shown.top = shown.bottom = 0;
  for (const [along, across] of CONE_EDGE) show(along * lit.length, across * lit.halfWidth, sin, cos);
  return shown;
}

/** The own beam follows the car's least movement: it is kept at angles between which its faint tip moves by so many pixels. */
const TIP_STEP = 3;
const SIZE_STEP = Math.log(1.04);
const LEVEL_CONES = new PictureCache<number>({ scope: 'drive', limit: 2 });
const OWN_CONES = new PictureCache<number>({ scope: 'drive', limit: 4 });
/** The cones last asked for. */
let lastCones = -1;

/** The cones a step higher or lower: they serve while the car or the road's slope moves. */
const nearlySame = (key: number) => OWN_CONES.use(key - 1) ?? OWN_CONES.use(key + 1);

/** The cones as they would lie on a level road. */
function levelCones(key: number, scale: number): Picture {
  const { length, halfWidth, angle } = lit;
  const area = { x: -halfWidth, y: -halfWidth, w: length + halfWidth, h: 2 * halfWidth };
  lit.angle = 0;
  const level = LEVEL_CONES.find(key, scale) ?? LEVEL_CONES.paint(key, frameOf(area, scale), () => drawCones(0, 0));
  lit.angle = angle;
  return level;
}

const newCones = (key: number, shape: number, scale: number) =>
  ask(() => {
    const level = levelCones(shape, scale);
    const { y, h } = frameOfRows(coneRows(0), scale);
    const paint = (surface: CanvasRenderingContext2D) =>
      copyLeaningLight(surface, level, y - level.y, Math.tan(lit.angle));
    return OWN_CONES.paint(key, { x: level.x, y, w: level.w, h, scale }, paint);
  }, nearlySame(key));

/** The same cones, copied onto whole pixels. */
function drawOwnCones(x: number, y: number): void {
  const { ctx } = shell;
  const { a, b, c, d, e, f } = ctx.getTransform();
  if (a <= 0) {
    drawCones(x, y);
    return;
  }
  const { length, angle, high } = lit;
  const size = Math.round(Math.log(Math.hypot(a, b)) / SIZE_STEP);
  const scale = Math.exp(size * SIZE_STEP);
  const steps = Math.round(((angle + Math.atan2(b, a)) * length * scale) / TIP_STEP);
  const shape = (Math.round(length) * 2 + (high ? 1 : 0)) * 256 + size;
  const key = shape * 8192 + steps;
  const steady = key === lastCones;
  lastCones = key;
  lit.angle = (steps * TIP_STEP) / (length * scale);
  const kept =
    OWN_CONES.use(key) ?? (steady && isItsTurn(OWN_CONES) ? null : nearlySame(key)) ?? newCones(key, shape, scale);
  lit.angle = angle;
  if (!kept) return;
  ctx.resetTransform();
  ctx.drawImage(kept.cv, Math.round(a * x + c * y + e - kept.x), Math.round(b * x + d * y + f - kept.y));
  ctx.setTransform(a, b, c, d, e, f);
}

/** Another car's light on the road: the pool's length in beam lengths and half its height, and how long the lamp's reflection is. */
const ON_ROAD = { length: 0.8, half: 9, streak: 28 };

/** The heights between which another car's beam and its light on the road show. */
function otherRows(lean: number): Rows {
  const { length, ground } = lit;
  const middle = 0.5 * ON_ROAD.length * length;
  const sin = Math.sin(lean);
  const cos = Math.cos(lean);
  coneRows(lean);
  show(0, ground + ON_ROAD.streak, sin, cos);
  show(2 * middle, ground, sin, cos);
  show(middle, ground + ON_ROAD.half, sin, cos);
  show(middle, ground - ON_ROAD.half, sin, cos);
  return shown;
}

/** Another car's beam with its light on the road. */
const OTHER_BEAM: RoadLight = {
  wet: false,
  id() {
    const shape =
      ((Math.round(lit.length) * 256 + Math.round(100 * lit.angle)) * 256 + Math.round(lit.halfWidth)) * 128;
    return 4 * (shape + lit.ground) + (lit.high ? 2 : 0) + Number(OTHER_BEAM.wet);
  },
  extent() {
    const { top, bottom } = otherRows(0);
    return { x: -8, y: top - 1, w: lit.length + 8, h: bottom - top + 2 };
  },
  rows: otherRows,
  paint() {
    const { dx, length, ground } = lit;
    drawCones(0, 0);
    const { wet } = OTHER_BEAM;
    drawLight('hav', wet ? 0.5 : 0.32, 6, ground - ON_ROAD.half, ON_ROAD.length * length, 2 * ON_ROAD.half);
    if (wet) drawGleam(0.55 * dx, ground, 0.5 * length, 0, 0.8);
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
    drawRoadLight(OTHER_BEAM, x, y + 4);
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
