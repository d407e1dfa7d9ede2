/** The water of the strait, with its glints, its ships and the moon's glitter. */

import type { Rgb } from '../../core/color';
import { clamp01, lerp, mod } from '../../core/math';
import { fovInvX } from '../../render/camera';
import { hash } from '../../render/hash';
import { isikPisir, texel } from '../../render/lights/textures';
import { drawCargoShip, drawCruiseShip } from '../../render/scenery/ships';
import { MOON } from '../../render/world/sky/moon';
import { strokePath } from '../../shell/draw/shapes';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { inView, view } from '../pictures/draw';
import { drawRipples } from '../pictures/finishes';
import { moonlit, USUAL_TINTS } from '../pictures/mode';
import { tint } from '../pictures/sheet';
import { atNight, bosphorusPictures, lowTier } from './pictures';

/** The sea ("su") is this high, and begins so far above the horizon. */
const B3_SU_H = 440;
const ABOVE = 40;
/** A second strip of ripples, below the horizon. */
const NEAR_RIPPLES = { top: 84, foot: 124 };
const HAZE: Rgb = [140, 176, 194];
const FAR_WATER: Rgb = [79, 133, 161];
const NEAR_WATER: Rgb = [61, 115, 148];
const DEEP_WATER: Rgb = [36, 82, 115];
const GLINTS = { count: 14, parallax: 0.12 };
const SHIPS = { parallax: 0.16, spacing: 760, scale: 0.5 };

const b3Mix = (a: Rgb, b: Rgb, t: number): Rgb => [lerp(a[0], b[0], t), lerp(a[1], b[1], t), lerp(a[2], b[2], t)];

/** The sea's colour ("renk") at `y` below the horizon. */
export function b3SuRenk(y: number): Rgb {
  if (y > 0) return b3Mix(NEAR_WATER, DEEP_WATER, clamp01(y / 160) ** 0.7);
  const near = clamp01(1 + y / ABOVE);
  return near < 0.3 ? b3Mix(HAZE, FAR_WATER, near / 0.3) : b3Mix(FAR_WATER, NEAR_WATER, (near - 0.3) / 0.7);
}

function paintSea(): HTMLCanvasElement {
  const strip = isikPisir(1, B3_SU_H, (_, v) => {
    const [red, green, blue] = b3SuRenk(((v + 1) / 2) * B3_SU_H - ABOVE);
    return texel(red, green, blue, 1);
  });
  const surface = strip.getContext('2d');
  const colour = USUAL_TINTS[bosphorusPictures.mode];
  if (surface && colour) tint(surface, colour);
  return strip;
}

/** The sea as one column of pixels. */
export const b3Su = (): HTMLCanvasElement | null => bosphorusPictures.sprite('su', paintSea);

/** The road hides all that lies further than `shown` below the horizon. */
export function drawSea(px: number, horizon: number, shown: number): void {
  const { ctx } = shell;
  const rows = Math.min(B3_SU_H, Math.ceil(ABOVE + 4 + shown));
  const sea = b3Su();
  // The filter would be most of its cost, and its neighbouring rows differ by nothing that anybody sees.
  ctx.imageSmoothingEnabled = false;
  if (sea) ctx.drawImage(sea, 0, 0, 1, rows, view.vL, horizon - ABOVE, view.vR - view.vL, rows);
  ctx.imageSmoothingEnabled = true;
  if (lowTier()) return;
  const strength = atNight() ? 0.4 : 0.9;
  drawRipples(0.1 * px + 2 * S.time, horizon + 1, strength);
  if (shown > NEAR_RIPPLES.top) drawRipples(0.6 * px, horizon + NEAR_RIPPLES.foot, strength);
}

export function drawGlints(px: number, horizon: number): void {
  const { ctx } = shell;
  const width = view.vR - view.vL;
  ctx.beginPath();
  for (let i = 0; i < GLINTS.count; i++) {
    const x = view.vL + mod(hash(i + 651) * width - px * GLINTS.parallax, width);
    const y = horizon - 24 + hash(i + 663) * 22;
    ctx.moveTo(x, y);
    ctx.lineTo(Math.min(view.vR, x + 10 + hash(i) * 18), y);
  }
  strokePath(atNight() ? 'rgba(90,130,160,0.35)' : 'rgba(210,235,245,0.32)', 1);
}

export function drawShips(px: number, horizon: number): void {
  const { parallax, spacing, scale } = SHIPS;
  for (let slot = Math.floor((view.vL + px * parallax) / spacing); ; slot++) {
    const x = slot * spacing - px * parallax + 110;
    if (!(x <= view.vR + 200)) return;
    if (!inView(x, x, 200)) continue;
    const y = horizon - 4 + 1.2 * Math.sin(1.1 * S.time + slot);
    if (slot % 3 === 0) drawCruiseShip(x, y, scale);
    else if (slot % 3 === 1) drawCargoShip(x, y, scale);
  }
}

/** The moon's reflection ("ay yansıması"), in broken bars. */
export function b3AyYansima(horizon: number): void {
  if (!moonlit()) return;
  const { ctx } = shell;
  const middle = fovInvX(MOON.x) - S.wOff;
  ctx.fillStyle = 'rgb(222,232,255)';
  for (let down = 0; down <= 24; down += 2) {
    const y = horizon - 27 + down;
    if (Math.sin(2.9 * y + 2.1 * S.time) < -0.55) continue;
    const width = 5 + (16 * down) / 26;
    const jitter = 3 * Math.sin(1.7 * y + 1.3 * S.time) + 2 * Math.sin(0.6 * y - 0.7 * S.time);
    ctx.globalAlpha = 0.42 * (1 - (0.55 * down) / 26);
    ctx.fillRect(middle + jitter - width / 2, y, width, 1.4);
  }
  ctx.globalAlpha = 1;
}
