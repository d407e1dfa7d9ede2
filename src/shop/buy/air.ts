/*
 * Sells air suspension for coins in two steps. airkBuyAsk checks that the car can have it and
 * opens the dialog; its first callback runs airkBuy, which checks again, since things may have
 * changed while the dialog was open. The car is captured on opening, so the purchase stays with it
 * even if another becomes active.
 */
import { initAudio } from '../../audio/init';
import { airkPssh } from '../../audio/sfx/airHiss';
import { airkBuyOk, airkSetOwn, airkSvBekle } from '../../garage/air/ownership';
import { garageFx } from '../../garage/feedback';
import { AIRK, garage } from '../../garage/state';
import { _L } from '../../i18n/text';
import { airkPrice } from '../../rules/prices';
import { C_LABEL } from '../../vehicle/cars';
import { vehicle } from '../../vehicle/state';
import { payAirSuspension } from './airDelivery';
import { askBuy } from './dialog';

export const airTitle = (): string => `🎈 ${_L('AIR SÜSPANSİYON')}`;

/** Opens the purchase dialog for the active car's air suspension; false when it stays closed. */
export function airkBuyAsk(): boolean {
  const car = vehicle.CAR;
  if (!airkBuyOk(car)) return false;
  if (airkSvBekle()) {
    garageFx(0, '⏳ …');
    return false;
  }
  const item = { kind: 'air', id: car, lvl: 0, car } as const;
  askBuy(
    () => airkBuy(car),
    airkPrice(car),
    `${airTitle()} — ${C_LABEL(car)}`,
    item,
    () => airkBuyOk(car),
  );
  return true;
}

/** Buys air suspension with coins. */
export function airkBuy(car: string): boolean {
  const price = airkPrice(car);
  // The order matters: airkSetOwn changes state, so it runs last, after the car and the balance
  // have passed, and nothing is paid if it fails.
  if (!airkBuyOk(car) || garage.MONEY < price || !airkSetOwn(car)) return false;
  payAirSuspension(car, 'air', price);
  if (!AIRK.svOk) AIRK.coinAl[car] = 1;
  garageFx(price, `${_L('Satın alındı')} · ${airTitle()}`);
  initAudio();
  airkPssh(true);
  return true;
}
