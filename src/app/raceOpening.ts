/**
 * A race between players learns its map, weather and traffic only as it starts. What its first picture needs is then
 * painted in steps, while the last picture stays: the lights are seconds away, and at once it would take half of one.
 */
import { unpaintedCalipers } from '../carart/calipers/baking';
import { composeAhead } from '../carart/ownCar';
import { type Job, WAITS } from '../core/job';
import { OPENING_MS } from '../drive/loading';
import { MPR } from '../drive/netRace';
import { GHOST } from '../drive/racers';
import { readScene } from '../render/world/scene';
import { rehearseCars } from '../render/world/vehicles';
import { bakeWeather } from '../render/world/weather/change';
import { decodedAhead } from '../shell/decoded';
import { rehearse } from '../shell/rehearse';
import { coverFrames, Jobs, restSpareTime } from '../shell/spareTime';
import { shell } from '../shell/state';
import { S } from '../vehicle/state';

/** The race is on show so long after its start in any case, s. The green light comes at 4. */
const LONGEST = 3;

/** The race that opens or has opened, by its list of racers; and whether it still does. */
const opening = { race: MPR.racers, on: false };
const preparations = new Jobs();

function* prepareRace(draw: () => void): Job {
  // The first frame lets go of all that the menus have drawn, which is enough.
  yield WAITS;
  yield* composeAhead();
  while (!decodedAhead(unpaintedCalipers())) yield WAITS;
  readScene(shell.GQUAL);
  yield* bakeWeather();
  yield* rehearseCars();
  yield* rehearse(draw);
}

/** Whether the last screen's picture still stays. */
export const raceIsOpening = (): boolean => opening.on && MPR.on && S.time - MPR.t0 < LONGEST;

/** Whether the canvas is empty, since it has a new size. */
let blank = false;
export const loseRacePicture = (): unknown => (blank = true);
export const racePictureLost = (): boolean => blank;

/** The race is on show, or has been left before. */
export function endOpening(): void {
  if (!opening.on) return;
  opening.on = false;
  preparations.clear();
  coverFrames(false);
  restSpareTime(OPENING_MS);
}

/** Whether a race still opens. `draw` draws it. */
export function opensInSteps(draw: () => void): boolean {
  if (opening.race !== MPR.racers) {
    endOpening();
    opening.race = MPR.racers;
    // A lost picture could only be replaced by the loading screen that a room's race has had.
    opening.on = MPR.on && !(blank && (GHOST.on || MPR.lb5));
    if (opening.on) {
      coverFrames(true);
      preparations.add('race', prepareRace(draw));
    }
  }
  if (raceIsOpening() && preparations.size > 0) return true;
  endOpening();
  blank = false;
  return false;
}
