/** One frame of all that falls beside the road. */

import { guard } from '../../../core/guard';
import { releaseStructures } from '../../../crash3d/collapse/structures';
import { kuEv } from '../../../crash3d/state';
import { S } from '../../../vehicle/state';
import { KU, kuYkYk } from '../state';
import { kuYkOnEfekt, kuYkParcaTick } from './debris';
import { kuYkMesafe } from './distance';
import { kuYkPatlaTick } from './explosions';
import { kuYkKilitTemizle } from './forecast';
import { kuYkEnkaz, kuYkEtki, kuYkPatla } from './impact';
import { stepPlan } from './plan';
import { kuSpCepBirak, kuYkCepTick } from './pocket';
import { kuYkSinTick, restorePace } from './slowMotion';
import { kuYkSuBasla, kuYkSuTick } from './splash';
import { kuYkAyakIzi } from './structure';
import { kuYkSon, kuYkTetik, kuYkTetikOk, playFall } from './trigger';
import { YK_CFG } from './tuning.data';
import type { Demolition, StandingStructure } from './types';
import { kuYkKaygan } from './wetRoad';

/** Just before the impact: so near to it a fall can be held, s. */
const HELD_AT = 0.002;
/** The impact is felt for so long. */
const STRIKES = 0.7;
/** What stands is forgotten so far behind the player, m: once missed, and at the latest. */
const FORGOTTEN = { missed: 120, standing: 300 };

const playerIsUnder = (y: StandingStructure, margin: number): boolean => kuYkAyakIzi(y, S.dist, S.laneVis, margin);

function standBy(y: StandingStructure): void {
  if (kuYkTetikOk(y)) kuYkTetik(y);
  else if (S.dist >= kuYkSon(y)) {
    if (y.bosGor && !KU.res) kuYkTetik(y, true);
    else y.st = 'kacirdi';
  }
}

/** It waits for the player to leave, and falls from the start then. */
function waitForPlayer(y: StandingStructure): void {
  if (!playerIsUnder(y, 2)) {
    Object.assign(y, { bek: false, zT: 0, zam: false, gs: 0, sesBek: false } satisfies Partial<StandingStructure>);
    playFall(y);
  } else if (y.zT > YK_CFG.bekleMax) y.st = 'iptal';
}

/** True while the player is still under what is about to land: it hangs in the air. */
function holdsStill(y: StandingStructure, dt: number): boolean {
  if (y.etki || y.zT < y.tI - 0.001 || !playerIsUnder(y, 1)) return false;
  y.zT = y.tI - HELD_AT;
  y.tut += dt;
  if (y.tut > YK_CFG.bekleMax) y.st = 'iptal';
  return true;
}

function land(yk: Demolition, y: StandingStructure): void {
  y.etki = true;
  kuYkPatla(yk, y);
  if (y.T.kaygan > 0) y.puddle = { t: 0, sure: y.T.kaygan };
  if (y.T.su) kuYkSuBasla(y);
}

function fall(yk: Demolition, y: StandingStructure, dt: number): void {
  y.zT += dt;
  if (y.kacisSerit !== null) S.lane = y.kacisSerit;
  if (y.bek) {
    waitForPlayer(y);
    return;
  }
  if (holdsStill(y, dt)) return;
  if (y.sesBek && y.zT >= y.gs) {
    y.sesBek = false;
    playFall(y);
  }
  if (!y.etki) guard(kuYkOnEfekt, y, dt);
  if (!y.etki && y.zT >= y.tI) land(yk, y);
  if (y.etki && y.zT < y.tI + STRIKES) kuYkEtki(yk, y);
  if (y.zT < y.tF) return;
  y.st = 'enkaz';
  y.eT = 0;
}

function lie(yk: Demolition, y: StandingStructure, dt: number): void {
  y.eT += dt;
  kuYkEnkaz(yk, y);
  if (y.eT >= (y.hit ? YK_CFG.enkazIsabetSn : YK_CFG.enkazSn)) y.st = 'bitti';
}

function kuYkYapiTick(yk: Demolition, y: StandingStructure, dt: number): void {
  const before = y.st;
  if (y.st === 'bekle') standBy(y);
  else if (y.st === 'tetik') fall(yk, y, dt);
  else if (y.st === 'enkaz') lie(yk, y, dt);
  if (y.st !== before) kuEv(`yk:${y.st}:${y.id}`);
}

function isOver({ st, x1 }: StandingStructure): boolean {
  if (st === 'kacirdi') return S.dist > x1 + FORGOTTEN.missed;
  return st === 'bitti' || st === 'iptal' || (st === 'bekle' && S.dist > x1 + FORGOTTEN.standing);
}

function stepStructures(yk: Demolition, dt: number): void {
  const { list } = yk;
  for (let i = list.length - 1; i >= 0; i--) {
    kuYkYapiTick(yk, list[i], dt);
    if (isOver(list[i])) list.splice(i, 1);
  }
}

function stepWater({ list }: Demolition, dt: number): void {
  for (const { su } of list) if (su) kuYkSuTick(su, dt);
}

export function kuYkTick(dt: number): void {
  const run = KU.sp;
  const yk = run?.yk;
  if (!yk) return;
  if (KU.ph === 'kacis' && !KU.res) stepPlan(run, yk);
  stepStructures(yk, dt);
  kuYkKilitTemizle();
  kuYkParcaTick(yk, dt);
  kuYkPatlaTick(yk, dt);
  if (yk.cin) kuYkSinTick(yk.cin, dt);
  guard(kuYkCepTick, yk, dt);
  guard(kuYkMesafe, yk);
  guard(kuYkKaygan, yk, dt);
  guard(stepWater, yk, dt);
}

export function kuYkTemizle(): void {
  guard(restorePace);
  guard(kuSpCepBirak, true);
  const yk = kuYkYk();
  if (yk) Object.assign(yk, { cin: null, list: [], parca: [], pat: [], fb: [] } satisfies Partial<Demolition>);
  for (const car of KU.cops) Object.assign(car, { ykK: null, ykHit: 0, ykPat: false });
  releaseStructures();
}
