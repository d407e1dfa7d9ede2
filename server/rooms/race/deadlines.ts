/** When a race on record is settled at the latest. */

import { GREEN_AFTER } from '../../../src/rules/netRaces';
import { MINUTE, SECOND } from '../../frame/clock';
import type { RaceRow } from './tables';

/** Whoever has no verdict by then has left, also if the process that would know has died. */
export const LONGEST_RACE = 6 * MINUTE;

/** From the start on. */
export const SETTLED_AFTER: Record<RaceRow['kind'], number> = {
  room: LONGEST_RACE,
  league: LONGEST_RACE,
  unranked: LONGEST_RACE,
  prize: GREEN_AFTER * SECOND + 5 * MINUTE,
};
