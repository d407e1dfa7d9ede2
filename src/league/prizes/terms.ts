/** What prize races are about: their rules, and the cars that the day admits. */

import { finite, isRecord, listOf } from '../../core/json';
import { _T } from '../../i18n/text';
import type { PrizeBand } from '../../rules/wire/prizes';
import { myZQR } from '../../vehicle/rating';
import { vehicle } from '../../vehicle/state';

/** Seconds until the room starts by itself, and for which it waits for the opponent; the distance, m. */
export const PRIZE_AUTO_S = 10;
export const PRIZE_ALONE_S = 90;
export const PRIZE_DIST = 5000;

export const PRIZE_RULES: readonly string[] = [
  _T('1. Katılım bedeli 2.500 🪙. Yalnız rastgele rakiple yarışılır.'),
  _T('2. Kazanan 5.000 🪙 alır; yenilen ödül almaz.'),
  _T('3. Günün iki ZQR aralığından birine uyan araç ve çantanda en az 1 nitro gerekir.'),
  _T('4. Yarış berabere biterse veya 5 dakikada kimse bitiremezse katılım bedelleri iade edilir.'),
  _T('5. Yeşil ışıktan sonra MENÜ ile çıkarsan yenilmiş sayılırsın.'),
  _T('6. Bağlantın koparsa dönemezsin. Rakibin bitirirse yenilirsin; ikiniz de koparsanız iade yapılır.'),
  _T('7. Rakip bulunamazsa veya yarış başlamazsa katılım bedelin iade edilir.'),
  _T('8. Mod kapalıyken katılamazsın. Sunucu yarışı iptal ederse katılım bedelleri iade edilir.'),
];

const bandsFrom = (scopes: unknown): PrizeBand[] =>
  listOf(scopes)
    .filter(isRecord<PrizeBand>)
    .map(({ lo, hi }) => ({ lo: finite(lo), hi: finite(hi) }));

/** The first of the day's bands that holds a rating; -1 if none does. */
export const prizeLocalScope = (scopes: unknown, rating: number): number =>
  bandsFrom(scopes).findIndex(({ lo, hi }) => lo <= rating && rating <= hi);

/** The day's bands as a text. */
export const prizeScopeStr = (scopes: unknown): string =>
  bandsFrom(scopes)
    .map(({ lo, hi }) => `${lo}–${hi}`)
    .join('  ·  ') || '…';

/** Changes with the car and its rating. */
export const prizeVehicleKey = (): string => `${vehicle.CAR}:${myZQR()}`;
