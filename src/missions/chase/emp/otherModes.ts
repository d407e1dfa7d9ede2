/** The other ways to fire the EMP, which `kip` selects in place of the firing bar: aim, net, lock and side arc. */

import { vib } from '../../../audio/sfx/haptics';
import { clamp01 } from '../../../core/math';
import { onRoad, trfPos } from '../../../drive/traffic';
import { laneGroundY } from '../../../render/lanes';
import { S } from '../../../vehicle/state';
import { msnGap } from '../helpers';
import { msnTone } from '../sound/cues';
import { MSN } from '../state';
import { MSN_CFG as C } from '../tuning';
import type { ChaseCar } from '../types';
import { dropEmpPress } from './firingBar';
import { inRange, p2EmpKullanilir, p2EmpMenzilde, p2SeritSinir } from './ready';
import { p2EmpVur, p2Firlat, p2Iska } from './shot';
import { P2EMP } from './tuning.data';
import type { Emp, LaneAim, Net, ShotResult } from './types';

/** What a shot at a lane will do (karar: verdict). */
function p2Karar(thief: ChaseCar, lane: number): ShotResult {
  if (!p2EmpMenzilde()) return 'menzil';
  // With a tolerance of 0.5, a thief at 1.4 on his way across is hit by a shot at lane 1 (0.4 off)
  // but not at lane 2 (0.6 off).
  return Math.abs(thief.lane - lane) < P2EMP.serit.tol ? 'tam' : 'nisan';
}

/** 1 when the next lane is drawn lower on the screen, else −1. */
const p2SeritYon = (): number => (laneGroundY(1) >= laneGroundY(0) ? 1 : -1);

function aimAtLane(aim: LaneAim, lane: number): void {
  if (lane === aim.lane) return;
  aim.lane = lane;
  vib(8);
  msnTone(620 + 90 * lane, 0.05, 0.04);
}

/** Aims (nişan) at the player's own lane first. */
export function p2NisanBasla(finger: number | 'x', y: number): void {
  const { emp } = MSN;
  if (!emp || MSN.press || !p2EmpKullanilir()) return;
  emp.nis = { lane: p2SeritSinir(S.laneVis), t: 0, dir: 1, y0: y, lane0: null };
  MSN.press = { id: finger, mode: 'emp' };
}

export function moveAim(aim: LaneAim, y: number): void {
  const way = y - aim.y0;
  // Until the finger has gone half a step, 15 units, the aim keeps stepping by itself; setting
  // `lane0` ends that for good.
  if (aim.lane0 === null && Math.abs(way) < P2EMP.serit.adimPx / 2) return;
  aim.lane0 ??= aim.lane;
  // Counted from `lane0` and not from the current lane, else the same way would be added again at
  // each move. 50 units give 50 / 30, rounded to 2 lanes.
  aimAtLane(aim, p2SeritSinir(aim.lane0 + Math.round(way / P2EMP.serit.adimPx) * p2SeritYon()));
}

export function releaseAim(emp: Emp): void {
  if (!emp.nis) return;
  // Lifting the finger only starts the charge; `chargeTick` fires at this lane once it is full.
  emp.sarj = { t: 0, lane: emp.nis.lane };
  emp.nis = null;
  dropEmpPress();
  msnTone(700, 0.08, 0.05);
}

function aimTick(emp: Emp, aim: LaneAim, dt: number): void {
  if (MSN.ph !== 'go') {
    emp.nis = null;
    dropEmpPress();
    return;
  }
  aim.t += dt;
  if (aim.lane0 !== null || aim.t < P2EMP.serit.oto) return;
  // Subtracted rather than zeroed, so that what a frame overshoots counts towards the next step.
  aim.t -= P2EMP.serit.oto;
  if (!onRoad(aim.lane + aim.dir)) aim.dir = aim.dir === 1 ? -1 : 1;
  aimAtLane(aim, p2SeritSinir(aim.lane + aim.dir));
}

function chargeTick(emp: Emp, thief: ChaseCar, dt: number): void {
  if (!emp.sarj) return;
  emp.sarj.t += dt;
  // Outside `go` the wait is skipped, so that the charge is cleared below without a shot.
  if (MSN.ph === 'go' && emp.sarj.t < P2EMP.serit.sarj) return;
  const { lane } = emp.sarj;
  emp.sarj = null;
  // The verdict falls now, not at the release: the thief can still leave the lane, or the range,
  // during the charge.
  if (MSN.ph === 'go') p2Firlat(lane, p2Karar(thief, lane));
}

