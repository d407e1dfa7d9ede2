/** Small questions about the police cars. */

import { trfPos } from '../../../drive/traffic';
import type { Traffic } from '../../../drive/types/traffic';
import { S } from '../../../vehicle/state';
import { MSN3 } from '../state';
import { MSN3_CFG as C } from '../tuning.data';
import type { Cop, Scaling } from '../types';

const IN_LANE = 0.6;
const UNSCALED = { s: 1, z: 1, p: 1, ok: false };

/** The factors of the player's rating. */
export const scaling = (): Pick<Scaling, 's' | 'z' | 'p' | 'ok'> => MSN3.zqrS ?? UNSCALED;

export const sameLane = (a: number, b: number): boolean => Math.abs(a - b) < IN_LANE;

export const playerSpeed = (): number => Math.max(0, S.speed);
export const playerNose = (): number => S.dist + C.carLen;

/** It skids back after a ram, and nobody drives it. */
export const isReeling = ({ ram }: Cop): boolean => ram !== null && ram.st !== 'rec';

/** The police car that has crashed nearest ahead in a car's lane, if it is less than `within` metres away. */
export function msn3WreckAhead(car: Traffic, position: number, within: number): Cop | null {
  let nearest = within;
  let found: Cop | null = null;
  for (const cop of MSN3.cops) {
    if (!cop.crashed || cop.tr === car || !sameLane(cop.tr.lane, car.lane)) continue;
    const away = trfPos(cop.tr) - position;
    if (away <= -C.carLen / 2 || away >= nearest) continue;
    nearest = away;
    found = cop;
  }
  return found;
}
