/** The veil (örtü) that turns the painted day into night (gece), and the darkness and lights of tunnels. */

import { weather } from '../../drive/weather/state';
import { ask } from '../../shell/ask';
import { onPicturesLost } from '../../shell/cache';
import { box, verticalGradient } from '../../shell/draw/shapes';
import { PictureCache } from '../../shell/pictures';
import { HORIZON, ROAD_H, ROAD_Y } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { bake } from '../bake';
import { GI, giBosalt } from '../lights/lampQueue';
import { render, scene } from '../state';
import { drawMapLayer, land, routeX, tunnelsInSight } from './scene';

/** A shade covers the road band with a margin for any slide, shake and zoom. */
const SHADE = { top: ROAD_Y - 60, height: ROAD_H + 140, margin: 140 };
/** The veil leaves out the sky, which has colours of the night, and begins above the highest land. */
const VEIL = { top: ROAD_Y + 44, height: ROAD_H + 36 };

/**
 * For a clear, an overcast and a rainy night: the veil's colour, and its opacity over the land and the road.
 * The scenery has night colours of its own and windows that must shine; it is the road's markings that come in day colours.
 */
const VEILS = [
  { colour: '6,12,40', land: 0.12, road: 0.24 },
  { colour: '6,12,30', land: 0.12, road: 0.26 },
  { colour: '4,10,28', land: 0.1, road: 0.24 },
];

/** The night's veil, as last baked. */
export const GECE_ORTU = { k: -1, strength: 1, c: null as HTMLCanvasElement | null };
onPicturesLost(() => (GECE_ORTU.k = -1));

/** The veil for a weather, as one column of pixels: it is the same all across. */
export function geceOrtuPisir(cover: number, strength = 1): HTMLCanvasElement {
  const { colour, road } = VEILS[cover];
  const ground = VEILS[cover].land * strength;
  const stop = (y: number, alpha: number) => [(y - VEIL.top) / VEIL.height, `rgba(${colour},${alpha})`] as const;
  return bake(1, VEIL.height, 1, () => {
    const shade = verticalGradient(0, VEIL.height, [
      stop(VEIL.top, 0),
      stop(HORIZON - 90, 0.4 * ground),
      stop(HORIZON - 44, 0.86 * ground),
      stop(HORIZON - 2, ground),
      stop(HORIZON + 22, road),
      stop(HORIZON + 80, road),
      stop(ROAD_Y + ROAD_H, road + 0.16),
    ]);
    box(shade, 0, 0, 1, VEIL.height);
  });
}

/** The veil at the size at which it shows, so many pixels wide: to stretch it in each frame costs twice a copy. */
const ENLARGED = new PictureCache<number>({ scope: 'drive' });
const ENLARGED_W = 400;
/** Zooms nearer to each other than this share a picture: nobody sees where so soft a shade begins. */
const ZOOM_STEP = 1 / 64;

/** Lays the veil over a rectangle; `cover` is 0 clear, 1 overcast, 2 rain. */
export function geceOrtu(x: number, y: number, w: number, h: number, cover: number): void {
  // A winter picture is dark by itself.
  const strength = scene.WIN ? 1 : (land.module.nightVeil ?? 1);
  if (!GECE_ORTU.c || GECE_ORTU.k !== cover || GECE_ORTU.strength !== strength) {
    GECE_ORTU.c = geceOrtuPisir(cover, strength);
    GECE_ORTU.strength = strength;
    GECE_ORTU.k = cover;
  }
  const column = GECE_ORTU.c;
  const { ctx } = shell;
  const { a, b, c, d, e, f } = ctx.getTransform();
  const scale = Math.round(d / ZOOM_STEP) * ZOOM_STEP;
  const stretch = (surface: CanvasRenderingContext2D) => surface.drawImage(column, 0, 0, ENLARGED_W / scale, h);
  const frame = { x: 0, y: 0, w: ENLARGED_W, h: Math.ceil(h * scale), scale };
  const veilOf = (width: number) =>
    ENLARGED.find(width, scale, column, h) ??
    ask(() => ENLARGED.paint(width, { ...frame, w: width }, stretch, column, h));
  const enlarged = veilOf(ENLARGED_W);
  const thin = veilOf(1);
  if (!enlarged || !thin) return;
  const right = Math.min(ctx.canvas.width, Math.round(a * (x + w) + e));
  const top = Math.round(d * y + f);
  let left = Math.max(0, Math.round(a * x + e));
  ctx.resetTransform();
  for (; left + ENLARGED_W <= right; left += ENLARGED_W) ctx.drawImage(enlarged.cv, left, top);
  // To copy a part of a picture costs twice what it costs to stretch a column without a filter.
  ctx.imageSmoothingEnabled = false;
  if (left < right) ctx.drawImage(thin.cv, left, top, right - left, frame.h);
  ctx.imageSmoothingEnabled = true;
  ctx.setTransform(a, b, c, d, e, f);
}

