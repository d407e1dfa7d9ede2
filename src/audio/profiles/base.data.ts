// The profiles of the base cars. What a spectrum can tell (mix, filters, levels) is fitted and comes from
// `timbres.data.ts`; what only judgement can tell stands here.
import type { CoreProfile, SoundProfile, Timbre, Turbo } from './profile';

/** The fitted timbres by car, and `fabiars_high` for the diesel at speed. */
export type Timbres = Readonly<Record<string, Timbre>>;

/**
 * The two members that `piston` leaves out and a fitted `Timbre` does not hold. Both are required
 * in a `CoreProfile`, so an entry spreads one of the three helpers or, like `fabiars`, writes both
 * by hand.
 */
type Blower = Pick<CoreProfile, 'turbo' | 'bov'>;

/** A small wheel spins fast and whistles high; a large one moves more air. `factory` 0: only as an upgrade. */
const smallTurbo = (factory = 1): Blower => ({ turbo: [factory, 0.011, 1700, 4800, 0.12, 0.012], bov: [0.026, 0.1] });
/**
 * Against the small turbo the whistle starts lower (1400 Hz for 1700), the air is stronger (0.017
 * for 0.012) and the blow-off takes longer to die away (0.13 s for 0.1 s). The patches need it
 * too: `m765lt` is cloned from `c8z06`, whose first number is 0, and calling this without an
 * argument turns that into 1.
 */
export const mediumTurbo = (factory = 1): Blower => ({ turbo: [factory, 0.014, 1400, 4200, 0.1, 0.017], bov: [0.036, 0.13] });
/**
 * The same trend one step on: 1050 Hz, air 0.024 and a blow-off decay of 0.17 s. Turbo and
 * blow-off come from one call so that they stay matched; overriding only one of them in an entry
 * breaks the pair.
 */
export const largeTurbo = (factory = 1): Blower => ({ turbo: [factory, 0.018, 1050, 3700, 0.09, 0.024], bov: [0.048, 0.17] });
/**
 * A bare `Turbo`, not a `Blower`, so its user must supply `bov` as well. Its pitch leans on engine
 * speed far more than the others do: 0.3 Hz per rpm against 0.09 to 0.12.
 */
const DIESEL_TURBO: Turbo = [1, 0.02, 1900, 3600, 0.3, 0.014];

/** How much tuning can be heard: a family engine changes its manners, a racing engine has few to lose. */
const TUNING = {
  plain: [0.3, 240, 0.005, 130, 0.004, 0.004, 0.011],
  sporty: [0.14, 130, 0.003, 110, 0.0025, 0.002, 0.006],
  racing: [0.05, 60, 0.0012, 50, 0.0012, 0, 0],
} satisfies Record<string, CoreProfile['upgrade']>;

/**
 * The leading 0 is what says that there is no change-over; the optional members after the fifth
 * are simply left out. `piston` gives this to every engine it makes, and an entry with a cam
 * writes its own list later. As a patch it also removes an inherited cam: `viperacr` uses it to
 * drop the one that `e60` has at 5200 rpm. Many profiles hold this same list, so it must not be
 * changed in place.
 */
export const NO_CAM: CoreProfile['vtec'] = [0, 300, 0, 0, 0];

/**
 * Supplies the mechanical half of a profile. It has to be spread first, because its `red`, `pop`,
 * `vtec` and firing numbers are defaults that later members replace. The result is not a whole
 * profile: turbo, blow-off and timbre are still to come.
 */
