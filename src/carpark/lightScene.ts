/** The car park for weak devices: a still picture, over which cars flash past and hazard lamps blink. */

import { monoNow } from '../core/clock';
import { disc } from '../shell/draw/shapes';
import { shell } from '../shell/state';
import { MDRAG_I, MEET_CARS, meetDragV } from './cars.data';
import { FAR_LANE, NEAR_LANE } from './dragRace';
import { LAMPS, lampPoint, meetCarGeo, meetGeo, mrnd, offScreen, pictureHeight, pictureTop } from './geometry';
import { drawCarShadow } from './parkedCar';
import type { PassingCar } from './state';
import { MLITE } from './state';
import { meetLiteCache } from './still';
import { fillCarPark, mdragHazir, meetDragE, roadworthyCars } from './thumbnails';

/**
 * The far lane comes first, so a car sent alone takes it; the near lane is used only when two are
 * sent.
 */
const PASSING_LANES = [
  { w: 150, y: FAR_LANE.base },
  { w: 162, y: NEAR_LANE.base },
];
const EDGE = 40;
const FLASH_HZ = 1.4;
/** Right of the main menu's cards. */
const CLEAR_OF_CARDS = 340;

function sendCars(now: number): void {
  const candidates = mdragHazir() === 1 ? [MDRAG_I, MDRAG_I + 1] : roadworthyCars();
  // With candidates the next pass is due 6 to 12 seconds after this one is sent; with none, the
  // choice is tried again in 2 seconds.
  MLITE.next = now + (candidates.length ? 6000 + 6000 * mrnd(0.7 * now) : 2000);
  if (!candidates.length) return;
  const { DW } = shell;
  const dir = mrnd(0.37 * now) < 0.5 ? 1 : -1;
  // The speed takes a car over its whole path, margins included, in 1.25 to 1.75 seconds: with DW
  // 1000 and w 150 that is 1230 units, at most 984 a second. A second car starts 140 further back.
  MLITE.gec = PASSING_LANES.slice(0, mrnd(0.11 * now) < 0.35 ? 2 : 1).map(({ w, y }, k) => ({
    i: candidates[Math.floor(mrnd(0.53 * now + 7 * k) * candidates.length)],
    w,
    y,
    dir,
    v: (DW + w + 2 * EDGE) / (1.25 + 0.5 * mrnd(now + k)),
    x: dir > 0 ? -w - EDGE - 140 * k : DW + EDGE + 140 * k,
  }));
}

function drawPassingCar({ i, x, y, w, dir }: PassingCar): void {
  const { ctx } = shell;
  const thumbnail = meetDragE(i);
  if (!thumbnail) return;
  drawCarShadow(x, y, w);
  ctx.save();
  // Mirrors the picture about the car's middle when it drives left; y is untouched, so the top
  // stays an absolute height.
  ctx.transform(dir, 0, 0, 1, x + w / 2, 0);
  ctx.drawImage(thumbnail.cv, -w / 2, pictureTop(meetDragV(i).k, w, y), w, pictureHeight(w));
  ctx.restore();
}

/** The "passing" cars. */
export function meetLiteGecis(now: number): void {
  if (MLITE.gec.length === 0 && now >= MLITE.next) sendCars(now);
  // Without an earlier time nothing moves, and after a pause a car advances by at most 0.1 seconds
  // of travel.
  const dt = MLITE.lt ? Math.min(0.1, (now - MLITE.lt) / 1000) : 0;
  MLITE.lt = now;
  let passing = 0;
  for (const car of MLITE.gec) {
    car.x += car.dir * car.v * dt;
    if (car.dir > 0 ? car.x > shell.DW + EDGE : car.x + car.w < -EDGE) continue;
    // Cars still on their way are packed to the front of the same array, and the cut after the
    // loop drops the rest. Only an empty list lets the next pass start and the menu return to its
    // idle frame rate.
    MLITE.gec[passing++] = car;
    drawPassingCar(car);
  }
  MLITE.gec.length = passing;
}

/** One or two cars that stand in full view. */
export function chooseFlashers(now: number): number[] {
  const wanted = mrnd(0.013 * now + 3) < 0.5 ? 1 : 2;
  const G = meetGeo(true);
  const chosen: number[] = [];
  // At most 60 seeds are tried, so the result may hold fewer cars than wanted, or none.
  for (let tries = 0, seed = 0.0071 * now + 11; tries < 60 && chosen.length < wanted; tries++, seed += 1.37) {
    const i = Math.floor(mrnd(seed) * MEET_CARS.length);
    const { x, w } = meetCarGeo(i, G);
    if (!chosen.includes(i) && !MEET_CARS[i].hood && x >= CLEAR_OF_CARDS && x + w <= shell.DW - 8) chosen.push(i);
  }
  return chosen;
}

/** The hazard flashers ("dörtlü"). */
export function meetLiteDortlu(now: number): void {
  // The choice is kept, even an empty one, until fl is null or undefined again.
  MLITE.fl ??= chooseFlashers(now);
  // Lit for the first half of each 714 ms cycle: at 1000 ms the phase is 0.4 and the lamps show,
  // at 1200 ms it is 0.68 and they stay dark.
  if (((now / 1000) * FLASH_HZ) % 1 >= 0.5) return;
  const G = meetGeo(true);
  for (const i of MLITE.fl) {
    const spot = meetCarGeo(i, G);
    if (offScreen(spot.x, spot.w, 0)) continue;
    const core = spot.front ? 4 : 2.6;
    for (const lamp of LAMPS) {
      const { x, y } = lampPoint(MEET_CARS[i].k, spot, lamp);
      disc('rgba(255,170,40,0.28)', x, y, 2.4 * core);
      disc('rgba(255,200,90,0.95)', x, y, core);
    }
    MLITE.flDrawn++;
  }
}

/** A picture that was painted for another size is stretched until its successor is there. */
function drawStill(): void {
  const { ctx, cv, RS } = shell;
  const still = meetLiteCache();
  if (!still) return;
  // The copy is sized in canvas pixels, so the RS scale is lifted for it and then set again for
  // what follows.
  ctx.resetTransform();
  ctx.drawImage(still, 0, 0, cv.width, cv.height);
  ctx.setTransform(RS, 0, 0, RS, 0, 0);
}

/** Draws the menu's car park as its light scene. */
export function meetDrawLite(): void {
  const now = monoNow();
  drawStill();
  meetLiteGecis(now);
  meetLiteDortlu(now);
  fillCarPark();
  MLITE.drawn++;
}
