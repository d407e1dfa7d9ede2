/** A number with a dot between groups of three digits, in every language: 12500 gives "12.500". */
export function fmtMoney(n: number): string {
  return String(n).replace(/\B(?=(\d{3})+(?!\d))/g, '.');
}

/** A time in seconds with two decimals, or a dash where there is none. */
export function secs(t: unknown): string {
  return typeof t === 'number' && Number.isFinite(t) ? t.toFixed(2) : '—';
}
