/** The chase makes its own announcements, and keeps the message line from competing with them. */

import { _L, _T } from '../../i18n/text';
import { filterMsg } from '../../vehicle/message';
import { MSN } from './state';

/** Messages that begin like these would compete with the police chase's own announcements. */
export const MSN_MSG_BLOK = [
  _T('🚓 SENDELETTİN '),
  _T('✅ Müdahale izni verildi'),
  _T('TAKİP'),
  _T('İZİN BEKLENİYOR'),
  _T('⏳ PIT için '),
  _T('⚠ GÜVENSİZ'),
  _T('🔄 PIT! Şüpheli kayıyor…'),
  _T('🗜 SIKIŞTIRILDI!'),
  '🗜',
  _T('İşaretli alanda tam dur'),
  _T('HASAR'),
  _T('🚓 YAKALANDI!'),
];

export function msnMsgBlok(text: string): boolean {
  return MSN_MSG_BLOK.some((source) => {
    const prefix = _L(source);
    return prefix !== '' && text.startsWith(prefix);
  });
}

/** What is left of a message during the chase: all of it, only its spike hint, or nothing. */
function duringChase(text: string): string | null {
  if (!msnMsgBlok(text)) return text;
  const hint = _L('⛓ SPIKE KULLAN');
  return text.indexOf(hint) > 0 ? hint : null;
}

filterMsg.define((text) => (MSN.on ? duringChase(text) : text));
