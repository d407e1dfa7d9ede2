/** From time to time two cars roll up to a line between the rows and race off to the right. */

import { smoothstep, TAU } from '../core/math';
import { drawFlame } from '../render/tailpipe';
import { box, disc, oval, standAt, strokePath } from '../shell/draw/shapes';
import { shell } from '../shell/state';
import { CARS } from '../vehicle/cars';
import { S } from '../vehicle/state';
import type { SceneCar } from './cars.data';
import { MDRAG_I, meetDragV } from './cars.data';
import { launchSmoke } from './exhaust';
import type { Camera } from './geometry';
import { mrnd, offScreen, pictureHeight, pictureTop } from './geometry';
import { APPROACH, MEET, RUN, WAITING } from './state';
import { mdragHazir, meetDragE, roadworthyCars } from './thumbnails';

/** Each lane's ground line and the width of its car. */
export const FAR_LANE = { base: 345, w: 142 };
export const NEAR_LANE = { base: 371, w: 174 };
type Lane = typeof FAR_LANE;

/** Seconds into the approach at which the cars stand, and at which they launch. */
const STAGED_AT = 2.4;
const LAUNCH_AT = 3.2;
const ROLLING_SPEED = 265;
const LAUNCH_SPEED = 40;
/** The near car stops this far behind the line. */
const STAGGER = 30;
const OUT_OF_SIGHT = 260;
const SPEED_LINES = [0.25, 0.39, 0.53];

const D = MEET.drag;

/** The fixed pair if it can be had, else two parked cars. Without racers it sets the time of the next try. */
function chooseRacers(): boolean {
  const pair = mdragHazir();
  if (pair === 1) {
    D.i1 = MDRAG_I;
    D.i2 = MDRAG_I + 1;
    return true;
  }
  const cars = pair === -1 ? roadworthyCars() : [];
  if (cars.length < 2) {
    D.t = pair === 0 ? 1 : 4;
    return false;
  }
  const far = Math.floor(mrnd(17 * S.time) * cars.length);
  const near = Math.floor(mrnd(29 * S.time) * cars.length);
  D.i1 = cars[far];
  D.i2 = cars[near === far ? (far + 1) % cars.length : near];
  return true;
}

function wait(dt: number): void {
  D.t -= dt;
  if (D.t > 0 || !chooseRacers()) return;
  const sx = Math.max(0.42 * shell.DW, 470);
  Object.assign(D, { ph: APPROACH, pt: 0, sx, x1: sx - 640, x2: sx - 700, v1: ROLLING_SPEED, v2: ROLLING_SPEED });
}

function approach(G: Camera, dt: number): void {
  D.x1 = Math.min(D.sx, D.x1 + D.v1 * dt);
  D.x2 = Math.min(D.sx - STAGGER, D.x2 + D.v2 * dt);
  if (D.pt <= LAUNCH_AT) return;
  Object.assign(D, { ph: RUN, pt: 0, v1: LAUNCH_SPEED, v2: LAUNCH_SPEED });
  D.a1 = 520 + 240 * mrnd(7 * S.time);
  D.a2 = 520 + 240 * mrnd(13 * S.time);
  launchSmoke(G, D.sx);
}

function run(dt: number): void {
  D.v1 += D.a1 * dt;
  D.v2 += D.a2 * dt;
  D.x1 += D.v1 * dt;
  D.x2 += D.v2 * dt;
  if (Math.min(D.x1, D.x2) <= shell.DW + OUT_OF_SIGHT) return;
  D.ph = WAITING;
  D.t = 14 + 14 * mrnd(41 * S.time);
}

/** Eases from 0 at `from` to 1 at `to`. */
export const ramp = (from: number, to: number, value: number): number => smoothstep((value - from) / (to - from));

/** How far a car lifts its nose at the launch ("kalkış"), in radians: up, a shiver, and down again. */
export function meetDragKalk(car: SceneCar): number {
  if (!car.kalkis || D.ph !== RUN) return 0;
  const u = D.pt;
  const shiver = 0.012 * Math.sin(19 * u) * ramp(0.3, 0.5, u) * (1 - ramp(0.9, 1.2, u));
  return 0.17 * ramp(0, 0.38, u) * (1 - ramp(0.9, 1.45, u)) + shiver;
}

