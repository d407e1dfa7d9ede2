/** Catching up with the thief, and staying with him. */

import { secondsText } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { showMsg } from '../../vehicle/message';
import { CHASE_COL, msnLog } from './helpers';
import { msnFail } from './outcome';
import { msnApproachTick } from './sound/calls';
import { msnBeep, msnChime } from './sound/cues';
import { MSN } from './state';
import { MSN_CFG as C } from './tuning';

function permit(): void {
  MSN.ph = 'go';
  msnLog('go');
  showMsg(_L('✅ Müdahale izni verildi'), CHASE_COL.good, 2.6);
  msnChime();
}

/** The career gives permission at once; the daily chase after a time of following. */
function caughtUp(): void {
  MSN.inR = true;
  if (MSN.sp) permit();
  else {
    MSN.ph = 'follow';
    msnLog('follow');
    showMsg(`${_L('TAKİP')} — ${secondsText(C.followNeed)}`, CHASE_COL.caution, 1.8);
  }
}

function outOfRange(dt: number): void {
  MSN.outT += dt;
  MSN.backT = 0;
  if (MSN.outT >= C.warnT && !MSN.warned) {
    MSN.warned = true;
    msnBeep();
  }
  if (MSN.outT >= C.loseT) msnFail('kayip');
}

/** A short return does not clear the time spent outside. */
function inRange(dt: number): void {
  MSN.backT += dt;
  if (MSN.backT >= C.backT) {
    MSN.outT = 0;
    MSN.warned = false;
  }
  if (MSN.ph !== 'follow') return;
  MSN.followT += dt;
  if (MSN.followT >= C.followNeed) permit();
}

export function msnTrackRules(dt: number, gap: number): void {
  const near = Math.abs(gap) <= C.range;
  msnApproachTick(dt, Math.abs(gap) <= C.apRange);
  if (MSN.ph === 'chase') {
    MSN.chaseT += dt;
    if (near) caughtUp();
    else if (MSN.chaseT >= C.chaseCap) msnFail('yetis');
  } else if (MSN.recT > 0) return;
  else if (near) inRange(dt);
  else outOfRange(dt);
}
