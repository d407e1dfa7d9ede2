/**
 * Keeps the facts of each car in one table of literals, keyed by car id, with types that let the
 * compiler check the shape of every row. A row joins two sets of facts: how the car behaves on the
 * road, and how the shop, the rating and the leaderboards treat it. The lookup tables in
 * carTables.ts are cut from these rows once, when that module loads, so a row changed at run time
 * would not reach the prices, horsepower or scores held there. The order in which rows are written
 * matters, because the showroom list and the ghost filter take it over unsorted.
 */
export type Drive = 'fwd' | 'rwd' | 'awd';
/** Small car, saloon, sports car, supercar. */
type HornClass = 'kucuk' | 'sedan' | 'spor' | 'super';
/** The deliveries that followed the first thirty cars; each is offered from a certain app build on. */
type CarPack = 'A430' | 'A431' | 'Y7' | 'F4' | 'S2';

/** How a car differs from the drivetrain's reference car. */
export interface CarPhysics {
  /**
   * Stated on every row, and nothing else follows from it. Grip in particular is a separate fact:
   * of the seven 'awd' cars six carry grip 1.15, but passat has none, while the 'rwd' rx7 has 1.2.
   * Switching a car's drive therefore leaves its grip factor as it was. The optional fields below
   * are just as independent. The diesels spell out their low ceilings themselves, 4800 or 5000
   * rpm, as the flag does not bring one. A raised ceiling does not move the tuning scale where
   * both are given: rx7 revs to 9000 with fRefTop 7200, viperacr to 7000 with fRefTop 6200.
   */
  drive: Drive;
  /** Torque factor: scales the torque curve, the clutch and the traction limit. */
  tq: number;
  /** kg. */
  mass: number;
  /** Rev ceiling in rpm; 7200 when absent. */
  revCeil?: number;
  /** Factor on the traction limit. */
  grip?: number;
  /** Factor on the power ceiling; the horsepower shown stays as it is. */
  vcal?: number;
  /** Rev ceiling of the scale on which the final drive is tuned. */
  fRefTop?: number;
  /** Diesel: smokes black. */
  dizel?: 1;
}

/**
 * A new row enters every table in carTables.ts by itself, so its id needs care. It must fit
 * CAR_KEY_FORM: lower-case letters, digits and underscores, 24 at most. It must not be a bare
 * number, because JavaScript lists integer-like keys first: "106" would jump to the head of the
 * showroom, where p106 keeps its place. "all" is taken by the ghost filter. The score is set by
 * hand and not computed from tq: rx7 has 1.54 and 154, but charger69 has 1.68 and 172. Whoever
 * retunes the torque has to decide about the score separately.
 */
export interface CarSpec extends CarPhysics {
  /**
   * Text for display, not a key. It can be reworded freely as far as the tables go, since
   * carTables.ts does not copy it and finds everything by id. The id is the part that must stay:
   * saved garages hold a car's upgrades under it, as in gar.honda.u, the gem prices name it, and
   * hasTurbo compares with the literal 'sahin'. Renaming an id would cut those ties without a
   * compile error, because the table is typed with plain string keys. Labels may also begin alike,
   * such as KEROV PAVEN and KEROV PAVEN X, so a match on the start of a label would confuse two
   * cars.
   */
  label: string;
  /** Coins. */
  price: number;
  /** Horsepower as delivered, and with every power upgrade. */
  hp: [stock: number, full: number];
  /** Share of each upgrade step that the car turns into performance. */
  eff: number;
  /** Power score of the stock car. */
  score: number;
  /** Short name on leaderboards. */
  tag: string;
  /**
   * Chosen by hand for each car, and not derived from power or price. The 900 hp demon170 is
   * 'spor', while p993 with 408 hp is 'super'; i20n and fortegt both deliver 201 hp, yet one is
   * 'kucuk' and the other 'sedan'. So a change to hp or price leaves the horn alone, and a new car
   * needs its own choice. The value goes unchanged into AIRK_HORN_CLS, which makes these four
   * words part of what readers of that table match on. Renaming one means changing the union, the
   * rows and those readers together.
   */
  horn: HornClass;
  /** Number of body kits; 10 when absent. */
  kits?: number;
  /**
   * Absent on the thirty cars of the first delivery. The tables in carTables.ts ignore this field:
   * a car from a pack has its price, its place in CARSHOP_ALL and its ghost tag like any other,
   * and isKnownCar accepts it. Holding a car back from an older app build is therefore up to the
   * code that offers it. A pack does not set the number of kits either. Each packed car states its
   * own, 15 or 20, and one added without it would fall back to 10. Nor does a high number imply a
   * pack: enzo has 20 kits and no pack.
   */
  pack?: CarPack;
}

