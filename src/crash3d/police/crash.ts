/** A police car becomes a wreck: the choice of its tumble. */

import { isOneOf } from '../../core/json';
import { TAU } from '../../core/math';
import { between, chance, randomOf } from '../../core/random';
import { PXM } from '../../shell/raceLayout';
import { PART } from '../gl/meshFormat';
import { type CrashRequest, kuEv, STAGE, type Tumble } from '../state';
import { fewEffects } from '../view';
import { countCrash } from './effects';
import { kuPlAtesDarbe } from './fire';
import { restingHeight } from './ground';
import { kuPlParcaKopar } from './looseParts';
import { kuPlHazir, kuPlKk, patrolCar, policeScale } from './renderer';
import { KU_KAZA, KU_KAZA_TIP, YK_EZ } from './settings.data';
import { kuPlEzKur } from './squash';
import { dropPartsOf, KU_PL, kuKazaDik, kuKazaSerit, kuPlHavuz, Wreck } from './state';

declare global {
  /** Set from the console, they force a tumble: 0 or 1 for a spin, or its name. */
  var __KAZA_SPIN: unknown;
  var __KAZA_TIP: unknown;
}

const TUMBLES = KU_KAZA_TIP.chances.map(([tumble]) => tumble);
/** No wreck starts slower, m/s. */
const SLOWEST = 7;

export function kuKazaTip({ yanVur }: Pick<CrashRequest, 'yanVur'>): Tumble {
  const { __KAZA_SPIN: spin, __KAZA_TIP: forced } = globalThis;
  if (spin === 0 || spin === 1) return spin ? 'spin' : 'duz';
  if (isOneOf(TUMBLES, forced)) return forced;
  let draw = Math.random();
  for (const [tumble, usually, fromSide] of KU_KAZA_TIP.chances) {
    draw -= yanVur ? fromSide : usually;
    if (draw < 0) return tumble;
  }
  return 'duz';
}

/** A blank record: a free one, or else the oldest wreck's, whose car is whole again. */
function takeSlot(): Wreck {
  kuPlHavuz();
  const wreck = KU_PL.W.find(({ on }) => !on) ?? KU_PL.W.reduce((a, b) => (b.id < a.id ? b : a));
  if (wreck.on) for (const cop of STAGE.cops) if (cop.w3 === wreck) cop.tr.kz3 = 0;
  dropPartsOf(wreck);
  return Object.assign(wreck, new Wreck(), { on: true, id: ++KU_PL.kazaN });
}

/** Each plan returns the rolls' worth by which the wreck drifts. */
function planRolls(w: Wreck): number {
  const corkscrew = w.tip === 'tirbuson';
  const draw = Math.random();
  const rest = draw < 0.45 ? Math.PI : draw < 0.75 ? Math.PI / 2 : 0;
  w.N = corkscrew ? KU_KAZA_TIP.tirN : KU_KAZA.takla;
  w.th = w.sgn * (TAU * w.N + rest);
  w.T = (corkscrew ? 1.15 : 1.05) + 0.62 * w.N + between(0, 0.3);
  if (corkscrew) w.tirRy = (chance(0.5) ? 1 : -1) * KU_KAZA_TIP.tirRy * between(0.85, 1.15);
  return w.spinT && !corkscrew ? 1 : w.N;
}

function planFlips(w: Wreck): number {
  const { dikN, dikT, dikKay, burunT } = KU_KAZA_TIP;
  const tipsOver = w.tip === 'burun';
  w.N = tipsOver ? 0 : randomOf(dikN);
  w.thz = -(TAU * w.N + (tipsOver || chance(0.5) ? Math.PI : 0));
  w.thx = w.sgn * between(0.12, 0.3);
  w.T = tipsOver ? burunT : 0.55 + dikT * w.N + between(0, 0.25);
  return dikKay * Math.max(1, w.N);
}

function planTumble(w: Wreck, { atT, spin, tip }: CrashRequest): void {
  w.tip = tip ?? (spin ? 'spin' : 'duz');
  w.sgn = (typeof atT === 'number' ? atT >= w.lane : w.lane >= 1.5) ? 1 : -1;
  w.sec = between(0, TAU);
  if (spin) {
    w.spinT = KU_KAZA.spinT;
    w.spinRy = KU_KAZA.spinRy + between(0, 0.35);
  }
  const drift = kuKazaDik(w.tip) ? planFlips(w) : planRolls(w);
  w.T *= KU_KAZA.Tk;
  w.laneT = kuKazaSerit(w.lane + w.sgn * KU_KAZA.rolKay * drift);
  w.patlaT = w.spinT + KU_KAZA.patlaGec * w.T;
}

/** Makes a wreck of a car whose rear end is at `position` (m). Null without 3D: the caller then crashes it flat. */
export function kuPlKaza(request: CrashRequest, position: number): Wreck | null {
  const C = patrolCar();
  if (!C || !kuPlHazir()) return null;
  const { tr, i } = request;
  const w = takeSlot();
  w.lane = w.lane0 = kuKazaSerit(tr.lane);
  const ts = policeScale(C, w.lane);
  w.ci = i;
  w.kk = kuPlKk(C, ts);
  w.x = position + ((C.W / 2 - C.ox) * ts) / PXM;
  w.vx = Math.max(SLOWEST, tr.v + 1);
  w.y = restingHeight(w);
  planTumble(w, request);
  if (request.ykEz && YK_EZ.on) kuPlEzKur(w, request);
  else if (!fewEffects()) kuPlParcaKopar(w, [PART.bar], 0.6);
  tr.kz3 = 1;
  request.w3 = w;
  request.w3id = w.id;
  kuPlAtesDarbe(w);
  kuEv(`${w.spinT ? 'cop_spin' : 'cop_takla'}:${i}`);
  countCrash(w);
  return w;
}
