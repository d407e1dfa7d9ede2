/** A chapter's levels, page by page. */

import { Y2_ZQR_MIN } from '../../career/levels/championships';
import { chapterOpen } from '../../career/progress/progress';
import { karGorIsaretle } from '../../career/progress/seen';
import { y2Blocked, y2RecText } from '../../career/race/botPace';
import type { ChapterCard } from '../../career/state';
import { KAR, KARG, PROG } from '../../career/state';
import type { Point } from '../../core/geometry';
import { inRect } from '../../core/geometry';
import { clamp } from '../../core/math';
import { CHAPTERS } from '../../drive/level';
import type { Chapter } from '../../drive/types/level';
import { _L } from '../../i18n/text';
import { shell } from '../../shell/state';
import { uiSpr } from '../../shell/uiSprites';
import { myZQR } from '../../vehicle/rating';
import { S } from '../../vehicle/state';
import { screens } from '../state';
import { karIlkYapilmamis } from './chapters';
import { HUE } from './colours';
import { karCerceve, karUst } from './controls';
import { karY100Ciz, karY100Tap } from './hundredRaces';
import { karIkon } from './icons';
import { KG, karSatirR, lvsPW, pageSize } from './layout';
import { karSatir, levelRow, lvsDolumCiz } from './levelRow';
import { karAlt, lvsIpucuCiz } from './listBars';
import { lvsAnim, lvsHoldIptal, lvsSayfaGit, lvsSayfaN } from './listGestures';
import { aimListAtNextLevel, karGeriAdim, listedChapter } from './navigation';
import { LVW } from './state';
import { fittedLine, fittedWidth } from './textFit';

/** A page counts as seen once it has been on show for so many seconds. */
const SEEN_AFTER = 0.5;

function drawLockReason(reason: string): void {
  const { DW } = shell;
  uiSpr('kl', { x: 24, y: 200, w: DW - 48, h: 60 }, reason, () => {
    const setting = { px: 18, min: 12, room: 500, colour: HUE.pale };
    const left = (DW - fittedWidth(reason, setting) - 39) / 2;
    karIkon('kilit', left + 15, 230, 30, HUE.grey);
    fittedLine(reason, left + 39, 231, setting);
  });
}

/** Championship 150: the rating that its next leg asks for. */
function drawRecommendation({ levels }: Chapter): void {
  const { DW } = shell;
  const level = levels[Math.min(PROG.yuz2, levels.length - 1)];
  const gate = y2Blocked() ? `  ·  ${_L('en az ZQR {b}').replace('{b}', `${Y2_ZQR_MIN}`)}` : '';
  const text = y2RecText(level) + gate;
  const colour = myZQR() < (level.rec ?? 0) ? HUE.red : HUE.teal;
  uiSpr('ky', { x: 24, y: 80, w: DW - 48, h: 30 }, `${text}|${colour}`, () =>
    fittedLine(text, DW / 2, 95, { px: 14, min: 11, room: DW - 80, colour, align: 'center' }),
  );
}

/** On a list's first frame: opens the page of level `next`, and notes which levels are new. */
function setUpList(d: ChapterCard, next: number): void {
  screens.LV_PGCH = screens.LCH;
  screens.LV_PAGE = Math.floor(next / pageSize());
  lvsHoldIptal(true);
  Object.assign(LVW, { lpOfs: 0, t0: S.time, snap: KARG.g[d.key] ?? 0, pgKey: '' });
}

/** Pages count as seen in their order only: one beyond the seen levels waits for those before it. */
function markPageSeen({ key, n }: ChapterCard, dt: number): void {
  const pgKey = `${key}|${screens.LV_PAGE}`;
  if (pgKey !== LVW.pgKey) Object.assign(LVW, { pgKey, listT: 0, listOk: false });
  if (LVW.listOk) return;
  LVW.listT += dt;
  LVW.listOk = LVW.listT >= SEEN_AFTER;
  const first = screens.LV_PAGE * pageSize();
  if (LVW.listOk && first <= (KARG.g[key] ?? 0)) karGorIsaretle(key, Math.min(n, first + pageSize()));
}

/** One frame of a list of rows: its first sets it up; then the pages slide, a hold runs on and a page gets seen. */
export function stepList(dt: number): void {
  const d = KAR.d[screens.LCH];
  if (!d?.acik || d.key === 'yuz') return;
  if (screens.LV_PGCH !== screens.LCH) setUpList(d, Math.max(0, karIlkYapilmamis(CHAPTERS[d.i])));
  screens.LV_PAGE = clamp(screens.LV_PAGE, 0, lvsSayfaN() - 1);
  if (!lvsAnim()) markPageSeen(d, dt);
}

function drawPage(d: ChapterCard, page: number, framed: number): void {
  const first = page * pageSize();
  const offset = Math.round(LVW.lpOfs + (page - screens.LV_PAGE) * lvsPW());
  for (let j = Math.max(0, first); j < Math.min(d.n, first + pageSize()); j++) {
    const r = karSatirR(j - first);
    r.x += offset;
    if (r.x + r.w < 0 || r.x > shell.DW) continue;
    karSatir(r, levelRow(d, j));
    lvsDolumCiz(j, r);
    if (j === framed) karCerceve(r, 10);
  }
}

function drawPages(d: ChapterCard, framed: number): void {
  const { ctx } = shell;
  ctx.globalAlpha = 0.5 + 0.5 * Math.min(1, Math.abs(LVW.lpOfs) / lvsPW());
  drawPage(d, screens.LV_PAGE - 1, framed);
  drawPage(d, screens.LV_PAGE + 1, framed);
  ctx.globalAlpha = 1;
  drawPage(d, screens.LV_PAGE, framed);
}

function drawRows(d: ChapterCard, next: number): void {
  const pages = lvsSayfaN();
  if (d.key === 'yuz2') drawRecommendation(CHAPTERS[d.i]);
  drawPages(d, Math.max(0, next));
  lvsIpucuCiz(pages, LVW.lpOfs, lvsPW());
  karAlt(d, next, screens.LV_PAGE, pages);
}

/** Draws the view of the "levels". */
export function karSeviyeCiz(): void {
  const d = KAR.d[screens.LCH];
  if (!d) return;
  const next = d.acik ? karIlkYapilmamis(CHAPTERS[d.i]) : -1;
  karUst(`${d.i + 1}. ${d.ad}  ${d.done}/${d.n}`, true);
  if (d.acik && d.key !== 'yuz') {
    drawRows(d, next);
    return;
  }
  if (d.acik) karY100Ciz(CHAPTERS[d.i]);
  else drawLockReason(d.kilit);
  karAlt(d, next, 0, 1);
}

/** A tap on a row starts nothing: only holding it does. */
export function karSeviyeTap(g: Point): void {
  const { key, levels } = listedChapter();
  if (inRect(g, KG.geriU)) karGeriAdim();
  else if (levels.length === 0 || !chapterOpen(screens.LCH)) return;
  else if (inRect(g, KG.next)) aimListAtNextLevel();
  else if (key === 'yuz') karY100Tap(g);
  else if (inRect(g, KG.pprev)) lvsSayfaGit(screens.LV_PAGE - 1, lvsSayfaN());
  else if (inRect(g, KG.pnext)) lvsSayfaGit(screens.LV_PAGE + 1, lvsSayfaN());
}
