/*
 * One noise source is split into a low rub and a sweeping band of air, each with its own swell,
 * and both get louder and brighter with speed up to `FULL_KMH`.
 */
import { between } from '../../core/random';
import { S } from '../../vehicle/state';
import { audibleContext, sfxOut } from '../buses';
import { ALMOST_SILENT, chain, filter, glide, noise, play, swell } from '../nodes';

const FULL_KMH = 160;

/** A lane change: the rub of the tyres and a swish of air, both growing with speed. */
export function laneSwish(): void {
  const ac = audibleContext();
  if (!ac) return;
  const t = ac.currentTime;
  const pace = Math.min(1, (Math.abs(S.speed) * 3.6) / FULL_KMH);
  // At 80 km/h `pace` is 0.5: the level is 0.625, the rub's cutoff 460 Hz, and the air falls from
  // 1950 to 850 Hz.
  const level = 0.25 + 0.75 * pace;
  const source = noise(ac);
  const air = filter(ac, 'bandpass', 1500, 1.4);
  glide(air.frequency, t, 1500 + 900 * pace, 700 + 300 * pace, 0.3);
  chain(
    source,
    filter(ac, 'lowpass', 380 + 160 * pace, 0.9),
    swell(ac, t, 0.1725 * level, 0.05, ALMOST_SILENT, 0.24),
    sfxOut(),
  );
  chain(source, air, swell(ac, t, 0.0978 * level, 0.08, ALMOST_SILENT, 0.32), sfxOut());
  // A random offset into the noise keeps repeated lane changes from sounding identical.
  play(source, t, t + 0.36, between(0, 0.6));
}
