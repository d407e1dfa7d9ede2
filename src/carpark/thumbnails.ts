/** Makes the small pictures of the scene's cars: between frames, one at a time, and with a pause between any two. */

import { stripCarBg } from '../carart/background';
import { compNeeds, parseLook } from '../carart/look';
import { peerAhead } from '../carart/peers/composePeer';
import { carart, PEER_COMP } from '../carart/state';
import { SHARED_TYRE, stokJantAd, stokJantGorsel } from '../carart/stockRims';
import { readableSurface } from '../carart/surfaces';
import { wallNow } from '../core/clock';
import { guard } from '../core/guard';
import { type Job, WAITS } from '../core/job';
import { SKINS } from '../rules/skins.data';
import { onRelease } from '../shell/cache';
import { decodedAhead, drawable } from '../shell/decoded';
import { IMG, img, imgFailed, imgOk } from '../shell/images';
import { Jobs } from '../shell/spareTime';
import { shell } from '../shell/state';
import { freeSoon } from '../shell/surface';
import { CARS } from '../vehicle/cars';
import type { SceneCar } from './cars.data';
import { MDRAG, MDRAG_I, MEET_CARS } from './cars.data';
import { THUMB_H, THUMB_W } from './geometry';
import type { Thumbnail } from './state';
import { MEET } from './state';
import { meetCacheGet, meetCacheKey, meetCacheSave, packThumbnail, storeStillReading } from './thumbnailStore';

const PAUSE_MS = 250;
/** With so many cars the loading screen may close. */
const ENOUGH_CARS = 6;

/** The drag pair's thumbnails. */
export const MDRAG_TH: (Thumbnail | 'impossible' | undefined)[] = [];

/** The pictures to be made, by the uids of their compositions: first those of cars in view, which are asked for first. */
const MAKING = new Jobs({
  oneByOne: true,
  // There the player waits for another car to be composed.
  mayWork: () => shell.SCREEN !== 'cars' && shell.SCREEN !== 'garage',
});
const PARKED_UIDS = MEET_CARS.map((_, i) => `_meet${i}`);
const RACER_UIDS = MDRAG.map((_, j) => `_mdrag${j}`);
onRelease('menus', () => MAKING.clear());

const hoodPicture = ({ k }: SceneCar): string => `meet_${k}_hood`;
const lookString = ({ p, w, e, r }: SceneCar): string => `${p}|${w}|${e}|0|0|0|0|0|${r}|0`;

/** What a car's composition needs. The stock rims count too: a stored picture is never made again. */
function picturesOf(car: SceneCar): string[] {
  const names = compNeeds({ ...parseLook(car.k, lookString(car)), running: Boolean(car.pop) });
  return car.r === 0 && stokJantGorsel() ? [...names, stokJantAd(car.k), SHARED_TYRE] : names;
}

const loaded = (name: string): boolean => IMG.has(name) && imgOk(name);

/** Whether a picture has loaded or failed for good. Asking starts no load. */
export const imgHave = (name: string): boolean => loaded(name) || imgFailed(name);

/** Whether a car can be composed now. A layer that has failed is left out. */
export const meetReady = (car: SceneCar): boolean => loaded(CARS[car.k].base) && picturesOf(car).every(imgHave);

/** Takes the turn to compose, which all car pictures of the game share. */
function takeTurn(): boolean {
  const now = wallNow();
  if (Math.abs(now - carart.PEER_LAST_T) < PAUSE_MS) return false;
  carart.PEER_LAST_T = now;
  return true;
}

/** It is soon read for good: the graphics chip could lose it before, and a blank one would be stored. */
function reduced(picture: CanvasImageSource): CanvasRenderingContext2D {
  const surface = readableSurface(THUMB_W, THUMB_H);
  surface.imageSmoothingQuality = 'high';
  surface.drawImage(picture, 0, 0, THUMB_W, THUMB_H);
  return surface;
}

/** Composes a car in its own paint or a livery, whatever the player's car of that model wears. Null if that fails. */
function* compose(uid: string, car: SceneCar, skin: string | null): Job<HTMLCanvasElement | null> {
  while (!takeTurn()) yield WAITS;
  const composite = yield* peerAhead(uid, car.k, lookString(car), { skin, running: Boolean(car.pop) });
  if (!composite) return null;
  PEER_COMP.delete(uid);
  freeSoon(composite.cv);
  return reduced(composite.cv).canvas;
}

