/** What both views of the career screen are made of: panels, buttons, pills, the top bar and the nitro tube. */

import { spDailyOn, spDailyUsed } from '../../career/progress/daily';
import { KAR } from '../../career/state';
import { hexA } from '../../core/color';
import type { Rect } from '../../core/geometry';
import { attempt } from '../../core/guard';
import { clamp01, lerp } from '../../core/math';
import { NITRO_MAX, nitroDailyCheck } from '../../garage/allowances';
import { NITROD } from '../../garage/state';
import { _L } from '../../i18n/text';
import { SP_DAILY_N } from '../../rules/dailyPicks';
import { roundRect } from '../../shell/canvas';
import { fillPath, plate, strokePath, tint, verticalGradient } from '../../shell/draw/shapes';
import { shell } from '../../shell/state';
import { uiSpr } from '../../shell/uiSprites';
import { backButton } from '../../shell/widgets/buttons';
import { lig3NosTube } from '../../shop/nitroTube';
import { S } from '../../vehicle/state';
import { HUE } from './colours';
import type { IconKind } from './icons';
import { karIkon } from './icons';
import { KG, lvNitroRect, lvNosTubeRect } from './layout';
import { LVNOS, LVW } from './state';
import { fittedLine, fittedWidth } from './textFit';

const BLINK_SECONDS = 3;
/** A moving tube is drawn in so many steps, each baked once. */
const TUBE_STEPS = 24;

/** Whether there is to be "little motion": animations then jump to their end. */
export function karHareketAz(): boolean {
  KAR.ra ??= attempt(() => matchMedia('(prefers-reduced-motion: reduce)').matches, false);
  return KAR.ra || shell.GQUAL === 'lo';
}

/** A border of 2 units just inside a rectangle. */
export function innerBorder({ x, y, w, h }: Rect, radius: number, colour: string, dash: number[] = []): void {
  const { ctx } = shell;
  ctx.setLineDash(dash);
  roundRect(x + 1, y + 1, w - 2, h - 2, radius - 1);
  strokePath(colour, 2);
  ctx.setLineDash([]);
}

export function borderedPanel(r: Rect, radius: number, fill: string, border: string, width = 2): void {
  plate(fill, r.x, r.y, r.w, r.h, radius);
  strokePath(border, width);
}

/** Light from above on the shape that has just been filled. */
export function gloss({ y, h }: Rect, strength: number): void {
  fillPath(
    verticalGradient(y, y + h, [
      [0, `rgba(255,255,255,${strength})`],
      [0.5, 'rgba(255,255,255,0)'],
      [0.51, 'rgba(0,0,0,0)'],
      [1, `rgba(0,0,0,${strength})`],
    ]),
  );
}

/** The one to press is `filled` and glows; the others are dark glass in a coloured rim. */
export function buttonFace(r: Rect, colour: string, filled = false): void {
  const { ctx, RS } = shell;
  ctx.save();
  ctx.shadowColor = filled ? hexA(colour, 0.5) : 'rgba(0,0,0,0.5)';
  ctx.shadowBlur = 10 * RS;
  plate(filled ? colour : HUE.button, r.x, r.y, r.w, r.h, 10);
  ctx.restore();
  if (!filled) tint(colour, 0.1);
  gloss(r, filled ? 0.26 : 0.08);
  innerBorder(r, 10, filled ? 'rgba(255,255,255,0.3)' : hexA(colour, 0.75));
}

/** The label's size, an icon, and whether the button is filled ("active"). */
interface ButtonLook {
  px?: number;
  ik?: IconKind;
  aktif?: boolean;
}

/** A button, drawn "raw": without the sprite cache. */
export function karBtnHam(r: Rect, text: string, colour: string, { px = 15, ik, aktif }: ButtonLook = {}): void {
  const ink = aktif ? HUE.night : colour;
  const middle = r.y + r.h / 2;
  buttonFace(r, colour, aktif);

  let [left, right] = [8, 8];
  if (ik && text) {
    karIkon(ik, r.x + 20, middle, 18, ink);
    [left, right] = [38, 38];
  } else if (ik) karIkon(ik, r.x + r.w / 2, middle, 22, ink);
  const room = r.w - left - right;
  if (text) fittedLine(text, r.x + left + room / 2, middle + 1, { px, min: 11, room, colour: ink, align: 'center' });
}

