/*
 * Sells air suspension for the active car in two steps. The request checks that the car can have
 * it and opens the dialog, whose callback then checks again, marks the car as owned and takes the
 * payment.
 */
import { initAudio } from '../../audio/init';
import { _L } from '../../i18n/text';
import { C_LABEL } from '../../vehicle/cars';
import { vehicle } from '../../vehicle/state';
import { askBuy } from '../buy/dialog';
import { garageFx } from '../buy/feedback';
import { AIRK, garage } from '../state';
import { airkPssh } from './hiss';
import { airkBuyOk, airkPrice, airkSetOwn, airkSvBekle, payAirSuspension } from './ownership';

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
  // Marking the car comes last, because it changes the garage record and must not happen when the
  // coins fall short.
  if (!airkBuyOk(car) || garage.MONEY < price || !airkSetOwn(car)) return false;
  payAirSuspension(car, 'air', price);
  // Remembered until the server's list names this car too, which shows a double payment.
  if (!AIRK.svOk) AIRK.coinAl[car] = 1;
  garageFx(price, `${_L('Satın alındı')} · ${airTitle()}`);
  initAudio();
  airkPssh(true);
  return true;
}
