/** The harpoon's charging, shot and crackle, and the hum of its taut cable. */

import { sfxOut } from '../../../audio/buses';
import { ALMOST_SILENT, chain, filter, glide, oscillator, play, strike, swell } from '../../../audio/nodes';
import { burst, kuSesDarbe, oneShot } from '../../../crash3d/sound/synthetic';
import { KU } from '../state';

const beep = oneShot((ac, t, share) => {
  const tone = oscillator(ac, 'sine', 280 + 1300 * share);
  chain(tone, swell(ac, t, 0.03, 0.01, ALMOST_SILENT, 0.09, 'exponential'), sfxOut());
  play(tone, t, t + 0.1);
});

/** Rises with the charge, 0 to 1. */
export function kuSesEmpSarj(charge: number, dt: number): void {
  KU.empSarjT -= dt;
  if (KU.empSarjT > 0) return;
  KU.empSarjT = 0.09;
  beep(charge);
}

const launch = oneShot((ac, t) => {
  const tone = oscillator(ac, 'sawtooth');
  glide(tone.frequency, t, 900, 140, 0.25);
  chain(tone, strike(ac, t, 0.05, ALMOST_SILENT, 0.28), sfxOut());
  play(tone, t, t + 0.3);
});

export function kuSesEmpAtis(): void {
  kuSesDarbe(0.5);
  launch();
}

export const kuSesZap = oneShot((ac, t, k) => burst(ac, t, 0.09 * k, 0.12, 2.2, filter(ac, 'highpass', 2200)));

const hum = oneShot((ac, t, pull) => {
  const tone = oscillator(ac, 'triangle');
  tone.frequency.setValueAtTime(70 + 50 * pull, t);
  tone.frequency.linearRampToValueAtTime(95 + 70 * pull, t + 0.2);
  chain(tone, swell(ac, t, 0.035 * pull + 0.01, 0.04, ALMOST_SILENT, 0.22, 'exponential'), sfxOut());
  play(tone, t, t + 0.24);
});

/** The harder it pulls, the louder and higher. */
export function kuSesGerilim(dt: number, pull: number): void {
  KU.gerT -= dt;
  if (KU.gerT > 0) return;
  KU.gerT = 0.22;
  hum(pull);
}
