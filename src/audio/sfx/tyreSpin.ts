// Wheelspin (patinaj). Each time the tyres break loose, a coin decides which of two voices screams.
import { finite } from '../../core/json';
import { clamp, clamp01 } from '../../core/math';
import { weather } from '../../drive/weather/state';
import { ask } from '../../shell/ask';
import { shell } from '../../shell/state';
import { RTOP } from '../../vehicle/revs';
import { S } from '../../vehicle/state';
import { audio } from '../state';
import { patBKur, type SpinVoice } from './spinScream';
import { patCKur } from './spinTrials';
import { sfx } from './state';
import type { SpinFrame } from './tyreVoice';

/**
 * Runs the one wheelspin voice. Each frame scales the spin, settles the variant, replaces the
 * voice if that has changed, and hands it the shared frame record. Without an audio context the
 * variant is still settled, but nothing is built.
 */
const BREAKS_LOOSE = 0.03;

/**
 * Reused for every frame; its `spin` also serves as the previous frame's value.
 */
const now: SpinFrame = { t: 0, dt: 0, kmh: 0, wet: 0, audible: 0, spin: 0, n: 0 };
let tossed = 1;
let voice: SpinVoice | null = null;

/**
 * Variants 1 and 2 become indices 0 and 1, and 4 to 6 become 0 to 2; others stay silent.
 */
function build(ac: AudioContext, variant: number): SpinVoice | null {
  if (variant === 1 || variant === 2) return patBKur(ac, variant - 1);
  return variant >= 4 && variant <= 6 ? patCKur(ac, variant - 4) : null;
}

const newVoice = (ac: AudioContext, variant: number) => ask(() => build(ac, variant), null);

/** Takes the voice down; the next race frame builds a fresh one. */
export function stopTyreSpin(): void {
  voice?.stop();
  voice = null;
  sfx.PAT_SON = 0;
}

/** Once in a race frame. */
export function patAltTick(audible: number): void {
  const spin = clamp01(finite(S.spinVis) / 0.65);
  // Must precede the update of `now.spin`, or the crossing would never be seen.
  if (spin > BREAKS_LOOSE && now.spin <= BREAKS_LOOSE) tossed = Math.random() < 0.5 ? 1 : 2;
  now.spin = spin;
  const variant = sfx.spinOverride ?? tossed;
  if (variant !== sfx.PAT_SON) stopTyreSpin();
  // Set after the stop, which resets it to 0.
  sfx.PAT_SON = variant;

  const { AC } = audio;
  if (!AC) return;
  now.t = AC.currentTime;
  now.dt = clamp(shell.FDT, 0, 0.1);
  now.kmh = Math.abs(finite(S.speed)) * 3.6;
  now.n = clamp01(finite(S.rpm) / RTOP());
  now.wet = weather.RAINY ? 1 : 0;
  now.audible = audible;
  voice ??= newVoice(AC, variant);
  voice?.tick(now);
}
