/** The small panel in which an arranged race ends. The race stays in view below it. */

import { monoNow } from '../../core/clock';
import { hexA } from '../../core/color';
import type { Rect } from '../../core/geometry';
import { clamp01 } from '../../core/math';
import { decimalText } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { R } from '../../shell/canvas';
import { framed, slab } from '../../shell/draw/panels';
import { verticalGradient } from '../../shell/draw/shapes';
import { fittedFont, widthOf, write, writeFitted } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { gradG } from '../../shell/gradients';
import { INK } from '../../shell/palette';
import { shell } from '../../shell/state';

export interface Line {
  text: string;
  colour: string;
}

interface Outcome {
  title: string;
  /** Of the outcome. */
  colour: string;
  /** Seconds; null for none. `penalty`: three of them are for a false start. */
  time: number | null;
  penalty: boolean;
  /** What it brings, and what comes next. */
  stake: Line;
  notice: Line;
  reward?: Line;
  /** Until the race is left; and since when the panel is up, monotonic ms. */
  seconds: number;
  since: number | null;
}

const COME_MS = 260;
const SHINE_MS = 900;

/** Layout of the end panel. It has no buttons: all of it is one. */
export const ligEndRects = R(() => {
  const w = Math.min(300, shell.DW - 40);
  const p: Rect = { x: (shell.DW - w) / 2, y: 46, w, h: 150 };
  return { p, button: p };
});

function drawTime({ time, penalty }: Outcome, middle: number, y: number): void {
  const text = time === null ? '—' : decimalText(time, 2) + _L(' sn');
  const face = boldFont(16);
  write(text, middle, y, face, INK.white, 'center');
  if (penalty && time !== null)
    write(`+3${_L(' sn').trim()}`, middle + widthOf(text, face) / 2 + 6, y, boldFont(10), INK.red);
}

/** A light that passes over the panel once, as it comes. */
function drawShine({ x, y, w, h }: Rect, age: number): void {
  const { ctx } = shell;
  const at = x - 60 + (w + 120) * (age / SHINE_MS);
  ctx.save();
  ctx.beginPath();
  ctx.rect(x + 2, y + 2, w - 4, h - 4);
  ctx.clip();
  ctx.transform(1, 0, -0.35, 1, 0.35 * (y + h / 2), 0);
  slab(at - 22, y, 44, h, 0, 'rgba(255,255,255,0.07)');
  slab(at - 7, y, 14, h, 0, 'rgba(255,255,255,0.1)');
  ctx.restore();
}

export function drawOutcome(outcome: Outcome): void {
  const { ctx } = shell;
  const { p } = ligEndRects;
  const { colour, seconds, stake, notice, reward } = outcome;
  const middle = p.x + p.w / 2;
  const room = p.w - 24;
  const age = monoNow() - (outcome.since ?? 0);
  const come = 1 - (1 - clamp01(age / COME_MS)) ** 3;

  ctx.save();
  ctx.globalAlpha = come;
  ctx.translate(0, -26 * (1 - come));
  const ground = gradG(`outcome|${colour}`, () =>
    verticalGradient(p.y, p.y + p.h, [
      [0, hexA(colour, 0.26)],
      [0.42, hexA(colour, 0.04)],
      [1, hexA(colour, 0)],
    ]),
  );
  framed(p, 14, 'rgba(8,12,20,0.95)');
  framed(p, 14, '', hexA(colour, 0.2), 7);
  framed(p, 14, ground, colour, 2);
  if (age < SHINE_MS) drawShine(p, age);
  writeFitted(outcome.title, middle, p.y + 21, 21, colour, 'center', room);
  drawTime(outcome, middle, p.y + 45);
  writeFitted(stake.text, middle, p.y + 65, 14, stake.colour, 'center', room);
  write(notice.text, middle, p.y + 83, fittedFont(notice.text, room, 11, 9, 0.5, font), notice.colour, 'center', room);
  if (reward) writeFitted(reward.text, middle, p.y + 100, 11.5, reward.colour, 'center', room);
  write(String(seconds), middle, p.y + 127, boldFont(27), INK.white, 'center');
  ctx.restore();
}
