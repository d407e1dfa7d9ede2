import { SND_PROF } from '../../audio/profiles/table';
import type { Point, Rect } from '../../core/geometry';
import { inRect } from '../../core/geometry';
import { own } from '../../core/json';
import { clamp } from '../../core/math';
import { favVar } from '../../garage/favourites';
import { ownsCar } from '../../garage/keys';
import { _L, upperCase } from '../../i18n/text';
import { widthOf } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { shopFLabel, shopVisKeys } from '../cars/filters';
import { QUICK_TABS } from '../cars/filters.data';
import type { QuickTab } from '../cars/state';
import { SHOPF } from '../cars/state';
import { asFGeo, asKartAlan } from './layout';
import { ASEC } from './state';

// The card view's shelves ("raf") and cylinder chips: what is on them, and where.

/** The width of a large card on a shelf. */
const AK_W = 196;
/** The height of a large card on a shelf. */
export const AK_H = 134;
/** The gap after a large card. */
export const AK_G = 12;
/** The room for a shelf's title. */
export const AK_T = 24;
/** The room under a shelf. */
export const AK_B = 14;
export const ROW_PITCH = AK_H + AK_G;

const columnCount = (): number => Math.max(1, Math.floor((asKartAlan().w + AK_G) / (AK_W + AK_G)));
/** The cards widen until they fill their row. */
export const columnPitch = (): number => Math.floor((asKartAlan().w + AK_G) / columnCount());
export const cardWidth = (): number => columnPitch() - AK_G;

const ROTARY = 'r';
const UNKNOWN = '?';
/** The chips; the first is for all cars. */
export const AS_CIP = ['', '4', '6', '8', '10', '12', ROTARY];

export interface Shelf {
  id: string;
  /** Title and cars. */
  t: string;
  k: readonly string[];
  /** A cylinder class is a grid; the others are one row that scrolls sideways. */
  grid: boolean;
  /** Its top in the scrolled content, and its size. */
  y: number;
  cols: number;
  rows: number;
  h: number;
}

interface Chip extends Rect {
  c: string;
  t: string;
}

/** The shelves with their total height, and the list and the choices that they were built from. */
const built = { shelves: [] as Shelf[], height: 0, list: null as readonly string[] | null, cyl: '', width: 0 };

/** A car's cylinder ("silindir") class. */
export function asSil(car: string): string {
  const cylinders = own(SND_PROF, car)?.cylinders ?? -1;
  if (cylinders === 0) return ROTARY;
  return cylinders > 0 ? String(cylinders) : UNKNOWN;
}

/** The name ("ad") of an engine class, by its cylinders ("silindir"). */
export function asSilAd(engine: string): string {
  if (engine === ROTARY) return _L('ROTARY');
  return engine === UNKNOWN ? UNKNOWN : engine + _L(' SİLİNDİR');
}

const classRank = (engine: string): number => Number(engine) || (engine === ROTARY ? 100 : 101);

function shelfOf(id: string, title: string, cars: readonly string[], grid: boolean): Shelf {
  return { id, t: upperCase(title), k: cars, grid, y: 0, cols: 1, rows: 1, h: 0 };
}

function fillShelves(list: readonly string[]): Shelf[] {
  const cars = ASEC.cyl ? list.filter((car) => asSil(car) === ASEC.cyl) : list;
  const row = (tab: QuickTab, belongs: (car: string) => boolean): Shelf =>
    shelfOf(tab, shopFLabel(QUICK_TABS, tab), SHOPF.q === tab ? [] : cars.filter(belongs), false);
  const grid = (engine: string): Shelf =>
    shelfOf(
      `c${engine}`,
      asSilAd(engine),
      cars.filter((car) => asSil(car) === engine),
      true,
    );
  const engines = [...new Set(cars.map(asSil))].sort((a, b) => classRank(a) - classRank(b));
  return [row('own', ownsCar), row('fav', favVar), ...engines.map(grid)].filter((shelf) => shelf.k.length > 0);
}

/** Gives each shelf its place ("yer"), and tells their total height. */
function asRafYer(shelves: readonly Shelf[]): number {
  let y = 0;
  for (const shelf of shelves) {
    shelf.y = y;
    shelf.cols = columnCount();
    shelf.rows = shelf.grid ? Math.ceil(shelf.k.length / shelf.cols) : 1;
    shelf.h = AK_T + ROW_PITCH * shelf.rows - AK_G + AK_B;
    y += shelf.h;
  }
  return y;
}

/** The shelves. Every change of filter, language, star or garage renews the list, and so them. */
export function asRaflar(): readonly Shelf[] {
  const list = shopVisKeys();
  const { w } = asKartAlan();
  if (list !== built.list || ASEC.cyl !== built.cyl || w !== built.width) {
    const shelves = fillShelves(list);
    Object.assign(built, { shelves, height: asRafYer(shelves), list, cyl: ASEC.cyl, width: w });
  }
  return built.shelves;
}

/** How far the card view scrolls. */
export function asKyMax(): number {
  asRaflar();
  return Math.max(0, built.height - asKartAlan().h + 8);
}

/** How far a sideways shelf scrolls. */
export const asRxMax = (shelf: Shelf): number => Math.max(0, columnPitch() * shelf.k.length - AK_G - asKartAlan().w);

export const shelfTop = (shelf: Shelf): number => asKartAlan().y + shelf.y - ASEC.ky;
export const shelfScroll = (shelf: Shelf): number => ASEC.rx[shelf.id] ?? 0;

function shelfAt(g: Point): Shelf | undefined {
  if (!inRect(g, asKartAlan())) return undefined;
  return asRaflar().find((shelf) => g.y >= shelfTop(shelf) && g.y < shelfTop(shelf) + shelf.h);
}

/** The sideways shelf under a point. */
export function asRafAt(g: Point): Shelf | null {
  const shelf = shelfAt(g);
  return shelf && !shelf.grid ? shelf : null;
}

/** The car whose card lies under a point; empty in the gaps. */
export function asKartAt(g: Point): string {
  const shelf = shelfAt(g);
  if (!shelf) return '';
  const x = g.x - asKartAlan().x + shelfScroll(shelf);
  const y = g.y - shelfTop(shelf) - AK_T;
  const column = Math.floor(x / columnPitch());
  const row = Math.floor(y / ROW_PITCH);
  if (x < 0 || y < 0 || row >= shelf.rows || x % columnPitch() > cardWidth() || y % ROW_PITCH > AK_H) return '';
  if (shelf.grid && column >= shelf.cols) return '';
  return shelf.k[row * shelf.cols + column] ?? '';
}

/** The row of chips, with the label before it. */
export function asCipGeo(): { lb: string; lx: number; y: number; r: Chip[] } {
  const face = boldFont(11);
  const y = asFGeo(1).y2 + 36;
  const label = _L(' SİLİNDİR').trim();
  let x = 16 + Math.ceil(Math.min(120, widthOf(label, face) + 10));
  const chips = AS_CIP.map((engine): Chip => {
    const text = engine === ROTARY ? _L('ROTARY') : engine || _L('TÜMÜ');
    const w = clamp(Math.ceil(widthOf(text, face)) + 24, 44, 110);
    x += w + 6;
    return { c: engine, t: text, x: x - w - 6, y, w, h: 26 };
  });
  return { lb: label, lx: 16, y, r: chips };
}

/** The filter chip under a point. */
export const asCipAt = (g: Point): string | null => asCipGeo().r.find((chip) => inRect(g, chip))?.c ?? null;
