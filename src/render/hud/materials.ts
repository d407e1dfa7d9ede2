/**
 * What the cockpit is made of: machined metal, carbon, smoked glass and lit keys, all under one light from the upper left.
 * These painters are dear: they belong inside kept pictures.
 */

import { hexA, lerpCol } from '../../core/color';
import { grown, type Rect } from '../../core/geometry';
import { TAU } from '../../core/math';
import { roundRect } from '../../shell/canvas';
import type { Ink, Stops } from '../../shell/draw/shapes';
import {
  arc,
  box,
  disc,
  fillPath,
  oval,
  radialGradient,
  strokePath,
  verticalGradient,
  withStops,
} from '../../shell/draw/shapes';
import { label } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { keptPicture } from '../../shell/keptPicture';
import { shell } from '../../shell/state';
import { bake } from '../bake';
import { hash } from '../hash';

/** How far a lit lamp glows, in its radii. */
const LAMP_GLOW = 2.3;

/** Colours at even distances. */
export const evenly = (...colours: string[]): Stops => colours.map((colour, i) => [i / (colours.length - 1), colour]);

export const lighter = (colour: string, share: number): string => lerpCol(colour, '#ffffff', share);
export const darker = (colour: string, share: number): string => lerpCol(colour, '#05070b', share);

const CHROME = evenly('#f6f9fc', '#aab4c2', '#4a5361', '#8f9aa9', '#d5dce5', '#39414d');
/** Across a polished rod. */
export const ROD = evenly('#39414d', '#eef3f8', '#9aa5b4', '#454e5b', '#1c2129');
/** Down the edge of something that stands out, and of something sunk. */
const RAISED_EDGE = evenly('#a9b4c4', '#4b5565', '#333b48', '#20262f');
const SUNK_EDGE = evenly('#1b2028', '#39424f', '#566172', '#8e9aab');

/** A gradient down a rectangle, across it, and from its lit corner to the opposite one. */
export const down = (r: Rect, stops: Stops): CanvasGradient => verticalGradient(r.y, r.y + r.h, stops);
export const across = (r: Rect, stops: Stops): CanvasGradient =>
  withStops(shell.ctx.createLinearGradient(r.x, 0, r.x + r.w, 0), stops);
export const aslant = (r: Rect, stops: Stops): CanvasGradient =>
  withStops(shell.ctx.createLinearGradient(r.x, r.y, r.x + r.w, r.y + r.h), stops);

export const traceRect = (r: Rect, radius: number): void => roundRect(r.x, r.y, r.w, r.h, radius);

export function fillRounded(r: Rect, radius: number, paint: Ink): void {
  traceRect(r, radius);
  fillPath(paint);
}

/** Lets what `paint` draws cast a shadow, or a glow; `blur` and `drop` are in its own units. */
export function casting(colour: string, blur: number, drop: number, paint: () => void): void {
  const { ctx } = shell;
  const scale = ctx.getTransform().a;
  ctx.save();
  ctx.shadowColor = colour;
  ctx.shadowBlur = blur * scale;
  ctx.shadowOffsetY = drop * scale;
  paint();
  ctx.restore();
}

/**
 * Paints inside the current path only. Nothing may cast a blurred shadow there: some graphics drivers then erase the whole
 * canvas around a path that isn't a rectangle.
 */
export function within(paint: () => void): void {
  const { ctx } = shell;
  ctx.save();
  ctx.clip();
  paint();
  ctx.restore();
}

/** The fine lines of brushed metal. */
export function brush({ x, y, w, h }: Rect, strength = 0.07): void {
  for (let row = 0; row < h; row += 0.6) {
    const tone = hash(row + x);
    box(hexA(tone > 0.5 ? '#ffffff' : '#000000', 2 * strength * Math.abs(tone - 0.5)), x, y + row, w, 0.6);
  }
}

/** Fills a rectangle with a square tile of `side` units, which `paintTile` paints from 0 to 1. */
export function tiled(r: Rect, side: number, paintTile: () => void): void {
  const { ctx } = shell;
  const scale = ctx.getTransform().a;
  const pixels = Math.max(4, Math.round(side * scale));
  const pattern = ctx.createPattern(bake(pixels, pixels, pixels, paintTile), 'repeat');
  if (!pattern) return;
  ctx.save();
  ctx.scale(1 / scale, 1 / scale);
  ctx.fillStyle = pattern;
  ctx.fillRect(r.x * scale, r.y * scale, r.w * scale, r.h * scale);
  ctx.restore();
}

