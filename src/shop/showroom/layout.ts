import type { Point, Rect } from '../../core/geometry';
import { clamp } from '../../core/math';
import { starterPending } from '../../firstrun/flags';
import { R } from '../../shell/canvas';
import { shell } from '../../shell/state';
import { SHOPF } from '../cars/state';
import { SHOP } from '../state';
import { ASEC } from './state';

// Where everything in the showroom stands. The rectangles are updated in place when the screen changes.

/** The height of the showroom's strip. */
export const AS_SH = 88;
/** The width of a small card in the strip. */
export const AS_KW = 132;
/** The gap after a small card. */
export const AS_KG = 8;
export const STRIP_PITCH = AS_KW + AS_KG;

const MARGIN = 12;
const BAR_H = 30;
const ONE_ROW_FROM = 900;

export interface FilterBar {
  /** Quick tabs; the buttons for filters, order and direction; the counter's right end. */
  q: Rect[];
  fil: Rect;
  srt: Rect;
  dir: Rect;
  cnt: Point;
}

interface ShowroomBar extends FilterBar {
  /** The buttons for all cars and for the skin shop; the card view has none for the latter. */
  tum: Rect;
  kap: Rect | null;
  /** The tops of its rows; the same when there is one. */
  y1: number;
  y2: number;
}

function barOf(cardView: boolean): ShowroomBar {
  const { DW, DH } = shell;
  const twoRows = DW < ONE_ROW_FROM;
  const rowStep = twoRows ? 36 : 0;
  const y1 = cardView ? 52 : DH - 40 - rowStep;
  const y2 = y1 + rowStep;
  const right = DW - MARGIN;
  const from = cardView || twoRows ? MARGIN : 154;
  const to = twoRows ? right : right - 160;
  const tab = Math.round(clamp((to - from - 112) / 7.4, 46, 96));
  const button = Math.round(1.2 * tab);
  const at = (x: number, w: number): Rect => ({ x, y: y1, w, h: BAR_H });
  const fil = at(from + 5 * (tab + 4) + 4, button);
  const srt = at(fil.x + button + 4, button);
  const dir = at(srt.x + button + 4, 30);
  return {
    q: [0, 1, 2, 3, 4].map((i) => at(from + i * (tab + 4), tab)),
    fil,
    srt,
    dir,
    cnt: { x: dir.x + 80, y: y1 + 15.5 },
    tum: { x: right - 150, y: y2, w: 150, h: BAR_H },
    kap: cardView ? null : { x: MARGIN, y: y2, w: 132, h: BAR_H },
    y1,
    y2,
  };
}

const BARS = [R(() => barOf(false)), R(() => barOf(true))];

/** The filter bar of the showroom (0) or the card view (1). */
export const asFGeo = (view = ASEC.kart): ShowroomBar => BARS[view];

const STAGE = R((): Rect => ({ x: MARGIN, y: 50, w: shell.DW - 2 * MARGIN, h: Math.max(160, BARS[0].y1 - 154) }));
const STRIP = R((): Rect => ({ ...STAGE, y: STAGE.y + STAGE.h + 8, h: AS_SH }));
const SWIPE_AREA = R(
  (): Rect => ({ x: STAGE.x + 56, y: STAGE.y + 136, w: STAGE.w - 112, h: Math.max(0, STAGE.h - 202) }),
);
const CARD_AREA = R((): Rect => {
  const y = BARS[1].y2 + 70;
  return { x: MARGIN, y, w: STAGE.w, h: Math.max(60, shell.DH - y - 8) };
});

/** The showroom's stage ("vitrin"). */
export const asVit = (): Rect => STAGE;
/** The showroom's strip ("şerit"). */
export const asSerit = (): Rect => STRIP;
/** The part of the stage that takes swipes. */
export const asSahneAlan = (): Rect => SWIPE_AREA;
/** The area of the showroom's large cards. */
export const asKartAlan = (): Rect => CARD_AREA;

/** During the first ("ilk") run a notice takes some of the stage. */
export const asIlk = (): boolean => starterPending();

/** The car's width, before its own size factor. */
export const asCw = (stage: Rect): number => Math.min(0.6 * stage.w, 680) * (asIlk() ? 0.8 : 1);

/** The line on which the car stands. */
export const asGy = (stage: Rect): number => stage.y + stage.h - (asIlk() ? 118 : 66);

/** The arrow ("ok") to the previous (-1) or next car. */
export function asOk(direction: number): Rect {
  return { x: direction < 0 ? STAGE.x + 8 : STAGE.x + STAGE.w - 52, y: asGy(STAGE) - 96, w: 44, h: 64 };
}

/** The length of the stat bars, and the panel that holds them. */
export const statBarWidth = (stage: Rect): number => (stage.w < 700 ? 100 : 150);
export function statPanel(stage: Rect): Rect {
  const w = 200 + statBarWidth(stage);
  return { x: stage.x + stage.w - 12 - w, y: stage.y + 12, w, h: 82 };
}

/** The row of paints ("boya") under the stage's panel of figures, before which the tags end. */
export function asBoyaR(): Rect {
  const { x, w } = statPanel(STAGE);
  return { x, y: STAGE.y + 100, w: Math.min(w - 110, 230), h: 24 };
}

/** How far the strip scrolls. */
export const asSxMax = (): number => Math.max(0, SHOPF.c.length * STRIP_PITCH + AS_KG - STRIP.w);

/** The scroll that centres a card: its target ("hedef"). */
export const asSxHedef = (index: number): number =>
  clamp(AS_KG + STRIP_PITCH * index + AS_KW / 2 - STRIP.w / 2, 0, asSxMax());

/** Eases the strip to the selected car, if that is listed. */
export function aimStrip(): void {
  const index = SHOPF.c.indexOf(SHOP.sel);
  if (index < 0) return;
  ASEC.sxT = asSxHedef(index);
  ASEC.vx = 0;
}
