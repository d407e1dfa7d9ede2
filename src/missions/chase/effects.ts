/** Sparks, smoke and debris about the thief's car, in design units from it. */

import { between, chance, spread } from '../../core/random';
import { MSN } from './state';
import type { Debris, Spark } from './types';

const MOST_SPARKS = 24;
const MOST_PUFFS = 18;
/**
 * Added to `vy` per second. Positive `y` points down and 0 is the ground, so upward speeds are
 * negative.
 */
const GRAVITY = { spark: 900, debris: 700 };
const DEBRIS_LIFE = 5;
/** What a bounce keeps of the speeds, and the speed below which the piece lies still. */
const BOUNCE = { up: 0.45, along: 0.6, least: 20 };

export function msnSparks(count: number, x: number, y: number): void {
  const { sp } = MSN.fx;
  // A full list cuts the burst short: with 20 sparks alive, a call for 8 adds 4.
  for (let i = 0; i < count && sp.length < MOST_SPARKS; i++) {
    sp.push({ x, y, vx: spread(130) - 60, vy: between(-260, -40), life: 0, max: between(0.25, 0.5) });
  }
}

/** The two bodies grind. */
export function msnSqSparks(dt: number): void {
  // Scaling by `dt` keeps the rate about the same at any frame rate: near 0.47 a frame at 60
  // frames a second.
  if (chance(28 * dt)) msnSparks(2, between(-20, 40), -4);
}

export function puffSmoke(dust: boolean): void {
  if (MSN.fx.sm.length >= MOST_PUFFS) return;
  const motion = { x: between(-40, -10), y: -14, vx: between(-60, -20), vy: between(-55, -30) };
  MSN.fx.sm.push({ ...motion, r: between(5, 9), life: 0, max: between(1.1, 1.6), dust });
}

/**
 * The list has no limit here, and pieces with `kal` are not removed by `msnFxTick`, so callers
 * must keep their number small.
 */
export function fling(piece: Omit<Debris, 'rot' | 'life'>): void {
  MSN.fx.db.push({ ...piece, rot: 0, life: 0 });
}

function fly(item: Omit<Spark, 'max'>, gravity: number, dt: number): void {
  item.life += dt;
  item.vy += gravity * dt;
  item.x += item.vx * dt;
  item.y += item.vy * dt;
}

/**
 * Survivors move to the front of the same array, in order, and the tail is cut off. `kept` never
 * overtakes the item being read, so nothing unread is overwritten.
 */
function drift(items: Spark[], gravity: number, dt: number): void {
  let kept = 0;
  for (const item of items) {
    fly(item, gravity, dt);
    if (item.life <= item.max) items[kept++] = item;
  }
  items.length = kept;
}

function tumble(piece: Debris, dt: number): void {
  fly(piece, GRAVITY.debris, dt);
  piece.rot += piece.vr * dt;
  if (piece.y <= 0) return;
  // Judged by the speed after the bounce: landing at 40 would leave 18, so the piece stops;
  // landing at 100 sends it up at 45.
  const rests = piece.vy * BOUNCE.up < BOUNCE.least;
  piece.y = 0;
  piece.vy *= rests ? 0 : -BOUNCE.up;
  piece.vx *= rests ? 0 : BOUNCE.along;
  piece.vr *= rests ? 0 : BOUNCE.along;
}

/** Moves a piece of the thief's car that stays on the road. */
function tumbleOnRoad(piece: Debris, dt: number): void {
  let { vw = 0 } = piece;
  piece.wp = (piece.wp ?? 0) + vw * dt;
  piece.y += piece.vy * dt;
  piece.vy += 700 * dt;
  piece.rot += piece.vr * dt;
  if (piece.y > 0) {
    piece.y = 0;
    piece.vy *= Math.abs(0.4 * piece.vy) < 25 ? 0 : -0.4;
    piece.vr *= 0.6;
    // The floor of 0 keeps a step longer than 0.25 s from reversing the piece.
    vw *= Math.max(0, 1 - 4 * dt);
  }
  if (piece.y === 0 && piece.vy === 0) {
    vw = Math.max(0, vw - 7 * dt);
    piece.vr *= Math.max(0, 1 - 6 * dt);
  }
  piece.vw = vw;
}

export function msnFxTick(dt: number): void {
  const { sp, sm, db } = MSN.fx;
  drift(sp, GRAVITY.spark, dt);
  drift(sm, 0, dt);
  let kept = 0;
  for (const piece of db) {
    if (piece.kal) tumbleOnRoad(piece, dt);
    else tumble(piece, dt);
    // `tumbleOnRoad` does not advance `life`, so `kal` alone decides that such a piece stays.
    if (piece.kal || piece.life <= DEBRIS_LIFE) db[kept++] = piece;
  }
  db.length = kept;
}
