/** The car park at night, behind the main menu, the settings and the market. */

import { lsGet } from '../shell/storage';
import './sound';
import { MLITE } from './state';
import { meetCacheOpen } from './thumbnailStore';

export function loadCarPark(): void {
  MLITE.force = lsGet('zq_mlite');
}

export function startCarPark(): void {
  void meetCacheOpen();
}
