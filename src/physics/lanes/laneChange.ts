/** Changing lanes: taps queue during the cool-down, and a blocked tap waits a moment for the lane to clear. */

import { laneBlockBeep } from '../../audio/sfx/chimes';
import { vib } from '../../audio/sfx/haptics';
import { laneSwish } from '../../audio/sfx/laneSwish';
import type { Point } from '../../core/geometry';
import { guard } from '../../core/guard';
import { clamp } from '../../core/math';
import { peerPos } from '../../drive/extrapolation';
import { laneBtnHit } from '../../drive/laneButtons';
import { CAR_LENGTH, LNS } from '../../drive/lanes';
import { career, levelOver } from '../../drive/level';
import { modeFactor, modeHas, ofMode } from '../../drive/mode';
import { MPR } from '../../drive/netRace';
import { mpName } from '../../drive/racerName';
import { MP } from '../../drive/racers';
import { isRival } from '../../drive/standing';
import { TONE } from '../../drive/tone';
import { onRoad, trfPos } from '../../drive/traffic';
import { _L } from '../../i18n/text';
import { showMsg } from '../../vehicle/message';
import { S } from '../../vehicle/state';
import { peerLane } from './peerContact';

/** The room that a lane change needs, m, plus this many seconds of the closing speed. */
export const LANE_GAP_M = 5.5;
const CLOSING_T = 0.4;
const COOLDOWN = 0.14;
/** How long queued taps, and a blocked one, stay valid, s. */
const QUEUE_T = 0.4;
const PENDING_T = 0.7;
const MOST_QUEUED = 3;

/** The room needed to a car `ahead` metres in front (negative: behind) that drives at `v`. */
function margin(ahead: number, v: number): number {
  return LANE_GAP_M + CLOSING_T * Math.max(0, ahead >= 0 ? S.speed - v : v - S.speed);
}

/** Whether traffic beside the car fills (dolu: full) a lane. */
export function spLaneDolu(lane: number): boolean {
  for (const entry of LNS.trf) {
    if (entry.noHit || entry.cop || entry.siren || Math.round(entry.lane) !== lane) continue;
    const ahead = trfPos(entry) - S.dist;
    const overhang = entry.tir && ahead < 0 ? entry.len - CAR_LENGTH : 0;
    if (Math.abs(ahead) < margin(ahead, entry.v) + overhang) return true;
  }
  return false;
}

function mayChangeLanes(): boolean {
  if (MPR.on) return MPR.laneOk && MPR.green && MPR.fin === null && !MPR.elim;
  return !(career.LEVEL && levelOver());
}

function queueTap(dir: number): void {
  S.laneQ = Math.sign(S.laneQ) === dir ? clamp(S.laneQ + dir, -MOST_QUEUED, MOST_QUEUED) : dir;
  S.laneQT = S.time + QUEUE_T;
}

function refusedByPeer(lane: number): boolean {
  for (const [uid, peer] of Object.entries(MP.peers)) {
    if (!isRival(uid) || peerLane(peer) !== lane) continue;
    const ahead = peerPos(peer) - S.dist;
    if (Math.abs(ahead) >= margin(ahead, peer.v)) continue;
    S.laneCd = 0.4;
    laneBlockBeep();
    showMsg(_L('⚠ YAN ŞERİT DOLU — ') + mpName(uid), TONE.warn, 1.1);
    return true;
  }
  return false;
}

function refusedByTraffic(lane: number, dir: number): boolean {
  if (modeHas('ramming') || !spLaneDolu(lane)) return false;
  S.laneQ = 0;
  S.laneBlkD = dir;
  if (S.laneP === dir && S.time <= S.lanePT) return true;
  S.laneP = dir;
  S.lanePT = S.laneBlkT = S.time + PENDING_T;
  laneBlockBeep();
  vib(40);
  showMsg(_L('⚠ YAN ŞERİT DOLU'), TONE.warn, 1.1);
  return true;
}

/** Asks for a lane change: +1 away from the viewer (▲), -1 towards (▼). The drive's mode may take it for itself. */
function mpLaneChange(dir: number): void {
  if (!LNS.on || !LNS.btns) return;
  if (S.laneP !== dir) S.laneP = 0;
  if (ofMode('takesLaneChange')?.(dir)) return;
  if (modeHas('steeringLocked')) {
    S.laneQ = 0;
    return;
  }
  if (S.laneCd > 0) {
    queueTap(dir);
    return;
  }
  const lane = S.lane + dir;
  if (!mayChangeLanes() || !onRoad(lane)) return;
  if (MPR.on ? refusedByPeer(lane) : refusedByTraffic(lane, dir)) return;
  ofMode('enteringLane')?.(lane);

  S.lane = lane;
  S.laneCd = COOLDOWN;
  S.laneP = 0;
  S.laneBlkT = 0;
  guard(laneSwish);
}

export { mpLaneChange as changeLane };

/** True when the touch was on a lane button. */
export function laneButtonTap(at: Point): boolean {
  const dir = laneBtnHit(at);
  if (dir) mpLaneChange(dir);
  return dir !== 0;
}

function serveQueue(): void {
  const dir = Math.sign(S.laneQ);
  if (S.time > S.laneQT) {
    S.laneQ = 0;
    return;
  }
  S.laneQ -= dir;
  S.laneQT = S.time + QUEUE_T;
  mpLaneChange(dir);
}

function servePending(): void {
  const lapsed = S.time > S.lanePT || S.time <= S.lanePT - 1;
  if (S.laneQ || lapsed || MPR.on || modeHas('ramming')) {
    S.laneP = 0;
    if (!S.laneQ) S.laneBlkT = 0;
  } else if (S.laneCd <= 0) {
    const lane = S.lane + S.laneP;
    if (!onRoad(lane)) S.laneP = 0;
    else if (!spLaneDolu(lane)) mpLaneChange(S.laneP);
  }
}

export function laneTick(dt: number): void {
  S.flashT = Math.max(0, S.flashT - dt);
  S.laneCd = Math.max(0, S.laneCd - dt);
  S.laneVis += (S.lane - S.laneVis) * Math.min(1, dt * 16 * modeFactor('agility'));
  if (S.laneQ && S.laneCd <= 0) serveQueue();
  if (S.laneP) servePending();
}