/** Draws a button of the career screen. */
export function karBtn(r: Rect, text: string, colour: string, look: ButtonLook = {}): void {
  uiSpr('kb', r, `${text}|${colour}|${look.aktif}|${look.px}|${look.ik}`, () => karBtnHam(r, text, colour, look));
}

export function arrowButton(r: Rect, ik: 'sol' | 'sag', usable: boolean): void {
  karBtn(r, '', usable ? HUE.pale : HUE.dim, { ik });
}

/** A "pill" that begins at `x`, or ends there if `right`. Gives its width. */
export function karHap(
  x: number,
  y: number,
  text: string,
  colour: string,
  icon: IconKind | null,
  maxW: number,
  right = false,
): number {
  const iconRoom = icon ? 16 : 0;
  const setting = { px: 12, min: 9, room: Math.max(40, maxW - 20 - iconRoom), colour };
  const w = fittedWidth(text, setting) + 20 + iconRoom;
  const left = right ? x - w : x;
  borderedPanel({ x: left, y, w, h: 24 }, 12, HUE.night, colour, 1.5);
  if (icon) karIkon(icon, left + 14, y + 12, 12, colour);
  fittedLine(text, left + 10 + iconRoom, y + 13, setting);
  return w;
}

/** The "frame" around the level to play next. It blinks for a moment after the list has opened. */
export function karCerceve({ x, y, w, h }: Rect, radius: number): void {
  const bright = karHareketAz() || S.time - LVW.t0 > BLINK_SECONDS || Math.floor(S.time) % 2 === 0;
  roundRect(x - 1, y - 1, w + 2, h + 2, radius);
  strokePath(bright ? HUE.teal : '#2f8f89', 3);
}

function paintTitle({ x, w }: Rect, title: string, subtitle: string): void {
  if (!subtitle) {
    fittedLine(title, x, 35, { px: 22, min: 16, room: w, colour: HUE.white });
    return;
  }
  const setting = { px: 24, min: 16, room: 0.55 * w, colour: HUE.teal };
  const used = fittedWidth(title, setting);
  fittedLine(title, x, 34, setting);
  fittedLine(subtitle, x + used + 14, 36, { px: 14, min: 9, room: w - used - 16, colour: HUE.pale });
}

/** The "top" bar of the cards, or of the `list`. */
export function karUst(title: string, list: boolean, subtitle = ''): void {
  const back = list ? KG.geriU : KG.geriK;
  backButton(back, list ? _L('← BÖLÜMLER') : '');

  const x = back.x + back.w + 12;
  const area = { x, y: 12, w: (spDailyOn() ? KG.daily.x : shell.DW - 12) - 12 - x, h: 44 };
  uiSpr('kt', area, `${title}|${subtitle}`, () => paintTitle(area, title, subtitle));

  if (!spDailyOn()) return;
  const used = spDailyUsed();
  karBtn(KG.daily, `${_L('📅 GÜNLÜK GÖREV')} ${used}/${SP_DAILY_N}`, used < SP_DAILY_N ? HUE.teal : HUE.grey, {
    px: 13,
  });
}

/** Whether the level list shows the nitro stock. */
export const lvNitroOn = (): boolean => shell.SCREEN === 'levels';

/** Grants the day's nitro, and lets the tube's level follow the stock. */
export function stepNitroTube(dt: number): void {
  nitroDailyCheck();
  LVNOS.disp = lerp(LVNOS.disp ?? NITROD.left, NITROD.left, Math.min(1, 4 * dt));
}

function tubeFraction(stock: number): number {
  if (LVNOS.disp === null || Math.abs(LVNOS.disp - stock) <= 0.02) return clamp01(stock / NITRO_MAX);
  return Math.round(clamp01(LVNOS.disp / NITRO_MAX) * TUBE_STEPS) / TUBE_STEPS;
}

/** The nitro tube and its refill button. */
export function karNitro(): void {
  if (!lvNitroOn()) return;
  const tube = lvNosTubeRect();
  const fraction = tubeFraction(NITROD.left);
  const count = Math.floor(NITROD.left);
  const empty = count < 1;
  uiSpr('kn2', tube, `${Math.round(1000 * fraction)}|${count}|${empty}`, () =>
    lig3NosTube(tube.x, tube.y, tube.w, tube.h, fraction, count, empty),
  );
  karBtn(lvNitroRect(), _L('DOLDUR'), empty ? HUE.red : HUE.blue, { px: 13 });
}