function paintTwill(): void {
  box('#0e1116', 0, 0, 1, 1);
  for (let row = 0; row < 4; row++) {
    for (let x = row / 4 - 1; x < 1; x++) {
      const tow = { x, y: row / 4, w: 0.5, h: 0.25 };
      box(across(tow, evenly('#12161c', '#272d37', '#12161c')), x, tow.y, tow.w, tow.h);
    }
  }
}

export const carbon = (r: Rect): void => tiled(r, 9, paintTwill);

/** Strokes that make up a soft shade. */
const SHADES = 8;

/** The shade that the rim of a hollow throws into it. */
function innerShade(r: Rect, radius: number, depth: number): void {
  const rim = grown({ ...r, y: r.y + 0.45 * depth }, depth);
  traceRect(r, radius);
  within(() => {
    traceRect(rim, radius + depth);
    // From the widest to the narrowest, each adds the same share of black to what it covers.
    for (let left = SHADES; left > 0; left--)
      strokePath(`rgba(0,0,0,${1 / left})`, (2 * depth * (2 * left - 1)) / SHADES);
  });
}

/** A hollow in the dashboard with a machined lip; `paintFloor` furnishes it. */
export function well(r: Rect, radius: number, paintFloor?: () => void): void {
  fillRounded(grown(r, 2.6), radius + 2.6, '#04060a');
  fillRounded(grown(r, 1.8), radius + 1.8, down(r, SUNK_EDGE));
  fillRounded(r, radius, down(r, evenly('#07090d', '#121720')));
  if (paintFloor) within(paintFloor);
  innerShade(r, radius, 7);
}

export function screw(x: number, y: number, radius: number): void {
  disc('rgba(0,0,0,0.55)', x, y + 0.3, radius + 0.7);
  disc(
    aslant({ x: x - radius, y: y - radius, w: 2 * radius, h: 2 * radius }, evenly('#e9eef4', '#566070')),
    x,
    y,
    radius,
  );
  disc('#12161c', x, y, 0.45 * radius);
}

/** A polished ring round the origin, between two radii. */
export function bezel(inner: number, outer: number): void {
  const square = { x: -0.6 * outer, y: -outer, w: 1.2 * outer, h: 2 * outer };
  disc('#04060a', 0, 0, outer + 0.8);
  disc(aslant(square, CHROME), 0, 0, outer);
  disc(aslant(square, evenly('#14181f', '#39424f', '#a9b4c4')), 0, 0, inner + 0.4 * (outer - inner));
  disc('#04060a', 0, 0, inner);
}

/** An instrument's backlit face round the origin. */
export function dialFace(radius: number): void {
  disc(
    radialGradient(0, 0, 0, radius, [
      [0, '#1c2736'],
      [0.62, '#101722'],
      [0.93, '#0a0e15'],
      [1, '#020305'],
    ]),
    0,
    0,
    radius,
  );
}

/** The window's reflection in a round glass. */
export function dialGlass(radius: number): void {
  const { ctx } = shell;
  ctx.beginPath();
  ctx.arc(0, 0, radius, 0.47 * TAU, 0.92 * TAU);
  ctx.quadraticCurveTo(-0.2 * radius, -0.45 * radius, -0.98 * radius, 0.19 * radius);
  fillPath(verticalGradient(-radius, 0.2 * radius, evenly('rgba(200,225,255,0.17)', 'rgba(200,225,255,0.02)')));
  arc('rgba(200,225,255,0.12)', 0.02 * radius, 0, 0, 0.97 * radius, 0.05 * TAU, 0.2 * TAU);
}

/** Smoked glass in a thin frame, for what is read against the landscape. The frame is metal unless it has a colour. */
export function glassPanel(r: Rect, radius: number, frame?: string): void {
  fillRounded(r, radius, down(r, evenly('rgba(24,31,43,0.95)', 'rgba(10,14,21,0.93)', 'rgba(7,9,14,0.95)')));
  strokePath('rgba(2,4,8,0.7)', 3);
  strokePath(frame ?? down(r, RAISED_EDGE), 1.4);
  const sheen = { ...grown(r, -2), h: 0.42 * r.h };
  fillRounded(sheen, radius - 2, down(sheen, evenly('rgba(210,230,255,0.1)', 'rgba(210,230,255,0)')));
}

