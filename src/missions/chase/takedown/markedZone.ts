/** The arrest without its cut-scene: the player stops in a marked zone behind the wreck. */

import { _L } from '../../../i18n/text';
import { showMsg } from '../../../vehicle/message';
import { kmh } from '../../../vehicle/motion';
import { S } from '../../../vehicle/state';
import { CHASE_COL, msnGap, msnLog } from '../helpers';
import { msnWin } from '../outcome';
import { MSN } from '../state';
import { MSN_CFG as C } from '../tuning';

/**
 * Adds to the braking in proportion to the pedal, so half a pedal gives half of C.cuffAssist; the
 * floor of 0 keeps the car from rolling backwards.
 */
export function msnBrakeAssist(dt: number): void {
  if (S.brake > 0.2 && S.speed > 0.3) S.speed = Math.max(0, S.speed - C.cuffAssist * S.brake * dt);
}

export function openMarkedZone(): void {
  MSN.ph = 'cuff';
  MSN.cuffHold = 0;
  msnLog('cuff');
  showMsg(_L('İşaretli alanda tam dur'), CHASE_COL.caught, 2.4);
}

/**
 * The hold grows in real time while the player stands in the zone and drains twice as fast
 * otherwise: one second gained is lost in half a second, but never falls below 0.
 */
export function msnCuffTick(dt: number): void {
  MSN.behind = msnGap();
  const standsInZone = MSN.behind >= C.cuffMin && MSN.behind <= C.cuffMax && kmh() < C.cuffStopKmh;
  MSN.cuffHold = Math.max(0, MSN.cuffHold + (standsInZone ? dt : -2 * dt));
  if (MSN.cuffHold < C.cuffStopT) return;
  MSN.ph = 'hands';
  MSN.handsT = 0;
  msnLog('hands');
  showMsg(_L('🚓 YAKALANDI!'), CHASE_COL.caught, 2);
}

/**
 * Relies on handsT having been zeroed when the phase changed.
 */
export function msnHandsTick(dt: number): void {
  MSN.handsT += dt;
  if (MSN.handsT >= C.handsT) msnWin();
}
