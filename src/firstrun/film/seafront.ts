/** The film's background, with its rippling sea. */

import { mod } from '../../core/math';
import { keptGradient } from '../../render/bake';
import { box, standAt, verticalGradient } from '../../shell/draw/shapes';
import { img, imgOk } from '../../shell/images';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { BACKDROP, G } from './stage';

/** The sea, as shares of the picture's height. */
const SEA = { top: 0.395, height: 0.1, strips: 26, glints: 22 };
/** The stretches that ripple, as shares of its width: posts stand between them. */
const OPEN_WATER = [
  [0, 0.058],
  [0.078, 0.648],
  [0.668, 1],
];
/** The lamp post, in the picture's pixels. */
const INTRO_LAMP = { x: 888, y: 172, w: 36, h: 334 };

/**
 * Redraws one strip of the sea from the picture, slightly displaced. Depth runs from near 0 at the
 * horizon to near 1 at the shore, and the sway is scaled by 0.6 up to about 3.8 units, so near
 * water moves more than far water.
 */
function ripple(picture: HTMLImageElement, strip: number): void {
  const t = S.time;
  const depth = (strip + 0.5) / SEA.strips;
  const sway = Math.sin(t * (1.1 + 0.5 * depth) + 0.9 * strip) + 0.35 * Math.sin(2.3 * t - 0.45 * strip);
  const shift = sway * (0.6 + 3.2 * depth ** 2);
  const heave = Math.sin(0.8 * t + 0.7 * strip) * 0.9 * depth;
  const y = (SEA.top + (SEA.height * strip) / SEA.strips) * G.dh;
  // The extra 0.6 makes neighbouring strips overlap, so that no seam shows between them.
  const h = (SEA.height * G.dh) / SEA.strips + 0.6;
  // Picture pixels to one design unit. Heave is added to the source rows alone: the strip stays in
  // place while its content moves up and down.
  const pixels = picture.naturalHeight / G.dh;
  for (const [from, to] of OPEN_WATER) {
    const x = from * G.dw;
    const w = (to - from) * G.dw;
    shell.ctx.drawImage(
      picture,
      x * pixels,
      (y + heave) * pixels,
      w * pixels,
      h * pixels,
      G.ox + x + shift,
      G.oy + y,
      w,
      h,
    );
  }
}

function drawGlints(): void {
  const { ctx } = shell;
  ctx.save();
  ctx.globalCompositeOperation = 'lighter';
  for (let i = 0; i < SEA.glints; i++) {
    const phase = (S.time * (0.35 + 0.08 * (i % 5)) + 0.618 * i) % 1;
    const depth = 0.15 + ((0.37 * i) % 0.85);
    // The sine can make the sum negative; mod brings it back between 0 and 1, so a glint that
    // leaves on one side returns on the other.
    const x = G.ox + mod(0.173 * i + 0.5 * Math.sin(0.3 * S.time + i), 1) * G.dw;
    // The brightness is lowest at phase 0 and 1, which hides the jump when the phase wraps.
    ctx.globalAlpha = 0.1 * (0.4 + 0.6 * Math.sin(Math.PI * phase)) * (0.5 + depth);
    box('rgb(255,240,210)', x, G.oy + (SEA.top + depth * SEA.height) * G.dh, 6 + 14 * depth, 1);
  }
  ctx.restore();
}

const skyPaint = keptGradient('film:sky', () =>
  verticalGradient(0, 1, [
    [0, '#141a3a'],
    [0.6, '#5a3b62'],
    [1, '#e0905a'],
  ]),
);
const seaPaint = keptGradient('film:sea', () =>
  verticalGradient(0, 1, [
    [0, '#2a4d7a'],
    [1, '#0b2540'],
  ]),
);

function band(paint: string | CanvasGradient, top: number, bottom: number): void {
  const ctx = standAt(0, top);
  // The gradients run from 0 to 1, so the context is stretched until a box of height 1 fills the
  // band.
  ctx.scale(1, bottom - top);
  box(paint, 0, 0, shell.DW, 1);
  ctx.restore();
}

/** Stands in for a picture that is not there. */
function drawBands(): void {
  band(skyPaint(), 0, G.horizon + 1);
  band(seaPaint(), G.horizon, G.wallTop + 1);
  band('#6b6f78', G.wallTop, G.gy - 90);
  band('#1c1f26', G.gy - 83, shell.DH);
  // Drawn last, as it covers the rows from gy - 90 to gy - 83 that the wall and the road leave
  // bare.
  band('#8b8f98', G.gy - 92, G.gy - 82);
}

export function drawSeafront(): void {
  if (!imgOk('intro_bg')) {
    drawBands();
    return;
  }
  const picture = img('intro_bg');
  shell.ctx.drawImage(picture, G.ox, G.oy, G.dw, G.dh);
  // The strips lie over the still picture, which shows through at the posts.
  for (let strip = 0; strip < SEA.strips; strip++) ripple(picture, strip);
  drawGlints();
}

/** Draws the lamp post once more, in front of the logo. */
export function introLampDraw(): void {
  // The lamp's place is given in pixels of the background, so without that picture there is no
  // post to repeat.
  if (!imgOk('intro_lamp') || !imgOk('intro_bg')) return;
  const ctx = standAt(G.ox, G.oy, G.dw / BACKDROP.w);
  ctx.drawImage(img('intro_lamp'), INTRO_LAMP.x, INTRO_LAMP.y, INTRO_LAMP.w, INTRO_LAMP.h);
  ctx.restore();
}
