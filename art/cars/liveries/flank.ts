import type { Body } from '../body/body';
import { lerp, type Point, parse, steps, trace } from '../draw/curves';

/** Millimetres in a flank unit on a car of ordinary size; roundings and bows stay in millimetres. */
const ALONG = 44;
const UP = 7.5;

/** The flank's own coordinates: 0 to 100 from tail to nose, and 0 to 100 from sill to belt; roofs lie near 160. */
export function flankPoint(body: Body, u: number, v: number): Point {
  const x = lerp(body.size.x0, body.size.x1, u / 100);
  return [x, lerp(body.car.sill, body.belt(x), v / 100)];
}

/** A shape written in flank coordinates, which therefore fits every car and follows its wedge. */
export function onFlank(body: Body, shape: string, closed = true): Point[] {
  const corners = parse(shape).map((corner) => ({ ...corner, x: corner.x * ALONG, h: corner.h * UP }));
  return trace(corners, closed).map(([x, h]) => flankPoint(body, x / ALONG, h / UP));
}

/** Flames from the nose, whose longest tongue ends at `reach`. */
export function flameShape(reach: number): string {
  const tongues = steps(8, 92, 6).map((v, i) => {
    const tip = reach + [16, 4, 12, 0, 9, 20][i];
    const [root, mid] = [lerp(tip, 90, 0.72), lerp(tip, 90, 0.34)];
    return `${root},${v - 8},60 ${mid},${v - 11},260 ${lerp(tip, mid, 0.45)},${v + 1},200 ${tip},${v - 2} ${lerp(tip, mid, 0.5)},${v + 9},220 ${mid + 2},${v + 1},200 ${root},${v + 8},60`;
  });
  return `103,-20 70,-20 ${tongues.join(' ')} 84,150 103,150`;
}
