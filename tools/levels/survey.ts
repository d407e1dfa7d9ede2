/** Finds out whether a level can be won, with how humble a car, and whether it can be lost. */

import { Y2_ZQR_MIN } from '../../src/career/levels/championships';
import { mulberry32 } from '../../src/core/random';
import { CHAPTERS } from '../../src/drive/level';
import { leaveModes } from '../../src/drive/mode';
import type { Level } from '../../src/drive/types/level';
import { setBalance } from '../../src/garage/wallet';
import { myZQR } from '../../src/vehicle/rating';
import type { Outcome } from './play';
import { loseLevel, winLevel } from './play';
import { earnedBefore, getInto, ridesWithin } from './rides';

/** Traffic and bots differ from run to run, so a lost race is tried again. */
export const RACE_ATTEMPTS = 3;

export type Verdict = Outcome & { style: string; ride: string; lostBy: string | null };

/** Championship 150 is raced with about the rating that it recommends. */
const suits = ({ rec }: Level) => rec === undefined || myZQR() >= Math.max(Y2_ZQR_MIN, rec - 40);

/** A chase is driven in the patrol car, whatever the player owns. */
function surveyChase(ch: number, idx: number): Verdict {
  let outcome = winLevel(ch, idx);
  for (let attempt = 1; attempt < RACE_ATTEMPTS && !outcome.won; attempt++) outcome = winLevel(ch, idx);
  const lostBy = loseLevel(ch, idx);
  leaveModes();
  return { ...outcome, ride: 'patrol car', lostBy };
}

/** The same level always gets the same luck. */
export function surveyLevel(ch: number, idx: number): Verdict {
  const level = CHAPTERS[ch].levels[idx];
  const { random } = Math;
  Math.random = mulberry32(1000 * ch + idx);
  setBalance(10_000);
  try {
    if (level.takip) return surveyChase(ch, idx);
    let verdict: Omit<Verdict, 'lostBy'> | undefined;
    for (const ride of ridesWithin(earnedBefore(ch, idx))) {
      if (verdict?.won) break;
      getInto(ride);
      if (!suits(level)) continue;
      for (
        let attempt = 0;
        attempt < (level.lanes || level.kacak || level.y100 !== undefined ? RACE_ATTEMPTS : 1) && !verdict?.won;
        attempt++
      ) {
        verdict = { ...winLevel(ch, idx), ride: `${ride.car}+${ride.tuned} (${myZQR()})` };
      }
    }
    if (!verdict) throw new Error(`no car that a player can afford may start level ${idx + 1} of ${CHAPTERS[ch].key}`);
    return { ...verdict, lostBy: loseLevel(ch, idx) };
  } finally {
    Math.random = random;
  }
}
