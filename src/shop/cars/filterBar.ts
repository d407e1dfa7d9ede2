import { upgradeBlip } from '../../audio/sfx/chimes';
import { monoNow } from '../../core/clock';
import type { Point, Rect } from '../../core/geometry';
import { inRect } from '../../core/geometry';
import { _L } from '../../i18n/text';
import { framed } from '../../shell/draw/panels';
import { asKisa, linesWithin, widthOf, write } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { INK } from '../../shell/palette';
import { shopFAktif, shopFDegis, shopFIz, shopFLabel, shopFSeriler, shopFSifirla, shopVisKeys } from './filters';
import { QUICK_TABS, SERIES, SORT_ORDERS } from './filters.data';
import { shopFGeo } from './layout';
import { SHOPF } from './state';

// The car shop's filter bar, and what stands in for an empty list.

/** A panel that has not been drawn for this long was left behind with the screen. */
const PANEL_LEFT_MS = 600;
const LABEL_SIZES = [10, 9, 8];
export const CHOSEN_FILL = 'rgba(29,58,53,0.96)';

/** A control's box ("kutu"). */
export function shopFKutu(r: Rect, on: boolean, radius = 8): void {
  if (on) framed(r, radius, CHOSEN_FILL, INK.teal, 1.8);
  else framed(r, radius, 'rgba(18,24,33,0.92)', INK.line, 1.2);
}

export const controlInk = (on: boolean): string => (on ? INK.teal : '#aab6c8');

/** Whether a tap hits a control of the bar; they are low, so their zones are larger. */
export const shopFIn = (g: Point, r: Rect): boolean => inRect(g, { x: r.x - 2, y: r.y - 7, w: r.w + 4, h: r.h + 14 });

/** A label made to fit: in the largest size that does, else on two lines, else cut. */
export function shopFFit(text: string, room: number): { size: number; lines: string[] } {
  const size = LABEL_SIZES.find((tried) => widthOf(text, boldFont(tried)) <= room);
  if (size) return { size, lines: [text] };
  const face = boldFont(8);
  const lines = linesWithin(text, room, face);
  const parted = lines.length === 2 && lines.join(' ') === text;
  return { size: 8, lines: parted ? lines : [asKisa(text, room, face)] };
}

function drawControl(r: Rect, label: string, on: boolean): void {
  const { size, lines } = shopFFit(label, r.w - 8);
  const top = r.y + r.h / 2 + 0.5 - ((lines.length - 1) * (size + 2)) / 2;
  shopFKutu(r, on);
  for (let i = 0; i < lines.length; i++) {
    write(lines[i], r.x + r.w / 2, top + i * (size + 2), boldFont(size), controlInk(on), 'center');
  }
}

export function drawCount(right: number, y: number): void {
  write(`${shopVisKeys().length}/${SHOPF.tot}`, right, y, font(10), INK.grey, 'right');
}

/** A panel that has not been on show for a while does not come back. */
export function closeForsakenPanel(): void {
  if (monoNow() - SHOPF.pseen > PANEL_LEFT_MS) SHOPF.panel = '';
}

/** Draws ("çiz") the bar. */
export function shopFCiz(): void {
  const { q, fil, srt, dir, cnt } = shopFGeo();
  QUICK_TABS.forEach(([tab, label], i) => {
    const on = tab === SHOPF.q;
    drawControl(q[i], (on && tab === 'seri' && shopFLabel(SERIES, SHOPF.seri)) || _L(label), on);
  });
  const active = shopFAktif();
  drawControl(fil, active ? `${_L('FİLTRELE')} · ${active}` : _L('FİLTRELE'), active > 0);
  drawControl(srt, shopFLabel(SORT_ORDERS, SHOPF.sort), false);
  drawControl(dir, SHOPF.dir > 0 ? '▲' : '▼', false);
  drawCount(cnt.x, cnt.y);
}

/** Says in `r` that the list is empty ("boş"), if it is. */
export function shopFBos(r: Rect): void {
  SHOPF.bosR = null;
  if (shopVisKeys().length > 0) return;
  const face = font(12);
  const middle = r.x + r.w / 2;
  const lines = linesWithin(_L('Bu filtrelerle araç yok'), r.w - 40, face);
  for (const [i, line] of lines.entries()) write(line, middle, r.y + 44 + 18 * i, face, INK.grey, 'center');
  SHOPF.bosR = { x: r.x + 70, y: r.y + 84, w: r.w - 140, h: 28 };
  drawControl(SHOPF.bosR, _L('TEMİZLE'), true);
}

export const onClearButton = (g: Point): boolean =>
  SHOPF.bosR !== null && shopVisKeys().length === 0 && inRect(g, SHOPF.bosR);

function openPanel(panel: 'f' | 'seri'): void {
  SHOPF.panel = panel;
  SHOPF.pseen = monoNow();
  SHOPF.hit = [];
  SHOPF.pr = null;
  SHOPF.dirty = true;
  shopVisKeys();
}

function nextOrder(): void {
  const index = SORT_ORDERS.findIndex(([order]) => order === SHOPF.sort);
  [SHOPF.sort] = SORT_ORDERS[(index + 1) % SORT_ORDERS.length];
  SHOPF.dir = SHOPF.sort === 'ekl' ? -1 : 1;
}

function panelTap(g: Point): void {
  const zone = SHOPF.hit.find(({ r }) => inRect(g, r));
  if (zone) {
    zone.act();
    shopFDegis();
    upgradeBlip();
  } else if (SHOPF.pr && !inRect(g, SHOPF.pr)) SHOPF.panel = '';
}

function barTap(g: Point): boolean {
  const { q, fil, srt, dir } = shopFGeo();
  const tab = QUICK_TABS.find((_, i) => shopFIn(g, q[i]))?.[0];
  if (tab === 'seri') {
    if (shopFSeriler().length > 0) openPanel('seri');
    return true;
  }
  if (tab) {
    SHOPF.q = tab;
    SHOPF.seri = '';
  } else if (shopFIn(g, fil)) {
    openPanel('f');
    return true;
  } else if (shopFIn(g, srt)) nextOrder();
  else if (shopFIn(g, dir)) SHOPF.dir = SHOPF.dir > 0 ? -1 : 1;
  else if (onClearButton(g)) shopFSifirla();
  else return false;
  shopFDegis();
  upgradeBlip();
  return true;
}

/** True when the tap was the filters'; an open panel takes every tap. */
export function shopFTap(g: Point): boolean {
  try {
    if (!SHOPF.panel) return barTap(g);
    panelTap(g);
    return true;
  } catch (error) {
    SHOPF.panel = '';
    shopFIz('tap', error);
    return false;
  }
}
