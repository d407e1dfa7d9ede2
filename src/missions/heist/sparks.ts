/** The container's sparks and dust: pixels at the own lane's scale, from the load's front on the road, y downwards. */

import { between, chance, spread } from '../../core/random';
import { shell } from '../../shell/state';
import { msn3KontContacts } from './contacts';
import { MSN3 } from './state';
import { MSN3_CFG as C } from './tuning.data';
import type { Spark } from './types';

/** The load's speed where there is no load, m/s. */
const USUAL_SPEED = 30;
const MOST_PUFFS = 18;
/** Slower than this the container strikes no sparks, m/s. */
const SPARKING_FROM = 3;
/** m/s² from which on speeding up or braking shows in the sparks; lanes a second from which on sliding does. */
const FELT = { along: 0.4, across: 0.25 };

const loadSpeed = (): number => MSN3.K?.v ?? USUAL_SPEED;

const tierFactor = (): number => (shell.GQUAL === 'lo' ? C.sparkLoK : 1);
const msn3SparkK = (): number => (C.sparkBack ? C.sparkK * tierFactor() : 1);
export const msn3SparkCap = (): number =>
  C.sparkBack ? Math.round(C.sparkCap * C.sparkCapK * tierFactor()) : C.sparkCap;

/** Sparks from a blow. */
export function msn3Sparks(count: number, x: number, y: number): void {
  const { sp } = MSN3.fx;
  for (let i = 0; i < count && sp.length < C.sparkCap; i++) {
    sp.push({ x, y, vx: between(-190, 70), vy: between(-260, -40), life: 0, max: between(0.25, 0.5), L: 0.03 });
  }
}

/** A puff of dust. */
export function msn3Smoke(x: number, y: number): void {
  const { sm } = MSN3.fx;
  if (sm.length >= MOST_PUFFS) return;
  const [vx, vy] = [between(-60, -20), between(-26, -14)];
  sm.push({ x, y: Math.max(-6, y), vx, vy, r: between(5, 9), life: 0, max: between(1.1, 1.6) });
}

/** A spark that flies straight back along the road. */
function sparkBack(x: number, y: number, speed: number, seconds: number, trail: number, k: Spark['k']): Spark {
  const angle = ((C.sparkUp + spread(C.sparkSpread)) * Math.PI) / 180;
  const vx = -speed * C.sparkVK * Math.cos(angle);
  const vy = -speed * C.sparkVK * Math.sin(angle);
  const max = seconds * C.sparkLifeK;
  const L = trail * C.sparkLenK;
  return { x, y, vx, vy, life: 0, max, L, k, g: C.sparkG, fl: true, fy: y };
}

/** A burst of them. */
export function msn3SparksBack(count: number, x: number, y: number, pool: Spark[] = MSN3.fx.sp): void {
  const most = msn3SparkCap();
  for (let left = Math.round(count * msn3SparkK()); left > 0 && pool.length < most; left--) {
    const speed = between(160, 380) + 2 * loadSpeed();
    pool.push(sparkBack(x + spread(4), y, speed, between(0.22, 0.47), 0.035, 'drop'));
  }
}

/** A spark that flies to all sides: a slide's across the road, else along it. */
function looseSpark(
  x: number,
  speed: number,
  seconds: number,
  L: number,
  dir: number,
  strength: number,
  k: Spark['k'],
) {
  const spark = { x, y: 0, life: 0, max: seconds, L, k };
  if (k === 'lon') return { ...spark, vx: dir * speed, vy: -between(30, 180) * (0.6 + 0.4 * strength) };
  const vy = dir > 0 ? 25 + between(0, 70) * strength : -(70 + between(0, 170) * (0.5 + strength));
  return { ...spark, vx: spread(80) - 1.2 * loadSpeed(), vy };
}

/** One spark from where the container rubs along the road. */
function msn3SparkDir(x: number, dir: number, strength: number, k: 'lon' | 'lat'): void {
  const { sp } = MSN3.fx;
  if (sp.length >= msn3SparkCap()) return;
  const v = loadSpeed();
  const speed = (90 + 240 * strength + 3.2 * v) * between(0.7, 1.3);
  const seconds = between(0.16, 0.38) + Math.min(0.2, v / 200);
  const trail = 0.022 + Math.min(0.03, v / 1500);
  if (C.sparkBack) sp.push(sparkBack(x, 0, speed, seconds, trail, k));
  else sp.push(looseSpark(x, speed, seconds, trail, dir, strength, k));
}

/** Where along the container's lower edge a spark flies from: mostly its two corners. */
function edgeX(rear: number, front: number): number {
  const draw = Math.random();
  if (draw < 0.4) return rear + between(0, 6);
  return draw < 0.8 ? front - between(0, 6) : between(rear, front);
}

/** The dragged container's sparks: more the faster it is, the harder it speeds up or brakes, and when it slides. */
export function msn3SparkTick(dt: number): void {
  const { K } = MSN3;
  if (!K || K.v <= SPARKING_FROM) return;
  const { rear, front } = msn3KontContacts(K);
  const push = Math.abs(K.acc);
  const felt = push > FELT.along;
  const strength = felt ? Math.min(1, 0.35 + push / 5) : 0.35;
  const perFrame = dt * msn3SparkK();
  for (let n = (C.sparkRate + K.v * C.sparkV + push * C.sparkA) * perFrame; n > 0; n--) {
    if (chance(n)) msn3SparkDir(edgeX(rear, front), felt ? -Math.sign(K.acc) : -1, strength, 'lon');
  }
  const slide = Math.abs(K.latV);
  if (slide <= FELT.across) return;
  for (let n = C.sparkLat * Math.min(1.5, slide) * perFrame; n > 0; n--) {
    if (chance(n)) msn3SparkDir(between(rear, front), Math.sign(K.latV), Math.min(1, slide), 'lat');
  }
}
