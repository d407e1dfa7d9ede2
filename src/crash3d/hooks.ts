import type { CarEntry } from '../render/state';
import { hook } from '../core/hook';

/** Adds the cargo mission's tumbling wrecks to the car list; tells how many. */
export const kuPlRcEkle = hook((_list: CarEntry[], _horizon: number, _viewDist: number): number => 0);
