// A diesel's clatter: a tick of noise for each firing, which fades as the speed rises.

import { clamp, clamp01 } from '../../core/math';
import { between } from '../../core/random';
import { filter, gain, pulse, retarget, runningNoise } from '../nodes';
import type { Nail, SoundProfile } from '../profiles/profile';
import { type Layer, Wiring } from './layer';

const LOOK_AHEAD = 0.12;
const MOST_TICKS_A_FRAME = 40;

export function nailLayer(ac: AudioContext, P: SoundProfile, nail: Nail): Layer {
  const [level, hz, q, irregularity, fadeSpan, spread, decay = 1, highPassHz = 900, fadeFrom = 850] = nail;
  const wiring = new Wiring(ac, 0);
  const ticks = gain(ac, 0);
  const band = filter(ac, 'bandpass', Math.min(hz, 0.4 * ac.sampleRate), q);
  wiring.path([runningNoise(ac), band, filter(ac, 'highpass', highPassHz), ticks]);
  let due = ac.currentTime + 0.02;

  return {
    tick({ t, rpm, gas, audible }) {
      // With a span of 1000 and the default start of 850 rpm, the fade is 1 up to 850, 0.5 at 1350
      // and 0 from 1850. At 0.02 or less the output goes to silence and no ticks are scheduled.
      const fade = clamp01(1 - (rpm - fadeFrom) / fadeSpan);
      const heard = fade > 0.02;
      retarget(wiring.out.gain, heard ? level * (0.55 + 0.45 * fade) * audible * (1 + 0.6 * gas) : 0, t, 0.05);
      // Ticks that were missed are not made up for.
      due = Math.max(due, t);
      if (!heard) return;
      const period = 60 / Math.max(300, rpm) / P.firingsPerRev;
      // Each frame fills the next 0.12 s, and `due` carries over, so a frame adds just what the
      // last one left open. At 800 rpm with two firings per turn the even period is 37.5 ms, which
      // puts four ticks into an empty window. The cap bounds the loop however short the steps get.
      for (let i = 0; i < MOST_TICKS_A_FRAME && due < t + LOOK_AHEAD; i++) {
        const strength =
          clamp(1 + between(-spread, spread), 0.25, 1.8) * (Math.random() < 0.18 * irregularity ? 0.35 : 1);
        pulse(ticks.gain, Math.max(due, t + 0.002), strength, 0.0012, (0.0035 + 0.003 * fade) * decay);
        due += period * (1 + between(-0.35, 0.35) * irregularity);
      }
    },
    stop: () => wiring.remove(),
  };
}
