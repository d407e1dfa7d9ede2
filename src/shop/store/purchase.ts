/** Buying with money. The store is told that a purchase is done only once our server has granted it. */

import { ev } from '../../account/events';
import { cloudPush, cloudRegister, rateYasakIsaretle } from '../../account/hooks';
import { askServer, hasAccount } from '../../account/server';
import { BILL, CLOUD, GEMS } from '../../account/state';
import { markUnsaved } from '../../account/unsaved';
import { attempt, guard } from '../../core/guard';
import { fieldsOf, finite, listOf, own, textOf, textsOf, type Unchecked } from '../../core/json';
import { bridges } from '../../host/bridges';
import { _L, _T } from '../../i18n/text';
import type { PurchaseBody, PurchaseReply } from '../../rules/wire/shop';
import { INK } from '../../shell/palette';
import { showMsg } from '../../vehicle/message';
import { gkAl } from '../offers/campaign';
import { firstPurchaseUsed } from '../offers/firstPurchase';
import { billGrant } from './grant';
import { billPrice, billReady, billYasakMetin, storeConnected, takeProducts } from './prices';
import { billRedVar, billRedYaz } from './refusedTokens';

type Fields = Record<string, unknown>;

/** What a product can hold beside gems and no-ads. */
interface Goods {
  cars: string[];
  car: string;
  skins: string[];
  skin: string;
}

/** A purchase on its way to the server, for the account `uid`. A restored one was left over from an earlier launch. */
interface Purchase {
  /**
   * Only the first product id of the store's record.
   */
  product: string;
  token: string;
  /**
   * The account at the time of delivery, kept because another could be signed in when the answer
   * comes.
   */
  uid: string;
  restore: boolean;
  /**
   * The store has been told already, so it will not pay the money back by itself.
   */
  acked: boolean;
}

const STATE = { paid: 1, pending: 2 };
const PENDING = _T('⏳ Ödeme onay bekliyor — tamamlanınca paket açılır.');

/**
 * Kept in Turkish and passed through `_L` only when shown, so the language of that moment counts.
 */
const REFUSALS: Record<string, string> = {
  disabled: _T('Satın alma doğrulaması henüz açık değil.'),
  verify: _T('Satın alma doğrulanamadı — Google Play ile iletişime geç.'),
  used: _T('Bu satın alma başka bir hesaba işlenmiş.'),
  pending: PENDING,
};

/** Refusals for good. Since the purchase is never acknowledged, the store pays it back. */
const REFUNDED: Record<string, { text: string; ackedEvent: string }> = {
  ilk_red: {
    text: _T(
      'İlk GEM paketi alımını zaten yaptığın veya teklif süresi dolduğu için indirim uygulanamadı ve GEM hesabına eklenmedi. Google Play bu ödemeyi iade edecek.',
    ),
    ackedEvent: 'ilk_red_acked',
  },
  zaten: {
    text: _T('Reklamsız Paket zaten hesabında. Google Play bu ödemeyi iade edecek.'),
    ackedEvent: 'ny_red_acked',
  },
};

/**
 * Restored purchases are handled silently, as the player has not just done anything that calls for
 * an answer.
 */
function tell({ restore }: Purchase, text: string, seconds: number, colour: string = INK.red): void {
  if (!restore) showMsg(text, colour, seconds);
}

/** Opens the store's flow. False when the product is not on sale, which the caller has to say. */
export function billBuy(product: string): boolean {
  // Every path but the missing price or store returns true: either a message has been shown, or a
  // flow is open or was tried.
  if (BILL.yasak) {
    GEMS.err = billYasakMetin();
    showMsg(GEMS.err, INK.red, 2.5);
  } else if (!billReady() || !billPrice(product)) return false;
  else if (!hasAccount()) {
    showMsg(_L('Sunucuya bağlanılamadı — interneti kontrol et.'), INK.red, 2.5);
    cloudRegister();
  } else if (!BILL.busy && bridges.ZQBILL?.buy) {
    // Set before the call, because the store may answer while `buy` is still running.
    // `takeStoreEvent` clears it on cancel, error or purchase, and until then further taps do
    // nothing.
    BILL.busy = true;
    try {
      bridges.ZQBILL.buy(product);
    } catch {
      BILL.busy = false;
    }
  }
  return true;
}

/**
 * Gem packs are consumed so that they can be bought again; lasting goods are acknowledged, once. A
 * bridge without `consume` gets an acknowledgement in its place.
 */
function finishInStore({ token, acked }: Purchase, consume: boolean): void {
  const store = bridges.ZQBILL;
  if (consume && store?.consume) store.consume(token);
  else if (consume || !acked) store?.ack?.(token);
}

