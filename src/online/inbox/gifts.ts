/** Gifts of coins. A direct one is added here; one that is claimed comes as a credit with the next save. */

import { cloudPush } from '../../account/hooks';
import { type InboxNotice, NOTE } from '../../account/inbox';
import { askServer, authHdr, hasAccount } from '../../account/server';
import { CLOUD } from '../../account/state';
import { markUnsaved } from '../../account/unsaved';
import { upgradeBlip } from '../../audio/sfx/chimes';
import { fieldsOf, parseJson, textOf, wholeFrom } from '../../core/json';
import { saveShop } from '../../garage/saves';
import { earnCoins } from '../../garage/wallet';
import { fmtMoney } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import type { DirectGift } from '../../rules/wire/presence';
import { INK } from '../../shell/palette';
import { shell } from '../../shell/state';
import { lsGet, lsSet, storeTogether } from '../../shell/storage';
import { showToast } from '../../shell/toast';
import { gemsFetch } from '../../shop/gems';
import { showMsg } from '../../vehicle/message';
import { gencEylem } from '../youngPage';
import { hasRunOut, idsIn, noteSave } from './store';

const CLAIM_WAIT_MS = 15_000;
const GIFTS_REMEMBERED = 30;
const LONGEST_NOTE = 30;

/** The claims in flight, by account and gift. */
const NOTE_GIFT_BUSY = new Set<string>();

function pay(amount: number, note: string): void {
  earnCoins(amount);
  saveShop();
  // The server will not give it again, so even a page that is closed at once must send its save.
  gencEylem();
  const remark = note && `  (${[...note].slice(0, LONGEST_NOTE).join('')})`;
  const text = _L('🎁 HEDİYE GELDİ: +🪙') + fmtMoney(amount) + remark;
  showMsg(text, INK.gold, 5);
  showToast(text, INK.gold);
  upgradeBlip();
}

/** Adds a direct gift, once. While the balance cannot be stored it is left to the server, which sends it again. */
export function giftApply(gift: unknown): void {
  const fields = fieldsOf<DirectGift>(gift);
  const [id, amount] = [wholeFrom(fields.id), wholeFrom(fields.amount)];
  if (id <= 0 || amount <= 0 || shell.SAVE_KILIT || CLOUD.kilit) return;
  const paid = idsIn(parseJson(lsGet('zq_giftseen')));
  if (!paid.includes(id)) {
    storeTogether(() => {
      lsSet('zq_giftseen', JSON.stringify([...paid, id].slice(-GIFTS_REMEMBERED)));
      pay(amount, textOf(fields.note));
    });
  }
  void askServer('/giftack', { json: { id } });
}

/** Whether the server now counts a gift as claimed, be it from before or by another device. */
export async function giftClaimSafe(id: number): Promise<boolean> {
  if (id <= 0 || !hasAccount()) return false;
  const askedAs = authHdr().Authorization;
  const { status, body } = await askServer('/giftclaim', { json: { id }, ms: CLAIM_WAIT_MS });
  if (askedAs !== authHdr().Authorization || body?.id !== id) return false;
  return status === 200 ? Boolean(body.ok) : status === 409 && body.error === 'taken';
}

/** Fetches what a claimed gift has brought. */
export function collectClaimed(): void {
  markUnsaved();
  cloudPush();
  gemsFetch(true);
}

const claimKey = (m: InboxNotice): string => `${CLOUD.uid}:${m.gift_id}`;

/** A gift's button. */
export function noteGiftState(m: InboxNotice): { disabled: boolean; text: string } {
  if (m.gift_taken) return { disabled: true, text: _L('ALINDI') };
  if (NOTE_GIFT_BUSY.has(claimKey(m))) return { disabled: true, text: '…' };
  return hasRunOut(m) ? { disabled: true, text: _L('SÜRESİ GEÇTİ') } : { disabled: false, text: _L('AL') };
}

export async function noteGiftClaim(m: InboxNotice): Promise<void> {
  const { uid } = CLOUD;
  const isOwnInbox = () => !CLOUD.kilit && hasAccount() && CLOUD.uid === uid && NOTE.uid === uid;
  if (!m.gift_id || noteGiftState(m).disabled || !isOwnInbox()) return;
  const key = claimKey(m);
  NOTE_GIFT_BUSY.add(key);
  NOTE.giftError = '';
  const claimed = await giftClaimSafe(m.gift_id);
  NOTE_GIFT_BUSY.delete(key);
  if (!isOwnInbox()) return;
  if (!claimed) {
    NOTE.giftError = _L('Ödül alınamadı — tekrar dene.');
    return;
  }
  for (const each of [m, ...NOTE.list]) if (each.gift_id === m.gift_id) each.gift_taken = 1;
  noteSave();
  collectClaimed();
}
