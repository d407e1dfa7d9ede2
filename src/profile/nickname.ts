/** The player's name: its rules, its storage and its editor. */

import { wallNow } from '../core/clock';
import { isRecord } from '../core/json';
import { _L, _T } from '../i18n/text';
import { MPL } from '../multiplayer/state';
import { cloudHizli, presencePing } from '../online/hooks';
import { PRES } from '../online/state';
import { NICK_YASAK } from '../shell/build';
import { shell } from '../shell/state';
import { getS, putS } from '../shell/storage';
import { askText } from '../shell/widgets/textEntry';
import { foldName, nickKufur } from './profanity';
import { settingsNote } from './settings/note';
import { NICK } from './state';

export const NICK_RE = /^[A-Za-z0-9]{4,14}$/;
export const NICK_MSG = _T('4-14 karakter · yalnız harf ve rakam · boşluk ve işaret yok');

const SHORTEST = 4;
const LONGEST = 14;
/** The server may put a staff tag before a name. */
const LONGEST_TAGGED = 20;
const NICK_TR: Record<string, string> = {
  Ç: 'C',
  Ğ: 'G',
  İ: 'I',
  Ö: 'O',
  Ş: 'S',
  Ü: 'U',
  ç: 'c',
  ğ: 'g',
  ı: 'i',
  ö: 'o',
  ş: 's',
  ü: 'u',
};

const randomFrom = (least: number, most: number): number => least + Math.floor(Math.random() * (most - least + 1));

export function loadNick(): void {
  const stored = getS('zq_nick');
  NICK.n = isRecord(stored) && typeof stored.n === 'string' ? stored.n.slice(0, LONGEST_TAGGED) : '';
}

/** The player's nickname, or the word for a player. */
export function nickName(): string {
  return NICK.n || 'OYUNCU';
}

/** The name to show ("göster"). */
export const nickGos = (): string => NICK.n || _L('OYUNCU');

export const pilotNick = (): string => `PILOT${randomFrom(10_000, 99_999)}`;

/** Only plain letters and digits, and not too many. */
export const nickClean = (text: string): string =>
  text.replace(/[^A-Za-z0-9]/g, (sign) => NICK_TR[sign] ?? '').slice(0, LONGEST);

/** "Completes" a name that is too short with digits. */
export function nickTamamla(text: string): string {
  let name = text;
  while (name && name.length < SHORTEST) name += randomFrom(10, 99);
  return name.slice(0, LONGEST);
}

/** Whether a name holds a reserved ("forbidden") word. */
export function nickYasak(name: string): boolean {
  const plain = foldName(name).replace(/[^a-z0-9]/g, '');
  return NICK_YASAK.some((word) => plain.includes(word));
}

/** Why a name cannot be had; empty when it can. */
export function nickRefusal(name: string): string {
  if (nickYasak(name)) return _L('Bu isim kullanilamaz - korumali.');
  if (nickKufur(name)) return _L('Bu isim topluluk kurallarına aykırı — başka bir isim seç.');
  return NICK_RE.test(name) ? '' : _L(NICK_MSG);
}

export const nickValid = (name: string): boolean => nickRefusal(name) === '';

/** Takes a valid name, and shows it to the server, which may still refuse it. */
export function commitNick(name: string): void {
  Object.assign(PRES, { nickPending: true, nickTry: name, nickPrev: NICK.n, nickOtoN: 0, nickOtoBase: '', t: 0 });
  NICK.n = name;
  putS('zq_nick', { n: name, t: wallNow() });
  cloudHizli();
  presencePing();
}

export function nickEditAsk(): void {
  askText(_L('Yeni pilot adı (4-14 harf/rakam)'), LONGEST, (text) => {
    const name = nickTamamla(nickClean(text ?? ''));
    if (!name) return;
    MPL.err = nickRefusal(name);
    if (!MPL.err) commitNick(name);
    else if (shell.SCREEN === 'settings') settingsNote(MPL.err, 4);
  });
}
