/** The cockpit's three levers: the ramp's, the gear's and the flaps'. Each tells whether it has changed anything. */

import { clamp } from '../../../core/math';
import { kuEv } from '../../../crash3d/state';
import { KU } from '../state';
import { KU_CFG as C } from '../tuning.data';
import type { Flaps, Lever, Phase, Plane } from '../types';
import { kuSesHidrolik } from './sound';

const RAMP_PHASES: readonly Phase[] = ['inis', 'yukleme', 'kalkis'];

/** The plane, while the player flies it. */
const flown = (): Plane | null => (KU.oto && !KU.res && KU.ph !== 'yaklasma' ? KU.P : null);

/** The ramp may be opened: the wheels are on the road. */
export const kuRampaHizOk = (): boolean => KU.P?.gnd ?? false;

export function kuKapak(): boolean {
  const { P, car } = KU;
  if (!P || !RAMP_PHASES.includes(KU.ph)) return false;
  const opens = P.rampCmd === 0;
  if (opens ? !kuRampaHizOk() : car.st === 'binis') return false;
  P.rampCmd = opens ? 1 : 0;
  kuEv(opens ? 'kapak_ac' : 'kapak_kapat');
  kuSesHidrolik(Math.max(0.6, C.rampT * (opens ? 1 - P.ramp : P.ramp)));
  return true;
}

export function kuTakim(): boolean {
  const P = flown();
  if (!P || (P.gear === 1 && P.gnd)) return false;
  P.gear = P.gear ? 0 : 1;
  kuEv(P.gear ? 'takim_in' : 'takim_topla');
  return true;
}

function flapsAt(notch: number): Flaps {
  const whole = clamp(Math.round(notch) || 0, 0, 2);
  return whole === 0 ? 0 : whole === 1 ? 1 : 2;
}

export function kuFlapSet(notch: number): boolean {
  const P = flown();
  const flap = flapsAt(notch);
  if (!P || P.flap === flap) return false;
  P.flap = flap;
  kuEv(`flap:${flap}`);
  return true;
}

/** Moves a lever to a notch, counted from the top. */
export function kuSwAyar(id: Lever, notch: number): boolean {
  const { P } = KU;
  if (!P) return false;
  if (id === 'flap') return kuFlapSet(notch);
  if (id === 'kapak') return P.rampCmd !== notch && kuKapak();
  return P.gear !== notch && kuTakim();
}
