/*
 * Turns the reason for a failed ad into a translated message, with a general text for an unknown
 * or absent reason.
 */
import { own } from '../core/json';
import { _L, _T } from '../i18n/text';

const REASONS: Record<string, string> = {
  noad: _T('Şu an gösterilecek reklam yok. Hakkın yanmadı — birkaç dakika sonra tekrar dene.'),
  skip: _T('Reklam tamamlanmadı — ödül için sonuna kadar izle.'),
};

/** The message for a rewarded ad that failed. */
export function adFailMsg(error?: string): string {
  return _L(own(REASONS, error) ?? _T('Reklam gösterilemedi — tekrar dene.'));
}
