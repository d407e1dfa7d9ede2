/**
 * A race between players learns its map, weather and traffic only as it starts. What its first picture needs is then
 * painted in steps, while the last picture stays: the lights are seconds away, and at once it would take half of one.
 */
import { unpaintedCalipers } from '../carart/calipers/baking';
import { composeAhead } from '../carart/ownCar';
import { ISIT } from '../carart/peers/store';
import { type Job, WAITS } from '../core/job';
import { OPENING_MS } from '../drive/loading';
import { MPR } from '../drive/netRace';
import { GHOST } from '../drive/racers';
import { GHOST_UID } from '../multiplayer/ghosts/replay';
import { bakeToCome, sceneryIsBaked } from '../render/world/prepare';
import { readScene } from '../render/world/scene';
import { rehearseCars } from '../render/world/vehicles';
import { bakeInSight } from '../render/world/weather/change';
import { onPicturesLost } from '../shell/cache';
import { decodedAhead } from '../shell/decoded';
import { collectOnceReady } from '../shell/headroom';
import { rehearse } from '../shell/rehearse';
import { coverFrames, eagerly, Jobs, restSpareTime } from '../shell/spareTime';
import { shell } from '../shell/state';
import { S } from '../vehicle/state';

/**
 * So long after its start, s, a race no longer waits for what is still on its way, and is on show in any case: the green light
 * comes at 4.
 */
const LONGEST = { waiting: 3, painting: 3.95 };
const sinceStart = (): number => S.time - MPR.t0;

/** The race that opens or has opened, by its list of racers; whether it still does; and whether the own car is composed. */
const opening = { race: MPR.racers, on: false, hasCar: false };
const preparations = new Jobs();

function* prepareRace(draw: () => void): Job {
  // The first frame lets go of all that the menus have drawn, which is enough.
  yield WAITS;
  yield* whileInTime(composeAhead());
  opening.hasCar = true;
  while (!decodedAhead(unpaintedCalipers()) && sinceStart() < LONGEST.waiting) yield WAITS;
  readScene(shell.GQUAL);
  yield* whileInTime(bakeInSight());
  yield* whileInTime(rehearseCars());
  yield* whileInTime(rehearse(draw));
  bakeToCome();
  // Its car has had no loading screen.
  while (ISIT.q.has(GHOST_UID) && sinceStart() < LONGEST.waiting) yield WAITS;
  yield* whileInTime(rehearse(draw));
}

/** Gives up what is still on its way when its time is up. */
function* whileInTime(job: Job): Job {
  for (const step of job) {
    if (step === WAITS && sinceStart() >= LONGEST.waiting) return;
    yield step;
  }
}

/** Whether the last screen's picture still stays. */
export const raceIsOpening = (): boolean => opening.on && MPR.on && sinceStart() < LONGEST.painting;

/** Whether it is past its first frames, in which the drive's sounds are built. */
export const openingHasCar = (): boolean => opening.hasCar;

/** Whether the canvas is empty, since it has a new size. */
let blank = false;
export const loseRacePicture = (): unknown => (blank = true);
export const racePictureLost = (): boolean => blank;
/** Only the loading screen could replace a lost picture, and just a room's race has had one. */
const mayWait = (): boolean => !blank || !(GHOST.on || MPR.lb5);

/** The race is on show, or has been left before. */
export function endOpening(): void {
  if (!opening.on) return;
  opening.on = false;
  preparations.clear();
  coverFrames(false);
  restSpareTime(OPENING_MS);
}

// There is no last picture to stay.
onPicturesLost(endOpening);

/** Whether a race still opens. `draw` draws it. */
export function opensInSteps(draw: () => void): boolean {
  if (opening.race !== MPR.racers) {
    endOpening();
    opening.race = MPR.racers;
    opening.on = MPR.on && mayWait();
    opening.hasCar = false;
    // The race before may have been on this screen too.
    if (MPR.on) collectOnceReady(false);
    if (opening.on) {
      coverFrames(true);
      preparations.add('race', eagerly(prepareRace(draw)));
    }
  }
  const isPrepared = preparations.size === 0 && (sceneryIsBaked() || sinceStart() >= LONGEST.waiting);
  if (raceIsOpening() && !isPrepared && mayWait()) return true;
  endOpening();
  blank = false;
  return false;
}
