/** Where the turned container touches the road, on the camera's side. */

import { lerp } from '../../core/math';
import { MSN3_YAW } from './convoy/yawSheet';
import { MSN3_G0 } from './geometry';
import type { Convoy, FrameRef } from './types';

/** Pixels from the load's front. */
const contacts = { rear: 0, front: 0 };

function cornerX({ set, f }: FrameRef, name: 'rbn' | 'fbn', length: number): number {
  return -length / 2 + ((f.a[name][0] - f.piv[0]) * length) / MSN3_YAW.sets[set].Lpx;
}

/** The record is the same at every call. */
export function msn3KontContacts({ yb, yf }: Convoy): Readonly<typeof contacts> {
  const length = MSN3_G0.konteyner.w;
  const [a, b] = [yb?.a ?? yf, yb?.b ?? yf];
  contacts.rear = a && b ? lerp(cornerX(a, 'rbn', length), cornerX(b, 'rbn', length), yb?.w ?? 0) : -length;
  contacts.front = a && b ? lerp(cornerX(a, 'fbn', length), cornerX(b, 'fbn', length), yb?.w ?? 0) : 0;
  return contacts;
}
