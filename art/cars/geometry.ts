// What the game must know about each picture, measured on the drawing itself.
import type { CarGeometry } from '../../src/vehicle/carGeometry.data';
import type { Body } from './body/body';
import { bounds, type Point } from './draw/curves';
import { HEIGHT, WIDTH } from './draw/develop';

/** Car units in a picture pixel, and how far the origin lies above the road in pixels. */
const CAR_UNIT = 0.115;
const ORIGIN_HEIGHT = 452;
/** Picture pixels in a millimetre for a car that the game draws unscaled. */
const TRUE_SCALE = 0.298;

const tenths = (v: number): number => Math.round(v * 10) / 10;

/** Half the breadth of somebody who leans out of a window, picture pixels. */
const HALF_FIGURE = 92;

/** The rear side window's sill: its middle, or where a figure has room behind the pillar of a short one. */
export function crewSillOf(body: Body): [number, number] {
  const { doors } = body.car;
  const sill = body.glassLine.filter(([x, h]) => h < body.belt(x) + 20).map(([x]) => x);
  const rear = Math.max(Math.min(...sill), doors[2] ?? Number.NEGATIVE_INFINITY);
  const x = Math.max((rear + doors[1]) / 2, rear + HALF_FIGURE / body.placing.scale);
  const [column, row] = body.toPicture([x, body.belt(x)]);
  return [Math.round(column), Math.round(row)];
}

export function geometryOf(id: string, body: Body): CarGeometry {
  const { wheels, tyres, wr } = body.stance;
  const { head, tail, exhaust, popup, hiddenHead } = body.marks;
  if (!head || !tail || !exhaust) throw new Error(`${id} needs a headlamp, a tail lamp and an exhaust`);
  const tireR = FIXED_TYRE[id] ?? tyres[1];
  const ox = id === 'hatch' ? 83 : 128;
  const oy = Math.max(wheels[0][1], wheels[1][1]) + tireR - ORIGIN_HEIGHT;
  const pixel = (point: Point): [number, number] => {
    const [x, y] = body.toPicture(point);
    return [Math.round(x), Math.round(y)];
  };
  const units = (point: Point): [number, number] => {
    const [x, y] = body.toPicture(point);
    return [tenths((x - ox) * CAR_UNIT), tenths((y - oy) * CAR_UNIT)];
  };
  const ellipse = (lamp: readonly Point[]): CarGeometry['tailP'] => {
    const { x0, h0, x1, h1 } = bounds(lamp);
    const radius = (mm: number) => tenths(Math.max(1.6, mm * 0.45 * body.placing.scale * CAR_UNIT));
    const middle = (axis: 0 | 1) => lamp.reduce((sum, point) => sum + point[axis], 0) / lamp.length;
    return [...units([middle(0), middle(1)]), radius(x1 - x0), radius(h1 - h0), 0];
  };
  const [lensP, tailP] = [ellipse(head), ellipse(tail)];
  const bonnet = body.car.wheelbase + 60;
  return {
    W: WIDTH,
    H: HEIGHT,
    wheels: [[...wheels[0]], [...wheels[1]]],
    wr,
    tireR,
    ...(tyres[0] !== tyres[1] && { tireRByWheel: [...tyres] }),
    art: Math.round((1000 * TRUE_SCALE) / body.placing.scale) / 1000,
    ox,
    oy,
    light: [lensP[0], lensP[1]],
    lensP,
    ...(hiddenHead ? { farGizli: 1, lightAt: [lensP[0], lensP[1]] } : { lensPoly: head.map(pixel) }),
    ...(popup && { popupPoly: [pixel(popup[0]), pixel(popup[1]), pixel(popup[2]), pixel(popup[3])] }),
    rlight: [tailP[0], tailP[1]],
    tailP,
    exhP: units(exhaust),
    hoodP: units([bonnet, body.top(bonnet)]),
    beltY: pixel([0, body.belt(body.car.wheelbase / 2)])[1],
    crewSill: crewSillOf(body),
  };
}

/** Where the catalogue's single radius is not the front tyre's. */
const FIXED_TYRE: Record<string, number | undefined> = { mclarenf1: 97 };
