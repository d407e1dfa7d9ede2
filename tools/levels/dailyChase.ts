/** Finds out whether the daily chase can be won, and lost. */

import { mulberry32 } from '../../src/core/random';
import { leaveModes } from '../../src/drive/mode';
import { msnSevAd } from '../../src/missions/chase/difficulty';
import { msnFailText } from '../../src/missions/chase/failText';
import { MSN } from '../../src/missions/chase/state';
import { startDailyChase } from '../../src/missions/chase/testKit';
import { physics } from '../../src/physics/physics';
import { S } from '../../src/vehicle/state';
import { FRAME, type Outcome } from './play';
import { pursueStep } from './pursuit';
import { RACE_ATTEMPTS, type Verdict } from './survey';

/**
 * Plays one chase to its result, or until MSN.on drops without one, which counts as lost. With
 * `onlyFollows` the pursuit is driven in the way that should lose it. The rank '-' becomes null,
 * like a missing result.
 */
function playChase(sev: number, onlyFollows: boolean): Outcome {
  startDailyChase(sev);
  while (MSN.on && !MSN.res) {
    S.time += FRAME;
    pursueStep(onlyFollows);
    physics(FRAME);
  }
  const { res, t: seconds } = MSN;
  const rank = !res || res.rank === '-' ? null : res.rank;
  return { won: res?.ok === 1, reason: res?.why ? msnFailText(res.why) : '', seconds, limit: 0, rank, fuel: S.fuel };
}

export function surveyDailyChase(sev: number): Verdict {
  const { random } = Math;
  Math.random = mulberry32(sev);
  try {
    let outcome = playChase(sev, false);
    for (let attempt = 1; attempt < RACE_ATTEMPTS && !outcome.won; attempt++) outcome = playChase(sev, false);
    // The spread has copied the outcome before the chase for `lostBy` runs, so that one cannot
    // change it. An empty reason turns into null, meaning that no loss was seen.
    return { ...outcome, ride: 'patrol car', style: msnSevAd(sev), lostBy: playChase(sev, true).reason || null };
  } finally {
    // Also done when a chase throws, so the next survey does not inherit the seeded Math.random.
    leaveModes();
    Math.random = random;
  }
}
