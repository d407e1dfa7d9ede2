/** One arm of a spoke, in rim radii: from, to, sideways offset at both ends, half width at both ends. */
export type Arm = readonly [from: number, to: number, offFrom: number, offTo: number, wideFrom: number, wideTo: number];

export interface Rim {
  spokes: number;
  arms: readonly Arm[];
  colour: string;
  /** Colour of the spokes' flanks, and of the lip. */
  flank?: string;
  lipColour?: string;
  /** The colour that the outer half shifts to. */
  shift?: string;
  /** Radii at which the lip begins and the hub and its cap end. */
  lip?: number;
  hub?: number;
  cap?: number;
  capColour?: string;
  /** How far the spokes curve in towards the hub. */
  dish?: number;
  /** Rim radius as a share of the tyre's. */
  size?: number;
  /** Width of a white ring on the tyre, as a share of its radius. */
  whitewall?: number;
  weave?: boolean;
}

const SILVER = '#c6cbd2';
const POLISHED = '#ccd1d8';
const GOLD = '#d2a43c';
const GRAPHITE = '#666c75';
const pair = ([from, to, a, b, c, d]: Arm): Arm[] => [
  [from, to, a, b, c, d],
  [from, to, -a, -b, c, d],
];
const LATTICE = pair([0.16, 0.9, -0.07, 0.3, 0.034, 0.028]);
const FORK: Arm[] = [[0.1, 0.56, 0, 0, 0.12, 0.08], ...pair([0.46, 0.97, 0.025, 0.25, 0.06, 0.042])];

/** The rims of the shop, `wheel_1` onward. */
export const SHOP_RIMS: readonly Rim[] = [
  { spokes: 5, arms: [[0.1, 0.97, 0, 0, 0.19, 0.12]], colour: SILVER, dish: 0.5 },
  { spokes: 10, arms: [[0.14, 0.97, -0.03, 0.09, 0.06, 0.08]], colour: '#aab1ba', flank: '#4e535a', dish: 0.25 },
  { spokes: 10, arms: [[0.12, 0.97, 0, 0, 0.075, 0.05]], colour: GOLD, dish: 0.45 },
  {
    spokes: 8,
    arms: [[0.3, 0.92, 0, 0, 0.14, 0.17]],
    colour: '#eceef0',
    lip: 0.8,
    hub: 0.44,
    cap: 0.13,
    capColour: '#b81c1c',
    dish: 0.1,
    size: 0.72,
  },
  {
    spokes: 12,
    arms: [[0.14, 0.97, 0, 0, 0.062, 0.046]],
    colour: '#70778a',
    flank: '#626874',
    lipColour: '#c0241e',
    lip: 0.94,
    dish: 0.5,
  },
  { spokes: 11, arms: [[0.14, 0.97, 0, 0, 0.05, 0.07]], colour: '#dde1e6', lip: 0.9, dish: 0.4 },
  {
    spokes: 15,
    arms: pair([0.2, 0.88, 0.004, 0.05, 0.026, 0.02]),
    colour: '#8b929b',
    lipColour: POLISHED,
    lip: 0.82,
    hub: 0.26,
    dish: 0.2,
  },
  {
    spokes: 10,
    arms: LATTICE,
    colour: SILVER,
    lipColour: POLISHED,
    lip: 0.84,
    hub: 0.3,
    cap: 0.2,
    capColour: GOLD,
    dish: 0.12,
  },
  { spokes: 18, arms: [[0.16, 0.97, 0, 0, 0.042, 0.03]], colour: '#a06c38', hub: 0.24, dish: 0.5 },
  {
    spokes: 10,
    arms: LATTICE,
    colour: '#cc2222',
    flank: '#7c1212',
    lipColour: POLISHED,
    lip: 0.82,
    hub: 0.3,
    cap: 0.2,
    capColour: SILVER,
    dish: 0.15,
  },
  {
    spokes: 24,
    arms: pair([0.14, 0.9, -0.08, 0.16, 0.014, 0.012]),
    colour: '#e2e6ea',
    lip: 0.84,
    hub: 0.24,
    cap: 0.2,
    capColour: GOLD,
    size: 0.72,
    whitewall: 0.09,
  },
  {
    spokes: 3,
    arms: [
      [0.1, 0.97, 0, 0.2, 0.26, 0.4],
      [0.3, 0.97, -0.2, -0.42, 0.04, 0.05],
    ],
    colour: '#f0f1f2',
    lipColour: '#d8541c',
    hub: 0.5,
    lip: 0.88,
    cap: 0.2,
    capColour: '#d8541c',
    dish: 0.1,
  },
  {
    spokes: 3,
    arms: pair([0.05, 0.97, 0.08, 0.3, 0.14, 0.11]),
    colour: '#767c87',
    flank: '#626874',
    lipColour: GOLD,
    lip: 0.94,
    hub: 0.3,
    capColour: GOLD,
    weave: true,
  },
  {
    spokes: 15,
    arms: [[0.16, 0.97, -0.04, 0.16, 0.05, 0.04]],
    colour: '#8a3ee0',
    shift: '#1cc8a8',
    lipColour: '#3c7ce0',
    lip: 0.9,
    hub: 0.24,
    dish: 0.4,
  },
];

/** The factory rims by class (classic, normal, super sport) and style. */
export const STOCK_RIMS = {
  k_a: {
    spokes: 5,
    arms: [[0.1, 0.88, 0, 0, 0.19, 0.13]],
    colour: '#a2a8b0',
    lipColour: POLISHED,
    lip: 0.8,
    hub: 0.3,
    cap: 0.16,
    capColour: POLISHED,
    dish: 0.55,
    size: 0.71,
  },
  k_b: {
    spokes: 16,
    arms: pair([0.14, 0.88, -0.1, 0.2, 0.02, 0.016]),
    colour: '#d6dade',
    lip: 0.82,
    hub: 0.28,
    cap: 0.2,
    capColour: POLISHED,
    dish: 0.25,
    size: 0.71,
  },
  n_a: {
    spokes: 10,
    arms: [[0.1, 0.94, 0, 0, 0.085, 0.065]],
    colour: SILVER,
    flank: '#4e535a',
    lipColour: POLISHED,
    lip: 0.9,
    hub: 0.3,
    cap: 0.13,
    capColour: '#8a9098',
    dish: 0.4,
    size: 0.765,
  },
  n_b: {
    spokes: 5,
    arms: pair([0.1, 0.97, 0.075, 0.17, 0.065, 0.055]),
    colour: '#ced3d9',
    flank: '#4a4f56',
    lip: 0.93,
    hub: 0.24,
    dish: 0.4,
  },
  s_a: { spokes: 5, arms: FORK, colour: '#b0b6be', flank: GRAPHITE, lip: 0.94, dish: 0.35 },
  s_b: {
    spokes: 5,
    arms: [[0.1, 0.97, 0, 0, 0.2, 0.15]],
    colour: '#c0c6cd',
    flank: '#70767e',
    lip: 0.93,
    hub: 0.27,
    cap: 0.11,
    dish: 0.55,
  },
} satisfies Record<string, Rim>;
