/** The cockpit's three levers: the ramp's, the gear's and the flaps'. Each tells whether it has changed anything. */

import { clamp, clamp01 } from '../../../core/math';
import { kuEv } from '../../../crash3d/state';
import { kuBtn } from '../panel/layout';
import { kuSesHidrolik } from '../sound/switches';
import { KU } from '../state';
import { KU_CFG as C } from '../tuning.data';
import type { Flaps, Lever, Phase, Plane } from '../types';

/** A lever's slot begins and ends so far inside its plate. */
const INSET = 62;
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

/** Top and bottom of a lever's slot, and its notches. */
export function kuSwGeo(id: Lever): { top: number; bot: number; n: 2 | 3 } {
  const { y, h } = kuBtn(id);
  return { top: y + INSET, bot: y + h - INSET, n: id === 'flap' ? 3 : 2 };
}

export function kuSwIdx(id: Lever, y: number): number {
  const { top, bot, n } = kuSwGeo(id);
  return Math.round(clamp01((y - top) / Math.max(1, bot - top)) * (n - 1));
}
