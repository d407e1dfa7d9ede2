/** The store's price list: asking for it, and saying why it is missing. */

import { hasAccount } from '../../account/server';
import { BILL } from '../../account/state';
import { adLog } from '../../ads/bridge';
import { attempt } from '../../core/guard';
import { fieldsOf, finite, listOf, own, textOf } from '../../core/json';
import { bridges } from '../../host/bridges';
import { _L } from '../../i18n/text';
import { iaSku, NO_ADS_PRODUCTS } from '../../rules/gems';
import { GEM_PACKS } from '../../rules/gems.data';
import { S } from '../../vehicle/state';

const PACKS: readonly string[] = GEM_PACKS.map(({ id }) => id);
/** The query after the launch ("açılış"), in ms. */
const OPENING = { first: 4000, every: 5000, tries: 6 };
/** Seconds of game time between queries: while a screen lacks prices, and after the store has connected. */
const APART = { retry: 12, connected: 10 };
const MOST_QUERIES = 10;

export const billReady = (): boolean => attempt(() => Boolean(bridges.ZQBILL?.ready?.()), false);

/** A product's price as the store writes it; empty while unknown. */
export const billPrice = (product: string): string => own(BILL.prices, product) ?? '';

/** Whether a product can be bought now. */
export const isLive = (product: string): boolean => !BILL.yasak && billPrice(product) !== '' && billReady();

/** The one text ("metin") for an account that may not buy. */
export const billYasakMetin = (): string => _L('Bu hesapta satın alma kapalı.');

const billAllIds = (): string[] => [...NO_ADS_PRODUCTS, ...PACKS, ...PACKS.map(iaSku)];

/** The prices that are missing ("eksik"). An offer without one just stays hidden. */
const billEksik = (): string[] => ['noads', ...PACKS].filter((product) => !billPrice(product));

const knownPrices = (): number => Object.keys(BILL.prices).length;

/** By how many percent `offer` is cheaper than `product`; 0 unless that is known and lies in the range. */
export function discountOf(product: string, offer: string, least: number, most: number): number {
  const [usual, reduced] = [own(BILL.micros, product), own(BILL.micros, offer)];
  if (!usual || !reduced || !BILL.cur[product] || BILL.cur[product] !== BILL.cur[offer]) return 0;
  const percent = Math.round((1 - reduced / usual) * 100);
  return percent >= least && percent <= most ? percent : 0;
}

function billQueryNow(): void {
  if (!bridges.ZQBILL?.query) return;
  BILL.qt = S.time;
  if (BILL.q++ === 0) BILL.qi = S.time;
  try {
    bridges.ZQBILL.query(billAllIds().join(','));
  } catch {
    BILL.err = 'js';
  }
}

function billAcilisSorgu(tries: number): void {
  if (BILL.q > 0 || !bridges.ZQBILL?.query) return;
  if (billReady()) billQueryNow();
  else if (tries < OPENING.tries) setTimeout(billAcilisSorgu, OPENING.every, tries + 1);
}

export function askPricesSoon(): void {
  setTimeout(billAcilisSorgu, OPENING.first, 1);
}

export function storeConnected(): void {
  if (BILL.got <= 0 && S.time - BILL.qt >= APART.connected) billQueryNow();
}

export function takeProducts(list: unknown): void {
  BILL.got = listOf(list).length;
  for (const { id, price, micros, cur } of listOf(list).map(fieldsOf)) {
    if (!textOf(id) || !textOf(price)) continue;
    BILL.prices[textOf(id)] = textOf(price);
    if (finite(micros) <= 0) continue;
    BILL.micros[textOf(id)] = finite(micros);
    BILL.cur[textOf(id)] = textOf(cur);
  }
}

/** How the price list has fared; empty while it is too early to tell. */
function diagnosis(): string {
  const since = (time: number): number => Math.min(9999, Math.floor(S.time - time));
  if (knownPrices() > 0) return `ok_${knownPrices()}`;
  if (!bridges.ZQBILL?.ready) return S.time > 20 ? 'nobridge' : '';
  if (!billReady()) return S.time > 40 ? 'noready' : '';
  if (BILL.err) return `err_${BILL.err.replace(/[^a-zA-Z0-9]/g, '').slice(0, 8)}`;
  if (BILL.got === 0) return BILL.q >= 6 ? `p0_q${BILL.q}` : '';
  if (BILL.got > 0 || BILL.q === 0 || S.time - BILL.qi <= 20) return '';
  return `nogot_q${Math.min(99, BILL.q)}_t${since(BILL.qi)}_s${since(BILL.qt)}`;
}

/** The launch's one report ("rapor"). */
function billRapor(): void {
  const code = BILL.rapor || !hasAccount() ? '' : diagnosis();
  if (!code) return;
  BILL.rapor = 1;
  adLog('bill', knownPrices() > 0 ? 1 : 0, code);
}

/** For every frame of a screen that shows prices. */
export function billRetry(): void {
  billRapor();
  if (BILL.q < MOST_QUERIES && S.time - BILL.qt >= APART.retry && billEksik().length > 0 && billReady()) billQueryNow();
}

/** The status ("durum") line; empty when all is well. */
export function billDurum(): string {
  if (BILL.yasak) return billYasakMetin();
  if (knownPrices() > 0) return '';
  if (!bridges.ZQBILL) return _L('Bu sürümde mağaza köprüsü yok — Google Play sürümünü kur.');
  if (!billReady()) return _L("Google Play'e bağlanılıyor…");
  if (BILL.err) return `${_L('Google Play yanıt vermedi (kod ')}${BILL.err})`;
  if (BILL.got === 0)
    return `${_L('Google Play paketleri döndürmedi — birkaç dakika sonra tekrar aç. (P0/')}${BILL.q})`;
  return `${_L('Paketler yükleniyor… (P')}${BILL.q})`;
}
