import type { UPGRADE_PRICES } from '../rules/partPrices.data';
import type { Tuning } from './fitted';

export type ForwardGear = '1' | '2' | '3' | '4' | '5' | '6' | '7';
export type Gear = 'R' | 'N' | ForwardGear;

/** A VIP passenger and how the ride has treated them so far. */
export interface Passenger {
  /** Comfort, 0..100. */
  hp: number;
  /** Acceleration that is still comfortable, m/s². */
  limit: number;
  /** Comfort that the level requires. */
  min: number;
  /** Factor on the wheelspin penalty. */
  spinX: number;
  /** Seconds until the complaint may repeat. */
  warnT: number;
}

/**
 * A class, because V8 stores the numbers of a literal with over 128 fields boxed: every write in every step would
 * then allocate.
 */
class CarState {
  // Engine
  running = false;
  /** Seconds left of the starter run. */
  cranking = 0;
  rpm = 0;
  /** Seconds left of the limiter's fuel cut. */
  limCut = 0;
  /** Seconds spent within 400 rpm of the limiter. */
  limHold = 0;
  /** Seconds spent above 88 % of the limiter. */
  hiHold = 0;
  revWarned = false;
  /** Seconds to the next rev-buzz pulse. */
  vibT = 0;
  /** Game time until which a recorded starter plays and the synthesised engine keeps quiet. */
  sampleUntil = 0;
  /** The engine has stalled since its last start. */
  launchStalled = false;
  /** The driver switched the engine off with the key. */
  keyOff = false;
  /** Seconds left of the key button's pulse; `ignBad` likewise after a refused start. */
  ignPulse = 0;
  ignBad = 0;
  /** Push start: seconds for which the wheels have turned the engine, and the engagement last seen. */
  bumpT = 0;
  bumpEng = 0;
  /** Lugging (bayılma): strength 0..1, the gear last seen, and the gear exempt after a downshift. */
  bayK = 0;
  bayG = 0;
  bayMuaf = 0;
  /** Throttle peak of the last moments. */
  gasHi = 0;
  /** Backfires: armed by throttle, misfires queued in a salvo, lift-off bangs queued and their timer. */
  bfArm = 0;
  bfN = 0;
  bfE = 0;
  bfET = 0;
  /** Launch assist: strength, seconds blocked by a dumped clutch, and the clutch's recent high. */
  asK = 0;
  asDump = 0;
  asHi = 0.85;

  // Turbo and nitro
  /** Bar. */
  boost = 0;
  /** The blow-off of this lift has been played. */
  blowFlag = false;
  /** 1 while this drive's shot is unused. */
  nos = 1;
  nosOn = 0;
  /** Seconds left of the burn. */
  nosT = 0;
  /** Seconds until a fired shot acts. */
  nosDelay = 0;
  /** Seconds left of the heat grace after a shot. */
  nosCool = 0;
  /** Nitro charge gathered in a rival's slipstream. */
  nosDraft = 0;

  // Pedals (0 released, 1 pressed: a pressed clutch is disengaged) and gear
  clutch = 0;
  gas = 0;
  brake = 0;
  gear: Gear = 'N';
  /** Index of the lever's slot in `carGearOrder()`. */
  leverPos = 5;
  /** Shift bonus: seconds left and power multiplier. */
  psT = 0;
  psMul = 1;
  /** What was held when the clutch went down: seconds left, rpm and gear number. */
  psLockT = 0;
  psLockR = 0;
  psLockG = 0;
  psClPrev = 0;

  // Motion
  /** m/s, positive forward. */
  speed = 0;
  /** Metres driven. */
  dist = 0;
  /** Distance up to which the drive has been paid. */
  payDist = 0;
  /** m/s². */
  acc = 0;
  /** Wheels locked by the brakes. */
  lockup = false;
  /** Wheelspin in this step, 0..1. */
  spin = 0;
  /** Wheelspin memory, 0..1: lowers traction while the spinning lasts. */
  spinHeat = 0;
  /** Driven wheels locked by engine braking in this step, 0..1. */
  dragLock = 0;
  /** Pulling into a station bay, 0..1. */
  dockVis = 0;

