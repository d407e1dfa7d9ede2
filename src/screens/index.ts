import { lsGet } from '../shell/storage';
import './career/screen';
import './carPark/sound';
import { meetCacheOpen } from './carPark/thumbnailStore';
import './menu/mapSelect';
import './menu/screen';
import './menu/taps';
import { MLITE } from './state';
import './dyno/screen';
import './garage/screen';
import './garage/tuningScreen';

export function loadScreens(): void {
  MLITE.force = lsGet('zq_mlite');
}

export function startScreens(): void {
  void meetCacheOpen();
}
