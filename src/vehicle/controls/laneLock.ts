import { KU, MSN, MSN3 } from '../../missions/state';

/** Opacity of the faded ("soluk") lane buttons. */
export const LANE_SOLUK_A = 0.3;

/** A mission's cut-scene or autopilot has locked ("kilit") the lane buttons. */
export function laneKilitSoluk(): boolean {
  const arrest = MSN.on && MSN.tr !== null && MSN.ph === 'cine';
  const heistScene = MSN3.on && (MSN3.ph === 'drop' || MSN3.ph === 'release' || !!MSN3.winCine);
  return arrest || heistScene || (KU.on && KU.oto);
}
