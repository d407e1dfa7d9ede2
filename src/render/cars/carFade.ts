/** Cars in nearer lanes turn see-through while they cover the own car. */

import { clamp } from '../../core/math';
import type { Box, CarEntry } from '../state';

/** What a car of the traffic, and a rival, fades to. */
export const RC_GHOST_A = 0.45;
export const RC_GHOST_A_MP = 0.55;
/** Share of the own car that must be covered. */
const COVERED = 0.04;

/** Each car's alpha and the game time of its last step. Kept aside, as these records are also sent and saved. */
const RC_FADE = new WeakMap<object, { a: number; t: number }>();

interface WheeledArt {
  ox: number;
  oy: number;
  wheels?: readonly (readonly number[])[];
  tireR?: number;
  wr?: number;
}

/** The screen box of a car drawn at a scale with its origin at (x, y); null without two wheels. */
export function rcBox(art: WheeledArt, scale: number, x: number, y: number): Box | null {
  if (!art.wheels || art.wheels.length < 2) return null;
  const [rear, front] = art.wheels;
  const radius = art.tireR || art.wr || 30;
  const ground = Math.max(rear[1], front[1]) + radius - art.oy;
  return [
    x + (Math.min(rear[0], front[0]) - 1.7 * radius - art.ox) * scale,
    y + (ground - 4.2 * radius) * scale,
    x + (Math.max(rear[0], front[0]) + 1.7 * radius - art.ox) * scale,
    y + ground * scale,
  ];
}

function covers(box: Box, ownBox: Box): boolean {
  const w = Math.min(box[2], ownBox[2]) - Math.max(box[0], ownBox[0]);
  const h = Math.min(box[3], ownBox[3]) - Math.max(box[1], ownBox[1]);
  return w > 0 && h > 0 && w * h >= COVERED * (ownBox[2] - ownBox[0]) * (ownBox[3] - ownBox[1]);
}

function ease(record: object, target: number, now: number): number {
  let fade = RC_FADE.get(record);
  if (!fade) {
    fade = { a: 1, t: now };
    RC_FADE.set(record, fade);
  }
  fade.a += (target - fade.a) * Math.min(1, clamp(now - fade.t, 0, 0.1) * 9);
  fade.t = now;
  if (Math.abs(target - fade.a) < 0.01) fade.a = target;
  return fade.a;
}

/** Sets `ga` of every car in a list sorted far to near; with `off` all return to solid. */
export function rcFadeApply(cars: readonly CarEntry[], off: boolean, now: number): void {
  let ownBox: Box | null | undefined;
  for (const entry of cars) {
    if (entry.own) {
      entry.ga = 1;
      ownBox = entry.box;
      continue;
    }
    const target = !off && ownBox && entry.box && covers(entry.box, ownBox) ? (entry.gA ?? RC_GHOST_A) : 1;
    entry.ga = entry.st ? ease(entry.st, target, now) : target;
  }
}
