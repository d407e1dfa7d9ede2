/** A police car crashes: it skids, and then a wreck takes its place. */

import { guard } from '../../../core/guard';
import { clamp01, lerp } from '../../../core/math';
import { between, chance } from '../../../core/random';
import { kuParc } from '../../../crash3d/particles';
import { kuKazaTip, kuPlKaza } from '../../../crash3d/police/crash';
import { KU_KAZA } from '../../../crash3d/police/settings.data';
import { kuKazaDik, kuKazaSerit } from '../../../crash3d/police/state';
import { kuKzs } from '../../../crash3d/sound/placed';
import { kuEv, type ParticleKind, shakeStage } from '../../../crash3d/state';
import { fewEffects } from '../../../crash3d/view';
import { placeOnRoad, trfPos } from '../../../drive/traffic';
import { _L } from '../../../i18n/text';
import { S } from '../../../vehicle/state';
import { CARGO_COL, kuMsg } from '../messages';
import { KU } from '../state';
import type { PoliceCar } from '../types';
import { kuEnkazX, wreckOf } from './sight';

/** The skid brakes the car down to `least`, m/s; a crashed car without a wreck rolls on to a stop. */
const SKID = { brakes: 7, least: 3, squealEvery: 1.25 };
const ROLL_OUT = { brakes: 8, drift: 2.2, smokes: 1.2 };

/** Nearer than this to the player's car a wreck is drawn in it: metres from rear end to rear end, and lanes. */
const IN_PLAYER = { along: 6.6, across: 0.9 };
/** It slides out at this rate while he is slower than this, m/s. A faster player is past it in a moment. */
const MAKE_WAY = { rate: 6, below: 8 };

type Span = readonly [from: number, to: number];

/** Throws particles ahead of the car's rear end, m, between two heights. */
function throwUp(kind: ParticleKind, count: number, lane: number, position: number, reach: Span, height: Span): void {
  for (let i = 0; i < count; i++) kuParc(position + between(...reach), between(...height), kind, lane);
}

/** Away from the middle, but not off the road. */
const slideTo = (lane: number): number => kuKazaSerit(lane + (lane >= 1.5 ? KU_KAZA.kayD : -KU_KAZA.kayD));

function skidTime(tumble: string): number {
  if (tumble === 'spin') return 0.22;
  return kuKazaDik(tumble) ? between(0.3, 0.45) : between(...KU_KAZA.skid);
}

function startSkid(car: PoliceCar, position: number): void {
  const { tr } = car;
  car.tip = kuKazaTip(car);
  car.spin = car.tip === 'spin';
  car.kay = car.kayTop = skidTime(car.tip);
  car.kayT = car.kayLast = car.kayS = car.kayN = 0;
  car.kayL0 = tr.lane;
  Object.assign(tr, { brk: 0, kilit: 1, kPos: position });
  KU.st.kayma++;
  kuEv(`cop_kayma:${car.i}`);
  kuKzs('lastik', position, tr.lane, 1);
}

function wreckPolice(car: PoliceCar, position: number): void {
  const wreck = kuPlKaza(car, position);
  KU.variant.wrecked?.(car, wreck);
}

const hasBegun = ({ st, kay, kazaOk }: PoliceCar): boolean => st === 'kaza' && (kay > 0 || kazaOk);

/** Crashes a police car; `atOnce` without its skid. */
export function kuPolisKaza(car: PoliceCar, atOnce = false): void {
  const { variant } = KU;
  if (variant.spares?.(car, atOnce)) return;
  if (hasBegun(car)) return;
  const withoutSkid = variant.crashing?.(car) || atOnce;
  const { tr } = car;
  const position = trfPos(tr);
  Object.assign(car, { st: 'kaza', crT: 0, sal: 0, fst: 'bekle', fb: 0 } satisfies Partial<PoliceCar>);
  tr.salA = 0;
  if (KU.atkC === car) KU.atkC = null;
  KU.st.copKaza++;
  throwUp('kivilcim', 8, tr.lane, position, [1, 1], [0.8, 0.8]);
  kuMsg(_L('Polis devre dışı!'), CARGO_COL.great, 1.4);
  kuKzs('carpma', position, tr.lane, 0.85);
  car.atT = slideTo(tr.lane);
  if (!withoutSkid) {
    startSkid(car, position);
    return;
  }
  car.kazaOk = true;
  guard(wreckPolice, car, position);
}

