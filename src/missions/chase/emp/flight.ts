/** The harpoon (kanca: hook) on its way, in the thief's car, and back. */

import { clamp } from '../../../core/math';
import { msnGap } from '../helpers';
import { msnTone } from '../sound/cues';
import { MSN } from '../state';
import { p2KancaTutulu } from './ready';
import { P2EMP } from './tuning.data';
import type { Emp, Hook, ShotResult } from './types';

/**
 * Plays out one shot as a dart that flies, holds on or falls, is reeled in and then leaves
 * `emp.kanca`. The result `s` is fixed at launch, and nothing here scores a hit. `hook.t` counts
 * within the current phase, so each change of phase sets it back to zero.
 */
const F = P2EMP.kanca;

export function p2KancaKur(emp: Emp, lane: number, s: ShotResult): void {
  const dM = s === 'menzil' ? F.menzilM : clamp(msnGap(), F.okMin, F.menzilM);
  emp.kancaKok = null;
  // A gap of 36 m takes 36 / 120 = 0.3 s; one of 6 m would take 0.05 s and is raised to `uMin`.
  emp.kanca = { t: 0, ph: 'uc', lane, s, dM, uT: clamp(dM / F.hiz, F.uMin, F.uMax), son0: null };
  msnTone(980, 0.06, 0.05, 'sawtooth');
}

function enter(hook: Hook, ph: Hook['ph']): void {
  hook.ph = ph;
  hook.t = 0;
}

export function reelIn(hook: Hook, quietly = false): void {
  enter(hook, 'geri');
  if (!quietly) msnTone(1400, 0.1, 0.025, 'triangle');
}

function arrive(hook: Hook): void {
  enter(hook, hook.s === 'tam' ? 'bagli' : 'dus');
  if (hook.s === 'nisan') msnTone(260, 0.08, 0.04, 'square');
}

export function p2KancaTick(emp: Emp, hook: Hook, dt: number): void {
  if (MSN.ph === 'result') {
    emp.kanca = null;
    return;
  }
  hook.t += dt;
  if (hook.ph === 'uc') {
    if (hook.t >= hook.uT) arrive(hook);
  } else if (hook.ph === 'bagli') {
    if (hook.t >= F.bagliSn && !p2KancaTutulu()) reelIn(hook);
  } else if (hook.ph === 'dus') {
    if (hook.t >= F.dusSn) reelIn(hook);
  } else if (hook.t >= F.geriSn) emp.kanca = null;
}
