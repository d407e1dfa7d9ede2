/** The spike strip, from the press of its button until the thief has hit it or got round it. */

import { vib } from '../../../audio/sfx/haptics';
import { guard } from '../../../core/guard';
import { clamp, clamp01, TAU } from '../../../core/math';
import { between } from '../../../core/random';
import { trfPos } from '../../../drive/traffic';
import { secondsText } from '../../../i18n/figures';
import { _L } from '../../../i18n/text';
import { showMsg } from '../../../vehicle/message';
import { S } from '../../../vehicle/state';
import { gyzMsnKapi } from '../../eventGates';
import { CHASE_COL, msnEv, stripLies, topLane } from '../helpers';
import { msnAnnCancel } from '../sound/calls';
import { msnTone } from '../sound/cues';
import { MSN } from '../state';
import { msnCrashStart } from '../takedown/start';
import { lockToLane, msnSpikeDodgeRoll } from '../thief/strip';
import { MSN_CFG as C } from '../tuning';
import type { ChaseCar, Strip, StripCheck } from '../types';
import { screenXOf } from '../view';
import { authorityTick, msnSpikePh } from './authority';

/** The strip and half his body, in lanes. */
const REACH = 0.75;
/**
 * Seconds for which a strip he got round stays on the road.
 */
const GHOST_LIFE = 6;

/**
 * His position is taken as his tail, so the nose is one car length further on. Strip distances are
 * measured from here.
 */
export const noseOf = (thief: ChaseCar): number => trfPos(thief) + C.carLen;

/**
 * `dA` is how far the patrol car is beyond the thief's nose in metres, negative while it is
 * behind; `lat` is the sideways distance in lanes. Without a thief the values stand for far behind
 * and far aside, and `ok` is false.
 */
export function msnSpikeAhead(): StripCheck {
  const { tr } = MSN;
  if (!tr) return { ok: false, dA: -99, lat: 9 };
  const dA = S.dist - noseOf(tr);
  const lat = Math.abs(tr.lane - S.laneVis);
  return { ok: lat < C.spkLat && dA >= C.spkMinAhead, dA, lat };
}

/**
 * 0 up to `spkNear`, 1 from `spkFar` on, and 0.5 halfway between them.
 */
export const msnSpikeK = (gap: number): number => clamp01((gap - C.spkNear) / (C.spkFar - C.spkNear));

/** Under the patrol car's tail when that is ahead of him; else it is thrown. */
export function msnSpikeLayPos(): number {
  if (!MSN.tr) return S.dist;
  const { dA } = msnSpikeAhead();
  // With `dA` at 0 or more the strip lies at least `spkLayMin` before his nose, even when the cars
  // are almost level. Once `dA` is negative the distance is `spkThrowM`, however far back the
  // patrol car is.
  return noseOf(MSN.tr) + (dA >= 0 ? Math.max(dA, C.spkLayMin) : C.spkThrowM);
}

/** True when the strip is now being set up. */
export function msnSpikePress(): boolean {
  // Refused without a word, unlike the wait below. One strip at a time: `MSN.spk` must be empty
  // again first.
  if (!MSN.on || !C.spkOn || !msnSpikePh() || !MSN.spkAuth || MSN.spk) return false;
  if (MSN.spkCd > 0) {
    showMsg(`${_L('SPIKE bekle ')}${secondsText(Math.ceil(MSN.spkCd))}`, CHASE_COL.warn, 1);
    return false;
  }
  // Only the setting up begins here. Place, lane and dodge are blanks until `msnSpikeLay` fills
  // them, `spkArm` seconds later.
  MSN.spk = { st: 'arm', t: 0, lt: 0, ah: msnSpikeAhead(), pos: 0, lane: 0, k: 0, base: 0, ph0: 0, dg: null };
  msnEv('spike_arm');
  msnTone(420, 0.07, 0.06, 'square');
  vib(20);
  return true;
}

/**
 * Fixes the strip's place from where the thief is at this moment. The position comes first,
 * because the gap, `k` and the dodge all follow from it.
 */
