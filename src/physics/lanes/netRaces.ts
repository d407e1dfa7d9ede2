/** The lane road in networked races. Every client builds the street race's traffic from the same seed. */

import { mulberry32 } from '../../core/random';
import { LNS, LONG_AGO, newTraffic, SOKAKMP } from '../../drive/lanes';
import { MPR } from '../../drive/netRace';
import { PRUNE_EVERY, pickOne, placeTraffic, pruneTraffic, trfPos } from '../../drive/traffic';
import type { Jam } from '../../drive/types/traffic';
import { KMH_PER_MS } from '../../vehicle/constants';
import { trfPaint } from '../../vehicle/paints';
import { S } from '../../vehicle/state';
import { laneTick } from './laneChange';
import { mpPvpTick } from './peerContact';
import { SLOW_CARS, zigZag } from './spawn';
import { jamWarnTick, trafficTick } from './traffic';

/** The pace for which the street is laid out, m/s, and the share of it that no traffic exceeds. */
const SOKAK_VN = 36;
const SOKAK_VMAX_R = 0.73;
const FAST_CARS = ['honda', 'rx7', 'supra'];

/** Street races have no standing queues (açık: on). */
export const JAM_ACIK: boolean = false;

function buildQueues(end: number, chance: () => number): void {
  for (let d = SOKAKMP.JAM_GAP; d < end; d += SOKAKMP.JAM_GAP) {
    const free = Math.floor(chance() * LNS.lanes);
    const tail = Array.from({ length: LNS.lanes }, () => d - (SOKAKMP.JAM_DEEP - 1) * SOKAKMP.JAM_STEP);
    for (let lane = 0; lane < LNS.lanes; lane++) {
      for (let place = 0; lane !== free && place < SOKAKMP.JAM_DEEP; place++) {
        const waiting = newTraffic(
          d - place * SOKAKMP.JAM_STEP,
          lane,
          0,
          pickOne(SLOW_CARS, chance()),
          trfPaint(chance()),
        );
        waiting.q = 1;
        LNS.trf.push(waiting);
      }
    }
    LNS.jams.push({ d, free, tail, warnT: LONG_AGO });
  }
}

function buildCluster(start: number, chance: () => number): void {
  const size = 2 + Math.floor(2 * chance());
  const nextLane = zigZag(0, LNS.lanes - 1, chance);
  for (let i = 0, position = start; i < size; i++, position += 15 + 20 * chance()) {
    const fast = chance() < 0.5;
    const v = Math.min(SOKAK_VN * SOKAK_VMAX_R, (fast ? 78 + 17 * chance() : 42 + 30 * chance()) / KMH_PER_MS);
    // It reaches its place just when a car at the street's pace does.
    const d0 = Math.max(0, position * (1 - v / SOKAK_VN));
    LNS.trf.push(newTraffic(d0, nextLane(), v, pickOne(fast ? FAST_CARS : SLOW_CARS, chance()), trfPaint(chance())));
  }
}

export function sokakBuild(seed: number): void {
  const chance = mulberry32(seed | 0);
  const end = MPR.dist - 150;
  if (JAM_ACIK) buildQueues(end, mulberry32(seed ^ 0x5bf03635));
  for (let d = 240 + 90 * chance(); d < end; d += SOKAKMP.GAP * (0.72 + 0.6 * chance())) buildCluster(d, chance);
}

/** A frame of a drag or roll race with traffic or lanes. */
export function dragLaneTick(dt: number): void {
  laneTick(dt);
  if (MPR.green && MPR.fin === null) {
    trafficTick(dt);
    mpPvpTick();
  }
  if (S.time - LNS.prune <= PRUNE_EVERY) return;
  LNS.prune = S.time;
  pruneTraffic();
  LNS.jams = LNS.jams.filter((jam) => jam.d > S.dist - 60);
  LNS.jamA = -1;
}

/** Moving cars that reach a queue in a closed lane stop at its tail. */
function joinQueue(jam: Jam): void {
  for (const entry of LNS.trf) {
    const past = trfPos(entry) - jam.d;
    if (entry.q || entry.v <= 0 || entry.lane === jam.free || past < -45 || past > 5) continue;
    jam.tail[entry.lane] = (jam.tail[entry.lane] ?? jam.d) - SOKAKMP.JAM_STEP;
    placeTraffic(entry, jam.tail[entry.lane], 0);
    entry.q = 1;
  }
}

/** A frame of a street race. */
export function sokakTick(dt: number): void {
  dragLaneTick(dt);
  for (const jam of LNS.jams) joinQueue(jam);
  if (MPR.green) jamWarnTick();
}
