/**
 * Numbers, curves, and the notation in which every shape of a car is written.
 *
 * A shape is a row of corners `x,h` or `x,h,r` in millimetres: x forward from the rear axle, h above the road, rounded
 * over r. `~12` between two corners bows that edge 12 mm to the left of the way of travel, which is outward on a
 * clockwise shape. A number may start with a letter that names what it counts from, as in `n-120,b+10`.
 */
export type Point = readonly [x: number, h: number];

export interface Corner {
  x: number;
  h: number;
  r: number;
  /** Of the edge that starts here. */
  bow: number;
}

/** What the letters of a shape count from; each gets the corner's other number. */
export type Anchors = Readonly<Record<string, (other: number) => number>>;

export const RAD = Math.PI / 180;
export const clamp = (v: number, lo: number, hi: number): number => (v < lo ? lo : v > hi ? hi : v);
export const lerp = (a: number, b: number, t: number): number => a + (b - a) * t;

export function smoothstep(from: number, to: number, v: number): number {
  const t = clamp((v - from) / (to - from), 0, 1);
  return t * t * (3 - 2 * t);
}

/** `count` values from `from` to `to`, both included. */
export const steps = (from: number, to: number, count: number): number[] =>
  Array.from({ length: count }, (_, i) => lerp(from, to, count > 1 ? i / (count - 1) : 0.5));

/** Letters whose value depends on the height, which must therefore be read first. */
const NEEDS_HEIGHT = /^[nt]/;

export function parse(text: string, anchors: Anchors = {}, radius = 0): Corner[] {
  const read = (word: string, other: number): number => {
    const named = /^[a-z]/.test(word);
    const value = named ? anchors[word[0]]?.(other) + Number(word.slice(1)) : Number(word);
    if (!word || Number.isNaN(value)) throw new Error(`Cannot read "${word}" in "${text}"`);
    return value;
  };
  const corners: Corner[] = [];
  for (const token of text.trim().split(/\s+/)) {
    if (token.startsWith('~')) {
      corners[corners.length - 1].bow = read(token.slice(1), 0);
      continue;
    }
    const [xWord, hWord = '', rWord] = token.split(',');
    const x = read(xWord, NEEDS_HEIGHT.test(xWord) ? read(hWord, Number.NaN) : 0);
    corners.push({ x, h: read(hWord, x), r: rWord ? read(rWord, 0) : radius, bow: 0 });
  }
  return corners;
}

const STEP_MM = 14;

/** The corners as a fine line of points. */
export function trace(corners: readonly Corner[], closed: boolean): Point[] {
  const n = corners.length;
  const edges = corners.slice(0, closed ? n : n - 1).map((a, i) => {
    const b = corners[(i + 1) % n];
    const [dx, dh] = [b.x - a.x, b.h - a.h];
    const length = Math.hypot(dx, dh) || 1e-6;
    const cutA = closed || i > 0 ? a.r : 0;
    const cutB = closed || i < n - 2 ? b.r : 0;
    const share = Math.min(1, length / (cutA + cutB || 1)) / length;
    const at = (t: number): Point => {
      const lift = (4 * a.bow * t * (1 - t)) / length;
      return [a.x + dx * t - dh * lift, a.h + dh * t + dx * lift];
    };
    return { at, length, from: cutA * share, to: 1 - cutB * share };
  });
  return edges.flatMap((edge, i) => {
    const points = steps(edge.from, edge.to, 2 + Math.floor((edge.length * (edge.to - edge.from)) / STEP_MM)).map(
      edge.at,
    );
    if (edge.to === 1 || (!closed && i === edges.length - 1)) return points;
    const next = edges[(i + 1) % edges.length];
    const handle = (e: typeof edge, t: number, reach: number): Point => {
      const [p, q] = [e.at(t), e.at(t + 1e-3)];
      return [p[0] + (q[0] - p[0]) * reach * 640, p[1] + (q[1] - p[1]) * reach * 640];
    };
    const hull = [
      edge.at(edge.to),
      handle(edge, edge.to, 1 - edge.to),
      handle(next, next.from, -next.from),
      next.at(next.from),
    ];
    const count = 8 + Math.floor((edge.length * (1 - edge.to)) / STEP_MM) * 2;
    const fillet = steps(0, 1, count).map((t): Point => {
      const weights = [(1 - t) ** 3, 3 * t * (1 - t) ** 2, 3 * t * t * (1 - t), t ** 3];
      const sum = (axis: 0 | 1) => hull.reduce((total, p, j) => total + p[axis] * weights[j], 0);
      return [sum(0), sum(1)];
    });
    return [...points, ...fillet.slice(1, -1)];
  });
}

/** Points whose x rises, as a function of x; level beyond the ends. */
export function graph(points: readonly Point[]): (x: number) => number {
  return (x) => {
    let [lo, hi] = [0, points.length - 1];
    if (x <= points[lo][0]) return points[lo][1];
    if (x >= points[hi][0]) return points[hi][1];
    while (hi - lo > 1) {
      const mid = (lo + hi) >> 1;
      if (points[mid][0] <= x) lo = mid;
      else hi = mid;
    }
    return lerp(points[lo][1], points[hi][1], (x - points[lo][0]) / (points[hi][0] - points[lo][0]));
  };
}

/** A number, or an open shape read as value over x. */
export const profile = (value: number | string, anchors?: Anchors, radius = 250): ((x: number) => number) =>
  typeof value === 'number' ? () => value : graph(trace(parse(value, anchors, radius), false));

/** A shape written round its own origin, moved to (x, h) and scaled. */
export const place = (x: number, h: number, shape: string, scaleX = 1, scaleH = scaleX): Point[] =>
  trace(parse(shape), true).map(([u, v]) => [x + u * scaleX, h + v * scaleH]);

export const box = (x0: number, h0: number, x1: number, h1: number, r = 0): string =>
  `${x0},${h0},${r} ${x0},${h1},${r} ${x1},${h1},${r} ${x1},${h0},${r}`;

export const turned = (points: readonly Point[], [x, h]: Point, degrees: number): Point[] => {
  const [c, s] = [Math.cos(degrees * RAD), Math.sin(degrees * RAD)];
  return points.map(([u, v]) => [x + (u - x) * c - (v - h) * s, h + (u - x) * s + (v - h) * c]);
};

export const oval = (x: number, h: number, rx: number, rh = rx, degrees = 0): Point[] =>
  turned(
    steps(0, 2 * Math.PI, 49).map((t) => [x + rx * Math.cos(t), h + rh * Math.sin(t)]),
    [x, h],
    degrees,
  );

export interface Bounds {
  x0: number;
  h0: number;
  x1: number;
  h1: number;
}

export function bounds(points: readonly Point[]): Bounds {
  const xs = points.map((p) => p[0]);
  const hs = points.map((p) => p[1]);
  return { x0: Math.min(...xs), h0: Math.min(...hs), x1: Math.max(...xs), h1: Math.max(...hs) };
}
