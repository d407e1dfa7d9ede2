/** Where things lie in the room. */

import type { Rect } from '../../core/geometry';
import { R } from '../../shell/canvas';
import { shell } from '../../shell/state';
import { MP_RPX } from '../hub/layout';

const ROW = { x: 24, w: 352 };

/** The room's name and code; a tap copies the code. */
export const RM_CODE: Rect = { x: 148, y: 14, w: 330, h: 36 };
export const RM_INV = R(() => ({ x: shell.DW - 212, y: 14, w: 196, h: 36 }));

/** A player's slot, with the host's button to send him out and the part that opens his card. */
export const rmSlotRect = (i: number): Rect => ({ ...ROW, y: 92 + 56 * i, h: 50 });
export const rmSlotKickRect = (i: number): Rect => ({ x: ROW.x + ROW.w - 42, y: 101 + 56 * i, w: 32, h: 32 });
export const rmSlotNickRect = (i: number): Rect => ({ ...rmSlotRect(i), w: ROW.w - 48 });

/** The own car, and the arrows to the one before and the next. */
export const RM_CAR: Rect = { ...ROW, y: 314, h: 46 };
export const RM_CARL: Rect = { x: 27, y: 317, w: 42, h: 40 };
export const RM_CARR: Rect = { x: 331, y: 317, w: 42, h: 40 };

/** Inviting players, bots, the repair, nitro. */
export const RM_PINV: Rect = { ...ROW, y: 366, h: 40 };
export const RM_BOT: Rect = { ...ROW, y: 410, h: 40 };
export const RM_FIX: Rect = { ...ROW, y: 454, h: 34 };
export const RM_NOS: Rect = { ...ROW, y: 492, h: 40 };

/** The panel with the race's settings. */
export const SETTINGS = R(() => ({ x: MP_RPX, y: 64, w: shell.MP_RPW, h: shell.DH - 148 }));

/** One of `n` equal parts of a row of the panel, 10 units apart. */
function part(i: number, n: number, y: number, h: number): Rect {
  const w = (SETTINGS.w - 32 - 10 * (n - 1)) / n;
  return { x: SETTINGS.x + 16 + i * (w + 10), y, w, h };
}

export const rmTypeRect = (i: number): Rect => part(i, 4, 92, 44);
export const rmOptRect = (i: number, n: number): Rect => part(i, n, 146, 36);
export const rmSerRect = (i: number): Rect => part(i, 3, 226, 36);
export const rmMapRect = (i: number, n: number): Rect => part(i, n, 284, 34);

/** The weather's chips, right of their caption. */
export const WEATHER_CAPTION = R(() => ({ x: SETTINGS.x + 16 + 0.42 * (SETTINGS.w - 32), y: 264, w: 60, h: 18 }));

export function rmWxRect(i: number): Rect {
  const x = WEATHER_CAPTION.x + 64;
  const w = (SETTINGS.x + SETTINGS.w - 28 - x) / 3;
  return { x: x + i * (w + 6), y: 264, w, h: 18 };
}

/** Where the switch for lanes begins, right of the traffic's. */
export const LANES_X = R(() => ({ x: SETTINGS.x + 24 + 0.6 * (SETTINGS.w - 32) }));

export function rmTrfRect(i: number): Rect {
  const w = (0.6 * (SETTINGS.w - 32) - 96) / 4;
  return { x: SETTINGS.x + 82 + i * (w + 10), y: 340, w, h: 26 };
}

export function rmLaneRect(i: number): Rect {
  const x = LANES_X.x + 52;
  const w = (SETTINGS.x + SETTINGS.w - 26 - x) / 2;
  return { x: x + i * (w + 10), y: 340, w, h: 26 };
}

export const rmJumpRect = (i: number): Rect => ({ x: SETTINGS.x + 82 + 82 * i, y: 369, w: 72, h: 19 });

/** The room's rating limit, and the button that puts a proposal to the vote. */
export const rmLimRect = (): Rect => ({ x: SETTINGS.x + 10, y: 390, w: SETTINGS.w - 20, h: 28 });
export const rmVoteBtn = (): Rect => ({ x: SETTINGS.x + SETTINGS.w - 106, y: 392, w: 90, h: 24 });

/** The start, or a guest's word that he is ready. */
export const RM_START = R(() => ({ x: shell.DW - 286, y: shell.DH - 72, w: 262, h: 52 }));

/** The league's button beside it. */
export const RM_LIG = R(() => {
  const x = MP_RPX + 16;
  return { x, y: shell.DH - 66, w: Math.min(300, shell.DW - 298 - x), h: 40 };
});

/** The running vote, and its two buttons. */
export const rmVoteBanner = (): Rect => ({ x: 24, y: shell.DH - 136, w: Math.max(380, RM_START.x - 48), h: 46 });

export function rmVoteYes(): Rect {
  const { x, y, w } = rmVoteBanner();
  return { x: x + w - 200, y: y + 7, w: 94, h: 32 };
}

export const rmVoteNo = (): Rect => ({ ...rmVoteYes(), x: rmVoteYes().x + 102, w: 90 });

/** A question in the middle of the screen, with its two buttons side by side. */
export function questionRects(mostW: number, h: number, edge: number, buttonUp: number) {
  const { DW, DH } = shell;
  const w = Math.min(mostW, DW - edge);
  const box = { x: (DW - w) / 2, y: (DH - h) / 2, w, h };
  const no = { x: box.x + 20, y: box.y + h - buttonUp, w: (w - 56) / 2, h: 42 };
  return { box, no, yes: { ...no, x: box.x + w - 20 - no.w } };
}
