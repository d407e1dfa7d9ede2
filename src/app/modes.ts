import { freeDrive } from '../career/free/mode';
import { careerLevel } from '../career/run/mode';
import { type DriveMode, setModes } from '../drive/mode';
import { tutorial } from '../firstrun/tutorial/mode';
import { matchEnd } from '../league/mode';
import { cargoFlight, fugitiveSeries } from '../missions/cargo/mode';
import { chase, policeSeries } from '../missions/chase/mode';
import { heist } from '../missions/heist/mode';
import { lentCar } from '../missions/loan';
import { onlineRace } from '../multiplayer/mode';

/** Of the modes that are on, the first that has a step takes it; all draw, and the last gets a touch first. */
// biome-ignore format: one mode a line
const ALL: DriveMode[] = [
  policeSeries,
  fugitiveSeries,
  careerLevel,
  onlineRace,
  matchEnd,
  chase,
  heist,
  cargoFlight,
  lentCar,
  tutorial,
  freeDrive,
];

/** Hands the list down to `MODES`, where the lower rooms ask it. */
export function loadModes(): void {
  setModes(ALL);
}
