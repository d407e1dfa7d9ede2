/** The crashed plane falls apart: its pieces fly on, bounce, roll and burn out. */

import { clamp } from '../../../core/math';
import { between, chance, spread } from '../../../core/random';
import { kuParc } from '../../../crash3d/particles';
import { fewEffects, kuHy } from '../../../crash3d/view';
import { PXM } from '../../../shell/raceLayout';
import { KU_PARCA, type PlanePart } from '../planeModel/model.data';
import { KU } from '../state';
import { KU_CFG as C } from '../tuning.data';
import type { Plane, WreckPiece } from '../types';
import { DEG } from './aero';

/** The fireball's place, from the plane's. */
const FIREBALL = { x: 14, y: 3 };
/** From the first piece to the last they spread by this, m/s. */
const SPREAD = 1.5;
const MIDDLE_PIECE = 3;
/** A piece rests at this share of its radius. */
const REST = 0.6;
/** It bounces when it has fallen faster than `from` m/s, with so much of that speed. */
const BOUNCE = { from: 1.5, keeps: 0.32 };
const FRICTION = 7;
const GEAR = /^takim/;
/** In a picture that shows the road, pieces from higher up would be hidden by the status box, or out of sight, m. */
const HIGH = 60;
/** Heights over the road are drawn smaller than the plane itself: so much must be added to a metre of the plane. */
const LIFT = PXM / kuHy(1) - 1;

/** The middle of a part, about which it spins in the wreck. */
function kuParcMerkez({ pts }: Pick<PlanePart, 'pts'>): [x: number, y: number] {
  const mean = (axis: 0 | 1) => pts.reduce((sum, point) => sum + point[axis], 0) / pts.length;
  return [mean(0), mean(1)];
}

function pieceOf(part: PlanePart, i: number, { x, h, v, th }: Plane): WreckPiece {
  const [cx, cy] = kuParcMerkez(part);
  const pitch = th * DEG;
  const [sin, cos] = [Math.sin(pitch), Math.cos(pitch)];
  const fromGear = cx - C.plGearX;
  const r = clamp(Math.abs(part.pts[0][1] - cy) + 0.5, 0.6, 3.5);
  return {
    id: part.id,
    col: part.col,
    m: [cx, cy],
    rel: part.pts.map(([px, py]) => [px - cx, py - cy]),
    teker: (part.teker ?? []).map(([wx, wy, radius]) => [wx - cx, wy - cy, radius]),
    spr: GEAR.test(part.id) ? `${part.id}_kirik` : part.id,
    x: x + C.plGearX + fromGear * cos - cy * sin,
    y: Math.max(r / 2, h + fromGear * sin + cy * cos),
    vx: v * between(0.55, 0.9) + (i - MIDDLE_PIECE) * SPREAD,
    vy: between(2, 9) - (h > 2 ? 2 : 0),
    ...{ rot: pitch, vr: spread(2.5), yaw: 0, vyaw: spread(3.5) },
    r,
    yan: between(1.6, 4),
  };
}

/** Takes the crashed plane apart. */
export function kuEnkazKur(): void {
  const { P } = KU;
  if (!P) return;
  KU.wr = {
    parts: KU_PARCA.map((part, i) => pieceOf(part, i, P)),
    fb: { x: P.x + FIREBALL.x, y: P.h + FIREBALL.y, t: 0 },
    ppf: fewEffects() ? C.partPerFrameLo : C.partPerFrameHi,
    ppfN: 0,
  };
}

function touchRoad(piece: WreckPiece, dt: number): void {
  const { r, vy, vx } = piece;
  piece.y = REST * r;
  if (vy < -BOUNCE.from) {
    piece.vy = -BOUNCE.keeps * vy;
    piece.vr = (-vx / r) * 0.35 + spread(1);
  } else piece.vy = 0;
  piece.vx = Math.max(0, vx - FRICTION * dt * (1 + 0.1 * Math.abs(piece.vr)));
  if (piece.vy === 0) piece.vr *= Math.max(0, 1 - 2.2 * dt);
}

/** The height at which a piece has to be drawn, m, so that it leaves its place in the plane without a jump, and lies on the road. */
export const shownHeight = ({ y, m }: Pick<WreckPiece, 'y' | 'm'>): number => y + LIFT * Math.min(y, m[1]);

function burn(piece: WreckPiece, dt: number): void {
  piece.yan -= dt;
  const height = shownHeight(piece);
  if (piece.yan > 0 && chance(0.7)) kuParc(piece.x, height + 0.4, 'ates');
  else if (chance(0.35)) kuParc(piece.x, height + 0.6, 'duman');
}

function stepPiece(piece: WreckPiece, dt: number): void {
  piece.vy -= C.g * dt;
  piece.x += piece.vx * dt;
  piece.y += piece.vy * dt;
  piece.rot += piece.vr * dt;
  piece.yaw += piece.vyaw * dt;
  if (piece.y <= (REST + 0.01) * piece.r) piece.vyaw *= Math.max(0, 1 - 1.5 * dt);
  if (piece.y < REST * piece.r) touchRoad(piece, dt);
  burn(piece, dt);
}

export function stepWreck(dt: number): void {
  const { wr } = KU;
  if (!wr) return;
  wr.fb.t += dt;
  for (const piece of wr.parts) stepPiece(piece, dt);
}

/** How high the pieces of a plane still are that has broken up high in the air, m; null for any other. */
export function wreckHeight(): number | null {
  const { wr, P } = KU;
  if (!wr || !P || P.h < HIGH) return null;
  return wr.parts.reduce((sum, { y }) => sum + y, 0) / wr.parts.length;
}

/** Where the wreck is, as a whole; null without one. */
export function wreckMiddle(): number | null {
  const { wr } = KU;
  if (!wr) return null;
  let sum = 0;
  for (const { x } of wr.parts) sum += x;
  return sum / wr.parts.length;
}
