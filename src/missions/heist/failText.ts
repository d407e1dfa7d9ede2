/*
 * Turns a failure's code into its sentence in the player's language; a code without an entry goes
 * through `_L` as it is.
 */
import { own } from '../../core/json';
import { _L, _T } from '../../i18n/text';
import type { Failure } from './types';

const REASONS: Record<Failure, string> = {
  yakalandi: _T('Polis konteyneri geçti — yakalandınız'),
  iska: _T('5 ıska — tır kaçtı'),
  sure: _T('Süre doldu'),
  hasar: _T('Ekip aracı hizmet dışı'),
};

/** Why the heist has failed. */
export const msn3FailText = (why = ''): string => _L(own(REASONS, why) ?? why);
