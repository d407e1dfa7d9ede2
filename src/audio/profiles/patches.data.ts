// What the patch steps write over the base profiles.
import { gurgle, largeTurbo, mediumTurbo, NO_CAM, type Timbres } from './base.data';
import type { CoreProfile, LiftSalvo, PopVoiceSettings, ShiftSalvo, SoundProfile, Wavetable } from './profile';

/**
 * A member left out keeps the template's value, and a list that is given replaces the whole list.
 * `res: null` is therefore not the same as no `res`: it takes the resonance away.
 */
type Patch = Partial<SoundProfile>;
/**
 * The template is looked up when the entry is applied, so it must be in the table by then.
 * Whatever stood under `key` is dropped: `demon170` is first copied from `c8z06`, yet ends as a
 * clone of `m3gtr`.
 */
export type Clone = readonly [key: string, template: string, patch: Patch];

/**
 * Uses the low-pass factor of `m3gtr`, 0.78, where `piston` has 0.8. `mini65` writes its list out
 * because it keeps the 0.15 and 1 of `hatch`.
 */
const red = (rpm: number): CoreProfile['red'] => [rpm, 0.12, 0.78];
/**
 * Sets both at once. Where only one should change, the entry names it alone: `camaro69` gives
 * `evenness` and keeps the template's jitter of 0.01.
 */
const runs = (evenness: number, jitter: number) => ({ evenness, jitter });
/** No random pops: the salvos take their place. */
const SALVOS_ONLY: CoreProfile['pop'] = [0, 0.04, 0.012];
/**
 * Only the level differs between cars. The first number is a share of the red line: for
 * `charger69`, 0.75 of 5900 is 4425 rpm.
 */
export const clutchPop = (level: number): NonNullable<SoundProfile['clp']> => [0.75, level, 0.015, 0.5];

/** An old cross-plane V8: the wilder the cam, the less even it runs and the deeper it gurgles. */
const muscle = (rpm: number, evenness: number, jitter: number, gurgleHz: number): Patch => ({ ...runs(evenness, jitter), red: red(rpm), ...gurgle(1.4 - evenness, 0.125, gurgleHz) });

/**
 * `wt` is handed through for `viperacr` alone; the other entries are built from `T` and fixed
 * numbers.
 */
export function cloneSetA(T: Timbres, wt: Wavetable): Clone[] {
  // Order counts: `charger70_bl` is cloned from `charger70`, so it must come after it. In
  // `charger69`, an evenness of 0.62 gives a gurgle depth of 1.4 - 0.62 = 0.78. `viperacr` belongs
  // to no salvo family, which is why it brings its own `lft`, `shp`, `pv` and `clp`.
  return [
    ['charger69', 'm3gtr', { ...T.charger69, ...muscle(5900, 0.62, 0.022, 210), pop: SALVOS_ONLY }],
    ['charger70', 'm3gtr', { ...T.charger70, ...muscle(6000, 0.66, 0.019, 230), pop: SALVOS_ONLY }],
    [
      'charger70_bl',
      'charger70',
      {
        drive: [1.35, 1.55, 0.55, 0.15],
        volume: [0.03439, 0.04635, 0.02168, 0.01869],
        idle: [0.24, 2.8, 0.0833],
        bov: [0.02, 0.1],
        bl: 'charger70_skin_blower',
        blw: [0.3, 0.022, 900, 350, 0.4, 0.012],
      },
    ],
    ['camaro69', 'm3gtr', { ...T.camaro69, evenness: 0.7, red: red(7000) }],
    ['camarozl1', 'c8z06', { ...T.camarozl1, ...runs(0.8, 0.011), bov: [0.02, 0.1], red: red(6600), blw: [0.3, 0.014, 700, 200, 0.3, 0.008] }],
    [
      'viperacr',
      'e60',
      {
        ...T.viperacr,
        ...runs(0.74, 0.012),
        pop: SALVOS_ONLY,
        red: red(7000),
        vtec: NO_CAM,
        res: null,
        lo: [0.3, 0.02, 0.03],
        wt,
        lft: [6, 12, 0.07, 0.45, 0.6, 0.93, 800, 1100, 1.3, 0.6, 3000, 1.3, 1, 5],
        shp: [0, 0, 0.1, 0, 0.55, 1, 800, 1100, 1, 0.7, 0.45],
        pv: [1208.00648, 1.75222, 1083.41821, 4, 59.08095, 4.86333, 0.0007, 3.53936, 6.57616, 5, 0.04853, 1, 0.00234],
        clp: clutchPop(0.9),
      },
    ],
  ];
}

/**
 * Every template here is a base car, so these entries do not depend on each other's order.
 */
