/** The wreck slides off the road, or along the barrier, until it stands. */

import { report } from '../../../core/guard';
import { clamp01, lerp } from '../../../core/math';
import { between, chance, randomOf, spread } from '../../../core/random';
import { msnCineStart } from '../arrest/scene';
import { msnTaklaTick } from '../crash/thief';
import { msnFxTick, msnSparks, puffSmoke } from '../effects';
import { msnTaklaSurer, setSpeed, topLane } from '../helpers';
import { msnScrape } from '../sound/cues';
import { MSN } from '../state';
import { MSN_CFG as C } from '../tuning';
import type { ChaseCar } from '../types';
import { AT_REST, brakingShare, msnCrashA } from '../wreckLaw';
import { msnWheelX } from './impact';
import { openMarkedZone } from './markedZone';

/** Seconds: the slide to the barrier, and between two scrapes of the rims and two puffs. */
const BARRIER_SLIDE = 0.8;
const SCRAPE_EVERY = 0.16;
const PUFF_EVERY = 0.09;
/**
 * Strength lost per second, so a PIT's 1.3 fades in about 0.93 s.
 */
const SHAKE_FADE = 1.4;

/**
 * The sway keeps at least 15% of its swing after the slide's time is up, and dies only with the
 * speed, below 0.3, so that a standing wreck does not rock.
 */
function onRims(wreck: ChaseCar, left: number, dt: number): void {
  MSN.rot = MSN.spkRot * Math.sin(7 * MSN.ct) * Math.max(0.15, left) * Math.min(1, wreck.v / 0.3);
  if (wreck.v <= 0.5) return;
  // Scaling by dt makes this about 34 bursts a second at any usual frame rate; each comes from one
  // wheel picked at random.
  if (chance(34 * dt)) msnSparks(2, randomOf(msnWheelX(wreck)) + spread(4), -2);
  MSN.scrT -= dt;
  if (MSN.scrT > 0) return;
  MSN.scrT = SCRAPE_EVERY;
  msnScrape();
}

/**
 * Unlike the sway on rims this has no floor: the swing and the sparks both end when `left` reaches
 * 0.
 */
function spinning(left: number, dt: number): void {
  MSN.rot = MSN.spkRot * Math.sin(9 * MSN.ct) * left;
  if (left > 0 && chance(14 * dt)) msnSparks(3, between(-30, 10), -4);
}

/** Tyre smoke on the road, and dust on the shoulder for most of the way. */
function smoke(wreck: ChaseCar, dt: number): void {
  const shoulder = wreck.lane < -0.25 || wreck.lane > topLane() + 0.25;
  // On the shoulder the dust lasts for 85% of the estimated braking time, taken as at least 2.5 s:
  // 50 m/s at 10 m/s² gives 4.25 s.
  if (MSN.ct >= (shoulder ? 0.85 * Math.max(2.5, MSN.v0 / msnCrashA()) : 1.6)) return;
  MSN.smT += dt;
  if (MSN.smT < PUFF_EVERY) return;
  // The remainder carries over, but no more than one interval of it, so a long frame cannot leave
  // a backlog of puffs.
  MSN.smT = Math.min(PUFF_EVERY, MSN.smT - PUFF_EVERY);
  puffSmoke(shoulder);
}

/**
 * An error in the roll is reported and the roll dropped, so the slide itself still runs to its
 * end.
 */
function rollOver(dt: number): void {
  try {
    msnTaklaTick(dt);
  } catch (error) {
    report(error);
    MSN.tk = null;
  }
}

function comeToRest(wreck: ChaseCar): void {
  setSpeed(wreck, 0);
  MSN.shk = 0;
  MSN.noCol = false;
  MSN.rot = 0;
  if (C.cineOn) msnCineStart();
  else openMarkedZone();
}

/**
 * `left` falls from 1 to 0 and pulls the lane from lane0 to laneEnd, fast at first: at half time
 * 0.5 ** 2.5 is 0.18, so 82% of the way is done.
 */
export function msnCrashTick(wreck: ChaseCar, dt: number): void {
  MSN.ct += dt;
  const { ct, mode } = MSN;
  const left = 1 - clamp01(ct / (MSN.ph === 'crash' ? MSN.spkSlideT : BARRIER_SLIDE));
  setSpeed(wreck, Math.max(0, wreck.v - msnCrashA() * brakingShare(ct, wreck.v) * dt));
  wreck.lane = lerp(MSN.laneEnd, MSN.lane0, left ** 2.5);

  if (mode === 'spike') onRims(wreck, left, dt);
  else if (mode === 'pit') spinning(left, dt);
  else if (wreck.v > 1 && chance(30 * dt)) msnSparks(2, between(-20, 40), 6);
  if (MSN.ph === 'crash') smoke(wreck, dt);

  rollOver(dt);
  msnFxTick(dt);
  MSN.shk = Math.max(0, MSN.shk - SHAKE_FADE * dt);
  // The time limit ends a slide that has not come to rest, but neither condition does so while
  // msnTaklaSurer() holds.
  if ((wreck.v <= AT_REST || ct > C.crashMaxT) && !msnTaklaSurer()) comeToRest(wreck);
}
