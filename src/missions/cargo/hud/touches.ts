/** The fingers in the cockpit. Each keeps what it has taken hold of until it lifts. */

import { inRect, type Point } from '../../../core/geometry';
import { clamp } from '../../../core/math';
import { laneBtnHit } from '../../../drive/laneButtons';
import { toGame } from '../../../shell/canvas';
import { kuPanelOn } from '../camera';
import { kuSinAtla } from '../flight/final/tracks';
import { kuFlapSet, kuKapak, kuSwAyar, kuTakim } from '../flight/levers';
import { kuSesKlik } from '../flight/sound';
import { kuEmpKesBirak } from '../harpoon/cut';
import { KU } from '../state';
import type { Grip, Lever } from '../types';
import { kuBtn, kuGazY, kuSwIdx, PANEL_Y } from './cockpit/layout';
import { tapCut } from './harpoon';
import { kuMzTap } from './mountain';

/** A lever that is dragged further than this takes the finger's direction. */
const DRAG = 16;
/** The stick's whole way is what its rail leaves beyond the knob. */
const STICK = { ends: 62, least: 30 };

const clickIf = (changed: boolean): void => {
  if (changed) kuSesKlik();
};

function grabLever(id: Lever, { y }: Point): Grip {
  if (id !== 'flap') {
    clickIf(id === 'kapak' ? kuKapak() : kuTakim());
    return { t: 'sw', id, y0: y, son: -1 };
  }
  const notch = kuSwIdx(id, y);
  clickIf(kuFlapSet(notch));
  return { t: 'sw', id, y0: y, son: notch };
}

function grabThrottle(g: Point): Grip {
  KU.thrCmd = kuGazY(g);
  return { t: 'gaz' };
}

/** What a finger takes hold of in the cockpit, if anything. */
function grab(g: Point): Grip | null {
  if (inRect(g, kuBtn('gaz'))) return grabThrottle(g);
  if (inRect(g, kuBtn('pitch'))) return { t: 'joy', y0: g.y };
  for (const id of ['kapak', 'takim', 'flap'] as const) if (inRect(g, kuBtn(id))) return grabLever(id, g);
  return null;
}

function tapCockpit(g: Point, finger: number): boolean {
  // Nothing steers a plane that is crashing.
  if (KU.ph === 'cakilma') return true;
  const grip = grab(g);
  if (grip) KU.ptr.set(finger, grip);
  // The car's controls lie under the panel, and its lanes are not the player's to change.
  return grip !== null || g.y >= PANEL_Y || laneBtnHit(g) !== 0;
}

function tapFlight(g: Point, finger: number): boolean {
  if (!KU.on) return false;
  if (KU.ph === 'zafer') kuSinAtla();
  else if (kuMzTap(g) || tapCut(g, finger)) return true;
  else return kuPanelOn() && tapCockpit(g, finger);
  return true;
}

/** True when the mission takes the touch. */
export const kuTap = (at: Point, finger: number): boolean => KU.variant.tap?.(at, finger) ?? tapFlight(at, finger);

function dragLever(grip: Extract<Grip, { t: 'sw' }>, { y }: Point): void {
  const { id, y0 } = grip;
  if (id !== 'flap' && Math.abs(y - y0) <= DRAG) return;
  const notch = id === 'flap' ? kuSwIdx(id, y) : y > y0 ? 1 : 0;
  if (notch === grip.son) return;
  grip.son = notch;
  clickIf(kuSwAyar(id, notch));
}

/** Dragged down it raises the nose. */
function dragStick(y0: number, { y }: Point): void {
  const travel = Math.max(STICK.least, kuBtn('pitch').h / 2 - STICK.ends);
  KU.joy = clamp((y - y0) / travel, -1, 1);
}

/** True when a finger has moved one of the plane's controls. */
export function kuMove(event: Pick<PointerEvent, 'pointerId' | 'clientX' | 'clientY'>): boolean {
  const grip = KU.on && KU.ptr.get(event.pointerId);
  if (!grip) return false;
  const at = toGame(event);
  if (grip.t === 'gaz') KU.thrCmd = kuGazY(at);
  else if (grip.t === 'joy') dragStick(grip.y0, at);
  else if (grip.t === 'sw') dragLever(grip, at);
  return true;
}

/** A lifted stick springs back; throttle and levers stay where they are. */
export function kuRelease({ pointerId }: Pick<PointerEvent, 'pointerId'>): void {
  const grip = KU.ptr.get(pointerId);
  if (!grip) return;
  if (grip.t === 'joy') KU.joy = 0;
  if (grip.t === 'emp' && KU.emp?.holdPid === pointerId) kuEmpKesBirak();
  KU.ptr.delete(pointerId);
}
