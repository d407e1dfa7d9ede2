import { hook } from '../core/hook';
import type { Rank } from './types/level';

/** Asks for a lane change: +1 away from the viewer (▲), -1 towards (▼). */
export const mpLaneChange = hook((_dir: number): void => {});

/** The grade of the run that has just been won. */
export const lvlRank = hook((): Rank => 'A');
