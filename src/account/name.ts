/** The player's name: its storage, and why one is refused. */

import { wallNow } from '../core/clock';
import { isRecord } from '../core/json';
import { _L, _T } from '../i18n/text';
import { nameFault } from '../rules/names';
import { NICK_YASAK } from '../shell/build';
import { getS, putS } from '../shell/storage';
import { cloudHizli, presencePing } from './hooks';
import { NICK, PRES } from './state';

/** What a name must look like. */
export const NICK_MSG = _T('4-14 karakter · yalnız harf ve rakam · boşluk ve işaret yok');

const REFUSALS = {
  reserved: _T('Bu isim kullanilamaz - korumali.'),
  offensive: _T('Bu isim topluluk kurallarına aykırı — başka bir isim seç.'),
  form: NICK_MSG,
};

/** The server may put a staff tag before a name. */
const LONGEST_TAGGED = 20;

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

/** Why a name cannot be had; empty when it can. */
export function nickRefusal(name: string): string {
  const fault = nameFault(name, NICK_YASAK);
  return fault ? _L(REFUSALS[fault]) : '';
}

export const nickValid = (name: string): boolean => nickRefusal(name) === '';

export function storeNick(name: string): void {
  NICK.n = name.slice(0, LONGEST_TAGGED);
  putS('zq_nick', { n: NICK.n, t: wallNow() });
}

/** Takes a name on trial, until the server has given its verdict. */
export function proposeNick(name: string): void {
  Object.assign(PRES, { nickPending: true, nickTry: name, nickPrev: NICK.n, nickOtoN: 0, nickOtoBase: '' });
  storeNick(name);
}

/** Takes a valid name, and shows it to the server at once. */
export function commitNick(name: string): void {
  proposeNick(name);
  PRES.t = -Infinity;
  cloudHizli();
  presencePing();
}
