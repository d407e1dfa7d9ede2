/** The mission's sky, over the map's own, and what melts the land into it. */

import { clamp01, mod } from '../../../core/math';
import { RACE_VIEW } from '../../../drive/racers';
import { guardDrawing } from '../../../shell/draw/guardDrawing';
import { box } from '../../../shell/draw/shapes';
import { PXM, ROAD_H, ROAD_Y } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { S } from '../../../vehicle/state';
import { missions } from '../../state';
import { kuCamOn } from '../camera';
import { KU } from '../state';
import { kuAtmSkyBulut } from './clouds/far';
import { kuAtmHv } from './current';
import { kuAtmGor, kuGokYH, SUN_X } from './geometry';
import { KU_ATM_IRT_KOVA, KU_ATM_IRT_MAX, kuAtmKur } from './skySet';
import type { SkySet } from './state';
import { kuHavaCakmak } from './storm';
import { TILE } from './textures';
import { kuHavaEnv } from './weather';

const BOTTOM = ROAD_Y + ROAD_H;
/** Nearer than this to a painted sky, it is drawn as it is; and the least change of a mixed one that could be seen. */
const NEAR = 0.04;
const VISIBLE = 0.01;
/** Places of sun and moon: their height as a share of the sky, and how far below the top bar they stay. */
const SUN = { height: 0.44, top: 40, size: 300 };
const MOON = { x: 408, height: 0.58, top: 46 };
/** Shares of the road's speed. */
const PARALLAX = { stars: 0.006, city: 0.08 };
const STARS_RISE = 452;
const FLASH = { least: 0.02, colour: 'rgb(112,126,176)', most: 0.7, share: 0.62, below: 40 };

const heightOfPlane = (): number => Math.max(0, KU.P?.h ?? 0);

/** The sky at the plane's height: mixed from the painted ones below and above it, anew once it has changed visibly. */
function airAt(set: SkySet, height: number): HTMLCanvasElement {
  const place = Math.min(1, height / KU_ATM_IRT_MAX) * (KU_ATM_IRT_KOVA - 1);
  const bucket = Math.min(KU_ATM_IRT_KOVA - 2, Math.floor(place));
  const share = place - bucket;
  if (share < NEAR) return set.gok[bucket];
  if (share > 1 - NEAR) return set.gok[bucket + 1];
  const { mix } = set;
  if (Math.abs(place - mix.place) > VISIBLE) {
    mix.place = place;
    mix.c.globalAlpha = 1;
    mix.c.drawImage(set.gok[bucket], 0, 0);
    mix.c.globalAlpha = share;
    mix.c.drawImage(set.gok[bucket + 1], 0, 0);
  }
  return mix.c.canvas;
}

/** One stretched picture: it fills most of the screen, and each layer would cost as much again. */
function drawAir(set: SkySet, height: number, yH: number, F: number): void {
  const { ctx, DW } = shell;
  const air = airAt(set, height);
  const top = yH - F;
  // From one row to the next its colours differ less than the screen can show: smoothing would only cost time.
  ctx.imageSmoothingEnabled = false;
  // Above it the zenith goes on.
  if (top > ROAD_Y) ctx.drawImage(air, 0, 0, air.width, 1, 0, ROAD_Y, DW, top - ROAD_Y + 1);
  ctx.drawImage(air, 0, top, DW, F + 1);
  ctx.imageSmoothingEnabled = true;
  if (yH < BOTTOM) box(set.horCol, 0, yH, DW, BOTTOM - yH);
}

function drawTiles(picture: HTMLCanvasElement, from: number, to: number, y: number): void {
  for (let x = from; x < to; x += TILE.width) shell.ctx.drawImage(picture, x, y);
}

