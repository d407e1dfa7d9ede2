/** Which tyre smoke is in use, and what its generations share. */

import { isOneOf } from '../../../core/json';
import { nightRun } from '../../../drive/weather/darkness';
import { weather } from '../../../drive/weather/state';
import type { Drive } from '../../../rules/carSpecs.data';
import { shell } from '../../../shell/state';
import { switchValue } from '../../../shell/testSwitches';
import { S } from '../../../vehicle/state';

export const SMOKE_VERSIONS = [2, 3, 4, 5, 6] as const;
export type SmokeVersion = (typeof SMOKE_VERSIONS)[number];

/** A developer's choice of version; the game never makes one. */
export function smokeOverride(): SmokeVersion | null {
  const choice = switchValue('__SMOKE_V');
  return isOneOf(SMOKE_VERSIONS, choice) ? choice : null;
}

/** Version 5 is the full smoke and 6 its lighter form; 2 is a generation of its own. */
export const smkV = (): SmokeVersion => smokeOverride() ?? (shell.EQN >= 2 ? 5 : 6);

const DAY_TONE = 0;
export const NIGHT_TONE = 1;
export const RAIN_TONE = 2;
export const smokeTone = (): number => (weather.RAINY ? RAIN_TONE : nightRun() ? NIGHT_TONE : DAY_TONE);

/** Emitters take no longer step than this, s. */
export const LONGEST_STEP = 0.05;
/** Wheelspin and engine drag begin to smoke above these. */
export const SPIN_FROM = 0.15;
export const DRAG_FROM = 0.25;
export const beyond = (value: number, from: number): number => (Math.min(1, value) - from) / (1 - from);

/** Which wheel smokes next. With all-wheel drive they take turns, counted in `turns`. */
export const frontSmokes = (drive: Drive, turns: { wheel: number }): boolean =>
  drive === 'awd' ? turns.wheel++ % 2 === 1 : drive === 'fwd';

/** The usual x of the wheels, for when the car's own are not known. */
export const USUAL_WHEEL_X = { rear: 134, front: 226 };

/** Takes a puff out of a pool by swapping it with the last live one. */
export function retire<Puff>(store: { pool: Puff[]; n: number }, index: number): void {
  const { pool } = store;
  const puff = pool[index];
  pool[index] = pool[--store.n];
  pool[store.n] = puff;
}

const CREEP = 0.3;

/** Direction in which smoke drifts: −1 while the car moves backward, else 1. */
export function smkYon(): number {
  return S.speed < -CREEP || (S.speed <= CREEP && S.gear === 'R') ? -1 : 1;
}
