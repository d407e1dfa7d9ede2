/** The asphalt and its two verges: baked grain that scrolls with the road and smears with speed. */

import type { Rgb } from '../../core/color';
import { clamp01, lerp, mod, smoothstep } from '../../core/math';
import { shell } from '../../shell/state';
import { newSurface } from '../../shell/surface';
import { hash } from '../hash';
import { HORIZON, OWN_MID_X, ROAD_H } from '../layout';
import { type Air, currentAir, litChannel } from '../scenery/air';
import { roughNoise, terrainNoise } from '../scenery/noise';
import { Spot } from '../scenery/relief';
import { scene } from '../state';
import { ABSENT, band, has, land } from './scene';

/** Deep enough to fill the band at any tilt and zoom. */
const GROUND_DEPTH = ROAD_H + 80;
/** The grain repeats after this length. */
const PERIOD = 384;
/** Below the horizon: where the asphalt begins and ends, and how far the near verge is painted. */
const EDGES = { far: 6, near: 85, end: 130 };
/** From these speeds on (km/h), the grain is smeared over that length. */
// biome-ignore format: a table
const SMEARS = [{ from: 0, length: 0 }, { from: 14, length: 5 }, { from: 55, length: 22 }, { from: 130, length: 80 }];

const ASPHALT = { day: [65, 71, 79], rain: [34, 38, 48], night: [42, 47, 58], snow: [155, 165, 178] } as const;
const SLUSH: Rgb = [104, 114, 130];
const SNOW: Rgb = [226, 233, 243];
const GRASS: Rgb = [84, 122, 56];
const DRY_GRASS: Rgb = [136, 140, 76];
const GRAVEL: Rgb = [132, 124, 110];
const PAVING: Rgb = [150, 150, 148];

/** Colours the point `y` below the horizon and `u` along the period; `grain` is a speck's own noise, -1..1. */
type Painter = (spot: Spot, air: Air, u: number, y: number, grain: number) => void;

interface Surface {
  top: number;
  bottom: number;
  paint: Painter;
}

function asphaltColour(air: Air): Rgb {
  return air.snowy ? ASPHALT.snow : scene.RAIN ? ASPHALT.rain : scene.DAY ? ASPHALT.day : ASPHALT.night;
}

const paintAsphalt: Painter = (spot, air, u, y, grain) => {
  const v = y / PERIOD;
  const near = y / EDGES.near;
  spot.cover(asphaltColour(air));
  if (air.snowy) {
    const tracks = Math.min(Math.abs(y - 44.5), Math.abs(y - 64.5)) + 2 * roughNoise(u, 6 * v, 8, 3);
    spot.cover(SLUSH, 0.75 * smoothstep((7 - tracks) / 4));
    spot.cover(SNOW, 0.2 * Math.max(12 - y, y - 72) + 0.7 * roughNoise(u, 4 * v, 16, 3));
    light(spot, air, 0.95);
  }
  // Seen at a flat angle, the far side mirrors the sky. Tyres polish it in long streaks.
  spot.cover(air.haze, (scene.RAIN ? 0.3 : 0.17) * (1 - near) ** 2);
  const wear = 0.05 * terrainNoise(u, 70 * v, 1) + 0.045 * roughNoise(u, 9 * v, 4, 3);
  spot.brighten(1.04 - 0.16 * near + (air.snowy ? 0.4 : 1) * (wear + grain * (0.06 + 0.08 * near)));
};

/** Gives a colour of the day the light of the air. */
function light(spot: Spot, air: Air, share: number): void {
  for (let channel = 0; channel < 3; channel++) {
    spot.colour[channel] = litChannel(air, channel, spot.colour[channel], share, 0.06);
  }
}

