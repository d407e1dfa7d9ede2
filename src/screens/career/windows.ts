/** The career screen's two windows: the rating gate of championship 150, and today's challenge. */

import { spDailyClaimed, spDailyPick, spDailyUsed } from '../../career/progress/daily';
import { y2Blocked } from '../../career/race/botPace';
import { startLevel } from '../../career/run/start';
import { DLYW, Y2W } from '../../career/state';
import type { Point, Rect } from '../../core/geometry';
import { inRect } from '../../core/geometry';
import { CHAPTERS } from '../../drive/level';
import { fmtMoney } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import type { DailyPick } from '../../rules/dailyPicks';
import { SP_DAILY_N } from '../../rules/dailyPicks';
import { SP_DAILY_CAP } from '../../rules/rewards';
import { veil } from '../../shell/draw/panels';
import { label } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { shell } from '../../shell/state';
import { ratingGateText } from './chapters';
import { HUE } from './colours';
import { borderedPanel, karBtn } from './controls';
import { fittedLine } from './textFit';

/**
 * The veil goes down before the panel, so it darkens the screen behind the window but not the
 * window itself.
 */
function drawWindow(frame: Rect, shade: string, colour: string): void {
  veil(shade);
  borderedPanel(frame, 16, HUE.panel, colour);
}

/** A line in the middle of a window, `down` from its top. */
function windowLine(frame: Rect, down: number, text: string, px: number, colour: string, regular = false): void {
  // The text has 14 units free on either side. It shrinks to size 9 at the least, and fittedLine
  // cuts what is still too wide. Centring on the screen's middle works because both windows are
  // centred there too.
  fittedLine(text, shell.DW / 2, frame.y + down, { px, min: 9, room: frame.w - 28, colour, regular, align: 'center' });
}

/**
 * `up` runs from the window's bottom to the button's top edge, so it has to exceed the height of
 * 44: 58 leaves 14 units below the button, 54 leaves 10.
 */
const bottomButton = (frame: Rect, up: number): Rect => ({
  x: shell.DW / 2 - 70,
  y: frame.y + frame.h - up,
  w: 140,
  h: 44,
});

/** The layout of the window about the second championship. */
export function y2WinRects(): { frame: Rect; ok: Rect } {
  const w = Math.min(460, shell.DW - 40);
  const frame = { x: (shell.DW - w) / 2, y: shell.DH / 2 - 80, w, h: 160 };
  return { frame, ok: bottomButton(frame, 58) };
}

/** It closes by itself once the rating is high enough. */
export function drawY2Win(): void {
  // The flag is renewed before anything is drawn, so in the frame in which the block lifts no part
  // of the window appears.
  Y2W.on = y2Blocked();
  if (!Y2W.on) return;
  const { frame, ok } = y2WinRects();
  drawWindow(frame, 'rgba(4,6,10,0.72)', HUE.red);
  windowLine(frame, 24, _L('🔒 ŞAMPİYONA II İÇİN YETERSİZ ZQR'), 14, HUE.red);
  windowLine(frame, 52, ratingGateText(), 12, HUE.white);
  windowLine(frame, 78, _L('Aracını modifiye et ya da daha güçlü bir araç seç.'), 12, HUE.pale, true);
  karBtn(ok, _L('TAMAM'), HUE.grey);
}

/**
 * Both drawing and tapping take their rectangles from here, so a button that moves takes its tap
 * area with it.
 */
export function dailyWinRects(): { frame: Rect; rows: { row: Rect; play: Rect }[]; close: Rect } {
  const w = Math.min(640, shell.DW - 60);
  // The top edge keeps 16 units from the screen's: a height of 360 gives 180 - 158 = 22, while 340
  // would give 12 and is raised to 16.
  const frame = { x: (shell.DW - w) / 2, y: Math.max(16, shell.DH / 2 - 158), w, h: 316 };
  const rows = Array.from({ length: SP_DAILY_N }, (_, i) => {
    // Rows are 52 high and 60 apart. The third ends 70 + 120 + 52 = 242 below the window's top and
    // the close button starts at 262; a fourth would reach 302 and run into it, so more rows need
    // a taller window.
    const y = frame.y + 70 + 60 * i;
    return { row: { x: frame.x + 16, y, w: w - 32, h: 52 }, play: { x: frame.x + w - 134, y: y + 4, w: 110, h: 44 } };
  });
  return { frame, rows, close: bottomButton(frame, 54) };
}

