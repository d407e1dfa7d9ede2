/** Finds out whether the container heist can be won in a car, and lost. */

import { mulberry32 } from '../../src/core/random';
import { leaveModes } from '../../src/drive/mode';
import { msn3FailText } from '../../src/missions/heist/failText';
import { MSN3 } from '../../src/missions/heist/state';
import { startHeist } from '../../src/missions/heist/testKit';
import { GOREV } from '../../src/missions/state';
import { physics } from '../../src/physics/physics';
import { myZQR } from '../../src/vehicle/rating';
import { S } from '../../src/vehicle/state';
import { FRAME, type Outcome } from './play';
import { getInto, stock } from './rides';
import { robStep } from './robbery';
import { RACE_ATTEMPTS, type Verdict } from './survey';

/** A slow car and a fast one: the heist grows with the rating. */
export const HEIST_CARS = ['hatch', 'huracan'];

function playHeist(car: string, onlyDrives: boolean): Outcome {
  getInto(stock(car));
  startHeist();
  // Nobody is to be told how it ends.
  GOREV.oturum = null;
  while (MSN3.on && !MSN3.res) {
    S.time += FRAME;
    robStep(onlyDrives);
    physics(FRAME);
  }
  const { res, t: seconds } = MSN3;
  const rank = !res || res.rank === '-' ? null : res.rank;
  return { won: res?.ok === 1, reason: res?.why ? msn3FailText(res.why) : '', seconds, limit: 0, rank, fuel: S.fuel };
}

export function surveyDailyHeist(car: string): Verdict {
  const { random } = Math;
  Math.random = mulberry32(1);
  try {
    let outcome = playHeist(car, false);
    for (let attempt = 1; attempt < RACE_ATTEMPTS && !outcome.won; attempt++) outcome = playHeist(car, false);
    return { ...outcome, ride: `${car} (${myZQR()})`, style: 'heist', lostBy: playHeist(car, true).reason || null };
  } finally {
    leaveModes();
    Math.random = random;
  }
}
