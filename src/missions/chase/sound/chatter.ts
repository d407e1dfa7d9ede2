/** The talk between patrol unit and dispatch, about every ten seconds. Every other line cuts it short. */

import { msnKafaFaz, msnLog } from '../helpers';
import { MSN } from '../state';
import { MSN_CFG } from '../tuning';
import { msnClipLength, msnRadioPlay, msnRadioStop } from './radio';
import { MSN_CHAT } from './script.data';

/** Seconds on each exchange's interval. Fixed, so that the talk takes no draws from the thief's driving. */
const MSN_CHATJ = [0.6, -0.5, 0.9, -0.8, 0.3, -0.2, 0.7, -0.9];
const [IDLE, CALL, ANSWER] = [0, 1, 2];
const PAUSE_AFTER = { answer: 0.5, cut: 2.5 };

function msnChatPlay(kind: 'q' | 'a'): void {
  const { chat } = MSN;
  const exchange = chat.n % MSN_CHAT.length;
  const id = `c${exchange}${kind}`;
  chat.dur = msnClipLength(id) ?? Math.max(1.6, 0.07 * MSN_CHAT[exchange][kind].length);
  chat.st = kind === 'q' ? CALL : ANSWER;
  chat.t = 0;
  MSN.pm = { t: 0, dur: chat.dur + 0.45, kind };
  msnRadioPlay('', id);
  if (kind === 'q') chat.next = MSN_CFG.chatEvery + MSN_CHATJ[exchange] * MSN_CFG.chatJit;
  else chat.n++;
  msnLog(`chat:${id}`);
}

/** An exchange that is cut before its answer begins again later. */
export function msnChatCancel(): void {
  const { chat } = MSN;
  if (chat.st !== IDLE) {
    if (MSN.pm?.kind !== 'mega') MSN.pm = null;
    if (MSN.radio?.clip.startsWith('c')) msnRadioStop(true);
  }
  chat.st = IDLE;
  chat.t = 0;
  chat.next = Math.max(chat.next, PAUSE_AFTER.cut);
}

export function msnChatTick(dt: number): void {
  const { chat } = MSN;
  if (!MSN_CFG.chatOn || dt <= 0) return;
  if (!msnKafaFaz() || MSN.ann || MSN.pm?.kind === 'mega') {
    if (chat.st !== IDLE) msnChatCancel();
    return;
  }
  chat.next -= dt;
  if (chat.st === IDLE) {
    if (chat.next <= 0) msnChatPlay('q');
    return;
  }
  chat.t += dt;
  if (chat.st === CALL && chat.t >= chat.dur + MSN_CFG.chatGap) msnChatPlay('a');
  else if (chat.st === ANSWER && chat.t >= chat.dur + PAUSE_AFTER.answer) {
    chat.st = IDLE;
    chat.t = 0;
  }
}
