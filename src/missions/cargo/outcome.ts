/** How a run ends, and what brings it there. */

import { guard } from '../../core/guard';
import { roundTo } from '../../core/math';
import { kuSesPatla } from '../../crash3d/sound/synthetic';
import { kuEv } from '../../crash3d/state';
import { _L } from '../../i18n/text';
import { S } from '../../vehicle/state';
import { ogkSonuc } from '../report';
import { kuYkSinOn } from './demolition/structure';
import { kuZcBasla } from './final/autopilot';
import { kuYildiz } from './flight/damage';
import { CARGO_COL, kuMsg } from './messages';
import { kuZv } from './police/settings';
import { kuRadyoDur } from './radio/transmission';
import { kuSesKopus } from './sound/switches';
import { KU, kuLog } from './state';
import { KU_CFG as C } from './tuning.data';
import type { CargoResult, Failure, Phase } from './types';
import { kuEnkazKur } from './wreck/pieces';

/** A beaten driver brakes this hard. */
const GIVING_UP = 0.6;

export function kuFaz(phase: Phase): void {
  KU.ph = phase;
  KU.tPh = 0;
  kuLog(phase);
}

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

function startFinalCamera(): void {
  try {
    kuZcBasla();
  } catch (error) {
    KU.zc = null;
    throw error;
  }
}

export function kuZafer(): void {
  KU.zT = C.zaferT;
  kuFaz('zafer');
  kuBitir(true);
  guard(startFinalCamera);
  kuMsg(_L('✅ KAÇTIK!'), CARGO_COL.great, 2.4);
  kuSesKopus();
}

/** Nobody speaks from a plane that burns. */
function hushRadio(): void {
  KU.dlg = KU.pm = null;
  KU.dlgQ.length = 0;
  guard(kuRadyoDur);
}

/** The plane has crashed. */
export function kuCakil(why: Failure): void {
  if (KU.res) return;
  KU.cakT = C.cakT;
  kuFaz('cakilma');
  kuBitir(false, why);
  hushRadio();
  guard(kuEnkazKur);
  KU.shk = 2;
  kuSesPatla();
}

function damageOf(kind: string): number {
  return kind === 'civ' ? C.civDmg : kuZv('copHitDmg');
}

/** Damages the player's car. A structure that comes down on the police spares him. */
export function kuHit(kind: string, damage = damageOf(kind)): void {
  if (!KU.on || KU.res || kuYkSinOn()) return;
  KU.hp = Math.max(0, KU.hp - damage);
  KU.shk = Math.max(KU.shk, 0.8);
  if (kind === 'cop') KU.st.copHit++;
  kuEv(`hit:${kind}`);
}
