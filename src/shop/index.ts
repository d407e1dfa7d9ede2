import { guard, report } from '../core/guard';
import { bridges, host } from '../host/bridges';
import { startAdDemand } from './ads/demand';
import { GY_TICK_MS, gyBootTick } from './cars/bootWarmUp';
import { loadFilters } from './cars/filters';
import { loadNewCars } from './cars/newCars';
import { loadRevocations } from './refunds/revocations';
import { askPricesSoon } from './store/prices';
import { takeStoreEvent } from './store/purchase';

export function loadShop(): void {
  loadFilters();
  loadNewCars();
  loadRevocations();
}

/** Connects the store, keeps ads loaded, and makes the showroom's pictures ahead. */
export function startShop(): void {
  bridges.__zqbill = takeStoreEvent;
  askPricesSoon();
  startAdDemand();
  setInterval(() => guard(gyBootTick), GY_TICK_MS);
}

/** The server says that its store and ad network are stand-ins: a plain browser may bring its own. */
export function bringStandIns(): void {
  if (!host.native) import('./standIns').then(({ startStandIns }) => startStandIns(), report);
}
