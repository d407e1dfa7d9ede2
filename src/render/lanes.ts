/** Where the lanes lie in the picture. Lane 0 is the nearest; fractional lanes are cars in mid-change. */
import { LNS } from '../drive/lanes';
import { jumpHeight } from '../drive/maps/current';
import { MPR } from '../drive/netRace';
import { ANCHOR_HEIGHT, GROUND_DROP, HORIZON, OWN_X, PXM } from '../shell/raceLayout';
import { S } from '../vehicle/state';
import { JMP } from './fx/state';
import type { Box, CarEntry } from './state';

/** Height of the nearest lane, and by how much each lane is lower than the one before it. */
export const LANE_H0 = 19;
export const LANE_SH = 2;
/** The lane (şerit) of a drag level's opponent. */
export const DRAG_BOT_SERIT = 3;
/** The own car sorts this much nearer than its lane: over the cars beside it, under those of the next lane. */
const OWN_DEPTH_LEAD = 0.55;

/** Whether the cars stand in lanes, sorted by depth. */
export function laneView(): boolean {
  return MPR.on || LNS.on;
}

export function laneRise(lane: number): number {
  return LANE_H0 * lane - (LANE_SH * lane * (lane - 1)) / 2;
}

export function laneGroundY(lane: number, horizon = HORIZON): number {
  return horizon + GROUND_DROP - laneRise(lane);
}

/** Depth scale of the own car. */
export function laneOwnS(lane: number): number {
  return 1 - 0.055 * lane;
}

/** Whether a lane lies outside the paved ones. */
export function laneDirt(lane: number): boolean {
  return LNS.asp !== null && (lane < LNS.asp.lo || lane > LNS.asp.hi);
}

/** Moves a point of the own car, given for lane 0, into the car's lane; `s` is that lane's depth scale. */
export function ownFx(x: number, y: number): { x: number; y: number; s: number } {
  if (!laneView()) return { x, y, s: 1 };
  const s = laneOwnS(S.laneVis);
  return { x: OWN_X + (x - OWN_X) * s, y: laneGroundY(S.laneVis) + (y - laneGroundY(0)) * s, s };
}

/** The own car stands this much higher inside a pocket. */
const POCKET_RISE = 57;

/** The y of the own car's anchor over a ground line, with its wheels on the road. */
export const ownRoadY = (ground: number): number => ground - ANCHOR_HEIGHT - POCKET_RISE * S.dockVis;

/** The same where the car is, in the air too. */
export function ownAnchorY(ground: number): number {
  const jump = laneView() ? PXM * JMP.h : 0;
  return ownRoadY(ground) - jump - jumpHeight(S.dist, S.speed);
}

/** Scales a box in place, the way the own car's drawing is scaled in its lane. */
export function rcOwnBox(box: Box | null, groundY: number, scale: number): Box | null {
  if (!box) return null;
  box[0] = OWN_X + (box[0] - OWN_X) * scale;
  box[1] = groundY + (box[1] - groundY) * scale;
  box[2] = OWN_X + (box[2] - OWN_X) * scale;
  box[3] = groundY + (box[3] - groundY) * scale;
  return box;
}

const depthOf = (entry: CarEntry) => (entry.own ? entry.ln - OWN_DEPTH_LEAD : entry.ln);

/** Drawing order of the car list: far lanes first; with `ownTop` the own car comes last. */
export function rcZCmp(a: CarEntry, b: CarEntry, ownTop: boolean): number {
  const ownLast = (a.own ? 1 : 0) - (b.own ? 1 : 0);
  if (ownTop && ownLast) return ownLast;
  return depthOf(b) - depthOf(a) || ownLast;
}
