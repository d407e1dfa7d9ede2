/** Selling a car, where `CARSELL_ON` allows it. The server names the price, and pays it with the next save. */

import { gemUcusta } from '../../account/gems';
import { cloudPush } from '../../account/hooks';
import { type Answer, askServer, hasAccount } from '../../account/server';
import { CLOUD } from '../../account/state';
import { markUnsaved } from '../../account/unsaved';
import { buySound } from '../../audio/sfx/chimes';
import { wallNow } from '../../core/clock';
import { fieldsOf, finite, own, textOf, type Unchecked } from '../../core/json';
import { favGecerli } from '../../garage/favourites';
import { CARSHOP_MSG, tellCarShop } from '../../garage/feedback';
import { ownsCar } from '../../garage/keys';
import { fixGemRid } from '../../garage/repairPrice';
import { saveSold } from '../../garage/saves';
import { CARS_OWN, SOLD } from '../../garage/state';
import { fmtMoney } from '../../i18n/figures';
import { _L, _T } from '../../i18n/text';
import { carPrice } from '../../rules/prices';
import { rules } from '../../rules/state';
import type { CarSaleReply } from '../../rules/wire/shop';
import { lsSet } from '../../shell/storage';
import { C_LABEL } from '../../vehicle/cars';
import { dropCar, stepOutOf } from '../refunds/removal';
import { SELL } from '../state';

type Sale = Answer<'/carsell'>;

/**
 * Fifteen waits of 700 ms make about 10.5 seconds; the sixteenth check in a row that finds the
 * account unsettled gives up.
 */
const SAVE_WAIT = { ms: 700, most: 15 };
const REQUEST_ID_LENGTH = 24;

const FAILED = _T('Satış yapılamadı — tekrar dene');
const REFUSALS: Record<string, string> = {
  limit: _T('Bu ay satış hakkın doldu.'),
  again: _T('Bu aracı son 30 günde sattın; tekrar satamazsın.'),
  kapali: _T('Araç satışı şu an kapalı.'),
  susp: _T('Bu hesapta araç satışı kapalı.'),
  gift: _T('Hediye araçları satamazsın.'),
  gem: _T('Satılamaz (💎 ile alındı)'),
  iap: _T('Satılamaz (mağazadan alındı)'),
  last: _T('Son aracın satılamaz'),
  free: _T('Bu araç satılamaz'),
  car: _T('Bu araç satılamaz'),
  notown: _T('Bu araç garajında değil — kayıt yenileniyor'),
  rate: _T('Çok sık deneme — biraz bekle'),
};

/**
 * A missing code, or one that is not in the table, such as 'conflict', gets the general failure
 * text.
 */
const carSellErr = (code: unknown): string => _L(own(REFUSALS, code) ?? FAILED);

/** Empty for a car that cannot be sold at all. */
export function carSellable(car: string): '' | 'last' | 'ok' {
  if (!favGecerli(car) || carPrice(car) <= 0) return '';
  // The car itself is in this count, so two valid cars give 'ok' and one gives 'last'. Owned cars
  // that `favGecerli` turns down do not count as a remaining car.
  return Object.keys(CARS_OWN).filter(favGecerli).length > 1 ? 'ok' : 'last';
}

/** True when a request must wait ("bekle"): a push that overlapped it could bring the sold car back. */
function carSellBekle(again: () => void): boolean {
  const unsettled = CLOUD.dirty || CLOUD.busy || gemUcusta();
  if (!unsettled || ++SELL.bek > SAVE_WAIT.most) {
    // The count starts again both when the account has settled and when the wait is given up. In
    // the second case the result is still true, so the caller does not send its request.
    SELL.bek = 0;
    if (unsettled) tellCarShop(_L(FAILED), 3);
    return unsettled;
  }
  tellCarShop(_L('Satış bedeli alınıyor…'), 6);
  // A push that is already running is only waited for; a new one starts just when there are
  // changes and none is under way.
  if (CLOUD.dirty && !CLOUD.busy) cloudPush();
  setTimeout(again, SAVE_WAIT.ms);
  return true;
}

async function carSellFetch(json: object): Promise<Sale> {
  SELL.busy = true;
  const answer = await askServer('/carsell', { json });
  SELL.busy = false;
  return answer;
}

