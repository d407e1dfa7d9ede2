/** The patrol car's health. */

import type { Traffic } from '../../drive/types/traffic';
import { blackPuff } from '../../render/fx/exhaust/misfire';
import { S } from '../../vehicle/state';
import { arresting, msnDodgeReq, msnLog } from './helpers';
import { msnFail } from './outcome';
import { MSN } from './state';
import { MSN_CFG } from './tuning';

const FLASH = 0.6;
const PUFF_EVERY = 0.5;

/** A hard collision costs the same at any speed. Once the thief is stopped it can no longer end the chase. */
export function msnHit(car: Traffic, _closing: number): void {
  if (!MSN.on || MSN.noCol || MSN.ph === 'result') return;
  const thief = car.msn === 1;
  MSN.hp = Math.max(arresting() ? 1 : 0, MSN.hp - (thief ? MSN_CFG.hitThief : MSN_CFG.hitCivil));
  MSN.hitFlash = FLASH;
  msnLog(thief ? 'rearhit' : 'civhit');
  if (thief) {
    MSN.lastRear = S.time;
    MSN.rearHits++;
    MSN.recT = MSN_CFG.recoverT;
    S.speed = MSN_CFG.hitThiefV * car.v;
    if (!arresting()) msnDodgeReq();
  } else MSN.civHits++;
  if (MSN.hp <= 0) msnFail('hasar');
}

/** A badly damaged car smokes. */
export function msnHpFx(dt: number): void {
  if (MSN.hp >= MSN_CFG.heavy || MSN.ph === 'result') return;
  MSN.smokeT -= dt;
  if (MSN.smokeT > 0) return;
  MSN.smokeT = PUFF_EVERY;
  blackPuff(2);
}
