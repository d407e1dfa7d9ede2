// Collects the triangles of a car's parts, and packs them as the game reads them.
import { type MeshLevel, PART_NAMES, type PartName } from '../../src/crash3d/gl/meshFormat';
import { between, cross, dot, minus, unit, type Vec } from './frame';

export interface Vertex {
  at: Vec;
  normal: Vec;
}

/** A crush moves only vertices, so ahead of this x no edge may be longer than this; mesh units. */
const CRUMPLES = { before: -0.32, edge: 0.05 };
const AXES = [0, 1, 2];

/** How much too long an edge is. It depends on the edge alone, so that its two triangles part it alike. */
const excess = ({ at: a }: Vertex, { at: b }: Vertex): number =>
  Math.max(a[0], b[0]) < CRUMPLES.before ? Math.hypot(...minus(a, b)) - CRUMPLES.edge : 0;

function octahedral([x, y, z]: Vec): [number, number] {
  const sum = Math.abs(x) + Math.abs(y) + Math.abs(z);
  const [a, b] = [x / sum, y / sum];
  return z >= 0 ? [a, b] : [(1 - Math.abs(b)) * (a < 0 ? -1 : 1), (1 - Math.abs(a)) * (b < 0 ? -1 : 1)];
}

export class Parts {
  private readonly corners = new Map<PartName, Vertex[]>(PART_NAMES.map((name) => [name, []]));

  /** `place` takes a point from millimetres to the mesh, mirroring x. */
  constructor(private readonly place: (point: Vec) => Vec) {}

  /** Four corners in millimetres, in order round the face. They are wound to be seen from where their normals point. */
  quad(part: PartName, corners: readonly Vertex[], crumples = true): void {
    const [a, b, c, d] = corners.map(
      ({ at, normal }): Vertex => ({ at: this.place(at), normal: [-normal[0], normal[1], normal[2]] }),
    );
    const facing = cross(minus(c.at, a.at), minus(d.at, b.at));
    const [left, right] = [a, b, c, d].reduce((sum, { normal }) => sum + dot(facing, normal), 0) < 0 ? [d, b] : [b, d];
    this.triangle(part, [a, left, c], crumples);
    this.triangle(part, [a, c, right], crumples);
  }

  /** The faces between the rows of a grid. They stay as large as they are: they are hidden, or small already. */
  sheet(part: PartName, grid: readonly (readonly Vertex[])[]): void {
    for (let i = 1; i < grid.length; i++) {
      for (let j = 1; j < grid[i].length; j++) this.quad(part, cellOf(grid, i, j), false);
    }
  }

  private triangle(part: PartName, corners: Vertex[], crumples = true): void {
    if (Math.hypot(...cross(minus(corners[1].at, corners[0].at), minus(corners[2].at, corners[0].at))) < 1e-8) return;
    const lengths = AXES.map((i) => excess(corners[i], corners[(i + 1) % 3]));
    const longest = lengths.indexOf(Math.max(...lengths));
    if (!crumples || lengths[longest] <= 0) {
      this.corners.get(part)?.push(...corners);
      return;
    }
    const [a, b, c] = AXES.map((i) => corners[(longest + i) % 3]);
    const middle = { at: between(a.at, b.at, 0.5), normal: unit(between(a.normal, b.normal, 0.5)) };
    this.triangle(part, [a, middle, c]);
    this.triangle(part, [middle, b, c]);
  }

  /** The middle of a part's box. */
  centre(part: PartName): Vec {
    const { mn, mx } = boxOf(this.corners.get(part) ?? []);
    return between(mn, mx, 0.5);
  }

  pack(): MeshLevel {
    const { mn, mx } = boxOf([...this.corners.values()].flat());
    const vertices = new Map<string, number>();
    const bytes: Buffer[] = [];
    const indices: number[] = [];
    const p: MeshLevel['p'] = {};
    for (const [number, corners] of [...this.corners.values()].entries()) {
      p[number] = [indices.length, corners.length];
      for (const { at, normal } of corners) {
        const vertex = Buffer.alloc(8);
        for (const i of AXES)
          vertex.writeInt16LE(Math.round(((2 * (at[i] - mn[i])) / (mx[i] - mn[i]) - 1) * 32767), 2 * i);
        for (const [i, code] of octahedral(normal).entries()) vertex.writeInt8(Math.round(code * 127), 6 + i);
        // No two parts share a vertex: each can be taken away alone.
        const key = `${number} ${vertex.toString('hex')}`;
        const index = vertices.get(key) ?? bytes.push(vertex) - 1;
        vertices.set(key, index);
        indices.push(index);
      }
    }
    const [v, i] = [Buffer.concat(bytes), Buffer.from(Uint16Array.from(indices).buffer)];
    return { v: v.toString('base64'), i: i.toString('base64'), n: bytes.length, ni: indices.length, mn, mx, p };
  }
}

/** The corners of the cell that ends at row i and column j. */
export const cellOf = <T>(grid: readonly (readonly T[])[], i: number, j: number): T[] => [
  grid[i - 1][j - 1],
  grid[i][j - 1],
  grid[i][j],
  grid[i - 1][j],
];

function boxOf(corners: readonly Vertex[]): { mn: Vec; mx: Vec } {
  const most = (pick: (a: number, b: number) => number): Vec => {
    const [x, y, z] = AXES.map((i) => corners.reduce((so, { at }) => pick(so, at[i]), corners[0].at[i]));
    return [x, y, z];
  };
  return { mn: most(Math.min), mx: most(Math.max) };
}