/** The rear ("arka") axle's x within a picture that is `w` wide. */
export const meetDragArka = ({ k }: SceneCar, w: number): number => (CARS[k].wheels[0][0] / CARS[k].W) * w;

function takePose(i: number, x: number, { base, w }: Lane): void {
  const { ctx } = shell;
  if (D.ph === RUN) {
    const car = meetDragV(i);
    const lift = meetDragKalk(car);
    const pivot = x + (lift > 0 ? meetDragArka(car, w) : 0.2 * w);
    ctx.translate(pivot, base);
    ctx.rotate(-(lift > 0 ? lift : Math.min(0.05, 0.12 * D.pt)));
    ctx.translate(-pivot, -base);
  } else if (D.pt > STAGED_AT) ctx.translate(0, 0.8 * Math.sin(50 * S.time + i));
}

function drawTurningWheels(k: string, x: number, top: number, w: number): void {
  const { wheels, wr, W, H } = CARS[k];
  const r = Math.max(4, (wr / W) * w);
  for (const hub of wheels) {
    const ctx = standAt(x + (hub[0] / W) * w, top + (hub[1] / H) * pictureHeight(w));
    ctx.rotate(x / r);
    disc('rgba(10,12,16,0.35)', 0, 0, 0.78 * r);
    ctx.lineCap = 'round';
    ctx.beginPath();
    for (let spoke = 0; spoke < 4; spoke++) {
      ctx.rotate(TAU / 4);
      ctx.moveTo(0.2 * r, 0);
      ctx.lineTo(0.6 * r, 0);
    }
    strokePath('rgba(225,232,245,0.38)', Math.max(1.2, 0.14 * r));
    disc('#ffb84a', 0.7 * r, 0, Math.max(1.2, 0.09 * r));
    ctx.restore();
  }
}

function drawTail(x: number, { base, w }: Lane, speed: number): void {
  const dh = pictureHeight(w);
  if (D.ph === RUN) {
    if (Math.floor(22 * S.time) % 2) drawFlame(x - 4, base - 6, 8);
    const length = 0.06 * speed;
    for (const height of SPEED_LINES) box('rgba(225,235,255,0.2)', x - 14 - length, base - height * dh - 1, length, 2);
  } else if (D.pt > STAGED_AT) box('#ff3030', x + 1, base - 0.22 * dh, 3.5, 5);
}

function meetDragCar(i: number, x: number, lane: Lane, speed: number, moving: boolean): void {
  const { ctx } = shell;
  const thumbnail = meetDragE(i);
  if (!thumbnail || offScreen(x, 0, OUT_OF_SIGHT)) return;
  const { base, w } = lane;
  const { k } = meetDragV(i);
  const top = pictureTop(k, w, base);
  oval('rgba(0,0,0,0.4)', x + w / 2, base + 2, 0.45 * w, 3.4);
  ctx.save();
  takePose(i, x, lane);
  ctx.drawImage(thumbnail.cv, x, top, w, pictureHeight(w));
  if (moving) drawTurningWheels(k, x, top, w);
  ctx.restore();
  drawTail(x, lane, speed);
}

export function stepRace(G: Camera, dt: number): void {
  if (D.ph === WAITING) {
    wait(dt);
    return;
  }
  D.pt += dt;
  if (D.ph === APPROACH) approach(G, dt);
  else run(dt);
}

/** Advances the race and draws it. */
export function meetDrag(G: Camera, dt: number): void {
  const wasOn = D.ph !== WAITING;
  stepRace(G, dt);
  if (!wasOn || D.ph === WAITING) return;
  meetDragCar(D.i1, D.x1, FAR_LANE, D.v1, D.ph === RUN || D.x1 < D.sx - 0.5);
  meetDragCar(D.i2, D.x2, NEAR_LANE, D.v2, D.ph === RUN || D.x2 < D.sx - STAGGER - 0.5);
}
