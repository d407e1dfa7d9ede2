/*
 * Builds the heist's cars as traffic records with extra fields, so that they can be placed and
 * driven like other traffic. A police car is such a record wrapped in the state of its pursuit,
 * and it joins MSN3.cops as soon as it is made.
 */
import { chance } from '../../core/random';
import { LONG_AGO, newTraffic } from '../../drive/lanes';
import type { Traffic } from '../../drive/types/traffic';
import { PATROL } from '../chase/patrolCar';
import { MSN3 } from './state';
import { msn3Sync } from './traffic';
import { MSN3_CFG as C } from './tuning.data';
import type { Cop, HeistCar } from './types';

interface Place {
  lane: number;
  position: number;
  v: number;
}

/** A car of the heist, put on the road. */
export function newHeistCar(kind: HeistCar['msn3'], model: string, paint: number, at: Place): HeistCar {
  // Where both spreads set a field, the later one wins. The place on the road comes afterwards,
  // from msn3Sync().
  const car: HeistCar = {
    ...newTraffic(0, at.lane, at.v, model, paint),
    ...({ msn3: kind, noHit: 1, conv: 1, vc: 0, cop3: 0, brk: 0, rot: 0, hop: 0, ys: 1 } as const),
  };
  msn3Sync(car, at.position, at.v);
  return car;
}

export const isHeistCar = (car: Traffic): car is HeistCar => car.msn3 !== 0;

/** A police car joins the pursuit. */
export function msn3CopMake(lane: number, position: number, v: number): Cop {
  // Turns the cop3 of 0 that newHeistCar() gives into 1.
  const tr = Object.assign(newHeistCar('cop', PATROL, 0, { lane, position, v }), { siren: 1, cop3: 1 } as const);
  const cop: Cop = {
    ...{ tr, i: MSN3.copSeq++, pocket: chance(C.copPocketP), tgt: lane, lcCd: 0, stumble: 0, stumbleAt: LONG_AGO },
    ...{ ahead: false, aheadT: 0, stopped: false, hitCd: 0, atak: 0 },
    ...{ push: null, pushCd: 0, blok: null, blokCd: 0, blokHitT: LONG_AGO },
    ...{ crashed: false, crashT: 0, cr: null, ramCd: 0, ram: null, fx: [], pq: null },
  };
  MSN3.cops.push(cop);
  return cop;
}
