/** The driver as a police officer: he draws level with the thief, nudges him, and throws the strip when he may. */

import { middleOf } from '../../src/core/geometry';
import { clamp } from '../../src/core/math';
import { LNS } from '../../src/drive/lanes';
import { modesTap } from '../../src/drive/mode';
import { trfPos } from '../../src/drive/traffic';
import { inTheWay, msnKafaFaz } from '../../src/missions/chase/helpers';
import { msnSpkRect } from '../../src/missions/chase/hud/layout';
import { MSN } from '../../src/missions/chase/state';
import type { ChaseCar } from '../../src/missions/chase/types';
import { S } from '../../src/vehicle/state';
import { cab } from './controls';
import { brakingLimit, carryOut, engineRuns } from './feet';
import { forTraffic } from './pace';

/** From his tail to the thief's, m: to nudge, and merely to follow. */
const ALONGSIDE = 3;
const FOLLOWING = 28;
/** A lane that stays free for this long is as good as any, s. */
const SAFE_T = 2.5;
const FINGER = 903;

/** Seconds until he would run into a civilian in a lane. */
function clearFor(lane: number): number {
  let seconds = SAFE_T;
  for (const car of LNS.trf) {
    const ahead = trfPos(car) - S.dist;
    if (!inTheWay(car) || Math.abs(car.lane - lane) > 0.6 || ahead < -6) continue;
    seconds = Math.min(seconds, Math.max(0, ahead - 7) / Math.max(1, S.speed - car.v));
  }
  return seconds;
}

/** Safety first; then the slipstream from afar, and the next lane from near by. */
function worthOf(lane: number, thief: ChaseCar, lead: number): number {
  const apart = Math.abs(lane - (thief.tgt ?? Math.round(thief.lane)));
  const fits = lead > 18 ? apart === 0 : apart === 1;
  return 2 * clearFor(lane) + (fits ? 1 : 0) - 0.3 * Math.abs(lane - S.lane);
}

function pickLane(thief: ChaseCar, lead: number): void {
  let best = S.lane;
  for (let lane = 0; lane < LNS.lanes; lane++) {
    if (worthOf(lane, thief, lead) > worthOf(best, thief, lead)) best = lane;
  }
  const way = Math.sign(best - S.lane);
  const intoThief = Math.abs(thief.lane - S.lane - way) < 0.6 && Math.abs(lead) < 9;
  if (way && !intoThief && clearFor(S.lane + way) > 0.6) cab.controls.changeLane(way);
}

function attack(thief: ChaseCar, lead: number): void {
  const side = Math.round(thief.lane) - S.lane;
  if (MSN.spkAuth) modesTap(middleOf(msnSpkRect()), FINGER);
  else if (Math.abs(side) === 1 && Math.abs(lead) < 7 && MSN.nudgeCd <= 0) cab.controls.changeLane(side);
}

/** Works the controls for the coming step of a chase. One who `onlyFollows` never touches the thief. */
export function pursueStep(onlyFollows = false): void {
  const { tr: thief } = MSN;
  if (!thief || !(msnKafaFaz() || MSN.ph === 'radio') || !engineRuns()) return;
  const lead = trfPos(thief) - S.dist;
  if (S.laneCd <= 0 && !onlyFollows) attack(thief, lead);
  if (S.laneCd <= 0) pickLane(thief, lead);
  const closing = clamp(0.8 * (lead - (onlyFollows ? FOLLOWING : ALONGSIDE)), -4, 18);
  const accel = Math.min(2.5 * (thief.v + closing - S.speed), forTraffic(0.6 * brakingLimit()));
  carryOut({ dir: 1, accel, shiftAt: 0.95 });
}