/** Makes the drawer of a kept glass panel. A frame's colour, which may change in every frame, is drawn over it. */
export function keptPanel(r: Rect, radius: number): (frame?: string) => void {
  const drawGlass = keptPicture(r, () => glassPanel(r, radius));
  return (frame) => {
    drawGlass(r.w, r.h);
    if (!frame) return;
    traceRect(r, radius);
    strokePath(frame, 1.6);
  };
}

/** How a key looks: dark and dead, dark with its colour round the edge, all in its colour, or pushed in and glowing. */
export type KeyState = 'off' | 'ready' | 'lit' | 'down';

/** A push key. Gives the y of its face's middle, which sinks when it is down. */
export function pushKey(r: Rect, radius: number, colour: string, state: KeyState): number {
  const travel = Math.min(3, 0.07 * r.h);
  const face = { ...r, y: r.y + (state === 'down' ? travel : 0), h: r.h - travel };
  fillRounded(grown(r, 1.2), radius + 1.2, 'rgba(2,4,8,0.85)');
  if (state === 'down') {
    fillRounded(face, radius, down(face, evenly(darker(colour, 0.5), darker(colour, 0.2))));
    strokePath(lighter(colour, 0.5), 1.3);
  } else if (state === 'lit') {
    casting(colour, 9, 0, () => fillRounded(r, radius, darker(colour, 0.55)));
    fillRounded(face, radius, down(face, evenly(lighter(colour, 0.4), colour, darker(colour, 0.18))));
    traceRect(grown(face, -0.6), radius - 0.6);
    strokePath(down(face, evenly(lighter(colour, 0.85), colour)), 1.2);
  } else {
    const tone = (grey: string, share: number) => (state === 'off' ? darker(grey, 0.3) : lerpCol(grey, colour, share));
    fillRounded(r, radius, tone('#0b0e13', 0.2));
    fillRounded(face, radius, down(face, evenly(tone('#39424f', 0.2), tone('#1d232d', 0.12), tone('#141820', 0.2))));
    traceRect(grown(face, -0.6), radius - 0.6);
    strokePath(down(face, evenly(tone('#7f8b9c', 0.75), tone('#2a313c', 0.55))), 1.2);
  }
  return face.y + face.h / 2;
}

/** An arrowhead that points up (1) or down (-1). */
export function arrowhead(x: number, y: number, size: number, direction: 1 | -1, colour: string): void {
  const { ctx } = shell;
  const half = 1.3 * size;
  const tip = y - size * direction;
  const base = y + 0.65 * size * direction;
  ctx.beginPath();
  ctx.moveTo(x, base);
  ctx.arcTo(x - half, base, x, tip, 0.15 * size);
  ctx.arcTo(x, tip, x + half, base, 0.15 * size);
  ctx.arcTo(x + half, base, x, base, 0.15 * size);
  fillPath(colour);
}

/** Bold letters that stand out from a surface. */
export function embossed(text: string, x: number, y: number, size: number, colour: string, room?: number): void {
  label(text, x, y + 0.08 * size, boldFont(size), 'rgba(0,0,0,0.75)', 'center', room);
  label(text, x, y, boldFont(size), colour, 'center', room);
}

/** A round signal lamp behind its lens. */
export function signalLamp(x: number, y: number, radius: number, colour: string, lit: boolean): void {
  disc('#04060a', x, y, 1.16 * radius);
  strokePath('rgba(150,165,188,0.4)', 0.07 * radius);
  const lens = lit
    ? evenly(lighter(colour, 0.85), lighter(colour, 0.2), colour)
    : evenly(darker(colour, 0.72), darker(colour, 0.88));
  disc(radialGradient(x, y, 0, radius, lens), x, y, radius);
  oval('rgba(255,255,255,0.22)', x - 0.25 * radius, y - 0.5 * radius, 0.45 * radius, 0.22 * radius, -0.4);
  if (!lit) return;
  const glow = evenly(hexA(colour, 0.5), hexA(colour, 0.16), hexA(colour, 0));
  disc(radialGradient(x, y, 0.8 * radius, LAMP_GLOW * radius, glow), x, y, LAMP_GLOW * radius);
}
