/** One frame of a career level: clock, road, rules, goal. */

import { upgradeBlip } from '../../audio/sfx/chimes';
import { monoNow } from '../../core/clock';
import { guard } from '../../core/guard';
import { LNS } from '../../drive/lanes';
import { career, curLevel, isBotRace, LS, levelOver } from '../../drive/level';
import { ML } from '../../drive/loading';
import { vipDropState, walkPedestrians } from '../../drive/signals';
import { TONE } from '../../drive/tone';
import type { Level, TimeGate } from '../../drive/types/level';
import { percentText } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { spdK, spdN } from '../../i18n/units';
import { ustaLevelStart } from '../../mentor/coaching';
import { laneTick } from '../../physics/lanes/laneChange';
import { laneTrafficSpawn } from '../../physics/lanes/spawn';
import { jamWarnTick, trafficTick } from '../../physics/lanes/traffic';
import { cheerStart } from '../../render/fx/celebration';
import { PERFECT_BONUS } from '../../rules/rewards';
import { showMsg } from '../../vehicle/message';
import { kmh } from '../../vehicle/motion';
import { S } from '../../vehicle/state';
import { radarTick } from '../lanes/cameras';
import { polisTick } from '../police/pursuit';
import { spSeviyeOde } from '../progress/payment';
import { isReplay } from '../progress/progress';
import { lvlRank } from '../progress/ranks';
import { driveOn, y100Tick } from '../race/race';
import { dragTick } from './drag';
import { commonFail, levelFail, lose } from './failure';
import { rgiTick } from './reverseHint';
import { dockTick } from './stations';
import { taxiTick } from './taxi';
import { lvEvStart } from './telemetry';
import { brakeTestTick, shiftTick, sprintTick } from './trials';

/** A passenger who arrives this comfortable (per cent) adds the bonus (coins). */
const PERFECT_COMFORT = 90;

/**
 * The mentor's tip waits until loading is over and is tried once a run; on a replay the flag is
 * set without a tip.
 */
function guideThePlayer(dt: number): void {
  if (!LS.ustaStart && !ML.on) {
    LS.ustaStart = true;
    if (!isReplay()) guard(ustaLevelStart);
  }
  // Reversing faster than 0.1 m/s means that the player has followed the hint, so it goes out.
  if (S.speed < -0.1) career.PARK_HINT_ON = false;
  guard(rgiTick, dt);
}

/**
 * The two thresholds lie apart so that a temperature swinging around one of them does not repeat
 * the message. With a limit of 120 the warning comes above 112 and can come again only after the
 * oil has been below 105.
 */
function warnOfHotOil(limit: number): void {
  if (S.oilT < limit - 15) LS.oilWarned = false;
  else if (S.oilT > limit - 8 && !LS.oilWarned) {
    LS.oilWarned = true;
    showMsg(_L('YAĞ ÇOK SICAK! Kenara çek, kontağı kapat, dinlendir!'), TONE.danger, 3);
  }
}

/**
 * Gates must be sorted by distance, since only the next one is looked at. The loop credits several
 * gates passed in one frame, and because `LS.gi` only moves forward, rolling back and passing a
 * gate again adds nothing.
 */
function passGates(gates: readonly TimeGate[]): void {
  while (LS.gi < gates.length && S.dist >= gates[LS.gi].d) {
    const { add } = gates[LS.gi++];
    LS.bonusT += add;
    showMsg(`${_L('KAPI ')}${LS.gi} ✓  +${add}${_L(' sn')}`, TONE.go, 1.6);
    upgradeBlip();
  }
}

/**
 * Called only for levels with `lanes`, so time gates have no effect on other roads. Traffic is
 * spawned before it is moved, so new cars take part in the same frame.
 */
function laneRoadTick(level: Level, dt: number): void {
  laneTick(dt);
  laneTrafficSpawn(level);
  trafficTick(dt);
  if (LNS.jams.length) jamWarnTick();
  radarTick();
  if (level.gates) passGates(level.gates);
}

/**
 * Speed is tested before distance, so a car that gets there in the very frame in which it passes
 * `within` still wins. A failure here also returns false; the loss itself is recorded by
 * `levelFail`.
 */
