/** The choice of language and units. Some texts are put together once, so a change ends in a restart. */

import { cloudSonraYukle, KAYIT_BEKLE } from '../../account/saveWait';
import { languageOf, loadTable, startLanguage, TABLES } from '../../i18n/language';
import { SPD_TX } from '../../i18n/miles';
import { i18n } from '../../i18n/state';
import { lsGet, lsRemove, lsSet } from '../../shell/storage';

/** Takes the stored language and units, and waits for the tables. */
export function loadLanguage(): Promise<void> {
  i18n.SPD_MPH = lsGet('zq_spdu') === 'mph';
  return startLanguage(navigator.language, TABLES, lsGet('zq_lang'));
}

/** Changes the language. */
export function langSet(code: string): void {
  const language = languageOf(code);
  if (!language || KAYIT_BEKLE.kilit) return;
  lsSet('zq_lang', language);
  if (language === i18n.LANG) return;
  i18n.LANG = language;
  // For the saving card; all else changes with the restart.
  void loadTable(language);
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
