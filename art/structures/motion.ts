// How a falling structure turns, shifts and grows on the screen from one frame of its strip to the next, so that they
// can be joined.
import { advanceFall, type Collapse, type Fall } from '../../src/crash3d/collapse/fall';
import type { CollapseMesh, CollapsePart } from '../../src/crash3d/collapse/format';
import { type Point2, yk3Proj } from '../../src/crash3d/collapse/renderer';
import { laneGroundY } from '../../src/render/lanes';
import { STAGE, STANDS } from './stage';

/** Degrees about the anchor, then a shift in design units, and a factor on the size. */
export type Motion = readonly [angle: number, x: number, y: number, size: number];

const CORNERS = [-1, 1].flatMap((a) => [-1, 1].flatMap((b) => [-1, 1].map((d) => [a, b, d])));

/** The corners of the chosen parts on the screen, from the anchor, after a share of the fall. */
function seenAt(fall: Fall, K: Collapse, chosen: (part: CollapsePart) => boolean, share: number): Point2[] {
  const ground = laneGroundY(STANDS.structure, STAGE.horizon);
  return K.B.filter(({ p }) => chosen(p)).flatMap((b) => {
    fall.pose(K, b, share);
    const { c, R, p } = b;
    return CORNERS.map((corner) => {
      const at = (axis: number) => corner.reduce((sum, side, i) => sum + side * p.e[i] * R[3 * i + axis], c[axis]);
      const { x, y } = yk3Proj({ x: 0, y: 0 }, 0, STAGE.horizon, at(0), at(1), at(2));
      return { x, y: y - ground };
    });
  });
}

const mean = (points: readonly Point2[], axis: 'x' | 'y') =>
  points.reduce((sum, point) => sum + point[axis], 0) / points.length;

/** What brings one set of points closest to the other. */
function fit(from: readonly Point2[], to: readonly Point2[]): Motion {
  const [ax, ay, bx, by] = [mean(from, 'x'), mean(from, 'y'), mean(to, 'x'), mean(to, 'y')];
  let [along, across, square] = [0, 0, 0];
  for (const [i, { x, y }] of from.entries()) {
    const [px, py, qx, qy] = [x - ax, y - ay, to[i].x - bx, to[i].y - by];
    along += px * qx + py * qy;
    across += px * qy - py * qx;
    square += px * px + py * py;
  }
  const angle = Math.atan2(across, along);
  const size = Math.hypot(along, across) / square;
  const [sin, cos] = [size * Math.sin(angle), size * Math.cos(angle)];
  const round = (value: number, decimals = 1) => Number(value.toFixed(decimals));
  const shift = [bx - cos * ax + sin * ay, by - sin * ax - cos * ay];
  return [round((angle * 180) / Math.PI), round(shift[0]), round(shift[1]), round(size, 3)];
}

/** One for each step between frames, up to the impact; `shares` are those of the fall until then. */
export function motionsOf(
  fall: Fall,
  mesh: CollapseMesh,
  shares: readonly number[],
  chosen: (part: CollapsePart) => boolean,
): Motion[] {
  const K = advanceFall(fall, { st: 'bekle', zT: 0, tF: 1, tI: 1 }, mesh, false);
  const seen = shares.map((share) => seenAt(fall, K, chosen, share));
  return seen.slice(1).map((points, i) => fit(seen[i], points));
}
