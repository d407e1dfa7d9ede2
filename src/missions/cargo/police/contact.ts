/** The player and a police car touch. */

import { vib } from '../../../audio/sfx/haptics';
import { between } from '../../../core/random';
import { kuParc } from '../../../crash3d/particles';
import { kuSesDarbe, kuSesLastik } from '../../../crash3d/sound/synthetic';
import { kuEv, shakeStage } from '../../../crash3d/state';
import { inLaneVis, placeOnRoad } from '../../../drive/traffic';
import { S } from '../../../vehicle/state';
import { kuHit } from '../outcome';
import { KU } from '../state';
import { KU_CFG as C } from '../tuning.data';
import type { PoliceCar } from '../types';
import { aheadOfPlayer, takePlayerSpeed } from './cars';
import { kuPolisKaza } from './crash';
import { kuZv } from './settings';

/** What stays between two cars after a contact, m. */
const GAP = 0.2;
/** The speed that a wrecking hit costs the player, m/s. */
const WRECKING_COST = 2.5;

function wreckByPlayer(car: PoliceCar): void {
  kuPolisKaza(car);
  takePlayerSpeed(WRECKING_COST);
  kuHit('ram', C.playerRamDmg);
}

/** They overlap side by side; a car that closes in from the side does so sooner. */
function isBeside({ tr, latV }: PoliceCar, ahead: number): boolean {
  const closing = Math.abs(tr.lane - S.laneVis) >= C.yanLat && latV > C.yanYak;
  return Math.abs(ahead) < (closing ? C.yanOranL : C.yanOran) * C.carLen;
}

function sideHit(car: PoliceCar): void {
  if (car.vurCd > 0) return;
  car.vurCd = C.ramVurCd;
  KU.st.ramN++;
  KU.st.yanN++;
  kuEv(`cop_yan:${car.i}`);
  car.yanVur = true;
  wreckByPlayer(car);
  vib(30);
}

/** Without a difficulty they ram the player from behind. */
function ramPlayer(car: PoliceCar): void {
  const { tr } = car;
  if (car.hitCd > 0 || tr.v <= S.speed - 0.5 || KU.t - KU.lastHitT < kuZv('copHitGlob')) return;
  KU.lastHitT = KU.t;
  kuHit('cop', kuZv('copHitDmg'));
  takePlayerSpeed(kuZv('copRamDv'));
  placeOnRoad(tr, S.dist - C.carLen - GAP, Math.max(0, S.speed - 1.5));
  car.hitCd = kuZv('copHitCd');
  car.geri = C.copGeriT;
  kuSesDarbe(0.5);
  kuParc(S.dist, 0.5, 'kivilcim', S.laneVis);
}

function heldBehind(car: PoliceCar): void {
  const { tr } = car;
  placeOnRoad(tr, S.dist - C.carLen - GAP, KU.zorV ? Math.min(tr.v, Math.max(0, S.speed)) : tr.v);
  if (!KU.zorV) ramPlayer(car);
}

/** A car that brakes before the player charges him for it, once. */
function chargeForBraking(car: PoliceCar): void {
  if (car.fhit || (car.fst !== 'tel' && car.fst !== 'fren')) return;
  car.fhit = true;
  kuHit('cop', kuZv('copHitDmg'));
  KU.st.onFrenHit++;
  kuEv('onfren:carpti');
}

function showLightRam({ tr, vur }: PoliceCar): void {
  kuSesDarbe(0.3 + 0.1 * vur);
  shakeStage(0, 0.25);
  vib(16 + 6 * vur);
  for (let i = 0; i < 3; i++) kuParc(S.dist + C.carLen, 0.5, 'kivilcim', tr.lane);
  for (let i = 0; i < 6; i++) kuParc(S.dist + C.carLen + between(0, C.carLen), 0.15, 'lastik', tr.lane);
  kuSesLastik(0.5);
}

/** The player runs into a police car's rear. */
function ram(car: PoliceCar): void {
  const { tr } = car;
  const closing = S.speed - tr.v;
  if (car.vurCd <= 0 && closing > C.ramMin) {
    car.vur++;
    car.vurCd = C.ramVurCd;
    car.sal = C.ramSalT;
    KU.st.ramN++;
    kuEv(`cop_vur:${car.i}:${car.vur}`);
    chargeForBraking(car);
    if (car.vur >= C.ramHit) {
      wreckByPlayer(car);
      return;
    }
    placeOnRoad(tr, S.dist + C.carLen, Math.max(0, tr.v - C.ramCopDv - 0.3 * closing));
    takePlayerSpeed(C.ramOyDv);
    showLightRam(car);
  }
  S.speed = Math.min(S.speed, tr.v);
  placeOnRoad(tr, S.dist + C.carLen + GAP, tr.v);
}

export function meetPlayer(car: PoliceCar): void {
  const ahead = aheadOfPlayer(car);
  if (!inLaneVis(car.tr.lane) || Math.abs(ahead) >= C.carLen) return;
  if (isBeside(car, ahead)) sideHit(car);
  else if (ahead <= 0) heldBehind(car);
  else ram(car);
}
