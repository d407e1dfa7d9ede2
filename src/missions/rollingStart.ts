import { wheelRpm } from '../vehicle/factors';
import { carFinal, carGearOrder, forwardGears, gearRatio } from '../vehicle/gears';
import { RTOP } from '../vehicle/revs';
import { type Gear, S } from '../vehicle/state';

/** Sets the car rolling (m/s), in the highest gear that still turns the engine so fast. */
export function rollIn(speed: number, leastRevs: number): void {
  const revsIn = (gear: Gear) => wheelRpm(speed, gearRatio(gear) * carFinal());
  const gear = forwardGears().findLast((each) => revsIn(each) >= leastRevs) ?? '1';
  const rpm = Math.min(revsIn(gear), RTOP() - 600);
  Object.assign(S, { speed, gear, rpm, leverPos: carGearOrder().indexOf(gear) });
}
