/** The driver as a robber: he catches up with the convoy, hooks the container, and swings it into the police. */

import { middleOf } from '../../src/core/geometry';
import { clamp } from '../../src/core/math';
import { LNS } from '../../src/drive/lanes';
import { modesRelease, modesTap } from '../../src/drive/mode';
import { onRoad, trfPos } from '../../src/drive/traffic';
import { msn3SavurOpp } from '../../src/missions/heist/container/swing';
import { msn3HookCond } from '../../src/missions/heist/hook/condition';
import { msn3BtnRect } from '../../src/missions/heist/hud/layout';
import { MSN3 } from '../../src/missions/heist/state';
import type { Convoy } from '../../src/missions/heist/types';
import { S } from '../../src/vehicle/state';
import { cab } from './controls';
import { brakingLimit, carryOut, engineRuns, standStill } from './feet';
import { forTraffic } from './pace';

const FINGER = 904;
/** Where he waits behind the trailer, and from how near he wants to be in its lane, m. */
const BEHIND = 10;
const IN_ITS_LANE_FROM = 150;
const LOOK_AHEAD = 90;
/** m/s² */
const EASY_BRAKING = 4;
/** The cursor is let go this near to the middle. */
const SURE_AIM = 0.05;

function isBlocked(lane: number): boolean {
  return LNS.trf.some((car) => {
    const ahead = trfPos(car) - S.dist;
    return !car.msn3 && Math.abs(car.lane - lane) < 0.7 && ahead > -8 && ahead < LOOK_AHEAD;
  });
}

/** Past the civilians, and at last into the convoy's lane. */
function chooseLane(K: Convoy, gap: number): void {
  const open = [S.lane, S.lane + 1, S.lane - 1].filter((lane) => onRoad(lane) && !isBlocked(lane));
  const target = gap < IN_ITS_LANE_FROM && !isBlocked(K.lane) ? K.lane : (open[0] ?? S.lane);
  if (target !== S.lane && S.laneCd <= 0) cab.controls.changeLane(Math.sign(target - S.lane));
}

function catchUp(K: Convoy): void {
  const { gap } = msn3HookCond();
  chooseLane(K, gap);
  const left = gap - BEHIND;
  const faster = left > 0 ? Math.min(0.4 * left, Math.sqrt(2 * EASY_BRAKING * left)) : Math.max(-5, 0.4 * left);
  carryOut({
    dir: 1,
    accel: Math.min(2.5 * (K.v + faster - S.speed), forTraffic(0.6 * brakingLimit())),
    shiftAt: 0.95,
  });
}

function useHook(): void {
  if (!MSN3.hook) modesTap(middleOf(msn3BtnRect()), FINGER);
  else if (Math.abs(MSN3.hook.x - 0.5) < SURE_AIM) modesRelease({ pointerId: FINGER } as PointerEvent);
}

/** Flat out, and into the lane of whoever comes up beside the container. */
function dragAway(onlyDrives: boolean): void {
  const chance = onlyDrives || S.laneCd > 0 ? null : msn3SavurOpp();
  if (chance) cab.controls.changeLane(clamp(chance.dir, -S.lane, LNS.lanes - 1 - S.lane));
  carryOut({ dir: 1, accel: 50, shiftAt: 0.95 });
}

/** Works the controls for the coming step of a heist. One who `onlyDrives` never swings the container. */
export function robStep(onlyDrives = false): void {
  const { K, ph } = MSN3;
  if (!K || MSN3.winCine || MSN3.res || !engineRuns()) return;
  if (ph === 'radio' || ph === 'yetis' || ph === 'kanca') catchUp(K);
  else if (ph === 'fren') standStill();
  else if (ph === 'pull') dragAway(onlyDrives);
  if (ph === 'kanca' && (MSN3.hook || MSN3.hookWin?.ok)) useHook();
}
