import { wallNow } from '../../core/clock';
import { finite, own, parseRecord } from '../../core/json';
import { ownsCar } from '../../garage/keys';
import { _L } from '../../i18n/text';
import { slab } from '../../shell/draw/panels';
import { widthOf, write } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { lsGet, lsSet } from '../../shell/storage';
import { A430_VC, YENI8, yeni8Acik } from '../../vehicle/carGates';
import { CAR_META } from '../../vehicle/carMeta.data';

// The mark on cars that are new ("yeni").

/** When the shop first looked at each car of build 430, wall ms. */
export const YENI430 = { m: {} as Record<string, unknown> };

/** When the eight announced cars began to be new, wall ms; 0 before. */
export const YENI8B = { t: 0 };

export function loadNewCars(): void {
  YENI8B.t = finite(Number(lsGet('zq_yeni8t')));
  YENI430.m = parseRecord(lsGet('zq_yeni430m'));
}

/** Starts their time, once, at the first menu on a build that has them. */
export function yeni8Stamp(): number {
  if (YENI8B.t === 0 && yeni8Acik()) {
    YENI8B.t = wallNow();
    lsSet('zq_yeni8t', String(YENI8B.t));
  }
  return YENI8B.t;
}

/** Whether a car is one of the eight, and still new. */
export function yeni8Yeni(car: string): boolean {
  return Boolean(own(YENI8, car)) && yeni8Acik() && !ownsCar(car) && wallNow() - yeni8Stamp() < YENI8_YENI_MS;
}

/** Whether a car carries the badge "new" ("yeni"). */
export function shopYeni(car: string): boolean {
  if (yeni8Yeni(car)) return true;
  if (own(CAR_META, car)?.vc !== A430_VC || ownsCar(car)) return false;
  if (!finite(YENI430.m[car])) {
    YENI430.m[car] = wallNow();
    lsSet('zq_yeni430m', JSON.stringify(YENI430.m));
  }
  return wallNow() - finite(YENI430.m[car]) < YENI8_YENI_MS;
}

export const newBadgeWidth = (): number => widthOf(_L('YENİ'), boldFont(9)) + 12;

/** Draws the badge ("rozet") from `x`, centred on `y`, and gives its width. */
export function yeni8Rozet(x: number, y: number): number {
  const w = newBadgeWidth();
  slab(x, y - 8, w, 16, 8, '#ff7a2e');
  write(_L('YENİ'), x + w / 2, y + 0.5, boldFont(9), '#10151d', 'center');
  return w;
}

/** How long a new car carries its badge: 72 hours. */
export const YENI8_YENI_MS = 259_200_000;
