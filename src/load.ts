/** Loads every room, and runs the steps of the start that need no browser. Tests in Node start the game with it. */

import { loadGarage } from './garage';
import { loadDamage } from './garage/damageStore';
import { loadVehicle } from './vehicle';
import './carart';
import { loadAudio } from './audio';
import './audio/sfx';
import { loadMaps } from './maps';
import './render';
import { loadCareer } from './career';
import { loadLamps } from './render/cars/lampViews';
import { loadEffects } from './render/fx';
import { loadScreens } from './screens';
import { loadShop } from './shop';
import './multiplayer';
import { loadFirstRun } from './firstrun';
import { loadProfile } from './profile';
import { loadStandInName } from './profile/standInName';

/** Reads the save. The order matters: prices, profile and garage, the active car, its damage, then the career. */
export function loadGame(): void {
  loadMaps();
  loadProfile();
  loadGarage();
  loadDamage();
  loadEffects();
  loadVehicle();
  loadLamps();
  loadCareer();
  loadShop();
  loadStandInName();
  loadFirstRun();
  loadScreens();
  loadAudio();
}
