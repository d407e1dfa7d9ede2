/** For the cargo mission's tests and tools: a daily run without the service, and somebody who can fly it. */

import { clamp } from '../../core/math';
import { ML } from '../../drive/loading';
import { leaveModes } from '../../drive/mode';
import { GOREV, missions } from '../state';
import { kuStart } from './dailyFlight/start';
import { kuVr } from './flight/aero';
import { kuSwAyar } from './flight/levers';
import { KU } from './state';
import type { Lever, Plane } from './types';

/** Starts a daily run, past its loading screen, as if the server had opened it with this difficulty. */
export function startDailyCargo(sev: number): boolean {
  leaveModes();
  GOREV.oturum = { sid: 'run', gun: '', gorev: 'kargo', tip: 'tam', sev, son: 0, sk: 0, uid: '' };
  GOREV.izin = 1;
  missions.OGK_GIR = true;
  const started = kuStart();
  missions.OGK_GIR = false;
  // Nobody is to be told how it ends.
  GOREV.oturum = null;
  ML.on = false;
  return started;
}

/** What the pilot's hands reach: throttle 0..1 and stick −1..1, which 1 pulls; and a lever's notch, counted from the top. */
export interface Yoke {
  steer(throttle: number, stick: number): void;
  lever(id: Lever, notch: number): void;
}

const DIRECT: Yoke = {
  steer(throttle, stick) {
    KU.thrCmd = throttle;
    KU.joy = stick;
  },
  lever: kuSwAyar,
};

/** The sink rate that the pilot aims at, m/s, high up and close to the road. */
const SINK = { high: 7, low: 2.5, below: 18 };
const LANDING_SPEED = 52;
const NOSE_UP = 8;

function land({ h, v, vy }: Plane, yoke: Yoke): void {
  yoke.lever('takim', 1);
  yoke.lever('flap', 2);
  const sink = h < SINK.below ? SINK.low : SINK.high;
  yoke.steer(v < LANDING_SPEED ? 0.6 : 0, clamp((-sink - vy) * 0.3, -1, 1));
}

function load(yoke: Yoke): void {
  yoke.steer(0, 0);
  yoke.lever('kapak', 1);
}

function takeOff({ v, th }: Plane, yoke: Yoke): void {
  yoke.lever('kapak', 0);
  yoke.lever('flap', 1);
  yoke.steer(1, v >= kuVr(1) ? clamp((NOSE_UP - th) * 0.5, -1, 1) : 0);
}

/** Works the plane's controls for the next frame. */
export function flyPlane(yoke = DIRECT): void {
  const { P, ph } = KU;
  if (!P) return;
  if (ph === 'kalkis') takeOff(P, yoke);
  else if (P.gnd) load(yoke);
  else if (ph === 'inis') land(P, yoke);
}
