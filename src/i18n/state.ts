/** The languages in the order of the settings screen: code, own name, flag. Turkish is the source of every text. */
export const I18N_LANGS = [
  ['tr', 'Türkçe', '🇹🇷'],
  ['en', 'English', '🇬🇧'],
  ['de', 'Deutsch', '🇩🇪'],
  ['fr', 'Français', '🇫🇷'],
  ['es', 'Español', '🇪🇸'],
  ['pt', 'Português (BR)', '🇧🇷'],
  ['it', 'Italiano', '🇮🇹'],
  ['ru', 'Русский', '🇷🇺'],
  ['pl', 'Polski', '🇵🇱'],
  ['id', 'Bahasa Indonesia', '🇮🇩'],
  ['hi', 'हिन्दी', '🇮🇳'],
  ['ja', '日本語', '🇯🇵'],
  ['ko', '한국어', '🇰🇷'],
  ['zh', '中文（简体）', '🇨🇳'],
] as const;

export type Language = (typeof I18N_LANGS)[number][0];

/** Turkish text → its translation. */
export type TextTable = Record<string, string>;

export const i18n = {
  LANG: 'tr' as Language,
  /** Speeds in mph and distances in miles. */
  SPD_MPH: false,
};

/** The tables that are loaded. */
export const I18N: Partial<Record<Language, TextTable>> = {};

/**
 * Where Turkish says in one word what other languages say in two, the second meaning has a key of its own, with a word
 * in parentheses that tells it apart. This is what Turkish shows for it.
 */
export const SECOND_MEANINGS: TextTable = {
  '⚙ AYARLAR (araç)': '⚙ AYARLAR',
  'FREN (yap)': 'FREN',
  'YARIŞ (sayı)': 'YARIŞ',
};

/** Single rows that are laid over the tables at the start: Turkish text → language → translation. */
export const I18N_EXTRA: Record<string, Partial<Record<Language, string>>> = {};
