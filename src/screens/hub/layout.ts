import type { Rect } from '../../core/geometry';
import { R } from '../../shell/canvas';
import { shell } from '../../shell/state';

// What the screens of online play have in common.

/** The left edge of the right-hand panel of lobby and room; `shell.MP_RPW` is its width. */
export const MP_RPX = 396;

const fromRight = (left: number, w: number): Rect => ({ x: shell.DW - left, y: 14, w, h: 36 });

/** The player's plate, whose left end changes his picture; who is online; friends; the league. */
export const MPB_NICK = R(() => fromRight(326, 150));
export const MPB_ONL = R(() => fromRight(168, 56));
export const MPB_FRQ = R(() => fromRight(104, 40));
export const MPB_LBQ = R(() => fromRight(56, 40));
export const AVATAR_END = 40;

export const mpTabRect = (index: number): Rect => ({ x: 24 + 168 * index, y: 52, w: 160, h: 34 });
