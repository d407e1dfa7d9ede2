/** For the cargo mission's tests and tools: a daily run without the service, and somebody who can fly it. */

import { clamp } from '../../core/math';
import { ML } from '../../drive/loading';
import { kuLeave, kuStart } from '../hooks';
import { GOREV, missions } from '../state';
import { kuVr } from './flight/aero';
import { kuSwAyar } from './flight/levers';
import { KU } from './state';

/** Starts a daily run, past its loading screen, as if the server had opened it with this difficulty. */
export function startDailyCargo(sev: number): boolean {
  kuLeave();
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

/** The sink rate that the pilot aims at, m/s, high up and close to the road. */
const SINK = { high: 7, low: 2.5, below: 18 };
const LANDING_SPEED = 52;
const NOSE_UP = 8;

function land(): void {
  const { P } = KU;
  if (!P) return;
  kuSwAyar('takim', 1);
  kuSwAyar('flap', 2);
  const sink = P.h < SINK.below ? SINK.low : SINK.high;
  KU.thrCmd = P.v < LANDING_SPEED ? 0.6 : 0;
  KU.joy = clamp((-sink - P.vy) * 0.3, -1, 1);
}

function load(): void {
  KU.thrCmd = 0;
  KU.joy = 0;
  kuSwAyar('kapak', 1);
}

function takeOff(): void {
  const { P } = KU;
  if (!P) return;
  kuSwAyar('kapak', 0);
  kuSwAyar('flap', 1);
  KU.thrCmd = 1;
  KU.joy = P.v >= kuVr(1) ? clamp((NOSE_UP - P.th) * 0.5, -1, 1) : 0;
}

/** Moves the plane's controls for the next frame. */
export function flyPlane(): void {
  if (KU.ph === 'kalkis') takeOff();
  else if (KU.P?.gnd) load();
  else if (KU.ph === 'inis') land();
}
