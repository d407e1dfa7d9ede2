/** The offer to remove ads, and the wait for the return from one. */

import { AD_RET } from '../account/ads';
import { adRetCancel } from '../career/result/adReturn';
import { navReset } from '../shell/navigation';
import { always, type Screen, type Window } from '../shell/screen';
import { drawNoAds, noadsTap } from './hooks';

export const noAdsScreen: Screen = { draw: drawNoAds, tap: noadsTap, keys: { escape: () => navReset('menu') } };

/** The frame draws it over everything, also over a race. The back button ends the wait, and goes on. */
export const adWaitWindow: Window = {
  open: () => AD_RET.on,
  tap: always,
  key: always,
  back() {
    adRetCancel();
    return false;
  },
  covers: always,
  barrier: true,
};
