// A closed body from a car's side view. Millimetres: x forward, h up, z out from the middle.
import type { Body } from '../../cars/body/body';
import { clamp, lerp, profile, RAD, smoothstep, steps } from '../../cars/draw/curves';

/** Cross-sections along the car, and points in each from the sill to the middle of the top. */
export const STATIONS = 240;
export const POINTS = 44;

/** Radius of the body's bulge in plan. */
const PLAN_RADIUS = 11000;
/** Degrees by which the side windows lean in. */
const LEAN = 24;
/** How far the metal swells round a wheel arch. */
export const FLARE = 16;
/** Length over which the nose and the tail narrow, and how squarely. */
const END = { length: 330, squareness: 2.7, height: 680 };

type Spot = [h: number, z: number];

export interface Section {
  spots: Spot[];
  /** Where the side ends and the roof or bonnet begins: its index, and its z. */
  edge: number;
  edgeZ: number;
}

/** Returns the cross-section at any x, found by following the tilt of the side's lines upward. */
export function sections(body: Body, half: number): (x: number) => Section {
  const lines = body.car.side.map(([place, below, above]) => ({
    height:
      typeof place === 'number'
        ? (x: number) => lerp(body.car.sill, body.belt(x), place)
        : profile(place, body.anchors, 500),
    below: profile(below, body.anchors),
    above: profile(above, body.anchors),
  }));
  return (x) => {
    const top = body.top(x);
    const bottom = Math.min(lowerEdge(body, x), top - 12);
    const belt = clamp(body.belt(x), bottom + 6, top - 4);
    const heights = lines.map((line) => line.height(x));
    let z = 0;
    const spots = steps(bottom, belt, 61).map((h): Spot => {
      let i = 0;
      while (i < lines.length - 2 && h > heights[i + 1]) i++;
      const share = clamp((h - heights[i]) / Math.max(1, heights[i + 1] - heights[i]), 0, 1);
      z -= (Math.tan(lerp(lines[i].above(x), lines[i + 1].below(x), share) * RAD) * (belt - bottom)) / 60;
      return [h, z];
    });
    const widest = half - (x - body.car.wheelbase / 2) ** 2 / (2 * PLAN_RADIUS);
    const shift = widest - Math.max(...spots.map((spot) => spot[1]));
    for (const spot of spots) spot[1] = Math.max(20, spot[1] + shift);

    const cabin = smoothstep(60, 290, top - belt);
    const beltZ = spots[spots.length - 1][1];
    const edgeH = lerp(belt, top - 36, cabin);
    const edgeZ = Math.max(20, beltZ - Math.tan(LEAN * RAD) * (edgeH - belt) - 12 * (1 - cabin));
    for (const t of steps(0.05, 1, 20)) spots.push([lerp(belt, edgeH, t), lerp(beltZ, edgeZ, t)]);
    const edge = spots.length;
    for (const t of steps(0.975, 0, 40)) spots.push([top - (top - edgeH) * t ** lerp(2, 2.5, cabin), edgeZ * t]);
    return { spots, edge, edgeZ };
  };
}

/** The lowest point of the outline at x, which rises under the bumpers. */
function lowerEdge(body: Body, x: number): number {
  let h = body.bottom(x);
  while (h < body.top(x) && (x < body.tail(h) || x > body.nose(h))) h += 4;
  return h;
}

/** Returns the share of the full width that is left at (x, h) near one end: 1 is the nose, -1 the tail. */
function narrowing(body: Body, direction: 1 | -1): (x: number, h: number) => number {
  const tip = (h: number) => (direction > 0 ? body.nose : body.tail)(clamp(h, body.car.sill + 40, END.height));
  return (x, h) => {
    const softTip = steps(-30, 30, 7).reduce((sum, dh) => sum + tip(h + dh), 0) / 7;
    const near = clamp(1 - (direction * (softTip - x)) / END.length, 0, 0.9995);
    return (1 - near ** END.squareness) ** (1 / END.squareness);
  };
}

/** `POINTS` spots at even distances along a section, with its corners rounded. */
function resample({ spots, edge }: Section): { h: number; z: number; onTop: boolean }[] {
  const along = [0];
  for (let i = 1; i < spots.length; i++) {
    along.push(along[i - 1] + Math.hypot(spots[i][0] - spots[i - 1][0], spots[i][1] - spots[i - 1][1]));
  }
  const length = along[along.length - 1];
  const at = (distance: number, axis: 0 | 1) => {
    let i = 0;
    while (i < spots.length - 2 && along[i + 1] < distance) i++;
    return lerp(spots[i][axis], spots[i + 1][axis], (distance - along[i]) / Math.max(1e-6, along[i + 1] - along[i]));
  };
  return steps(0, length, POINTS).map((distance) => {
    const reach = Math.min(distance, length - distance, 34);
    const mean = (axis: 0 | 1) => steps(-reach, reach, 5).reduce((sum, d) => sum + at(distance + d, axis), 0) / 5;
    return { h: mean(0), z: mean(1), onTop: distance > along[edge] };
  });
}

/** One half of the body as `kit/cars.py` reads it: x from the middle, h and z in tenths, and a digit for "on top". */
export function buildMesh(body: Body, section: (x: number) => Section): { mesh: string; top: string } {
  const [nose, tail] = [narrowing(body, 1), narrowing(body, -1)];
  const numbers: number[] = [];
  let top = '';
  for (const even of steps(0, 1, STATIONS)) {
    // Stations crowd at both ends, where the body curves most.
    const x = lerp(body.size.x0 + 3, body.size.x1 - 3, even - (0.7 * Math.sin(2 * Math.PI * even)) / (2 * Math.PI));
    for (const [i, { h, z, onTop }] of resample(section(x)).entries()) {
      let flare = 0;
      for (const hub of i < POINTS * 0.6 ? body.hubs : []) {
        const r = Math.hypot(x - hub.x, h - hub.h);
        flare += FLARE * (1 - smoothstep(0, 95, r - hub.arch)) * smoothstep(-0.55, 0.15, (h - hub.h) / Math.max(1, r));
      }
      numbers.push(x - body.car.wheelbase / 2, h, (z + flare) * nose(x, h) * tail(x, h));
      top += onTop ? 1 : 0;
    }
  }
  return { mesh: Buffer.from(Int16Array.from(numbers, (mm) => Math.round(mm * 10)).buffer).toString('base64'), top };
}
