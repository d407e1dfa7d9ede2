// Modes that belong to single cars. Only those that the production table names are ever heard.
import type { CoreProfile } from '../profiles/profile';
import type { FilterRow } from './filters';
import type { HybridSettings } from './hybrid/settings.data';
import type { Patch } from './patch';
import type { PopSettings } from './pops/settings.data';
import type { WhineSettings } from './whine/settings.data';

type ByCar<T> = Readonly<Partial<Record<string, T>>>;

/** In the mode "h8" the `passat` is another engine altogether. */
export const __HB_H8: { prof: ByCar<CoreProfile>; par: ByCar<Partial<HybridSettings>> } = {
  prof: {
    passat: {
      cylinders: 6,
      rotors: 0,
      firingsPerRev: 3,
      evenness: 0.97,
      jitter: 0.008,
      mix: [1, 0.22, 1.2, 0],
      thirdRise: 0,
      sub: [0.5, 0.11],
      half: [0.1667, 0.03, 0.9],
      formants: [260, 1.2961, 5.5, 627.5596, 0.7, 2.5],
      lp: [120, 0.07, 160, 0],
      drive: [0.7, 0.9, 0.3, 0.1],
      volume: [0.04916, 0.07086, 0.02755, 0.02458],
      idle: [0.006, 2.4, 0.1667],
      burn: [0.0021, 0.0127, 0.006, 107.0288, 0.06, 150, 0.15, 1],
      mech: [0.0024, 0.008, 1190.7287, 0.12, 0.6],
      intake: [0.0098, 422.153, 0.12],
      turbo: [0, 0.011, 1300, 4100, 0.1, 0.013],
      bov: [0.018, 0.11],
      pop: [0.6, 0.04, 0.14],
      red: [6500, 0.16, 0.8],
      vtec: [0, 300, 0, 0, 0],
      upgrade: [0.22, 170, 0.004, 125, 0.003, 0.001, 0.002],
    },
  },
  par: { passat: { govde: [[230, 3, 0.9]], lope: 0, lopeC: 0, oRol: -13, rolL: -11.5 } },
};

/** Ever brighter variants of it: their order, their patches on that profile, and their settings. */
export const __HB_H8V: { sira: string[]; prof: ByCar<ByCar<Patch>>; par: ByCar<ByCar<Partial<HybridSettings>>> } = {
  sira: ['h8a', 'h8b', 'h8c'],
  prof: {
    passat: {
      h8a: { lp: [220, 0.12, 260, 0], drive: [0.75, 1, 0.33, 0.1], formants: [null, null, null, 900, 0.9, 3] },
      h8b: { lp: [320, 0.18, 420, 0], drive: [0.8, 1.15, 0.38, 0.1], formants: [null, null, null, 1100, 0.9, 3.5] },
      h8c: { lp: [420, 0.25, 600, 0], drive: [0.85, 1.3, 0.44, 0.1], formants: [null, null, null, 1300, 1, 4] },
    },
  },
  par: {
    passat: {
      h8a: {
        govde: [
          [230, 3, 0.9],
          [2200, 2.5, 0.9],
        ],
        o: 0,
        oRol: -14.5,
      },
      h8b: {
        govde: [
          [230, 3, 0.9],
          [1200, 1.5, 1],
          [2400, 3, 0.9],
        ],
        o: -0.5,
        oRol: -15,
      },
      h8c: {
        govde: [
          [230, 3, 0.9],
          [1200, 2, 1],
          [2800, 4, 0.9],
        ],
        o: -1,
        oRol: -15.5,
      },
    },
  },
};

export interface DemonVariant {
  /** Changes to the whine (komp: supercharger), and filters after the sample player. */
  komp?: Partial<WhineSettings>;
  motorEq?: readonly FilterRow[];
}

/** The variants of the `demon170`'s way through the sample player. */
export const __DH: { arac: string; mod: ByCar<DemonVariant> } = {
  arac: 'demon170',
  mod: {
    d1: { komp: { seviye: -6 } },
    d2: {
      motorEq: [
        ['peaking', 700, 1, 3],
        ['peaking', 1800, 1, 3],
      ],
    },
    d3: {
      komp: {
        harm: [
          [1, 0],
          [2, -9],
          [3, -18],
        ],
        kompEq: [['highshelf', 4000, 0.7, -4]],
        duck: { depth: 3, hz: 20 },
      },
    },
    d4: {
      // A shelf from 10 Hz up is a trim of the whole.
      motorEq: [
        ['lowshelf', 320, 0.7, 4],
        ['peaking', 650, 1, 2],
        ['highshelf', 10, 0.7, -2],
      ],
      komp: {
        egri: [
          [900, -50],
          [3500, -37],
          [6500, -33],
        ],
      },
    },
    dk40: { komp: { seviye: -4.44 } },
  },
};

