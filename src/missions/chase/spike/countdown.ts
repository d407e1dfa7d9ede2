import { pluralForm } from '../../../i18n/figures';
import { i18n, type Language } from '../../../i18n/state';
import { _L } from '../../../i18n/text';

/** The words before the figure, and those after it for one, few and many. */
const GOREV_SPK_COGUL: Partial<Record<Language, readonly [before: string, one: string, few: string, many: string]>> = {
  ru: ['До шипов ещё ', 'удар', 'удара', 'ударов'],
  pl: ['Do kolczatki jeszcze ', 'uderzenie', 'uderzenia', 'uderzeń'],
};

/** How many more hits authorise the spike strip. */
export function gorevSpikeMetni(hits: number): string {
  if (hits === 1) return _L('SPIKE için 1 vuruş kaldı');
  const words = GOREV_SPK_COGUL[i18n.LANG];
  if (words) return `${words[0]}${hits} ${words[1 + pluralForm(i18n.LANG, hits)]}`;
  return `${_L('SPIKE için kalan: ')}${hits} ${_L('vuruş')}`;
}
