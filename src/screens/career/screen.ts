/** The career screen: which view and window is drawn, and how a press becomes a swipe, a hold or a tap. */

import { upgradeBlip } from '../../audio/sfx/chimes';
import { spDailyOn } from '../../career/progress/daily';
import { DLYW, KAR, Y2W } from '../../career/state';
import { monoNow } from '../../core/clock';
import type { Point } from '../../core/geometry';
import { inRect } from '../../core/geometry';
import { navPush, navReset } from '../../shell/navigation';
import { drawPart } from '../../shell/rehearse';
import type { Screen } from '../../shell/screen';
import { pointerMap } from '../../shell/state';
import { UISPR } from '../../shell/uiSprites';
import { planAhead } from '../../vehicle/fuelLoad';
import { drawCareerBackdrop } from './backdrop';
import { dragCards, easeCarousel, karKartlarCiz, karKartTap, settleCards } from './carousel';
import { karYenile } from './chapters';
import { stepNitroTube } from './controls';
import { KG, lvNitroRect } from './layout';
import { karSeviyeCiz, karSeviyeTap, stepList } from './levelList';
import { lvsBirak, lvsHareket, lvsHoldBasla, lvsUygun } from './listGestures';
import { careerWindowOpen, karGeriAdim, reviveSprites } from './navigation';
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

function stepLevels(dt: number): void {
  restSpriteCache();
  karYenile();
  stepNitroTube(dt);
  if (LVW.gor === 'seviye') stepList(dt);
  else easeCarousel();
}

/** The career map and its level list. */
export function drawLevels(): void {
  drawPart(drawCareerBackdrop);
  drawPart(LVW.gor === 'seviye' ? karSeviyeCiz : karKartlarCiz);
  if (DLYW.on) drawDailyWin();
  if (Y2W.on) drawY2Win();
}

/** A tap on the career map or its level list. */
export function levelsTap(g: Point): void {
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
}

function karSurukleHareket(m: Press, g: Point): void {
  if (LVW.drag !== m) return;
  if (m.lv) lvsHareket(m, g);
  else dragCards(m, g);
}

function karSurukleBirak(m: Press, up: boolean): void {
  if (LVW.drag !== m) return;
  LVW.drag = null;
  const open = viewStillOpen(m);
  if (m.lv) lvsBirak(m);
  else if (open && m.moved) settleCards(m);
  if (open && up && !m.moved) levelsTap(m.g);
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

export const careerScreen: Screen = {
  // The car may be another since.
  enter: planAhead,
  step: stepLevels,
  draw: drawLevels,
  grab: karSurukleBasla,
  tap: levelsTap,
  keys: { escape: () => karGeriAdim() || navReset('menu') },
  back: karGeriAdim,
};
