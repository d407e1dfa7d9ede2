/** The end panel of a prize race. */

import { MPR } from '../../drive/netRace';
import { fmtMoney } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { MPN } from '../../multiplayer/state';
import { INK } from '../../shell/palette';
import { drawOutcome } from '../match/outcomePanel';
import { PRIZE_END, PRIZE_FEE, PRIZE_WIN, type PrizeOutcome } from '../state';
import { prizeEndActive, prizeEndSecs } from './end';

/**
 * A pending race has its own title only while the connection is lost. Otherwise it falls through,
 * like null, to the title for an unconfirmed result.
 */
function titleOf(kind: PrizeOutcome | null): string {
  if (kind === 'pending' && MPN.lost) return _L('Bağlantı kesildi');
  if (kind === 'win') return _L('ZAFER');
  if (kind === 'loss') return _L('KAYBETTİN');
  if (kind === 'draw') return _L('BERABERE');
  return kind === 'refund' ? _L('İptal.') : _L('SONUÇ DOĞRULANAMADI');
}

function colourOf(kind: PrizeOutcome | null): string {
  if (kind === 'win') return INK.teal;
  return kind === 'loss' ? INK.red : INK.gold;
}

/**
 * Signs the amount by outcome: a loss shows the fee of 2,500 as a minus, a draw or refund shows
 * the same fee as a plus, and pending or null get a dash because no amount is settled.
 */
function coinsOf(kind: PrizeOutcome | null): string {
  if (kind === 'win') return `+${fmtMoney(PRIZE_WIN)} 🪙`;
  if (kind === 'loss') return `−${fmtMoney(PRIZE_FEE)} 🪙`;
  return kind === 'draw' || kind === 'refund' ? `+${fmtMoney(PRIZE_FEE)} 🪙` : '— 🪙';
}

/** The winner's time once it is known, before that the time which has decided the race. */
function timeShown(): { time: number | null; penalty: boolean } {
  const { final, kind, winnerTime, winnerFoul, oppT, myTime } = PRIZE_END;
  if (final) return { time: winnerTime, penalty: winnerFoul };
  // Until the result is final, only a loss shows the opponent's time and penalty. Each other kind,
  // null included, shows the player's own.
  return kind === 'loss' ? { time: oppT, penalty: MPR.oppFoul } : { time: myTime, penalty: MPR.foul };
}

/** Draws the panel of a decided race; false when there is none. */
export function drawPrizeEnd(): boolean {
  if (!prizeEndActive()) return false;
  const { kind, at } = PRIZE_END;
  const colour = colourOf(kind);
  // The seconds come from the same countdown that prizeEndLeave waits to see at zero before it
  // returns to the lobby.
  drawOutcome({
    title: titleOf(kind),
    colour,
    ...timeShown(),
    stake: { text: coinsOf(kind), colour },
    notice: { text: kind === 'loss' ? _L('LOBİYE DÖNÜLECEK') : _L('MAÇ SONUCU BEKLENİYOR'), colour: INK.grey },
    seconds: prizeEndSecs(),
    since: at,
  });
  return true;
}
