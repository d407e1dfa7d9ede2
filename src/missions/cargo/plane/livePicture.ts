/** The plane from its pictures: a body for each angle of bank, and all that moves on it. */

import { clamp } from '../../../core/math';
import { cache } from '../../../shell/cache';
import { box, fillPath, strokePath, verticalGradient } from '../../../shell/draw/shapes';
import { shell } from '../../../shell/state';
import { newSurface, withContext } from '../../../shell/surface';
import { KU_SPR_IMG } from '../memory/images';
import { PLANE_POINTS as K, KU_SPRITE, type Spot } from '../planeModel/model.data';
import type { Plane } from '../types';
import { gearOf } from './mesh';
import { drawPropellers } from './propellers';
import { kuCanliHazir, kuRollIki, kuRollKare, kuSprCiz, kuSprHazir, kuTakimSpr, spriteScale } from './sprites';

const DEG = Math.PI / 180;
/** The gear's doors: hinge and length, m; a negative one reaches backwards. */
const DOORS = [
  [14.9, 0.9, 0.7],
  [17.7, 0.9, -0.7],
  [26, 1.15, 0.5],
] as const;
/** The ramp is wide open to the eye from 1 over this. */
const BAY_OPENS = 2.5;

/** The body is put together here, where nothing else is shaded with it. */
const KU_OFF = cache<'body', CanvasRenderingContext2D>({ scope: 'drive' });

function offscreen(width: number, height: number): CanvasRenderingContext2D {
  const c = KU_OFF.get('body');
  if (c?.canvas.width !== width || c.canvas.height !== height) return KU_OFF.keep('body', newSurface(width, height));
  c.clearRect(0, 0, width, height);
  return c;
}

function drawDoors(s: number, gear: number): void {
  if (gear <= 0.02 || gear >= 0.98) return;
  const { ctx } = shell;
  for (const [x, y, length] of DOORS) {
    ctx.save();
    ctx.translate(x * s, -y * s);
    ctx.rotate(Math.sign(length) * Math.sin(gear * Math.PI) * 1.2);
    box('#4c5259', Math.min(0, length * s), 0, Math.abs(length) * s, 3);
    ctx.restore();
  }
}

function copy(id: string, x: number, y: number, w: number, scale: number, alpha = 1): void {
  const image = KU_SPR_IMG.get(id);
  if (!image || alpha <= 0) return;
  const { ctx } = shell;
  const before = ctx.globalAlpha;
  ctx.globalAlpha = before * alpha;
  ctx.drawImage(image.surface, x, y, w, image.h * scale);
  ctx.globalAlpha = before;
}

/** The lower of two frames stays whole while the other fades in, so the body never shows through. */
function drawBanked(roll: number, nearest: string, x: number, y: number, w: number, scale: number): void {
  const [below, above, weight] = kuRollIki(roll);
  if (weight > 0.02 && weight < 0.98 && kuSprHazir(below) && kuSprHazir(above)) {
    copy(below, x, y, w, scale);
    copy(above, x, y, w, scale, weight);
    return;
  }
  const wanted = weight >= 0.98 ? above : below;
  copy(kuSprHazir(wanted) ? wanted : kuSprHazir(below) ? below : nearest, x, y, w, scale);
}

function drawLevel(open: number, x: number, y: number, w: number, scale: number): void {
  if (open < 0.999) copy('canli_kapali', x, y, w, scale, 1 - open);
  if (open > 0.001) copy(kuSprHazir('canli_acik') ? 'canli_acik' : 'canli_kapali', x, y, w, scale, open);
}

/** Darkens the opening behind the ramp, on the body only. */
function darkenBay([left, top]: Spot, s: number, open: number): void {
  const { ctx } = shell;
  ctx.save();
  ctx.globalCompositeOperation = 'source-atop';
  ctx.globalAlpha = Math.min(0.8, open);
  ctx.beginPath();
  for (const [x, y] of K.bolme) ctx.lineTo((x - left) * s, (top - y) * s);
  fillPath('#2a2f36');
  ctx.restore();
}

