export const fx = {
  /** The run is at night. Scenes count a level's own `night` too. */
  NIGHT: false,
  /** It rains in this run. */
  RAINY: false,
  /** Overcast ("closed") sky without rain; never together with `RAINY`. */
  KAPALI: false,
  /** The road's back particles were drawn this frame, so the main pass skips them. */
  PAR_BK: false,
};

/** One short-lived particle. Positions in design units of its section, velocities per second. */
export interface Particle {
  x: number;
  y: number;
  vx: number;
  vy: number;
  /** Age and lifetime, s. */
  life: number;
  max: number;
  r: number;
  /** "red,green,blue" */
  col: string;
  /** The road in camera space, or the engine panel. */
  sec: 'road' | 'eng';
  /** A spark's streak instead of a round puff. */
  str?: 1;
  /** Water spray, counted by the spray budget. */
  wt?: 1;
  /** Lane of the car that emitted it. */
  ln?: number;
  /** 1: an exhaust flame's tongue, 2: its glow on the ground. */
  fl?: 1 | 2;
  /** Tongue: direction (rad), length, height, sprite variant and additive blending. */
  ang?: number;
  L?: number;
  H?: number;
  v?: number;
  add?: boolean;
  /** Glow: half-axes. */
  rx?: number;
  ry?: number;
  /** Peak opacity of a tongue or glow. */
  a?: number;
}

/** Anybody appends with `life` 0; only `updateParticles` and the run reset remove. */
export const particles: Particle[] = [];

/** The water-spray budget: live count, admission accumulator, and by effects level the cap and the share admitted. */
export const SU_PARCA = { n: 0, acc: 0, tavan: [0, 30, 90], seyrek: [0, 0.6, 1] };

/** A stretch of skid mark. */
interface Skid {
  /** Start and end, m of run distance. */
  a: number;
  b: number;
  /** The own car is still laying it. */
  open: boolean;
  /** From a driven wheel, not from locked brakes. */
  drv: boolean;
  ln: number;
  /** Darkness 0..1; 0.6 when absent. */
  k?: number;
  awd: boolean;
}

/** This run's skid marks, oldest first. */
export const SKIDS: Skid[] = [];

/** Colours of the result ranks. */
export const RANK_COL: Readonly<Record<string, string>> = { S: '#ffd166', A: '#4ecdc4', B: '#9ad0ff', C: '#8593a8' };

/** The rain streaks: their slope and their sideways drift. Never reset. */
export const RAINW = { sl: 0.12, ox: 0 };

/** How long the flash of a lightning lasts. */
export const FLASH_SECONDS = 0.28;

/** Lightning; times in seconds. */
export const WX = {
  /** Time left of the flash and of the visible bolt. */
  flashT: 0,
  boltT: 0,
  boltX: 0,
  /** Gives the bolt its shape for as long as it lasts. */
  boltSeed: 0,
  /** Until the next strike. */
  nextT: 7,
  /** Until the pending thunder; -1 when there is none. */
  thunderT: -1,
};

/** How tunnels fade the rain ("yağmur"), each 0..1. */
export const YAG = {
  /** Inside a tunnel, eased quickly. */
  t: 0,
  /** The same for the road's surface, which dries slowly. */
  k: 0,
  /** Scale of falling rain. */
  y: 1,
  /** Scale of wet road and spray. */
  w: 1,
  /** Scale of the rain's sound. */
  s: 1,
};

/** The player's police light bar. */
export const PFX = { on: false };

/** Road jumps. They are switched off, so `on` is never set and every height stays 0. */
export const JMP = {
  /** The road has jump decks. */
  on: false,
  /** The decks: foot of the ramp and far end, m. */
  list: [] as { d0: number; end: number }[],
  /** The car is off the ground, at this height (m) and rising at this speed (m/s). */
  air: false,
  airH: 0,
  airV: 0,
  /** The own car's height, m. */
  h: 0,
  /** Seconds left of a landing. */
  landT: 0,
};

/** Tyre smoke: `wheel` counts the puffs, so that all-wheel drive takes turns. */
export const TSM = { wheel: 0 };

/** The own nitro flame: intensity 0..1, whether it burned in the last step, and seconds left of its flare. */
export const NFX = { a: 0, was: false, pop: 0 };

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

/** The front hub under the front lift, in car units; written by `kfxFront`. */
export const KFX_Q = { x: 0, y: 0 };
