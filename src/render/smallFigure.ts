/**
 * Small stylised people, seen from the front and turned a little to the right, where their light comes from: the street
 * crew, and the figures of an arrest. They stand on y 0 and are some 30 units tall.
 */

import { lerpCol } from '../core/color';
import type { Rect } from '../core/geometry';
import { box, disc, fillPath, line, oval, plate, strokePath, traceRounded } from '../shell/draw/shapes';
import { shell } from '../shell/state';
import { anySurface, returnSurface, withContext } from '../shell/surface';

/** A colour in the light, and in the shade. */
export interface Dye {
  base: string;
  dark: string;
  light: string;
}

export const dye = (colour: string): Dye => ({
  base: colour,
  dark: lerpCol(colour, '#0b0a1c', 0.42),
  light: lerpCol(colour, '#fff0e2', 0.2),
});

const SEAM = 'rgba(6,6,20,0.3)';
const INK = '#1b1718';

/** Goes on drawing inside the current path, until the context is restored. */
function inside(): CanvasRenderingContext2D {
  shell.ctx.save();
  shell.ctx.clip();
  return shell.ctx;
}

/** A bent line from (x0, y0) past (x1, y1) to (x2, y2). */
export function bend(
  colour: string,
  width: number,
  x0: number,
  y0: number,
  x1: number,
  y1: number,
  x2: number,
  y2: number,
): void {
  const { ctx } = shell;
  ctx.beginPath();
  ctx.moveTo(x0, y0);
  ctx.quadraticCurveTo(x1, y1, x2, y2);
  strokePath(colour, width);
}

/** An arm from its shoulder over the elbow to the hand; `rim` is the light on its edge, if any. */
export function drawArm(
  cloth: Dye,
  skin: Dye,
  rim: string,
  width: number,
  x0: number,
  y0: number,
  x1: number,
  y1: number,
  x2: number,
  y2: number,
): void {
  const { ctx } = shell;
  const length = Math.hypot(x2 - x1, y2 - y1) || 1;
  const dx = (x2 - x1) / length;
  const dy = (y2 - y1) / length;
  const wristX = x2 - 1.3 * dx;
  const wristY = y2 - 1.3 * dy;
  /** `shift` moves it towards the light. */
  const sleeve = (colour: string, breadth: number, shift: number) => {
    ctx.beginPath();
    ctx.moveTo(x0 + shift, y0 - shift);
    ctx.arcTo(x1 + shift, y1 - shift, wristX + shift, wristY - shift, 1.2);
    ctx.lineTo(wristX + shift, wristY - shift);
    strokePath(colour, breadth);
  };
  ctx.lineCap = ctx.lineJoin = 'round';
  drawHand(skin, x2, y2, Math.atan2(dy, dx), width / 3);
  if (rim) sleeve(rim, width, 0.17);
  sleeve(cloth.dark, width, 0);
  sleeve(cloth.base, 0.68 * width, 0.14 * width);
  // The cloth gathers in the elbow, and ends in a cuff.
  line(SEAM, 0.3, x1 - 0.9 * dy, y1 + 0.9 * dx, x1 + 0.7 * dy + 0.5 * dx, y1 - 0.7 * dx + 0.5 * dy);
  ctx.lineCap = 'butt';
  line(
    cloth.dark,
    0.85,
    wristX - 0.48 * width * dy,
    wristY + 0.48 * width * dx,
    wristX + 0.48 * width * dy,
    wristY - 0.48 * width * dx,
  );
  ctx.lineCap = 'round';
}

const PALM = [-1.6, -1.1, 0.4, -1.35, 1.9, -0.9, 2.05, 0.3, 1.5, 1.35, -0.2, 1.4, -1.6, 1];

/** A loosely closed hand that points along `turn`. */
export function drawHand(skin: Dye, x: number, y: number, turn: number, size = 1): void {
  const { ctx } = shell;
  ctx.save();
  ctx.translate(x, y);
  ctx.rotate(turn);
  ctx.scale(size, size);
  traceRounded(PALM);
  fillPath(skin.base);
  line(skin.dark, 0.28, 0.7, -0.35, 1.7, -0.3);
  line(skin.dark, 0.28, 0.7, 0.4, 1.6, 0.45);
  oval(skin.light, 0.2, -1.15, 1.05, 0.5, 0.3);
  ctx.restore();
}

