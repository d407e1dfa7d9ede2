/** Changing the language or the units. Some texts are put together once, so either ends in a restart. */

import { cloudSonraYukle } from '../profile/hooks';
import { lsRemove, lsSet } from '../shell/storage';
import { languageOf } from './language';
import { SPD_TX } from './miles';
import { i18n, KAYIT_BEKLE } from './state';

export function langSet(code: string): void {
  const language = languageOf(code);
  if (!language || KAYIT_BEKLE.kilit) return;
  lsSet('zq_lang', language);
  if (language === i18n.LANG) return;
  i18n.LANG = language;
  cloudSonraYukle();
}

/** True when the unit has changed. */
export function spdUnitSet(mph: boolean): boolean {
  if (KAYIT_BEKLE.kilit) return false;
  if (mph) lsSet('zq_spdu', 'mph');
  else lsRemove('zq_spdu');
  if (mph === i18n.SPD_MPH) return false;
  i18n.SPD_MPH = mph;
  SPD_TX.clear();
  cloudSonraYukle();
  return true;
}
