import { monoNow } from '../../core/clock';
import { errorText } from '../../core/guard';
import { own } from '../../core/json';
import { favVar } from '../../garage/favourites';
import { ownsCar } from '../../garage/keys';
import { i18n } from '../../i18n/state';
import { _L } from '../../i18n/text';
import { carPrice } from '../../rules/prices';
import { zqrBaseOf } from '../../rules/rating';
import { shell } from '../../shell/state';
import { lsGet, lsRemove, lsSet } from '../../shell/storage';
import { CAR_META } from '../../vehicle/carMeta.data';
import { C_LABEL, CARS } from '../../vehicle/cars';
import { S } from '../../vehicle/state';
import { aimStrip } from '../showroom/layout';
import { ASEC, asOn } from '../showroom/state';
import { SHOP } from '../state';
import { shopKeys } from './catalogue';
import type { Choices } from './filters.data';
import { BAND_TOPS, GROUPS, OPTIONS, SERIES } from './filters.data';
import { shopMaxScroll } from './layout';
import { shopYeni } from './newCars';
import type { Group, QuickTab, SortOrder } from './state';
import { SHOPF } from './state';

// The one list of cars, filtered and sorted, that everything in the car shop shows.

const LIST_LIFE_MS = 400;
const SMALLEST_SERIES = 2;

/** A choice's label in the player's language; empty when there is none. Bands are figures and stay as they are. */
export function shopFLabel(choices: Choices, id: string | undefined): string {
  for (const [key, label] of choices) if (key === id) return choices === OPTIONS.band ? label : _L(label);
  return '';
}

/** A car's band in the filter by power. */
export function shopFBand(car: string): string {
  return String(BAND_TOPS.filter((top) => zqrBaseOf(car) > top).length);
}

function optionOf(car: string, group: Group): string {
  if (group === 'band') return shopFBand(car);
  return (group === 'cekis' ? own(CARS, car)?.drive : own(CAR_META, car)?.[group]) ?? '';
}

/** Whether a group of filters has an option on. */
export const shopFHas = (group: Group): boolean => SHOPF.f[group].size > 0;

/** How many options are on. */
export const shopFAktif = (): number => GROUPS.reduce((sum, [group]) => sum + SHOPF.f[group].size, 0);

const inSeries = (car: string, letter: string): boolean => (own(CAR_META, car)?.seri ?? '').includes(letter);

const QUICK_TESTS: Record<QuickTab, (car: string) => boolean> = {
  all: () => true,
  own: ownsCar,
  fav: favVar,
  yeni: shopYeni,
  seri: (car) => inSeries(car, SHOPF.seri),
};

/** Whether a car fits ("uy") the groups: any option of a group will do, but every group must hold. */
const shopFUy = (car: string): boolean =>
  GROUPS.every(([group]) => !shopFHas(group) || SHOPF.f[group].has(optionOf(car, group)));

const addedIn = (car: string): number => own(CAR_META, car)?.vc ?? 0;

const ORDERS: Record<SortOrder, (a: string, b: string) => number> = {
  zqr: (a, b) => zqrBaseOf(a) - zqrBaseOf(b),
  fiyat: (a, b) => carPrice(a) - carPrice(b),
  ad: (a, b) => C_LABEL(a).localeCompare(C_LABEL(b), i18n.LANG),
  ekl: (a, b) => addedIn(a) - addedIn(b),
};

/** Computes ("hesapla") the list. Owned cars come first; the sort is stable, so ties keep the catalogue's order. */
function shopFHesapla(catalogue: readonly string[]): string[] {
  for (const [group] of GROUPS) SHOPF.opt[group] = new Set(catalogue.map((car) => optionOf(car, group)));
  return catalogue
    .filter((car) => QUICK_TESTS[SHOPF.q](car) && shopFUy(car))
    .sort((a, b) => Number(ownsCar(b)) - Number(ownsCar(a)) || ORDERS[SHOPF.sort](a, b) * SHOPF.dir);
}

/** Leaves a trace ("iz") of the filters' first error. */
export function shopFIz(step: string, error: unknown): void {
  if (SHOPF.iz) return;
  SHOPF.iz = true;
  shell.LAST_ERR = `S1 ${step}: ${errorText(error)}`;
  shell.LAST_ERR_T = S.time;
}

function followSelection(): void {
  if (asOn() && !ASEC.kart && !ASEC.drag) aimStrip();
}

function renewList(): void {
  const catalogue = shopKeys();
  try {
    SHOPF.c = shopFHesapla(catalogue);
  } catch (error) {
    SHOPF.c = catalogue;
    shopFIz('hesap', error);
  }
  SHOPF.tot = catalogue.length;
  SHOPF.dirty = false;
  SHOPF.ct = monoNow();
  SHOPF.cl = i18n.LANG;
  SHOP.scroll = Math.min(SHOP.scroll, shopMaxScroll());

  const keys = SHOPF.c.join('|');
  if (keys !== SHOPF.sig) followSelection();
  SHOPF.sig = keys;
}

/** The listed cars. It is the same array until it is renewed. */
export function shopVisKeys(): readonly string[] {
  if (SHOPF.dirty || SHOPF.cl !== i18n.LANG || monoNow() - SHOPF.ct > LIST_LIFE_MS) renewList();
  return SHOPF.c;
}

/** Follows every change ("değiş") of the filters. */
export function shopFDegis(): void {
  renewList();
  if (SHOPF.c.length > 0 && !SHOPF.c.includes(SHOP.sel)) {
    SHOP.sel = SHOPF.c[0];
    SHOP.scroll = 0;
  }
  if (SHOPF.q === 'own') lsSet('zq_garajim', '1');
  else lsRemove('zq_garajim');
  followSelection();
}

export function clearGroups(): void {
  for (const [group] of GROUPS) SHOPF.f[group].clear();
}

/** Resets ("sıfırla") everything but the order. */
export function shopFSifirla(): void {
  SHOPF.q = 'all';
  SHOPF.seri = SHOPF.panel = '';
  SHOPF.dirty = true;
  clearGroups();
  lsRemove('zq_garajim');
}

/** The series worth a choice, each with its number of cars. */
export function shopFSeriler(): [id: string, label: string, count: number][] {
  const catalogue = shopKeys();
  return SERIES.flatMap(([id, label]) => {
    const count = catalogue.filter((car) => inSeries(car, id)).length;
    return count >= SMALLEST_SERIES ? [[id, _L(label), count] satisfies [string, string, number]] : [];
  });
}

/** Only the tab of the own cars outlives a launch. */
export function loadFilters(): void {
  SHOPF.q = lsGet('zq_garajim') === '1' ? 'own' : 'all';
  SHOPF.dirty = true;
}
