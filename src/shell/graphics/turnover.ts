/** A drive and the menus share hardly a picture: each frees the other's, so that a phone never holds both. */

import { releaseDriveCars, releasePreviews } from '../../carart/memory';
import { releaseGlassSprites } from '../../render/fx/weather/glassSprites';
import { HALE } from '../../render/lights/halos';
import { releaseStickers } from '../../render/sticker';
import { releaseLightning } from '../../render/world/storm/lightning';
import { shownCar } from '../../shop/cars/catalogue';
import { HERO_ID } from '../../shop/cars/looks';
import { releaseStudioPhotos } from '../../shop/market/skinStudio';
import { releaseHall } from '../../shop/showroom/backdrop';
import { releasePhotos } from '../../shop/showroom/photoQueue';
import { vehicle } from '../../vehicle/state';
import { gfillForget } from '../gradientFill';
import { FACE } from '../gradients';
import { shell } from '../state';
import { releaseDrawingCaches, releaseMenuCaches } from './memory';

let driving = false;

function leaveMenus(): void {
  releaseMenuCaches();
  releaseStickers();
  releaseHall();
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
}

/** Before a frame draws anything. */
export function turnoverTick(): void {
  if (driving === (shell.SCREEN === 'game')) return;
  driving = !driving;
  if (driving) leaveMenus();
  else leaveDrive();
}
