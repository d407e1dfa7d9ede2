// A drivetrain from above, nose to the left. All positions run from 0 to 1 across the picture.

import type { Point, Rect } from '../../core/geometry';
import { middleOf } from '../../core/geometry';
import { own } from '../../core/json';
import { ENGINE_LAYOUTS, LAYOUTS, type Layout } from './layouts.data';

/** The parts in drawing order. */
export const KEYS = ['radiator', 'intercooler', 'engine', 'turbo', 'clutch', 'gearbox', 'brakeDiscs', 'tyres'] as const;
export type PartKey = (typeof KEYS)[number];

interface Part {
  /**
   * False when the layout gives the part no shapes. The part keeps its entry and its anchor even
   * then, so it can still be picked from the bottom row.
   */
  available: boolean;
  shapes: Rect[];
  /** The middle of each shape. */
  markers: Point[];
  /** The part's place in a row along the bottom. */
  uiAnchor: Point;
}

export interface Chassis {
  car: Layout;
  parts: Record<PartKey, Part>;
  /** Shafts, each running from the engine's side towards the wheels. */
  links: Point[][];
  differentials: Rect[];
}

const FRONT_AXLE = 0.25;
const REAR_AXLE = 0.75;
/**
 * The middle of the engine block, not its edge; `engineOf` takes off half the length.
 */
const ENGINE_X = { front: 0.29, mid: 0.6, rear: 0.835 };

const rect = (x: number, y: number, w: number, h: number): Rect => ({ x, y, w, h });

/** A rotary engine counts its two rotors. */
export const cylindersOf = ({ engineLayout }: Layout): number => Number(/\d+/.exec(engineLayout)?.[0] ?? 2);

/** A car's layout with an override laid over it, made consistent. */
export function resolve(car: string, override: Partial<Layout> = {}): Layout {
  // A car needs a row even when the override names every field; without one this throws.
  const row = own(LAYOUTS, car);
  if (!row) throw new Error(`Bilinmeyen araç: ${car}`);
  // The spread makes a copy, so the change to `radiator` below leaves the shared table alone. The
  // engine is checked after the merge: `testa86` is refused on its own but passes with an override
  // of V12.
  const layout = { ...row, ...override };
  if (!ENGINE_LAYOUTS.includes(layout.engineLayout)) throw new Error('Geçersiz mekanik yerleşim tarifi');
  // This beats a radiator given in the override, so a caller who wants one shown must also set
  // `airCooled` to false.
  if (layout.airCooled) layout.radiator = 'none';
  if (!layout.factoryTurbo) return { ...layout, intercooler: 'none', turboCount: 0 };
  // A car whose row has no turbo but whose override sets `factoryTurbo` comes here with a count of
  // 0 and gets one.
  return { ...layout, turboCount: layout.turboCount === 2 ? 2 : 1 };
}

function engineOf(layout: Layout): Rect {
  const x = ENGINE_X[layout.enginePosition];
  // Lying across the car, the block ends at 0.5, which leaves room below it for the clutch and the
  // gearbox, down to 0.637.
  if (layout.engineOrientation === 'transverse') return rect(x - 0.105 / 2, 0.33, 0.105, 0.17);
  const cylinders = cylindersOf(layout);
  const length = cylinders > 6 ? 0.13 : cylinders === 6 ? 0.12 : 0.105;
  const width = layout.engineLayout.startsWith('flat') ? 0.25 : 0.19;
  return rect(x - length / 2, 0.5 - width / 2, length, width);
}

function transmissionOf(layout: Layout, engine: Rect): [clutch: Rect, gearbox: Rect] {
  if (layout.engineOrientation === 'transverse') {
    const { x } = middleOf(engine);
    const bottom = engine.y + engine.h;
    return [rect(x - 0.036, bottom, 0.072, 0.032), rect(x - 0.05, bottom + 0.032, 0.1, 0.105)];
  }
  const inLine = (clutchX: number, gearboxX: number): [Rect, Rect] => [
    rect(clutchX, 0.455, 0.022, 0.09),
    rect(gearboxX, 0.442, 0.082, 0.116),
  ];
  // The gearbox then runs from 0.672 to 0.754 and so reaches the rear axle at 0.75, wherever the
  // engine is. A transverse engine has returned above, so the flag has no effect on it.
  if (layout.transaxle) return inLine(0.65, 0.672);
  // The order is reversed here: the gearbox lies ahead of the clutch, and the clutch ahead of the
  // engine.
  if (layout.enginePosition === 'rear') return inLine(engine.x - 0.022, engine.x - 0.022 - 0.082);
  return inLine(engine.x + engine.w, engine.x + engine.w + 0.022);
}

