/** A store for a plain browser. It takes no money, and only a server with its stand-ins on believes its tokens. */

import { fieldsOf, finite, listOf, own, parseJson, textOf } from '../../core/json';
import { iaSku, NO_ADS_PRODUCTS, NY_URUN } from '../../rules/gems';
import { GEM_PACKS } from '../../rules/gems.data';
import { bridges, type StoreBridge } from '../bridges';
import { element, openOverlay } from './overlay';

/**
 * A pack at 39.99 lira gets 100 × 39.99 × 0.75 = 2999.25, which is cut to 2999 and so costs 29.99
 * the first time.
 */
const FIRST_PURCHASE_SHARE = 0.75;
/** In lira. */
const PRICES: Record<string, number> = {
  noads: 99.99,
  [NY_URUN]: 64.99,
  ...Object.fromEntries(GEM_PACKS.map(({ id, tl }) => [id, tl])),
  ...Object.fromEntries(GEM_PACKS.map(({ id, tl }) => [iaSku(id), Math.floor(100 * tl * FIRST_PURCHASE_SHARE) / 100])),
};
/** "Pay later" is paid after so long; what is not acknowledged for three days is refunded. */
const PAID_AFTER_MS = 20_000;
const REFUNDED_AFTER_MS = 3 * 86_400_000;
const STATE = { paid: 1, pending: 2 };
const ERROR = { failed: 6, owned: 7 };

/** What the game lends the stand-in. */
interface StoreSetting {
  /** The sheet's texts for a product, in the player's language. */
  words(product: string): Record<'title' | 'name' | 'note' | 'pay' | 'later' | 'cancel' | 'fail', string>;
  priceText(lira: number): string;
  /** The server's time. */
  now(): number;
  /** The store's own records, which outlive the page. */
  read(): string | null;
  write(text: string): void;
}

interface Order {
  token: string;
  product: string;
  paidAt: number;
  acked: boolean;
}

/**
 * The timeout lets the calling method return before the game hears of the result. The receiver is
 * looked up only when the event fires, and without one the event is dropped.
 */
const tell = (event: string, data?: unknown): void => void setTimeout(() => bridges.__zqbill?.(event, data));

export function storeStandIn({ words, priceText, now, read, write }: StoreSetting): StoreBridge {
  let restored = false;

  // Reads the record anew at each call. A refund is nothing but absence: an order not acknowledged
  // within three days of `paidAt` is left out here, and the next `keep` drops it from the record
  // too.
  const orders = (): Order[] =>
    listOf(parseJson(read()))
      .map(fieldsOf)
      .map((o) => ({ token: textOf(o.token), product: textOf(o.product), paidAt: finite(o.paidAt), acked: !!o.acked }))
      .filter(({ acked, paidAt }) => acked || now() - paidAt < REFUNDED_AFTER_MS);
  const keep = (list: Order[]): void => write(JSON.stringify(list));

  // An order paid later is told twice with the same token: 20 seconds ahead of `paidAt` it goes
  // out as pending, and when the wait is over as paid. The timer dies with the page, but the first
  // `query` after a reload delivers the recorded order again, with the wait that is left.
  function deliver({ token, product, paidAt, acked }: Order, restore: boolean): void {
    const record = { token, ids: [product], orderId: token.slice(-12), acked, restore };
    const wait = paidAt - now();
    tell('purchase', [{ ...record, state: wait > 0 ? STATE.pending : STATE.paid }]);
    if (wait > 0) setTimeout(() => tell('purchase', [{ ...record, state: STATE.paid, restore: false }]), wait);
  }

  function sell(product: string, delay: number): void {
    // Two orders in the same millisecond still get different tokens. In base 36 this is up to 13
    // characters long, so the last twelve, which serve as the order id, nearly always come from it
    // alone.
    const once = crypto.getRandomValues(new BigUint64Array(1))[0].toString(36);
    const token = `standin.${product}.${Math.round(now())}.${once}`;
    const order = { token, product, paidAt: now() + delay, acked: false };
    // `ack` and `consume` find an order by its token in the record, so it is written before the
    // game hears of it.
    keep([...orders(), order]);
    deliver(order, false);
  }

  function openSheet(product: string, price: number): void {
    const text = words(product);
    // `sheet` is assigned further down, which works because this runs only on a press or on
    // Escape, when the overlay is open.
    const closing = (act: () => void) => (): void => {
      sheet.close();
      act();
    };
    const cancel = closing(() => tell('cancel'));
    const sheet = openOverlay('store', cancel);
    const choice = (label: string, kind: string, act: () => void) => sheet.button(label, kind, closing(act));
    const item = element('h1', '', text.name);
    item.append(element('s', '', priceText(price)));
    sheet.card.append(
      element('header', '', text.title),
      item,
      element('p', '', text.note),
      choice(text.pay, 'pay', () => sell(product, 0)),
      choice(text.later, 'later', () => sell(product, PAID_AFTER_MS)),
      choice(text.fail, 'fail', () => tell('error', { code: ERROR.failed })),
      sheet.button(text.cancel, 'cancel', cancel),
    );
  }

  return {
    ready: () => true,
    query(ids) {
      const known = ids.split(',').filter((id) => own(PRICES, id));
      // Rounding removes what binary fractions leave behind: 64.99 becomes 64990000.
      const product = (id: string) => ({ id, price: priceText(PRICES[id]), micros: Math.round(PRICES[id] * 1e6) });
      tell(
        'products',
        known.map((id) => ({ ...product(id), cur: 'TRY' })),
      );
      // Comes after the products were told: timeouts of equal delay fire in order, so the game
      // knows the prices before it gets old purchases. Later queries restore nothing.
      if (!restored) for (const order of orders()) deliver(order, true);
      restored = true;
    },
    buy(product) {
      const price = own(PRICES, product);
      // Only products against ads can be owned, and a pending order counts too. Gem packs can be
      // bought again at any time.
      const owned = NO_ADS_PRODUCTS.includes(product) && orders().some((order) => order.product === product);
      if (price && !owned) openSheet(product, price);
      else tell('error', { code: owned ? ERROR.owned : ERROR.failed });
    },
    // An acknowledged order stays in the record until it is consumed, as the refund filter passes
    // it whatever its age.
    ack: (token) => keep(orders().map((order) => ({ ...order, acked: order.acked || order.token === token }))),
    consume: (token) => keep(orders().filter((order) => order.token !== token)),
  };
}
