/** Taxi work: pick up, drive gently, drop off. Fares and tips are paid with the level's reward. */

import { upgradeBlip } from '../../audio/sfx/chimes';
import { showOverCard } from '../../drive/cardMessage';
import { LS } from '../../drive/level';
import { TONE } from '../../drive/tone';
import type { Fare } from '../../drive/types/level';
import type { RunState } from '../../drive/types/run';
import { _L } from '../../i18n/text';
import { spdN } from '../../i18n/units';
import { konforK } from '../../physics/comfort';
import { showMsg, withdrawMsg } from '../../vehicle/message';
import { kmh } from '../../vehicle/motion';
import { S } from '../../vehicle/state';
import { isReplay } from '../progress/progress';
import { nearPocket, TAXI_DOCK_VE, tooLateToSlow } from './stations';

/** The car stands at a stop within this many metres of it, and the door takes this many seconds. */
const STOP_REACH = 3.5;
const DOOR_T = 0.8;
/** The acceleration at which a customer complains, m/s², and the seconds until they do so again. */
const HARSH = 5.2;
const COMPLAINT_PAUSE = 1.2;

const standsAt = (place: number) => Math.abs(S.speed) < 0.05 && Math.abs(S.dist - place) <= STOP_REACH;

/** True once the car has stood long enough for the customer to get in or out. */
function waited(standing: boolean, dt: number): boolean {
  LS.wait = standing ? LS.wait + dt : 0;
  return LS.wait > DOOR_T;
}

function warnOfMissedStand(past: number): void {
  const slowEnough = nearPocket(past) && Math.abs(S.speed) <= TAXI_DOCK_VE();
  // The warning comes before the stand: a driver who still slows in time has not missed it.
  if (slowEnough && LS.taxiFast) withdrawMsg(_L('YOLCUYU ALMADIN! Duraktan '));
  if (past >= 14 || slowEnough) LS.taxiFast = false;
  else if (tooLateToSlow(past) && !LS.taxiFast) {
    LS.taxiFast = true;
    const text = `${_L('YOLCUYU ALMADIN! Duraktan ')}${spdN(kmh())}${_L(' km/s geçtin — GERİ dön, 35 km/s altında yanaş.')}`;
    showMsg(text, TONE.danger, 3);
  }
}

function board(): void {
  Object.assign(LS, {
    phase: 'ride',
    q: 100,
    ft: 0,
    wait: 0,
    late: false,
    taxiFast: false,
  } satisfies Partial<RunState>);
  // An engine that died at the stand has bothered nobody yet.
  S.launchStalled = false;
  const budget = LS.fareT[LS.fare];
  showMsg(`${_L('Müşteri bindi! Hedefe götür')}${budget ? ` — ${budget}${_L(' sn')}` : ''}.`, TONE.success, 2.6);
  upgradeBlip();
}

function dock(points: number): void {
  LS.q = Math.max(0, LS.q - points);
}

function rateRide(dt: number): void {
  LS.ft += dt;
  LS.qcd = Math.max(0, LS.qcd - dt);
  const harsh = Math.abs(S.accAvg) > HARSH * konforK();
  if (LS.qcd <= 0 && (harsh || S.spinVis > 0.5)) {
    LS.qcd = COMPLAINT_PAUSE;
    dock(harsh ? 8 : 6);
    if (harsh) showMsg(_L('Sert sürüş! Müşteri şikayetçi (-8)'), TONE.warn, 1.2);
  }
  if (S.launchStalled) {
    S.launchStalled = false;
    dock(12);
    showMsg(_L('Stop ettin! (-12 puan)'), TONE.warn, 1.2);
  }
  if (!LS.late && LS.ft > LS.fareT[LS.fare]) {
    LS.late = true;
    dock(25);
    showMsg(_L('Geç kaldın! (-25 puan)'), TONE.danger, 2);
  }
}

/** What a customer pays for a ride that scored `points` of 100. */
export function fareBill(ride: Fare, points: number): { fee: number; tip: number } {
  const fee = ride.fee ?? Math.round(Math.abs(ride.drop - ride.pick) * 0.5);
  return { fee, tip: Math.round((points * (ride.tip ?? Math.round(fee * 0.8))) / 100) };
}

function dropOff(ride: Fare): void {
  const { fee, tip } = fareBill(ride, LS.q);
  LS.taxiEarn += fee + tip;
  upgradeBlip();
  const when = isReplay() ? _L(" · %40'ı bitince ödenir; günlük hak sınırı var") : _L(' · bölüm bitince ödenir');
  const bill = `${_L('Yolcu indi: 🪙')}${fee}${_L(' + bahşiş 🪙')}${tip}${_L(' (puan ')}${Math.round(LS.q)})`;
  showOverCard(bill + when, TONE.success, 3);
  LS.fare++;
  LS.phase = 'pick';
  LS.wait = 0;
}

export function taxiTick(dt: number, fares: readonly Fare[]): boolean {
  const ride = fares[LS.fare];
  if (!ride) return true;
  if (LS.phase === 'pick') {
    warnOfMissedStand(S.dist - ride.pick);
    if (waited(standsAt(ride.pick) && S.dockVis > 0.7, dt)) board();
  } else {
    rateRide(dt);
    if (waited(standsAt(ride.drop), dt)) dropOff(ride);
  }
  return LS.fare >= fares.length;
}
