// Lamp lenses are as light as the body and would be painted with it. These passes mark them in the `keep` mask.

import type { Job } from '../../core/job';
import { ALL_BODY, greyWeight, hueDistance, type Weighed } from './bodyColour';
import { type Box, boxIn, forBox, isEmpty, type Pixels, type Xy, type Xywh } from './image';
import { floodFrom, type Mask } from './masks';
import { boxAround, contains, distanceToOutline, type Polygon, scaled } from './polygon';

/** Where a car's lamps are, in base pixels. */
export interface LampMarks {
  /** A point inside each lens that a dark outline closes. */
  lens?: readonly Xy[];
  /** Rectangles and polygons laid generously around lamps. */
  noTint?: readonly Xywh[];
  noTintPoly?: readonly Polygon[];
  /** The headlamp's outline. */
  lensPoly?: Polygon;
}

/** How far a lens may reach from its seed, and its largest area. */
const LENS = { reachX: 170, reachY: 80, area: 6000 };
/** A rectangle this low is one of the stripes that trace a lens. */
const STRIPE_HEIGHT = 3.5;
const WINDOW_MARGIN = 24;
const HEADLAMP_BORDER = 4;
const LARGEST_HEADLAMP_BOX = 400_000;

export function* markLamps(car: Weighed, marks: LampMarks, scale: number, metallic: boolean, keep: Mask): Job {
  for (const [x, y] of marks.lens ?? []) {
    yield;
    markLens(car, Math.round(x * scale), Math.round(y * scale), scale, keep);
  }
  const margin = Math.max(4, Math.round(WINDOW_MARGIN * scale));
  for (const group of groupsOf(membersOf(marks, scale, car.image), margin)) yield* markGroup(car, group, margin, keep);
  if (metallic && marks.lensPoly) yield* markHeadlamp(car.image, scaled(marks.lensPoly, scale), scale, keep);
}

const isOpen = ({ image, weight }: Weighed, index: number): boolean =>
  image.data[index * 4 + 3] > 8 && weight[index] > ALL_BODY / 2;

function isGreyWhite({ image: { data } }: Weighed, index: number): boolean {
  const at = index * 4;
  return data[at + 3] > 8 && greyWeight(data[at], data[at + 1], data[at + 2]) > 0.5;
}

const onBorder = (box: Box, x: number, y: number): boolean =>
  x === box.left || y === box.top || x === box.right - 1 || y === box.bottom - 1;

/** Marks the light area around a seed, unless it runs out into the body. */
function markLens(car: Weighed, seedX: number, seedY: number, scale: number, keep: Mask): void {
  const { width, height } = car.image;
  const seed = seedY * width + seedX;
  if (seedX < 1 || seedY < 1 || seedX >= width - 1 || seedY >= height - 1 || !isOpen(car, seed)) return;
  const reachX = Math.round(LENS.reachX * scale);
  const reachY = Math.round(LENS.reachY * scale);
  const window = boxIn(car.image, seedX - reachX, seedY - reachY, seedX + reachX, seedY + reachY);

  const filled = new Set([seed]);
  let leaks = false;
  floodFrom([seed], width, height, (index) => {
    if (leaks || filled.has(index) || !isOpen(car, index)) return false;
    filled.add(index);
    leaks = filled.size > LENS.area * scale * scale || onBorder(window, index % width, Math.floor(index / width));
    return true;
  });
  if (!leaks) for (const index of filled) keep[index] = 1;
}

/** A no-tint rectangle or polygon at the picture's scale. */
interface Member {
  kind: 'stripe' | 'rectangle' | 'polygon';
  box: Box;
  covers(x: number, y: number): boolean;
}

function membersOf({ noTint = [], noTintPoly = [] }: LampMarks, scale: number, image: Pixels): Member[] {
  const rectangles = noTint.map((rect): Member => {
    const [left, top, w, h] = rect.map((length) => length * scale);
    return {
      kind: rect[3] <= STRIPE_HEIGHT ? 'stripe' : 'rectangle',
      box: boxIn(image, left, top, left + w, top + h),
      covers: (x, y) => x >= left && x < left + w && y >= top && y < top + h,
    };
  });
  const polygons = noTintPoly.map((corners): Member => {
    const polygon = scaled(corners, scale);
    return { kind: 'polygon', box: boxAround(polygon, image), covers: (x, y) => contains(polygon, x + 0.5, y + 0.5) };
  });
  return [...rectangles, ...polygons].filter(({ box }) => !isEmpty(box));
}

/** Members whose margins overlap are judged together. */
function groupsOf(members: Member[], margin: number): Member[][] {
  const gap = 2 * margin;
  const near = (a: Box, b: Box) =>
    a.left < b.right + gap && b.left < a.right + gap && a.top < b.bottom + gap && b.top < a.bottom + gap;
  let groups: Member[][] = [];
  for (const member of members) {
    const joined = groups.filter((group) => group.some(({ box }) => near(box, member.box)));
    groups = [...groups.filter((group) => !joined.includes(group)), [member, ...joined.flat()]];
  }
  return groups;
}

