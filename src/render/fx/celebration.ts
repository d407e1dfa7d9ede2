/** A won finish: the crowd's cameras flash, confetti falls, and there is applause. */

import { applause } from '../../audio/sfx/applause';
import { TAU } from '../../core/math';
import { between, randomBelow, randomOf, spread } from '../../core/random';
import { box, disc, line, radialGradient, standAt } from '../../shell/draw/shapes';
import { ROAD_Y } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { keptGradient } from '../bake';
import { removeAt } from './emit';

const CHEER_SECONDS = 2.6;
const FLASH_LIFE = 0.3;
const FLASHES_PER_SECOND = 9;
const MOST_CONFETTI = 140;
const CONFETTI_COLOURS = ['#ffd166', '#4ecdc4', '#ff6b6b', '#54c47a', '#9ad0ff', '#ffffff'];

/** Seconds since the start (negative before the first), and the flashes still to come. */
export const CHEER = { t: -99, n: 0 };
const FLASHES: { x: number; y: number; t: number }[] = [];

function newConfetto() {
  return {
    x: shell.DW * between(0.15, 0.85),
    y: -between(10, 100),
    vx: spread(60),
    vy: between(60, 180),
    /** Angle and its rate, size and colour. */
    r: between(0, TAU),
    w: spread(5),
    s: between(5, 11),
    c: randomOf(CONFETTI_COLOURS),
    t: 0,
    max: between(2.6, 4),
  };
}

/** The confetti in the air. */
export const CONF: ReturnType<typeof newConfetto>[] = [];

export function confettiBurst(count: number): void {
  for (let i = 0; i < count && CONF.length < MOST_CONFETTI; i++) CONF.push(newConfetto());
}

/** The celebration at a won finish. */
export function cheerStart(): void {
  CHEER.t = 0;
  CHEER.n = 14 + randomBelow(8);
  applause();
  confettiBurst(70);
}

/** The next drive does not inherit the last one's celebration. */
export function cheerStop(): void {
  CHEER.t = -1;
  FLASHES.length = CONF.length = 0;
}

const flashLight = keptGradient('cameraFlash', () =>
  radialGradient(0, 0, 0, 1, [
    [0, '#fff'],
    [0.35, 'rgba(255,255,240,0.6)'],
    [1, 'rgba(255,255,240,0)'],
  ]),
);

function drawFlash(x: number, y: number, age: number): void {
  const radius = 10 + 30 * age;
  const ctx = standAt(x, y, radius);
  ctx.globalAlpha *= 0.9 * (1 - age);
  disc(flashLight(), 0, 0, 1);
  ctx.globalAlpha *= 0.8 * (1 - age);
  line('#fff', 1.5 / radius, -1.3, 0, 1.3, 0);
  line('#fff', 1.5 / radius, 0, -1.3, 0, 1.3);
  ctx.restore();
}

/** Layers over the picture: the crowd's flashes, cracks, flying bolts, drops and confetti. */
export function drawCheer(): void {
  if (CHEER.t < 0 || CHEER.t > CHEER_SECONDS) return;
  const dt = shell.FDT;
  CHEER.t += dt;
  if (CHEER.n > 0 && Math.random() < FLASHES_PER_SECOND * dt) {
    CHEER.n--;
    FLASHES.push({ x: between(0, shell.DW), y: ROAD_Y - between(14, 62), t: 0 });
  }
  for (let i = FLASHES.length - 1; i >= 0; i--) {
    const flash = FLASHES[i];
    flash.t += dt;
    if (flash.t > FLASH_LIFE) removeAt(FLASHES, i);
    else drawFlash(flash.x, flash.y, flash.t / FLASH_LIFE);
  }
}

export function drawConfetti(): void {
  const dt = shell.FDT;
  for (let i = CONF.length - 1; i >= 0; i--) {
    const p = CONF[i];
    p.t += dt;
    if (p.t >= p.max) {
      removeAt(CONF, i);
      continue;
    }
    p.vy += 60 * dt;
    p.x += (p.vx + 40 * Math.sin(6 * p.t + p.r)) * dt;
    p.y += p.vy * dt;
    p.r += p.w * dt;
    const ctx = standAt(p.x, p.y);
    ctx.rotate(p.r);
    ctx.globalAlpha *= Math.min(1, (p.max - p.t) / 0.6);
    box(p.c, -p.s / 2, -p.s / 4, p.s, p.s / 2);
    ctx.restore();
  }
}
