/** The frames that show a moment of the fall. */

import { clamp01 } from '../../../../core/math';
import { shell } from '../../../../shell/state';
import { fileOf, isReady, type Layers, type Motion, type StripPicture } from '../../demolition/strips';
import { kuYkUV } from '../../demolition/structure';
import { YK_KT } from '../../demolition/tuning.data';
import type { StandingStructure } from '../../demolition/types';
import { drawFrame, prepareFrame } from './stripFrames';

/** A frame, and how far it has moved on to the next one. */
interface FrameChoice {
  f0: number;
  k: number;
}

const choice: FrameChoice = { f0: 0, k: 0 };

function choose(f0: number, k: number): Readonly<FrameChoice> {
  choice.f0 = f0;
  choice.k = k;
  return choice;
}

/** The frame for a share of the fall. The record is used again by the next call. */
export function kuYkKareT(share: number): Readonly<FrameChoice> {
  const last = YK_KT.length - 1;
  for (let i = 0; i < last; i++)
    if (share <= YK_KT[i + 1]) return choose(i, (share - YK_KT[i]) / (YK_KT[i + 1] - YK_KT[i]));
  return choose(last, 0);
}

export function kuYkKare(y: StandingStructure): Readonly<FrameChoice> {
  if (y.st === 'tetik') return kuYkKareT(kuYkUV(y));
  return y.st === 'bekle' || y.st === 'kacirdi' ? choose(0, 0) : choose(YK_KT.length - 1, 0);
}

const RADIAN = Math.PI / 180;

/** While two frames are joined by a motion, the later one comes in over the earlier between these shares of the way. */
const CHANGE = { from: 0.42, to: 0.58 };

/** Draws a frame that has gone a share of the way to the next one, or back (negative) towards the one before. */
function drawMoved(picture: StripPicture, frame: number, move: Motion, share: number): void {
  const { ctx } = shell;
  const size = move[3] ** share;
  ctx.save();
  if (share > 0) ctx.translate(share * move[1], share * move[2]);
  ctx.rotate(share * move[0] * RADIAN);
  ctx.scale(size, size);
  if (share < 0) ctx.translate(share * move[1], share * move[2]);
  drawFrame(picture, fileOf(picture), frame);
  ctx.restore();
}

/** Moves the origin to the pixel nearest to a point: a picture that lies between pixels shimmers as it goes by. */
function standOnPixel(x: number, y: number): void {
  const { ctx } = shell;
  const { a, d, e, f } = ctx.getTransform();
  ctx.translate((Math.round(a * x + e) - e) / a, (Math.round(d * y + f) - f) / d);
}

/** Draws a frame with its anchor at a point, and blends it into the next one. */
export function kuYkSprCiz(picture: StripPicture, f0: number, k: number, x: number, ground: number): void {
  if (!isReady(picture)) return;
  const { ctx } = shell;
  const move = picture.ara?.[f0];
  const blends = k > 0.02 && f0 + 1 < picture.n;
  ctx.save();
  // Its pictures are near the size at which they show.
  ctx.imageSmoothingQuality = 'low';
  standOnPixel(x, ground);
  if (blends && move && k < 0.98) {
    // Letters never fit quite, and would show double all the way.
    const change = clamp01((k - CHANGE.from) / (CHANGE.to - CHANGE.from));
    if (change < 1) drawMoved(picture, f0, move, k);
    ctx.globalAlpha *= change;
    if (change > 0) drawMoved(picture, f0 + 1, move, k - 1);
  } else {
    drawFrame(picture, fileOf(picture), f0);
    if (blends) {
      ctx.globalAlpha *= k;
      drawFrame(picture, fileOf(picture), f0 + 1, picture.fark[f0]);
    }
  }
  ctx.restore();
}

/** Readies one more frame of what will fall. */
export function prepareFall({ back, front }: Layers): void {
  prepareFrame(back, fileOf(back));
  prepareFrame(front, fileOf(front));
}
