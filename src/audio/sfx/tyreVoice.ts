// The voice of a sliding tyre, which brakes and wheelspin share: noise through four filters side by side.
import { between } from '../../core/random';
import { sfxOut } from '../buses';
import { chain, gain, type Hertz, release, runningNoise, steeredFilter } from '../nodes';

/** The squeal's overtone lies this far above it. */
export const OVERTONE = 2.13;
/** The voice's output while it sounds. */
export const TYRE_LEVEL = 0.34;

/** What a tyre voice needs to know of a frame. */
interface TyreFrame {
  t: number;
  dt: number;
  kmh: number;
  /** 1 in the rain. */
  wet: number;
  /** 0 while muted. */
  audible: number;
}

export interface SpinFrame extends TyreFrame {
  /** Wheelspin and engine speed, 0 to 1. */
  spin: number;
  n: number;
}

/** Builds a voice that runs in silence until its levels are raised. */
export function tyreVoice(ac: AudioContext, squealHz: Hertz, overtoneHz: Hertz, overtoneQ: number, hissHz: Hertz) {
  const source = runningNoise(ac, between(0, 0.8));
  const out = gain(ac, 0);
  chain(out, sfxOut());
  const nodes: AudioNode[] = [source, out];
  const arm = (type: BiquadFilterType, hz: Hertz, q: number) => {
    const [band, amount] = [steeredFilter(ac, type, hz, q), gain(ac, 0)];
    chain(source, band, amount, out);
    nodes.push(band, amount);
    return { hz: band.frequency, level: amount.gain };
  };
  return {
    squeal: arm('bandpass', squealHz, 22),
    overtone: arm('bandpass', overtoneHz, overtoneQ),
    rub: arm('lowpass', 420, 0.8),
    hiss: arm('highpass', hissHz, 0.7),
    level: out.gain,
    /** Adds one more filter. */
    arm,
    stop: () => release(...nodes),
  };
}

export type TyreVoice = ReturnType<typeof tyreVoice>;
