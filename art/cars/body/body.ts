// A car's place in the picture, its outline and its landmarks.
import { type Bounds, bounds, clamp, graph, type Point, parse, profile, RAD, steps, trace } from '../draw/curves';
import { WIDTH } from '../draw/develop';
import { Mask } from '../draw/mask';
import { type Placing, Sheet } from '../draw/sheet';
import type { Car, Stance } from './model';

/** Room for the body, leaving some for wings and splitters, and the largest wheels the game expects; in pixels. */
const ROOM = { length: 1312, above: 135, wheelbase: 826, tyre: 107, ground: 592, rows: 616 };
/** The game copies the base picture back inside `wr` plus this. */
export const ARCH_GAP = 10;

export interface Hub {
  x: number;
  h: number;
  tyre: number;
  /** Radius of the opening. */
  arch: number;
}

export const outlineOf = (car: Car): Point[] => trace(parse(car.outline, { f: () => car.wheelbase }, 40), false);

export function stanceOf(car: Car): Stance {
  if (car.stance) return car.stance;
  const { x0, x1, h1 } = bounds(outlineOf(car));
  const radii = typeof car.tyre === 'number' ? [car.tyre, car.tyre] : car.tyre;
  const ground = car.ground ?? ROOM.ground;
  const scale = Math.min(
    ROOM.length / (x1 - x0),
    ROOM.wheelbase / car.wheelbase,
    ROOM.tyre / radii[0],
    (ground - ROOM.above) / h1,
  );
  const rear = Math.round((WIDTH - (x0 + x1) * scale) / 2);
  const tyres = [Math.round(radii[0] * scale), Math.round(radii[1] * scale)] as const;
  const front = Math.round(rear + car.wheelbase * scale);
  return {
    wheels: [
      [rear, ground - tyres[0]],
      [front, ground - tyres[1]],
    ],
    tyres,
    wr: Math.max(...tyres),
  };
}

function placingOf(car: Car, { wheels: [rear, front], tyres }: Stance): Placing {
  const ground = (rear[1] + tyres[0] + front[1] + tyres[1]) / 2;
  return { scale: (front[0] - rear[0]) / car.wheelbase, originX: rear[0], ground };
}

/** What the game must be told about the picture, noted as the parts are fitted. */
export interface Marks {
  head?: readonly Point[];
  hiddenHead?: boolean;
  popup?: readonly Point[];
  tail?: readonly Point[];
  exhaust?: Point;
}

export class Body extends Sheet {
  readonly stance: Stance;
  readonly hubs: readonly Hub[];
  readonly outline: readonly Point[];
  readonly size: Bounds;
  readonly belt: (x: number) => number;
  /** Height of the lower edge. */
  readonly bottom: (x: number) => number;
  /** The whole outline, and the same without the wheel arches. */
  readonly full: Mask;
  readonly shell: Mask;
  /** Distance from the outline in sheet pixels. */
  readonly inward: Mask;
  readonly marks: Marks = {};
  /** The side windows, as outline and as mask, once they are in. */
  glassLine: readonly Point[] = [];
  glass = new Mask(0, 0, 1, 1);

  constructor(readonly car: Car) {
    const stance = stanceOf(car);
    super(placingOf(car, stance), WIDTH, ROOM.rows);
    this.stance = stance;
    this.hubs = stance.wheels.map((wheel, i) => {
      const [x, h] = this.fromPicture(wheel);
      return { x, h, tyre: stance.tyres[i] * this.pixel, arch: (stance.wr + ARCH_GAP + 0.6) * this.pixel };
    });
    this.outline = outlineOf(car);
    this.size = bounds(this.outline);
    const [rear, front] = this.hubs;
    const [first, last] = [this.outline[0], this.outline[this.outline.length - 1]];
    const under: Point[] = [
      [front.x + front.arch * 0.7, Math.max(car.sill, last[1] - 30)],
      [front.x - front.arch * 0.7, car.sill],
      [rear.arch * 0.7, car.sill],
      [-rear.arch * 0.7, Math.max(car.sill + 10, first[1] - 60)],
    ];
    this.bottom = graph([first, ...under.toReversed(), last]);
    this.anchors = { f: () => car.wheelbase, n: this.nose, t: this.tail, u: this.top, s: () => car.sill };
    this.belt = profile(car.belt, this.anchors, 400);
    this.anchors = { ...this.anchors, b: this.belt };
    this.full = this.area([...this.outline, ...under]);
    this.shell = this.full.not(this.opening(rear)).not(this.opening(front));
    this.inward = this.full.depth();
  }

