import { PXM } from '../../../shell/raceLayout';
import { S } from '../../../vehicle/state';
import { leftReach, rightEdge } from '../scene';

/** The points of the own car that a level's distances are measured at: its middle for stops, its nose for lines. */
export const CAR_MIDDLE = 192;
export const CAR_NOSE = 264;
/** The road from kerb to kerb, from the horizon down. */
export const SURFACE = { top: 8, height: 80 };

/** Where a thing at `distance` (m) stands, if the car's `anchor` is to meet it there. */
export function levelX(anchor: number, distance: number): number {
  return anchor + (distance - S.dist) * PXM;
}

/** Whether any of a stretch of camera space can be seen, with a margin for the road's tilt. */
export function inView(left: number, right: number): boolean {
  return right >= -leftReach() - 60 && left <= rightEdge() + 60;
}
