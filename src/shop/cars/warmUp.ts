import { releasePreviews } from '../../carart/memory';
import { PEER_JOBS } from '../../carart/peers/store';
import type { PeerComposite } from '../../carart/state';
import { PEER_COMP, PEER_W } from '../../carart/state';
import { monoNow } from '../../core/clock';
import { clamp } from '../../core/math';
import { _L } from '../../i18n/text';
import { onRelease } from '../../shell/cache';
import { roughMemoryGb } from '../../shell/device';
import { slab, veil } from '../../shell/draw/panels';
import { write } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { img } from '../../shell/images';
import { INK } from '../../shell/palette';
import { pointerMap, shell, ZQ_MEM } from '../../shell/state';
import { tvkSifirla } from '../../shell/surface';
import { CARS } from '../../vehicle/cars';
import { vehicle } from '../../vehicle/state';
import { AS_RENK, ASEC, asOn } from '../showroom/state';
import { asHasat } from '../showroom/thumbnails';
import { shownCar } from './catalogue';
import { shopVisKeys } from './filters';
import { currentHero, HERO_ID, shopHero } from './looks';
import { GYK } from './state';

// Big pictures are slow to make and large to keep: this decides which are made ahead, and which are dropped.

/** The car shop's cover stays at most this long, ms. */
export const GY_KAT_MAX = 2500;
/** The cover stays only this long once the selected car is ready, ms. */
export const GY_KAT_SEL = 1200;
/** Undrawn for longer, the shop counts as freshly entered. */
const AWAY_MS = 400;
/** The quiet that a neighbour's composition needs, after a selection and after the last one, ms. */
const QUIET = { selection: 450, work: 300 };

/** The most big pictures for this device's memory. */
export function gyMax(): number {
  const gigabytes = roughMemoryGb();
  if (gigabytes <= 0 || gigabytes > 4) return 8;
  return gigabytes <= 2 ? 4 : 6;
}

/** Memory pressure ("baskı"): a warning has come since the first time of asking. */
export function gyBaski(): boolean {
  if (GYK.memN0 < 0) GYK.memN0 = ZQ_MEM.n;
  return ZQ_MEM.n !== GYK.memN0;
}

/** The most large pictures of cars that are kept. */
export const gyCap = (): number => (gyBaski() ? 3 : gyMax());

/** The radius ("yarıçap") of neighbours that are made ahead. */
export function gyYaricap(): number {
  if (gyBaski()) return 0;
  return gyMax() >= 6 ? 2 : 1;
}

/** Whether a car's large picture is ready ("hazır"). */
export const gyHazir = (car: string): boolean => currentHero(car) !== null;

/** Whether a car's picture is impossible ("olmaz"), so that nothing waits for it. */
export const gyOlmaz = (car: string): boolean => !Object.hasOwn(CARS, car) || img(CARS[car].base).failed;

export const isMissing = (car: string): boolean => !gyHazir(car) && !gyOlmaz(car);

/** A car and its neighbours in the shop's list, nearest first. */
export function gyListe(car: string, radius: number): string[] {
  const list = shopVisKeys();
  const index = list.indexOf(car);
  const cars = [car];
  for (let away = 1; index >= 0 && away <= radius; away++) cars.push(list[index + away], list[index - away]);
  return cars.filter(Boolean);
}

function dropHero(car: string): void {
  const hero = PEER_COMP.get(HERO_ID + car);
  if (!hero) return;
  PEER_COMP.delete(HERO_ID + car);
  tvkSifirla(hero.hi);
  hero.hi = null;
}

// The showroom opens with one of these two.
onRelease('menus', () => releasePreviews([HERO_ID + vehicle.CAR, HERO_ID + shownCar()]));

const heroCars = (): string[] =>
  [...PEER_COMP.keys()].filter((id) => id.startsWith(HERO_ID)).map((id) => id.slice(HERO_ID.length));

/** Prunes ("buda") the big pictures to the cap, the least recently seen first. */
export function gyBuda(newest: string): void {
  const cars = heroCars();
  const surplus = cars.length - gyCap();
  if (surplus <= 0) return;
  const kept = new Set([newest, vehicle.CAR, ...gyListe(shownCar(), gyYaricap())]);
  const seenAt = (car: string): number => GYK.u.get(car) ?? 0;
  const oldestFirst = cars.filter((car) => !kept.has(car)).sort((a, b) => seenAt(a) - seenAt(b));
  for (const car of oldestFirst.slice(0, surplus)) dropHero(car);
}

