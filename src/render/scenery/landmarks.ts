/** The buildings that tell where the road runs. Each painter draws about the middle of its base. */
import { TAU } from '../../core/math';
import { box, disc, fillPath, line, oval, polygon, strokePath } from '../../shell/draw/shapes';
import { shell } from '../../shell/state';
import { render } from '../state';
import { bakedProp, dayProp, type Extent } from './props';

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

/** The tower's two viewing decks: half width, top and height. */
// biome-ignore format: a table
const TOWER_DECKS = [[11, -55, 9], [6, -93, 5.5]];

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

/** The lattice tower's half width at a height: it sweeps in from its splayed legs. */
const towerHalf = (height: number) => 2 + 21 * Math.exp(-height / 40);

export function drawTokyo(): void {
  const { ctx } = shell;
  const night = !render._lmDay;
  const red = night ? '#ff9a3c' : '#dc4a34';
  const white = night ? '#ffe6b0' : '#eef2f6';
  for (let low = 0, tier = 0; low < 124; tier++) {
    const high = Math.min(124, low + 3.4 + 0.42 * towerHalf(low));
    const [foot, head] = [towerHalf(low), towerHalf(high)];
    const paint = low > 56 && Math.floor((low - 56) / 12) % 2 === 1 ? white : red;
    ctx.beginPath();
    for (const side of [-1, 1]) {
      // The lowest tiers leave an arch between the legs.
      const [inFoot, inHead] = tier < 2 ? [foot * (0.68 - 0.3 * tier), head * (0.38 - 0.38 * tier)] : [0, 0];
      ctx.moveTo(side * foot, -low);
      ctx.lineTo(side * inHead, -high);
      ctx.lineTo(side * inFoot, -low);
      ctx.lineTo(side * head, -high);
      ctx.lineTo(side * inHead, -high);
    }
    if (night) strokePath('rgba(255,130,50,0.2)', 4);
    strokePath(paint, 0.6);
    for (const side of [-1, 1]) line(paint, side < 0 ? 1.3 : 1.7, side * foot, -low, side * head, -high);
    low = high;
  }
  for (const [half, top, height] of TOWER_DECKS) {
    polygon(night ? '#8a7a80' : white, [-half, top, half, top, half - 1.5, top + height, 1.5 - half, top + height]);
    box('rgba(30,44,80,0.3)', 0.45 * half, top, 0.5 * half, height);
    for (let y = top + 1.4; y < top + height - 2; y += 3.4)
      box(night ? '#d8f0ff' : '#3c5a7c', 1.2 - half, y, 2 * half - 2.4, 1.6);
  }
  for (let part = 0; part < 4; part++)
    box(part % 2 ? white : red, 0.2 * part - 1.2, -130.5 - 6.5 * part, 2.4 - 0.4 * part, 6.5);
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

const EXTENT: Extent = [-66, -180, 66, 12];

/** A landmark by day and after dark, when it is floodlit and the air does not tint it. */
function baked(paint: () => void, extent = EXTENT) {
  const painter = (day: boolean) => () => {
    render._lmDay = day;
    paint();
  };
  return { day: dayProp(extent, painter(true)), night: bakedProp(extent, painter(false)) };
}

const LANDMARKS = new Map([
  ['galata', baked(drawGalata)],
  ['tokyo', baked(drawTokyo, [-27, -152, 27, 1])],
  ['eiffel', baked(drawEiffel)],
  ['bigben', baked(drawBigBen)],
  ['liberty', baked(drawLiberty)],
  ['colosseum', baked(drawColosseum)],
]);

/** Draws a landmark by its kind; unless it is `day`, its windows are lit. */
export function drawLandmark(kind: string, x: number, baseY: number, s: number, day: boolean): void {
  LANDMARKS.get(kind)?.[day ? 'day' : 'night'](x, baseY, s);
}
