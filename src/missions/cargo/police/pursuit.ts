/** One frame of the police's pursuit. */

import { guard } from '../../../core/guard';
import { clamp } from '../../../core/math';
import { kuEv } from '../../../crash3d/state';
import { inLaneVis, placeOnRoad, trfPos } from '../../../drive/traffic';
import { _L } from '../../../i18n/text';
import { S } from '../../../vehicle/state';
import { removeTraffic } from '../../chase/helpers';
import { CARGO_COL, kuMsg } from '../messages';
import { KU } from '../state';
import { KU_CFG as C } from '../tuning.data';
import type { AttackState, PoliceCar } from '../types';
import { kuTipTick } from './attack';
import { kuKacinma } from './avoidance';
import { aheadOfPlayer, closeToPlayer, isChasing, playerLane, standsAmongPolice } from './cars';
import { meetPlayer } from './contact';
import { leavePlayer, stepCrashed } from './crash';
import { kuAgrTick } from './difficulty';
import { kuAyir, kuFormasyon, kuSeritAyir } from './formation';
import { plainTarget } from './plainPursuit';
import { kuZv } from './settings';
import { spawnWaves } from './waves';

const LANE_RATE = 1.6;
const LANE_PAUSE = 1.8;
/** A light ram: swing (the picture's and the speed's) and its frequency, rad/s. */
const STAGGER = { swing: 0.2, speed: 5.28, rate: 24 };
/** Whoever speeds up by more than `from`, m/s², is not caught: they get `share` of his speed. */
const PULLING_AWAY = { from: 1.2, lag: 0.4, share: 0.97, least: 8, behind: 2 };
/** They stay so far behind the plane while it is lower than `low`, m. */
const PLANE = { low: 14, gap: 1.5 };
/** In the take-off they drive faster, m/s, and accelerate harder; the plane has lost them at this speed. */
const TAKE_OFF = { faster: 6, harder: 1.4, gap: 2.5, spacing: 1.6, lost: 60 };
const WRECKS_END = 400;

type Chase = 'escape' | 'autopilot' | 'takeOff';
/** This frame's chase: how they drive, and whose place and speed they measure by. */
const chase = { kind: 'escape' as Chase, v: 0, position: 0, vMax: 0, acc: 0, dec: 0 };
/** Where the car at hand is to go, and where it is. */
const goal = { v: 0, lane: 0, position: 0 };
/** Whether the player is boxed in: by a car ahead, and one beside him. */
const box = { ahead: false, beside: false };

function readChase(dt: number): void {
  const { P, ph } = KU;
  const takeOff = ph === 'kalkis' ? P : null;
  chase.kind = takeOff ? 'takeOff' : KU.oto ? 'autopilot' : 'escape';
  chase.v = takeOff ? takeOff.v : S.speed;
  chase.position = takeOff ? takeOff.x : S.dist;
  chase.vMax = takeOff ? C.copVmax + TAKE_OFF.faster : kuZv('copVmax');
  chase.acc = takeOff ? C.copAcc * TAKE_OFF.harder : kuZv('copAcc');
  chase.dec = takeOff ? C.copDec : kuZv('copDec');
  const gained = (chase.v - (KU.spPrev ?? chase.v)) / Math.max(dt, 0.001);
  KU.accP += (gained - KU.accP) * Math.min(1, dt / PULLING_AWAY.lag);
  KU.spPrev = chase.v;
}

function stagger(car: PoliceCar, dt: number): void {
  if (car.sal <= 0) return;
  const { tr } = car;
  car.sal = Math.max(0, car.sal - dt);
  const share = car.sal / C.ramSalT;
  const swing = STAGGER.rate * (C.ramSalT - car.sal);
  tr.salA = STAGGER.swing * share * Math.sin(swing);
  const v = Math.max(0, tr.v + STAGGER.speed * share * Math.cos(swing) * dt);
  placeOnRoad(tr, goal.position, v);
}

/** How many cars are further ahead. */
function placeOf(car: PoliceCar): number {
  let place = 0;
  for (const other of KU.cops) if (other !== car && isChasing(other) && trfPos(other.tr) > goal.position) place++;
  return place;
}

/** In single file behind the plane's tail. */
function chasePlane(car: PoliceCar): void {
  const slot = chase.position - C.carLen - TAKE_OFF.gap - placeOf(car) * (C.carLen + TAKE_OFF.spacing);
  goal.v = chase.v + clamp(0.35 * (slot - goal.position), -4, 12);
  goal.lane = car.i % 3;
}

function loseThem(): void {
  if (chase.kind !== 'takeOff' || KU.kopus || chase.v <= TAKE_OFF.lost) return;
  KU.kopus = true;
  kuMsg(_L('Polisler geride kaldı!'), CARGO_COL.great, 1.8);
  kuEv('kopus');
}

/** While the car drives itself they follow, and never touch it. */
function followCar(): void {
  const nearest = S.dist - 8;
  goal.v = Math.max(0, S.speed) + clamp(0.3 * (nearest - goal.position), -6, 14);
  if (goal.position <= nearest) return;
  goal.position = nearest;
  goal.v = Math.min(goal.v, Math.max(0, S.speed));
}

function avoidTraffic(car: PoliceCar, dt: number): void {
  const { vT, lnT } = kuKacinma(car, goal.position, goal.v, goal.lane, dt);
  goal.v = vT;
  goal.lane = lnT;
}

function chasePlayer(car: PoliceCar, dt: number): void {
  const role = kuTipTick(car, dt, goal.position);
  if (role) {
    goal.v = role.vT ?? goal.v;
    goal.lane = role.lnT ?? goal.lane;
  } else plainTarget(car, goal);
  if (KU.zorV) guard(avoidTraffic, car, dt);
}

