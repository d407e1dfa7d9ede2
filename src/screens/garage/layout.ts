import type { Point, Rect } from '../../core/geometry';
import { mechList } from '../../garage/levels';
import { AIRK, garage } from '../../garage/state';
import { R } from '../../shell/canvas';
import { UIM } from '../../shell/margins';
import { shell } from '../../shell/state';

// Where everything in the garage stands. Drawing and tapping use the same rectangles.

/** Room kept for the balances at the top right. */
const GAR_MONEY_W = 252;
/** The garage art's aspect, and the heights of the label row and the stat card under it. */
const GAR_AR = 1376 / 768;
const GAR_LBL_H = 34;
const GAR_STAT_H = 58;
const COLUMN_TOP = 56;
const COLUMN_H = 472;
const YG_GRID_Y = 112;
const COMPACT_FROM_CARDS = 11;

const topButton = (fromMoney: number, w: number): Rect => ({ x: shell.DW - GAR_MONEY_W - fromMoney, y: 12, w, h: 34 });

export const TAB_CARS = R(() => topButton(462, 176));
export const TUNE_BTN = R(() => topButton(278, 130));
export const DYNO_BTN = R(() => topButton(140, 140));

/** The width left of the panel, less a gap on either side. */
export const garColW = (): number => Math.max(420, shell.DW - 476);

/** The frame of the car's picture. */
export const SIDE_VIEW = R((): Rect => {
  const below = GAR_LBL_H + GAR_STAT_H;
  const h = Math.min(garColW() / GAR_AR, COLUMN_H - below);
  const w = h * GAR_AR;
  const x = 14 + (garColW() - w) / 2;
  const y = COLUMN_TOP + (COLUMN_H - h - below) / 2;
  return { x: Math.round(x), y: Math.round(y), w: Math.round(w), h: Math.round(h) };
});

/** The middle of the part label under the picture. */
export const garLabelY = (): number => SIDE_VIEW.y + SIDE_VIEW.h + 19;

/** The garage's repair card. */
export const YG_REPAIR = R(
  (): Rect => ({ x: SIDE_VIEW.x + 10, y: SIDE_VIEW.y + SIDE_VIEW.h - 72, w: SIDE_VIEW.w - 20, h: 62 }),
);

/** The horn card of the body tab. */
export const airkGarRect = (): Rect => ({ x: SIDE_VIEW.x + SIDE_VIEW.w - 186, y: SIDE_VIEW.y + 10, w: 176, h: 44 });

/** The right-hand panel: left edge, width, and the band of the detail card. */
export const YG = R(() => ({ px: shell.DW - 432 - UIM, pw: 420, detY: 372, detH: 156 }));

export const ygTabRect = (i: number): Rect => ({ x: YG.px + (i * YG.pw) / 4, y: 60, w: YG.pw / 4, h: 40 });

/** The performance tab shows the air suspension as one more card. */
export const airkMechOn = (): boolean => AIRK.on && shell.SCREEN === 'garage' && garage.GTAB === 'mech';
/** How many cards the performance tab has, with the air suspension's if it shows. */
export const airkMechCnt = (parts: number): number => parts + (airkMechOn() ? 1 : 0);

/** The grid is so long that the detail card must give way. */
export const airkMechCompact = (): boolean => airkMechOn() && mechList().length + 1 >= COMPACT_FROM_CARDS;

/** Row pitch and card height of a grid of `count` cards. */
export function ygGridStep(count: number): { gap: number; h: number } {
  const rows = Math.max(1, Math.ceil(count / 2));
  const band = YG.detY - 8 - YG_GRID_Y;
  if (rows <= 4 || rows * 56 <= band) return { gap: 56, h: 50 };
  if (airkMechOn() && rows <= 6) return { gap: rows === 5 ? 50 : 48, h: 44 };
  const gap = Math.floor(band / rows);
  return { gap, h: Math.max(34, gap - 6) };
}

export function ygGridRect(i: number, count: number): Rect {
  const { gap, h } = ygGridStep(count);
  const w = (YG.pw - 8) / 2;
  return { x: YG.px + (i % 2) * (w + 8), y: YG_GRID_Y + Math.floor(i / 2) * gap, w, h };
}

/** The air suspension's card follows the last part's. */
export const airkMechRect = (parts: number): Rect | null => (airkMechOn() ? ygGridRect(parts, parts + 1) : null);

/** The detail card and its buttons: upgrades use `act2` and `act`, body parts the arrows and `act`. */
export function ygRects(): Record<'card' | 'prev' | 'next' | 'act' | 'act2', Rect> {
  const compact = airkMechCompact();
  const card = { x: YG.px, y: compact ? 404 : YG.detY, w: YG.pw, h: compact ? 124 : YG.detH };
  const button = (x: number, w: number): Rect => ({ x: YG.px + x, y: card.y + (compact ? 66 : 96), w, h: 46 });
  return { card, prev: button(16, 46), next: button(226, 46), act: button(YG.pw - 148, 132), act2: button(16, 132) };
}

const DETAIL_ROWS = { t: 24, d: 44, d2: 61, pip: 60, pipH: 12, nx: 80, pipT0: 46, pipT1: 82, tst: 80 };
const COMPACT_ROWS = { t: 18, d: 38, d2: 52, pip: 50, pipH: 8, nx: 118, pipT0: 40, pipT1: 62, tst: 96 };

/** Rows of the detail card below its top: title, two lines, the level bar with its tap band, next level, fine print. */
export const ygDetOf = (): typeof DETAIL_ROWS => (airkMechCompact() ? COMPACT_ROWS : DETAIL_ROWS);

/** An upgrade's gem and coin pair reaches left up to the remove button. */
export function ygUpgPairLx(): number {
  const { act2 } = ygRects();
  return act2.x + act2.w + 8;
}

/** The carousel's and the paint tab's rows and card sizes. */
export const YC = {
  hdrY: 122,
  cardY: 144,
  sideW: 118,
  sideH: 112,
  midW: 154,
  midH: 140,
  navY: 300,
  navH: 44,
  actY: 400,
  actH: 60,
};

/** The layout of the garage's carousel. */
export function ygCarRects(): Record<'left' | 'middle' | 'right' | 'prev' | 'next' | 'act', Rect> {
  const side = (x: number): Rect => ({
    x: YG.px + x,
    y: YC.cardY + (YC.midH - YC.sideH) / 2,
    w: YC.sideW,
    h: YC.sideH,
  });
  const arrow = (x: number): Rect => ({ x: YG.px + x, y: YC.navY, w: 56, h: YC.navH });
  return {
    left: side(6),
    middle: { x: YG.px + (YG.pw - YC.midW) / 2, y: YC.cardY, w: YC.midW, h: YC.midH },
    right: side(296),
    prev: arrow(14),
    next: arrow(350),
    act: { x: YG.px + 14, y: YC.actY, w: YG.pw - 28, h: YC.actH },
  };
}

/** The swatch of a paint. */
export function ygPaintSw(k: number): Point & { r: number } {
  return { x: YG.px + 30 + (k % 9) * 44, y: 170 + Math.floor(k / 9) * 54, r: 20 };
}

/** The underglow's button, and the line of its colour dots. */
export function ygNeonRects(): { act: Rect; dotY: number } {
  return { act: { x: YG.px + YG.pw - 150, y: 334, w: 136, h: 46 }, dotY: 371 };
}
