/**
 * A race between players learns its map, weather and traffic only as it starts. What its first picture needs is then
 * painted in steps, while the last picture stays: the lights are seconds away, and at once it would take half of one.
 */
import { unpaintedCalipers } from '../carart/calipers/baking';
import { composeAhead } from '../carart/ownCar';
import { monoNow } from '../core/clock';
import { type Job, workFor } from '../core/job';
import { curModule } from '../drive/maps/current';
import { MPR } from '../drive/netRace';
import { GHOST } from '../drive/racers';
import { readScene } from '../render/world/scene';
import { rehearseCars } from '../render/world/vehicles';
import { bakeWeather } from '../render/world/weather/change';
import { decodedAhead } from '../shell/decoded';
import { drawPartsHidden } from '../shell/keptPicture';
import { shell } from '../shell/state';
import { S } from '../vehicle/state';

/** The race is on show so long after its start in any case, s. The green light comes at 4. */
const LONGEST = 3;
/** A frame's share of the work, ms; and after so many seconds a larger one, as what is left by the end is done at once. */
const STEP = { ms: 10, hurry: 2, hurriedMs: 22 };

/** One step a frame: its pictures are decoded between frames. */
function* prepareCars(): Job {
  while (composeAhead() || !decodedAhead(unpaintedCalipers())) yield;
  yield* rehearseCars();
}

/** The race that opens or has opened, by its list of racers; whether it still does; and what is yet to be prepared. */
const opening = { race: MPR.racers, on: false, scenery: null as Job | null, cars: null as Job | null };

const hasTime = (): boolean => S.time - MPR.t0 < LONGEST;
const stepMs = (): number => (S.time - MPR.t0 < STEP.hurry ? STEP.ms : STEP.hurriedMs);

/** Whether the last screen's picture still stays. */
export const raceIsOpening = (): boolean => opening.on && MPR.on && hasTime();

/** Whether the canvas is empty, since it has a new size. */
let blank = false;
export const loseRacePicture = (): unknown => (blank = true);
export const racePictureLost = (): boolean => blank;

/** Under an empty clip, so that nothing shows. */
function drawUnseen(draw: () => void): void {
  const { ctx } = shell;
  ctx.save();
  ctx.beginPath();
  ctx.clip();
  draw();
  ctx.restore();
}

/** A frame's share of what has jobs of its own. False once they have ended. */
function prepareStep(): boolean {
  const { scenery, cars } = opening;
  if (!scenery && !cars) return false;
  readScene(shell.GQUAL);
  const began = monoNow();
  if (cars?.next().done) opening.cars = null;
  const left = stepMs() - (monoNow() - began);
  if (scenery && left > stepMs() / 2 && workFor(scenery, left).done) opening.scenery = null;
  return true;
}

/** The rest is painted by drawing the race unseen; what it lacks of the map comes first in the map's queue. */
function rehearseRace(draw: () => void): void {
  const began = monoNow();
  opening.on = !drawPartsHidden(() => drawUnseen(draw), stepMs(), opening.race);
  if (opening.on && monoNow() - began < stepMs() / 2) curModule().prepare?.();
}

/** Whether the race's picture needs another step, which has then been done. */
export function opensInSteps(draw: () => void): boolean {
  if (opening.race !== MPR.racers) {
    // A lost picture could only be replaced by the loading screen that a room's race has had.
    const canWait = MPR.on && !(blank && (GHOST.on || MPR.lb5));
    Object.assign(opening, { race: MPR.racers, on: canWait, scenery: bakeWeather(), cars: prepareCars() });
    // This frame lets go of all that the menus have drawn, which is enough.
    if (canWait) return true;
  }
  if (opening.on && hasTime()) {
    if (!prepareStep()) rehearseRace(draw);
    return true;
  }
  opening.on = blank = false;
  opening.scenery = opening.cars = null;
  return false;
}