function onGranted(purchase: Purchase, reply: Unchecked<PurchaseReply>): void {
  const ents = fieldsOf<PurchaseReply['ents'] | Goods>(reply.ents);
  // No-ads is confirmed anew at every launch, which must not outdate the balance that is on its way.
  if (!reply.already || ents.consume) GEMS.answers++;
  // `tam` is left out on purpose of meaning: one purchase lists only its own goods, and as a
  // complete list it would take away the other skins.
  billGrant({
    noads: Boolean(ents.noads),
    gems: finite(ents.gems),
    gemsNow: typeof ents.gemsNow === 'number' ? ents.gemsNow : undefined,
    cars: textsOf([...listOf(ents.cars), ents.car]),
    skins: textsOf([...listOf(ents.skins), ents.skin]),
  });
  // A campaign's pack (`kamp`) does not use up the first purchase offer.
  if (purchase.product.startsWith('gem_') && finite(ents.gems) > 0 && !ents.kamp) firstPurchaseUsed(purchase.uid);
  // Comes after the grant, so goods are in the garage before the store closes the purchase. An
  // exception from the bridge must not stop the save below.
  attempt(() => finishInStore(purchase, Boolean(ents.consume)), undefined);
  // A repeated answer gets no thanks, which leaves the gem message of `billGrant` on the screen.
  if (!reply.already) tell(purchase, _L('✓ Satın alma tamamlandı — teşekkürler!'), 3, INK.green);
  markUnsaved();
  cloudPush();
}

/**
 * Nothing is consumed or acknowledged on this path, so the store keeps the purchase open, either
 * to deliver it again or to refund it.
 */
function onRefused(purchase: Purchase, error: unknown): void {
  const refunded = own(REFUNDED, error);
  if (error === 'ilk_red') firstPurchaseUsed(purchase.uid);
  if (error === 'bill_yasak') {
    BILL.yasak = 1;
    gkAl(null);
    rateYasakIsaretle(purchase.uid);
    tell(purchase, billYasakMetin(), 3.2);
  } else if (refunded) {
    // Noted so that `billVerify` does not send the same token again at each start while the refund
    // is under way.
    billRedYaz(purchase.token);
    // The promise of a refund holds only for an unacknowledged purchase; for the others an event
    // is logged and the player is sent to support.
    if (!purchase.acked) tell(purchase, _L(refunded.text), 3.6);
    else {
      ev(refunded.ackedEvent);
      tell(purchase, _L('Satın alma işlenemedi. Destek ile iletişime geç.'), 3.2);
    }
  } else if (error === 'verify') showMsg(_L(REFUSALS.verify), INK.red, 3.2);
  else tell(purchase, _L(own(REFUSALS, error) ?? _T('Satın alma işlenemedi — açılışta yeniden denenir.')), 3.2);
}

/** Whatever fails here, the store delivers the purchase again at the next start. */
async function billVerify(record: Fields): Promise<void> {
  const [product, token] = [textOf(listOf(record.ids)[0]), textOf(record.token)];
  const purchase = { product, token, uid: CLOUD.uid, restore: Boolean(record.restore), acked: Boolean(record.acked) };
  if (!token) return;
  if (record.state === STATE.pending) tell(purchase, _L(PENDING), 3, INK.gold);
  // Only restored purchases are checked against the noted refusals; a fresh one is sent in any
  // case. An unpaid one stops here and waits for a later delivery.
  if (record.state !== STATE.paid || !hasAccount() || (purchase.restore && billRedVar(token))) return;
  const proof = { orderId: textOf(record.orderId), json: textOf(record.json), sig: textOf(record.sig) };
  const json: PurchaseBody = { product, token, ...proof, ia: 1 };
  const { body } = await askServer('/purchase', { json });
  // No body means that no verdict was reached, so the token is not noted as refused and may be
  // tried again.
  if (!body) tell(purchase, _L('Satın alma işlenemedi — internet? Açılışta yeniden denenir.'), 3);
  else if (body.ok) guard(onGranted, purchase, body);
  else guard(onRefused, purchase, body.error);
}

/** What the store tells. */
export function takeStoreEvent(event: unknown, data?: unknown): void {
  // Released before the records are looked at, so a failing verification cannot block the buy
  // button.
  if (event === 'cancel' || event === 'error' || event === 'purchase') BILL.busy = false;
  if (event === 'ready') storeConnected();
  else if (event === 'products') takeProducts(data);
  else if (event === 'purchase') for (const record of listOf(data)) void billVerify(fieldsOf(record));
  else if (event === 'error') {
    // Kept beyond the message, because `billDurum` shows the code while no price is known.
    BILL.err = String(fieldsOf(data).code ?? '?');
    showMsg(`${_L('Satın alma başlatılamadı (')}${BILL.err})`, INK.red, 2.5);
  }
}