export function msnSpikeLay(thief: ChaseCar, strip: Strip): void {
  strip.pos = msnSpikeLayPos();
  const gap = strip.pos - noseOf(thief);
  // A thief who is changing lanes is met in the lane he is heading for: at 0.4 on his way to lane
  // 1, the strip goes to lane 1, while `base` keeps 0.4.
  strip.lane = clamp(Math.round(thief.tgt ?? thief.lane), 0, topLane());
  strip.k = msnSpikeK(gap);
  strip.base = thief.lane;
  strip.ph0 = between(0, TAU);
  lockToLane(thief);
  msnAnnCancel(true);

  // Null means that he will not try to dodge, and then the strip is a sure hit if he reaches it in
  // time.
  strip.dg = msnSpikeDodgeRoll(thief, strip, gap);
  strip.st = strip.dg ? 'dodge' : 'laid';
  if (strip.dg) msnEv('spike_dodge_go');
  msnEv('spike_lay');
  vib(30);
  msnTone(1900, 0.05, 0.05, 'triangle');
  setTimeout(() => msnTone(1650, 0.05, 0.05, 'triangle'), 70);
  showMsg(_L('⛓ SPIKE KURULDU!'), CHASE_COL.caution, 1.2);
}

/**
 * The nudges are filled up to their maximum and the cause is noted before the crash starts, so
 * that it begins with both in place.
 */
export function msnSpikeHit(strip: Strip): void {
  strip.st = 'hit';
  MSN.nudges = C.nudgeMax;
  MSN.nudgeT = S.time;
  MSN.pitHow = 'spike';
  msnEv('spike_hit');
  msnCrashStart('spike');
}

/**
 * Puts him squarely in the lane he dodged to and holds off his next lane change for at least 0.8
 * s. The strip lives on as a ghost, which is never tested against him, so `MSN.spk` is free again
 * and only the cooldown delays the next strip.
 */
export function msnSpikeEscaped(thief: ChaseCar, strip: Strip): void {
  Object.assign(thief, { lane: strip.dg?.to ?? thief.lane, tgt: null, brk: 0 });
  MSN.swayRot = 0;
  if (MSN.th) MSN.th.lcCool = Math.max(MSN.th.lcCool, 0.8);
  MSN.spkGhost = { st: 'laid', lt: 9, pos: strip.pos, lane: strip.lane, t: 0 };
  MSN.spk = null;
  MSN.spkCd = C.spkDodgeCd;
  msnEv('spike_dodge');
  showMsg(_L('⚠ ÇOK UZAK — KAÇTI'), CHASE_COL.warn, 1.8);
  msnTone(200, 0.18, 0.05, 'sawtooth');
}

/** A stretch that cannot take a wreck never holds the strip back; it is only noted. */
function arm(thief: ChaseCar, strip: Strip, dt: number): void {
  strip.t += dt;
  strip.ah = msnSpikeAhead();
  // Frame times add up inexactly: ten steps of 0.1 give 0.9999999999999999. Without the tolerance,
  // such a sum would cost one more frame.
  if (strip.t < C.spkArm - 1e-9) return;
  if (guard(gyzMsnKapi, 'spike', 0, msnSpikeLayPos()) === false) msnEv('spike_ysk');
  msnSpikeLay(thief, strip);
}

/**
 * Nothing is decided until his nose reaches the strip; if that takes longer than `spkMaxT`, the
 * strip is withdrawn. Then only a dodge can save him, and only from `REACH` lanes away: with the
 * strip in lane 1 he gets by at 1.8, but is hit at 1.6.
 */
function lie(thief: ChaseCar, strip: Strip, dt: number): void {
  strip.lt += dt;
  if (noseOf(thief) < strip.pos) {
    if (strip.lt <= C.spkMaxT) return;
    MSN.spk = null;
    MSN.spkCd = C.spkCd;
    msnEv('spike_timeout');
  } else if (strip.st === 'dodge' && Math.abs(thief.lane - strip.lane) >= REACH) msnSpikeEscaped(thief, strip);
  else {
    if (strip.st === 'dodge') msnEv('spike_dodge_fail');
    msnSpikeHit(strip);
  }
}

/**
 * The cooldown and the authority tick run even without a thief. A strip laid in this call is first
 * tested against him in the next one.
 */
export function msnSpikeTick(dt: number): void {
  MSN.spkCd = Math.max(0, MSN.spkCd - dt);
  authorityTick(dt);
  const { tr, spk, spkGhost } = MSN;
  if (dt <= 0 || !tr) return;
  if (spkGhost) {
    spkGhost.t += dt;
    if (spkGhost.t > GHOST_LIFE || screenXOf(spkGhost.pos) < -80) MSN.spkGhost = null;
  }
  if (spk?.st === 'arm') arm(tr, spk, dt);
  else if (spk && stripLies()) lie(tr, spk, dt);
}
