/** The chase's own buttons get a touch before the car's controls do. */

import { inRect, type Point } from '../../../core/geometry';
import { gorevDon } from '../../daily/leave';
import { msnCineSkip, msnCineSkipRect } from '../arrest/scene';
import { msnKafaFaz, msnPlTaklaSurer } from '../helpers';
import { msnYkBas } from '../moves/cuffButton';
import { msnSirRect, msnSirToggle } from '../sound/siren';
import { spikeOffered } from '../spike/authority';
import { msnSpikePress } from '../spike/strip';
import { MSN } from '../state';
import { msnBtnRect, msnSpkRect } from './layout';
import { msnCardBtn } from './resultCard';

/** A career level's own card takes the touches of its result. */
function tapResult(at: Point): boolean {
  if (MSN.sp || msnPlTaklaSurer() || !inRect(at, msnCardBtn(0))) return false;
  gorevDon();
  return true;
}

/** One finger at a time holds the button. While none is shown, its place takes no touch. */
function tapAction(finger: number | 'x'): boolean {
  if (MSN.press || MSN.yk || msnYkBas()) return true;
  if (MSN.ph !== 'go' || !MSN.sqOn) return false;
  MSN.press = { id: finger, mode: 'sq' };
  MSN.sqHold = finger;
  return true;
}

export function msnTap(at: Point, finger?: number): boolean {
  if (!MSN.on) return false;
  if (MSN.ph === 'result') return tapResult(at);
  if (MSN.ph === 'cine') {
    if (inRect(at, msnCineSkipRect())) msnCineSkip();
  } else if (inRect(at, msnSirRect())) msnSirToggle();
  else if (MSN.variant.tap?.(at, finger ?? 'x')) return true;
  else if (spikeOffered() && inRect(at, msnSpkRect())) msnSpikePress();
  else return msnKafaFaz() && inRect(at, msnBtnRect()) && tapAction(finger ?? 'x');
  return true;
}

export function msnRelease({ pointerId, type }: Pick<PointerEvent, 'pointerId'> & { type?: string }): void {
  const { press } = MSN;
  if (!MSN.on || !press || (press.id !== pointerId && press.id !== 'x')) return;
  if (press.mode === 'sq') MSN.sqHold = null;
  else MSN.variant.release?.(type === 'pointercancel');
  MSN.press = null;
}
