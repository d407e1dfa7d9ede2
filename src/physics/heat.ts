/** Temperatures of brakes, tyres, coolant and oil in °C, with their warnings. */

import { clamp, clamp01, smoothstep } from '../core/math';
import { _L } from '../i18n/text';
import { HEAT_HI_X, MSG, PSI_BASE } from '../vehicle/constants';
import { airCooled } from '../vehicle/engineLayout';
import { mixHeat, wgHeat } from '../vehicle/factors';
import { showMsg } from '../vehicle/message';
import { kmh } from '../vehicle/motion';
import { RTOP, revK } from '../vehicle/revs';
import { carPsi } from '../vehicle/setup';
import { S } from '../vehicle/state';
import { neverBoils, runDown, step } from './step';

const AMBIENT = 20;
const ROAD_TEMPERATURE = 22;
const COLDEST = 15;
const WATER_MAX = 135;
const OIL_MAX = 150;
/** Hotter coolant damages the engine. */
export const OVERHEAT = 118;
/** As far as the coolant rises in an engine that never boils. */
const SAFE_WATER = 115;

/** Where the brakes begin to fade. */
export function fadeStart(): number {
  return 280 + 60 * step.setup.upg.brakes;
}

export function brakeHeatStep(dt: number): void {
  const pace = Math.abs(S.speed);
  if (S.brake > 0.05 && pace > 0.5) {
    S.brakeT += S.brake * pace * 0.9 * (1 + 1.5 * S.brake) * (1 - 0.1 * step.setup.upg.brakes) * dt;
  }
  const cooling = (S.brakeT - AMBIENT) * (0.024 + Math.min(1, pace / 25) * 0.07);
  S.brakeT = clamp(S.brakeT - cooling * dt, AMBIENT, 700);

  if (S.brakeT > fadeStart() && S.brkWarn < 1) {
    S.brkWarn = 1;
    showMsg(_L('FRENLER ISINIYOR!'), MSG.warn, 2.5);
  }
  if (S.brakeT > fadeStart() + 170 && S.brkWarn < 2) {
    S.brkWarn = 2;
    showMsg(_L('FREN FADE! Motor frenini kullan (küçük vites)!'), MSG.fail, 3);
  }
  if (S.brakeT < 200) S.brkWarn = 0;
}

export function tyreHeatStep(dt: number): void {
  const pace = Math.abs(S.speed);
  const flex = 1 + (PSI_BASE - carPsi(step.setup)) * 0.075;
  const load = (S.spin * 2.6 + Math.min(1, pace / 40) * 0.55 + (S.lockup ? 1.1 : 0)) * flex;
  const cooling = (S.tyreT - ROAD_TEMPERATURE) * (0.014 + Math.min(1, pace / 30) * 0.03);
  S.tyreT = clamp(S.tyreT + (load * 5.5 - cooling) * dt, COLDEST, 175);

  if (S.tyreT > 128 && !S.tyreWarn) {
    S.tyreWarn = 1;
    showMsg(_L('LASTİKLER AŞIRI ISINDI — tutuş eriyor! (basıncı yükselt / patinajı kes)'), MSG.warn, 3);
  }
  if (S.tyreT < 112) S.tyreWarn = 0;
}

export function addEngineHeat(water: number, oil: number): void {
  S.waterT = Math.min(WATER_MAX, S.waterT + water);
  S.oilT = Math.min(OIL_MAX, S.oilT + oil);
}

/** The rpm that heats the engine: nitro's extra revs don't. */
export function heatRpm(): number {
  return step.nosB ? Math.min(S.rpm, RTOP(step.setup)) : S.rpm;
}

function warnOfOverRev(threshold: number): void {
  const rpm = Math.round(threshold / 100) * 100;
  const warning = airCooled()
    ? _L('+ DEVİR — MOTOR VE YAĞ HIZLA ISINIYOR! ')
    : _L('+ DEVİR — RADYATÖR VE YAĞ HIZLA ISINIYOR! ');
  showMsg(rpm + warning + rpm + _L(' altında kal.'), MSG.warn, 2.8);
}

/** Factor on the heat of an engine in its last few hundred rpm. */
function overRevHeat(dt: number): number {
  const top = RTOP(step.setup);
  const threshold = top * HEAT_HI_X;
  const excess = S.running && !neverBoils() ? heatRpm() - threshold : 0;
  if (excess <= 0) {
    S.hi7T = 0;
    if (S.rpm < top * 0.861) S.hi7Warned = false;
    return 1;
  }
  S.hi7T += dt;
  if (S.hi7T > 1.5 && !S.hi7Warned && !step.nosGrace) {
    S.hi7Warned = true;
    warnOfOverRev(threshold);
  }
  return 1 + Math.min(3.5, (excess / (200 * revK(step.setup))) * 0.9);
}

function heatLoad(): number {
  if (!S.running) return 0;
  const { setup } = step;
  const { upg } = setup;
  const burning = S.gas * (0.35 + (0.9 * heatRpm()) / RTOP(setup));
  const charging = S.boost * 0.45 * (1 - 0.25 * upg.inter) * wgHeat(setup);
  const stockEngine = upg.motor === 0 && upg.turbo === 0;
  const factor = 0.8 * (S.fHeat ? 1.35 : 1) * (stockEngine ? 0.95 : 1) * mixHeat(setup);
  return (burning + charging + S.spin * 0.3 + 0.12) * factor;
}

/** Air through the radiator, as far as the thermostat lets it work. */
function radiatorFlow(): number {
  const wind = 0.35 + Math.min(1, Math.abs(S.speed) / 25) * 0.9;
  const ram = 1 + 0.2 * smoothstep((kmh() - 90) / 170);
  const thermostat = 0.25 + 0.75 * clamp01((S.waterT - 84) / 8);
  return wind * ram * (S.fHeat ? 0.45 : 1) * (1 + 0.18 * step.setup.upg.radiator) * thermostat;
}

export function engineHeatStep(dt: number): void {
  const warmUp = S.waterT < 80 ? 6 : 1;
  const load = heatLoad() * overRevHeat(dt) * warmUp;
  // Lifting off and gliding is how a driver saves a hot engine.
  const gliding = S.waterT > 108 && Math.abs(S.speed) > 3 && S.gas < 0.08;
  const cooling = (S.waterT - AMBIENT) * 0.028 * radiatorFlow() * (gliding ? 2.3 : 1);
  const hottest = neverBoils() ? clamp(S.waterT, SAFE_WATER, WATER_MAX) : WATER_MAX;
  S.waterT = clamp(S.waterT + (load * 3.2 - cooling) * dt, COLDEST, hottest);
  const oilRate = (S.waterT + 25 * load - S.oilT) * 0.08 - (gliding ? 2.2 : 0);
  S.oilT = clamp(S.oilT + oilRate * dt, COLDEST, OIL_MAX);

  // With the engine dead there is no throttle to lift, and the line is needed to say what broke.
  if (S.running && S.waterT > OVERHEAT && S.ohMsgT <= 0) {
    S.ohMsgT = 5;
    showMsg(_L('HARARET yükseliyor! Uygun yerde gazı bırak, süzülerek soğut.'), MSG.fail, 2.5);
  }
  S.ohMsgT = runDown(S.ohMsgT, dt);
}
