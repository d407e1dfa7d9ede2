/**
 * The own car's suspension, for the eye only: the physics never reads it. At each axle a wheel rides on its tyre and
 * the body on a spring and damper. Heights are car units above the ride height; masses are multiples of a wheel's.
 */

import { clamp, lerp, TAU } from '../../../core/math';
import { airkOwned } from '../../../garage/air/ownership';
import { ART_SCALE, PXM } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { car } from '../../../vehicle/cars';
import { myTier } from '../../../vehicle/rating';
import { S, vehicle } from '../../../vehicle/state';
import { JMP } from '../../fx/state';
import { TSUS } from '../../state';
import { forgetJoints, kickBetween, tsusOlay, tsusYol } from './roadProfile';

const TYRE_RATE = 3948;
const TYRE_DAMPING = 6.3;
const GRAVITY = 340;
const BODY_MASS = 7;
const TYRE_SAG = ((1 + BODY_MASS) * GRAVITY) / TYRE_RATE;
/** Extended further than this the spring lets go of the body; compressed further than that it meets its stop. */
const FREE_PLAY = 1;
const BUMP_STOP = 2;
const BUMP_STOP_RATE = 6;

const SUBSTEP = 0.004;
const MOST_SUBSTEPS = 80;
/** A longer frame (s) starts the model afresh. */
const LONGEST_FRAME = 0.25;
/** From this speed on the road acts in full, m/s. */
const FULL_SPEED = 14;
const MOST = { lift: 6, bounce: 4, pitch: 0.03 };
/** A kicked wheel rings at this frequency (Hz), with this time constant and for this long (s). */
const KICK = { hertz: 8, decay: 0.05, lasts: 0.3 };

/** The body pitches about the point this share of the way from the rear to the front hub. */
export const PITCH_PIVOT = 0.28;

/** The body's frequency (Hz), how much of the road gets through, and the damping ratio. */
const SETUPS = {
  usual: { fb: 1.4, am: 1, zt: 0.55 },
  classic: { fb: 1.1, am: 1, zt: 0.42 },
  stiff: { fb: 1.9, am: 0.8, zt: 0.7 },
};
const TOP_TIER = 5;
const SETUP_LASTS = 2;

/** The classic cars, whose suspension moves otherwise. */
// biome-ignore format: a list
export const TSUS_KLASIK: ReadonlySet<string> = new Set([
  'mini65', 'transam77', 'etype61', 'gnx87', 'db5', 'gt500_67', 'charger69', 'charger70',
  'camaro69', 'challenger70', 'cuda70', 'superbird70', 'chevelle70', 'golf', 'sahin',
]);

/** `position` is where it last was on the road; `kick` and `kickTime` are its last kick. */
const AXLE_AT_REST = { wheel: 0, body: 0, wheelSpeed: 0, bodySpeed: 0, position: Number.NaN, kick: 0, kickTime: -9 };
type Axle = typeof AXLE_AT_REST;

const front: Axle = { ...AXLE_AT_REST };
const rear: Axle = { ...AXLE_AT_REST };
/** The time that the substeps have reached, and the time (-1: none) and distance of the last frame. */
const clock = { time: 0, frameTime: -1, frameDist: 0, restart: false };
/** The setup of the car `car`, chosen at `since`. The wheelbase (m) is the drawn one, so that bumps match the picture. */
const setup = { car: '', since: -9, spring: 0, damper: 0, roughness: 1, wheelbase: 2.6 };

/** Asks the visual suspension to start afresh in its next tick (`tsusTick`). */
export function restartSuspension(): void {
  clock.restart = true;
}

/** Puts (sıfır: zero) everything at rest. */
function tsusSifir(time: number, distance: number): void {
  Object.assign(front, AXLE_AT_REST);
  Object.assign(rear, AXLE_AT_REST);
  TSUS.f = TSUS.r = TSUS.b = TSUS.p = 0;
  TSUS.ust = false;
  forgetJoints();
  clock.restart = false;
  clock.time = clock.frameTime = Number.isFinite(time) && time >= 0 ? time : -1;
  clock.frameDist = Number.isFinite(distance) ? distance : 0;
}

