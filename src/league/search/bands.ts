/** Who else is waiting in the league's queue, and which of them the player can meet. */

import { authHdr, mpFetchJson } from '../../account/server';
import { monoNow } from '../../core/clock';
import { finite, isRecord } from '../../core/json';
import { clamp } from '../../core/math';
import { MP } from '../../drive/racers';
import { _L } from '../../i18n/text';
import type { QueueStatReply } from '../../rules/wire/leagues';
import { API_BASE } from '../../shell/build';
import { LIG3Q } from '../state';

const ASK_EVERY_MS = 5000;
const ASK_AGAIN_MS = 10_000;
const ANSWER_MS = 8000;
const LOWEST_BAND = -20;

/** What is taken where the server says nothing. */
const CLASS = { adim: 50, ilk: 300 };
const WINDOW = { fark: 100, alt: 300, ust: 800 };

/** An answer that is still on its way is dropped. */
export function dropQuestion(): void {
  LIG3Q.seq++;
  LIG3Q.busy = false;
}

/** The waiting players in an answer; null unless every entry is sound. */
export function rowsFrom(answer: unknown): QueueStatReply | null {
  if (!Array.isArray(answer)) return null;
  const rows = answer
    .filter(isRecord<QueueStatReply[number]>)
    .map(({ band, n }) => ({ band: finite(band, -Infinity), n: finite(n) }));
  const sound = rows.every(
    ({ band, n }) => Number.isInteger(band) && band >= LOWEST_BAND && Number.isInteger(n) && n > 0,
  );
  return sound && rows.length === answer.length ? rows : null;
}

async function ask(): Promise<void> {
  const { seq } = LIG3Q;
  Object.assign(LIG3Q, { busy: true, next: monoNow() + ASK_EVERY_MS });
  const question = { headers: authHdr(), cache: 'no-store' } as const;
  const answer = await mpFetchJson(`${API_BASE}/mp/queuestat`, question, ANSWER_MS).catch(() => null);
  if (seq !== LIG3Q.seq) return;
  LIG3Q.busy = false;
  if (!LIG3Q.on || !MP.searching) return;
  const rows = rowsFrom(answer);
  LIG3Q.rows = rows;
  LIG3Q.err = rows ? '' : _L('Kuyruk bilgisi alınamadı; arama sürüyor.');
  if (!rows) LIG3Q.next = monoNow() + ASK_AGAIN_MS;
}

/** Asks now and then who else is waiting. */
export function askForBands(): void {
  const due = monoNow() >= LIG3Q.next && !document.hidden;
  if (LIG3Q.on && MP.searching && LIG3Q.confirmed && !LIG3Q.busy && due) void ask();
}

/** The width of a rating class, and so of a band. */
export const bandWidth = (): number => finite(LIG3Q.sinif?.adim) || CLASS.adim;

/** Ratings that can be met. `ilkSinif`: they have no lower end; `ustAcik`: no upper one. */
export interface RatingRange {
  alt: number;
  ust: number;
  ilkSinif: boolean;
  ustAcik: boolean;
  /** It is a window around the player's own rating, and no class. */
  pencere: boolean;
}

export function lig3Sinif(): RatingRange | null {
  const { pencere, pd, sinif } = LIG3Q;
  if (pencere && pd !== null) {
    const fark = finite(pencere.fark) || WINDOW.fark;
    const lowest = finite(pencere.alt) || WINDOW.alt;
    const highest = finite(pencere.ust) || WINDOW.ust;
    const centre = clamp(pd, lowest, highest);
    const [alt, ust] = [centre - fark, centre + fark];
    return { alt, ust, ilkSinif: alt <= lowest, ustAcik: ust >= highest, pencere: true };
  }
  if (!sinif) return null;
  const base = finite(sinif.taban);
  const ilkSinif = base <= (finite(sinif.ilk) || CLASS.ilk);
  return { alt: ilkSinif ? 0 : base, ust: base + bandWidth() - 1, ilkSinif, ustAcik: false, pencere: false };
}

export function rangeText({ alt, ust, ilkSinif, ustAcik }: RatingRange): string {
  if (ilkSinif) return ustAcik ? '∞' : `≤ ${ust}`;
  return ustAcik ? `${alt}+` : `${alt} – ${ust}`;
}
