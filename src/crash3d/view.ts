/** How the race's view bears on what is drawn here. */

import { finite } from '../core/json';
import { clamp } from '../core/math';
import { fovInvX, fovZ } from '../render/camera';
import { cache } from '../shell/cache';
import { type Stops, withStops } from '../shell/draw/shapes';
import { shell } from '../shell/state';
import { newSurface } from '../shell/surface';
import { S } from '../vehicle/state';

/** By effects level. */
const FINEST = [0.85, 1.15, 1.6];

export const fewEffects = (): boolean => shell.EQN === 0;

/** The pixels of a 3D picture in a design unit. */
export function kuGlQ(): number {
  const density = shell.ctx.canvas.width / shell.DW || 1;
  return clamp((fewEffects() ? 0.75 : 1) * density * Math.max(0.5, fovZ()), 0.5, FINEST[shell.EQN]);
}

const range = { l: 0, r: 0 };

/** What can be seen of camera space, from left to right; the record is used again by the next call. */
export function kuGorusX(): Readonly<typeof range> {
  const shift = finite(S.wOff);
  range.l = Math.min(0, finite(fovInvX(0))) - shift;
  range.r = Math.max(shell.DW, finite(fovInvX(shell.DW))) - shift;
  return range;
}

export function inSight(x: number, margin: number): boolean {
  const { l, r } = kuGorusX();
  return x >= l - margin && x <= r + margin;
}

/** From a height in metres to design units; it flattens out, so that a plane stays in the picture. */
export const kuHy = (height: number): number => (height <= 15 ? 6 * Math.max(0, height) : 90 + 3.5 * (height - 15));

const PUFFS = cache<Stops, HTMLCanvasElement>({ scope: 'drive' });

/** A round picture of 64 pixels whose colours run outwards from the radius `core`. */
export function puffSprite(stops: Stops, core: number): HTMLCanvasElement {
  const baked = PUFFS.get(stops);
  if (baked) return baked;
  const c = newSurface(64, 64);
  c.fillStyle = withStops(c.createRadialGradient(32, 32, core, 32, 32, 31), stops);
  c.fillRect(0, 0, 64, 64);
  return PUFFS.keep(stops, c.canvas);
}
