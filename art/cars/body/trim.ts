// Pieces, gaps and openings, of which everything on a body is made.
import { bounds, box, clamp, lerp, oval, type Point, steps } from '../draw/curves';
import { Mask } from '../draw/mask';
import { type Lighting, type Shape, withStops } from '../draw/sheet';
import type { Finish } from '../draw/studio';
import type { Body } from './body';

export const INK = '#101114';
export const CHROME = '#9ec2e2';

const maskOf = (body: Body, shape: Shape | Mask): Mask => (shape instanceof Mask ? shape : body.area(shape));

/** A raised piece on the body, with its shadow. */
export function panel(body: Body, shape: Shape | Mask, finish: Finish = 'black', how: Lighting = {}): Mask {
  const mask = maskOf(body, shape).and(body.shell);
  body.shadow(mask, 7, 0.7, 6);
  if (finish !== 'paint')
    body.flat(
      mask
        .soft(2)
        .map((v) => Math.min(1, v * 5))
        .and(body.shell),
      INK,
    );
  return body.lit(mask, finish, { rise: 10, ...how });
}

/** A piece that may stand out from the outline. */
export function piece(body: Body, shape: Shape | Mask, finish: Finish, how: Lighting = {}): Mask {
  const mask = maskOf(body, shape);
  body.shadow(mask, 8, 0.66, 7);
  return body.lit(mask, finish, { follow: 0, tilt: [0, 0.07], rise: 9, round: 10, ...how });
}

/** A part of the paintwork in another finish. */
export const inlay = (body: Body, shape: Shape | Mask, finish: Finish = 'gloss'): Mask =>
  body.lit(maskOf(body, shape), finish, { onPaint: true });

/** A painted line. Its dark border keeps the file's blurred colour off the body, where it would resist the paint. */
export function stripe(body: Body, shape: Shape, width: number, finish: Finish): void {
  const points = body.points(shape, false, 300);
  const line = body.line(points, width).and(body.shell);
  body.lit(line, finish, { follow: 0.4, tilt: [0, 0.08], onPaint: true });
  inlay(body, body.line(points, width + 2.6 * body.pixel), 'black');
}

/** A sticker. Its dark border keeps its colour from bleeding into the paint. */
export function decal(body: Body, shape: Shape, finish: Finish): void {
  body.lit(body.area(shape), finish, { onPaint: true });
  inlay(body, body.line(shape, 3.4 * body.pixel, true), 'black');
}

/** A thin line let into a bumper or a skirt. */
export function piping(body: Body, line: Shape, finish: Finish): void {
  body.flat(body.line(line, 26), INK);
  body.lit(body.line(line, 15), finish, { follow: 0, tilt: [0, 0.1] });
}

/** The gap between two panels: a dark line with one lit edge. */
export function gap(body: Body, shape: Shape, closed = false, opacity = 0.95): void {
  const line = body.line(body.points(shape, closed, 40), 1.7 * body.pixel).and(body.shell);
  body.shade(line.soft(4 * body.k), 0.72);
  body.shade(body.shifted(line, 5, -4), 1.14);
  body.flat(line, INK, opacity);
}

/** A bright strip, never thinner than survives painting. */
export function chrome(body: Body, shape: Shape, width = 10, closed = false): void {
  const points = body.points(shape, closed, 60);
  const wide = Math.max(width, 2.8 * body.pixel);
  body.flat(body.line(points, wide + 2.6 * body.pixel, closed).and(body.shell), INK, 0.9);
  const strip = body.line(points, wide, closed).and(body.shell);
  if (wide > 6 * body.pixel)
    body.lit(strip, 'chrome', { follow: 0, tilt: [0, 0.08], rise: wide * 0.3, round: wide * 0.5 });
  else body.flat(strip, CHROME);
}

export type Fill = 'mesh' | 'slats' | 'ribs' | 'plain';

