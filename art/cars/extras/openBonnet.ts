/*
 * Paints an open bonnet over a body from back to front: a dark opening, engine parts inside it,
 * then the lid and its hinge. The order matters, as later pieces cover earlier ones. Every
 * position follows from the body's own top line, so the parts fit different cars.
 */
import type { Body } from '../body/body';
import { INK, piece } from '../body/trim';
import { box, lerp, type Point, place, steps, turned } from '../draw/curves';

const OPEN_DEGREES = 52;

/** Raises the bonnet and shows the top of the engine. No prop: background behind one would stay in the picture. */
export function openBonnet(body: Body): void {
  const from = body.car.windscreen[1] + 10;
  const to = body.size.x1 - (body.car.seams ? 250 : 70);
  const xs = steps(from, to, 40);
  const upper = xs.map((x): Point => [x, body.top(x) + 2]);
  // At least 22 below the top, or at the belt if that is lower. Reversed so that it closes an
  // outline begun with `upper`.
  const lower = (drop: number) => xs.map((x): Point => [x, Math.min(body.belt(x), body.top(x) - 22) - drop]).reverse();
  body.flat(body.area([...upper, ...lower(0)]), INK);

  const bay = (share: number, shape: string) => {
    const x = lerp(from, to, share);
    return place(x, body.top(x) - 30, shape);
  };
  piece(body, bay(0.2, box(-70, 0, 70, 60, 16)), 'steel');
  const cover = piece(body, bay(0.46, '-200,10,6 -190,110,24 170,86,24 190,-40,6'), 'red', { rise: 14, round: 26 });
  for (const u of steps(-130, 110, 4)) body.flat(body.area(bay(0.46, box(u, 20, u + 22, 130))).and(cover), INK, 0.7);
  piece(body, bay(0.7, '-90,10 -80,80,40 70,60,40 110,-30 60,-20 40,20,20 -40,30,20 -44,4'), 'chrome');
  piece(body, bay(0.86, '-50,6,6 -44,66,14 60,34,14 64,-26,6'), 'satin');

  // Both lid layers turn about this rear end of the top edge, so they stay together.
  const hinge = upper[0];
  const raised = (points: Point[]) => turned(points, hinge, OPEN_DEGREES);
  piece(body, raised([...upper.slice(2, -2), ...lower(62).slice(2, -2)]), 'satin');
  piece(body, raised([...upper, ...lower(22)]), 'paint', { tilt: [-0.1, 0.2], rise: 14, round: 24 });
  piece(body, box(from - 16, hinge[1] - 60, from + 70, hinge[1] + 14, 10), 'satin');
}
