/** The people of a level, as tall beside the cars as people are. */

import { standAt } from '../../../shell/draw/shapes';
import { AT_EASE, drawPerson, hipHeight, type Outfit, type Pose, stride } from '../../person';
import { softShadow } from '../../shadow';

/** Jacket colours. */
export const PED_JK = ['#e05548', '#4ea3cd', '#d99e2b'];
// biome-ignore format: one person a line
const OUTFITS: readonly Outfit[] = [
  { jacket: PED_JK[0], trim: '#fff1dc', trousers: '#46597d', shoes: '#e3e6ec', skin: '#e6b995', hair: '#5a2c16', longHair: true },
  { jacket: PED_JK[1], trim: '#f4f6f9', trousers: '#b9ab8e', shoes: '#3a2a1e', skin: '#a9714b', hair: '#15110f' },
  { jacket: PED_JK[2], trim: '#1c1c22', trousers: '#3d5278', shoes: '#e3e6ec', skin: '#dba57c', hair: '#3a2416', cap: '#c9412f' },
];

const moving: Pose = { ...AT_EASE };

export const walking = (phase: number): Pose => stride(moving, phase);

/** An arm raised to a taxi. */
export function hailing(seconds: number): Pose {
  Object.assign(moving, AT_EASE);
  moving.nearArm = 2.1;
  moving.nearForearm = 2.6 + 0.3 * Math.sin(7 * seconds);
  return moving;
}

/** Somebody with the feet on (x, y), facing the oncoming car. */
export function drawPasserBy(x: number, y: number, height: number, who: number, pose: Pose): void {
  softShadow(x, y, 0.24 * height, 0.06 * height, 0.7);
  const ctx = standAt(x, y, height / 100);
  ctx.transform(-1, 0, 0, 1, 0, -hipHeight(pose));
  drawPerson(OUTFITS[who % OUTFITS.length], pose);
  ctx.restore();
}

/** A pedestrian's height at scale 1. */
const PEDESTRIAN_HEIGHT = 27;

/** Draws a figure facing right. It stands at `phase` 0, and walks at any other (radians). */
export function drawPedestrian(x: number, y: number, phase: number, scale: number, jacket: number): void {
  const ctx = standAt(x, y);
  ctx.scale(-1, 1);
  drawPasserBy(0, 0, PEDESTRIAN_HEIGHT * scale, Math.abs(jacket), phase === 0 ? AT_EASE : walking(phase));
  ctx.restore();
}
