// The record that describes one engine to the synthesiser. In the labels, f is the firing frequency and `perN` a
// term that grows with n, the heard speed as a share of the rev ceiling. Gains are linear, times in seconds.

/** The numbers that make an engine's tone and level. */
export interface Timbre {
  /** Gains of the sawtooth voices. */
  mix: [f: number, oneAndHalfF: number, twoF: number, threeF: number];
  /** Added to the 3 f voice for each unit of n. */
  thirdRise: number;
  /** A sine at `ratio` × f. */
  sub: [ratio: number, gain: number];
  /** A sawtooth at `ratio` × f that fades as the speed rises: the beat between the firings. */
  half: [ratio: number, gain: number, fade: number];
  /** Two peaking filters. */
  formants: [hz1: number, q1: number, db1: number, hz2: number, q2: number, db2: number];
  /** Terms of the low-pass corner, Hz. */
  lp: [base: number, perRpm: number, atGas: number, perSpin: number];
  /** Terms of the gain into the shaper. */
  drive: [base: number, perN: number, atGas: number, perBoost: number];
  volume: [base: number, atGas: number, perN: number, perLoad: number];
  /** The lope: the level swings at `ratio` × f. */
  idle: [depth: number, fade: number, ratio: number];
  /** The burble: a band of noise that pulses at `ratio` × f. */
  burn: [
    base: number,
    atGas: number,
    perN: number,
    hz: number,
    hzPerRpm: number,
    hzAtGas: number,
    depth: number,
    ratio: number,
  ];
  /** Noise of valves and chains. */
  mech: [base: number, perN: number, hz: number, hzPerRpm: number, q: number];
  intake: [atGas: number, hz: number, hzPerRpm: number];
}

/** A timbre and how regularly it runs. */
export interface Sound extends Timbre {
  /** 1 for even firing; less deepens the burble. */
  evenness: number;
  /** Width of the random pitch spread. */
  jitter: number;
}

export type Turbo = [factory: number, whistle: number, hz: number, hzPerBoost: number, hzPerRpm: number, air: number];

/** What every profile has. */
export interface CoreProfile extends Sound {
  /** 0 for a rotary engine. */
  cylinders: number;
  rotors: number;
  firingsPerRev: number;
  turbo: Turbo;
  /** The synthesiser's own blow-off burst. */
  bov: [level: number, decay: number];
  /** Random overrun pops; `chance` is that of a pop within one second. */
  pop: [chance: number, level: number, decay: number];
  /** The red line, and the level and low-pass factors of a cut when no limiter gate is in force. */
  red: [rpm: number, floor: number, lowPass: number];
  /** The cam change-over; `rpm` 0 means none. */
  vtec: [
    rpm: number,
    width: number,
    lowPassHz: number,
    drive: number,
    intake: number,
    gain?: number,
    threeF?: number,
    formantDb?: number,
    formantRaise?: number,
  ];
  /** What each level of the engine and exhaust upgrades adds. */
  upgrade: [
    motorDrive: number,
    motorHz: number,
    motorGain: number,
    exhaustHz: number,
    exhaustGain: number,
    motorJitter: number,
    motorLope: number,
  ];
}

type Salvo = [
  fewest: number,
  most: number,
  gap: number,
  level: number,
  leastShareOfRed: number,
  decay: number,
  firstHz: number,
  laterHz: number,
  firstFactor: number,
];
/** Pops after lifting off. With `floorRpm` the salvo is a long one that follows the falling speed. */
export type LiftSalvo = [
  ...Salvo,
  delay?: number,
  floorRpm?: number,
  gapGrowth?: number,
  longestGap?: number,
  longest?: number,
];
/** Pops at an upshift, and the short dip of the low-pass that goes with them. */
export type ShiftSalvo = [...Salvo, dipDepth: number, dipLength: number];

export type PopVoiceSettings = [
  blastHz: number,
  blastQ: number,
  crackHz: number,
  crackQ: number,
  thumpHz: number,
  blast: number,
  thump: number,
  crack: number,
  secondBlastMs: number,
  crackles: number,
  crackleSpread: number,
  tickFactor: number,
  blastDecay: number,
  duck?: number,
  duckRecovery?: number,
];

/** One resonance of the exhaust. Group 1 belongs to the low and group 2 to the high speeds of a morphing profile. */
export type Band = [hz: number, q: number, gain: number, group?: number];

