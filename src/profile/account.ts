/** The account's screen, the window that deletes it, and the consent that comes before it. */

import { always, type Screen, taking, type Window } from '../shell/screen';
import { accountTap, accSilKapat, drawAccount, onayGeri } from './hooks';
import { ACC, ONAY } from './state';

export const accountScreen: Screen = { draw: drawAccount, tap: accountTap };

/** The account's screen draws it, and takes its taps. */
export const deletionWindow: Window = { over: ['account'], open: () => ACC.silAcik, back: taking(accSilKapat) };

/** An element of the page. If it cannot be set up, it locks the game instead. */
export const consentWindow: Window = {
  open: () => ONAY.ac || ONAY.kilit,
  tap: () => ONAY.kilit,
  back: () => ONAY.ac && onayGeri(),
  covers: always,
  barrier: true,
  compulsory: true,
};
