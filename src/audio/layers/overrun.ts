// Coasting in gear with the foot off: the exhaust gurgles and hisses, and a turbo flutters.

import { finite } from '../../core/json';
import { between } from '../../core/random';
import { sesOs2x } from '../lightProfile';
import {
  filter,
  gain,
  pulse,
  retarget,
  runningNoise,
  runningOscillator,
  type Seconds,
  sndTarget,
  steered,
} from '../nodes';
import type { Overrun, SoundProfile } from '../profiles/profile';
import { heard } from '../samples/state';
import { turboVarMu } from '../sfx/turbo';
import { BOV_KIS } from '../sfx/turbo.data';
import { type Layer, layerFiringHz, layerSpeed, Wiring } from './layer';

/** Samples by which an oversampled shaper, as the engine's own, holds its sound back. */
const OVERSAMPLING = 128;

/**
 * With `gk` at 1 this gives 0.08 at standstill, 0.12 at half the red line and 0.16 on it.
 * `layerSpeed` runs on to 1.2, where the level is 0.176.
 */
export const gurgleLevel = (ovr: Overrun, n: number): number => 0.16 * (ovr.gk ?? 1) * (0.5 + 0.5 * n);
export const overrunFrom = (ovr: Overrun): number => ovr.minRpm ?? 1900;

/** Whether a voice is asked for: its depth or level stands first. */
const sounds = <Voice extends readonly unknown[]>(voice: Voice | undefined): voice is Voice => Boolean(voice?.[0]);

/**
 * The engine's wave passes a band-pass and then two gains. The triangle adds to the first, whose
 * base is 1, so a depth of 0.6 swings it between 0.4 and 1.6. The second starts at 0 until `tick`
 * opens it.
 */
function gurgleVoice(
  wiring: Wiring,
  engine: AudioNode,
  [depth, ratio = 0.5, hz = 420]: NonNullable<Overrun['gurgle']>,
) {
  const { ac } = wiring;
  const [band, swing, level] = [filter(ac, 'bandpass', hz, 1.1), gain(ac, 1), gain(ac, 0)];
  const wobble = steered(runningOscillator(ac, 'triangle'));
  wiring.tap(engine, band);
  wiring.path([band, swing, level]);
  wiring.path([wobble, gain(ac, depth)], swing.gain);
  return { wobble, ratio, level };
}

function hissVoice(wiring: Wiring, [peak, hz = 2200]: NonNullable<Overrun['hiss']>) {
  const level = gain(wiring.ac, 0);
  wiring.path([runningNoise(wiring.ac), filter(wiring.ac, 'highpass', hz), level]);
  return { peak, level };
}

/** Gives the function that plays one train of chirps, each lower, softer and later than the last. */
function flutterVoice(wiring: Wiring, [peak, count = 6, rate = 22, decay = 0.08]: NonNullable<Overrun['flutter']>) {
  const [band, level] = [filter(wiring.ac, 'bandpass', 1900, 4), gain(wiring.ac, 0)];
  wiring.path([runningNoise(wiring.ac), band, level]);
  let busyUntil = 0;
  return (t: Seconds, audible: number): void => {
    if (t <= busyUntil) return;
    let at = t + 0.02;
    // The default count of 6 gives four chirps, at 1, 0.78, 0.61 and 0.47 of the first one's
    // strength, with gaps of about 45, 48 and 52 ms.
    for (let i = 0; i < Math.max(2, Math.round(0.6 * count)); i++) {
      pulse(level.gain, at, peak * BOV_KIS.birak[0] * audible * 0.78 ** i, 0.004, 0.35 * decay);
      band.frequency.setValueAtTime(2300 - 110 * i + between(0, 120), at);
      at += 1 / (rate * (1 - 0.06 * i));
    }
    // A whole train is written ahead onto one gain, so a second must not start inside it. Calls
    // before this time are dropped, not queued.
    busyUntil = at + 0.4;
  };
}

export function overrunLayer(ac: AudioContext, engine: AudioNode, P: SoundProfile, ovr: Overrun): Layer {
  const wiring = new Wiring(ac, 1);
  const gurgle = sounds(ovr.gurgle) ? gurgleVoice(wiring, engine, ovr.gurgle) : null;
  const hiss = sounds(ovr.hiss) ? hissVoice(wiring, ovr.hiss) : null;
  const flutter = sounds(ovr.flutter) ? flutterVoice(wiring, ovr.flutter) : null;
  // The gurgle taps the engine's oscillator but has no shaper of its own, so `keepStep` must add
  // the shaper's lag to its delay: 128 samples are 2.7 ms at 48 kHz. Without oversampling there is
  // nothing to add.
  const shaperLag = sesOs2x() === 'none' ? 0 : OVERSAMPLING / ac.sampleRate;
  let wasOn = false;

  return {
    tick({ t, rpm, gas, clutch, audible }, car) {
      const on = gas < 0.12 && rpm > overrunFrom(ovr) && (car.gear !== 'N' || ovr.n === true) && clutch < 0.5;
      const n = layerSpeed(P, rpm);
      wiring.keepStep(t, shaperLag);
      if (gurgle) {
        sndTarget(gurgle.wobble.frequency, layerFiringHz(P, rpm) * gurgle.ratio, t, 0.02);
        const level = gurgleLevel(ovr, n) * audible * heard.left;
        retarget(gurgle.level.gain, on ? level : 0, t, on ? 0.06 : 0.12);
      }
      if (hiss) retarget(hiss.level.gain, on ? hiss.peak * (0.4 + 0.6 * n) * audible : 0, t, on ? 0.05 : 0.15);
      // The flutter belongs to the frame in which the overrun begins. If the boost is too low just
      // then, it is not made up for later, since `wasOn` is set either way; the gas, gear, clutch
      // or speed must first end the overrun.
      if (flutter && on && !wasOn && finite(car.boost) > 0.3 && turboVarMu()) flutter(t, audible);
      wasOn = on;
    },
    stop: () => wiring.remove(),
  };
}
