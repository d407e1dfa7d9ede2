import { guard } from '../core/guard';
import { startAdDemand } from './ads/demand';
import './buy/putOff';
import { GY_TICK_MS, gyBootTick } from './cars/bootWarmUp';
import { loadFilters } from './cars/filters';
import { loadNewCars } from './cars/newCars';

export function loadShop(): void {
  loadFilters();
  loadNewCars();
}

/** Starts making the showroom's pictures ahead. */
export function startShop(): void {
  startAdDemand();
  setInterval(() => guard(gyBootTick), GY_TICK_MS);
}
