/** The colours, panels and buttons of the daily mission's screen, and its card on the main menu. */

import { hexA } from '../../core/color';
import type { Rect } from '../../core/geometry';
import { _L } from '../../i18n/text';
import { GOREV_COL } from '../../missions/daily/toast';
import { fading, framed, rule, slab } from '../../shell/draw/panels';
import { tint } from '../../shell/draw/shapes';
import { label, widthOf, write } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { img } from '../../shell/images';
import { shell } from '../../shell/state';
import { uiSpr } from '../../shell/uiSprites';
import { btnScan } from '../../shell/widgets/buttons';
import { menuCard } from '../../shell/widgets/menuCard';

/** Accent, panel, disabled, text, secondary text, coins, good news, error. */
export const GOREV_PAL = {
  vurgu: GOREV_COL,
  panel: '#151c26',
  pasif: '#394455',
  metin: '#edf2f7',
  yardim: '#aeb9c9',
  coin: '#ffd166',
  hazir: '#54c47a',
  hata: '#ff6b6b',
};

/** For the buttons that lead away. */
export const GREY = '#8593a8';
/**
 * The id under which gorevMenuCiz asks for the card's picture.
 */
export const GOREV_ICON = 'gorev_icon';

/**
 * Callers choose at most the outline; the fill and the stroke of 1.5 stay the same for every
 * panel.
 */
export function gorevPanelZemin(r: Rect, radius: number, outline = GOREV_PAL.pasif): void {
  framed(r, radius, GOREV_PAL.panel, outline, 1.5);
}

/** A divider. */
export const gorevAyirici = (x: number, y: number, w: number): void => rule(x, y, x + w, y, hexA(GREY, 0.13));

/**
 * Callers may leave out any of these: gorevBtn fills in the defaults, and paintButton insists on
 * all three.
 */
interface ButtonLook {
  aktif?: boolean;
  /** The label's size. */
  fs?: number;
  /** Primary. */
  birincil?: boolean;
}

/**
 * Paints from back to front: the body, a tint, the scan, the outline, the text. tint gets no shape
 * of its own, so it has to follow the framed call whose path it colours.
 */
function paintButton(r: Rect, text: string, colour: string, { aktif, fs, birincil }: Required<ButtonLook>): void {
  const { ctx } = shell;
  // The corners grow with the height but stop at 14: a button 40 high gets 12, one 60 high gets 14
  // instead of 18.
  const radius = Math.min(14, 0.3 * r.h);
  ctx.save();
  framed(r, radius, birincil ? fading(r, '#2b2119', '#15110e') : fading(r, '#1b2330'));
  if (aktif) tint(colour, birincil ? 0.12 : 0.05);
  btnScan(r, radius, 0.16);
  ctx.shadowColor = colour;
  if (aktif) ctx.shadowBlur = birincil ? 16 : 8;
  if (aktif) framed(r, radius, '', colour, birincil ? 2.5 : 2);
  else framed(r, radius, '', GOREV_PAL.pasif, 1.5);
  // The glow belongs to the outline alone. Without this reset the label would be blurred as well,
  // since restore comes only after it.
  ctx.shadowBlur = 0;
  write(text, r.x + r.w / 2, r.y + r.h / 2 + 1, boldFont(fs), aktif ? colour : GOREV_PAL.yardim, 'center', r.w - 16);
  ctx.restore();
}

export function gorevBtn(r: Rect, text: string, colour: string, look: ButtonLook = {}): void {
  const { aktif = true, fs = 16, birincil = false } = look;
  // Joins every value that paintButton uses besides the rectangle, which uiSpr gets separately. A
  // new option that changes the look must go in here too, or two different buttons would share one
  // key.
  const key = `${text}|${colour}|${aktif}|${fs}|${birincil}`;
  uiSpr('gorev', r, key, () => paintButton(r, text, colour, { aktif, fs, birincil }));
}

/**
 * Returns the width it took, which depends on the translated text, so that a caller can place
 * something beside it.
 */
export function gorevBetaRozet(x: number, y: number): number {
  const text = _L('BETA');
  // The 12 leaves 6 px of padding on either side of the text.
  const w = Math.ceil(widthOf(text, boldFont(10))) + 12;
  slab(x, y, w, 16, 8, hexA(GOREV_COL, 0.16), GOREV_COL);
  label(text, x + w / 2, y + 8.5, boldFont(10), GOREV_COL);
  return w;
}

/** The main menu's card. */
export function gorevMenuCiz(r: Rect): void {
  menuCard(r, img(GOREV_ICON), _L('GÜNLÜK GÖREV'), GOREV_COL, true);
  // The badge starts 52 px before the card's right edge and grows rightwards from there, so a
  // longer label moves towards that edge.
  gorevBetaRozet(r.x + r.w - 52, r.y + 6);
}
