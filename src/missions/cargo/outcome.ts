/** How a run ends, and the damage that brings it there. */

import { roundTo } from '../../core/math';
import { kuEv } from '../../crash3d/state';
import { S } from '../../vehicle/state';
import { ogkSonuc } from '../report';
import { KU_PUAN } from './police.data';
import { KU, kuFaz, kuYkSinOn } from './state';
import type { CargoResult, Failure } from './types';

/** A beaten driver brakes this hard. */
const GIVING_UP = 0.6;

/** The stars for so many points. */
const kuYildiz = (points: number): 1 | 2 | 3 => (points <= KU_PUAN.yildiz3 ? 3 : points <= KU_PUAN.yildiz2 ? 2 : 1);

function resultOf(ok: boolean, why: Failure | null): CargoResult {
  const { t, hp, kor, zor, zorV, st } = KU;
  const { inisVy, inisSonuc, copHit, copKaza, kalkisPay, engel, pdmgSum } = st;
  const graded = zorV && zor ? { zor, puan: pdmgSum, yildiz: ok ? kuYildiz(pdmgSum) : 0 } : {};
  return {
    ...{ ok, why, t: roundTo(t, 1), hp: Math.max(0, Math.round(hp)), test: 1 },
    ...{ inisVy, inisSonuc, copHit, copKaza, kalkisPay, engel },
    ...{ kor: kor && Math.round(kor.E - kor.bas), sanal: kor?.sanal ?? false },
    ...graded,
  };
}

/** Ends the run, once. A win and a plane's crash go on for a while before the result is shown. */
export function kuBitir(ok: boolean, why: Failure | null = null): void {
  if (KU.res) return;
  const result = resultOf(ok, why);
  KU.res = result;
  kuEv(why ? `fail:${why}` : 'zafer');
  KU.ptr.clear();
  ogkSonuc({ ok: ok ? 1 : 0, t: result.t, hp: result.hp, rank: '-', ...(why && { why }) });
  if (KU.ph === 'cakilma' || KU.ph === 'zafer') return;
  kuFaz('sonuc');
  S.gas = 0;
  S.brake = GIVING_UP;
}

/** Damages the player's car. A structure that comes down on the police spares him. */
export function kuHit(kind: 'civ' | 'cop' | 'ram', damage: number): void {
  if (!KU.on || KU.res || kuYkSinOn()) return;
  KU.hp = Math.max(0, KU.hp - damage);
  KU.shk = Math.max(KU.shk, 0.8);
  if (kind === 'cop') KU.st.copHit++;
  kuEv(`hit:${kind}`);
}
