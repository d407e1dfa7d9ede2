/** The sheet of pictures of the container turned about its vertical axis, as `art/objects/convoy` renders it. */

import type { YawFrame } from '../types';

const SHEET_W = 2048;
/** Pixels between two pictures, and from them to the sheet's edge. */
const GAP = 2;
/** The container's height and depth as shares of its length. */
export const BOX = { height: 0.4561, depth: 0.4483 };
const RADIANS = Math.PI / 180;

interface YawSet {
  /** Degrees between two pictures; the swing's outermost are 5 apart. */
  adim: number;
  /** The container's length and height from the side, in the sheet's pixels. */
  Lpx: number;
  Hpx: number;
  kareler: YawFrame[];
}

interface YawSheet {
  W: number;
  H: number;
  sets: Record<YawFrameSet, YawSet>;
}

type YawFrameSet = 'sw' | 'sp';

const steps = (from: number, to: number, step: number): number[] =>
  Array.from({ length: (to - from) / step + 1 }, (_, i) => from + i * step);

/** A positive turn brings the front, at the right, towards the camera, which looks on squarely and without perspective. */
function frameOf(angle: number, length: number, x: number, y: number): YawFrame {
  const height = length * BOX.height;
  const along = (length / 2) * Math.cos(angle * RADIANS);
  const across = ((length * BOX.depth) / 2) * Math.sin(angle * RADIANS);
  const w = Math.ceil(2 * (Math.abs(along) + Math.abs(across)) - 1e-6);
  const h = Math.ceil(height);
  const [middle, top, bottom] = [w / 2, (h - height) / 2, (h + height) / 2];
  return {
    r: angle,
    x,
    y,
    w,
    h,
    piv: [middle, bottom],
    a: {
      ftn: [middle + along - across, top],
      ftf: [middle + along + across, top],
      fbn: [middle + along - across, bottom],
      fbf: [middle + along + across, bottom],
      rtn: [middle - along - across, top],
      rtf: [middle - along + across, top],
      rbn: [middle - along - across, bottom],
      rbf: [middle - along + across, bottom],
      c: [middle, h / 2],
    },
  };
}

/** Lays the pictures out in rows, from left to right. */
function layOut(): YawSheet {
  const angles = {
    sw: [...steps(-60, -45, 5), ...steps(-40, 40, 2), ...steps(45, 60, 5)],
    sp: steps(0, 350, 10),
  };
  let [x, y, rowHeight] = [GAP, GAP, 0];
  const place = (length: number) => (angle: number) => {
    let frame = frameOf(angle, length, x, y);
    if (x + frame.w + GAP > SHEET_W) {
      [x, y, rowHeight] = [GAP, y + rowHeight + GAP, 0];
      frame = frameOf(angle, length, x, y);
    }
    x += frame.w + GAP;
    rowHeight = Math.max(rowHeight, frame.h);
    return frame;
  };
  const set = (adim: number, Lpx: number, of: number[]): YawSet => ({
    adim,
    Lpx,
    Hpx: Lpx * BOX.height,
    kareler: of.map(place(Lpx)),
  });
  const sets = { sw: set(2, 340, angles.sw), sp: set(10, 220, angles.sp) };
  return { W: SHEET_W, H: y + rowHeight + GAP, sets };
}

/** `sw` serves the container's swing, `sp` the rest of the full turn, smaller and in coarser steps. */
export const MSN3_YAW = layOut();
