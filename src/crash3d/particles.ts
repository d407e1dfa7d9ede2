/** Sparks, glass, dust, fire and smoke of the missions. */

import { between } from '../core/random';
import { drawLonePuff } from '../render/fx/smoke/picture';
import { laneGroundY } from '../render/lanes';
import { roadX } from '../render/world/scene';
import { line } from '../shell/draw/shapes';
import { PXM } from '../shell/raceLayout';
import { shell } from '../shell/state';
import { drawFlame, drawFlameGlow } from './flames';
import { drawSpark } from './sparks';
import { type Particle, type ParticleKind, STAGE } from './state';
import { fewEffects, inSight, kuHy } from './view';

/** The most at a time; glass and dust may go beyond it, so that a shattering shows in thick smoke. */
const MOST = { partLo: 50, partHi: 160, reserve: 16 };
const GRAVITY = 9.81;

type Span = readonly [low: number, high: number];
// biome-ignore format: a table
const BIRTH: Record<ParticleKind, Record<'vx' | 'vy' | 'max' | 'sz', Span>> = {
  cam: { vx: [-4.4, 6.6], vy: [3, 10], max: [0.5, 1], sz: [0.15, 0.15] },
  toz: { vx: [-2.7, 6.3], vy: [0.8, 3.2], max: [0.8, 1.6], sz: [0.9, 2] },
  kivilcim: { vx: [-4.2, 9.8], vy: [2, 8], max: [0.35, 0.65], sz: [0.15, 0.15] },
  lastik: { vx: [-10, -4], vy: [0.4, 1.6], max: [1.1, 2], sz: [0.9, 2] },
  ates: { vx: [-1.5, 1.5], vy: [2, 5], max: [0.5, 1], sz: [1.2, 2.6] },
  duman: { vx: [-1.5, 1.5], vy: [1, 3], max: [1.4, 2.6], sz: [1.6, 3.6] },
};

/** Tyre smoke has none: it is lit by the scene. */
const PUFF_COLOURS = { toz: '#8a7657', duman: '#3f4147', lastik: undefined };
/** A puff's soft rim takes this much more room than what is seen of it. */
const PUFF_SIZE = 1.25;

/** The records of particles that have gone, to be used again. */
const spare: Particle[] = [];

export const within = (span: Span): number => between(span[0], span[1]);

/** Adds a particle at metres along the road and above it, if there is room. */
export function kuParc(x: number, y: number, k: ParticleKind, ln = 1): void {
  const { fx, wr } = STAGE;
  const most = (fewEffects() ? MOST.partLo : MOST.partHi) + (k === 'cam' || k === 'toz' ? MOST.reserve : 0);
  if (fx.length >= most || (wr && wr.ppfN >= wr.ppf)) return;
  if (wr) wr.ppfN++;
  const particle = spare.pop() ?? { x, y, k, ln, vx: 0, vy: 0, life: 0, max: 0, sz: 0 };
  particle.x = x;
  particle.y = y;
  particle.k = k;
  particle.ln = ln;
  particle.life = 0;
  particle.vx = within(BIRTH[k].vx);
  particle.vy = within(BIRTH[k].vy);
  particle.max = within(BIRTH[k].max);
  particle.sz = within(BIRTH[k].sz) * (k === 'lastik' ? STAGE.lastikSz : 1);
  fx.push(particle);
}

export function removeParticles(gone: (particle: Particle) => boolean): void {
  const { fx } = STAGE;
  for (let i = fx.length - 1; i >= 0; i--) {
    if (!gone(fx[i])) continue;
    spare.push(fx[i]);
    fx[i] = fx[fx.length - 1];
    fx.pop();
  }
}

const isSpent = ({ life, max }: Particle): boolean => life >= max;

export function kuFxTick(dt: number): void {
  if (STAGE.wr) STAGE.wr.ppfN = 0;
  for (const particle of STAGE.fx) {
    const { k } = particle;
    particle.life += dt;
    if (k === 'cam' || k === 'kivilcim') particle.vy -= GRAVITY * dt;
    else {
      particle.vy += (k === 'ates' ? 1.5 : 0.6) * dt;
      particle.vx *= 1 - 0.8 * dt;
    }
    particle.x += particle.vx * dt;
    particle.y = Math.max(0, particle.y + particle.vy * dt);
  }
  removeParticles(isSpent);
}

const fireRadius = ({ sz, life, max }: Particle): number => sz * PXM * (0.6 + (0.5 * life) / max);

function drawParticle(particle: Particle, x: number, y: number): void {
  const { ctx } = shell;
  const { k, vx, vy, sz, life, max } = particle;
  const age = life / max;
  if (k === 'cam') {
    ctx.globalAlpha = 1 - age * age;
    line('#d6eeff', 1.3, x, y, x - 0.4 * vx, y + 0.4 * vy);
  } else if (k === 'kivilcim') {
    ctx.globalAlpha = 1 - age * age;
    drawSpark(x, y, x - 1.3 * vx, y + 1.1 * vy, age);
  } else if (k === 'ates') {
    ctx.globalAlpha = 1 - age * age;
    drawFlameGlow(x, y, 1.1 * fireRadius(particle));
  } else {
    ctx.globalAlpha = 0.9 * (1 - age);
    const radius = PUFF_SIZE * sz * PXM * (0.6 + 1.4 * age);
    // The length of its life also stands for its shape. Dust and tyre smoke lie on the road, not in it.
    drawLonePuff(x, k === 'duman' ? y : y - 0.55 * radius, radius, 1000 * max, PUFF_COLOURS[k]);
  }
}

/** Every other particle of a fire burns, and the rest glow behind them. Its life's length also stands for its shape. */
const burns = ({ k, max }: Particle): boolean => k === 'ates' && Math.floor(8000 * max) % 2 === 0;

function drawBlaze(particle: Particle, x: number, y: number): void {
  const age = particle.life / particle.max;
  shell.ctx.globalAlpha = 0.65 * (1 - age * age);
  drawFlame(x, y, 1.55 * fireRadius(particle), age, 1000 * particle.max);
}

function drawAll(blaze: boolean): void {
  for (const particle of STAGE.fx) {
    if (burns(particle) !== blaze) continue;
    const x = roadX(particle.x);
    if (!inSight(x, 100)) continue;
    const y = laneGroundY(particle.ln) - kuHy(particle.y);
    if (blaze) drawBlaze(particle, x, y);
    else drawParticle(particle, x, y);
  }
}

export function kuFxCiz(): void {
  const { ctx } = shell;
  ctx.save();
  // All are blurred by themselves, and moving: a filter shows nothing more, and takes as long as the copying.
  ctx.imageSmoothingEnabled = false;
  drawAll(false);
  ctx.globalCompositeOperation = 'lighter';
  drawAll(true);
  ctx.restore();
}
