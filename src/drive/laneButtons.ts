/** The two pairs of lane buttons, in the margins beside the pedals. */

import type { Point, Rect } from '../core/geometry';
import { clamp } from '../core/math';
import { UIM } from '../shell/margins';
import { shell } from '../shell/state';
import { YLO } from '../vehicle/controlLayout';
import { LNS } from './lanes';
import { levelOver } from './level';
import { MPR } from './netRace';

export interface LaneButtons {
  up: Rect;
  dn: Rect;
}

const UP_Y = 352;
const DOWN_Y = 432;
const HEIGHT = 70;
const WIDEST = 112;
const PEDAL_W = 88;

const newPair = (): LaneButtons => ({
  up: { x: 0, y: UP_Y, w: 0, h: HEIGHT },
  dn: { x: 0, y: DOWN_Y, w: 0, h: HEIGHT },
});
// Asked for in every frame, so each side keeps its record.
const right = newPair();
const left = newPair();

function place(pair: LaneButtons, x: number, w: number): LaneButtons {
  pair.up.x = pair.dn.x = x;
  pair.up.w = pair.dn.w = w;
  return pair;
}

/** The rectangles of the lane buttons. */
export function laneBtnR(): LaneButtons {
  const room = shell.DW - (YLO.gas + PEDAL_W) - 12;
  const inset = clamp(room - 30, 0, UIM);
  const w = clamp(room - inset, 30, WIDEST);
  return place(right, shell.DW - w - 6 - inset, w);
}

/** Null where the clutch pedal leaves no room. */
export function laneBtnL(): LaneButtons | null {
  const w = Math.min(WIDEST, YLO.clutch - 12 - UIM);
  return w < 44 ? null : place(left, 6 + UIM, w);
}

/** The direction that a touch asks for, or 0. A zone reaches from its button to the edges of the screen. */
export function laneBtnHit({ x, y }: Point): -1 | 0 | 1 {
  if (!LNS.on || !LNS.btns || (!MPR.on && levelOver())) return 0;
  const leftUp = laneBtnL()?.up;
  const beside = (x >= laneBtnR().up.x && x <= shell.DW) || (leftUp && x >= 0 && x <= leftUp.x + leftUp.w);
  if (!beside || y < UP_Y - 10 || y > shell.DH) return 0;
  return y < (UP_Y + HEIGHT + DOWN_Y) / 2 ? 1 : -1;
}
