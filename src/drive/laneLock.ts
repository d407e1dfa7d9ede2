import { modeHas } from './mode';

/** Opacity of the faded ("soluk") lane buttons. */
export const LANE_SOLUK_A = 0.3;

/** A mission's cut-scene or autopilot has locked ("kilit") the lane buttons. */
export function laneKilitSoluk(): boolean {
  return modeHas('steeringLocked') || modeHas('cutScene');
}