/** Every car on sale, in showroom order. */
export const CAR_SPECS: Record<string, CarSpec> = {
  sahin: { label: 'ZAVREN SARVO', price: 15_000, drive: 'rwd', tq: 0.79, mass: 1000, hp: [101, 154], eff: 0.55, score: 80, tag: 'ŞAH', horn: 'kucuk' },
  hatch: { label: 'TARVEN SOLKA', price: 15_000, drive: 'fwd', tq: 1.1, mass: 1150, vcal: 1.32, hp: [88, 165], eff: 0.55, score: 100, tag: 'KLA', horn: 'kucuk' },
  mini65: { label: 'BRIXEN PIP', price: 15_000, drive: 'fwd', tq: 0.98, mass: 690, revCeil: 6500, hp: [76, 140], eff: 0.55, score: 98, tag: 'MN6', horn: 'kucuk', kits: 20, pack: 'A431' },
  polo12: { label: 'KEROV PILO', price: 30_000, drive: 'fwd', tq: 1.04, mass: 1090, revCeil: 4800, dizel: 1, hp: [90, 150], eff: 0.6, score: 111, tag: 'POL', horn: 'kucuk', kits: 15, pack: 'Y7' },
  corsac: { label: 'OLVEN CIRA', price: 30_000, drive: 'fwd', tq: 1.08, mass: 1120, revCeil: 4800, dizel: 1, hp: [100, 165], eff: 0.6, score: 112, tag: 'CRS', horn: 'kucuk', kits: 15, pack: 'Y7' },
  focus2: { label: 'HALDEN FERA', price: 28_000, drive: 'fwd', tq: 1.11, mass: 1260, revCeil: 4800, dizel: 1, hp: [109, 180], eff: 0.6, score: 113, tag: 'FC2', horn: 'kucuk', kits: 15, pack: 'Y7' },
  megane3: { label: 'RUVEL MAREN', price: 33_000, drive: 'fwd', tq: 1.12, mass: 1220, revCeil: 4800, dizel: 1, hp: [110, 180], eff: 0.6, score: 114, tag: 'MG3', horn: 'kucuk', kits: 15, pack: 'Y7' },
  egea: { label: 'FIORAN EVRA', price: 36_000, drive: 'fwd', tq: 1.15, mass: 1270, revCeil: 4800, dizel: 1, hp: [120, 200], eff: 0.6, score: 117, tag: 'EGE', horn: 'kucuk', kits: 15, pack: 'Y7' },
  p106: { label: 'VARENO MIKO S', price: 32_000, drive: 'fwd', tq: 1.15, mass: 950, hp: [120, 195], eff: 0.65, score: 119, tag: '106', horn: 'kucuk', kits: 15, pack: 'Y7' },
  golf: { label: 'KEROV PAVEN', price: 20_000, drive: 'fwd', tq: 1.21, mass: 960, vcal: 0.88, hp: [139, 240], eff: 0.65, score: 121, tag: 'MK2', horn: 'kucuk', kits: 7 },
  fabiars: { label: 'DORVIK FENRA S', price: 23_000, drive: 'fwd', tq: 1.24, mass: 1155, revCeil: 5000, dizel: 1, hp: [130, 220], eff: 0.6, score: 124, tag: 'FAB', horn: 'kucuk' },
  tiburon: { label: 'SENVOR MAKO', price: 28_000, drive: 'fwd', tq: 1.31, mass: 1340, revCeil: 6800, hp: [172, 250], eff: 0.6, score: 128, tag: 'TIB', horn: 'kucuk', kits: 15, pack: 'S2' },
  p206: { label: 'VARENO PICO R', price: 20_000, drive: 'fwd', tq: 1.3, mass: 1100, hp: [177, 290], eff: 0.68, score: 130, tag: '206', horn: 'kucuk' },
  honda: { label: 'KAVREL VERIN R', price: 36_000, drive: 'fwd', tq: 1.33, mass: 1050, revCeil: 8800, hp: [182, 275], eff: 0.7, score: 133, tag: 'HON', horn: 'kucuk' },
  w124: { label: 'ALVREN DAREN', price: 41_000, drive: 'rwd', tq: 1.35, mass: 1450, revCeil: 6200, hp: [188, 300], eff: 0.7, score: 135, tag: '124', horn: 'sedan' },
  fortegt: { label: 'KIRVAN FALDO S', price: 36_000, drive: 'fwd', tq: 1.38, mass: 1350, revCeil: 6500, hp: [201, 320], eff: 0.65, score: 137, tag: 'FGT', horn: 'sedan', kits: 15, pack: 'S2' },
  i20n: { label: 'SENVOR NILA R', price: 46_000, drive: 'fwd', tq: 1.3, mass: 1190, revCeil: 6750, hp: [201, 320], eff: 0.8, score: 138, tag: 'i20N', horn: 'kucuk' },
  transam77: { label: 'TORVAK EMBER', price: 100_000, drive: 'rwd', tq: 1.42, mass: 1650, revCeil: 5200, hp: [220, 400], eff: 0.8, score: 142, tag: 'TA7', horn: 'spor', kits: 20, pack: 'A431' },
  optima: { label: 'KIRVAN OREN', price: 50_000, drive: 'fwd', tq: 1.48, mass: 1580, revCeil: 6500, hp: [245, 390], eff: 0.7, score: 148, tag: 'K5G', horn: 'sedan', kits: 15, pack: 'S2' },
  s2000: { label: 'KAVREL AERA', price: 58_000, drive: 'rwd', tq: 1.5, mass: 1260, revCeil: 9000, hp: [247, 340], eff: 0.75, score: 150, tag: 'S2K', horn: 'spor' },
  golf8: { label: 'KEROV PAVEN X', price: 52_000, drive: 'fwd', tq: 1.52, mass: 1430, hp: [245, 380], eff: 0.85, score: 152, tag: 'MK8', horn: 'sedan' },
  scirocco: { label: 'KEROV AERON', price: 60_000, drive: 'fwd', tq: 1.52, mass: 1400, revCeil: 6800, hp: [265, 420], eff: 0.85, score: 152, tag: 'SIR', horn: 'sedan' },
  etype61: { label: 'JORVEL ELARA', price: 58_000, drive: 'rwd', tq: 1.52, mass: 1250, revCeil: 5500, hp: [265, 380], eff: 0.75, score: 152, tag: 'ETY', horn: 'spor', kits: 20, pack: 'A431' },
  rx7: { label: 'SORVEX ROTOR', price: 55_000, drive: 'rwd', tq: 1.54, mass: 1260, revCeil: 9000, grip: 1.2, fRefTop: 7200, hp: [276, 510], eff: 0.85, score: 154, tag: 'RX7', horn: 'spor' },
  gnx87: { label: 'BELDOR NOX', price: 60_000, drive: 'rwd', tq: 1.54, mass: 1600, revCeil: 5500, hp: [276, 520], eff: 0.9, score: 154, tag: 'GNX', horn: 'spor', kits: 20, pack: 'A431' },
  evo8: { label: 'TRELVEN RAVIK', price: 60_000, drive: 'awd', tq: 1.55, mass: 1410, grip: 1.15, hp: [280, 450], eff: 0.88, score: 155, tag: 'EV8', horn: 'spor' },
  db5: { label: 'ASHVEN REGAN', price: 65_000, drive: 'rwd', tq: 1.55, mass: 1470, revCeil: 5500, hp: [282, 380], eff: 0.75, score: 155, tag: 'DB5', horn: 'spor', kits: 20, pack: 'A431' },
  elantran: { label: 'SENVOR ELVAN R', price: 62_000, drive: 'fwd', tq: 1.54, mass: 1450, revCeil: 6500, hp: [276, 440], eff: 0.78, score: 155, tag: 'ELN', horn: 'sedan', kits: 15, pack: 'S2' },
  z350: { label: 'NARVEX ARCEN', price: 57_000, drive: 'rwd', tq: 1.56, mass: 1520, hp: [287, 450], eff: 0.95, score: 156, tag: '350', horn: 'spor' },
  leon: { label: 'VAREX LURON', price: 71_000, drive: 'fwd', tq: 1.57, mass: 1395, revCeil: 6800, hp: [290, 430], eff: 0.88, score: 157, tag: 'LEO', horn: 'sedan' },
  sonatan: { label: 'SENVOR SELVA R', price: 68_000, drive: 'fwd', tq: 1.57, mass: 1600, revCeil: 6500, hp: [290, 460], eff: 0.75, score: 158, tag: 'SNL', horn: 'sedan', kits: 15, pack: 'S2' },
  impreza: { label: 'VORLAN KELTA', price: 65_000, drive: 'awd', tq: 1.585, mass: 1500, grip: 1.15, hp: [300, 450], eff: 0.9, score: 159, tag: 'IMP', horn: 'spor' },
  passat: { label: 'KEROV DORVA', price: 78_000, drive: 'awd', tq: 1.59, mass: 1720, revCeil: 6500, hp: [300, 400], eff: 0.8, score: 159, tag: 'B6', horn: 'sedan' },
  evox: {
    label: 'TRELVEN RAVIK X',
    price: 70_000,
    drive: 'awd',
    tq: 1.58,
    mass: 1560,
    revCeil: 7000,
    grip: 1.15,
    hp: [295, 470],
    eff: 0.9,
    score: 159,
    tag: 'EVX',
    horn: 'spor',
    kits: 15,
    pack: 'S2',
  },
  supra: { label: 'TALVEX SORIN', price: 79_000, drive: 'rwd', tq: 1.63, mass: 1420, hp: [321, 550], eff: 0.95, score: 163, tag: 'SUP', horn: 'spor' },
  r34: { label: 'NARVEX VELTOR', price: 102_000, drive: 'rwd', tq: 1.64, mass: 1540, hp: [330, 580], eff: 1, score: 164, tag: 'R34', horn: 'spor' },
  civicr: { label: 'KAVREL VERIN X', price: 73_000, drive: 'fwd', tq: 1.66, mass: 1380, revCeil: 7200, hp: [320, 460], eff: 0.88, score: 166, tag: 'FK8', horn: 'spor', kits: 9 },
  gt500_67: { label: 'HALDEN STALVO', price: 95_000, drive: 'rwd', tq: 1.68, mass: 1530, revCeil: 5600, hp: [355, 575], eff: 0.85, score: 168, tag: 'G67', horn: 'spor', kits: 20, pack: 'A431' },
  gcoupe: { label: 'SENVOR KAIDO', price: 91_000, drive: 'rwd', tq: 1.67, mass: 1580, revCeil: 6800, hp: [348, 500], eff: 0.9, score: 168, tag: 'GCP', horn: 'spor', kits: 15, pack: 'S2' },
  g70: { label: 'GALVEN SABEL', price: 99_000, drive: 'rwd', tq: 1.7, mass: 1720, revCeil: 6300, hp: [365, 580], eff: 0.88, score: 171, tag: 'G70', horn: 'sedan', kits: 15, pack: 'S2' },
  stinger: { label: 'KIRVAN VESPRA', price: 100_000, drive: 'rwd', tq: 1.7, mass: 1780, revCeil: 6300, hp: [365, 580], eff: 0.88, score: 171, tag: 'STG', horn: 'sedan', kits: 15, pack: 'S2' },
  charger69: { label: 'ROVANT RAZOR', price: 105_000, drive: 'rwd', tq: 1.68, mass: 1700, revCeil: 5600, hp: [375, 600], eff: 0.85, score: 172, tag: 'C69', horn: 'spor', kits: 20, pack: 'A430' },
  charger70: { label: 'ROVANT RAZOR X', price: 105_000, drive: 'rwd', tq: 1.68, mass: 1700, revCeil: 5600, hp: [375, 600], eff: 0.85, score: 172, tag: 'C70', horn: 'spor', kits: 20, pack: 'A430' },
  camaro69: { label: 'BRAVON TORQUE', price: 102_000, drive: 'rwd', tq: 1.64, mass: 1520, revCeil: 5600, hp: [375, 600], eff: 0.85, score: 172, tag: 'CM6', horn: 'spor', kits: 20, pack: 'A430' },
  g80: { label: 'GALVEN SOVRAN', price: 100_000, drive: 'rwd', tq: 1.72, mass: 1950, revCeil: 6000, hp: [375, 600], eff: 0.8, score: 172, tag: 'G80', horn: 'sedan', kits: 15, pack: 'S2' },
  m3gtr: { label: 'ZELVORN ZERON', price: 118_000, drive: 'rwd', tq: 1.73, mass: 1350, hp: [380, 560], eff: 0.95, score: 173, tag: 'GTR', horn: 'spor' },
  challenger70: { label: 'ROVANT RIVAL', price: 110_000, drive: 'rwd', tq: 1.74, mass: 1720, revCeil: 5600, hp: [390, 620], eff: 0.85, score: 174, tag: 'CL7', horn: 'spor', kits: 20, pack: 'A431' },
  testa86: { label: 'ORVEX STRIA', price: 180_000, drive: 'rwd', tq: 1.73, mass: 1630, revCeil: 6800, hp: [385, 580], eff: 0.85, score: 174, tag: 'TES', horn: 'spor', kits: 15, pack: 'F4' },
  supra90: { label: 'TALVEX SORIN X', price: 105_000, drive: 'rwd', tq: 1.73, mass: 1540, revCeil: 7000, hp: [382, 610], eff: 0.95, score: 174, tag: 'A90', horn: 'spor', kits: 15, pack: 'S2' },
  p993: { label: 'ZORVIK ELDEN', price: 123_000, drive: 'rwd', tq: 1.77, mass: 1500, hp: [408, 560], eff: 1, score: 177, tag: '993', horn: 'super' },
  cuda70: { label: 'PELVAR MORAY', price: 128_000, drive: 'rwd', tq: 1.79, mass: 1680, revCeil: 5600, hp: [425, 650], eff: 0.85, score: 179, tag: 'CU7', horn: 'spor', kits: 20, pack: 'A431' },
  superbird70: { label: 'PELVAR KESTREL', price: 132_000, drive: 'rwd', tq: 1.79, mass: 1740, revCeil: 5600, hp: [425, 650], eff: 0.85, score: 179, tag: 'SB7', horn: 'spor', kits: 20, pack: 'A431' },
  chevelle70: { label: 'BRAVON BRAWN', price: 140_000, drive: 'rwd', tq: 1.83, mass: 1760, revCeil: 5600, hp: [450, 650], eff: 0.85, score: 183, tag: 'CV7', horn: 'spor', kits: 20, pack: 'A431' },
  c63: { label: 'ALVREN GRAVEN', price: 130_000, drive: 'rwd', tq: 1.84, mass: 1730, hp: [457, 700], eff: 1, score: 184, tag: 'C63', horn: 'sedan' },
  m2: { label: 'ZELVORN KORVEN', price: 143_000, drive: 'rwd', tq: 1.84, mass: 1700, hp: [460, 700], eff: 1, score: 184, tag: 'M2', horn: 'spor' },
  f40: { label: 'ORVEX FURIA', price: 320_000, drive: 'rwd', tq: 1.86, mass: 1250, revCeil: 7800, hp: [471, 750], eff: 0.95, score: 186, tag: 'F40', horn: 'super', kits: 15, pack: 'F4' },
  mustanggt: { label: 'HALDEN STALVO S', price: 155_000, drive: 'rwd', tq: 1.87, mass: 1740, revCeil: 7500, hp: [480, 700], eff: 0.92, score: 186, tag: 'MGT', horn: 'spor', kits: 15, pack: 'S2' },
  e60: { label: 'ZELVORN TALVEN', price: 190_000, drive: 'rwd', tq: 1.91, mass: 1755, revCeil: 8250, hp: [507, 650], eff: 1, score: 191, tag: 'M5', horn: 'sedan' },
  f50: { label: 'ORVEX AURON', price: 350_000, drive: 'rwd', tq: 1.92, mass: 1330, revCeil: 8500, hp: [513, 780], eff: 0.95, score: 192, tag: 'F50', horn: 'super', kits: 15, pack: 'F4' },
  fordgt05: { label: 'HALDEN ENDURA', price: 240_000, drive: 'rwd', tq: 1.96, mass: 1580, revCeil: 6500, hp: [550, 800], eff: 1, score: 196, tag: 'FG5', horn: 'super', kits: 20, pack: 'A431' },
  lfa: { label: 'ELVORA LYREN', price: 270_000, drive: 'rwd', tq: 1.97, mass: 1480, revCeil: 9000, hp: [552, 700], eff: 1, score: 197, tag: 'LFA', horn: 'super' },
  f458: { label: 'ORVEX LUMEN', price: 290_000, drive: 'rwd', tq: 1.98, mass: 1485, revCeil: 9000, hp: [562, 800], eff: 1, score: 198, tag: '458', horn: 'super', kits: 15, pack: 'F4' },
  rs6c8: { label: 'AVDOR TORVEN', price: 220_000, drive: 'awd', tq: 2.01, mass: 2075, revCeil: 6800, grip: 1.15, hp: [591, 950], eff: 1, score: 198, tag: 'RS6', horn: 'spor', kits: 15, pack: 'S2' },
  mclarenf1: { label: 'MERVAN TRION', price: 320_000, drive: 'rwd', tq: 2.06, mass: 1140, revCeil: 7500, hp: [627, 850], eff: 1, score: 206, tag: 'MF1', horn: 'super', kits: 20, pack: 'A431' },
  huracan: { label: 'ORVANO TEMPEST', price: 285_000, drive: 'awd', tq: 2.07, mass: 1422, grip: 1.15, hp: [640, 900], eff: 1, score: 207, tag: 'HUR', horn: 'super' },
  viperacr: {
    label: 'ROVANT FANG',
    price: 290_000,
    drive: 'rwd',
    tq: 2.08,
    mass: 1590,
    revCeil: 7000,
    fRefTop: 6200,
    hp: [645, 850],
    eff: 1,
    score: 208,
    tag: 'ACR',
    horn: 'super',
    kits: 20,
    pack: 'A430',
  },
  camarozl1: { label: 'BRAVON TORQUE Z', price: 270_000, drive: 'rwd', tq: 2.08, mass: 1760, revCeil: 6400, hp: [650, 850], eff: 1, score: 208, tag: 'ZL1', horn: 'spor', kits: 20, pack: 'A430' },
  c8z06: { label: 'BRAVON ARDOR', price: 300_000, drive: 'rwd', tq: 2.12, mass: 1560, revCeil: 8600, hp: [670, 850], eff: 1, score: 212, tag: 'Z06', horn: 'super' },
  enzo: { label: 'ORVEX PYRA', price: 370_000, drive: 'rwd', tq: 2.14, mass: 1365, revCeil: 8200, hp: [660, 850], eff: 1, score: 214, tag: 'ENZ', horn: 'super', kits: 20 },
  p992: { label: 'ZORVIK ARVEN', price: 300_000, drive: 'awd', tq: 2.15, mass: 1640, grip: 1.15, hp: [640, 820], eff: 1, score: 215, tag: '992', horn: 'super' },
  m765lt: { label: 'MERVAN STRIX', price: 340_000, drive: 'rwd', tq: 2.19, mass: 1340, revCeil: 8100, hp: [755, 950], eff: 1, score: 219, tag: '765', horn: 'super', kits: 20, pack: 'A431' },
  gt500_20: { label: 'HALDEN STALVO X', price: 345_000, drive: 'rwd', tq: 2.2, mass: 1890, revCeil: 7500, hp: [760, 950], eff: 1, score: 220, tag: 'G20', horn: 'spor', kits: 20, pack: 'A431' },
  demon170: { label: 'ROVANT FIEND', price: 365_000, drive: 'rwd', tq: 2.33, mass: 1940, revCeil: 6500, hp: [900, 1100], eff: 1, score: 233, tag: 'D17', horn: 'spor', kits: 20, pack: 'A431' },
};
