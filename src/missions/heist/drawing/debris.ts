/** What flies off a crashing police car. */

import { laneGroundY } from '../../../render/lanes';
import { roadX } from '../../../render/world/scene';
import { box, disc, line, standAt } from '../../../shell/draw/shapes';
import { ART_SCALE, lanePeerS } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import type { Cop, Particle } from '../types';

/** A spark's streak shows this much of its flight, s. */
const SPARK_TRAIL = 0.03;
/** Colour, opacity, and height over length. */
const PIECES = {
  glass: { colour: '#bee1ff', alpha: 0.9, shape: 0.35 },
  debris: { colour: '#262a34', alpha: 1, shape: 0.3 },
};

function drawPiece({ k: kind, x, y, vx, vy, rot, sz, life, max }: Particle, fade: number): void {
  const { ctx } = shell;
  if (kind === 'spark') {
    ctx.globalAlpha = fade;
    line('#ffd666', 1.6, x, y, x - vx * SPARK_TRAIL, y - vy * SPARK_TRAIL);
  } else if (kind === 'smoke') {
    ctx.globalAlpha = 0.42 * fade;
    disc('#787c84', x, y, sz * (0.6 + (1.6 * life) / max));
  } else {
    const { colour, alpha, shape } = PIECES[kind];
    ctx.globalAlpha = alpha * fade;
    ctx.translate(x, y);
    ctx.rotate(rot);
    box(colour, -sz / 2, -sz * shape, sz, 2 * sz * shape);
  }
}

export function msn3CopFxDraw({ fx }: Pick<Cop, 'fx'>): void {
  for (const particle of fx) {
    const ctx = standAt(roadX(particle.wx), laneGroundY(particle.ln), lanePeerS(particle.ln) / ART_SCALE);
    ctx.lineCap = 'round';
    drawPiece(particle, Math.max(0, 1 - particle.life / particle.max));
    ctx.restore();
  }
}
