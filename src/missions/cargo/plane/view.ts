/** Where and how the plane is drawn, and the small shapes that it is put together from. */

import { clamp, clamp01 } from '../../../core/math';
import { KU_GL } from '../../../crash3d/gl/context';
import type { Triple } from '../../../crash3d/gl/meshFormat';
import { planePainter } from '../../../crash3d/plane/renderer';
import { kuHy, puffSprite } from '../../../crash3d/view';
import { RACE_VIEW } from '../../../drive/racers';
import { laneGroundY } from '../../../render/lanes';
import { fillPath, type Stops } from '../../../shell/draw/shapes';
import { OWN_X, PXM } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { S } from '../../../vehicle/state';
import { missions } from '../../state';
import { kuZcOn } from '../flight/final/tracks';
import type { Spot } from '../planeModel/model.data';
import { KU_CFG } from '../tuning.data';
import type { Plane } from '../types';

/** The painted sun stands here; so far from it, in design units, the light comes from the side. */
const SUN = { x: 356, reach: 520 };

/** The plane's middle, metres from its tail. */
const MIDDLE = 15;

/** The plane's origin in camera space, and the road under it. */
export function kuUcakXf(P: Plane, horizon: number, viewDist: number): { sx: number; sy: number; gy: number } {
  const gy = laneGroundY(KU_CFG.lnPl, horizon);
  return { sx: OWN_X + (P.x - viewDist) * PXM, sy: gy - kuHy(P.h), gy };
}

/** Fills a polygon that is given in metres, `scale` design units to one. */
export function kuPoly(points: readonly Spot[], x: number, y: number, scale: number, colour: string): void {
  const { ctx } = shell;
  ctx.beginPath();
  for (const [px, py] of points) ctx.lineTo(x + px * scale, y - py * scale);
  fillPath(colour);
}

/** The colours of a glow from its middle outwards, by the colour's text. */
const GLOWS = new Map<string, Stops>();

function glowStops(colour: string): Stops {
  const stops: Stops = [
    [0, '#fff'],
    [0.25, colour.replace('A', '1')],
    [1, colour.replace('A', '0')],
  ];
  GLOWS.set(colour, stops);
  return stops;
}

/** A glow. In `colour` the letter A stands for the opacity, as in "rgba(255,60,50,A)". */
export function kuIsik(x: number, y: number, radius: number, colour: string, alpha: number): void {
  const { ctx } = shell;
  const before = ctx.globalAlpha;
  ctx.globalAlpha = before * alpha;
  ctx.drawImage(puffSprite(GLOWS.get(colour) ?? glowStops(colour), 0), x - radius, y - radius, 2 * radius, 2 * radius);
  ctx.globalAlpha = before;
}

/** The plane can be drawn in 3D. */
export const kuGlHazir = (): boolean => KU_GL.ok && planePainter()?.painted() === true;

const sunWay: [number, number, number] = [0, 0.85, -0.45];

/** Where the light on the plane comes from; the record is used again by the next call. */
export function kuGlSun({ x }: Pick<Plane, 'x'>): Triple {
  const view = RACE_VIEW.on ? RACE_VIEW.dist : S.dist;
  const screenX = OWN_X + (x + MIDDLE - view) * PXM;
  const side = Number.isFinite(screenX) ? screenX : 600;
  sunWay[0] = clamp((side - SUN.x) / SUN.reach, -0.9, 0.9);
  return sunWay;
}

/** A cinematic of the take-off runs: the staged one, or the final camera's. */
export const kuSinAn = (P: Pick<Plane, 'sin'>): boolean => P.sin || kuZcOn();

/** The propellers are drawn as blurred discs. */
export function kuSinPervDisk(P: Pick<Plane, 'sin' | 'pervW'>): boolean {
  const blur = clamp01((P.pervW - 18) / 45);
  return kuSinAn(P) && blur > 0.02 && !(P.sin && missions.KU_HV?.gece);
}
