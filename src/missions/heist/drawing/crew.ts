/** When the crew's figures lean out of their windows. */

import { clamp01 } from '../../../core/math';
import { S } from '../../../vehicle/state';
import { MSN3 } from '../state';
import { MSN3_CFG as C } from '../tuning.data';
import type { Figure } from '../types';

/** A hook window that flickers shut for less than this doesn't call them in. */
const PATIENCE = 0.8;
/** The partner gets ready this much before the player is in reach, m. */
const EARLY = 6;

const untilOnRoad = (): boolean => MSN3.ph === 'fren' || (MSN3.ph === 'drop' && MSN3.K?.drop?.st !== 'ground');

function playerWanted(): boolean {
  if (MSN3.ph !== 'kanca') return untilOnRoad();
  return Boolean(MSN3.hook || MSN3.hk || MSN3.hookWin?.ok);
}

function partnerWanted(): boolean {
  if (MSN3.ph !== 'kanca') return untilOnRoad();
  const { hookWin } = MSN3;
  return Boolean(MSN3.hook || MSN3.hkB || (hookWin?.pOk && hookWin.gap <= C.hookMax + EARLY));
}

function lean(figure: Figure, wanted: boolean, dt: number): void {
  figure.t += dt;
  if (wanted) figure.seen = S.time;
  const stays = wanted || (MSN3.ph === 'kanca' && S.time - figure.seen < PATIENCE);
  figure.out = clamp01(figure.out + (stays ? dt : -dt) / C.crewOutT);
}

export function msn3CrewTick(dt: number): void {
  lean(MSN3.crew, playerWanted(), dt);
  if (C.hookDual && MSN3.bots.length) lean(MSN3.crewB, partnerWanted(), dt);
}
