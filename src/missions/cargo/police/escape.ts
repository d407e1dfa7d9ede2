/** The escape's rules: what near misses earn, and how the police lose cars to traffic and wrecks. */

import { guard } from '../../../core/guard';
import { kuEv } from '../../../crash3d/state';
import { LNS } from '../../../drive/lanes';
import { trfPos } from '../../../drive/traffic';
import type { Traffic } from '../../../drive/types/traffic';
import { _L } from '../../../i18n/text';
import { S } from '../../../vehicle/state';
import { CARGO_COL, kuMsg } from '../messages';
import { KU_ISI } from '../police.data';
import { KU } from '../state';
import { KU_CFG as C } from '../tuning.data';
import type { PoliceCar } from '../types';
import { kuBarikatTick } from './barricade';
import { aheadOfPlayer, isChasing } from './cars';
import { BRAKE_CHECK, isBrakeCheck, under } from './cause';
import { kuPolisKaza } from './crash';
import { kuFinalTick } from './finalSqueeze';
import { kuEkranda, kuEnkazX } from './sight';
import { replaceLost } from './waves';

/** They run into what is less than so many car lengths ahead. */
const REACH = 0.9;
const REMEMBERED = 8;

function kuNearMiss(): void {
  KU.nmN++;
  if (KU.ph === 'kacis') KU.tPh += KU_ISI.nmSn;
  kuMsg(_L('Ucu ucuna! +1 sn'), CARGO_COL.news, 1);
  kuEv('nearmiss');
}

function countNearMisses(): void {
  if (S.speed < KU_ISI.nmV) return;
  for (const entry of LNS.trf) {
    if (entry.ku || entry.nm || Math.abs(trfPos(entry) - S.dist) >= C.carLen) continue;
    const beside = Math.abs(entry.lane - S.laneVis);
    if (beside < KU_ISI.nmMin || beside >= KU_ISI.nmMax) continue;
    entry.nm = 1;
    kuNearMiss();
  }
}

/** The car will be replaced. */
function loseToTraffic(car: PoliceCar): void {
  car.judoT = KU_ISI.judoBekle;
  KU.resp.push(KU_ISI.judoBekle);
}

function lure(car: PoliceCar): void {
  loseToTraffic(car);
  KU.judoN++;
  kuMsg(_L('Polis trafiğe daldı!'), CARGO_COL.great, 1.4);
  kuEv('judo');
  guard(kuPolisKaza, car);
}

function kuJudo(car: PoliceCar): void {
  under(isBrakeCheck(car) ? 'oyuncu_fren' : 'sivil', () => lure(car));
}

const isSeen = (car: PoliceCar): boolean => kuEkranda(trfPos(car.tr) + C.carLen / 2);

/** Nothing happens unseen. */
const mayCollide = (car: PoliceCar, middle: number): boolean =>
  kuEkranda(middle) && (!KU.variant.crashInSight || isSeen(car));

function passThrough(car: PoliceCar, civilian: Traffic): void {
  if (car.gizV.includes(civilian)) return;
  car.gizV.push(civilian);
  if (car.gizV.length > REMEMBERED) car.gizV.shift();
  KU.st.npcGizli++;
  kuEv(`cop_npc_gizli:${car.i}`);
}

function runIntoTraffic(car: PoliceCar): void {
  const { tr } = car;
  const position = trfPos(tr);
  for (const entry of LNS.trf) {
    if (entry.ku || Math.abs(entry.lane - tr.lane) >= 0.5 || tr.v - entry.v <= 2) continue;
    const ahead = trfPos(entry) - position;
    if (ahead < 0 || ahead >= REACH * C.carLen) continue;
    if (mayCollide(car, trfPos(entry) + entry.len / 2)) {
      kuJudo(car);
      return;
    }
    passThrough(car, entry);
  }
}

function runIntoPlayer(car: PoliceCar): void {
  const { pedal, near, faster, lanes, pause } = BRAKE_CHECK;
  if (S.brake <= pedal || KU.judoBk > 0) return;
  const behind = -aheadOfPlayer(car);
  const caught = behind >= 0 && behind < near && Math.abs(car.tr.lane - S.laneVis) < lanes;
  if (!caught || car.tr.v - S.speed <= faster) return;
  KU.judoBk = pause;
  kuJudo(car);
}

function hitWreck(car: PoliceCar, wreck: PoliceCar): boolean {
  const { tr } = car;
  const { x, l } = kuEnkazX(wreck);
  const ahead = x - trfPos(tr);
  if (ahead < -0.5 || ahead >= REACH * C.carLen || Math.abs(l - tr.lane) >= 0.55 || tr.v <= 2) return false;
  if (mayCollide(car, x + C.carLen / 2)) {
    KU.st.enkazCarp++;
    kuEv(`cop_enkaz:${car.i}`);
    loseToTraffic(car);
    kuPolisKaza(car);
    return true;
  }
  if (!car.enkGiz) {
    car.enkGiz = true;
    KU.st.enkazGizli++;
    kuEv(`cop_enkaz_gizli:${car.i}`);
  }
  return false;
}

function kuEnkazCarpTick(): void {
  for (const car of KU.cops) {
    if (!isChasing(car)) continue;
    for (const wreck of KU.cops) if (wreck.st === 'kaza' && wreck.kazaOk && hitWreck(car, wreck)) break;
  }
}

function stepReplacements(dt: number): void {
  const { resp } = KU;
  for (let i = resp.length - 1; i >= 0; i--) {
    resp[i] -= dt;
    if (resp[i] > 0) continue;
    resp.splice(i, 1);
    replaceLost();
  }
}

export function kuKacisTick(dt: number): void {
  if (!KU.zorV || KU.res) return;
  countNearMisses();
  for (const car of KU.cops) {
    if (!isChasing(car) || car.judoT > 0) continue;
    runIntoTraffic(car);
    if (isChasing(car)) runIntoPlayer(car);
  }
  KU.judoBk = Math.max(0, KU.judoBk - dt);
  guard(under, 'enkaz', kuEnkazCarpTick);
  stepReplacements(dt);
  under('barikat', kuBarikatTick);
  kuFinalTick(dt);
}
