import type { Rect } from '../core/geometry';
import { _T } from '../i18n/text';

export interface EngineLayout {
  /** Inline or V. */
  type: 'I' | 'V';
  /** Cylinders. */
  n: number;
  /** Degrees between the banks of a V. */
  bank?: number;
  label: string;
  /** Lays the banks of a V flat, with cooling fins or a water jacket. */
  flat?: 'air' | 'water';
}

const inline = (n: number, label: string): EngineLayout => ({ type: 'I', n, label });
const vee = (n: number, bank: number, label = `V${n}`): EngineLayout => ({ type: 'V', n, bank, label });

/** What a car without a row has. */
export const PLAIN_FOUR = inline(4, '');

const CARS_BY_LAYOUT: [EngineLayout, string][] = [
  [inline(4, 'I4'), 'fortegt optima sonatan elantran evox'],
  [inline(6, _T('SIRALI-6')), 'supra r34 m2 w124 db5 etype61'],
  [inline(6, 'I6'), 'supra90'],
  [vee(6, 15, 'VR6'), 'passat'],
  [vee(6, 60), 'z350 g80 g70 stinger gcoupe tiburon'],
  [vee(6, 90), 'gnx87'],
  [vee(8, 90), 'm3gtr c8z06 charger69 charger70 camaro69 camarozl1 cuda70 gt500_67 superbird70 transam77 fordgt05'],
  [vee(8, 90), 'challenger70 chevelle70 demon170 gt500_20 m765lt f40 f458 rs6c8 mustanggt'],
  [vee(10, 72), 'lfa'],
  [vee(10, 90), 'huracan e60 viperacr'],
  [vee(12, 60), 'mclarenf1'],
  [vee(12, 60, 'FLAT-12'), 'testa86'],
  [vee(12, 65), 'enzo f50'],
];

export const ENG_LAYOUT: Record<string, EngineLayout | undefined> = Object.fromEntries(CARS_BY_LAYOUT.flatMap(([layout, cars]) => cars.split(' ').map((car) => [car, layout])));

/** The picture of a boxer engine with empty bores, and where things are on it, in its pixels. */
export interface EngineShell {
  /** The picture's name and size. */
  f: string;
  w: number;
  h: number;
  boreL: Rect;
  boreR: Rect;
  crank: { x: number; y: number; r: number };
  sump: Rect;
}

const AIR_BOXER: EngineShell = {
  f: 'eng_boxer_air',
  w: 560,
  h: 400,
  boreL: { x: 96, y: 170, w: 102, h: 56 },
  boreR: { x: 362, y: 170, w: 104, h: 56 },
  crank: { x: 280, y: 198, r: 37 },
  sump: { x: 226, y: 298, w: 108, h: 28 },
};

const WATER_BOXER: EngineShell = {
  f: 'eng_boxer_water',
  w: 560,
  h: 400,
  boreL: { x: 70, y: 164, w: 122, h: 42 },
  boreR: { x: 368, y: 164, w: 120, h: 42 },
  crank: { x: 280, y: 185, r: 46 },
  sump: { x: 194, y: 286, w: 172, h: 44 },
};

export const ENG_SHELL: Record<string, EngineShell | undefined> = { p993: AIR_BOXER, impreza: WATER_BOXER, p992: WATER_BOXER };
