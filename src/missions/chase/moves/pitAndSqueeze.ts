/** The PIT, which comes by itself to a player who holds its position, and the squeeze, which is a held button. */

import { vib } from '../../../audio/sfx/haptics';
import { clamp } from '../../../core/math';
import { _L } from '../../../i18n/text';
import { showMsg } from '../../../vehicle/message';
import { shakeAtLeast } from '../../../vehicle/motion';
import { S } from '../../../vehicle/state';
import { gyzMsnKapi } from '../../eventGates';
import { msnAlign, msnPitHint, msnSafe, msnSqCond } from '../alignment';
import { msnSqSparks } from '../effects';
import { CHASE_COL, msnLog, msnReady } from '../helpers';
import { msnFail } from '../outcome';
import { msnAnnCancel, msnAnnStart } from '../sound/calls';
import { msnScrape } from '../sound/cues';
import { MSN } from '../state';
import { MSN_CFG as C } from '../tuning';
import type { ChaseCar } from '../types';
import { msnYkTick } from './cuffButton';
import { strike } from './strike';

/**
 * `MSN.sqBar` runs from 0 to this, and reaching it strikes; `FULL / C.sqFill` is therefore the
 * seconds that a whole squeeze takes.
 */
const FULL = 100;
/** A bar that empties after it has passed this is a squeeze given up. */
const SERIOUS = 30;

const permitted = (): boolean => MSN.ph === 'go';

function grind(thief: ChaseCar, dt: number): void {
  MSN.sqBar = Math.min(FULL, MSN.sqBar + C.sqFill * dt);
  MSN.sqPeak = Math.max(MSN.sqPeak, MSN.sqBar);
  // The clamp draws the player towards the thief's speed by a limited step and cannot overshoot
  // it.
  S.speed += clamp(thief.v - S.speed, -C.sqAssist * dt, C.sqAssist * dt);
  MSN.hp = Math.max(0, MSN.hp - C.sqFric * dt);

  shakeAtLeast(0.4);
  msnSqSparks(dt);
  // Counting down by `dt` keeps the pulses about 0.12 s apart at any frame rate; the scraping
  // sound has its own, slower timer.
  MSN.sqVibT -= dt;
  if (MSN.sqVibT <= 0) {
    MSN.sqVibT = 0.12;
    vib(30);
  }
  MSN.sqSndT -= dt;
  if (MSN.sqSndT <= 0) {
    MSN.sqSndT = 0.22;
    msnScrape();
  }
}

function drain(dt: number): void {
  MSN.sqBar = Math.max(0, MSN.sqBar - C.sqDrain * dt);
  if (MSN.sqBar > 0) return;
  // The peak outlasts the bar, so a squeeze that reached 45 and drained counts as broken, while
  // one that reached 20 does not. Clearing it below makes each count only once.
  if (MSN.sqPeak > SERIOUS) {
    MSN.sqBroken++;
    msnLog('sqbroken');
    showMsg('🗜 ✗', CHASE_COL.warn, 1.2);
  }
  MSN.sqPeak = 0;
}

const cancelAnnouncement = (): void => (MSN.ann ? msnAnnCancel() : undefined);

export function msnAutoPit(dt: number): void {
  // The squeeze has priority: while one is running, held, pressed or still draining, no PIT may be
  // announced or struck.
  if (MSN.sqOn || MSN.sqBar > 0 || MSN.sqHold !== null || MSN.press?.mode === 'sq') {
    cancelAnnouncement();
    return;
  }
  const aligned = MSN.al?.st === 2 && MSN.safe;
  if (aligned) {
    // Only an unbroken loss of position longer than `C.annLoss` cancels the announcement; one
    // aligned step starts that count afresh.
    MSN.alLoss = 0;
    if (!MSN.ann && msnReady() && gyzMsnKapi('pit', C.annDur + C.annHold)) msnAnnStart('pit');
  } else if (MSN.ann) {
    MSN.alLoss += dt;
    if (MSN.alLoss > C.annLoss) msnAnnCancel();
  }
  const { ann } = MSN;
  if (!ann) return;
  ann.t += dt;
  // The announcement's clock keeps running through a short loss, but the strike itself waits for a
  // step that is aligned.
  if (!aligned || ann.t < ann.dur + C.annHold) return;
  msnAnnCancel();
  MSN.pitHow = 'auto';
  strike('pit');
}

export function msnPitSqueezeTick(thief: ChaseCar, dt: number): void {
  MSN.okT = permitted() && MSN.al?.st === 2 ? MSN.okT + dt : 0;
  if (MSN.okT >= C.pitReady) MSN.okLast = S.time;
  MSN.safe = !permitted() || msnSafe(thief);
  // The gate is asked only before a squeeze begins, for the time a full bar needs; one under way
  // is not stopped by it.
  MSN.sqOn = msnSqCond(thief) && (MSN.sqBar > 0 || gyzMsnKapi('sq', FULL / C.sqFill));

  if (MSN.sqOn && MSN.sqHold !== null) grind(thief, dt);
  else drain(dt);
  // A full bar is tested before the damage, so a squeeze that completes in the step that uses up
  // `hp` still succeeds.
  if (MSN.sqBar >= FULL) strike('sq');
  else if (MSN.hp <= 0) msnFail('hasar');
  else {
    // The phase is tested again after this call, because an arrest completed in it can end 'go',
    // and no PIT may follow then.
    if (permitted()) msnYkTick(dt);
    if (permitted()) msnAutoPit(dt);
    else cancelAnnouncement();
  }
}

/** Asks for a PIT at once, without the announcement. No control does so at present. */
export function msnPitPress(): void {
  if (!MSN.on || !MSN.tr || MSN.cool > 0) return;
  if (MSN.ph === 'follow' || MSN.ph === 'chase') {
    MSN.cool = C.pitCool;
    showMsg(_L('İZİN BEKLENİYOR'), CHASE_COL.caution, 1.2);
  }
  if (!permitted()) return;
  // Measured afresh at the press, so that the hint below describes this moment.
  MSN.al = msnAlign(MSN.tr);
  if (msnReady() && MSN.safe) {
    strike('pit');
    return;
  }
  MSN.cool = C.pitCool;
  showMsg((MSN.safe ? _L('⏳ PIT için ') : `${_L('⚠ GÜVENSİZ')} · `) + msnPitHint(MSN.al), CHASE_COL.caution, 1.4);
}
