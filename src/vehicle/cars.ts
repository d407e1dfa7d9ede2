/** The catalogue of drivable cars: where things are on each car's picture, and how it drives. */

import { i18n } from '../i18n/state';
import { CAR_SPECS, type CarPhysics, type CarSpec } from '../rules/carSpecs.data';
import { CAR_GEOMETRY, type CarGeometry } from './carGeometry.data';
import { vehicle } from './state';

export type Pair = [x: number, y: number];
export type Box = [x0: number, y0: number, x1: number, y1: number];

/** Car units in one pixel of a side picture. */
export const CAR_UNIT = 0.115;

/** A catalogue record. "Pixels" are those of the side picture; car units count from `ox`, `oy`. */
export interface Car extends CarGeometry, CarPhysics {
  /** The name in the language of the interface; assigning sets `labelTR`. */
  label: string;
  labelTR: string;
  /** Image name of the stock side picture. */
  base: string;

  /** What the paint leaves alone, in pixels: rectangles, polygons, and seeds from which a lens is flood-filled. */
  noTint?: [x: number, y: number, w: number, h: number][];
  noTintPoly?: Pair[][];
  lens?: Pair[];
  /** Raised pop-up lamp as a box in pixels, for a car without `popupPoly`. */
  popup?: Box;
  /** Headlamp beam: reach, drop and spread in car units. */
  beam?: [dx: number, dy: number, spread: number];
  /** Wheels whose light arch edge is darkened too. */
  archHard?: number[];
  noArchDark?: 1;
  /** "Its own arch": kit pictures keep their wheels instead of taking the base picture's. */
  kemerKendi?: 1;

  /** Lens and pop-up lamp in car units, worked out once by the renderer. */
  lensU?: Pair[];
  popupU?: Pair[] | Box;
  /** By kit: how far it moves the head and tail lamps, in pixels. */
  kitFar?: Record<number, readonly number[] | undefined>;

  /** Cars that a mission lends: never listed, never the player's own; `nose` is the front bumper's x in pixels. */
  hidden?: 1;
  msnLoan?: 1;
  nose?: number;
  /** The patrol car: its light bar in pixels, the driver's door as a share from tail to nose, and its 3D model. */
  bar?: { x0: number; x1: number; y0: number; y1: number };
  doorF?: number;
  rs6?: 1;
}

/** English names for the labels that transliteration would get wrong. */
const CAR_LBL_EN: Record<string, string | undefined> = {};

const LATIN_LETTERS: Record<string, string> = {
  Ş: 'SH',
  ş: 'sh',
  Ç: 'CH',
  ç: 'ch',
  Ğ: 'G',
  ğ: 'g',
  İ: 'I',
  ı: 'i',
  Ö: 'O',
  ö: 'o',
  Ü: 'U',
  ü: 'u',
};
const TURKISH_LETTER = /[ŞşÇçĞğİıÖöÜü]/g;
const latinLetter = (letter: string): string => LATIN_LETTERS[letter];

/** Spells a Turkish name in plain Latin letters. */
export function carNameTr2Lat(name: string): string {
  return name.replace(TURKISH_LETTER, latinLetter);
}

/** One pair of functions for all records: with a pair of its own, each record would become a slow hash table. */
const LABEL: PropertyDescriptor & ThisType<Car> = {
  enumerable: true,
  configurable: true,
  get() {
    return i18n.LANG === 'tr' ? this.labelTR : (CAR_LBL_EN[this.labelTR] ?? carNameTr2Lat(this.labelTR));
  },
  set(text: string) {
    this.labelTR = text;
  },
};

function addLabel(record: Omit<Car, 'label'>): asserts record is Car {
  Object.defineProperty(record, 'label', LABEL);
}

/** Completes a record with a label that follows the language. */
export function labelledCar(fields: Omit<Car, 'label'>): Car {
  const record = { ...fields };
  addLabel(record);
  return record;
}

/** What a car's picture names begin with. */
export function artPrefix(id: string): string {
  return id === 'z350' ? '350z' : id;
}

/** Headlamps that reach otherwise than the usual ones. */
const BEAMS: Record<string, Car['beam']> = { hatch: [75.3, 8.9, 21] };

function catalogueRecord(id: string, spec: CarSpec): Car {
  const { drive, tq, mass, revCeil, grip, vcal, fRefTop, dizel, pack } = spec;
  return labelledCar({
    // A copy, because the renderer's lamp pass rewrites points in place.
    ...structuredClone(CAR_GEOMETRY[id] ?? CAR_GEOMETRY.golf8),
    ...{ drive, tq, mass, revCeil, grip, vcal, fRefTop, dizel },
    labelTR: spec.label,
    beam: BEAMS[id],
    base: `${artPrefix(id)}_base`,
    kemerKendi: pack === 'A430' ? 1 : undefined,
  });
}

/** Every car by id. Missions add the cars that they lend. */
export const CARS: Record<string, Car> = Object.fromEntries(
  Object.entries(CAR_SPECS).map(([id, spec]) => [id, catalogueRecord(id, spec)]),
);

/** The active car's record. */
export function car(): Car {
  return CARS[vehicle.CAR];
}

/** Whether a car (the active one by default) is a diesel. */
export function dizelMi(id?: string | null): boolean {
  return CARS[id ?? vehicle.CAR]?.dizel === 1;
}

type Wheels = Pick<Car, 'wheels' | 'wr' | 'tireR' | 'tireRByWheel'>;

/** Tyre radius of the rear (0) or front (1) wheel, in pixels. */
export function tireRadius(C: Wheels, wheel: number): number {
  return C.tireRByWheel?.[wheel] || C.tireR || C.wr;
}

/** The picture's row on which the car stands. */
export function tireBottom(C: Wheels): number {
  return Math.max(C.wheels[0][1] + tireRadius(C, 0), C.wheels[1][1] + tireRadius(C, 1));
}

/** A car's name as it is shown; its key when the catalogue doesn't know it. */
export function C_LABEL(id: string): string {
  return Object.hasOwn(CARS, id) ? CARS[id].label : id;
}
