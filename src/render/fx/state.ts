export const fx = {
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
export interface Skid {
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

/** A point of the own car under the front lift, in car units; written by `kfxFront`. */
export const KFX_Q = { x: 0, y: 0 };
