/** What each police car does in the escape: one follows, one at a time cuts in before the player and brakes. */

import { clamp } from '../../../core/math';
import { between } from '../../../core/random';
import { kuEv } from '../../../crash3d/state';
import { S } from '../../../vehicle/state';
import { setSpeed } from '../../chase/helpers';
import { type AttackSettings, KU_ON } from '../police.data';
import { KU } from '../state';
import { KU_CFG as C } from '../tuning.data';
import type { PoliceCar, PoliceTarget } from '../types';
import { aheadOfPlayer, besideLane, isChasing, playerIsSlow, playerLane, playerStands } from './cars';
import { kuFinalYan } from './finalSqueeze';
import { closingSpeed } from './plainPursuit';
import { kuAtkK } from './settings';
import { kuEmpTakip } from './shooter';
import { kuSesIkaz } from './sound';

/** The rear car beeps within `near` m behind the player, the higher the nearer. */
const BEEP = { near: 28, every: 0.55, hz: 520, perMetre: 22, length: 0.22 };
/** An attack begins within so many metres of the player. */
const STARTS_WITHIN = 45;
/** From `in` m ahead on a car in the player's lane stays there; the others pass him by `past` m first. */
const LINE_UP = { in: 6, past: 21, cutterReach: 24 };
const QUEUE = { first: 8, next: 7 };

/** The player's speed, corrected by the metres that a car is short of its place. */
const keepPace = (short: number, rate: number, slower: number, faster: number): number =>
  S.speed + clamp(rate * short, -slower, faster);

const nextWait = ({ bekle }: AttackSettings): number => between(...bekle) * kuAtkK();

export function kuOnFrenBitir(car: PoliceCar, why: string, attack: AttackSettings = KU_ON): void {
  car.fst = 'bekle';
  car.bw = nextWait(attack);
  car.fb = 0;
  if (KU.atkC === car) KU.atkC = null;
  if (why === 'bitti') KU.st.onFren++;
  kuEv(`onfren:son:${why}`);
}

/** Its place in the queue behind the player; the attacker has none. */
function kuBekleKonum(car: PoliceCar): PoliceTarget | null {
  if (car === KU.atkC) return null;
  let before = 0;
  for (const other of KU.cops) {
    // Nobody queues for a player who stands: each comes up to him.
    if (other === car || playerStands()) break;
    if (isChasing(other) && other !== KU.rearC) before++;
  }
  const behind = QUEUE.first + QUEUE.next * before;
  const lnT = clamp(besideLane(playerLane(), car.i % 2 ? 1 : -1), 0, C.lanes - 1);
  return { lnT, vT: keepPace(-behind - aheadOfPlayer(car), 0.45, 12, 12) };
}

function wait(car: PoliceCar, dt: number, ahead: number, attack: AttackSettings): PoliceTarget | null {
  car.bw = (car.bw ?? nextWait(attack)) - dt;
  const mayAttack = KU.ph === 'kacis' && KU.tPh > attack.ilkSn && !KU.atkC && (KU.kesC ?? car) === car;
  if (car.bw <= 0 && mayAttack && Math.abs(ahead) < STARTS_WITHIN) {
    KU.atkC = car;
    Object.assign(car, { fst: 'one', ft: 0, hz: 0, fhit: false } satisfies Partial<PoliceCar>);
    kuEv('onfren:one');
  }
  return kuBekleKonum(car);
}

function warn(car: PoliceCar): void {
  car.fst = 'tel';
  car.ft = 0;
  car.tgt = car.tr.lane;
  car.tr.brk = 1;
  kuSesIkaz(1100, 0.08);
  KU.st.onFrenTel++;
  kuEv('onfren:tel');
}

const holdLane = (car: PoliceCar, { gap }: AttackSettings): PoliceTarget => ({
  lnT: car.tgt,
  vT: keepPace(gap - aheadOfPlayer(car), 0.5, 8, 14),
});

