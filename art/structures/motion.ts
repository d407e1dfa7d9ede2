// How the tower turns and shifts on the screen from one frame of its strip to the next, so that they can be joined.
import type { CollapseMesh } from '../../src/crash3d/collapse/format';
import { type Point2, yk3Proj } from '../../src/crash3d/collapse/renderer';
import { restingPart } from '../../src/crash3d/collapse/rigid';
import { yk3Rijit, yk3ThI } from '../../src/crash3d/collapse/tower';
import { laneGroundY } from '../../src/render/lanes';
import { STAGE, STANDS } from './stage';

/** Degrees about the anchor, then a shift in design units. */
export type Motion = readonly [angle: number, x: number, y: number];

/** The middles of all parts on the screen, from the anchor, while the tower leans by an angle. */
function seenAt(mesh: CollapseMesh, lean: number): Point2[] {
  const ground = laneGroundY(STANDS.structure, STAGE.horizon);
  return mesh.P.map((part) => {
    const b = restingPart(part);
    yk3Rijit(b, lean);
    const { x, y } = yk3Proj({ x: 0, y: 0 }, 0, STAGE.horizon, b.c[0], b.c[1], b.c[2]);
    return { x, y: y - ground };
  });
}

const mean = (points: readonly Point2[], axis: 'x' | 'y') =>
  points.reduce((sum, point) => sum + point[axis], 0) / points.length;

/** The turn and shift that bring one set of points closest to the other. */
function fit(from: readonly Point2[], to: readonly Point2[]): Motion {
  const [ax, ay, bx, by] = [mean(from, 'x'), mean(from, 'y'), mean(to, 'x'), mean(to, 'y')];
  let [along, across] = [0, 0];
  for (const [i, { x, y }] of from.entries()) {
    const [px, py, qx, qy] = [x - ax, y - ay, to[i].x - bx, to[i].y - by];
    along += px * qx + py * qy;
    across += px * qy - py * qx;
  }
  const angle = Math.atan2(across, along);
  const [sin, cos] = [Math.sin(angle), Math.cos(angle)];
  const round = (value: number) => Number(value.toFixed(1));
  return [round((angle * 180) / Math.PI), round(bx - cos * ax + sin * ay), round(by - sin * ax - cos * ay)];
}

/** One for each step between frames, up to the impact; `shares` are those of the fall until then. */
export function motionsOf(mesh: CollapseMesh, shares: readonly number[]): Motion[] {
  const seen = shares.map((share) => seenAt(mesh, yk3ThI(mesh.P) * share ** 2));
  return seen.slice(1).map((points, i) => fit(seen[i], points));
}
