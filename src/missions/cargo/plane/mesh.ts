/** The plane as the shared 3D canvas shows it, with the blurred discs of its propellers. */

import { clamp01, TAU } from '../../../core/math';
import type { PlaneOptions } from '../../../crash3d/plane/format';
import { type Hub, isNearEngine, kuGlCiz } from '../../../crash3d/plane/renderer';
import { fewEffects, kuGlQ } from '../../../crash3d/view';
import { disc, line } from '../../../shell/draw/shapes';
import { shell } from '../../../shell/state';
import { missions } from '../../state';
import { kuRampaEk } from '../flight/rampGeometry';
import { kuHavaTn } from '../sky/weather';
import { KU } from '../state';
import type { Plane } from '../types';
import { kuGlSun, kuSinPervDisk } from './view';

const DEG = Math.PI / 180;
/** The 3D plane banks further than the drawn one. */
const BANK = 1.6;
/** A disc that is seen from its edge keeps this share of its height as its width. */
const DISC_LEAST = 0.17;

/** Used again by every picture. */
const parameters: PlaneOptions = { s: 0 };

/** The drawn gear; one that has broken off is up. */
export const gearOf = ({ kirik, gearPos }: Pick<Plane, 'kirik' | 'gearPos'>): number => (kirik ? 0 : gearPos);

/** How much the propellers blur, 0 to 1. */
export const blurOf = ({ pervW }: Pick<Plane, 'pervW'>): number => clamp01((pervW - 18) / 45);

export function kuGlParam(P: Plane, s: number, kip: NonNullable<PlaneOptions['kip']>): PlaneOptions {
  parameters.s = s;
  parameters.q = kuGlQ();
  parameters.lo = fewEffects();
  parameters.roll = P.roll * DEG * BANK;
  parameters.yaw = 0.02 * Math.sin(0.5 * P.tt) + P.cinYaw;
  parameters.ramp = P.ramp;
  parameters.rampEk = kuRampaEk(P) * P.ramp;
  parameters.elev = P.elev;
  parameters.rud = P.rud;
  parameters.gear = gearOf(P);
  parameters.pervA = P.pervA;
  parameters.sun = kuGlSun(P);
  parameters.kip = kip;
  parameters.tn = kuHavaTn();
  parameters.sinDisk = kuSinPervDisk(P);
  return parameters;
}

/** Draws the plane, or a part of it, with its origin on the frame's. */
export function kuUcakGL(P: Plane, s: number, kip: NonNullable<PlaneOptions['kip']>): boolean {
  const options = kuGlParam(P, s, kip);
  const picture = kuGlCiz(options);
  if (!picture) return false;
  const { cv, W, H, ox, oy, hub } = picture;
  const { q = 1 } = options;
  shell.ctx.drawImage(cv, 0, 0, W, H, -ox / q, -oy / q, W / q, H / q);
  KU.glHub = hub;
  return true;
}

function drawDisc({ e, x, y, ax, ay, bx, by }: Hub, blur: number, turn: number): void {
  const length = Math.hypot(ax, ay) || 1;
  const [ux, uy] = [ax / length, ay / length];
  const along = bx * ux + by * uy;
  let [px, py] = [bx - along * ux, by - along * uy];
  const width = Math.hypot(px, py);
  const least = DISC_LEAST * length;
  if (width <= 1e-6) [px, py] = [-uy * least, ux * least];
  else if (width < least) [px, py] = [(px * least) / width, (py * least) / width];

  const { ctx } = shell;
  ctx.save();
  ctx.transform(along * ux + px, along * uy + py, ax, ay, x, y);
  ctx.globalAlpha *= 0.08 + 0.16 * blur;
  disc('rgb(210,216,224)', 0, 0, 1);
  ctx.globalAlpha *= (0.18 + 0.14 * blur) / (0.08 + 0.16 * blur);
  for (let j = 0; j < 2; j++) {
    const angle = 1.7 * turn + 0.7 * e + (j * TAU) / 4;
    const [c, d] = [Math.cos(angle), Math.sin(angle)];
    line('rgb(40,44,52)', 0.09, -c, -d, c, d);
  }
  ctx.restore();
}

/** The nearest propellers as discs; tells how many. */
export function kuPervDisk(hubs: readonly Hub[], blur: number, turn: number): number {
  let drawn = 0;
  for (const hub of hubs) {
    if (!isNearEngine(hubs, hub)) continue;
    drawDisc(hub, blur, turn);
    drawn++;
  }
  return drawn;
}

/** At night the staged cinematic shows the blades themselves. */
export function drawMeshPlane(P: Plane, s: number): boolean {
  if (!kuUcakGL(P, s, P.ramp > 0.01 ? 'rampasiz' : 'tam')) return false;
  const blur = blurOf(P);
  if (blur > 0.02 && !(P.sin && missions.KU_HV?.gece)) kuPervDisk(KU.glHub, blur, P.pervA);
  return true;
}
