/** Where the camera and the cars of the car park stand. */

import type { Point } from '../core/geometry';
import { clamp, TAU } from '../core/math';
import { hash } from '../render/hash';
import { shell } from '../shell/state';
import { CARS } from '../vehicle/cars';
import { S } from '../vehicle/state';
import { MEET_BACK_N, MEET_CARS } from './cars.data';
import { MLITE } from './state';

/** The horizon, and the ground lines of the back and the front row. */
export const MEET_HOR = 205;
export const MEET_BY = 298;
export const MEET_FY = 430;
export const FRONT_WORLD = 2260;
export const FRONT_STEP = 242;

/** The share of the camera's travel that each layer makes; the front row makes all of it. */
export const PARALLAX = { sky: 0.22, back: 0.72, walkers: 0.74, centreLine: 0.86 };

export const THUMB_W = 352;
export const THUMB_H = 192;

const SWEEP_SECONDS = 95;
const STILL_CAMERA = 0.38;
/** Lamp anchors are stored in picture pixels times this. */
const ANCHOR_SCALE = 0.115;

type Widths = Readonly<Record<string, number | undefined>>;
const BACK_WIDTHS: Widths = { hatch: 118, honda: 122, rx7: 128, supra: 132, r34: 132 };
const FRONT_WIDTHS: Widths = { hatch: 192, honda: 198, rx7: 206, supra: 214, r34: 214 };

/** The scene's chance: the same in every launch. */
export const mrnd = hash;

/** The camera's whole travel and its place; the widths of the front and the back row's world. */
export interface Camera {
  pan: number;
  cam: number;
  FW: number;
  BW: number;
}

/** A car's left edge on the screen, its width and its ground line. The front row is mirrored and faces left. */
export interface Spot {
  x: number;
  w: number;
  base: number;
  flip: boolean;
  front: boolean;
}

const CAMERA: Camera = { pan: 0, cam: 0, FW: FRONT_WORLD, BW: 0 };

const SPOTS = MEET_CARS.map(({ k }, i): Spot => {
  const front = i >= MEET_BACK_N;
  const w = front ? (FRONT_WIDTHS[k] ?? 205) : (BACK_WIDTHS[k] ?? 125);
  return { x: 0, w, base: front ? MEET_FY : MEET_BY, flip: front, front };
});

/** The camera now, or that of the still picture. It is always the same record. */
export function meetGeo(still = MLITE.statik === 1): Camera {
  const pan = Math.max(0, FRONT_WORLD - shell.DW);
  CAMERA.pan = pan;
  CAMERA.cam = pan * (still ? STILL_CAMERA : 0.5 - 0.5 * Math.cos((TAU * S.time) / SWEEP_SECONDS));
  CAMERA.BW = shell.DW + PARALLAX.back * pan;
  return CAMERA;
}

export const backStep = (G: Camera): number => (G.BW - 170) / (MEET_BACK_N - 1);

/** Where parked car `index` stands; each car has one record, updated in place. */
export function meetCarGeo(index: number, G: Camera): Spot {
  const i = clamp(index, 0, SPOTS.length - 1);
  const spot = SPOTS[i];
  spot.x = spot.front ? 64 + FRONT_STEP * (i - MEET_BACK_N) - G.cam : 30 + i * backStep(G) - PARALLAX.back * G.cam;
  return spot;
}

/** How far the camera has moved a car's row. */
export const rowShift = (spot: Spot, G: Camera): number => (spot.front ? G.cam : PARALLAX.back * G.cam);

export const offScreen = (x: number, w: number, margin: number): boolean => x + w < -margin || x > shell.DW + margin;

/** Where the tyres touch the ground, as a share of the picture's height. */
export function meetGround(k: string): number {
  const { wheels, wr, H } = CARS[k];
  return (Math.max(wheels[0][1], wheels[1][1]) + wr) / H;
}

export const pictureHeight = (w: number): number => (w * THUMB_H) / THUMB_W;

/** The top edge of a car's picture that is `w` wide and stands on `base`. */
export const pictureTop = (k: string, w: number, base: number): number => base - meetGround(k) * pictureHeight(w);

export const LAMPS = ['light', 'rlight'] as const;
const LAMP: Point = { x: 0, y: 0 };

/** A car's head or tail lamp on the screen; always the same record. */
export function lampPoint(k: string, { x, w, base, flip }: Spot, lamp: (typeof LAMPS)[number]): Point {
  const C = CARS[k];
  const along = ((C[lamp][0] / ANCHOR_SCALE + C.ox) * w) / C.W;
  LAMP.x = flip ? x + w - along : x + along;
  LAMP.y = pictureTop(k, w, base) + ((C[lamp][1] / ANCHOR_SCALE + C.oy) * pictureHeight(w)) / C.H;
  return LAMP;
}

/** What lies no farther than this beyond the screen's edge is painted ahead. */
export const COMING_INTO_VIEW = 80;