function piston(cylinders: number, redLine: number, evenness: number, jitter: number, tuning: keyof typeof TUNING) {
  // The annotation matters here and on the next line: without it the list would be inferred as
  // `number[]`, which does not fit the fixed-length type. Only the speed differs between callers;
  // the factors 0.12 and 0.8 are common to them.
  const red: CoreProfile['red'] = [redLine, 0.12, 0.8];
  // For a car in a salvo family only the last two numbers last, since that step sets the chance to
  // 0: `supra` ends with 0, 0.035, 0.07. A car outside them, such as `golf`, keeps the chance of
  // 0.5.
  const pop: CoreProfile['pop'] = [0.5, 0.035, 0.07];
  // A four-stroke cylinder fires once in two revolutions, hence the half: 4 cylinders give 2
  // firings per revolution, or 200 a second at 6000 rpm, and 10 give 5. The rule does not hold for
  // a rotary. `rx7` passes 0 cylinders, gets 0 firings here, and must write `rotors` and
  // `firingsPerRev` after the spread.
  return { cylinders, rotors: 0, firingsPerRev: cylinders / 2, evenness, jitter, red, pop, vtec: NO_CAM, upgrade: TUNING[tuning] };
}

/**
 * Returns a whole `ovr` record, and spreads are shallow, so it replaces any earlier `ovr` instead
 * of adding to it. A clone that does not call it keeps the gurgle of its template.
 */
export const gurgle = (depth: number, ratio: number, hz: number): Pick<SoundProfile, 'ovr'> => ({ ovr: { gurgle: [depth, ratio, hz] } });

/**
 * Written out in full, without `piston` or a fitted timbre. The finished `hatch` does not keep all
 * of it: `retuneSet` replaces `mix`, `sub`, `half`, `drive` and `volume`, so a change to those
 * five belongs there.
 */
const HATCH: SoundProfile = {
  cylinders: 4,
  rotors: 0,
  firingsPerRev: 2,
  evenness: 1,
  jitter: 0.015,
  mix: [1, 0.55, 0, 0],
  thirdRise: 0,
  sub: [0.5, 1],
  half: [0.25, 0.5, 0.8],
  formants: [190, 1.6, 7, 420, 1.1, 0],
  lp: [153, 0.42, 1600, 350],
  drive: [0.8, 1.9, 0.5, 0.4],
  volume: [0.05, 0.062, 0.03, 0.03],
  idle: [0, 0, 0.25],
  burn: [0, 0, 0, 260, 0.08, 200, 0, 1],
  mech: [0.0024, 0.028, 450, 0.28, 0.6],
  intake: [0.015, 450, 0.28],
  turbo: [0, 0.014, 1400, 5200, 0.12, 0.012],
  bov: [0.025, 0.12],
  pop: [0.7, 0.035, 0.08],
  red: [6500, 0.15, 1],
  vtec: NO_CAM,
  upgrade: [0.3, 240, 0.006, 130, 0.004, 0.004, 0.011],
  ...gurgle(0.5, 0.5, 350),
};

/**
 * The starting point of most old V8 clones, which are taken before the retune. `retuneSet` then
 * replaces every timbre member of `m3gtr` itself, so the tone numbers here matter only to a clone
 * that inherits one: `transam77` keeps `thirdRise` 0.1 while the finished `m3gtr` has 0.25. The
 * other members, such as `upgrade`, `bov` and the gurgle, stay in both.
 */
const M3GTR: SoundProfile = {
  cylinders: 8,
  rotors: 0,
  firingsPerRev: 4,
  evenness: 0.91,
  jitter: 0.01,
  mix: [1, 0.12, 0.352, 0.05],
  thirdRise: 0.1,
  sub: [0.5, 0.9724],
  half: [0.125, 0.4, 0.5],
  formants: [202.5, 1.5, 5.5, 1150, 2, 4.5],
  lp: [224.2, 0.42, 1044, 20],
  drive: [1.18, 1.75, 0.5, 0],
  volume: [0.03704, 0.04992, 0.02335, 0.02013],
  idle: [0.065, 2, 0.166666667],
  burn: [0.008, 0.02, 0.014, 550, 0.2, 400, 0.8, 1],
  mech: [0.008, 0.026, 850, 0.28, 0.9],
  intake: [0.023, 1100, 0.26],
  turbo: [0, 0.012, 1400, 4200, 0.1, 0.012],
  bov: [0.028, 0.12],
  pop: [0.5, 0.04, 0.25],
  red: [7800, 0.12, 0.78],
  vtec: NO_CAM,
  upgrade: [0.04, 40, 0.001, 30, 0.001, 0, 0],
  ...gurgle(0.6, 0.25, 300),
};

