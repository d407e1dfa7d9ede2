/** The container on the road, from all sides. */

import type { Point } from '../../../core/geometry';
import { lerp } from '../../../core/math';
import { box } from '../../../shell/draw/shapes';
import { shell } from '../../../shell/state';
import { convoyPicture } from '../convoy/pictures';
import { msn3YawPick } from '../convoy/yaw';
import { MSN3_YAW } from '../convoy/yawSheet';
import type { Convoy, FrameRef } from '../types';

const PLAIN = { side: '#5d1a1c', end: '#3c1012', outline: '#2a2a2c' };
/** An end shows if it is wider than this in its picture. */
const VISIBLE_END = 0.5;
/** A blended picture with less weight is left out. */
const FAINT = 0.004;

/** The container's length, and the middle of its foot. */
interface Stand extends Point {
  length: number;
}

const scaleFor = ({ set }: FrameRef, { length }: Stand): number => length / MSN3_YAW.sets[set].Lpx;

function msn3YawFallback({ f }: FrameRef, left: number, top: number, scale: number): void {
  const { ftn, ftf, rtn, rtf } = f.a;
  const [w, h] = [f.w * scale, f.h * scale];
  box(PLAIN.side, left, top, w, h);
  const end = (from: number, to: number) => {
    if (to - from > VISIBLE_END) box(PLAIN.end, left + from * scale, top, (to - from) * scale, h);
  };
  end(ftn[0], ftf[0]);
  end(rtf[0], rtn[0]);
  const { ctx } = shell;
  ctx.strokeStyle = PLAIN.outline;
  ctx.lineWidth = Math.max(1, 8 * scale);
  ctx.strokeRect(left, top, w, h);
}

function drawFrame(ref: FrameRef, stand: Stand, sheet: HTMLImageElement | null): void {
  const { x, y, w, h, piv } = ref.f;
  const scale = scaleFor(ref, stand);
  const [left, top] = [stand.x - piv[0] * scale, stand.y - piv[1] * scale];
  if (sheet) shell.ctx.drawImage(sheet, x, y, w, h, left, top, w * scale, h * scale);
  else msn3YawFallback(ref, left, top, scale);
}

/** The picture that has the most weight. */
const mainFrame = ({ yb, yf, yaw }: Convoy): FrameRef => (yb ? (yb.w < 0.5 ? yb.a : yb.b) : yf) ?? msn3YawPick(yaw);

/** How wide it shows. */
export const breadthOf = (K: Convoy, stand: Stand): number => {
  const frame = mainFrame(K);
  return frame.f.w * scaleFor(frame, stand);
};

export function drawTurnedContainer(K: Convoy, stand: Stand): void {
  const sheet = convoyPicture('yaw');
  drawFrame(mainFrame(K), stand, sheet);
  if (!K.yb || !sheet) return;
  const { a, b, w } = K.yb;
  const weight = Math.min(w, 1 - w);
  if (weight <= FAINT) return;
  const { ctx } = shell;
  ctx.globalAlpha = weight;
  drawFrame(w < 0.5 ? b : a, stand, sheet);
  ctx.globalAlpha = 1;
}

function cornerOf(ref: FrameRef, stand: Stand, name: 'ftn' | 'ftf', axis: 0 | 1): number {
  return (ref.f.a[name][axis] - ref.f.piv[axis]) * scaleFor(ref, stand);
}

/** Puts `corner` on one of the container's corners, as the pictures show it. */
export function placeCorner(corner: Point, K: Convoy, stand: Stand, name: 'ftn' | 'ftf'): void {
  const { a, b, w } = K.yb ?? { a: mainFrame(K), b: mainFrame(K), w: 0 };
  corner.x = stand.x + lerp(cornerOf(a, stand, name, 0), cornerOf(b, stand, name, 0), w);
  corner.y = stand.y + lerp(cornerOf(a, stand, name, 1), cornerOf(b, stand, name, 1), w);
}
