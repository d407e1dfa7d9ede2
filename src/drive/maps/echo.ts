/** What a map tells the sound of its tunnels. */

/** The lining of a tunnel, as a filter hears it: a low-pass, a boom, and one early reflection beside the direct sound. */
export interface EchoCharacter {
  lowPassHz: number;
  peakHz: number;
  peakDb: number;
  peakQ: number;
  earlySeconds: number;
  early: number;
  direct: number;
}

/** The lining of a tunnel as a recipe for an impulse response. */
export interface ImpulseRecipe {
  /** Its length, s. */
  sn: number;
  /** The early reflections: seconds and amplitude. */
  reflections: readonly (readonly [number, number])[];
  /** The share of each new noise sample; less is darker. */
  brightness: number;
  /** Of the left and the right channel's noise. */
  seeds: readonly [number, number];
}

export interface Acoustics {
  /** The chain that plays it. Maps that share one re-tune it, and it outlives a race; a map's own is taken down. */
  chain: 'EKO' | 'USEKO' | 'EUEKO';
  /** The wet level deep in a tunnel. */
  max: number;
  /** The slap from the walls: its delay ("gecikme") in seconds, its feedback ("geri"), its low-pass in Hz, its level. */
  gecikme: number;
  geri: number;
  lp: number;
  tap: number;
  character: EchoCharacter;
  impulse: ImpulseRecipe;
}

export interface TunnelEcho {
  acoustics: Acoustics;
  /** How much echo is wanted ("hedef") at a drawn distance, 0..1. */
  hedef(d: number): number;
}
