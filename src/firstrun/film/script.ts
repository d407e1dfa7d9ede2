/** The film's script: a man gets into the new car, starts it, spins its wheels and is gone; the logo rises. */

import { initAudio } from '../../audio/init';
import { limiterPop } from '../../audio/sfx/limiter';
import { playStarter } from '../../audio/sfx/starter';
import { silenceEngine } from '../../audio/silence';
import { guard } from '../../core/guard';
import { clamp } from '../../core/math';
import { _L } from '../../i18n/text';
import { TEAL } from '../../render/hud/style';
import { navReset } from '../../shell/navigation';
import { shell } from '../../shell/state';
import { CARS } from '../../vehicle/cars';
import { CRANK_T } from '../../vehicle/constants';
import { showMsg } from '../../vehicle/message';
import { vehicle } from '../../vehicle/state';
import { freshReel, INTRO, PHASE } from './reel';
import { smokeTick } from './smoke';
import { filmedProfile, hearEngine, introDoorSfx } from './sounds';
import { introSplashStart, introSplashTick } from './splash';
import { filmedCar, G, INTRO_DOOR_CARS, introDoorMeta, requestFilmPictures } from './stage';

/**
 * Both the starter's sound and the length of the cranking shot are derived from this count, so
 * changing it here keeps the two in step.
 */
const STARTER_PULSES = 2;
/** Until when, in seconds, the warming driver holds which revs and throttle. */
const BLIPS = [
  { until: 0.6, rpm: 950, gas: 0 },
  { until: 0.95, rpm: 3900, gas: 0.75 },
  { until: 1.6, rpm: 980, gas: 0 },
  { until: 2, rpm: 4600, gas: 0.9 },
  { until: Infinity, rpm: 1000, gas: 0 },
];
/** The limiter cuts for `length` seconds in every `period`. */
const CUT = { period: 0.11, length: 0.05, gate: 0.15 };
/**
 * Counted in seconds from the start of the launch shot, because introTick sets INTRO.pt back to 0
 * with each new shot.
 */
const THIRD_GEAR_AT = 0.9;

const redline = (): number => filmedProfile().red[0];

/** Where the man stops: just inside the door's rear edge. */
function doorLine(): number {
  // The cab rectangle is in pixels of the car's picture, so G.cs turns it into design units. A car
  // without door pictures has no rectangle, and half its width serves instead.
  const cab = introDoorMeta()?.cab;
  return INTRO.carX + (cab ? (cab[0] + 0.15 * cab[2]) * G.cs : 0.5 * G.cw) - 4;
}

function walk(dt: number): void {
  // The cap lands px exactly on the door line, and that is the value the shot's own test waits
  // for.
  INTRO.px = Math.min(doorLine(), INTRO.px + 190 * dt);
  INTRO.pph += 8.5 * dt;
}

function blip(): void {
  // The first row whose end still lies ahead wins: at 0.7 s that is the second, 3900 rpm with 0.75
  // gas. The row ending at Infinity catches whatever comes after 2 s.
  const { rpm, gas } = BLIPS.find(({ until }) => INTRO.pt < until) ?? BLIPS[0];
  INTRO.rpmT = rpm;
  INTRO.gasT = gas;
  INTRO.shake = gas > 0.5 ? 0.6 : 0;
}

function burnout(dt: number): void {
  INTRO.rpmT = 0.995 * redline();
  INTRO.gasT = 1;
  INTRO.spin = Math.min(1, INTRO.spin + 4 * dt);
  INTRO.skid = Math.min(1, INTRO.skid + 3 * dt);
  INTRO.shake = 1.6 * INTRO.spin;
  INTRO.wheelA += (18 + 30 * INTRO.spin) * dt;
  INTRO.carX += 22 * INTRO.spin * dt;
  // The limiter stays out of it until the real revs, not the target, have climbed to 93% of the
  // redline.
  if (INTRO.S.rpm <= 0.93 * redline()) return;
  INTRO.limT -= dt;
  if (INTRO.limT <= 0) {
    INTRO.limT = CUT.period;
    guard(limiterPop);
  }
  // limT counts down from 0.11, so the gate stays at 0.15 until limT has fallen to 0.06 and is
  // open for the rest of the period.
  INTRO.lim = INTRO.limT > CUT.period - CUT.length ? CUT.gate : 1;
}

function launch(dt: number): void {
  INTRO.carV += 780 * dt;
  INTRO.carX += INTRO.carV * dt;
  // Distance over radius gives the angle in radians. The floor of 8 keeps the division finite
  // while G.cs is still 0.
  INTRO.wheelA += (INTRO.carV / Math.max(8, filmedCar().wr * G.cs)) * dt;
  INTRO.spin = Math.max(0, INTRO.spin - 1.6 * dt);
  INTRO.skid = Math.max(0, INTRO.skid - 2.2 * dt);
  if (INTRO.pt <= THIRD_GEAR_AT) INTRO.rpmT = Math.min(0.98 * redline(), 4300 + 4200 * INTRO.pt);
  else if (INTRO.shifted === 1) {
    // The shift happens in one frame: shifted goes from 1 to 2, the target drops to 4500, and
    // later frames take the last branch, which climbs again from there.
    INTRO.shifted = 2;
    INTRO.S.gear = '3';
    INTRO.rpmT = 4500;
  } else INTRO.rpmT = Math.min(0.95 * redline(), 4500 + 3000 * (INTRO.pt - THIRD_GEAR_AT) + INTRO.carV / (14 * G.cs));
}

