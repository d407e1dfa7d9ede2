/** Opens a room of one's own, once the car is saved. */

import { hasAccount } from '../../account/server';
import { CLOUD } from '../../account/state';
import { monoNow } from '../../core/clock';
import { MPL } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { _T } from '../../i18n/text';
import { onScreen } from '../../shell/navigation';
import { leaveQueue } from '../matches';
import { multiplayer, type SaveWait } from '../state';
import { sayFailure } from '../versionFloor';
import { mplRoomDefName } from './roomName';
import { GIVE_UP_MS, isPresent, newSaveWait, poll, savedSince, sayConnecting } from './saveWait';

/**
 * Waits are compared by identity, so a callback that belongs to a replaced or ended wait finds
 * itself out of date.
 */
const isCurrent = (wait: SaveWait): boolean => multiplayer.MP_CREATE_REQ === wait;

/** Whether the player still waits, with the same car. */
const stillWanted = (wait: SaveWait): boolean =>
  isCurrent(wait) && onScreen('mplobby') && MPL.showCreate && isPresent(wait) && !CLOUD.kilit;

function end(): void {
  multiplayer.MP_CREATE_REQ = null;
  MPL.busy = false;
}

/**
 * A late call for a wait that is already over must change nothing, since a newer one may own
 * `busy` by now.
 */
function fail(wait: SaveWait): void {
  if (!isCurrent(wait)) return;
  end();
  MPL.invAfter = false;
  if (onScreen('mplobby')) MPL.err = sayFailure(_T('Oda kurulamadı — tekrar dene.'));
}

/** Creates a room for the selected car, with the name and password of the form. */
export function mpCreateSelectedCar(): void {
  if (MPL.busy || !hasAccount()) return;
  const { crPw: password, invAfter: invite } = MPL;
  const name = MPL.crName || mplRoomDefName();
  const wait = newSaveWait();
  multiplayer.MP_CREATE_REQ = wait;
  MPL.busy = true;
  sayConnecting();

  const enter = (code: string | null): void => {
    // A code that comes after the time limit, or after the player has changed car or screen, is
    // dropped here.
    if (!code || !stillWanted(wait)) {
      fail(wait);
      return;
    }
    end();
    leaveQueue();
    Object.assign(MPL, { err: '', showCreate: false, invAfter: invite });
    MP.join(code, password, name, wait.zqr, true);
  };
  // The poll goes on while this returns true. Each round checks the wait again before looking for
  // the save.
  poll(() => {
    if (!stillWanted(wait) || monoNow() > wait.until) {
      fail(wait);
      return false;
    }
    if (!savedSince(wait)) return true;
    // `wait.until` limits only the wait for the save; asking for the code gets a limit of its own,
    // counted from here.
    const tooLate = setTimeout(fail, GIVE_UP_MS, wait);
    MP.create((code) => {
      clearTimeout(tooLate);
      enter(code);
    });
    return false;
  });
}
