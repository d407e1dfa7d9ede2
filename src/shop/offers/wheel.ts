/** An offer on the menu, as a turning wheel ("teker") with its time around it. */

import { hexA } from '../../core/color';
import type { Point, Rect } from '../../core/geometry';
import { clamp01, TAU } from '../../core/math';
import { framedDisc, slab } from '../../shell/draw/panels';
import { arc, disc, strokePath } from '../../shell/draw/shapes';
import { label, widthOf } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { INK } from '../../shell/palette';
import { shell } from '../../shell/state';
import { nySayac } from './campaign';
import { offerPulse } from './icons';
import { LAST_MINUTES, OFFER_INK } from './marks';

/** The radii of tyre and hub. */
const II_YR = 36;
const HUB = II_YR - 12.5;
const TEXT_ROOM = 2 * HUB - 6;
const RADIANS_A_SECOND = 0.55;
const TREAD = { blocks: 20, length: 6, depth: 4.4, radius: II_YR - 3.2 };
const SPOKES = 5;

/** No-ads ("reklamsız") and the first purchase ("ilk alım"). */
const COLOURS = {
  r: { neon: INK.purple, detail: INK.teal, rim: '#2a1638', text: '#ffd3f0' },
  i: { neon: INK.gem, detail: OFFER_INK.paleGreen, rim: '#0f2e1d', text: '#c9f9dc' },
};
/** For one to four lines: the big text's size and its height above the middle, the lines' size and step. */
const TYPE = [
  { big: 16, rise: 4.5, size: 7.5, step: 8.5 },
  { big: 16, rise: 7, size: 7.5, step: 8.5 },
  { big: 14, rise: 10.5, size: 6.5, step: 7 },
  { big: 14, rise: 13, size: 6, step: 7 },
];

/** `t` in seconds; `left` and `total` in ms. */
interface Wheel {
  kind: keyof typeof COLOURS;
  big: string;
  labels: string[];
  t: number;
  left: number;
  total: number;
}

/** Where a wheel takes a tap: its countdown included. */
export const wheelRect = ({ x, y }: Point): Rect => ({
  x: x - II_YR - 3,
  y: y - II_YR - 3,
  w: 2 * II_YR + 6,
  h: 2 * II_YR + 12,
});

/** Strokes `count` lines from one radius to another, spread around the wheel. */
function rays(count: number, turn: number, from: number, to: number, colour: string, width: number): void {
  const { ctx } = shell;
  ctx.beginPath();
  for (let i = 0; i < count; i++) {
    const angle = turn + (TAU * i) / count;
    ctx.moveTo(from * Math.cos(angle), from * Math.sin(angle));
    ctx.lineTo(to * Math.cos(angle), to * Math.sin(angle));
  }
  strokePath(colour, width);
}

function drawTyreAndRim({ kind, t }: Wheel): void {
  const { ctx, GQUAL } = shell;
  const { neon, detail, rim } = COLOURS[kind];
  const turn = GQUAL === 'lo' ? 0 : RADIANS_A_SECOND * t;
  disc('#0a0c11', 0, 0, II_YR);
  rays(TREAD.blocks, turn, TREAD.radius - TREAD.depth / 2, TREAD.radius + TREAD.depth / 2, '#2a303c', TREAD.length);
  ctx.save();
  ctx.globalAlpha = 0.55 + 0.35 * offerPulse(t);
  ctx.shadowColor = neon;
  ctx.shadowBlur = GQUAL === 'lo' ? 0 : 6;
  arc(neon, 1.5, 0, 0, II_YR - 0.5, 0, TAU);
  ctx.restore();
  framedDisc(0, 0, II_YR - 8, rim, neon, 1.5);
  rays(SPOKES, turn, 8, II_YR - 9.5, detail, 3);
  framedDisc(0, 0, HUB, '#0b0f17', hexA(neon, 0.6), 0.8);
}

/** Breaks a long label between the words that leave its wider half narrowest. */
function broken(text: string): string[] {
  const width = (part: string): number => widthOf(part, boldFont(7));
  const words = text.split(' ');
  if (words.length < 2 || width(text) <= 1.2 * TEXT_ROOM) return [text];
  const wider = (halves: string[]): number => Math.max(...halves.map(width));
  return words
    .slice(1)
    .map((_, i) => [words.slice(0, i + 1).join(' '), words.slice(i + 1).join(' ')])
    .reduce((best, halves) => (wider(halves) < wider(best) ? halves : best));
}

function drawTexts({ kind, big, labels }: Wheel): void {
  const lines = labels.flatMap((text) => text.split('\n').flatMap(broken)).slice(0, TYPE.length);
  const type = TYPE[lines.length - 1];
  label(big, 0, -type.rise, boldFont(type.big), '#ffffff', 'center', TEXT_ROOM);
  for (const [i, text] of lines.entries()) {
    const y = 0.75 * type.big - type.rise + 1 + i * type.step;
    const chord = 2 * Math.sqrt(Math.max(0, HUB ** 2 - y ** 2));
    label(text, 0, y, boldFont(type.size), COLOURS[kind].text, 'center', Math.max(20, Math.min(TEXT_ROOM, chord - 4)));
  }
}

function drawTime({ kind, left, total }: Wheel): void {
  const colour = left <= LAST_MINUTES ? OFFER_INK.urgent : COLOURS[kind].detail;
  const clock = nySayac(left);
  const w = widthOf(clock, boldFont(10)) + 12;
  arc('#0a0d14', 3.4, 0, 0, II_YR + 2.2, 0, TAU);
  shell.ctx.lineCap = 'round';
  arc(colour, 2.6, 0, 0, II_YR + 2.2, -TAU / 4, TAU * (clamp01(left / total) - 0.25));
  slab(-w / 2, II_YR - 6, w, 14, 7, '#0a0d14', colour);
  label(clock, 0, II_YR + 1.5, boldFont(10), colour);
}

export function iiTekerCiz({ x, y }: Point, wheel: Wheel): void {
  const { ctx } = shell;
  ctx.save();
  ctx.translate(x, y);
  ctx.lineCap = 'butt';
  drawTyreAndRim(wheel);
  drawTexts(wheel);
  if (wheel.left > 0 && wheel.total > 0) drawTime(wheel);
  ctx.restore();
}
