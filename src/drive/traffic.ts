/** The lane road, and where its traffic stands. An entry moves by a rule, so it costs nothing until its speed changes. */

import { S } from '../vehicle/state';
import { LNS } from './lanes';
import { LS } from './level';
import { ML } from './loading';
import type { Traffic } from './types/traffic';

/** Traffic this far behind the car is removed, m; and how often, s. */
const PRUNE_BEHIND = 90;
export const PRUNE_EVERY = 2;

/** The traffic's game time. Behind a single player's loading screen it stands, as the car does. */
const timeNow = (): number => (ML.on && ML.mode === 'sp' ? ML.ts0 : S.time);

/** Seconds for which the traffic has been moving. */
export const trafficClock = (): number => Math.max(0, timeNow() - LNS.t0);

/** Where an entry's rear end is now, m. */
export const trfPos = (entry: Pick<Traffic, 'd0' | 'v'>): number => entry.d0 + entry.v * trafficClock();

/** Lets an entry be at `position` now and drive on at `v`. */
export function placeTraffic(entry: Traffic, position: number, v: number): void {
  entry.v = v;
  entry.d0 = position - v * trafficClock();
}

/** Puts a mission's car back among the traffic, which prunes what is far behind. */
export function keepInTraffic(car: Traffic): void {
  if (!LNS.trf.includes(car)) LNS.trf.push(car);
}

/** Lets a mission's car be at `position` now and drive on at `v`, and puts it back if it has been pruned. */
export function placeOnRoad(car: Traffic, position: number, v: number): void {
  placeTraffic(car, position, v);
  keepInTraffic(car);
}

/** Whether a lane is the one in which the own car is seen. */
export const inLaneVis = (lane: number): boolean => Math.abs(lane - S.laneVis) < 0.55;

export const onRoad = (lane: number): boolean => lane >= 0 && lane < LNS.lanes;

/** How far ahead the first traffic appears: just out of sight. */
export const firstClusterGap = (): number => 170 + Math.random() * 60;

/** The choice that a draw from 0 to 1 falls on. */
export const pickOne = <T>(choices: readonly T[], draw: number): T => choices[Math.floor(draw * choices.length)];

function clearTraffic(): void {
  LNS.trf = [];
  LNS.trfA = -1;
  LNS.jams = [];
  LNS.jamA = -1;
}

/** Removes the traffic left behind; cars with a siren stay in the chase however far back they are. */
export function pruneTraffic(): void {
  LNS.trf = LNS.trf.filter((entry) => entry.siren || trfPos(entry) > S.dist - PRUNE_BEHIND);
  LNS.trfA = -1;
}

/** An empty road of so many lanes, whose traffic moves from now on. */
export function openLanes(lanes: number): void {
  clearTraffic();
  LNS.on = true;
  LNS.btns = true;
  LNS.lanes = lanes;
  LNS.t0 = timeNow();
}

export function closeLanes(): void {
  clearTraffic();
  LNS.on = false;
  LNS.btns = false;
  LNS.prune = 0;
  LNS.asp = null;
}

/** Empties the road and lets new traffic begin out of sight. */
export function restartTraffic(): void {
  clearTraffic();
  LS.trfD = S.dist + firstClusterGap();
}
