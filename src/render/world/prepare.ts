/** Bakes what the next frames of a drive will show, by drawing its scenery where nothing shows. */

import { finish, type Job } from '../../core/job';
import { ML } from '../../drive/loading';
import { weather } from '../../drive/weather/state';
import { rehearse } from '../../shell/rehearse';
import { shell } from '../../shell/state';
import { fovApply } from '../camera';
import { drawControls } from '../controls/drawControls';
import { drawLampLight } from '../lights/streetLamp';
import { prepareLights } from '../lights/textures';
import { prepareTrees } from '../scenery/trees';
import { scene } from '../state';
import { drawBackdrop } from './backdrop';
import { rehearseBuildings } from './level/objects';
import { prepareGround } from './road/ground';
import { leanBy } from './road/roadway';
import { isHilly, land, readScene } from './scene';
import { prepareHeaps } from './sky/clouds';
import { ceilingLook, drawSky } from './sky/sky';
import { prepareClouds } from './sky/storm/ceiling';
import { yolIslak } from './weather/wetRoad';

function drawStrips(): void {
  fovApply(shell.ctx);
  drawBackdrop();
  yolIslak();
}

/** Those whose first drawing would be felt in mid-drive. */
function propsToCome(): ((x: number, y: number) => void)[] {
  return [...(scene.DAY ? [] : [drawLampLight]), ...(land.module.props ?? [])];
}

/** A slope steep enough for all that leans, and how often a lean must be asked for until its picture is kept. */
const SLOPE = 0.1;
const ASKED = 2;

/** On a hilly road a prop's lights lean, and have canvases of their own for it. */
function* rehearseProp(draw: (x: number, y: number) => void): Job {
  yield* rehearse(() => draw(0, 0));
  for (let time = 0; isHilly() && time < ASKED; time++) {
    yield* rehearse(() => {
      leanBy(SLOPE);
      draw(0, 0);
    });
  }
}

/** The far layers. What the map is still making can come later where the loading screen waits for it. */
function* prepareStrips(): Job {
  for (const waits of rehearse(drawStrips)) {
    if (waits && ML.on) return;
    yield waits;
  }
}

/** In steps of about half a frame, for the scene that has been read. */
export function* worldJob(): Job {
  if (!weather.RAINY && !weather.KAPALI) yield* prepareHeaps();
  else if (shell.EQN > 0) yield* prepareClouds(ceilingLook());
  yield* rehearse(drawSky);
  yield* rehearse(drawControls);
  yield* rehearse(rehearseBuildings);
  // In rain and in tunnels the cars' lamps burn by day too.
  if (!scene.DAY || weather.RAINY || land.module.tunnels) yield* prepareLights();
  for (const draw of propsToCome()) yield* rehearseProp(draw);
  yield* prepareTrees();
  yield* prepareGround();
  yield* prepareStrips();
}

export function prepareWorld(): void {
  readScene(shell.GQUAL);
  finish(worldJob());
}
