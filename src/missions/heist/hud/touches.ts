/** The heist's own buttons get a touch before the car's controls do. */

import { inRect, type Point } from '../../../core/geometry';
import { grabPedal, pedalHit } from '../../../physics/controls/pedals';
import { msnSirRect } from '../../chase/sound/siren';
import { gorevDon } from '../../daily/leave';
import { msn3HookPress, msn3HookRelease } from '../hook/press';
import { msn3ReleasePress } from '../release';
import { msn3CardBtn } from '../resultCard';
import { drivesItself } from '../scenes';
import { msn3SirToggle } from '../sound/siren';
import { MSN3 } from '../state';
import { MSN3_CFG as C } from '../tuning.data';
import { msn3BtnRect } from './layout';

/**
 * Only the card's button takes the touch; false anywhere else hands it back to the caller.
 */
function tapResult(at: Point): boolean {
  if (!inRect(at, msn3CardBtn(0))) return false;
  gorevDon();
  return true;
}

/** A scene takes every touch, but a foot on a pedal counts from its end on. */
function tapScene({ x, y }: Point, finger: number): void {
  const pedal = pedalHit(x, y);
  if (pedal) grabPedal(pedal, y, finger);
}

/**
 * One press at a time: a second finger is ignored while the first is held. The press is stored
 * only if msn3HookPress accepts it, so a refused touch leaves nothing to release.
 */
function tapHook(finger: number | 'x'): void {
  if (!MSN3.press && msn3HookPress(finger)) MSN3.press = { id: finger, mode: 'hook' };
}

/**
 * The order of the tests matters. The siren switch comes before the scene test and so still works
 * during a scene, which then swallows every other touch. False means that the heist has not taken
 * it.
 */
export function msn3Tap(at: Point, finger: number): boolean {
  if (!MSN3.on) return false;
  if (MSN3.ph === 'result') return tapResult(at);
  if (inRect(at, msnSirRect())) msn3SirToggle();
  else if (drivesItself()) tapScene(at, finger);
  else if (!inRect(at, msn3BtnRect())) return false;
  else if (MSN3.ph === 'kanca') tapHook(finger ?? 'x');
  else if (MSN3.ph === 'pull' && C.relOn) msn3ReleasePress();
  else return false;
  return true;
}

/**
 * Only the finger that began the press ends it, but a press stored as 'x' ends with any pointer.
 * The hook may be gone by then, in which case only the press is cleared.
 */
export function msn3Release({ pointerId }: Pick<PointerEvent, 'pointerId'>): void {
  const { press } = MSN3;
  if (!MSN3.on || !press || (press.id !== pointerId && press.id !== 'x')) return;
  MSN3.press = null;
  if (MSN3.hook) msn3HookRelease();
}
