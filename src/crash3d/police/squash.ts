/** A police car that something falls on: it is squashed, springs back, hops and is pushed aside. It never burns. */

import { between, chance, randomOf, spread } from '../../core/random';
import type { Matrix } from '../gl/matrices';
import { PART } from '../gl/meshFormat';
import { within } from '../particles';
import { type CrashRequest, shakeStage } from '../state';
import { fewEffects } from '../view';
import { countCrash, kuPlSes, scatter, thinned } from './effects';
import { kuPlAtesDarbe } from './fire';
import { restingHeight } from './ground';
import { chooseParts, kuPlParcaKopar } from './looseParts';
import { KU_PL_CFG, PART_GRAVITY, YK_EZ } from './settings.data';
import { kuKazaSerit, type Wreck } from './state';

/** The lean is greatest after this time, s. */
const LEAN_TIME = 0.22;
/** A fireball so long ago that nothing of it is left. */
const LONG_AGO = -100;

/**
 * Reads the sense of the push and the speed from the wreck, so both must be set first. Each part
 * keeps 0.4 of the car's speed, and its sideways speed leans to the side of `ezD`.
 */
function throwParts(w: Wreck): void {
  const first = [PART.bonnet, randomOf(PART.doors), randomOf(PART.bumpers), PART.bar];
  for (const part of kuPlParcaKopar(w, chooseParts(first, YK_EZ), YK_EZ.g)) {
    part.omur = within(YK_EZ.omur);
    part.vx = 0.4 * w.vx + spread(3.5);
    part.vy = between(1.6, 3.8);
    part.vz = (0.6 * w.ezD + spread(0.5)) * YK_EZ.vz;
  }
}

/** Turns a fresh wreck into a squashed one. */
export function kuPlEzKur(w: Wreck, { ykEz = 1 }: CrashRequest): void {
  // The zeroed tumble fields and the null `laneT` leave the motion to `kuPlEzTick`. The hop's
  // take-off speed comes from v² = 2gh: with a gravity of about 5.47 and a hop of 0.22 it is about
  // 1.55 mesh units a second, before the random factor.
  Object.assign(w, {
    ...{ tip: 'ez', N: 0, th: 0, thz: 0, thx: 0, tirRy: 0, spinT: 0, laneT: null, patladi: true, patlaT: LONG_AGO },
    ezD: ykEz < 0 ? -1 : 1,
    ezIt: within(YK_EZ.itme),
    ezYaw: spread(YK_EZ.yaw),
    ezVh: Math.sqrt(2 * PART_GRAVITY * YK_EZ.hop) * between(0.85, 1.15),
    vx: Math.min(w.vx, YK_EZ.vx + between(0, 0.8)),
  } satisfies Partial<Wreck>);
  throwParts(w);
  scatter(w, 'kivilcim', thinned(YK_EZ.kiv), 1, 0.3, 0.9);
  scatter(w, 'toz', thinned(YK_EZ.toz), 1.3, 0.1);
  scatter(w, 'cam', thinned(3), 0.7, 0.5, 1);
  kuPlAtesDarbe(w);
  kuPlSes(w, 'carpma', 1);
  kuPlSes(w, 'cam', 0.6);
  shakeStage(0.6, 0.75);
  countCrash(w);
}

/**
 * Falls in a straight line from 1 to 0.6 in 0.07 s, then swings about 0.8 as a damped cosine. Both
 * branches give 0.6 where they meet, so the height doesn't jump; the first swing back reaches
 * about 0.88.
 */
function heightLeft(t: number): number {
  const { ez0, ezT, ezSon, yayK, yayW } = YK_EZ;
  if (t < ezT) return 1 + ((ez0 - 1) * t) / ezT;
  return ezSon + (ez0 - ezSon) * Math.exp(-yayK * (t - ezT)) * Math.cos(yayW * (t - ezT));
}

/**
 * A quarter sine up to 0.42, then a decay towards 0.1. Both branches give 0.42 at `LEAN_TIME`.
 */
function leanAt(t: number): number {
  const { tilt, tiltSon } = YK_EZ;
  if (t < LEAN_TIME) return tilt * Math.sin((t / LEAN_TIME) * (Math.PI / 2));
  return tiltSon + (tilt - tiltSon) * Math.exp(-4 * (t - LEAN_TIME));
}

/**
 * Landing at 1.55 it leaves at 0.47, then at 0.14, and the third landing ends it. Speed and height
 * are then both exactly 0, which is how `kuPlEzTick` knows to stop calling this.
 */
function hop(w: Wreck, dt: number): void {
  w.ezVh -= PART_GRAVITY * dt;
  w.ezH += w.ezVh * dt;
  if (w.ezH > 0) return;
  const bounces = w.ezVh < -0.25 && w.ezSek < 2;
  w.ezH = 0;
  w.ezVh = bounces ? -YK_EZ.sekme * w.ezVh : 0;
  if (!bounces) return;
  scatter(w, 'toz', 1, 0.8, 0.1);
  scatter(w, 'kivilcim', 1, 0, 0.15);
  if (w.ezSek++ === 0) kuPlSes(w, 'takla', 0.5);
}

export function kuPlEzTick(w: Wreck, dt: number): void {
  const { t } = w;
  const pushed = 1 - Math.exp(-YK_EZ.itmeK * t);
  w.ezS = heightLeft(t);
  // The hop waits until the car is fully squashed.
  if (t >= YK_EZ.ezT && (w.ezVh || w.ezH)) hop(w, dt);
  w.lane = kuKazaSerit(w.lane0 + w.ezD * w.ezIt * pushed);
  w.rx = -w.ezD * leanAt(t);
  w.ry = w.ezYaw * pushed;
  w.rz = 0.05 * Math.sin(17 * t) * Math.exp(-5 * t);
  // Needs this step's angles, so it follows them. The resting height shrinks with the body; the
  // hop is added unscaled.
  w.y = restingHeight(w) * w.ezS + w.ezH;
  w.vx = Math.max(0, w.vx - 1.2 * KU_PL_CFG.mu * dt);
  w.x += w.vx * dt;
  w.dumanT -= dt;
  if (t >= YK_EZ.dumanSn || w.dumanT > 0) return;
  w.dumanT = fewEffects() ? 0.22 : 0.11;
  if (chance(0.6)) scatter(w, 'duman', 1, 0.6, 0.6);
}

/** Flattens and widens a body's matrix about its pivot. */
export function kuPlEzOlcek(M: Matrix, { ezS }: Wreck): Matrix {
  const wider = 1 + (1 - ezS) * 0.18;
  for (let row = 0; row < 3; row++) {
    // Must come before the y column is scaled below. It keeps the level `pivY` in place: at `ezS`
    // 0.6, 0.4 * 0.3 + 0.6 * 0.3 is 0.3 again. At `ezS` 1 nothing changes, so tumbling wrecks can
    // pass through too.
    M[12 + row] += (1 - ezS) * KU_PL_CFG.pivY * M[4 + row];
    M[row] *= wider;
    M[4 + row] *= ezS;
    M[8 + row] *= wider;
  }
  return M;
}
