import { carart, PEER_COMP, PEER_W } from '../../carart/state';
import { monoNow } from '../../core/clock';
import { guard } from '../../core/guard';
import { clamp } from '../../core/math';
import { _L } from '../../i18n/text';
import { slab, veil } from '../../shell/draw/panels';
import { write } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { roughMemoryGb } from '../../shell/graphics/device';
import { img } from '../../shell/images';
import { INK } from '../../shell/palette';
import { pointerMap, shell, ZQ_MEM } from '../../shell/state';
import { tvkSifirla } from '../../shell/surface';
import { CARS } from '../../vehicle/cars';
import { vehicle } from '../../vehicle/state';
import { ASQ } from '../showroom/photoQueue';
import { AS_RENK, ASEC, asOn } from '../showroom/state';
import { asHasat } from '../showroom/thumbnails';
import { shop } from '../state';
import { shownCar } from './catalogue';
import { shopVisKeys } from './filters';
import { composeHero, currentHero, HERO_ID } from './looks';
import { GYK, SHOPF } from './state';

// Big pictures are slow to make and large to keep: this decides which are made ahead, and which are dropped.

/** The cover stays at most this long, and only this long once the selected car is ready, ms. */
export const GY_KAT_MAX = 2500;
export const GY_KAT_SEL = 1200;
/** Undrawn for longer, the shop counts as freshly entered. */
const AWAY_MS = 400;
/** A failed attempt that took longer was work all the same. */
const REAL_WORK_MS = 25;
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

export const gyCap = (): number => (gyBaski() ? 3 : gyMax());

/** The radius ("yarıçap") of neighbours that are made ahead. */
export function gyYaricap(): number {
  if (gyBaski()) return 0;
  return gyMax() >= 6 ? 2 : 1;
}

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

/** Prunes ("buda") the big pictures to the cap, the least recently seen first. */
export function gyBuda(newest: string): void {
  const cars = [...PEER_COMP.keys()].filter((id) => id.startsWith(HERO_ID)).map((id) => id.slice(HERO_ID.length));
  const surplus = cars.length - gyCap();
  if (surplus <= 0) return;
  const kept = new Set([newest, vehicle.CAR, ...gyListe(shownCar(), gyYaricap())]);
  const seenAt = (car: string): number => GYK.u.get(car) ?? 0;
  const oldestFirst = cars.filter((car) => !kept.has(car)).sort((a, b) => seenAt(a) - seenAt(b));
  for (const car of oldestFirst.slice(0, surplus)) dropHero(car);
}

/** Runs a step of the thumbnails with a budget of its own. */
export function withThumbnailBudget<T>(step: (car: string) => T, car: string): T {
  const { tb } = ASEC;
  const { bt } = ASQ;
  ASEC.tb = ASQ.bt = 1;
  try {
    return step(car);
  } finally {
    ASEC.tb = tb;
    ASQ.bt = bt;
  }
}

/** A slow composition must not pass for time away from the shop, which would reset the showroom and close its panel. */
function discountStall(ms: number): void {
  GYK.sonCiz += ms;
  ASEC.seen += ms;
  SHOPF.pseen += ms;
}

/** Follows every new big picture, begun at `began`. It was this frame's one composition. */
export function noteComposed(car: string, began: number): void {
  const now = monoNow();
  GYK.u.set(car, now);
  GYK.sonIs = now;
  if (shell.SCREEN === 'cars') discountStall(now - began);
  shop.CARSHOP_BUSY = true;
  withThumbnailBudget(asHasat, car);
  gyBuda(car);
}

/** Makes ("yap") a car's picture. False when that cost nothing, so that the next car may be tried. */
export function gyYap(car: string, outsideFrame = false): boolean {
  if (!isMissing(car)) return false;
  const began = monoNow();
  if (outsideFrame) carart.CMP_OUT++;
  const hero = guard(composeHero, car);
  if (outsideFrame) carart.CMP_OUT--;
  if (hero) noteComposed(car, began);
  else if (monoNow() - began > REAL_WORK_MS) GYK.sonIs = monoNow();
  else return false;
  return true;
}

const makeFirstOf = (cars: readonly string[]): boolean => cars.some((car) => gyYap(car));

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

function gyKatCiz(progress: number): void {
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
  if (missing.length === 0 || elapsed >= (isMissing(car) ? GY_KAT_MAX : GY_KAT_SEL)) {
    GYK.kat = false;
    return false;
  }
  gyKatCiz(Math.max(1 - missing.length / GYK.katL.length, (0.9 * elapsed) / GY_KAT_MAX));
  // Its first frame only draws, so that the old screen goes at once.
  if (!GYK.katIlk) makeFirstOf(missing);
  GYK.katIlk = false;
  return true;
}

/** Begins every frame of the car shop. True when the cover was drawn in its place. */
export function gyOn(): boolean {
  const car = shownCar();
  const now = monoNow();
  const entered = now - GYK.sonCiz > AWAY_MS;
  GYK.sonCiz = now;
  GYK.u.set(car, now);
  if (entered && asOn() && !ASEC.kart && isMissing(car)) {
    Object.assign(GYK, { kat: true, katT: now, katL: gyListe(car, 1), katIlk: true });
  }
  if (GYK.kat && coverFrame(car)) return true;
  gyKomsu(car);
  return false;
}
