/** Where the buttons of the two result cards stand, and the amount that a won card shows. */

import type { Rect } from '../../core/geometry';
import { curLevel, LS } from '../../drive/level';
import { R } from '../../shell/canvas';
import { shell } from '../../shell/state';
import { SP_AD_MUL } from './adReward';

const CARD_H = 214;

/** A lost level's buttons: try again, back to the list, use a pass. */
export const LVB_R1 = R(() => ({ x: shell.DW / 2 - 185, y: 290, w: 160, h: 56 }));
/** The fail card's button to the level list. */
export const LVB_R2 = R(() => ({ x: shell.DW / 2 + 25, y: 290, w: 160, h: 56 }));
/** The fail card's button that passes the level over. */
export const LVB_R3 = R(() => ({ x: shell.DW / 2 - 80, y: 356, w: 160, h: 46 }));

const DONE_CARD = R(() => {
  const w = Math.min(560, shell.DW - 80);
  const x = (shell.DW - w) / 2;
  const y = Math.max(24, (shell.DH - CARD_H) / 2 - 10);
  const buttonW = (w - 52) / 3;
  const button = (place: number): Rect => ({
    x: x + 16 + place * (buttonW + 10),
    y: y + CARD_H - 56,
    w: buttonW,
    h: 42,
  });
  const share = { x: shell.DW / 2 - 120, y: y + 104, w: 240, h: 32 };
  return { box: { x, y, w, h: CARD_H }, share, menu: button(0), x3: button(1), next: button(2) };
});

/** A won level's card and its buttons; `x3` is the reward ad. */
export const lvlDoneBtns = () => DONE_CARD;

/** What the won level has paid so far: multiplied if an ad was watched, and a replay's taxi share on top. */
export function lvlShownPay(): number {
  const base = LS.pay ?? curLevel().r;
  return base * (LS.x3 ? LS.x3m || SP_AD_MUL : 1) + (LS.replay ? LS.replayTx : 0);
}
