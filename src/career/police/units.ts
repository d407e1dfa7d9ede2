/** The patrol cars of the police chapter: they trail the player, and take turns to squeeze. */

import { clamp } from '../../core/math';
import { LNS, newTraffic } from '../../drive/lanes';
import { LS } from '../../drive/level';
import { TONE } from '../../drive/tone';
import { placeTraffic } from '../../drive/traffic';
import type { Cop, Pursuit } from '../../drive/types/police';
import { _L } from '../../i18n/text';
import { showMsg } from '../../vehicle/message';
import { S } from '../../vehicle/state';

/** The paved lanes; the two outer ones are dirt. */
export const ASPHALT = { lo: 1, hi: 4 };
/** The radio reports on cars this near, m. */
const RADIO_RANGE = 220;
/** Cutting into a lane throws back the cars this near, m. */
export const LANE_BLOCK_M = 8;
/** Beyond this gap a car drives flat out to catch up, m. */
const FAR = 70;

export const radio = (text: string): string => _L('📻 TELSİZ: ') + text;
/**
 * The half-lane margin puts the edges at 0.45 and 4.55, so a car drifting slightly off an outer
 * paved lane is still on asphalt.
 */
export const isDirt = (lane: number): boolean => lane < ASPHALT.lo - 0.55 || lane > ASPHALT.hi + 0.55;
/** A speed after one frame on dirt. */
export const onDirt = (v: number, dt: number): number => Math.max(0, v - (0.06 * v + 0.16) * dt);

const onAsphalt = (lane: number) => clamp(lane, ASPHALT.lo, ASPHALT.hi);
/**
 * Positive while the car is behind the player, negative once it is ahead.
 */
const gapOf = (cop: Cop) => S.dist - cop.d;
/**
 * The lead car aims for the player's own lane, a wing car for the lane next to it on its side.
 */
const flank = (cop: Cop) => S.lane + (cop.role === 'wing' ? cop.side : 0);

/** Puts a police car on the road, `d` metres along it. */
export function polisCopSpawn(d: number, lane: number): void {
  // Joins the car to two lists: as an entry in the lane traffic and as a police unit that keeps
  // that entry in trf. Without a pursuit it does nothing.
  const cops = LS.pol?.cops;
  if (!cops) return;
  const trf = newTraffic(d, lane, 0, 'devriye', 0);
  trf.cop = trf.siren = 1;
  LNS.trf.push(trf);
  // The first car leads and the rest are wings that alternate: the second gets side 1, the third
  // -1.
  const role = cops.length ? 'wing' : 'lead';
  const side = cops.length % 2 ? 1 : -1;
  cops.push({
    d,
    v: 0,
    lane,
    tgt: lane,
    laneCd: 0,
    mode: 'chase',
    role,
    side,
    st: 'settle',
    stT: 0,
    lockLane: lane,
    dirtWarn: false,
    trf,
  });
}

/** The player has swerved into a lane: the cars just behind in it must brake. */
export function cutOffPolice(pursuit: Pursuit, lane: number): void {
  // The distance is taken without its sign, so a car slightly ahead is caught as well.
  const cut = pursuit.cops.filter((cop) => Math.round(cop.lane) === lane && Math.abs(gapOf(cop)) < LANE_BLOCK_M);
  for (const cop of cut) {
    // A car at 30 m/s drops to 13.5 and is put at least 8 m behind, then may not change lane for
    // 0.6 s.
    cop.v *= 0.45;
    cop.d = Math.min(cop.d, S.dist - LANE_BLOCK_M);
    cop.laneCd = Math.max(cop.laneCd, 0.6);
  }
  // The cars have been braked by now; only the message is limited to one in four seconds.
  if (!cut.length || S.time - pursuit.yieldT <= 4) return;
  pursuit.yieldT = S.time;
  showMsg(_L('🚔 Polisi kestin — geriye düştü!'), TONE.success, 1.4);
}

/**
 * State changes go through here because stT has to count from the start of the new state.
 */
function enter(cop: Cop, state: Cop['st']): void {
  cop.st = state;
  cop.stT = 0;
}

