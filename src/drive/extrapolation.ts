/** Where another racer is now, carried on from its last two packets. */
import { clamp } from '../core/math';
import { S } from '../vehicle/state';
import { MPR } from './netRace';
import type { Peer } from './racers';

/** The delay assumed while the sender's clock is unknown, s. */
export const MP_LAG = 0.11;
/** A stalled link must not throw a car far ahead: the most delay (s) and acceleration (m/s²) allowed for. */
const LONGEST_DELAY = 0.5;
const HARDEST_ACCELERATION = 12;

/** For so long the cars have really moved. A rolling start holds them at the line until green, for all their speed. */
const movingFor = (): number =>
  MPR.on && MPR.mode === 'roll' ? Math.max(0, S.time - MPR.t0 - MPR.goT) : Number.POSITIVE_INFINITY;

export const heldAtLine = (): boolean => movingFor() === 0;

/** How long ago the last packet was sent, s. */
const ageOf = ({ ts, off, rxT = S.time }: Peer): number =>
  ts !== undefined && off !== undefined ? S.time - (ts - off) : S.time - rxT + MP_LAG;

const delayOf = (peer: Peer): number => clamp(ageOf(peer), 0, Math.min(LONGEST_DELAY, movingFor()));

/** Whether a peer has been silent for so long that its car stands still here, wherever it may really be. */
export const isOutOfSight = (peer: Peer): boolean => ageOf(peer) > LONGEST_DELAY;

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
