/** New police cars: the waves of the escape, replacements, and those that chase the plane. */

import { trfPos } from '../../../drive/traffic';
import { S } from '../../../vehicle/state';
import { KU } from '../state';
import { KU_CFG as C } from '../tuning.data';
import type { PoliceCar } from '../types';
import { isChasing, kuCopsAktif } from './cars';
import { kuCopMake } from './make';
import { kuZv } from './settings';

/** They come faster than the player, m/s, and with so much between them, m. */
const GAIN = 4;
const SPACING = 14;
/** So many must be near the plane when it takes off. */
const AT_TAKE_OFF = { cars: 2, near: 120, behind: 40, spacing: 12, gain: 8 };

/** A car behind the player, so many lanes beside him. */
const bring = (lanes: number, back: number): PoliceCar =>
  kuCopMake((S.lane + lanes) % C.lanes, S.dist - C.copBehind - back, Math.max(0, S.speed) + GAIN);

export function spawnWaves(): void {
  const { ph, tPh, copWaveI } = KU;
  const due = copWaveI < C.copWave.length && tPh >= C.copWave[copWaveI][0];
  if (!due || !(ph === 'kacis' || (ph === 'radio' && copWaveI === 0))) return;
  KU.copWaveI++;
  const [, cars] = C.copWave[copWaveI];
  for (let k = 0; k < cars && kuCopsAktif() < kuZv('copMax'); k++) {
    const car = bring(1 + k, SPACING * k);
    car.blok = !KU.zorV && copWaveI > 0 && k === 0;
  }
}

/** Takes the place of a car that traffic has cost them. */
export function replaceLost(): void {
  if (KU.ph === 'kacis' && kuCopsAktif() < kuZv('copMax')) bring(2, 0);
}

/** Brings police behind the plane as it takes off. */
export function kuKalkisPolis(): void {
  const { P, cops } = KU;
  if (!P) return;
  let near = 0;
  for (const car of cops) if (isChasing(car) && Math.abs(P.x - trfPos(car.tr)) <= AT_TAKE_OFF.near) near++;
  for (let k = 0; near + k < AT_TAKE_OFF.cars; k++) {
    kuCopMake(k % 3, P.x - AT_TAKE_OFF.behind - AT_TAKE_OFF.spacing * k, P.v + AT_TAKE_OFF.gain);
  }
}
