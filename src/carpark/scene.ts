/*
 * Draws the live car park from an ordered list of painters that share one camera and one time
 * step. Each frame runs the list from back to front, so that later painters cover earlier ones,
 * and then calls fillCarPark. The still picture uses the same list, in the same order, without the
 * painters that move. The menu's shade stands apart from the list and is drawn by its own call.
 */
import { clamp } from '../core/math';
import { keptGradient } from '../render/bake';
import { box, withStops } from '../shell/draw/shapes';
import { shell } from '../shell/state';
import { S } from '../vehicle/state';
import { MEET_BACK_N, MEET_CARS } from './cars.data';
import { meetDrag } from './dragRace';
import { meetRevs, meetSmoke } from './exhaust';
import type { Camera } from './geometry';
import { meetGeo } from './geometry';
import { drawFrontParkingLines, drawGround, shadeBottom } from './ground';
import { meetCar } from './parkedCar';
import { CHATTING, meetPeds } from './people';
import { drawCityReflection, drawFarCity } from './skyline';
import { MEET } from './state';
import { fillCarPark } from './thumbnails';

const LONGEST_STEP = 0.05;
const MENU_SHADE_W = 520;

type Part = (G: Camera, dt: number) => void;

const parked = (i: number): Part => {
  return (G) => meetCar(i, G);
};
/**
 * MEET_CARS has to list the back row first, because SCENE splits these painters at MEET_BACK_N.
 */
const PARKED = MEET_CARS.map((_, i) => parked(i));
/** The car park, back to front. */
const SCENE: readonly Part[] = [
  drawFarCity,
  drawCityReflection,
  drawGround,
  ...PARKED.slice(0, MEET_BACK_N),
  meetPeds,
  meetDrag,
  drawFrontParkingLines,
  ...PARKED.slice(MEET_BACK_N),
  ...CHATTING,
  meetSmoke,
  meetRevs,
  shadeBottom,
];
/**
 * Painters are matched by identity, so an entry here must be the very function that stands in
 * SCENE.
 */
const MOVING: ReadonlySet<Part> = new Set([meetPeds, meetDrag, meetSmoke, meetRevs]);
/** What the still picture shows, under `MLITE.statik`. */
export const STILL_PARTS = SCENE.filter((part) => !MOVING.has(part));

/** One frame of the live car park. */
export function meetDrawRaw(): void {
  // A long pause counts as 0.05 seconds and a clock that went back as 0, so the moving parts
  // neither leap nor run backwards.
  const dt = clamp(S.time - MEET.lt, 0, LONGEST_STEP);
  MEET.lt = S.time;
  const G = meetGeo();
  for (const part of SCENE) part(G, dt);
  fillCarPark();
}

const menuShade = keptGradient('menushade', () =>
  withStops(shell.ctx.createLinearGradient(0, 0, MENU_SHADE_W, 0), [
    [0, 'rgba(11,14,19,0.92)'],
    [1, 'rgba(11,14,19,0.1)'],
  ]),
);

/** Darkens the scene behind the main menu's title and cards. */
export function shadeForMenu(): void {
  box(menuShade(), 0, 0, shell.DW, shell.DH);
}
