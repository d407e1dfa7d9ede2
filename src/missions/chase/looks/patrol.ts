/** A patrol car among the traffic: its skew, its light bar and its brake lights. All in the car's own frame. */

import { evenFall, paintGlow } from '../../../render/sticker';
import { box } from '../../../shell/draw/shapes';
import { ART_SCALE } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import type { Car } from '../../../vehicle/cars';
import { S } from '../../../vehicle/state';
import type { ChaseCar } from '../types';

export const PLAIN_BAR = { x0: 563, x1: 653, y0: 177, y1: 193 };
const RED = { lit: '#ff3b30', faint: 'rgba(255,59,48,0.3)' };
const BLUE = { lit: '#2f7bff', faint: 'rgba(47,123,255,0.3)' };

/** The light about a lit lamp, in its six-digit colour. */
export const lampGlow = (colour: string, x: number, y: number, radius: number): void =>
  paintGlow(colour, x, y, radius, radius, evenFall(0.6));

/** Turns what is drawn next about the middle of the car's body. */
export function turnBody(rot: number, scale: number, car: Car): void {
  if (!rot) return;
  const { ctx } = shell;
  const x = (car.W / 2 - car.ox) * scale;
  const y = (Math.max(car.wheels[0][1], car.wheels[1][1]) - 1.6 * car.wr - car.oy) * scale;
  ctx.translate(x, y);
  ctx.rotate(rot);
  ctx.translate(-x, -y);
}

export const msnPatXf = ({ rot }: ChaseCar, scale: number, car: Car): void => turnBody(rot, scale, car);

export function msnPatDeco({ brk }: ChaseCar, scale: number, car: Car): void {
  const { x0, x1, y0, y1 } = car.bar ?? PLAIN_BAR;
  const k = scale / ART_SCALE;
  const x = (x0 - car.ox) * scale;
  const y = (y0 - car.oy) * scale;
  const half = ((x1 - x0) * scale) / 2;
  const height = (y1 - y0) * scale;
  const red = Math.sin(9 * S.time + 1.7) > 0;
  box(red ? RED.lit : RED.faint, x, y, half, height);
  box(red ? BLUE.faint : BLUE.lit, x + half, y, half, height);
  lampGlow(red ? RED.lit : BLUE.lit, x + half * (red ? 0.5 : 1.5), y + height / 2, 13 * k);
  if (!brk) return;
  const [tailX, tailY] = car.tailP;
  lampGlow('#ff281e', tailX * k, tailY * k, 20 * k);
  box('#ff2a1f', (tailX - 5) * k, (tailY - 3.2) * k, 10 * k, 6.4 * k);
}
