/** Pulling in at fuel stations and taxi stands, and the pump. */

import { LS } from '../../drive/level';
import { TONE } from '../../drive/tone';
import type { Level } from '../../drive/types/level';
import { saveShop } from '../../garage/saves';
import { garage } from '../../garage/state';
import { spendCoins } from '../../garage/wallet';
import { _L } from '../../i18n/text';
import { spdK } from '../../i18n/units';
import { KMH_PER_MS } from '../../vehicle/constants';
import { showMsg, withdrawMsg } from '../../vehicle/message';
import { kmh } from '../../vehicle/motion';
import { S } from '../../vehicle/state';

const STATION_DOCK_KMH = 25;
const TAXI_DOCK_KMH = 35;
/** Litres a second; the pump charges `PRICE` coins for every `MEASURE` litres. */
const PUMP_RATE = 0.35;
const MEASURE = 0.1;
const PRICE = 3;
/** What a pump fills to when the level names no tank, litres. */
const DEFAULT_TANK = 2;

/** The highest speed at which a taxi can pull in, m/s. */
export const TAXI_DOCK_VE = (): number => spdK(TAXI_DOCK_KMH) / KMH_PER_MS;

/** By the car's distance past a pocket's centre: in its approach, near enough to be warned, inside. */
export const nearPocket = (past: number): boolean => past >= -34 && past <= 14;
export const tooLateToSlow = (past: number): boolean => past > -26;
const inPocket = (past: number) => past > -10 && past < 8;

function pump(fuel: number, tank: number, dt: number): void {
  if (S.dockVis <= 0.9 || Math.abs(S.speed) >= 0.05 || fuel >= tank - 0.01) return;
  const litres = Math.min(PUMP_RATE * dt, tank - fuel);
  S.fuel = fuel + litres;
  LS.pumpAcc += litres;
  LS.fueling = true;
  for (; LS.pumpAcc >= MEASURE; LS.pumpAcc -= MEASURE) {
    if (garage.MONEY >= PRICE) {
      spendCoins('yakit', PRICE);
    } else {
      S.fuel = Math.max(0, S.fuel - MEASURE);
      LS.fueling = false;
    }
  }
}

const tooFastText = () => _L('ÇOK HIZLI! Cebe yanaşamadın — 25 km/s altında gel.');

/** Whether the car is pulling in at one of the stations; warns while an approach is too fast. */
function atStation(stations: readonly number[]): boolean {
  const slow = kmh() <= spdK(STATION_DOCK_KMH);
  for (let i = 0; i < stations.length; i++) {
    const past = S.dist - stations[i];
    if (slow && LS.fastW[i]) withdrawMsg(tooFastText());
    if (slow || !nearPocket(past)) LS.fastW[i] = false;
    else if (tooLateToSlow(past) && !LS.fastW[i]) {
      LS.fastW[i] = true;
      showMsg(tooFastText(), TONE.warn, 2.4);
    }
    if (slow && inPocket(past)) return true;
  }
  return false;
}

function serveStations(level: Level, dt: number): boolean {
  if (!level.stations || S.fuel === null) return false;
  LS.fueling = false;
  const docking = atStation(level.stations);
  if (docking) pump(S.fuel, level.fuel ?? DEFAULT_TANK, dt);
  if (LS.wasFueling && !LS.fueling) saveShop();
  LS.wasFueling = LS.fueling;
  return docking;
}

function atTaxiStand({ taxi }: Level): boolean {
  const ride = LS.phase === 'pick' ? taxi?.fares[LS.fare] : undefined;
  return ride !== undefined && inPocket(S.dist - ride.pick) && Math.abs(S.speed) <= TAXI_DOCK_VE();
}

export function dockTick(level: Level, dt: number): void {
  const docking = serveStations(level, dt) || atTaxiStand(level);
  S.dockVis += ((docking ? 1 : 0) - S.dockVis) * Math.min(1, 2.2 * dt);
  if (!docking && S.dockVis < 0.005) S.dockVis = 0;
}
