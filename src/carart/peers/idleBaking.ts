// While the player rests on a menu, what the next run needs is made ahead.

import { monoNow } from '../../core/clock';
import { type Job, WAITS } from '../../core/job';
import { ML } from '../../drive/loading';
import { garage } from '../../garage/state';
import { img, imgOk } from '../../shell/images';
import { Jobs } from '../../shell/spareTime';
import { type ScreenName, shell, ZQ_MEM } from '../../shell/state';
import { gpuIsit } from '../../shell/surface';
import { CARS } from '../../vehicle/cars';
import { composeAhead } from '../ownCar';
import { carart } from '../state';
import { peerAhead } from './composePeer';
import { driveCarUnderWay, readyPeer } from './store';
import { trafficLook, trafficUid, trafficVariants } from './trafficVariants';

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

/** Rest on such a screen before anything is made, and the pause between two looks for what is missing, ms. */
const REST = 1200;
const LOOK_EVERY = 5000;
/** The least time between two cars of the traffic, ms. */
const APART = 400;

/** The quiet screen on which the player is, since when, and when it is next looked for what is missing, monotonic ms. */
const ONP = { ekran: null as ScreenName | null, t: 0, due: 0 };
/** The drive sprite that was uploaded last. */
let uploaded: string | null = null;
/** The memory warnings up to the last run. */
let warnings = 0;

export const isQuiet = (): boolean => !ML.on && !document.hidden && ONP_EKRAN.includes(shell.SCREEN);
export const restedFor = (ms: number): boolean => ONP.ekran === shell.SCREEN && monoNow() - ONP.t >= ms;

const OWN_CAR = 'own car';
const AHEAD = new Jobs({ mayWork: isQuiet, apartMs: APART, oneByOne: true });

function* makeOwnCar(): Job {
  yield* composeAhead();
  if (!garage.RCOMP_KEY || uploaded === garage.RCOMP_KEY) return;
  uploaded = garage.RCOMP_KEY;
  gpuIsit(carart.RCOMP);
}

function* makeTraffic(uid: string, car: string, look: string): Job {
  const { base } = CARS[car];
  while (driveCarUnderWay() || !imgOk(base)) {
    if (img(base).failed) return;
    yield WAITS;
  }
  yield* peerAhead(uid, car, look);
}

/** Has all that is missing made while the player rests on a quiet menu; in every frame. */
export function bakeOnMenus(): void {
  const screen = isQuiet() ? shell.SCREEN : null;
  const now = monoNow();
  if (screen !== ONP.ekran) {
    Object.assign(ONP, { ekran: screen, t: now, due: now + REST });
    AHEAD.clear();
  }
  // Once memory has run short, there is no traffic until a run has begun.
  if (ML.on) warnings = ZQ_MEM.n;
  const memoryIsShort = warnings !== ZQ_MEM.n;
  if (memoryIsShort) AHEAD.clear((name) => name !== OWN_CAR);
  if (!screen || now < ONP.due) return;
  ONP.due = now + LOOK_EVERY;
  AHEAD.add(OWN_CAR, makeOwnCar());
  if (!memoryIsShort) addMissingTraffic();
}

function addMissingTraffic(): void {
  for (const [car, paint] of trafficVariants()) {
    const [uid, look] = [trafficUid(car, paint), trafficLook(paint)];
    if (!readyPeer(uid, car, look)) AHEAD.add(uid, makeTraffic(uid, car, look));
  }
}
