/** A police crash where there is no 3D: the car slides and spins on the road, or rolls by a script. */

import { chance } from '../../../../core/random';
import { kuParc } from '../../../../crash3d/particles';
import { patrolCar } from '../../../../crash3d/police/renderer';
import { KU_PL_CFG } from '../../../../crash3d/police/settings.data';
import { kuKazaSerit } from '../../../../crash3d/police/state';
import { kuKzs } from '../../../../crash3d/sound/placed';
import type { ParticleKind } from '../../../../crash3d/state';
import { taklaKur } from '../../../../crash3d/timeline/choice';
import { Simulated } from '../../../../crash3d/timeline/simulated';
import { placeOnRoad, trfPos } from '../../../../drive/traffic';
import { KU } from '../../state';
import type { PoliceCar } from '../../types';
import type { FlatFlip } from '../types';

const MODEL = 'suclu';
/** Tyres that slide or turn so fast smoke, m/s and rad/s; and how often, s. */
const SMOKE = { slide: 2, yaw: 0.6, every: 0.06 };
/** It smokes for so long after its end, with this chance in a frame. */
const AFTERMATH = { seconds: 5, chance: 0.35 };

/** Throws one particle from somewhere between two places on the car, m. */
function throwFrom({ tr }: PoliceCar, kind: ParticleKind, height: number, from: number, to: number): void {
  kuParc(trfPos(tr) + from + Math.random() * (to - from), height, kind, tr.lane);
}

function throwSparks(car: PoliceCar): void {
  for (let i = 0; i < 3; i++) throwFrom(car, 'kivilcim', 0.2, 1, 3);
}

function simulated({ kzfGeo, tr }: PoliceCar): Simulated | null {
  // Without the hit that simulateCrash stores in kzfGeo there is nothing to simulate, and the
  // caller falls back to the script 'yan'.
  if (!kzfGeo) return null;
  const { lnMin: laneMin, lnMax: laneMax } = KU_PL_CFG;
  const road = { lane0: tr.lane, laneMin, laneMax };
  return taklaKur('fizik', { ad: MODEL, geo: kzfGeo, m: patrolCar()?.mass, v0: tr.v, kilit2D: true, ...road });
}

export function kuSpPolisTakla2D(car: PoliceCar): void {
  // A car that already has a flip or a w3 keeps it; a second start would set its clock back to 0
  // and count it twice.
  if (car.tk2 || car.w3) return;
  const body = simulated(car);
  const st = body ?? taklaKur('yan', { ad: MODEL });
  car.tk2 = {
    ...{ on: true, t: 0, st, pz: st.poz(0), tem: st.temaslar(), ti: 0 },
    ...{ roof: !body && chance(0.5), son: 0, x0: trfPos(car.tr), dumanT: 0 },
  };
  KU.st.takla2d++;
  if (body) KU.st.kzf2d++;
}

function slide(car: PoliceCar, flip: FlatFlip, st: Simulated, dt: number): void {
  const { tr } = car;
  const { pz } = flip;
  const { B } = st;
  tr.lane = kuKazaSerit(st.fizikLane());
  tr.brk = 1;
  placeOnRoad(tr, flip.x0 + pz.ileriM, Math.max(0, B.vx));
  // The body goes on placing the car after the end, but its sounds, sparks and tyre smoke stop
  // here.
  if (!flip.on) return;
  if (pz.temas > 0 && flip.t > 0.05) {
    kuKzs('takla', trfPos(tr), tr.lane, pz.sid > 4 ? 0.8 : 0.5);
    throwSparks(car);
  }
  // The timer runs down even while nothing skids. At 60 frames a second, 0.06 s lets out one puff
  // in every fourth frame.
  flip.dumanT -= dt;
  const skids = B.ustte && (Math.abs(B.vz) > SMOKE.slide || Math.abs(B.w[1]) > SMOKE.yaw);
  if (!skids || flip.dumanT > 0) return;
  flip.dumanT = SMOKE.every;
  throwFrom(car, 'lastik', 0.15, 0, 2);
}

function rollOver(car: PoliceCar, flip: FlatFlip): void {
  const { tr } = car;
  // One long tick may pass several contacts, and each is sounded in turn. After the last one
  // tem[ti] is undefined, so the comparison is false and the loop ends.
  for (; flip.on && flip.t >= flip.tem[flip.ti]; flip.ti++) {
    kuKzs('carpma', trfPos(tr), tr.lane, flip.ti ? 0.6 : 0.8);
    throwSparks(car);
    throwFrom(car, 'toz', 0.1, 1, 1);
  }
  // The flames come in a single tick, since stepFlip clears `on` right after this call.
  if (flip.on && flip.pz.bitti) for (const ahead of [1, 1.8, 2.6]) throwFrom(car, 'ates', 0.5, ahead, ahead);
}

function stepFlip(car: PoliceCar, flip: FlatFlip, dt: number): void {
  flip.t += dt;
  flip.pz = flip.st.poz(flip.t);
  if (flip.st instanceof Simulated) slide(car, flip, flip.st, dt);
  else rollOver(car, flip);
  // The end is marked only after slide or rollOver, which still need `on` in the last tick. son
  // keeps the time from which the aftermath counts.
  if (flip.on && flip.pz.bitti) {
    flip.on = false;
    flip.son = flip.t;
  }
  // The chance is drawn per frame, so the smoke thickens with the frame rate: about 21 puffs a
  // second at 60 frames.
  const smokes = !flip.on && flip.t - flip.son < AFTERMATH.seconds && chance(AFTERMATH.chance);
  if (smokes) throwFrom(car, 'duman', 0.3, 1, 3);
}

export function kuSpCopTaklaTick(dt: number): void {
  for (const car of KU.cops) if (car.tk2) stepFlip(car, car.tk2, dt);
}