const ATTACKING: readonly AttackState[] = ['one', 'hiza', 'tel', 'fren'];

function letPlayerPullAway(car: PoliceCar): void {
  const attacks = chase.kind === 'escape' && ATTACKING.includes(car.fst);
  const behind = chase.position - goal.position > PULLING_AWAY.behind;
  if (KU.accP > PULLING_AWAY.from && !attacks && behind && chase.v > PULLING_AWAY.least)
    goal.v = Math.min(goal.v, PULLING_AWAY.share * chase.v);
}

/** No front end may pass this place: none drives under the plane. */
function kuPolisYasak(): number | null {
  const { P, wr, res } = KU;
  return P && !wr && !res && (P.gnd || P.h < PLANE.low) ? P.x - PLANE.gap : null;
}

function keepOffPlane(): void {
  const { P } = KU;
  const limit = kuPolisYasak();
  if (!P || limit === null || goal.position + C.carLen <= limit || goal.position >= P.x + C.plLen) return;
  goal.position = limit - C.carLen;
  goal.v = Math.min(goal.v, P.v);
}

/** Close to the player none moves over into his lane: only he can bring about a side hit. */
function keepFromDiving(car: PoliceCar): void {
  const { lane } = car.tr;
  const aims = Math.round(goal.lane) === playerLane() || Math.round(car.tgt) === playerLane();
  if (closeToPlayer(goal.position) && aims && Math.abs(lane - S.laneVis) > 0.6) goal.lane = car.tgt = Math.round(lane);
}

function steer(car: PoliceCar, dt: number): void {
  const { tr } = car;
  if (car.lcCd <= 0 && Math.round(goal.lane) !== Math.round(car.tgt)) {
    car.tgt = goal.lane;
    car.lcCd = LANE_PAUSE;
  }
  tr.lane += clamp(car.tgt - tr.lane, -LANE_RATE * dt, LANE_RATE * dt);
}

function changeSpeed(car: PoliceCar, dt: number): void {
  const { tr, fst } = car;
  const wanted = goal.v - tr.v;
  const v = tr.v + clamp(wanted, -chase.dec * dt, chase.acc * dt);
  const flashes = fst === 'tel' && Math.sin(40 * KU.t) > 0;
  tr.brk = fst === 'fren' || flashes || (fst !== 'tel' && wanted < -0.5) ? 1 : 0;
  placeOnRoad(tr, goal.position, v);
}

function drive(car: PoliceCar, dt: number): void {
  stagger(car, dt);
  goal.v = Math.max(0, S.speed);
  goal.lane = S.lane;
  if (chase.kind === 'takeOff') chasePlane(car);
  else if (chase.kind === 'autopilot') followCar();
  else chasePlayer(car, dt);
  letPlayerPullAway(car);
  keepOffPlane();
  goal.v = clamp(goal.v, 0, chase.vMax);
  if (chase.kind === 'escape') {
    goal.lane = kuSeritAyir(car, goal.lane, goal.position);
    keepFromDiving(car);
  }
  changeSpeed(car, dt);
  steer(car, dt);
}

function noteLateral(car: PoliceCar, dt: number): void {
  const distance = Math.abs(car.tr.lane - S.laneVis);
  car.latV = car.latP === null ? 0 : (car.latP - distance) / dt;
  car.latP = distance;
}

function noteBox(car: PoliceCar): void {
  if (!isChasing(car)) return;
  const ahead = aheadOfPlayer(car);
  const beside = Math.abs(car.tr.lane - S.laneVis);
  if (ahead > 0 && ahead < 14 + C.carLen && inLaneVis(car.tr.lane)) box.ahead = true;
  if (Math.abs(ahead) < 8 && beside >= 0.6 && beside <= 1.4) box.beside = true;
}

function stepCar(car: PoliceCar, dt: number): void {
  if (car.st === 'bar') return;
  car.hitCd = Math.max(0, car.hitCd - dt);
  car.lcCd = Math.max(0, car.lcCd - dt);
  car.vurCd = Math.max(0, car.vurCd - dt);
  car.geri = Math.max(0, car.geri - dt);
  goal.position = trfPos(car.tr);
  if (car.st === 'kaza') {
    stepCrashed(car, dt, goal.position);
    leavePlayer(car, dt);
    return;
  }
  drive(car, dt);
  noteLateral(car, dt);
  if (chase.kind !== 'escape') return;
  meetPlayer(car);
  noteBox(car);
}

const leftBehind = (car: PoliceCar): boolean => car.st === 'kaza' && aheadOfPlayer(car) < -WRECKS_END;

function removeWrecks(): void {
  if (!KU.cops.some(leftBehind)) return;
  const gone = new Set(KU.cops.filter(leftBehind).map(({ tr }) => tr));
  removeTraffic((entry) => gone.has(entry));
  KU.cops = KU.cops.filter(({ tr }) => !gone.has(tr));
}

/** The pursuit, in every phase that has police. */
export function kuCopsTick(dt: number): void {
  kuAgrTick(dt);
  if (KU.zorV && KU.ph === 'kacis') kuFormasyon();
  spawnWaves();
  readChase(dt);
  loseThem();
  box.ahead = box.beside = false;
  for (const car of KU.cops) stepCar(car, dt);
  // Without this they would melt into one behind the car that drives itself.
  if (KU.zorV || KU.oto) kuAyir();
  const boxedIn = box.ahead && box.beside && S.speed < C.pinV;
  const held = boxedIn || (chase.kind === 'escape' && standsAmongPolice());
  KU.pinT = held ? KU.pinT + dt : Math.max(0, KU.pinT - dt);
  removeWrecks();
}