function tellRefusal({ status, body }: Sale): void {
  if (status === 404 || body?.error === 'notfound') tellCarShop(_L('Bu özellik yakında'), 2.8);
  else if (status === 0) tellCarShop(_L('BAĞLANTI HATASI'), 2.6);
  else tellCarShop(carSellErr(body?.error), 3);
}

async function askForQuote(car: string): Promise<void> {
  tellCarShop(_L('Satış bedeli alınıyor…'), 6);
  const answer = await carSellFetch({ car, quote: 1 });
  const { ok, quote, price, arac, parca, left, max } = fieldsOf<CarSaleReply>(answer.body);
  // The car may have gone while the server was answering, so ownership is checked again before the
  // question opens.
  if (!ok || !quote || finite(price) <= 0 || !ownsCar(car)) return tellRefusal(answer);
  CARSHOP_MSG.ttl = 0;
  const shares = { price: finite(price), arac: finite(arac), parca: finite(parca) };
  // The request id is made once, with the quote. Each attempt from this question sends the same
  // one, so the server can recognise a repeated sale.
  SELL.conf = {
    car,
    ...shares,
    left: finite(left, -1),
    max: finite(max),
    rid: fixGemRid().slice(0, REQUEST_ID_LENGTH),
  };
}

/** Asks the server for a car's price, and opens the question. */
export function carSellStart(car: string): void {
  if (!rules.CARSELL_ON) return;
  const sellable = carSellable(car);
  // The checks run from the fixed to the passing ones. `carSellBekle` comes last because it
  // counts, tells the player and may push; its retry enters here again and repeats them all.
  if (sellable !== 'ok') tellCarShop(carSellErr(sellable || 'car'), 2.6);
  else if (!hasAccount() || globalThis.navigator?.onLine === false)
    tellCarShop(_L('İnternet gerekiyor — araç satışı sunucuda yapılır'), 3);
  else if (!SELL.busy && !carSellBekle(() => carSellStart(car))) void askForQuote(car);
}

function carSellApply(car: string, { soldTs, sel, rev, price }: Unchecked<CarSaleReply>): void {
  // The switch to the car that the server chose comes before `dropCar`, since leaving a car stores
  // its parts, and those must then be deleted.
  stepOutOf(car, textOf(sel));
  SOLD[car] = finite(soldTs) > 0 ? finite(soldTs) : wallNow();
  saveSold();
  dropCar(car);
  // The sale has moved the server's save on, so its number is taken over before the push at the
  // end. No money is added here: the price is only told.
  if (typeof rev === 'number') {
    CLOUD.rev = rev;
    lsSet('zq_rev', String(rev));
  }
  buySound();
  tellCarShop(C_LABEL(car) + _L(' satıldı · +🪙') + fmtMoney(finite(price)) + _L(' hesabına ekleniyor'), 4);
  cloudPush();
}

async function sell(car: string, rid: string): Promise<void> {
  // The pushes' own flag keeps them out meanwhile.
  Object.assign(CLOUD, { busy: true, busyT: wallNow() });
  tellCarShop(_L('Satılıyor…'), 8);
  const answer = await carSellFetch({ car, rid, rev: CLOUD.rev });
  const reply = answer.body;
  CLOUD.busy = false;
  // The sale may have been booked: the question stays, so that another tap repeats its id.
  if (!reply) return tellCarShop(_L('BAĞLANTI HATASI'), 2.6);
  SELL.conf = null;
  // A car that has left the garage during the request, for instance through a refund, is not
  // removed a second time.
  if (!reply.ok) tellRefusal(answer);
  else if (ownsCar(car)) carSellApply(car, reply);
  // In these two cases the server's save and the local one disagree, so a push is started to bring
  // them together.
  if (reply.error !== 'notown' && reply.error !== 'conflict') return;
  markUnsaved();
  cloudPush();
}

/** Sells the car of the open question. */
export function carSellDo(): void {
  // The waiting retry comes back through this check, so closing the question in the meantime also
  // ends the sale.
  if (SELL.conf && !SELL.busy && !carSellBekle(carSellDo)) void sell(SELL.conf.car, SELL.conf.rid);
}
