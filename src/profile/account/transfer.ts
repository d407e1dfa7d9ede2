/** Transfer codes, which take an account to another device. */

import { askServer, hasAccount } from '../../account/server';
import { account, CLOUD } from '../../account/state';
import { wallNow } from '../../core/clock';
import { textOf, type Unchecked } from '../../core/json';
import { _L } from '../../i18n/text';
import { mergeOwnSave } from '../../online/cloud/conflict';
import { applyLinkedSave } from '../../online/cloud/restore';
import { askForNewAccount } from '../../online/signin/lostAccount';
import type { Refused } from '../../rules/wire/common';
import { askText } from '../../shell/widgets/textEntry';
import { ACC } from '../state';

const CODE_LASTS_MS = 600_000;
const CODE_LENGTH = 8;

/** Counts the visits of the account screen: the answer to a code is for the visit in which it was entered. */
let visit = 0;

/** A late answer must not restart the game in the middle of something else. */
export function abandonTransfer(): void {
  ACC.take = '';
  visit++;
}

export async function fetchCode(): Promise<void> {
  if (!CLOUD.uid) ACC.err = _L('Sunucuya bağlanılamadı — interneti kontrol et.');
  if (!CLOUD.uid || ACC.busy) return;
  Object.assign(ACC, { busy: true, err: '', msg: '' });
  const { body } = await askServer('/linkcode', { method: 'POST' });
  const code = textOf(body?.code);
  ACC.busy = false;
  if (account.lost) askForNewAccount();
  else if (code) Object.assign(ACC, { code, exp: wallNow() + CODE_LASTS_MS });
  else ACC.err = body ? _L('Kod alınamadı — tekrar dene.') : _L('Kod alınamadı — internet?');
}

function failureText(reply: Unchecked<Refused> | null): string {
  if (!reply) return _L('Hesap taşınamadı. İnterneti kontrol et.');
  return reply.error === 'expired' ? _L('Kod geçersiz/süresi dolmuş.') : _L('Hesap taşınamadı. Kodu kontrol et.');
}

async function redeem(code: string): Promise<void> {
  const askedIn = visit;
  Object.assign(ACC, { err: '', msg: _L('Hesap getiriliyor…') });
  const { body } = await askServer('/link', { json: { code }, anonymous: true });
  if (askedIn !== visit || ACC.delBusy) return;
  // What this device has not saved yet must outlive a code of the account that it has already.
  if (body?.token && body.uid === CLOUD.uid) {
    ACC.msg = '';
    mergeOwnSave(body);
  } else if (body?.uid && body.token) {
    account.RST_SEBEP = 'kod';
    if (!applyLinkedSave(body)) ACC.msg = '';
  } else Object.assign(ACC, { msg: '', err: failureText(body) });
}

/** The account of the code replaces this device's own, which nothing brings back. */
export function confirmTransfer(): void {
  const code = ACC.take;
  ACC.take = '';
  void redeem(code);
}

function takeCode(text: string | null): void {
  const code = (text ?? '').trim().toLowerCase();
  if (!code) return;
  if (!/^[a-z0-9]{8}$/.test(code)) ACC.err = _L('Kod 8 harf/rakam olmalı.');
  else if (hasAccount()) Object.assign(ACC, { err: '', take: code });
  else void redeem(code);
}

export function askCode(): void {
  askText(_L('8 haneli kayıt kodu'), CODE_LENGTH, takeCode, { blankless: true });
}