function smokeTyres(car: PoliceCar, position: number): void {
  const { lane } = car.tr;
  const puffs = Math.max(1, Math.round(KU_KAZA.duman * (fewEffects() ? 0.5 : 1)));
  KU.lastikSz = 0.55 + 0.4 * KU_KAZA.duman;
  throwUp('lastik', puffs, lane, position, [-0.6, 1.8], [0.15, 0.15]);
  KU.lastikSz = 1;
  if (++car.kayN % 3 === 0) throwUp('kivilcim', 1, lane, position, [0.3, 1.9], [0.15, 0.15]);
}

/** The skid is over: the car is wrecked, and rolls. */
function wreck(car: PoliceCar, position: number): void {
  const { tr } = car;
  const share = fewEffects() ? 0.4 : 1;
  car.kay = 0;
  car.kazaOk = true;
  tr.salA = 0;
  tr.lane = car.atT ?? tr.lane;
  tr.kilit = 0;
  kuEv(`cop_devril:${car.i}`);
  shakeStage(KU_KAZA.shk, 0.5 + 0.5 * KU_KAZA.shk);
  kuKzs('carpma', position, tr.lane, 1);
  kuKzs('cam', position, tr.lane, 0.7);
  throwUp('toz', Math.round(KU_KAZA.toz * share), tr.lane, position, [0, 3], [0.1, 0.1]);
  throwUp('cam', Math.round(KU_KAZA.cam * share), tr.lane, position, [0, 3], [0.5, 1.3]);
  throwUp('kivilcim', 10, tr.lane, position, [1, 3], [0.4, 0.4]);
  guard(wreckPolice, car, position);
}

function kuPolisKayTick(car: PoliceCar, dt: number, position: number): void {
  const { tr } = car;
  car.kay -= dt;
  car.kayT += dt;
  const share = clamp01(car.kayT / car.kayTop);
  tr.salA = 0.16 * Math.sin(Math.min(1, 1.4 * share) * Math.PI);
  tr.lane = lerp(car.kayL0, car.atT ?? car.kayL0, share ** 1.7);
  tr.brk = 1;
  placeOnRoad(tr, position, Math.max(Math.min(tr.v, SKID.least), tr.v - SKID.brakes * dt));

  car.kayLast -= dt;
  if (car.kayLast <= 0) {
    car.kayLast = fewEffects() ? 0.075 : 0.03;
    smokeTyres(car, position);
  }
  car.kayS += dt;
  if (car.kayS >= SKID.squealEvery) {
    car.kayS = 0;
    kuKzs('lastik', position, tr.lane, 0.8);
  }
  if (car.kay <= 0) wreck(car, position);
}

/** A crashed car that no wreck has taken over stays on the road and smokes. */
function slideAside(car: PoliceCar, dt: number, position: number): void {
  const { tr } = car;
  car.atT ??= slideTo(tr.lane);
  tr.lane += (car.atT - tr.lane) * Math.min(1, ROLL_OUT.drift * dt);
  if (car.crT < ROLL_OUT.smokes && chance(0.5)) kuParc(position + 2, 0.8, 'duman', tr.lane);
}

export function stepCrashed(car: PoliceCar, dt: number, position: number): void {
  if (car.kay > 0) {
    kuPolisKayTick(car, dt, position);
    return;
  }
  const { tr } = car;
  car.crT += dt;
  if (!car.w3) slideAside(car, dt, position);
  tr.brk = 1;
  placeOnRoad(tr, position, Math.max(0, tr.v - ROLL_OUT.brakes * dt));
}

/** No wreck comes to rest in the player's car. */
export function leavePlayer(car: PoliceCar, dt: number): void {
  if (S.speed > MAKE_WAY.below) return;
  const { x, l } = kuEnkazX(car);
  const ahead = x - S.dist;
  const inside = IN_PLAYER.along - Math.abs(ahead);
  if (inside <= 0 || Math.abs(l - S.laneVis) >= IN_PLAYER.across) return;
  const by = Math.min(inside, MAKE_WAY.rate * dt) * (ahead < 0 ? -1 : 1);
  const keepAway = (v: number) => (ahead < 0 ? Math.min(v, Math.max(0, S.speed)) : Math.max(v, S.speed));
  const wreck = wreckOf(car);
  if (!wreck) placeOnRoad(car.tr, x + by, keepAway(car.tr.v));
  for (const moving of [wreck, wreck?.kzf]) {
    if (moving) Object.assign(moving, { x: moving.x + by, vx: keepAway(moving.vx) });
  }
}
