/** The single frames of the strips as they stand in the race's light, each cut to what it shows. */

import { STRIP_LAYOUT } from '../../../../crash3d/collapse/strips';
import { type Air, currentAir } from '../../../../render/scenery/air';
import { box } from '../../../../shell/draw/shapes';
import { img } from '../../../../shell/images';
import { PictureCache } from '../../../../shell/pictures';
import { shell } from '../../../../shell/state';
import type { FrameBox, FramedStrip } from '../../demolition/strips';
import { type Glow, STRIP_GLOWS } from './stripGlows.data';

/** By the frame's box, which no other frame shares. */
const FRAMES = new PictureCache<FrameBox>({ scope: 'drive' });

function paintGlow({ area: [x, y, w, h], day, colour }: Glow, paintDay: () => void): void {
  const { ctx } = shell;
  ctx.save();
  ctx.beginPath();
  ctx.rect(x, y, w, h);
  ctx.clip();
  ctx.globalAlpha = day;
  paintDay();
  ctx.globalAlpha = 1;
  if (colour) box(colour, x, y, w, h);
  ctx.restore();
}

function paintFrame({ key, n, fw, fh, ax, ay }: FramedStrip, file: string, frame: number, air: Air): void {
  const { ctx } = shell;
  const image = img(file);
  const columns = Math.min(n, STRIP_LAYOUT.columns);
  const w = image.naturalWidth / columns;
  const h = image.naturalHeight / Math.ceil(n / columns);
  const paintDay = () =>
    ctx.drawImage(image, (frame % columns) * w, Math.floor(frame / columns) * h, w, h, -ax, -ay, fw, fh);
  paintDay();
  ctx.globalCompositeOperation = 'source-atop';
  box(air.tint, -ax, -ay, fw, fh);
  if (!air.dark) return;
  for (const glow of STRIP_GLOWS[key] ?? []) if (frame === 0 || glow.lasts) paintGlow(glow, paintDay);
}

function frameOf(strip: FramedStrip, file: string, frame: number) {
  const shown = strip.kutu[frame];
  const air = currentAir();
  const known = FRAMES.get(shown);
  if (known?.a === air) return known;
  const scale = img(file).naturalWidth / Math.min(strip.n, STRIP_LAYOUT.columns) / strip.fw;
  const [x, y, w, h] = shown;
  const extent = {
    x: (strip.ax - x) * scale,
    y: (strip.ay - y) * scale,
    w: Math.ceil(w * scale),
    h: Math.ceil(h * scale),
  };
  return FRAMES.paint(shown, { ...extent, scale }, () => paintFrame(strip, file, frame, air), air);
}

/** Paints one more frame that isn't kept yet, so that the fall need not. */
export function prepareFrame(strip: FramedStrip, file: string): void {
  const missing = strip.kutu.findIndex((shown) => shown[2] > 0 && FRAMES.get(shown)?.a !== currentAir());
  if (missing >= 0) frameOf(strip, file, missing);
}

/** Draws what a part of a frame shows, with the frame's anchor on the context's origin. */
export function drawFrame(strip: FramedStrip, file: string, frame: number, part = strip.kutu[frame]): void {
  const [x, y, w, h] = part;
  if (w === 0) return;
  const { cv, scale } = frameOf(strip, file, frame);
  const [left, top] = strip.kutu[frame];
  const { ctx } = shell;
  ctx.drawImage(cv, (x - left) * scale, (y - top) * scale, w * scale, h * scale, x - strip.ax, y - strip.ay, w, h);
}