/** How far a point of a verge lies from the asphalt, with the far one's foreshortening undone. */
const fromAsphalt = (y: number) => (y < EDGES.near / 2 ? 2.2 * (EDGES.far - y) : y - EDGES.near);
/** The foreground sinks into shade, and the guard rail casts some. */
const foreground = (y: number) => 1 - 0.4 * smoothstep((y - 92) / 34) - 0.25 * Math.exp(-(((y - 113) / 3) ** 2));

const paintGreenVerge: Painter = (spot, air, u, y, grain) => {
  const tufts = roughNoise(u, (0.7 * y) / PERIOD, 128, 2);
  if (air.snowy) {
    spot.cover(SNOW);
    light(spot, air, (0.95 + 0.16 * roughNoise(u, (4 * y) / PERIOD, 16, 3) + 0.04 * grain) * foreground(y));
    return;
  }
  spot.cover(GRASS);
  spot.cover(DRY_GRASS, 0.3 + 0.6 * roughNoise(u, (3 * y) / PERIOD, 8, 3));
  spot.brighten(1 + 0.26 * tufts);
  spot.cover(GRAVEL, 0.6 * (4.5 - fromAsphalt(y)) + 0.9 * tufts);
  spot.brighten((1 + 0.14 * grain) * foreground(y));
  light(spot, air, 0.55);
};

const paintPavement: Painter = (spot, air, u, y, grain) => {
  const away = fromAsphalt(y);
  const far = y < EDGES.far + 1;
  const course = away < 5 ? 0 : far ? 1 : 1 + Math.floor((away - 5) / 11);
  const along = 16 * u + 0.5 * course;
  const joint = mod(along, 1) < 0.03 || (!far && away > 5 && mod(away - 5, 11) < 0.7);
  // The far kerb shows its shaded face, the near one only its top.
  const kerb = course > 0 ? 0.86 : far && away < 3.4 ? 0.62 : 1.1;
  const slab = 1 + 0.08 * hash(mod(Math.floor(along), 16) + 31 * course);
  spot.cover(PAVING);
  spot.brighten(kerb * slab * (joint ? 0.72 : 1) * (1 + 0.05 * grain) * foreground(y) * (far ? 1 : 0.74));
  light(spot, air, 0.62);
};

const verges = (paint: Painter): Surface[] => [
  { top: 0, bottom: EDGES.far, paint },
  { top: EDGES.near, bottom: EDGES.end, paint },
];
const ROAD: Surface = { top: EDGES.far - 1, bottom: EDGES.near + 1, paint: paintAsphalt };
const GREEN_VERGES = verges(paintGreenVerge);
const PAVEMENTS = verges(paintPavement);

/** Each surface's pictures by smear, and what they were baked for. */
export const GROUND_SPRITES = new Map<Surface, HTMLCanvasElement[]>();
const bakedFor = { air: null as Air | null, wet: false, scale: 0 };

function bakeSharp({ top, bottom, paint }: Surface, air: Air, scale: number): HTMLCanvasElement {
  const c = newSurface(Math.round(PERIOD * scale), Math.round((bottom - top) * scale));
  const { width, height } = c.canvas;
  const image = c.createImageData(width, height);
  const { data } = image;
  const spot = new Spot();
  for (let pixel = 0; pixel < width * height; pixel++) {
    const y = lerp(top, bottom, (Math.floor(pixel / width) + 0.5) / height);
    paint(spot, air, (pixel % width) / width, y, 2 * hash(0.618 * pixel) - 1);
    for (let channel = 0; channel < 3; channel++) data[4 * pixel + channel] = spot.colour[channel];
    data[4 * pixel + 3] = 255;
  }
  c.putImageData(image, 0, 0);
  return c.canvas;
}

/** The mean of a picture over `length` pixels of its scrolling: each pass doubles the copies that it holds. */
function smeared(sharp: HTMLCanvasElement, length: number): HTMLCanvasElement {
  let picture = sharp;
  for (let shift = 1; shift < length; shift *= 2) {
    const c = newSurface(sharp.width, sharp.height);
    c.drawImage(picture, 0, 0);
    c.globalAlpha = 0.5;
    c.drawImage(picture, shift, 0);
    c.drawImage(picture, shift - sharp.width, 0);
    picture = c.canvas;
  }
  return picture;
}