export function cloneSetB(T: Timbres): Clone[] {
  // Takes `thirdRise` out of the fitted timbre so that the template's 0.1 shows through. Setting
  // it to undefined would not do, as the spread would copy that over the inherited number.
  const { thirdRise: _inherited, ...transam77 } = T.transam77;
  // `fordgt05` names only `rasp`; the bands, pipe and level of `c8z06` are merged in when the
  // clone is made. `gt500_67` and `mclarenf1` give no `pop`, and the family step later sets their
  // inherited chance to 0.
  return [
    ['cuda70', 'm3gtr', { ...T.cuda70, ...muscle(6300, 0.58, 0.024, 250), pop: SALVOS_ONLY }],
    ['gt500_67', 'm3gtr', { ...T.gt500_67, ...muscle(5500, 0.7, 0.017, 220) }],
    ['superbird70', 'm3gtr', { ...T.superbird70, ...muscle(6000, 0.6, 0.023, 195), pop: SALVOS_ONLY }],
    ['transam77', 'm3gtr', { ...transam77, ...runs(0.8, 0.012), pop: SALVOS_ONLY, red: red(5900) }],
    ['challenger70', 'm3gtr', { ...T.challenger70, ...muscle(6000, 0.68, 0.018, 240), pop: SALVOS_ONLY }],
    ['chevelle70', 'm3gtr', { ...T.chevelle70, ...muscle(5800, 0.64, 0.02, 200), pop: SALVOS_ONLY }],
    ['gnx87', 'r34', { ...T.gnx87, ...runs(0.84, 0.014), ...largeTurbo(), pop: [0, 0.035, 0.05], red: red(5200) }],
    ['demon170', 'm3gtr', { ...T.demon170, ...runs(0.72, 0.015), pop: SALVOS_ONLY, red: red(6500), blw: [0.35, 0.022, 1000, 350, 0.35, 0.012] }],
    ['gt500_20', 'c8z06', { ...T.gt500_20, evenness: 0.8, red: red(7500), blw: [0.3, 0.02, 900, 300, 0.4, 0.011] }],
    ['fordgt05', 'c8z06', { ...T.fordgt05, ...runs(0.82, 0.01), red: red(6500), res: { rasp: 1 }, blw: [0.25, 0.018, 800, 200, 0.36, 0.01] }],
    ['m765lt', 'c8z06', { ...T.m765lt, ...runs(0.98, 0.006), ...mediumTurbo(), pop: [0, 0.04, 0.04], red: red(8500) }],
    ['mclarenf1', 'enzo', { ...T.mclarenf1, red: red(7500) }],
    ['db5', 'w124', { ...T.db5, pop: [0.45, 0.03, 0.07], red: red(5500) }],
    ['etype61', 'w124', { ...T.etype61, ...runs(0.95, 0.012), pop: [0.7, 0.038, 0.06], red: red(5500) }],
    ['mini65', 'hatch', { ...T.mini65, ...runs(0.88, 0.02), pop: [0.8, 0.036, 0.05], red: [6500, 0.15, 1] }],
  ];
}

/** Engines that pop alike. */
interface SalvoFamily {
  /**
   * Split at single spaces, and each key must already be in the table, because its `pop` is read
   * first. In two families, the later one would win.
   */
  keys: string;
  /**
   * One list shared by all cars of the family, so it is replaced and never edited.
   */
  lft: LiftSalvo;
  /**
   * Counts and level of 0, as for `honda`, still leave the two dip numbers in place.
   */
  shp: ShiftSalvo;
  /**
   * The families stop after `blastDecay`; the two optional `duck` numbers are given only by `rx7`
   * in the base profiles.
   */
  pv: PopVoiceSettings;
  /** Level of the clutch pop. */
  level: number;
}

/**
 * Has a name because `camaro69` borrows three of its lists in `SINGLE_CARS`. `charger70_bl` needs
 * its own mention: it was copied from `charger70` before the salvos were set.
 */
const CLASSIC_MUSCLE: SalvoFamily = {
  keys: 'charger69 charger70 charger70_bl cuda70 superbird70 challenger70 chevelle70 gt500_67',
  lft: [60, 80, 0.08, 1.5, 0.5, 0.95, 900, 1300, 1, 0, 3000, 1.12, 0.45, 7],
  shp: [2, 4, 0.07, 1.5, 0.62, 0.95, 140, 1300, 1.2, 0.75, 0.7],
  pv: [350, 0.7, 900, 2, 100, 7, 0.003, 0.9, 11, 2, 0.07, 1.5, 0.006],
  level: 1.8,
};

/**
 * Applied after the clones and before `SINGLE_CARS`, so `z350` gets 2 to 4 lift-off pops here and
 * ends with 3 to 6. Late packs copy the outcome from their donors.
 */
