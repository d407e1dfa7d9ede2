/** The storm in the picture: its bolt in the sky, and rain, wet road and flash over the road. */

import { clamp01, mod, TAU } from '../../../core/math';
import { YAG } from '../../../drive/weather/state';
import { clipRoadBand, fovAY, fovZ } from '../../../render/camera';
import { laneGroundY } from '../../../render/lanes';
import { box, strokePath } from '../../../shell/draw/shapes';
import { ROAD_H, ROAD_Y } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { missions } from '../../state';
import { kuCamDY } from '../camera';
import { KU_CFG } from '../tuning.data';
import { DROP, kuHavaEnv, rainSlant, SPLASH } from './weather';

type Points = readonly (readonly [x: number, y: number])[];

/** The bolt's glow, its light and its core. */
const BOLT_STROKES = [
  ['rgba(140,160,255,0.16)', 14],
  ['rgba(190,205,255,0.5)', 5],
  ['rgba(255,255,255,0.95)', 2],
] as const;
/** A side branch leaves from this point of the bolt, by these steps. */
const BRANCH = {
  from: 4,
  steps: [
    [46, 40],
    [38, 78],
  ] as Points,
};

/** The horizon of the sky is at `yH`. */
export function kuHavaCakmak(yH: number): void {
  const { bolt, flA } = missions.KU_HV ?? { bolt: null, flA: 0 };
  if (!bolt) return;
  const { ctx, DW } = shell;
  const height = Math.max(ROAD_Y + 80, yH + 12) - ROAD_Y;
  ctx.save();
  ctx.globalAlpha = Math.min(1, 1.3 * kuHavaEnv() * (flA < 0.19 ? 1 : 0.5));
  ctx.lineJoin = ctx.lineCap = 'round';
  ctx.beginPath();
  for (const [x, y] of bolt) ctx.lineTo(x * DW, ROAD_Y + y * height);
  for (const [colour, width] of BOLT_STROKES) strokePath(colour, width);

  const [x, y] = bolt[BRANCH.from];
  const [fromX, fromY] = [x * DW, ROAD_Y + y * height];
  ctx.beginPath();
  ctx.moveTo(fromX, fromY);
  for (const [dx, dy] of BRANCH.steps) ctx.lineTo(fromX + dx, fromY + dy);
  strokePath('rgba(210,222,255,0.8)', 1.6);
  ctx.restore();
}

/** The drops drawn, by effects level. */
const SHOWN_DROPS = [44, 80, 120];
/** So many drops to a path: one of them all takes twice as long to paint. */
const IN_A_PATH = 10;
/** Bands of light on the wet road, and their height at zoom 1. */
const SHINE = { bands: 4, height: 92, above: 14, colour: 'rgb(190,206,236)' };

/** The plane's lane on the screen. */
function laneY(): number {
  const anchor = fovAY();
  return anchor + kuCamDY() + (laneGroundY(KU_CFG.lnPl) - anchor) * fovZ();
}

function drawShine(y: number, flash: number): void {
  if (y <= ROAD_Y - 60) return;
  const z = fovZ();
  const band = (SHINE.height * z) / SHINE.bands;
  const strength = (0.05 + 0.04 * flash) * YAG.w;
  for (let i = 0; i < SHINE.bands; i++) {
    shell.ctx.globalAlpha = i === 0 || i === SHINE.bands - 1 ? strength / 2 : strength;
    box(SHINE.colour, 0, y - SHINE.above * z + band * i, shell.DW, band + 0.5);
  }
}

function drawDrops(rain: Float32Array): void {
  const { ctx } = shell;
  const slant = rainSlant();
  const end = Math.min(rain.length, SHOWN_DROPS[shell.EQN] * DROP);
  ctx.globalAlpha = YAG.y;
  ctx.lineCap = 'butt';
  for (let from = 0; from < end; from += IN_A_PATH * DROP) {
    ctx.beginPath();
    for (let i = from; i < Math.min(end, from + IN_A_PATH * DROP); i += DROP) {
      ctx.moveTo(rain[i], rain[i + 1]);
      ctx.lineTo(rain[i] + 1.2 * rain[i + 3] * slant, rain[i + 1] - 1.3 * rain[i + 3]);
    }
    strokePath('rgba(204,218,244,0.46)', 1.5);
  }
}

function drawSplashes(splashes: Float32Array, y: number): void {
  const { ctx, DW } = shell;
  ctx.fillStyle = 'rgba(214,226,248,0.4)';
  for (let i = 0; i < splashes.length; i += SPLASH) {
    const life = splashes[i + 2];
    if (life <= 0) continue;
    ctx.globalAlpha = 0.7 * clamp01(life) * YAG.w;
    ctx.beginPath();
    const spreads = 1 - life;
    const at = y + 3 + 40 * fovZ() * splashes[i + 1];
    ctx.ellipse(mod(splashes[i], DW), at, 7 * spreads + 1.5, 2 * spreads + 0.6, 0, 0, TAU);
    ctx.fill();
  }
}

function drawFlash(flash: number): void {
  if (flash <= 0.02) return;
  const { ctx } = shell;
  ctx.globalCompositeOperation = 'lighter';
  ctx.globalAlpha = Math.min(0.5, 0.26 * flash) * YAG.y;
  box('rgb(150,164,214)', 0, ROAD_Y, shell.DW, ROAD_H);
}

/** The weather over the road. */
export function kuHavaUst(): void {
  const { KU_HV } = missions;
  if (!KU_HV?.rain || !KU_HV.spl || shell.SCREEN !== 'game' || (YAG.y < 0.01 && YAG.w < 0.01)) return;
  const { ctx } = shell;
  const flash = kuHavaEnv();
  const y = laneY();
  ctx.save();
  try {
    clipRoadBand(ctx);
    drawShine(y, flash);
    drawDrops(KU_HV.rain);
    drawSplashes(KU_HV.spl, y);
    drawFlash(flash);
  } finally {
    ctx.restore();
  }
}
