/** The six letters and digits by which a player is found, and by which he invites others. */

import { _L } from '../i18n/text';
import { WEB_PAGES } from '../shell/build';
import { shareOutside } from '../shell/share';
import { FRND } from './state';

export const FRIEND_CODE_LENGTH = 6;

/** A typed code in capitals, without what cannot be part of one. */
export const cleanFriendCode = (typed: string | null): string => (typed ?? '').toUpperCase().replace(/[^A-Z0-9]/g, '');

/** Shares the own code and a link that carries it. What the player must be told goes to `say`. */
export function frShare(say: (message: string) => unknown = (msg) => Object.assign(FRND, { msg, err: '' })): void {
  const { code } = FRND;
  if (!code) {
    FRND.err = _L('Kodun henüz hazır değil — biraz bekle.');
    return;
  }
  const link = `${WEB_PAGES}?ref=${encodeURIComponent(code)}`;
  shareOutside(`${_L("Torvessa'da bana arkadaş ekle! Kodum: ")}${code}\n${link}`, link, (copied) =>
    say(copied ? _L('Davet kopyalandı — arkadaşına yapıştır!') : _L('Kodun: ') + code),
  );
}
