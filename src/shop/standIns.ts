/** Puts stand-ins for store and ad network into a plain browser. Fetched only where the server has its own on. */

import { askServer } from '../account/server';
import { oyunSimdi } from '../account/serverDay';
import { peerGet } from '../carart/peers/schedule';
import { bridges } from '../host/bridges';
import { adsStandIn } from '../host/standIns/ads';
import { element } from '../host/standIns/overlay';
import sheet from '../host/standIns/standIns.css?inline';
import { storeStandIn } from '../host/standIns/store';
import { i18n } from '../i18n/state';
import { _L } from '../i18n/text';
import { CARSHOP_ALL } from '../rules/carTables';
import { gemPackOf } from '../rules/gems';
import { onScreen } from '../shell/navigation';
import { lsGet, lsSet } from '../shell/storage';
import { CARS_PENDING } from '../vehicle/carGates';
import { C_LABEL } from '../vehicle/cars';

const STOCK_LOOK = '0|0|0|0|0|0|0|0|0|0';
const LOOK_EVERY_MS = 1000;

/** The car of the next ad. It is shown again until another's picture is ready. */
const advertised = { car: CARSHOP_ALL[0], picture: '', renewing: false };

/**
 * Tries once a second until a picture can be made: neither a running game nor an empty answer from
 * `peerGet` ends the chain, since each sets a new timer for the same car.
 */
function photograph(car: string): void {
  // Composing a car would cost a race its smoothness.
  const made = onScreen('game') ? null : peerGet('_ad_', car, STOCK_LOOK);
  if (!made) setTimeout(photograph, LOOK_EVERY_MS, car);
  // The blob arrives later, so the former car and its picture stay together until both are
  // replaced in one step. The old object URL is released here, or each ad would leave one picture
  // in memory.
  made?.cv.toBlob((blob) => {
    URL.revokeObjectURL(advertised.picture);
    Object.assign(advertised, { car, picture: blob ? URL.createObjectURL(blob) : '', renewing: false });
  });
}

/**
 * `renewing` is cleared only once a picture has been made, so however often ads open, a single
 * chain of timers is at work.
 */
function chooseNextCar(): void {
  if (advertised.renewing) return;
  advertised.renewing = true;
  const cars = CARSHOP_ALL.filter((car) => !CARS_PENDING[car]);
  setTimeout(photograph, LOOK_EVERY_MS, cars[Math.floor(Math.random() * cars.length)]);
}

/**
 * The renewal starts by timer, so this ad still gets the car that was ready, and the new one
 * serves a later ad.
 */
function poster() {
  chooseNextCar();
  return {
    picture: advertised.picture,
    title: C_LABEL(advertised.car),
    slogan: _L('Garajında yeri hazır.'),
    note: _L('DENEME REKLAMI · gerçek bir reklam değildir'),
    close: _L('KAPAT'),
  };
}

function words(product: string) {
  const pack = gemPackOf(product);
  return {
    title: _L('DENEME MAĞAZASI'),
    name: pack ? `💎 ${pack.gems}${_L(' GEM')}` : _L('🚫 REKLAMSIZ PAKET'),
    note: _L('Bu gerçek bir mağaza değil: hiçbir para ödenmez.'),
    pay: _L('ÖDE'),
    later: _L('SONRA ÖDE'),
    fail: _L('HATA VER'),
    cancel: _L('VAZGEÇ'),
  };
}

/** A real bridge always wins. */
export function startStandIns(): void {
  document.head.append(element('style', '', sheet));
  bridges.ZQADS ??= adsStandIn({
    poster,
    confirm: (uid, custom) => void askServer('/gorevssv', { json: { uid, custom }, anonymous: true }),
  });
  bridges.ZQBILL ??= storeStandIn({
    words,
    // At least two decimals, in the format of the current language: 49.9 becomes ₺49.90 in English
    // and ₺49,90 in Turkish.
    priceText: (lira) => `₺${lira.toLocaleString(i18n.LANG, { minimumFractionDigits: 2 })}`,
    now: oyunSimdi,
    read: () => lsGet('zq_deneme_magaza'),
    write: (text) => void lsSet('zq_deneme_magaza', text),
  });
  bridges.__zqbill?.('ready');
  chooseNextCar();
}
