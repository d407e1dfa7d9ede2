// Runs the game's own pixel passes over a finished picture and says in words what they would get wrong.
import { alphaOf, findReference } from '../../src/carart/pixels/bodyColour';
import { flattenKit, skinIsaretPx } from '../../src/carart/pixels/cleanUp';
import { cutOut } from '../../src/carart/pixels/cutOut';
import { boxIn, brightness, copyOf, crop, isBodyAt, type Pixels, wordsOf } from '../../src/carart/pixels/image';
import { paintBody } from '../../src/carart/pixels/paint';
import { prepareWheels, type WheelPlan } from '../../src/carart/pixels/prepareWheels';
import { scanStockWheel } from '../../src/carart/pixels/wheelMeasure';
import { KIT_DUZ, SKIN_ISARET } from '../../src/carart/sources.data';
import { finish } from '../../src/core/job';
import type { CarGeometry } from '../../src/vehicle/carGeometry.data';
import { BACKGROUND, type Developed, HEIGHT, WIDTH } from './draw/develop';

export interface Subject {
  id: string;
  geometry: Pick<CarGeometry, 'wheels' | 'wr' | 'tireR' | 'tireRByWheel' | 'beltY' | 'lensPoly'>;
  /** The game paints it. */
  paintable: boolean;
  /** The game draws its own wheels into it. */
  wheeled: boolean;
  /** The drawing that the file was made from, when at hand: it knows what is car and what is paint. */
  drawn?: Developed;
}

const HANGING_FENDER = { lo: 40, hi: 170, dy: 0 };
const BORDER = 8;
const CLEARED = { left: 1233, right: 1352, top: 595, bottom: 709 };
/** Fewer pixels than this are the file's noise at an edge, not a patch. */
const PATCH = 30;
const TEST_PAINTS = { red: ['#e8604c', '#c0392b'], black: ['#4a4f5a', '#1c1f26'] };

export function wheelPlans({ id, geometry }: Pick<Subject, 'id' | 'geometry'>): WheelPlan[] {
  return geometry.wheels.map((hub, i) => ({
    hub,
    tyre: geometry.tireRByWheel?.[i] ?? geometry.tireR,
    fender: id === 'etype61' && i === 0 ? HANGING_FENDER : null,
  }));
}

/** How many pixels pass a test together with those two steps away on all four sides. */
function patches(test: (index: number) => boolean): number {
  let count = 0;
  for (let i = 2 * WIDTH; i < WIDTH * (HEIGHT - 2); i++) {
    if (
      test(i) &&
      test(i - 2) &&
      test(i + 2) &&
      test(i - 2 * WIDTH) &&
      test(i + 2 * WIDTH) &&
      test(i + 1) &&
      test(i + WIDTH)
    )
      count++;
  }
  return count;
}

/** Flattens a kit's picture in place if the game does so. */
export function flattenAsGame(name: string, id: string, image: Pixels): void {
  const entries = KIT_DUZ[id]?.[Number(/_kit_(\d+)$/.exec(name)?.[1])];
  if (entries) flattenKit(image, entries);
}

export function faultsOf(name: string, file: Pixels, subject: Subject): string[] {
  if (file.width !== WIDTH || file.height !== HEIGHT) return [`is ${file.width} × ${file.height}`];
  const image = copyOf(file);
  flattenAsGame(name, subject.id, image);
  const marks = SKIN_ISARET[name]?.some(([x, y, w, h]) => skinIsaretPx(crop(image, boxIn(image, x, y, x + w, y + h))));
  // The wheels are judged as they are in the file: the game takes a flattened kit's from the base picture.
  const prepared = copyOf(file);
  const { clear } = finish(prepareWheels(prepared, wheelPlans(subject), subject.geometry.wr, { scan: false }));
  return [
    ...(marks ? ['has cyan where the game paints over lamp marks'] : []),
    ...frameFaults(image, subject),
    ...(subject.wheeled ? wheelFaults(file, prepared, clear, subject) : []),
    ...(subject.paintable ? paintFaults(image, clear, subject) : []),
  ];
}

