/** The tank during a drive: what is burnt, the reserve and range warnings, and running dry. */

import { fuelChime, thunk } from '../audio/sfx/chimes';
import { MPR } from '../drive/netRace';
import { MP } from '../drive/racers';
import { _L } from '../i18n/text';
import { fuelHidden } from '../render/missionFuel';
import { MSG } from '../vehicle/constants';
import { burnRate, fuelMul } from '../vehicle/consumption';
import { FUEL_RESERVE, fuelRngOn } from '../vehicle/fuelRange';
import { showMsg } from '../vehicle/message';
import { RTOP } from '../vehicle/revs';
import { S } from '../vehicle/state';
import { approach, step, stopEngine } from './step';

/** The share of the load above which the reserve's warning is armed again. */
const FUEL_RESERVE_ARM = 0.2;
/** Seconds between the reserve's chimes. */
const FUEL_CHIME_EVERY = 9;
const MP_FUEL_SOFT = 0.9;

/** Rolling without throttle, fast enough for the injection to shut off. */
function overrun(speed: number): boolean {
  return S.gas < 0.02 && Math.abs(speed) > 1.5 && S.rpm > 1300;
}

/** Litres per second of the engine as it runs now, giving `torque` Nm at `speed` m/s. */
export function fuelRate(torque: number, speed: number): number {
  const cutOff = overrun(speed) && S.gear !== 'N' && S.clutch < 0.5;
  return !S.running || cutOff ? 0 : burnRate(torque, S.rpm, S.gas);
}

/** The fuel that the engine burns; by a flat formula in levels with a fixed amount, which were balanced for it. */
export function fuelBurn(torque: number, speed: number): number {
  if (!S.fuelLegacy) return fuelRate(torque, speed);
  return overrun(speed) ? 0 : (0.008 + ((S.gas * S.rpm) / RTOP()) * 0.055) * fuelMul();
}

/** Online races burn a little less. */
export function mpFuelSoft(): number {
  return MPR.on && MP.active ? MP_FUEL_SOFT : 1;
}

function watchReserve(dt: number, fuel: number): void {
  const level = S.fuelCap > 0 ? fuel / S.fuelCap : 1;
  if (level > FUEL_RESERVE_ARM) S.fuelLow = S.fuelChimeT = 0;
  if (level > FUEL_RESERVE || fuelHidden()) return;
  S.fuelChimeT -= dt;
  if (S.fuelChimeT > 0) return;
  S.fuelChimeT = FUEL_CHIME_EVERY;
  fuelChime();
  if (S.fuelLow) return;
  S.fuelLow = 1;
  showMsg(_L('⛽ YAKIT AZ — rezervdesin, istasyon/ikmal düşün.'), MSG.warn, 2.6);
}

function watchRange(fuel: number): void {
  if (S.fuelGoal <= 0 || !fuelRngOn() || S.dist <= 120 || fuelHidden()) return;
  const range = fuel / S.fuelLpm;
  const remaining = S.fuelGoal - S.dist;
  if (range > 1.18 * remaining) S.fuelWarn = 0;
  if (range >= remaining || S.fuelWarn) return;
  S.fuelWarn = 1;
  showMsg(_L('⛽ YAKIT YETMEZ! Gazı kes / erken vites — bu tempoda bitişten önce susarsın.'), MSG.warn, 3.2);
}

function dryMessage(): string {
  if (MPR.on) return _L('YAKIT BİTTİ! Sürükleniyorsun — hız hızla eriyor.');
  return S.fuelLegacy ? _L('Yakıt bitti!') : _L('YAKIT BİTTİ! Depon bu ayarı taşımadı.');
}

function runDry(): void {
  stopEngine();
  thunk();
  showMsg(dryMessage(), MSG.fail, 3.5);
  if (MPR.on && MP.active) MP.send({ t: 'dry' });
}

export function fuelStep(dt: number): void {
  if (!S.running) S.fuelRate = 0;
  if (!S.running || S.fuel === null) return;

  S.fuelRate = fuelBurn(step.engT, S.speed) * mpFuelSoft();
  S.fuel = Math.max(0, S.fuel - S.fuelRate * dt);
  const pace = Math.abs(S.speed);
  if (pace > 1.5) S.fuelLpm = approach(S.fuelLpm, S.fuelRate / pace, S.fuelLpm === 0 ? 1 : 0.25 * dt);

  if (S.fuel > 0) {
    watchReserve(dt, S.fuel);
    watchRange(S.fuel);
  } else {
    runDry();
  }
}
