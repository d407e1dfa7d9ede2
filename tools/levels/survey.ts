/** Finds out whether a level can be won, with how humble a car, and whether it can be lost. */

import { Y2_ZQR_MIN } from '../../src/career/levels/championships';
import { CHAPTERS } from '../../src/career/state';
import type { Level } from '../../src/career/types/level';
import { mulberry32 } from '../../src/core/random';
import { garage } from '../../src/garage/state';
import { UPG_MAX } from '../../src/vehicle/constants';
import { gearboxAvailable } from '../../src/vehicle/gears';
import { myZQR } from '../../src/vehicle/rating';
import { UPG, vehicle } from '../../src/vehicle/state';
import type { Outcome } from './play';
import { loseLevel, winLevel } from './play';

interface Ride {
  car: string;
  /** The level of every upgrade. */
  tuned: number;
}

/** What a player drives as the career goes on, from the starter car up. */
const RIDES: Ride[] = [
  { car: 'hatch', tuned: 0 },
  { car: 'hatch', tuned: 3 },
  { car: 'supra', tuned: 1 },
  { car: 'm765lt', tuned: 0 },
  { car: 'demon170', tuned: 0 },
  { car: 'huracan', tuned: 1 },
  { car: 'p992', tuned: 1 },
  { car: 'r34', tuned: 3 },
  { car: 'demon170', tuned: 3 },
];
/** Traffic and bots differ from run to run, so a lost race is tried again. */
const RACE_ATTEMPTS = 3;

export type Verdict = Outcome & { style: string; ride: string; lostBy: string | null };

function getInto({ car, tuned }: Ride): void {
  vehicle.CAR = car;
  for (const part of ['motor', 'turbo', 'clutch', 'tires', 'exhaust', 'brakes', 'radiator', 'inter'] as const)
    UPG[part] = tuned;
  UPG.gearbox = tuned === UPG_MAX && gearboxAvailable(car) ? 1 : 0;
}

/** Championship 150 is raced with about the rating that it recommends. */
const suits = ({ rec }: Level) => rec === undefined || myZQR() >= Math.max(Y2_ZQR_MIN, rec - 40);

/** The levels that no mission runs. */
export const needsNoMission = (level: Level): boolean => !level.takip && !level.kacak;

/** The same level always gets the same luck. */
export function surveyLevel(ch: number, idx: number): Verdict {
  const level = CHAPTERS[ch].levels[idx];
  const { random } = Math;
  Math.random = mulberry32(1000 * ch + idx);
  garage.MONEY = 10_000;
  try {
    let verdict: Omit<Verdict, 'lostBy'> | undefined;
    for (const ride of RIDES) {
      if (verdict?.won) break;
      getInto(ride);
      if (!suits(level)) continue;
      for (
        let attempt = 0;
        attempt < (level.lanes || level.y100 !== undefined ? RACE_ATTEMPTS : 1) && !verdict?.won;
        attempt++
      ) {
        verdict = { ...winLevel(ch, idx), ride: `${ride.car}+${ride.tuned} (${myZQR()})` };
      }
    }
    if (!verdict) throw new Error(`no car may start level ${idx + 1} of ${CHAPTERS[ch].key}`);
    return { ...verdict, lostBy: loseLevel(ch, idx) };
  } finally {
    Math.random = random;
  }
}
