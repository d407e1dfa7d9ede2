import { monoNow } from '../../core/clock';
import { guard } from '../../core/guard';
import { finite } from '../../core/json';
import { clamp, clamp01 } from '../../core/math';
import { MPR } from '../../drive/netRace';
import { froCtxOk } from '../../drive/plainDrive';
import { FRO, MP, PEER_VIS } from '../../drive/racers';
import { AIRK_HORN_IDS, type HornId } from '../../garage/horns';
import type { HornVoice } from '../../garage/state';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { chain, gain, release } from '../nodes';
import { audio } from '../state';
import { airkHornKill, airkHornOut, airkHornSound, hasEnded, mayHonk, WATCHDOG_MS } from './voice';

/** A peer's horn has this gain up to `MP5_HORN_FULL` metres, and is silent from `MP5_HORN_MAX` on. */
export const MP5_HORN_NEAR = 0.7;
/** Another player's horn is heard in full up to so many metres. */
export const MP5_HORN_FULL = 15;
/** Another player's horn is not heard from so many metres on. */
export const MP5_HORN_MAX = 120;
/** Seconds of game time for which a packet's horn counts. */
const MP5_HORN_STALE = 0.5;
/** One peer's horn starts at most this often: ms apart, times a second, and ms after a failed start. */
const MP5_HORN_RESTART = 250;
const MP5_HORN_PER_SN = 3;
const MP5_HORN_FAIL_MS = 1000;
/** A horn that no frame has wanted for this long stops by itself, ms. */
const UNWANTED_MS = 350;
const FORGET_RATE_MS = 5000;

/** What is read of a peer's last packet: its horn, the game time of its arrival, and a distance that is unchecked. */
interface HonkingPeer {
  h?: number;
  rxT?: number;
  d?: unknown;
}

interface PeerHorn {
  id: HornId;
  h: HornVoice;
  dyn: GainNode;
  pan: StereoPannerNode | null;
  /** Monotonic ms of the last frame that wanted it, and of its start. */
  seen: number;
  t0: number;
  /** A melody that has ended; it stays silent until the peer lets go. */
  done: boolean;
  iv: ReturnType<typeof setInterval>;
}

/** The horns sounding, by peer. */
export const MP5H = new Map<string, PeerHorn>();
/** Each peer's recent starts. They outlive the horn, or quick toggling would get round the limit. */
export const MP5RL = new Map<string, { last: number; ts: number[]; failUntil: number }>();

/** How loud another player's horn is at a distance, 0..1. */
export function mp5HornGain(metres: number): number {
  const nearness = clamp01(1 - (Math.abs(metres) - MP5_HORN_FULL) / (MP5_HORN_MAX - MP5_HORN_FULL));
  return Number.isFinite(metres) ? MP5_HORN_NEAR * nearness ** 2 : 0;
}

/** A peer ahead is heard to the right. */
export const mp5HornPan = (metres: number): number => clamp(metres / 80, -0.7, 0.7);

/** Whether another player's horn may sound again yet. */
export function mp5HornCan(peer: string, now: number): boolean {
  const rate = MP5RL.get(peer);
  if (!rate) return true;
  if (now < rate.failUntil || now - rate.last < MP5_HORN_RESTART) return false;
  while (now - rate.ts[0] > 1000) rate.ts.shift();
  return rate.ts.length < MP5_HORN_PER_SN;
}

/** Notes that another player's horn has sounded, or has failed to. */
export function mp5HornMark(peer: string, now: number, failed: boolean): void {
  const rate = MP5RL.get(peer) ?? { last: -1e9, ts: [], failUntil: 0 };
  MP5RL.set(peer, rate);
  if (failed) rate.failUntil = now + MP5_HORN_FAIL_MS;
  else {
    rate.last = now;
    rate.ts.push(now);
  }
}

/** Ends another player's horn. */
export function mp5HornStop(peer: string): void {
  const horn = MP5H.get(peer);
  if (!horn) return;
  MP5H.delete(peer);
  clearInterval(horn.iv);
  if (!horn.done) airkHornKill(horn.h);
  if (horn.pan) setTimeout(release, 200, horn.pan);
}

function startPeerHorn(peer: string, id: HornId, metres: number, bus: GainNode, now: number): PeerHorn {
  const ac = bus.context;
  const dyn = gain(ac, mp5HornGain(metres));
  const pan = ac.createStereoPanner?.() ?? null;
  if (pan) pan.pan.value = mp5HornPan(metres);
  // Nothing is linked to the bus before the voice stands, so a failure leaves nothing behind.
  const h = airkHornSound(id, false, dyn);
  h.dyn = dyn;
  if (pan) chain(dyn, pan, bus);
  else chain(dyn, bus);
  const iv = setInterval(() => {
    if (monoNow() - horn.seen > UNWANTED_MS) mp5HornStop(peer);
  }, WATCHDOG_MS);
  const horn: PeerHorn = { id, h, dyn, pan, seen: now, t0: now, done: false, iv };
  MP5H.set(peer, horn);
  return horn;
}

function followPeer(peer: string, packet: HonkingPeer, bus: GainNode, now: number): void {
  const metres = finite(PEER_VIS[peer]?.d ?? packet.d, Number.POSITIVE_INFINITY) - S.dist;
  const level = mp5HornGain(metres);
  const id = AIRK_HORN_IDS[(packet.h ?? 0) - 1];
  if (level === 0 || !id) {
    mp5HornStop(peer);
    return;
  }
  let horn = MP5H.get(peer);
  if (horn?.id !== id && mp5HornCan(peer, now)) {
    mp5HornStop(peer);
    horn = guard(startPeerHorn, peer, id, metres, bus, now);
    mp5HornMark(peer, now, !horn);
  }
  if (!horn) return;
  horn.seen = now;
  if (horn.id !== id || horn.done) return;
  if (hasEnded(horn.h, 0.05)) {
    airkHornKill(horn.h);
    horn.done = true;
    return;
  }
  horn.dyn.gain.setTargetAtTime(level, bus.context.currentTime, 0.08);
  horn.pan?.pan.setTargetAtTime(mp5HornPan(metres), bus.context.currentTime, 0.08);
}

function isHonking(packet: HonkingPeer | undefined): boolean {
  if (!packet?.h || packet.rxT === undefined) return false;
  const age = S.time - packet.rxT;
  return age <= MP5_HORN_STALE && age >= -0.05;
}

/** The free ride's channel or the room's, whichever is in use. */
function channel(): { peers: Record<string, HonkingPeer | undefined>; you: string | null } | null {
  if (FRO.on && froCtxOk()) return FRO;
  return MPR.on && MP.active ? MP : null;
}

/** Every race frame: starts, follows and stops the other players' horns. No peer can make it throw. */
export function mp5HornTick(): void {
  const heard = audio.AC && shell.SCREEN === 'game' && mayHonk() ? channel() : null;
  if (!heard && MP5H.size + MP5RL.size === 0) return;
  const now = monoNow();
  for (const peer of MP5H.keys()) {
    if (!heard || peer === heard.you || !isHonking(heard.peers[peer])) mp5HornStop(peer);
  }
  for (const [peer, rate] of MP5RL) {
    if (!MP5H.has(peer) && now - rate.last > FORGET_RATE_MS && now >= rate.failUntil) MP5RL.delete(peer);
  }
  if (!heard) return;
  for (const peer in heard.peers) {
    const packet = heard.peers[peer];
    const bus = peer !== heard.you && isHonking(packet) && airkHornOut();
    if (packet && bus) guard(followPeer, peer, packet, bus, now);
  }
}
