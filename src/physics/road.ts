/** The road under the car: its grade, its grip, and snow chains. */

import { activeLevel } from '../drive/level';
import { roadGrade } from '../drive/maps/zones';
import type { Level } from '../drive/types/level';
import { weather } from '../drive/weather/state';
import { _L } from '../i18n/text';
import { spdK, spdN, spdU } from '../i18n/units';
import { CLIMB_NOCHAIN, GRAVITY, MSG } from '../vehicle/constants';
import { showMsg } from '../vehicle/message';
import { kmh, shakeAtLeast } from '../vehicle/motion';
import { S } from '../vehicle/state';
import { step } from './step';

const RAIN_GRIP = 0.72;
const ICE_GRIP = 0.32;
/**
 * Added to the grip of the surface, not multiplied with it.
 */
const CHAIN_GRIP = 0.3;
/** Chains rattle above this speed, km/h. */
const CHAIN_RATTLE = 55;

function weatherGrip(): number {
  return weather.RAINY ? RAIN_GRIP : 1;
}

/**
 * Ice under the car comes first, then the level's own grip, then the weather, so rain changes
 * nothing on a level that sets its grip. Where patches overlap, the first in the list counts.
 */
function surfaceGrip(level: Level): number {
  if (level.ice) {
    for (const { a, b } of level.ice) if (a <= S.dist && S.dist <= b) return level.iceGrip ?? ICE_GRIP;
  }
  return level.grip ?? weatherGrip();
}

function driveOnChains({ chainMax }: Level): void {
  if (kmh() > CHAIN_RATTLE) shakeAtLeast(0.35);
  // The rattling above goes on in each step; only the messages wait for the timer.
  if (S.chainWarnT > 0) return;
  // A limit of 60 km/h warns from above 51.
  if (chainMax && kmh() > 0.85 * spdK(chainMax)) {
    const warning = _L('Yavaşla! Zincirle sınırı aşarsan bölümü kaybedersin. Sınır:');
    showMsg(`${warning} ${spdN(chainMax)} ${spdU()}`, MSG.warn, 2.2);
    S.chainWarnT = 3;
  } else if (!chainMax && kmh() > CHAIN_RATTLE) {
    showMsg(_L('Sınır/ceza yok. 55 km/s üstü sarsar; devam et ya da durup zinciri çıkar.'), MSG.info, 2.6);
    S.chainWarnT = 8;
  }
}

export function roadStep(dt: number): void {
  const level = activeLevel();
  if (!level) {
    S.grip = weatherGrip();
    return;
  }
  // Without a profile or a grade in the level, `S.grade` keeps the value it had.
  if (level.profile || level.grade) S.grade = roadGrade(S.dist);
  S.grip = surfaceGrip(level);
  if (S.chain) {
    // On a dry road chains gain nothing, as 1 + 0.3 is cut to 1.
    S.grip = Math.min(1, S.grip + CHAIN_GRIP);
    driveOnChains(level);
  }
  S.chainWarnT -= dt;
}

/** On a snow level's steep ramps, bare tyres hold just less than the slope pulls. */
export function limitClimbWithoutChains(): void {
  if (S.chain || S.grade <= CLIMB_NOCHAIN || S.gear === 'R' || !activeLevel()?.chainOk) return;
  // Only ever lowers the limit, so `step.trac` must have been worked out before. At 92 % of the
  // slope's pull the car cannot hold the ramp, however much throttle it gets.
  step.trac = Math.min(step.trac, step.setup.car.mass * GRAVITY * S.grade * 0.92);
  if (S.gas > 0.35 && Math.abs(S.speed) < 3 && S.chainWarnT <= 0) {
    S.chainWarnT = 4;
    showMsg(_L('⛓ Bu rampa zincirsiz çıkılmaz — DUR ve ZİNCİR TAK!'), MSG.warn, 2.6);
  }
}
