import { drawLight } from './lights/textures';

/** A soft shadow on the road, darkest along its middle. */
export function softShadow(x: number, y: number, halfWidth: number, halfHeight: number, alpha: number): void {
  drawLight('shadow', alpha, x - halfWidth, y - halfHeight, 2 * halfWidth, 2 * halfHeight);
}

/** The shadow under a vehicle whose tyres stand on `groundY`; it is fainter farther away. */
export function carShadow(x: number, groundY: number, halfWidth: number, lane: number): void {
  softShadow(x, groundY - 1.5, 1.3 * halfWidth, 7.5 - 0.6 * lane, 0.92 - 0.05 * lane);
}
