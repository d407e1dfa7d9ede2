/** The career screen: which view and window is drawn, and how a press becomes a swipe, a hold or a tap. */

import { upgradeBlip } from '../../audio/sfx/chimes';
import { spDailyOn } from '../../career/progress/daily';
import { DLYW, KAR } from '../../career/state';
import { monoNow } from '../../core/clock';
import type { Point } from '../../core/geometry';
import { inRect } from '../../core/geometry';
import { navPush } from '../../shell/navigation';
import { pointerMap } from '../../shell/state';
import { UISPR } from '../../shell/uiSprites';
import { levelsTap } from '../hooks';
import { Y2W } from '../state';
import { drawCareerBackdrop } from './backdrop';
import { dragCards, karKartlarCiz, karKartTap, settleCards } from './carousel';
import { KG, lvNitroRect } from './layout';
import { karSeviyeCiz, karSeviyeTap } from './levelList';
import { lvsBirak, lvsHareket, lvsHoldBasla, lvsUygun } from './listGestures';
import { careerWindowOpen, reviveSprites } from './navigation';
import type { Press } from './state';
import { LVW } from './state';
import { stillDown, viewStillOpen } from './swipe';
import { dailyWinTap, drawDailyWin, drawY2Win } from './windows';

/** Between the bars a press acts on release, once it is known not to be a swipe; on them it acts at once. */
const BETWEEN_BARS = { top: 64, bottom: 470 };
/** A finger that has been still for so long no longer keeps others away. */
const OWNER_LOST_MS = 2500;
const SPRITES_REST_MS = 1500;

function restSpriteCache(): void {
  if (UISPR.offScr !== 'levels') {
    KAR.offT = 0;
    return;
  }
  KAR.offT ||= monoNow();
  if (monoNow() - KAR.offT > SPRITES_REST_MS) reviveSprites();
}

/** The career map and its level list. */
export function drawLevels(): void {
  drawCareerBackdrop();
  restSpriteCache();
  if (LVW.gor === 'seviye') karSeviyeCiz();
  else karKartlarCiz();
  if (DLYW.on) drawDailyWin();
  if (Y2W.on) drawY2Win();
}

levelsTap.define(function levelsTap(g: Point): void {
  if (Y2W.on) Y2W.on = false;
  else if (DLYW.on) dailyWinTap(g);
  else if (spDailyOn() && inRect(g, KG.daily)) {
    DLYW.on = true;
    upgradeBlip();
  } else if (inRect(g, lvNitroRect())) {
    navPush('market');
    upgradeBlip();
  } else if (LVW.gor === 'seviye') karSeviyeTap(g);
  else karKartTap(g);
});

function karSurukleHareket(m: Press, g: Point): void {
  if (LVW.drag !== m) return;
  if (m.lv) lvsHareket(m, g);
  else dragCards(m, g);
}

function karSurukleBirak(m: Press, up: boolean): void {
  if (LVW.drag !== m) return;
  LVW.drag = null;
  if (m.lv) lvsBirak(m, up);
  else if (!viewStillOpen(m)) return;
  else if (m.moved) settleCards(m);
  else if (up) levelsTap(m.g);
}

function newPress(g: Point, pid: number, lv: boolean): Press {
  const m: Press = {
    type: 'karswipe',
    pid,
    lv,
    x0: g.x,
    y0: g.y,
    p0: LVW.p,
    ofs0: LVW.lpOfs,
    moved: false,
    g,
    lx: g.x,
    lt: monoNow(),
    vx: 0,
    move: (to) => karSurukleHareket(m, to),
    release: (up) => karSurukleBirak(m, up),
  };
  return m;
}

/** True when the career map takes a touch as a drag, which it puts into `pointerMap`. */
export function karSurukleBasla(g: Point, pointerId: number): boolean {
  const inList = LVW.gor === 'seviye';
  if (careerWindowOpen() || (inList && !lvsUygun())) return false;
  if (g.y < BETWEEN_BARS.top || g.y >= BETWEEN_BARS.bottom) return false;
  const owner = LVW.drag;
  if (owner && stillDown(owner)) {
    if (monoNow() - owner.lt < OWNER_LOST_MS) return true;
    pointerMap.delete(owner.pid);
  }
  LVW.drag = newPress(g, pointerId, inList);
  pointerMap.set(pointerId, LVW.drag);
  if (inList) lvsHoldBasla(LVW.drag, g);
  return true;
}
