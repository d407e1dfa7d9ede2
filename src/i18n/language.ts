import { I18N, I18N_EXTRA, I18N_LANGS, i18n, type Language, type TextTable } from './state';

/** How to fetch each table that there is. Only the chosen language's and the English one are ever loaded. */
type TableLoaders = Partial<Record<Language, () => Promise<TextTable>>>;

/** Such a file holds its rows by topic, as the English table does. */
const rowsOf = async (file: Promise<{ default: Record<string, TextTable> }>): Promise<TextTable> =>
  Object.assign({}, ...Object.values((await file).default));

export const TABLES: TableLoaders = {
  en: async () => (await import('./tables/en')).EN,
  de: () => rowsOf(import('./tables/de.json')),
  fr: () => rowsOf(import('./tables/fr.json')),
  es: () => rowsOf(import('./tables/es.json')),
  pt: () => rowsOf(import('./tables/pt.json')),
  it: () => rowsOf(import('./tables/it.json')),
  ru: () => rowsOf(import('./tables/ru.json')),
  pl: () => rowsOf(import('./tables/pl.json')),
  id: () => rowsOf(import('./tables/id.json')),
  hi: () => rowsOf(import('./tables/hi.json')),
  ja: () => rowsOf(import('./tables/ja.json')),
  ko: () => rowsOf(import('./tables/ko.json')),
  zh: () => rowsOf(import('./tables/zh.json')),
};

/** The pauses before a table that has not come is asked for again. */
const RETRY_AFTER_MS = [300, 1000, 2500];

/** The start waits no longer for the tables. One that comes later can still be chosen in the settings. */
const LONGEST_WAIT_MS = 8000;

/** The language of a code, if the game knows it. */
export const languageOf = (code: string | null) => I18N_LANGS.find(([known]) => known === code)?.[0];

/** Whether there is anything but Turkish to choose. */
export function i18nReady(): boolean {
  return Object.keys(I18N).length > 0;
}

const fetchTable = (load: () => Promise<TextTable>, [pause, ...more] = RETRY_AFTER_MS): Promise<TextTable | null> =>
  load().catch(async () => {
    if (!pause) return null;
    await new Promise((resolve) => setTimeout(resolve, pause));
    return fetchTable(load, more);
  });

export async function loadTable(code: Language, loaders = TABLES): Promise<void> {
  const load = loaders[code];
  const table = load && (await fetchTable(load));
  // The fallback stays in force: the game still starts.
  if (!table) return;
  for (const [source, row] of Object.entries(I18N_EXTRA)) {
    const text = row[code];
    if (text !== undefined) table[source] = text;
  }
  I18N[code] = table;
}

/** Chooses the language (the player's choice, else the device's), and loads the tables that it needs. */
export async function startLanguage(
  deviceLanguage: string,
  loaders = TABLES,
  chosen: string | null = null,
): Promise<void> {
  const wanted = languageOf(chosen) ?? languageOf((deviceLanguage ?? '').slice(0, 2).toLowerCase()) ?? 'tr';
  const tables = Promise.all([...new Set<Language>([wanted, 'en'])].map((code) => loadTable(code, loaders)));
  await Promise.race([tables, new Promise((resolve) => setTimeout(resolve, LONGEST_WAIT_MS))]);
  // Code that reads translations as data looks into the table of `LANG`.
  i18n.LANG = wanted === 'tr' || I18N[wanted] ? wanted : I18N.en ? 'en' : 'tr';
}