/** A trouser leg from the hip to the ground: a crease at the knee, folds over the shoe, the side seam. */
export function drawLeg(cloth: Dye, width: number, hipX: number, hipY: number, footX: number): void {
  const half = width / 2;
  const kneeX = (hipX + footX) / 2;
  const kneeY = hipY / 2;
  traceRounded([
    ...[hipX - half - 0.5, hipY - 1.6, hipX + half + 0.5, hipY - 1.6, kneeX + half, kneeY],
    ...[footX + half + 0.15, -0.9, footX + half + 0.2, 0.9, footX - half - 0.2, 0.9, footX - half - 0.15, -0.9],
    ...[kneeX - half, kneeY],
  ]);
  fillPath(cloth.base);
  const ctx = inside();
  bend(cloth.dark, 0.9 * half, hipX - half, hipY - 1, kneeX - half + 0.1, kneeY, footX - half, 1);
  bend(cloth.light, 0.3 * half, hipX + half, hipY, kneeX + half - 0.1, kneeY, footX + half, 1);
  for (const [from, to] of [
    [kneeY - 0.3, kneeY + 0.4],
    [-1.9, -1.3],
    [-0.8, -0.3],
  ])
    bend(SEAM, 0.32, footX - half, from, footX, to + 0.5, footX + 0.6 * half, to - 0.3);
  ctx.restore();
}

const UPPER = [-2.7, 1.7, -2.8, -1.3, -0.9, -1.5, 0.3, -0.9, 1.7, -0.1, 3.1, 0.5, 3.1, 1.7];

/** A shoe that points to the right, with its middle at (x, y). */
export function drawShoe(leather: Dye, sole: string, mark: string, x: number, y: number, size = 1): void {
  const { ctx } = shell;
  ctx.save();
  ctx.translate(x, y);
  ctx.scale(size, size);
  traceRounded(UPPER);
  fillPath(leather.base);
  inside();
  oval(leather.dark, -2.6, 0.8, 1.9, 1.6);
  line(mark, 0.5, -1.3, 1, 0.3, 0.1);
  ctx.restore();
  line(leather.dark, 0.28, 0.1, -0.6, 1.2, -0.4);
  line(leather.dark, 0.28, 0.7, -0.2, 1.7, 0);
  plate(sole, -2.7, 0.75, 5.5, 0.75, 0.35);
  ctx.restore();
}

/** A jacket or shirt with sloping shoulders, in the box of half the width `half` from `top` to `bottom`. */
export function drawTrunk(cloth: Dye, half: number, top: number, bottom: number): void {
  traceRounded([
    ...[-0.45 * half, top - 0.7, 0.45 * half, top - 0.7, 0.92 * half, top + 0.2, half + 0.5, top + 3],
    ...[half - 0.1, (top + bottom) / 2 + 1, half + 0.1, bottom + 0.3, -half - 0.1, bottom + 0.3],
    ...[-half + 0.1, (top + bottom) / 2 + 1, -half - 0.5, top + 3, -0.92 * half, top + 0.2],
  ]);
  fillPath(cloth.base);
  const ctx = inside();
  bend(cloth.dark, 0.62 * half, -half, top, -half + 0.5, (top + bottom) / 2, -half, bottom);
  bend(cloth.light, 0.16 * half, half - 0.2, top + 1, half - 0.5, (top + bottom) / 2, half - 0.1, bottom);
  // It is drawn in at the waist, and hangs from the arms.
  bend(SEAM, 0.4, -half, bottom - 4.6, -0.5 * half, bottom - 3.4, -0.1 * half, bottom - 3.7);
  bend(SEAM, 0.35, half, bottom - 5, 0.6 * half, bottom - 3.8, 0.25 * half, bottom - 3.9);
  bend(SEAM, 0.35, -half, top + 4.4, -0.7 * half, top + 5.6, -0.4 * half, top + 5.6);
  bend(SEAM, 0.35, half, top + 4.2, 0.75 * half, top + 5.3, 0.5 * half, top + 5.3);
  ctx.restore();
}

