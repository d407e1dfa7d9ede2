import type { Rect } from '../../core/geometry';
import { retryBtn, retryBtnOn } from '../../firstrun/training/shortcuts';
import { BAR_PADR, UIM } from '../../shell/margins';
import { BAR_Y } from '../../shell/raceLayout';
import { shell } from '../../shell/state';

const MUTE_BTN: Rect = { x: 0, y: BAR_Y + 3, w: 32, h: 30 };

/** The x from which the top bar's sound buttons are laid out leftwards: the retry button's, or its usual place. */
function soundButtonsAnchor(): number {
  return retryBtnOn() ? retryBtn().x : shell.DW - 158 - (BAR_PADR - UIM);
}

/** The mute button of the top bar; it leaves room for the stereo's three. */
export function muteRect(): Rect {
  MUTE_BTN.x = soundButtonsAnchor() - 138;
  return MUTE_BTN;
}

const barKey = (w: number): Rect => ({ x: 0, y: BAR_Y + 3, w, h: 30 });
const STEREO_BTNS = { prev: barKey(26), btn: barKey(34), next: barKey(26) };

/** The music player's three buttons in the top bar. */
export function musRects(): typeof STEREO_BTNS {
  const anchor = soundButtonsAnchor();
  STEREO_BTNS.prev.x = anchor - 100;
  STEREO_BTNS.btn.x = anchor - 72;
  STEREO_BTNS.next.x = anchor - 34;
  return STEREO_BTNS;
}
