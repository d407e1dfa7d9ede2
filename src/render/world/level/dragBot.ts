/** The opponent of a drag level: the own car in another colour, in the farthest lane. */

import { botComp, composeRoad, wheelGeo } from '../../../carart/ownCar';
import { carSprites } from '../../../carart/sprites';
import { carart, type WheelGeo } from '../../../carart/state';
import { LS } from '../../../drive/level';
import { curModule, jumpHeight } from '../../../drive/maps/current';
import { nightRun } from '../../../drive/weather/darkness';
import { weather } from '../../../drive/weather/state';
import { skinEqNow } from '../../../garage/skins';
import { garage } from '../../../garage/state';
import { _L } from '../../../i18n/text';
import { plate, standAt } from '../../../shell/draw/shapes';
import { label } from '../../../shell/draw/text';
import { boldFont } from '../../../shell/fonts';
import { ART_SCALE, lanePeerS } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { type Car, car } from '../../../vehicle/cars';
import { WHEEL_R } from '../../../vehicle/constants';
import { drawHeadlamp } from '../../cars/headlamps';
import { farC, farKv } from '../../cars/lampViews';
import { originY, shadowReach, tyreLine } from '../../cars/parts';
import { roofOf } from '../../cars/roof';
import { DRAG_BOT_SERIT, laneGroundY, laneOwnS } from '../../lanes';
import { carShadow } from '../../shadow';
import { render, scene } from '../../state';
import { rightEdge, roadX } from '../scene';

/** The sprite key and the wheels (rims only) that go with the drive sprite `of`. */
const dress = { of: null as string | null, key: '', wheels: [] as WheelGeo[] };

function drawBody(C: Car, x: number, y: number, scale: number, distance: number): void {
  if (dress.of !== garage.RCOMP_KEY) {
    dress.of = garage.RCOMP_KEY;
    dress.key = `bot|${dress.of}`;
    dress.wheels = wheelGeo().map(({ cx, cy, rS }) => ({ cx, cy, rS, rT: 0 }));
  }
  const sprites = carSprites(dress.key, botComp(), C.W, C.H, dress.wheels, scale * shell.RSD);
  const ctx = standAt(x - C.ox * scale, y - C.oy * scale, scale);
  ctx.drawImage(sprites.body, 0, 0, C.W, C.H);
  for (let i = 0; i < dress.wheels.length; i++) {
    const rim = sprites.rims[i];
    if (!rim) continue;
    standAt(dress.wheels[i].cx, dress.wheels[i].cy);
    ctx.rotate(distance / WHEEL_R);
    ctx.drawImage(rim.cv, -rim.r, -rim.r, 2 * rim.r, 2 * rim.r);
    ctx.restore();
  }
  ctx.restore();
}

function drawLamps(C: Car, x: number, y: number, scale: number): void {
  const ctx = standAt(x, y, scale / ART_SCALE);
  drawHeadlamp(farC(C, skinEqNow(), farKv()), false, false);
  ctx.restore();
}

export function drawDragBot(): void {
  if (!scene.DRG || !composeRoad()) return;
  const C = car();
  const distance = LS.botD ?? 0;
  const speed = LS.bot?.v ?? 0;
  const depth = laneOwnS(DRAG_BOT_SERIT);
  const scale = lanePeerS(DRAG_BOT_SERIT) * C.art;
  const ground = laneGroundY(DRAG_BOT_SERIT);
  const x = roadX(distance);
  const middle = x + (C.W / 2 - C.ox) * scale;
  const y = originY(C, scale, DRAG_BOT_SERIT) - jumpHeight(distance, speed, depth);
  if (LS.bot) curModule().jump?.checkLanding(LS.bot, distance, speed, middle, ground, depth, 0);
  if (x <= -200 - render.FOVL || x >= rightEdge() + 80) return;

  carShadow(middle, tyreLine(C, DRAG_BOT_SERIT), shadowReach(C) * scale, DRAG_BOT_SERIT);
  drawBody(C, x, y, scale, distance);
  if (nightRun() || weather.RAINY) drawLamps(C, x, y, scale);
  // The name has a plate of its own, as it passes in front of the crowd.
  const nameY = y + roofOf(C, carart.RCOMP).y * scale - 11;
  plate('rgba(10,13,19,0.85)', middle - 26, nameY - 7, 52, 13, 4);
  label(_L('RAKİP'), middle, nameY, boldFont(9), 'rgba(120,220,255,0.9)', 'center', 46);
}
