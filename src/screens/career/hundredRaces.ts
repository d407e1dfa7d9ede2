/** Championship 100 shows one race at a time, in place of a list. */

import { lvlDone } from '../../career/progress/progress';
import { spReplayLeft } from '../../career/progress/replays';
import { lvlSureAciklama } from '../../career/run/budgetText';
import { startLevel } from '../../career/run/start';
import type { Point } from '../../core/geometry';
import { inRect } from '../../core/geometry';
import type { Chapter, Level } from '../../drive/types/level';
import { ordinal } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { label } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { shell } from '../../shell/state';
import { myZQR } from '../../vehicle/rating';
import { screens } from '../state';
import { HUE } from './colours';
import { arrowButton, borderedPanel, karBtn } from './controls';
import { Y100_GO, Y100_L, Y100_R } from './layout';
import { furthestRace } from './navigation';
import { fittedLine } from './textFit';

/**
 * There is no x here because the panel is centred on the screen's width at each draw. It reaches
 * 260 units either side of the middle, and the arrows begin 274 from it, which leaves gaps of 14.
 */
const PANEL = { y: 240, w: 520, h: 170 };
const ROOM = PANEL.w - 24;
const CENTRED = { min: 9, align: 'center', regular: true } as const;

/**
 * The number filled in is what is left, not what is used: with two replays left it reads 2/3. At
 * zero another text without a number takes over.
 */
function replayNote(): string {
  const left = spReplayLeft();
  return left > 0 ? _L(' (tekrar: %40 · bugün {n}/3)').replace('{n}', `${left}`) : _L(' (tekrar: bugünkü 3 hak doldu)');
}

function drawTerms({ goalDist, r }: Level, replay: boolean): void {
  const prize = `${goalDist}${_L(' m · ödül 🪙')}${r}${replay ? replayNote() : ''}`;
  // The text is a clause that goes on; on a line of its own it needs no dash.
  const handicap = `${_L(' — süre ve botlar ARACINA göre ayarlanır (ZQR ').replace(/^[ —]+/, '')}${myZQR()})`;
  const setting = { ...CENTRED, px: 12, room: ROOM, colour: HUE.grey };
  fittedLine(prize, shell.DW / 2, 320, setting);
  fittedLine(handicap, shell.DW / 2, 336, setting);
}

/** Draws the chooser of a championship's races. */
export function karY100Ciz({ levels }: Chapter): void {
  const middle = shell.DW / 2;
  // The choice outlives a frame, so one beyond the furthest race is pulled back and stored; the
  // tap handler then steps from the number on show.
  screens.Y100SEL = Math.min(screens.Y100SEL, furthestRace());
  const race = screens.Y100SEL;
  // The key is fixed, so `levels` must belong to that same chapter; `karSeviyeCiz` calls this for
  // no other.
  const replay = lvlDone('yuz', race);
  borderedPanel({ ...PANEL, x: middle - PANEL.w / 2 }, 14, HUE.panel, HUE.teal);
  // Both arrows look usable even at the ends, where a tap leaves the choice as it is.
  arrowButton(Y100_L, 'sol', true);
  arrowButton(Y100_R, 'sag', true);

  label(`${_L('YARIŞ ')}${race + 1} / 100${replay ? '  ✓' : ''}`, middle, 272, boldFont(22), HUE.white);
  fittedLine(lvlSureAciklama(screens.LCH, race), middle, 300, { ...CENTRED, px: 13, room: ROOM, colour: HUE.pale });
  drawTerms(levels[race], replay);
  karBtn(Y100_GO, replay ? _L('↻ TEKRAR YARIŞ') : _L('🏁 YARIŞI BAŞLAT'), HUE.green, { px: 15, aktif: true });
  // Races count from 0 inside and from 1 on screen: index 41 is announced as the 42nd.
  const footer = `${_L('‹ › ile geçmiş yarışlara dönebilirsin — sıradaki: ')}${_L('{n}. yarış').replace('{n}', ordinal(furthestRace() + 1))}`;
  fittedLine(footer, middle, 430, { ...CENTRED, px: 11, room: shell.DW - 80, colour: HUE.grey });
}

/** A tap on the chooser of a championship's races. */
export function karY100Tap(g: Point): void {
  // `karSeviyeTap` has already made sure that the chapter is open. The start limits the choice
  // once more, as it may not have been drawn since it was set.
  if (inRect(g, Y100_L)) screens.Y100SEL = Math.max(0, screens.Y100SEL - 1);
  else if (inRect(g, Y100_R)) screens.Y100SEL = Math.min(screens.Y100SEL + 1, furthestRace());
  else if (inRect(g, Y100_GO)) startLevel(screens.LCH, Math.min(screens.Y100SEL, furthestRace()));
}
