/** The two halves of the cable, which whip apart when it is cut. */

import type { Point } from '../../../../core/geometry';
import { clamp } from '../../../../core/math';
import { CABLE_PARTS, type Cable } from '../../../harpoon/cable';

/** A point, where it was a step before, and its distance from the one before it. */
interface Node extends Point {
  px: number;
  py: number;
  rest: number;
}

/** From the launcher to the cut, and from the cut to the car; `t` is the mission time of the last step. */
export interface Rope {
  a: Node[];
  b: Node[];
  t: number;
}

/** Steps a second. */
export const ROPE_RATE = 90;
const GRAVITY = 1500;
const DRAG = 0.985;
const PASSES = 4;

type Velocity = (i: number, count: number) => readonly [x: number, y: number];

function half(cable: Cable, from: number, to: number, velocity: Velocity): Node[] {
  const nodes: Node[] = [];
  const count = to - from + 1;
  for (let i = 0; i < count; i++) {
    const [x, y] = [cable[2 * (from + i)], cable[2 * (from + i) + 1]];
    const [vx, vy] = velocity(i, count);
    const before = nodes[i - 1];
    const rest = before ? Math.hypot(x - before.x, y - before.y) : 0;
    nodes.push({ x, y, px: x - vx / ROPE_RATE, py: y - vy / ROPE_RATE, rest });
  }
  return nodes;
}

/** Cuts a cable at a share of its length. */
export function kuEgIpKur(cable: Cable, cutAt: number, k: number, t: number): Rope {
  const cut = clamp(Math.round(cutAt * CABLE_PARTS), 2, CABLE_PARTS - 2);
  const whip: Velocity = (i, count) => [(-360 * k * i) / count, (-150 * k * i) / count];
  const drop: Velocity = (i, count) => [60 * k * (1 - i / count), 40 * k * (1 - i / count)];
  return { a: half(cable, 0, cut, whip), b: half(cable, cut, CABLE_PARTS, drop), t };
}

function fall(node: Node, k: number, dt: number, ground: number): void {
  const vx = (node.x - node.px) * DRAG;
  const vy = (node.y - node.py) * DRAG;
  node.px = node.x;
  node.py = node.y;
  node.x += vx;
  node.y += vy + GRAVITY * k * dt * dt;
  if (node.y <= ground) return;
  node.y = ground;
  node.px = node.x - vx / 2;
}

function pin(node: Node, to: Point | null): void {
  if (to) {
    node.x = to.x;
    node.y = to.y;
  }
}

/** Moves two neighbours to their distance. */
function relax(a: Node, b: Node, aHeld: boolean, bHeld: boolean): void {
  const dx = b.x - a.x;
  const dy = b.y - a.y;
  const length = Math.hypot(dx, dy) || 1;
  const share = (length - b.rest) / length / 2;
  if (!aHeld) {
    a.x += dx * share;
    a.y += dy * share;
  }
  if (!bHeld) {
    b.x -= dx * share;
    b.y -= dy * share;
  }
}

/** One step; the ends are held at these points, if any. */
export function kuEgIpAdim(
  { a, b }: Rope,
  launcher: Point | null,
  car: Point | null,
  k: number,
  dt: number,
  ground: number,
): void {
  const last = b.length - 1;
  for (const node of a) fall(node, k, dt, ground);
  for (const node of b) fall(node, k, dt, ground);
  pin(a[0], launcher);
  pin(b[last], car);
  for (let pass = 0; pass < PASSES; pass++) {
    for (let i = 1; i < a.length; i++) relax(a[i - 1], a[i], i === 1 && launcher !== null, false);
    for (let i = 1; i <= last; i++) relax(b[i - 1], b[i], false, i === last && car !== null);
    pin(a[0], launcher);
    pin(b[last], car);
  }
}
