/** The road band of the race screen, from the sky down to the cars and the gauges that sit on it. */

import { drawSlot, modeHas, ofMode } from '../../drive/mode';
import { _L } from '../../i18n/text';
import { guardDrawing } from '../../shell/draw/guardDrawing';
import { strokePath } from '../../shell/draw/shapes';
import { keptPicture } from '../../shell/keptPicture';
import { drawPart } from '../../shell/rehearse';
import { shell, type Tier } from '../../shell/state';
import { TOW_BTN } from '../../vehicle/controlLayout';
import { S } from '../../vehicle/state';
import { clipRoadBand, fovApply } from '../camera';
import { pfxHud } from '../fx/skins/police';
import { airkHud } from '../hud/accessoryButtons';
import { drawFuelThermo } from '../hud/fuelPanel';
import { drawIgnition } from '../hud/ignitionButton';
import { embossed, pushKey, traceRect } from '../hud/materials';
import { drawSpeedo } from '../hud/speedometer';
import { RED, throb } from '../hud/style';
import { GI } from '../lights/lampQueue';
import { render, scene } from '../state';
import { drawBackdrop } from './backdrop';
import { drawNight } from './night';
import { drawRoadway } from './road/roadway';
import { drawMapLayer, readScene } from './scene';
import { drawSky } from './sky/sky';
import { drawVehicles } from './vehicles';
import { drawWeatherChange, sceneryHeld, stepWeatherChange } from './weather/change';
import { drawLeaves, drawNitroStreaks, drawSnow, drawSnowSheet } from './weather/drift';
import { drawRain, drawRainSheet } from './weather/rain';

/** Full-width fills of the world usually start this far left of the screen. */
const LEFT_MARGIN = 620;

function setMargins(): void {
  render.MSN3_BGL = 0;
  render.MSN3_BGX = LEFT_MARGIN;
  ofMode('camera')?.widenView?.();
}

/** The camera's shake: from speed, and from a mode's blows. */
function shake(): number {
  const fromSpeed = scene.kmhF > 85 ? (Math.random() - 0.5) * Math.min(1.6, (scene.kmhF - 85) / 50) : 0;
  return fromSpeed + (ofMode('camera')?.shake?.() ?? 0);
}

function drawLand(): void {
  drawBackdrop();
  drawRoadway();
  drawNight();
}

function drawThroughCamera(): void {
  const { ctx } = shell;
  const { imageSmoothingQuality } = ctx;
  ctx.save();
  fovApply(ctx);
  setMargins();
  scene.camShakeY = shake();
  ctx.translate(S.wOff, scene.camShakeY);

  // The scenery's sprites are baked near the size at which they show: the plain filter does them justice.
  ctx.imageSmoothingQuality = 'low';
  if (!sceneryHeld()) drawPart(drawLand);
  // What comes now shines by itself, also where the land has been left out.
  GI.on = false;
  drawWeatherChange();
  ctx.imageSmoothingQuality = imageSmoothingQuality;
  drawPart(drawVehicles);
  drawMapLayer('front');
  ctx.restore();
}

function drawGauges(): void {
  if (!modeHas('ownControls')) {
    const spoilt = ofMode('instruments');
    if (spoilt) {
      spoilt.speedometer(drawSpeedo);
      spoilt.column(drawFuelThermo);
    } else {
      drawSpeedo();
      drawFuelThermo();
    }
    drawIgnition();
  }
  drawSlot('gauges');
  guardDrawing(pfxHud);
  airkHud();
}

const drawTowKey = keptPicture(TOW_BTN, () => {
  const { x, w } = TOW_BTN;
  embossed(_L('🛻 ÇEKİCİ ÇAĞIR'), x + w / 2, pushKey(TOW_BTN, 8, RED, 'ready') + 0.5, 11, '#ffc4be', w - 8);
});

function drawTowButton(): void {
  if (S.tow !== 0 || !(S.blockCracked || S.dmg > 0.4)) return;
  drawTowKey();
  shell.ctx.globalAlpha = throb(6);
  traceRect(TOW_BTN, 8);
  strokePath(RED, 2);
  shell.ctx.globalAlpha = 1;
}

/** Draws the world at a scenery tier, and leaves the context as it found it. */
export function drawRoadSectionG(tier: Tier): void {
  const { ctx } = shell;
  readScene(tier);
  stepWeatherChange();
  GI.on = scene.isNight && !sceneryHeld();
  GI.n = 0;
  ctx.save();
  try {
    clipRoadBand(ctx);
    if (!sceneryHeld() && !modeHas('ownSky')) drawPart(drawSky);
    drawSlot('sky');
    drawThroughCamera();
    drawRainSheet();
    drawSnowSheet();
    if (!modeHas('closeUp')) drawPart(drawGauges);
    drawRain();
    drawSnow();
    drawTowButton();
    drawLeaves();
    drawNitroStreaks();
  } finally {
    GI.on = false;
    ctx.restore();
  }
}

export function drawRoadSection(): void {
  drawRoadSectionG(shell.GQUAL);
}
