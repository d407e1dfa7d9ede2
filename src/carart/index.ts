import { guard } from '../core/guard';
import { imgArrived } from '../shell/images';
import { vehicle } from '../vehicle/state';
import { KALIPER_IMG } from './calipers/baking';
import { kaliperTip } from './calipers/choice';
import { compNeeds } from './look';
import { tidyWorkshop } from './memory';
import { noteArrival } from './ownCar';
import { stokJantTaze } from './peers/store';
import { pcdSifirla } from './peers/trafficPaint';
import { STOCK_RIM_PICTURES, stokJantGorsel } from './stockRims';
import './peers/warmUp';

imgArrived.define(function imgArrived(name: string): void {
  if (STOCK_RIM_PICTURES.includes(name)) {
    stokJantTaze(name);
    // The cars under way may already have their plain rims.
    pcdSifirla();
  }
  noteArrival(name);
});

/** The names of the pictures that the player's car needs now, with the stock rims and its caliper. */
export function ownCarPictures(): string[] {
  const caliper = KALIPER_IMG[kaliperTip(vehicle.CAR)].ad;
  return [...compNeeds(), ...(stokJantGorsel() ? STOCK_RIM_PICTURES : []), caliper];
}

/** Starts clearing up after cars have been composed. */
export function startCarArt(): void {
  setInterval(() => guard(tidyWorkshop), 1000);
}