function overtake(car: PoliceCar, dt: number, ahead: number, attack: AttackSettings): PoliceTarget | null {
  const { gap, gapTol, serTol, hizaSn, girSn, oneMax } = attack;
  car.ft += dt;
  if (car.ft > oneMax) {
    kuOnFrenBitir(car, 'zaman', attack);
    return kuBekleKonum(car);
  }
  const inLane = Math.abs(car.tr.lane - S.laneVis) < serTol;
  const reach = car === KU.kesC ? LINE_UP.cutterReach : gap + gapTol;
  const linedUp = inLane && ahead >= gap - gapTol && ahead <= reach;
  car.fst = linedUp ? 'hiza' : 'one';
  car.hz = linedUp ? car.hz + dt : 0;
  if (car.hz >= hizaSn) {
    warn(car);
    return holdLane(car, attack);
  }
  const stays = inLane && ahead > LINE_UP.in;
  const cutsIn = stays || ahead > girSn;
  const aside = inLane ? besideLane(playerLane(), 1) : Math.round(car.tr.lane);
  return {
    lnT: cutsIn ? playerLane() : aside,
    vT: keepPace((stays ? gap : LINE_UP.past) - ahead, 0.5, 8, 14),
  };
}

function flashLights(car: PoliceCar, dt: number, attack: AttackSettings): PoliceTarget {
  car.ft += dt;
  if (car.ft >= attack.tel) {
    car.fst = 'fren';
    car.ft = 0;
    car.fb = attack.b0;
    KU.st.onFrenBas++;
    kuEv('onfren:fren');
  }
  return holdLane(car, attack);
}

function brake(car: PoliceCar, dt: number, ahead: number, attack: AttackSettings): PoliceTarget {
  const { b0, b1, ramp, bmax, sure } = attack;
  const { tr } = car;
  car.ft += dt;
  car.fb = b0 + (b1 - b0) * Math.min(1, car.ft / ramp);
  setSpeed(tr, Math.max(0, tr.v - car.fb * bmax * dt));
  const target = { lnT: car.tgt, vT: tr.v };
  if (car.ft > sure || tr.v < S.speed / 4 || ahead < -2 * C.carLen) kuOnFrenBitir(car, 'bitti', attack);
  return target;
}

function attackFront(car: PoliceCar, dt: number, ahead: number, attack: AttackSettings): PoliceTarget | null {
  if (car.fst === 'bekle') return wait(car, dt, ahead, attack);
  if (car.fst === 'tel') return flashLights(car, dt, attack);
  if (car.fst === 'fren') return brake(car, dt, ahead, attack);
  return overtake(car, dt, ahead, attack);
}

/** In the last seconds they close in from both sides. */
function closeIn(car: PoliceCar, side: 1 | -1): PoliceTarget {
  return { lnT: besideLane(playerLane(), side), vT: keepPace(-aheadOfPlayer(car), 0.4, 8, 12) };
}

function warnOfRear(car: PoliceCar, dt: number, ahead: number): void {
  car.sn -= dt;
  if (ahead > 0 || ahead < -BEEP.near || car.sn > 0) return;
  car.sn = BEEP.every;
  kuSesIkaz(BEEP.hz + (BEEP.near + ahead) * BEEP.perMetre, BEEP.length);
}

function follow(car: PoliceCar, dt: number, ahead: number): PoliceTarget | null {
  warnOfRear(car, dt, ahead);
  if (car.geri > 0 || playerIsSlow()) return null;
  return { lnT: car.tgt, vT: ahead > -6 ? S.speed - 2 : closingSpeed(-ahead) };
}

/** What a car's role asks of it. */
export function kuTipTick(car: PoliceCar, dt: number, position: number): PoliceTarget | null {
  if (car.sdl) return { vT: car.sdl.v, lnT: Math.round(car.tr.lane) };
  if (!KU.zorV || car.kind === 3) return null;
  car.judoT = Math.max(0, car.judoT - dt);
  const shooter = kuEmpTakip(car);
  if (shooter) return shooter;
  const side = kuFinalYan(car);
  if (side) return closeIn(car, side);
  const ahead = position - S.dist;
  return car === KU.rearC ? follow(car, dt, ahead) : attackFront(car, dt, ahead, KU.variant.attack ?? KU_ON);
}