/** A banking body catches more light from above, or less. */
function shadeBank(roll: number, width: number, height: number): void {
  const { ctx } = shell;
  const bank = clamp(roll / 4, -1, 1);
  ctx.save();
  ctx.globalCompositeOperation = 'source-atop';
  const light = verticalGradient(0, height, [
    [0, `rgba(255,255,255,${0.1 + 0.08 * bank})`],
    [0.55, 'rgba(0,0,0,0)'],
    [1, `rgba(0,0,0,${0.16 - 0.08 * bank})`],
  ]);
  box(light, 0, 0, width, height);
  ctx.restore();
}

function drawBody(P: Plane, s: number, fine: boolean): void {
  const banked = kuSprHazir('r_0');
  const frame = banked ? kuRollKare(P.roll) : 'canli_kapali';
  const image = KU_SPR_IMG.get(frame);
  const corner = (KU_SPRITE[frame] ?? KU_SPRITE.r_0)?.ofset;
  if (!image || !corner) return;
  const scale = spriteScale(frame, s);
  const open = Math.min(1, BAY_OPENS * P.ramp);
  const width = image.w * scale;
  const height = (banked ? image.h : Math.max(image.h, KU_SPR_IMG.get('canli_acik')?.h ?? 0)) * scale;
  const paint = (x: number, y: number) =>
    banked ? drawBanked(P.roll, frame, x, y, width, scale) : drawLevel(open, x, y, width, scale);
  if (!fine) {
    paint(corner[0] * s, -corner[1] * s);
    return;
  }
  const c = offscreen(Math.ceil(width) + 2, Math.ceil(height) + 2);
  withContext(c, () => {
    paint(0, 0);
    if (banked && open > 0.001) darkenBay(corner, s, open);
    shadeBank(P.roll, c.canvas.width, height);
  });
  shell.ctx.drawImage(c.canvas, corner[0] * s, -corner[1] * s);
}

/** Draws a surface of the tail about its hinge. */
function drawHinged(id: string, [x, y]: Spot, s: number, move: (ctx: CanvasRenderingContext2D) => void): void {
  const { ctx } = shell;
  ctx.save();
  ctx.translate(x * s, -y * s);
  move(ctx);
  ctx.translate(-x * s, y * s);
  kuSprCiz(id, s);
  ctx.restore();
}

function drawFlap(angle: number, s: number): void {
  if (angle <= 0.5) return;
  const { ctx } = shell;
  const [x, y] = K.kanatFirar;
  const [length, root, tip] = [2 * s, 0.22 * s, 0.35 * 0.22 * s];
  ctx.save();
  ctx.translate(x * s, -y * s);
  ctx.rotate(-Math.PI - angle * DEG);
  ctx.beginPath();
  ctx.moveTo(0, -root);
  ctx.lineTo(length, -tip);
  ctx.lineTo(length, tip);
  ctx.lineTo(0, root);
  ctx.closePath();
  fillPath(
    verticalGradient(-root, root, [
      [0, '#7a818a'],
      [1, '#3b4047'],
    ]),
  );
  strokePath('rgba(20,22,26,0.5)', 1);
  ctx.restore();
}

/** False without the pictures. */
export function drawLivePicture(P: Plane, s: number, fine: boolean): boolean {
  if (!kuCanliHazir()) return false;
  const gear = gearOf(P);
  kuTakimSpr('takim_ana', s, gear);
  kuTakimSpr('takim_on', s, gear);
  drawDoors(s, gear);
  drawBody(P, s, fine);
  drawHinged('elevator', K.elevatorMentese, s, (ctx) => ctx.rotate(P.elev * DEG));
  drawHinged('rudder', K.rudderMentese, s, (ctx) => ctx.scale(1 - 0.18 * Math.abs(Math.sin(P.rud)), 1));
  drawFlap(P.flapG, s);
  drawPropellers(P, s);
  return true;
}
