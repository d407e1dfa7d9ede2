/** Lugging ("bayılma"): a weak car that is asked to pull a high gear at low revs loses its breath. */

import { clamp01, lerp, smoothstep } from '../core/math';
import { WHEEL_R } from '../vehicle/constants';
import { airDrag, CURVE, carM, engineFriction, fxTorque, rollingDrag, torqueCurve } from '../vehicle/factors';
import { gearNumber } from '../vehicle/gears';
import { shakeAtLeast } from '../vehicle/motion';
import { RTOP } from '../vehicle/revs';
import { ownSetup } from '../vehicle/setup';
import { S } from '../vehicle/state';
import { step } from './step';

/** Lugging: an engine that faints under load at low speed. */
export const BAYILMA = {
  on: true,
  /** Share of the peak torque below which lugging begins, for the strongest and the weakest car. */
  pLo: 0.4,
  pHi: 0.52,
  /** "Depth": share of the threshold rpm at which it is complete. */
  derin: 0.7,
  /** A car is spared from the first figure on, and hit fully the second figure below it: torque per tonne, torque. */
  wSpec: [1.3, 0.45],
  wTq: [2.1, 0.35],
  wDerin: 1.6,
  /** Weight of 4th gear; higher gears weigh 1, lower ones nothing. */
  g4: 0,
  /** "Floor": share of the road load that the engine still carries. */
  taban: 0.75,
  /** "Attack": seconds to full strength. */
  atak: 0.5,
  /** Shake per unit of strength, and the strength from which the car shakes. */
  sars: 0.04,
  sarsK: 0.3,
};

const PEAK_TORQUE = torqueCurve(CURVE.peakAt, 1);

/** How prone the car is: near 1 for a weak and heavy one, 0 for a strong one. */
export function bayilmaW(setup = ownSetup()): number {
  const { wSpec, wTq } = BAYILMA;
  const perTonne = (fxTorque(setup) * 1000) / carM(setup);
  return clamp01((wSpec[0] - perTonne) / wSpec[1]) * clamp01((wTq[0] - setup.car.tq) / wTq[1]);
}

/** "Threshold": the rpm below which a car of this weight lugs. */
export function bayilmaEsik(weight: number): number {
  const torque = lerp(BAYILMA.pLo, BAYILMA.pHi, weight) * PEAK_TORQUE;
  return (Math.max(0, torque - CURVE.floor) / CURVE.rise) ** (2 / 3) * RTOP();
}

/** Whoever changes down has done the right thing: that gear and the lower ones are exempt until the next upshift. */
function noteGear(gear: number): void {
  if (gear < S.bayG) S.bayMuaf = gear;
  else if (gear > S.bayMuaf) S.bayMuaf = 0;
  S.bayG = gear;
}

/** "Target": the strength, 0..1, that lugging heads for in this step. */
export function bayilmaHedef(): number {
  if (!BAYILMA.on) return 0;
  const gear = gearNumber(S.gear);
  if (gear > 0) noteGear(gear);
  if (!S.running || S.clutch > 0.08 || gear <= S.bayMuaf || gear < 4) return 0;

  const weight = bayilmaW();
  const threshold = bayilmaEsik(weight);
  const depth = clamp01((threshold - S.rpm) / (threshold * (1 - BAYILMA.derin)));
  return smoothstep(depth) * Math.min(1, weight * BAYILMA.wDerin) * (gear === 4 ? BAYILMA.g4 : 1);
}

/** "Ceiling" on the torque in Nm. At full strength it is too little to hold the speed, whatever the throttle. */
export function bayilmaTavan(fullTorque: number, strength: number, ratio: number): number {
  const roadLoad = ((Math.abs(airDrag(S.speed)) + rollingDrag()) * WHEEL_R) / Math.max(0.5, Math.abs(ratio));
  return lerp(fullTorque, Math.min(fullTorque, engineFriction(S.rpm) + roadLoad * BAYILMA.taban), strength);
}

export function luggingStep(dt: number, throttle: number): void {
  S.bayK = Math.min(bayilmaHedef(), S.bayK + dt / BAYILMA.atak);
  if (S.bayK <= 0 || throttle <= 0.01 || step.engT <= 0) return;
  const ceiling = bayilmaTavan(step.engT / throttle, S.bayK, step.ratio);
  if (step.engT <= ceiling) return;
  step.engT = ceiling;
  if (S.bayK > BAYILMA.sarsK) shakeAtLeast(BAYILMA.sars * S.bayK);
}
