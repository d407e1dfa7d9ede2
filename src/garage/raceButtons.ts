/*
 * Draws the row of horn, high beam and ride height buttons and handles presses on them. Drawing
 * and touch share one set of rectangles, and both ask airkHudOn first. A press changes AIRK, which
 * the next drawing shows. Horn and beam also leave an entry in pointerMap, whose release ends them
 * when the finger lifts; if the row goes away earlier, the drawing hook ends them instead.
 */
import { initAudio } from '../audio/init';
import { inRect, type Point, type Rect } from '../core/geometry';
import { _L } from '../i18n/text';
import { CTRL_Y } from '../render/layout';
import { framed, rule } from '../shell/draw/panels';
import { write, writeFitted } from '../shell/draw/text';
import { boldFont, font } from '../shell/fonts';
import { keptPicture } from '../shell/keptPicture';
import { UIM } from '../shell/margins';
import { INK } from '../shell/palette';
import { pointerMap, shell } from '../shell/state';
import { airkModOk } from './air/modes';
import { airkOwned } from './air/ownership';
import { airkLvlName, airkSetLvl, airkTick, rideLevel } from './air/rideHeight';
import { airkHud, airkHudOn } from './hooks';
import { airkHornId } from './horn/catalogue';
import { airkHornStart, airkHornStop } from './horn/ownHorn';
import { airkHornLoad } from './horn/recordings';
import { AIRK } from './state';

// Horn, high beam ("selektör") and ride height: the row of buttons just above the race's control panel.

const IDLE_FILL = 'rgba(10,13,19,0.78)';

const button = (offset: number, w: number): Rect => ({ x: 6 + UIM + offset, y: CTRL_Y - 42, w, h: 36 });
/**
 * Each button starts 6 after the one before: 0 + 88 + 6 is 94, and 94 + 96 + 6 is 196. A height of
 * 36, starting 42 above the panel, leaves 6 below as well.
 */
const BUTTONS = { horn: button(0, 88), sel: button(94, 96), air: button(196, 156) };

export const airkRects = (): Readonly<Record<'horn' | 'sel' | 'air', Rect>> => BUTTONS;

function drawHornButton(r: Rect): void {
  const middle = r.y + r.h / 2;
  if (AIRK.horn) framed(r, 10, 'rgba(78,163,205,0.55)', '#8fd0ff', 1.5);
  else framed(r, 10, IDLE_FILL, INK.line, 1.5);
  write('📯', r.x + 18, middle, font(16), INK.white, 'center');
  writeFitted(_L('KORNA'), r.x + 15 + r.w / 2, middle, 10, INK.white, 'center', r.w - 40);
}

function drawBeamButton(r: Rect): void {
  const middle = r.y + r.h / 2;
  if (AIRK.sel) framed(r, 10, 'rgba(255,214,102,0.45)', INK.gold, 1.5);
  else framed(r, 10, IDLE_FILL, INK.line, 1.5);
  write('🔦', r.x + 16, middle, font(15), INK.white, 'center');
  writeFitted(_L('SELEKTÖR'), r.x + 13 + r.w / 2, middle, 10, INK.white, 'center', r.w - 36);
}

function drawAirControl(r: Rect): void {
  const level = rideLevel();
  const middle = r.y + r.h / 2;
  const right = r.x + r.w;
  framed(r, 10, IDLE_FILL, level > 0 ? INK.violet : INK.line, 1.5);
  rule(r.x + 30, r.y + 6, r.x + 30, r.y + r.h - 6, INK.line);
  rule(right - 30, r.y + 6, right - 30, r.y + r.h - 6, INK.line);
  // Levels count downwards: 0 is the highest ride and 2 the lowest. So ▼ is dimmed at 2 and ▲ at
  // 0, the ends where that arrow leads no further.
  write('▼', r.x + 15, middle, boldFont(13), level < 2 ? INK.white : INK.line, 'center');
  write('▲', right - 15, middle, boldFont(13), level > 0 ? INK.white : INK.line, 'center');
  write('AIR', r.x + r.w / 2, r.y + 10, boldFont(9), INK.grey, 'center');
  writeFitted(airkLvlName(level), r.x + r.w / 2, r.y + r.h - 11, 11, INK.violet, 'center', r.w - 64);
}

/**
 * The drawing callbacks take no argument and read AIRK themselves; the hook below passes in the
 * same state that they read, so the two must stay in step.
 */
const drawHorn = keptPicture(BUTTONS.horn, () => drawHornButton(BUTTONS.horn));
const drawBeam = keptPicture(BUTTONS.sel, () => drawBeamButton(BUTTONS.sel));

airkHud.define(function airkHud(): void {
  if (!AIRK.on) return;
  if (!airkHudOn()) {
    // A finger may still be down when the row disappears, so horn and beam are ended here without
    // waiting for its release. The ride height is reset only where the mode does not allow it, not
    // when the row is merely hidden.
    airkHornStop();
    AIRK.sel = 0;
    if (!airkModOk()) {
      AIRK.cur = 0;
      AIRK.lastT = 0;
    }
    return;
  }
  airkHornLoad(airkHornId());
  airkTick();
  shell.ctx.save();
  drawHorn(AIRK.horn);
  drawBeam(AIRK.sel);
  if (airkOwned()) drawAirControl(BUTTONS.air);
  shell.ctx.restore();
});

function pressHorn(pointerId: number): void {
  // A second finger never takes the horn over; only a melody that was let go can be started again.
  if (AIRK.horn && !(AIRK.horn.oneShot && AIRK.hornPid === null)) return;
  // Browsers let sound start only from a user's gesture, and this press is one.
  initAudio();
  airkHornStart();
  AIRK.hornPid = pointerId;
  pointerMap.set(pointerId, {
    type: 'airkhorn',
    release(lifted) {
      // Only the finger that holds the horn may stop it. The hook may have ended this finger's
      // horn while it was still down, and another finger may have started a new one since.
      if (AIRK.hornPid === pointerId) airkHornStop(lifted);
    },
  });
}

function pressBeam(pointerId: number): void {
  AIRK.sel = 1;
  pointerMap.set(pointerId, {
    type: 'airksel',
    release() {
      AIRK.sel = 0;
    },
  });
}

/** A press on the race screen; true when it was on one of the buttons. */
export function airkTap(g: Point, pointerId: number): boolean {
  if (!airkHudOn()) return false;
  const { horn, sel, air } = BUTTONS;
  // The air button is split in the middle, 78 from its left edge: the left half adds a level,
  // which lowers the car, and the right half takes one off. Without air suspension the press is
  // reported as not handled.
  if (inRect(g, horn)) pressHorn(pointerId);
  else if (inRect(g, sel)) pressBeam(pointerId);
  else if (inRect(g, air) && airkOwned()) airkSetLvl(rideLevel() + (g.x < air.x + air.w / 2 ? 1 : -1));
  else return false;
  return true;
}
