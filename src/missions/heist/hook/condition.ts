/** Whether player and partner are where they can hook the trailer. */

import { _T } from '../../../i18n/text';
import { KMH_PER_MS } from '../../../vehicle/constants';
import { S } from '../../../vehicle/state';
import { msn3Ekip } from '../crew';
import { msn3DorseRear } from '../geometry';
import { MSN3 } from '../state';
import { MSN3_CFG as C } from '../tuning.data';
import type { HookCond } from '../types';

/**
 * Measures the player and his partners against the lorry's rear and turns the result into one
 * verdict and one instruction. msn3HookCond takes the player's gap, speed and lane, adds what
 * msn3PartnerZone finds, and lets whatToDo pick the text. Both results are shared records that the
 * next call overwrites, so a caller who needs old values must copy them.
 */
const TO_DO = {
  lane: _T('AYNI ŞERİDE GEÇ'),
  closer: _T('YAKLAŞ'),
  slower: _T('GAZI BIRAK'),
  faster: _T('HIZINI EŞLE'),
  partner: _T('ORTAĞI BEKLE'),
  ready: _T('HAZIR'),
};

/** Measured every frame, and so one record for all time. */
const now: HookCond = {
  ...{ gap: 1e9, dv: 0, lat: 0, laneOk: false, own: false, pOk: false, pGap: 0, pLat: 0, ok: false },
  why: '',
};

interface Zone {
  ok: boolean;
  gap: number;
  lat: number;
}
const zone: Zone = { ok: true, gap: 0, lat: 0 };

/** The partners' place behind the trailer. Reports one who isn't in it, if there is any. */
export function msn3PartnerZone(): Zone {
  const { K } = MSN3;
  zone.ok = true;
  zone.gap = zone.lat = 0;
  if (!C.hookBothBehind || !K) return zone;
  const crew = msn3Ekip();
  for (let i = 1; i < crew.length; i++) {
    const gap = msn3DorseRear() - crew[i].rear - C.carLen;
    const lat = Math.abs(crew[i].lane - K.dLaneVis);
    const inPlace = gap >= C.hookZone[0] && gap <= C.hookZone[1] && lat <= C.hookZoneLat;
    // The first partner gives the reading by default, and a later one replaces it only when out of
    // place. With 1 and 3 in place and 2 not, partner 2 is reported.
    if (i === 1 || !inPlace) {
      zone.gap = gap;
      zone.lat = lat;
    }
    zone.ok &&= inPlace;
  }
  return zone;
}

/**
 * The first fault wins, so a player in the wrong lane hears of nothing else. The limits are those
 * of `own`, and so "ready" appears exactly when `ok` is true.
 */
function whatToDo({ laneOk, gap, dv, pOk }: HookCond): string {
  if (!laneOk) return TO_DO.lane;
  if (gap > C.hookMax) return TO_DO.closer;
  if (gap < C.hookMin || dv > C.hookDv) return TO_DO.slower;
  if (dv < -C.hookDv) return TO_DO.faster;
  return pOk ? TO_DO.ready : TO_DO.partner;
}

export function msn3HookCond(): HookCond {
  const { K } = MSN3;
  if (!K) return Object.assign(now, { gap: 1e9, dv: 0, own: false, ok: false, why: '' });
  now.gap = msn3DorseRear() - S.dist - C.carLen;
  // In km/h, positive when the player is faster: 30 m/s behind a lorry at 28 gives 7.2.
  now.dv = (S.speed - K.v) * KMH_PER_MS;
  now.lat = Math.abs(S.laneVis - K.dLaneVis);
  now.laneOk = now.lat < 0.45;
  now.own = now.laneOk && now.gap >= C.hookMin && now.gap <= C.hookMax && Math.abs(now.dv) <= C.hookDv;
  const partner = msn3PartnerZone();
  now.pOk = partner.ok;
  now.pGap = partner.gap;
  now.pLat = partner.lat;
  now.ok = now.own && now.pOk;
  now.why = whatToDo(now);
  return now;
}
