/** The flight's last seconds: an autopilot takes the plane up and over a mountain, and turns away. */

import { clamp, smoothstep } from '../../../../core/math';
import { KU } from '../../state';
import { KU_CFG as C } from '../../tuning.data';
import type { FinalCamera, Plane } from '../../types';
import { DEG } from '../aero';
import { rollFor } from './bank';
import { kuRidgeH, VIRTUAL_RIDGE } from './ridge';
import { type Keys, kuSinKeyC } from './tracks';

const LEAST_ZOOM = 0.3;
/** A mountain this far before the nose stays where it is; any other is put where the player cannot see it yet, m. */
const AHEAD = { least: 40, most: 215 };
/** Where there is no corridor. */
const NO_END = 400;

/** So much of the ridge is looked at, from behind the main gear on, m. */
const LOOK = { from: -8, to: 240, step: 8 };
/** Heights: over that at the start, over the ridge, and what is gained from `riseFrom` on; m, seconds, m/s. */
const CLEAR = { start: 3, ridge: 14, riseFrom: 5.6, rise: 1.6 };
const CLIMB = { gain: 0.9, least: -3, most: 16 };

// biome-ignore format: a table
const TURN: Record<'bank' | 'yaw', Keys> = {
  /** Radians as drawn: at last the left wing is down. */
  bank: [[0, 0], [2.5, 0.08], [4.4, 0.16], [6, -0.2], [7.2, -0.5], [8, -0.6]],
  yaw: [[0, 0], [2.2, 0.02], [4.6, 0.3], [6.4, 0.46], [8, 0.62]],
};
/** The air over the ridge shakes the wings. */
const WOBBLE = { from: 2.8, to: 5.2, fade: 0.6, reach: 0.015, pace: 6.5 };

/** `zoom` is the camera's at this moment. */
export function kuZcBasla(zoom: number): void {
  const { P, kor } = KU;
  if (!P) return;
  const nose = P.x + C.plLen;
  const end = kor?.E ?? nose + NO_END;
  const stays = end - nose >= AHEAD.least && end - nose <= AHEAD.most;
  KU.zc = {
    t: 0,
    ...{ x0: stays ? end : nose + AHEAD.most, W: VIRTUAL_RIDGE.W, H: (P.h + 5) / 0.95 },
    ...{ h0: P.h, v0: P.v, z0: Math.max(LEAST_ZOOM, zoom) },
  };
}

function highestAhead(zc: FinalCamera, { x }: Plane): number {
  let highest = 0;
  for (let d = LOOK.from; d <= LOOK.to; d += LOOK.step) highest = Math.max(highest, kuRidgeH(zc, x + C.plGearX + d));
  return highest;
}

const wobble = (t: number): number =>
  WOBBLE.reach *
  Math.sin(WOBBLE.pace * t) *
  smoothstep((t - WOBBLE.from) / WOBBLE.fade) *
  smoothstep((WOBBLE.to - t) / WOBBLE.fade);

function climb(zc: FinalCamera, P: Plane, dt: number): void {
  const gained = CLEAR.rise * Math.max(0, zc.t - CLEAR.riseFrom);
  const height = Math.max(zc.h0 + CLEAR.start, highestAhead(zc, P) + CLEAR.ridge) + gained;
  const rate = clamp((height - P.h) * CLIMB.gain, CLIMB.least, CLIMB.most);
  P.vy += (rate - P.vy) * Math.min(1, 3.5 * dt);
  P.h += P.vy * dt;
  P.v += (zc.v0 + 6 - P.v) * Math.min(1, 0.3 * dt);
  P.x += P.v * dt;
}

export function kuZcTick(dt: number): void {
  const { zc, P } = KU;
  if (!zc || !P) return;
  zc.t += dt;
  if (KU.ph !== 'zafer') KU.sinOv = false;
  climb(zc, P, dt);
  Object.assign(P, { gnd: false, stall: false, thr: 1, gear: 0 } satisfies Partial<Plane>);
  P.gearPos = Math.max(0, P.gearPos - dt / C.gearT);
  const pitch = Math.atan2(P.vy, Math.max(1, P.v)) / DEG + 2.5;
  P.th += (pitch - P.th) * Math.min(1, 3 * dt);
  P.roll = rollFor(kuSinKeyC(TURN.bank, zc.t) + wobble(zc.t));
  P.cinYaw = kuSinKeyC(TURN.yaw, zc.t);
}
