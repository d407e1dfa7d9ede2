/*
 * Picks the noun for fitted parts in the player's language, in the grammatical form that goes with
 * a count.
 */
import { pluralForm } from '../i18n/figures';
import { i18n, type Language } from '../i18n/state';

/**
 * `pluralForm` supplies the index, so a language that doesn't inflect repeats its word; a language
 * without a row gets 'mod'.
 */
const MOD_SOZ: Partial<Record<Language, readonly [one: string, few: string, many: string]>> = {
  en: ['mod', 'mods', 'mods'],
  de: ['Teil', 'Teile', 'Teile'],
  fr: ['pièce', 'pièces', 'pièces'],
  es: ['pieza', 'piezas', 'piezas'],
  pt: ['peça', 'peças', 'peças'],
  it: ['pezzo', 'pezzi', 'pezzi'],
  ru: ['деталь', 'детали', 'деталей'],
  pl: ['część', 'części', 'części'],
  id: ['part', 'part', 'part'],
  hi: ['पार्ट', 'पार्ट्स', 'पार्ट्स'],
  ja: ['パーツ', 'パーツ', 'パーツ'],
  ko: ['파츠', '파츠', '파츠'],
  zh: ['改装件', '改装件', '改装件'],
};

/** The word ("söz") for a number of fitted parts. */
export const modSoz = (count: number): string => MOD_SOZ[i18n.LANG]?.[pluralForm(i18n.LANG, count)] ?? 'mod';
