/** An opponent has been found: the player has ten seconds to accept him. */

import { askServer, hasAccount } from '../../account/server';
import { CLOUD } from '../../account/state';
import { hazirCan } from '../../audio/sfx/chimes';
import { vib } from '../../audio/sfx/haptics';
import { monoNow } from '../../core/clock';
import { guard } from '../../core/guard';
import { fieldsOf, listOf, textOf, type Unchecked } from '../../core/json';
import { MP } from '../../drive/racers';
import { _L } from '../../i18n/text';
import type { DeclineBody, FoundMatch } from '../../rules/wire/leagues';
import { goToWeek, sayInLeague } from '../match/leave';
import { GAME_TOO_OLD, mlLigBegin } from '../match/loading';
import { LIG_ONAY, LIG3Q } from '../state';
import { lig3SearchDone } from './search';

export const LIG_ONAY_MS = 10_000;
const NOTICE_MS = 12_000;
const FOUND_PULSE = [140, 80, 140, 80, 260];

function ligOnayAc(match: Unchecked<FoundMatch>): void {
  Object.assign(LIG_ONAY, { on: true, d: match, t0: monoNow(), kabulEtti: false });
}

/** The queue has found a match. */
export function matchFound(match: Unchecked<FoundMatch>): void {
  lig3SearchDone();
  if (match.lb5 !== 1) {
    sayInLeague(_L(GAME_TOO_OLD), NOTICE_MS);
    return;
  }
  guard(hazirCan);
  vib(FOUND_PULSE);
  ligOnayAc(match);
}

/** Whom the player has been matched with; empty when the queue has not said. */
export function opponentName(): string {
  const other = listOf(LIG_ONAY.d.players)
    .map(fieldsOf<FoundMatch['players'][number]>)
    .find(({ uid }) => uid !== CLOUD.uid);
  return textOf(other?.name);
}

/** Seconds left ("kalan") to accept. */
export const ligOnayKalan = (): number => Math.max(0, Math.ceil((LIG_ONAY_MS - (monoNow() - LIG_ONAY.t0)) / 1000));

function ligOnayKapat(): void {
  LIG_ONAY.on = false;
}

/** Accepts the match ("katıl": join). */
export function ligOnayKatil(): void {
  const { d: match } = LIG_ONAY;
  ligOnayKapat();
  LIG_ONAY.kabulEtti = true;
  guard(mlLigBegin, match);
  guard(() => MP.join(textOf(match.code), '', '', null, true));
}

/** Declines the match ("ret"), which ends the search. `unanswered`: the time has run out. */
export function ligOnayRed(unanswered: boolean): void {
  if (!LIG_ONAY.on) return;
  const code = textOf(LIG_ONAY.d.code);
  ligOnayKapat();
  LIG_ONAY.kabulEtti = false;
  const json: DeclineBody = { code, oto: unanswered ? 1 : 0 };
  if (hasAccount() && code) void askServer('/mp/ligdecline', { json });
  MP.cancelMatch();
  MP.matched = false;
  LIG3Q.stopping = 0;
  lig3SearchDone();
  goToWeek();
  sayInLeague(_L('Katılmadın — arama durduruldu.'), NOTICE_MS);
}

/** Declines for a player who has let the time run out. */
export function ligOnayTick(): void {
  if (LIG_ONAY.on && ligOnayKalan() === 0) ligOnayRed(true);
}
