import { _L, _T } from '../../i18n/text';

const REASONS: Record<string, string | undefined> = {
  yakalandi: _T('Polis konteyneri geçti — yakalandınız'),
  iska: _T('5 ıska — tır kaçtı'),
  sure: _T('Süre doldu'),
  hasar: _T('Ekip aracı hizmet dışı'),
};

/** Why the heist has failed. */
export const msn3FailText = (why = ''): string => _L(REASONS[why] ?? why);
