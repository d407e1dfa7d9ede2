import { clamp } from '../core/math';
import { keptGradient } from '../render/bake';
import { box, withStops } from '../shell/draw/shapes';
import { shell } from '../shell/state';
import { S } from '../vehicle/state';
import { MEET_BACK_N, MEET_CARS } from './cars.data';
import { meetDrag } from './dragRace';
import { meetRevs, meetSmoke } from './exhaust';
import { meetGeo } from './geometry';
import { drawFrontParkingLines, drawGround, shadeBottom } from './ground';
import { meetCar } from './parkedCar';
import { drawChatters, meetPeds } from './people';
import { drawFarCity } from './skyline';
import { MEET, MLITE } from './state';
import { fillCarPark, renewBudget } from './thumbnails';

const LONGEST_STEP = 0.05;
const MENU_SHADE_W = 520;

/** One frame of the live car park, back to front; with `MLITE.statik`, the still picture. */
export function meetDrawRaw(): void {
  const live = !MLITE.statik;
  const dt = clamp(S.time - MEET.lt, 0, LONGEST_STEP);
  MEET.lt = S.time;
  renewBudget();
  const G = meetGeo();

  drawFarCity(G);
  drawGround(G);
  for (let i = 0; i < MEET_BACK_N; i++) meetCar(i, G);
  if (live) {
    meetPeds(G, dt);
    meetDrag(G, dt);
  }
  drawFrontParkingLines(G);
  for (let i = MEET_BACK_N; i < MEET_CARS.length; i++) meetCar(i, G);
  drawChatters(G);
  if (live) {
    meetSmoke(G, dt);
    meetRevs(G, dt);
  }
  fillCarPark();
  shadeBottom();
}

const menuShade = keptGradient('menushade', () =>
  withStops(shell.ctx.createLinearGradient(0, 0, MENU_SHADE_W, 0), [
    [0, 'rgba(11,14,19,0.92)'],
    [1, 'rgba(11,14,19,0.1)'],
  ]),
);

/** Darkens the scene behind the main menu's title and cards. */
export function shadeForMenu(): void {
  box(menuShade(), 0, 0, shell.DW, shell.DH);
}
