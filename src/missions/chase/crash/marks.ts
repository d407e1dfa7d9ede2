/** Smoke, sparks, flash and dents of a crash. They are functions of time, and keep no particles. */

import { drawSpark } from '../../../crash3d/sparks';
import { puffSprite } from '../../../crash3d/view';
import { drawLonePuff } from '../../../render/fx/smoke/picture';
import { line, polygon, type Stops, standAt } from '../../../shell/draw/shapes';
import { shell } from '../../../shell/state';
import { CAR_UNIT, type Car } from '../../../vehicle/cars';
import { S } from '../../../vehicle/state';
import { MSN } from '../state';
import { bodyMiddle, standOnCar } from './frame';

const SMOKE = '#3a3e46';
/** A disc with a soft edge. */
const FLASH: Stops = [
  [0, 'rgba(255,255,255,1)'],
  [0.55, 'rgba(255,255,255,0.85)'],
  [1, 'rgba(255,255,255,0)'],
];
/** Cosines: of the lean up to which a car stands on its wheels, and of the turn up to which it is seen from its side. */
const LEVEL = 0.93;
const SIDE_ON = 0.4;
const DENT = [-8, 6, 11, 1, 8, 15, -7, 16];

/** A spark that flies from a point at an angle, and is `length` away. */
function ray(x: number, y: number, angle: number, length: number, age: number): void {
  const dx = length * Math.cos(angle);
  const dy = length * Math.sin(angle);
  drawSpark(x + 1.2 * dx, y + 1.2 * dy, x + 0.3 * dx, y + 0.3 * dy, age);
}

export function msnPlDuman(x: number, y: number, t: number, strength: number): void {
  const ctx = standAt(x, y);
  for (let i = 0; i < 5; i++) {
    const age = (0.6 * t + 0.2 * i) % 1;
    ctx.globalAlpha = 0.9 * (1 - age) * strength;
    drawLonePuff(5 * Math.sin(5 * age + i) - 26 * age, -6 - 36 * age, 6 + 20 * age, i, SMOKE);
  }
  ctx.restore();
}

export function msnPlKivilcim(x: number, ground: number, strength: number): void {
  if (strength <= 0) return;
  const ctx = standAt(x, ground);
  ctx.globalAlpha = strength;
  for (let i = 0; i < 8; i++) {
    const angle = -2.6 + 0.32 * i + 0.15 * Math.sin(31 * S.time + i);
    ray((i - 4) * 7, 0, angle, (8 + 5 * (i % 3)) * (1.3 - 0.4 * strength), 1 - strength);
  }
  ctx.restore();
}

export function drawFlash(x: number, y: number, radius: number, alpha: number): void {
  if (alpha <= 0) return;
  const { ctx } = shell;
  ctx.save();
  ctx.globalCompositeOperation = 'lighter';
  ctx.globalAlpha = alpha;
  ctx.drawImage(puffSprite(FLASH, 1), x - radius, y - radius, 2 * radius, 2 * radius);
  ctx.restore();
}

/** The dented, smoking nose, in the car's own frame. A crush draws a front of its own. */
export function msnKazaOwn({ hoodP }: Car): void {
  if (!MSN.kaza || MSN.kaza.tip === 'ezil') return;
  const { t } = MSN.kaza;
  const ctx = standAt(hoodP[0], hoodP[1]);
  polygon('rgba(12,13,16,0.66)', DENT);
  line('rgba(0,0,0,0.8)', 1, -5, 4, 7, 13);
  line('rgba(0,0,0,0.8)', 1, 6, 3, -3, 14);
  for (let i = 0; i < 6; i++) {
    const age = (0.55 * t + 0.17 * i) % 1;
    ctx.globalAlpha = 0.9 * (1 - age);
    drawLonePuff(4 * Math.sin(5 * age + i), -34 * age, 4 + 15 * age, i, SMOKE);
  }
  ctx.globalAlpha = Math.max(0, 1 - t);
  for (let i = 0; t < 1 && i < 7; i++)
    ray(10, 8, -1.2 + 0.5 * i + 0.2 * Math.sin(40 * t + i), 5 + 14 * t + 3 * (i % 3), t);
  ctx.restore();
}

/** The car's model has no such marks: it wears them whenever it is on its wheels. Angles are radians. */
export function markModel(own: Car, x: number, y: number, roll: number, yaw: number, pitch: number): void {
  const turned = Math.cos(yaw);
  if (Math.min(Math.cos(roll), Math.cos(pitch)) < LEVEL || turned < SIDE_ON) return;
  const ctx = standOnCar(own, x, y);
  const middle = bodyMiddle(own) * CAR_UNIT;
  ctx.transform(turned, 0, 0, 1, middle * (1 - turned), 0);
  msnKazaOwn(own);
  ctx.restore();
}