function beginSqueeze(pursuit: Pursuit, cop: Cop, index: number): void {
  enter(cop, 'prep');
  pursuit.atk = index;
  // The lane is fixed now and steer keeps to it through prep and press, even if the player moves.
  // The clamp keeps it on asphalt.
  cop.lockLane = onAsphalt(flank(cop));
  const from = cop.lockLane > S.lane ? _L('ÜST ŞERİTTEN') : cop.lockLane < S.lane ? _L('ALT ŞERİTTEN') : _L('ARKADAN');
  showMsg(radio(from + _L(' SIKIŞTIRIYOR — sıyrıl!')), TONE.warn, 2);
}

/**
 * Takes a car round from settle through prep, press and back to settle. pursuit.atk holds the
 * index of the squeezing car or -1, so only one attacks at a time.
 */
function attack(pursuit: Pursuit, cop: Cop, index: number, dt: number): void {
  cop.stT += dt;
  if (cop.st === 'settle') {
    // A turn needs the slot free and the shared pause over; the car must also have settled for 2 s
    // within 60 m.
    const hasTurn = (pursuit.atk < 0 || pursuit.atk === index) && S.time >= pursuit.atkCd;
    if (hasTurn && cop.stT > 2 && gapOf(cop) < 60) beginSqueeze(pursuit, cop, index);
  } else if (cop.st === 'prep') {
    if (cop.stT > 1.2) enter(cop, 'press');
  } else if (cop.st === 'press') {
    const dodged = Math.abs(S.lane - cop.lockLane) >= 1;
    if (!dodged && cop.stT <= pursuit.pressT) return;
    enter(cop, 'back');
    // However the press ends, it frees the slot and gives the whole pack five seconds of rest.
    pursuit.atk = -1;
    pursuit.atkCd = S.time + 5;
    if (dodged && gapOf(cop) < RADIO_RANGE) showMsg(_L('🛣 SIYRILDIN — ekip yanlış şeritte kaldı!'), TONE.success, 2);
  } else if (cop.stT > pursuit.backT) enter(cop, 'settle');
}

/** One car, the nearest, may follow the player onto the dirt. */
function assignDirtCar(pursuit: Pursuit): void {
  const { cops } = pursuit;
  if (pursuit.dirtCop >= 0) {
    // The car keeps its leave until the player is back on asphalt and it has drawn within 0.6 of
    // the player's lane. Until then no other car can be chosen.
    if (!isDirt(S.lane) && Math.abs(cops[pursuit.dirtCop].lane - S.lane) < 0.6) pursuit.dirtCop = -1;
    return;
  }
  // A single car never follows onto the dirt.
  if (cops.length < 2 || !isDirt(S.lane)) return;
  let nearest = 90;
  for (let i = 0; i < cops.length; i++) {
    // Skips cars ahead of the player and those 90 m or more behind; nearest shrinks with each
    // find, so the closest remains.
    if (gapOf(cops[i]) < 0 || gapOf(cops[i]) >= nearest) continue;
    nearest = gapOf(cops[i]);
    pursuit.dirtCop = i;
  }
  if (pursuit.dirtCop < 0 || cops[pursuit.dirtCop].dirtWarn) return;
  cops[pursuit.dirtCop].dirtWarn = true;
  showMsg(radio(`"${_L('EKİP BANKETE GİRDİ — peşinde!')}"`), TONE.danger, 2.4);
}

function steer(cop: Cop, mayLeaveAsphalt: boolean, dt: number): void {
  // While settled or falling back the target follows the player's lane; otherwise it is the locked
  // one.
  const planned = cop.st === 'settle' ? flank(cop) : cop.st === 'back' ? S.lane + cop.side : cop.lockLane;
  const wanted = mayLeaveAsphalt ? S.lane : onAsphalt(planned);
  cop.laneCd = Math.max(0, cop.laneCd - dt);
  if (cop.laneCd <= 0 && cop.tgt !== wanted) {
    // Moves one lane at a time with 0.35 s between steps, so going from lane 1 to 4 takes three
    // steps.
    cop.tgt += Math.sign(wanted - cop.tgt);
    cop.laneCd = 0.35;
  }
  // The cap of 1 stops a long frame from carrying the car past its target lane.
  cop.lane += (cop.tgt - cop.lane) * Math.min(1, 7 * dt);
  if (mayLeaveAsphalt && isDirt(cop.lane)) cop.v = onDirt(cop.v, dt);
}

