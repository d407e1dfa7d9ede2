import { unpaintedCalipers } from '../carart/calipers/baking';
import { compReady } from '../carart/look';
import { composeAhead, composeRoad } from '../carart/ownCar';
import { carart } from '../carart/state';
import { monoNow } from '../core/clock';
import { guard } from '../core/guard';
import { fitsAnother, type Job } from '../core/job';
import { ML } from '../drive/loading';
import { mapsReady } from '../drive/maps/current';
import { weather } from '../drive/weather/state';
import { nfxSpr } from '../render/fx/exhaust/nitroPicture';
import { prepareSmoke, ts3Bake } from '../render/fx/smoke/textures';
import { prepareGlass } from '../render/fx/weather/glassSprites';
import { prepareLights } from '../render/lights/textures';
import { scene } from '../render/state';
import { worldJob } from '../render/world/prepare';
import { readScene } from '../render/world/scene';
import { ceilingLook } from '../render/world/sky/sky';
import { gok2FlasIsit, prepareClouds } from '../render/world/sky/storm/ceiling';
import { rehearseCars } from '../render/world/vehicles';
import { decodedAhead } from '../shell/decoded';
import { PLOG, plS } from '../shell/diagnostics';
import { widthOf } from '../shell/draw/text';
import { boldFont } from '../shell/fonts';
import { shell } from '../shell/state';
import { gpuIsit } from '../shell/surface';
import { inSlices } from './slices';
import { ML_ADIM_MS, mlEv, mlMaxDur } from './timing';

// The warm-up ("ısınma"): what the first frames of a race would otherwise have to bake and upload.

/** The frames of the last step; half as many on low graphics. */
export const ML_ISINMA_KARE = 12;
export const UPLOAD_STEP = 3;
/** The whole warm-up is given up so many seconds after `mlMaxDur`. */
const OVERTIME = 2;
const SLICE_MS = 7;
/** What a drive may write that the game font lacks. The search for a font that has one can take a whole frame. */
export const SYMBOLS = '⛽ ⚠ ⏱ ⚡ ⛓ ☰ ✦ ₂ 🏁 🪙 🚨 📸 📤 🔧 💥 💨 🏆 🔄 ⏮ ⏭ 📯 🎵 📏 🌧 💡 🚓 📻 ▲ → ✓'.split(' ');

/** A slice of the composition is made for the frames of a screen in use; here there is time for more, but no longer than this, ms. */
const SLICES_IN_A_FRAME = 3;
const OWN_CAR_MS = 10;

function warmOwnCar(elapsed: number): boolean {
  if (elapsed >= mlMaxDur()) return true;
  // The last car's picture would do until then, and the new one be composed in a single frame.
  if (!compReady()) return false;
  const until = monoNow() + OWN_CAR_MS;
  for (let slice = 0, began = 0; slice < SLICES_IN_A_FRAME; slice++) {
    if (slice > 0 && !fitsAnother(began, until)) break;
    began = monoNow();
    if (!composeAhead()) return composeRoad();
  }
  return false;
}

function* prepareSky(): Job {
  // Behind a race's own screen it has been done.
  if (shell.SCREEN !== 'game') {
    readScene(shell.GQUAL);
    yield* worldJob();
  }
  if (!weather.RAINY && !weather.KAPALI) return;
  // As the race will draw it: only one set of clouds is kept.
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

function* prepareEffects(): Job {
  yield* prepareSmoke();
  for (const texture of ts3Bake()) gpuIsit(texture);
  yield;
  nfxSpr();
  for (const symbol of SYMBOLS) {
    yield;
    widthOf(symbol, boldFont(15));
  }
  yield;
  if (scene.nightNow) yield* prepareLights();
}

const bakeEffects = inSlices(prepareEffects, SLICE_MS);
const rehearse = inSlices(rehearseCars, SLICE_MS);

/** Drawing the car would finish it in one frame, and decode its calipers there. A decoding needs frames: no job may wait for it. */
const ownCarReady = (): boolean => !composeAhead() && decodedAhead(unpaintedCalipers());

const warmDrive = (): boolean => bakeEffects() && (shell.SCREEN !== 'game' || (ownCarReady() && rehearse()));

function uploadOwnCar(): boolean {
  gpuIsit(carart.RCOMP);
  return ++ML.isinmaKare >= (shell.GQUAL === 'lo' ? ML_ISINMA_KARE / 2 : ML_ISINMA_KARE) && ML.painted;
}

/** Each tells whether it has finished. */
const STEPS: readonly ((elapsed: number) => boolean)[] = [
  warmOwnCar,
  inSlices(prepareSky, SLICE_MS),
  warmDrive,
  uploadOwnCar,
];

function isStalled(step: number): boolean {
  if (ML.adimK !== step) {
    ML.adimK = step;
    ML.adimT = monoNow();
  }
  return step < UPLOAD_STEP && monoNow() - ML.adimT > ML_ADIM_MS;
}

/** One step ("adım") of the warm-up. A step that stalls or throws is left to the race. */
export function mlIsinmaAdim(sinceOpening: number): void {
  // Other players don't wait for the scenery.
  const elapsed = ML.mode === 'sp' ? sinceOpening - ML.baked : sinceOpening;
  ML.isinmaTamam ||= elapsed >= mlMaxDur() + OVERTIME;
  if (ML.isinmaTamam) return;
  const step = ML.isinmaAdim;
  if (isStalled(step)) {
    ML.isinmaAdim++;
    mlEv(`ml_isi_atla${step}`);
    return;
  }
  const began = monoNow();
  const finished = guard(STEPS[step], elapsed) ?? true;
  if (PLOG.on) plS(`isinma${step}`, began);
  if (finished && step < UPLOAD_STEP) ML.isinmaAdim++;
  else if (finished) ML.isinmaTamam = true;
}

/** Whether the loading screen's warm-up is complete, and that of the maps. */
export const mlIsinmaBitti = (): boolean => ML.isinmaTamam && mapsReady();
