/** The take-off as a scene of its own, where the final camera could not be started. */

import { shell } from '../../../../shell/state';
import { KU } from '../../state';
import type { Plane } from '../../types';
import { drawScreenFrame } from '../screenFrame';
import { drawStagedBackdrop } from './backdrop';
import { drawStagedPlane, stepFlight } from './flight';
import { drawNearRidge } from './nearRidge';
import { drawStagedRoad } from './road';
import { readStage, stage } from './view';

const SHAKE = { from: 2.2, seconds: 3.2, reach: 2.2 };

function enterCamera(): void {
  const { ctx } = shell;
  const { t, W, H, dutch } = stage;
  const share = (t - SHAKE.from) / SHAKE.seconds;
  const k = share > 0 && share < 1 ? SHAKE.reach * Math.sin(Math.PI * share) : 0;
  ctx.translate(Math.sin(37 * t) * k + W / 2, Math.cos(29 * t) * 0.8 * k + H / 2);
  ctx.rotate(dutch);
  ctx.translate(-W / 2, -H / 2);
}

function drawScene(plane: Plane): void {
  const { ctx } = shell;
  const { W, H } = stage;
  ctx.save();
  try {
    ctx.beginPath();
    ctx.rect(0, 0, W, H);
    ctx.clip();
    enterCamera();
    drawStagedBackdrop();
    drawStagedRoad();
    drawStagedPlane(plane);
    drawNearRidge();
  } finally {
    ctx.restore();
  }
}

export function kuSinCiz(): boolean {
  if (!KU.P) return false;
  readStage();
  stepFlight();
  drawScene(KU.P);
  const { t, W, H } = stage;
  drawScreenFrame(
    {
      key: 'cargoStagedEdges',
      area: { x: 0, y: 0, w: W, h: H },
      ...{ clear: 0.35 * H, dark: 0.62 * W, vignette: 0.5 },
      ...{ bar: 0.075 * H, end: 0.92, hint: 16 },
    },
    t,
  );
  KU.sinOv = true;
  return true;
}
