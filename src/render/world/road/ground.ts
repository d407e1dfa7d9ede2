/** The asphalt and its two verges: baked grain that scrolls with the road and smears with speed. */

import type { Job } from '../../../core/job';
import { clamp01, lerp, mod } from '../../../core/math';
import { askLarge } from '../../../shell/ask';
import { cache, onPicturesLost } from '../../../shell/cache';
import { HORIZON, OWN_MID_X, ROAD_H } from '../../../shell/raceLayout';
import { Jobs } from '../../../shell/spareTime';
import { shell } from '../../../shell/state';
import { anySurface, freePixels, freeSoon, newSurface, returnSurface } from '../../../shell/surface';
import { S } from '../../../vehicle/state';
import { fovVL, fovVW } from '../../camera';
import { hash } from '../../hash';
import { type Air, currentAir } from '../../scenery/air';
import { Spot } from '../../scenery/relief';
import { scene } from '../../state';
import { clipToColumns } from '../clip';
import { ABSENT, band, has, isHilly, land, routeX, tunnelsInSight } from '../scene';
import {
  EDGES,
  type Painter,
  PERIOD,
  paintAsphalt,
  paintGreenVerge,
  paintPavement,
  paintTunnelFloor,
} from './groundPaint';
import { drawLeaningGround, prepareLeaningGround } from './leaningGround';

/** Deep enough to fill the band at any tilt and zoom. */
const GROUND_DEPTH = ROAD_H + 80;
/** From these speeds on (km/h), the grain is smeared over that length. */
// biome-ignore format: a table
const SMEARS = [{ from: 0, length: 0 }, { from: 14, length: 5 }, { from: 55, length: 22 }, { from: 130, length: 80 }];

interface Surface {
  top: number;
  bottom: number;
  paint: Painter;
}

const verges = (paint: Painter): Surface[] => [
  { top: 0, bottom: EDGES.far, paint },
  { top: EDGES.near, bottom: EDGES.end, paint },
];
const ROAD: Surface = { top: EDGES.far - 1, bottom: EDGES.near + 1, paint: paintAsphalt };
const GREEN_VERGES = verges(paintGreenVerge);
const PAVEMENTS = verges(paintPavement);

const TUNNEL_FLOOR: Surface = { top: 0, bottom: EDGES.end, paint: paintTunnelFloor };
const TUNNEL_SHADE = '#35373a';
/**
 * So far into a tunnel the open road's snow, wet and light reach, and grass onto a pavement: design units, thinning out in
 * so many steps.
 */
export const DRIFT = { reach: 90, steps: 8, stepsOfSnow: 15 };
const NO_STRETCHES: readonly number[] = [];

const IN_THE_OPEN = [ROAD, ...GREEN_VERGES, ...PAVEMENTS];
const WITH_TUNNELS = [...IN_THE_OPEN, TUNNEL_FLOOR];
const surfaces = () => (land.module.tunnels ? WITH_TUNNELS : IN_THE_OPEN);
/** A leaning road shows this much more at the view's sides. */
const VIEW_MARGIN = 20;
const ROWS_IN_A_STEP = 16;

/** Each surface's pictures by smear, and what they were baked for. */
const GROUND_SPRITES = cache<Surface, HTMLCanvasElement[]>({
  scope: 'drive',
  free: (pictures) => pictures.forEach(freeSoon),
});
const bakedFor = { air: null as Air | null, wet: false, scale: 0 };

function paintRow(image: ImageData, row: number, { top, bottom, paint }: Surface, air: Air): void {
  const { width, height, data } = image;
  const y = lerp(top, bottom, (row + 0.5) / height);
  const spot = new Spot();
  for (let column = 0; column < width; column++) {
    const pixel = row * width + column;
    paint(spot, air, column / width, y, 2 * hash(0.618 * pixel) - 1);
    for (let channel = 0; channel < 3; channel++) data[4 * pixel + channel] = spot.colour[channel];
    data[4 * pixel + 3] = 255;
  }
}

function* bakeSharp(surface: Surface, air: Air, scale: number): Job<HTMLCanvasElement> {
  const c = newSurface(Math.round(PERIOD * scale), Math.round((surface.bottom - surface.top) * scale));
  const image = c.createImageData(c.canvas.width, c.canvas.height);
  for (let row = 0; row < image.height; row++) {
    if (row % ROWS_IN_A_STEP === 0) yield;
    paintRow(image, row, surface, air);
  }
  c.putImageData(image, 0, 0);
  freePixels(image);
  return c.canvas;
}

/** The mean of a picture and of its copy `shift` pixels further on. */
function doubled(picture: HTMLCanvasElement, shift: number): HTMLCanvasElement {
  const c = anySurface(picture.width, picture.height);
  c.drawImage(picture, 0, 0);
  c.globalAlpha = 0.5;
  c.drawImage(picture, shift, 0);
  c.drawImage(picture, shift - picture.width, 0);
  return c.canvas;
}

