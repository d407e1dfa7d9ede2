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
