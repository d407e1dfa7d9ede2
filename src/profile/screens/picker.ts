/** The choice of a profile picture. */

import { drawAvatar } from '../../account/avatars';
import type { AvatarTier } from '../../account/avatars.data';
import { AVATARS } from '../../account/avatars.data';
import { nickGos } from '../../account/name';
import { AVA } from '../../account/state';
import { upgradeBlip } from '../../audio/sfx/chimes';
import { hexA } from '../../core/color';
import type { Point, Rect } from '../../core/geometry';
import { inRect } from '../../core/geometry';
import { clamp } from '../../core/math';
import { _L } from '../../i18n/text';
import { MPB_BACK } from '../../multiplayer/state';
import { R } from '../../shell/canvas';
import { framed } from '../../shell/draw/panels';
import { write, writeFitted } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { navBack, navPush } from '../../shell/navigation';
import { INK } from '../../shell/palette';
import type { Screen } from '../../shell/screen';
import { shell } from '../../shell/state';
import { menuButton } from '../../shell/widgets/buttons';
import { grabList, offsetIn, type ScrolledList } from '../../shell/widgets/scrolling';
import { avaList, avaName, avaSet, avaTierCol, avaTierName, avaUnlocked } from '../avatars';
import { BAR_TRACK } from '../colours';
import { AVSEL } from '../state';
import { pcardOpen } from './cardState';
import { drawBackdropAndBack, trophyTally } from './parts';

const AVA_GRID_TOP = 90;
const AVA_GRID_BOT = 66;
const AVA_COLS_UI = 8;
/** From one cell to the next. */
const AVA_PW = 92;
const AVA_PH = 96;
const FIRST_ROW_GAP = 6;

export const AVA_TROPHY_BTN = R((): Rect => ({ x: shell.DW - 196, y: 14, w: 180, h: 36 }));
/**
 * Ends at DW - 206, ten short of the trophy button's left edge, so the two have to be moved
 * together.
 */
export const AVA_CARD_BTN = R((): Rect => ({ x: shell.DW - 346, y: 14, w: 140, h: 36 }));

/**
 * How strongly a cell's frame shows its tier's colour. The entry for 'seri' only completes the
 * record: drawCell gives that tier no frame.
 */
const FRAME_OPACITY: Record<AvatarTier, number> = { seri: 0, nadir: 0.4, efsanevi: 0.45, ranked: 0.45, ozel: 0.8 };

/**
 * The window through which the cells are seen: 8 × 92 = 736 wide and centred, with fixed bands
 * left free above for the heading and below for the footer.
 */
export function avaGridArea(): Rect {
  const w = AVA_COLS_UI * AVA_PW;
  return { x: (shell.DW - w) / 2, y: AVA_GRID_TOP, w, h: shell.DH - AVA_GRID_TOP - AVA_GRID_BOT };
}

/**
 * Takes a place in avaList(), not an index into AVATARS. Slot 10 is column 2 of row 1, so it
 * stands at 188 from the grid's left edge and at y = 90 + 6 + 96 - scroll. The scroll is taken off
 * here, which keeps drawing and tapping in step.
 */
export function avaRect(slot: number): Rect {
  return {
    x: avaGridArea().x + (slot % AVA_COLS_UI) * AVA_PW + 4,
    y: AVA_GRID_TOP + FIRST_ROW_GAP + Math.floor(slot / AVA_COLS_UI) * AVA_PH - AVSEL.scroll,
    w: AVA_PW - 8,
    h: AVA_PH - 8,
  };
}

/** How far that grid scrolls. */
export function avaMaxScroll(): number {
  // The height of all rows less the visible height. Fifty pictures make 7 rows, 6 + 7 × 96 = 678;
  // in a grid 384 high that leaves 294 to scroll. Zero when everything fits.
  return Math.max(0, FIRST_ROW_GAP + Math.ceil(avaList().length / AVA_COLS_UI) * AVA_PH - avaGridArea().h);
}

/** Whether a point lies in the grid of profile pictures, and the grid can scroll. */
export function avaGridHit(g: Point): boolean {
  return avaMaxScroll() > 0 && inRect(g, avaGridArea());
}

const specialRing = (index: number): string => (AVATARS[index].t === 'ozel' ? INK.gold : '');

/**
 * The teal frame of the chosen picture takes the place of its tier's frame, and likewise its ring;
 * the two are never drawn together.
 */
function drawCell(index: number, r: Rect): void {
  const avatar = AVATARS[index];
  const chosen = index === AVA.i;
  const x = r.x + r.w / 2;
  if (chosen) framed(r, 12, hexA(INK.teal, 0.16), INK.teal, 2);
  else if (avatar.t !== 'seri')
    framed(r, 12, '', hexA(avaTierCol(avatar), FRAME_OPACITY[avatar.t]), avatar.t === 'ozel' ? 2 : 1);
  drawAvatar(x, r.y + r.h / 2 - 6, 34, index, chosen ? INK.teal : specialRing(index), !avaUnlocked(index));
  if (chosen) writeFitted(_L('✓ SEÇİLİ'), x, r.y + r.h - 7, 9, INK.teal, 'center', r.w - 12);
}

