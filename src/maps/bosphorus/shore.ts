/** Behind the Bosphorus road: near the bridge the sea with its far shore and ships, elsewhere the city. */

import { _nite } from '../../drive/weather/darkness';
import { hash } from '../../render/hash';
import type { Building } from '../../render/scenery/buildings';
import { drawCargoShip, drawCruiseShip } from '../../render/scenery/ships';
import type { City } from '../../render/scenery/skyline';
import { cityOf, drawCity } from '../../render/scenery/skyline';
import { drawStrip, prepareStrip } from '../../render/scenery/strips';
import { waterStrip } from '../../render/scenery/waterSurface';
import { scene } from '../../render/state';
import { box } from '../../shell/draw/shapes';
import { ROAD_H, ROAD_Y } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { COASTS } from './coast';
import { bridgeColours } from './colours.data';
import { bogazGeo, inSight, viewLeft, viewRight } from './geometry';

/** `shore` is the waterline's height above the horizon. */
const COAST = { parallax: 0.045, shore: 12 };
const SHIPS = { spacing: 760, parallax: 0.16, scale: 0.55 };
const CITY = { period: 1400, parallax: 0.22, buildings: 14, districts: 2, height: 152, lampFrom: 120 };
const SEA = {
  top: 14,
  far: waterStrip(18, true),
  farParallax: 0.07,
  near: waterStrip(44, true, 0.6),
  nearParallax: 0.4,
  drift: 3,
};
const BOTTOM = ROAD_Y + ROAD_H;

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

/** The sea with its far shore and ships, at the opacity `weight`. */
export function drawBridgeBack(px: number, horizon: number, weight: number): void {
  if (weight <= 0.01) return;
  const { ctx } = shell;
  const night = _nite();
  const left = viewLeft(16);
  ctx.save();
  ctx.globalAlpha *= weight;
  box(bridgeColours(night).sea, left, horizon - SEA.top, viewRight(16) - left, BOTTOM - horizon + SEA.top);
  drawStrip(SEA.far, SEA.farParallax * px + SEA.drift * S.time, horizon + 3);
  // Only the bridge lets one see the water below the road.
  const { x0, x1 } = bogazGeo(px);
  if (inSight(x0, x1, 24)) drawStrip(SEA.near, SEA.nearParallax * px + SEA.drift * S.time, BOTTOM + 9);
  else prepareStrip(SEA.near, SEA.nearParallax * px + SEA.drift * S.time);
  drawStrip(night ? COASTS.night : COASTS.day, COAST.parallax * px, horizon - COAST.shore);
  prepareStrip(night ? CITIES.night : CITIES.day, CITY.parallax * px);
  if (!scene.LOQ) drawShips(px, horizon);
  ctx.restore();
}

function planCity(night: boolean): City {
  const buildings: Building[] = [];
  for (let district = 0; district < CITY.districts; district++) {
    for (let i = 0; i < CITY.buildings; i++) {
      const breadth = hash(31 * district + 7 * i + 11);
      const x = CITY.period * district + 74 * i + 20 * breadth;
      const h = 34 + 118 * hash(17 * district + 13 * i + 29);
      buildings.push({ x, w: 26 + 46 * breadth, h, back: false, fog: 0.12, seed: Math.floor(1e9 * breadth) });
    }
  }
  return cityOf(buildings, night, CITY.districts * CITY.period, CITY.height, CITY.lampFrom);
}

const CITIES = { day: planCity(false), night: planCity(true) };

/** The skyline of the city (şehir) away from the bridge. */
export function bogazSehir(px: number, horizon: number, night: boolean): void {
  drawCity(night ? CITIES.night : CITIES.day, CITY.parallax * px, horizon);
  // City and sea take turns without a fade, so each keeps the other ready.
  prepareStrip(night ? COASTS.night : COASTS.day, COAST.parallax * px);
}
