/** Makes the small pictures of the scene's cars: between frames, one at a time, and with a pause between any two. */

import { stripCarBg } from '../carart/background';
import { compNeeds, parseLook } from '../carart/look';
import { composeBetweenFrames } from '../carart/peers/schedule';
import { PEER_JOBS, readyPeer } from '../carart/peers/store';
import { carart, PEER_COMP } from '../carart/state';
import { SHARED_TYRE, stokJantAd, stokJantGorsel } from '../carart/stockRims';
import { wallNow } from '../core/clock';
import { guard } from '../core/guard';
import { SKINS } from '../rules/skins.data';
import { decodedAhead, drawable } from '../shell/decoded';
import { IMG, img, imgFailed, imgOk } from '../shell/images';
import { drawingHidden } from '../shell/keptPicture';
import { inSpareTime } from '../shell/spareTime';
import { freeSoon, newSurface } from '../shell/surface';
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

/** How many parked cars may still be composed in this frame. */
let MEET_BUDGET = 0;

/** The drag pair's thumbnails. */
export const MDRAG_TH: (Thumbnail | 'impossible' | undefined)[] = [];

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
  if (PEER_JOBS.has(begun) || Math.abs(now - carart.PEER_LAST_T) < PAUSE_MS) return false;
  carart.PEER_LAST_T = now;
  return true;
}

function spendBudget(): boolean {
  if (MEET_BUDGET <= 0 || !takeTurn()) return false;
  MEET_BUDGET--;
  return true;
}

function reduced(picture: CanvasImageSource): CanvasRenderingContext2D {
  const surface = newSurface(THUMB_W, THUMB_H);
  surface.imageSmoothingQuality = 'high';
  surface.drawImage(picture, 0, 0, THUMB_W, THUMB_H);
  return surface;
}

/** The uid of the car that was begun last. */
let begun = '';

const uidOf = (i: number): string => `_meet${i}`;

/** Begins the car in its paint, whatever the player's own car of that model wears. */
function begin(uid: string, car: SceneCar, skin: string | null): void {
  begun = uid;
  composeBetweenFrames(uid, car.k, lookString(car), { skin, running: Boolean(car.pop) });
}

/** The small picture of a car that has been composed meanwhile. */
function collect(uid: string, car: SceneCar): HTMLCanvasElement | null {
  const composite = readyPeer(uid, car.k, lookString(car));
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

function keep(i: number, cv: HTMLCanvasElement, hoodImg: boolean): Thumbnail {
  const thumbnail = { cv, hoodImg, cached: false };
  MEET.th[i] = thumbnail;
  // Encoding it takes as long as it took to make.
  inSpareTime(() => {
    meetCacheSave(meetCacheKey(i), cv, hoodImg);
    packThumbnail(thumbnail, cv, meetCacheKey(i));
    return false;
  });
  return thumbnail;
}

/** The open-hood pictures that could not be drawn. */
const spoiled = new Set<string>();

function make(i: number): Thumbnail | null {
  const car = MEET_CARS[i];
  const hood = car.hood && hoodPicture(car);
  if (hood && !img(hood).failed && !spoiled.has(hood)) {
    if (!imgOk(hood)) return null;
    if (!decodedAhead([hood])) MEET_BUDGET = 0;
    if (!spendBudget()) return null;
    const picture = guard(cutOutHoodPicture, car);
    if (picture) return keep(i, picture, true);
    spoiled.add(hood);
  }
  const picture = guard(collect, uidOf(i), car);
  if (picture) return keep(i, picture, false);
  if (meetReady(car) && spendBudget()) begin(uidOf(i), car, null);
  return null;
}

/** Parked car `i`'s thumbnail; null while it is not ready, so ask again in a later frame. */
export function meetThumb(i: number): Thumbnail | null {
  const known = MEET.th[i] ?? meetCacheGet(i);
  if (known !== 'no record') return known;
  return storeStillReading() || MEET_BUDGET <= 0 ? null : make(i);
}

/** A screen that is only being prepared has enough to do. */
export function renewBudget(): void {
  MEET_BUDGET = drawingHidden() ? 0 : 1;
}

/** Spends what is left of the budget on cars without a picture. One that cannot be made holds up no other. */
export function fillCarPark(): void {
  for (let i = 0; i < MEET_CARS.length && MEET_BUDGET > 0; i++) meetThumb(i);
}

export function thumbnailCount(): number {
  let count = 0;
  for (const thumbnail of MEET.th) if (thumbnail) count++;
  return count;
}

/** The parked cars that may drive: they have a picture, and no open hood. */
export const roadworthyCars = (): number[] => MEET_CARS.flatMap((car, i) => (MEET.th[i] && !car.hood ? [i] : []));

const racerUid = (j: number): string => `_mdrag${j}`;

/** Takes in the drag pair's finished cars, between two frames. */
const collectRacers = (): boolean =>
  MDRAG.some((car, j) => {
    const cv = collect(racerUid(j), car);
    if (!cv) return false;
    const thumbnail = { cv, hoodImg: false, cached: false };
    MDRAG_TH[j] = thumbnail;
    // Encoding it takes as long as it took to make.
    inSpareTime(() => {
      packThumbnail(thumbnail, cv);
      return false;
    });
    return true;
  });

/** The thumbnail of car `j` of the drag pair; in plain paint when its livery is missing. */
export function mdragTh(j: number): Thumbnail | null {
  const known = MDRAG_TH[j];
  if (known) return known === 'impossible' ? null : known;
  const car = MDRAG[j];
  const uid = racerUid(j);
  if (readyPeer(uid, car.k, lookString(car))) {
    inSpareTime(collectRacers);
    return null;
  }
  const needs = [...picturesOf(car), ...(car.sk ? [car.sk] : [])].map(img);
  if (imgFailed(CARS[car.k].base)) MDRAG_TH[j] = 'impossible';
  if (MDRAG_TH[j] || needs.some((image) => !image.failed && !image.naturalWidth) || !takeTurn()) return null;

  const livery = Object.keys(SKINS).find((id) => SKINS[id].img === car.sk && loaded(SKINS[id].img));
  begin(uid, car, livery ?? null);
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
