import type { MapMode } from '../pictures/mode';

const DAY = {
  /** Three flat bands of water, for as long as the fjord's picture is missing. */
  su: ['#4f80a2', '#3e6d8e', '#345d7a'],
  /** The tint of every layer, and that of the peaks: their snow would shine under a dark sky. */
  ton: null as string | null,
  tonU: null as string | null,
  balon: true,
  /** The tunnel's wall without its picture. */
  tunelDuz: '#1b1c20',
  /** The colours in which water, coast and tunnel floor go on below the horizon. */
  below: { water: '#477897', coast: '#67704a', tunnel: '#473e39' },
  /** Concrete: lit, shaded and dark. */
  beton: '#b9c1c6',
  betonG: '#8a949b',
  betonK: '#5c666e',
  /** The girder, its top edge and its underside. */
  kiris: '#4a545d',
  kirisU: '#6a757f',
  kirisA: '#30383f',
  /** The upper and the lower rail, and their posts. */
  ray: '#e8eef0',
  ray2: '#c4ced3',
  dik: 'rgba(210,222,228,0.95)',
  /** The far and the near stays. */
  halatU: 'rgba(70,86,100,0.5)',
  halatY: 'rgba(60,74,86,0.55)',
  /** The water under a bridge, its deeper band and its light line. */
  kSu: '#2f5f7b',
  kSuK: '#214a62',
  kSuC: 'rgba(255,255,255,0.08)',
  /** The warning light on a pylon. */
  isik: '#f04a4a',
};

export type FjordPalette = typeof DAY;

const DULL: FjordPalette = {
  su: ['#435464', '#3a4b5a', '#31414f'],
  ton: 'rgba(46,60,82,0.5)',
  tonU: 'rgba(46,58,80,0.68)',
  balon: false,
  tunelDuz: '#17181b',
  below: { water: '#3a5a75', coast: '#4a5549', tunnel: '#3b3d46' },
  beton: '#7c868f',
  betonG: '#616b75',
  betonK: '#454f58',
  kiris: '#363e46',
  kirisU: '#4d5761',
  kirisA: '#252c33',
  ray: '#a3adb5',
  ray2: '#87919a',
  dik: 'rgba(150,161,170,0.9)',
  halatU: 'rgba(60,72,84,0.5)',
  halatY: 'rgba(50,62,72,0.55)',
  kSu: '#284253',
  kSuK: '#1c323f',
  kSuC: 'rgba(255,255,255,0.06)',
  isik: '#f04a4a',
};

const NIGHT: FjordPalette = {
  su: ['#1c2c40', '#16243a', '#121d31'],
  ton: 'rgba(30,46,82,0.5)',
  tonU: 'rgba(24,36,66,0.68)',
  balon: false,
  tunelDuz: '#0c0d10',
  below: { water: '#335375', coast: '#3a4448', tunnel: '#473e39' },
  beton: '#5a6672',
  betonG: '#3d4753',
  betonK: '#2c3640',
  kiris: '#262e36',
  kirisU: '#38424b',
  kirisA: '#181e24',
  ray: '#9aa6b0',
  ray2: '#6f7c88',
  dik: 'rgba(160,175,190,0.9)',
  halatU: 'rgba(150,162,186,0.26)',
  halatY: 'rgba(166,178,200,0.34)',
  kSu: '#102a3a',
  kSuK: '#0a1e2b',
  kSuC: 'rgba(120,170,200,0.08)',
  isik: '#ff5a5a',
};

/** Moonlight on snow, which lies on the rails and the ground. Pictures have their own; the tint is for the rest. */
const WINTER: FjordPalette = {
  ...NIGHT,
  su: ['#24364e', '#1e3048', '#18283e'],
  ton: 'rgba(34,50,88,0.46)',
  below: { water: '#1d2d45', coast: '#8496b6', tunnel: '#473e39' },
  beton: '#77859a',
  betonG: '#56637a',
  betonK: '#414e62',
  kiris: '#333f50',
  kirisU: '#aebcd4',
  ray: '#c2cee2',
  ray2: '#93a1b8',
  kSu: '#16304a',
  kSuK: '#102538',
};

export const FJ_PAL: Readonly<Record<MapMode, FjordPalette>> = { g: DAY, d: DULL, n: NIGHT, w: WINTER };
