// What has been made and checked so far, and the game's table of geometry that is written from it.
import { execFileSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { CarGeometry } from '../../src/vehicle/carGeometry.data';
import { root } from '../lib/paths';
import type { Rect } from './extras/openDoor';
import { LIVERY_BAR } from './extras/police';
import { SIDE_EXITS } from './kits/sets';

export const GEOMETRY_FILE = 'src/vehicle/carGeometry.data.ts';
const RECORD_FILE = join(root, 'art/cars/record.json');

export interface CarRecord {
  /** Fingerprints of the picture files that passed their check. */
  checked: Record<string, string>;
  geometry: Record<string, CarGeometry>;
  doors: Record<string, { door: Rect[]; cab: Rect }>;
  /** The lifting car's lowest rear bumper point, rear hub and ground row. */
  lift?: number[];
}

export const fingerprint = (file: Uint8Array): string => createHash('sha1').update(file).digest('hex').slice(0, 12);

export const readRecord = (): CarRecord =>
  existsSync(RECORD_FILE) ? JSON.parse(readFileSync(RECORD_FILE, 'utf8')) : { checked: {}, geometry: {}, doors: {} };

const lines = (table: object): string =>
  Object.entries(table)
    .sort(([a], [b]) => (a < b ? -1 : 1))
    .map(([key, value]) => `${JSON.stringify(key)}: ${JSON.stringify(value)}`)
    .join(',\n');

/** Another run may be making other cars: whoever has made the draft file holds the record until it is renamed. */
function claimDraft(): string {
  const draft = `${RECORD_FILE}.draft`;
  const giveUp = Date.now() + 10_000;
  for (;;) {
    try {
      writeFileSync(draft, '', { flag: 'wx' });
      return draft;
    } catch (cause) {
      if (Date.now() > giveUp) throw new Error(`Delete ${draft} if no other run is at work`, { cause });
    }
  }
}

export function updateRecord(change: (record: CarRecord) => void): void {
  const draft = claimDraft();
  const record = readRecord();
  change(record);
  const { checked, geometry, doors, lift = [] } = record;
  writeFileSync(
    draft,
    `{"lift": ${JSON.stringify(lift)},\n"doors": {\n${lines(doors)}\n},\n"geometry": {\n${lines(geometry)}\n},\n"checked": {\n${lines(checked)}\n}}\n`,
  );
  renameSync(draft, RECORD_FILE);
}

export function writeGeometryFile(): void {
  const { geometry, doors, lift } = readRecord();
  const source = `${HEAD}
export const CAR_GEOMETRY: Record<string, CarGeometry> = {
${lines(geometry)}};

/** Side exhausts by car and kit ('*': any other), as fractions of the wheelbase ahead of and below the rear hub. */
export const YAN_EGZ: Record<string, Record<string, Point[]>> = {
${lines(SIDE_EXITS)}};

/** The car that lifts its nose: lowest rear bumper point x, y; rear hub x, y; ground row. */
export const LIFT_GEOMETRY: [number, number, number, number, number] = ${JSON.stringify(lift)};

/** The police livery's roof bar (\`sp\`: where red meets blue) and its grille flasher \`gr\`, picture pixels. */
export const POLICE_BAR: { x0: number; x1: number; y0: number; y1: number; sp: number; gr: Point } = ${JSON.stringify(LIVERY_BAR)};

/** Where the opening film's door frames (ajar to wide open) and cabin picture lie on the base picture. */
export const INTRO_DOOR: Record<string, { door: [Rect, Rect, Rect]; cab: Rect }> = {
${lines(doors)}};
`;
  const biome = join(root, 'node_modules/@biomejs/biome/bin/biome');
  const formatted = execFileSync(process.execPath, [biome, 'format', `--stdin-file-path=${GEOMETRY_FILE}`], {
    cwd: root,
    input: source,
  });
  writeFileSync(join(root, GEOMETRY_FILE), formatted);
}

const HEAD = `// Written by \`npm run art -- cars\` from the measurements the pictures are drawn from. Do not edit.

type Point = [x: number, y: number];
type Ellipse = [x: number, y: number, rx: number, ry: number, degrees: number];
type Rect = [x: number, y: number, w: number, h: number];

/** Where things are on a car's side picture. Car units are 0.115 × (picture pixels − origin). */
export interface CarGeometry {
  W: number;
  H: number;
  /** Rear and front hub, picture pixels. */
  wheels: [Point, Point];
  /** Nominal wheel radius; the arch is open to \`wr\` + 10. */
  wr: number;
  tireR: number;
  tireRByWheel?: [rear: number, front: number];
  /** Drawing scale that gives all cars their true size against each other. */
  art: number;
  ox: number;
  oy: number;
  /** Beam origin, car units. */
  light: Point;
  lightAt?: Point;
  lensP: Ellipse;
  /** Headlamp outline, picture pixels. */
  lensPoly?: Point[];
  /** Raised pop-up lamp: rear-bottom, front-bottom, front-top, rear-top, picture pixels. */
  popupPoly?: [Point, Point, Point, Point];
  /** Hidden headlamps: a beam, but no lit lens. */
  farGizli?: 1;
  /** Tail lamp, tail pipe and bonnet, car units. */
  rlight: Point;
  tailP: Ellipse;
  exhP: Point;
  hoodP: Point;
  /** Row of the window line, for the metallic paint's reflection band. */
  beltY?: number;
  /** The rear side window's sill, where one of a mission's crew leans out, picture pixels. */
  crewSill: Point;
}
`;
