/** The plane's outline, for when nothing better has loaded, and the places of its sprites. Metres from its tail tip. */

import { PLANE_ANCHORS } from './anchors.data';
import { SPRITE_PLACES } from './spritePlaces.data';

export type Spot = readonly [x: number, y: number];

export interface PlanePart {
  id: string;
  col: string;
  pts: readonly Spot[];
  /** Wheels, with their radius. */
  teker?: readonly (readonly [x: number, y: number, r: number])[];
}

/** From back to front. The wreck falls apart into these. */
// biome-ignore format: a table
export const KU_PARCA: readonly PlanePart[] = [
  { id: 'kuyruk', col: '#5d6672', pts: [[1.6, 4.9], [2.1, 11.8], [4.1, 11.8], [6.5, 5.3]] },
  { id: 'govde_arka', col: '#7b8591', pts: [[4.9, 4.9], [15, 5.2], [15, 0.9], [11, 0.9], [5.5, 3.6]] },
  { id: 'govde_on', col: '#7b8591', pts: [[15, 5.2], [27, 5.2], [29.3, 4], [30, 2.9], [29, 1.6], [26, 0.9], [15, 0.9]] },
  { id: 'kanat', col: '#4d5664', pts: [[13.2, 5.2], [18.6, 5.2], [18.2, 5.9], [13.6, 5.9]] },
  { id: 'motor', col: '#2a3448', pts: [[16.6, 3.3], [22.1, 3.6], [22.1, 5.1], [16.6, 5.1]] },
  { id: 'takim_ana', col: '#1b1f26', pts: [[14.7, 0.5], [18, 0.5], [18, 0.95], [14.7, 0.95]], teker: [[15.9, 0.38, 0.38], [17.3, 0.38, 0.38]] },
  { id: 'takim_on', col: '#1b1f26', pts: [[26.2, 0.5], [26.7, 0.5], [26.7, 1], [26.2, 1]], teker: [[26.5, 0.33, 0.33]] },
];

/** The ramp as a plank: its hinge, length, and angles from straight ahead (degrees). */
export const KU_RAMPA = { hx: 11.5, hy: 1.17, len: 6.1, kapali: 152, acik: 191 };

/** Where the tip of the 3D model's open ramp lies. */
export const KU_RAMPA_GLU: Spot = [7.653, 0.091];

interface SpritePlace {
  /** Pixels in a metre. */
  olcek: number;
  /** Its top left corner; without one it is centred on the origin. */
  ofset?: Spot;
}

const at = (x: number, y: number): SpritePlace => ({ olcek: 22, ofset: [x, y] });
const centred: SpritePlace = { olcek: 22 };

/** The pictures that there are. */
export const SPRITE_IDS: readonly string[] = Object.keys(SPRITE_PLACES);

export const KU_SPRITE: Record<string, SpritePlace | undefined> = {
  yekpare: at(-0.03, 11.89),
  yekpare_rampa: at(-0.03, 11.89),
  govde_on: centred,
  govde_arka: centred,
  kanat: centred,
  ...SPRITE_PLACES,
};

/** Points of the drawn plane, with hinge and open tip of its ramp. */
export const PLANE_POINTS = {
  ...PLANE_ANCHORS,
  rampaMentese: [11.5, 1.17] as Spot,
  rampaUc: [5.5, 0] as Spot,
};

/** Pieces of the wreck that are drawn in 3D from all sides. */
export const KU_P3: Record<string, string | undefined> = { govde_on: 'on', govde_arka: 'arka', kanat: 'kanat' };
