/** The two suspension bridges' designs. */

import { lerpCol } from '../../core/color';
import { mod, smoothstep } from '../../core/math';
import { PXM } from '../../shell/raceLayout';
import { S } from '../../vehicle/state';
import { dulled } from '../pictures/mode';
import { atNight, bosphorusPictures } from './pictures';
import { b3Yakin } from './route';

type Paint = readonly [face: string, shadow: string, bands: string];

export interface Design {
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
  middleBand: boolean;
  /** By day and at night. */
  gun: Paint;
  gece: Paint;
  led: readonly string[];
}

// biome-ignore format: a table
export const B3_KP: readonly Design[] = [
  {
    top: -6, sag: -46, w: 82, wf: 58, aski: 'egik', kiris: 12, middleBand: true,
    gun: ['#e4e9eb', '#b9c3c8', '#eef2f3'], gece: ['#4e5a66', '#36414c', '#5d6976'],
    led: ['#ff3d5e', '#ff9a3c', '#ffd84a', '#3cf0d0', '#3c9cff', '#a066ff'],
  },
  {
    top: 32, sag: -30, w: 112, wf: 80, aski: 'dik', kiris: 18, middleBand: false,
    gun: ['#cfd5d9', '#a5afb5', '#dde3e6'], gece: ['#56616c', '#3c4651', '#66717c'],
    led: ['#d8ecff'],
  },
];

/** The design of the bridge nearest to the view. */
export const b3KP = (px: number): Design => B3_KP[b3Yakin(px / PXM, 'kopru').k];

/** Its day colours in rain and overcast. */
const DULL = new Map(B3_KP.map(({ gun }): [Paint, Paint] => [gun, [dulled(gun[0]), dulled(gun[1]), dulled(gun[2])]]));

export const paintOf = ({ gun, gece }: Design): Paint =>
  atNight() ? gece : bosphorusPictures.mode === 'd' ? (DULL.get(gun) ?? gun) : gun;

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
