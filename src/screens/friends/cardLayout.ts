/** Where things stand on another player's card. */

import type { Rect } from '../../core/geometry';
import { R } from '../../shell/canvas';
import { shell } from '../../shell/state';

const TOP = 58;
const MIDDLE_H = 138;

function layOut() {
  const w = Math.min(880, shell.DW - 60);
  const panel: Rect = { x: (shell.DW - w) / 2, y: TOP, w, h: shell.DH - 72 };
  // Margins of 22 and a gap of 16 are taken off before halving. A panel 880 wide gives columns of
  // 410, the right one starting 448 in.
  const half = (w - 60) / 2;
  const career: Rect = { x: panel.x + 22, y: TOP + 150, w: half, h: MIDDLE_H };
  const online: Rect = { ...career, x: panel.x + 38 + half };
  const lower = career.y + MIDDLE_H + 10;
  // The lower row takes the height that is left, down to 12 above the panel's edge: 158 on a
  // screen 540 high.
  const garage: Rect = { ...career, y: lower, h: panel.y + panel.h - 12 - lower };
  const actions: Rect = { ...garage, x: online.x };
  return {
    panel,
    portrait: { x: panel.x + 84, y: TOP + 78 },
    status: { x: panel.x + w - 198, y: TOP + 12, w: 178, h: 44 },
    career,
    online,
    garage,
    actions,
  };
}

export const CARD = R(layOut);

const inActions = (x: number, w: number): Rect => ({
  x: CARD.actions.x + 14 + x,
  y: CARD.actions.y + CARD.actions.h - 54,
  w,
  h: 40,
});
const buttonsWidth = (): number => CARD.actions.w - 28;
/**
 * In a column of 410 the buttons share 382: 233 for the invitation, a gap of 8, and 141 for ending
 * the friendship.
 */
const inviteWidth = (): number => Math.round(0.61 * buttonsWidth());

/** Add a friend; or invite him, and end the friendship. */
export const CARD_ADD = R(() => inActions(0, buttonsWidth()));
/**
 * Starts at the same corner as CARD_ADD. Drawing and tapping both choose between them by
 * `card.friend`.
 */
export const CARD_INV = R(() => inActions(0, inviteWidth()));
export const CARD_UNF = R(() => inActions(inviteWidth() + 8, buttonsWidth() - inviteWidth() - 8));
