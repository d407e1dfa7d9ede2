/**
 * Another weather needs all scenery baked anew, which takes many frames' time. Meanwhile a still of the old scenery
 * stands behind the cars, and then dissolves into the new. That works because the car stands.
 */

import { prepareRainKit } from '../../../audio/weather/rainKitB';
import type { Job } from '../../../core/job';
import { smoothstep } from '../../../core/math';
import { ML } from '../../../drive/loading';
import { weather } from '../../../drive/weather/state';
import { onPicturesLost } from '../../../shell/cache';
import { ROAD_H, ROAD_Y } from '../../../shell/raceLayout';
import { workInFrame } from '../../../shell/spareTime';
import { shell } from '../../../shell/state';
import { newSurface, tvkSifirla } from '../../../shell/surface';
import { S } from '../../../vehicle/state';
import { sceneryInSight, worldJob } from '../prepare';

const DISSOLVE_SECONDS = 0.5;
/** A car that has moved further than this (m) gets its scenery at once. */
const MOST_ROLLING = 0.3;

interface Still {
  picture: HTMLCanvasElement;
  /** Where the car stood, m. */
  dist: number;
  /** Null once the new scenery is ready. */
  baking: Job | null;
  /** How far it has dissolved, 0..1. */
  gone: number;
}

let still: Still | null = null;
let waiting: (() => void) | null = null;
/** Game time of the world's last frame. */
let drawnAt = Number.NaN;

/** Runs `change` in the next frame, as soon as the still has been taken; with no world on show, at once. */
export function changeWeather(change: () => void): void {
  if (drawnAt === S.time) waiting = change;
  else change();
}

/** Whether the still stands in for the scenery. */
export const sceneryHeld = (): boolean => !!still?.baking;

function dropStill(): void {
  tvkSifirla(still?.picture);
  still = null;
}

onPicturesLost(dropStill);

/** At a drive's end: neither the still nor a change that waits for it may reach into the next one. */
export function endWeatherChange(): void {
  dropStill();
  waiting = null;
  drawnAt = Number.NaN;
}

/** A frame's step, before anything of the world is drawn. */
export function stepWeatherChange(): void {
  drawnAt = S.time;
  if (!still) return;
  const outdated = ML.on || Math.abs(S.dist - still.dist) > MOST_ROLLING || still.picture.width !== shell.cv.width;
  if (outdated || still.gone >= 1) dropStill();
  else if (!still.baking) still.gone += shell.FDT / DISSOLVE_SECONDS;
  else if (workInFrame(still.baking)) still.baking = null;
}

/** What a drive begins with of its scenery and its weather, baked in steps. */
export function* bakeInSight(): Job {
  yield* sceneryInSight();
  if (weather.RAINY) yield* prepareRainKit();
}

/** All that is seen and heard of the weather. */
function* bakeWeather(): Job {
  yield* worldJob();
  if (weather.RAINY) yield* prepareRainKit();
}

function takeStill(): Still {
  const { cv, RSD } = shell;
  const copy = newSurface(cv.width, Math.ceil((ROAD_Y + ROAD_H) * RSD));
  copy.drawImage(cv, 0, 0);
  return { picture: copy.canvas, dist: S.dist, baking: bakeWeather(), gone: 0 };
}

/** Comes between the scenery and the cars. */
export function drawWeatherChange(): void {
  if (still) {
    const { ctx } = shell;
    ctx.save();
    ctx.resetTransform();
    ctx.globalAlpha = 1 - smoothstep(still.gone);
    ctx.drawImage(still.picture, 0, 0);
    ctx.restore();
  }
  if (!waiting) return;
  const change = waiting;
  waiting = null;
  dropStill();
  still = takeStill();
  change();
}
