/** Where a car's engine sits and how its power reaches the wheels. */
export interface Layout {
  enginePosition: 'front' | 'mid' | 'rear';
  engineOrientation: 'transverse' | 'longitudinal';
  drive: 'fwd' | 'rwd' | 'awd';
  /** One of `ENGINE_LAYOUTS`, or the layout is refused. */
  engineLayout: string;
  /** Degrees between the cylinder banks. */
  bankAngle: number;
  /**
   * When true, `resolve` removes the radiator, whatever `radiator` says.
   */
  airCooled: boolean;
  gears: number;
  /**
   * When false, `resolve` clears both `intercooler` and `turboCount`, so an override that adds a
   * turbo must set this as well.
   */
  factoryTurbo: boolean;
  radiator: 'front' | 'frontPair' | 'none';
  intercooler: 'front' | 'top' | 'rearSides' | 'none';
  turboCount: number;
  /** Clutch and gearbox sit at the rear axle. */
  transaxle?: boolean;
}

/**
 * The spelling matters beyond the check: the digits give the number of cylinders, a leading `V` or
 * `flat` gives two banks, and `flat` also a wider block. A new name must follow the same pattern
 * to be drawn properly.
 */
export const ENGINE_LAYOUTS = ['inline-4', 'inline-6', 'V6', 'V8', 'V10', 'V12', 'flat-4', 'flat-6', 'rotary'];

/**
 * Spread first in `layoutOf`, so a row's own `unusual` fields replace these.
 */
const USUAL = {
  enginePosition: 'front',
  engineOrientation: 'longitudinal',
  airCooled: false,
  radiator: 'front',
} as const;

const ACROSS = { engineOrientation: 'transverse' } as const;
const MID = { enginePosition: 'mid', radiator: 'frontPair' } as const;

/**
 * `cars` holds one or more ids with a single space between them, and each id gets a layout of its
 * own from the row. A second space would make an entry with an empty id.
 */
type Row = [cars: string, drive: Layout['drive'], engine: string, bank: number, gears: number, turbos: number, unusual?: Partial<Layout>];

/**
 * Should an id stand in two rows, the later row wins, as `Object.fromEntries` overwrites the
 * earlier entry.
 */
const ROWS: Row[] = [
  ['hatch honda p206 p106', 'fwd', 'inline-4', 0, 5, 0, ACROSS],
  ['sahin', 'rwd', 'inline-4', 0, 5, 0],
  ['rx7', 'rwd', 'rotary', 0, 5, 2],
  ['evo8 evox', 'awd', 'inline-4', 0, 5, 1, ACROSS],
  ['impreza', 'awd', 'flat-4', 180, 6, 1, { intercooler: 'top' }],
  ['supra', 'rwd', 'inline-6', 0, 6, 2],
  ['r34', 'awd', 'inline-6', 0, 6, 2],
  ['m2 supra90', 'rwd', 'inline-6', 0, 6, 1],
  ['huracan', 'awd', 'V10', 90, 6, 0, MID],
  ['lfa', 'rwd', 'V10', 72, 6, 0, { radiator: 'frontPair', transaxle: true }],
  ['golf golf8 civicr scirocco leon i20n', 'fwd', 'inline-4', 0, 6, 1, ACROSS],
  ['z350', 'rwd', 'V6', 60, 6, 0],
  ['m3gtr c63 mustanggt', 'rwd', 'V8', 90, 6, 0],
  ['p992', 'rwd', 'flat-6', 180, 6, 2, { enginePosition: 'rear', radiator: 'frontPair', intercooler: 'rearSides' }],
  ['c8z06 f458', 'rwd', 'V8', 90, 6, 0, MID],
  ['enzo f50', 'rwd', 'V12', 65, 6, 0, MID],
  ['g80 g70 stinger', 'rwd', 'V6', 60, 5, 2],
  ['fortegt optima sonatan elantran corsac polo12 focus2 megane3 egea fabiars', 'fwd', 'inline-4', 0, 5, 1, ACROSS],
  ['gcoupe', 'rwd', 'V6', 60, 5, 0],
  ['tiburon', 'fwd', 'V6', 60, 5, 0, ACROSS],
  ['rs6c8', 'awd', 'V8', 90, 6, 2],
  ['f40', 'rwd', 'V8', 90, 5, 2, { ...MID, intercooler: 'rearSides' }],
  // No flat twelve can be drawn: the garage overrides it with the engine panel's V12.
  ['testa86', 'rwd', 'flat-12', 180, 5, 0, MID],
  ['w124', 'rwd', 'inline-6', 0, 5, 0],
  ['s2000', 'rwd', 'inline-4', 0, 6, 0],
  ['e60', 'rwd', 'V10', 90, 6, 0],
  ['passat', 'awd', 'V6', 15, 6, 0, ACROSS],
  ['p993', 'rwd', 'flat-6', 180, 6, 0, { enginePosition: 'rear', airCooled: true, radiator: 'none' }],
];

/**
 * Turbo and intercooler follow from the count: 2 turbos give `factoryTurbo` true and a front
 * intercooler, 0 gives false and `none`. `unusual` is spread last, so `impreza` gets its
 * intercooler on top.
 */
function layoutOf([, drive, engineLayout, bankAngle, gears, turboCount, unusual]: Row): Layout {
  const factoryTurbo = turboCount > 0;
  const intercooler = factoryTurbo ? 'front' : 'none';
  return { ...USUAL, drive, engineLayout, bankAngle, gears, factoryTurbo, turboCount, intercooler, ...unusual };
}

/** By car id. A car without a row has no schematic. */
export const LAYOUTS: Readonly<Record<string, Readonly<Layout>>> = Object.fromEntries(ROWS.flatMap((row) => row[0].split(' ').map((car) => [car, layoutOf(row)])));
