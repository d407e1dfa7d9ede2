/** The tables as their files hold them, topic by topic. */
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { I18N_LANGS, type Language } from '../../src/i18n/state';
import { EN_TOPICS } from '../../src/i18n/tables/en';
import { ROOT } from '../root';
import type { Topics } from './audit';

const fileOf = (language: Language) => join(ROOT, `src/i18n/tables/${language}.json`);

/** Whose table is a JSON file: all but Turkish, which needs none, and English. */
export const TRANSLATED = I18N_LANGS.map(([code]) => code).filter((code) => existsSync(fileOf(code)));

export const tableOf = (language: Language): Topics =>
  existsSync(fileOf(language)) ? JSON.parse(readFileSync(fileOf(language), 'utf8')) : {};

/** Rows that the table lacks, with the English text in place of the translation. */
export function missingRows(language: Language): Topics {
  const table = tableOf(language);
  const lacking = Object.entries(EN_TOPICS).map(([topic, rows]) => [
    topic,
    Object.fromEntries(Object.entries(rows).filter(([source]) => !(source in (table[topic] ?? {})))),
  ]);
  return Object.fromEntries(lacking.filter(([, rows]) => Object.keys(rows).length));
}

/** Takes translated rows into the table, in the order of the English one, and drops what that no longer has. */
export function takeRows(language: Language, given: Topics): void {
  const table = tableOf(language);
  const merged = Object.entries(EN_TOPICS).map(([topic, rows]) => {
    const known = { ...table[topic], ...given[topic] };
    return [
      topic,
      Object.fromEntries(Object.keys(rows).flatMap((source) => (source in known ? [[source, known[source]]] : []))),
    ];
  });
  writeFileSync(fileOf(language), `${JSON.stringify(Object.fromEntries(merged), null, 2)}\n`);
}
