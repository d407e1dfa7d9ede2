// Colour and race gear. What is coloured here is strong or dark enough for the paint shop to leave alone.
import type { Body } from '../body/body';
import { tube } from '../body/fittings';
import { decal, INK, piece, piping, stripe } from '../body/trim';
import { bounds, box, lerp, oval, type Point, steps } from '../draw/curves';
import { strokes } from '../draw/lettering';
import type { Finish } from '../draw/studio';
import { onFlank } from '../liveries/flank';

/** A shape in the flank's own coordinates. */
export const graphic = (body: Body, shape: string, finish: Finish): void => decal(body, onFlank(body, shape), finish);

/** A line a share of the way from sill to belt, from arch to arch. */
export function pinstripe(body: Body, share: number, width: number, finish: Finish): void {
  const line = steps(0, body.car.wheelbase, 30).map((x): Point => [x, lerp(body.car.sill, body.belt(x), share)]);
  stripe(body, line, width, finish);
}

/** A coloured line along the top of the skirts. */
export function skirtLine(body: Body, up: number, finish: Finish): void {
  const [rear, front] = body.hubs;
  piping(body, `${rear.arch + 30},s+${up} ${front.x - front.arch - 30},s+${up}`, finish);
}

export function archLines(body: Body, off: number, finish: Finish): void {
  for (const hub of body.hubs)
    body.lit(body.line(body.archLine(hub, off, -10, 190), 12).and(body.shell), finish, { follow: 0, tilt: [0, 0.1] });
}

export function raceNumber(body: Body, text: string, plate: 'round' | 'square', finish: Finish): void {
  const [front, middle] = body.car.doors;
  const x = lerp(middle, front, 0.52);
  const h = lerp(body.car.sill, body.belt(x), 0.54);
  const r = Math.min(190, (body.belt(x) - body.car.sill) * 0.29);
  const shape = plate === 'round' ? oval(x, h, r * 1.08) : box(x - r * 1.3, h - r * 0.9, x + r * 1.3, h + r * 0.9, 24);
  body.flat(body.line(shape, 26, true), INK);
  body.lit(body.area(shape), finish, { follow: 0.15, tilt: [0, 0.12] });
  for (const stroke of strokes(text, [x, h], r * 0.9)) body.flat(body.line(stroke, r * 0.2), INK);
}

export const tint = (body: Body): void => body.shade(body.glass, 0.58);

/** A roll cage behind the glass, and a net in the driver's window. */
export function cage(body: Body, finish: Finish, net = false): void {
  const { x0, h0, x1, h1 } = bounds(body.glassLine);
  const hoop = Math.max(body.car.doors[1] + 90, x0 + 120);
  const inside = body.glass
    .shrunk(3)
    .fade((column, row) => (body.xOf(column) > x1 - 340 && body.hOf(row) < h0 + 190 ? 0 : 1));
  const bars = [
    `${hoop + 40},${h0} ${hoop - 20},${h1 - 50},60 ${body.car.windscreen[0] - 80},${h1 - 66},200 ${x1 - 150},${h0}`,
    `${hoop - 10},${h1 - 70} ${x0 - 60},${h0 - 20}`,
    `${hoop + 30},${h0} ${lerp(x0, hoop, 0.3)},${h1}`,
  ];
  for (const bar of bars) body.lit(body.line(bar, 30).and(inside), finish, { follow: 0, rise: 9, round: 14 });
  if (!net) return;
  const [from, to] = [hoop + 110, hoop + 470];
  const straps = [
    ...steps(from, to, 6).map((x) => `${x},${h0} ${x - 30},${h1}`),
    ...steps(h0 + 50, h1 - 40, 5).map((h) => `${from - 20},${h} ${to - 10},${h}`),
  ];
  for (const strap of straps) body.flat(body.line(strap, 15).and(inside), '#0b0b0c');
}

/** An exhaust that leaves through the sill, with its mouth at a point; with a length, as a pipe along it. */
export function sideExhaust(body: Body, [x, h]: Point, length = 0): void {
  if (length) {
    piece(body, box(x - 70, body.car.sill - 30, x + length + 150, h + 54, 14), 'black');
    tube(body, [x, h], 34, length, 'chrome');
    return;
  }
  piece(body, box(x - 76, h - 54, x + 150, h + 54, 40), 'satin');
  piece(body, oval(x, h, 58, 40), 'chrome');
  body.flat(body.area(oval(x, h, 44, 27)), '#060607');
}
