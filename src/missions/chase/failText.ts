/*
 * Turns a failure code into a translated sentence, looked up at each call; a code with no entry
 * gets the `yetis` text.
 */
import { own } from '../../core/json';
import { _L, _T } from '../../i18n/text';
import type { Failure } from './types';

const REASONS: Record<Failure, string> = {
  kayip: _T('Şüpheli gözden kayboldu'),
  hasar: _T('Devriye aracı hizmet dışı — şüpheli kaçtı'),
  kaza: _T('Kaza yaptın — devriye hizmet dışı'),
  sure: _T('Şüpheli bölgeden çıktı'),
  yetis: _T('Şüpheliye yetişemedin'),
};

export const msnFailText = (why?: string): string => _L(own(REASONS, why) ?? REASONS.yetis);
