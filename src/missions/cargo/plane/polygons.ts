/** The plane without any of its files: flat shapes. In between, a single picture of it. */

import { box, disc, line, oval, strokePath } from '../../../shell/draw/shapes';
import { shell } from '../../../shell/state';
import { S } from '../../../vehicle/state';
import { kuRampaGeo } from '../flight/rampGeometry';
import { KU_PARCA, KU_RAMPA, KU_SPRITE, PLANE_POINTS, type PlanePart, type Spot } from '../planeModel/model.data';
import type { Plane } from '../types';
import { gearOf } from './mesh';
import { kuSprCiz, kuSprHazir, kuTakimSpr } from './sprites';
import { kuPoly } from './view';

const DEG = Math.PI / 180;
const BAY: readonly Spot[] = [[5.5, 3.6], [11.5, 1.2], [12.2, 1.2], [12.2, 4.8], [6, 4.7]]; // biome-ignore format: a list
const COCKPIT: readonly Spot[] = [[19.4, 4.6], [20.5, 4.5], [21.3, 3.7], [19.4, 3.8]]; // biome-ignore format: a list
/** The details were drawn on a smaller plane. */
const STRETCH = { x: 30 / 22, y: 11.8 / 9.6 };
const HUB: Spot = [21, 4.52];
/** From here on the gear counts as out. */
const GEAR_OUT = 0.5;

const faded = (alpha: number, draw: () => void): void => {
  const { ctx } = shell;
  const before = ctx.globalAlpha;
  ctx.globalAlpha = before * alpha;
  draw();
  ctx.globalAlpha = before;
};

/** False without the picture. */
export function drawOnePiece(P: Plane, s: number, fine: boolean): boolean {
  if (!kuSprHazir('yekpare')) return false;
  kuTakimSpr('takim_ana', s, gearOf(P));
  kuTakimSpr('takim_on', s, gearOf(P));
  const open = kuSprHazir('yekpare_rampa') ? P.ramp : 0;
  kuSprCiz('yekpare', s, open > 0.001 ? 1 - open : 1);
  if (open > 0.001) kuSprCiz('yekpare_rampa', s, open);
  const { pervane, pervaneR } = PLANE_POINTS;
  for (const [q, [hubX, hubY]] of pervane.entries()) {
    const [x, y, reach] = [hubX * s, -hubY * s, pervaneR * s];
    faded(0.16 + 0.1 * P.thr, () => oval('rgb(205,212,222)', x, y, 0.22 * s, reach));
    if (!fine) continue;
    const angle = 47 * S.time * (0.35 + P.thr) + q;
    line('rgba(30,34,40,0.45)', 2, x, y, x, y + Math.sin(angle) * reach);
    line('rgba(30,34,40,0.45)', 2, x, y, x, y - Math.sin(angle + 1.2) * reach);
  }
  return true;
}

function drawGear({ pts, col, teker = [] }: PlanePart, s: number): void {
  for (const [x, y] of teker) line('#2b3038', 0.25 * s, x * s, -y * s, x * s, -1.4 * s);
  kuPoly(pts, 0, 0, s, col);
  for (const [x, y, radius] of teker) disc('#14171c', x * s, -y * s, radius * s);
}

function drawPart(part: PlanePart, s: number, gear: number): void {
  const isGear = part.teker !== undefined;
  if (isGear && gear < GEAR_OUT) return;
  // A picture without a place belongs to the wreck.
  if (KU_SPRITE[part.id]?.ofset && kuSprCiz(part.id, s)) return;
  if (isGear) drawGear(part, s);
  else kuPoly(part.pts, 0, 0, s, part.col);
}

function drawDetails(s: number): void {
  const { ctx } = shell;
  ctx.save();
  ctx.scale(STRETCH.x, STRETCH.y);
  box('#27324a', 6.4 * s, -3 * s, 13.4 * s, 0.32 * s);
  kuPoly(COCKPIT, 0, 0, s, '#1d2c44');
  ctx.beginPath();
  ctx.rect(16.3 * s, -4.2 * s, s, 2.2 * s);
  strokePath('#59626e', 1.2);
  ctx.restore();
}

function drawPropeller(P: Plane, s: number, fine: boolean): void {
  const [x, y] = [HUB[0] * s, -HUB[1] * s];
  oval('rgba(190,200,215,0.28)', x, y, 0.35 * s, 1.96 * s);
  if (!fine) return;
  const reach = Math.sin(40 * S.time * (0.3 + P.thr)) * 2 * s;
  for (const side of [-1, 1]) line('rgba(40,46,56,0.75)', 0.18 * s, x, y, x, y + side * reach);
}

function drawRamp(P: Plane, s: number): void {
  if (kuSprHazir('rampa_kapali') && kuSprHazir('rampa_acik')) {
    kuSprCiz('rampa_kapali', s, 1 - P.ramp);
    kuSprCiz('rampa_acik', s, P.ramp);
    return;
  }
  const { hx, hy, len, kapali, acik } = KU_RAMPA;
  const onRoad = (kuRampaGeo(P, false).a / DEG + 720) % 360;
  const angle = (kapali + ((P.gnd ? onRoad : acik) - kapali) * P.ramp) * DEG;
  const [x0, y0] = [hx * s, -hy * s];
  const [dx, dy] = [Math.cos(angle) * len * s, -Math.sin(angle) * len * s];
  const { ctx } = shell;
  ctx.save();
  ctx.lineCap = 'round';
  line('#6a737f', 0.32 * s, x0, y0, x0 + dx, y0 + dy);
  ctx.restore();
  if (P.ramp <= 0.5) return;
  const lamp = P.ramp >= 0.999 ? '#54c47a' : '#ff6b6b';
  for (const share of [0.25, 0.5, 0.75]) disc(lamp, x0 + share * dx, y0 + share * dy - 3, 2.2);
}

export function drawPolygonPlane(P: Plane, s: number, fine: boolean): void {
  if (P.ramp > 0.02) faded(Math.min(1, 1.5 * P.ramp), () => kuPoly(BAY, 0, 0, s, '#121722'));
  for (const part of KU_PARCA) drawPart(part, s, gearOf(P));
  if (!kuSprHazir('govde_on')) drawDetails(s);
  drawPropeller(P, s, fine);
  drawRamp(P, s);
}