/** A picture at each of the smears: its mean over so much of its scrolling. */
function* smearsOf(sharp: HTMLCanvasElement, scale: number): Job<HTMLCanvasElement[]> {
  const pictures: HTMLCanvasElement[] = [];
  let picture = sharp;
  let shift = 1;
  for (const { length } of SMEARS) {
    for (; shift < length * scale; shift *= 2) {
      const last = picture;
      picture = doubled(last, shift);
      if (!pictures.includes(last)) returnSurface(last);
      yield;
    }
    pictures.push(picture);
  }
  return pictures;
}

const bakedForNow = () => bakedFor.air === currentAir() && bakedFor.wet === scene.RAIN && bakedFor.scale === shell.RSD;

/** Bakes all surfaces at all smears: later, a change of region or of speed would stall the drive. */
export function* prepareGround(): Job {
  const air = currentAir();
  const scale = shell.RSD;
  if (!bakedForNow()) GROUND_SPRITES.clear();
  Object.assign(bakedFor, { air, wet: scene.RAIN, scale });
  for (const surface of surfaces()) {
    if (GROUND_SPRITES.has(surface)) continue;
    const sharp = yield* bakeSharp(surface, air, scale);
    GROUND_SPRITES.set(surface, yield* smearsOf(sharp, scale));
  }
  if (!isHilly()) return;
  for (const [surface, [sharp]] of GROUND_SPRITES) {
    yield;
    prepareLeaningGround(surface, sharp);
  }
}

/** The grain keeps its size under the camera's zoom, so its scrolling is summed up in pixels. */
const scroll = { px: 0, pixels: 0 };

/**
 * The pictures are copied onto whole pixels, on a level road row for row, and only their height follows the zoom. What
 * lies outside two columns of pixels may be left out.
 */
function drawSurface(
  surface: Surface,
  smear: number,
  camera: DOMMatrix,
  left = 0,
  right = shell.ctx.canvas.width,
): void {
  const { ctx } = shell;
  const picture = GROUND_SPRITES.get(surface)?.[smear];
  if (!picture) return;
  const { width } = picture;
  const { a, b, c, d, e, f } = camera;
  const zoomed = Math.hypot(a, b);
  const anchorX = a * OWN_MID_X + c * HORIZON + e;
  const anchorY = b * OWN_MID_X + d * HORIZON + f;
  const first = left - mod(left + Math.round(scroll.pixels - anchorX), width);
  const topY = anchorY + surface.top * zoomed;
  if (b !== 0) {
    const height = Math.ceil((surface.bottom - surface.top) * zoomed);
    drawLeaningGround(surface, picture, height, first, right, anchorX, topY, a, b);
    return;
  }
  const top = Math.round(topY);
  const height = Math.round(anchorY + surface.bottom * zoomed) - top;
  ctx.resetTransform();
  for (let x = first; x < right; x += width) ctx.drawImage(picture, x, top, width, height);
}

/** What the near verge fades to; a climbing road shows it. */
function deepShade(air: Air, paved: boolean): string {
  if (air.snowy) return '#9aabcd';
  if (!scene.DAY || scene.RAIN) return '#1a2026';
  return paved ? '#424548' : '#364a2c';
}

/** Where the plain ground begins. Leaning pictures do not meet on whole pixels, and would let the sky through between them. */
const groundFrom = ({ b }: DOMMatrix): number => HORIZON + (b === 0 ? EDGES.end - 2 : 1);

/** Paints what lies between two columns of pixels. */
type GroundPainter = (left: number, right: number, smear: number, camera: DOMMatrix) => void;

/** Lets a ground begin in a column of pixels, and thicken from there on; `reach` is below 0 towards the left. */
function fadeIn(paint: GroundPainter, edge: number, reach: number, smear: number, camera: DOMMatrix): void {
  const { ctx } = shell;
  const steps = currentAir().snowy && !scene.LOQ ? DRIFT.stepsOfSnow : DRIFT.steps;
  for (let step = 0; step < steps; step++) {
    const begin = edge + Math.round((reach * step) / steps);
    const end = edge + Math.round((reach * (step + 1)) / steps);
    ctx.globalAlpha = (step + 0.5) / steps;
    paint(Math.min(begin, end), Math.max(begin, end), smear, camera);
  }
  ctx.globalAlpha = 1;
}

/** Keeps a painter between its two columns, and within the picture. */
const within =
  (paint: GroundPainter): GroundPainter =>
  (left, right, smear, camera) => {
    const { ctx } = shell;
    const from = Math.max(0, left);
    const to = Math.min(ctx.canvas.width, right);
    if (to <= from) return;
    ctx.save();
    if (to - from < ctx.canvas.width) clipToColumns(from, to);
    ctx.setTransform(camera);
    paint(from, to, smear, camera);
    ctx.restore();
  };

