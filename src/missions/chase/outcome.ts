/** How a chase ends: its score and the one result record. */

import { guard } from '../../core/guard';
import { clamp01 } from '../../core/math';
import type { Rank } from '../../drive/types/level';
import { S } from '../../vehicle/state';
import { gorevMsnSonuc } from '../report';
import { msnLog } from './helpers';
import { msnPat2Snap } from './partners/arrestCars';
import { msnSirenStop } from './sound/siren';
import { MSN } from './state';
import { MSN_CFG } from './tuning';
import type { ChaseResult, Failure } from './types';

/** The score of time, clean driving and health. The letter goes by the score before it is rounded. */
export function msnRank(): { P: number; rank: Rank } {
  const { rankFast, rankSlow } = MSN_CFG;
  const quick = clamp01((rankSlow - MSN.t) / (rankSlow - rankFast));
  const clean = Math.max(0, 1 - 0.15 * MSN.rearHits - 0.1 * MSN.sqBroken);
  const score = 35 * quick + 35 * clean + 30 * clamp01(MSN.hp / 100);
  return { P: Math.round(score), rank: score >= 90 ? 'S' : score >= 75 ? 'A' : score >= 55 ? 'B' : 'C' };
}

/** Takes a hint away, and the slow motion with it. */
export function endHint(): void {
  MSN.tut.live = null;
  MSN.slowK = 1;
}

function finish(verdict: Pick<ChaseResult, 'ok' | 'why' | 'how' | 'rank' | 'P'>, logged: string): void {
  const { t, method, hp, rearHits: rear, sqBroken: sqb, slipT, civHits: civ } = MSN;
  MSN.res = { ...verdict, t, method, hp: Math.round(hp), rear, sqb, slipT, civ };
  MSN.ph = 'result';
  MSN.sqHold = MSN.ann = null;
  endHint();
  msnSirenStop();
  msnLog(logged);
  if (!MSN.sp) guard(gorevMsnSonuc, MSN.res, MSN);
}

export function msnWin(): void {
  if (MSN.ph === 'result') return;
  finish({ ok: 1, how: MSN.pitHow, ...msnRank() }, 'win');
  msnPat2Snap();
}

export function msnFail(why: Failure): void {
  if (MSN.ph === 'result') return;
  finish({ ok: 0, why, rank: '-' }, `fail:${why}`);
  if (MSN.spk?.st !== 'hit') MSN.spk = null;
  S.gas = 0;
  S.brake = 0;
}
