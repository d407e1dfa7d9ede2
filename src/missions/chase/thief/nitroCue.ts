import { audibleContext, sfxOut } from '../../../audio/buses';
import { ALMOST_SILENT, chain, filter, noise, play, type Seconds, swell } from '../../../audio/nodes';
import { guard } from '../../../core/guard';
import { msnLog } from '../helpers';
import { msnChatCancel } from '../sound/chatter';
import { msnClick } from '../sound/cues';
import { MSN } from '../state';

const LEVEL = 0.11;

function hiss(ac: AudioContext, length: Seconds): void {
  const t = ac.currentTime;
  const source = noise(ac, true);
  const band = filter(ac, 'bandpass', 1100, 0.7);
  band.frequency.setValueAtTime(1100, t).linearRampToValueAtTime(2100, t + 0.15);
  const level = swell(ac, t, LEVEL, 0.06, LEVEL, length - 0.35, 'exponential');
  level.gain.exponentialRampToValueAtTime(ALMOST_SILENT, t + length);
  chain(source, band, filter(ac, 'highpass', 900), level, sfxOut());
  play(source, t, t + length + 0.05);
}

/** The thief fires his nitro: it hisses, and the radio falls silent for a moment. */
export function msnNitroStart(duration: Seconds): void {
  msnLog('nitro');
  const ac = audibleContext();
  if (ac) guard(hiss, ac, Math.min(duration, 4) + 0.2);
  if (MSN.ann || MSN.pm?.kind === 'mega') return;
  msnChatCancel();
  msnClick();
  MSN.pm = { t: 0, dur: 2.4, kind: 'q' };
}
