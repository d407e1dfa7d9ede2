import { guard } from '../core/guard';
import { loadAllowances } from './allowances';
import { GY_TICK_MS, gyBootTick } from './cars/bootWarmUp';
import { loadFilters } from './cars/filters';
import { loadNewCars } from './cars/newCars';
import './adFailure';
import './cars/screen';
import './cars/taps';
import './market/closedTabs';
import './market/skinScreen';

export function loadShop(): void {
  loadAllowances();
  loadFilters();
  loadNewCars();
}

/** Starts making the showroom's pictures ahead. */
export function startShop(): void {
  setInterval(() => guard(gyBootTick), GY_TICK_MS);
}
