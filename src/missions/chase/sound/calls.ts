/** The patrol car's megaphone: its calls on closing in, and the announcement of a PIT, which outranks them. */

import { own } from '../../../core/json';
import { randomOf } from '../../../core/random';
import { msnLog } from '../helpers';
import { MSN } from '../state';
import { MSN_CFG } from '../tuning';
import { msnChatCancel } from './chatter';
import { MSN_VOICE, msnClipLength, msnRadioPlay, msnRadioStop } from './radio';

const MSN_ANN = { first: 'a0', variants: ['a1', 'a2', 'a3'], pit: 'a2' };

export function msnAnnStart(key: 'pit'): void {
  const lines = own(MSN_VOICE.lines, MSN_VOICE.cur) ?? MSN_VOICE.lines.tr;
  MSN.ann = { t: 0, dur: MSN_CFG.annDur };
  msnRadioPlay(randomOf(lines[key]), MSN_ANN.pit);
  msnLog('anons');
}

/** Ends the announcement, and whatever line is on air. */
export function msnAnnCancel(silent = false): void {
  MSN.ann = null;
  MSN.alLoss = 0;
  msnRadioStop(silent);
}

const msnAnnId = (call: number): string =>
  call === 0 ? MSN_ANN.first : MSN_ANN.variants[(call - 1) % MSN_ANN.variants.length];

function msnPmShow(id: string): void {
  if (MSN.ann) return;
  msnChatCancel();
  MSN.pm = { t: 0, dur: (msnClipLength(id) ?? 2.4) + 0.7, kind: 'mega' };
  msnRadioPlay('', id);
  msnLog(`apn:${id}`);
}

/** `near`: the thief is within the megaphone's range. */
export function msnApproachTick(dt: number, near: boolean): void {
  const { ap } = MSN;
  if (near && !ap.in && (ap.n === 0 || ap.outS >= MSN_CFG.apOutMin)) msnPmShow(msnAnnId(ap.n++));
  ap.in = near;
  ap.outS = near ? 0 : ap.outS + dt;
}

/** Times the call, or the line of chatter, that is being played. */
export function msnPmTick(dt: number): void {
  if (!MSN.pm) return;
  MSN.pm.t += dt;
  if (MSN.pm.t >= MSN.pm.dur) MSN.pm = null;
}