/** An opening: dark inside, shadow under its upper edge, a lit lower lip. */
export function vent(body: Body, shape: Shape, fill: Fill = 'mesh', pitch = 30): Mask {
  const points = body.points(shape, true, 14);
  const mask = body.area(points).and(body.shell);
  const { x0, h0, x1, h1 } = bounds(points);
  body.shade(body.shifted(mask, 0, -9).soft(4 * body.k), 1.25);
  body.shade(body.shifted(mask, 0, 10).soft(8 * body.k), 0.72);
  body.picture(mask, (pen) => {
    // Light falls on the floor of an opening.
    pen.fillStyle = withStops(pen.createLinearGradient(0, h1, 0, h0), '0:#08090a 0.6:#0e0f11 1:#26282c');
    pen.fillRect(x0 - 9, h0 - 9, x1 - x0 + 18, h1 - h0 + 18);
    pen.strokeStyle = fill === 'mesh' ? '#3c3f45' : '#43464b';
    pen.lineWidth = fill === 'mesh' ? 5 : Math.min(13, pitch * 0.36);
    pen.beginPath();
    const rule = (...ends: [number, number, number, number]) => {
      pen.moveTo(ends[0], ends[1]);
      pen.lineTo(ends[2], ends[3]);
    };
    const tall = h1 - h0;
    for (let x = x0 - tall; x < x1; x += pitch) {
      if (fill === 'ribs') rule(x, h0, x + tall * 0.2, h1);
      if (fill !== 'mesh') continue;
      rule(x, h0, x + tall, h1);
      rule(x, h1, x + tall, h0);
    }
    if (fill === 'slats') for (let h = h0 + pitch * 0.7; h < h1; h += pitch) rule(x0, h, x1, h);
    pen.stroke();
  });
  body.shade(mask.not(body.shifted(mask, 0, -22).soft(9 * body.k)), 0.3);
  body.flat(body.line(points, 5, true).and(body.shell), INK, 0.9);
  return mask;
}

/** What shows of the grille: a strip along the nose between two heights. */
export function grille(
  body: Body,
  from: number,
  to: number,
  depth: number,
  frame?: 'chrome',
  fill: Fill = 'slats',
): void {
  const edge = steps(from, to, 14).map(
    (h, i): Point => [body.nose(h) - depth * Math.min(1, 0.55 + Math.min(i, 13 - i) * 0.25), h],
  );
  const shape: Point[] = [[body.nose(from) + 40, from - 4], ...edge, [body.nose(to) + 40, to + 4]];
  vent(body, shape, fill, 26);
  if (frame) chrome(body, shape);
}

/** A bumper bar that wraps round an end of the car, from a point on its middle line. */
export function bumper(body: Body, from: string, tall: number, works: Finish = 'chrome', rise = 0): void {
  const finish = body.car.smoothed && works !== 'chrome' ? 'paint' : works;
  const [x, h] = body.point(from);
  const way = x < 0 ? -1 : 1;
  const end = (way > 0 ? body.nose(h + rise) : body.tail(h + rise)) + way * (finish === 'chrome' ? 34 : 46);
  const half = tall / 2;
  const r = Math.min(30, half);
  const taper = finish === 'chrome' ? 0.6 : 1;
  const shape = `${x},${h - half * taper},${r / 2} ${x},${h + half * taper},${r / 2} ${end},${h + rise + half},${r} ${end},${h + rise - half * 0.3},${r} ${end - way * half * 0.6},${h + rise - half},${r}`;
  if (finish === 'paint') body.flat(body.line(shape, 9, true), INK, 0.9);
  const bar = piece(body, shape, finish, {
    rise: Math.min(22, tall * 0.22),
    round: Math.min(44, half),
    tilt: (column, row) => [
      way * 0.7 * clamp(1 - Math.abs(end - body.xOf(column)) / 200, 0, 1) ** 2,
      0.02 + (0.3 * (body.hOf(row) - h)) / tall,
    ],
  });
  if (finish === 'chrome') return;
  const groove = body.line(`${x},${h + half * 0.25} ${end},${h + rise + half * 0.25}`, 9).and(bar);
  body.shade(body.shifted(groove, 0, -8), 1.5);
  body.flat(groove, '#08080a');
}

