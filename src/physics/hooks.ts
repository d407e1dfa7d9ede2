import { hook } from '../core/hook';

/** Asks for a lane change: +1 away from the viewer (▲), -1 towards (▼). */
export const mpLaneChange = hook((_dir: number): void => {});

/** Metres by which the leading rival is ahead. */
export const mpLeadGap = hook((): number => 0);
