import type { MissionKind } from '../../src/rules/wire/missions';
import { missionDay } from '../missions/terms';
import type { MovableClock } from './clock';

const HOUR = 3_600_000;

/** Moves on to the next early morning of a day with this mission. */
export function moveToDayOf(mission: MissionKind, clock: MovableClock): void {
  do clock.moveTo(missionDay(clock.now()).ends + HOUR);
  while (missionDay(clock.now()).mission !== mission);
}
