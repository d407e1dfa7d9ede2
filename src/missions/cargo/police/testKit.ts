/** For the tests of the escape: the player and the police alone on the road, without physics. */

import { FRAME } from '../../../career/testKit';
import { LNS, newTraffic } from '../../../drive/lanes';
import { openLanes, placeTraffic } from '../../../drive/traffic';
import type { Traffic } from '../../../drive/types/traffic';
import { S } from '../../../vehicle/state';
import { PATROL } from '../../chase/patrolCar';
import { kuEmpTick } from '../harpoon/attempt';
import { kuKacisKur } from '../opening';
import { KU, kuYeni } from '../state';
import { KU_CFG as C } from '../tuning.data';
import type { PoliceCar } from '../types';
import { kuKacisTick } from './escape';
import { kuCopMake } from './make';
import { kuCopsTick } from './pursuit';

/** The escape has begun, and nobody is there yet. */
export function startEscape(): void {
  kuYeni();
  openLanes(C.lanes);
  // biome-ignore format: one concern a line
  Object.assign(S, {
    dist: 5000, speed: 30, lane: 1, laneVis: 1,
    brake: 0, clutch: 0, gear: '4', rpm: 4000, spin: 0, running: true,
  });
  Object.assign(KU, { on: true, ph: 'kacis', copWaveI: C.copWave.length });
  kuKacisKur();
}

/** The player drives at his speed; `each` comes before every frame. */
export function pass(seconds: number, each?: () => void): void {
  for (let frame = 0; frame < Math.round(seconds / FRAME); frame++) {
    S.time += FRAME;
    S.dist += S.speed * FRAME;
    KU.t += FRAME;
    KU.tPh += FRAME;
    each?.();
    kuCopsTick(FRAME);
    kuKacisTick(FRAME);
    kuEmpTick(FRAME);
  }
}

/** A police car so far ahead of the player, m, in a lane, and so much faster than he, m/s. */
export const police = (ahead: number, lane: number, faster = 0): PoliceCar =>
  kuCopMake(lane, S.dist + ahead, S.speed + faster);

export function civilian(ahead: number, lane: number, v: number): Traffic {
  const entry = newTraffic(0, lane, v, PATROL, 0);
  placeTraffic(entry, S.dist + ahead, v);
  LNS.trf.push(entry);
  return entry;
}

export const eventsOf = (prefix: string): string[] =>
  KU.log.ev.map(([name]) => name).filter((name) => name.startsWith(prefix));
