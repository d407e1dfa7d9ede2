import { guard } from '../core/guard';
import { imgArrived } from '../shell/images';
import { compNeeds } from './look';
import { tidyWorkshop } from './memory';
import { noteArrival } from './ownCar';
import { isitMenuTick, onPisirTick } from './peers/idleBaking';
import { stokJantTaze } from './peers/store';
import { STOCK_RIM_PICTURES, stokJantGorsel } from './stockRims';
import './peers/trafficPaint';
import './peers/warmUp';

imgArrived.define(function imgArrived(name: string): void {
  if (STOCK_RIM_PICTURES.includes(name)) stokJantTaze(name);
  noteArrival(name);
});

/** The names of the pictures that the player's car needs now, the stock rims included. */
export function ownCarPictures(): string[] {
  return stokJantGorsel() ? [...compNeeds(), ...STOCK_RIM_PICTURES] : compNeeds();
}

/** Starts making cars ahead on the menus, and clearing up afterwards. */
export function startCarArt(): void {
  setInterval(() => guard(isitMenuTick), 400);
  setInterval(() => guard(onPisirTick), 700);
  setInterval(() => guard(tidyWorkshop), 1000);
}
