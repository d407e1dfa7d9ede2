/** What happens in each phase of the mission. A phase answers true when it has destroyed the plane, or won. */

import { guard } from '../../core/guard';
import { clamp01, lerp } from '../../core/math';
import { kuEv } from '../../crash3d/state';
import { _L } from '../../i18n/text';
import { fovZ } from '../../render/camera';
import { KMH_PER_MS } from '../../vehicle/constants';
import { S } from '../../vehicle/state';
import { kuCamZ } from './camera';
import { kuBinisUyari } from './flight/boarding';
import { kuCakil } from './flight/crash';
import { kuZcBasla } from './flight/final/autopilot';
import { kuOtoAc, kuUcakKullan, kuYaklasBasla } from './flight/handover';
import { crashesOn, touchedDown } from './flight/landing';
import { kuBurun, kuEngelKontrol } from './flight/obstacleCheck';
import { type FlightEvent, kuFizik } from './flight/physics';
import { kuRampaTick } from './flight/ramp';
import { kuEmpTick } from './harpoon/attempt';
import { CARGO_COL, kuMsg } from './messages';
import { kuBitir } from './outcome';
import { kuKacisTick } from './police/escape';
import { kuFinalOk } from './police/finalSqueeze';
import { kuCopsTick } from './police/pursuit';
import { runOut } from './police/runOut';
import { kuKalkisPolis } from './police/waves';
import { kuKonus } from './radio/dialogue';
import { isCorridor, kuKoridorBul } from './road/corridor';
import { kuSesKopus } from './sound/engine/engine';
import { KU, kuFaz } from './state';
import { KU_CFG as C } from './tuning.data';
import type { Phase, Plane } from './types';

/** Above the slowest loading speed, m/s. */
const LOAD_MARGIN = 0.3;
/** The approaching plane gains so much on the car, m/s. */
const GAIN = 20;

type Step = (dt: number, P: Plane) => boolean;

function radioCall(dt: number): boolean {
  KU.radioT -= dt;
  kuCopsTick(dt);
  if (KU.radioT <= 0) kuFaz('kacis');
  return false;
}

function flee(dt: number): boolean {
  kuCopsTick(dt);
  guard(kuKacisTick, dt);
  guard(kuEmpTick, dt);
  if (KU.ph !== 'kacis' || KU.tPh < C.kacisT * C.kacisMinK || !kuFinalOk()) return false;
  const found = kuKoridorBul(S.dist - C.yakArka, Math.max(0, KU.tPh - C.kacisT));
  if (!isCorridor(found)) return false;
  KU.kor = found;
  KU.st.engel = found.tip;
  kuYaklasBasla(found);
  return false;
}

const approach: Step = (dt, P) => {
  P.vHedef = KU.oto ? C.yakV : Math.max(C.yakV, S.speed + GAIN);
  kuFizik(P, KU.inp, dt, 'oto');
  kuCopsTick(dt);
  if (KU.oto) {
    KU.btnT += dt;
    if (KU.btnT >= C.yakOtoT) kuUcakKullan();
  } else if (kuBurun() >= S.dist) kuOtoAc();
  kuEngelKontrol();
  return KU.ph === 'cakilma';
};

function beginTakeOff(): void {
  kuFaz('kalkis');
  kuKalkisPolis();
  kuKonus('kalkis');
}

const landing: Step = (dt, P) => {
  const event = kuFizik(P, KU.inp, dt, 'inis');
  kuCopsTick(dt);
  if (event?.tip === 'temas' && touchedDown(event)) return true;
  if (P.gnd) {
    kuRampaTick(dt);
    kuBinisUyari(dt);
  }
  if (KU.car.st === 'icerde') beginTakeOff();
  else if (P.gnd && P.v <= C.vLoad + LOAD_MARGIN) {
    kuFaz('yukleme');
    kuKonus('yukleme');
  }
  kuEngelKontrol();
  return KU.ph === 'cakilma';
};

const loading: Step = (dt, P) => {
  kuFizik(P, KU.inp, dt, 'yuk');
  kuRampaTick(dt);
  kuCopsTick(dt);
  kuBinisUyari(dt);
  if (KU.car.st === 'icerde') beginTakeOff();
  kuEngelKontrol();
  return KU.ph === 'cakilma';
};

/** How far through a step the value has passed a mark. */
const shareAt = (mark: number, before: number, after: number): number =>
  after > before ? clamp01((mark - before) / (after - before)) : 1;

function noteLiftOff(event: FlightEvent | null): void {
  if (event?.tip !== 'kalkti') return;
  kuEv('kalkti');
  kuMsg(_L('Teker kesildi!'), CARGO_COL.news, 1.4);
  KU.st.kalkisV = Math.round(event.v * KMH_PER_MS);
}

/** The first time at a safe height: what was left to the obstacle. */
function noteSafeHeight(P: Plane, nose0: number, h0: number): void {
  const { kor, st } = KU;
  if (!kor || P.gnd || P.h < C.hSafe || st.kalkisPay !== null) return;
  st.kalkisPay = Math.round(kor.E - lerp(nose0, kuBurun(), shareAt(C.hSafe, h0, P.h)));
  kuEv('guvenli');
}

function startFinalCamera(): void {
  try {
    kuZcBasla(kuCamZ() ?? fovZ());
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

const takeOff: Step = (dt, P) => {
  const [nose0, h0] = [kuBurun(), P.h];
  const event = kuFizik(P, KU.inp, dt, 'kalkis');
  kuRampaTick(dt);
  kuCopsTick(dt);

  const end = KU.kor?.E ?? Number.POSITIVE_INFINITY;
  const nose = kuBurun();
  if (nose0 < end && nose >= end && lerp(h0, P.h, shareAt(end, nose0, nose)) < C.hSafe) {
    kuCakil('engel');
    return true;
  }
  noteLiftOff(event);
  if (event?.tip === 'temas' && crashesOn(event)) return true;
  noteSafeHeight(P, nose0, h0);
  if (P.gnd || P.h < C.hZafer) return false;
  KU.st.zaferH = Math.round(P.h);
  kuZafer();
  return true;
};

function crashScene(dt: number): boolean {
  KU.cakT -= dt;
  kuCopsTick(dt);
  if (KU.cakT <= 0) kuFaz('sonuc');
  return false;
}

function victory(dt: number): boolean {
  if (!KU.zc && KU.P) kuFizik(KU.P, KU.inp, dt, 'zafer');
  KU.zT -= dt;
  if (KU.zT <= 0) kuFaz('sonuc');
  return false;
}

const withPlane =
  (step: Step) =>
  (dt: number): boolean =>
    KU.P !== null && step(dt, KU.P);

const STEPS: Record<Phase, (dt: number) => boolean> = {
  off: () => false,
  radio: radioCall,
  kacis: flee,
  yaklasma: withPlane(approach),
  inis: withPlane(landing),
  yukleme: withPlane(loading),
  kalkis: withPlane(takeOff),
  zafer: victory,
  cakilma: crashScene,
  sonuc: runOut,
};

export const runPhase = (dt: number): boolean => STEPS[KU.ph](dt);
