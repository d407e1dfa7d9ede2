/** Places clusters of traffic ahead of the car. The order of the draws is fixed: seeded races depend on it. */

import { clamp } from '../../core/math';
import { mulberry32 } from '../../core/random';
import { LNS, newTraffic } from '../../drive/lanes';
import { LS } from '../../drive/level';
import { PRUNE_EVERY, pickOne, pruneTraffic, trafficClock, trfPos } from '../../drive/traffic';
import type { TrafficSettings, TrafficSource } from '../../drive/types/traffic';
import { shell } from '../../shell/state';
import { KMH_PER_MS } from '../../vehicle/constants';
import { trfPaint } from '../../vehicle/paints';
import { S } from '../../vehicle/state';
import { tirTrfBelirle } from './lorrySpawn';

/** Clusters appear between these distances ahead, and not in the last stretch before the goal, m. */
const NEAREST = 140;
const FURTHEST = 520;
const CLEAR_FINISH = 120;
/** The cap counts the cars this far ahead, m. */
const CAP_REACH = 700;
const NO_SETTINGS: TrafficSettings = {};

const FAST_CARS = ['honda', 'rx7', 'supra', 'r34'];
export const SLOW_CARS = ['hatch', 'honda'];

type Chance = () => number;

/** The lanes of a cluster's cars, one a call: from a random lane zig-zag across the road. */
export function zigZag(lo: number, hi: number, chance: Chance): () => number {
  let lane = lo + Math.floor(chance() * (hi - lo + 1));
  let dir = chance() < 0.5 ? 1 : -1;
  return () => {
    const current = lane;
    if (lane + dir < lo || lane + dir > hi) dir = -dir;
    lane = clamp(lane + dir, lo, hi);
    return current;
  };
}

function chanceFor({ y2 }: TrafficSource, cluster: number): Chance {
  return y2 === undefined
    ? Math.random
    : mulberry32((Math.imul(y2 + 1, 0x9e37) ^ Math.imul(cluster + 1, 0x85ebca6b)) >>> 0);
}

function roadIsFull(cap: number): boolean {
  const ahead = LNS.trf.filter((entry) => !entry.siren && trfPos(entry) > S.dist && trfPos(entry) < S.dist + CAP_REACH);
  return ahead.length >= (shell.EQN === 0 ? Math.max(3, cap - 3) : cap);
}

function clusterSize({ solo, pair = 0 }: TrafficSettings, chance: Chance): number {
  if (solo) return pair > 0 && chance() < pair ? 2 : 1;
  return LNS.lanes >= 4 && chance() < 0.45 ? 3 : 2;
}

/** A new car's speed in km/h. The fast band runs a little slower than the player, and faster as the level goes on. */
function spawnSpeed(source: TrafficSource, fast: boolean, chance: Chance): number {
  const { v0 = 50, vx = 1, rel } = source.traf ?? NO_SETTINGS;
  const player = S.speed * KMH_PER_MS;
  let kmh: number;
  if (fast) {
    const floor = (v0 + 20 + (35 * LS.trfD) / (source.goalDist ?? 2000)) * 1.2 * vx;
    const wanted = source.y2 === undefined ? player - (35 + 25 * chance()) : floor + 25 * chance();
    kmh = Math.max(floor, Math.min(185, wanted) * vx);
  } else kmh = (v0 * 1.3 + 30 * chance()) * vx;
  if (!rel) return kmh;
  return Math.max(
    kmh,
    fast ? Math.min(235, player * (0.62 + 0.16 * chance())) : Math.min(150, player * (0.42 + 0.13 * chance())),
  );
}

function placeCluster(source: TrafficSource, chance: Chance): void {
  const size = clusterSize(source.traf ?? NO_SETTINGS, chance);
  const nextLane = zigZag(LNS.asp?.lo ?? 0, LNS.asp?.hi ?? LNS.lanes - 1, chance);
  for (let i = 0, position = LS.trfD; i < size; i++, position += 16 + 22 * chance()) {
    const fast = chance() < 0.55;
    const v = spawnSpeed(source, fast, chance) / KMH_PER_MS;
    const model = pickOne(fast ? FAST_CARS : SLOW_CARS, chance());
    const entry = newTraffic(position - v * trafficClock(), nextLane(), v, model, trfPaint(chance()));
    LNS.trf.push(entry);
    tirTrfBelirle(entry, source, chance, fast);
  }
}

export function laneTrafficSpawn(source: TrafficSource): void {
  if (S.time - LS.trfPr > PRUNE_EVERY) {
    LS.trfPr = S.time;
    pruneTraffic();
  }
  const { gap = 180, cap = 0, jam } = source.traf ?? NO_SETTINGS;
  const end = Math.min(S.dist + FURTHEST, (source.goalDist ?? 2000) - CLEAR_FINISH);
  LS.trfD = Math.max(LS.trfD, S.dist + NEAREST);
  while (LS.trfD < end) {
    const chance = chanceFor(source, LS.trfK++);
    const skipped = cap > 0 && roadIsFull(cap);
    if (!skipped) placeCluster(source, chance);
    const density = !skipped && jam && LS.trfD > jam.d && LS.trfD < jam.d + jam.len ? (jam.gapK ?? 0.6) : 1;
    LS.trfD += gap * density * (0.75 + 0.5 * chance());
  }
}