function drawNight({ yildizC, yildiz2C, ayC }: SkySet, yH: number, F: number, dist: number): void {
  if (!yildizC || !yildiz2C || !ayC) return;
  const { ctx } = shell;
  const offset = mod(dist * PXM * PARALLAX.stars, TILE.width);
  ctx.globalAlpha = 0.9;
  drawTiles(yildizC, -offset, shell.DW, yH - STARS_RISE);
  ctx.globalAlpha = 0.55 + 0.45 * Math.sin(2.1 * S.time);
  drawTiles(yildiz2C, -offset, shell.DW, yH - STARS_RISE);
  ctx.globalAlpha = 1;
  const y = Math.max(ROAD_Y + MOON.top, yH - MOON.height * F);
  ctx.drawImage(ayC, MOON.x - ayC.width / 2, y - ayC.height / 2);
}

function drawSun({ gunesC }: SkySet, yH: number, F: number): void {
  const { ctx } = shell;
  const y = Math.max(ROAD_Y + SUN.top, yH - SUN.height * F);
  ctx.globalCompositeOperation = 'lighter';
  ctx.globalAlpha = 0.95;
  ctx.drawImage(gunesC, SUN_X - SUN.size / 2, y - SUN.size / 2, SUN.size, SUN.size);
  ctx.globalCompositeOperation = 'source-over';
  ctx.globalAlpha = 1;
}

function drawLightning(yH: number): void {
  const env = kuHavaEnv();
  if (env <= FLASH.least) return;
  const { ctx } = shell;
  if (missions.KU_HV?.bolt) kuHavaCakmak(yH);
  ctx.globalCompositeOperation = 'lighter';
  ctx.globalAlpha = Math.min(FLASH.most, FLASH.share * env);
  box(FLASH.colour, 0, ROAD_Y, shell.DW, Math.min(BOTTOM, yH + FLASH.below) - ROAD_Y);
}

function drawWholeSky(): void {
  // Nothing up there is sharp, and the finer filters cost several times as much.
  shell.ctx.imageSmoothingQuality = 'low';
  const set = kuAtmKur();
  const { yH, F } = kuGokYH();
  const dist = RACE_VIEW.on ? RACE_VIEW.dist : S.dist;
  drawAir(set, heightOfPlane(), yH, F);
  if (set.yildizC) drawNight(set, yH, F, dist);
  else if (!kuAtmHv().yag) drawSun(set, yH, F);
  guardDrawing(() => kuAtmSkyBulut(set, yH, F, dist));
  drawLightning(yH);
}

/** Paints the mission's own sky over the map's. */
export function kuGokTam(): void {
  if (!KU.on || shell.SCREEN !== 'game') return;
  const { ctx } = shell;
  ctx.save();
  try {
    drawWholeSky();
  } finally {
    ctx.restore();
  }
}

/** The densest part of the haze lies on the horizon. */
const HAZE = { height: 170, inRain: 230, peak: 0.58, beyond: 300, fullAt: 150 };

export function kuAtmHaze(horizon: number): void {
  if (!kuCamOn()) return;
  const { ctx } = shell;
  const { yag, pusA } = kuAtmHv();
  const [left, right] = kuAtmGor();
  const height = yag ? HAZE.inRain : HAZE.height;
  const before = ctx.globalAlpha;
  ctx.globalAlpha = Math.min(1, pusA * (0.8 + 0.2 * clamp01(heightOfPlane() / HAZE.fullAt)));
  ctx.drawImage(
    kuAtmKur().pusC,
    ...([left - HAZE.beyond, horizon - HAZE.peak * height] as const),
    ...([right - left + 2 * HAZE.beyond, height] as const),
  );
  ctx.globalAlpha = before;
}

const CITY = { rise: 40, beyond: 400 };

/** The city's lights. */
export function kuAtmSehir(horizon: number, viewDist: number): void {
  const { sehirC } = missions.KU_HV?.gece && kuCamOn() ? kuAtmKur() : { sehirC: null };
  if (!sehirC) return;
  const { ctx } = shell;
  const [left, right] = kuAtmGor();
  const offset = mod(viewDist * PXM * PARALLAX.city, TILE.width);
  const from = Math.floor((left - CITY.beyond) / TILE.width) * TILE.width - offset;
  ctx.save();
  ctx.globalCompositeOperation = 'lighter';
  ctx.globalAlpha = 0.85;
  drawTiles(sehirC, from, right + CITY.beyond, horizon - CITY.rise);
  ctx.restore();
}
