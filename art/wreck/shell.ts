// The body shell, cut into the panels that can fly off. Millimetres, x from the rear axle.
import type { PartName } from '../../src/crash3d/gl/meshFormat';
import type { Body } from '../cars/body/body';
import { clamp, steps } from '../cars/draw/curves';
import { buildMesh, POINTS, STATIONS, sections } from '../scenes/models/mesh';
import { along, between, cross, HALF_WIDTH, minus, unit, type Vec } from './frame';
import { cellOf, type Parts, type Vertex } from './parts';

/** The length of a step along the car; the rows of a section's flank, window and top; the sides of a wheel. */
export interface Detail {
  step: number;
  rows: readonly [flank: number, window: number, top: number];
  sides: number;
}

/** Where the rear door begins, where the doors meet, where the front door ends, and the ends of the bonnet. */
const CUTS = { rearDoor: 440, post: 1180, frontDoor: 2280, bonnet: [2330, 3790] } as const;
/** The bumpers reach so high, and the dark wall behind a panel lies so deep. */
const BUMPER_TOP = 610;
const WALL_DEPTH = 22;
/** How far from the middle the wheel wells end. */
export const WELL_Z = 600;

/** What faces down takes no paint. A slight lean tells from which side it is seen. */
export const unpainted = (at: Vec, side = 0): Vertex => ({ at, normal: [0, -0.96, 0.28 * side] });

/** One half of the fine body of the scenes: the section at any x, and the index at which its top begins. */
export function fineSections(body: Body): (x: number) => { points: Vec[]; edge: number } {
  const { mesh, top } = buildMesh(body, sections(body, HALF_WIDTH));
  const bytes = Buffer.from(mesh, 'base64');
  const point = (station: number, i: number): Vec => {
    const [x, h, z] = [0, 2, 4].map((at) => bytes.readInt16LE(6 * (station * POINTS + i) + at) / 10);
    return [x + body.car.wheelbase / 2, h, z];
  };
  return (x) => {
    let station = 0;
    while (station < STATIONS - 2 && point(station + 1, 0)[0] < x) station++;
    const [from, to] = [point(station, 0)[0], point(station + 1, 0)[0]];
    const share = clamp((x - from) / (to - from), 0, 1);
    const points = Array.from({ length: POINTS }, (_, i) => between(point(station, i), point(station + 1, i), share));
    return { points, edge: top.indexOf('1', station * POINTS) - station * POINTS };
  };
}

/** The x of the sections: even, but crowded where the ends curve and round the arches, and one at every cut. */
function stations(body: Body, { step, sides }: Detail): number[] {
  const { x0, x1 } = body.size;
  const ends = [3, 9, 18, 32, 52, 80, 125, 190].flatMap((depth) => [x0 + depth, x1 - depth]);
  const arches = body.hubs.flatMap(({ x, arch }) => [
    ...steps(0, Math.PI, sides / 2 + 1).map((angle) => x + (arch - 2) * Math.cos(angle)),
    x - arch - 2,
    x + arch + 2,
  ]);
  const spoiler = [-775, -745];
  const fixed = [...ends, ...arches, ...spoiler, CUTS.rearDoor, CUTS.post, CUTS.frontDoor, ...CUTS.bonnet];
  const even = steps(x0 + 200, x1 - 200, Math.round((x1 - x0) / step));
  return [...fixed, ...even.filter((x) => fixed.every((other) => Math.abs(other - x) > step * 0.4))].sort(
    (a, b) => a - b,
  );
}

/** The height of a wheel arch's edge at x, or 0. */
function archHeight(body: Body, x: number): number {
  const hub = body.hubs.find((one) => Math.abs(x - one.x) < one.arch);
  if (!hub) return 0;
  let { h } = hub;
  while (body.pastArch(hub, x, h) < 0) h += 2;
  return h;
}

