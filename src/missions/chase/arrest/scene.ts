/** The arrest's cut-scene: the patrol car drives itself to its place, and then the figures play their parts. */

import type { Rect } from '../../../core/geometry';
import { attempt, guard } from '../../../core/guard';
import { LNS } from '../../../drive/lanes';
import { trfPos } from '../../../drive/traffic';
import { _L } from '../../../i18n/text';
import { framed } from '../../../shell/draw/panels';
import { writeFitted } from '../../../shell/draw/text';
import { ROAD_Y } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { showMsg } from '../../../vehicle/message';
import { S } from '../../../vehicle/state';
import { msnApbTick, msnCineClear, msnEndBack } from '../autoBrake';
import { CHASE_COL, msnLog, setSpeed, topLane } from '../helpers';
import { msnWin } from '../outcome';
import { msnPat2Snap } from '../partners/arrestCars';
import { msnAnnCancel } from '../sound/calls';
import { msnChime, msnCuffClick } from '../sound/cues';
import { MSN } from '../state';
import { MSN_CFG } from '../tuning';
import type { AutoBrake, ChaseCar } from '../types';
import { msnPedBake } from './figures';
import { MSN_CINE, msnCineT } from './script';
import type { ArrestScene } from './types';

/** The automatic brake gets this many seconds more than the scene's own driving. */
const AUTO_BRAKE_EXTRA = 4;
const CAUGHT_AFTER_CLICK = 0.15;

/** The lane beside the patrol car's in which its officer runs: the nearer one, unless the thief's car lies there. */
export function msnWalkLane(lane: number): number {
  const beside = [lane - 1, lane + 1].filter((other) => other >= 0 && other < LNS.lanes);
  return beside.find((other) => !MSN.tr || Math.abs(other - MSN.tr.lane) >= 0.5) ?? beside.at(0) ?? lane;
}

export function msnCineStart(): void {
  const { tr } = MSN;
  if (!tr) return;
  MSN.ph = 'cine';
  msnLog('cine');
  MSN.noCol = true;
  MSN.sqHold = null;
  MSN.press = null;
  msnAnnCancel(true);
  setSpeed(tr, 0);
  tr.tgt = null;
  tr.brk = 1;
  const laneT = MSN.apb?.laneT ?? (tr.lane < 0 ? 0 : topLane());
  MSN.cn = { t: 0, a: null, laneT, lv: S.laneVis, wl: msnWalkLane(laneT), own: null, clk: false, yak: false };
  // Only a head start: the drawing asks again, and reports a failure.
  attempt(msnPedBake, null);
  S.msg = '';
  S.msgT = 0;
}

const inLane = (scene: ArrestScene): boolean => Math.abs(scene.lv - scene.laneT) < 0.04;

/** True once the patrol car and its partners stand. */
function brakeIn(scene: ArrestScene, apb: AutoBrake, dt: number): boolean {
  msnApbTick(dt, true);
  const partnersThere = (MSN.p2?.done ?? true) && (MSN.p3?.done ?? true);
  const ready = apb.done === 1 && inLane(scene) && (partnersThere || scene.t > MSN_CINE.p2Wait);
  if (!ready && scene.t <= MSN_CINE.driveMax + AUTO_BRAKE_EXTRA) return false;
  apb.done = 1;
  if (!partnersThere) msnPat2Snap();
  return true;
}

function driveForward(left: number, dt: number): void {
  const v = Math.max(0, S.speed);
  const wanted = Math.min(Math.sqrt(2 * 5.5 * left), 45);
  const next = v > wanted ? Math.max(wanted, v - 10 * dt) : Math.min(wanted, v + 7 * dt);
  S.speed = left < 0.08 && next < 0.6 ? 0 : next;
  S.brake = v > wanted + 0.3 ? 0.5 : 0;
}

function backUp(beyond: number, dt: number): void {
  const rolling = S.speed > 0.05;
  S.speed = rolling ? Math.max(0, S.speed - 9 * dt) : 0;
  S.brake = rolling ? 0.6 : 0;
  if (!rolling) S.dist -= Math.min(2.6, Math.sqrt(2 * 1.2 * beyond) + 0.15) * dt;
}

/** The same without the automatic brake. */
function driveIn(scene: ArrestScene, thief: ChaseCar, dt: number): boolean {
  const place = trfPos(thief) - msnEndBack();
  const left = place - S.dist;
  if (left >= 0) driveForward(left, dt);
  else backUp(-left, dt);
  if (scene.t <= MSN_CINE.driveMax) return Math.abs(left) < 0.25 && S.speed < 0.05 && inLane(scene);
  S.dist = place;
  return true;
}

function play(scene: ArrestScene, u: number): void {
  const { click, end } = msnCineT();
  if (u >= click && !scene.clk) {
    scene.clk = true;
    guard(msnCuffClick);
    msnLog('kelepce');
  }
  if (u >= click + CAUGHT_AFTER_CLICK && !scene.yak) {
    scene.yak = true;
    showMsg(_L('🚓 YAKALANDI!'), CHASE_COL.caught, 1.6);
    guard(msnChime);
    msnLog('yakalandi');
  }
  if (u >= end) msnWin();
}

export function msnCineTick(dt: number): void {
  const { cn: scene, tr, apb } = MSN;
  if (!scene || !tr) return;
  scene.t += dt;
  S.gas = 0;
  S.laneQ = 0;
  S.clutch = 1;
  setSpeed(tr, 0);
  scene.lv += (scene.laneT - scene.lv) * Math.min(1, 2.6 * dt);
  S.lane = scene.laneT;
  S.laneVis = scene.lv;
  msnCineClear();

  if (scene.a === null) {
    const arrived = apb && MSN_CFG.apbOn ? brakeIn(scene, apb, dt) : driveIn(scene, tr, dt);
    if (!arrived) return;
    scene.a = scene.t;
    msnLog('cine_dur');
  }
  S.speed = 0;
  S.brake = 1;
  play(scene, scene.t - scene.a);
}

const maySkip = (): boolean => MSN.ph === 'cine' && MSN.cn !== null && MSN.cn.t >= MSN_CINE.skipAfter;

export function msnCineSkip(): boolean {
  if (!maySkip()) return false;
  msnLog('cine_skip');
  msnWin();
  return true;
}

export const msnCineSkipRect = (): Rect => ({ x: shell.DW / 2 - 54, y: ROAD_Y + 36, w: 108, h: 34 });

/** The skip button. */
export function msnCineHud(): void {
  const { ctx } = shell;
  const r = msnCineSkipRect();
  ctx.save();
  ctx.globalAlpha = maySkip() ? 1 : 0.45;
  framed(r, 10, 'rgba(8,11,16,0.72)', 'rgba(223,231,242,0.7)', 1.5);
  writeFitted(`${_L('Atla')} ▶▶`, r.x + r.w / 2, r.y + r.h / 2 + 1, 14, '#e8eef7', 'center', r.w - 12);
  ctx.restore();
}
