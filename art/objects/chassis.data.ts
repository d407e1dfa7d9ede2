/** What a chassis picture shows. It follows the garage's schematic, whose chips are drawn over it. */
export interface Layout {
  engine: 'front' | 'mid' | 'rear';
  /** In line, V, flat or rotary. */
  kind: 'I' | 'V' | 'F' | 'R';
  /**
   * Rotors in a rotary, as in rx7 with R and 2.
   */
  cylinders: number;
  /**
   * Has to equal the drive of the same car in CARS, which chassis.test.ts compares.
   */
  drive: 'fwd' | 'rwd' | 'awd';
  /** The crankshaft lies across the car. */
  across?: true;
  /** Clutch and gearbox sit at the rear axle. */
  transaxle?: true;
  twinRadiators?: true;
  airCooled?: true;
  /** Where it sits, in a car that has a turbocharger from the factory. */
  intercooler?: 'front' | 'top' | 'rearSides';
}

/**
 * renderLayout in chassis.ts uses the JSON text of a layout as its key. Two cars with front('V',
 * 8) therefore share one render, although each call returns a new object. That text also depends
 * on the order of the fields, so layouts are best built through these helpers.
 */
const front = (kind: Layout['kind'], cylinders: number, drive: Layout['drive'] = 'rwd'): Layout => ({ engine: 'front', kind, cylinders, drive });
/**
 * Borrows the fields from front and then overwrites engine, which keeps its place in the order. An
 * omitted drive is passed on as undefined, so front's default applies: mid(8) is rwd, while
 * mid(10, 'awd') stays awd.
 */
const mid = (cylinders: number, drive?: Layout['drive']): Layout => ({ ...front('V', cylinders, drive), engine: 'mid', twinRadiators: true });
/**
 * Returns a copy, so turbo(ACROSS) leaves ACROSS without an intercooler. The intercooler's place
 * is the only mark of a turbocharged car here.
 */
const turbo = (layout: Layout, intercooler: Layout['intercooler'] = 'front'): Layout => ({ ...layout, intercooler });

/**
 * hatch and golf point at this same layout and differ only in accent, so both are repainted from
 * one render.
 */
const ACROSS: Layout = { ...front('I', 4, 'fwd'), across: true };
const ACROSS_TURBO = turbo(ACROSS);
/**
 * The drive is rwd here, from front's default. p993 keeps that, while p992 overrides it with awd.
 */
const REAR_SIX = turbo({ ...front('F', 6), engine: 'rear' }, 'rearSides');

/**
 * repaint reads two hex digits at positions 1, 3 and 5, so a colour needs the full six. A short
 * form such as #fff leaves nothing at position 5, which parses to NaN.
 */
const RED = '#c4161d';
const ORANGE = '#e2600f';
const GOLD = '#d89a1f';
const GREEN = '#3f9e2c';
const SKY = '#2aa4d8';
const BLUE = '#1f5cc9';
const VIOLET = '#7a36b8';

/** Each car's layout, and the colour of its cam covers, springs and calipers. */
export const CHASSIS: Record<string, readonly [Layout, string]> = {
  hatch: [ACROSS, RED],
  honda: [ACROSS, RED],
  golf: [ACROSS, BLUE],
  p206: [ACROSS, BLUE],
  p106: [ACROSS, GOLD],
  mini65: [ACROSS, GREEN],
  golf8: [ACROSS_TURBO, RED],
  civicr: [ACROSS_TURBO, RED],
  scirocco: [ACROSS_TURBO, GREEN],
  leon: [ACROSS_TURBO, ORANGE],
  i20n: [ACROSS_TURBO, SKY],
  fabiars: [ACROSS_TURBO, GREEN],
  fortegt: [ACROSS_TURBO, ORANGE],
  optima: [ACROSS_TURBO, BLUE],
  sonatan: [ACROSS_TURBO, RED],
  elantran: [ACROSS_TURBO, SKY],
  corsac: [ACROSS_TURBO, GOLD],
  polo12: [ACROSS_TURBO, RED],
  focus2: [ACROSS_TURBO, ORANGE],
  megane3: [ACROSS_TURBO, GOLD],
  egea: [ACROSS_TURBO, BLUE],
  evo8: [{ ...ACROSS_TURBO, drive: 'awd' }, RED],
  evox: [{ ...ACROSS_TURBO, drive: 'awd' }, BLUE],
  tiburon: [{ ...ACROSS_TURBO, kind: 'V', cylinders: 6 }, RED],
  passat: [{ ...ACROSS_TURBO, drive: 'awd', kind: 'V', cylinders: 6 }, BLUE],
  sahin: [front('I', 4), BLUE],
  s2000: [front('I', 4), RED],
  w124: [front('I', 6), SKY],
  db5: [front('I', 6), GREEN],
  etype61: [front('I', 6), GOLD],
  supra: [turbo(front('I', 6)), ORANGE],
  m2: [turbo(front('I', 6)), SKY],
  supra90: [turbo(front('I', 6)), RED],
  r34: [turbo(front('I', 6)), BLUE],
  rx7: [turbo(front('R', 2)), GOLD],
  impreza: [turbo(front('F', 4, 'awd'), 'top'), BLUE],
  z350: [front('V', 6), ORANGE],
  gcoupe: [front('V', 6), GOLD],
  g80: [turbo(front('V', 6)), ORANGE],
  g70: [turbo(front('V', 6)), BLUE],
  stinger: [turbo(front('V', 6)), RED],
  gnx87: [turbo(front('V', 6)), RED],
  m3gtr: [front('V', 8), BLUE],
  c63: [front('V', 8), RED],
  mustanggt: [front('V', 8), BLUE],
  charger69: [front('V', 8), ORANGE],
  charger70: [front('V', 8), RED],
  camaro69: [front('V', 8), ORANGE],
  camarozl1: [front('V', 8), GOLD],
  cuda70: [front('V', 8), VIOLET],
  gt500_67: [front('V', 8), BLUE],
  superbird70: [front('V', 8), SKY],
  transam77: [front('V', 8), GOLD],
  challenger70: [front('V', 8), VIOLET],
  chevelle70: [front('V', 8), RED],
  demon170: [front('V', 8), RED],
  gt500_20: [front('V', 8), GREEN],
  rs6c8: [turbo(front('V', 8, 'awd')), RED],
  e60: [front('V', 10), BLUE],
  viperacr: [front('V', 10), RED],
  lfa: [{ ...front('V', 10), transaxle: true, twinRadiators: true }, SKY],
  c8z06: [mid(8), ORANGE],
  f458: [mid(8), RED],
  fordgt05: [mid(8), BLUE],
  f40: [turbo(mid(8), 'rearSides'), RED],
  m765lt: [turbo(mid(8), 'rearSides'), ORANGE],
  huracan: [mid(10, 'awd'), GREEN],
  enzo: [mid(12), RED],
  f50: [mid(12), GOLD],
  testa86: [mid(12), RED],
  mclarenf1: [mid(12), GOLD],
  p992: [{ ...REAR_SIX, drive: 'awd', twinRadiators: true }, GOLD],
  p993: [{ ...REAR_SIX, airCooled: true }, RED],
};
