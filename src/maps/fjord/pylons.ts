/** The pylons ("pilon") of the fjord's bridges. */

import { box } from '../../shell/draw/shapes';
import { shell } from '../../shell/state';
import { pictureOf } from '../pictures/sheet';
import { FJ_PILON } from './layers.data';
import { fjKat, fjordPalette } from './pictures';

/** What stands on the far side of the deck is seen this much further right. */
const FAR_DX = 48;

/** Its picture also shows the cross-beam, which sticks out on both sides. */
const PICTURE = { leg: 56, overhang: 4 };

export interface Leg {
  near: boolean;
  dx: number;
  w: number;
  top: number;
}

/** The near leg passes in front of the cars. */
export const NEAR_LEG: Leg = { near: true, dx: 0, w: PICTURE.leg, top: 6 };
export const FAR_LEG: Leg = { near: false, dx: FAR_DX, w: 40, top: 14 };

/** Adds what a near leg hides to the path. */
export const tracePilon = (pylonX: number): void =>
  shell.ctx.rect(pylonX - NEAR_LEG.w / 2, NEAR_LEG.top, NEAR_LEG.w, 400);

/** One leg of the pylon that stands at `pylonX`. */
export function fjKopruPilon(pylonX: number, horizon: number, { near, dx, w, top }: Leg): void {
  const { halatU, isik } = fjordPalette();
  const x = pylonX + dx - w / 2;
  const size = w / PICTURE.leg;
  const picture = fjKat(FJ_PILON);
  if (near) box(halatU, x + w, horizon - 32, FAR_DX - 0.3 * w, 6);
  if (picture) {
    const left = x - PICTURE.overhang * size;
    shell.ctx.drawImage(pictureOf(picture), left, top, picture.w * size, picture.h * size);
  }
  box(isik, x + w / 2 - 3, top - 2.5, 6, 5);
}
