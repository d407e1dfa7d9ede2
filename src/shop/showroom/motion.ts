import { upgradeBlip } from '../../audio/sfx/chimes';
import { monoNow } from '../../core/clock';
import { guard } from '../../core/guard';
import { clamp, lerp } from '../../core/math';
import { garage } from '../../garage/state';
import { pointerMap, shell } from '../../shell/state';
import { CARS } from '../../vehicle/cars';
import { shopVisKeys } from '../cars/filters';
import { SHOPF } from '../cars/state';
import { SHOP, sellConfirmOpen, shop } from '../state';
import { aimStrip, asSxHedef, asSxMax, asVit } from './layout';
import { asqPompa } from './photoQueue';
import { asKyMax, asRaflar, asRxMax, shelfScroll } from './shelves';
import { ASEC } from './state';

// The showroom's selection, and everything in it that moves by itself.

/** Away for this long, the showroom opens afresh. */
const AWAY_MS = 700;
/** A new car slides in from this share of the stage; at the list's end the car is nudged so far. */
const SLIDE_SHARE = 0.22;
const NUDGE = 26;
/** A car has not settled until so long after its selection, and while it is further than this from its place. */
const SETTLING = { ms: 280, offset: 2 };
/** Rates of decay, per second. */
const RATE = { fling: 4, ease: 10, slide: 12, spring: 14 };
/** A fling ends below this speed, or so far beyond an end. */
const FLING_STOP = { speed: 30, beyond: 40 };
/** Nearer than this counts as arrived. */
const REST = 0.5;
/** The share of a pull beyond an end that shows. */
export const RUBBER = 0.35;

/** The type of the showroom's records in `pointerMap`. */
export const DRAG_TYPE = 'asdrag';

/** Whether a panel or a question lies over the showroom. */
export const isCovered = (): boolean => SHOPF.panel !== '' || garage.BUY_CONF !== null || sellConfirmOpen();

/** Cancels all ("iptal, hepsi") running drags for good. */
export function asIptalHepsi(): void {
  for (const [finger, drag] of pointerMap) if (drag.type === DRAG_TYPE) pointerMap.delete(finger);
  ASEC.drag = '';
}

/** Selects ("seç") a car for the stage; the driven car stays. */
export function asSec(car: string | undefined): void {
  if (!car || !Object.hasOwn(CARS, car)) return;
  if (car !== SHOP.sel) {
    SHOP.sel = car;
    ASEC.selT = monoNow();
    upgradeBlip();
  }
  aimStrip();
}

/** The car before (-1) or after the selected one; the first of the list when that is not listed. */
export function neighbourOf(direction: number): string | undefined {
  const list = shopVisKeys();
  const index = list.indexOf(SHOP.sel);
  return list[index < 0 ? 0 : index + direction];
}

/** One step ("adım") through the list; false at its end. */
export function asAdim(direction: number): boolean {
  if (shopVisKeys().length === 0) return false;
  const next = neighbourOf(direction);
  asSec(next);
  ASEC.dx = (next ? SLIDE_SHARE * asVit().w : -NUDGE) * direction;
  return next !== undefined;
}

/** Opens the card view. */
export function asKartAc(): void {
  asIptalHepsi();
  ASEC.kart = 1;
  ASEC.vky = 0;
  upgradeBlip();
}

/** Closes that view. */
export function asKartKapat(): void {
  asIptalHepsi();
  ASEC.kart = ASEC.dx = 0;
  ASEC.snap = 1;
}

/** Whether the showroom's view of all cards is open. */
export function asKartAcik(): boolean {
  return ASEC.kart === 1;
}

/** A scroll held by a rubber band ("lastik") beyond its ends. */
export function asLastik(scroll: number, most: number): number {
  const inside = clamp(scroll, 0, most);
  return inside + (scroll - inside) * RUBBER;
}

/** A scroll after one step of springing back ("geri yay") to its range. */
export function asGeriYay(scroll: number, most: number, dt: number): number {
  const inside = clamp(scroll, 0, most);
  const beyond = (scroll - inside) * Math.max(0, 1 - RATE.spring * dt);
  return Math.abs(beyond) < REST ? inside : inside + beyond;
}

/** A fling's speed after a step that has brought it to `scroll`. */
function slowed(speed: number, scroll: number, most: number, dt: number): number {
  const next = speed * Math.exp(-RATE.fling * dt);
  const overshoot = Math.abs(scroll - clamp(scroll, 0, most));
  return Math.abs(next) < FLING_STOP.speed || overshoot > FLING_STOP.beyond ? 0 : next;
}

const coasted = (scroll: number, speed: number, most: number, dt: number): number =>
  speed ? scroll + speed * dt : asGeriYay(scroll, most, dt);

function moveStrip(dt: number): void {
  if (!ASEC.vx && ASEC.sxT !== null) {
    ASEC.sx = lerp(ASEC.sx, ASEC.sxT, Math.min(1, RATE.ease * dt));
    if (Math.abs(ASEC.sxT - ASEC.sx) < REST) {
      ASEC.sx = ASEC.sxT;
      ASEC.sxT = null;
    }
  }
  ASEC.sx = coasted(ASEC.sx, ASEC.vx, asSxMax(), dt);
  ASEC.vx = slowed(ASEC.vx, ASEC.sx, asSxMax(), dt);
}

function moveCards(dt: number): void {
  ASEC.ky = coasted(ASEC.ky, ASEC.vky, asKyMax(), dt);
  ASEC.vky = slowed(ASEC.vky, ASEC.ky, asKyMax(), dt);
  for (const shelf of asRaflar()) {
    if (shelf.grid) continue;
    const speed = ASEC.vrx[shelf.id] ?? 0;
    ASEC.rx[shelf.id] = coasted(shelfScroll(shelf), speed, asRxMax(shelf), dt);
    ASEC.vrx[shelf.id] = slowed(speed, shelfScroll(shelf), asRxMax(shelf), dt);
  }
}

function moveCar(dt: number): void {
  ASEC.dx *= Math.exp(-RATE.slide * dt);
  if (Math.abs(ASEC.dx) < REST) ASEC.dx = 0;
}

function snapStrip(list: readonly string[]): void {
  ASEC.sx = asSxHedef(Math.max(0, list.indexOf(SHOP.sel)));
  ASEC.sxT = null;
  ASEC.vx = ASEC.snap = 0;
}

/** The showroom's step, first in its frame. */
export function asTick(): void {
  const dt = clamp(shell.FDT || 1 / 60, 0.001, 0.05);
  const now = monoNow();
  const list = shopVisKeys();
  if (now - ASEC.seen >= AWAY_MS) {
    asKartKapat();
    ASEC.vky = 0;
  }
  ASEC.seen = now;
  guard(asqPompa);
  if (isCovered() || pointerMap.size === 0) asIptalHepsi();
  shop.CARSHOP_BUSY = now - ASEC.selT < SETTLING.ms || Math.abs(ASEC.dx) > SETTLING.offset || ASEC.drag === 'sahne';

  if (ASEC.snap) snapStrip(list);
  if (ASEC.drag !== 'serit') moveStrip(dt);
  if (ASEC.drag !== 'sahne') moveCar(dt);
  if (ASEC.kart && ASEC.drag !== 'kart') moveCards(dt);
}
