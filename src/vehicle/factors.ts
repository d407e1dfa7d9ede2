/** The force model's factors, shared by the physics step, the estimator and the bots. */

import { clamp, clamp01 } from '../core/math';
import type { Drive } from '../rules/carSpecs.data';
import { hasTurbo, UPG_EFF } from '../rules/carTables';
import { type Car, car } from './cars';
import { BOOST_GAIN, CLUTCH_MAX, KMH_PER_MS, MASS, MAX_RPM, PSI_BASE, TRACTION, TURBO_MAX, WHEEL_R } from './constants';
import { carMix, carPsi, carWg, ownSetup } from './setup';
import { S, vehicle } from './state';

/** The base torque curve: Nm at standstill, Nm gained up to the ceiling, and the share of the ceiling at its peak. */
export const CURVE = { floor: 85, rise: 195, peakAt: 0.93 };

/** Torque of the reference engine, Nm. */
export function torqueCurve(rpm: number, ceil = MAX_RPM): number {
  const x = clamp01(rpm / ceil);
  const dropOff = x > CURVE.peakAt ? 1 - (x - CURVE.peakAt) * 5 : 1;
  return (CURVE.floor + CURVE.rise * x * Math.sqrt(x)) * dropOff;
}

/** What a running engine loses to its own friction, Nm. */
export function engineFriction(rpm: number): number {
  return 7 + 0.006 * rpm;
}

/** Share of its boost that the turbo gives at this rpm; the same rpm on every car. */
export function boostRamp(rpm: number): number {
  return clamp01((rpm - 1800) / 2600);
}

/** The engine speed that a road speed (m/s) gives through a total ratio. */
export function wheelRpm(speed: number, ratio: number): number {
  return (speed / (2 * Math.PI * WHEEL_R)) * 60 * ratio;
}

/** Air drag in N, signed like the speed. */
export function airDrag(speed: number): number {
  const pace = Math.abs(speed);
  return 0.38 * (1 + 0.0016 * pace * KMH_PER_MS) * speed * pace;
}

/** Rolling resistance, N. */
export function rollingDrag(setup = ownSetup()): number {
  return 160 * psiRoll(setup);
}

/** Share of each upgrade step that a car turns into performance. */
export function upgEff(id = vehicle.CAR): number {
  return UPG_EFF[id] ?? 1;
}

/** Torque gained by the motor and exhaust upgrades, as a factor. */
export function upgradeTorque(motor: number, exhaust: number, id: string): number {
  return 1 + (0.1 * motor + 0.02 * exhaust) * upgEff(id);
}

/** Full boost of a turbo level before the wastegate, bar. */
export function turboBar(turbo: number, id: string): number {
  return TURBO_MAX + 0.22 * turbo * upgEff(id);
}

/** A set-up's factor on the torque. */
export function fxTorque(setup = ownSetup()): number {
  return setup.car.tq * upgradeTorque(setup.upg.motor, setup.upg.exhaust, setup.id) * driveLoss(setup.car);
}

/** Mass, kg. */
export function carM(setup = ownSetup()): number {
  return setup.car.mass;
}

/** A set-up's factor on the brakes. */
export function fxBrake(setup = ownSetup()): number {
  return 1 + 0.1 * setup.upg.brakes;
}

/** What the clutch holds, Nm. */
export function fxClutchMax(setup = ownSetup()): number {
  return (CLUTCH_MAX + 60 * setup.upg.clutch) * setup.car.tq;
}

/** Full boost, bar. */
export function fxTurboMax(setup = ownSetup()): number {
  return turboBar(setup.upg.turbo, setup.id) * carWg(setup);
}

/** Share of torque that full boost adds. */
export function boostGain(setup = ownSetup()): number {
  return hasTurbo(setup.id) ? fxTurboMax(setup) * BOOST_GAIN : 0;
}

/** By driven axle: traction at standstill, and the share of torque that reaches the wheels. */
export const DRIVE_FX: Record<Drive, { launch: number; loss: number }> = {
  rwd: { launch: 1, loss: 1 },
  awd: { launch: 1.22, loss: 0.95 },
  fwd: { launch: 1, loss: 1 },
};

/** What a car's driven wheels mean for its launch and its losses. */
export function driveFx(C: Pick<Car, 'drive'> = car()): { launch: number; loss: number } {
  return DRIVE_FX[C.drive];
}

/** The driven axle's extra traction, fading out at 90 km/h. */
export function driveLaunch(kmh: number, C: Pick<Car, 'drive'> = car()): number {
  return 1 + (driveFx(C).launch - 1) * clamp01(1 - Math.abs(kmh) / 90);
}

export function driveLoss(C: Pick<Car, 'drive'> = car()): number {
  return driveFx(C).loss;
}

/** Traction grows above 90 km/h. */
export function tracRel(kmh: number): number {
  return 1 + Math.max(0, kmh - 90) / 60;
}

/** Softer tyres grip better and roll worse. */
export function psiGrip(setup = ownSetup()): number {
  return 1 + (PSI_BASE - carPsi(setup)) * 0.014;
}

export function psiRoll(setup = ownSetup()): number {
  return 1 + (PSI_BASE - carPsi(setup)) * 0.03;
}

/** What the player's hot tyres keep of their grip. */
export function tyreGrip(): number {
  return 1 - clamp((S.tyreT - 105) * 0.0045, 0, 0.22);
}

/** A rich mixture gives power; a lean one burns hotter. */
export function mixPower(setup = ownSetup()): number {
  return 1 + 0.03 * carMix(setup);
}

export function mixHeat(setup = ownSetup()): number {
  return 1 - 0.08 * carMix(setup);
}

/** Boost beyond the stock wastegate heats out of all proportion. */
export function wgHeat(setup = ownSetup()): number {
  return 1 + 6 * Math.max(0, carWg(setup) - 1);
}

/** Traction limit in N of cool tyres on a dry road at a speed in m/s, before the driven axle's launch factor. */
export function tractionAt(speed: number, setup = ownSetup()): number {
  const { car: C, upg } = setup;
  const pace = Math.abs(speed);
  const tyresAndWing = TRACTION + upg.tires * 700 + upg.wing * 350 * Math.min(1, pace / 25);
  return tyresAndWing * psiGrip(setup) * (C.mass / MASS) * C.tq ** 0.8 * tracRel(pace * KMH_PER_MS) * (C.grip ?? 1);
}

/** The player's traction limit right now in N, before the road's grip. */
export function fxTraction(setup = ownSetup()): number {
  return tractionAt(S.speed, setup) * tyreGrip();
}
