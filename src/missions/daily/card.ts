/** The card (kart) over the race that ends a daily mission. Each mission fills in a record; this draws it. */

import type { Rect } from '../../core/geometry';
import { own } from '../../core/json';
import { framed, slab } from '../../shell/draw/panels';
import { strokePath, tint } from '../../shell/draw/shapes';
import { fittedFont, label, widthOf } from '../../shell/draw/text';
import { boldFont, font, setFont } from '../../shell/fonts';
import { ROAD_Y } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { gorevWrap } from './text';

const GKART = {
  zemin: 'rgba(8,11,16,0.658)',
  ok: '#4ecdc4',
  hata: '#ff6b6b',
  metin: '#e8eef7',
  yardim: '#a9b6c9',
  rankRenk: { S: '#b794f6', A: '#54c47a', B: '#7fd1ff', C: '#c9d3e0' },
};

export interface Card {
  ok?: boolean;
  /** Title, badge and subtitle. */
  baslik?: string;
  baslikPx?: number;
  rozet?: { ad: string; renk: string };
  alt?: string;
  /** The figures, their size and line height, the number of their columns, and their first line from the card's top. */
  satirlar?: [label: string, value: string, colour?: string][];
  satirPx?: number;
  satirH?: number;
  kolon?: 1 | 2;
  satirY?: number;
  rank?: { etiket: string; L: string; P: number };
  rankPx?: number;
  /** Reward and footnote. */
  odul?: { etiket: string; deger: string };
  not?: string;
  dugmeler?: { id: string; metin: string; renk?: string }[];
  /** Its size and top, and the top of its buttons. */
  cw?: number;
  ch?: number;
  cy?: number;
  btnY?: number;
}

const BUTTON = { alone: 340, h: 44, gap: 12, colour: '#54c47a' };

export function gorevKartGeo(K: Card): Rect & { dugmeler: Rect[] } {
  const { cw: w = 420, ch: h = 270, cy: y = ROAD_Y + 20, btnY = y + h - 52, dugmeler = [] } = K;
  const middle = shell.DW / 2;
  const count = dugmeler.length;
  const width = count > 1 ? Math.floor((w - 40 - BUTTON.gap * (count - 1)) / count) : BUTTON.alone;
  const left = middle - (count * (width + BUTTON.gap) - BUTTON.gap) / 2;
  const buttons = dugmeler.map((_, i) => ({ x: left + i * (width + BUTTON.gap), y: btnY, w: width, h: BUTTON.h }));
  return { x: middle - w / 2, y, w, h, dugmeler: buttons };
}

/** Outlined, since the race shows through the card. */
function gkMetin(text: string, x: number, y: number, colour: string): void {
  const { ctx } = shell;
  ctx.lineWidth = 3.2;
  ctx.lineJoin = 'round';
  ctx.strokeStyle = 'rgba(4,6,10,0.78)';
  ctx.strokeText(text, x, y);
  ctx.fillStyle = colour;
  ctx.fillText(text, x, y);
}

function centred(text: string, y: number, face: string, colour: string, shift = 0): void {
  const { ctx } = shell;
  setFont(ctx, face);
  ctx.textAlign = 'center';
  ctx.textBaseline = 'alphabetic';
  gkMetin(text, shell.DW / 2 + shift, y, colour);
}

const badgeWidth = (text: string): number => Math.ceil(widthOf(text, boldFont(12))) + 16;

/** Two lines at most, of which the first keeps clear of the badge. */
export function failureLines(text: string, badge: string | undefined, r: Rect, face: string): string[] {
  const width = r.w - 40;
  const [first] = gorevWrap(text, width - (badge ? 2 * badgeWidth(badge) : 0), face);
  const [second] = gorevWrap(text.slice(first.length).trimStart(), width, face);
  return second ? [first, second] : [first];
}

/** Gives the baseline of its last line. */
function drawTitle({ ok, baslik = '', baslikPx: size = 24, rozet }: Card, r: Rect, accent: string): number {
  const lines = ok ? [baslik] : failureLines(baslik, rozet?.ad, r, boldFont(size));
  const baseline = (line: number) => r.y + size + 8 + line * (size + 2);
  // A won mission's one line keeps clear of the badge, too.
  const face = ok && rozet ? fittedFont(baslik, r.w - 2 * (badgeWidth(rozet.ad) + 22), size, 14, 0.5) : boldFont(size);
  for (const [i, line] of lines.entries()) centred(line, baseline(i), face, accent);
  return baseline(lines.length - 1);
}

function drawBadge({ ad, renk }: NonNullable<Card['rozet']>, r: Rect): void {
  const w = badgeWidth(ad);
  const x = r.x + r.w - 14 - w;
  slab(x, r.y + 7, w, 22, 8, 'rgba(10,13,19,0.80)', renk, 1.5);
  label(ad, x + w / 2, r.y + 18.5, boldFont(12), renk);
}

function drawFigures(K: Card, top: number): void {
  const { alt, satirlar = [], satirPx = 15, satirH = 24, kolon = 1, rank, rankPx = 20 } = K;
  if (alt) centred(alt, top, boldFont(16), GKART.metin);
  const first = alt ? top + 26 : top;
  for (const [i, [name, value, colour = GKART.metin]] of satirlar.entries()) {
    const shift = kolon === 2 ? (i % 2) * 200 - 100 : 0;
    centred(name + value, first + Math.floor(i / kolon) * satirH, font(satirPx), colour, shift);
  }
  if (!rank) return;
  const y = first + Math.ceil(satirlar.length / kolon) * satirH + 6;
  centred(`${rank.etiket}${rank.L}  (${rank.P})`, y, boldFont(rankPx), own(GKART.rankRenk, rank.L) ?? GKART.metin);
}

function drawButton(r: Rect, text: string, colour = BUTTON.colour): void {
  framed(r, 10, '');
  tint(colour, 0.18);
  strokePath(colour, 2);
  label(text, r.x + r.w / 2, r.y + r.h / 2, fittedFont(text, r.w - 16, 16, 10, 1), colour);
}

export function gorevKartCiz(K: Card): void {
  const { ctx } = shell;
  const r = gorevKartGeo(K);
  const accent = K.ok ? GKART.ok : GKART.hata;
  const bottom = r.y + r.h;
  ctx.save();
  framed(r, 16, GKART.zemin, accent, 2.5);
  const titleEnd = drawTitle(K, r, accent);
  if (K.rozet?.ad) drawBadge(K.rozet, r);
  // A title of two lines pushes them down.
  drawFigures(K, Math.max(titleEnd + 22, r.y + (K.satirY ?? 0)));
  if (K.odul) centred(K.odul.etiket + K.odul.deger, bottom - 78, boldFont(15), K.ok ? GKART.ok : GKART.yardim);
  if (K.not) centred(K.not, bottom - (K.odul ? 62 : 66), font(11), GKART.yardim);
  for (const [i, { metin, renk }] of (K.dugmeler ?? []).entries()) drawButton(r.dugmeler[i], metin, renk);
  ctx.restore();
}