export const SALVO_FAMILIES: readonly SalvoFamily[] = [
  CLASSIC_MUSCLE,
  {
    keys: 'camarozl1 gt500_20 demon170 fordgt05',
    lft: [30, 50, 0.08, 1.0, 0.5, 0.95, 900, 1300, 1, 0, 3000, 1.12, 0.45, 4],
    shp: [2, 3, 0.07, 1.0, 0.62, 0.95, 140, 1300, 1.2, 0.6, 0.6],
    pv: [450, 0.7, 1000, 2, 105, 6, 0.003, 0.5, 11, 2, 0.07, 1.5, 0.006],
    level: 1.3,
  },
  {
    keys: 'm3gtr c8z06 c63 huracan lfa enzo mclarenf1 e60',
    lft: [6, 12, 0.07, 0.8, 0.55, 0.93, 900, 1300, 1.2, 0.2, 3500, 1.2, 0.5, 4],
    shp: [1, 3, 0.06, 0.9, 0.65, 0.9, 140, 1500, 1.2, 0.6, 0.5],
    pv: [450, 0.7, 1200, 2, 110, 5, 0.003, 1.2, 9, 2, 0.06, 1.5, 0.005],
    level: 1.2,
  },
  {
    keys: 'supra r34 m2 p992 p993 gnx87 m765lt',
    lft: [3, 6, 0.06, 0.6, 0.55, 0.9, 1000, 1600, 1.15, 0.15],
    shp: [1, 2, 0.06, 0.6, 0.65, 0.9, 140, 1600, 1.15, 0.5, 0.45],
    pv: [450, 0.7, 1300, 2, 130, 4, 0.003, 1.4, 8, 2, 0.05, 1.4, 0.005],
    level: 0.9,
  },
  {
    keys: 'evo8 impreza civicr i20n leon scirocco',
    lft: [3, 6, 0.055, 0.5, 0.55, 0.9, 1200, 2000, 1.15, 0.15],
    shp: [1, 2, 0.055, 0.5, 0.65, 0.9, 160, 2000, 1.15, 0.45, 0.4],
    pv: [700, 0.7, 1800, 2, 160, 3, 0.002, 1.6, 7, 3, 0.05, 1.3, 0.004],
    level: 0.8,
  },
  {
    keys: 'z350 s2000 honda',
    lft: [2, 4, 0.07, 0.45, 0.6, 0.9, 1000, 1600, 1.1, 0.2],
    shp: [0, 0, 0.06, 0, 0.65, 1, 140, 1600, 1, 0.4, 0.4],
    pv: [450, 0.7, 1300, 2, 120, 4, 0.003, 1.2, 8, 2, 0.05, 1.3, 0.005],
    level: 0.7,
  },
];

/** Cars that pop, or idle, in a way of their own. */
export const SINGLE_CARS: Readonly<Record<string, Patch>> = {
  camaro69: { pop: SALVOS_ONLY, lft: CLASSIC_MUSCLE.lft, shp: CLASSIC_MUSCLE.shp, pv: CLASSIC_MUSCLE.pv, clp: clutchPop(1.8), rl: [1000, 1500, 0.15, 0.15, 0.18, 0.15, 0.2] },
  rx7: { clp: clutchPop(0.9), rl: [1000, 1500, 0.15, 0.1, 0.15, 0.1, 0.2] },
  transam77: {
    lft: [16, 26, 0.085, 0.9, 0.5, 0.95, 800, 1200, 1.1, 0.1, 3000, 1.15, 0.45, 5],
    shp: [2, 3, 0.07, 1, 0.62, 0.95, 140, 1300, 1.2, 0.6, 0.6],
    pv: [380, 0.6, 800, 2.5, 110, 6, 0.004, 1.4, 11, 2, 0.07, 1.5, 0.005],
    clp: clutchPop(1.3),
    rl: [1000, 1500, 0.15, 0.12, 0.15, 0.12, 0.2],
  },
  z350: {
    lft: [3, 6, 0.06, 0.5, 0.55, 0.9, 1000, 1600, 1.15, 0.15],
    shp: [1, 2, 0.06, 0.5, 0.65, 0.9, 140, 1600, 1.15, 0.5, 0.45],
    pv: [450, 0.7, 1300, 2, 130, 4, 0.003, 1.4, 8, 2, 0.05, 1.4, 0.005],
    clp: clutchPop(0.9),
  },
};

/** Larger engines that get the pops of a tuned four-cylinder. */
export const POPS_LIKE_A_FOUR = ['z350', 'supra', 'r34', 'm2', 'p992', 'p993', 'gnx87', 'm765lt'];

/** The last word on a timbre, after the clones have been taken. The other base cars have their final values from the start. */
export function retuneSet(T: Timbres): Record<string, Patch> {
  // `c63` shares everything with `c8z06` until this point; its fitted timbre changes the tone,
  // while jitter, resonance and salvos stay common to both.
  return {
    hatch: { mix: [1, 0.5505, 0, 0], sub: [0.5, 1.084], half: [0.25, 0.3325, 0.9701], drive: [0.7051, 1.9, 0.5, 0.4], volume: [0.05261, 0.06523, 0.03156, 0.03156] },
    m3gtr: {
      mix: [1, 0.0528, 0.08129, 0.05238],
      thirdRise: 0.25,
      sub: [0.5, 0.6242],
      half: [0.125, 0.3635, 0.524],
      formants: [364, 2.5, 7.288, 2200, 2.5, 4.092],
      lp: [93.65, 0.2527, 1987, 20],
      drive: [1.192, 0.3, 0.4725, 0],
      volume: [0.04387, 0.05195, 0.0243, 0.02095],
      idle: [0.01918, 2, 0.1667],
      burn: [0.025, 0.02113, 0.00768, 437.6, 0.2, 400, 1, 1],
      mech: [0.00722, 0.026, 880.2, 0.28, 0.9],
      intake: [0.0245, 538.1, 0.26],
    },
    c63: T.c63,
  };
}
