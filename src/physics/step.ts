import { modeHas } from '../drive/mode';
import { MPR } from '../drive/netRace';
import { NOS_REV } from '../vehicle/constants';
import { gearNumber } from '../vehicle/gears';
import { kmh } from '../vehicle/motion';
import { RTOP } from '../vehicle/revs';
import { ownSetup } from '../vehicle/setup';
import { S } from '../vehicle/state';

/** Whoever stands in the way may let the player set off now and then, only to stop him again, s. */
const HELD_UP_FOR = 6;

/** What one physics step works out on its way, for its later stages to read. Nothing here outlasts the step. */
export const step = {
  setup: ownSetup(),
  /** Nitro acts; and it acts or did so a moment ago, which suspends heat damage. */
  nosB: false,
  nosGrace: false,
  /** Clutch engagement, 1 − pedal. */
  eng: 0,
  /** Gear × final drive: negative in reverse, 0 in neutral. */
  ratio: 0,
  inGear: false,
  /** The engine turns free. */
  offLoad: false,
  /** The clutch is locked: the engine turns with the wheels. */
  locked: false,
  /** Nm: what the engine gives, what it loses, and what passes the clutch. */
  engT: 0,
  engFric: 0,
  transmitted: 0,
  /** The rpm that the road speed gives through the gear, and the engine's lead over it. */
  wheelEq: 0,
  slip: 0,
  /** N: the traction limit, and the drivetrain's force on the road. */
  trac: 0,
  driveF: 0,
};

/** Where the limiter cuts in this step. */
export function revLimit(): number {
  return RTOP(step.setup) + (step.nosB ? NOS_REV : 0);
}

/** Flat out in the top gears: the wind then cools enough to hold the limiter for good. */
export function topRun(): boolean {
  return gearNumber(S.gear) >= 5 && kmh() > 250;
}

/** A rival who stands in the way may cost a player with his foot down the race, but not the engine. */
const heldUp = (): boolean => S.time - MPR.heldT < HELD_UP_FOR;

/** Nothing that is done to this engine makes it boil. */
export function neverBoils(): boolean {
  return topRun() || heldUp() || modeHas('sparesEngine');
}

export function misfiring(): boolean {
  return S.pistonBroken || S.fMis;
}

export function tankEmpty(): boolean {
  return S.fuel !== null && S.fuel <= 0;
}

export function stopEngine(): void {
  S.running = false;
  S.rpm = 0;
}

/** A timer or a fading value after `amount` has run off it. */
export function runDown(value: number, amount: number): number {
  return Math.max(0, value - amount);
}

/** A value that has closed a share of its distance to a target, never more than all of it. */
export function approach(value: number, target: number, share: number): number {
  return value + (target - value) * Math.min(1, share);
}
