/** The player rams a police car. It staggers back behind the container, or crashes. */

import { vib } from '../../../audio/sfx/haptics';
import { clamp, TAU } from '../../../core/math';
import { chance } from '../../../core/random';
import { LNS } from '../../../drive/lanes';
import { onRoad, trfPos } from '../../../drive/traffic';
import { _L, _T } from '../../../i18n/text';
import { SKIDS } from '../../../render/fx/state';
import { showMsg } from '../../../vehicle/message';
import { S } from '../../../vehicle/state';
import { CHASE_COL } from '../../chase/helpers';
import { msn3Defer, msn3Ev, msn3Hint } from '../log';
import { msn3Kv } from '../rating';
import { msn3CrashSnd } from '../sound/crash';
import { MSN3 } from '../state';
import { msn3Sync } from '../traffic';
import { MSN3_CFG as C } from '../tuning.data';
import type { Convoy, Cop, Ram } from '../types';
import { isReeling, playerSpeed, sameLane } from './cars';
import { breadthAt, msn3CopCrash, onAsphalt } from './crash';
import { msn3CopPart } from './particles';

/** Lanes apart at which two cars are level, and a blow's side is the player's way. */
const LEVEL = 0.05;
/** A ram from behind meets the car's rear, in this share of its length. */
const REAR_SHARE = 0.35;
/** The police car can't hit the player for this long after it, s. */
const HARMLESS = 1.5;
/** The rear wheels, from the tail, m. */
const WHEELS = 1.2;
/** A bot this near is in the way of the shove, m. */
const BOT_NEAR = 10;
const SHOVE_T = 0.3;

type Kind = 'yan' | 'arka';

/** From the side, from behind, or no ram at all. */
function ramKind({ tr, blok }: Cop, position: number): Kind | null {
  const apart = tr.lane - S.laneVis;
  const overlap = C.carLen - Math.abs(S.dist - position);
  if (Math.abs(apart) >= C.ramLane || overlap < C.ramOverlap) return null;
  const towards = Math.abs(apart) < LEVEL || Math.sign(apart) === Math.sign(MSN3.latVP);
  if (Math.abs(MSN3.latVP) >= C.ramLatV && towards) return 'yan';
  const behind = S.dist < position - REAR_SHARE * C.carLen && playerSpeed() - tr.v >= C.ramDvRear;
  // Running into one that cuts in is the player's own fault.
  return behind && !(blok && C.catchMode === 'blok') ? 'arka' : null;
}

function hasRoom(lane: number, position: number): boolean {
  const busy = MSN3.bots.some(({ tr }) => sameLane(tr.lane, lane) && Math.abs(trfPos(tr) - position) < BOT_NEAR);
  return onRoad(lane) && !busy;
}

function shoveSide({ tr }: Cop, kind: Kind, position: number): number {
  const apart = tr.lane - S.laneVis;
  if (kind === 'yan') return Math.sign(Math.abs(apart) < LEVEL ? MSN3.latVP : apart);
  const lane = Math.round(tr.lane);
  return !hasRoom(lane + 1, position) && hasRoom(lane - 1, position) ? -1 : 1;
}

const creepSpeed = (v: number, K: Convoy): number => Math.max(0, Math.min(v, K.v - msn3Kv('ramUnderMax')));

function stagger(cop: Cop, K: Convoy, kind: Kind, position: number): void {
  const { tr } = cop;
  const dir = shoveSide(cop, kind, position);
  const at = position + WHEELS;
  const seg = { a: at, b: at, open: false, drv: false, ln: Math.round(tr.lane), k: 0.75, awd: false };
  SKIDS.push(seg);
  cop.ram = {
    ...{ st: 'slide', t: 0, ts: 0, vMin: creepSpeed(tr.v, K), dir, lane0: tr.lane, seg, ok: false, y: 0 },
    shove: hasRoom(Math.round(tr.lane) + dir, position) ? C.ramShove : C.ramSlide,
    wob: Math.random() < 0.5 ? -1 : 1,
  };
  msn3Defer(() => msn3CrashSnd(0.3));
  msn3Defer(() => vib(30));
  msn3Defer(() => {
    showMsg(_L('🚓 POLİS SENDELEDİ!'), CHASE_COL.caught, 1.2);
    msn3Hint('ram', _T('📻 Geçen polise yandan çarp → sendeler, yavaşlar!'));
  });
}

