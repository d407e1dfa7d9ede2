/** Where things lie on the career screen. */

import type { Rect } from '../../core/geometry';
import { clamp } from '../../core/math';
import { CHAPTERS } from '../../drive/level';
import { R } from '../../shell/canvas';
import { shell } from '../../shell/state';
import { LVW } from './state';

const ARROW = 44;
const ROWS = 4;
const ROW = { top: 128, h: 68, step: 76, gap: 12 };
const THREE_COLUMNS_FROM = 1300;

export const KG = R(() => {
  const { DW } = shell;
  const middle = Math.round(DW / 2);
  const lc = DW < THREE_COLUMNS_FROM ? 2 : 3;
  const lw = Math.floor((DW - 48 - (lc - 1) * ROW.gap) / lc);
  const arrow = (x: number, y: number): Rect => ({ x, y, w: ARROW, h: ARROW });
  return {
    /** Size and top of the large card, and of the small ones. */
    BW: 340,
    BH: 400,
    by: 66,
    KW: 240,
    KH: 300,
    ky: 116,
    /** The "steps" between the cards' centres: from the large one to the next, and between small ones. */
    adim1: 306,
    adim2: 256,
    /** The back buttons of the cards and of the list, and the daily challenge's. */
    geriK: arrow(12, 12),
    geriU: { x: 12, y: 12, w: 172, h: 44 },
    daily: { x: DW - 188, y: 12, w: 176, h: 44 },
    /** The carousel's left and right arrow, and its dots. */
    sol: arrow(middle - 161, 478),
    sag: arrow(middle + 117, 478),
    nokta: { x: middle - 108, y: 486, w: 216, h: 28 },
    /** The list's page arrows and label, and the button for the next level. */
    pprev: arrow(24, 480),
    plbl: { x: 76, y: 480, w: 120, h: 44 },
    pnext: arrow(204, 480),
    next: { x: 260, y: 480, w: clamp(DW - 550, 200, 320), h: 44 },
    /** The list's columns: how many, how wide, and where the first begins. */
    lc,
    lw,
    lx: Math.round((DW - lc * lw - (lc - 1) * ROW.gap) / 2),
  };
});

export const lvNosTubeRect = (): Rect => ({ x: shell.DW - 266, y: 490, w: 150, h: 34 });
export const lvNitroRect = (): Rect => ({ x: lvNosTubeRect().x + 158, y: 485, w: 96, h: 44 });

/** A card's rectangle; `buyuk` for the large one. */
export interface CardRect extends Rect {
  buyuk: boolean;
}

/** Where chapter `k`'s card stands now. */
export function karKartR(k: number): CardRect {
  const buyuk = k === Math.round(LVW.p);
  const away = Math.abs(k - LVW.p);
  const offset = Math.sign(k - LVW.p) * (away <= 1 ? away * KG.adim1 : KG.adim1 + (away - 1) * KG.adim2);
  const w = buyuk ? KG.BW : KG.KW;
  return { x: Math.round((shell.DW - w) / 2 + offset), y: buyuk ? KG.by : KG.ky, w, h: buyuk ? KG.BH : KG.KH, buyuk };
}

/** The large card's areas for "continue" and for the "levels". */
export const karDevamR = (r: Rect): Rect => ({ x: r.x + 16, y: r.y + r.h - 116, w: r.w - 32, h: 48 });
/** The button at the foot of a chapter's card. */
export const karSeviR = (r: Rect): Rect => ({ x: r.x + 16, y: r.y + r.h - 60, w: r.w - 32, h: 44 });

export const pageSize = (): number => KG.lc * ROWS;

/** From one page to the next: the next one's first column shows as a sliver. */
export const lvsPW = (): number => Math.max(200, shell.DW - 36);

/** The "row" in a slot of the page. */
export const karSatirR = (slot: number): Rect => ({
  x: KG.lx + (slot % KG.lc) * (KG.lw + ROW.gap),
  y: ROW.top + Math.floor(slot / KG.lc) * ROW.step,
  w: KG.lw,
  h: ROW.h,
});

/** Championship 100's arrows and start button. */
export const Y100_L = R((): Rect => ({ x: shell.DW / 2 - 330, y: 290, w: 56, h: 70 }));
export const Y100_R = R((): Rect => ({ x: shell.DW / 2 + 274, y: 290, w: 56, h: 70 }));
export const Y100_GO = R((): Rect => ({ x: shell.DW / 2 - 130, y: 352, w: 260, h: 44 }));

/** A view's "touch" targets by name, for checking that a thumb reaches them all. */
export function karDokunma(view: typeof LVW.gor): [name: string, area: Rect][] {
  const targets: Record<string, Rect> = {};
  if (view === 'seviye') {
    targets.geri = KG.geriU;
    for (let slot = 0; slot < pageSize(); slot++) targets[`satir${slot}`] = karSatirR(slot);
    Object.assign(targets, { sirada: KG.next, onceki: KG.pprev, sonraki: KG.pnext });
  } else {
    const centre = Math.round(LVW.p);
    const large = karKartR(centre);
    Object.assign(targets, { geri: KG.geriK, sol: KG.sol, sag: KG.sag });
    Object.assign(targets, { devam: karDevamR(large), seviyeler: karSeviR(large) });
    for (const k of CHAPTERS.keys()) {
      const r = karKartR(k);
      if (!r.buyuk && r.x >= 0 && r.x + r.w <= shell.DW) targets[`yan${k - centre}`] = r;
    }
  }
  return Object.entries({ ...targets, gunluk: KG.daily, doldur: lvNitroRect(), tup: lvNosTubeRect() });
}
