/** The view of a player whose own race is over: he follows somebody who still drives. */

import { finite, isOneOf, textOf } from '../../core/json';
import { peerPos } from '../../drive/extrapolation';
import { MPR } from '../../drive/netRace';
import { MP, type Peer, RACE_VIEW } from '../../drive/racers';
import { isRival, leadingRival } from '../../drive/standing';
import { SEEN_OUT } from '../../drive/watching';
import { clearDebris } from '../../render/fx/debris/pieces';
import { smkReset } from '../../render/fx/smoke/smoke';
import { particles } from '../../render/fx/state';
import { GEAR_ORDER_7 } from '../../vehicle/gears';
import { S } from '../../vehicle/state';
import { anyMatch } from '../matches';

/** The view keeps this far behind the car that it follows, m. */
const BEHIND = 26;
/** A finisher who says nothing for so long has gone back to the room, s. A line that stalls is heard again sooner. */
const GONE_AFTER = 2;
/** Engine speeds further apart than this are not blended. */
const RPM_JUMP = 2500;

/** Draws a viewpoint, which has moved on at the car's speed, to its place behind it. */
const follow = (from: number, peer: Peer, dt: number): number =>
  from + (peerPos(peer) - BEHIND - from) * Math.min(1, 3 * dt);

/** The car of a finisher who has gone stays where it was last seen. */
const isToBeSeen = (uid: string): boolean =>
  isRival(uid) && (MPR.fins[uid] === undefined || S.time - finite(MP.peers[uid].rxT) < GONE_AFTER);

/** An eliminated player's car is not in the race any more, so that its place can serve as the camera's. */
export function watchLeader(dt: number): void {
  if (!MPR.elim || S.time - MPR.elimT < SEEN_OUT) return;
  const uid = leadingRival(isToBeSeen);
  const leader = uid === null ? null : MP.peers[uid];
  if (!leader || peerPos(leader) <= 0) {
    MPR.watch = null;
    S.speed = 0;
    return;
  }
  MPR.watch = uid;
  // The physics have moved him on already, at the leader's speed.
  S.dist = follow(S.dist, leader, dt);
  S.speed = leader.v;
  const rpm = finite(leader.r);
  S.rpm = Math.abs(rpm - S.rpm) > RPM_JUMP ? rpm : S.rpm + (rpm - S.rpm) * Math.min(1, 10 * dt);
  // It may be one that the own gearbox lacks.
  if (isOneOf(GEAR_ORDER_7, leader.g)) S.gear = leader.g;
  // At the leader's speed a braked car would smoke, scream and overheat.
  S.gas = S.brake = S.nosOn = 0;
  S.clutch = 1;
}

/** Follows the rival after the own finish of a match. */
export function mprSpectateOther(dt: number): void {
  const followed = MPR.on && MPR.fin !== null && anyMatch('followsRival');
  const uid = followed ? MPR.racers.find((racer) => racer !== MP.you) : undefined;
  if (!uid) {
    RACE_VIEW.on = RACE_VIEW.ku;
    return;
  }
  const rival = MP.peers[uid];
  if (!rival) return;
  if (!RACE_VIEW.on) {
    Object.assign(RACE_VIEW, { dist: S.dist, rpm: S.rpm });
    // The own car leaves the picture, and so do its smoke and its flying parts.
    particles.length = 0;
    smkReset();
    clearDebris();
  }
  RACE_VIEW.on = true;
  RACE_VIEW.uid = uid;
  RACE_VIEW.speed = rival.v;
  RACE_VIEW.dist = follow(RACE_VIEW.dist + rival.v * dt, rival, dt);
  RACE_VIEW.rpm = Math.max(0, finite(rival.r));
  RACE_VIEW.gear = textOf(rival.g);
}
