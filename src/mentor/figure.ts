/** The mentor himself: a mechanic some 31 units tall, facing right, with his feet on the origin. */

import { TAU } from '../core/math';
import { arc, box, disc, fillPath, line, oval, plate, standAt, strokePath, traceRounded } from '../shell/draw/shapes';
import { shell } from '../shell/state';
import { MENTOR } from './state';

const OVERALLS = '#2f62a8';
const OVERALLS_DARK = '#234a82';
const CAP = '#f08a24';
const CAP_DARK = '#c9690f';
const SKIN_TONE = '#eab98f';
const SKIN_SHADE = '#d49a70';
const HAIR = '#5a3a22';
const STEEL = '#b9c3d1';
const INK = '#171a22';
const OUTLINE = 0.32;

/** Outlines what has just been filled. */
const ink = (): void => strokePath(INK, OUTLINE);

function limb(colour: string, width: number, x0: number, y0: number, x1: number, y1: number): void {
  line(INK, width + 2 * OUTLINE, x0, y0, x1, y1);
  strokePath(colour, width);
}

function drawLegs(): void {
  oval('rgba(0,0,0,0.3)', 0, 0.4, 7.5, 1.9);
  for (let side = -1; side <= 1; side += 2) {
    const x = side * 2.5;
    limb(side < 0 ? OVERALLS_DARK : OVERALLS, 3.8, side * 2.2, -9, x, -2.6);
    plate('rgba(255,255,255,0.14)', x - 1.1, -6.4, 2.4, 2.2, 0.6);
    plate('#4a3222', x - 2.1, -2.2, 5.6, 2.4, 1.1);
    ink();
    box(INK, x - 2.1, -0.3, 5.6, 0.6);
  }
}

function drawTorso(): void {
  plate(CAP, -5.4, -20.8, 10.8, 8, 2.8);
  ink();
  oval(SKIN_SHADE, 0.3, -20.6, 2, 1.5);
  plate(OVERALLS, -5.4, -14, 10.8, 6.2, 1.6);
  ink();
  plate(OVERALLS, -3.7, -17.6, 7.6, 5, 0.8);
  plate('rgba(0,0,0,0.18)', -5.3, -19.2, 2.2, 11.2, 1);
  plate('#8fb4e6', -1.6, -16, 3.6, 2.9, 0.6);
  line('#e05548', 0.6, 1, -17, 1, -15.9);
  plate('#3b2a1c', -5.4, -11.2, 10.8, 1.3, 0.3);
  plate(STEEL, -0.5, -11.4, 1.8, 1.7, 0.3);
  for (let side = -1; side <= 1; side += 2) {
    line(OVERALLS_DARK, 1.3, side * 3.2, -20.2, side * 2.8, -17.4);
    disc('#ffd166', side * 2.8, -17, 0.55);
  }
}

function drawFreeArm(gesture: number): void {
  const elbowY = -13.5 + 0.4 * gesture;
  const handX = -7.2 + 0.6 * gesture;
  const handY = -9.5 + 1.4 * gesture;
  limb(SKIN_SHADE, 2.3, -8.4, elbowY, handX, handY);
  limb(CAP_DARK, 3, -5.2, -18.5, -8.2, elbowY - 0.4);
  disc(SKIN_TONE, handX, handY, 1.6);
  ink();
}

function drawWrenchArm(swing: number): void {
  const ctx = standAt(5.2, -18.5);
  ctx.rotate(swing - 0.9);
  limb(SKIN_TONE, 2.3, 0, 3, 0, 7.6);
  limb(CAP, 3.1, 0, 0, 0, 3.4);
  ctx.translate(0, 8.5);
  ctx.rotate(-0.35);
  limb(STEEL, 1.4, -2.4, 0, 5, 0);
  ctx.lineCap = 'butt';
  arc(INK, 1.5 + 2 * OUTLINE, 7, 0, 1.85, 0.45, TAU - 0.45);
  arc(STEEL, 1.5, 7, 0, 1.85, 0.6, TAU - 0.6);
  disc(SKIN_TONE, 0, 0, 1.7);
  ink();
  ctx.restore();
}

const MOUSTACHE = [0, -22.1, 0.9, -23.9, 3, -23.7, 4.9, -23.8, 5.4, -22.1, 3, -22.7];

function drawFace(brow: number, mouth: number): void {
  oval('rgba(224,85,72,0.22)', 0.3, -23.6, 1.3, 0.9);
  oval('#5c1a1a', 2.7, -22 + 0.3 * mouth, 1.2, 0.8 * mouth);
  traceRounded(MOUSTACHE);
  fillPath(HAIR);
  for (let eye = 0; eye < 2; eye++) {
    const x = 1.3 + 2.3 * eye;
    oval('#fff', x, -25.2, 0.75 - 0.15 * eye, 0.72);
    disc(INK, x + 0.2, -25.15, 0.42);
    line(HAIR, 0.5, x - 0.7, -26.1 - brow, x + 0.6, -26.25 - brow);
  }
  oval(SKIN_SHADE, 3.1, -24.05, 1.05, 0.8);
}

function drawCap(): void {
  const { ctx } = shell;
  ctx.beginPath();
  ctx.ellipse(0, -26.9, 4.9, 4.1, 0, Math.PI, 0);
  ctx.closePath();
  fillPath(CAP);
  ink();
  arc('rgba(255,255,255,0.35)', 0.6, 0, -26.4, 3.7, -2.5, -1.7);
  disc('#fff3dc', 2, -28.7, 1);
  disc(OVERALLS, 2, -28.7, 0.5);
  plate(CAP_DARK, -0.6, -27.6, 8.4, 1.05, 0.5);
  ink();
}

function drawHead(brow: number, mouth: number): void {
  disc(HAIR, -0.8, -25.2, 4.4);
  ink();
  oval(SKIN_TONE, 0.8, -24.8, 4.2, 4.6);
  ink();
  oval(SKIN_SHADE, -3.1, -24.4, 0.95, 1.25);
  ink();
  drawFace(brow, mouth);
  drawCap();
}

/** `seconds` is his own clock, and `mouth` how far it is open while he talks, 0..1. */
export function drawUstaMan(
  x: number,
  y: number,
  scale: number,
  talking: boolean,
  seconds: number,
  mouth: number,
): void {
  const wave = (rate: number, shift: number) => Math.sin(rate * seconds + shift * MENTOR.gseed);
  const ctx = standAt(x, y, scale);
  ctx.lineCap = 'round';
  drawLegs();
  ctx.translate(0.18 * wave(2.1, 0), 0);
  drawFreeArm(talking ? wave(6.3, 1) + 0.7 * wave(9.7, 2.1) + 0.6 * wave(2.9, 0.7) : 0);
  drawTorso();
  drawWrenchArm(talking ? 0.4 * wave(5.2, 1) + 0.25 * wave(8.3, 1.7) + 0.15 * wave(1.9, 0) : 0.12 * wave(1.6, 0));
  drawHead(talking ? 0.15 * wave(11, 1) : 0, talking ? 0.35 + 1.25 * mouth : 0.25);
  ctx.restore();
}
