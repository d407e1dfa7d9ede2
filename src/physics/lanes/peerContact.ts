/** Contact with the other racers of a networked race. Each device judges what happens to its own car. */

import { thunk } from '../../audio/sfx/chimes';
import { roundTo } from '../../core/math';
import { isOutOfSight, peerPos } from '../../drive/extrapolation';
import { ELIM, LONG_AGO } from '../../drive/lanes';
import { MPL, MPR } from '../../drive/netRace';
import { mpName } from '../../drive/racerName';
import type { Peer } from '../../drive/racers';
import { MP } from '../../drive/racers';
import { isRival } from '../../drive/standing';
import { TONE } from '../../drive/tone';
import { inLaneVis } from '../../drive/traffic';
import { _L } from '../../i18n/text';
import { spdN } from '../../i18n/units';
import { impactFx } from '../../render/fx/debris/impact';
import { blackPuff } from '../../render/fx/exhaust/misfire';
import { KMH_PER_MS } from '../../vehicle/constants';
import { showMsg } from '../../vehicle/message';
import { shakeAtLeast } from '../../vehicle/motion';
import { S } from '../../vehicle/state';

const MERGE_SPEED = ELIM.MERGE_KMH / KMH_PER_MS;
/** A closing speed above this is a crash into the car ahead; below it a push, m/s. */
const REAR_END = 6;
/** Share of the difference in speed that a pushed car gains. */
export const PUSH_GAIN = 0.6;
/** Clocks are sent to the millisecond, s. */
const CLOCK_STEP = 0.001;
/** An altered game says that it stands in the way, and drives on. Who has come so much too far holds nobody up, m. */
const MOST_EXTRA = 1;

/** How fast a rival drives off. One who says that he reverses throws nobody back. */
const speedOf = ({ v }: Peer): number => Math.max(0, v);

/** How many metres a rival has come, with his next packet, beyond what his speeds account for. */
export function extraWay(last: Peer, { d, v, ts = 0 }: Peer): number {
  const accounted = Math.max(0, v, last.v) * (ts - (last.ts ?? 0) + CLOCK_STEP);
  return Math.max(0, (last.extra ?? 0) + d - last.d - accounted);
}

const isBot = (uid: string): boolean => uid.startsWith('bot');

export const peerLane = (peer: Peer): number => Math.trunc(peer.l ?? 0);

/** Passes a contact on to a bot of the room, which no other device drives. `v` is the player's speed before it. */
export function mpBotHit(uid: string, kind: 'merge' | 'push' | 'rear', v?: number): void {
  const bot = MPL.bots.find((candidate) => candidate.uid === uid);
  if (!bot) return;
  if (kind === 'push') bot.v += PUSH_GAIN * Math.max(0, (v ?? 0) - bot.v);
  else {
    bot.v = Math.min(bot.v, kind === 'merge' ? MERGE_SPEED : 0.85 * (v ?? bot.v));
    bot.flash = kind === 'merge' ? 1.5 : 0.8;
  }
}

function merge(uid: string): void {
  S.speed = Math.min(S.speed, MERGE_SPEED);
  S.flashT = 1.5;
  shakeAtLeast(1.2);
  impactFx(1);
  thunk();
  blackPuff(4);
  showMsg(
    `${_L('ÇARPIŞMA! ')}${mpName(uid)}${_L(' ile aynı şerit — ')}${spdN(ELIM.MERGE_KMH)}${_L(' km/h!')}`,
    TONE.danger,
    2.2,
  );
  mpBotHit(uid, 'merge');
}

function rearEnd(uid: string, peer: Peer): void {
  const before = S.speed;
  S.speed = 0.85 * speedOf(peer);
  S.flashT = 0.8;
  shakeAtLeast(0.8);
  impactFx(0.5);
  thunk();
  showMsg(mpName(uid) + _L("'e arkadan çarptın — yavaşladın!"), TONE.warn, 1.8);
  MP.send({ t: 'bump', to: uid, v: roundTo(before, 2) });
  mpBotHit(uid, 'push', before);
}

function pushedByBot(uid: string, peer: Peer): void {
  const before = S.speed;
  S.speed += PUSH_GAIN * (peer.v - before);
  shakeAtLeast(0.5);
  showMsg(mpName(uid) + _L(' arkadan çarptı — İTİLDİN! 🚀'), TONE.success, 1.6);
  mpBotHit(uid, 'rear', before);
}

function touch(uid: string, peer: Peer, ahead: number): void {
  const closing = S.speed - speedOf(peer);
  MPR.pvpT[uid] = S.time;
  if (Math.abs(ahead) < 0.8 * ELIM.CARLEN) {
    // It wears the engine, and nobody else can tell whether the rival was there: so once a race.
    if (!MPR.merged[uid]) merge(uid);
    MPR.merged[uid] = !isBot(uid);
  } else if (ahead > 0 && closing > 0) {
    if (!isBot(uid)) MPR.heldT = S.time;
    if (closing > REAR_END) rearEnd(uid, peer);
    else {
      S.speed = speedOf(peer) * (ahead < ELIM.CARLEN ? 0.97 : 1);
      // While the bumpers touch, look again after a tenth of a second.
      MPR.pvpT[uid] = S.time - 0.9;
    }
  } else if (ahead < 0 && closing < -0.5 && isBot(uid)) pushedByBot(uid, peer);
}

/** One frame of the contacts with other players' cars. */
export function mpPvpTick(): void {
  if (S.flashT > 0) return;
  for (const uid in MP.peers) {
    const peer = MP.peers[uid];
    if (!isRival(uid) || peer.f || !inLaneVis(peerLane(peer)) || isOutOfSight(peer)) continue;
    if ((peer.extra ?? 0) > MOST_EXTRA) continue;
    const ahead = peerPos(peer) - S.dist;
    if (Math.abs(ahead) <= 1.5 * ELIM.CARLEN && S.time - (MPR.pvpT[uid] ?? LONG_AGO) >= 1) touch(uid, peer, ahead);
  }
}
