import { I18N, i18n, SECOND_MEANINGS, type TextTable } from './state';

function row(table: TextTable | undefined, source: string): string | undefined {
  const text = table?.[source];
  // A text such as "constructor" finds a function in a plain table.
  return typeof text === 'string' ? text : undefined;
}

const turkish = (source: string): string => row(SECOND_MEANINGS, source) ?? source;

/** The translation of a Turkish text, else the English one, else the text itself; units stay as written. */
export function _Lraw(source: string): string {
  if (i18n.LANG === 'tr') return turkish(source);
  return row(I18N[i18n.LANG], source) || row(I18N.en, source) || turkish(source);
}
