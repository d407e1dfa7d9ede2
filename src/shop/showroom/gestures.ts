import { monoNow } from '../../core/clock';
import type { Point } from '../../core/geometry';
import { inRect } from '../../core/geometry';
import { pointerMap, shell } from '../../shell/state';
import { justArrived } from '../arrival';
import { onClearButton } from '../cars/filterBar';
import { shopVisKeys } from '../cars/filters';
import { GYK } from '../cars/state';
import { carShopTap } from '../cars/taps';
import { SHOP } from '../state';
import { asKartAlan, asSahneAlan, asSerit, asSxMax } from './layout';
import { asAdim, asIptalHepsi, asLastik, DRAG_TYPE, isCovered, neighbourOf, RUBBER } from './motion';
import type { Shelf } from './shelves';
import { asKyMax, asRafAt, asRxMax, shelfScroll } from './shelves';
import type { Zone } from './state';
import { ASEC, asOn } from './state';
import { asDokun } from './taps';

// Fingers on the showroom. On the stage, the strip and the cards a touch is a drag, and a tap only when it lifts unmoved.

const TAP_TRAVEL = 8;
/** A finger that has rested this long before lifting flings nothing. */
const RESTED_MS = 90;
/** A swipe changes the car when it is far, or shorter but fast (units a second). */
const SWIPE = { far: 70, near: 24, fast: 600 };

interface Gesture {
  zone: Zone;
  from: Point;
  /** The latest point and its time. */
  g: Point;
  t: number;
  /** Chosen when the finger leaves the reach of a tap. */
  axis: 'x' | 'y' | null;
  /** Smoothed speed along it. */
  speed: number;
  /** The zone's scroll at the start; the sideways shelf under the finger, and its scroll. */
  scroll: number;
  shelf: Shelf | null;
  shelfScroll: number;
}

/** Whether a drag is still valid ("geçerli"). A change of view has already cancelled it. */
const asGecerli = (): boolean => asOn() && shell.SCREEN === 'cars' && !isCovered();

function zoneAt(g: Point): Zone | null {
  if (ASEC.kart) return inRect(g, asKartAlan()) ? 'kart' : null;
  if (inRect(g, asSerit())) return 'serit';
  return inRect(g, asSahneAlan()) ? 'sahne' : null;
}

function setFling({ zone, shelf, axis }: Gesture, speed: number): void {
  if (zone === 'serit') ASEC.vx = axis === 'x' ? speed : 0;
  if (zone === 'kart') ASEC.vky = axis === 'y' ? speed : 0;
  if (shelf) ASEC.vrx[shelf.id] = axis === 'x' ? speed : 0;
}

/** True when the showroom takes a touch as a drag, which it puts into `pointerMap`. */
export function asDown(pointerId: number, g: Point): boolean {
  const zone = zoneAt(g);
  if (!zone || !asGecerli() || GYK.kat || justArrived() || onClearButton(g)) return false;
  const shelf = zone === 'kart' ? asRafAt(g) : null;
  const gesture: Gesture = {
    zone,
    from: g,
    g,
    t: monoNow(),
    axis: null,
    speed: 0,
    scroll: zone === 'kart' ? ASEC.ky : ASEC.sx,
    shelf,
    shelfScroll: shelf ? shelfScroll(shelf) : 0,
  };
  pointerMap.set(pointerId, { type: DRAG_TYPE, move: (to) => asMove(gesture, to), release: (up) => asUp(gesture, up) });
  ASEC.drag = zone;
  if (zone === 'serit') ASEC.sxT = null;
  setFling(gesture, 0);
  return true;
}

function follow({ zone, axis, scroll, shelf, shelfScroll }: Gesture, dx: number, dy: number): void {
  if (axis === 'y') {
    if (zone === 'kart') ASEC.ky = asLastik(scroll - dy, asKyMax());
  } else if (shelf) ASEC.rx[shelf.id] = asLastik(shelfScroll - dx, asRxMax(shelf));
  else if (zone === 'serit') ASEC.sx = asLastik(scroll - dx, asSxMax());
  else {
    const listed = shopVisKeys().includes(SHOP.sel);
    const carComes = dx > 0 ? listed && neighbourOf(-1) : neighbourOf(1);
    ASEC.dx = carComes ? dx : dx * RUBBER;
  }
}

function asMove(gesture: Gesture, g: Point): void {
  if (!asGecerli()) {
    asIptalHepsi();
    return;
  }
  const dx = g.x - gesture.from.x;
  const dy = g.y - gesture.from.y;
  if (!gesture.axis && Math.max(Math.abs(dx), Math.abs(dy)) > TAP_TRAVEL) {
    const overGrid = gesture.zone === 'kart' && !gesture.shelf;
    gesture.axis = Math.abs(dx) >= Math.abs(dy) && !overGrid ? 'x' : 'y';
  }
  const along = gesture.axis ?? 'x';
  const seconds = Math.max(1, monoNow() - gesture.t) / 1000;
  gesture.speed = (gesture.speed + (g[along] - gesture.g[along]) / seconds) / 2;
  gesture.g = g;
  gesture.t = monoNow();
  if (gesture.axis) follow(gesture, dx, dy);
}

function asUp(gesture: Gesture, up: boolean): void {
  ASEC.drag = '';
  if (!up || !asGecerli()) return;
  if (!gesture.axis) {
    if (gesture.zone === 'sahne') carShopTap(gesture.g);
    else asDokun(gesture.zone, gesture.g);
    return;
  }
  const speed = monoNow() - gesture.t > RESTED_MS ? 0 : gesture.speed;
  setFling(gesture, -speed);
  if (gesture.zone !== 'sahne' || gesture.axis !== 'x') return;
  const dx = gesture.g.x - gesture.from.x;
  const side = Math.sign(dx);
  if (dx * side > SWIPE.far || (dx * side > SWIPE.near && speed * side > SWIPE.fast)) asAdim(-side);
}
