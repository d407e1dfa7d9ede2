// The room that the fitter has. The ranges keep every engine drivable by ear: the throttle always opens the filter and
// hardens the note, and noise never hides the pitch.

type Range = readonly [low: number, high: number];

export const RANGES = {
  first: [0.4, 1],
  oneAndHalf: [0, 0.6],
  second: [0, 0.8],
  third: [0, 0.45],
  thirdRise: [0, 0.3],
  sub: [0, 1.1],
  half: [0.02, 0.7],
  halfFade: [0, 0.9],
  hz1: [135, 720],
  q1: [0.7, 3],
  db1: [2, 10],
  hz2: [760, 3200],
  q2: [1.2, 3.5],
  db2: [2.5, 9],
  lowPass: [120, 900],
  lowPassPerRpm: [0.16, 0.6],
  lowPassAtGas: [1000, 2800],
  drive: [0.5, 1.6],
  drivePerN: [0.1, 1.8],
  driveAtGas: [0.3, 0.9],
  volume: [0.026, 0.062],
  lope: [0.02, 0.2],
  lopeFade: [1.2, 3.2],
  burble: [0.001, 0.022],
  burbleAtGas: [0.004, 0.024],
  burblePerN: [0, 0.014],
  burbleHz: [180, 900],
  burbleHzPerRpm: [0.04, 0.26],
  burbleHzAtGas: [100, 600],
  mech: [0.002, 0.012],
  mechPerN: [0.008, 0.034],
  mechHz: [450, 2400],
  mechHzPerRpm: [0.08, 0.4],
  mechQ: [0.5, 1.6],
  intake: [0.008, 0.036],
  intakeHz: [350, 1200],
  intakeHzPerRpm: [0.1, 0.36],
} satisfies Record<string, Range>;

export type Gene = keyof typeof RANGES;

/** What a kind of engine must do whatever its spectrum says. */
export interface Manner {
  ranges?: Partial<Record<Gene, Range>>;
  /** The order at which it lopes, and that at which its burble pulses (the firing order when absent). */
  lope: number;
  burble?: number;
}

const FOUR: Manner = { lope: 0.5 };
const SMOOTH_SIX: Manner = { lope: 0.5, ranges: { half: [0.02, 0.2], lope: [0.01, 0.06] } };
const VEE_SIX: Manner = { lope: 1.5, ranges: { half: [0.06, 0.6] } };
/** Each bank of a cross-plane crank fires unevenly: the burble is in the half orders. */
const CROSS_PLANE: Manner = { lope: 0.5, burble: 1.5, ranges: { half: [0.2, 0.7], halfFade: [0, 0.6], sub: [0.1, 1.1], lope: [0.12, 0.3] } };

export const MANNERS: Record<string, Manner> = {
  i4: FOUR,
  i4t: FOUR,
  b4: { ...FOUR, burble: 1, ranges: { half: [0.16, 0.7], halfFade: [0, 0.6], lope: [0.2, 0.4], lopeFade: [0.8, 1.6] } },
  diesel: { ...FOUR, ranges: { mech: [0.008, 0.026], lowPass: [300, 1800], lowPassAtGas: [700, 2400] } },
  rotary: { lope: 0.5, ranges: { half: [0.02, 0.15], lope: [0.25, 0.45], lopeFade: [2.6, 3.6] } },
  i6: SMOOTH_SIX,
  i6t: SMOOTH_SIX,
  v6: VEE_SIX,
  v6t: VEE_SIX,
  b6: { ...VEE_SIX, ranges: { mech: [0.006, 0.016] } },
  v8: CROSS_PLANE,
  v8s: CROSS_PLANE,
  v8old: { ...CROSS_PLANE, ranges: { ...CROSS_PLANE.ranges, half: [0.3, 0.9], lope: [0.24, 0.45] } },
  v8flat: { lope: 1, ranges: { lope: [0.01, 0.08] } },
  v10: { lope: 0.5, ranges: { lope: [0.01, 0.12] } },
  v12: { lope: 1, ranges: { lope: [0.01, 0.05] } },
};
