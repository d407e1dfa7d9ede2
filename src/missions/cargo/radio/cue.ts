import type { Seconds } from '../../../audio/nodes';
import type { Line } from './script.data';

/** A line on the radio, or waiting for it. */
export interface Cue extends Line {
  /** How long it stays on the radio, and has been on it. */
  dur: Seconds;
  t: Seconds;
  /** How long it has waited (bekle) for its recording. */
  bek: Seconds;
}
