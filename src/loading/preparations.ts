// What the first frames of a race would otherwise have to compose, bake and upload, prepared behind the loading screen.

import { unpaintedCalipers } from '../carart/calipers/baking';
import { compReady } from '../carart/look';
import { composeAhead, composeRoad } from '../carart/ownCar';
import { carart } from '../carart/state';
import { monoNow } from '../core/clock';
import { guard } from '../core/guard';
import { type Job, WAITS } from '../core/job';
import { ML } from '../drive/loading';
import { bakeToCome } from '../render/world/prepare';
import { readScene } from '../render/world/scene';
import { rehearseCars } from '../render/world/vehicles';
import { bakeInSight } from '../render/world/weather/change';
import { decodedAhead } from '../shell/decoded';
import { widthOf } from '../shell/draw/text';
import { boldFont } from '../shell/fonts';
import { eagerly, Jobs } from '../shell/spareTime';
import { shell } from '../shell/state';
import { gpuIsit } from '../shell/surface';
import { ML_ADIM_MS, ML_TAVAN_S, mlEl, mlEv, mlMaxDur } from './timing';

/** The frames of the last step; half as many on low graphics. */
const ML_ISINMA_KARE = 12;
/** All is given up so many seconds after `mlMaxDur`. */
const OVERTIME = 2;
/** What a drive may write that the game font lacks. The search for a font that has one can take a whole frame. */
export const SYMBOLS = '⛽ ⚠ ⏱ ⚡ ⛓ ☰ ✦ ₂ 🏁 🪙 🚨 📸 📤 🔧 💥 💨 🏆 🔄 ⏮ ⏭ 📯 🎵 📏 🌧 💡 🚓 📻 ▲ → ✓'.split(' ');

function* composeOwnCar(): Job {
  // The last car's picture would do until then, and the new one be composed in a single frame.
  while (!compReady()) yield WAITS;
  yield* composeAhead();
  composeRoad();
}

function* prepareScenery(): Job {
  // A race between players learns its weather only as it starts.
  if (shell.SCREEN !== 'game') return;
  readScene(shell.GQUAL);
  yield* bakeInSight();
  bakeToCome();
}

function* prepareSymbols(): Job {
  for (const symbol of SYMBOLS) {
    yield;
    widthOf(symbol, boldFont(15));
  }
}

/** Drawing the car would finish it in one frame, and decode its calipers there. A picture that has come late begins it anew. */
function* prepareCars(): Job {
  if (shell.SCREEN !== 'game') return;
  yield* composeOwnCar();
  while (!decodedAhead(unpaintedCalipers())) yield WAITS;
  yield* rehearseCars();
}

function* uploadOwnCar(): Job {
  for (let left = shell.GQUAL === 'lo' ? ML_ISINMA_KARE / 2 : ML_ISINMA_KARE; left > 0; left--) {
    gpuIsit(carart.RCOMP);
    yield WAITS;
  }
}

/** Other players don't wait for the scenery. */
const timeIsUp = (): boolean =>
  mlEl() >= (ML.scenery ? mlMaxDur() + OVERTIME + (ML.mode === 'sp' ? ML.baked : 0) : ML_TAVAN_S);

/** What stalls, throws or is not done in time is left to the race. */
function* whileInTime(job: Job, name: string): Job {
  let movedAt = monoNow();
  while (!timeIsUp() && monoNow() - movedAt <= ML_ADIM_MS) {
    const step = guard(() => job.next());
    if (step?.done !== false) return;
    if (!step.value) movedAt = monoNow();
    yield step.value;
  }
  job.return();
  mlEv(`ml_isi_atla${name}`);
}

/** Foremost what the race's first picture can't do without: it would compose the car and paint the land in that frame. */
const STEPS = [composeOwnCar, prepareScenery, prepareCars, prepareSymbols, uploadOwnCar];
const SCENERY = STEPS.indexOf(prepareScenery);
export const STEP_COUNT = STEPS.length;

function* prepareRun(): Job {
  // The first frame lets go of all that the menus have drawn, which is enough.
  yield WAITS;
  for (const [index, begin] of STEPS.entries()) {
    yield* whileInTime(begin(), String(index));
    ML.isinmaAdim = index + 1;
    if (index !== SCENERY) continue;
    ML.scenery = true;
    ML.baked = mlEl();
  }
}

const preparations = new Jobs();

/** The screen has closed: what is still missing is the race's to ask for. */
export const endPreparations = (): void => preparations.clear();

export function prepareBehindScreen(): void {
  endPreparations();
  preparations.add('run', eagerly(prepareRun()));
}
