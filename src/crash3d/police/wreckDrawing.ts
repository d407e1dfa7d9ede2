/** Wrecks in the race's picture: each is rendered with its loose parts, cropped to them, and copied onto the road. */

import { tyreLine } from '../../render/cars/parts';
import type { CarEntry } from '../../render/state';
import { roadX } from '../../render/world/scene';
import { oval } from '../../shell/draw/shapes';
import { PXM } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import type { CarPainter } from '../gl/carPainter';
import { LARGEST, newPass } from '../gl/context';
import { kuMat, kuPlM } from '../gl/matrices';
import { PART } from '../gl/meshFormat';
import { kuGlQ, kuGorusX } from '../view';
import { kuPlAtesCiz } from './fireDrawing';
import { bodyMatrix } from './looseParts';
import { kuPlBas, kuPlEmis, kuPlHazir, patrolCar } from './renderer';
import { KU_PL_CFG } from './settings.data';
import { kuPlEzOlcek } from './squash';
import { dropPartsOf, KU_PL, type LoosePart, type Wreck } from './state';

/** The picture's reach in mesh units: along the car, above its pivot (also on its nose), round a part, below the road. */
const REACH = { length: 1.2, above: 0.9, onNose: 1.3, part: 0.8, below: 0.35, least: 0.6 };
/** Design units beyond the view: the picture is cut off, and a wreck that lies still is given up. */
const BEYOND = { cut: 60, gone: 500 };
/** For how long the light bar still works, on the car and in the air, s. */
const BAR_LIFE = { on: 1.2, off: 0.4 };
const SHADOW = '#080a0e';

const pass = newPass();
const KU_PL_M2 = kuMat();

const belongs = (part: LoosePart, w: Wreck): boolean => part.on && part.w === w;
/** In mesh units. */
const offsetOf = (part: LoosePart, w: Wreck): number => ((part.x - w.x) * PXM) / w.kk;

/** False if too little of it can be seen. */
function cropPass(w: Wreck, x: number): boolean {
  let left = -REACH.length;
  let right = REACH.length;
  let top = w.y + (w.thz || w.kzf ? REACH.onNose : REACH.above);
  for (const part of KU_PL.D) {
    if (!belongs(part, w)) continue;
    left = Math.min(left, offsetOf(part, w) - REACH.part);
    right = Math.max(right, offsetOf(part, w) + REACH.part);
    top = Math.max(top, part.y + REACH.part);
  }
  const { l, r } = kuGorusX();
  left = Math.max(left, (l - BEYOND.cut - x) / w.kk);
  right = Math.min(right, (r + BEYOND.cut - x) / w.kk);
  pass.q = kuGlQ();
  pass.k = w.kk * pass.q;
  pass.W = Math.min(LARGEST.w, Math.ceil((right - left) * pass.k));
  pass.H = Math.min(LARGEST.h, Math.ceil((top + REACH.below) * pass.k));
  pass.cx = -left * pass.k;
  pass.cy = top * pass.k;
  return right - left >= REACH.least;
}

function charring({ tip, t, patladi, patlaT }: Wreck): number {
  if (tip === 'ez') return Math.min(0.32, 0.12 + 0.2 * t);
  return patladi ? Math.min(1, 0.45 + 1.5 * (t - patlaT)) : Math.min(0.3, 0.15 * t);
}

function paintBody(painter: CarPainter, w: Wreck): void {
  const matrix = kuPlEzOlcek(bodyMatrix(w), w);
  for (let part = 0; part <= PART.bar; part++) {
    if (w.maske & (1 << part)) continue;
    if (part === PART.bar && w.t < BAR_LIFE.on) {
      kuPlEmis(painter, Math.sin(9 * S.time + w.ci) > 0, Math.sin(30 * w.t) > 0 ? 0.8 : 0.1);
    }
    painter.draw(matrix, part);
  }
}

function paintPart(painter: CarPainter, part: LoosePart, w: Wreck): void {
  const { y, z, rx, ry, rz, px, py, pz, pid, t } = part;
  painter.set('uAl', Math.min(1, (part.omur - t) / KU_PL_CFG.sonum));
  kuPlEmis(painter, false, pid === PART.bar && t < BAR_LIFE.off ? 0.5 : 0);
  painter.draw(kuPlM(KU_PL_M2, offsetOf(part, w), y, z, rx, ry, rz, px, py, pz), pid);
}

function drawShadows(w: Wreck, x: number, ground: number): void {
  const { ctx } = shell;
  const { kk, rz, ry } = w;
  const halfLength = 0.98 * Math.abs(Math.cos(rz) * Math.cos(ry)) + 0.42 * Math.abs(Math.sin(ry)) + 0.2;
  ctx.globalAlpha = 0.42;
  oval(SHADOW, x, ground, halfLength * kk, Math.max(2, 0.06 * kk));
  for (const part of KU_PL.D) {
    if (!belongs(part, w)) continue;
    ctx.globalAlpha = 0.3 / (1 + 3 * Math.max(0, part.y - part.rad));
    oval(SHADOW, roadX(part.x), ground, (part.rad + 0.08) * kk, Math.max(1.5, 0.03 * kk));
  }
}

export function kuPlSahneW(w: Wreck): void {
  const { ctx } = shell;
  const C = patrolCar();
  const x = roadX(w.x);
  if (x < kuGorusX().l - BEYOND.gone && w.vx <= 0.01) {
    w.on = false;
    dropPartsOf(w);
  }
  const painter = C && w.on && cropPass(w, x) && kuPlBas(pass, x);
  if (!painter) return;
  painter.set('uKar', charring(w));
  paintBody(painter, w);
  for (const part of KU_PL.D) if (belongs(part, w)) paintPart(painter, part, w);
  const ground = tyreLine(C, w.lane);
  ctx.save();
  drawShadows(w, x, ground);
  ctx.globalAlpha = 1;
  painter.end(pass, x, ground);
  ctx.restore();
}

/** Adds the wrecks to the list of cars, to be sorted by depth with them; tells how many. */
export function kuPlRcEkle(list: CarEntry[]): number {
  if (!KU_PL.W.length || !kuPlHazir()) return 0;
  const before = list.length;
  for (const w of KU_PL.W) {
    if (!w.on) continue;
    w.rc ??= { ln: 0, draw: kuPlSahneW.bind(null, w) };
    w.rc.ln = w.lane;
    w.rcK = true;
    list.push(w.rc);
  }
  return list.length - before;
}

/** Over the cars: the wrecks that were not in their list, then fire and smoke. */
export function kuPlSahne(): void {
  if (!KU_PL.W.length || !kuPlHazir()) return;
  for (const w of KU_PL.W) {
    if (w.on && !w.rcK) kuPlSahneW(w);
    w.rcK = false;
  }
  kuPlAtesCiz();
}
