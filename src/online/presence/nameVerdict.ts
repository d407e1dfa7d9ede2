/** What follows when the server has accepted or refused a name. */

import { cloudHizli, presencePing } from '../../account/hooks';
import { nickValid, storeNick } from '../../account/name';
import { settingsNote } from '../../account/settingsNote';
import { NICK, PRES } from '../../account/state';
import { MPL } from '../../drive/netRace';
import { _L } from '../../i18n/text';
import { nickEkli, pilotNick } from '../../rules/names';
import { onScreen } from '../../shell/navigation';
import { lsRemove } from '../../shell/storage';
import { showMsg } from '../../vehicle/message';
import { askNameAgain } from '../hooks';

const MOST_ALTERNATIVES = 5;
/** Two random digits can spell something forbidden. */
const DRAWS = 12;
const NOTE_SECONDS = 5;

const awaitsVerdict = (name: string): boolean => PRES.nickPending && PRES.nickTry === name;

function endTrial(): void {
  Object.assign(PRES, { nickPending: false, nickTry: '', nickPrev: '' });
}

/** Takes a name that the server does not have yet. Until it does, others see a player without one. */
function tryAtOnce(name: string): void {
  PRES.t = -Infinity;
  storeNick(name);
  cloudHizli();
  presencePing();
}

/** The server's name wins, but not over one that the player has chosen while the question was under way. */
function takeServerName(name: string, take = storeNick): void {
  if (name && name !== NICK.n && !PRES.nickPending) take(name);
}

export function nickAccepted(sentNick: string, serverNick: string): void {
  if (awaitsVerdict(sentNick)) {
    endTrial();
    MPL.err = '';
    if (PRES.nickOtoN > 0 && onScreen('settings')) {
      settingsNote(_L('Bu ad dolu — {N} olarak kaydedildi.').replace('{N}', sentNick), NOTE_SECONDS);
    }
  }
  takeServerName(serverNick);
}

/** Silently tries the same name with two digits; false when that has been done often enough. */
function tryAlternative(taken: string): boolean {
  if (PRES.nickOtoN >= MOST_ALTERNATIVES) return false;
  const base = PRES.nickOtoBase || taken;
  const name = Array.from({ length: DRAWS }, () => nickEkli(base)).find((each) => each !== taken && nickValid(each));
  if (!name) return false;
  Object.assign(PRES, { nickOtoN: PRES.nickOtoN + 1, nickOtoBase: base, nickTry: name });
  tryAtOnce(name);
  return true;
}

/** Back to the name before; without one, the player is asked again. */
function giveUp(proposal: string, refusal: string): void {
  const previous = PRES.nickPrev;
  endTrial();
  if (previous) {
    storeNick(previous);
    MPL.err = refusal;
    if (onScreen('settings')) settingsNote(refusal, NOTE_SECONDS);
    return;
  }
  NICK.n = '';
  lsRemove('zq_nick2');
  lsRemove('zq_nick');
  askNameAgain(proposal, refusal);
}

/** The server has refused a name: as taken, or with `why` "bad" as offensive. */
export function nickTaken(sentNick: string, serverNick: string, why: unknown): void {
  const offensive = why === 'bad';
  if (awaitsVerdict(sentNick) && !offensive && tryAlternative(sentNick)) return;
  const refusal = offensive
    ? _L('Bu isim topluluk kurallarına aykırı — başka bir isim seç.')
    : _L('Bu nick kullanımda.');
  if (awaitsVerdict(sentNick)) giveUp(offensive ? pilotNick() : sentNick, refusal);
  else takeServerName(serverNick, tryAtOnce);
  showMsg(refusal, '#ff6b57', 3);
}
