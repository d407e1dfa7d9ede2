/** Loads every room, and runs the steps of the start that need no browser. Tests in Node start the game with it. */

import { loadAccount } from './account';
import { loadAds } from './ads';
import { loadModes } from './app/modes';
import { SCREENS } from './app/screens';
import { loadGarage } from './garage';
import { restoreActiveCar } from './garage/activeCar';
import { loadDamage } from './garage/damageStore';
import { loadControlSettings } from './physics/controls/settings';
import { setScreens } from './shell/navigation';
import { finishDeal } from './shell/storage';
import './carart';
import { loadAudio } from './audio';
import './audio/sfx';
import { loadMaps } from './maps';
import './render';
import { loadCareer } from './career';
import { loadCarPark } from './carpark';
import { loadFirstRun } from './firstrun';
import { loadLeague } from './league';
import { loadMissions } from './missions';
import { loadMultiplayer } from './multiplayer';
import { loadOnline } from './online';
import { loadCloud } from './online/cloud';
import { loadLamps } from './render/cars/lampViews';
import { loadEffects } from './render/fx';
import { loadShop } from './shop';

/** Reads the save. The order matters: prices, profile and garage, the active car, its damage, then the career. */
export function loadGame(): void {
  finishDeal();
  loadModes();
  setScreens(SCREENS);
  loadMaps();
  loadCloud();
  loadOnline();
  loadAccount();
  loadGarage();
  loadDamage();
  loadEffects();
  loadControlSettings();
  restoreActiveCar();
  loadMissions();
  loadMultiplayer();
  loadLeague();
  loadLamps();
  loadCareer();
  loadAds();
  loadShop();
  loadFirstRun();
  loadCarPark();
  loadAudio();
}
