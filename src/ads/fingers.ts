/** An ad that opens under a finger is clicked by accident. */

import { monoNow } from '../core/clock';
import { pageHidden } from './bridge';

/** The silence ("sessiz") before an ad, and the longest waits ("tavan") for it, ms. */
const AD_SESSIZ_MS = 400;
const AD_TAVAN_INT = 4000;
export const AD_TAVAN_REW = 8000;
const LOOK_EVERY = 40;

/** Fingers down, and when one last ("son") came or went. */
let AD_PTR = 0;
let AD_SON = Number.NEGATIVE_INFINITY;

export function watchFingers(): void {
  const count = (event: string, fingers: () => number): void => {
    const note = (): void => {
      AD_PTR = Math.max(0, fingers());
      AD_SON = monoNow();
    };
    document.addEventListener(event, note, true);
  };
  count('pointerdown', () => AD_PTR + 1);
  count('pointerup', () => AD_PTR - 1);
  count('pointercancel', () => AD_PTR - 1);
  count('visibilitychange', () => 0);
}

/** Waits ("bekle") until no finger ("parmak") is down, and runs `show`; or `giveUp` at the ceiling. */
export function adParmakBekle(show: () => void, giveUp: () => void, ceiling = AD_TAVAN_INT): void {
  const began = monoNow();
  const look = (): void => {
    if (AD_PTR === 0 && !pageHidden() && monoNow() - AD_SON >= AD_SESSIZ_MS) show();
    else if (monoNow() - began >= ceiling) giveUp();
    else setTimeout(look, LOOK_EVERY);
  };
  look();
}
