import { CLOUD } from '../../account/state';
import { wallNow } from '../../core/clock';
import { finite, isRecord, parseRecord } from '../../core/json';
import type { PurchaseItem } from '../../garage/state';
import { lsGet, lsSet } from '../../shell/storage';

// The server may have taken the gems although its answer never came. A mark per item ("bekleyen": waiting) lets the
// player ask again without having them any more; the server then answers that the purchase is on record.

const MARKS_KEY = 'zq_gembek';
const MARKS_MAX = 20;

/** The coin share of an item is not known yet. */
export const SHARE_OPEN = -1;

export interface GemMark {
  /** The item's coin share, or `SHARE_OPEN`. */
  c: number;
  /** Wall ms of the last write. */
  t: number;
}

/** The key ("anahtar") of an item's mark: "A123|upg:supra:turbo:2". Only parts belong to a car. */
export function gemBekAnahtar({ kind, id = '', lvl = 0 }: PurchaseItem, car: string): string {
  const onCar = kind === 'upg' || kind === 'body' ? `${car}:` : '';
  return `${CLOUD.uid}|${kind}:${onCar}${kind === 'neon' ? 'neon' : id}:${Math.trunc(lvl)}`;
}

/** Reads ("oku") all marks. */
export function gemBekOku(): Record<string, GemMark> {
  const marks = Object.entries(parseRecord(lsGet(MARKS_KEY))).flatMap(([key, mark]): [string, GemMark][] =>
    isRecord(mark) ? [[key, { c: finite(mark.c, SHARE_OPEN), t: finite(mark.t) }]] : [],
  );
  return Object.fromEntries(marks);
}

/** Writes ("yaz") a mark, or removes it with null. A known share is never replaced by an open one. */
export function gemBekYaz(key: string, share: number | null): void {
  const { [key]: before, ...others } = gemBekOku();
  const marks = Object.entries(others);
  if (share !== null) marks.unshift([key, { c: share < 0 && before?.c >= 0 ? before.c : share, t: wallNow() }]);
  marks.sort(([, a], [, b]) => b.t - a.t);
  lsSet(MARKS_KEY, JSON.stringify(Object.fromEntries(marks.slice(0, MARKS_MAX))));
}
