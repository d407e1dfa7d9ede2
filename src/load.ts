/** Loads every room, and runs the steps of the start that need no browser. Tests in Node start the game with it. */
import { loadVehicle } from './vehicle';
import { loadGarage } from './garage';
import './carart';
import { loadAudio } from './audio';
import './audio/sfx';
import { loadMaps } from './maps';
import './render';
import { loadLamps } from './render/cars/lampViews';
import { loadDamage } from './render/fx';
import { loadCareer } from './career';
import { loadScreens } from './screens';
import './shop';
import './multiplayer';
import './profile';
import { loadStandInName } from './profile/standInName';
import { loadFirstRun } from './firstrun';

/** Reads the save. The order matters: prices and garage, the active car, its damage, then the career. */
export function loadGame(): void {
  loadMaps();
  loadGarage();
  loadDamage();
  loadVehicle();
  loadLamps();
  loadCareer();
  loadStandInName();
  loadFirstRun();
  loadScreens();
  loadAudio();
}
