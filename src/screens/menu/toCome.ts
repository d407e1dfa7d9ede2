/** The menu's buttons that lead nowhere yet stand back, so that a new player sees at a glance what can be played. */

import type { Rect } from '../../core/geometry';
import { _L } from '../../i18n/text';
import { plate, strokePath } from '../../shell/draw/shapes';
import { label } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { STILL_TO_COME } from '../../shell/navigation';
import type { ScreenName } from '../../shell/state';
import { uiSpr } from '../../shell/uiSprites';
import { MENU_DYNO, MENU_LIG, MENU_MULTI, MENU_SOCQ } from './layout';

/**
 * The least width for a tag is twice its own, 152, so the top bar's icons of 44 are only darkened.
 */
const TAG = { w: 76, h: 17, inset: 12 };

/**
 * The rectangles are shared with the layout, which changes the dock's in place, so a shutter
 * follows its button when that widens.
 */
const DOORS: readonly { button: Rect; place: ScreenName }[] = [
  { button: MENU_MULTI, place: 'mplobby' },
  { button: MENU_DYNO, place: 'ghost' },
  { button: MENU_SOCQ, place: 'friends' },
  { button: MENU_LIG, place: 'mplb' },
];

function paintShutter({ x, y, w, h }: Rect): void {
  // The shade reaches 2 pixels beyond the button on each side, to cover its border too.
  plate('rgba(9,12,20,0.58)', x - 2, y - 2, w + 4, h + 4, 16);
  if (w < 2 * TAG.w) return;
  // The tag straddles the top edge. On the online card (x 60, y 284, w 264) it runs from 236 to
  // 312 across and from 275.5 to 292.5 down.
  const left = x + w - TAG.inset - TAG.w;
  plate('#1a2130', left, y - TAG.h / 2, TAG.w, TAG.h, TAG.h / 2);
  strokePath('#5c6b80', 1);
  label(_L('🔒 YAKINDA'), left + TAG.w / 2, y + 0.5, boldFont(10), '#c8d2e0', 'center', TAG.w - 10);
}

/**
 * Must run after the buttons are drawn, since it darkens what is already there.
 */
export function markWhatIsToCome(): void {
  for (const { button, place } of DOORS) {
    if (STILL_TO_COME.has(place)) uiSpr('shut', button, '', () => paintShutter(button));
  }
}
