/** Finds out whether the daily flight can be won, and lost. */

import { mulberry32 } from '../../src/core/random';
import { leaveModes } from '../../src/drive/mode';
import { kuFailText } from '../../src/missions/cargo/failText';
import { KU } from '../../src/missions/cargo/state';
import { startDailyCargo } from '../../src/missions/cargo/testKit';
import { physics } from '../../src/physics/physics';
import { S, vehicle } from '../../src/vehicle/state';
import { getawayStep } from './getaway';
import { FRAME, type Outcome } from './play';
import { getInto, stock } from './rides';
import { RACE_ATTEMPTS, type Verdict } from './survey';

/**
 * Runs until the mission ends or a result stands. Ending without a result counts as lost with an
 * empty reason. A limit of 0 and a null fuel leave those parts out of the printed line.
 */
function playFlight(sev: number, givesUp: boolean): Outcome {
  // A quick one brings the plane in fast, and a hard flight then has no road left.
  getInto(stock());
  startDailyCargo(sev);
  while (KU.on && !KU.res) {
    // The clock has to move here, since carryOut times its gear changes by S.time.
    S.time += FRAME;
    getawayStep(givesUp);
    physics(FRAME);
  }
  const { res, t: seconds } = KU;
  return {
    won: res?.ok === true,
    reason: res?.why ? kuFailText(res.why) : '',
    seconds,
    limit: 0,
    rank: null,
    fuel: null,
  };
}

/**
 * Seeds the random numbers once per survey: the same sev starts from the same sequence, while a
 * retry draws on further numbers and so can go differently.
 */
export function surveyDailyCargo(sev: number): Verdict {
  const { random } = Math;
  Math.random = mulberry32(sev);
  try {
    let outcome = playFlight(sev, false);
    for (let attempt = 1; attempt < RACE_ATTEMPTS && !outcome.won; attempt++) outcome = playFlight(sev, false);
    // Ride and style are read before the losing flight starts the mission anew.
    return { ...outcome, ride: vehicle.CAR, style: `mountain: ${KU.mz}`, lostBy: playFlight(sev, true).reason || null };
  } finally {
    leaveModes();
    Math.random = random;
  }
}
