/** Every touch and click: first to the windows, then to the screen on show. */

import { ev } from '../../account/events';
import { EVT } from '../../account/state';
import { resumeAtOnce } from '../../audio/context';
import { initAudio } from '../../audio/init';
import { MLITE } from '../../carpark/state';
import { monoNow } from '../../core/clock';
import type { Point } from '../../core/geometry';
import { attempt, guard } from '../../core/guard';
import { modesMove, modesRelease } from '../../drive/mode';
import { ligEndHold } from '../../league/match/end';
import { GATE } from '../../online/state';
import { toGame } from '../../shell/canvas';
import type { Window } from '../../shell/screen';
import { PLAY_NET, pointerMap, shell } from '../../shell/state';
import { isOpening } from '../dispatch';
import { shownScreen } from '../screens';
import { screenCovered, windowTakes } from '../windows';

/** Those that are down. */
const fingers = new Set<number>();

function route(at: Point, finger: number): void {
  const takes = ({ grab, tap }: Window) => grab?.(at, finger) || tap?.(at);
  // Once a touch has passed, a late answer about the gate no longer locks the player out.
  if (!GATE.kapi) GATE.admitted = true;
  if (windowTakes((window) => window.barrier && takes(window))) return;
  EVT.taps++;
  ev('tap1');
  initAudio();
  resumeAtOnce();

  // What lies under the finger is not yet what the player sees there.
  if (isOpening()) return;
  if (windowTakes((window) => !window.barrier && takes(window))) return;
  const screen = shownScreen();
  if (!screen.grab?.(at, finger)) screen.tap(at, finger);
}

function turnWheel(turn: WheelEvent): void {
  // With the control key the wheel zooms the page.
  if (turn.ctrlKey || isOpening() || screenCovered() || windowTakes(({ scroll }) => scroll?.(turn))) return;
  shownScreen().scroll?.(turn, toGame(turn));
}

function pointerDown(event: PointerEvent): void {
  event.preventDefault();
  // The mouse's other buttons press nothing.
  if (event.button > 0) return;
  fingers.add(event.pointerId);
  MLITE.wake = monoNow();
  PLAY_NET.pending = null;
  // A mouse button let go beside the canvas must still let go of its pedal.
  attempt(() => shell.cv.setPointerCapture(event.pointerId), undefined);
  route(toGame(event), event.pointerId);
}

function pointerMove(event: PointerEvent): void {
  MLITE.wake = monoNow();
  // A button let go out of sight, or while another is down, sends no event of its own.
  const letGo = event.pointerType === 'mouse' && event.buttons % 2 === 0;
  if (letGo && pointerMap.has(event.pointerId)) releasePointer(event);
  if (modesMove(event)) {
    event.preventDefault();
    return;
  }
  const drag = pointerMap.get(event.pointerId);
  const held = ligEndHold();
  if (drag || held) event.preventDefault();
  if (!held) drag?.move?.(toGame(event));
}

function releasePointer(event: PointerEvent): void {
  fingers.delete(event.pointerId);
  modesRelease(event);
  // Browsers on phones allow sound only from the end of a touch.
  if (event.type === 'pointerup') resumeAtOnce();
  try {
    pointerMap.get(event.pointerId)?.release?.(event.type === 'pointerup');
  } finally {
    pointerMap.delete(event.pointerId);
  }
}

/** A call takes the screen away without telling of every finger; a pedal or button left so would stay down for good. */
export function cancelAllDrags(): void {
  for (const pointerId of fingers) guard(releasePointer, new PointerEvent('pointercancel', { pointerId }));
}

export function startPointer(): void {
  const { cv } = shell;
  const active = { passive: false };
  cv.addEventListener('pointerdown', pointerDown, active);
  cv.addEventListener('pointermove', pointerMove, active);
  window.addEventListener('pointerup', releasePointer);
  cv.addEventListener('pointercancel', releasePointer);
  cv.addEventListener('wheel', turnWheel, active);
  cv.addEventListener('contextmenu', (event) => event.preventDefault());
}