function rowsAt(body: Body, { points, edge }: { points: Vec[]; edge: number }, { rows }: Detail): Vec[] {
  const x = points[0][0];
  const at = (index: number) => {
    const before = Math.min(POINTS - 2, Math.floor(index));
    return between(points[before], points[before + 1], index - before);
  };
  const indexOf = (h: number) => {
    let index = 0;
    while (index < edge && at(index)[1] < h) index += 0.02;
    return index;
  };
  const belt = Math.min(edge - 1, indexOf(body.belt(x)));
  const low = Math.min(belt, indexOf(archHeight(body, x)));
  const spans = [low, belt, edge, POINTS - 1];
  return [low, ...rows.flatMap((count, i) => steps(spans[i], spans[i + 1], count + 1).slice(1))].map(at);
}

/** The windows' normals are set more upright than the glass, which would mirror the sun on a car that stands level. */
function withNormals(grid: Vec[][], { rows }: Detail): Vertex[][] {
  const at = (i: number, j: number) => grid[clamp(i, 0, grid.length - 1)][clamp(j, 0, grid[0].length - 1)];
  return grid.map((row, i) =>
    row.map((point, j) => {
      // The lower edge jumps at an arch; the normal must not follow it.
      const lengthwise = minus(at(i + 1, j), at(i - 1, j));
      const [x, h, z] = unit(cross(lengthwise, minus(at(i, j + 1), at(i, j - 1))));
      const steep = Math.abs(lengthwise[1]) > 1.5 * lengthwise[0] && point[2] > 0.85 * HALF_WIDTH;
      const lean = j < rows[0] + rows[1] && z > 0.7 ? 0.4 : 1;
      return { at: point, normal: steep ? [0, 0, 1] : unit([x, h * lean, j === row.length - 1 ? 0 : z]) };
    }),
  );
}

function panelAt(body: Body, [x, h]: Vec, row: number, side: number, { rows }: Detail): PartName {
  const [rear, front] = body.hubs;
  if (row > rows[0] + rows[1]) return x > CUTS.bonnet[0] && x < CUTS.bonnet[1] ? 'kaput' : 'govde';
  if (h < BUMPER_TOP && x > front.x + front.arch) return 'tampon_on';
  if (h < BUMPER_TOP && x < rear.x - rear.arch) return 'tampon_ar';
  if (row === 1 || row === rows[0] + rows[1] || x < CUTS.rearDoor || x > CUTS.frontDoor) return 'govde';
  return `kapi_${x > CUTS.post ? 'on' : 'ar'}_${side < 0 ? 'a' : 'b'}`;
}

/** The floor from one lower edge to the middle; at an arch it is the wheel well's roof and wall. */
function floorOf(body: Body, [x, h, z]: Vec, side: number): Vertex[] {
  const inner = Math.min(WELL_Z, z);
  const low = archHeight(body, x) ? body.bottom(x) : h;
  const points: Vec[] = [
    [x, h, z * side],
    [x, h, inner * side],
    [x, low, inner * side],
    [x, low, 0],
  ];
  return points.map((point) => unpainted(point, side));
}

export function addShell(parts: Parts, body: Body, section: ReturnType<typeof fineSections>, detail: Detail): void {
  const grid = stations(body, detail).map((x) => rowsAt(body, section(x), detail));
  const half = withNormals(grid, detail);
  const closed = [half[0], half[half.length - 1]].map((row, end) =>
    row.map(({ at: [x, h] }): Vertex => ({ at: [x, h, 0], normal: [end ? 1 : -1, 0, 0] })),
  );
  for (const side of [-1, 1]) {
    const mirrored = ([x, h, z]: Vec): Vec => [x, h, z * side];
    const skin = [closed[0], ...half, closed[1]].map((row) =>
      row.map(({ at, normal }) => ({ at: mirrored(at), normal: mirrored(normal) })),
    );
    for (let i = 1; i < skin.length; i++) {
      for (let j = 1; j < skin[i].length; j++) {
        const cell = cellOf(skin, i, j);
        const panel = panelAt(body, between(cell[0].at, cell[2].at, 0.5), j, side, detail);
        parts.quad(panel, cell);
        if (panel === 'govde') continue;
        parts.quad(
          'govde',
          cell.map(({ at, normal }) => unpainted(along(at, normal, -WALL_DEPTH), side)),
        );
      }
    }
    parts.sheet(
      'govde',
      grid.map(([lowest]) => floorOf(body, lowest, side)),
    );
  }
}
