/** What floats on the water band, with its waterline near `y`. */

import { hexA } from '../../core/color';
import { curModule } from '../../drive/maps/current';
import { box, disc, fillPath, line, oval, polygon, verticalGradient } from '../../shell/draw/shapes';
import { shell } from '../../shell/state';
import { hash } from '../hash';
import { dayProp, litProp, sideways } from './props';

const WHITE = '#f4f7fb';
const BLUE = '#2f6fb0';
const GLASS = '#4b6a8e';
const LIT = '#ffd98a';
const CONTAINERS = ['#c8503f', '#3f7fb8', '#d6a23a', '#4f9a62', '#8a62a8'];
/**
 * Pairs of x and y. The raised first point is the tip at the left end, and y = 0 is the waterline.
 */
const CARGO_HULL = [-66, -18, -57, -16, 60, -16, 56, 0, -58, 0];
/** From the top one down: left, top, right and bottom. */
// biome-ignore format: a table
const LINER_DECKS = [[-30, -44, 16, -36], [-44, -36, 34, -26], [-56, -26, 48, -13]];

/** Equal boxes from `from` up to `to`. */
function boxRow(colour: string, from: number, to: number, step: number, y: number, w: number, h: number): void {
  // The end is inclusive and counts for a box's left edge, so the last box may reach beyond it.
  // From -52 to 42 in steps of 3.5 there are 27 boxes, the last at 39.
  shell.ctx.fillStyle = colour;
  for (let x = from; x <= to; x += step) shell.ctx.fillRect(x, y, w, h);
}

/** White paint, shaded towards its lower edge. */
const deckWhite = (top: number, height: number) =>
  verticalGradient(top, top + height, [
    [0, WHITE],
    [1, '#bccadb'],
  ]);

/** A ship's blurred mirror image, and the foam along its waterline. */
function paintWake(colour: string, waterline: number): void {
  for (let row = 0; row < 4; row++) {
    // Each strip is at least one unit shorter at either end than a plain 64 - 9 * row only where
    // the hash says so; the uneven ends keep the mirror image from looking like a wedge.
    const half = 64 - 9 * row - 8 * hash(row);
    box(hexA(colour, 0.42 - 0.09 * row), -half, waterline + 1.2 * row, 2 * half, 0.9);
  }
  for (let x = -76; x < 64; x += 7) oval('rgba(255,255,255,0.7)', x, waterline, 2 + 3 * hash(x), 0.5);
}

/**
 * Painted once in glass by day and once more in the lit colour over the tint, so both sets of
 * windows coincide. The rows are placed by hand to fit LINER_DECKS and the hull.
 */
function paintCabins(colour: string): void {
  for (const y of [-23.5, -20]) boxRow(colour, -52, 42, 3.5, y, 2.3, 1.9);
  for (const y of [-33.5, -30]) boxRow(colour, -40, 28, 3.5, y, 2.3, 1.9);
  boxRow(colour, -26, 11, 3.5, -41.5, 2.8, 2.6);
  for (let hole = -58; hole <= 56; hole += 4) disc(colour, hole, -9, 0.75);
}

function paintLiner(ctx: CanvasRenderingContext2D): void {
  // The two funnels come before the decks, whose top edge at -44 hides their feet at -43.
  for (const x of [-24, -4]) {
    polygon(
      sideways(x - 2, x + 10, [
        [0, WHITE],
        [1, '#9fb0c6'],
      ]),
      [x, -43, x - 2, -55, x + 6, -55, x + 10, -43],
    );
    polygon(BLUE, [x - 1.8, -54, x - 2.5, -58, x + 5, -58, x + 6.3, -54]);
  }
  line('#dfe6ee', 0.7, 13, -44, 12, -54);
  // The order from the top down matters: the pale line of a lower deck lies 1.4 above its top,
  // across the wall of the deck painted before it.
  for (const [left, top, right, bottom] of LINER_DECKS) {
    polygon(deckWhite(top, bottom - top), [left - 2, bottom, left, top, right - 2, top, right + 5, bottom]);
    box('rgba(255,255,255,0.8)', left - 1, top - 1.4, right - left - 2, 0.4);
  }
  ctx.beginPath();
  ctx.moveTo(-70, -13);
  ctx.lineTo(71, -14.5);
  ctx.quadraticCurveTo(62, -6, 60, 3);
  ctx.lineTo(-62, 3);
  ctx.quadraticCurveTo(-71, 0, -70, -13);
  fillPath(deckWhite(-13, 18));
  // The stripes are wider than the ship, and this mode cuts them to what is already painted. The
  // foam has to come later, or the lower stripe would colour it too.
  ctx.globalCompositeOperation = 'source-atop';
  box(BLUE, -72, -4, 144, 2);
  box('#24446c', -72, 0.6, 144, 3);
  ctx.globalCompositeOperation = 'source-over';
  paintCabins(GLASS);
  for (let x = -46; x <= 40; x += 14) oval('#f08a3c', x, -14.6, 3.8, 1.2);
  paintWake(WHITE, 3);
}