function drawGrid(band: Rect): void {
  const { ctx, DW } = shell;
  ctx.save();
  ctx.beginPath();
  // Clips across the whole screen width, so cells are cut only at the top and bottom of the band.
  ctx.rect(0, band.y, DW, band.h);
  ctx.clip();
  for (const [slot, index] of avaList().entries()) {
    const r = avaRect(slot);
    // A cell that is partly in view is still drawn and the clip trims it; those wholly outside are
    // skipped.
    if (r.y + r.h >= band.y && r.y <= band.y + band.h) drawCell(index, r);
  }
  ctx.restore();
}

/**
 * The thumb is to the track as the visible part is to the whole: a band of 384 with 294 to scroll
 * gives 384² / 678, about 217, and never less than 24. `most` must be above zero because it
 * divides the offset; drawAvaSel checks that before calling.
 */
function drawScrollBar(band: Rect, most: number): void {
  const track = { x: band.x + band.w + 6, y: band.y, w: 4, h: band.h };
  const thumb = Math.max(24, band.h ** 2 / (most + band.h));
  framed(track, 2, BAR_TRACK);
  framed({ ...track, y: track.y + ((track.h - thumb) * AVSEL.scroll) / most, h: thumb }, 2, INK.teal);
  // The arrow hints at more below, and goes once the offset is within one unit of the end.
  if (AVSEL.scroll < most - 1) write('▼', band.x + band.w / 2, band.y + band.h - 6, boldFont(13), INK.teal, 'center');
}

function drawFooter(): void {
  const { DH } = shell;
  // Only x is taken from the first cell, to line the footer up with the grid; its y moves with the
  // scroll.
  const { x } = avaRect(0);
  const avatar = AVATARS[AVA.i];
  const tier = avatar.t === 'seri' ? '' : `  ·  ${avaTierName(avatar)}`;
  drawAvatar(x + 24, DH - 38, 24, AVA.i, specialRing(AVA.i));
  write(nickGos(), x + 58, DH - 46, boldFont(16), INK.white);
  write(avaName(avatar) + tier, x + 58, DH - 28, font(12), avaTierCol(avatar));
}

/** The choice of a profile picture. */
export function drawAvaSel(): void {
  const most = avaMaxScroll();
  drawBackdropAndBack();
  menuButton(AVA_TROPHY_BTN, _L('🏆 KUPALAR ') + trophyTally(), INK.gold, 12);
  menuButton(AVA_CARD_BTN, _L('🪪 KARTIM'), INK.teal, 12);
  // The width limit ends the title 12 before the card button, whatever the screen's width.
  writeFitted(_L('🖼 PROFİL RESMİ'), 152, 34, 22, INK.gold, 'left', AVA_CARD_BTN.x - 164);
  const hint = _L(
    'Arkadaş listesi, oyuncu kartı, oda ve lig tablosu seni bu resimle görür — dokun → seç. 🔒 = kupayla açılır.',
  );
  writeFitted(hint, avaRect(0).x, 76, 11, INK.grey, 'left', avaGridArea().w, font);
  drawGrid(avaGridArea());
  if (most > 0) drawScrollBar(avaGridArea(), most);
  drawFooter();
}

function gridTap(g: Point): void {
  const index = avaList().find((_, slot) => inRect(g, avaRect(slot)));
  // Compared with undefined because index 0 is a real picture. A tap on the picture already chosen
  // does nothing.
  if (index === undefined || index === AVA.i) return;
  avaSet(index);
  // The chime sounds only if AVA.i has really become the tapped index; a choice that avaSet does
  // not take stays silent.
  if (AVA.i === index) upgradeBlip();
}

/** A tap on the choice of a profile picture. */
export function avaSelTap(g: Point): void {
  // The grid's area is tested before its cells. Scrolled cells keep their rectangles beyond the
  // band, so without that test a tap on the heading or footer could choose a picture that is not
  // visible there.
  if (inRect(g, MPB_BACK)) navBack();
  else if (inRect(g, AVA_TROPHY_BTN)) navPush('trophies');
  else if (inRect(g, AVA_CARD_BTN)) pcardOpen();
  else if (inRect(g, avaGridArea())) gridTap(g);
}

const GRID: ScrolledList = {
  type: 'avascroll',
  ...offsetIn(AVSEL, 'scroll', avaMaxScroll),
  tap: avaSelTap,
  tapsOnCancel: true,
};

export const avatarScreen: Screen = {
  // Brings the offset back into range when the limit shrinks, as when the screen gets taller. An
  // offset beyond the limit would push the scroll bar's thumb out of its track.
  step: () => (AVSEL.scroll = clamp(AVSEL.scroll, 0, avaMaxScroll())),
  draw: drawAvaSel,
  // False when the point is outside the grid or all pictures fit; grabList is then not called at
  // all.
  grab: (at, finger) => avaGridHit(at) && grabList(GRID, at, finger),
  tap: avaSelTap,
};
