// While the player rests on a menu, what the next run needs is made ahead.

import { wallNow } from '../../core/clock';
import { ML } from '../../drive/loading';
import { garage } from '../../garage/state';
import { img, imgOk } from '../../shell/images';
import { inSpareTime } from '../../shell/spareTime';
import { type ScreenName, shell, ZQ_MEM } from '../../shell/state';
import { gpuIsit } from '../../shell/surface';
import { CARS } from '../../vehicle/cars';
import { composeAhead } from '../ownCar';
import { carart } from '../state';
import { composeBetweenFrames } from './schedule';
import { driveCarUnderWay, readyPeer } from './store';
import { type TrafficVariant, trafficLook, trafficUid, trafficVariants } from './trafficVariants';

/** The screens that are quiet enough. */
const ONP_EKRAN: readonly ScreenName[] = [
  'menu',
  'levels',
  'mplobby',
  'mplb',
  'mproom',
  'friends',
  'mpcard',
  'ghost',
  'settings',
  'account',
];

/** Rest on such a screen before the own car and before traffic is made, and the pause between two looks for missing traffic, ms. */
const REST = { ownCar: 1200, traffic: 1500, rescan: 5000 };

/** The quiet screen seen last, since when, and the drive sprite uploaded last. */
const ONP = { ekran: null as ScreenName | null, t: 0, key: null as string | null };

/** The traffic still to make, when that was looked up, how many were begun, and the memory warnings up to the last run. */
export const ISIT_M = { q: [] as TrafficVariant[], t: 0, n: 0, memN: 0 };

/** A run begins: earlier memory warnings no longer count. */
export function rearmIdleBaking(): void {
  ISIT_M.memN = ZQ_MEM.n;
}

export const isQuiet = (): boolean => !ML.on && !document.hidden && ONP_EKRAN.includes(shell.SCREEN);
export const restedFor = (ms: number): boolean => ONP.ekran === shell.SCREEN && wallNow() - ONP.t >= ms;

function bakeOwnCar(): boolean {
  if (isQuiet() && composeAhead()) return true;
  if (garage.RCOMP_KEY && ONP.key !== garage.RCOMP_KEY) {
    ONP.key = garage.RCOMP_KEY;
    gpuIsit(carart.RCOMP);
  }
  return false;
}

/** "Pre-bakes" the player's drive sprite; on a timer. */
export function onPisirTick(): void {
  if (!isQuiet()) {
    ONP.ekran = null;
  } else if (ONP.ekran !== shell.SCREEN) {
    ONP.ekran = shell.SCREEN;
    ONP.t = wallNow();
  } else if (restedFor(REST.ownCar)) {
    inSpareTime(bakeOwnCar, 'soon');
  }
}

/** Makes one traffic car; on a timer. */
export function isitMenuTick(): void {
  if (ZQ_MEM.n !== ISIT_M.memN) {
    ISIT_M.q = [];
    return;
  }
  if (!isQuiet() || !restedFor(REST.traffic)) return;
  if (ISIT_M.q.length === 0 && wallNow() - ISIT_M.t >= REST.rescan) {
    ISIT_M.t = wallNow();
    ISIT_M.q = trafficVariants().filter(([car, paint]) => !readyPeer(trafficUid(car, paint), car, trafficLook(paint)));
  }
  if (ISIT_M.q.length === 0 || driveCarUnderWay()) return;
  const [car, paint] = ISIT_M.q[0];
  const { base } = CARS[car];
  if (!imgOk(base) && !img(base).failed) return;
  ISIT_M.q.shift();
  composeBetweenFrames(trafficUid(car, paint), car, trafficLook(paint));
  ISIT_M.n++;
}