function reachedSpeed(goal: number, within?: number): boolean {
  if (kmh() >= spdK(goal)) return true;
  if (within && S.dist > within) levelFail(`${_L('Mesafe bitti — ')}${spdN(goal)}${_L(' km/s göremedin!')}`);
  return false;
}

/**
 * Without a drop state, distance alone decides. With one, the car must slow to below 0.4 m/s
 * inside the zone: at 460 m and 5 m/s the VIP level goes on, with a single prompt to stop, and
 * past the zone it is lost.
 */
function reachedGoal(level: Level, goalDist: number): boolean {
  const drop = vipDropState(level, S.dist);
  if (!drop) return S.dist >= goalDist;
  if (drop.missed) return lose(_L('İniş noktasını kaçırdın! Yolcuyu bırakmak için DURMALIYDIN.'));
  if (!drop.inside) return false;
  if (Math.abs(S.speed) < 0.4) return true;
  if (!LS.dropWarn) showMsg(_L('İNİŞ NOKTASI — DUR ve yolcuyu bırak! (100 m içinde)'), TONE.info, 2.5);
  LS.dropWarn = true;
  return false;
}

/** Runs the level's one task; true when its goal is met. A task may also lose the level. */
function taskTick(level: Level, dt: number): boolean {
  // The first matching key decides and the rest are ignored: a level with both `spdGoal` and
  // `goalDist` is won by speed.
  if (level.taxi) return taxiTick(dt, level.taxi.fares);
  if (isBotRace(level)) return y100Tick(dt, level);
  if (level.polis) return polisTick(dt);
  if (level.drag) return dragTick(dt, level.drag);
  if (level.sprint) return sprintTick(level.sprint.target);
  if (level.shifts) return shiftTick(level.shifts.need);
  if (level.brakeTest) return brakeTestTick(level.brakeTest);
  if (level.spdGoal) return reachedSpeed(level.spdGoal, level.goalCap);
  if (level.check) return level.check(dt);
  // A pocket with centre -20 and width 3 accepts a standing car from -21.5 to -18.5 m. The two
  // seconds keep a car that already stands there from winning at the start.
  if (level.park) return LS.t > 2 && S.speed === 0 && Math.abs(S.dist - level.park.c) <= level.park.w / 2;
  return level.goalDist !== undefined && reachedGoal(level, level.goalDist);
}

/**
 * Comfort is judged here, after the task is met, so a passenger's minimum holds whatever the task
 * was. Falling short turns the win into a loss.
 */
function finish(level: Level): void {
  const { cargo } = S;
  if (cargo && cargo.hp < cargo.min) {
    levelFail(`${percentText(Math.round(cargo.hp), _L('Yolcu konforu çok düştü! (%'))} < ${percentText(cargo.min)})`);
    return;
  }
  career.lvlDoneT = 1;
  // Set before the payment below, which reads it for the bonus. A level without a passenger is
  // never perfect.
  LS.perfect = cargo !== null && cargo.hp >= PERFECT_COMFORT;
  LS.doneAt = monoNow();
  LS.rank = lvlRank();
  guard(cheerStart);
  spSeviyeOde(level, LS.perfect ? PERFECT_BONUS : 0);
}

/** The running level's step, last in every physics step. */
export function levelTick(dt: number): void {
  // Once the level is over, neither clock nor rules run any more; only `driveOn` does.
  const level = curLevel();
  if (levelOver()) {
    driveOn(level, dt);
    return;
  }
  guideThePlayer(dt);
  guard(lvEvStart);

  // Only ever switched on here, so a stalled engine does not stop the clock.
  if (S.running) LS.clockOn = true;
  if (LS.clockOn) LS.t += dt;
  if (level.peds) walkPedestrians(level.peds, dt);
  dockTick(level, dt);
  if (level.oilLim) warnOfHotOil(level.oilLim);
  if (level.lanes) laneRoadTick(level, dt);

  // A player who waits out a jumped start has crossed the line: no rule can catch them any more.
  const reason = LS.penW === null ? (commonFail(level) ?? level.fail?.(dt)) : null;
  // A broken rule beats a goal met in the same frame, because the task is then not run at all. A
  // task can lose the level itself, hence the second look at `career.lvlFailT` before finishing.
  if (reason) levelFail(reason);
  else if (taskTick(level, dt) && !career.lvlFailT) finish(level);
}
