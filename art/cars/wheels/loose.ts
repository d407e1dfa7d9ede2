// The pictures that the game puts into a car's arches: whole wheels, and brake calipers.
import { oval, type Point, RAD, steps } from '../draw/curves';
import { develop, type Pixels } from '../draw/develop';
import { Sheet } from '../draw/sheet';
import { material } from '../draw/studio';
import type { Rim } from './rims';
import { wheel } from './wheel';

export const WHEEL_SIDE = 512;
export const WHEEL_TYRE = 240;

/** The game shifts each factory rim by this share of half the picture's side, so it is drawn off centre by as much. */
export const STOCK_OFFSETS: Record<string, Point> = {
  k_a: [0.0254, -0.0006],
  k_b: [-0.006, -0.1171],
  n_a: [-0.0001, -0.0189],
  n_b: [0.0042, 0.0062],
  s_a: [0.0065, 0.0005],
  s_b: [0.0037, -0.0248],
};

export function wheelPicture(rim: Rim, [dx, dy]: Point = [0, 0]): Pixels {
  const half = WHEEL_SIDE / 2;
  const sheet = new Sheet({ scale: 1, originX: half * (1 - dx), ground: half * (1 - dy) }, WHEEL_SIDE, WHEEL_SIDE);
  wheel(sheet, { x: 0, h: 0, tyre: WHEEL_TYRE }, rim, { kind: 'loose' });
  return develop(sheet, { width: WHEEL_SIDE, height: WHEEL_SIDE, background: [16, 16, 18] });
}

/** Picture size, the disc's centre below the picture, the radii between which the caliper lies, and its half angle. */
export const CALIPERS = {
  t3: { w: 256, h: 105, cx: 136.13, cy: 199.15, inner: 114.16, outer: 198, degrees: 35, pistons: 2 },
  t2: { w: 384, h: 146, cx: 197.08, cy: 268.67, inner: 150.45, outer: 266, degrees: 42, pistons: 3 },
};

/** The game gives grey 212 the chosen colour, and leaves what is under 120. */
const CASTING = material('0:#9a9a9a 0.7:#d4d4d4 1:#f6f6f6');

export function caliperPicture({ w, h, cx, cy, inner, outer, degrees, pistons }: (typeof CALIPERS)['t2']): Pixels {
  const sheet = new Sheet({ scale: 1, originX: cx, ground: cy }, w, h);
  const at = (angle: number, radius: number): Point => [radius * Math.sin(angle * RAD), radius * Math.cos(angle * RAD)];
  const arc = (from: number, to: number, radius: number) => steps(from, to, 30).map((angle) => at(angle, radius));
  const deep = outer - inner;
  const lit = { follow: 0, tilt: [0, 0.16] as const };
  const block = [
    ...arc(-degrees + 5, degrees - 5, outer - 4),
    at(degrees, outer - deep * 0.34),
    ...arc(degrees + 3, -3 - degrees, inner + deep * 0.14),
    at(-degrees, outer - deep * 0.34),
  ];
  const swellings = steps(-degrees * 0.52, degrees * 0.52, pistons).map((angle) => at(angle, inner + deep * 0.47));
  const casting = sheet
    .area(block)
    .soft(8)
    .map((v) => Math.min(1, Math.max(0, (v - 0.45) * 14)));
  sheet.lit(casting, CASTING, { ...lit, rise: deep * 0.1, round: deep * 0.22 });
  for (const [x, y] of swellings)
    sheet.lit(sheet.area(oval(x, y, deep * 0.23)), CASTING, { ...lit, rise: deep * 0.04, round: deep * 0.1 });
  sheet.flat(sheet.line(arc(-degrees * 0.5, degrees * 0.5, outer - deep * 0.17), deep * 0.09), '#2a2a2a');
  for (const side of [-1, 1]) {
    const [x, y] = at(side * (degrees - 6), outer - deep * 0.36);
    sheet.flat(sheet.area(oval(x, y, deep * 0.085)), '#262626');
    sheet.flat(sheet.area(oval(x, y, deep * 0.045)), '#707070');
  }
  return develop(sheet, { width: w, height: h });
}
