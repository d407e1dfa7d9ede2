/** The sky behind everything: its gradient, and what stands in it in clear weather. It is fixed to the screen. */

import { lerpCol } from '../../../core/color';
import { TAU } from '../../../core/math';
import type { KarmaBlend } from '../../../drive/maps/karma';
import type { SkyColours } from '../../../drive/maps/state';
import { FLASH_SECONDS, WX, weather } from '../../../drive/weather/state';
import { gfillSil } from '../../../shell/draw/gradientFill';
import { box, disc, radialGradient, type Stops, verticalGradient } from '../../../shell/draw/shapes';
import { GRAD, gradG } from '../../../shell/gradients';
import { ROAD_H, ROAD_Y, SKY_SHARE } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { S } from '../../../vehicle/state';
import { stillSprite } from '../../bake';
import { hash } from '../../hash';
import { AYG, gokO, type StormSky, scene } from '../../state';
import { land } from '../scene';
import { inTheOpen, onScreen } from '../weather/shelter';
import { drawClouds } from './clouds';
import { ayKonum, geceAyCiz, MOON } from './moon';
import { drawStormSky } from './storm/ceiling';

/** Rain at night, rain by day, winter, night. */
// biome-ignore format: a table
const WEATHER_SKIES = {
  rn: [[0, '#0b0e16'], [0.55, '#161b26'], [0.62, '#222833'], [1, '#1a1f29']],
  rd: [[0, '#1b2029'], [0.5, '#2a313d'], [0.6, '#3d434e'], [1, '#2b3038']],
  w: [[0, '#1f3058'], [0.25, '#44588a'], [0.44, '#8c90b4'], [0.58, '#c9aab0'], [0.62, '#3c4658'], [1, '#2c3440']],
  n: [[0, '#08112f'], [0.16, '#152b62'], [0.32, '#3a5aa2'], [0.46, '#7084c0'], [0.58, '#8480b0'], [0.62, '#353b60'], [1, '#222b48']],
} satisfies Record<string, Stops>;
const DUSK: SkyColours = ['#1b2a45', '#31405e', '#20283a', '#171c26'];
const COLOUR_STOPS = [0, 0.5, 0.6, 1];
/** A change of region takes this many steps, each with a gradient of its own. */
const BLEND_STEPS = 16;

const SUN = { x: 356, y: ROAD_Y + 42, radius: 20, halo: 72 };
/** The bright stars twinkle; the faint ones behind them are left out on the low tier. */
const STARS = { bright: 14, faint: 60 };
const STAR_MAP = Array.from({ length: STARS.bright + STARS.faint }, (_, i) => ({
  across: hash(i),
  y: ROAD_Y + 4 + hash(i + 50) * 74,
  glow: 0.2 + 0.45 * hash(i + 9),
}));

type Sky = keyof typeof WEATHER_SKIES | SkyColours;

/** Makes a sky's gradient. */
export function mkSky(sky: Sky): CanvasGradient {
  const stops: Stops = typeof sky === 'string' ? WEATHER_SKIES[sky] : sky.map((colour, i) => [COLOUR_STOPS[i], colour]);
  return verticalGradient(ROAD_Y, ROAD_Y + ROAD_H, stops);
}

/** Makes the gradient of a sky between two others, on the mixed map. */
export function mkSkyK({ A, B }: KarmaBlend, step: number): CanvasGradient {
  const mixed = (i: number) => lerpCol(A.sky[i], B.sky[i], step / BLEND_STEPS);
  return mkSky([mixed(0), mixed(1), mixed(2), mixed(3)]);
}

/** The gradient in use, so that a steady frame builds no key: `of` is the sky, or the blend that it stands for. */
const inUse = { of: null as Sky | KarmaBlend | null, key: '', make: () => mkSky(DUSK) };

function chooseSky(of: Sky | KarmaBlend): void {
  const keyBefore = inUse.key;
  inUse.of = of;
  if (typeof of === 'object' && 'bl' in of) {
    const step = Math.round(of.bl * BLEND_STEPS);
    inUse.key = `sky|k|${of.A.name}|${of.B.name}|${step}`;
    inUse.make = () => mkSkyK(of, step);
  } else {
    inUse.key = `sky|${of}`;
    inUse.make = () => mkSky(of);
  }
  // A sky's bitmap is as large as the road band, and a change of region passes through seventeen of them.
  const left = inUse.key !== keyBefore && GRAD.get(keyBefore);
  if (left) gfillSil(left);
}

