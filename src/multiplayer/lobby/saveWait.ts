/** The server judges a racer by his saved garage, so nobody enters a room before the present car has been saved. */

import { cloudPush } from '../../account/hooks';
import { hasAccount } from '../../account/server';
import { CLOUD } from '../../account/state';
import { markUnsaved } from '../../account/unsaved';
import { monoNow } from '../../core/clock';
import { MPL } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { _L, _T } from '../../i18n/text';
import { onScreen } from '../../shell/navigation';
import { shell } from '../../shell/state';
import { myZQR } from '../../vehicle/rating';
import { vehicle } from '../../vehicle/state';
import { entryLost } from '../matches';
import { mpRetDuyur } from '../refusal';
import { multiplayer, type SaveWait } from '../state';
import { sayFailure } from '../versionFloor';

const STEP_MS = 100;
export const GIVE_UP_MS = 8000;

type Entry = Parameters<typeof MP.join>;
type Entrant = Pick<SaveWait, 'uid' | 'token' | 'car' | 'zqr'>;

const present = (): Entrant => ({ uid: CLOUD.uid, token: CLOUD.token, car: vehicle.CAR, zqr: myZQR() });

const sameAccount = (a: Entrant, b: Entrant): boolean => a.uid === b.uid && a.token === b.token;

/** Whether account, car and rating are still the present ones. */
export function isPresent(entrant: Entrant): boolean {
  const now = present();
  return sameAccount(entrant, now) && entrant.car === now.car && entrant.zqr === now.zqr;
}

/** Whether the server knows the car as it is now. */
export function isCarKnown(): boolean {
  const { saveProof: proof, kilit } = CLOUD;
  return proof !== null && proof.rev > 0 && !kilit && isPresent(proof);
}

/** The same, and nothing newer is on its way. */
export const mpJoinCarSaved = (): boolean => isCarKnown() && !CLOUD.busy && !CLOUD.dirty;

export const newSaveWait = (): SaveWait => ({
  ...present(),
  minSeq: CLOUD.saveSeq + 1,
  until: monoNow() + GIVE_UP_MS,
});

/** Pushes the save as often as it takes, and tells whether the server has confirmed the last word. */
export function savedSince({ minSeq }: SaveWait): boolean {
  const confirmed = (CLOUD.saveProof?.seq ?? 0) >= minSeq;
  if (confirmed && mpJoinCarSaved()) return true;
  // A confirmation may bring coins, which are then to be saved in their turn.
  if (!CLOUD.busy && (CLOUD.saveSeq < minSeq || (confirmed && CLOUD.dirty))) {
    markUnsaved();
    cloudPush();
  }
  return false;
}

/** Asks `step` every 100 ms, from now on, until it answers false. */
export function poll(step: () => boolean): void {
  if (step()) setTimeout(poll, STEP_MS, step);
}

const connecting = (): string => _L('Bağlanıyor…');

export function sayConnecting(): void {
  MPL.err = connecting();
}

function stopSaying(): void {
  if (MPL.err === connecting()) MPL.err = '';
}

/** Enters the room that was entered last, with the present car. */
export function reenterRoom(): void {
  MP.join(MPL.lastCode, MPL.lastPw, MPL.roomName, null, true);
}

/** `join` of `MP` hands its arguments over while the car is not saved, and is called again once it is. */
export function mpJoinSaveWait(...entry: Entry): void {
  const [code] = entry;
  const key = JSON.stringify(entry);
  const earlier = multiplayer.MP_JOIN_REQ;
  if (earlier && earlier.key === key && earlier.screen === shell.SCREEN && isPresent(earlier)) return;
  MP.leave(MP.code === code);
  MPL.joinRejected = false;
  sayConnecting();

  const wait = { ...newSaveWait(), screen: shell.SCREEN, key };
  multiplayer.MP_JOIN_REQ = wait;
  const end = () => (multiplayer.MP_JOIN_REQ = null);
  poll(() => {
    if (multiplayer.MP_JOIN_REQ !== wait) return false;
    if (!isPresent(wait) || !onScreen(wait.screen)) {
      end();
      stopSaying();
      entryLost();
      // Whoever leafs through his cars in a room stays in it.
      if (onScreen('mproom') && code === MPL.lastCode && sameAccount(wait, present())) reenterRoom();
      return false;
    }
    if (!hasAccount() || CLOUD.kilit || monoNow() > wait.until) {
      end();
      mpRetDuyur(sayFailure(_T('Sunucuya bağlanılamadı — interneti kontrol et.')));
      return false;
    }
    if (!savedSince(wait)) return true;
    end();
    MP.join(...entry);
    return false;
  });
}