/** Drops a net (mayın: mine) behind the car. */
export function p2MayinBirak(): void {
  const { emp } = MSN;
  if (!emp || !p2EmpKullanilir()) return;
  emp.mayin = { st: 'at', t: 0, pos: S.dist - P2EMP.mayin.arkaM, lane: S.laneVis };
  // Holds only until the net hits or is wasted, which sets `emp.cd` anew, to 4 s or 2.5 s.
  emp.cd = P2EMP.mayin.cd;
}

function endNet(net: Net, st: 'patla' | 'son'): void {
  net.st = st;
  net.t = 0;
  if (st === 'patla') p2EmpVur();
  else p2Iska();
}

function p2MayinTick(emp: Emp, net: Net, thief: ChaseCar, dt: number): void {
  const { atSn, sn, sonSn, arkaM, boy, tol, gecM } = P2EMP.mayin;
  net.t += dt;
  const ended = net.st === 'patla' || net.st === 'son';
  if (MSN.ph !== 'go' || (ended && net.t >= sonSn)) emp.mayin = null;
  // A net that has ended stays where it was, as the lines below no longer drag it; its record
  // lasts `sonSn` longer and blocks the next shot meanwhile.
  if (!emp.mayin || ended) return;
  net.pos = S.dist - arkaM;
  net.lane = S.laneVis;
  if (net.t < atSn) return;
  net.st = 'yer';
  const tail = trfPos(thief) - net.pos;
  // `tail` runs from the net's front to the thief's tail, and the net reaches `boy` back from
  // there. So his nose must be no more than 7 m behind the front, and his tail no more than 1 m
  // ahead of it.
  if (tail + C.carLen >= -boy && tail <= 1 && Math.abs(thief.lane - net.lane) < tol) endNet(net, 'patla');
  else if (net.t > sn || tail > gecM) endNet(net, 'son');
}

/** Locks on (kilit: lock) while the thief is ahead and near. */
function p2KilitTick(emp: Emp, thief: ChaseCar, dt: number): void {
  const { m, tol, dolSn, bosSn } = P2EMP.kilit;
  const sees = inRange(msnGap(), m) && Math.abs(thief.lane - S.laneVis) <= tol && !emp.kanca;
  const before = emp.kilit;
  // A half-full lock is gone after 0.25 s without sight. The clamp stops at exactly 1, which the
  // comparisons with 1 here and in `p2KilitAtes` rely on.
  emp.kilit = clamp01(before + (sees ? dt / dolSn : -dt / bosSn));
  if (before === 1 || emp.kilit < 1) return;
  vib(15);
  msnTone(1180, 0.08, 0.05);
}

/** A full lock never misses. */
export function p2KilitAtes(): void {
  const { emp, tr: thief } = MSN;
  if (!emp || !thief || !p2EmpKullanilir()) return;
  const own = p2SeritSinir(S.laneVis);
  // Only a full lock picks the thief's lane, and it still needs the range; anything less is a
  // plain shot along the player's own lane.
  if (emp.kilit === 1 && p2EmpMenzilde()) p2Firlat(p2SeritSinir(thief.lane), 'tam');
  else p2Firlat(own, p2Karar(thief, own));
  emp.kilit = 0;
}

/** The thief is beside the player. */
export const p2YakinHizada = (): boolean =>
  MSN.tr !== null && inRange(Math.abs(MSN.tr.lane - S.laneVis), P2EMP.yakin.serit) && inRange(msnGap(), P2EMP.yakin.m);

export function p2YakinAtes(): void {
  const { emp } = MSN;
  if (!emp || !p2EmpKullanilir()) return;
  const ok = p2YakinHizada();
  // No charge and no harpoon here: the touch itself decides, and the arc's record is for its
  // display and keeps the button blocked for `arkSn`.
  emp.ark = { t: 0, ok: ok ? 1 : 0 };
  if (ok) p2EmpVur();
  else p2Iska();
}

/**
 * Each part waits for its own record, whichever mode is set; the lock has only a number, so it
 * asks for `kip`.
 */
export function otherModesTick(emp: Emp, thief: ChaseCar, dt: number): void {
  if (emp.nis) aimTick(emp, emp.nis, dt);
  chargeTick(emp, thief, dt);
  if (emp.mayin) p2MayinTick(emp, emp.mayin, thief, dt);
  if (P2EMP.kip === 'C') p2KilitTick(emp, thief, dt);
  if (!emp.ark) return;
  emp.ark.t += dt;
  if (emp.ark.t >= P2EMP.yakin.arkSn) emp.ark = null;
}
