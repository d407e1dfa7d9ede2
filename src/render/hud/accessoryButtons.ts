/*
 * Draws a row of three race buttons and handles the presses on them. `airkHud` runs once a frame:
 * it steps the ride height and paints from the state in `AIRK`, which `airkTap` changes. Horn and
 * beam last as long as the finger, so their presses register a release in `pointerMap`; the ride
 * height moves one level at a tap. Painting and hit test share the same rectangles.
 */
import { airkHornStart, airkHornStop, airkHudOn } from '../../audio/horn/ownHorn';
import { airkHornLoad } from '../../audio/horn/recordings';
import { initAudio } from '../../audio/init';
import { inRect, type Point, type Rect } from '../../core/geometry';
import { modeHas } from '../../drive/mode';
import { airkModOk } from '../../garage/air/modes';
import { airkOwned } from '../../garage/air/ownership';
import { airkLvlName, rideLevel } from '../../garage/air/rideHeight';
import { airkHornId } from '../../garage/horns';
import { AIRK } from '../../garage/state';
import { _L } from '../../i18n/text';
import { rule } from '../../shell/draw/panels';
import { write, writeFitted } from '../../shell/draw/text';
import { font } from '../../shell/fonts';
import { keptPicture } from '../../shell/keptPicture';
import { UIM } from '../../shell/margins';
import { INK } from '../../shell/palette';
import { CTRL_Y } from '../../shell/raceLayout';
import { pointerMap, shell } from '../../shell/state';
import { airkSetLvl, airkTick } from '../cars/own/lowering';
import { arrowhead, embossed, pushKey } from './materials';

// Horn, high beam ("selektör") and ride height: the row of buttons just above the race's control panel.

const button = (offset: number, w: number): Rect => ({ x: 6 + UIM + offset, y: CTRL_Y - 42, w, h: 36 });
const BUTTONS = { horn: button(0, 88), sel: button(94, 96), air: button(196, 156) };

/** The race's buttons for horn, headlamp flash ("selektör") and air suspension. */
export const airkRects = (): Readonly<Record<'horn' | 'sel' | 'air', Rect>> => BUTTONS;

function paintKey(r: Rect, icon: string, name: string, colour: string, held: boolean): void {
  const y = pushKey(r, 10, held ? colour : INK.dim, held ? 'down' : 'ready');
  write(icon, r.x + 17, y, font(16), INK.white, 'center');
  // The name is centred right of the middle to clear the icon: on the 88 wide horn key it may fill
  // 32 to 82.
  embossed(name, r.x + 13 + r.w / 2, y + 0.5, 11, INK.white, r.w - 38);
}

/**
 * The left third carries the arrow for raising and the right third the one for lowering, each
 * dimmed at its end of the levels 0 to 2. A tap is split at the middle, so the name between the
 * rules reacts too.
 */
function paintAirControl(r: Rect): void {
  const level = rideLevel();
  const middle = pushKey(r, 10, level > 0 ? INK.violet : INK.dim, 'ready');
  const right = r.x + r.w;
  rule(r.x + 30, r.y + 6, r.x + 30, r.y + r.h - 8, INK.line);
  rule(right - 30, r.y + 6, right - 30, r.y + r.h - 8, INK.line);
  arrowhead(r.x + 16, middle, 6, -1, level < 2 ? INK.white : INK.line);
  arrowhead(right - 16, middle, 6, 1, level > 0 ? INK.white : INK.line);
  embossed('AIR', r.x + r.w / 2, r.y + 10, 9, INK.grey);
  writeFitted(airkLvlName(level), r.x + r.w / 2, r.y + r.h - 13, 11, INK.violet, 'center', r.w - 64);
}

/**
 * The painters read the state themselves; `airkHud` passes the same value to each call, and the
 * two must stay in step.
 */
const drawHorn = keptPicture(BUTTONS.horn, () => paintKey(BUTTONS.horn, '📯', _L('KORNA'), INK.blue, !!AIRK.horn));
const drawBeam = keptPicture(BUTTONS.sel, () => paintKey(BUTTONS.sel, '🔦', _L('SELEKTÖR'), INK.amber, !!AIRK.sel));
const drawAirControl = keptPicture(BUTTONS.air, () => paintAirControl(BUTTONS.air));

/** Draws the horn, high-beam and ride-height buttons and moves the ride height, once a race frame. */
export function airkHud(): void {
  if (!AIRK.on) return;
  // With the buttons hidden a held horn or beam must not stay on. Only a mode that has `honks`
  // keeps the horn sounding.
  if (!airkHudOn()) {
    if (!modeHas('honks')) airkHornStop();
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
  // Whoever does not own the suspension neither sees this button nor can press it: `airkTap` lets
  // such a press through as a miss.
  if (airkOwned()) drawAirControl(rideLevel());
  shell.ctx.restore();
}

/**
 * Starts the horn and ties it to one finger through `hornPid`.
 */
function pressHorn(pointerId: number): void {
  // A second finger never takes the horn over; only a melody that was let go can be started again.
  if (AIRK.horn && !(AIRK.horn.oneShot && AIRK.hornPid === null)) return;
  initAudio();
  airkHornStart();
  AIRK.hornPid = pointerId;
  pointerMap.set(pointerId, {
    type: 'airkhorn',
    release(lifted) {
      // A melody may have been started again by another finger since; only the finger that holds
      // the horn now may stop it.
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
  // Hidden buttons take no presses, so the caller can offer the point to something else.
  if (!airkHudOn()) return false;
  const { horn, sel, air } = BUTTONS;
  if (inRect(g, horn)) pressHorn(pointerId);
  else if (inRect(g, sel)) pressBeam(pointerId);
  else if (inRect(g, air) && airkOwned()) airkSetLvl(rideLevel() + (g.x < air.x + air.w / 2 ? 1 : -1));
  else return false;
  return true;
}
