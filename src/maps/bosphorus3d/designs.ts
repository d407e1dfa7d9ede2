/** The two suspension bridges' designs. */

import { lerpCol } from '../../core/color';
import { mod, smoothstep } from '../../core/math';
import { PXM } from '../../shell/raceLayout';
import { S } from '../../vehicle/state';
import { b3Yakin } from './route';

export interface Design {
  /** The picture of its towers' legs ("kule"). */
  kule: string;
  /** The cable's y at the towers, and in mid-span from the horizon. */
  top: number;
  sag: number;
  /** The width of a near and of a far leg. */
  w: number;
  wf: number;
  /** The hangers run in a zigzag, or upright. */
  aski: 'egik' | 'dik';
  /** The girder's height. */
  kiris: number;
  led: readonly string[];
}

// biome-ignore format: a table
export const B3_KP: readonly Design[] = [
  {
    kule: 'kule0', top: -6, sag: -46, w: 82, wf: 58, aski: 'egik', kiris: 12,
    led: ['#ff3d5e', '#ff9a3c', '#ffd84a', '#3cf0d0', '#3c9cff', '#a066ff'],
  },
  {
    kule: 'kule1', top: 32, sag: -30, w: 112, wf: 80, aski: 'dik', kiris: 18,
    led: ['#d8ecff'],
  },
];

/** The design of the bridge nearest to the view. */
export const b3KP = (px: number): Design => B3_KP[b3Yakin(px / PXM, 'kopru').k];

/** Rounds of all its colours in a second. */
const LED_CYCLE = 0.06;
const lit = { time: Number.NaN, colour: '' };

/** The colour ("renk") in which a bridge is lit just now. */
export function b3LedRenk({ led }: Design): string {
  if (led.length === 1) return led[0];
  if (lit.time !== S.time) {
    const along = mod(S.time * LED_CYCLE, 1) * led.length;
    const i = Math.floor(along);
    lit.time = S.time;
    lit.colour = lerpCol(led[i % led.length], led[(i + 1) % led.length], smoothstep(along - i));
  }
  return lit.colour;
}
