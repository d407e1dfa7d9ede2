/** How fast a car can possibly be: a bound for what somebody claims to have driven, never a prediction. */

import { own } from '../core/json';
import { CAR_SPECS, type CarSpec } from './carSpecs.data';

const WATTS_PER_HP = 745.7;
/** What tuning, nitro and well-judged gear changes add to the power gained by parts, and to all of it. */
const TUNED = 1.55;
const BOOSTED = 1.45 * 1.08;
/** m/s². What the best tyres and wing hold, before the car's torque, grip and driven axles. */
const GRIP = 9;
const ALL_WHEELS = 1.22;
/** m/s. Below it the tyres set the limit, above it the power. */
const POWER_FROM = 140 / 3.6;

interface Bounds {
  acceleration: number;
  /** W for each kg. */
  power: number;
  top: number;
}

/** The speed at which the air takes all of the power, m/s. */
function topSpeed(watts: number): number {
  let speed = 0;
  while (0.38 * (1 + 0.00576 * speed) * speed ** 3 < watts) speed++;
  return speed;
}

function boundsOf({ hp: [stock, full], mass, tq, grip = 1, vcal = 1, drive }: CarSpec): Bounds {
  const watts = (stock + TUNED * (full - stock)) * vcal * BOOSTED * WATTS_PER_HP;
  return {
    acceleration: GRIP * tq ** 0.8 * grip * (drive === 'awd' ? ALL_WHEELS : 1),
    power: watts / mass,
    top: topSpeed(watts),
  };
}

const known = new Map<string, Bounds>();

/** A speed, m/s, that no car of this kind exceeds after so many metres, whatever it is fitted with. */
export function fastestAt(car: string, metres: number, startSpeed = 0): number {
  const spec = own(CAR_SPECS, car);
  if (!spec) return 0;
  const bounds = known.get(car) ?? boundsOf(spec);
  known.set(car, bounds);
  const { acceleration, power, top } = bounds;
  const launched = Math.sqrt(startSpeed ** 2 + 2 * acceleration * Math.max(0, metres));
  if (launched <= POWER_FROM) return launched;
  const before = Math.max(0, (POWER_FROM ** 2 - startSpeed ** 2) / (2 * acceleration));
  return Math.min(top, Math.cbrt(POWER_FROM ** 3 + 3 * power * (metres - before)));
}
