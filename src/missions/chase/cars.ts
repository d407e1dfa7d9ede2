import { newTraffic } from '../../drive/lanes';
import { placeTraffic } from '../../drive/traffic';
import type { Traffic } from '../../drive/types/traffic';
import { CARS, type Car } from '../../vehicle/cars';
import { PATROL } from './patrolCar';
import type { ChaseCar } from './types';

/** A car that the chase drives, with its tail at `position`. */
export function newChaseCar(model: string, paint: number, position: number, lane: number, v: number): ChaseCar {
  const car: ChaseCar = {
    ...newTraffic(0, lane, v, model, paint),
    ...({ msn: 1, conv: 1, vc: 0, sig: 0, sigDir: 0, fake: 0, tgt: null, brk: 0, nit: 0, npc: 0, rot: 0 } as const),
    npcSivT: null,
  };
  placeTraffic(car, position, v);
  return car;
}

export function newPatrolCar(position: number, lane: number, v: number): ChaseCar {
  return Object.assign(newChaseCar(PATROL, 0, position, lane, v), { msn: 2, siren: 1, noHit: 1 } as const);
}

export const isChaseCar = (car: Traffic): car is ChaseCar => car.msn !== 0;

export const modelOf = (car: Traffic): Car => CARS[car.car] ?? CARS.hatch;
