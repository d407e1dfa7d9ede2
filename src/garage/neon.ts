import { isRecord, wholeFrom } from '../core/json';
import { clamp } from '../core/math';
import { _L, _T } from '../i18n/text';
import { drivesLentCar } from './loan';
import { readOwned } from './receipts';
import { skinNeon } from './skins';
import { NEON } from './state';

/** The underglow colours to choose from: name and colour. */
export const NEON_COLS = [
  { n: _T('PEMBE'), c: '#ff2fb3' },
  { n: _T('MAVİ'), c: '#2f9bff' },
  { n: _T('YEŞİL'), c: '#2bff88' },
  { n: _T('TURUNCU'), c: '#ff8a1f' },
  { n: _T('MOR'), c: '#a64dff' },
  { n: _T('KIRMIZI'), c: '#ff2b3a' },
  { n: _T('BEYAZ'), c: '#eaf4ff' },
];

export function loadNeon(): void {
  const stored = readOwned('zq_neon');
  if (!isRecord(stored)) return;
  NEON.own = stored.own ? 1 : 0;
  NEON.on = stored.own && stored.on ? 1 : 0;
  NEON.col = clamp(wholeFrom(stored.col), 0, NEON_COLS.length - 1);
}

export function neonStatus(): string {
  if (!NEON.own) return _L('MONTAJ GEREKLİ');
  return NEON.on ? _L(NEON_COLS[NEON.col].n) : _L('KAPALI');
}

/** The underglow of the driven car: the bought one while it is on, which a lent car has not, else its skin's. */
export function neonColor(): string | null {
  return NEON.own && NEON.on && !drivesLentCar() ? NEON_COLS[NEON.col].c : skinNeon();
}
