/** What falls beside the road, in the race's picture: behind the cars while it stands, before them once it falls. */

import { kuYk3Ciz, markedColumnX } from '../../../../crash3d/collapse/structures';
import { drawFireball } from '../../../../crash3d/flames';
import { kuGorusX } from '../../../../crash3d/view';
import { laneGroundY, laneOwnS } from '../../../../render/lanes';
import { roadX } from '../../../../render/world/scene';
import { arc, box, disc } from '../../../../shell/draw/shapes';
import { PXM, ROAD_H, ROAD_Y } from '../../../../shell/raceLayout';
import { shell } from '../../../../shell/state';
import { S } from '../../../../vehicle/state';
import { blink } from '../../../chase/view';
import { kuYkAtlas, kuYkAtlasHazir, type StripPicture } from '../../demolition/strips';
import { YK_CFG, YK_PAT } from '../../demolition/tuning.data';
import type { DebrisPiece, Demolition, Fireball, StandingStructure } from '../../demolition/types';
import { kuYkCepCiz } from './pocket';
import { kuYkSuCizAlt, kuYkSuCizUst } from './splash';
import { kuYkKare, kuYkSprCiz, prepareFall } from './strips';

/** The marked column stands at this lane; its beacon is near for a player between these metres from the structure. */
const BEACON = { lane: 4.35, behind: 30, ahead: 160 };
const FLASH = { lasts: 0.07, alpha: 0.3 };
/** A fireball grows for so long, from this radius by so much, m. */
const FIRE = { grows: 0.5, from: 1.5, by: 4.5, height: 1.2 };

function kuYkGoruntu({ x0, x1 }: StandingStructure): boolean {
  const { l, r } = kuGorusX();
  return roadX(x1 + 60) >= l - 300 && roadX(x0 - YK_CFG.totemMes - 30) <= r + 300;
}

const isShown = (y: StandingStructure): boolean =>
  y.st !== 'iptal' && y.st !== 'bitti' && kuYkGoruntu(y) && kuYkAtlasHazir(y.t);

function drawPocket({ cep, st }: StandingStructure, horizon: number): void {
  const { l, r } = kuGorusX();
  if (cep && st !== 'iptal' && roadX(cep.b) >= l - 50 && roadX(cep.a) <= r + 50) kuYkCepCiz(cep, horizon);
}

const drawStrip = (picture: StripPicture, f0: number, k: number, position: number, horizon: number): void =>
  kuYkSprCiz(picture, f0, k, roadX(position), laneGroundY(picture.lm, horizon));

const anchorOf = ({ x0, T }: StandingStructure): number => x0 + T.uz / 2 + (T.dx ?? 0);

function drawBeacon(y: StandingStructure, horizon: number): void {
  const { isaret } = y.T;
  if (!isaret) return;
  const ahead = y.x0 - S.dist;
  const isNear = ahead > -BEACON.behind && ahead < BEACON.ahead;
  const lit = blink(7);
  const x = markedColumnX(y);
  const top = laneGroundY(BEACON.lane, horizon) - isaret[1] * PXM * laneOwnS(4.5) - 2;
  disc(lit ? '#ff3b30' : '#ffb199', x, top, isNear ? 4.6 : 3.2);
  if (isNear && lit) arc('rgba(255,59,48,0.75)', 2, x, top, 9 + 4 * Math.sin(14 * S.time), 0, 2 * Math.PI);
}

function drawBehind(y: StandingStructure, horizon: number): void {
  const layers = kuYkAtlas(y.t);
  if (!layers || !isShown(y)) return;
  drawStrip(layers.sign, Math.sin(3 * S.time) > 0.2 ? 1 : 0, 0, y.x0 - YK_CFG.totemMes, horizon);
  drawStrip(layers.ground, 0, 0, anchorOf(y), horizon);
  if (y.su) kuYkSuCizAlt(y.su, horizon);
  if (!kuYk3Ciz(y, horizon, 0)) {
    const { f0, k } = kuYkKare(y);
    drawStrip(layers.back, f0, k, anchorOf(y), horizon);
    if (y.st === 'bekle') prepareFall(layers);
  }
  if (y.st === 'bekle') drawBeacon(y, horizon);
}

export function kuYkCizArka({ list }: Demolition, horizon: number): void {
  for (const y of list) drawPocket(y, horizon);
  for (const y of list) drawBehind(y, horizon);
}

function drawBefore(y: StandingStructure, horizon: number): void {
  const layers = kuYkAtlas(y.t);
  if (!layers || !isShown(y)) return;
  if (!kuYk3Ciz(y, horizon, 1)) {
    const { f0, k } = kuYkKare(y);
    drawStrip(layers.front, f0, k, anchorOf(y), horizon);
  }
  if (y.su) kuYkSuCizUst(y.su, horizon);
}

/** At most one at a time lights up the view. */
function drawFlash({ pat }: Demolition): void {
  const blast = pat.find(({ boom, yt }) => boom && yt < FLASH.lasts);
  if (!blast) return;
  const { l, r } = kuGorusX();
  shell.ctx.globalAlpha = FLASH.alpha * (1 - blast.yt / FLASH.lasts);
  box('#ffe9c8', l, ROAD_Y - ROAD_H, r - l, 3 * ROAD_H);
  shell.ctx.globalAlpha = 1;
}

function drawPiece({ x, y, ln, r, w, h, c, t, max }: DebrisPiece, horizon: number): void {
  const { ctx } = shell;
  const metre = PXM * laneOwnS(ln);
  ctx.save();
  ctx.globalAlpha = Math.max(0, 1 - t / max);
  ctx.translate(roadX(x), laneGroundY(ln, horizon) - y * metre);
  ctx.rotate(r);
  box(c, (-w * metre) / 2, (-h * metre) / 2, w * metre, h * metre);
  ctx.restore();
}

function drawBlast({ x, ln, t }: Fireball, horizon: number): void {
  const radius = (FIRE.from + FIRE.by * Math.min(1, t / FIRE.grows)) * PXM;
  const y = laneGroundY(ln, horizon) - FIRE.height * PXM + 0.1 * radius;
  const alpha = t < FIRE.grows ? 1 : Math.max(0, (YK_PAT.fbSn - t) / (YK_PAT.fbSn - FIRE.grows));
  drawFireball(roadX(x), y, radius, t / YK_PAT.fbSn, alpha);
}

export function kuYkCiz(yk: Demolition, horizon: number): void {
  for (const y of yk.list) drawBefore(y, horizon);
  drawFlash(yk);
  for (const piece of yk.parca) drawPiece(piece, horizon);
  for (const fire of yk.fb) drawBlast(fire, horizon);
}
