/** The people of the car park: walking, chatting, and leaning into engine bays. */

import { mod, TAU } from '../core/math';
import { bake } from '../render/bake';
import type { Outfit, Pose } from '../render/person';
import { AT_EASE, drawPerson, hipHeight, stride } from '../render/person';
import type { Sticker } from '../render/sticker';
import { sticker } from '../render/sticker';
import { box, oval, verticalGradient } from '../shell/draw/shapes';
import { shell } from '../shell/state';
import { returnSurface } from '../shell/surface';
import type { Camera } from './geometry';
import { COMING_INTO_VIEW, FRONT_WORLD, meetCarGeo, mrnd, offScreen, PARALLAX } from './geometry';
import type { Walker } from './state';
import { MEET, WAITING } from './state';

const WALKERS = 5;
/** Walkers turn this far from the ends of the world. */
const TURN_MARGIN = 60;
/** Pictures in two steps, and the ground that these cover. */
const STRIDE = { pictures: 16, length: 26 };
/** How tall people are beside the front row and on the back sidewalk. */
export const TALL = { front: 80, back: 50 };
/** What a person of height 100 needs around the feet. */
const ROOM = { x: -34, y: -106, w: 92, h: 112 };
const RIM_LIGHT = '#ffb9d8';

// biome-ignore format: one person a line
const OUTFITS: readonly Outfit[] = [
  { jacket: '#b8402f', trim: '#f1e6d4', trousers: '#27324a', shoes: '#e3e6ec', skin: '#dba57c', hair: '#1f1713' },
  { jacket: '#2f6fa6', trim: '#2f6fa6', trousers: '#1e222d', shoes: '#c9412f', skin: '#a9714b', hair: '#15110f', cap: '#e8e4da', hood: true },
  { jacket: '#cf9a35', trim: '#1c1c22', trousers: '#33405c', shoes: '#1b1e27', skin: '#e6b995', hair: '#3a2416', cap: '#1d212c' },
  { jacket: '#d9d6d0', trim: '#d2407e', trousers: '#1c1f2a', shoes: '#e3e6ec', skin: '#e6b995', hair: '#6b3219', longHair: true },
  { jacket: '#2c8a78', trim: '#2c8a78', trousers: '#3b3f4a', shoes: '#e3e6ec', skin: '#8a5a3b', hair: '#120f0e', hood: true },
  { jacket: '#7b3fa6', trim: '#f1e6d4', trousers: '#3d5278', shoes: '#1b1e27', skin: '#dba57c', hair: '#c99b52', longHair: true },
  { jacket: '#2a2d38', trim: '#ff8a3c', trousers: '#46597d', shoes: '#8a5a33', skin: '#cf9770', hair: '#1a1412', sunglasses: true },
];

// biome-ignore format: one pose a line
const POSES = {
  handsInPockets: { ...AT_EASE, lean: -0.06, nearArm: -0.42, nearForearm: 0.62, farArm: -0.3, farForearm: 0.5 },
  explaining: { ...AT_EASE, nod: 0.06, nearThigh: -0.06, nearShin: -0.1, farThigh: 0.2, farShin: 0.06, nearArm: -0.12, nearForearm: 1.9 },
  armsFolded: { ...AT_EASE, lean: -0.07, nod: 0.08, nearThigh: 0.24, nearShin: -0.16, nearArm: -0.04, nearForearm: 1.85, farForearm: 1.7 },
  pointing: { ...AT_EASE, lean: 0.02, nod: 0.14, nearArm: -0.36, nearForearm: 0.55, farArm: 0.95, farForearm: 1.3 },
  leaning: { lean: 0.98, nod: 1.05, nearThigh: 0.22, nearShin: 0, farThigh: -0.1, farShin: -0.3, nearArm: -0.15, nearForearm: 1.15, farArm: 0.4, farForearm: 1.3 },
} satisfies Record<string, Pose>;