function cutOutHoodPicture(car: SceneCar): HTMLCanvasElement {
  const surface = reduced(drawable(hoodPicture(car)));
  stripCarBg(surface, THUMB_W, THUMB_H, car.k);
  return surface.canvas;
}

/** A car's picture with its hood open; null if there is none to be had. */
function* openHood(car: SceneCar): Job<HTMLCanvasElement | null> {
  const name = hoodPicture(car);
  while (!imgOk(name) || !decodedAhead([name]) || !takeTurn()) {
    if (img(name).failed) return null;
    yield WAITS;
  }
  return guard(cutOutHoodPicture, car) ?? null;
}

function* makeParked(i: number): Job {
  const car = MEET_CARS[i];
  const hood = car.hood ? yield* openHood(car) : null;
  while (!hood && !meetReady(car)) yield WAITS;
  const cv = hood ?? (yield* compose(PARKED_UIDS[i], car, null));
  if (!cv) return;
  const thumbnail = { cv, hoodImg: hood !== null, cached: false };
  MEET.th[i] = thumbnail;
  // Encoding it takes as long as it took to make.
  yield;
  meetCacheSave(meetCacheKey(i), cv, thumbnail.hoodImg);
  packThumbnail(thumbnail, cv, meetCacheKey(i));
}

/** Parked car `i`'s thumbnail; null while it is not ready, so ask again in a later frame. */
export function meetThumb(i: number): Thumbnail | null {
  const known = MEET.th[i] ?? meetCacheGet(i);
  if (known !== 'no record') return known;
  if (!storeStillReading() && !MAKING.has(PARKED_UIDS[i])) MAKING.add(PARKED_UIDS[i], makeParked(i));
  return null;
}

/** Asks for the thumbnails of all cars, those beyond the screen too. */
export function fillCarPark(): void {
  for (let i = 0; i < MEET_CARS.length; i++) meetThumb(i);
}

export function thumbnailCount(): number {
  let count = 0;
  for (const thumbnail of MEET.th) if (thumbnail) count++;
  return count;
}

/** The parked cars that may drive: they have a picture, and no open hood. */
export const roadworthyCars = (): number[] => MEET_CARS.flatMap((car, i) => (MEET.th[i] && !car.hood ? [i] : []));

/** In plain paint when its livery is missing. */
function* makeRacer(j: number): Job {
  const car = MDRAG[j];
  const pictures = [...picturesOf(car), ...(car.sk ? [car.sk] : [])];
  for (const name of pictures) img(name);
  while (!pictures.every(imgHave)) yield WAITS;
  if (imgFailed(CARS[car.k].base)) {
    MDRAG_TH[j] = 'impossible';
    return;
  }
  const livery = Object.keys(SKINS).find((id) => SKINS[id].img === car.sk && loaded(SKINS[id].img));
  const cv = yield* compose(RACER_UIDS[j], car, livery ?? null);
  if (!cv) return;
  const thumbnail = { cv, hoodImg: false, cached: false };
  MDRAG_TH[j] = thumbnail;
  yield;
  packThumbnail(thumbnail, cv);
}

/** The thumbnail of car `j` of the drag pair. */
export function mdragTh(j: number): Thumbnail | null {
  const known = MDRAG_TH[j];
  if (known) return known === 'impossible' ? null : known;
  if (!MAKING.has(RACER_UIDS[j])) MAKING.add(RACER_UIDS[j], makeRacer(j));
  return null;
}

/** Whether the pair is "ready": 1 yes, 0 not yet, -1 never. */
export function mdragHazir(): -1 | 0 | 1 {
  const far = mdragTh(0);
  const near = mdragTh(1);
  if (MDRAG_TH.includes('impossible')) return -1;
  return far && near ? 1 : 0;
}

/** The thumbnail of a scene index, parked or of the pair. */
export const meetDragE = (i: number): Thumbnail | null => (i >= MDRAG_I ? mdragTh(i - MDRAG_I) : (MEET.th[i] ?? null));

/** Whether at least six cars of the car park have their pictures. */
export function meetFilled(): boolean {
  return thumbnailCount() >= ENOUGH_CARS;
}

/** The names of the pictures that the car park needs: bases, rims, open hoods. */
export function meetPictures(): string[] {
  return [...new Set([...MEET_CARS.filter((car) => car.hood).map(hoodPicture), ...MEET_CARS.flatMap(picturesOf)])];
}
