/** The partner stumbles at places that are drawn when the pull begins, and the player is told when he holds him up. */

import { between, randomBelow } from '../../../core/random';
import { _L, _T } from '../../../i18n/text';
import { showMsg } from '../../../vehicle/message';
import { S } from '../../../vehicle/state';
import { CHASE_COL } from '../../chase/helpers';
import { msn3Ev } from '../log';
import { msn3PolGap } from '../police/gap';
import { msn3Beep } from '../sound/cues';
import { MSN3 } from '../state';
import { MSN3_CFG as C } from '../tuning.data';

/** So much slower than the slowest partner (m/s), with the police so near (m), the player is warned. */
const SLOW = { by: 1.5, police: 90, every: 2.5, beepEvery: 6 };
const SIGN = '⚠ ';
const STUMBLED = _T('⚠ SENDELEDİ — telafi et!');

export function planStumbles(): void {
  const [fewest, most] = C.stumbleN;
  const count = MSN3.bots.length ? fewest + randomBelow(most - fewest + 1) : 0;
  MSN3.stumbles = Array.from({ length: count }, (_, i) => ({
    at: between(...C.stumbleAt[i % C.stumbleAt.length]),
    bot: randomBelow(MSN3.bots.length),
    done: false,
  }));
  MSN3.stumbleN = 0;
}

export function stumble(): void {
  for (const plan of MSN3.stumbles) {
    if (plan.done || MSN3.prog < plan.at) continue;
    plan.done = true;
    const bot = MSN3.bots[plan.bot];
    bot.stumble = C.stumbleT;
    MSN3.stumbleN++;
    showMsg(`${SIGN}${_L(bot.ad)} ${_L(STUMBLED).replace(SIGN, '')}`, CHASE_COL.warn, 2.2);
    msn3Ev(`stumble:${plan.bot}`);
  }
}

function holdsUp(): boolean {
  if (MSN3.winCine || !MSN3.bots.length) return false;
  let slowest = Number.POSITIVE_INFINITY;
  for (const { tr } of MSN3.bots) slowest = Math.min(slowest, tr.v);
  return S.speed < slowest - SLOW.by && msn3PolGap() < SLOW.police;
}

export function warnOfSlowness(): void {
  MSN3.slowWarn = holdsUp();
  if (!MSN3.slowWarn || MSN3.warnT > 0) return;
  MSN3.warnT = SLOW.every;
  if (S.time - MSN3.slowSaid <= SLOW.beepEvery) return;
  MSN3.slowSaid = S.time;
  msn3Beep();
}