function pictureOf(surface: Surface, air: Air, smear: number): HTMLCanvasElement {
  let pictures = GROUND_SPRITES.get(surface);
  if (!pictures) {
    pictures = [bakeSharp(surface, air, shell.RSD)];
    GROUND_SPRITES.set(surface, pictures);
  }
  pictures[smear] ??= smeared(pictures[0], SMEARS[smear].length * shell.RSD);
  return pictures[smear];
}

/** The grain keeps its size under the camera's zoom, so its scrolling is summed up in pixels. */
const scroll = { px: 0, pixels: 0 };

/** On a level road the pictures are copied onto whole pixels, row for row, and only their height follows the zoom. */
function drawSurface(surface: Surface, air: Air, smear: number, camera: DOMMatrix): void {
  const { ctx } = shell;
  const picture = pictureOf(surface, air, smear);
  const { width } = picture;
  const zoomed = Math.hypot(camera.a, camera.b);
  const level = camera.b === 0;
  const anchorX = camera.a * OWN_MID_X + camera.c * HORIZON + camera.e;
  const anchorY = camera.b * OWN_MID_X + camera.d * HORIZON + camera.f;
  const top = Math.round(anchorY + surface.top * zoomed);
  const height = Math.round(anchorY + surface.bottom * zoomed) - top;
  const margin = level ? 0 : height;
  ctx.setTransform(camera.a / zoomed, camera.b / zoomed, camera.c / zoomed, camera.d / zoomed, 0, 0);
  ctx.translate(0, level ? 0 : (-camera.b / zoomed) * anchorX - (1 - camera.a / zoomed) * anchorY);
  const first = -mod(Math.round(scroll.pixels - anchorX) - margin, width) - margin;
  for (let x = first; x < ctx.canvas.width + 2 * margin; x += width) ctx.drawImage(picture, x, top, width, height);
}

/** What the near verge fades to; a climbing road shows it. */
function deepShade(air: Air, paved: boolean): string {
  if (air.snowy) return '#9aabcd';
  if (!scene.DAY || scene.RAIN) return '#1a2026';
  return paved ? '#424548' : '#364a2c';
}

export function drawRoadSurface(): void {
  const { ctx } = shell;
  const air = currentAir();
  if (bakedFor.air !== air || bakedFor.wet !== scene.RAIN || bakedFor.scale !== shell.RSD) {
    Object.assign(bakedFor, { air, wet: scene.RAIN, scale: shell.RSD });
    GROUND_SPRITES.clear();
  }
  // All at once: later, a change of region would stall the drive.
  if (GROUND_SPRITES.size === 0 && land.blend)
    for (const verge of [...GREEN_VERGES, ...PAVEMENTS]) pictureOf(verge, air, 0);
  const paved = air.snowy ? 0 : scene.DRG ? 1 : clamp01(has('city'));
  band(deepShade(air, paved > 0.5), HORIZON + 1, GROUND_DEPTH);

  const camera = ctx.getTransform();
  scroll.pixels += (scene.px - scroll.px) * Math.hypot(camera.a, camera.b);
  scroll.px = scene.px;
  let smear = SMEARS.length - 1;
  while (scene.kmhF < SMEARS[smear].from) smear--;

  ctx.save();
  // Grain needs no filter, and the filter is most of a stretched copy's cost.
  ctx.imageSmoothingEnabled = false;
  drawSurface(ROAD, air, smear, camera);
  if (paved < 1) for (const verge of GREEN_VERGES) drawSurface(verge, air, smear, camera);
  ctx.globalAlpha = paved;
  if (paved > ABSENT) for (const verge of PAVEMENTS) drawSurface(verge, air, smear, camera);
  ctx.restore();
}
