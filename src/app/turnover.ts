/** A drive and the menus share hardly a picture: each frees the other's, so that a phone never holds both. */

import { releaseDriveCars, releasePreviews } from '../carart/memory';
import { releaseGlassSprites } from '../render/fx/weather/glassSprites';
import { HALE } from '../render/lights/halos';
import { releaseStickers } from '../render/sticker';
import { releaseClouds } from '../render/world/sky/storm/ceiling';
import { releaseLightning } from '../render/world/sky/storm/lightning';
import { endWeatherChange } from '../render/world/weather/change';
import { gfillForget } from '../shell/draw/gradientFill';
import { FACE } from '../shell/gradients';
import { releaseDrawingCaches, releaseMenuCaches } from '../shell/graphics/memory';
import { KEPT } from '../shell/keptPicture';
import { shell } from '../shell/state';
import { shownCar } from '../shop/cars/catalogue';
import { HERO_ID } from '../shop/cars/looks';
import { releaseStudioPhotos } from '../shop/market/skinStudio';
import { releaseHall } from '../shop/showroom/backdrop';
import { releasePhotos } from '../shop/showroom/photoQueue';
import { vehicle } from '../vehicle/state';

let driving = false;

function leaveMenus(): void {
  releaseMenuCaches();
  releaseStickers();
  releaseHall();
  KEPT.clear();
  releasePhotos();
  releaseStudioPhotos();
  // The showroom opens with one of these.
  releasePreviews([HERO_ID + vehicle.CAR, HERO_ID + shownCar()]);
  gfillForget();
  FACE.clear();
}

function leaveDrive(): void {
  releaseDrawingCaches();
  releaseDriveCars();
  HALE.m.clear();
  releaseGlassSprites();
  releaseLightning();
  releaseClouds();
  endWeatherChange();
}

/** Before a frame draws anything. */
export function turnoverTick(): void {
  if (driving === (shell.SCREEN === 'game')) return;
  driving = !driving;
  if (driving) leaveMenus();
  else leaveDrive();
}
