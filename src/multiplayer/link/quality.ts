/** How good the link to the room's server and to the other racers is, and what happens when it is lost. */

import { monoNow, wallNow } from '../../core/clock';
import { finite } from '../../core/json';
import { lerp, roundTo } from '../../core/math';
import { MPR } from '../../drive/netRace';
import { GHOST, MP, type Peer } from '../../drive/racers';
import { S } from '../../vehicle/state';
import type { Heard } from '../matches';
import { MPN } from '../state';

const PING_EVERY_MS = 2000;
const MOST_PINGS = 8;
const LONGEST_PING_MS = 15_000;
/** An answer of another racer may take so long, s. */
const LONGEST_DELAY = 10;
/** An answer that takes so many times as long as usual tells nothing, until a line has been slower for so long, ms. */
const STALLED = 1.5;
const USUAL_FOR_MS = 15_000;
/** The longest that a game's clock moves at once, s. */
const ONE_FRAME = 0.05;
/** Silence of the server after which the link counts as bad and as lost, and of a racer after which it is bad, ms. */
const SILENCE_MS = { bad: 3500, lost: 10_000, racer: 1200 };
/** In a frame that takes longer than this, an answer may come that the game has yet to read, ms. */
const DEAF_MS = 500;
/** After a stall this long the server has dropped the game from the race, or is about to, ms. */
const DROPPED_MS = 14_000;
const SLOW_MS = 500;
const UNSTEADY_MS = 180;
/** A link must be bad, or good again, for so long before the player is told, ms. */
const SETTLE_MS = { bad: 600, good: 2000 };
/** Share of a new measurement in the smoothed value. */
const NEW_SHARE = 0.3;

const smooth = (old: number | null | undefined, latest: number): number =>
  old == null ? latest : lerp(old, latest, NEW_SHARE);

/** A race against others over the network. */
export const racingOnline = (): boolean => MPR.on && !GHOST.on;

/** Forgets what was measured. `server`: it answers pings. */
export function mpNetReset(server: boolean): void {
  const never = Number.NEGATIVE_INFINITY;
  Object.assign(MPN, { server, lastPing: never, lastAck: monoNow(), lastLook: wallNow() });
  Object.assign(MPN, { ms: null, jitter: 0, lastMs: null });
  Object.assign(MPN, { badSince: null, goodSince: null, warn: false, lost: false });
  MPN.pings.clear();
}

/** The server has answered a ping. */
export function mpNetPong({ ns }: Heard<'netpong'>): void {
  const sentAt = MPN.pings.get(finite(ns, -1));
  if (!MPN.server || sentAt === undefined) return;
  MPN.pings.delete(finite(ns));
  const now = monoNow();
  const ms = now - sentAt;
  if (ms > LONGEST_PING_MS) return;
  MPN.lastAck = now;
  if (MPN.lastMs !== null) MPN.jitter = smooth(MPN.jitter, Math.abs(ms - MPN.lastMs));
  MPN.lastMs = ms;
  MPN.ms = smooth(MPN.ms, ms);
}

/** Another racer has answered a ping: how far away he is, and how his game's clock differs from this one. */
export function measurePeer(peer: Peer, { a, b, m }: Heard<'pog'>): void {
  const sentAt = finite(a, Number.NaN);
  const theirs = finite(b, Number.NaN);
  if (Number.isNaN(sentAt + theirs)) return;
  const gameDelay = Math.max(0, S.time - sentAt);
  // The game's clock stands still between frames; the monotonic one doesn't.
  const delay = typeof m === 'number' ? (monoNow() - m) / 1000 : gameDelay;
  if (!(delay >= 0 && delay <= LONGEST_DELAY)) return;
  const now = monoNow();
  const { rtt = delay, off } = now - (peer.rttAt ?? 0) < USUAL_FOR_MS ? peer : {};
  // After a stall nobody knows which way took so long, and half a second of doubt would throw a fast car by 30 m.
  if (delay > STALLED * rtt) return;
  const measured = theirs - (sentAt + gameDelay / 2);
  // No line explains a difference beyond the delay: the other's game has stood still, and its clock with it.
  const stoodStill = off !== undefined && Math.abs(measured - off) > delay + ONE_FRAME;
  peer.rtt = smooth(rtt, delay);
  peer.off = stoodStill ? measured : smooth(off, measured);
  peer.rttAt = now;
}

/** Whoever has finished or is out drives no more. The server has nothing to drop him from. */
const onlyWatches = (): boolean => MPR.elim > 0 || MPR.fin !== null;

const serverSilent = (now: number, ms: number): boolean => MPN.server && now - MPN.lastAck > ms;

function racerSilent(now: number): boolean {
  if (!MPR.green || onlyWatches()) return false;
  for (const uid in MP.peers) {
    const { rxMono } = MP.peers[uid];
    const driving = MPR.fins[uid] === undefined && !MPR.elims[uid];
    if (driving && rxMono !== undefined && now - rxMono > SILENCE_MS.racer) return true;
  }
  return false;
}

/** Whether to warn of a weak link. */
function mpNetQuality(now: number): boolean {
  const slow = MPN.server && ((MPN.ms ?? 0) > SLOW_MS || MPN.jitter > UNSTEADY_MS);
  if (slow || serverSilent(now, SILENCE_MS.bad) || racerSilent(now)) {
    MPN.goodSince = null;
    MPN.badSince ??= now;
    if (now - MPN.badSince >= SETTLE_MS.bad) MPN.warn = true;
  } else {
    MPN.badSince = null;
    MPN.goodSince ??= now;
    if (now - MPN.goodSince >= SETTLE_MS.good) MPN.warn = false;
  }
  return MPN.warn;
}

/** A game that has stood still has heard nobody: that is not the server's silence, unless it goes on. */
function forgiveStall(now: number): void {
  // By the calendar, since a phone's sleep stops the monotonic clock.
  const stall = wallNow() - MPN.lastLook;
  MPN.lastLook = wallNow();
  const isDropped = stall >= DROPPED_MS && !onlyWatches();
  const forgiven = Math.max(0, stall - DEAF_MS);
  MPN.lastAck = isDropped ? Number.NEGATIVE_INFINITY : Math.min(now, MPN.lastAck + forgiven);
}

function ping(now: number): void {
  MPN.lastPing = now;
  MPN.pings.set(++MPN.seq, now);
  for (const oldest of MPN.pings.keys()) {
    if (MPN.pings.size <= MOST_PINGS) break;
    MPN.pings.delete(oldest);
  }
  MP.send({ t: 'png', ns: MPN.seq, m: now, a: roundTo(S.time, 3) });
}

/** A frame of an online race; false once the link must be given up. */
export function mpNetTick(): boolean {
  if (!racingOnline()) return true;
  const now = monoNow();
  forgiveStall(now);
  if (navigator.onLine === false || serverSilent(now, SILENCE_MS.lost)) return false;
  if (now - MPN.lastPing >= PING_EVERY_MS) ping(now);
  mpNetQuality(now);
  return true;
}
