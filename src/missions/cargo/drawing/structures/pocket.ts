/** The safety pocket in the picture, and the lane buttons that point the player to it. */

import type { Rect } from '../../../../core/geometry';
import { kuGorusX } from '../../../../crash3d/view';
import { laneBtnL, laneBtnR } from '../../../../drive/laneButtons';
import { laneGroundY } from '../../../../render/lanes';
import { roadX } from '../../../../render/world/scene';
import { box, fillPath, plate, polygon, strokePath, trace } from '../../../../shell/draw/shapes';
import { write } from '../../../../shell/draw/text';
import { boldFont } from '../../../../shell/fonts';
import { shell } from '../../../../shell/state';
import { S } from '../../../../vehicle/state';
import { kuYkCepGirOk, mayChooseLane } from '../../demolition/pocket';
import { hitsTo } from '../../demolition/structure';
import { YK_CEP } from '../../demolition/tuning.data';
import type { Pocket } from '../../demolition/types';
import { KU } from '../../state';

/** A lane's edge lies so far above its ground line. */
const EDGE = 7;
const DASH = { length: 12, height: 2, every: 26 };
const BLINKS = { rate: 2.2, lit: 0.55, dim: 0.25 };

/** Points into the pocket (1) or out of it (-1). */
function drawArrow(x: number, y: number, way: 1 | -1): void {
  const ctx = shell.ctx;
  ctx.beginPath();
  ctx.moveTo(x - 7, y + 3 * way);
  ctx.lineTo(x + 7, y - 3 * way);
  ctx.lineTo(x + 2, y - 3 * way + 4);
  fillPath('rgba(255,255,255,0.55)');
}

const corners: number[] = [];

export function kuYkCepCiz({ l, a, b }: Pocket, horizon: number): void {
  const [near, far] = [laneGroundY(l - 1, horizon) - EDGE, laneGroundY(l, horizon) - EDGE];
  const [start, end] = [roadX(a), roadX(b)];
  const [rampEnd, rampStart] = [roadX(a + YK_CEP.rampa), roadX(b - YK_CEP.rampa)];
  corners.length = 0;
  corners.push(start, near, rampEnd, far, rampStart, far, end, near);
  polygon('rgba(74,80,92,0.97)', corners);
  trace(corners);
  strokePath('rgba(238,244,251,0.92)', 2.5);
  const { l: left, r: right } = kuGorusX();
  const hidden = Math.max(0, Math.floor((left - rampEnd) / DASH.every));
  for (let x = rampEnd + hidden * DASH.every; x < Math.min(right, rampStart - 10); x += DASH.every)
    box('rgba(238,244,251,0.75)', x, near - 1, DASH.length, DASH.height);
  const middle = (near + far) / 2;
  drawArrow((start + rampEnd) / 2, middle, 1);
  drawArrow((end + rampStart) / 2, middle, -1);
}

/** There is a pocket to the player's left, and its structure still stands. */
export function kuSpCepYanip(): boolean {
  if (!mayChooseLane() || KU.ph !== 'kacis') return false;
  const y = kuYkCepGirOk(S.dist);
  return y?.cep?.l !== undefined && y.st === 'bekle' && S.dist < hitsTo(y) && Math.round(S.lane) < y.cep.l;
}

function lightUp({ x, y, w, h }: Rect): void {
  plate('rgba(46,196,110,0.95)', x, y, w, h, 10);
  strokePath('#eafff2', 3);
  write('▲', x + w / 2, y + h / 2, boldFont(22), '#ffffff', 'center');
}

/** The buttons for the next lane up blink while there is a pocket to enter. */
export function drawPocketHint(): void {
  if (!kuSpCepYanip()) return;
  const { ctx } = shell;
  ctx.globalAlpha = (S.time * BLINKS.rate) % 1 < BLINKS.lit ? 1 : BLINKS.dim;
  lightUp(laneBtnR().up);
  const left = laneBtnL();
  if (left) lightUp(left.up);
  ctx.globalAlpha = 1;
}
