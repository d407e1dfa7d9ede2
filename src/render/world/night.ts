/** The veil (örtü) that turns the painted day into night (gece), and the darkness and lights of tunnels. */
import { lerp } from '../../core/math';
import { b3TunelOrt, fjordTunelIsik, jpIsikCiz, jpTunelOrt } from '../../maps/hooks';
import { B3, EU, FJ, JP, US } from '../../maps/state';
import { box, verticalGradient } from '../../shell/draw/shapes';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { bake } from '../bake';
import { _nite } from '../darkness';
import { fx } from '../fx/state';
import { HORIZON, ROAD_H, ROAD_Y } from '../layout';
import { GI, giBosalt } from '../lights/lampQueue';
import { render, scene } from '../state';
import { land } from './scene';

/** The veil covers the road band with a margin for any slide, shake and zoom. */
const VEIL = { top: ROAD_Y - 60, height: ROAD_H + 140, margin: 140 };

/**
 * For a clear, an overcast and a rainy night: the veil's colour, and its opacity over the sky, the land and the road.
 * The scenery has night colours of its own and windows that must shine; it is the road's markings that come in day colours.
 */
const VEILS = [
  { colour: '6,12,40', sky: 0.02, land: 0.12, road: 0.24 },
  { colour: '6,12,30', sky: 0.05, land: 0.12, road: 0.26 },
  { colour: '4,10,28', sky: 0.04, land: 0.1, road: 0.24 },
];

export const GECE_ORTU = { k: -1, c: null as HTMLCanvasElement | null };

/** The veil for a weather, as one column of pixels: it is the same all across. */
export function geceOrtuPisir(weather: number): HTMLCanvasElement {
  const { colour, sky, land: ground, road } = VEILS[weather];
  const stop = (y: number, alpha: number) => [(y - VEIL.top) / VEIL.height, `rgba(${colour},${alpha})`] as const;
  return bake(1, VEIL.height, 1, () => {
    const shade = verticalGradient(0, VEIL.height, [
      stop(ROAD_Y + 44, sky),
      stop(HORIZON - 90, lerp(sky, ground, 0.4)),
      stop(HORIZON - 44, lerp(sky, ground, 0.86)),
      stop(HORIZON - 2, ground),
      stop(HORIZON + 22, road),
      stop(HORIZON + 80, road),
      stop(ROAD_Y + ROAD_H, road + 0.16),
    ]);
    box(shade, 0, 0, 1, VEIL.height);
  });
}

/** Lays the veil over a rectangle; `weather` is 0 clear, 1 overcast, 2 rain. */
export function geceOrtu(x: number, y: number, w: number, h: number, weather: number): void {
  if (!GECE_ORTU.c || GECE_ORTU.k !== weather) {
    GECE_ORTU.c = geceOrtuPisir(weather);
    GECE_ORTU.k = weather;
  }
  const { ctx } = shell;
  const smoothing = ctx.imageSmoothingEnabled;
  ctx.imageSmoothingEnabled = false;
  ctx.drawImage(GECE_ORTU.c, x, y, w, h);
  ctx.imageSmoothingEnabled = smoothing;
}

const veilLeft = () => -S.wOff - VEIL.margin - render.FOVL;
const veilWidth = () => shell.DW + 2 * VEIL.margin + render.FOVRS + render.FOVL;

function tint(colour: string): void {
  box(colour, veilLeft(), VEIL.top, veilWidth(), VEIL.height);
}

function darken(): void {
  const { map } = land;
  // Tunnels have their own lighting.
  if ((map.bogaz3d && B3.ici > 0.5) || (map.jp3d && JP.ici > 0.5)) tint('rgba(6,10,22,0.12)');
  else if (!(map.us3d && US.ici > 0.5) && !(map.eu3d && EU.ici > 0.5)) {
    geceOrtu(veilLeft(), VEIL.top, veilWidth(), VEIL.height, scene.RAIN ? 2 : fx.KAPALI ? 1 : 0);
  }
}

/** Darkens what has been drawn and lets the waiting lamps shine over it. The cars come afterwards. */
export function drawNight(): void {
  const { map } = land;
  if (scene.isNight) {
    darken();
    giBosalt();
  }
  if (map.fjord) {
    if (FJ.ici > 0.01) {
      shell.ctx.globalAlpha = 0.42 * FJ.ici * (_nite() ? 0.3 : 1);
      tint('rgb(3,5,10)');
      shell.ctx.globalAlpha = 1;
    }
    fjordTunelIsik(scene.px, HORIZON, scene.viewDist);
  }
  if (map.bogaz3d) b3TunelOrt();
  if (map.jp3d) {
    jpIsikCiz();
    jpTunelOrt();
  }
  GI.on = false;
}