/** A V10 on the starter: ten even compressions and no exhaust note yet. */
const HURACAN_CRANKING: SoundProfile = {
  ...piston(10, 8500, 1, 0.02, 'racing'),
  ...mediumTurbo(0),
  mix: [1, 0.2, 0.1, 0],
  thirdRise: 0,
  sub: [0.5, 0.5],
  half: [0.1, 0.12, 0],
  formants: [160, 1.4, 5, 520, 1.2, 2],
  lp: [240, 0.3, 900, 0],
  drive: [1.5, 0, 0, 0],
  volume: [0.04, 0.05, 0.024, 0.02],
  idle: [0, 0, 0.1],
  burn: [0, 0, 0, 300, 0.1, 0, 0, 1],
  mech: [0.006, 0.02, 900, 0.2, 1.4],
  intake: [0, 600, 0.2],
};

/** The 29 base profiles as they stand before the patch steps. */
export function baseProfiles(T: Timbres): Record<string, SoundProfile> {
  // In each entry the later spread wins, so the order runs from general to particular: `piston`,
  // turbo, fitted timbre, then what is set by hand. A tone number written before `...T.x` would be
  // lost. `hatch` and `m3gtr` are the module's own constants, not copies, so later steps must
  // build a new record and not write into these.
  return {
    hatch: HATCH,
    sahin: { ...piston(4, 6200, 0.94, 0.02, 'plain'), ...smallTurbo(0), ...T.sahin, pop: [0.8, 0.045, 0.07] },
    honda: { ...piston(4, 8800, 1, 0.008, 'sporty'), ...smallTurbo(0), ...T.honda, vtec: [5600, 260, 1500, 0.55, 0.016, 0.14, 0.14, 3.5, 0.12] },
    rx7: {
      ...piston(0, 9000, 0.9, 0.022, 'sporty'),
      ...mediumTurbo(),
      ...T.rx7,
      rotors: 2,
      firingsPerRev: 2,
      pop: [0, 0.045, 0.014],
      lft: [4, 8, 0.065, 0.6, 0.5, 0.9, 1100, 1700, 1.2],
      shp: [1, 2, 0.05, 0.6, 0.6, 0.88, 160, 1800, 1.2, 0.5, 0.35],
      pv: [620, 0.8, 1500, 1.8, 125, 2.6, 0.004, 1.3, 8, 4, 0.06, 1.3, 0.005, 0.35, 0.045],
    },
    evo8: {
      ...piston(4, 7800, 0.97, 0.012, 'sporty'),
      ...largeTurbo(),
      ...T.evo8,
      res: {
        bands: [
          [240, 3, 0.45],
          [690, 4, 0.6],
          [1480, 5, 0.5],
        ],
        pipe: [128, 2.5, 0.4],
        rasp: 2.2,
        lvl: 0.07,
        lp2: 5200,
        irr: 0.07,
        hiss: [0.16, 1600, 1],
      },
    },
    // Headers of unequal length: every second pulse comes late, and the note throbs once a revolution and once a cycle.
    impreza: {
      ...piston(4, 7000, 0.7, 0.016, 'sporty'),
      ...mediumTurbo(),
      ...T.impreza,
      res: {
        bands: [
          [150, 2.2, 0.7],
          [330, 3, 0.65],
          [760, 3.5, 0.35],
        ],
        pipe: [88, 2, 0.6],
        rasp: 1.8,
        lvl: 0.1,
        lp2: 3200,
        irr: 0.1,
        burble: [0.8, 0.25],
      },
    },
    supra: { ...piston(6, 7200, 1, 0.006, 'sporty'), ...largeTurbo(), ...T.supra, ...gurgle(0.4, 0.5, 330) },
    r34: { ...piston(6, 8200, 1, 0.006, 'sporty'), ...largeTurbo(), ...T.r34, ...gurgle(0.4, 0.5, 430) },
    m2: { ...piston(6, 7500, 0.98, 0.007, 'sporty'), ...mediumTurbo(), ...T.m2, ...gurgle(0.65, 0.3333, 380) },
    huracan: {
      ...piston(10, 8500, 0.9, 0.007, 'racing'),
      ...mediumTurbo(0),
      ...T.huracan,
      ...gurgle(0.65, 0.2, 460),
      kontak: HURACAN_CRANKING,
      res: {
        bands: [
          [520, 3, 0.5],
          [1250, 4, 0.6],
          [2600, 5, 0.45],
        ],
        pipe: [260, 2.5, 0.4],
        rasp: 2.4,
        lvl: 0.075,
        lp2: 7000,
        burble: [0.3, 0.5],
        inharm: [1.6, 14],
      },
    },
    lfa: {
      ...piston(10, 9000, 1, 0.004, 'racing'),
      ...mediumTurbo(0),
      ...T.lfa,
      ...gurgle(0.25, 0.5, 620),
      res: {
        bands: [
          [720, 4, 0.55],
          [1450, 5, 0.75],
          [2900, 6, 0.6],
        ],
        pipe: [400, 3, 0.35],
        rasp: 1.8,
        lvl: 0.085,
        lp2: 8000,
        irr: 0.02,
        drift: [0.4, 0.015, 0.012, 0.004],
        tilt: [0.15, 0.4],
      },
    },
    golf: { ...piston(4, 6200, 0.98, 0.013, 'plain'), ...smallTurbo(0), ...T.golf, ...gurgle(0.45, 0.5, 320) },
    z350: { ...piston(6, 6800, 0.94, 0.008, 'sporty'), ...mediumTurbo(0), ...T.z350, ...gurgle(0.5, 0.5, 400) },
    m3gtr: M3GTR,
    p992: { ...piston(6, 7200, 0.97, 0.006, 'racing'), ...mediumTurbo(), ...T.p992, ...gurgle(0.5, 0.5, 420) },
    c8z06: {
      ...piston(8, 8600, 0.95, 0.007, 'racing'),
      ...mediumTurbo(0),
      ...T.c8z06,
      ...gurgle(0.55, 0.25, 380),
      res: {
        bands: [
          [430, 3, 0.45],
          [1080, 4, 0.55],
          [2300, 5, 0.4],
        ],
        pipe: [210, 2.5, 0.35],
        rasp: 2.4,
        lvl: 0.06,
        lp2: 6500,
        irr: 0.05,
        hiss: [0.14, 1800, 1],
      },
    },
    enzo: { ...piston(12, 8200, 1, 0.004, 'racing'), ...mediumTurbo(0), ...T.enzo, ...gurgle(0.4, 0.25, 560) },
    golf8: {
      ...piston(4, 6500, 1, 0.009, 'sporty'),
      ...smallTurbo(),
      ...T.golf8,
      pop: [0.55, 0.03, 0.05],
      res: {
        bands: [
          [310, 3, 0.45],
          [880, 4, 0.3],
        ],
        pipe: [135, 2.5, 0.5],
        rasp: 1.3,
        lvl: 0.06,
        lp2: 3600,
        irr: 0.04,
      },
    },
    civicr: { ...piston(4, 7200, 1, 0.008, 'sporty'), ...smallTurbo(), ...T.civicr, vtec: [4300, 600, 650, 0.25, 0.008, 0.06, 0.06, 1.5, 0.06] },
    p206: { ...piston(4, 7200, 0.98, 0.012, 'plain'), ...smallTurbo(0), ...T.p206, ...gurgle(0.45, 0.5, 420), pop: [0.6, 0.032, 0.06] },
    p993: { ...piston(6, 6800, 0.92, 0.011, 'sporty'), ...mediumTurbo(), ...T.p993, ...gurgle(0.6, 0.5, 340) },
    w124: { ...piston(6, 6200, 1, 0.005, 'plain'), ...smallTurbo(0), ...T.w124, ...gurgle(0.2, 0.5, 280), pop: [0.12, 0.018, 0.06] },
    passat: { ...piston(6, 6500, 0.95, 0.007, 'plain'), ...smallTurbo(), ...T.passat, ...gurgle(0.35, 0.5, 300), pop: [0.2, 0.022, 0.06] },
    e60: {
      ...piston(10, 8250, 0.88, 0.007, 'racing'),
      ...mediumTurbo(0),
      ...T.e60,
      ...gurgle(0.5, 0.5, 400),
      vtec: [5200, 1300, 900, 0.25, 0.012, 0.07, 0.06, 2, 0.08],
      res: {
        bands: [
          [610, 3.5, 0.45],
          [1700, 5, 0.55],
        ],
        pipe: [190, 2.5, 0.45],
        rasp: 2,
        lvl: 0.06,
        lp2: 6000,
        burble: [0.35, 0.5],
      },
    },
    fabiars: {
      ...piston(4, 5000, 0.96, 0.012, 'plain'),
      ...T.fabiars,
      turbo: DIESEL_TURBO,
      bov: [0.012, 0.14],
      pop: [0, 0.03, 0.06],
      res: {
        bands: [
          [480, 3, 0.5, 1],
          [1900, 3, 0.9, 1],
          [260, 2.5, 0.45, 2],
          [1100, 3, 0.6, 2],
        ],
        rasp: 3,
        lvl: 0.07,
        lp2: 4800,
        irr: 0.09,
      },
      nail: [0.3, 2300, 1.3, 0.3, 2600, 0.3],
      morph: { rpm0: 1500, rpm1: 3200, B: { ...T.fabiars_high, evenness: 1, jitter: 0.007 } },
    },
    i20n: {
      ...piston(4, 6750, 0.98, 0.011, 'sporty'),
      ...smallTurbo(),
      ...T.i20n,
      res: {
        bands: [
          [380, 3.5, 0.5],
          [1150, 4, 0.6],
          [2400, 5, 0.35],
        ],
        pipe: [160, 2.5, 0.35],
        rasp: 2.6,
        lvl: 0.065,
        lp2: 5500,
        irr: 0.06,
      },
    },
    leon: {
      ...piston(4, 6800, 0.99, 0.009, 'sporty'),
      ...smallTurbo(),
      ...T.leon,
      ...gurgle(0.55, 0.5, 310),
      res: {
        bands: [
          [270, 3, 0.55],
          [740, 4, 0.45],
        ],
        pipe: [118, 2.5, 0.5],
        rasp: 1.7,
        lvl: 0.07,
        lp2: 4200,
        irr: 0.05,
        burble: [0.2, 0.5],
      },
    },
    scirocco: {
      ...piston(4, 6800, 0.99, 0.01, 'sporty'),
      ...smallTurbo(),
      ...T.scirocco,
      res: {
        bands: [
          [340, 3, 0.5],
          [960, 4.5, 0.55],
        ],
        pipe: [145, 2.5, 0.4],
        rasp: 2,
        lvl: 0.065,
        lp2: 4800,
        irr: 0.05,
        hiss: [0.14, 1500, 1],
      },
    },
    s2000: { ...piston(4, 9000, 1, 0.007, 'sporty'), ...smallTurbo(0), ...T.s2000, ...gurgle(0.35, 0.5, 480), vtec: [5900, 240, 1700, 0.6, 0.018, 0.15, 0.16, 4, 0.14] },
  };
}
