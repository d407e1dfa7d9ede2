/** Over the road: how far the next structure is and where to go, and the bars of the slow-motion scene. */

import { clamp01 } from '../../../core/math';
import { _L } from '../../../i18n/text';
import { clipRoadBand } from '../../../render/camera';
import { box, radialGradient, strokePath } from '../../../shell/draw/shapes';
import { writeFitted } from '../../../shell/draw/text';
import { gradG } from '../../../shell/gradients';
import { ROAD_H, ROAD_Y } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { S } from '../../../vehicle/state';
import { kuYkProfil } from '../demolition/slowMotion';
import { isInTriggerLane } from '../demolition/trigger';
import { YK_CFG } from '../demolition/tuning.data';
import type { Demolition, SlowMotion, StandingStructure } from '../demolition/types';
import { KU } from '../state';

const BARS = 0.085;
const SHADE = { from: 0.5 * ROAD_H, to: 0.62 };
/** Left of the mission's own box, whose half width this is, with a gap. */
const WARNING = { w: 140, h: 24, y: 42, fromMiddle: 150 + 8 };

function nextOf({ list }: Demolition): StandingStructure | null {
  let next: StandingStructure | null = null;
  for (const y of list) {
    const ahead = y.x0 - S.dist;
    if (y.st === 'bekle' && ahead > 0 && ahead < YK_CFG.uyariMes && (!next || y.x0 < next.x0)) next = y;
  }
  return next;
}

const sceneOnShow = (): SlowMotion | null => (KU.sp?.bitti === false && KU.sp.yk?.cin) || null;

export function kuYkBant(): number {
  const cin = sceneOnShow();
  return cin ? BARS * ROAD_H * kuYkProfil(cin.t) : 0;
}

/** Darkens the edges of the picture, and narrows it. Under the controls: the lane map stands on its lower edge. */
export function kuYkPerde(): void {
  const cin = sceneOnShow();
  const strength = cin ? kuYkProfil(cin.t) : 0;
  if (strength <= 0.01) return;
  const { ctx, DW } = shell;
  ctx.save();
  clipRoadBand(ctx);
  ctx.globalAlpha = strength;
  const shade = gradG(`yk:sin:${DW}`, () =>
    radialGradient(DW / 2, ROAD_Y + ROAD_H / 2, SHADE.from, SHADE.to * DW, [
      [0, 'rgba(0,0,0,0)'],
      [1, 'rgba(0,0,0,0.38)'],
    ]),
  );
  box(shade, 0, ROAD_Y, DW, ROAD_H);
  ctx.restore();
  const bar = kuYkBant();
  box('#000', 0, ROAD_Y, DW, bar);
  box('#000', 0, ROAD_Y + ROAD_H - bar, DW, bar);
}

function drawPost(x: number, y: number): void {
  box('#ff6b4a', x, y, 6, 16);
  for (const stripe of [4, 12]) box('#f4f6f8', x, y + stripe, 6, 4);
}

function drawTick(x: number, y: number): void {
  const { ctx } = shell;
  ctx.beginPath();
  ctx.moveTo(x - 7, y);
  ctx.lineTo(x - 2, y + 5);
  ctx.lineTo(x + 7, y - 6);
  strokePath('#54ff7a', 3);
}

function drawChevrons(x: number, y: number): void {
  const { ctx } = shell;
  ctx.beginPath();
  for (const top of [y - 5, y + 1]) {
    ctx.moveTo(x - 7, top + 7);
    ctx.lineTo(x, top);
    ctx.lineTo(x + 7, top + 7);
  }
  ctx.globalAlpha = Math.sin(10 * S.time) > 0 ? 1 : 0.45;
  strokePath('#ffffff', 3);
  ctx.globalAlpha = 1;
}

function drawWarning(next: StandingStructure): void {
  const { ctx, DW } = shell;
  const { w, h, y } = WARNING;
  const x = DW / 2 - WARNING.fromMiddle - w;
  const metres = Math.max(0, Math.round(next.x0 - S.dist));
  ctx.save();
  ctx.globalAlpha = clamp01(0.55 + 0.45 * Math.sin(8 * S.time));
  box('#0a0f1a', x, y, w, h);
  drawPost(x + 4, y + 4);
  ctx.globalAlpha = 1;
  writeFitted(`${_L('YAPI')}  ${metres} m`, x + 64, y + 12, 13, '#ffffff', 'center', 96);
  ctx.lineCap = ctx.lineJoin = 'round';
  (isInTriggerLane(next) ? drawTick : drawChevrons)(x + 122, y + 12);
  ctx.restore();
}

export function kuYkHud(yk: Demolition): void {
  const next = nextOf(yk);
  if (next) drawWarning(next);
}
