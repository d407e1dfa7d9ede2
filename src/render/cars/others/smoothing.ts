/** Opponents report a few times a second; on the screen they glide towards where they are thought to be. */

import { finite, own } from '../../../core/json';
import { clamp } from '../../../core/math';
import { heldAtLine, peerPos, peerVel } from '../../../drive/extrapolation';
import { LNS } from '../../../drive/lanes';
import type { Peer, PeerView } from '../../../drive/racers';
import { PEER_VIS } from '../../../drive/racers';
import { S } from '../../../vehicle/state';

/** Further off than this (m), a car has restarted and is put there at once. */
const TELEPORT = 40;
/** Rates per second at which the speed and the lane follow. */
const SPEED_RATE = 12;
const LANE_RATE = 8;

const catchUpRate = (metresOff: number): number => (metresOff > 6 ? 26 : metresOff > 1.5 ? 16 : 9);

function follow(view: PeerView, distance: number, speed: number, dt: number): void {
  const error = distance - view.d;
  // Written so that a view that is no number starts afresh too.
  if (heldAtLine() || !(Math.abs(error) <= TELEPORT && Number.isFinite(view.v))) {
    view.d = distance;
    view.v = speed;
    return;
  }
  view.v += (speed - view.v) * Math.min(1, SPEED_RATE * dt);
  view.d += view.v * dt + error * Math.min(1, catchUpRate(Math.abs(error)) * dt);
}

/** Moves an opponent's view on to this frame. Null until it has once told where it is. */
export function smoothPeer(uid: string, peer: Peer): PeerView | null {
  const distance = peerPos(peer);
  const speed = peerVel(peer);
  const usable = Number.isFinite(distance) && Number.isFinite(speed);
  const lane = clamp(Math.trunc(finite(peer.l)), 0, LNS.lanes - 1);
  let view = own(PEER_VIS, uid);
  if (!view) {
    if (!usable) return null;
    view = { d: distance, v: speed, t: S.time, l: lane, pj: 0, oilT: 0, scrAcc: 0 };
    PEER_VIS[uid] = view;
  }
  const dt = clamp(S.time - view.t, 0.001, 0.1);
  view.t = S.time;
  // Through a broken packet the car rolls on as it was.
  if (usable) follow(view, distance, speed, dt);
  else view.d += view.v * dt;
  view.l += (lane - view.l) * Math.min(1, LANE_RATE * dt);
  return view;
}
