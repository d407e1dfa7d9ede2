import type { SideLine, Style } from './model';

type Place = SideLine[0];

/** A flank that tucks in under its shoulder, down to a line below which the door turns up and catches the light. */
export const tucked = (catcher: Place, shoulder: Place): SideLine[] => [
  [0, 0, -24],
  [0.06, -8, 9],
  [catcher, 22, -15],
  [shoulder, '-900,7 0,6 1100,1.5 2600,4', 22],
  [1, 8, 0],
];

/** A full flank with the horizon running along it, between a narrow ledge at the sill and a shoulder. */
export const barrelled = (horizon: Place, shoulder: Place, ledge: Place = 0.14): SideLine[] => [
  [0, 0, -24],
  [0.06, -10, 19],
  [ledge, 8, -19],
  [horizon, -1, 0],
  [shoulder, 8, 23],
  [1, 11, 0],
];

/** Horizons: one that sags at the waist, and one that climbs towards the tail. */
export const WAISTED = '-1100,b-330 0,b-315 1100,b-375,1100 f-300,b-325 f+900,b-200';
export const CLIMBING = '-1100,b-280 200,b-290 f-500,b-400 f+900,b-260';
/** A lower door line that sweeps up to the rear wheel. */
export const SWEPT = '-1100,s+230 300,s+330 1000,s+190 f-400,s+110 f+900,s+110';

export const modern: Style = {
  side: tucked(SWEPT, 0.74),
  edge: 32,
  noseRound: 480,
  tailRound: 330,
  flare: [105, 19, 20],
  archSquare: 2,
  pillar: [74, 128],
  windowTrim: 'black',
  mirror: 'modern',
  handle: 'pull',
  lower: 'gloss',
  seams: true,
  seats: 'comfort',
  scene: 'tuner',
};

/** Crisp cars of the 1990s and 2000s. */
export const crisp: Style = {
  ...modern,
  side: [
    [0, 0, -24],
    [0.1, -12, 12],
    [0.2, -13, -13],
    [WAISTED, -2, 1],
    [0.82, 8, 12],
    [1, 26, 0],
  ],
  noseRound: 340,
  tailRound: 240,
  flare: [85, 20, 18],
  pillar: [68, 108],
  mirror: 'sport',
  lower: 'paint',
};

/** The soft shapes of the 1990s. */
export const rounded: Style = {
  ...crisp,
  side: [
    [0, 0, -30],
    [0.14, -15, -14],
    [WAISTED, -1, 0],
    [0.82, 12, 12],
    [1, 33, 0],
  ],
  edge: 44,
  noseRound: 560,
  tailRound: 380,
  flare: [150, 17, 14],
  pillar: [66, 124],
  seats: 'bucket',
};

/** Folded paper and black plastic. */
export const boxy: Style = {
  side: [
    [0, 0, -26],
    [0.12, -13, -12],
    [0.5, -2, 2],
    [0.76, 5, 24],
    [0.8, 20, 8],
    [1, 14, 0],
  ],
  edge: 24,
  noseRound: 130,
  tailRound: 130,
  flare: [52, 22, 18],
  archSquare: 2.25,
  pillar: [66, 86],
  windowTrim: 'black',
  mirror: 'box',
  handle: 'flap',
  lower: 'none',
  seams: false,
  seats: 'comfort',
  scene: 'tuner',
};

export const muscle: Style = {
  ...boxy,
  side: [
    [0, 0, -32],
    [0.14, -17, -14],
    [0.54, -4, 5],
    [0.82, 12, 14],
    [1, 28, 0],
  ],
  edge: 28,
  flare: [75, 21, 14],
  archSquare: 2.35,
  pillar: [62, 92],
  windowTrim: 'chrome',
  mirror: 'chrome',
  handle: 'chrome',
  seats: 'low',
  scene: 'muscle',
};

/** Hand-beaten curves of the 1960s. */
export const classic: Style = {
  ...muscle,
  side: [
    [0, 0, -34],
    [0.16, -16, -15],
    [0.52, -1, 0],
    [0.8, 12, 12],
    [1, 31, 0],
  ],
  edge: 42,
  noseRound: 300,
  tailRound: 300,
  flare: [60, 14, 12],
  archSquare: 2,
  scene: 'vintage',
};

export const exotic: Style = {
  ...modern,
  side: [
    [0, 0, -22],
    [0.1, -6, 22],
    ['-1100,s+260 400,s+340 1200,s+200 f-400,s+120 f+900,s+120', 20, -14],
    [0.72, 1, 6],
    [1, 30, 0],
  ],
  edge: 38,
  noseRound: 640,
  tailRound: 260,
  flare: [120, 17, 16],
  pillar: [58, 140],
  mirror: 'sport',
  handle: 'none',
  lower: 'carbon',
  seats: 'bucket',
  scene: 'exotic',
};
