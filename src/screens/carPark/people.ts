/** The people of the car park: walking, chatting, and leaning into engine bays. */

import { lerpCol } from '../../core/color';
import { box, disc, fillPath, line, oval, standAt, strokePath, withStops } from '../../render/paint';
import { drawPedestrian } from '../../render/scenery/pedestrian';
import type { Camera } from './geometry';
import { FRONT_WORLD, meetCarGeo, mrnd, offScreen, PARALLAX } from './geometry';
import type { Walker } from './state';
import { MEET, WAITING } from './state';
import type { Sticker } from './sticker';
import { sticker } from './sticker';

const WALKERS = 5;
/** Walkers turn this far from the ends of the world. */
const TURN_MARGIN = 60;
const STRIDE_RATE = 6.5;
const CHAT_SCALE = 2.7;
const LEANER_JACKETS = ['#b5483a', '#41709b', '#c2923a'];

/** The road's figures are stocky so that they read when tiny; here they are large, and slimmed to this share. */
const SLIM = 0.7;

/** Somebody `tall` times the usual height, who looks at the road: seen from behind, and lit from one side. */
function standing(jacket: number, mirrored: boolean, tall: number): Sticker {
  return sticker({ x: -16, y: -80, w: 32, h: 90 }, (c) => {
    c.scale((mirrored ? -SLIM : SLIM) * CHAT_SCALE, tall * CHAT_SCALE);
    c.save();
    c.beginPath();
    c.rect(-8, -19.2, 16, 23);
    c.clip();
    drawPedestrian(0, 0, 0, 1, jacket);
    c.restore();
    box('#c99a74', -1.3, -21, 2.6, 2.2);
    oval('#e8b98f', 0.4, -22.8, 3.2, 2.6);
    oval('#33281f', -0.3, -23.4, 3.3, 2.6);
    c.globalCompositeOperation = 'source-atop';
    const night = withStops(c.createLinearGradient(-6, -8, 6, -14), [
      [0, 'rgba(10,12,28,0.62)'],
      [1, 'rgba(10,12,28,0.08)'],
    ]);
    box(night, -8, -30, 16, 34);
  });
}

/** Who stands beside which car, `along` its width from its left edge. */
const CHATTERS = [
  { car: 13, along: 1.06, draw: standing(1, false, 1) },
  { car: 13, along: 1.16, draw: standing(0, false, 0.92) },
  { car: 16, along: -0.08, draw: standing(2, true, 0.95) },
  { car: 16, along: -0.18, draw: standing(6, true, 1) },
];

const newWalker = (_: unknown, k: number): Walker => ({
  x: 200 + 1800 * mrnd(k + 40),
  y: 306 + 6 * mrnd(k + 60),
  speed: 8 + 7 * mrnd(k + 90),
  dir: k % 2 ? 1 : -1,
  phase: 6 * mrnd(k),
  jacket: k,
});

function walk(walker: Walker, dt: number): void {
  walker.x += walker.dir * walker.speed * dt;
  walker.phase += STRIDE_RATE * dt;
  if (walker.x < TURN_MARGIN) walker.dir = 1;
  if (walker.x > FRONT_WORLD - TURN_MARGIN) walker.dir = -1;
}

/** The back sidewalk's walkers; during a race they stand and watch. */
export function meetPeds(G: Camera, dt: number): void {
  const watching = MEET.drag.ph !== WAITING;
  MEET.peds ??= Array.from({ length: WALKERS }, newWalker);
  for (const walker of MEET.peds) {
    if (!watching) walk(walker, dt);
    const x = walker.x - PARALLAX.walkers * G.cam;
    if (offScreen(x, 0, 20)) continue;
    const ctx = standAt(x, walker.y);
    ctx.scale(SLIM * walker.dir, 1);
    drawPedestrian(0, 0, watching ? 0 : walker.phase, 1.55 + 0.025 * (walker.y - 306), walker.jacket);
    ctx.restore();
  }
}

export function drawChatters(G: Camera): void {
  for (const { car, along, draw } of CHATTERS) {
    const spot = meetCarGeo(car, G);
    const x = spot.x + along * spot.w;
    if (!offScreen(x, 0, 30)) draw(x, spot.base + 4, G.cam);
  }
}

/** Somebody with the feet on (x, y), bent to the left into an engine bay. */
export function meetLeaner(x: number, y: number, scale: number, variety: number): void {
  const jacket = LEANER_JACKETS[variety % LEANER_JACKETS.length];
  const ctx = standAt(x, y, scale);
  ctx.lineCap = 'round';
  oval('rgba(0,0,0,0.3)', 0.5, 0.4, 6, 1.4);
  for (const foot of [-1.2, 3]) {
    line('#2c3648', 3.2, 1, -16, foot, -1.4);
    oval('#14181f', foot - 0.7, -0.5, 2.4, 1.2);
  }
  ctx.beginPath();
  ctx.moveTo(1, -16);
  ctx.quadraticCurveTo(0, -21.5, -6, -22.5);
  strokePath(jacket, 5.4);
  line(lerpCol(jacket, '#000000', 0.25), 2.2, -5.5, -21.5, -9.5, -15.5);
  disc('#e8b98f', -10, -14.8, 1.3);
  disc('#e8b98f', -10.4, -24, 2.6);
  ctx.beginPath();
  ctx.arc(-10.3, -24.2, 2.8, 0.9 * Math.PI, 2.15 * Math.PI);
  fillPath('#2a211b');
  ctx.restore();
}