/** A rubbing strip between the arches; with `ends`, on round nose and tail. */
export function rubStrip(body: Body, from: number, to: number, finish: Finish = 'black', ends = false): void {
  if (body.car.smoothed) return;
  const [rear, front] = body.hubs;
  const bar = body.area(ends ? box(body.size.x0 - 20, from, body.size.x1 + 20, to) : box(rear.x, from, front.x, to));
  panel(body, bar.not(body.archBand(rear, 34)).not(body.archBand(front, 34)), finish, { rise: 11, round: 10 });
}

export function archLips(body: Body, width = 32, finish: Finish = 'black'): void {
  for (const hub of body.hubs) {
    if (finish === 'chrome') chrome(body, body.archLine(hub, 7));
    else panel(body, body.archBand(hub, width), finish, { rise: 9 });
  }
}

/** An air scoop standing on the upper edge at x, open to the front. */
export function scoop(body: Body, x: number, length = 340, tall = 60, finish: Finish = 'paint'): void {
  const at = (share: number, up: number, r = 0) => `${x + length * share},u${up - 14},${r}`;
  const mouth = x + length * 0.42;
  const high = body.top(mouth) + tall;
  const shape = `${at(-0.6, 0)} ${at(-0.6, 12)} ~${tall * 0.28} ${mouth},${high},12 ${at(0.4, 0)} ~${-tall * 0.05}`;
  const mask = piece(body, shape, finish, { rise: 16, round: 24, tilt: [0, 0.12] });
  body.flat(body.area(box(mouth - 30, high - tall + 4, mouth + 20, high - 10, 8)).and(mask), INK);
}

/** A row of slots, each a copy of the shape moved on by a step. */
export function slots(body: Body, shape: Shape, count: number, dx: number, dh: number): void {
  const points = body.points(shape);
  for (let i = 0; i < count; i++)
    vent(
      body,
      points.map(([x, h]): Point => [x + dx * i, h + dh * i]),
      'plain',
    );
}

/** A round cap, as of a fuel filler. */
export function cap(body: Body, at: string, radius = 52, finish: Finish = 'chrome'): void {
  const [x, h] = body.point(at);
  body.flat(body.area(oval(x, h, radius + 6)), INK);
  body.lit(body.area(oval(x, h, radius)), finish, { follow: 0, tilt: [0, 0.08], rise: 8, round: radius * 0.7 });
}

/** Front lip, sill and rear valance. */
export function lowerEdge(body: Body, finish: Finish): void {
  const [rear, front] = body.hubs;
  const { x0, x1 } = body.size;
  const dark = finish === 'paint' ? 'black' : finish;
  const lip = body.bottom(x1);
  panel(
    body,
    `${front.x},0 ${front.x},${lip + 4} ${x1 - 170},${lip + 26},200 ${x1 + 20},${lip + 52} ${x1 + 20},0`,
    dark,
  );
  const skirt = `0,0 0,s+74 ${rear.arch + 60},s+66,200 ${lerp(0, front.x, 0.4)},s+44,300 ${front.x},s+48 ${front.x},0`;
  if (finish === 'paint') gap(body, `0,s+72 ${front.x},s+68`, false, 0.7);
  else panel(body, skirt, finish, { rise: 14, round: 14 });
  const valance = body.bottom(x0);
  const high = finish === 'paint' ? 40 : 125;
  panel(
    body,
    `${x0 - 20},0 ${x0 - 20},${valance + high} ${x0 + 190},${valance + high * 0.8},120 ${-rear.arch},${body.bottom(-rear.arch) + high * 0.2} 0,0`,
    dark,
  );
}
