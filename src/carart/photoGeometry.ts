import type { Car } from '../vehicle/cars';

/** The art scale of a car that is shown at its plain size, in the showroom and in the garage. */
export const ORAN = { vit: 1.06, gar: 1.2 };

/** A car's size against one of the art scale `reference` ("oran": ratio); 1 when that is out of all proportion. */
export function oranK(C: Pick<Car, 'art'>, reference: number): number {
  const ratio = (C.art || 1) / (reference || 1);
  return ratio > 0.5 && ratio < 1.5 ? ratio : 1;
}
