/** The ramp's motion, its sparks on the road, and the moment at which the car drives up. */

import { clamp01 } from '../../../core/math';
import { chance } from '../../../core/random';
import { kuParc } from '../../../crash3d/particles';
import { kuEv } from '../../../crash3d/state';
import { KU } from '../state';
import { KU_CFG as C } from '../tuning.data';
import type { Plane } from '../types';
import { rampTip } from './rampGeometry';
import { kuSesClunk } from './sound';

export const OPEN = 0.999;
/** The car boards once its nose is so close to the tip, m. */
const REACH = 1.2;
/** The tip scrapes from this opening and speed on, and makes so many sparks a metre. */
const SCRAPE = { ramp: 0.97, v: 1.5, sparks: 1.6 };
const LANDING_SPARKS = 9;

const spark = (place: number, spread: number, height: number): void =>
  kuParc(place + spread * Math.random(), height, 'kivilcim', C.lnPl);

function touchRoad(tip: number): void {
  for (let i = 0; i < LANDING_SPARKS; i++) spark(tip, 0.8, 0.12);
  KU.rampaTemas++;
  kuEv('rampa_temas');
}

function scrape({ v }: Plane, tip: number, dt: number): void {
  const due = v * dt * SCRAPE.sparks;
  const sparks = Math.floor(due) + (chance(due % 1) ? 1 : 0);
  for (let i = 0; i < sparks; i++) spark(tip, 0.5, 0.15);
  KU.kivN++;
}

function beginBoarding({ x, v }: Plane): void {
  const { car } = KU;
  car.bx0 = car.relX ?? car.x - x;
  car.bv0 = car.relX === null ? car.v - v : car.relV;
  car.bt = 0;
  car.st = 'binis';
  kuEv('binis');
}

export function kuRampaTick(dt: number): void {
  const { P, car } = KU;
  if (!P) return;
  const before = P.ramp;
  P.ramp = clamp01(before + ((P.rampCmd ? 1 : -1) * dt) / C.rampT);
  if (P.ramp !== before && (P.ramp === 1 || P.ramp === 0)) kuSesClunk();
  if (P.ramp < SCRAPE.ramp) return;

  const tip = rampTip(P);
  if (P.gnd && P.ramp === 1 && before < 1) touchRoad(tip);
  if (P.gnd && P.v > SCRAPE.v) scrape(P, tip, dt);
  const atTip = car.x + C.carLen >= tip - REACH;
  if (car.st === 'takip' && P.ramp >= OPEN && atTip && P.v <= C.binisV) beginBoarding(P);
}
