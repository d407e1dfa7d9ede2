/** Smoke, and the front row's revs. */

import { drawFlame, drawPuffs } from '../render/tailpipe';
import { S } from '../vehicle/state';
import { MEET_BACK_N, MEET_CARS } from './cars.data';
import type { Camera } from './geometry';
import { meetCarGeo, mrnd, offScreen } from './geometry';
import { MEET } from './state';

const MOST_PUFFS = 26;
const MOST_PUFFS_AT_LAUNCH = 30;
const PUFF_SECONDS = 2.1;
const IDLE_PUFF_EVERY = 0.38;
const IDLING_CARS = [12, 18];
const REV_SECONDS = 1.3;

/** Adds a puff at `x` of the screen, unless the air is full. */
function emit(G: Camera, x: number, y: number, vx: number, vy: number, age: number, most = MOST_PUFFS): void {
  if (MEET.parts.length < most) MEET.parts.push({ x: x + G.cam, y, vx, vy, t: age });
}

export function launchSmoke(G: Camera, lineX: number): void {
  for (let k = 0; k < 6; k++)
    emit(G, lineX - 20 - 9 * k, 358, -14 - 3 * k, -6 - 6 * mrnd(k), 0.2, MOST_PUFFS_AT_LAUNCH);
}

function idlePuff(G: Camera): void {
  const t = S.time;
  const { x, w, base } = meetCarGeo(IDLING_CARS[Math.floor(2.7 * t) % 2], G);
  emit(G, x + 0.97 * w, base - 5, 6 + 5 * mrnd(13 * t), -7 - 5 * mrnd(7 * t), 0);
}

/** Lets the idling cars puff, then moves and draws all smoke. */
export function meetSmoke(G: Camera, dt: number): void {
  MEET.puffT -= dt;
  if (MEET.puffT <= 0) {
    MEET.puffT = IDLE_PUFF_EVERY;
    idlePuff(G);
  }
  movePuffs(dt);
  drawPuffs((draw) => {
    for (const { x, y, t } of MEET.parts) {
      if (!offScreen(x - G.cam, 0, 20)) draw(x - G.cam, y, 5 + 7 * t, 0.24 * (1 - t / PUFF_SECONDS));
    }
  });
}

function movePuffs(dt: number): void {
  let alive = 0;
  for (const puff of MEET.parts) {
    puff.t += dt;
    if (puff.t >= PUFF_SECONDS) continue;
    MEET.parts[alive++] = puff;
    puff.x += puff.vx * dt;
    puff.y += puff.vy * dt;
    puff.vy *= 1 - 0.4 * dt;
  }
  MEET.parts.length = alive;
}

/** Now and then a car of the front row revs, with a flame from its exhaust. */
export function meetRevs(G: Camera, dt: number): void {
  const t = S.time;
  MEET.revT -= dt;
  if (MEET.revT <= 0) {
    MEET.revT = 9 + 9 * mrnd(31 * t);
    MEET.revI = MEET_BACK_N + (Math.floor(3.1 * t) % (MEET_CARS.length - MEET_BACK_N));
    MEET.revA = REV_SECONDS;
  }
  if (MEET.revA <= 0) return;
  MEET.revA -= dt;
  const { x, w, base } = meetCarGeo(MEET.revI, G);
  if (MEET.revA > 0.35 && Math.floor(18 * t) % 2) drawFlame(x + 0.985 * w, base - 6, 7, -0.25);
  if (Math.floor(30 * t) % 3 === 0) emit(G, x + 0.99 * w, base - 5, 24, -4, 0.4);
}
