import { monoNow } from '../../core/clock';
import { own } from '../../core/json';
import { downloadPicture } from '../../shell/assets';
import { cache, onRelease } from '../../shell/cache';
import { canDecodeAside } from '../../shell/decoded';
import { imageFile } from '../../shell/images';
import { inSpareTime } from '../../shell/spareTime';
import { freeSoon } from '../../shell/surface';
import { CARS } from '../../vehicle/cars';
import { shopVisKeys } from '../cars/filters';
import { shrunk } from '../cars/looks';

// Fetches the cars' base pictures for the thumbnails, and has them decoded small and off the main thread.

/** A thumbnail's size, pixels. */
export const PHOTO_W = 264;
export const PHOTO_H = 144;

/** Priorities: a card in view, and one just beyond. */
export const IN_VIEW = 2;
export const NEARBY = 1;

const IN_FLIGHT = -1;
/** A request's rank is this for each pump cycle, plus its priority: the newest goes first. */
const RANKS_PER_CYCLE = 4;
/** A request that is not renewed for so many cycles is for a card that has left the screen. */
const STALE_CYCLES = 60;
const RETRY_MS = 1500;
const MOST_FAILURES = 3;
/** So many failures without one success: the platform can't do it. */
const HOPELESS = 4;

/** The queue of the showroom's photos. */
export const ASQ = {
  /** Off, every picture comes through the image registry. */
  on: canDecodeAside(),
  /** Requests in flight, and the most there may be. */
  uc: 0,
  max: 2,
  /** The requests' ranks, the decoded pictures, and the failures with the earliest time to retry; all by car. */
  ist: new Map<string, number>(),
  sb: cache<string, ImageBitmap | HTMLCanvasElement>({ scope: 'menus', free: freeSoon }),
  hata: new Map<string, { n: number; t: number }>(),
  /** Pump cycles so far. */
  fr: 0,
  /** The list that idle time walks, and how far it has come. */
  bl: null as readonly string[] | null,
  bi: 0,
  olc: { ok: 0, err: 0 },
};

/** Whether a car is eligible ("uygun") for the queue. */
export const asqUygun = (car: string): boolean =>
  ASQ.on && Boolean(own(CARS, car)?.base) && (ASQ.hata.get(car)?.n ?? 0) < MOST_FAILURES;

const isWanted = (car: string): boolean =>
  !ASQ.sb.has(car) && ASQ.ist.get(car) !== IN_FLIGHT && asqUygun(car) && monoNow() >= (ASQ.hata.get(car)?.t ?? 0);

/** Enters or raises a request ("iste"). */
export function asqIste(car: string, priority: number): void {
  if (isWanted(car)) ASQ.ist.set(car, Math.max(ASQ.ist.get(car) ?? 0, RANKS_PER_CYCLE * ASQ.fr + priority));
}

async function decodeSmall(car: string): Promise<ImageBitmap | HTMLCanvasElement> {
  const { base, W, H } = CARS[car];
  const size = { resizeWidth: PHOTO_W, resizeHeight: PHOTO_H, resizeQuality: 'medium' } as const;
  const bitmap = await downloadPicture(imageFile(base), 0, [0, 0, W, H, size]);
  // Some platforms decode at full size whatever they are asked.
  if (bitmap.width === PHOTO_W) return bitmap;
  try {
    return shrunk(bitmap, PHOTO_W, PHOTO_H);
  } finally {
    bitmap.close();
  }
}

function noteFailure(car: string): void {
  const n = (ASQ.hata.get(car)?.n ?? 0) + 1;
  ASQ.hata.set(car, { n, t: monoNow() + RETRY_MS * n });
  if (++ASQ.olc.err >= HOPELESS && ASQ.olc.ok === 0) ASQ.on = false;
}

/** Loads ("yükle") one picture. Its slot stays taken until the decoding is over. */
export async function asqYukle(car: string): Promise<void> {
  ASQ.ist.set(car, IN_FLIGHT);
  ASQ.uc++;
  try {
    ASQ.sb.set(car, await decodeSmall(car));
    ASQ.hata.delete(car);
    ASQ.olc.ok++;
  } catch {
    noteFailure(car);
  }
  ASQ.uc--;
  ASQ.ist.delete(car);
}

function startBestRequest(): boolean {
  let best = '';
  let bestRank = IN_FLIGHT;
  for (const [car, rank] of ASQ.ist) {
    if (rank <= bestRank) continue;
    best = car;
    bestRank = rank;
  }
  if (!best) return false;
  if (bestRank < RANKS_PER_CYCLE * (ASQ.fr - STALE_CYCLES)) ASQ.ist.delete(best);
  else void asqYukle(best);
  return true;
}

function walkList(): boolean {
  const list = shopVisKeys();
  if (list !== ASQ.bl) {
    ASQ.bl = list;
    ASQ.bi = 0;
  }
  while (ASQ.uc === 0 && ASQ.bi < list.length) {
    const car = list[ASQ.bi++];
    if (isWanted(car)) void asqYukle(car);
  }
  return false;
}

// With the decoded pictures gone, idle time must walk the list again.
onRelease('menus', () => {
  ASQ.bl = null;
});

/** One pump cycle, once a frame: starts the most urgent requests, or else one for the next car of the list. */
export function asqPompa(): void {
  ASQ.fr++;
  if (!ASQ.on) return;
  while (ASQ.uc < ASQ.max && startBestRequest());
  if (ASQ.uc === 0) inSpareTime(walkList);
}
