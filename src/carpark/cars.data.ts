/** A car of the scene: key, paint, wing, exhaust, rims, and the underglow's colour (-1 for none). */
export interface SceneCar {
  k: string;
  p: number;
  w: number;
  e: number;
  r: number;
  n: number;
  /** Hazard flashers on; hood open; pop-up lamps raised. */
  fl?: true;
  hood?: true;
  pop?: true;
  /** A racer's livery picture, and whether its nose lifts at the launch ("kalkış"). */
  sk?: string;
  kalkis?: true;
}

/** The first so many cars form the back row. */
export const MEET_BACK_N = 11;

export const MEET_CARS: readonly SceneCar[] = [
  { k: 'hatch', p: 2, w: 0, e: 0, r: 1, n: -1 },
  { k: 'supra', p: 0, w: 1, e: 1, r: 2, n: 1 },
  { k: 'honda', p: 4, w: 0, e: 0, r: 0, n: -1, fl: true },
  { k: 'r34', p: 0, w: 3, e: 2, r: 3, n: 4 },
  { k: 'rx7', p: 3, w: 0, e: 0, r: 2, n: -1 },
  { k: 'hatch', p: 0, w: 2, e: 1, r: 0, n: -1 },
  { k: 'supra', p: 2, w: 0, e: 0, r: 1, n: 0, fl: true },
  { k: 'honda', p: 0, w: 3, e: 2, r: 3, n: -1 },
  { k: 'r34', p: 1, w: 0, e: 0, r: 2, n: 2 },
  { k: 'rx7', p: 0, w: 2, e: 1, r: 1, n: -1 },
  { k: 'hatch', p: 3, w: 1, e: 0, r: 2, n: 5 },

  { k: 'supra', p: 1, w: 2, e: 2, r: 2, n: 1, hood: true },
  { k: 'honda', p: 2, w: 0, e: 0, r: 1, n: -1, fl: true },
  { k: 'r34', p: 0, w: 1, e: 1, r: 3, n: 0 },
  { k: 'rx7', p: 0, w: 3, e: 2, r: 2, n: -1, pop: true },
  { k: 'hatch', p: 4, w: 0, e: 0, r: 0, n: -1, hood: true },
  { k: 'supra', p: 3, w: 3, e: 1, r: 3, n: 3 },
  { k: 'honda', p: 0, w: 2, e: 0, r: 2, n: 6, hood: true },
  { k: 'r34', p: 2, w: 2, e: 2, r: 1, n: 2, fl: true },
  { k: 'rx7', p: 1, w: 1, e: 0, r: 3, n: 5 },
];

/** Scene indices from here on stand for the drag pair. */
export const MDRAG_I = 1000;

/** The drag pair: far lane, near lane. */
export const MDRAG: readonly SceneCar[] = [
  { k: 'supra', p: 7, w: 0, e: 0, r: 3, n: -1, sk: 'supra_skin_p' },
  { k: 'charger70', p: 0, w: 0, e: 0, r: 3, n: -1, sk: 'charger70_skin_blower', kalkis: true },
];

/** The car of a scene index, parked or of the pair. */
export const meetDragV = (i: number): SceneCar => (i >= MDRAG_I ? MDRAG[i - MDRAG_I] : MEET_CARS[i]);
