/** A burning headlamp, the same on every car. All of it is drawn in the car's frame, in car units. */

import { lerp, TAU } from '../../core/math';
import type { Stops } from '../../shell/draw/shapes';
import {
  box,
  disc,
  fillPath,
  line,
  oval,
  radialGradient,
  standAt,
  strokePath,
  trace,
  withStops,
} from '../../shell/draw/shapes';
import { shell } from '../../shell/state';
import type { Box, Pair } from '../../vehicle/cars';
import { keptGradient } from '../bake';
import { farHuzmeCiz } from '../lights/beams';
import { drawKeptLight, LIGHT_IDS, type Light } from '../lights/keptLight';
import { drawLight } from '../lights/textures';
import type { LampView } from './lampViews';
import { centroid } from './lampViews';

const DEFAULT_BEAM = [160, 6, 14] as const;
/** A beam's length as a multiple of its vector. */
const REACH = { dipped: 1.5, high: 2.6 };
const LENS_GLOW = 'rgba(255,220,130,0.30)';
const LENS_CORE = 'rgba(255,249,225,0.9)';
const LENS_GLOW_GROWTH = 1.35;
const GLARE: Light = {
  id: () => LIGHT_IDS.glare,
  extent: () => ({ x: -26, y: -16, w: 52, h: 32 }),
  paint: () => drawLight('glare', 1, -26, -16, 52, 32),
};
const FLARE_RADIUS = 22;
const POPUP_HEIGHT = 3.1;
const POPUP_SHEEN = 'rgba(255,255,255,0.10)';

const DIPPED_STOPS: Stops = [
  [0, 'rgba(255,238,186,0.34)'],
  [0.45, 'rgba(255,238,186,0.17)'],
  [1, 'rgba(255,238,186,0)'],
];
const HIGH_STOPS: Stops = [
  [0, 'rgba(255,248,220,0.62)'],
  [0.45, 'rgba(255,248,220,0.30)'],
  [1, 'rgba(255,238,186,0)'],
];

/** The plain beam's light runs from 0 to 1 and is stretched to its length, so one gradient serves all cars. */
const beamLight = (key: string, stops: Stops) =>
  keptGradient(key, () => withStops(shell.ctx.createLinearGradient(0, 0, 1, 0), stops));
const dippedLight = beamLight('beam', DIPPED_STOPS);
const highLight = beamLight('beam|S', HIGH_STOPS);

const flareLight = keptGradient('flare', () =>
  radialGradient(0, 0, 1, FLARE_RADIUS, [
    [0, 'rgba(255,255,245,0.95)'],
    [0.35, 'rgba(255,250,220,0.45)'],
    [1, 'rgba(255,250,220,0)'],
  ]),
);

/** Reach, drop and spread of a car's beam. */
export const beamOf = (lamps: LampView): readonly number[] => lamps.beam ?? DEFAULT_BEAM;

/** Fills a shape with upright ends, each given as its x, top and bottom. */
export function wedge(
  paint: string | CanvasGradient,
  x0: number,
  top0: number,
  bottom0: number,
  x1: number,
  top1: number,
  bottom1: number,
): void {
  const { ctx } = shell;
  ctx.beginPath();
  ctx.moveTo(x0, top0);
  ctx.lineTo(x1, top1);
  ctx.lineTo(x1, bottom1);
  ctx.lineTo(x0, bottom0);
  fillPath(paint);
}

function drawPlainBeam(lamps: LampView, reach: number, highBeam: boolean): void {
  const beam = beamOf(lamps);
  const drop = beam[1] * reach;
  const spread = beam[2];
  const ctx = standAt(lamps.light[0], lamps.light[1]);
  ctx.scale(beam[0] * reach, 1);
  wedge(highBeam ? highLight() : dippedLight(), 0, -2, 10, 1, drop - 1.9 * spread, drop + 2.7 * spread);
  wedge(dippedLight(), 0, 1, 8, 1, drop - 0.6 * spread, drop + 1.2 * spread);
  ctx.restore();
}

function paintHousing(): void {
  shell.ctx.closePath();
  fillPath('#20252c');
  strokePath('#0b0d10', 0.35);
}

const isBox = (housing: Pair[] | Box): housing is Box => typeof housing[0] === 'number';

/** A raised pop-up lamp, from its four corners or from the box of its lid. */
export function drawPopup(housing: Pair[] | Box): void {
  if (isBox(housing)) {
    const [left, lid, right] = housing;
    const top = lid - POPUP_HEIGHT;
    trace([left + 1.2, lid + 0.4, right - 0.2, lid + 0.4, right + 0.4, top, left + 2.2, top]);
    paintHousing();
    box(POPUP_SHEEN, left + 2.3, top + 0.3, right - left - 2.4, 0.5);
    return;
  }
  shell.ctx.beginPath();
  for (const corner of housing) shell.ctx.lineTo(corner[0], corner[1]);
  paintHousing();
  const [, , frontTop, rearTop] = housing;
  line(POPUP_SHEEN, 0.5, rearTop[0] + 0.1, rearTop[1] + 0.55, frontTop[0] - 0.1, frontTop[1] + 0.55);
}

const lensPaths = new WeakMap<readonly Pair[], { glow: Path2D; core: Path2D }>();

/** The glow is the outline pushed out from its middle. */
function traceLens(outline: readonly Pair[]) {
  const [middleX, middleY] = centroid(outline);
  const paths = { glow: new Path2D(), core: new Path2D() };
  for (const [x, y] of outline) {
    paths.glow.lineTo(lerp(middleX, x, LENS_GLOW_GROWTH), lerp(middleY, y, LENS_GLOW_GROWTH));
    paths.core.lineTo(x, y);
  }
  lensPaths.set(outline, paths);
  return paths;
}

export function drawLensPoly(outline: readonly Pair[]): void {
  const { ctx } = shell;
  const { glow, core } = lensPaths.get(outline) ?? traceLens(outline);
  ctx.fillStyle = LENS_GLOW;
  ctx.fill(glow);
  ctx.fillStyle = LENS_CORE;
  ctx.fill(core);
}

function drawLens({ lensU, lensP }: LampView, highBeam: boolean): void {
  const [x, y, rx, ry, degrees] = lensP;
  if (lensU) drawLensPoly(lensU);
  else {
    const turn = (degrees * TAU) / 360;
    oval(LENS_GLOW, x, y, 1.55 * rx, 1.9 * ry, turn);
    oval(LENS_CORE, x, y, rx, ry, turn);
  }
  if (shell.EQN > 0) drawKeptLight(GLARE, x, y);
  if (!highBeam) return;
  const ctx = standAt(x, y);
  disc(flareLight(), 0, 0, FLARE_RADIUS);
  ctx.restore();
}

export function drawHeadlamp(lamps: LampView, highBeam: boolean, ownCar: boolean): void {
  const beam = beamOf(lamps);
  const reach = highBeam ? REACH.high : REACH.dipped;
  if (!farHuzmeCiz(lamps.light[0], lamps.light[1], beam, reach, beam[2], highBeam, ownCar)) {
    drawPlainBeam(lamps, reach, highBeam);
  }
  if (lamps.popupU) drawPopup(lamps.popupU);
  if (!lamps.farGizli) drawLens(lamps, highBeam);
}
