/** Decides on the menu what a new player meets next. */

import { ev } from '../account/events';
import { glGateOn } from '../account/signin';
import { account, CLOUD, NICK, REC } from '../account/state';
import { monoNow } from '../core/clock';
import { ACILIS_YUK, shell } from '../shell/state';
import { ilkAcilisDurumu, ilkSeciciyiAc, onbFlag, onbLegacy, onbSet } from './flags';
import { firstrun, ONB } from './state';
import { lessonTick, onbStart } from './tutorial/lesson';

/** A returning player's profile may still be on its way for so long after the start. */
const ONB_BEKLE_MS = 7000;

/** What the decision waits for, as a telemetry event; empty when for nothing. */
function awaitedProfile(): string {
  if (monoNow() >= ONB_BEKLE_MS) return '';
  if (account.wayBack && REC.st === 'yok') return 'onb_bekle_kurtarma';
  return CLOUD.busy ? 'onb_bekle_bulut' : '';
}

function mayDecide(): boolean {
  if (ACILIS_YUK.on) return false;
  if (glGateOn() || !NICK.n) {
    ev(glGateOn() ? 'onb_gkapi' : 'onb_isimsiz');
    return false;
  }
  const awaited = awaitedProfile();
  firstrun.ONB_BEKLE = awaited !== '';
  if (awaited) ev(awaited);
  return !awaited;
}

function decide(): void {
  // Who is on the menu has left the choice of the first car, and is not asked again.
  firstrun.SECICI_OTURUMU = false;
  if (!mayDecide()) return;
  if (!onbFlag('zq_onb') && onbLegacy()) {
    ev('onb_eskioyuncu');
    onbSet('zq_onb', 'zq_onbt');
    return;
  }
  const due = ilkAcilisDurumu();
  ev(`onb_karar_${due}`);
  if (due === 'ogretici') onbStart(false);
  else if (due === 'arac_secimi') ilkSeciciyiAc();
}

/** The tutorial's step; on the menu it decides what a new player meets next. */
export function onbTick(dt: number): void {
  if (ONB.on) lessonTick(dt);
  else if (shell.SCREEN === 'menu') decide();
}
