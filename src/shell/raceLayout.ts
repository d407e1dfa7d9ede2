/** The bands of the race screen and the scale of its world, in design units. */

/** The top bar. */
export const BAR_Y = 0;
export const BAR_H = 34;
/** The road band. */
export const ROAD_Y = 34;
export const ROAD_H = 286;
/** Top of the control row. */
export const CTRL_Y = 320;
/** The engine panel's own drawing space. */
export const ENG_W = 480;
/** The height of the engine panel before it is scaled. */
export const ENG_H = 320;

/** Design units in one metre of road. */
export const PXM = 22;
/** Share of the road band above the horizon, where the road surface begins. */
export const SKY_SHARE = 0.58;
export const HORIZON = ROAD_Y + ROAD_H * SKY_SHARE;
/** Where the own car's rear end stands in camera space, and the middle of its body. */
export const OWN_X = 120;
export const OWN_MID_X = 190;
/** The nearest lane's ground line lies this far below the horizon. */
export const GROUND_DROP = 70;
/** The own car's origin stands this far above its lane's ground line. */
export const ANCHOR_HEIGHT = 50;
/** Car units in one pixel of a car's side picture. */
export const ART_SCALE = 0.115;
/** Radians by which the picture tilts for a grade of 1. */
export const GRADE_TILT = 0.55;

/** Picture scale of another car. */
export function lanePeerS(lane: number): number {
  return ART_SCALE * (1 - 0.09 * lane);
}
