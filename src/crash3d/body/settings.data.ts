/** The settings of the crash simulator, in SI units and radians. Pairs are ranges that a seed draws from. */
export const CFG = {
  /** The box, the height of its centre of mass, and how far its lower corners lie above the tyres' bottoms. */
  L: 4.6,
  H: 1.46,
  W: 2,
  comY: 0.55,
  altPay: 0.18,
  /** The tyres' offsets from the centre of mass: along the car and across it. */
  aksX: 1.35,
  izZ: 0.82,
  m: 2075,
  g: 9.81,

  /** The restitution of a tyre and of the body, and the approach speed that it needs. */
  eLastik: 0.1,
  eGovde: 0.04,
  eMinV: 1,
  /** The share of a penetration that a substep turns into speed, its cap, and the penetration that is tolerated. */
  baum: 0.15,
  baumMax: 0.8,
  slop: 0.008,
  /** Passes over the contacts. Friction acts in each, and the other values are tuned to that. */
  tur: 3,
  /** Friction along a rolling and a locked tyre; the wait before the wheels lock, and how long that takes. */
  muRoll: 0.02,
  muKilit: 0.72,
  kilitT0: 0.8,
  kilitT1: 0.4,
  /** Friction across a gripping and a sliding tyre, of the body, and of the bumpers of an upright car. */
  muYanS: 1,
  muYanK: 0.8,
  muGovde: 0.55,
  muTampon: 0.3,
  /** What a hard landing leaves of the spin and of the speed, and the approach speed that is hard. */
  ezK: 0.75,
  ezV: 0.85,
  ezEsik: 2,
  /** Damping of the spin in the air, on the ground, and more of it under the 2D lock. */
  wSonHava: 0.04,
  wSonTemas: 0.7,
  kilit2DSon: 0.9,
  /** The kerb's restitution, and its roll kick for each m/s. */
  bordurE: 0.2,
  bordurK: 0.5,

  /** The sideways speed that trips a car; roll and lift for each m/s beyond it, and their caps. */
  tripV: 7,
  tripK: 0.6,
  tripMax: 8,
  liftK: 0.25,
  liftMax: 3,
  /** The shares of a hit's energy that tripping may use, and that the car may get in all. */
  enerjiK: 0.6,
  enerjiTop: 0.9,
  /** How much of the lengthwise closing speed helps a side hit to trip the car: at its middle, and at its ends. */
  kamaOrta: 0.3,
  kamaCeyrek: 0.15,
  /** The closing speed that flips a car over its nose; pitch and lift for each m/s beyond it, and their caps. */
  dikV: 45,
  dikK: 0.35,
  dikMax: 4.5,
  dikLift: 0.2,
  dikLiftMax: 2.5,
  /** A side hit: the lengthwise speed's share in the push, the factor at the rear quarter, and the cap on its drag. */
  kYan: 0.1,
  pitK: 1.8,
  muC: 0.35,
  /** The height of a hit. */
  tamponY: 0.45,
  /** Head-on: factor on the other's mass, extra brake, top speed afterwards, share of the yaw kept, grip. */
  kafaM: 2.2,
  kafaFren: 8,
  kafaVmax: 22,
  kafaYawK: 0.5,
  kafaLastik: 0.5,

  /** How far a seed spreads the hit's place and speed, the wedge, grip, lock, balance, tripping, impulse and yaw. */
  sapOx: 0.4,
  sapOz: 0.1,
  sapDv: 0.2,
  sapKama: [0.4, 1.25],
  sapMu: 0.22,
  sapKilit: [0.45, 1.3],
  sapComY: [-0.06, 0.07],
  sapTrip: 0.18,
  sapJ: 0.3,
  sapYaw: 3.6,
  /** A wheel snags: chance, roll, lift. */
  pTak: 0.4,
  takW: [0.5, 2.6],
  takVy: [0, 0.8],
  /** The driver steers against it: chance, when, the gains on heading and yaw rate, and the cap. */
  pGeri: 0.45,
  geriT0: [0.35, 0.9],
  geriKp: 16,
  geriKd: 5.5,
  geriMax: 9,
  /** The nose dives: chance, pitch, extra brake. */
  pDalis: 0.25,
  dalisW: [0.7, 1.6],
  dalisFren: [5, 9],

  /** The slip speed from which tyres smoke and squeal. */
  kaymaEsik: 3.5,
  /** The usual substep, and the most in a step. */
  altDt: 1 / 120,
  altMax: 4,
  /** At rest: under this speed and spin, on so many points, for so long. */
  durV: 0.25,
  durW: 0.3,
  durN: 3,
  durT: 0.5,
  /** A body settles onto a face this near, within this time; and after `tavanT` however it lies. */
  oturAci: 0.1396,
  oturT: 0.35,
  tavanT: 7,
  /** A lane's width. */
  seritM: 3.5,
  /** Upright while the up axis points up by more than this. */
  ustEsik: 0.7,
} as const;