  // Road
  /** Clock of the tow sequence in seconds; 0 without one. */
  tow = 0;
  /** Rise per metre, positive uphill. */
  grade = 0;
  grip = 1;
  /** Snow chains are fitted. */
  chain = false;
  chainWarnT = 0;

  // Heat, °C
  waterT = 20;
  oilT = 20;
  brakeT = 20;
  tyreT = 22;
  /** Seconds until the overheating message may repeat. */
  ohMsgT = 0;
  /** Brake warning stage already shown, 0..2. */
  brkWarn = 0;
  tyreWarn = 0;
  /** Seconds above the over-rev heat threshold. */
  hi7T = 0;
  hi7Warned = false;

  // Damage: belongs to the car and outlasts the drive
  /** 0..1; a piston breaks at 0.5, the block cracks at 1. */
  dmg = 0;
  pistonBroken = false;
  blockCracked = false;
  /** The cylinder that the cutaway draws broken, 0..3. */
  brokenCyl = 1;
  /** Seconds to the next misfire, and seconds left of the current one. */
  misT = 0;
  misCut = 0;
  dmgWarned = false;
  /** Damage last written to storage. */
  dmgSavedAt = 0;

  // Fuel
  /** Litres; null when this drive doesn't count fuel. */
  fuel: number | null = null;
  /** Litres loaded at the start. */
  fuelCap = 0;
  /** The drive uses the flat consumption formula of the fixed-amount levels. */
  fuelLegacy = false;
  /** Metres that the load has to cover; 0 without a goal. */
  fuelGoal = 0;
  /** Smoothed litres per metre. */
  fuelLpm = 0;
  /** Litres per second in this step. */
  fuelRate = 0;
  fuelWarn = 0;
  fuelLow = 0;
  fuelChimeT = 0;

  // Faults that a level imposes
  /** Clutch and brake health, 1 when sound. */
  fClutch = 1;
  fBrake = 1;
  /** Misfiring engine, dead turbo, faulty cooling. */
  fMis = false;
  fTurbo = false;
  fHeat = false;
  /** Seconds left of a faulty clutch's slip. */
  slipHackT = 0;

  // Passenger comfort
  cargo: Passenger | null = null;
  /** Acceleration averaged over a quarter of a second. */
  accAvg = 0;
  /** Averaged acceleration that the car could deliver, and the car it was measured on. */
  kapA = 0;
  kapC = '';

  // What picture and sound read. Angles in radians; a trailing V is the rate
  pitch = 0;
  pitchV = 0;
  jolt = 0;
  joltV = 0;
  accPrev = 0;
  accVis = 0;
  /** Camera shift of the car in design units. */
  wOff = 0;
  /** Crankshaft and clutch disc as drawn, at a fifth of their real rate. */
  crank = 0;
  discAng = 0;
  /** Free and driven wheels as drawn; wheelspin adds `spinAng` to the driven ones. */
  wheelAng = 0;
  wheelAngD = 0;
  spinAng = 0;
  spinVis = 0;
  dragVis = 0;
  shake = 0;
  shudder = 0;
  stallFlash = 0;
  grindFlash = 0;
  /** Seconds to the next wheelspin pulse. */
  vibSp = 0;
  /** A skin's front lift: angle, rate, lifting (0/1), rise, held angle and fall-off. */
  fxL = 0;
  fxLV = 0;
  fxLA = 0;
  fxLR = 0;
  fxLH = 0;
  fxLD = 0;
  /** Clutch-dump kick: armed, and the pedal of the previous step. */
  clArm = false;
  clPrev = 0;
  /** Torque rock: amount, rate, and the rpm of the previous step (null before the first). */
  trq = 0;
  trqV = 0;
  trqRp: number | null = null;

