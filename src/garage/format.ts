import { writesComma } from '../i18n/units';

/** A number in groups of three digits: "12.500", but "12,500" for readers to whom that is twelve and a half. */
export function fmtMoney(n: number): string {
  return String(n).replace(/\B(?=(\d{3})+(?!\d))/g, writesComma() ? '.' : ',');
}

/** A time in seconds with two decimals, or a dash where there is none. */
export function secs(t: unknown): string {
  return typeof t === 'number' && Number.isFinite(t) ? t.toFixed(2) : '—';
}
