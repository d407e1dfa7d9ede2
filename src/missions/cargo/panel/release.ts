import { kuEmpKesBirak } from '../harpoon/cut';
import { KU } from '../state';

/** A lifted stick springs back; throttle and levers stay where they are. */
export function kuRelease({ pointerId }: Pick<PointerEvent, 'pointerId'>): void {
  const grip = KU.ptr.get(pointerId);
  if (!grip) return;
  if (grip.t === 'joy') KU.joy = 0;
  if (grip.t === 'emp' && KU.emp?.holdPid === pointerId) kuEmpKesBirak();
  KU.ptr.delete(pointerId);
}