function skyGradient(): CanvasGradient {
  const { RAIN, WIN, NIGHT_ON } = scene;
  const dull = RAIN ? (NIGHT_ON ? 'rn' : 'rd') : WIN ? 'w' : NIGHT_ON ? 'n' : null;
  const of = dull ?? land.blend ?? land.map.sky ?? DUSK;
  if (of !== inUse.of) chooseSky(of);
  return gradG(inUse.key, inUse.make);
}

/** Clouds drift on while the car stands. */
const cloudDrift = () => scene.px * 0.03 + S.time * 2.2;

/** The cloud ceiling as it is now. */
export function ceilingLook(): StormSky {
  gokO.y0 = ROAD_Y;
  gokO.h = ROAD_H * SKY_SHARE + 10;
  gokO.w = shell.DW;
  gokO.t = S.time;
  gokO.drift = cloudDrift();
  gokO.night = scene.NIGHT_ON;
  gokO.rain = scene.RAIN;
  gokO.fl = scene.RAIN ? WX.flashT / FLASH_SECONDS : 0;
  gokO.bx = WX.boltX;
  gokO.seed = WX.boltSeed;
  gokO.q = shell.EQN;
  return gokO;
}

const drawSun = stillSprite(SUN.halo, () => {
  const glare = radialGradient(0, 0, 0, SUN.halo, [
    [0, 'rgba(255,255,250,1)'],
    [(0.7 * SUN.radius) / SUN.halo, 'rgba(255,253,238,1)'],
    [(0.9 * SUN.radius) / SUN.halo, 'rgba(255,248,222,0.66)'],
    [0.36, 'rgba(255,248,226,0.38)'],
    [0.52, 'rgba(255,250,232,0.19)'],
    [0.75, 'rgba(255,250,236,0.06)'],
    [1, 'rgba(255,250,236,0)'],
  ]);
  disc(glare, 0, 0, SUN.halo);
});

function drawWinterMoon(): void {
  const { sky } = land.module;
  if (sky) {
    sky.drawWinterMoon();
    ayKonum(MOON.x, sky.moonY, sky.moonRadius);
    return;
  }
  // The shadow is cut out, not painted: the sky's own colour then shows in it at every height.
  const { ctx } = shell;
  ctx.save();
  ctx.beginPath();
  ctx.rect(MOON.x - 14, MOON.y - 15, 32, 30);
  ctx.arc(MOON.x + 5, MOON.y - 3, 11, 0, TAU);
  ctx.clip('evenodd');
  disc('#e8ecf4', MOON.x, MOON.y, 13);
  ctx.restore();
}

function drawFullMoon(): void {
  const y = land.module.sky?.moonY ?? MOON.y;
  geceAyCiz(MOON.x, y);
  ayKonum(MOON.x, y, MOON.radius);
}

function drawStars(): void {
  const { ctx, DW } = shell;
  ctx.fillStyle = 'rgb(226,234,255)';
  for (let i = 0; i < STARS.bright + (scene.LOQ ? 0 : STARS.faint); i++) {
    const star = STAR_MAP[i];
    const bright = i < STARS.bright;
    const size = bright ? 1.4 : 0.8;
    ctx.globalAlpha = bright ? 0.4 + 0.55 * Math.abs(Math.sin(S.time * 0.8 + i)) : star.glow;
    ctx.fillRect(star.across * DW, star.y, size, size);
  }
  ctx.globalAlpha = 1;
}

/** The wall that hides the sky in a tunnel may begin so far inside the mouth, design units. */
const MOUTH = 90;

/** The cloud ceiling hides the sky's own colours down to the horizon, and a map's own land what is left of them. */
function drawCeiling(): void {
  const hidden = ROAD_H * SKY_SHARE;
  if (!land.module.ownLand) box(skyGradient(), 0, ROAD_Y + hidden, shell.DW, ROAD_H - hidden);
  drawStormSky(ceilingLook());
}

export function drawSky(): void {
  AYG.on = 0;
  AYG.v = 1;
  if (scene.RAIN || weather.KAPALI) {
    inTheOpen(drawCeiling, onScreen, MOUTH);
    return;
  }
  box(skyGradient(), 0, ROAD_Y, shell.DW, ROAD_H);
  if (scene.DAY) drawSun(SUN.x, land.module.sky?.sunY ?? SUN.y);
  else {
    if (scene.NIGHT_ON) drawFullMoon();
    else drawWinterMoon();
    drawStars();
  }
  drawClouds(cloudDrift());
}
