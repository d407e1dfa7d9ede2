import { _T } from '../i18n/text';

/** The label of each of `GEM_PACKS`, in Turkish. */
export const GEM_PACK_LABELS = {
  gem_s: _T('BAŞLANGIÇ'),
  gem_m: _T('STANDART · +%5'),
  gem_l: _T('BÜYÜK · +%10'),
  gem_xl: _T('EN BÜYÜK · +%15'),
};