function* frameFaults(image: Pixels, { drawn }: Subject): Generator<string> {
  const { data } = image;
  const isBackground = (i: number, within: number) =>
    Math.abs(data[i * 4 + 2] - BACKGROUND[2]) <= within &&
    Math.abs(data[i * 4] - BACKGROUND[0]) <= within &&
    Math.abs(data[i * 4 + 1] - BACKGROUND[1]) <= within;
  let [outside, cleared] = [0, 0];
  for (let i = 0; i < WIDTH * HEIGHT; i++) {
    const [x, y] = [i % WIDTH, Math.floor(i / WIDTH)];
    if (x < BORDER || y < BORDER || x >= WIDTH - BORDER || y >= HEIGHT - BORDER)
      outside += Number(!isBackground(i, 10));
    else if (y >= CLEARED.top && y <= CLEARED.bottom && x >= CLEARED.left && x <= CLEARED.right)
      cleared += Number(brightness(data, i * 4) > 60);
  }
  if (outside) yield `${outside} px of the car lie in the border`;
  if (cleared) yield `${cleared} light px lie in the cleared box under the nose`;
  const cut = copyOf(image);
  cutOut(cut, { outline: false });
  const blots = patches((i) => cut.data[i * 4 + 3] > 0 && isBackground(i, 3));
  if (blots > PATCH) yield `${blots} px of background are enclosed`;
  const holes = drawn ? patches((i) => drawn.cover[i] === 255 && cut.data[i * 4 + 3] === 0) : 0;
  if (holes) yield `${holes} px of the car are cut away`;
}

function* wheelFaults(image: Pixels, prepared: Pixels, clear: number[], subject: Subject): Generator<string> {
  const { wr } = subject.geometry;
  const plans = wheelPlans(subject);
  for (const [i, { hub, tyre, fender }] of plans.entries()) {
    const wheel = i ? 'front' : 'rear';
    const found = finish(scanStockWheel(image, Math.round(hub[0]), Math.round(hub[1]), wr));
    const off = found ? Math.max(Math.abs(found.cx - hub[0]), Math.abs(found.cy - hub[1])) : Number.POSITIVE_INFINITY;
    if (off > (fender ? 6 : 1)) yield `the ${wheel} hub is found ${off} px off`;
    const right = fender
      ? clear[i] >= 0.8 * tyre - 6 && clear[i] <= 0.95 * tyre - 5
      : clear[i] === Math.round(0.95 * wr) - 3;
    if (!right) yield `the ${wheel} wheel's clear radius is ${clear[i]}`;
  }
  let shaded = 0;
  for (let i = 0; i < WIDTH * HEIGHT; i++) {
    if (prepared.data[i * 4] !== image.data[i * 4] && !(plans[0].fender && i % WIDTH < WIDTH / 2)) shaded++;
  }
  if (shaded) yield `the arch shading changes ${shaded} px`;
}

function* paintFaults(image: Pixels, clear: number[], { geometry, drawn }: Subject): Generator<string> {
  const inWheel = new Uint8Array(WIDTH * HEIGHT);
  const reach = 1.15 * geometry.wr;
  for (const [cx, cy] of geometry.wheels) {
    for (let y = Math.ceil(cy - reach); y < cy + reach; y++) {
      const half = Math.sqrt(reach ** 2 - (y - cy) ** 2);
      inWheel.fill(1, y * WIDTH + Math.ceil(cx - half), y * WIDTH + Math.ceil(cx + half));
    }
  }
  const reference = finish(findReference(image, inWheel));
  if (!reference || reference.peak < 200 || reference.peak > 225)
    yield `the commonest tone is ${reference?.peak.toFixed(0)}`;
  const weight = (i: number) => alphaOf(image.data[i * 4], image.data[i * 4 + 1], image.data[i * 4 + 2], reference);
  const missed = drawn ? patches((i) => drawn.paint[i] === 255 && !inWheel[i] && weight(i) < 0.8) : 0;
  if (missed > PATCH) yield `${missed} px of the body take no paint`;
  const stray = drawn ? patches((i) => drawn.cover[i] === 255 && !drawn.paint[i] && !inWheel[i] && weight(i) > 0.3) : 0;
  if (stray > PATCH) yield `${stray} px of glass, lamps or trim take paint`;
  for (const [name, c] of Object.entries(TEST_PAINTS)) {
    const painted = copyOf(image);
    paintBody(painted, { car: geometry, paint: { c }, clear, scale: 1 });
    const [before, after] = [wordsOf(image), wordsOf(painted)];
    const bare = patches((i) => !inWheel[i] && after[i] === before[i] && isBodyAt(image.data, i * 4));
    if (bare > PATCH) yield `${bare} px stay bare under ${name} paint`;
  }
}
