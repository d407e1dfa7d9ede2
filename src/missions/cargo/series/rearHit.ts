/** The player feels it when a police car bumps him from behind. */

import { vib } from '../../../audio/sfx/haptics';
import { clamp } from '../../../core/math';
import { shakeStage } from '../../../crash3d/state';
import { inLaneVis } from '../../../drive/traffic';
import { S } from '../../../vehicle/state';
import { aheadOfPlayer, isChasing } from '../police/cars';
import { KU } from '../state';
import { KU_CFG as C } from '../tuning.data';
import type { PoliceCar } from '../types';
import { KC_KZ } from './tuning.data';

/** Bumpers this near touch, m. */
const TOUCH = 0.3;
/** The difference in speed that is felt in full, m/s, and how weak or strong it may get. */
const FULL = { v: 6, least: 0.5, most: 1.6 };

/** The player's speed before the frame's collisions. */
const KC_ARKA = { sPre: 0 };

export function noteSpeeds(): void {
  KC_ARKA.sPre = S.speed;
  for (const car of KU.cops) car.vPre = car.tr.v;
}

function kuSpArkaTepki(car: PoliceCar, faster: number): void {
  const { pit, jolt, shk, cd } = KC_KZ.arka;
  if (S.time - car.arkaT < cd) return;
  car.arkaT = S.time;
  const strength = clamp(faster / FULL.v, FULL.least, FULL.most);
  S.pitchV += pit * strength;
  S.joltV += jolt * strength;
  shakeStage(0, shk * strength);
  KU.st.arkaTepki++;
  vib(14);
}

export function kuSpArkaTick(): void {
  for (const car of KU.cops) {
    const ahead = aheadOfPlayer(car);
    const touches = isChasing(car) && ahead <= 0 && ahead > -(C.carLen + TOUCH) && inLaneVis(car.tr.lane);
    const faster = car.vPre - KC_ARKA.sPre;
    if (touches && !car.arkaTms && faster > KC_KZ.arka.minDv) kuSpArkaTepki(car, faster);
    car.arkaTms = touches;
  }
}
