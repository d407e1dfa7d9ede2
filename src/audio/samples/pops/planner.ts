// A sharp lift at speed is answered by a bang and a burble, in every car.

import { guard } from '../../../core/guard';
import { finite } from '../../../core/json';
import { clamp01, lerp } from '../../../core/math';
import { vehicle } from '../../../vehicle/state';
import { TSF } from '../../echo/state';
import { egzPopFx } from '../../hooks';
import type { Seconds } from '../../nodes';
import { popMaks } from '../../pops/levels';
import { popkIzin } from '../../pops/protection';
import { pvAt } from '../../pops/voice';
import { redLine, type SoundProfile } from '../../profiles/profile';
import type { EngineMemory, HeardCar } from '../../state';
import { oncePerPair } from '../keys';
import { stepOf } from '../laws';
import { addOnOf, sel } from '../modes';
import { heard } from '../state';
import { permitted, popSay } from './gate';
import { popYonlendir } from './routing';
import { POP, type PopSettings } from './settings.data';

type Pop = readonly [time: Seconds, level: number];

/** The planner: the throttle's recent peak, whether a lift would count, the pops to come, and its last step. */
const pz = { gh: 0, ga: false, q: [] as Pop[], son: -1 };

const settingsOf = oncePerPair((car, mode): PopSettings => ({ ...POP, ...addOnOf(car, mode)?.popYama }));

function salvo(rn: number, rnd: () => number, { esik, ana, bN, bSure, bA, bAra }: PopSettings): Pop[] {
  let t = 0.02 + 0.04 * rnd();
  const pops: Pop[] = [[t, ana]];
  const count = bN[0] + Math.floor((bN[1] - bN[0] + 1) * rnd());
  const length = lerp(...bSure, clamp01((rn - esik) / (1 - esik)) * (0.7 + 0.3 * rnd()));
  let level = bA[1] * (0.85 + 0.15 * rnd());
  for (let i = 0; i < count; i++) {
    t += lerp(...bAra, rnd() * (0.6 + (0.8 * i) / count));
    if (t > length + 0.06) break;
    pops.push([t, Math.max(bA[0], level)]);
    level *= 0.72 + 0.2 * rnd();
  }
  return pops;
}

function smallPops(rnd: () => number, { bA, bAra }: PopSettings): Pop[] {
  const count = Math.floor(3 * rnd());
  const pops: Pop[] = [];
  for (let t = 0.04 + 0.06 * rnd(); pops.length < count; t += lerp(...bAra, rnd())) pops.push([t, bA[0] + 0.1 * rnd()]);
  return pops;
}

/** The pops after a lift at the share `rn` of the red line. */
export function popPlan(rn: number, rnd = Math.random, settings = POP): Pop[] {
  if (rn >= settings.esik) return salvo(rn, rnd, settings);
  return rn >= settings.alt ? smallPops(rnd, settings) : [];
}

/** A profile without a pop voice knows only faint chance pops. Planned ones are louder, lower, and alike in every car. */
const BAND_BANG = { level: 1.3, hz: 500 };

const fire = permitted((P: SoundProfile, memory: EngineMemory, planned: number, { alt, ana }: PopSettings) => {
  const level = planned * lerp(0.45, 1, clamp01((heard.rpm / redLine(P) - alt) / (1 - alt)));
  const voiceLevel = P.lft && P.pv ? popMaks(P) : 0;
  const [, chancePop] = P.pop;
  if (voiceLevel > 0) {
    pvAt(P, heard.t + 0.002, voiceLevel * level, false);
    popYonlendir();
  } else if (chancePop > 0 && popkIzin()) {
    memory.pop = Math.max(memory.pop, BAND_BANG.level * level);
    memory.popHz = BAND_BANG.hz;
  }
  if (planned >= 0.99 * ana) egzPopFx(Math.min(1, (voiceLevel || 1) * level), 'salvo');
  popSay.v3++;
});

/** Forgets the salvo and the throttle that led to it. */
export function dropPops(): void {
  pz.q.length = pz.gh = 0;
  pz.ga = false;
}

/** These pops go into a tunnel's echo at levels of their own. */
function popTunel(): void {
  TSF.pop = POP.tunel;
  TSF.popD = POP.tunelD;
}

export function popTick(P: SoundProfile, car: HeardCar, memory: EngineMemory): void {
  popTunel();
  popYonlendir();
  const { t } = heard;
  const dt = stepOf(pz);
  if (!car.running) {
    dropPops();
    return;
  }
  const settings = settingsOf(vehicle.CAR, sel(vehicle.CAR));
  const gas = clamp01(finite(car.gas));
  pz.gh = Math.max(gas, pz.gh - 1.5 * dt);
  if (gas > 0.5) pz.ga = true;
  if (pz.ga && pz.gh > 0.6 && gas < 0.15) {
    pz.ga = false;
    pz.q = popPlan(heard.rpm / redLine(P), Math.random, settings).map(([after, level]) => [t + after, level]);
  }
  if (gas > settings.kes) pz.q.length = 0;

  // After a long frame several are due. Piled onto one moment they would be a bang, so only the last sounds.
  let due: Pop | undefined;
  while (pz.q.length && pz.q[0][0] <= t) due = pz.q.shift();
  if (due) guard(fire, P, memory, due[1], settings);
}
