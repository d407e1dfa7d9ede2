import { composeRoad } from '../../carart/ownCar';
import { carart } from '../../carart/state';
import { monoNow } from '../../core/clock';
import { attempt, guard } from '../../core/guard';
import { plS } from '../../online/hooks';
import { PLOG } from '../../online/state';
import { nfxSpr } from '../../render/fx/exhaust/nitroPicture';
import { ts3Bake } from '../../render/fx/smoke/textures';
import { fx } from '../../render/fx/state';
import { wxGlassCache } from '../../render/fx/weather/glassSprites';
import { ROAD_H, SKY_SHARE } from '../../render/layout';
import { prepareWorld } from '../../render/world/prepare';
import { gok2FlasIsit, gok2Hazir } from '../../render/world/sky/storm/ceiling';
import { widthOf } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { shell } from '../../shell/state';
import { gpuIsit, mlIsinmaBitti } from '../hooks';
import { ML } from '../state';
import { ML_ADIM_MS, mlEv, mlMaxDur } from './timing';

// The warm-up ("ısınma"): what the first frames of a race would otherwise have to bake and upload.

/** The frames of the last step; half as many on low graphics. */
export const ML_ISINMA_KARE = 12;
export const UPLOAD_STEP = 3;
/** The whole warm-up is given up so many seconds after `mlMaxDur`. */
const OVERTIME = 2;
/** What a drive may write that the game font lacks. The search for a font that has one can take a whole frame. */
const SYMBOLS = '⛽ ⚠ ⏱ ⚡ ⛓ ☰ ✦ ₂ 🏁 🪙 🚨 📸 📤 🔧 💥 💨 🏆 🔄';

gpuIsit.define(function gpuIsit(picture: CanvasImageSource): void {
  const { ctx } = shell;
  ctx.save();
  ctx.globalAlpha = 0.004;
  // A canvas that has been freed meanwhile throws.
  attempt(() => ctx.drawImage(picture, 0, 0, 2, 2), undefined);
  ctx.restore();
});

const warmOwnCar = (elapsed: number): boolean => composeRoad() || elapsed >= mlMaxDur();

function warmSky(): boolean {
  prepareWorld();
  if (!fx.RAINY && !fx.KAPALI) return true;
  const sky = { w: Math.round(shell.DW), h: Math.round(ROAD_H * SKY_SHARE + 10), rain: fx.RAINY, night: fx.NIGHT };
  const clouds = gok2Hazir(sky);
  gpuIsit(clouds.sky);
  for (const deck of clouds.d) gpuIsit(deck.picture);
  if (fx.RAINY) {
    gok2FlasIsit(clouds, sky);
    wxGlassCache();
  }
  return true;
}

function warmEffects(): boolean {
  for (const texture of ts3Bake()) gpuIsit(texture);
  nfxSpr();
  widthOf(SYMBOLS, boldFont(15));
  return true;
}

function uploadOwnCar(): boolean {
  gpuIsit(carart.RCOMP);
  return ++ML.isinmaKare >= (shell.GQUAL === 'lo' ? ML_ISINMA_KARE / 2 : ML_ISINMA_KARE);
}

/** Each tells whether it has finished. */
const STEPS: readonly ((elapsed: number) => boolean)[] = [warmOwnCar, warmSky, warmEffects, uploadOwnCar];

function isStalled(step: number): boolean {
  if (ML.adimK !== step) {
    ML.adimK = step;
    ML.adimT = monoNow();
  }
  return step < UPLOAD_STEP && monoNow() - ML.adimT > ML_ADIM_MS;
}

/** One step ("adım") of the warm-up. A step that stalls or throws is left to the race. */
export function mlIsinmaAdim(elapsed: number): void {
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

mlIsinmaBitti.define(function mlIsinmaBitti(): boolean {
  return ML.isinmaTamam;
});
