/** The road band of the race screen, from the sky down to the cars and the gauges that sit on it. */

import { froHud } from '../../career/free/online';
import { drawFdPanel } from '../../career/free/panel';
import { FRO } from '../../career/state';
import { airkHud } from '../../garage/hooks';
import { _L } from '../../i18n/text';
import { b3KopruOn, drawBridgeFront, fjordKopruOn } from '../../maps/hooks';
import { kuGokTam, kuPanelOn, msn3ShakeY } from '../../missions/hooks';
import { KU, MSN, MSN3, MSN3_CFG } from '../../missions/state';
import { strokePath } from '../../shell/draw/shapes';
import { keptPicture } from '../../shell/keptPicture';
import { shell, type Tier } from '../../shell/state';
import { TOW_BTN } from '../../vehicle/controlLayout';
import { S } from '../../vehicle/state';
import { clipRoadBand, fovApply } from '../camera';
import { pfxHud } from '../fx/skins/police';
import { guardDrawing } from '../guardDrawing';
import { drawFuelThermo, drawSpeedo } from '../hooks';
import { drawIgnition } from '../hud/ignitionButton';
import { embossed, pushKey, traceRect } from '../hud/materials';
import { RED, throb } from '../hud/style';
import { HORIZON } from '../layout';
import { GI } from '../lights/lampQueue';
import { render, scene } from '../state';
import { drawBackdrop } from './backdrop';
import { drawNight } from './night';
import { drawRoadway, tiltWithGrade } from './road/roadway';
import { land, readScene } from './scene';
import { drawSky } from './sky/sky';
import { drawVehicles } from './vehicles';
import { drawWeatherChange, sceneryHeld, stepWeatherChange } from './weather/change';
import { drawLeaves, drawNitroStreaks, drawSnow, drawSnowSheet } from './weather/drift';
import { drawRain, drawRainSheet } from './weather/rain';

/** The world's usual left margin, and the steps in which the heist's sliding camera widens it. */
const LEFT_MARGIN = 620;
const MARGIN_STEP = 60;

const inSteps = (length: number) => MARGIN_STEP * Math.max(0, Math.ceil(length / MARGIN_STEP));

function setMargins(): void {
  const beyond = S.wOff + 80 - LEFT_MARGIN;
  const follows = MSN3.on && MSN3_CFG.yolKapsa;
  render.MSN3_BGL = follows ? Math.max(0, S.wOff + 40) : 0;
  render.MSN3_BGX = LEFT_MARGIN;
  if (MSN3.on) render.MSN3_BGX += (follows ? inSteps(beyond) : Math.max(0, beyond)) + inSteps(render.FOVL);
}

/** The camera's shake: from speed, and from the missions' blows. */
function shake(): number {
  let offset = scene.kmhF > 85 ? (Math.random() - 0.5) * Math.min(1.6, (scene.kmhF - 85) / 50) : 0;
  if (MSN.on && MSN.shk > 0) offset += (Math.random() - 0.5) * MSN.shk * 7;
  if (MSN3.on) {
    MSN3.shkY = MSN3.shk > 0 ? msn3ShakeY() : 0;
    offset += MSN3.shkY;
  }
  return offset;
}

function drawBridgeFronts(): void {
  const { map } = land;
  if (map.bogaz3d) b3KopruOn(scene.px, HORIZON);
  else if (map.bridge) {
    // A level's slope may reach onto the viaduct, which must lean with the road that it carries.
    shell.ctx.save();
    tiltWithGrade();
    drawBridgeFront(scene.px, HORIZON);
    shell.ctx.restore();
  }
  if (map.fjord) fjordKopruOn(scene.px, HORIZON, scene.viewDist);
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
  if (!sceneryHeld()) {
    drawBackdrop();
    drawRoadway();
    drawNight();
  }
  drawWeatherChange();
  ctx.imageSmoothingQuality = imageSmoothingQuality;
  drawVehicles();
  drawBridgeFronts();
  ctx.restore();
}

function drawGauges(): void {
  if (!kuPanelOn()) {
    drawSpeedo();
    drawFuelThermo();
    drawIgnition();
  }
  if (FRO.on) froHud();
  drawFdPanel();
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
    if (!sceneryHeld()) drawSky();
    if (KU.on) guardDrawing(kuGokTam);
    drawThroughCamera();
    drawRainSheet();
    drawSnowSheet();
    drawGauges();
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
