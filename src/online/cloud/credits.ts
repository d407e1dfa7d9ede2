/** The coins that come with the reply to a push: the only way in which the server's coins reach the balance. */

import { upgradeBlip } from '../../audio/sfx/chimes';
import { fieldsOf, listOf, numberFrom, own, type Unchecked } from '../../core/json';
import { saveShop } from '../../garage/saves';
import { receiveCoins } from '../../garage/wallet';
import { fmtMoney } from '../../i18n/figures';
import { _L, _T } from '../../i18n/text';
import type { SaveReply } from '../../rules/wire/saves';
import { INK } from '../../shell/palette';
import { showToast } from '../../shell/toast';
import { showMsg } from '../../vehicle/message';
import { giftPush } from '../rewards/giftBox';

type Reply = Unchecked<SaveReply>;
type Credit = SaveReply['credits'][number];

/** By a credit's kind; any other is paid without a word. */
const MESSAGES: Record<string, [text: string, colour: string, seconds: number]> = {
  car_sell: [_T('💸 Araç satışı hesabına yüklendi: +🪙'), INK.gold, 3.2],
  lig: [_T('🏆 HAFTALIK LİG ÖDÜLÜ hesabına yüklendi: +🪙'), INK.gold, 3.2],
  sp_retro: [_T('🎁 GEÇMİŞ SP ÖDÜL FARKI hesabına yüklendi: +🪙'), INK.gold, 5],
  prize_fee: [_T('🏙 Sokak Yarışı katılım bedeli ayrıldı: −🪙'), INK.blue, 2.6],
  prize_refund: [_T('🏙 Sokak Yarışı katılım bedelin iade edildi: +🪙'), INK.teal, 3],
  gift: [_T('🎁 HEDİYE GELDİ: +🪙'), INK.gold, 5],
};
const BONUS_SECONDS = 3.6;

/**
 * Each amount is rounded before it is added, so the sum paid matches the figures announced: 10.4
 * and 10.4 pay 20, not 21.
 */
const coins = (amount: unknown): number => Math.round(numberFrom(amount));
const creditsOf = (reply: Reply) => listOf(reply.credits).map(fieldsOf<Credit>);
/**
 * Amounts keep their sign, so a fee lowers the sum: 300 and -50 pay 250.
 */
const creditTotal = (reply: Reply): number => creditsOf(reply).reduce((sum, { a }) => sum + coins(a), 0);
const bonusTotal = (reply: Reply): number => coins(reply.welcome) + coins(reply.refEarned);

/** All that a reply says it has collected; nothing when it does not list its credits. */
export const collectedBy = (reply: Reply): number | undefined =>
  Array.isArray(reply.credits) ? creditTotal(reply) + bonusTotal(reply) : undefined;

function announce({ k, a }: Unchecked<Credit>): void {
  // Looks among the table's own keys only. A kind without an entry ends here silently; payCredits
  // has already paid it.
  const message = own(MESSAGES, k);
  if (!message) return;
  const [source, colour, seconds] = message;
  // The sign is part of the message text, so a fee of -50 is shown as 50 after the minus.
  const text = _L(source) + fmtMoney(Math.abs(coins(a)));
  showMsg(text, colour, seconds);
  if (k === 'gift') showToast(text, colour);
}

export function payCredits(reply: Reply): void {
  const total = creditTotal(reply);
  // Only 0 stops here. A negative total, from a fee, goes on and is taken from the balance in the
  // same way.
  if (total === 0) return;
  receiveCoins(total);
  saveShop();
  upgradeBlip();
  creditsOf(reply).forEach(announce);
}

/**
 * Expects a bonus above 0. Both rewards share one message, since a second would follow at once; a
 * welcome alone comes next. Without one, the list of invited friends goes to the gift box, and
 * only when that is empty does a message name the sum earned.
 */
function announceBonus(reply: Reply): void {
  const [welcome, earned] = [coins(reply.welcome), coins(reply.refEarned)];
  const say = (text: string, colour: string) => showMsg(text, colour, BONUS_SECONDS);
  if (welcome > 0 && earned > 0) {
    say(_L('🎁 Hoş geldin +🪙') + fmtMoney(welcome) + _L(' · davet ödülü +🪙') + fmtMoney(earned), INK.green);
  } else if (welcome > 0) say(`${_L('🎁 Davetle geldin — hoş geldin bonusu +🪙')}${fmtMoney(welcome)}!`, INK.green);
  else if (listOf(reply.refLog).length > 0) giftPush(listOf(reply.refLog));
  else say(`${_L('🎉 Davet ettiğin arkadaş oyuna ısındı — +🪙')}${fmtMoney(earned)}!`, INK.gold);
}

/** The rewards for having been invited, and for inviting. */
export function payBonus(reply: Reply): void {
  const bonus = bonusTotal(reply);
  // Unlike the credits, a bonus can never take coins away: a total below 0 is ignored.
  if (bonus <= 0) return;
  receiveCoins(bonus);
  saveShop();
  announceBonus(reply);
}
