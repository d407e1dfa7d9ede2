/** The level list under the finger: a swipe turns the pages, and holding a row starts its level. */

import { upgradeBlip } from '../../audio/sfx/chimes';
import { chapterOpen, lvlOpen } from '../../career/progress/progress';
import { startLevel } from '../../career/run/start';
import { KAR } from '../../career/state';
import { monoNow } from '../../core/clock';
import type { Point } from '../../core/geometry';
import { inRect } from '../../core/geometry';
import { clamp, clamp01 } from '../../core/math';
import { pointerMap, shell } from '../../shell/state';
import { screens } from '../state';
import { karHareketAz } from './controls';
import { karSatirR, lvsPW, pageSize } from './layout';
import { careerWindowOpen, listedChapter } from './navigation';
import type { Hold, Press } from './state';
import { LVW } from './state';
import { dropLostPress, RESISTANCE, SWIPE_FROM, settling, trackSpeed, viewStillOpen } from './swipe';

/** How long a level's row must be held to start it. */
export const LVS_HOLD_MS = 400;
/** A full fill drains in so many seconds. */
const DRAIN_SECONDS = 0.18;
/** A finger that strays further lets go of its row. */
const HOLD_SLACK = 12;
/** While the pages are further out than this they are still sliding, and take no hold. */
const AT_REST = 4;
/** A swipe turns the page when it has pulled it this share of the way, or is this fast (units per ms). */
const TURN = { share: 0.22, speed: 0.35 };

/** Whether the list is "fit" for swipes and holds. */
export function lvsUygun(): boolean {
  const { key, levels } = listedChapter();
  return levels.length > 0 && key !== 'yuz' && (KAR.d[screens.LCH]?.acik ?? chapterOpen(screens.LCH));
}

/** The number of "pages". */
export const lvsSayfaN = (): number => Math.max(1, Math.ceil(listedChapter().levels.length / pageSize()));

/** "Cancels" the hold. Its fill drains, unless it is to go at once. */
export function lvsHoldIptal(atOnce = false): void {
  const { hold } = LVW;
  LVW.hold = null;
  if (atOnce) LVW.holdVis = null;
  else if (hold) LVW.holdVis ??= { j: hold.j, pg: hold.pg, p: hold.p };
}

/** Goes to a page; the rows slide there from where they are. */
export function lvsSayfaGit(wanted: number, pages: number): void {
  const page = clamp(Math.trunc(wanted), 0, pages - 1);
  if (page === screens.LV_PAGE) return;
  lvsHoldIptal(true);
  LVW.lpOfs = karHareketAz() ? 0 : LVW.lpOfs + (page - screens.LV_PAGE) * lvsPW();
  screens.LV_PAGE = page;
}

/** "Begins" a hold if the press is on an open row. */
export function lvsHoldBasla(m: Press, g: Point): void {
  const { key, levels } = listedChapter();
  LVW.hold = null;
  if (Math.abs(LVW.lpOfs) > AT_REST) return;
  for (let slot = 0; slot < pageSize(); slot++) {
    const j = screens.LV_PAGE * pageSize() + slot;
    const r = karSatirR(slot);
    if (j < levels.length && inRect(g, r) && lvlOpen(key, j))
      LVW.hold = { m, j, r, pg: screens.LV_PAGE, t0: monoNow(), p: 0 };
  }
}

/** The finger has "moved". */
export function lvsHareket(m: Press, g: Point): void {
  const dx = g.x - m.x0;
  const [sideways, upright] = [Math.abs(dx), Math.abs(g.y - m.y0)];
  m.g = g;
  m.moved ||= sideways > SWIPE_FROM && sideways >= upright;
  const strayed = m.moved || Math.max(sideways, upright) > HOLD_SLACK;
  if (LVW.hold?.m === m && (strayed || !inRect(g, LVW.hold.r))) lvsHoldIptal();
  if (m.moved) {
    const offset = m.ofs0 + dx;
    const beyondEnd = screens.LV_PAGE === (offset > 0 ? 0 : lvsSayfaN() - 1);
    LVW.lpOfs = beyondEnd ? offset * RESISTANCE : offset;
  }
  trackSpeed(m, g.x);
}

function settlePages({ vx }: Press): void {
  const before = screens.LV_PAGE;
  const farEnough = TURN.share * lvsPW();
  if (LVW.lpOfs < -farEnough || vx < -TURN.speed) lvsSayfaGit(before + 1, lvsSayfaN());
  else if (LVW.lpOfs > farEnough || vx > TURN.speed) lvsSayfaGit(before - 1, lvsSayfaN());
  if (screens.LV_PAGE !== before) upgradeBlip();
  if (karHareketAz()) LVW.lpOfs = 0;
}

/** The finger has "let go", or the system has cancelled it. */
export function lvsBirak(m: Press): void {
  if (LVW.hold?.m === m) lvsHoldIptal();
  if (!viewStillOpen(m)) LVW.lpOfs = 0;
  else if (m.moved) settlePages(m);
}

/** Runs the hold on; true when it has started its level. The finger is then used up. */
function advanceHold(hold: Hold): boolean {
  if (LVW.drag !== hold.m || hold.pg !== screens.LV_PAGE || careerWindowOpen()) {
    lvsHoldIptal();
    return false;
  }
  LVW.holdVis = null;
  hold.p = clamp01((monoNow() - hold.t0) / LVS_HOLD_MS);
  if (hold.p < 1) return false;
  LVW.hold = LVW.drag = null;
  pointerMap.delete(hold.m.pid);
  if (!lvlOpen(listedChapter().key, hold.j)) return false;
  startLevel(screens.LCH, hold.j);
  return true;
}

/** One frame of the sliding pages, the hold and the draining fill; true when a level has started. */
export function lvsAnim(): boolean {
  dropLostPress();
  if (!LVW.drag?.moved) {
    LVW.lpOfs -= LVW.lpOfs * settling();
    if (Math.abs(LVW.lpOfs) < 0.5) LVW.lpOfs = 0;
  }
  if (LVW.hold && advanceHold(LVW.hold)) return true;
  if (LVW.holdVis) {
    LVW.holdVis.p -= shell.FDT / DRAIN_SECONDS;
    if (LVW.holdVis.p <= 0 || karHareketAz()) LVW.holdVis = null;
  }
  return false;
}
