/** Where the chase's road is on the screen. */

import { fovInvX, fovX } from '../../render/camera';
import { OWN_X, PXM } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';

export const screenXOf = (position: number): number => fovX(OWN_X + S.wOff + (position - S.dist) * PXM);

/** The position at the screen's right edge, m. */
export const edgePosition = (): number => S.dist + (fovInvX(shell.DW) - S.wOff - OWN_X) / PXM;

/** True for half of each period, at `rate` radians a second. */
export const blink = (rate: number): boolean => Math.sin(rate * S.time) > 0;

export const pulse = (rate: number): number => 0.75 + 0.25 * Math.sin(rate * S.time);
