/** Where another racer is now, carried on from its last two packets. */
import { clamp } from '../core/math';
import { S } from '../vehicle/state';
import type { Peer } from './racers';

/** The delay assumed while the sender's clock is unknown, s. */
export const MP_LAG = 0.11;
/** A stalled link must not throw a car far ahead: the most delay (s) and acceleration (m/s²) allowed for. */
const LONGEST_DELAY = 0.5;
const HARDEST_ACCELERATION = 12;

function delayOf({ ts, off, rxT = S.time }: Peer): number {
  const age = ts !== undefined && off !== undefined ? S.time - (ts - off) : S.time - rxT + MP_LAG;
  return clamp(age, 0, LONGEST_DELAY);
}

function accelerationOf({ v, ts, prev }: Peer): number | null {
  if (ts === undefined || prev?.ts === undefined || !(ts - prev.ts > 0.01)) return null;
  return clamp(((v || 0) - (prev.v || 0)) / (ts - prev.ts), -HARDEST_ACCELERATION, HARDEST_ACCELERATION);
}

/** Where a peer is now, allowing for the delay of its last packet. */
export function peerPos(peer: Peer): number {
  const delay = delayOf(peer);
  return peer.d + (peer.v || 0) * delay + 0.5 * (accelerationOf(peer) ?? 0) * delay * delay;
}

/** An opponent's speed just now, carried on from its last packets; m/s. */
export function peerVel(peer: Peer): number {
  const speed = peer.v || 0;
  const acceleration = accelerationOf(peer);
  return acceleration === null ? speed : Math.max(0, speed + acceleration * delayOf(peer));
}