export interface Resonance {
  bands?: Band[];
  /** One more band, which follows the throttle. */
  pipe?: Band;
  /** Hardness of the shaper. */
  rasp?: number;
  /** Low-pass after the shaper, Hz. */
  lp2?: number;
  lvl?: number;
  burble?: [depth: number, ratio?: number];
  /** Depth of the irregularity. */
  irr?: number;
  hiss?: [level: number, highPassHz?: number, atSpeed?: number];
  /** Noise around 1.5 f and 2.5 f. */
  inharm?: [level: number, q?: number];
  drift?: [hz: number, depth: number, perKiloRpm: number, chance: number];
  tilt?: [trebleCut: number, midBoost: number];
  /** Takes the light path on every device. */
  simple?: boolean;
  /** A loud pop at a gear change under power. */
  crack?: boolean;
}

export interface Overrun {
  gurgle?: [depth: number, ratio?: number, hz?: number];
  hiss?: [level: number, highPassHz?: number];
  flutter?: [level: number, count?: number, hz?: number, decay?: number];
  minRpm?: number;
  /** Also counts in neutral. */
  n?: boolean;
  /** Factor of the gurgle's level. */
  gk?: number;
}

/** A diesel's clatter: one tick for each firing. */
export type Nail = [
  level: number,
  hz: number,
  q: number,
  irregularity: number,
  fadeSpanRpm: number,
  spread: number,
  decay?: number,
  highPassHz?: number,
  fadeFromRpm?: number,
];

/** A spectrum played as two waves that cross-fade with speed. Levels are dB by harmonic, phases radians. */
export interface Wavetable {
  /** Base frequency as a multiple of f. */
  r: number;
  a: number[];
  b: number[];
  ph?: number[];
  phb?: number[];
  /** The fill wave of low speeds, its phases and its gain. */
  c?: number[];
  cph?: number[];
  cg?: number;
  n: [onlyA: number, onlyB: number];
  g: [base: number, perN: number, atGas?: number];
  /** Random spread of the gain. */
  j?: number;
  am?: [depth: number, hz: number, bandQ?: number];
  fm?: [depth: number, hz: number];
  s?: [fromN: number, fullN: number, least: number];
}

/** A car's extra layer: its intensity (1 to 3), and switches for equaliser, gear shimmer (`vit`) and liveliness (`can`). */
export interface LayerRow {
  sid: number;
  eq: number;
  vit: number;
  can: number;
}

/** The speed at which it is revved out, rpm. */
export const redLine = ({ red: [rpm] }: Pick<CoreProfile, 'red'>): number => rpm;

/** Profiles are told apart by identity: a different object is a different engine. */
export interface SoundProfile extends CoreProfile {
  /** Played in its place while the engine is not running (kontak: ignition). */
  kontak?: SoundProfile;
  /** A supercharger, played on the turbo's voices. */
  blw?: [idleBoost: number, whistle: number, hz: number, hzPerBoost: number, hzPerRpm: number, air: number];
  /** The picture name of the skin that selects this variant. */
  bl?: string;
  lft?: LiftSalvo;
  shp?: ShiftSalvo;
  /** One pop when the clutch is kicked. */
  clp?: [leastShareOfRed: number, level: number, delay: number, leastGas: number];
  pv?: PopVoiceSettings;
  /** On a copy with raised pops: the strongest normal pop before the raise, and the raise. */
  pvM?: number;
  pvK?: number;
  /** Gets the pops of a tuned four-cylinder whatever its cylinders. */
  m4ek?: 1;
  /** Softens the low voices at idle (rölanti). */
  rl?: [
    fullRpm: number,
    goneRpm: number,
    goneGas: number,
    sub: number,
    oneAndHalfF: number,
    half: number,
    lope: number,
  ];
  /** One more sine. */
  lo?: [ratio: number, gain: number, perN?: number];
  wt?: Wavetable;
  /** Tunes the gear drop; 0 switches it off. */
  vdd?: [fall: number, dip: number, shareBeforeRelease: number] | 0;
  res?: Resonance | null;
  ovr?: Overrun;
  nail?: Nail;
  /** Blends into the sound `B` between two speeds. */
  morph?: { rpm0: number; rpm1: number; B: Partial<Sound> };
  ktm?: LayerRow;
}
