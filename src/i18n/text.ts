import { _Lraw } from './lookup';
import { spdTx } from './miles';
import { i18n } from './state';

export { _Lraw };

/** A Turkish text as the player reads it: in their language and their units. */
export function _L(source: string): string {
  const text = _Lraw(source);
  return i18n.SPD_MPH ? spdTx(text, source) : text;
}

/** Marks a text in a table, which `_L` will translate when it is shown, so that the collector of texts finds it. */
export function _T(source: string): string {
  return source;
}

/** Capitals: "i" becomes "İ" in Turkish only. */
export function upperCase(text: string): string {
  return text.toLocaleUpperCase(i18n.LANG === 'tr' ? 'tr' : 'en');
}