const drawLiner = litProp([-82, -59, 74, 9], paintLiner, () => paintCabins(LIT));

export function drawCruiseShip(x: number, y: number, s: number): void {
  // The current map may draw a ship of its own; the baked liner appears if it has no drawShip or
  // that returns something falsy. The last argument is false here and true for the cargo ship.
  if (!curModule().drawShip?.(x, y, s, false)) drawLiner(x, y, s);
}

function paintFreighter(): void {
  // The stops at 0.66 and 0.67 nearly coincide, which makes a hard edge between the two paints at
  // about y = -5.4.
  const hull = verticalGradient(-16, 0, [
    [0, '#566174'],
    [0.66, '#2c3440'],
    [0.67, '#a8403a'],
    [1, '#6d2826'],
  ]);
  // Eight stacks, up to three high. The lowest boxes end at -16, level with the deck, and only the
  // top tier leaves gaps, so no box hangs in the air.
  for (let tier = 0; tier < 3; tier++) {
    for (let left = -56; left <= 28; left += 12) {
      if (tier === 2 && hash(left) < 0.3) continue;
      const top = -21.2 - 5.3 * tier;
      box(CONTAINERS[Math.floor(hash(left + 7 * tier) * CONTAINERS.length)], left, top, 11.4, 5.2);
      boxRow('rgba(10,16,30,0.2)', left + 1, left + 10.5, 1.5, top + 0.6, 0.5, 4);
      box('rgba(10,16,30,0.35)', left, top + 4.7, 11.4, 0.5);
    }
  }
  box('#2a2f3a', 48, -44, 4, 10);
  line('#dfe6ee', 0.6, 44, -34, 44, -43);
  box(deckWhite(-34, 18), 41, -34, 14, 18);
  box(WHITE, 39, -34, 18, 1);
  paintBridgeWindows(GLASS);
  polygon(hull, CARGO_HULL);
  paintWake('#2c3440', 0);
}

function paintBridgeWindows(colour: string): void {
  box(colour, 41.5, -32, 13, 2);
  for (const y of [-27, -23]) boxRow(colour, 42.5, 53, 3, y, 1.5, 1.5);
}

/**
 * The bridge windows are repainted in place, while the two coloured lamps and the row along the
 * hull exist only in the lit picture.
 */
const drawFreighter = litProp([-82, -45, 70, 6], paintFreighter, () => {
  paintBridgeWindows(LIT);
  disc('#ff5a4a', -62, -18, 1.4);
  disc('#54e08a', 58, -18, 1.4);
  boxRow(LIT, -58, 52, 12, -10, 1.5, 1.5);
});

export function drawCargoShip(x: number, y: number, s: number): void {
  if (!curModule().drawShip?.(x, y, s, true)) drawFreighter(x, y, s);
}

/** A wooden jetty whose deck lies on `y`. */
export const drawJetty = dayProp([-1, -8, 49, 8], () => {
  // The posts come first, so that the deck covers them between -4 and -1. Six fit, and the last
  // ends at 46.8, just within the deck's 47.
  boxRow('#463523', 0, 45.5, 9, -7, 1.8, 15);
  box('#b08a58', 0, -4, 47, 1.4);
  box('#75532f', 0, -2.6, 47, 1.6);
  boxRow('rgba(0,0,0,0.25)', 2, 45, 3, -4, 0.4, 3);
});
