/** Bakes what the next frames of a drive will show, by drawing its scenery where nothing shows. */

import { finish, type Job } from '../../core/job';
import { ML } from '../../drive/loading';
import { weather } from '../../drive/weather/state';
import { onPicturesLost, onRelease } from '../../shell/cache';
import { rehearse } from '../../shell/rehearse';
import { Jobs } from '../../shell/spareTime';
import { shell } from '../../shell/state';
import { gpuIsit } from '../../shell/surface';
import { fovApply } from '../camera';
import { drawControls } from '../controls/drawControls';
import { prepareNitro } from '../fx/exhaust/nitroPicture';
import { wispShape } from '../fx/particles';
import { prepareSmoke, ts3Bake } from '../fx/smoke/textures';
import { prepareGlass } from '../fx/weather/glassSprites';
import { drawIgnitionToCome } from '../hud/ignitionButton';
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
import { gok2FlasIsit, prepareClouds } from './sky/storm/ceiling';
import { eachPuddle } from './weather/puddles';
import { yolIslak } from './weather/wetRoad';

function drawStrips(): void {
  fovApply(shell.ctx);
  drawBackdrop();
  yolIslak();
}

/** Those whose first drawing would be felt in mid-drive. */
function propsToCome(): ((x: number, y: number) => void)[] {
  const puddles = scene.RAIN && shell.EQN > 0 ? eachPuddle : [];
  return [...(scene.DAY ? [] : [drawLampLight]), ...puddles, ...(land.module.props ?? [])];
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

/** The far layers, but for what the map is still making: whoever draws the whole drive next waits for it. */
function* prepareStrips(): Job {
  for (const waits of rehearse(drawStrips)) {
    if (waits) return;
    yield waits;
  }
}

/** What a drive's first picture shows of its scenery, in steps of about half a frame, for the scene that has been read. */
export function* sceneryInSight(): Job {
  if (!weather.RAINY && !weather.KAPALI) yield* prepareHeaps();
  else if (shell.EQN > 0) yield* prepareClouds(ceilingLook());
  yield* rehearse(drawSky);
  yield* rehearse(drawControls);
  // In rain and in tunnels the cars' lamps burn by day too.
  if (!scene.DAY || weather.RAINY || land.module.tunnels) yield* prepareLights();
  yield* prepareGround();
  yield* prepareStrips();
}

/** The clouds' first lightning, and the drops on the glass. */
function* prepareStorm(): Job {
  if (!weather.RAINY && !weather.KAPALI) return;
  // As the drive will draw it: only one set of clouds is kept.
  const sky = ceilingLook();
  const clouds = yield* prepareClouds(sky);
  gpuIsit(clouds.sky);
  for (const deck of clouds.d) gpuIsit(deck.picture);
  if (!weather.RAINY) return;
  yield;
  yield* gok2FlasIsit(clouds, sky);
  yield;
  yield* prepareGlass();
}

/** What would be felt when it comes into view. */
function* sceneryToCome(): Job {
  yield* prepareStorm();
  yield* rehearse(rehearseBuildings);
  for (const draw of propsToCome()) yield* rehearseProp(draw);
  if (!land.module.ownLand) yield* prepareTrees();
}

/** What changes and what flies up at the start, and the nitro's flames. */
function* effectsToCome(): Job {
  yield* rehearse(drawIgnitionToCome);
  wispShape();
  yield* prepareSmoke();
  for (const texture of ts3Bake()) {
    gpuIsit(texture);
    yield;
  }
  yield* prepareNitro();
}

const TO_COME = new Jobs();
onRelease('drive', () => TO_COME.clear());

/** Has it baked between frames, those of the drive if need be. */
export function bakeToCome(): void {
  TO_COME.clear();
  TO_COME.add('scenery', sceneryToCome());
  TO_COME.add('effects', effectsToCome());
}
onPicturesLost(() => shell.SCREEN === 'game' && !ML.on && bakeToCome());

export const toComeIsBaked = (): boolean => TO_COME.size === 0;
export const sceneryIsBaked = (): boolean => !TO_COME.has('scenery');

export function* worldJob(): Job {
  yield* sceneryInSight();
  yield* rehearse(drawStrips);
  yield* sceneryToCome();
}

export function prepareWorld(): void {
  readScene(shell.GQUAL);
  finish(worldJob());
}
