/** What the link itself makes of a room's messages, before the room is told. */

import { monoNow } from '../../core/clock';
import { finite, own, textOf } from '../../core/json';
import { roundTo } from '../../core/math';
import { MPR } from '../../drive/netRace';
import { MP, type Peer } from '../../drive/racers';
import { extraWay } from '../../physics/lanes/peerContact';
import { mp5San } from '../../render/cars/peerFields';
import { S } from '../../vehicle/state';
import type { Heard, Message } from '../matches';
import { FASTEST, mprPacketCurrent } from '../messages/race';
import { measurePeer } from './quality';

const LONGEST_ROAD = 100_000;
const LONGEST_KEY = 24;
const LONGEST_LOOK = 160;

/** Another racer's car. A packet that no car can be behind is dropped. Older games call nitro `n`. */
function takeState(message: Heard<'state'> & { n?: unknown }, from: string): void {
  if (MPR.on && !mprPacketCurrent(message)) return;
  const [d, v, ts] = [message.d, message.v, message.ts].map((value) => finite(value, Number.NaN));
  if (!(Math.abs(d) <= LONGEST_ROAD && Math.abs(v) <= FASTEST) || Number.isNaN(ts)) return;
  const old = own(MP.peers, from);
  const { h, hl, as, br, pl, ne, nz, n } = message;
  const peer: Peer = {
    uid: from,
    d,
    v,
    ts,
    rxT: S.time,
    rxMono: monoNow(),
    l: Math.trunc(finite(message.l)),
    c: textOf(message.c).slice(0, LONGEST_KEY),
    k: textOf(message.k).slice(0, LONGEST_LOOK),
    r: finite(message.r),
    g: textOf(message.g).slice(0, 2),
    s: message.s ? 1 : 0,
    f: message.f ? 1 : 0,
    b: finite(message.b),
    e: message.e ? 1 : 0,
    j: finite(message.j),
    ...(typeof message.a === 'number' && { a: finite(message.a) }),
    ...mp5San({ h, hl, as, br, pl, ne, ...(nz === undefined ? { n } : { nz }) }, old),
  };
  if (old) {
    peer.prev = { d: old.d, v: old.v, ts: old.ts, rxT: old.rxT };
    peer.extra = extraWay(old, peer);
    Object.assign(peer, { rtt: old.rtt, off: old.off, rttAt: old.rttAt });
  }
  MP.peers[from] = peer;
  if (MPR.on && message.u === 1) MPR.oppFoul = true;
}

function answerPing({ a, m }: Heard<'png'>, to: string): void {
  if (typeof a === 'number' && typeof m === 'number') MP.send({ t: 'pog', a, m, b: roundTo(S.time, 3), to });
}

/** Deals with cars and pings; true when the room needn't hear of the message. */
export function takeFromOthers(message: Message): boolean {
  const from = textOf(message.uid);
  if (!from || from === MP.you) return false;
  switch (message.t) {
    case 'state':
      takeState(message, from);
      return true;
    case 'png':
      answerPing(message, from);
      return true;
    case 'pog': {
      const peer = own(MP.peers, from);
      if (peer && message.to === MP.you) measurePeer(peer, message);
      return true;
    }
    case 'leave':
      delete MP.peers[from];
      return false;
    default:
      return false;
  }
}