function turbosOf({ engineOrientation, intercooler, turboCount }: Layout, engine: Rect): Rect[] {
  let x = middleOf(engine).x - 0.024;
  // An intercooler on top takes the strip beside the block where the upper turbo would lie, so the
  // turbos move behind the engine.
  if (engineOrientation === 'transverse' || intercooler === 'top') x = engine.x + engine.w + 0.015;
  // This comes last because it must win. For `p992` the usual x of 0.811 would put the upper turbo
  // right on the intercooler at 0.8 to 0.89; it goes to 0.71 instead.
  if (intercooler === 'rearSides') x = engine.x - 0.065;
  // The upper place comes first, so a single turbo lies above the engine and a count of 0 gives no
  // shapes.
  return [engine.y - 0.085, engine.y + engine.h + 0.045].slice(0, turboCount).map((y) => rect(x, y, 0.048, 0.065));
}

/**
 * These arrays go into each chassis uncopied, so whoever receives one must not change its
 * rectangles.
 */
const RADIATORS: Record<Layout['radiator'], Rect[]> = {
  front: [rect(0.145, 0.37, 0.036, 0.26)],
  frontPair: [rect(0.12, 0.31, 0.045, 0.12), rect(0.12, 0.57, 0.045, 0.12)],
  none: [],
};

function intercoolersOf({ intercooler }: Layout, engine: Rect): Rect[] {
  return {
    front: [rect(0.085, 0.39, 0.033, 0.22)],
    top: [rect(engine.x, 0.29, engine.w, 0.066)],
    rearSides: [rect(0.8, 0.29, 0.09, 0.065), rect(0.8, 0.645, 0.09, 0.065)],
    none: [],
  }[intercooler];
}

/** One at each corner: front before rear, upper before lower. */
function atWheels(w: number, h: number, upperY: number, lowerY: number): Rect[] {
  return [FRONT_AXLE, REAR_AXLE].flatMap((axle) => [upperY, lowerY].map((y) => rect(axle - w / 2, y, w, h)));
}

/**
 * The first path leaves the gearbox sideways, runs along the car at 0.65 and turns in to the
 * axle's middle. The second is the axle itself, from the middle of the upper tyre (0.23) to that
 * of the lower (0.77).
 */
function shaftsTo(axle: number, gearbox: Point): Point[][] {
  return [
    [gearbox, { x: gearbox.x, y: 0.65 }, { x: axle, y: 0.65 }, { x: axle, y: 0.5 }],
    [
      { x: axle, y: 0.23 },
      { x: axle, y: 0.77 },
    ],
  ];
}

/**
 * Expects a layout that has been through `resolve`. Each driven axle adds two paths and one
 * differential, so `awd` gives four and two, front axle first.
 */
export function buildGeometry(layout: Layout): Chassis {
  const engine = engineOf(layout);
  const [clutch, gearbox] = transmissionOf(layout, engine);
  const driven = { fwd: [FRONT_AXLE], rwd: [REAR_AXLE], awd: [FRONT_AXLE, REAR_AXLE] }[layout.drive];
  const links = driven.flatMap((axle) => shaftsTo(axle, middleOf(gearbox)));
  if (layout.transaxle && layout.engineOrientation === 'longitudinal')
    links.unshift([middleOf(engine), middleOf(clutch)]);

  const part = (key: PartKey, shapes: Rect[]): Part => ({
    available: shapes.length > 0,
    shapes,
    markers: shapes.map(middleOf),
    uiAnchor: { x: 0.06 + 0.123 * KEYS.indexOf(key), y: 0.915 },
  });
  return {
    car: layout,
    links,
    differentials: driven.map((axle) => rect(axle - 0.018, 0.475, 0.036, 0.05)),
    parts: {
      radiator: part('radiator', RADIATORS[layout.radiator]),
      intercooler: part('intercooler', intercoolersOf(layout, engine)),
      engine: part('engine', [engine]),
      turbo: part('turbo', turbosOf(layout, engine)),
      clutch: part('clutch', [clutch]),
      gearbox: part('gearbox', [gearbox]),
      brakeDiscs: part('brakeDiscs', atWheels(0.068, 0.032, 0.285, 0.683)),
      tyres: part('tyres', atWheels(0.12, 0.1, 0.18, 0.72)),
    },
  };
}

/** The part at a point: in the row of anchors, else the topmost whose shape is there. */
export function hitTest({ parts }: Chassis, x: number, y: number): PartKey | null {
  // Anchors are 0.123 apart and each reaches just under 0.06 to either side, so no two claim the
  // same x. At x 0.3 the engine answers, its anchor being at 0.306. A part the car lacks is
  // returned too.
  const anchored = y >= 0.85 && y <= 0.98 && KEYS.find((key) => Math.abs(parts[key].uiAnchor.x - x) < 0.06);
  // The margins differ because the picture is wider than high: on the 500 by 279 schematic both
  // come to about 5 units.
  const covers = (r: Rect) => x >= r.x - 0.01 && x <= r.x + r.w + 0.01 && y >= r.y - 0.018 && y <= r.y + r.h + 0.018;
  return anchored || KEYS.findLast((key) => parts[key].shapes.some(covers)) || null;
}
