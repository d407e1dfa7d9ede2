import { audibleContext, sfxOut } from '../../../audio/buses';
import { ALMOST_SILENT, chain, oscillator, play, swell } from '../../../audio/nodes';
import { guard } from '../../../core/guard';

function beep(ac: AudioContext, hz: number, length: number): void {
  const t = ac.currentTime;
  const tone = oscillator(ac, 'square', hz);
  tone.frequency.setValueAtTime(hz, t);
  tone.frequency.linearRampToValueAtTime(1.25 * hz, t + length);
  chain(tone, swell(ac, t, 0.035, 0.02, ALMOST_SILENT, length, 'exponential'), sfxOut());
  play(tone, t, t + length + 0.02);
}

/** A short warning beep that rises by a quarter: hertz, seconds. */
export function kuSesIkaz(hz: number, length: number): void {
  const ac = audibleContext();
  if (ac) guard(beep, ac, hz, length);
}
