/** Free drive with friends, over a channel between windows of one device. An experiment, and switched off. */

import { nickName } from '../../account/name';
import { attempt } from '../../core/guard';
import { finite, isRecord, own } from '../../core/json';
import { clamp, roundTo } from '../../core/math';
import { LONG_AGO } from '../../drive/lanes';
import { froCtxOk } from '../../drive/plainDrive';
import type { Peer } from '../../drive/racers';
import { FRO, PEER_VIS } from '../../drive/racers';
import { TONE } from '../../drive/tone';
import { restartTraffic } from '../../drive/traffic';
import { lookString } from '../../garage/lookString';
import { decimalText } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { distF } from '../../i18n/units';
import { FRO5_TX, mp5Out, mp5San } from '../../render/cars/peerFields';
import { JMP } from '../../render/fx/state';
import { roundRect } from '../../shell/canvas';
import { boldFont, setFont } from '../../shell/fonts';
import { UIM } from '../../shell/margins';
import { shell } from '../../shell/state';
import { lsGet, lsSet } from '../../shell/storage';
import { START_BTN } from '../../vehicle/controlLayout';
import { S, vehicle } from '../../vehicle/state';

/** The release switch (yayın): while it is off, not even the query is read. */
const FRO_YAYIN: boolean = false;
const FRO_MAX = 7;
/** Seconds: after which a silent friend is dropped, between own packets, and at least between a friend's. */
const FRO_STALE = 5;
const SEND_EVERY = 0.066;
const RECEIVE_EVERY = 0.02;
/** A friend this far away is out of sight, m. */
const FAR = 30;
const NAME_LENGTH = 14;
const ID = /^fr[a-z0-9]{1,14}$/;
const OVER_CHANNEL = 1;
const WITH_BOT = 2;

/** Whether the first packet since the start has come. */
let met = false;

export function loadOnlineRide(): void {
  const wish = FRO_YAYIN ? new URLSearchParams(shell.ZQQ).get('fro') : null;
  FRO.flag = wish === '1' ? OVER_CHANNEL : wish === 'bot' ? WITH_BOT : 0;
  FRO.mode = lsGet('zq_fro_m') === '1' ? 1 : 0;
  if (FRO.flag) FRO.you = `fr${Math.random().toString(36).slice(2, 8).padEnd(6, '0')}`;
}

function drop(uid: string): void {
  delete FRO.peers[uid];
  delete FRO.names[uid];
  delete PEER_VIS[uid];
}

function froStop(): void {
  FRO.ch?.postMessage({ t: 'frbye', uid: FRO.you });
  FRO.ch?.close();
  FRO.ch = null;
  FRO.on = false;
  for (const uid in FRO.peers) drop(uid);
}

/** Starts free drive among other players, where that is switched on. */
export function froStart(): void {
  froStop();
  if (!FRO.flag || !FRO.mode) return;
  FRO.on = true;
  FRO.lastTx = LONG_AGO;
  met = false;
  if (FRO.flag !== OVER_CHANNEL) return;
  FRO.ch = attempt(() => new BroadcastChannel('zq_fro'), null);
  FRO.ch?.addEventListener('message', (event) => froReceive(event.data));
}

/** 1 online, 0 offline. */
export function froSetMode(mode: number): void {
  FRO.mode = mode;
  lsSet('zq_fro_m', `${mode}`);
  froStart();
}

/** A player who has not set out yet joins the first friend heard of. */
function meet(friendAt: number): void {
  const atStart = !S.running && Math.abs(S.speed) <= 0.5 && Math.abs(S.dist) <= 3;
  if (!met && atStart && Math.abs(friendAt - S.dist) >= FAR) {
    S.dist = S.payDist = friendAt - 12;
    restartTraffic();
  }
  met = true;
}

const cut = (text: unknown, length: number) => (typeof text === 'string' ? text.slice(0, length) : '');