const veilCover = (): number => (scene.RAIN ? 2 : weather.KAPALI ? 1 : 0);
const veilLeft = (): number => -S.wOff - SHADE.margin - render.FOVL;
const veilRight = (): number => veilLeft() + shell.DW + 2 * SHADE.margin + render.FOVRS + render.FOVL;

/** Lays a colour, or the night's veil, over what shows of the road band between two x. */
function shade(colour: string | null, from: number, to: number): void {
  const left = Math.max(from, veilLeft());
  const right = Math.min(to, veilRight());
  if (right <= left) return;
  if (!colour) {
    geceOrtu(left, VEIL.top, right - left, VEIL.height, veilCover());
    return;
  }
  // Two shades that met between two pixels would leave a line.
  const { a, e } = shell.ctx.getTransform();
  const first = (Math.round(a * left + e) - e) / a;
  box(colour, first, SHADE.top, (Math.round(a * right + e) - e) / a - first, SHADE.height);
}

/** Inside a tunnel's mouths a shade changes over so many design units, in so many steps: an edge would show on the road. */
const DUSK = { reach: 90, steps: 10 };

/** Draws the steps of the dusk from `x` on, fainter from each to the next or stronger. */
function inDusk(fades: boolean, draw: (from: number, width: number) => void): void {
  const { ctx } = shell;
  const { globalAlpha } = ctx;
  const { reach, steps } = DUSK;
  for (let step = 0; step < steps; step++) {
    const share = (step + 0.5) / steps;
    ctx.globalAlpha = globalAlpha * (fades ? 1 - share : share);
    draw((step * reach) / steps, reach / steps);
  }
  ctx.globalAlpha = globalAlpha;
}

/** The veil's dusk: that inside an entry fades out, that inside an exit grows. */
const VEILED_DUSK = new PictureCache<boolean>({ scope: 'drive' });

function veilDusk(x: number, fades: boolean): void {
  if (x > veilRight() || x + DUSK.reach < veilLeft()) return;
  const { ctx } = shell;
  const { a, b, c, d, e, f } = ctx.getTransform();
  const scale = Math.round(d / ZOOM_STEP) * ZOOM_STEP;
  const cover = veilCover();
  const frame = {
    x: 0,
    y: -VEIL.top * scale,
    w: Math.round(DUSK.reach * scale),
    h: Math.ceil(VEIL.height * scale),
    scale,
  };
  const paint = () => inDusk(fades, (from, width) => geceOrtu(from, VEIL.top, width, VEIL.height, cover));
  const dusk =
    VEILED_DUSK.find(fades, scale, cover, scene.WIN, land.module) ??
    ask(() => VEILED_DUSK.paint(fades, frame, paint, cover, scene.WIN, land.module));
  if (!dusk) return;
  // It meets the open road's veil on a whole pixel.
  const left = fades ? Math.round(a * x + e) : Math.round(a * (x + DUSK.reach) + e) - dusk.w;
  ctx.resetTransform();
  ctx.drawImage(dusk.cv, left, Math.round(d * VEIL.top + f));
  ctx.setTransform(a, b, c, d, e, f);
}

/** Lays a shade over the dusk inside both mouths. It grows from nothing on the way in, or fades away. */
function shadeMouths(colour: string | null, entry: number, exit: number, fades: boolean): void {
  const { reach } = DUSK;
  if (colour) {
    inDusk(fades, (from, width) => shade(colour, entry + from, entry + from + width));
    inDusk(!fades, (from, width) => shade(colour, exit - reach + from, exit - reach + from + width));
  } else {
    veilDusk(entry, fades);
    veilDusk(exit - reach, !fades);
  }
}

/** Lays a colour over a tunnel between the x of its mouths. */
export function shadeTunnel(colour: string, entry: number, exit: number): void {
  shadeMouths(colour, entry, exit, false);
  shade(colour, entry + DUSK.reach, exit - DUSK.reach);
}

/** Lays a shade over all but the tunnels, and another over these. */
export function shadeOpen(colour: string | null, inTunnels?: string): void {
  const tunnels = tunnelsInSight(veilLeft(), veilRight());
  let open = -Infinity;
  for (let i = 0; i < tunnels.length; i += 2) {
    const entry = routeX(tunnels[i]);
    const exit = routeX(tunnels[i + 1]);
    shade(colour, open, entry);
    shadeMouths(colour, entry, exit, true);
    if (inTunnels) shadeTunnel(inTunnels, entry, exit);
    open = exit;
  }
  shade(colour, open, Infinity);
}

/** A tunnel with lamps of its own needs no veil: a `lit` one gets this tint, a `bright` one nothing. */
const LIT_TUNNEL = 'rgba(6,10,22,0.12)';

function darken(): void {
  const { tunnels } = land.module;
  if (tunnels === 'lit' || tunnels === 'bright') shadeOpen(null, tunnels === 'lit' ? LIT_TUNNEL : undefined);
  else shade(null, -Infinity, Infinity);
}

/** Darkens what has been drawn and lets the waiting lamps shine over it. The cars come afterwards. */
export function drawNight(): void {
  if (scene.isNight) {
    darken();
    giBosalt();
  }
  drawMapLayer('light');
  GI.on = false;
}
