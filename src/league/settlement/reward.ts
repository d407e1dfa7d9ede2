/** Announces what a league race has brought. The coins themselves come with the next save. */

import { wallNow } from '../../core/clock';
import { finite } from '../../core/json';
import { fmtMoney } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import type { Pay } from '../../multiplayer/race/pay';
import { onScreen } from '../../shell/navigation';
import { INK } from '../../shell/palette';
import { showMsg } from '../../vehicle/message';
import { currentEnd } from '../match/end';
import { ligEndJobKey } from './request';

const TOAST_MS = 4500;

/** The notice ("ödül": reward) on the screens outside the race; `until` is wall time. */
export const LIG_ODUL_TOAST = { txt: '', col: '', until: 0 };

export const rewardText = (amount: number): string =>
  `${_L('Maç ödülü +🪙')}${fmtMoney(amount)} · ${_L('hesabına eklenecek')}`;

/** Tells of the pay of the race with this key: on its end panel, or wherever the player is by now. */
export function ligEndMoney(key: string, pay: Pay): void {
  const amount = pay.already ? 0 : Math.max(0, finite(pay.amount) + finite(pay.bonus));
  const end = currentEnd();
  if (end && ligEndJobKey(end) === key) {
    end.money = amount;
    return;
  }
  if (amount === 0) return;
  const text = rewardText(amount);
  const colour = pay.won ? INK.gold : INK.teal;
  if (onScreen('game')) showMsg(text, colour, 3);
  else Object.assign(LIG_ODUL_TOAST, { txt: text, col: colour, until: wallNow() + TOAST_MS });
}
