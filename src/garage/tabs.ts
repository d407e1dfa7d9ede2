/** Which tab of the garage is open. */

import type { Rect } from '../core/geometry';
import { KIT_CARS } from '../rules/carTables';
import { vehicle } from '../vehicle/state';
import { type GarageTab, garage } from './state';
import { viewFitted } from './variants';

/** The panel shows a carousel: rims, or the body of a car that has whole kits. */
export const garCarousel = (): boolean =>
  garage.GTAB === 'wheels' || (garage.GTAB === 'body' && KIT_CARS.has(vehicle.CAR));

/** Opens a tab afresh: previews end, and a tab of one part selects it. */
export function garEnterTab(tab: GarageTab): void {
  garage.GTAB = tab;
  viewFitted();
  if (tab === 'body') garage.GARAGE_SEL = garCarousel() ? 'kit' : null;
  else garage.GARAGE_SEL = tab === 'mech' ? null : tab;
}

/** The back button of the garage and of the car shop. */
export const GARAGE_BACK: Rect = { x: 10, y: 12, w: 52, h: 34 };

/** The car shop's tab that leads to the garage. */
export const TAB_MECH: Rect = { x: 68, y: 12, w: 150, h: 34 };