/** The cars whose big pictures have been begun and not yet seen finished. */
const begun = new Set<string>();

/** Follows up the big pictures that have been finished between frames. */
export function collectHeroes(): void {
  for (const car of begun) {
    if (PEER_JOBS.has(HERO_ID + car)) continue;
    begun.delete(car);
    if (!gyHazir(car)) continue;
    GYK.sonIs = monoNow();
    GYK.u.set(car, GYK.sonIs);
    asHasat(car);
    gyBuda(car);
  }
}

/** Has a car's picture made ("yap"). False when that can't begin now, so that the next car may be tried. */
export const gyYap = (car: string): boolean => make(car, false);

function make(car: string, goesFirst: boolean): boolean {
  if (!isMissing(car)) return false;
  // Who asks again is waiting for it, and nobody waits for a neighbour.
  if (goesFirst || !PEER_JOBS.has(HERO_ID + car)) shopHero(car, goesFirst);
  if (PEER_JOBS.has(HERO_ID + car)) begun.add(car);
  return begun.has(car);
}

/** The big picture of the car on show, which goes before all others; null while it is not ready. */
export function stagePicture(car: string): PeerComposite | null {
  if (gyHazir(car)) return shopHero(car);
  make(car, true);
  return null;
}

const makeFirstOf = (cars: readonly string[]): boolean => cars.some(gyYap);

/** While nothing moves, makes one neighbour ("komşu") of the car on show. */
export function gyKomsu(car: string): void {
  const now = monoNow();
  const moving = ASEC.drag !== '' || Math.abs(ASEC.dx) > 1 || pointerMap.size > 0;
  if (moving || ASEC.kart || now - ASEC.selT < QUIET.selection || now - GYK.sonIs < QUIET.work) return;
  const hero = currentHero(car);
  if (!hero) return;
  // Only a few pictures keep their large copy, and without it the car would stand blurred on the stage.
  if (!hero.hi && CARS[car].W > PEER_W) dropHero(car);
  makeFirstOf(gyListe(car, gyYaricap()));
}

/** Draws the cover ("kat") that stands in the shop's place while its first pictures are made. */
export function gyKatCiz(): void {
  const made = 1 - GYK.katL.filter(isMissing).length / GYK.katL.length;
  const progress = Math.max(made, (0.9 * (monoNow() - GYK.katT)) / GY_KAT_MAX);
  const { DW, DH } = shell;
  const w = Math.min(420, 0.5 * DW);
  const x = (DW - w) / 2;
  const y = 0.56 * DH;
  veil('#090c11');
  slab(x, y, w, 9, 5, 'rgba(255,255,255,0.08)', 'rgba(56,214,240,0.45)');
  slab(x, y, w * clamp(progress, 0.06, 1), 9, 5, AS_RENK.garaj);
  write(_L('YÜKLENİYOR…'), DW / 2, y - 16, boldFont(15), INK.white, 'center');
}

/** One frame of the cover; false when it has ended. */
function coverFrame(car: string): boolean {
  const missing = GYK.katL.filter(isMissing);
  const elapsed = monoNow() - GYK.katT;
  const isReady = missing.length === 0 && GYK.hazir;
  if (isReady || elapsed >= (isMissing(car) ? GY_KAT_MAX : GY_KAT_SEL)) {
    GYK.kat = false;
    return false;
  }
  stagePicture(car);
  makeFirstOf(missing);
  return true;
}

/** Begins every frame of the car shop. True while the cover stands in its place. */
export function gyOn(): boolean {
  const car = shownCar();
  const now = monoNow();
  // A long frame, or a stay in the background, is no entry.
  const entered = GYK.geldi && now - GYK.sonCiz > AWAY_MS;
  GYK.geldi = false;
  GYK.sonCiz = now;
  GYK.u.set(car, now);
  collectHeroes();
  if (entered && asOn() && !ASEC.kart && isMissing(car)) {
    Object.assign(GYK, { kat: true, katT: now, katL: gyListe(car, 1), hazir: false });
  }
  if (GYK.kat && coverFrame(car)) return true;
  gyKomsu(car);
  return false;
}
