/** Dispatch allows the spike strip once the thief is worn down. */

import { _L } from '../../../i18n/text';
import { msnEv, thiefLives } from '../helpers';
import { msnChatCancel } from '../sound/chatter';
import { msnClipLength, msnRadioPlay } from '../sound/radio';
import { MSN } from '../state';
import { MSN_CFG as C } from '../tuning';

const CLIP = 's0';
const SPOKEN = 'Spike strip authorized!';

/** The strip may be used in this phase. */
export const msnSpikePh = (): boolean => MSN.ph === 'go' || (MSN.ph === 'follow' && C.spkAuthPh === 'any');

/** Its button shows. */
export const spikeOffered = (): boolean => msnSpikePh() && C.spkOn && (MSN.spkAuth === 1 || MSN.spk !== null);

export function msnSpikeAnnPlay(): void {
  msnChatCancel();
  const dur = (msnClipLength(CLIP) ?? 2.6) + 0.6;
  const sub = _L('Spike kullanma yetkisi verildi!');
  MSN.pm = { t: 0, dur, kind: 'a', label: '📻 DISPATCH', text: SPOKEN, sub: sub === SPOKEN ? '' : sub };
  MSN.chat.next = Math.max(MSN.chat.next, dur + 1.5);
  msnRadioPlay('', CLIP);
}

/** The button is there at once; the radio line waits for a PIT announcement to end. */
export function msnSpikeAuth(): void {
  MSN.spkAuth = 1;
  msnEv('spike_auth');
  if (MSN.ann && !C.spkAnnWait) MSN.spkAnnPend = 1;
  else msnSpikeAnnPlay();
}

const overdue = (): boolean =>
  MSN.ph === 'go' ? C.spkAuthT >= 0 && MSN.goT >= C.spkAuthT : C.spkAuthTFollow >= 0 && MSN.chT >= C.spkAuthTFollow;

export function authorityTick(dt: number): void {
  if (MSN.ph === 'go') MSN.goT += dt;
  if (MSN.ph === 'go' || MSN.ph === 'follow') MSN.chT += dt;
  const askable = !MSN.spkAuth && C.spkOn && msnSpikePh() && !(C.spkAnnWait && MSN.ann);
  if (askable && (thiefLives() <= C.spkLives || overdue())) msnSpikeAuth();
  if (MSN.spkAnnPend && !MSN.ann) {
    MSN.spkAnnPend = 0;
    msnSpikeAnnPlay();
  }
}
