/** A police car on the move, from its loose pictures. They lie exactly where its mesh would. */

import type { Traffic } from '../../drive/types/traffic';
import { weather } from '../../drive/weather/state';
import { keptGradient } from '../../render/bake';
import { drawTurned } from '../../render/cars/parts';
import { drawKeptLight, LIGHT_IDS, type Light } from '../../render/lights/keptLight';
import { guardDrawing } from '../../shell/draw/guardDrawing';
import { box, disc, oval, polygon, standAt, withStops } from '../../shell/draw/shapes';
import { img, imgOk } from '../../shell/images';
import { shell } from '../../shell/state';
import { KU_PLS_VERI } from './pictures.data';
import { KU_PL_CFG } from './settings.data';

/** The radius by which the wheels turn, m. */
const ROLLING_RADIUS = 0.34;

/** From a point of the mesh to mesh units right of the car's middle, and down from the road. */
export const rightOf = (x: number): number => -(x + KU_PL_CFG.X0);
export const downOf = (y: number): number => -(y + KU_PL_CFG.Y0);

/** Clockwise; locked wheels stand as they did. */
export const wheelTurn = ({ kilit, kPos }: Traffic, position: number): number =>
  (kilit ? (kPos ?? position) : position) / ROLLING_RADIUS;

/** Asks for the pictures, and tells whether both have come. */
export function kuPlsKur(): boolean {
  const body = imgOk(KU_PLS_VERI.govde);
  return imgOk(KU_PLS_VERI.teker) && body;
}

/** The headlamps' beam, in 75ths of a mesh unit from the lamp. */
const BEAM = { scale: 1 / 75, extent: { x: 0, y: -12, w: 256, h: 38 } };

const beamColours = keptGradient('policeBeam', () =>
  withStops(shell.ctx.createLinearGradient(0, 0, BEAM.extent.w, 0), [
    [0, 'rgba(255,250,225,0.75)'],
    [0.35, 'rgba(255,245,210,0.28)'],
    [1, 'rgba(255,240,200,0)'],
  ]),
);

const kuPlsIsik: Light = {
  id: () => LIGHT_IDS.policeBeam,
  extent: () => BEAM.extent,
  paint: () => polygon(beamColours(), [0, 5.6, 256, -10.8, 256, 24.3, 0, 9.1]),
};

/** The light bar's glow in its red and its blue moment. */
export const halo = (red: boolean): string => (red ? 'rgba(255,59,48,0.30)' : 'rgba(64,140,255,0.30)');

function drawLightBar(red: boolean): void {
  const { cakar } = KU_PLS_VERI;
  const x = rightOf(cakar[1]);
  const y = downOf(cakar[3]);
  const half = (cakar[1] - cakar[0]) / 2;
  const height = cakar[3] - cakar[2];
  box(red ? 'rgba(255,60,48,0.95)' : 'rgba(255,60,48,0.18)', x, y, half, height);
  box(red ? 'rgba(70,140,255,0.18)' : 'rgba(70,140,255,0.95)', x + half, y, half, height);
  disc(halo(red), x + (red ? 0.5 : 1.5) * half, y, 0.08);
  disc(red ? 'rgba(255,59,48,0.09)' : 'rgba(64,140,255,0.09)', x + half, y, 0.125);
}

function drawLamps(braking: boolean): void {
  const { ctx } = shell;
  const { stop, far } = KU_PLS_VERI;
  if (braking) disc('rgba(255,50,40,0.55)', rightOf(stop[0]), downOf(stop[1]), 0.1);
  if (!weather.NIGHT) return;
  if (!braking) disc('rgba(255,40,30,0.28)', rightOf(stop[0]), downOf(stop[1]), 0.065);
  disc('rgba(255,252,235,0.7)', rightOf(far[0]), downOf(far[1]), 0.05);
  ctx.globalAlpha *= 0.85;
  drawKeptLight(kuPlsIsik, rightOf(far[0]), downOf(far[1]), BEAM.scale);
}

/** Draws something on a car whose middle is at x, on the ground; `kk` is the design units in a mesh unit. */
export type Fitting = (car: Traffic, x: number, ground: number, kk: number) => void;

export function kuPlsCiz(
  tr: Traffic,
  x: number,
  ground: number,
  kk: number,
  position: number,
  red: boolean,
  drawFitting?: Fitting,
): void {
  const { govde, teker, hub, xl, yt, W, H, P, tekerW, tekerP } = KU_PLS_VERI;
  // A light hit swings the car, which a side view can only show by making it shorter.
  const squeeze = 1 - Math.min(0.14, 0.7 * Math.abs(tr.salA ?? 0));
  const ctx = standAt(x * (1 - squeeze), 0);
  ctx.scale(squeeze, 1);
  standAt(x, ground, kk);
  for (const at of hub) oval('rgba(8,12,18,0.38)', rightOf(at[0]), 0, 0.21, 0.022);
  ctx.drawImage(img(govde), rightOf(xl), downOf(yt), W / P, H / P);
  for (const at of hub)
    drawTurned(img(teker), rightOf(at[0]), downOf(at[1]), tekerW / tekerP / 2, wheelTurn(tr, position));
  ctx.restore();
  if (drawFitting) guardDrawing(() => drawFitting(tr, x, ground, kk));
  standAt(x, ground, kk).globalCompositeOperation = 'lighter';
  drawLightBar(red);
  drawLamps(Boolean(tr.brk));
  ctx.restore();
  ctx.restore();
}