export function msn3RamCheck(cop: Cop, K: Convoy, position: number): void {
  if (cop.crashed || isReeling(cop) || cop.ramCd > 0) return;
  const kind = ramKind(cop, position);
  if (!kind) return;
  const closing = playerSpeed() - cop.tr.v;
  MSN3.ramN++;
  MSN3.lastRam = S.time;
  msn3Ev(`ram:${cop.i}:${kind}`);
  cop.ramCd = C.ramCdT;
  cop.hitCd = Math.max(cop.hitCd, HARMLESS);
  cop.stumble = 0;
  cop.ahead = false;
  S.speed = Math.max(0, S.speed - msn3Kv('ramPlayerDv'));
  MSN3.shk = Math.max(MSN3.shk, C.ramShk);
  if (kind === 'arka' && closing >= msn3Kv('ramCrashDv')) {
    MSN3.ramCrash++;
    msn3CopCrash(cop, 'carp');
  } else stagger(cop, K, kind, position);
}

function enter(cop: Cop, ram: Ram, st: 'roll' | 'rec'): void {
  ram.st = st;
  ram.ts = 0;
  msn3Ev(`ram_${st}:${cop.i}`);
}

/** The wheels are locked. Gives the new speed, like the next. */
function skid(cop: Cop, ram: Ram, dt: number, position: number): number {
  const v = Math.max(ram.vMin, cop.tr.v - msn3Kv('ramDecel') * dt);
  ram.seg.b = position + WHEELS;
  if (chance(C.ramSmokeRate * dt)) msn3CopPart(cop, 'smoke', WHEELS);
  if (v <= ram.vMin + 1e-6 || ram.ts >= C.ramSlideMaxT) enter(cop, ram, 'roll');
  return v;
}

/** It creeps until it is level with the container. */
function creep(cop: Cop, ram: Ram, K: Convoy, position: number): number {
  ram.vMin = creepSpeed(ram.vMin, K);
  const isLevel = position + C.carLen <= K.pos + C.ramLevel;
  if (isLevel && !ram.ok) {
    ram.ok = true;
    MSN3.ramOk++;
    msn3Ev(`ram_ok:${cop.i}`);
  }
  if (isLevel || ram.ts >= C.ramRollMaxT) recover(cop, ram);
  return ram.vMin;
}

function recover(cop: Cop, ram: Ram): void {
  enter(cop, ram, 'rec');
  ram.t = 0;
  cop.tr.rot = 0;
  cop.tr.ys = 1;
  cop.tgt = clamp(Math.round(cop.tr.lane), 0, LNS.lanes - 1);
  cop.lcCd = 0.6;
}

function sway({ tr }: Cop, ram: Ram): void {
  ram.y = C.ramYaw * ram.wob * Math.exp(-ram.t / C.ramWobTau) * Math.sin(TAU * C.ramWobHz * ram.t);
  tr.ys = breadthAt(ram.y);
  tr.rot = 0.35 * ram.y;
  tr.lane = onAsphalt(ram.lane0 + ram.dir * ram.shove * (1 - Math.exp(-ram.t / SHOVE_T)));
}

export function msn3RamTick(cop: Cop, ram: Ram, K: Convoy, dt: number, position: number): void {
  ram.t += dt;
  ram.ts += dt;
  cop.ahead = false;
  cop.tr.brk = 1;
  const v = ram.st === 'slide' ? skid(cop, ram, dt, position) : creep(cop, ram, K, position);
  if (ram.st !== 'rec') sway(cop, ram);
  msn3Sync(cop.tr, position, v);
}