/** Packets come from outside: only checked fields are kept. */
export function froReceive(packet: unknown): void {
  if (!FRO.on || !froCtxOk() || !isRecord(packet)) return;
  const { uid } = packet;
  if (typeof uid !== 'string' || !ID.test(uid) || uid === FRO.you) return;
  if (packet.t === 'frbye') drop(uid);
  const [d, v, ts] = [packet.d, packet.v, packet.ts].map((value) => finite(value, Number.NaN));
  if (packet.t !== 'fr' || !(Math.abs(d) <= 1e8 && Math.abs(v) <= 120) || Number.isNaN(ts)) return;
  const old = own(FRO.peers, uid);
  if (old ? ts - (old.ts ?? 0) < RECEIVE_EVERY : Object.keys(FRO.peers).length >= FRO_MAX) return;

  const { h, hl, as, br, n, ne, nz = n } = packet;
  const peer: Peer = {
    uid,
    d,
    v,
    ts,
    rxT: S.time,
    l: clamp(Math.trunc(finite(packet.l)), 0, 3),
    c: cut(packet.c, 24),
    k: cut(packet.k, 160),
    e: packet.e ? 1 : 0,
    f: packet.f ? 1 : 0,
    j: clamp(finite(packet.j), 0, 20),
    ...mp5San({ h, hl, as, br, n, ne, nz }, old),
  };
  if (old) peer.prev = { d: old.d, v: old.v, ts: old.ts, rxT: old.rxT };
  FRO.peers[uid] = peer;
  FRO.names[uid] = cut(packet.nm, NAME_LENGTH) || '?';
  meet(d);
}

function ownPacket() {
  return {
    t: 'fr',
    uid: FRO.you,
    nm: nickName().slice(0, NAME_LENGTH),
    d: roundTo(S.dist, 2),
    v: roundTo(S.speed, 2),
    l: S.lane,
    c: vehicle.CAR,
    k: lookString(),
    e: S.running ? 1 : 0,
    f: S.flashT > 0 ? 1 : 0,
    j: roundTo(JMP.h, 2),
    ts: roundTo(S.time, 3),
    ...mp5Out(FRO5_TX),
    n: S.nosOn && S.nosDelay <= 0 ? 1 : 0,
  };
}

/** The test bot: the own car's twin in the next lane, drifting ahead and back. */
function botPacket() {
  const swing = Math.abs(S.speed) > 2 ? 12 : 0;
  const d = S.dist + 14 + swing * Math.sin(0.35 * S.time);
  const v = S.speed + swing * 0.35 * Math.cos(0.35 * S.time);
  return { ...ownPacket(), uid: 'frbot', nm: 'BOT', d, v, l: S.lane + (S.lane >= 2 ? -1 : 1), e: 1, f: 0 };
}

/** One frame of free drive among other players. */
export function froTick(): void {
  if (!FRO.on) return;
  if (!froCtxOk()) {
    froStop();
    return;
  }
  for (const uid in FRO.peers) {
    const silence = S.time - (FRO.peers[uid].rxT ?? 0);
    if (silence > FRO_STALE || silence < 0) drop(uid);
  }
  if (S.time >= FRO.lastTx && S.time - FRO.lastTx < SEND_EVERY) return;
  FRO.lastTx = S.time;
  if (FRO.flag === WITH_BOT) froReceive(botPacket());
  else FRO.ch?.postMessage(ownPacket());
}

function drawChip(text: string, colour: string, x: number, y: number, w: number): void {
  const { ctx } = shell;
  roundRect(x, y, w, 20, 8);
  ctx.fillStyle = 'rgba(10,14,22,0.8)';
  ctx.fill();
  ctx.fillStyle = colour;
  ctx.fillText(text, x + w / 2, y + 10, w - 10);
}

/** How many are online, and where the friends out of sight are. */
export function froHud(): void {
  if (!FRO.on || !froCtxOk()) return;
  const { ctx, DW } = shell;
  const friends = Object.entries(FRO.peers);
  ctx.save();
  setFont(ctx, boldFont(11));
  ctx.textAlign = 'center';
  ctx.textBaseline = 'middle';
  const status = `🌐 ${_L('ÇEVRİMİÇİ')} · ${friends.length + 1}`;
  drawChip(status, friends.length ? TONE.success : TONE.muted, START_BTN.x, START_BTN.y + START_BTN.h + 6, 150);
  let row = 0;
  for (const [uid, peer] of friends) {
    const ahead = peer.d - S.dist;
    const metres = Math.abs(ahead);
    if (metres < FAR) continue;
    const away = metres < 1000 ? `${Math.round(metres)} m` : decimalText(distF(metres / 1000), 1) + _L(' km');
    const text = `${ahead > 0 ? '▶' : '◀'} ${FRO.names[uid]} ${away}`;
    drawChip(text, TONE.success, ahead > 0 ? DW - UIM - 210 : UIM, 64 + 24 * row++, 210);
  }
  ctx.restore();
}
