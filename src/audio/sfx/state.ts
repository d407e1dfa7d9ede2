import type { Track } from './music/track';

export const sfx = {
  /** The starter recording that was started last, so that it can be stopped early. */
  crankSrc: null as AudioBufferSourceNode | null,
  /** The tyre-spin (patinaj) variant of the last frame; 0 after `silenceEngine`. */
  PAT_SON: 0,
  /** A developer's choice of that variant (1, 2, 4, 5 or 6; 0 is silence). The game never sets it. */
  spinOverride: null as number | null,
  /** Likewise for the blow-off (1 to 12), the limiter (1 to 6) and the brake (only 7 has a voice). */
  blowOffOverride: null as number | null,
  limiterOverride: null as number | null,
  brakeOverride: null as number | null,
};

/** The rev limiter (kesici) as it is heard. Times are on the audio clock. */
export const KES = {
  /** The latest hit, and hits a second. */
  last: 0,
  rate: 0,
  /** The engine's gate stays closed until then. */
  gateEnd: 0,
};

/** The menu music. */
export const MUS = {
  on: true,
  /** When the next step is due on the audio clock, and its index in the track's loop. */
  next: 0,
  step: 0,
  /** The music bus. */
  g: null as GainNode | null,
  T: null as Track | null,
  /** The level that the bus was last sent to; -1 asks for a new ramp. */
  hedef: -1,
  /** The stage that lowers the music on the main menu, and its last target. */
  mk: null as GainNode | null,
  mkH: -1,
};

/** Haptics (titreşim). */
export const TITRES = {
  on: true,
  /** When the requests of the last second were accepted, ms. */
  son: [] as number[],
  /** What the device last said of itself, and when. */
  d: null as HapticsStatus | null,
  dT: 0,
};

export interface HapticsStatus {
  /** The native bridge is there. */
  n: 0 | 1;
  /** The device can vibrate. */
  v: 0 | 1;
  /** The phone's own haptics setting; -1 when it does not say. */
  s: -1 | 0 | 1;
}

/** The launch effect's front lift, and the live sound of its scraping bumper. */
export const KFX_L = {
  /** It starts below this speed (m/s) and from this acceleration (m/s²) on. */
  v0: 4,
  amin: 3,
  /** Seconds to rise, and to fall with the clutch down, in 2nd gear and in higher ones. */
  rs: 1.1,
  dc: 4,
  d2: 2.6,
  ds: 1.2,
  /** Share of the largest angle from which the bumper scrapes. */
  esik: 0.985,
  /** The largest angle considered (rad), and the body's squat at that angle in picture pixels. */
  max: 0.245,
  sq: 14,
  /** The scraping's sparks per second at the lowest effects level and above it, and its loudest level. */
  hz: [10, 34],
  sg: 0.26,
  sx: null as ScrapeVoice | null,
};

/** Noise through a rough band and a ringing one, which `tick` opens for an instant at a time; `g` is the level. */
export interface ScrapeVoice {
  src: AudioBufferSourceNode;
  rough: BiquadFilterNode;
  ring: BiquadFilterNode;
  tick: GainNode;
  g: GainNode;
  /** Seconds to the next tick, and seconds since it fell silent. */
  wait: number;
  idle: number;
  on: boolean;
}