/** The pavements on both sides of the road, and what the near one fades to. */
const drawPavements = within((left, right, smear, camera) => {
  band(deepShade(currentAir(), true), HORIZON + EDGES.end - 2, GROUND_DEPTH);
  for (const verge of PAVEMENTS) drawSurface(verge, smear, camera, left, right);
});

function drawPavedStretches(stretches: readonly number[], smear: number, camera: DOMMatrix): void {
  const reach = Math.round(DRIFT.reach * camera.a);
  for (let i = 0; i < stretches.length; i += 2) {
    const begin = columnOf(stretches[i], camera);
    const end = columnOf(stretches[i + 1], camera);
    fadeIn(drawPavements, begin, reach, smear, camera);
    drawPavements(begin + reach, end - reach, smear, camera);
    fadeIn(drawPavements, end, -reach, smear, camera);
  }
}

/** Whether one stretch holds all between two x. */
function holds(stretches: readonly number[], from: number, to: number): boolean {
  for (let i = 0; i < stretches.length; i += 2) if (stretches[i] <= from && to <= stretches[i + 1]) return true;
  return false;
}

/** Whether there is nothing but pavement in view. */
function isPaved(stretches: readonly number[]): boolean {
  const left = fovVL() - S.wOff - VIEW_MARGIN - DRIFT.reach;
  return holds(stretches, left, left + fovVW() + 2 * (VIEW_MARGIN + DRIFT.reach));
}

/** How much of all verges is pavement, apart from those stretches. */
function pavedShare(stretches: readonly number[]): number {
  if (scene.DRG || isPaved(stretches)) return 1;
  const { ownLand, paving } = land.module;
  return clamp01(paving?.(scene.viewDist) ?? (ownLand ? 0 : has('city')));
}

/** The road and its verges. */
const drawOpenGround = within((left, right, smear, camera) => {
  const air = currentAir();
  const stretches = (!air.snowy && land.module.pavedStretches?.()) || NO_STRETCHES;
  const paved = air.snowy ? 0 : pavedShare(stretches);
  band(deepShade(air, paved > 0.5), groundFrom(camera), GROUND_DEPTH);
  drawSurface(ROAD, smear, camera, left, right);
  if (paved < 1) {
    for (const verge of GREEN_VERGES) drawSurface(verge, smear, camera, left, right);
    drawPavedStretches(stretches, smear, camera);
  }
  shell.ctx.globalAlpha = paved;
  if (paved > ABSENT) for (const verge of PAVEMENTS) drawSurface(verge, smear, camera, left, right);
});

const drawTunnelFloor = within((left, right, smear, camera) => {
  band(TUNNEL_SHADE, groundFrom(camera), GROUND_DEPTH);
  drawSurface(TUNNEL_FLOOR, smear, camera, left, right);
});

/** On a road that leans, the column of an edge is that of the road's middle. */
const columnOf = (x: number, { a, c, e }: DOMMatrix): number =>
  Math.round(a * x + (c * (2 * HORIZON + EDGES.near)) / 2 + e);

const BAKING = new Jobs();
onPicturesLost(() => BAKING.clear());
const isBaked = () => bakedForNow() && GROUND_SPRITES.size >= surfaces().length;

export function drawRoadSurface(): void {
  const { ctx } = shell;
  if (!isBaked()) askLarge(BAKING, 'ground', prepareGround);
  if (!isBaked()) return;
  const camera = ctx.getTransform();
  scroll.pixels += (scene.px - scroll.px) * Math.hypot(camera.a, camera.b);
  scroll.px = scene.px;
  let smear = SMEARS.length - 1;
  while (scene.kmhF < SMEARS[smear].from) smear--;

  const left = fovVL() - S.wOff - VIEW_MARGIN;
  const right = left + fovVW() + 2 * VIEW_MARGIN;
  const tunnels = tunnelsInSight(left, right);
  const from = routeX(tunnels[0]);
  const to = routeX(tunnels[1]);

  // Grain needs no filter, and the filter is most of a stretched copy's cost.
  const smoothing = ctx.imageSmoothingEnabled;
  ctx.imageSmoothingEnabled = false;
  if (tunnels.length === 0) drawOpenGround(0, Infinity, smear, camera);
  else if (from <= left && to >= right) drawTunnelFloor(0, Infinity, smear, camera);
  else {
    const [entry, exit] = [columnOf(from, camera), columnOf(to, camera)];
    const reach = Math.round(DRIFT.reach * camera.a);
    drawOpenGround(0, entry + reach, smear, camera);
    drawOpenGround(exit - reach, Infinity, smear, camera);
    fadeIn(drawTunnelFloor, entry, reach, smear, camera);
    fadeIn(drawTunnelFloor, exit, -reach, smear, camera);
    drawTunnelFloor(entry + reach, exit - reach, smear, camera);
  }
  ctx.imageSmoothingEnabled = smoothing;
}
