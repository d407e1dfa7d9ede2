import { _L, _T } from '../../i18n/text';

const REASONS: Record<string, string | undefined> = {
  kayip: _T('Şüpheli gözden kayboldu'),
  hasar: _T('Devriye aracı hizmet dışı — şüpheli kaçtı'),
  kaza: _T('Kaza yaptın — devriye hizmet dışı'),
  sure: _T('Şüpheli bölgeden çıktı'),
};

export const msnFailText = (why = ''): string => _L(REASONS[why] ?? _T('Şüpheliye yetişemedin'));
