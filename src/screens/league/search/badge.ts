/** A search that goes on in the background, with its badge at the bottom of the other screens. */

import { upgradeBlip } from '../../../audio/sfx/chimes';
import { monoNow } from '../../../core/clock';
import { hexA } from '../../../core/color';
import { inRect, type Point, type Rect } from '../../../core/geometry';
import { _L } from '../../../i18n/text';
import { goToWeek } from '../../../league/match/leave';
import { lig3SearchCancel } from '../../../league/search/search';
import { LIG3Q } from '../../../league/state';
import { R } from '../../../shell/canvas';
import { framed } from '../../../shell/draw/panels';
import { write } from '../../../shell/draw/text';
import { boldFont } from '../../../shell/fonts';
import { navReset } from '../../../shell/navigation';
import { INK } from '../../../shell/palette';
import { shell } from '../../../shell/state';

const CLOSE_W = 34;

/**
 * The cross lies inside the badge, at its right end. A tap on it is therefore also within the
 * badge, and tapBadge has to ask about the cross separately.
 */
export const lig3RozetRects = R(() => {
  const w = Math.min(360, shell.DW - 40);
  const badge: Rect = { x: (shell.DW - w) / 2, y: shell.DH - 34 - 14, w, h: 28 };
  return { badge, close: { ...badge, x: badge.x + w - CLOSE_W, w: CLOSE_W } };
});

/** Minutes and seconds that the search has taken. */
export function searchTime(): string {
  // LIG3Q.stopped, once set, is the moment of stopping, and the time stands still there. A start
  // that lies ahead counts as 0.
  const seconds = Math.floor(Math.max(0, (LIG3Q.stopped || monoNow()) - LIG3Q.start) / 1000);
  // 125 seconds give "02:05". Minutes run on past the hour: 4,500 seconds give "75:00".
  return [seconds / 60, seconds % 60].map((part) => String(Math.floor(part)).padStart(2, '0')).join(':');
}

export function waitInMenu(): void {
  // Set before leaving, since lig3QueuePoll cancels a search that is off the league's screens
  // without this mark.
  LIG3Q.bg = true;
  upgradeBlip();
  navReset('menu');
}

export function drawLig3Rozet(): void {
  if (!LIG3Q.bg) return;
  const { badge, close } = lig3RozetRects;
  const middle = badge.y + badge.h / 2;
  // The edge pulses between 0.2 and 1 of full strength.
  framed(badge, 10, 'rgba(10,16,26,0.95)', hexA(INK.teal, 0.6 + 0.4 * Math.sin(monoNow() / 260)), 1.6);
  const text = `⚡ ${_L('LİG · RAKİP ARANIYOR')}  ${searchTime()}`;
  write(text, badge.x + 14, middle, boldFont(12), INK.white, 'left', badge.w - CLOSE_W - 20);
  write('✕', close.x + close.w / 2, middle, boldFont(13), INK.orange, 'center');
}

/** True when the badge has taken the tap. */
export function tapBadge(at: Point): boolean {
  const { badge, close } = lig3RozetRects;
  if (!LIG3Q.bg || !inRect(at, badge)) return false;
  if (inRect(at, close)) {
    lig3SearchCancel();
  } else {
    // The search goes on; it merely stops being a background one, so the full view takes over from
    // the badge on the league's screen.
    LIG3Q.bg = false;
    goToWeek();
  }
  return true;
}
