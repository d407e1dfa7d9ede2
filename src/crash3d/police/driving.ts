/** A police car of the cargo mission in the traffic: from its pictures, or else from its mesh. */

import { jumpHeight } from '../../drive/maps/current';
import type { Traffic } from '../../drive/types/traffic';
import { tyreLine } from '../../render/cars/parts';
import { jmpNpcH } from '../../render/fx/debris/jumps';
import { JMP } from '../../render/fx/state';
import { laneOwnS } from '../../render/lanes';
import { carShadow } from '../../render/shadow';
import { disc, standAt } from '../../shell/draw/shapes';
import { PXM } from '../../shell/raceLayout';
import type { Car } from '../../vehicle/cars';
import { S } from '../../vehicle/state';
import type { CarPainter } from '../gl/carPainter';
import { newPass } from '../gl/context';
import { IDENTITY, kuMat, kuPlM } from '../gl/matrices';
import { PART } from '../gl/meshFormat';
import { inSight, kuGlQ } from '../view';
import { downOf, type Fitting, halo, kuPlsCiz, kuPlsKur, rightOf, wheelTurn } from './drivingSprite';
import { kuPlBas, kuPlEmis, kuPlHazir, kuPlKk, patrolCar, policeScale } from './renderer';

const pass = newPass();
const matrix = kuMat();

function paintAxle(painter: CarPainter, hub: readonly number[], wheels: readonly number[], turn: number): void {
  const x = rightOf(hub[0]);
  const y = -downOf(hub[1]);
  painter.draw(kuPlM(matrix, x, y, 0, 0, 0, -turn, x, y, 0), wheels[0], wheels[1]);
}

function drawMesh(tr: Traffic, x: number, ground: number, kk: number, position: number, red: boolean): void {
  pass.q = kuGlQ();
  pass.k = kk * pass.q;
  pass.W = Math.ceil(2.1 * pass.k);
  pass.H = Math.ceil(0.86 * pass.k);
  pass.cx = pass.W / 2;
  pass.cy = 0.82 * pass.H;
  const painter = kuPlBas(pass, x);
  if (!painter) return;
  const { tekerOn, tekerAr } = painter.mesh.arac;
  painter.draw(IDENTITY, PART.body);
  painter.draw(IDENTITY, PART.bonnet, PART.bar - 1);
  paintAxle(painter, tekerOn, PART.frontWheels, wheelTurn(tr, position));
  paintAxle(painter, tekerAr, PART.rearWheels, wheelTurn(tr, position));
  kuPlEmis(painter, red, 0.85);
  painter.draw(IDENTITY, PART.bar);
  painter.end(pass, x, ground);

  const ctx = standAt(x, ground, kk);
  disc(halo(red), rightOf(0.135) + (red ? -0.09 : 0.09), downOf(0.3), 0.08);
  disc(red ? 'rgba(255,59,48,0.14)' : 'rgba(64,140,255,0.14)', rightOf(0.135), downOf(0.3), 0.24);
  if (tr.brk) disc('rgba(255,50,40,0.30)', rightOf(0.93), downOf(0.04), 0.1);
  ctx.restore();
}

const place = { x: 0, ground: 0, ts: 1, kk: 1 };

/** The middle of a police car's body, the road under it, and its scales. The record is used again by the next call. */
export function placePolice(C: Car, tr: Traffic, tx: number, position: number): Readonly<typeof place> {
  const depth = laneOwnS(tr.lane);
  const lift = (JMP.on ? jmpNpcH(position) * PXM * depth : 0) + jumpHeight(position, tr.v, depth);
  place.ts = policeScale(C, tr.lane);
  place.kk = kuPlKk(C, place.ts);
  place.x = tx + (C.W / 2 - C.ox) * place.ts;
  place.ground = tyreLine(C, tr.lane) - lift;
  return place;
}

/** Whether its light bar flashes red just now, and not blue. */
export const isRedMoment = ({ ci = 0 }: Traffic): boolean => Math.sin(9 * S.time + 1.7 * ci) > 0;

/**
 * False leaves the car to the traffic's usual drawing. `tx` is the x of its `position`. `drawFitting` adds what stands on
 * its bonnet.
 */
export function drawPoliceAt(tr: Traffic, tx: number, position: number, drawFitting?: Fitting): boolean {
  if (!tr.ku) return false;
  if (tr.kz3 && kuPlHazir()) return true;
  const C = patrolCar();
  const draw = kuPlsKur() ? kuPlsCiz : kuPlHazir() ? drawMesh : null;
  if (!C || !draw) return false;
  const { x, ground, ts, kk } = placePolice(C, tr, tx, position);
  if (!inSight(x, 260)) return true;
  carShadow(x, ground, 0.4 * C.W * ts, tr.lane);
  draw(tr, x, ground, kk, position, isRedMoment(tr), drawFitting);
  tr.gl3 = 1;
  return true;
}
