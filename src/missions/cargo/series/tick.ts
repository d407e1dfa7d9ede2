/** One frame of an escape: the series' rules around the mission's own. Their order matters. */

import { guard } from '../../../core/guard';
import { KU_PL_CFG } from '../../../crash3d/police/settings.data';
import { kuSpCepBirak } from '../demolition/pocket';
import { kuYkSinBitir } from '../demolition/slowMotion';
import { kuYkTick } from '../demolition/step';
import { runOut } from '../police/runOut';
import { KU } from '../state';
import { kuSpAgrTick } from './aggression';
import { kuSpYakTick } from './catching';
import { kuSpYolVer } from './civilians';
import { isFleeing } from './controls';
import { kuSpCopTaklaTick } from './crash/flatFlip';
import { kuSpSelTick } from './flash';
import { kuSpKornaTick } from './horn';
import { kuSpArkaTick, noteSpeeds } from './rearHit';
import { kuSpBasari, stepResult } from './result';
import { kuSpTaklaTick } from './rollover';
import { kuSpSivilAyir } from './separation';
import { KC_KZ } from './tuning.data';
import type { FugitiveRun } from './types';

function growWreckPool(run: FugitiveRun): void {
  run.maxW0 ??= KU_PL_CFG.maxW;
  KU_PL_CFG.maxW = Math.max(KU_PL_CFG.maxW, KC_KZ.maxW);
}

function stepCivilians(run: FugitiveRun, dt: number): void {
  guard(kuSpYolVer, run, dt);
  guard(kuSpKornaTick, dt);
  guard(kuSpSelTick, run, dt);
}

function stepDemolition(dt: number): void {
  try {
    kuYkTick(dt);
  } catch (error) {
    if (KU.sp?.yk) KU.sp.yk.hata = String(error);
    guard(kuYkSinBitir);
  }
}

/** The mission is over, and the career's card lies over the road. */
function underCard(dt: number): void {
  kuSpCepBirak(true);
  runOut(dt);
}

export function stepSeries(run: FugitiveRun, dt: number, stepMission: (dt: number) => void): void {
  if (run.bitti) {
    underCard(dt);
    return;
  }
  if (isFleeing()) stepCivilians(run, dt);
  noteSpeeds();
  stepMission(dt);
  if (run.tk) guard(kuSpTaklaTick, run.tk, dt);
  stepDemolition(dt);
  guard(kuSpCopTaklaTick, dt);
  if (!KU.on || KU.sp !== run) return;
  guard(kuSpSivilAyir, dt);
  growWreckPool(run);
  guard(kuSpArkaTick);
  kuSpYakTick(run, dt);
  if (!run.ucak && KU.ph === 'kacis' && KU.tPh >= run.kacisT) kuSpBasari(run);
  stepResult(run, dt);
  if (!run.bitti) guard(kuSpAgrTick, dt);
}
