/** Police cars that stagger or crash flat, in the escape's picture. */

import { smoothstep } from '../../../core/math';
import { newPass } from '../../../crash3d/gl/context';
import { kuMat, kuPlM } from '../../../crash3d/gl/matrices';
import { PART } from '../../../crash3d/gl/meshFormat';
import { drawPoliceAt, isRedMoment, placePolice } from '../../../crash3d/police/driving';
import { kuPlBas, kuPlEmis, kuPlHazir, patrolCar } from '../../../crash3d/police/renderer';
import { KU_PL_CFG } from '../../../crash3d/police/settings.data';
import { donusum2D } from '../../../crash3d/pose';
import { fewEffects, inSight, kuGlQ } from '../../../crash3d/view';
import type { Traffic } from '../../../drive/types/traffic';
import { carShadow } from '../../../render/shadow';
import { box, disc, standAt } from '../../../shell/draw/shapes';
import { shell } from '../../../shell/state';
import type { Car } from '../../../vehicle/cars';
import { kuEmpPolis } from '../drawing/harpoon/launcher';
import { KU } from '../state';
import type { PoliceCar } from '../types';
import { swingOf } from './stagger';
import { KC_SDL } from './tuning.data';
import type { FlatFlip, Stagger } from './types';

/** The picture of a swinging car in mesh units, and its pivot as a share of the height. */
const WINDOW = { w: 2.4, h: 1.15, pivot: 0.72 };
/** The middle of a flat car, in mesh units above the road. */
const MIDDLE = 0.27;
/** A scripted crash that ends on the roof turns the picture over at this time, within `over`, s. */
const ROOF = { from: 3.1, over: 0.6 };

const pass = newPass();
const matrix = kuMat();

/** In 3D, since a flat picture can't turn. */
function kuSpSdlCiz(C: Car, tr: Traffic, stagger: Stagger, tx: number, position: number): boolean {
  if (fewEffects() || !kuPlHazir()) return false;
  const { x, ground, ts, kk } = placePolice(C, tr, tx, position);
  if (!inSight(x, 260)) return true;
  const yaw = swingOf(stagger) * KC_SDL.ry3;
  pass.q = kuGlQ();
  pass.k = kk * pass.q;
  pass.W = Math.ceil(WINDOW.w * pass.k);
  pass.H = Math.ceil(WINDOW.h * pass.k);
  pass.cx = pass.W / 2;
  pass.cy = WINDOW.pivot * pass.H;
  const painter = kuPlBas(pass, x);
  if (!painter) return false;
  carShadow(x, ground, 0.4 * C.W * ts * (1 + 0.25 * Math.abs(Math.sin(yaw))), tr.lane);
  kuPlM(matrix, 0, 0, 0, 0, yaw, 0, 0, 0, 0);
  painter.draw(matrix, PART.body, PART.bar - 1);
  kuPlEmis(painter, isRedMoment(tr), 0.85);
  painter.draw(matrix, PART.bar);
  painter.end(pass, x, ground);
  if (tr.brk) {
    const behind = (0.93 + KU_PL_CFG.X0) * Math.cos(yaw);
    disc('rgba(255,50,40,0.30)', x - behind * kk, ground - (0.04 + KU_PL_CFG.Y0) * kk, 0.1 * kk);
  }
  tr.gl3 = 1;
  return true;
}

/** Where neither its pictures nor its mesh have come. In mesh units about its middle on the road. */
export function kuSpPolisSilueti(x: number, ground: number, kk: number, tr: Traffic): void {
  const ctx = standAt(x, ground, kk);
  box('#e9edf3', -1.05, -0.62, 2.1, 0.4);
  box('#1f2633', -0.5, -0.88, 0.95, 0.28);
  box(isRedMoment(tr) ? '#ff3b30' : '#408cff', -0.15, -0.96, 0.3, 0.08);
  for (const wheel of [-0.68, 0.68]) disc('#10141c', wheel, -0.16, 0.15);
  ctx.restore();
}

/** 1 upright, -1 on the roof. */
const uprightness = ({ roof, t }: FlatFlip): number => (roof ? 1 - 2 * smoothstep((t - ROOF.from) / ROOF.over) : 1);

function drawFlip(C: Car, tr: Traffic, flip: FlatFlip, tx: number, position: number, draw: () => boolean): void {
  const { x, ground, kk } = placePolice(C, tr, tx, position);
  const { ctx } = shell;
  const middle = ground - MIDDLE * kk;
  ctx.save();
  try {
    donusum2D(ctx, flip.pz, x, middle, kk / KU_PL_CFG.ort);
    ctx.translate(0, middle);
    ctx.scale(1, uprightness(flip));
    ctx.translate(0, -middle);
    if (!draw()) kuSpPolisSilueti(x, ground, kk, tr);
  } finally {
    ctx.restore();
  }
}

function carOf(tr: Traffic): PoliceCar | null {
  if (tr.ku) for (const car of KU.cops) if (car.tr === tr) return car;
  return null;
}

const drawUsual = (tr: Traffic, tx: number, position: number): boolean => drawPoliceAt(tr, tx, position, kuEmpPolis);

/** True when the mission has drawn this police car itself. */
export function kuPolisCiz(tr: Traffic, tx: number, position: number): boolean {
  const C = patrolCar();
  const car = KU.sp && carOf(tr);
  if (!C || !car) return drawUsual(tr, tx, position);
  if (car.sdl && !tr.kz3 && kuSpSdlCiz(C, tr, car.sdl, tx, position)) return true;
  if (!car.tk2 || car.tk2.pz.faz === 'yok') return drawUsual(tr, tx, position);
  drawFlip(C, tr, car.tk2, tx, position, () => drawUsual(tr, tx, position));
  return true;
}
