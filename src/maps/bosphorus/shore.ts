/** Behind the Bosphorus road: near the bridge the sea with its far shore and ships, elsewhere the city. */

import { mod } from '../../core/math';
import { bake } from '../../render/bake';
import { _nite } from '../../render/darkness';
import { hash } from '../../render/hash';
import { ROAD_H, ROAD_Y } from '../../render/layout';
import { box, disc, fillPath, polygon, strokePath } from '../../render/paint';
import { drawCargoShip, drawCruiseShip } from '../../render/scenery/ships';
import { scene } from '../../render/state';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { bridgeAt } from '../bridgeState';
import { curMap } from '../registry';
import { bridgeColours } from './colours.data';
import { inSight, viewLeft, viewRight } from './geometry';

const COAST = { w: 600, h: 100, parallax: 0.045 };
const SHIPS = { spacing: 760, parallax: 0.16, scale: 0.55 };
const CITY = { period: 1400, parallax: 0.22, buildings: 14 };
const BOTTOM = ROAD_Y + ROAD_H;

/** The far shore by day and by night. */
const BOGAZ_SPR = new Map<boolean, HTMLCanvasElement>();

/** Frees the base bridge's sprites and tells how many there were. */
export function releaseBridgeSprites(): number {
  const count = BOGAZ_SPR.size;
  BOGAZ_SPR.clear();
  return count;
}

/** Two hills between the shore's ends: the first control point, the saddle, and the second control point. */
function paintHills(colour: string, [ax, ay, x, y, bx, by]: readonly number[]): void {
  const { ctx } = shell;
  ctx.beginPath();
  ctx.moveTo(0, COAST.h);
  ctx.quadraticCurveTo(ax, ay, x, y);
  ctx.quadraticCurveTo(bx, by, COAST.w, COAST.h);
  fillPath(colour);
}

function paintCoast(night: boolean): void {
  const { farHills, nearHills } = bridgeColours(night);
  paintHills(farHills, [90, 14, 200, 61, 370, 1]);
  paintHills(nearHills, [140, 46, 280, 78, 460, 36]);
  for (let i = 0; i < 16; i++) {
    const height = 8 + 17 * hash(i + 913);
    box(nearHills, 40 + 31 * i, 91 - height, 19, height);
  }
  // A mosque between its minarets, and an old tower.
  box(nearHills, 160, 68, 62, 23);
  disc(nearHills, 191, 69, 23);
  for (const x of [151, 232]) polygon(nearHills, [x - 2, 92, x - 2, 40, x, 27, x + 2, 40, x + 2, 92]);
  polygon(nearHills, [444, 91, 444, 52, 441, 52, 453, 34, 465, 52, 462, 52, 462, 91]);
  if (night) for (let i = 0; i < 12; i++) box('#dbbe7a', 65 + 39 * i, 84, 3, 2);
}

function bogazSprite(night: boolean): HTMLCanvasElement {
  const sprite = BOGAZ_SPR.get(night) ?? bake(COAST.w, COAST.h, 1, () => paintCoast(night));
  BOGAZ_SPR.set(night, sprite);
  return sprite;
}

function drawWaves(px: number, horizon: number, colour: string): void {
  const { ctx } = shell;
  const left = viewLeft(16);
  const right = viewRight(16);
  ctx.beginPath();
  for (let i = 0; i < (scene.LOQ ? 8 : 20); i++) {
    const x = left + mod(hash(i + 651) * (right - left) - 0.07 * px, right - left);
    const y = horizon - 6 + hash(i + 663) * Math.max(8, BOTTOM - horizon - 2);
    ctx.moveTo(x, y);
    ctx.lineTo(Math.min(right, x + 16 + 22 * hash(i)), y);
  }
  strokePath(colour, 1);
}

function drawShips(px: number, horizon: number): void {
  const offset = SHIPS.parallax * px - 110;
  for (
    let slot = Math.ceil((viewLeft(200) + offset) / SHIPS.spacing);
    slot * SHIPS.spacing - offset < viewRight(200);
    slot++
  ) {
    const draw = slot % 2 === 0 ? drawCruiseShip : drawCargoShip;
    draw(slot * SHIPS.spacing - offset, horizon - 4 + 1.2 * Math.sin(1.1 * S.time + slot), SHIPS.scale);
  }
}

/** The base Bosphorus map: sea and far bridge, the city where no sea is in view, then the bridge's parts far to near. */
export function drawBridgeBack(px: number, horizon: number, weight: number): void {
  if (!curMap().bridge || weight <= 0.01) return;
  const { ctx } = shell;
  const night = _nite();
  const colours = bridgeColours(night);
  const left = viewLeft(16);
  const width = viewRight(16) - left;
  ctx.save();
  ctx.globalAlpha *= weight;
  box(colours.sea, left, horizon - 14, width, BOTTOM - horizon + 14);
  if (bridgeAt(S.dist).on) {
    box(colours.deepSea, left, horizon + 26, width, BOTTOM - horizon - 26);
    box(colours.seaLine, left, horizon + 24, width, 2);
  }
  for (let x = left - mod(left + COAST.parallax * px, COAST.w); x < left + width; x += COAST.w)
    ctx.drawImage(bogazSprite(night), x, horizon - 111);
  drawWaves(px, horizon, colours.wave);
  if (!scene.LOQ) drawShips(px, horizon);
  ctx.restore();
}

/** Which windows are lit depends on their place in the city, not on the screen: they must not flicker as it passes. */
function drawWindows(x: number, cityX: number, width: number, top: number, horizon: number): void {
  for (let y = top + 8; y < horizon - 6; y += 11)
    for (let dx = 4; dx < width - 7; dx += 9) {
      if (hash(3.7 * (cityX + dx) + 1.9 * y) >= 0.26) continue;
      box(hash(cityX + dx + y) < 0.18 ? 'rgba(160,224,255,0.8)' : 'rgba(255,216,146,0.82)', x + dx, y, 3, 4);
    }
}

export function bogazSehir(px: number, horizon: number, night: boolean, low: boolean): void {
  const { building, buildingShade, roofLight } = bridgeColours(night);
  const offset = CITY.parallax * px;
  const last = Math.floor((viewRight(16) + offset) / CITY.period);
  for (let district = Math.floor((viewLeft(16) + offset) / CITY.period); district <= last; district++)
    for (let i = 0; i < CITY.buildings; i++) {
      const breadth = hash(31 * district + 7 * i + 11);
      const width = 26 + 46 * breadth;
      const height = 34 + 118 * hash(17 * district + 13 * i + 29);
      const cityX = CITY.period * district + 74 * i + 20 * breadth;
      const x = cityX - offset;
      if (!inSight(x, x + width, 16)) continue;
      const top = horizon - height;
      box(building, x, top, width, height + 12);
      box(buildingShade, x + 0.74 * width, top, 0.26 * width, height + 12);
      if (low) continue;
      if (night) drawWindows(x, cityX, width, top, horizon);
      if (height > 120) box(roofLight, x + width / 2 - 1.5, top - 5, 3, 5);
    }
}
