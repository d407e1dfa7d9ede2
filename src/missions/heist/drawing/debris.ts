/** What flies off a crashing police car. */

import { drawStrip } from '../../../crash3d/scrap';
import { drawSpark } from '../../../crash3d/sparks';
import { drawLonePuff, puffOpacity } from '../../../render/fx/smoke/picture';
import { laneGroundY } from '../../../render/lanes';
import { roadX } from '../../../render/world/scene';
import { line, standAt } from '../../../shell/draw/shapes';
import { ART_SCALE, lanePeerS } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import type { Cop, Particle } from '../types';

/** A spark's streak shows this much of its flight, s. */
const SPARK_TRAIL = 0.045;
/** A puff's soft rim takes this much more room than what is seen of it. */
const PUFF_SIZE = 2.2;
/** The torn-off parts: their size to that of a splinter, and the car's colours. */
const PART = { size: 2.4, height: 0.36, colours: ['#e9edf2', '#16181c', '#2b6bd6', '#c9ced6'] };

/** A splinter flashes as it turns. */
function drawSplinter(x: number, y: number, size: number, rot: number): void {
  const [dx, dy] = [0.5 * size * Math.cos(rot), 0.5 * size * Math.sin(rot)];
  line(Math.abs(dy) > Math.abs(dx) ? '#f2faff' : '#9cc3dc', 1.1, x - dx, y - dy, x + dx, y + dy);
}

function drawPiece({ k: kind, x, y, vx, vy, rot, sz, life, max }: Particle): void {
  const { ctx } = shell;
  const age = life / max;
  // The length of its life also stands for its shape or colour.
  const draw = 1000 * max;
  ctx.globalAlpha = kind === 'smoke' ? puffOpacity(age) : 1 - age ** 3;
  if (kind === 'spark') drawSpark(x, y, x - vx * SPARK_TRAIL, y - vy * SPARK_TRAIL, age, 1.2);
  else if (kind === 'smoke') drawLonePuff(x, y, PUFF_SIZE * sz * (0.6 + 1.6 * age), draw);
  else if (kind === 'glass') drawSplinter(x, y, 1.6 * sz, rot);
  else {
    ctx.translate(x, y);
    ctx.rotate(rot);
    drawStrip(PART.colours[Math.floor(draw) % PART.colours.length], PART.size * sz, PART.size * PART.height * sz);
  }
}

export function msn3CopFxDraw({ fx }: Pick<Cop, 'fx'>): void {
  for (const particle of fx) {
    const ctx = standAt(roadX(particle.wx), laneGroundY(particle.ln), lanePeerS(particle.ln) / ART_SCALE);
    ctx.lineCap = 'round';
    drawPiece(particle);
    ctx.restore();
  }
}