/** A fast ease-out that overshoots a little. */
function rise(): void {
  const share = Math.min(1, INTRO.pt / 1.25);
  // The sine term is zero at both ends, so the logo starts at 0 and settles at 1. At a share of
  // 0.8 the sum is about 0.992 + 0.015, a little above 1.
  INTRO.logoE = 1 - (1 - share) ** 3 + 0.07 * Math.sin(Math.PI * share) ** 2 * (1 - 0.5 * share);
}

/**
 * In each frame step runs first, then over is asked, and leave runs once when it says yes.
 * INTRO.ph is the index into SHOTS, so the order of the shots must match PHASE.
 */
interface Shot {
  step?(dt: number): void;
  over(): boolean;
  leave?(): void;
}

const after = (seconds: number) => (): boolean => INTRO.pt > seconds;

/** One for each phase. */
const SHOTS: Shot[] = [
  { step: walk, over: () => INTRO.px >= doorLine(), leave: () => introDoorSfx(true) },
  { step: () => (INTRO.door = Math.min(1, INTRO.pt / 0.6)), over: after(0.75) },
  { over: after(1.35), leave: () => introDoorSfx(false) },
  {
    step: () => (INTRO.door = Math.max(0, 1 - INTRO.pt / 0.3)),
    over: after(0.7),
    leave() {
      guard(playStarter, STARTER_PULSES);
      // sampleUntil is a moment on the reel's own clock, INTRO.S.time, since pt starts again from
      // 0 with the next shot.
      Object.assign(INTRO.S, { cranking: 1, sampleUntil: INTRO.S.time + STARTER_PULSES * CRANK_T });
    },
  },
  {
    over: after(STARTER_PULSES * CRANK_T + 0.05),
    leave() {
      // From here on introTick lets the revs follow the throttle; at 3800 rpm a second they need
      // about 0.15 s to fall from 1500 to 950.
      Object.assign(INTRO.S, { cranking: 0, running: true, rpm: 1500 });
      INTRO.rpmT = BLIPS[0].rpm;
    },
  },
  { step: blip, over: after(2.7), leave: () => Object.assign(INTRO.S, { gear: '1', clutch: 0.15 }) },
  {
    step: burnout,
    over: after(1.7),
    leave() {
      Object.assign(INTRO.S, { gear: '2', clutch: 0 });
      // lim must go back to 1, as the burnout may end in the middle of a cut. shifted at 1 arms
      // the change into third.
      Object.assign(INTRO, { carV: 70, lim: 1, rpmT: 4300, shifted: 1, shake: 0 });
    },
  },
  {
    step: launch,
    over: () => INTRO.carX > shell.DW + G.cw + 40,
    leave() {
      introSplashStart();
      // From the next phase on introTick no longer calls hearEngine, so the last levels it set
      // would go on sounding without this.
      silenceEngine();
    },
  },
  { step: rise, over: after(1.7) },
  {
    // The sine is 0 at the start, so the bobbing picks up at 1, where the rise came to rest, and
    // dies away.
    step: () => (INTRO.logoE = 1 + 0.012 * Math.sin(4.2 * INTRO.pt) * Math.exp(-1.2 * INTRO.pt)),
    over: after(3),
    leave: () => introEnd(),
  },
];

function followThrottle(dt: number): void {
  const engine = INTRO.S;
  const climb = INTRO.gasT > 0.5 ? 7500 : 3750;
  // Revs fall at 3800 a second and climb at up to 7500. The first blip lasts 0.35 s, room for 2625
  // rpm, so from 950 the engine gets to about 3575 and not to the 3900 asked for.
  engine.rpm += clamp(INTRO.rpmT - engine.rpm, -3800 * dt, climb * dt);
  engine.gas += (INTRO.gasT - engine.gas) * Math.min(1, 14 * dt);
  engine.spinVis = INTRO.spin;
}

export function introTick(dt: number): void {
  const shot = SHOTS[INTRO.ph];
  INTRO.pt += dt;
  INTRO.S.time += dt;
  shot.step?.(dt);
  if (shot.over()) {
    shot.leave?.();
    // The last shot ends the film in its leave; returning here keeps INTRO.ph from running past
    // the end of SHOTS.
    if (!INTRO.on) return;
    INTRO.ph++;
    INTRO.pt = 0;
  }
  smokeTick(dt);
  if (INTRO.ph >= PHASE.rise) introSplashTick(dt);
  else if (INTRO.ph >= PHASE.crank) {
    if (INTRO.S.running) followThrottle(dt);
    guard(hearEngine);
  }
}

/** Starts the film. A car without door pictures is stood in for by one that has them. */
export function introStart(car = vehicle.CAR): void {
  const standIn = INTRO_DOOR_CARS[Math.floor(Math.random() * INTRO_DOOR_CARS.length)];
  guard(initAudio);
  // The fresh reel is copied into the shared INTRO object, which the other film modules hold, and
  // the later values override its own.
  Object.assign(INTRO, freshReel(), {
    on: true,
    car: INTRO_DOOR_CARS.includes(car) ? car : standIn,
    carX: 0.3 * shell.DW,
  });
  requestFilmPictures(INTRO.car);
  navReset('intro');
}

/** Ends the film, silences it and goes to the menu. */
export function introEnd(): void {
  // A second call does nothing, so the menu is not reset and the message not shown twice.
  if (!INTRO.on) return;
  INTRO.on = false;
  silenceEngine();
  navReset('menu');
  showMsg(`🎉 ${CARS[INTRO.car]?.label ?? _L('Araç')}${_L(' garajında — iyi yolculuklar!')}`, TEAL, 4);
}
