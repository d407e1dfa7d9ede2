/** One row of the level list. */

import { lvlDone, lvlOpen, lvlPassed } from '../../career/progress/progress';
import { lvrGet } from '../../career/progress/ranks';
import type { ChapterCard } from '../../career/state';
import { hexA } from '../../core/color';
import type { Rect } from '../../core/geometry';
import { TAU } from '../../core/math';
import { CHAPTERS } from '../../drive/level';
import type { Rank } from '../../drive/types/level';
import { fmtMoney } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import type { ChapterKey } from '../../rules/rewards';
import { roundRect } from '../../shell/canvas';
import { box, disc, plate, strokePath, tint, withStops } from '../../shell/draw/shapes';
import { label } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { shell } from '../../shell/state';
import { uiSpr } from '../../shell/uiSprites';
import { screens } from '../state';
import { karGorselHazir, karGorselResim } from './chapterArt';
import { HUE, KAR_RC } from './colours';
import { gloss, innerBorder, karHap } from './controls';
import type { IconKind } from './icons';
import { karIkon } from './icons';
import { KG, pageSize } from './layout';
import { LVW } from './state';
import { fittedLine } from './textFit';

const RADIUS = 10;
/** The share of a row that the chapter's picture takes, and into how many rows it is cut. */
const VIEW = { share: 0.62, stripes: 4 };

/** What a row shows of level `j`: its title and reward, and where the player stands with it. */
interface LevelRow {
  key: ChapterKey;
  j: number;
  t: string;
  r: number;
  /** `pass`: skipped with a pass; `gap`: left behind. */
  state: 'done' | 'pass' | 'gap' | 'open' | 'locked';
  rank: Rank | '';
  /** Not seen before. */
  yeni: boolean;
}

interface RowLook {
  fill: string;
  border: string;
  ink: string;
  icon?: IconKind;
  note(row: LevelRow): string;
}

const LOOKS: Record<LevelRow['state'], RowLook> = {
  done: { fill: HUE.won, border: HUE.green, ink: HUE.green, note: () => _L('TAMAMLANDI') },
  pass: { fill: '#221a2b', border: HUE.purple, ink: HUE.purple, icon: 'cift', note: () => `${_L('GEÇİLDİ')} · PASS` },
  gap: { fill: HUE.panel, border: HUE.red, ink: HUE.red, icon: 'uyari', note: () => _L('TAMAMLANMADI') },
  open: { fill: HUE.panel, border: HUE.dim, ink: HUE.pale, note: (row) => `🪙 ${fmtMoney(row.r)}` },
  locked: { fill: HUE.sunken, border: HUE.dim, ink: HUE.grey, note: () => _L('KİLİTLİ') },
};

function stateOf({ key, mx }: ChapterCard, j: number): LevelRow['state'] {
  if (lvlDone(key, j)) return 'done';
  if (lvlPassed(key, j)) return 'pass';
  if (!lvlOpen(key, j)) return 'locked';
  return j < mx ? 'gap' : 'open';
}

export function levelRow(d: ChapterCard, j: number): LevelRow {
  const { t, r } = CHAPTERS[d.i].levels[j];
  const state = stateOf(d, j);
  return { key: d.key, j, t, r, state, rank: state === 'done' ? lvrGet(d.key, j) : '', yeni: j >= LVW.snap };
}

function drawMedal(x: number, y: number, { state, rank, j }: LevelRow): void {
  const { ctx } = shell;
  const earned = rank ? KAR_RC[rank] : HUE.green;
  disc(HUE.night, x, y, 22);
  if (state === 'done') tint(earned, 0.2);
  gloss({ x, y: y - 22, w: 0, h: 44 }, 0.14);
  ctx.beginPath();
  ctx.arc(x, y, 21, 0, TAU);
  strokePath(state === 'done' ? earned : state === 'locked' ? HUE.dim : HUE.grey, 2.5);
  if (rank) label(rank, x, y + 1, boldFont(22), earned);
  else if (state === 'done') karIkon('tik', x, y, 22, earned);
  else if (state === 'locked') karIkon('kilit', x, y - 1, 20, HUE.grey);
  else label(String(j + 1), x, y + 1, boldFont(j + 1 < 100 ? 18 : 15), HUE.pale);
}

/** The right of a row shows the chapter's picture: another stripe of it in each, so that a page adds up to the whole. */
function drawView(r: Rect, { key, j, state }: LevelRow, fill: string): void {
  const { ctx } = shell;
  const stripe = Math.floor((j % pageSize()) / KG.lc);
  const view = { x: r.x + (1 - VIEW.share) * r.w, y: r.y - stripe * r.h, w: VIEW.share * r.w, h: VIEW.stripes * r.h };
  ctx.save();
  roundRect(r.x, r.y, r.w, r.h, RADIUS);
  ctx.clip();
  karGorselResim(key, view, state === 'locked');
  const fade = withStops(ctx.createLinearGradient(view.x, 0, view.x + view.w, 0), [
    [0, fill],
    [0.45, hexA(fill, 0.8)],
    [1, hexA(fill, state === 'open' ? 0.15 : 0.5)],
  ]);
  box(fade, view.x - 1, r.y, view.w + 1, r.h);
  ctx.restore();
}

/** A row, drawn "raw": without the sprite cache. */
export function karSatirHam(r: Rect, row: LevelRow): void {
  const { fill, border, ink, icon, note } = LOOKS[row.state];
  const [left, right] = [r.x + 68, r.x + r.w];
  const room = right - 12 - left;
  plate(fill, r.x, r.y, r.w, r.h, RADIUS);
  drawView(r, row, fill);
  innerBorder(r, RADIUS, row.state === 'done' ? hexA(border, 0.5) : border, row.state === 'gap' ? [7, 4] : []);
  drawMedal(r.x + 34, r.y + r.h / 2, row);

  const colour = row.state === 'locked' ? HUE.grey : HUE.white;
  fittedLine(`${row.j + 1}. ${row.t}`, left, r.y + 23, { px: 18, min: 11, room: room - (row.yeni ? 70 : 0), colour });
  const indent = icon ? 22 : 0;
  if (icon) karIkon(icon, left + 8, r.y + 46, 15, ink);
  fittedLine(note(row), left + indent, r.y + 47, { px: 14, min: 9, room: room - indent, colour: ink });
  if (row.yeni) karHap(right - 8, r.y + 7, _L('YENİ'), HUE.purple, null, 70, true);
}

/** Draws a row ("satır") of the level list. */
export function karSatir(r: Rect, row: LevelRow): void {
  uiSpr('ks', r, `${row.key}|${row.j}|${row.state}|${row.rank}|${row.yeni}|${row.t}|${karGorselHazir(row.key)}`, () =>
    karSatirHam(r, row),
  );
}

/** The "fill" that runs across level `j`'s row while it is held, and drains when it is let go. */
export function lvsDolumCiz(j: number, r: Rect): void {
  const { ctx } = shell;
  const fill = LVW.hold ?? LVW.holdVis;
  if (fill?.j !== j || fill.pg !== screens.LV_PAGE || fill.p <= 0) return;
  const width = Math.round(r.w * fill.p);
  ctx.save();
  roundRect(r.x, r.y, r.w, r.h, RADIUS);
  ctx.clip();
  box('rgba(78,205,196,0.30)', r.x, r.y, width, r.h);
  if (width > 2) box(HUE.teal, r.x + width - 3, r.y, 3, r.h);
  ctx.restore();
  if (LVW.hold) innerBorder(r, RADIUS, HUE.teal);
}
