/** The store that takes the money, and says whether a purchase is real. */

import type { PurchaseBody } from '../../src/rules/wire/shop';
import type { Work } from '../frame/service';

/** Paid, with the time of its order; not paid yet; or no purchase of that product at all. */
type Verdict = { ordered: number } | 'pending' | 'verify';

interface Store {
  check(purchase: PurchaseBody, now: number): Promise<Verdict>;
}

/** Believes every token of the form "standin.product.time.random", as the page's stand-in makes them. */
const standIn: Store = {
  async check({ product, token }, now) {
    const [, sold, time] = /^standin\.(\w+)\.(\d{1,15})\.\w+$/.exec(token) ?? [];
    return sold === product ? { ordered: Math.min(Number(time), now) } : 'verify';
  },
};

export const storeOf = ({ settings }: Work): Store | null => (settings.standIns ? standIn : null);
