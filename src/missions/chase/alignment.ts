/** How the patrol car stands to the thief, measured as the two are drawn, so that what looks right is right. */

import { LNS } from '../../drive/lanes';
import { trfPos } from '../../drive/traffic';
import { _L } from '../../i18n/text';
import { laneOwnS } from '../../render/lanes';
import { lanePeerS, OWN_X, PXM } from '../../shell/raceLayout';
import { CAR_UNIT, type Car, car } from '../../vehicle/cars';
import { KMH_PER_MS } from '../../vehicle/constants';
import { S } from '../../vehicle/state';
import { modelOf } from './cars';
import { topLane } from './helpers';
import { MSN } from './state';
import { MSN_CFG as C } from './tuning';
import type { Alignment, ChaseCar } from './types';

/** A car's own scale acts about this x of its drawing; traffic is drawn this much smaller. */
export const ART_ANCHOR = 64;
const TRAFFIC_SIZE = 0.92;
/** Nearly in position: metres and km/h. */
const CLOSE = { dm: 3.2, dv: 25 };

const measured: Alignment = { st: 0, dm: 0, dmC: 0, dv: 0, lat: 0, latOk: false };

/** Where the own car's nose is drawn, at its lane's scale. */
export function msnNoseX(own: Car, scale: number): number {
  if (own.nose === undefined) return OWN_X + (own.W - own.ox) * CAR_UNIT * scale;
  return OWN_X + (ART_ANCHOR + ((own.nose - own.ox) * CAR_UNIT - ART_ANCHOR) * own.art) * scale;
}

const within = (al: Alignment, metres: number, kmh: number): boolean =>
  al.latOk && Math.abs(al.dm) <= metres && Math.abs(al.dv) <= kmh;

/** Always the same record. */
export function msnAlign(thief: ChaseCar): Alignment {
  const own = car();
  const his = modelOf(thief);
  const ownScale = laneOwnS(S.laneVis);
  const hisScale = lanePeerS(thief.lane) * TRAFFIC_SIZE * his.art;
  const anchor = OWN_X + (trfPos(thief) - S.dist) * PXM;
  const rearAxle = anchor + (Math.min(his.wheels[0][0], his.wheels[1][0]) - his.ox) * hisScale;
  const hisMiddle = anchor + (his.W / 2 - his.ox) * hisScale;
  const ownMiddle = OWN_X + (own.W / 2 - own.ox) * CAR_UNIT * ownScale;

  const al = measured;
  al.dm = (rearAxle - msnNoseX(own, ownScale)) / (PXM * ownScale);
  al.dmC = (hisMiddle - ownMiddle) / (PXM * ownScale);
  al.dv = (S.speed - thief.v) * KMH_PER_MS;
  al.lat = Math.abs(thief.lane - S.laneVis);
  al.latOk = al.lat > 0.6 && al.lat < 1.4 && thief.tgt === null;
  al.st = within(al, C.pitWin, C.pitDv) ? 2 : within(al, CLOSE.dm, CLOSE.dv) ? 1 : 0;
  return al;
}

/** No civilian is where a PIT would send him. */
export function msnSafe(thief: ChaseCar): boolean {
  const side = S.laneVis < thief.lane ? 1 : -1;
  const slide = 1.6 * thief.v + thief.v ** 2 / 12;
  for (const other of LNS.trf) {
    const ahead = trfPos(other) - trfPos(thief);
    const beyond = (Math.round(other.lane) - Math.round(thief.lane)) * side;
    if (!other.msn && beyond >= 1 && ahead > -12 && ahead < slide) return false;
  }
  return true;
}

/** He is in an edge lane, and the patrol car beside him at his speed. */
export function msnSqCond(thief: ChaseCar): boolean {
  const { al } = MSN;
  const lane = Math.round(thief.lane);
  if (MSN.ph !== 'go' || !al || (lane !== 0 && lane !== topLane())) return false;
  if (thief.tgt !== null || Math.abs(thief.lane - lane) > 0.12) return false;
  const inner = lane === 0 ? 1 : lane - 1;
  return Math.abs(S.laneVis - inner) <= C.sqLat && Math.abs(al.dmC) <= C.sqDm && Math.abs(al.dv) <= C.sqDv;
}

/** What the player has to do for a PIT. */
export function msnPitHint(al: Alignment | null): string {
  if (al && !al.latOk) return _L('KOMŞU ŞERİDE GEÇ');
  if (!al || al.dm > C.pitWin) return _L('YAKLAŞ');
  if (al.dm < -C.pitWin || al.dv > C.pitDv) return _L('GAZI BIRAK');
  if (al.dv < -C.pitDv) return _L('YAKLAŞ');
  return al.st === 2 ? _L('HAZIR') : _L('HİZALAN');
}