const BODY = 1;
const ISLAND = 2;

/** The light areas of a window, each known as body (it reaches the window's border) or as an island. */
class LightAreas {
  private readonly width: number;
  private readonly kinds: Uint8Array;

  /** `isBodyAfterAll` may turn an island, given by the picture indices of its pixels, into body. */
  constructor(
    private readonly window: Box,
    pictureWidth: number,
    isLight: (index: number) => boolean,
    isBodyAfterAll?: (island: number[]) => boolean,
  ) {
    const width = window.right - window.left;
    const height = window.bottom - window.top;
    const kinds = new Uint8Array(width * height);
    let area: number[] = [];
    const inPicture = (local: number) =>
      (window.top + Math.floor(local / width)) * pictureWidth + window.left + (local % width);
    const atBorder = (local: number) =>
      onBorder(window, window.left + (local % width), window.top + Math.floor(local / width));
    const claim = (local: number) => {
      if (kinds[local] || !isLight(inPicture(local))) return false;
      kinds[local] = ISLAND;
      area.push(local);
      return true;
    };
    for (let start = 0; start < kinds.length; start++) {
      if (!claim(start)) continue;
      floodFrom([start], width, height, claim);
      if (area.some(atBorder) || isBodyAfterAll?.(area.map(inPicture))) for (const local of area) kinds[local] = BODY;
      area = [];
    }
    this.width = width;
    this.kinds = kinds;
  }

  /** `BODY`, `ISLAND`, or 0 for a pixel that is not light. */
  at(x: number, y: number): number {
    const { left, top, right, bottom } = this.window;
    return x < left || y < top || x >= right || y >= bottom ? 0 : this.kinds[(y - top) * this.width + x - left];
  }

  /** The kinds that a pixel touches, as bits. */
  around(x: number, y: number): number {
    let kinds = 0;
    for (let dy = -1; dy <= 1; dy++) for (let dx = -1; dx <= 1; dx++) kinds |= this.at(x + dx, y + dy);
    return kinds;
  }
}

/** Inside the marks only islands and their outlines are kept, so that generous marks leave no bare patch on the body. */
function* markGroup(car: Weighed, group: Member[], margin: number, keep: Mask): Job {
  const { width } = car.image;
  const edge = (side: keyof Box) => group.map(({ box }) => box[side]);
  const window = boxIn(
    car.image,
    Math.min(...edge('left')) - margin,
    Math.min(...edge('top')) - margin,
    Math.max(...edge('right')) + margin,
    Math.max(...edge('bottom')) + margin,
  );
  yield;
  const areas = new LightAreas(
    window,
    width,
    (index) => isOpen(car, index),
    (island) => isStrayBody(car, island, group),
  );
  yield;
  const hasStripes = group.some(({ kind }) => kind === 'stripe');
  const whiteAreas = hasStripes ? new LightAreas(window, width, (index) => isGreyWhite(car, index)) : areas;

  for (const { kind, box, covers } of group) {
    yield;
    const judged = kind === 'stripe' ? whiteAreas : areas;
    forBox(box, width, (index, x, y) => {
      if (kind !== 'rectangle' && !covers(x, y)) return;
      const touched = judged.at(x, y) || judged.around(x, y);
      // In a polygon the outline between lens and body goes with the body, or a dotted light line would stay.
      const isBody = kind === 'polygon' ? touched & BODY : touched === BODY;
      if (!isBody) keep[index] = 1;
    });
  }
}

/** An island that lies mostly outside the marks and has the body's own colour. */
function isStrayBody({ image: { data, width }, reference }: Weighed, island: number[], group: Member[]): boolean {
  if (!reference) return false;
  let marked = 0;
  let distance = 0;
  for (const index of island) {
    if (group.some(({ covers }) => covers(index % width, Math.floor(index / width)))) marked++;
    distance += hueDistance(data[index * 4], data[index * 4 + 1], data[index * 4 + 2], reference);
  }
  return 2 * marked < island.length && distance < 0.03 * island.length;
}

/** Marks the headlamp but for a border, which is painted as usual. */
function* markHeadlamp(image: Pixels, outline: Polygon, scale: number, keep: Mask): Job {
  if (outline.length < 3) return;
  const box = boxAround(outline, image);
  if ((box.right - box.left) * (box.bottom - box.top) >= LARGEST_HEADLAMP_BOX) return;
  const border = Math.max(1, HEADLAMP_BORDER * scale);
  for (let y = box.top; y < box.bottom; y++) {
    yield;
    for (let x = box.left; x < box.right; x++) {
      const inside = contains(outline, x + 0.5, y + 0.5) && distanceToOutline(outline, x + 0.5, y + 0.5) >= border;
      if (inside) keep[y * image.width + x] = 1;
    }
  }
}
