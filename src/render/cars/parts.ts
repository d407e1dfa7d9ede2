/** What the drawings of all cars share. */

import { drawCentred } from '../../carart/surfaces';
import { ANCHOR_HEIGHT, ART_SCALE } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import type { Car } from '../../vehicle/cars';
import type { Particle } from '../fx/state';
import { particles } from '../fx/state';
import { laneGroundY, laneOwnS } from '../lanes';

/** A car's picture: its size, and where the car's origin lies in it. */
export type BodyArea = Pick<Car, 'W' | 'H' | 'ox' | 'oy'>;

/** Draws a picture of a whole car with the car's origin at (0, `drop`). */
export function drawBodyPicture(picture: CanvasImageSource, C: BodyArea, scale: number, drop = 0): void {
  shell.ctx.drawImage(picture, -C.ox * scale, drop - C.oy * scale, C.W * scale, C.H * scale);
}

/**
 * Moves the context's origin to the whole pixel nearest to (x, y), so that all that is drawn from it keeps its place to the
 * rest. Saves nothing, and answers with the transform to go back to.
 */
export function standOnPixel(x: number, y: number): DOMMatrix {
  const { ctx } = shell;
  const before = ctx.getTransform();
  const { a, b, c, d, e, f } = before;
  ctx.setTransform(a, b, c, d, Math.round(a * x + c * y + e), Math.round(b * x + d * y + f));
  return before;
}

/** Draws a round picture turned about its centre. */
export function drawTurned(picture: CanvasImageSource, x: number, y: number, radius: number, angle: number): void {
  const { ctx } = shell;
  const { a, b, c, d, e, f } = ctx.getTransform();
  ctx.translate(x, y);
  ctx.rotate(angle);
  drawCentred(ctx, picture, 0, 0, radius);
  ctx.setTransform(a, b, c, d, e, f);
}

/** The picture's row of the lower hub, and that of the ground under it. */
export const hubRow = (C: Car): number => Math.max(C.wheels[0][1], C.wheels[1][1]);
export const groundRow = (C: Car): number => hubRow(C) + (C.tireR || C.wr);

/** Where a model's tyres touch the road in a lane: the same whether the player drives it or somebody else. */
export function tyreLine(C: Car, lane: number): number {
  return laneGroundY(lane) + ((groundRow(C) - C.oy) * ART_SCALE - ANCHOR_HEIGHT) * laneOwnS(lane);
}

/** The y of the origin of a car that stands there at a scale. */
export function originY(C: Car, scale: number, lane: number): number {
  return tyreLine(C, lane) - (groundRow(C) - C.oy) * scale;
}

/** Half the length of the dark core of a car's shadow, in its picture's pixels. */
export const shadowReach = (C: Car): number => (C.wheels[1][0] - C.wheels[0][0]) / 2 + 1.9 * (C.tireR || C.wr);

/** Whether something happens in this frame that has this chance in a frame of 60 Hz. */
export const happens = (chance: number): boolean => Math.random() < chance * shell.FDT60;

/** A random number from `from` to `from` + `span`. */
export const vary = (from: number, span: number): number => from + span * Math.random();

/** Adds a particle over the road, and returns it for what else it needs. */
export function addParticle(
  x: number,
  y: number,
  vx: number,
  vy: number,
  max: number,
  r: number,
  col: string,
): Particle {
  const particle: Particle = { x, y, vx, vy, life: 0, max, r, col, sec: 'road' };
  particles.push(particle);
  return particle;
}

export const OIL_SMOKE = '18,19,22';
export const STEAM = '215,222,230';
