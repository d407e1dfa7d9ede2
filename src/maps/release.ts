import { monoNow } from '../core/clock';
import { isRecord } from '../core/json';
import { MAP_MODULES } from '../drive/maps/current';
import { inSpareTime } from '../shell/spareTime';
import { tvkSifirla } from '../shell/surface';
import { haritaKod3D, MODULE_BY_ID, MODULES } from './modules';
import { FJ, type ModuleId } from './state';
import { TRAITS } from './traits.data';

/** A vertical slice of a wide picture: [start x, picture, end x, …]. */
type Slice = unknown[];
const PICTURE = 1;
/** Holds 1 once the slice's canvas has been turned into a bitmap. */
const CONVERTED = 5;

/** Bookkeeping of the release ("bırak") of map pictures. */
export const HARITA_BIRAK = {
  on: true,
  /** The module that the last release was made for; empty for a base map. */
  son: '' as ModuleId | '',
  /** 1 when a module asked to be released later. */
  bek: 0,
  /** Counts: modules released, bitmaps and canvases closed, failures. */
  n: 0,
  kap: 0,
  hata: 0,
  /** Slices that wait for their bitmap, each with the time at which it was parked. */
  mezar: [] as [slice: Slice, parkedMs: number][],
  /** The pending sweep, its period and the longest that a slice is watched, ms. */
  supT: null as ReturnType<typeof setTimeout> | null,
  supMs: 2500,
  supMax: 30_000,
};

/** Frees every module but the one that owns map `index`. Returns how many were freed. */
export function haritaBirakGecis(index: number): number {
  const kept = haritaKod3D(index);
  if (!HARITA_BIRAK.on || (kept === HARITA_BIRAK.son && !HARITA_BIRAK.bek)) return 0;
  const results = MODULES.filter(({ id }) => id !== kept).map(({ id }) => haritaBirak(id));
  HARITA_BIRAK.son = kept;
  HARITA_BIRAK.bek = results.includes(-1) ? 1 : 0;
  return results.filter((result) => result === 1).length;
}

/** Frees one module: 1 done, 0 it is not loaded, -1 put off. */
export function haritaBirak(id: ModuleId): 1 | 0 | -1 {
  const { state } = TRAITS[id];
  if (!state.img || !state.spr) return 0;
  // A decode that ended after the release would attach its picture again.
  if (id === 'fj' && FJ.bmpBek > 0) return -1;
  try {
    hbHavuz(state.img);
    hbHavuz(state.spr);
    MAP_MODULES.get(MODULE_BY_ID[id].key)?.releaseOwn?.();
  } catch {
    HARITA_BIRAK.hata++;
  }
  HARITA_BIRAK.n++;
  return 1;
}

/** Releases pictures between the next frames: a map's at once take a slow device a whole one. */
export function closeSoon(pictures: unknown[]): void {
  if (pictures.length === 0) return;
  inSpareTime(() => {
    hbKapat(pictures.pop());
    return pictures.length > 0;
  });
}

/** Empties a table of pictures, and releases them. */
export function hbHavuz(table: Record<string, unknown>): void {
  closeSoon(Object.values(table));
  for (const key of Object.keys(table)) delete table[key];
}

const isCanvas = (picture: unknown): picture is HTMLCanvasElement =>
  isRecord(picture) && typeof picture.getContext === 'function';

/** Releases a bitmap, canvas or image now rather than at some garbage collection, with the slices cut from it. */
export function hbKapat(picture: unknown, atOnce = false): void {
  if (!isRecord(picture)) return;
  try {
    if (typeof picture.close === 'function') {
      hbDilim(picture._p, true);
      picture.close();
      HARITA_BIRAK.kap++;
    } else if (isCanvas(picture)) {
      hbDilim(picture._p, true);
      tvkSifirla(picture);
      HARITA_BIRAK.kap++;
    } else if (typeof picture.src === 'string') {
      const bitmap = picture._bmp;
      picture._bmp = picture.onload = picture.onerror = null;
      hbKapat(bitmap, true);
      hbDilim(picture._p, true);
      picture.src = '';
    } else {
      // An entry with its picture (`t`) and that picture's tinted copy, or the holder (`tut`) of a picture's slices.
      hbKapat(picture.t, atOnce);
      hbKapat(picture.copy, atOnce);
      if (picture.tut) hbDilim(picture._p, atOnce);
    }
  } catch {
    HARITA_BIRAK.hata++;
  }
}

const awaitsBitmap = (slice: Slice): boolean => isCanvas(slice[PICTURE]) && slice[CONVERTED] !== 1;

/** Releases a list of slices. One that is still being converted is parked: its late bitmap would never be closed. */
export function hbDilim(slices: unknown, atOnce = false): void {
  if (!Array.isArray(slices)) return;
  const mayPark = !atOnce && typeof createImageBitmap === 'function';
  for (const slice of slices) {
    if (!Array.isArray(slice)) continue;
    if (mayPark && awaitsBitmap(slice)) HARITA_BIRAK.mezar.push([slice, monoNow()]);
    else hbKapat(slice[PICTURE]);
  }
  armSweep();
}

function armSweep(): void {
  if (HARITA_BIRAK.mezar.length > 0) HARITA_BIRAK.supT ??= setTimeout(hbSupur, HARITA_BIRAK.supMs);
}

/** The sweep: closes the parked slices whose bitmap has come, and gives up on those that waited too long. */
export function hbSupur(): void {
  HARITA_BIRAK.supT = null;
  const now = monoNow();
  HARITA_BIRAK.mezar = HARITA_BIRAK.mezar.filter(([slice, parkedMs]) => {
    if (awaitsBitmap(slice)) return now - parkedMs < HARITA_BIRAK.supMax;
    hbKapat(slice[PICTURE]);
    return false;
  });
  armSweep();
}
