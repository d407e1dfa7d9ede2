/** The traffic meets the player: cars behind adapt, cars ahead block or are hit. */

import { dragBeep, thunk } from '../../audio/sfx/chimes';
import { CAR_LENGTH, LNS, SOKAKMP } from '../../drive/lanes';
import { modeHas, ofMode } from '../../drive/mode';
import { MPR } from '../../drive/netRace';
import { TONE } from '../../drive/tone';
import { inLaneVis, placeTraffic, trfPos } from '../../drive/traffic';
import type { Traffic } from '../../drive/types/traffic';
import { _L } from '../../i18n/text';
import { spdN } from '../../i18n/units';
import { impactFx } from '../../render/fx/debris/impact';
import { blackPuff } from '../../render/fx/exhaust/misfire';
import { KMH_PER_MS } from '../../vehicle/constants';
import { showMsg } from '../../vehicle/message';
import { shakeAtLeast } from '../../vehicle/motion';
import { S } from '../../vehicle/state';
import { tirTrfTick, tirYanTemas } from './lorryDriving';

/** Contacts are looked for from this far behind to this far ahead, m. */
const REACH_BEHIND = 60;
const REACH_AHEAD = 400;
/** A closing speed above this is a crash; below it the car is only held up, m/s. */
const HARD_HIT = 8;
/** How traffic brakes behind the player and gets back up to speed, m/s². */
const BRAKING = 4.5;
const RECOVERY = 3.5;

/** The room between an entry behind and the player. A lorry's counts from its front; beside the car it has all it needs. */
function rearGap(entry: Traffic, gap: number): number {
  if (!entry.tir) return -gap;
  return -gap < entry.len - 1 ? Number.POSITIVE_INFINITY : -gap - (entry.len - CAR_LENGTH);
}

function pushFromBehind(entry: Traffic): void {
  if (S.flashT > 0 || S.time - entry.rearT <= 1.2) return;
  entry.rearT = S.time;
  S.speed += (entry.v - S.speed) * 0.55;
  shakeAtLeast(0.6);
  impactFx(0.5);
  thunk();
  showMsg(_L('ARKADAN ÇARPTI — itildin!'), TONE.warn, 1.6);
}

function regulate(entry: Traffic, gap: number, dt: number): void {
  entry.vc ??= entry.v;
  const room = gap < 0 && inLaneVis(entry.lane) ? rearGap(entry, gap) : Number.POSITIVE_INFINITY;
  const closing = entry.v - S.speed;
  const position = S.dist + gap;
  if (room <= CAR_LENGTH && closing > 0 && modeHas('showsResult')) {
    // Behind a result card the car slows to a stop by itself, and whoever follows only stops too.
    placeTraffic(entry, position, 0.96 * S.speed);
  } else if (room <= CAR_LENGTH && closing > 0.5) {
    pushFromBehind(entry);
    placeTraffic(entry, position, Math.max(0, 0.96 * S.speed));
  } else if (room < 14 && closing > 1.2) {
    placeTraffic(entry, position, Math.max(S.speed + 1.2, entry.v - BRAKING * dt));
  } else if (entry.v < entry.vc && entry.tkS !== S.time && room > 30) {
    placeTraffic(entry, position, Math.min(entry.vc, entry.v + RECOVERY * dt));
  }
}

function warnRacer(entry: Traffic, gap: number): void {
  if (entry.q || gap <= 0 || gap >= 150 || S.speed - entry.v <= 3 || S.time - entry.warnT <= 4) return;
  entry.warnT = S.time;
  dragBeep(false);
  showMsg(_L('TRAFİK! ▲▼ şerit değiştir!'), TONE.warn, 1.4);
}

function crashInto(entry: Traffic, closing: number): void {
  entry.hitT = S.time;
  if (ofMode('fatalCrash')?.(entry, closing)) return;
  S.speed = 0.92 * entry.v;
  S.flashT = 1.2;
  shakeAtLeast(1);
  impactFx(0.8);
  thunk();
  blackPuff(5);
  showMsg(
    `${_L('TRAFİĞE ÇARPTIN! ')}${spdN(entry.v * KMH_PER_MS)}${_L(" km/h'a düştün — şerit değiştir!")}`,
    TONE.danger,
    2.2,
  );
  ofMode('crash')?.(entry, closing);
}

function holdBehind(entry: Traffic, gap: number, closing: number): void {
  ofMode('nudge')?.(entry, closing);
  S.speed = entry.v * (gap < 3 ? 0.97 : 1);
  if (S.time - entry.blkT <= 3) return;
  entry.blkT = S.time;
  showMsg(_L('SIKIŞTIN — ▲▼ şerit değiştir!'), TONE.info, 1.4);
}

/** An entry in the player's own lane. */
function meet(entry: Traffic, gap: number): void {
  if (gap > -4 && gap <= -1) ofMode('scrape')?.(entry, gap);
  if (MPR.on) warnRacer(entry, gap);
  if (entry.tir && tirYanTemas(entry, gap)) return;
  const closing = S.speed - entry.v;
  if (S.flashT > 0 || gap <= -1 || gap > CAR_LENGTH || closing <= 0) return;
  if (closing > HARD_HIT && S.time - entry.hitT > 1.5) crashInto(entry, closing);
  else holdBehind(entry, gap, closing);
}

export function trafficTick(dt: number): void {
  LNS.trfA = -1;
  tirTrfTick(dt);
  // In a networked race every client must see the same traffic, so nobody's car may change it.
  const reactive = !MPR.on && S.speed >= 0;
  let nearest = Number.POSITIVE_INFINITY;
  for (let i = 0; i < LNS.trf.length; i++) {
    const entry = LNS.trf[i];
    if (entry.noHit) continue;
    const gap = trfPos(entry) - S.dist;
    if (reactive && !(entry.q || entry.cop || entry.conv || entry.siren)) regulate(entry, gap, dt);
    if (gap < -REACH_BEHIND || gap > REACH_AHEAD || !inLaneVis(entry.lane)) continue;
    if (gap > 0 && gap < nearest) {
      nearest = gap;
      LNS.trfA = i;
    }
    meet(entry, gap);
  }
}

/** Finds the nearest standing queue ahead, and beeps for it now and then. */
export function jamWarnTick(): void {
  LNS.jamA = -1;
  let nearest: number = SOKAKMP.WARN_D;
  for (let i = 0; i < LNS.jams.length; i++) {
    const gap = LNS.jams[i].d - S.dist;
    if (gap <= 0 || gap >= nearest) continue;
    nearest = gap;
    LNS.jamA = i;
  }
  if (LNS.jamA < 0 || S.time - LNS.jams[LNS.jamA].warnT <= 6) return;
  LNS.jams[LNS.jamA].warnT = S.time;
  dragBeep(false);
}
