/** Moving about within the career screen: from the menu to the cards, to a list, into a level and back. */

import { upgradeBlip } from '../../audio/sfx/chimes';
import { chapterOpen, progSeqEff } from '../../career/progress/progress';
import { y2Blocked } from '../../career/race/botPace';
import { startLevel } from '../../career/run/start';
import { DLYW, KAR, PROG, Y2W } from '../../career/state';
import { monoNow } from '../../core/clock';
import { clamp } from '../../core/math';
import { CHAPTERS } from '../../drive/level';
import type { Chapter } from '../../drive/types/level';
import { pointerMap } from '../../shell/state';
import { lsGet } from '../../shell/storage';
import { UISPR } from '../../shell/uiSprites';
import { S } from '../../vehicle/state';
import { screens } from '../state';
import { karDevamHedef, karYenile } from './chapters';
import { LVW } from './state';

const LAST_RACE = 99;

/** Holds a number within the "bounds" of the chapter list. */
export const karSinir = (k: number): number => clamp(Math.trunc(k), 0, CHAPTERS.length - 1);

/** Sends the carousel to a chapter. */
export function karHedefGit(k: number): void {
  LVW.hedef = karSinir(k);
}

export const listedChapter = (): Chapter => CHAPTERS[karSinir(screens.LCH)];

export const careerWindowOpen = (): boolean => Y2W.on || DLYW.on;

/** The furthest race of championship 100 that may be selected; a pass leads beyond the one it skips. */
export const furthestRace = (): number => Math.min(progSeqEff('yuz'), LAST_RACE);

/** Cancels every gesture: a finger that is still down does nothing when it lifts. */
export function karSurukleIptal(): void {
  LVW.drag = LVW.hold = LVW.holdVis = null;
  LVW.lpOfs = 0;
  for (const [id, drag] of pointerMap) if (drag.type === 'karswipe') pointerMap.delete(id);
}

/** Has the list set itself up afresh, at the level that comes next. */
export function aimListAtNextLevel(): void {
  screens.LV_PGCH = -1;
  if (listedChapter().key === 'yuz') screens.Y100SEL = furthestRace();
}

/** The chapter last played if it is still open, else the last begun, the last unfinished, or the last open one. */
function resumeChapter(): number {
  const stored = lsGet('zq_lvch');
  const open = CHAPTERS.filter(
    ({ key, levels }, i) => levels.length > 0 && chapterOpen(i) && !(key === 'yuz2' && y2Blocked()),
  );
  const unfinished = open.filter(({ key, levels }) => PROG[key] < levels.length);
  const chosen =
    open.find(({ key }) => key === stored) ??
    unfinished.findLast(({ key }) => PROG[key] > 0) ??
    unfinished.at(-1) ??
    open.at(-1);
  return chosen ? CHAPTERS.indexOf(chosen) : screens.LCH;
}

/** Makes the level list open where the player left off. */
export function lvKaldigiYer(): void {
  if (screens.LV_ILK) {
    screens.LV_ILK = false;
    screens.LCH = resumeChapter();
  }
  aimListAtNextLevel();
  LVW.gor = 'seviye';
}

function showCards(): void {
  LVW.gor = 'kart';
  LVW.t0 = S.time;
  karSurukleIptal();
  LVW.p = LVW.hedef = karSinir(screens.LCH);
}

/** Switches the sprite cache on again, after a burst of new cards or rows has switched it off for this screen. */
export function reviveSprites(): void {
  if (UISPR.offScr === 'levels') Object.assign(UISPR, { offScr: '', miss: 0, missT: monoNow() });
  KAR.offT = 0;
}

/** The "entry from the menu". */
export function karGirisMenu(): void {
  showCards();
  reviveSprites();
  karYenile(true);
}

/** Opens chapter `i`'s list. */
export function karListeGit(i: number): void {
  screens.LCH = karSinir(i);
  LVW.gor = 'seviye';
  aimListAtNextLevel();
  karSurukleIptal();
  upgradeBlip();
}

/** "Continues" chapter `i` with its next level; without one, opens its list. */
export function karDevamGit(i: number): void {
  karYenile();
  const level = karDevamHedef(i);
  if (level < 0) {
    karListeGit(i);
    return;
  }
  screens.LCH = karSinir(i);
  karSurukleIptal();
  if (listedChapter().key === 'yuz') screens.Y100SEL = Math.min(level, LAST_RACE);
  startLevel(screens.LCH, level);
}

/** "Step back": closes one layer of the career screen, if it has one. */
export function karGeriAdim(): boolean {
  if (Y2W.on) Y2W.on = false;
  else if (DLYW.on) DLYW.on = false;
  else if (LVW.gor === 'seviye') showCards();
  else return false;
  return true;
}
