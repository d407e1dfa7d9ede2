import { roundTo } from '../../core/math';
import { MPR } from '../../drive/netRace';
import { lookString } from '../../garage/lookString';
import { MP5_TX, mp5Out } from '../../render/cars/peerFields';
import { JMP } from '../../render/fx/state';
import type { SpokenWord } from '../../rules/wire/rooms';
import { S, vehicle } from '../../vehicle/state';

const SPINNING = 0.3;

function damageSeen(): 0 | 1 | 2 {
  if (S.blockCracked) return 2;
  return S.pistonBroken ? 1 : 0;
}

/** The player's car, as the other racers are told of it. */
export const ownState = (): SpokenWord => ({
  t: 'state',
  d: roundTo(S.dist, 3),
  v: roundTo(S.speed, 3),
  r: Math.round(S.rpm),
  g: S.gear,
  c: vehicle.CAR,
  k: lookString(),
  s: S.spinVis > SPINNING ? 1 : 0,
  l: S.lane,
  f: S.flashT > 0 ? 1 : 0,
  b: damageSeen(),
  e: S.running ? 1 : 0,
  a: roundTo(S.gas, 2),
  j: JMP.on ? roundTo(JMP.h, 2) : 0,
  u: MPR.foul ? 1 : 0,
  ts: roundTo(S.time, 3),
  ...mp5Out(MP5_TX),
  ...(S.nosOn && S.nosDelay <= 0 && { nz: 1 }),
});
