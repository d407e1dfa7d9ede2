/** The chase as a level of the career's police series. */

import { lvlDone } from '../../career/progress/progress';
import { noteLevelStart } from '../../career/run/telemetry';
import { guard } from '../../core/guard';
import { CHAPTERS } from '../../drive/level';
import { leaveModes } from '../../drive/mode';
import type { Rank } from '../../drive/types/level';
import { laneTick } from '../../physics/lanes/laneChange';
import { laneTrafficSpawn } from '../../physics/lanes/spawn';
import { trafficTick } from '../../physics/lanes/traffic';
import { lsSet } from '../../shell/storage';
import { spSeriSonuc } from '../series';
import { missions } from '../state';
import { p2EmpKur } from './emp/variant';
import { msnFailText } from './failText';
import { msnPlTaklaSurer } from './helpers';
import { msnStart } from './start';
import { MSN } from './state';
import { msnTick } from './tick';
import { MSN_CFG, MSN_TRF } from './tuning';
import type { ChaseResult } from './types';

/** True when the chase has started. */
export function spPolisBasla(ch: number, idx: number): boolean {
  const { key, levels } = CHAPTERS[ch];
  missions.SP_POLIS_BEK = { ch, idx, L: levels[idx] };
  const started = guard(() => {
    msnStart();
    return MSN.on && MSN.sp !== null;
  });
  missions.SP_POLIS_BEK = null;
  if (!started) {
    leaveModes();
    return false;
  }
  if (levels[idx].takip?.emp) guard(p2EmpKur);
  if (!lvlDone(key, idx)) lsSet('zq_lvch', key);
  guard(noteLevelStart);
  return true;
}

export function spPolisRank({ t, hp, civ }: Pick<ChaseResult, 't' | 'hp' | 'civ'>): Rank {
  const { rankFast, rankSlow } = MSN_CFG;
  if (hp < 40) return 'C';
  if (t <= rankFast && civ === 0 && hp >= 80) return 'S';
  return t <= (rankFast + rankSlow) / 2 ? 'A' : 'B';
}

export const spPolisDone = (result: ChaseResult): void => spSeriSonuc(true, { rank: spPolisRank(result) });

export const spPolisFail = ({ why }: ChaseResult): void => spSeriSonuc(false, { reason: msnFailText(why), why });

/** The level's step. Its card waits until the player's crash has come to rest. */
export function spPolisTick(dt: number): void {
  laneTick(dt);
  laneTrafficSpawn(MSN_TRF);
  trafficTick(dt);
  msnTick(dt);
  MSN.variant.step?.(dt);
  const { res } = MSN;
  if (!res || MSN.spGoster || msnPlTaklaSurer()) return;
  MSN.spGoster = 1;
  if (res.ok) spPolisDone(res);
  else spPolisFail(res);
}
