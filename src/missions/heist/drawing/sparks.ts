/** The load's sparks and dust. They are kept in the own lane's size, and drawn at `k` times that. */

import { nightRun } from '../../../drive/weather/darkness';
import { drawLonePuff, puffOpacity } from '../../../render/fx/smoke/picture';
import { line } from '../../../shell/draw/shapes';
import { shell } from '../../../shell/state';
import { MSN3 } from '../state';
import { MSN3_CFG as C } from '../tuning.data';
import type { Dust, Spark } from '../types';

/** px/s² */
const GRAVITY = 900;
const BOUNCE = 0.25;
const HALO = { colour: '#ff9628', width: 2.4, trail: 1, alpha: 0.55 };
const CORE = { colour: '#fff4be', width: 1.1, trail: 0.7, alpha: 1 };
/** A puff's soft rim takes this much more room than what is seen of it. */
const DUST = { size: 1.9, colour: { day: '#968a76', night: '#464148' } };

/** Ages what a list holds, and drops what is past its time. */
function age<P extends Spark | Dust>(list: P[], dt: number, move: (particle: P, dt: number) => void): void {
  for (let i = list.length - 1; i >= 0; i--) {
    const particle = list[i];
    particle.life += dt;
    if (particle.life > particle.max) {
      list.splice(i, 1);
      continue;
    }
    particle.x += particle.vx * dt;
    particle.y += particle.vy * dt;
    move(particle, dt);
  }
}

function fall(spark: Spark, dt: number): void {
  spark.vy += (spark.g ?? GRAVITY) * dt;
  const floor = spark.fy ?? 0;
  if (!spark.fl || spark.y <= floor) return;
  spark.y = floor;
  spark.vy = -Math.abs(spark.vy) * BOUNCE;
}

const drift = (): void => {};

export function msn3FxTick(dt: number): void {
  age(MSN3.fx.sp, dt, fall);
  age(MSN3.fx.sd, dt, fall);
  age(MSN3.fx.sm, dt, drift);
}

function drawStreaks(sparks: readonly Spark[], k: number, of: typeof HALO, breadth: number): void {
  const { ctx } = shell;
  for (const { x, y, vx, vy, life, max, L } of sparks) {
    const trail = L * of.trail;
    ctx.globalAlpha = Math.min(1, (1 - life / max) * of.alpha * C.sparkBright);
    line(of.colour, of.width * k * breadth, x * k, y * k, (x - vx * trail) * k, (y - vy * trail) * k);
  }
}

export function msn3SparkDraw(sparks: readonly Spark[], k: number): void {
  if (!sparks.length) return;
  shell.ctx.lineCap = 'round';
  drawStreaks(sparks, k, HALO, C.sparkHaloK);
  drawStreaks(sparks, k, CORE, C.sparkCoreK);
  shell.ctx.globalAlpha = 1;
}

export function drawDust(puffs: readonly Dust[], k: number): void {
  const { ctx } = shell;
  const colour = DUST.colour[nightRun() ? 'night' : 'day'];
  for (const { x, y, r, life, max } of puffs) {
    const gone = life / max;
    ctx.globalAlpha = puffOpacity(gone);
    // The length of its life also stands for its shape.
    drawLonePuff(x * k, y * k, DUST.size * r * k * (0.6 + 1.8 * gone), 1000 * max, colour);
  }
  ctx.globalAlpha = 1;
}
