/** The clouds of fair weather: a few baked heaps, copied onto whole pixels. */

import { finish, type Job } from '../../../core/job';
import { clamp01, lerp, smoothstep } from '../../../core/math';
import { cache } from '../../../shell/cache';
import { ROAD_Y } from '../../../shell/raceLayout';
import { inSpareTime } from '../../../shell/spareTime';
import { shell } from '../../../shell/state';
import { freeSoon } from '../../../shell/surface';
import { hash } from '../../hash';
import { texel, textureJob } from '../../lights/textures';
import { AIRS, type Air, currentAir } from '../../scenery/air';
import { roughNoise, terrainNoise } from '../../scenery/noise';

/**
 * Draws a row of clouds that moves with `drift`, from six shapes baked for the current air and
 * device scale. `noteLook` empties the cache when either changes. `drawClouds` then starts a job
 * that bakes the shapes in spare time, and finishes on the spot those it needs at once.
 * `prepareHeaps` bakes them ahead, so that no frame has to.
 */
const SPACING = 260;
const SHAPES = 6;
const HEIGHT = 46;
/** A cloud's underside, its lit top, and its opacity. */
const LOOKS = {
  day: { low: [178, 198, 224], high: [255, 254, 250], alpha: 0.95 },
  dark: { low: [30, 42, 76], high: [92, 108, 148], alpha: 0.6 },
  winter: { low: [62, 76, 106], high: [126, 140, 170], alpha: 0.6 },
};

/** The clouds by shape, and what they were baked for. */
const CLOUDS = cache<number, HTMLCanvasElement>({ scope: 'drive', free: freeSoon });
const baked = { air: null as Air | null, scale: 0 };

function cloudJob(shape: number, air: Air, scale: number): Job<HTMLCanvasElement> {
  const { low, high, alpha } = air === AIRS.day ? LOOKS.day : air.snowy ? LOOKS.winter : LOOKS.dark;
  const width = 104 + (70 * shape) / (SHAPES - 1);
  // Heaped above a flat base; `across` runs -1..1 and `down` likewise.
  const density = (across: number, down: number) => {
    const u = (across * width) / 512 + 0.17 * shape;
    const v = (down * HEIGHT) / 400 + 0.29 * shape;
    // The base lies at 0.45. Without noise the cloud rises about 0.65 above it but sinks just 0.22
    // below, which makes the underside flat.
    const above = (0.45 - down) / (down < 0.45 ? 1.05 + 0.3 * terrainNoise(u, shape, 8) : 0.36);
    const billows = Math.abs(terrainNoise(u, v, 16)) + 0.5 * Math.abs(terrainNoise(u, v, 32));
    return 0.62 - Math.hypot(1.04 * across, above) + 0.3 * billows + 0.07 * roughNoise(u, v, 64, 2);
  };
  return textureJob(Math.round(width * scale), Math.round(HEIGHT * scale), (u, down) => {
    const across = 2 * u - 1;
    const here = density(across, down);
    if (here <= 0) return texel(0, 0, 0, 0);
    // A point denser than its neighbour up and to the left faces the light and is brighter; lower
    // parts are darker.
    const lit = clamp01(0.72 + 1.5 * (here - density(across - 0.04, down - 0.16)) - 0.42 * down);
    // The second factor fades the outer tenth of the picture, so that a billow reaching its border
    // isn't cut off straight.
    const edge = smoothstep(here / 0.24) * smoothstep((1 - Math.max(Math.abs(across), Math.abs(down))) / 0.1);
    return texel(lerp(low[0], high[0], lit), lerp(low[1], high[1], lit), lerp(low[2], high[2], lit), alpha * edge);
  });
}

/** Bakes the shapes that are still to come. In a frame, one of them would take the whole of it. */
function* bakeMissing(): Job {
  const { air, scale } = baked;
  for (let shape = 0; air && shape < SHAPES; shape++) {
    if (CLOUDS.has(shape)) continue;
    const picture = yield* cloudJob(shape, air, scale);
    // The look may have changed while the job was paused. The picture then belongs to the old one
    // and must not enter the cache.
    if (air !== baked.air || scale !== baked.scale) return;
    CLOUDS.set(shape, picture);
    yield;
  }
}

let baking = bakeMissing();
const bakeAhead = () => !baking.next().done;

function noteLook(): void {
  const air = currentAir();
  // The cache is cleared before the new look is noted, so it holds no pictures of two looks.
  if (baked.air !== air || baked.scale !== shell.RSD) CLOUDS.clear();
  baked.air = air;
  baked.scale = shell.RSD;
}

/** Bakes all shapes. */
export function* prepareHeaps(): Job {
  // Must come first: `bakeMissing` reads the look as it starts, and without an air it bakes
  // nothing.
  noteLook();
  yield* bakeMissing();
}

export function drawClouds(drift: number): void {
  const { ctx, DW, RSD } = shell;
  const air = currentAir();
  noteLook();
  if (CLOUDS.size === 0) {
    baking = bakeMissing();
    inSpareTime(bakeAhead);
  }
  // Positions are turned into device pixels by hand and rounded, as the pictures already have the
  // device's scale. Rotation and skew are ignored, so the sky must be drawn upright.
  const { a, d, e, f } = ctx.getTransform();
  ctx.save();
  ctx.resetTransform();
  for (let i = Math.floor(drift / SPACING) - 1; i <= Math.floor((drift + DW) / SPACING) + 1; i++) {
    const shape = Math.floor(hash(i + 3) * SHAPES);
    const picture = CLOUDS.get(shape) ?? CLOUDS.keep(shape, finish(cloudJob(shape, air, RSD)));
    const x = a * (SPACING * i - drift + hash(i) * 120) + e;
    const y = d * (ROAD_Y + 22 + hash(i + 9) * 46) + f;
    ctx.drawImage(picture, Math.round(x - picture.width / 2), Math.round(y - 0.6 * picture.height));
  }
  ctx.restore();
}