/** The index of a pick's chapter; -1 when the chapter or the level is gone. */
const chapterOf = ({ key, idx }: DailyPick): number =>
  CHAPTERS.findIndex((chapter) => chapter.key === key && idx < chapter.levels.length);

/**
 * For a pick whose chapter or level is gone, chapterOf gives -1, the lookup gives undefined and
 * the row stays empty. The other picks keep their rows, because rows go by the index in the list.
 */
function drawPick(pick: DailyPick, row: Rect, play: Rect): void {
  const chapter = CHAPTERS[chapterOf(pick)];
  if (!chapter) return;
  const { t, r } = chapter.levels[pick.idx];
  const claimed = spDailyClaimed(pick.id);
  borderedPanel(row, 10, claimed ? HUE.won : HUE.button, claimed ? HUE.green : HUE.dim, 1.5);
  const title = `${chapter.name} · ${_L('BÖLÜM ')}${pick.idx + 1} — ${t}`;
  // The title starts 12 units in and may reach 138 short of the row's right edge. The play button
  // starts 118 short of it, which leaves a gap of 20.
  fittedLine(title, row.x + 12, row.y + 17, { px: 12, min: 10, room: row.w - 150, colour: HUE.white });
  // The amount shown is the level's reward, held down to SP_DAILY_CAP.
  label(`+🪙${fmtMoney(Math.min(r, SP_DAILY_CAP))}`, row.x + 12, row.y + 37, boldFont(11), HUE.green, 'left');
  // A claimed pick shows a mark where its button was; dailyWinTap skips claimed picks in the same
  // way, so a tap on the mark starts nothing.
  if (claimed) label(_L('✓ ALINDI'), play.x + play.w / 2, play.y + play.h / 2, boldFont(12), HUE.green);
  else karBtn(play, _L('OYNA'), HUE.green, { aktif: true });
}

export function drawDailyWin(): void {
  const { frame, rows, close } = dailyWinRects();
  const picks = spDailyPick();
  const rule = _L('Bitirdiğin bölümlerden her gün 3 tanesi yeniden TAM ödül verir.');
  drawWindow(frame, 'rgba(5,7,10,0.78)', HUE.teal);
  windowLine(frame, 26, _L('📅 GÜNLÜK GÖREVLER'), 18, HUE.teal);
  windowLine(frame, 50, `${rule}  ·  ${spDailyUsed()}/${SP_DAILY_N}  ·  ${_L('yarın yenilenir')}`, 11, HUE.grey, true);
  if (picks.length === 0) {
    const hint = _L('Önce birkaç bölüm bitir — günlük görevler bitirdiğin bölümlerden seçilir.');
    windowLine(frame, 140, hint, 12, HUE.pale, true);
  }
  // Pick `i` goes into row `i`, so there must be no more picks than the SP_DAILY_N rows of the
  // layout.
  for (const [i, pick] of picks.entries()) drawPick(pick, rows[i].row, rows[i].play);
  karBtn(close, _L('✕ KAPAT'), HUE.grey);
}

/** A pick's race leaves the chosen chapter as it is: afterwards the player is back where they were. */
export function dailyWinTap(g: Point): void {
  const { frame, rows, close } = dailyWinRects();
  // The index in the list of picks is also the row's index, as in drawDailyWin; filtering the list
  // first would shift picks onto the wrong buttons.
  const pick = spDailyPick().find(({ id }, i) => inRect(g, rows[i].play) && !spDailyClaimed(id));
  // Closing is checked first. A tap inside the window that hits neither the close button nor an
  // open pick's button does nothing, and the window stays.
  if (inRect(g, close) || !inRect(g, frame)) DLYW.on = false;
  else if (pick && chapterOf(pick) >= 0) {
    // The window is switched off before the race starts, so it does not stay on behind it. `idx`
    // counts from 0 here, although the title shows it plus 1.
    DLYW.on = false;
    startLevel(chapterOf(pick), pick.idx);
  }
}
