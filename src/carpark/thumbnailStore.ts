/** Keeps the car park's thumbnails from launch to launch, in the browser's indexed store. */

import { monoNow, wallNow } from '../core/clock';
import { attempt } from '../core/guard';
import { isRecord } from '../core/json';
import { freeSoon } from '../shell/surface';
import { MEET_CARS } from './cars.data';
import type { Thumbnail } from './state';
import { MEET } from './state';

/** Opens every key. Raise it whenever the art of a scene car changes, or players go on seeing the old cars. */
export const MEET_CACHE_V = 4;

const DATABASE = 'zq_cache';
const STORE = 'meet';
/** How long after the page's start a composition waits for the stored pictures, ms. */
const LONGEST_WAIT = 4000;

/** A stored picture as a data URL, whether it shows an open hood, and the image being decoded from it. */
interface Stored {
  d: string;
  hood: boolean;
  img: HTMLImageElement | null;
}

/** The open database and its records by key; `ready` once they are read, or cannot be. */
export const MEETC = { db: null as IDBDatabase | null, map: new Map<string, Stored>(), ready: false };

const KEYS = MEET_CARS.map(
  ({ k, p, w, e, r, pop, hood }, i) => `m${MEET_CACHE_V}|${i}|${k}|${[p, w, e, r, pop ? 1 : 0, hood ? 1 : 0]}`,
);

export const meetCacheKey = (i: number): string => KEYS[i];

const hasStore = (): boolean => attempt(() => Boolean(globalThis.indexedDB), false);

export const storeStillReading = (): boolean => !MEETC.ready && monoNow() < LONGEST_WAIT && hasStore();

function answerOf<T>(request: IDBRequest<T>): Promise<T> {
  return new Promise((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });
}

async function readStore(): Promise<void> {
  const opening = indexedDB.open(DATABASE, 1);
  opening.onupgradeneeded = () => attempt(() => opening.result.createObjectStore(STORE, { keyPath: 'k' }), null);
  MEETC.db = await answerOf(opening);
  const records: unknown[] = await answerOf(MEETC.db.transaction(STORE).objectStore(STORE).getAll());
  for (const { k, d, hood } of records.filter(isRecord)) {
    if (typeof k === 'string' && typeof d === 'string' && d) MEETC.map.set(k, { d, hood: Boolean(hood), img: null });
  }
}

/** Reads the store. When that fails the scene composes its cars as if it were empty. */
export async function meetCacheOpen(): Promise<void> {
  if (!hasStore()) return;
  await readStore().catch(() => {});
  MEETC.ready = true;
}

/** Car `i`'s stored thumbnail; null while it is being decoded. */
export function meetCacheGet(i: number): Thumbnail | null | 'no record' {
  const stored = MEETC.map.get(KEYS[i]);
  if (!stored) return 'no record';
  if (!stored.img) {
    stored.img = new Image();
    stored.img.onerror = () => MEETC.map.delete(KEYS[i]);
    stored.img.src = stored.d;
  }
  if (!stored.img.complete || stored.img.naturalWidth === 0) return null;
  MEET.th[i] = { cv: stored.img, hoodImg: stored.hood, cached: true };
  return MEET.th[i];
}

/** A failed write costs only a composition at the next launch. */
export function meetCacheSave(k: string, cv: HTMLCanvasElement, hood: boolean): void {
  const { db } = MEETC;
  if (!db) return;
  attempt(() => {
    const d = cv.toDataURL('image/png');
    MEETC.map.set(k, { d, hood, img: null });
    const store = db.transaction(STORE, 'readwrite').objectStore(STORE);
    store.put({ k, d, hood: hood ? 1 : 0, ts: wallNow() });
  }, undefined);
}

/** Trades a new thumbnail's canvas for a PNG, which takes a sixth of the memory while it is not drawn. With the key `k`, the stored one is taken over. */
export function packThumbnail(thumbnail: Thumbnail, cv: HTMLCanvasElement, k = ''): void {
  const d = MEETC.map.get(k)?.d ?? attempt(() => cv.toDataURL('image/png'), '');
  if (!d) return;
  const image = new Image();
  image.onload = () => {
    thumbnail.cv = image;
    freeSoon(cv);
    // Through its scope, the handler would keep the canvas alive as long as the image.
    image.onload = null;
  };
  image.src = d;
  MEETC.map.delete(k);
}