/** A player who gains 20 m on the lead car in four seconds makes the units hesitate. */
function duel(pursuit: Pursuit, gap: number, dt: number): void {
  pursuit.duelT += dt;
  if (pursuit.duelT < 4) return;
  // Compares with the gap at the end of the previous window: from 50 m to 72 m is a gain of 22,
  // enough for two seconds of hesitation. The window restarts whether or not the player gained.
  if (gap - pursuit.duelD >= 20 && S.time >= pursuit.wary) {
    pursuit.wary = S.time + 2;
    if (gap < RADIO_RANGE) showMsg(radio(`"${_L('arayı açıyor!')}"`), TONE.success, 1.6);
  }
  pursuit.duelT = 0;
  pursuit.duelD = gap;
}

function accelerate(pursuit: Pursuit, cop: Cop, dt: number): void {
  // While an escape counts or the units hesitate, a car merely matches the player's speed.
  const lost = pursuit.esc > 0;
  const far = gapOf(cop) > FAR;
  const eager = far ? 9 : cop.st === 'press' ? 5 : cop.st === 'back' ? 0 : 3;
  const allowance = lost || S.time < pursuit.wary ? 0 : eager;
  // Beyond 70 m the ceiling rises by 6 unless contact is lost. With the player at 30 and the car
  // settled the target is 33, which the limit of 3 m/s per second reaches from 30 in one second.
  const target = Math.min(pursuit.vmax + (far && !lost ? 6 : 0), Math.max(0, S.speed) + allowance);
  cop.v += clamp(target - cop.v, -3 * dt, 3 * dt);
}

function keepDistance(pursuit: Pursuit, cop: Cop): void {
  // Every step here can only lower the speed, so it must follow accelerate, which raises it.
  const gap = gapOf(cop);
  const pressing = cop.st === 'press';
  const hold = pressing ? 6.5 : cop.st === 'back' ? 24 : cop.role === 'wing' ? 21 : 15;
  if (gap <= FAR && Math.abs(gap - hold) < 45) {
    // The allowance shrinks as the gap closes: a settled lead car holding 15 m may go 2 m/s faster
    // than the player at 19 m, but must be 1 m/s slower at 13 m.
    cop.v = Math.min(cop.v, Math.max(0, S.speed + clamp(0.5 * (gap - hold), -3, 3) + (pressing ? 2 : 0)));
  }
  if (gap < 10) cop.v = Math.min(cop.v, Math.max(0, S.speed + 2));
  for (const other of pursuit.cops) {
    // A car less than 10 m behind another in the same lane drops to 96 per cent of its speed,
    // which opens the space between them.
    if (other.d > cop.d && other.d - cop.d < 10 && Math.abs(other.lane - cop.lane) < 0.6)
      cop.v = Math.min(cop.v, 0.96 * other.v);
  }
}

function move(cop: Cop, dt: number): void {
  cop.d += cop.v * dt;
  // Keeps the car at least 4 m behind the player and no faster, so it cannot drive through or
  // past.
  if (gapOf(cop) < 4) {
    cop.d = S.dist - 4;
    cop.v = Math.min(cop.v, Math.max(0, S.speed));
  }
  // The traffic entry takes over the car's final lane, place and speed, so this has to come last.
  cop.trf.lane = cop.lane;
  placeTraffic(cop.trf, cop.d, cop.v);
}

/**
 * The dirt car is chosen before the loop because steer needs to know who may leave the asphalt.
 * For each car the state comes first, as steering and speed depend on it, and the move uses the
 * speed that results.
 */
export function driveUnits(pursuit: Pursuit, dt: number): void {
  assignDirtCar(pursuit);
  for (let i = 0; i < pursuit.cops.length; i++) {
    const cop = pursuit.cops[i];
    attack(pursuit, cop, i, dt);
    steer(cop, pursuit.dirtCop === i, dt);
    if (cop.role === 'lead') duel(pursuit, gapOf(cop), dt);
    accelerate(pursuit, cop, dt);
    keepDistance(pursuit, cop);
    move(cop, dt);
  }
}
