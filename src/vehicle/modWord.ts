import { i18n, type Language } from '../i18n/state';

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

/** Languages in which 21, 31 and so on take the singular ("tekil"). */
const MOD_RU_TEKIL: readonly Language[] = ['ru'];

/** The word ("söz") for a number of fitted parts. */
export function modSoz(count: number): string {
  const forms = MOD_SOZ[i18n.LANG];
  if (!forms) return 'mod';
  const [one, few, many] = forms;
  const n = Math.abs(Math.trunc(count));
  const last = n % 10;
  const teen = n % 100 >= 11 && n % 100 <= 14;
  if (MOD_RU_TEKIL.includes(i18n.LANG) ? last === 1 && !teen : n === 1) return one;
  return last >= 2 && last <= 4 && !teen ? few : many;
}
