/** A lorry on the road. Its parts are drawn at scale 1, from the top left corner of its box `w` by `h`. */

import { lerp } from '../../../core/math';
import { LNS } from '../../../drive/lanes';
import type { Traffic } from '../../../drive/types/traffic';
import { DRY, isikYagis, nightRun } from '../../../drive/weather/darkness';
import { box, oval, standAt } from '../../../shell/draw/shapes';
import { shell } from '../../../shell/state';
import { WHEEL_R } from '../../../vehicle/constants';
import { drawTrfWarn } from '../../fx/debris/impact';
import { hzCiz } from '../../lights/beams';
import { farIslakCiz } from '../../lights/roadLight';
import { drawLight } from '../../lights/textures';
import type { LorryMeasures } from '../../lorries.data';
import { TIR_JANT } from '../../roadUsers.data';
import { carShadow } from '../../shadow';
import type { Box } from '../../state';
import { render, scene } from '../../state';
import { wedge } from '../headlamps';
import { closingIn } from '../others/placed';
import { drawTurned } from '../parts';
import type { LorryModel } from './models';
import { BOX_LORRY, lorryWidth, modelOf, tirOlcek, tirSprImg, tirSprTeker, tirZemin } from './models';
import { drawPlainLorry, drawSilhouette, plainMeasures } from './plainLorry';

const AMBER = { lamp: 'rgba(255,196,90,0.95)', halo: 'amber' } as const;
const RED = { lamp: 'rgba(255,70,56,0.95)', halo: 'hale' } as const;
/** Brightness of the tail lamp. */
const TAIL = { closing: 1, dark: 0.8, day: 0.5 };

const measuresOf = (lorry: Traffic): LorryMeasures => modelOf(lorry) ?? plainMeasures(lorry);

/** The lorry's box in camera space, with its rear at `x`. */
export function tirRcBox(lorry: Traffic, x: number, position: number): Box {
  const ground = tirZemin(lorry, position);
  const width = lorryWidth(lorry);
  return [x, ground - width * measuresOf(lorry).oran, x + width, ground];
}

function drawFromPicture(model: LorryModel, w: number, h: number, position: number): void {
  const picture = tirSprImg(model);
  if (!picture) {
    drawSilhouette(model, w, h);
    return;
  }
  shell.ctx.drawImage(picture, 0, 0, w, h);
  if (shell.EQN === 0) return;
  const rims = tirSprTeker(model, picture);
  for (let i = 0; i < rims.length; i++) {
    const [x, y, radius] = model.tek[i];
    drawTurned(rims[i], x * w, y * h, radius * w * TIR_JANT, position / WHEEL_R);
  }
}

function drawMarker({ lamp, halo }: typeof RED | typeof AMBER, x: number, y: number): void {
  if (shell.EQN > 0) drawLight(halo, 0.7, x - 6, y - 6, 12, 12);
  box(lamp, x - 1, y - 0.9, 2, 1.8);
}

/** The night (gece) lamps: the cab's light, and the markers that outline the cargo body. */
function tirGeceLamba({ cam, kasa, kasaX }: LorryMeasures, w: number, h: number, markers: number): void {
  if (nightRun())
    box('rgba(255,214,150,0.32)', cam[0] * w, cam[1] * h, (cam[2] - cam[0]) * w, 0.55 * (cam[3] - cam[1]) * h);
  const y = kasa[1] * h - 1.5;
  for (let i = 0; i < markers; i++) {
    drawMarker(AMBER, lerp(kasaX[0], kasaX[1], (i + 0.5) / markers) * w, y);
  }
  drawMarker(RED, kasaX[0] * w + 1, kasa[0] * h + 2);
  drawMarker(AMBER, kasaX[1] * w - 1, kasa[0] * h + 2);
}

function drawTailLamp(x: number, y: number, brightness: number): void {
  const { ctx } = shell;
  const opacity = ctx.globalAlpha;
  ctx.globalAlpha = opacity * brightness;
  drawLight(RED.halo, 0.8, x - 7, y - 8, 14, 16);
  oval(RED.lamp, x, y, 2, 3);
  ctx.globalAlpha = opacity;
}

function drawLorryBeam(x: number, y: number, ground: number): void {
  if (render.ISIK_ON && shell.EQN > 0 && hzCiz(x, y, 0.07, 300, 38, 0.9)) {
    drawLight('hav', isikYagis() === DRY ? 0.32 : 0.5, x + 10, ground - 9, 240, 18);
    farIslakCiz(x + 90, ground, 100, x);
  } else wedge('rgba(255,238,186,0.16)', x, y - 2, y + 3, x + 190, y - 16, y + 30);
  oval('rgba(255,250,230,0.95)', x - 1, y, 2, 3.2);
}

/** Draws a lorry with its rear at `x`. */
export function tirTrfCiz(lorry: Traffic, x: number, position: number): void {
  const model = modelOf(lorry);
  const measures = measuresOf(lorry);
  const scale = tirOlcek(lorry.lane);
  const width = lorryWidth(lorry);
  const ground = tirZemin(lorry, position);
  const w = width / scale;
  const h = w * measures.oran;
  const top = ground - h * scale;
  const dark = scene.nightNow;
  carShadow(x + width / 2, ground, 0.44 * width, lorry.lane);

  const ctx = standAt(x, top, scale);
  if (model) drawFromPicture(model, w, h, position);
  else drawPlainLorry(lorry, w, h);
  if (dark) tirGeceLamba(measures, w, h, lorry.tir === BOX_LORRY ? 4 : 6);
  const brightness = closingIn(position, lorry.v) ? TAIL.closing : dark ? TAIL.dark : TAIL.day;
  drawTailLamp(measures.stop[0] * w, measures.stop[1] * h, brightness);
  if (dark) drawLorryBeam(measures.far[0] * w, measures.far[1] * h, h);
  ctx.restore();

  if (LNS.trf[LNS.trfA] === lorry) drawTrfWarn(x + 30, top - 4, position - scene.viewDist);
}