/** Chooses the active car's class (sınıf) of suspension. */
function tsusSinif(): void {
  if (setup.car === vehicle.CAR && S.time >= setup.since && S.time - setup.since < SETUP_LASTS) return;
  const { fb, am, zt } = TSUS_KLASIK.has(vehicle.CAR)
    ? SETUPS.classic
    : myTier() === TOP_TIER
      ? SETUPS.stiff
      : SETUPS.usual;
  const onAir = airkOwned();
  const { wheels, art } = car();
  setup.car = vehicle.CAR;
  setup.since = S.time;
  setup.spring = (TAU * fb * (onAir ? 0.9 : 1)) ** 2 * BODY_MASS;
  setup.damper = 2 * zt * Math.sqrt(setup.spring * BODY_MASS);
  setup.roughness = am * (onAir ? 0.85 : 1);
  setup.wheelbase = clamp(((wheels[1][0] - wheels[0][0]) * ART_SCALE * art) / PXM, 1.5, 6);
}

function springForce(extension: number): number {
  if (extension > FREE_PLAY) return 0;
  return BODY_MASS * GRAVITY + setup.spring * (BUMP_STOP_RATE * Math.max(0, -extension - BUMP_STOP) - extension);
}

/** Notes the kick of a joint or hump that the axle is crossing (geçiş). */
function tsusGecis(axle: Axle, position: number, strength: number): void {
  const kick = position > axle.position ? kickBetween(axle.position, position) * strength : 0;
  axle.position = position;
  if (kick <= 0) return;
  axle.kick = kick;
  axle.kickTime = clock.time;
}

function stepAxle(axle: Axle, position: number, speed: number, strength: number): void {
  tsusGecis(axle, position, strength);
  const squeeze = TYRE_SAG + strength * tsusYol(position, speed) - axle.wheel;
  // A tyre only pushes: in the air the wheel is free.
  const tyre = squeeze > 0 ? Math.max(0, TYRE_RATE * squeeze - TYRE_DAMPING * axle.wheelSpeed) : 0;
  const strut = springForce(axle.body - axle.wheel) + setup.damper * (axle.wheelSpeed - axle.bodySpeed);
  axle.wheelSpeed += (tyre - GRAVITY - strut) * SUBSTEP;
  axle.bodySpeed += (strut / BODY_MASS - GRAVITY) * SUBSTEP;
  axle.wheel += axle.wheelSpeed * SUBSTEP;
  axle.body += axle.bodySpeed * SUBSTEP;
}

/** The extra (ek) height of a kicked wheel: a short joint shows on the wheel, but passes little to the body. */
function tsusEk({ kick, kickTime }: Axle): number {
  const age = clock.time - kickTime;
  return age >= 0 && age < KICK.lasts ? kick * Math.exp(-age / KICK.decay) * Math.sin(TAU * KICK.hertz * age) : 0;
}

function show(): void {
  TSUS.f = clamp(front.wheel + tsusEk(front), 0, MOST.lift);
  TSUS.r = clamp(rear.wheel + tsusEk(rear), 0, MOST.lift);
  TSUS.b = -clamp(lerp(rear.body, front.body, PITCH_PIVOT), -MOST.bounce, MOST.bounce);
  TSUS.p = clamp((front.body - rear.body) / 88, -MOST.pitch, MOST.pitch);
  const sunk = Math.max(TSUS.f - front.body, TSUS.r - rear.body);
  TSUS.ust = sunk > 0.5 || (TSUS.ust && sunk >= 0.15);
}

/** Advances the suspension to this frame; a second call in one frame does nothing. */
export function tsusTick(): void {
  const { time, dist } = S;
  const span = time - clock.frameTime;
  const travelled = dist - clock.frameDist;
  // False too for a time or distance that is no number.
  const unbroken = span >= 0 && span <= LONGEST_FRAME && Math.abs(travelled) <= (Math.abs(S.speed) + 5) * span + 2;
  if (shell.SCREEN !== 'game' || clock.restart || clock.frameTime < 0 || !unbroken) {
    tsusSifir(time, dist);
    return;
  }
  if (span === 0) return;
  tsusSinif();
  tsusOlay(dist);

  const speed = Math.abs(travelled) / span;
  const strength = JMP.air ? 0 : Math.min(1, speed / FULL_SPEED) * setup.roughness * (shell.EQN === 0 ? 0.5 : 1);
  for (let step = 0; step < MOST_SUBSTEPS && clock.time + SUBSTEP <= time + 1e-9; step++) {
    clock.time += SUBSTEP;
    const position = clock.frameDist + (travelled * (clock.time - clock.frameTime)) / span;
    stepAxle(front, position + setup.wheelbase, speed, strength);
    stepAxle(rear, position, speed, strength);
  }
  clock.frameTime = time;
  clock.frameDist = dist;
  show();
}
