import { own } from '../../core/json';
import { _L, _T } from '../../i18n/text';
import type { Failure } from './types';

const REASONS: Record<Failure, string> = {
  hasar: _T('Araç çok hasar aldı'),
  kistirildi: _T('Polis seni kıstırdı'),
  engel: _T('Uçak engele çarptı'),
  sert: _T('Sert iniş — uçak düştü'),
  govde: _T('Gövde üstüne iniş — takım kapalıydı'),
  stall: _T('Uçak hız kaybetti'),
  sure: _T('Süre doldu'),
};

export const kuFailText = (why = ''): string => _L(own(REASONS, why) ?? _T('Görev başarısız'));
