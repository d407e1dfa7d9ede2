/** Rims that turn too fast for the eye. To draw one at an angle costs many times its copy, so a few turns are kept. */

import { drawCentred } from '../../carart/surfaces';
import { mod, TAU } from '../../core/math';
import { ask } from '../../shell/ask';
import { PictureCache } from '../../shell/pictures';
import { shell } from '../../shell/state';
import { WHEEL_R } from '../../vehicle/constants';
import { Steadiness } from '../lean';

const TURNS = 16;

/** Whether a wheel at that speed leaps further in this frame than from one kept turn to the next: not in slow motion. */
export const spins = (speed: number): boolean => Math.abs(speed) * shell.FDT * TURNS > TAU * WHEEL_R;

const rims = new PictureCache<HTMLCanvasElement>({ scope: 'drive', limit: 48 });
const steadiness = new Steadiness<HTMLCanvasElement>(new WeakMap());

/** All turns of a rim in a row, each in a square of `size` pixels. */
function keep(rim: HTMLCanvasElement, size: number, diameter: number) {
  const frame = { x: size / 2, y: size / 2, w: TURNS * size, h: size, scale: 1 };
  const paint = (surface: CanvasRenderingContext2D) => {
    for (let turn = 0; turn < TURNS; turn++) {
      surface.rotate((turn * TAU) / TURNS);
      drawCentred(surface, rim, 0, 0, diameter / 2);
      surface.rotate((-turn * TAU) / TURNS);
      surface.translate(size, 0);
    }
  };
  return ask(() => rims.paint(rim, frame, paint, diameter), null);
}

/**
 * Copies a rim about (x, y) in the nearest turn that is kept. False if it must be drawn turned: it changes its size. `place`
 * is the context's transform, where that is known.
 */
export function copySpinning(
  rim: HTMLCanvasElement,
  x: number,
  y: number,
  radius: number,
  angle: number,
  place = shell.ctx.getTransform(),
): boolean {
  const { ctx } = shell;
  const { a, b, c, d, e, f } = place;
  const scale = Math.hypot(a, b);
  if (a <= 0 || Math.abs(a - d) > 0.01 * scale || Math.abs(b + c) > 0.01 * scale) return false;
  const diameter = Math.round(2 * radius * scale);
  const size = diameter + 2;
  const steady = steadiness.isSteady(rim, diameter, diameter, 0);
  const kept = rims.find(rim, 1, diameter) ?? (steady ? keep(rim, size, diameter) : null);
  if (!kept) return false;
  const turn = mod(Math.round(((angle + Math.atan2(b, a)) / TAU) * TURNS), TURNS);
  const left = Math.round(a * x + c * y + e - size / 2);
  const top = Math.round(b * x + d * y + f - size / 2);
  ctx.resetTransform();
  ctx.drawImage(kept.cv, turn * size, 0, size, size, left, top, size, size);
  ctx.setTransform(a, b, c, d, e, f);
  return true;
}
