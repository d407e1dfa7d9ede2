/** The buildings that tell where the road runs. Each painter draws about the middle of its base. */
import { lerp, TAU } from '../../core/math';
import { box, disc, fillPath, line, oval, polygon, standAt, strokePath } from '../../shell/draw/shapes';
import { shell } from '../../shell/state';
import { render } from '../state';

const WINDOW_LIGHT = 'rgba(255,214,130,0.92)';

// biome-ignore format: outlines as x, y pairs
const OUTLINES = {
  galataShaft: [-14, 0, -11, -86, 11, -86, 14, 0],
  galataRoof: [-12, -106, 0, -142, 12, -106],
  clockRoof: [-12, -146, 0, -170, 12, -146],
  robe: [-12, -58, -9, -92, -7, -120, 7, -120, 10, -92, 12, -58],
  robeFold: [2, -58, -4, -116, 7, -120, 10, -92, 12, -58],
  tablet: [-16, -110, -8, -113, -5, -97, -13, -94],
  torchCup: [8, -156, 18, -156, 15, -149, 11, -149],
  flame: [9.5, -156, 10, -163, 13, -173, 16, -163, 16.5, -156],
  arena: [-61, 0, -61, -72, -4, -72, 6, -52, 28, -52, 38, -32, 61, -30, 61, 0],
};

/** A grid of windows that shows only after dark. */
function litWindows(
  x: number,
  top: number,
  columns: number,
  dx: number,
  rows: number,
  dy: number,
  w: number,
  h: number,
): void {
  if (render._lmDay) return;
  for (let row = 0; row < rows; row++) {
    for (let column = 0; column < columns; column++) box(WINDOW_LIGHT, x + column * dx, top + row * dy, w, h);
  }
}

export function drawGalata(): void {
  polygon('#5b5550', OUTLINES.galataShaft);
  box('#4d4844', -10, -106, 20, 14);
  box('#6d665f', -15, -92, 30, 8);
  polygon('#39414e', OUTLINES.galataRoof);
  box('#39414e', -0.7, -152, 1.4, 12);
  litWindows(-8, -79, 3, 6.5, 6, 12, 3, 5);
}

export function drawTokyo(): void {
  const { ctx } = shell;
  const red = '#d9483b';
  const halfWidth = (height: number) => lerp(22, 4, height / 120);
  ctx.beginPath();
  for (let low = 0; low < 119; low += 17) {
    ctx.moveTo(-halfWidth(low), -low);
    ctx.lineTo(halfWidth(low + 17), -low - 17);
    ctx.lineTo(-halfWidth(low + 17), -low - 17);
    ctx.lineTo(halfWidth(low), -low);
  }
  strokePath(red, 1.2);
  line(red, 3, -22, 0, -4, -120);
  line(red, 3, 22, 0, 4, -120);
  box('#b23c33', -24, -5, 48, 5);
  box('#eef2f6', -14, -54, 28, 10);
  box('#eef2f6', -8, -92, 16, 7);
  box(red, -5, -122, 10, 3);
  box(red, -1.2, -150, 2.4, 30);
  box('#eef2f6', -1.2, -140, 2.4, 8);
  litWindows(-12.4, -52, 7, 3.8, 1, 0, 2, 6);
}

export function drawEiffel(): void {
  const { ctx } = shell;
  const iron = '#463f3c';
  ctx.beginPath();
  ctx.moveTo(-26, 0);
  ctx.quadraticCurveTo(-6, -52, -2, -132);
  ctx.lineTo(2, -132);
  ctx.quadraticCurveTo(6, -52, 26, 0);
  ctx.lineTo(16, 0);
  ctx.quadraticCurveTo(0, -52, -16, 0);
  fillPath(iron);
  box(iron, -26, -4, 52, 4);
  box(iron, -19, -42, 38, 6);
  box(iron, -10, -82, 20, 5);
  box(iron, -0.8, -150, 1.6, 20);
  disc('#ff5a4a', 0, -152, 2);
  litWindows(-1, -74, 1, 0, 3, 12, 2, 5);
}

export function drawBigBen(): void {
  const stone = '#a8946c';
  box(stone, -12, -104, 24, 104);
  for (let x = -7; x <= 7; x += 7) box('#7d6d4e', x - 0.5, -104, 1, 104);
  box('#b7a37a', -15, -138, 30, 34);
  disc('#f5efdc', 0, -121, 8);
  line('#2e2b2a', 1.2, 0, -121, 0, -127);
  line('#2e2b2a', 1.2, 0, -121, 4, -119);
  box('#4a5364', -12, -146, 24, 8);
  polygon('#4a5364', OUTLINES.clockRoof);
  for (let x = -14; x < 14; x += 6) box(stone, x, -146, 4, 8);
  box('#4a5364', -0.7, -178, 1.4, 10);
  litWindows(-6, -92, 2, 8, 4, 16, 4, 7);
}

export function drawLiberty(): void {
  const copper = '#6fae9b';
  box('#837d73', -26, -6, 52, 6);
  box('#9a9387', -22, -36, 44, 30);
  box('#aaa396', -14, -58, 28, 22);
  polygon(copper, OUTLINES.robe);
  polygon('#5c9987', OUTLINES.robeFold);
  line(copper, 5, 5, -116, 13, -150);
  polygon('#84c0ad', OUTLINES.tablet);
  box(copper, -2.5, -123, 5, 5);
  disc(copper, 0, -128, 7);
  for (let spike = -3; spike <= 3; spike++) {
    const angle = (spike * TAU) / 16;
    line(copper, 1.4, 0, -128, 13 * Math.sin(angle), -128 - 13 * Math.cos(angle));
  }
  polygon('#d9a93a', OUTLINES.torchCup);
  polygon('#ffc64d', OUTLINES.flame);
}

/** The arena's two rows of arches: each row's sill, and how far to the right the wall still stands above it. */
const ARCH_ROWS = [
  { sill: -22, until: 28 },
  { sill: -46, until: -4 },
];

export function drawColosseum(): void {
  const { ctx } = shell;
  oval('rgba(0,0,0,0.18)', 0, 0, 64, 11);
  polygon('#b99f78', OUTLINES.arena);
  box('#98805d', -61, -41, 94, 2);
  ctx.beginPath();
  for (const { sill, until } of ARCH_ROWS) {
    for (let x = -56; x + 10 <= until + 1; x += 15) {
      ctx.moveTo(x, sill);
      ctx.arc(x + 5, sill - 9, 5, Math.PI, 0);
      ctx.lineTo(x + 10, sill);
    }
  }
  fillPath('#4b3d2c');
}

const LANDMARKS = new Map([
  ['galata', drawGalata],
  ['tokyo', drawTokyo],
  ['eiffel', drawEiffel],
  ['bigben', drawBigBen],
  ['liberty', drawLiberty],
  ['colosseum', drawColosseum],
]);

/** Draws a landmark by its kind; unless it is `day`, its windows are lit. */
export function drawLandmark(kind: string, x: number, baseY: number, s: number, day: boolean): void {
  render._lmDay = day;
  const ctx = standAt(x, baseY, s);
  LANDMARKS.get(kind)?.();
  ctx.restore();
}
