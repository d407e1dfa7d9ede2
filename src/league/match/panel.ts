/** The end panel of a league race. */

import { MPR } from '../../drive/netRace';
import { _L } from '../../i18n/text';
import { MPN } from '../../multiplayer/state';
import { INK } from '../../shell/palette';
import { rewardText } from '../settlement/reward';
import type { LeagueEnd, LeagueOutcome } from '../state';
import { currentEnd, endSeconds, ligEndShown } from './end';
import { AT_LIMIT } from './leave';
import { drawOutcome, type Line } from './outcomePanel';

/**
 * Kinds without an entry, such as 'pending', get a grey panel from `drawLigEnd` and no waiting
 * line from `rewardOf`.
 */
const COLOURS: Partial<Record<LeagueOutcome, string>> = { win: INK.teal, loss: INK.red, draw: INK.gold };

/**
 * The last title takes in whatever is neither win, loss nor draw, including a 'pending' race while
 * `MPN.lost` is not set.
 */
function titleOf(kind: LeagueOutcome): string {
  if (kind === 'pending' && MPN.lost) return _L('Bağlantı kesildi');
  if (kind === 'win') return _L('ZAFER');
  if (kind === 'loss') return _L('KAYBETTİN');
  return kind === 'draw' ? _L('BERABERE') : _L('SONUÇ DOĞRULANAMADI');
}

/**
 * Negative points decide before the kind is looked at. A win with `puanli` and points of 5 reads
 * +5; a win without `puanli` reads 0, still in gold.
 */
function pointsOf({ kind, puanli, points }: LeagueEnd): Line {
  if (points < 0) return { text: _L('-2 puan'), colour: INK.red };
  const won = kind === 'win';
  const colour = won ? INK.gold : INK.grey;
  return { text: won && puanli && points > 0 ? _L('+5 puan') : _L('0 puan'), colour };
}

function noticeOf({ kind, puanli, reason }: LeagueEnd): Line {
  if (!puanli && reason === 'pair_limit') return { text: _L(AT_LIMIT), colour: INK.gold };
  return { text: kind === 'loss' ? _L('LOBİYE DÖNÜLECEK') : _L('MAÇ SONUCU BEKLENİYOR'), colour: INK.grey };
}

/**
 * Money already known is shown even before `payoutDone`. Without it, a win, loss or draw gets the
 * waiting line until `payoutDone`; undefined leaves the line out of the panel.
 */
function rewardOf({ kind, money, payoutDone }: LeagueEnd): Line | undefined {
  const colour = kind === 'win' ? INK.gold : INK.teal;
  if (money > 0) return { text: rewardText(money), colour };
  return payoutDone || !COLOURS[kind] ? undefined : { text: _L('ödül hesaplanıyor…'), colour };
}

/** Draws the panel of a decided race; false when there is none. */
export function drawLigEnd(): boolean {
  const end = currentEnd();
  if (!end || !ligEndShown()) return false;
  // A loss shows the opponent's time, so the penalty mark must be his as well, and the panel's
  // entrance is timed from `lossAt`. Other outcomes use the player's own values.
  const lost = end.kind === 'loss';
  drawOutcome({
    title: titleOf(end.kind),
    colour: COLOURS[end.kind] ?? INK.grey,
    time: lost ? end.otherTime : end.localTime,
    penalty: lost ? MPR.oppFoul : MPR.foul,
    stake: pointsOf(end),
    notice: noticeOf(end),
    reward: rewardOf(end),
    seconds: endSeconds(end),
    since: lost ? end.lossAt : end.winAt,
  });
  return true;
}
