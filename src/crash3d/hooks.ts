import { hook } from '../core/hook';
import type { CarEntry } from '../render/state';

/** Adds the cargo mission's tumbling wrecks to the car list; tells how many. */
export const kuPlRcEkle = hook((_list: CarEntry[], _horizon: number, _viewDist: number): number => 0);
