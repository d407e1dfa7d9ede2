import type { Siren } from '../../../audio/sfx/siren';

export interface ChaseSiren extends Siren {
  /** Seconds since it was last steered, and its distance then (m); −1 before the first time. */
  acc: number;
  pd: number;
}

/** The radio line that is on air. */
export interface RadioLine {
  /** Empty for a line that has no recording. */
  clip: string;
  /** The recording's player, or the hiss that stands in for it. */
  src: AudioBufferSourceNode | null;
  /** The platform's voice speaks it. */
  tts: boolean;
  /** Game time at which it counts as over. */
  until: number;
}
