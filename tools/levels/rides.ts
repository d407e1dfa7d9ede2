/** The cars that the driver buys as the career goes on, with no money but its first wins'. */

import { CHAPTERS } from '../../src/drive/level';
import { leaveModes } from '../../src/drive/mode';
import type { Level } from '../../src/drive/types/level';
import { carPrice, upgradePrice } from '../../src/rules/prices';
import { UPG_MAX } from '../../src/vehicle/constants';
import { gearboxAvailable } from '../../src/vehicle/gears';
import { UPG, vehicle } from '../../src/vehicle/state';

interface Ride {
  car: string;
  /** The stage of every upgrade. */
  tuned: number;
}

const STARTER = 'hatch';
const PARTS = ['motor', 'turbo', 'clutch', 'tires', 'exhaust', 'brakes', 'radiator', 'inter'] as const;
const stagesOf = (car: string): Ride[] => Array.from({ length: UPG_MAX + 1 }, (_, tuned) => ({ car, tuned }));

/** In the order of buying: each is one purchase away from the one before. */
const RIDES = [...stagesOf(STARTER), ...stagesOf('r34')];

const hasGearbox = ({ car, tuned }: Ride) => tuned === UPG_MAX && gearboxAvailable(car);

function priceOfStep(ride: Ride): number {
  const { car, tuned } = ride;
  if (tuned === 0) return car === STARTER ? 0 : carPrice(car);
  const gearbox = hasGearbox(ride) ? upgradePrice(car, 'gearbox', 1) : 0;
  return PARTS.reduce((coins, part) => coins + upgradePrice(car, part, tuned), gearbox);
}

/** The levels that no mission runs. */
const needsNoMission = (level: Level): boolean => !level.takip && !level.kacak;

/** The coins of a player who has won every earlier level once. */
export function earnedBefore(ch: number, idx: number): number {
  const earlier = CHAPTERS.slice(0, ch + 1).flatMap(({ levels }, at) => (at < ch ? levels : levels.slice(0, idx)));
  return earlier.filter(needsNoMission).reduce((coins, { r }) => coins + r, 0);
}

/** The rides that so many coins pay for together, the humblest first. */
export function ridesWithin(coins: number): Ride[] {
  let spent = 0;
  return RIDES.filter((ride) => {
    spent += priceOfStep(ride);
    return spent <= coins;
  });
}

/** What the daily missions are driven in, whatever the last level was won with. */
export const stock = (car = STARTER): Ride => ({ car, tuned: 0 });

export function getInto(ride: Ride): void {
  // While a mission lends a car, the one that it gives back would take this one's place.
  leaveModes();
  vehicle.CAR = ride.car;
  for (const part of PARTS) UPG[part] = ride.tuned;
  UPG.gearbox = hasGearbox(ride) ? 1 : 0;
}
