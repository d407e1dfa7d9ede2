/** The smoke of the filmed car's spinning tyres. */

import { between } from '../../core/random';
import { drawPuffs } from '../../render/tailpipe';
import type { Puff } from './reel';
import { INTRO, PHASE, stepAll } from './reel';
import { drivenWheel, filmedCar, G } from './stage';

const MOST_PUFFS = 140;

/**
 * Moves one puff: it rises ever faster, loses its sideways speed and widens. The result says
 * whether it still lives.
 */
function drift(puff: Puff, dt: number): boolean {
  puff.t += dt;
  puff.x += puff.vx * dt;
  puff.y += puff.vy * dt;
  puff.vy -= 12 * dt;
  puff.vx *= 1 - 0.9 * dt;
  puff.r += 26 * dt;
  return puff.t <= puff.max;
}

export function smokeTick(dt: number): void {
  const count = INTRO.ph === PHASE.burnout ? 3 : INTRO.ph === PHASE.launch ? 1 : 0;
  // Tyres that have stopped slipping give no new smoke, and the cap bounds the work of a frame.
  // Puffs already there are moved in the later phases too.
  for (let i = 0; i < count && INTRO.spin > 0.05 && INTRO.parts.length < MOST_PUFFS; i++) {
    INTRO.parts.push({
      x: INTRO.carX + filmedCar().wheels[drivenWheel()][0] * G.cs + between(-6, 14),
      y: G.gy + between(-2, 2),
      vx: -between(60, 260) - 0.15 * INTRO.carV,
      vy: -between(25, 70),
      r: between(6, 14),
      t: 0,
      max: between(1.4, 2.3),
    });
  }
  stepAll(INTRO.parts, dt, drift);
}

export function drawSmoke(): void {
  drawPuffs((draw) => {
    // The opacity reaches 0 just as t reaches max, the age at which drift gives the puff up.
    for (const { x, y, r, t, max } of INTRO.parts) draw(x, y, 1.3 * r, 0.11 * (1 - t / max));
  });
}
