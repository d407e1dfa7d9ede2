import { own } from '../core/json';
import { _L, _T } from '../i18n/text';
import { adFailMsg } from './hooks';

const REASONS: Record<string, string> = {
  noad: _T('Şu an gösterilecek reklam yok. Hakkın yanmadı — birkaç dakika sonra tekrar dene.'),
  skip: _T('Reklam tamamlanmadı — ödül için sonuna kadar izle.'),
};

adFailMsg.define(function adFailMsg(error?: string): string {
  return _L(own(REASONS, error) ?? _T('Reklam gösterilemedi — tekrar dene.'));
});
