/** What a heist is worth. */

import { clamp01, roundTo } from '../../core/math';
import type { Rank } from '../../drive/types/level';
import { MSN3 } from './state';
import { MSN3_CFG as C } from './tuning.data';
import type { Failure, HeistResult } from './types';

/**
 * They add up to 100, so the bonus for crashed police can only make up for points lost elsewhere.
 */
const SHARES = { time: 35, hooks: 25, freedom: 25, health: 15 };
/** So many seconds on the catch timer leave nothing of its share. */
const CATCH_WORST = 8;
/**
 * Further crashed police cars add nothing to the bonus.
 */
const COPS_COUNTED = 2;

/** The letter goes by the score before it is rounded. */
export function msn3Rank(): { P: number; L: Rank } {
  // Full marks at `rankFast` or quicker, nothing at `rankSlow` or later, and a straight line
  // between them.
  const time = clamp01((C.rankSlow - MSN3.t) / (C.rankSlow - C.rankFast));
  // Two misses and three perfect hooks give 1 - 0.4 + 0.3 = 0.9, which is 22.5 of the 25 points.
  // Perfect hooks can make up for misses but not go beyond 1.
  const hooks = clamp01(1 - 0.2 * MSN3.miss + 0.1 * MSN3.perfect);
  const freedom = clamp01(1 - MSN3.catchTotal / CATCH_WORST);
  const health = clamp01(MSN3.hp / 100);
  const bonus = C.rankCopBonus * Math.min(COPS_COUNTED, MSN3.copCrash);
  const parts = SHARES.time * time + SHARES.hooks * hooks + SHARES.freedom * freedom + SHARES.health * health;
  const score = Math.min(100, parts + bonus);
  // A score of 89.6 is therefore shown as 90 but gets an A.
  return { P: Math.round(score), L: score >= 90 ? 'S' : score >= 75 ? 'A' : score >= 55 ? 'B' : 'C' };
}

/**
 * A lost heist isn't rated at all: it gets 0 points and a dash, whatever was achieved until then.
 */
export function msn3Res(won: boolean, why: Failure | '' = ''): HeistResult {
  const { miss, perfect, polHits, relMissed, copCrash, civCrash, copRespawn, blokHit } = MSN3;
  const { P, L } = won ? msn3Rank() : ({ P: 0, L: '-' } as const);
  return {
    ...{ ok: won ? 1 : 0, why, t: roundTo(MSN3.t, 1), tAll: roundTo(MSN3.tAll, 1), miss, perfect },
    ...{ catchT: roundTo(MSN3.catchTotal, 1), hp: Math.round(MSN3.hp), rank: L, P, civ: MSN3.civHits, polHits },
    ...{ stumbles: MSN3.stumbleN, relMissed, prog: roundTo(MSN3.prog, 2), copCrash, civCrash, copRespawn },
    ...{ atak: MSN3.atakN, blok: MSN3.blokN, blokHit },
  };
}
