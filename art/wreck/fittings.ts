// What is fixed to the shell: wheels, light bar, and what shows from below. Millimetres.
import type { PartName } from '../../src/crash3d/gl/meshFormat';
import type { Body, Hub } from '../cars/body/body';
import { steps } from '../cars/draw/curves';
import { PATROL_BAR } from '../cars/extras/police';
import { along, BAR_HALF, cross, HALF_WIDTH, minus, unit, type Vec } from './frame';
import type { Parts, Vertex } from './parts';
import { unpainted, WELL_Z } from './shell';

/**
 * In millimetres from the car's middle the tyre reaches from 650 to 934. Its inner side so stays
 * outside the well shadow, which stands at WELL_Z + 8 = 608.
 */
const TYRE = { outer: HALF_WIDTH - 6, inner: HALF_WIDTH - 290 };

/**
 * Builds a wheel from rings round the hub, joined by sheets. Angle 0 is the lowest point, and a
 * ring has sides + 1 points, so that the last closes it on the first.
 */
function addWheel(parts: Parts, part: PartName, { x, h, tyre }: Hub, side: number, sides: number): void {
  const ring = (share: number, z: number, vertex: (at: Vec) => Vertex) =>
    steps(0, 2 * Math.PI, sides + 1).map((angle) =>
      vertex([x + tyre * share * Math.sin(angle), h - tyre * share * Math.cos(angle), z * side]),
    );
  const face = (at: Vec): Vertex => ({ at, normal: [0, 0, side] });
  const rubber = (at: Vec) => unpainted(at, side);
  const shoulder = TYRE.outer - 25;
  // The face sinks 30 mm toward the hub. A ring of share 0 is one point repeated, so half of its
  // triangles have no area, and Parts drops them.
  parts.sheet(part, [ring(0, TYRE.outer - 30, face), ring(0.76, TYRE.outer, face), ring(0.98, shoulder, face)]);
  // The ring at 0.98 is laid a second time because its vertices need other normals here, which
  // give the tyre a hard edge against the face.
  parts.sheet(part, [ring(0.98, shoulder, rubber), ring(1, shoulder - 20, rubber), ring(1, TYRE.inner, rubber)]);
  // A loose wheel may show either face.
  const back = (at: Vec): Vertex => ({ at, normal: [0, 0, -side] });
  parts.sheet(part, [ring(1, TYRE.inner, back), ring(0, TYRE.inner, back)]);
}

/** The gap between tyre and arch takes its black from the side picture. */
function addWellShadow(parts: Parts, body: Body, hub: Hub, side: number): void {
  // Points under the sill are lifted to it, so the shadow never hangs below the body. The 8 mm
  // keep it in front of the well's wall at WELL_Z.
  const line = (off: number) =>
    body
      .archLine(hub, off, -32, 212, 15)
      .map(([x, h]): Vertex => ({ at: [x, Math.max(body.car.sill, h), (WELL_Z + 8) * side], normal: [0, 0, side] }));
  // It belongs to the body's part, so it stays when the wheel is taken away.
  parts.sheet('govde', [line(hub.tyre - hub.arch - 30), line(12)]);
}

/**
 * `low` must be the smaller on every axis, since end 0 always gets the negative normal. `turned`
 * puts a value for the current axis, then those for the next two, back into x, y, z order.
 */
function addBox(parts: Parts, part: PartName, low: Vec, high: Vec, painted: boolean): void {
  const ends = [low, high];
  for (const axis of [0, 1, 2]) {
    const turned = (a: number, b: number, c: number): Vec =>
      axis === 0 ? [a, b, c] : axis === 1 ? [c, a, b] : [b, c, a];
    for (const end of [0, 1]) {
      const normal = turned(2 * end - 1, 0, 0);
      // The order 0, 1, 3, 2 walks round the face, as quad() needs; 0, 1, 2, 3 would cross it.
      const corners = [0, 1, 3, 2].map((bits) =>
        turned(ends[end][axis], ends[bits & 1][(axis + 1) % 3], ends[bits >> 1][(axis + 2) % 3]),
      );
      parts.quad(
        part,
        corners.map((at) => (painted ? { at, normal } : unpainted(at, normal[2]))),
      );
    }
  }
}

function addLightBar(parts: Parts, body: Body): void {
  const [x0, top] = body.fromPicture([PATROL_BAR.x0, PATROL_BAR.y0]);
  const [x1] = body.fromPicture([PATROL_BAR.x1, 0]);
  // One height, taken at the bar's middle, serves its whole length. The mount starts 30 mm lower,
  // which leaves room for a roof that falls toward the ends.
  const roof = body.top((x0 + x1) / 2);
  addBox(parts, 'bar', [x0, roof, -BAR_HALF], [x1, top, BAR_HALF], true);
  // The mount hides the bar's picture on the roof once the bar is gone.
  addBox(parts, 'govde', [x0 - 14, roof - 30, -BAR_HALF - 14], [x1 + 14, roof + 8, BAR_HALF + 14], false);
}

/** The lower half of a pipe under the floor. Its normals stay low enough to take no paint. */
function addPipe(parts: Parts, from: Vec, to: Vec, radius: number): void {
  // This is level and square to the pipe. A pipe straight up would give a zero vector and
  // collapse.
  const across = unit(cross(minus(to, from), [0, 1, 0]));
  const ring = (centre: Vec) =>
    steps(-1, 1, 5).map((t) => ({
      at: along(along(centre, across, radius * t), [0, -1, 0], Math.min(45, radius) * Math.sqrt(1 - t * t)),
      normal: unit(along([0, -1, 0], across, 0.62 * t)),
    }));
  parts.sheet('govde', [ring(from), ring(to)]);
}

/**
 * Each pipe hangs from the floor's height at its two ends and runs straight between them.
 */
function addUnderside(parts: Parts, body: Body): void {
  const under = (x: number, z: number): Vec => [x, body.bottom(x), z];
  for (const { x } of body.hubs) addPipe(parts, under(x, -WELL_Z), under(x, WELL_Z), 75);
  addPipe(parts, under(0, 0), under(2100, 0), 45);
  addPipe(parts, under(2100, 0), under(2800, 0), 170);
  for (const side of [-1, 1]) {
    // Its rear end at z 380 lies within the wide pipe that follows, which covers z 250 to 550, so
    // the joint shows no gap.
    addPipe(parts, under(-330, 380 * side), under(2300, 170 * side), 48);
    addPipe(parts, under(-760, 400 * side), under(-330, 400 * side), 150);
    addPipe(parts, under(430, 700 * side), under(2480, 700 * side), 60);
  }
}

export function addFittings(parts: Parts, body: Body, sides: number): void {
  for (const [i, hub] of body.hubs.entries()) {
    for (const side of [-1, 1]) {
      // body.hubs must list the rear axle first: index 0 becomes 'ar' and index 1 'on', the order
      // that panelAt() also relies on.
      addWheel(parts, `tek_${i ? 'on' : 'ar'}_${side < 0 ? 'a' : 'b'}`, hub, side, sides);
      addWellShadow(parts, body, hub, side);
    }
  }
  addLightBar(parts, body);
  addUnderside(parts, body);
}
