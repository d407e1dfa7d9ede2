/** The pieces that crashing cars shed. Design units, with y down from the road. */

import { TAU } from '../../../core/math';
import { between, randomOf, spread } from '../../../core/random';
import { drawLamp, drawStrip } from '../../../crash3d/scrap';
import { standAt } from '../../../shell/draw/shapes';
import { PXM } from '../../../shell/raceLayout';
import { S } from '../../../vehicle/state';
import type { Debris } from '../types';

const LIVERY = ['#e9edf2', '#2b6bd6', '#16181c', '#1b1d20', '#c9ced6'];
const LAMP = { w: 11, h: 11, col: '#101214' };

type Flying = Record<'x' | 'y' | 'vx' | 'vy', number>;

/** Moves it against the road that runs away under the view. True when it has hit that, and has been put on it. */
export function fall(piece: Flying, dt: number): boolean {
  piece.x += (piece.vx - S.speed * PXM) * dt;
  piece.y += piece.vy * dt;
  piece.vy += 900 * dt;
  if (piece.y <= 0) return false;
  piece.y = 0;
  return true;
}

/** The pieces of the patrol car. A new one takes the place of the oldest. */
export class Shards {
  readonly deb: Omit<Debris, 'life'>[] = [];
  private debN = 0;

  constructor(private readonly most: number) {}

  /** From `x` ahead of where the crash began, and `height` metres up. */
  fling(count: number, force: number, x: number, height: number): void {
    for (let i = 0; i < count; i++) {
      this.deb[this.debN++ % this.most] = {
        ...{ x: x + between(-24, 36), y: -height * PXM - between(6, 20), rot: between(0, TAU), vr: spread(10) },
        ...{ vx: between(60, 280) * force, vy: -between(160, 420) * force },
        ...(i ? { w: between(6, 15), h: between(2, 5.5), col: randomOf(LIVERY) } : LAMP),
      };
    }
  }

  step(dt: number): void {
    for (const piece of this.deb) {
      piece.rot += piece.vr * dt;
      if (!fall(piece, dt)) continue;
      const rests = Math.abs(0.35 * piece.vy) < 30;
      piece.vy *= rests ? 0 : -0.35;
      piece.vx *= rests ? 0.54 : 0.6;
      piece.vr *= 0.5;
    }
  }

  draw(x0: number, ground: number): void {
    for (const { x, y, rot, w, h, col } of this.deb) {
      const ctx = standAt(x0 + x, ground + y);
      ctx.rotate(rot);
      if (col === LAMP.col) drawLamp(w);
      else drawStrip(col, w, h);
      ctx.restore();
    }
  }
}