  // Lanes
  /** Target lane, and the lane as drawn, which eases towards it. */
  lane = 0;
  laneVis = 0;
  /** Seconds until the next lane change. */
  laneCd = 0;
  /** Queued taps, signed, and the game time at which they lapse. */
  laneQ = 0;
  laneQT = 0;
  /** A blocked request that waits (±1), and the game time at which it lapses. */
  laneP = 0;
  lanePT = 0;
  /** Game time until which the button of direction `laneBlkD` is red. */
  laneBlkT = 0;
  laneBlkD = 0;
  /** Seconds left of the blinking after a hit; no new contact counts meanwhile. */
  flashT = 0;

  // Slipstream
  /** Strength for the drag and for the effect, 0..1. */
  draftK = 0;
  draftFx = 0;
  /** Metres to the car ahead, who drives it, and where it was drawn in device pixels. */
  draftGap = 0;
  draftUid: string | null = null;
  draftLeadDev: number | null = null;

  // Message line
  msg = '';
  msgCol = '#ffd166';
  msgT = 0;

  muted = false;
  /** Game time in seconds; runs on every screen and is never reset. */
  time = 0;
}

/** The player's car during a drive. Made once and only ever changed in place. */
export const S = new CarState();

/** Puts the car at rest for a new drive. Only the clock, the mute switch and the car's own damage outlast a drive. */
export function restCar(): void {
  const { time, muted, dmg, pistonBroken, blockCracked, brokenCyl, dmgWarned, dmgSavedAt } = S;
  const lasting = { time, muted, dmg, pistonBroken, blockCracked, brokenCyl, dmgWarned, dmgSavedAt };
  Object.assign(S, new CarState(), lasting);
}

/** Levels fitted to the active car. `paint` is an index into `PAINTS`; `gearbox` is 0 or 1. */
export const UPG = {
  motor: 0,
  turbo: 0,
  clutch: 0,
  tires: 0,
  exhaust: 0,
  wing: 0,
  paint: 0,
  brakes: 0,
  radiator: 0,
  inter: 0,
  gearbox: 0,
} satisfies Record<keyof typeof UPGRADE_PRICES | 'paint', number>;
export type Upgrades = typeof UPG;
export type UpgradeKey = keyof Upgrades;

/** What the estimator tells of a car. */
export interface CarStats {
  hp: number;
  /** Nm. */
  tq: number;
  mass: number;
  /** Seconds to 100 km/h; null when the car never gets there. */
  t100: number | null;
  /** km/h. */
  vmax: number;
  /** Metres from 100 km/h to a stop. */
  brake: number;
}

/** The cache of `carStats()`. Clear `key` after changing something that the key doesn't name. */
export const STATC = { key: null as string | null, val: null as CarStats | null };

/** The player's own car, and the tuning of the one that is lent in its place: none if only its damage is set aside. */
interface Loan {
  own: string;
  tune: Tuning | null;
}

/** The finger on the gear lever, and the half of the gate it is in (−1 top, +1 bottom). */
interface LeverDrag {
  x: number;
  y: number;
  side: -1 | 1;
}

/** The shift assist's memory of the current drag. */
export const HAS = {
  /** The gear that the finger left for neutral. */
  from: null as Gear | null,
  /** The column abandoned through neutral, or −1: no direct capture leads back into it. */
  back: -1,
  /** A neutral was asked for at `pT` (monotonic ms) and is not engaged yet. */
  pend: false,
  pT: 0,
  /** A gear was reached by a quick pass through a pending neutral. */
  qb: false,
  /** The lever has landed in a new gear. */
  lnd: false,
};

export const vehicle = {
  /** Id of the active car. */
  CAR: 'hatch',
  /** A mission's loan. */
  LOAN: null as Loan | null,
  /** H-gate lever or sequential paddles. */
  SHIFT_MODE: 'h' as 'h' | 'seq',
  /** Order of the control row (vites, fren): true puts the brake before the lever. */
  SWAP_VF: true,
  /** The H gate's shift assist. */
  H_ASSIST: true,
  LEVER_DRAG: null as LeverDrag | null,
  /** The lever has passed neutral since it last sat in a gear, so it may change column. */
  LEVER_ARMED: false,
};
