/** What both cinematics lay over their picture: dark edges and bars, a last darkening, and the hint that it can be skipped. */

import type { Rect } from '../../../core/geometry';
import { smoothstep } from '../../../core/math';
import { box, radialGradient } from '../../../shell/draw/shapes';
import { write } from '../../../shell/draw/text';
import { boldFont } from '../../../shell/fonts';
import { gradG } from '../../../shell/gradients';
import { shell } from '../../../shell/state';
import { KU_SIN } from '../flight/final/tracks';

interface Look {
  key: string;
  /** The picture, the radii between which it darkens, and how dark its corners get. */
  area: Rect;
  clear: number;
  dark: number;
  vignette: number;
  /** A bar's height, the opacity at the very end, and how far the hint stands above the lower bar. */
  bar: number;
  end: number;
  hint: number;
}

/** From the hint's last moment to the end, s. */
const HINT_ENDS = 0.9;

function drawHint({ area, bar, hint }: Look, t: number): void {
  if (t < KU_SIN.skip || t >= KU_SIN.T - HINT_ENDS) return;
  const { ctx } = shell;
  ctx.globalAlpha = 0.55 + 0.25 * Math.sin(5 * t);
  write('▶▶', area.x + area.w - 18, area.y + area.h - bar - hint, boldFont(16), '#e8eef7', 'right');
  ctx.globalAlpha = 1;
}

/** `t` seconds into the cinematic. */
export function drawScreenFrame(look: Look, t: number): void {
  const { key, area, clear, dark, vignette, bar, end } = look;
  const { x, y, w, h } = area;
  const edges = gradG(key, () =>
    radialGradient(x + w / 2, y + h / 2, clear, dark, [
      [0, 'rgba(0,0,0,0)'],
      [1, `rgba(0,0,0,${vignette})`],
    ]),
  );
  box(edges, x, y, w, h);
  const slidIn = bar * smoothstep(t / 0.8);
  box('#000', x, y, w, slidIn);
  box('#000', x, y + h - slidIn, w, slidIn);

  const { ctx } = shell;
  ctx.globalAlpha = end * smoothstep(t - (KU_SIN.T - 1));
  if (ctx.globalAlpha > 0) box('#05070b', x, y, w, h);
  ctx.globalAlpha = 1;
  drawHint(look, t);
}
