/** The crew with its speech bubble, where it has something to say. */

import type { Rect } from '../../core/geometry';
import { clamp, clamp01 } from '../../core/math';
import { _L } from '../../i18n/text';
import { framed } from '../../shell/draw/panels';
import { polygon } from '../../shell/draw/shapes';
import { linesWithin, write } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { shell } from '../../shell/state';
import { CREW, type CrewPlace } from '../state';
import { drawCrew, isCrewPainted } from './figures';

const SIZE = 13;
const LINE = 17;
const ENTRANCE_S = 0.35;
const GOLD = '#ffd166';
const FILL = 'rgba(13,17,26,0.94)';

interface Stand {
  x: number;
  y: number;
  scale: number;
  /** The side of the crew on which its bubble is. */
  bubble: 'left' | 'right';
}

/** Where the crew stands on each screen. */
const STANDS: Record<CrewPlace, () => Stand> = {
  menu: () => ({ x: shell.DW - 120, y: 440, scale: 3.6, bubble: 'left' }),
  lobby: () => ({ x: 86, y: shell.DH - 76, scale: 3, bubble: 'right' }),
  garage: () => ({ x: 86, y: shell.DH - 76, scale: 3, bubble: 'right' }),
  room: () => ({ x: 86, y: shell.DH - 40, scale: 3.2, bubble: 'right' }),
};

/** Breaks a text into lines that fit the bubble. */
export const crewWrap = (text: string, width: number, face = boldFont(SIZE)): string[] =>
  linesWithin(text, width, face);

/** The bubble without its height: it is broken into lines first. */
function bubbleSpan({ x, scale, bubble }: Stand, left: number): { x: number; w: number } {
  const w = Math.min(0.44 * shell.DW, 470);
  if (bubble === 'right') return { x: x + 30 * scale, w };
  const right = x - 34 * scale;
  const start = Math.max(left, right - w);
  return { x: start, w: right - start };
}

function layBubble({ y, scale }: Stand, span: { x: number; w: number }, lines: number, bottom: number): Rect {
  const h = 14 + LINE * lines + 24;
  return { ...span, y: Math.max(56, Math.min(bottom - h, y - 30 * scale - 10)), h };
}

function drawBubble(r: Rect, { y, scale, bubble }: Stand, lines: readonly string[]): void {
  const tip = clamp(y - 24 * scale, r.y + 16, r.y + r.h - 16);
  const [edge, out] = bubble === 'left' ? [r.x + r.w - 1, 13] : [r.x + 1, -13];
  framed(r, 12, FILL, GOLD, 1.6);
  polygon(GOLD, [edge, tip - 8, edge + out, tip, edge, tip + 8]);
  write(CREW.title, r.x + 14, r.y + 12, boldFont(11), GOLD, 'left', r.w - 40);
  for (const [i, text] of lines.entries()) write(text, r.x + 14, r.y + 30 + i * LINE, boldFont(SIZE), '#e8eef7');
  const hint = CREW.cb ? _L('dokun → gidelim') : _L('dokun → kapat');
  write(hint, r.x + r.w - 12, r.y + r.h - 11, font(10), '#8593a8', 'right');
  if (CREW.kapat) write('✕', r.x + r.w - 12, r.y + 13, boldFont(14), GOLD, 'right');
}

/** Draws the speech on the screen that it belongs to. Its bubble keeps right of `left` and above `bottom`. */
export function crewScene(where: CrewPlace, left = 0, bottom = shell.DH - 10): void {
  if (!CREW.on || CREW.where !== where) return;
  const { ctx } = shell;
  const { t, dur } = CREW;
  const stand = STANDS[where]();
  const { x, y, scale, bubble } = stand;
  if (!isCrewPainted(scale)) {
    // It has a few frames to get ready, and then comes in from the start.
    if (t < ENTRANCE_S) CREW.t = 0;
    return;
  }
  const come = 1 - (1 - Math.min(1, t / ENTRANCE_S)) ** 3;
  const stay = dur > 0 ? clamp01((dur + 0.45 - t) / 0.4) : 1;
  const slide = 60 * (1 - come) * (bubble === 'left' ? 1 : -1);
  const talk = t > 0.3 && (dur === 0 || t < dur - 0.6);
  const span = bubbleSpan(stand, left);
  // A sum stays on one line with its coin.
  const lines = CREW.lines.flatMap((text) => crewWrap(text.replaceAll(' 🪙', '\u00a0🪙'), span.w - 28));

  CREW.bubble = layBubble(stand, span, lines.length, bottom);
  CREW.box = { x: x - 30 * scale, y: y - 32 * scale, w: 60 * scale, h: 34 * scale };
  ctx.save();
  ctx.globalAlpha = Math.min(come, stay);
  drawCrew(x + slide, y, scale, t, talk, bubble === 'left');
  drawBubble(CREW.bubble, stand, lines);
  ctx.restore();
}
