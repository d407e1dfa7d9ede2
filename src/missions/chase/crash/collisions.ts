/** What touching another car costs the patrol car: a warning, light damage, or the end of the chase. */

import { dragBeep, thunk } from '../../../audio/sfx/chimes';
import { vib } from '../../../audio/sfx/haptics';
import { crashSnd } from '../../../audio/sfx/impacts';
import { guard } from '../../../core/guard';
import { clamp01 } from '../../../core/math';
import { chance } from '../../../core/random';
import { KZF } from '../../../crash3d/body/simulator';
import { CAR_LENGTH, LNS, LONG_AGO } from '../../../drive/lanes';
import { TONE } from '../../../drive/tone';
import { trfPos } from '../../../drive/traffic';
import type { Traffic } from '../../../drive/types/traffic';
import { _L } from '../../../i18n/text';
import { impactFx } from '../../../render/fx/debris/impact';
import { blackPuff } from '../../../render/fx/exhaust/misfire';
import { showMsg } from '../../../vehicle/message';
import { shakeAtLeast } from '../../../vehicle/motion';
import { S } from '../../../vehicle/state';
import { arresting, msnEv, msnKafaEsik, msnKafaFaz, msnKafaSivil, setSpeed } from '../helpers';
import { msnFail } from '../outcome';
import { MSN } from '../state';
import { MSN_CFG as C } from '../tuning';
import { msnPlTaklaBasla } from './rollover';
import { BUMPER_WIDTH, msnKzfGeoKafa } from './simulation';
import { kzs } from './sound';
import type { HeadOn } from './types';

/** The share of head-on crashes that crush the car. */
export const POLIS2_EZIL = { oran: 0.5 };
/** A car is watched within so many lanes and metres; warnings begin so late and come so seldom, s. */
const WATCH = { lanes: 0.55, ahead: 140, from: 3, every: 4 };
const NO_COLLISION = 1e9;
/** From this closing speed a bump is a hard hit, m/s. */
const HARD = 8;

const sinceStart = (): number => S.time - MSN.t0S;
const lanesApart = ({ lane }: Traffic): number => Math.abs(lane - S.laneVis);

export const msnKazaTipSec = (): HeadOn['tip'] => (chance(POLIS2_EZIL.oran) ? 'ezil' : 'dik');

function noteLane(tr: Traffic): void {
  tr.kLn ??= tr.lane;
  if (Math.abs(tr.lane - tr.kLn) <= 0.03) return;
  tr.kLn = tr.lane;
  tr.kLnT = S.time;
}

function timeToCollision(tr: Traffic): number {
  const gap = trfPos(tr) - S.dist - CAR_LENGTH;
  const closing = S.speed - tr.v;
  const threatens = lanesApart(tr) <= WATCH.lanes && gap >= -1 && gap <= WATCH.ahead && closing >= msnKafaEsik() - 3;
  return threatens ? Math.max(0, gap) / Math.max(0.1, closing) : NO_COLLISION;
}

/** Warns of a civilian whom the patrol car is about to run into. */
export function msnKafaIzle(): void {
  if (!C.kafaOn) return;
  MSN.ttc = NO_COLLISION;
  for (const tr of LNS.trf) {
    if (!msnKafaSivil(tr)) continue;
    noteLane(tr);
    MSN.ttc = Math.min(MSN.ttc, timeToCollision(tr));
  }
  if (MSN.ttc >= C.kafaTtc || S.time - MSN.ttcT <= WATCH.every || sinceStart() < WATCH.from) return;
  MSN.ttcT = S.time;
  MSN.ttcN++;
  showMsg(_L('⚠ ÖNÜNDE ARAÇ — FREN YAP / ŞERİT DEĞİŞTİR'), TONE.danger, 1.4);
  guard(dragBeep, false);
}

function isHeadOn(tr: Traffic, dv: number): boolean {
  if (!MSN.on || !C.kafaOn || !msnKafaSivil(tr) || !msnKafaFaz() || dv < msnKafaEsik()) return false;
  if (sinceStart() < C.kafaIlkSn || S.flashT > 0 || MSN.noCol) return false;
  return S.time - (tr.kLnT ?? LONG_AGO) >= C.kafaMuafSn && lanesApart(tr) <= BUMPER_WIDTH;
}

/** The other car is pushed on, or the wreck would slide through it. */
function knockAhead(tr: Traffic, dv: number): void {
  setSpeed(tr, Math.max(tr.v, Math.min(tr.v + 0.7 * dv, KZF.CFG.kafaVmax + 2)));
}

function bang(): void {
  impactFx(1);
  thunk();
  blackPuff(8);
  crashSnd(1);
  vib([90, 40, 90]);
  kzs('carpma', 0.8);
}

/** True when running into this car at the closing speed `dv` has ended the chase. */
export function msnKafaKaza(tr: Traffic, dv: number): boolean {
  if (!isHeadOn(tr, dv)) return false;
  MSN.kaza = { t: 0, dv, v0: S.speed, tip: msnKazaTipSec(), geo: msnKzfGeoKafa(tr, dv) };
  msnEv('kafa_kaza');
  S.speed = Math.min(S.speed, tr.v / 2);
  knockAhead(tr, dv);
  S.flashT = 1.6;
  // It would stall a moment later, with advice on how to use the clutch.
  S.running = false;
  shakeAtLeast(2);
  guard(bang);
  showMsg(_L('Kaza yaptın — devriye hizmet dışı'), TONE.danger, 2.6);
  MSN.hp = 0;
  msnFail('kaza');
  msnPlTaklaBasla();
  return true;
}

function knock(): void {
  impactFx(0.5);
  thunk();
  vib(25);
}

/** True when it has cost health. Once the thief is stopped it can no longer end the chase. */
export function msnHafifHasar(tr: Traffic, damage: number, event: string): boolean {
  if (!MSN.on || MSN.noCol || MSN.ph === 'result' || MSN.kaza || S.flashT > 0 || sinceStart() < 1) return false;
  if (S.time - (tr.softT ?? LONG_AGO) < C.hafifCd) return false;
  tr.softT = S.time;
  MSN.hp = Math.max(arresting() ? 1 : 0, MSN.hp - damage);
  MSN.hitFlash = 0.6;
  MSN.hafifN++;
  if (tr.msn !== 1) MSN.civHits++;
  msnEv(event);
  shakeAtLeast(0.5);
  guard(knock);
  if (MSN.hp <= 0) msnFail('hasar');
  return true;
}

/** A slow bump. One into the thief hurts half as much. */
export function msnHitSoft(tr: Traffic, dv: number): boolean {
  const thief = tr.msn === 1;
  const harmless = thief ? C.hafifDvK : C.hafifDvS;
  if (tr.cop || dv < harmless) return false;
  const force = clamp01((dv - harmless) / (HARD - harmless));
  return msnHafifHasar(tr, Math.round(thief ? 2 + 4 * force : 4 + 8 * force), 'soft_hit');
}

/** A swipe along a car's side. */
export function msnYanSiyir(tr: Traffic): boolean {
  if (tr.cop || tr.msn === 1 || tr.noHit || !C.yanOn || lanesApart(tr) >= C.yanLat) return false;
  if (!msnHafifHasar(tr, C.yanHasar, 'side_hit')) return false;
  S.speed *= 0.985;
  return true;
}
