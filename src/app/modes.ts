import { freeDrive } from '../career/free/mode';
import { careerLevel } from '../career/run/mode';
import { type DriveMode, setModes } from '../drive/mode';
import { tutorial } from '../firstrun/tutorial/mode';
import { matchEnd } from '../league/mode';
import { whenMissionsCome } from '../missions/code';
import { dailyMission } from '../missions/daily/mode';
import { FETCHED } from '../missions/fetched';
import { lentCar } from '../missions/loan';
import { onlineRace } from '../multiplayer/mode';

/**
 * Of the modes that are on, the first that has a step takes it; all draw, and the last gets a touch first. A mission's
 * modes come with its code.
 */
function allModes(): (DriveMode | undefined)[] {
  const { chase, heist, cargo, ...unlisted } = FETCHED;
  unlisted satisfies Record<string, never>;
  // biome-ignore format: one mode a line
  return [
    chase?.policeSeries,
    cargo?.fugitiveSeries,
    careerLevel,
    onlineRace,
    matchEnd,
    dailyMission,
    chase?.chase,
    heist?.heist,
    cargo?.cargoFlight,
    lentCar,
    tutorial,
    freeDrive,
  ];
}

/** Hands the list down to `MODES`, where the lower rooms ask it. */
export function loadModes(): void {
  const list = () => setModes(allModes().filter((mode) => mode !== undefined));
  list();
  whenMissionsCome(list);
}
