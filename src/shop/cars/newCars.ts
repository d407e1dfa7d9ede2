import { wallNow } from '../../core/clock';
import { finite, own, parseRecord } from '../../core/json';
import { ownsCar } from '../../garage/keys';
import { _L } from '../../i18n/text';
import { yeni8Yeni } from '../../online/hooks';
import { YENI8_YENI_MS } from '../../online/state';
import { slab } from '../../shell/draw/panels';
import { widthOf, write } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { lsGet, lsSet } from '../../shell/storage';
import { A430_VC } from '../../vehicle/carGates';
import { CAR_META } from '../../vehicle/carMeta.data';

// The mark on cars that are new ("yeni").

/** When the shop first looked at each car of build 430, wall ms. */
export const YENI430 = { m: {} as Record<string, unknown> };

export function loadNewCars(): void {
  YENI430.m = parseRecord(lsGet('zq_yeni430m'));
}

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
