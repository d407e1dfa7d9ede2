/*
 * Routes a tap on the car shop to a single handler. The cover, a recent arrival, the filter bar
 * and the showroom can each use the tap up first; then come the fixed buttons, and what is left
 * depends on whether the shown car is owned. An owner can sell, mark, select or tune the car,
 * while anyone else is led to the purchase dialog. Changes to favourites or ownership set
 * `SHOPF.dirty`, which marks the list as out of date.
 */
import { gemUcusta } from '../../account/gems';
import { upgradeBlip } from '../../audio/sfx/chimes';
import type { Point, Rect } from '../../core/geometry';
import { inRect } from '../../core/geometry';
import { MPL } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { setCar } from '../../garage/activeCar';
import { favDegis } from '../../garage/favourites';
import { gemUcustaUyar, tellCarShop } from '../../garage/feedback';
import { ownsCar } from '../../garage/keys';
import { lansmanTeslim } from '../../garage/paint';
import { carOwnStamp, saveCars, saveShop } from '../../garage/saves';
import type { GarageTab } from '../../garage/state';
import { CARS_OWN, garage } from '../../garage/state';
import { GARAGE_BACK, garEnterTab, TAB_MECH } from '../../garage/tabs';
import { spendCoins } from '../../garage/wallet';
import { fmtMoney } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { mpHostOverLim } from '../../multiplayer/ratingLimit';
import { confettiBurst } from '../../render/fx/celebration';
import { carPrice } from '../../rules/prices';
import { navBack, navPush } from '../../shell/navigation';
import { INK } from '../../shell/palette';
import { C_LABEL } from '../../vehicle/cars';
import { vehicle } from '../../vehicle/state';
import { justArrived } from '../arrival';
import { askBuy } from '../buy/dialog';
import { isBeingRevoked } from '../refunds/revocations';
import { carSellStart } from '../selling/sale';
import { asOn } from '../showroom/state';
import { asTap } from '../showroom/taps';
import { shop } from '../state';
import { shopParaYetmez, shownCar } from './catalogue';
import { shopFTap } from './filterBar';
import { SKINSHOP_BTN, shopBtn, shopFavBtn, shopGemBtn, shopSecBtn, shopSellBtn, shopTuneBtn } from './layout';
import { GYK, SHOPF } from './state';

// What the car shop's buttons do.

const hits = (g: Point, r: Rect | null): boolean => r !== null && inRect(g, r);

/** Whoever came from a room and changed cars enters it again, so that the others see the new one. */
function leaveShop(): void {
  // Compared before the next line clears the remembered car; null there means that no room has to
  // be entered again.
  const carChanged = shop.CARSHOP_JOINCAR !== null && shop.CARSHOP_JOINCAR !== vehicle.CAR;
  shop.CARSHOP_JOINCAR = null;
  navBack();
  if (carChanged && MP.active && MPL.lastCode && !mpHostOverLim()) {
    MP.join(MPL.lastCode, MPL.lastPw, MPL.roomName, null, true);
  }
}

function openGarage(tab: GarageTab): void {
  navPush('garage');
  garEnterTab(tab);
}

/**
 * `favDegis` answers with a code: 0 ends this silently, 2 means that the limit is reached, 1 that
 * the car was added, and anything else is told as a removal. Only an actual change marks the list
 * as dirty.
 */
function toggleFavourite(car: string): void {
  const result = favDegis(car);
  if (result === 0) return;
  if (result === 2) {
    tellCarShop(_L('Favori sınırı doldu (en çok 50 araç)'), 2.6);
    return;
  }
  const news = result === 1 ? `⭐ ${_L('Favorilere eklendi: ')}` : `☆ ${_L('Favorilerden çıkarıldı: ')}`;
  SHOPF.dirty = true;
  upgradeBlip();
  tellCarShop(news + C_LABEL(car), 2.2, INK.gold);
}

/** Makes an owned car the driven one; false while a gem purchase for the driven car is in flight. */
function takeOut(car: string): boolean {
  // The driven car needs no change, so the main button goes straight on to the garage, even during
  // a gem purchase.
  if (car === vehicle.CAR) return true;
  if (gemUcusta()) {
    gemUcustaUyar();
    return false;
  }
  setCar(car);
  upgradeBlip();
  return true;
}

/**
 * Runs as the dialog's callback, not on the tap itself. Ownership is entered in `CARS_OWN` before
 * the save calls and before the car becomes the driven one.
 */
function buyCar(car: string): void {
  spendCoins('arac', carPrice(car), { kind: 'car', id: car });
  CARS_OWN[car] = carOwnStamp(car);
  lansmanTeslim(car);
  saveCars();
  saveShop();
  setCar(car);
  SHOPF.dirty = true;
  upgradeBlip();
  confettiBurst(90);
  tellCarShop(C_LABEL(car) + _L(' garajına katıldı! 🎉'), 3, INK.gem);
}

function ownerTap(g: Point, car: string): void {
  if (hits(g, shopSellBtn())) carSellStart(car);
  else if (inRect(g, shopFavBtn())) toggleFavourite(car);
  else if (inRect(g, shopSecBtn())) {
    // Tapping this for the driven car does nothing. When `takeOut` refuses, it has already given
    // its own notice, so none is added here.
    if (car !== vehicle.CAR && takeOut(car)) tellCarShop(C_LABEL(car) + _L(' seçildi'), 2, INK.teal);
  } else if (inRect(g, shopBtn()) && takeOut(car)) openGarage('mech');
}

function buyerTap(g: Point, car: string): void {
  const price = carPrice(car);
  const onPrice = inRect(g, shopBtn());
  // The gem button may have no rectangle, which counts as not hit. Only the price button checks
  // the coins: at a price of 5000 with 4200 in hand it reports 800 missing, whereas the gem button
  // still opens the dialog.
  if (!onPrice && !hits(g, shopGemBtn())) return;
  if (isBeingRevoked(car)) tellCarShop(_L('İşlem yapılamadı — tekrar dene.'), 2.5);
  else if (onPrice && shopParaYetmez(car)) tellCarShop(`🪙 ${fmtMoney(price - garage.MONEY)}${_L(' eksik')}`, 2.2);
  else {
    askBuy(
      () => buyCar(car),
      price,
      C_LABEL(car),
      { kind: 'car', id: car },
      () => !ownsCar(car) && !isBeingRevoked(car),
    );
  }
}

/** A tap on the car shop. */
export function carShopTap(g: Point): void {
  // The order matters, because the first check that holds ends the tap and the later ones are not
  // called.
  if (GYK.kat || justArrived() || shopFTap(g) || (asOn() && asTap(g))) return;
  const car = shownCar();
  if (inRect(g, SKINSHOP_BTN())) navPush('skinshop');
  else if (!MP.active && inRect(g, TAB_MECH)) openGarage(garage.GTAB);
  else if (inRect(g, GARAGE_BACK)) leaveShop();
  else if (inRect(g, shopTuneBtn())) navPush('geartune');
  else if (ownsCar(car)) ownerTap(g, car);
  else buyerTap(g, car);
}