  /** Height of the upper edge at x, and the outermost x at a height. */
  top = (x: number): number => Math.max(...this.crossings(0, clamp(x, this.size.x0 + 1, this.size.x1 - 1)));
  nose = (h: number): number =>
    Math.max(...this.crossings(1, Math.max(h, this.outline[this.outline.length - 1][1] + 1)));
  tail = (h: number): number => Math.min(...this.crossings(1, Math.max(h, this.outline[0][1] + 1)));

  /** Height at which the outline, coming from the tail, first reaches x: under a roof spoiler, not on it. */
  firstTop = (x: number): number => this.crossings(0, x).find((h) => h > this.belt(x) - 30) ?? this.top(x);

  /** Height of the lower edge at x, also where the tail or the nose rises from it. */
  underside = (x: number): number => {
    const lowest = Math.min(...this.crossings(0, x));
    return lowest < this.belt(x) - 100 ? lowest : this.bottom(x);
  };

  /** How far a point lies outside a wheel arch. */
  pastArch(hub: Hub, x: number, h: number): number {
    const n = h > hub.h ? this.car.archSquare : 2;
    const across = Math.abs(x - hub.x);
    // Below the hub the opening narrows far less than the tyre does.
    const up = h > hub.h ? h - hub.h : (hub.h - h) * 0.4;
    return (across ** n + up ** n) ** (1 / n) - hub.arch;
  }

  /** The line `off` mm outside a wheel arch, between two angles counted from straight ahead. */
  archLine(hub: Hub, off: number, from = -40, to = 220, count = 60): Point[] {
    return steps(from * RAD, to * RAD, count).map((angle) => {
      const [c, s] = [Math.cos(angle), Math.sin(angle)];
      const reach = (hub.arch + off) / (this.pastArch(hub, hub.x + c, hub.h + s) + hub.arch);
      return [hub.x + c * reach, hub.h + s * reach];
    });
  }

  /** The band of the body that lies within `width` of a wheel arch. */
  archBand(hub: Hub, width: number): Mask {
    return this.area(this.archLine(hub, width, -60, 240)).and(this.shell);
  }

  /** The strip of the body along its upper edge, `depth` mm deep, between two x and above a height. */
  rim(from: number, to: number, depth: (x: number) => number, above: (x: number) => number = this.belt): Mask {
    const xs = steps(from, to, 40);
    const region = this.area([
      ...xs.map((x): Point => [x, above(x)]),
      [to, this.size.h1 + 20],
      [from, this.size.h1 + 20],
    ]);
    return region.fade(
      (x, y) => clamp(depth(this.xOf(x)) * this.k - this.inward.at(x, y) + 0.5, 0, 1) * this.full.at(x, y),
    );
  }

  private opening(hub: Hub): Mask {
    const hole = this.area(this.archLine(hub, 0, -65, 245, 120));
    const { spat } = this.car;
    if (!spat || hub !== this.hubs[0]) return hole;
    const edge = hub.h + spat * hub.tyre;
    return hole.and(
      this.area(
        `${-hub.arch - 9},0 ${-hub.arch - 9},${edge - 30},170 0,${edge + 12},200 ${hub.arch + 9},${edge - 20},170 ${hub.arch + 9},0`,
      ),
    );
  }

  /** Where the outline passes a given x (axis 0) or height (axis 1). */
  private crossings(axis: 0 | 1, value: number): number[] {
    const found: number[] = [];
    for (let i = 1; i < this.outline.length; i++) {
      const [a, b] = [this.outline[i - 1], this.outline[i]];
      if (a[axis] < value === b[axis] < value) continue;
      found.push(a[1 - axis] + ((b[1 - axis] - a[1 - axis]) * (value - a[axis])) / (b[axis] - a[axis]));
    }
    return found;
  }
}