/** The knitted hem of a jacket. */
export function drawHem(cloth: Dye, half: number, bottom: number): void {
  plate(cloth.dark, -half + 0.2, bottom - 1.5, 2 * half - 0.4, 1.6, 0.6);
  for (let x = -half + 1; x < half - 0.5; x += 0.9) line(SEAM, 0.25, x, bottom - 1.3, x, bottom - 0.1);
}

const SKULL = [
  ...[-4.9, 0.6, -5.1, -3.6, -1.6, -5.4, 3, -5.1, 5.1, -2.6, 4.7, 0.4, 4.8, 2.6, 3.9, 4.9, 1.6, 5.3, -1.2, 4.9],
  ...[-3.4, 3.2, -4.2, 1.6],
];

/** A bare head of radius 4.8 about the origin, with its neck; mouth and hair come over it. */
export function drawFace(skin: Dye, brow: string, eyes = true): void {
  plate(skin.dark, -1.9, 2.4, 3.7, 3.5, 1.4);
  traceRounded(SKULL);
  // Of the shade's colour, so that no light line is left between chin and neck.
  fillPath(skin.dark);
  const ctx = inside();
  box(skin.base, -6, -6, 12, 12);
  bend(skin.dark, 1.7, -5.4, -4, -4.4, 3.6, 2.4, 5.7);
  oval(skin.light, 3.6, -2.4, 1.5, 1.9);
  oval('rgba(214,84,70,0.2)', 1, 1.8, 1.5, 0.9);
  ctx.restore();
  oval(skin.base, -2.7, 0.5, 1.05, 1.4);
  oval(skin.dark, -2.6, 0.6, 0.5, 0.85);
  bend(skin.dark, 0.4, 3, 0.3, 3.9, 1.5, 2.8, 1.55);
  if (!eyes) return;
  oval('#fbf6ee', 1.6, -0.25, 1, 0.85);
  oval('#fbf6ee', 4, -0.25, 0.62, 0.8);
  disc(INK, 1.8, -0.2, 0.6);
  disc(INK, 4.1, -0.2, 0.52);
  disc('#fff', 2.05, -0.45, 0.18);
  bend(INK, 0.36, 0.5, -0.6, 1.5, -1.4, 2.6, -0.7);
  bend(brow, 0.62, 0.3, -1.9, 1.5, -2.5, 2.7, -1.9);
  bend(brow, 0.55, 3.6, -2, 4.2, -2.3, 4.7, -1.9);
}

/** What shows of short hair under a cap: the back of the head, and before the ear. */
export function drawSideHair(colour: string): void {
  traceRounded([-5, -1.4, -1.6, -1.2, -2, 0.2, -3.2, 0.3, -4.4, 1.8, -5, 0.6]);
  fillPath(colour);
}

/** The ground's darkness under a figure: soft, and deepest between the feet. */
export function drawContact(y: number, rx: number, ry: number): void {
  for (let ring = 0; ring < 5; ring++) oval('rgba(0,0,0,0.11)', 0, y, rx * (1 - 0.16 * ring), ry * (1 - 0.13 * ring));
}

/**
 * Draws what `paint` draws within `area` at `scale` pixels to the unit, edged by light from the right and darker towards
 * the ground.
 */
export function paintLit(area: Rect, paint: () => void, rim: string, dusk: number, scale: number): void {
  const { ctx } = shell;
  const { x, y, w, h } = area;
  const figure = anySurface(Math.ceil(w * scale), Math.ceil(h * scale));
  figure.setTransform(scale, 0, 0, scale, -x * scale, -y * scale);
  withContext(figure, () => {
    figure.lineCap = figure.lineJoin = 'round';
    paint();
    const fall = figure.createLinearGradient(0, -30, 0, 2);
    fall.addColorStop(0.2, 'rgba(12,10,34,0)');
    fall.addColorStop(1, `rgba(12,10,34,${dusk})`);
    figure.globalCompositeOperation = 'source-atop';
    figure.fillStyle = fall;
    figure.fillRect(x, y, w, h);
  });
  ctx.save();
  // A shadow without blur is the outline itself, moved towards the light; its offset is in pixels.
  ctx.shadowColor = rim;
  ctx.shadowOffsetX = 0.18 * scale;
  ctx.shadowOffsetY = -0.16 * scale;
  ctx.drawImage(figure.canvas, x, y, figure.canvas.width / scale, figure.canvas.height / scale);
  ctx.restore();
  returnSurface(figure.canvas);
}
