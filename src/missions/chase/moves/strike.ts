/** What a contact does to the thief: it only costs him lives, or it takes him down. */

import { vib } from '../../../audio/sfx/haptics';
import { crashSnd } from '../../../audio/sfx/impacts';
import { LONG_AGO } from '../../../drive/lanes';
import { _L } from '../../../i18n/text';
import { showMsg } from '../../../vehicle/message';
import { shakeAtLeast } from '../../../vehicle/motion';
import { S } from '../../../vehicle/state';
import { msnSparks } from '../effects';
import { CHASE_COL, msnDodgeReq, msnEv, setSpeed, thiefLives } from '../helpers';
import { msnAnnCancel } from '../sound/calls';
import { msnSpikeAuth } from '../spike/authority';
import { MSN } from '../state';
import { takedownText } from '../takedown/impact';
import { msnCrashStart, pushSide } from '../takedown/start';
import { MSN_CFG as C } from '../tuning';
import type { ChaseCar } from '../types';

/** Within this many seconds it is still the same contact. */
const SAME_CONTACT = 2.5;

/** He loses speed and rocks. */
export function stagger(thief: ChaseCar, dir: number): void {
  setSpeed(thief, thief.v * C.nudgeV);
  MSN.sway = { t: 0, dur: C.nudgeSwayT, amp: C.nudgeSway, dir, base: null };
}

function wound(thief: ChaseCar, mode: 'pit' | 'sq'): void {
  MSN.nudges = Math.min(C.nudgeMax - 1, MSN.nudges + 2);
  stagger(thief, pushSide(thief));
  msnSparks(10, -60, -6);
  crashSnd(0.6);
  shakeAtLeast(0.8);
  vib(50);
  if (mode === 'pit') S.speed *= C.pitPlayerK;
  showMsg(takedownText(mode), CHASE_COL.caught, 1.6);
  msnEv(`sp_hasar_${mode}`);
  msnDodgeReq();
}

/** In the career a PIT or a squeeze only damages (hasar) him, and the strip must finish it. True when it was so. */
function msnSpHasar(mode: 'pit' | 'sq'): boolean {
  const { tr } = MSN;
  if (!MSN.sp || !tr || MSN.ph !== 'go') return false;
  MSN.nudges = Math.min(MSN.nudges, C.nudgeMax - 1);
  Object.assign(MSN, { sqBar: 0, sqPeak: 0, sqHold: null, okT: 0, okLast: LONG_AGO });
  msnAnnCancel(true);
  if (S.time - MSN.spHitT < SAME_CONTACT) return true;
  MSN.spHitT = S.time;
  if (MSN.spkAuth || thiefLives() <= C.spkLives) {
    if (!MSN.spkAuth) msnSpikeAuth();
    showMsg(_L('⛓ SPIKE KULLAN'), CHASE_COL.warn, 1.8);
    msnEv('sp_zorunlu');
  } else wound(tr, mode);
  return true;
}

/** A PIT or a squeeze has come off. */
export function strike(mode: 'pit' | 'sq'): void {
  if (!msnSpHasar(mode)) msnCrashStart(mode);
}