/** An add-on variant: a hybrid mode with changes, or the shared `rs6` bank in another car. */
export interface AddOn {
  id: string;
  /** The hybrid mode that it is based (taban) on; "v5e" for the shared bank. */
  taban: string;
  /** The cars whose bank (veri) and whose synthesised sound it borrows. */
  veri?: string;
  prof?: string;
  /** Its patch (yama) on the profile, and its changes to the hybrid settings and to the pop planner. */
  yama?: Patch;
  par?: Partial<HybridSettings>;
  popYama?: Partial<PopSettings>;
  /** Added to the output (çıkış), to all bands, and to both idle levels, dB. */
  cikis?: number;
  seviye?: number;
  rolD?: number;
  /** A whine of its own, or what it adds to the level of the car's, dB. */
  komp?: Partial<WhineSettings>;
  kompDb?: number;
  /** For the shared bank: its speed (kaynak: source) at the car's top speed (hedef), and what is added to its level, dB. */
  kaynakRed?: number;
  hedefRed?: number;
  o?: number;
}

const BOXER: Patch = {
  evenness: 0.92,
  jitter: 0.008,
  sub: [null, 0.12],
  half: [null, 0.006, 0.4],
  turbo: [1, 0.022, 1050, 3500, 0.09, 0.036],
  bov: [0.065, 0.2],
  pop: [0.06, 0.026, 0.06],
};
const BOXER_TIMBRE: Patch = {
  formants: [207.52996999689955, 1.6356497056936619, 7.957, 1067.0853481739266, 0.8075713984123428, 1.82084815168318],
  lp: [260, 0.25, 2600, 40],
  drive: [1.380810019605495, 1.538652451080918, 0.1205, 0.25],
  mix: [0.9, 0.6, 0.1833980728384962, 0.01465],
  burn: [0.03, 0.015843147635721144, 0.01105, 234.3, 0.09, 250, 0.2948, 0.25],
  mech: [0.01041, 0.017, 300, 0.22, 0.7],
  intake: [0.017372079926816605, 767.5, 0.18],
};

const TWIN_CHARGED: AddOn = {
  id: 'ege',
  taban: 'h2',
  veri: 'golf8',
  prof: 'golf8',
  par: { oRol: 1.9, rolL: 1.5, kapali: -12 },
  cikis: 0.5,
  yama: {
    drive: [0.75, 1.45, 0.5, 0.24],
    mix: [null, 0.04, 0.26, 0.09],
    formants: [null, null, null, 950, 1.1, 3.5],
    lp: [170, 0.28, 900, null],
    res: { rasp: 2.4 },
    turbo: [1, 0.015, 1450, 4400, 0.12, 0.02],
    bov: [0.034, 0.14],
  },
  // Its supercharger hands over to the turbo on the way up.
  komp: {
    sira: 9.37,
    harm: [
      [1, -4],
      [2, 0],
      [3, -8],
      [4, -14],
    ],
    q: 30,
    gurDb: -14,
    egri: [
      [900, -40],
      [1800, -31],
      [2600, -32],
      [3300, -46],
      [3800, -70],
    ],
    bosDb: -12,
    gazUs: 1.2,
  },
};

/** Each car's add-on variants. */
export const __HB_EGE: ByCar<readonly AddOn[]> = {
  c8z06: [{ id: 'egev', taban: 'v5e', prof: 'rs6c8', kaynakRed: 6800, o: 1.1 }],
  golf8: [{ id: 'ege', taban: 'h2' }],
  i20n: [{ id: 'ege', taban: 'h2', veri: 'golf8', prof: 'golf8', par: { kapali: -12 }, cikis: 2.4 }],
  fabiars: [{ id: 'ege', taban: 'h4' }],
  e60: [{ id: 'ege', taban: 'h5' }],
  leon: [{ id: 'ege', taban: 'h3' }],
  honda: [{ id: 'ege', taban: 'h3' }],
  civicr: [{ id: 'ege', taban: 'h5', veri: 'honda', prof: 'honda', cikis: 3.3 }],
  scirocco: [TWIN_CHARGED],
  passat: [{ id: 'ege', taban: 'h8b' }],
  impreza: [
    { id: 'ege1', taban: 'h4', yama: BOXER, par: { lope: 0.16, lopeC: 1 } },
    {
      id: 'ege2',
      taban: 'h4',
      yama: { ...BOXER, evenness: 0.84, half: [null, 0.05, 0.4] },
      par: { lope: 0.24, lopeC: 1.6, lopeK: 2, lopeR: 0.45 },
      popYama: { bN: [3, 5], ana: 0.8 },
    },
    { id: 'ege3', taban: 'h4', yama: { ...BOXER, ...BOXER_TIMBRE } },
  ],
  demon170: [
    { id: 'dh4k', taban: 'h4', kompDb: 0.83, cikis: 1, rolD: -1 },
    { id: 'dh5k', taban: 'h5', kompDb: 0.83, cikis: 1.1, rolD: -1 },
  ],
};
