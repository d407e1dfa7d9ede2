/** Draws what a purchase or a fitting leaves in the garage: a gleam, the coins that went, and a toast. */

import { saveAndClip } from '../../carart/photoFrame';
import { clamp01, lerp, smoothstep } from '../../core/math';
import { GFX } from '../../garage/feedback';
import { framed } from '../../shell/draw/panels';
import { box, withStops } from '../../shell/draw/shapes';
import { widthOf, write } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { gradG } from '../../shell/gradients';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { DYNO_BTN, SIDE_VIEW } from './layout';

const POP_LIFE = 1.1;

const POP_RISE = 22;

/** The light that passes over the picture at a purchase: its seconds and its width. */
const GLEAM = { life: 0.7, w: 150 };

const TOAST_LIFE = 1.9;

const TOAST_FADE_IN = 0.15;

const TOAST_FADE_OUT = 0.4;

const makeGleam = (): CanvasGradient =>
  withStops(shell.ctx.createLinearGradient(0, 0, GLEAM.w, 0), [
    [0, 'rgba(255,225,150,0)'],
    [0.7, 'rgba(255,240,200,0.4)'],
    [1, 'rgba(255,225,150,0)'],
  ]);

function drawGleam(share: number): void {
  const { ctx } = shell;
  const { x, y, w, h } = SIDE_VIEW;
  const slant = 0.4;
  saveAndClip(SIDE_VIEW, 10);
  ctx.globalAlpha = 1;
  ctx.transform(1, 0, -slant, 1, lerp(x - GLEAM.w, x + w + slant * h, smoothstep(share)), y);
  box(gradG('purchaseGleam', makeGleam), 0, 0, GLEAM.w, h);
  ctx.restore();
}

function drawPops(): void {
  const { ctx } = shell;
  for (let i = GFX.pops.length - 1; i >= 0; i--) {
    const age = S.time - GFX.pops[i].t;
    if (age > POP_LIFE) {
      GFX.pops.splice(i, 1);
      continue;
    }
    if (age < GLEAM.life) drawGleam(age / GLEAM.life);
    ctx.globalAlpha = 1 - (age / POP_LIFE) ** 2;
    // Beside the balance: over it, neither could be read.
    write(GFX.pops[i].txt, DYNO_BTN.x + DYNO_BTN.w + 10, 40 - age * POP_RISE, boldFont(16), '#ff8a5a');
  }
}

function drawToast(): void {
  if (GFX.toast && S.time - GFX.toast.t > TOAST_LIFE) GFX.toast = null;
  if (!GFX.toast) return;
  const { msg, t, col } = GFX.toast;
  const age = S.time - t;
  const w = widthOf(msg, boldFont(13)) + 40;
  shell.ctx.globalAlpha = clamp01(Math.min(age / TOAST_FADE_IN, (TOAST_LIFE - age) / TOAST_FADE_OUT));
  // Over the car's column: in the middle of the screen it would hide the panel's first tab.
  const middle = Math.max(w / 2 + 8, SIDE_VIEW.x + SIDE_VIEW.w / 2);
  framed({ x: middle - w / 2, y: 60, w, h: 30 }, 10, 'rgba(18,37,31,0.94)', col, 1.5);
  write(msg, middle, 76, boldFont(13), col, 'center');
}

export function drawGarageFx(): void {
  drawPops();
  drawToast();
  shell.ctx.globalAlpha = 1;
}
