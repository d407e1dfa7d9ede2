/**
 * A race between players learns its map, weather and traffic only as it starts. What its first picture needs is then
 * painted in steps, while the last picture stays: the lights are seconds away, and at once it would take half of one.
 */
import { type Job, workFor } from '../core/job';
import { MPR } from '../drive/netRace';
import { GHOST } from '../drive/racers';
import { readScene } from '../render/world/scene';
import { bakeWeather } from '../render/world/weather/change';
import { drawHidden } from '../shell/keptPicture';
import { shell } from '../shell/state';

const STEP_MS = 25;
const MOST_STEPS = 30;

/** The race that opens or has opened, by its list of racers; the steps that it may still take; and its scenery. */
const opening = { race: MPR.racers, steps: 0, scenery: null as Job | null };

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

/** Whether the race's picture needs another step, which has then been done. */
export function opensInSteps(draw: () => void): boolean {
  if (opening.race !== MPR.racers) {
    // A lost picture could only be replaced by the loading screen that a room's race has had.
    const canWait = MPR.on && !(blank && (GHOST.on || MPR.lb5));
    Object.assign(opening, { race: MPR.racers, steps: canWait ? MOST_STEPS : 0, scenery: bakeWeather() });
  }
  if (opening.steps === 0) {
    blank = false;
    return false;
  }
  opening.steps--;
  if (opening.scenery) {
    readScene(shell.GQUAL);
    if (workFor(opening.scenery, STEP_MS).done) opening.scenery = null;
  } else if (drawHidden(() => drawUnseen(draw), STEP_MS)) opening.steps = 0;
  return true;
}