/** Somebody with the feet on the origin, facing `dir`: darker towards the ground, and edged by the city's light. */
function paintAtNight(outfit: Outfit, pose: Pose, tall: number, dir: number): void {
  const { ctx, RS } = shell;
  const pixels = (RS * tall) / 100;
  const hips = hipHeight(pose);
  const tinted = (draw: (c: CanvasRenderingContext2D) => void, tint: () => string | CanvasGradient) =>
    bake(ROOM.w * pixels, ROOM.h * pixels, pixels, (c) => {
      c.translate(-ROOM.x, -ROOM.y - hips);
      draw(c);
      c.globalCompositeOperation = 'source-atop';
      box(tint(), ROOM.x, ROOM.y, ROOM.w, 2 * ROOM.h);
    });
  const body = tinted(
    () => drawPerson(outfit, pose),
    () =>
      verticalGradient(-50, 52, [
        [0, 'rgba(24,16,56,0.1)'],
        [1, 'rgba(8,10,28,0.42)'],
      ]),
  );
  const [w, h] = [body.width / pixels, body.height / pixels];
  const edge = tinted(
    (c) => c.drawImage(body, ROOM.x, ROOM.y + hips, w, h),
    () =>
      verticalGradient(-50, 30, [
        [0, RIM_LIGHT],
        [1, '#2b3560'],
      ]),
  );
  ctx.save();
  ctx.scale((dir * tall) / 100, tall / 100);
  oval('rgba(0,0,0,0.45)', 2, 0, 17, 3);
  ctx.drawImage(edge, ROOM.x - 0.8, ROOM.y - 0.6, w, h);
  ctx.drawImage(body, ROOM.x, ROOM.y, w, h);
  ctx.restore();
  returnSurface(edge);
  returnSurface(body);
}

function person(outfit: number, pose: Pose, tall: number, dir: number): Sticker {
  const area = { x: -0.45 * tall, y: -1.06 * tall, w: 0.9 * tall, h: 1.12 * tall };
  return sticker(area, () => paintAtNight(OUTFITS[outfit], pose, tall, dir));
}

/** Who stands beside which car, `along` its width from its left edge. */
const CHATTERS = [
  { car: 13, along: 0.99, draw: person(1, POSES.explaining, TALL.front, 1) },
  { car: 13, along: 1.14, draw: person(3, POSES.handsInPockets, 0.94 * TALL.front, -1) },
  { car: 16, along: -0.18, draw: person(6, POSES.handsInPockets, TALL.front, 1) },
  { car: 16, along: -0.08, draw: person(5, POSES.pointing, 0.94 * TALL.front, 1) },
];

/** A walker's pictures, for one direction. */
function gait(outfit: number, dir: number): { standing: Sticker; walking: Sticker[] } {
  const tall = TALL.back * (OUTFITS[outfit].longHair ? 0.94 : 1);
  const walking = Array.from({ length: STRIDE.pictures }, (_, n) =>
    person(outfit, stride({ ...AT_EASE }, (TAU * n) / STRIDE.pictures), tall, dir),
  );
  return { standing: person(outfit, POSES.armsFolded, tall, dir), walking };
}
const GAITS = Array.from({ length: WALKERS }, (_, k) => ({ left: gait(k, -1), right: gait(k, 1) }));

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
  walker.phase += (TAU * walker.speed * dt) / STRIDE.length;
  if (walker.x < TURN_MARGIN) walker.dir = 1;
  if (walker.x > FRONT_WORLD - TURN_MARGIN) walker.dir = -1;
}

/** Each walker's last picture. It stays until the next one has been painted between frames. */
const shown: Sticker[] = [];

function drawWalker({ jacket, y }: Walker, next: Sticker, x: number): void {
  if (next.isPainted() || !shown[jacket]?.isPainted()) shown[jacket] = next;
  shown[jacket](x, y + 3);
}

/** The back sidewalk's walkers; during a race they stand and watch. */
export function meetPeds(G: Camera, dt: number): void {
  const watching = MEET.drag.ph !== WAITING;
  MEET.peds ??= Array.from({ length: WALKERS }, newWalker);
  for (const walker of MEET.peds) {
    if (!watching) walk(walker, dt);
    const x = walker.x - PARALLAX.walkers * G.cam;
    if (offScreen(x, 0, COMING_INTO_VIEW)) continue;
    const { standing, walking } = GAITS[walker.jacket][walker.dir > 0 ? 'right' : 'left'];
    const step = Math.floor(mod(walker.phase / TAU, 1) * STRIDE.pictures);
    if (!offScreen(x, 0, 20)) drawWalker(walker, watching ? standing : walking[step], x);
    walking[step].expect();
    walking[(step + 1) % STRIDE.pictures].expect();
    standing.expect();
  }
}

/** What draws each of them. */
export const CHATTING = CHATTERS.map(({ car, along, draw }) => (G: Camera): void => {
  const spot = meetCarGeo(car, G);
  const x = spot.x + along * spot.w;
  if (!offScreen(x, 0, 40)) draw(x, spot.base + 6, G.cam);
  else if (!offScreen(x, 0, COMING_INTO_VIEW)) draw.expect();
});

/** Somebody with the feet on (x, y), bent to the left into an engine bay. */
export function meetLeaner(x: number, y: number, tall: number, variety: number): void {
  const { ctx } = shell;
  ctx.save();
  ctx.translate(x, y);
  paintAtNight(OUTFITS[variety % OUTFITS.length], POSES.leaning, tall, -1);
  ctx.restore();
}
