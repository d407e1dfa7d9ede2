import type { Style } from './model';

export const modern: Style = {
  side: [
    [0, 0, -24],
    [0.07, -8, 21],
    [0.36, 2, 1],
    [0.74, -11, 21],
    [1, 9, 0],
  ],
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
};

/** Crisp cars of the 1990s and 2000s. */
export const crisp: Style = {
  ...modern,
  side: [
    [0, 0, -24],
    [0.1, -12, 12],
    [0.2, -13, -13],
    [0.52, -2, 1],
    [0.8, 8, 12],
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
    [0.52, -1, 0],
    [0.8, 12, 12],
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
};

export const exotic: Style = {
  ...modern,
  side: [
    [0, 0, -22],
    [0.1, -6, 22],
    [0.4, 2, 0],
    [0.72, -13, 8],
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
};
