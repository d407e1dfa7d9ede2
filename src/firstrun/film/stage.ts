/** Where things stand on the seafront. */

import { own } from '../../core/json';
import { lerp } from '../../core/math';
import { groundRow } from '../../render/cars/parts';
import { img } from '../../shell/images';
import { shell } from '../../shell/state';
import { INTRO_DOOR } from '../../vehicle/carGeometry.data';
import type { Car } from '../../vehicle/cars';
import { CARS } from '../../vehicle/cars';
import { filmCarPicture } from '../carPicture';
import { INTRO, PHASE } from './reel';

/** The background picture, and its rows as shares of its height. */
export const BACKDROP = { w: 1376, h: 768 };
const ROWS = { horizon: 0.4, water: 0.5, wall: 0.63, road: 0.885 };
const LOGO = { aspect: 0.528, aboveWater: 0.9, headroom: 14 };
const INTRO_RIM = 3;
/** Stock but for the wheels, as the door pictures were painted. */
const FILM_LOOK = `0|0|0|0|0|0|0|0|${INTRO_RIM}|0`;

/** The cars that have door pictures. */
export const INTRO_DOOR_CARS = ['sahin', 'hatch', 'golf'];

/** The scene in design units; `introGeo` brings it up to date. */
export const G = {
  /** The background. */
  ox: 0,
  oy: 0,
  dw: 0,
  dh: 0,
  /** The car's picture: its size, its top, and design units to a pixel of it. */
  cw: 0,
  ch: 0,
  top: 0,
  cs: 0,
  /** The line under the tyres, and the one from behind which the logo rises. */
  gy: 0,
  water: 0,
  horizon: 0,
  wallTop: 0,
  logo: { x: 0, y: 0, w: 0, h: 0 },
};

export const filmedCar = (): Car => CARS[INTRO.car] ?? CARS.hatch;

export const drivenWheel = (): number => (filmedCar().drive === 'fwd' ? 1 : 0);

/** Lays the film's stage out for the screen and the car. */
export function introGeo(): void {
  const { DW, DH } = shell;
  const C = filmedCar();
  const { logo } = G;
  const cover = Math.max(DW / BACKDROP.w, DH / BACKDROP.h);
  G.dw = BACKDROP.w * cover;
  G.dh = BACKDROP.h * cover;
  G.ox = (DW - G.dw) / 2;
  logo.w = Math.min(0.34 * DW, 520);
  logo.h = LOGO.aspect * logo.w;
  logo.x = (DW - logo.w) / 2;

  // A wide screen shows too little sky for the logo: the view tilts up as it rises.
  const risenTop = DH - (1 - ROWS.water) * G.dh - LOGO.aboveWater * logo.h;
  const tilt = INTRO.ph === PHASE.float ? 1 : Math.min(1, INTRO.logoE);
  G.oy = DH - G.dh + tilt * Math.max(0, LOGO.headroom - risenTop);
  G.horizon = G.oy + ROWS.horizon * G.dh;
  G.water = G.oy + ROWS.water * G.dh;
  G.wallTop = G.oy + ROWS.wall * G.dh;
  G.gy = G.oy + ROWS.road * G.dh;
  logo.y = G.water + lerp(4, -LOGO.aboveWater * logo.h, INTRO.logoE);

  G.cw = Math.min(0.44 * DW, 560);
  G.cs = G.cw / C.W;
  G.ch = C.H * G.cs;
  G.top = G.gy - groundRow(C) * G.cs;
}

/** The rectangles of the filmed car's door pictures, if it has any. */
export const introDoorMeta = () => own(INTRO_DOOR, INTRO.car);

export const doorPicture = (car: string, frame: number): string => `${car}_door_${frame}`;
export const cabinPicture = (car: string): string => `${car}_cabin`;

export function requestFilmPictures(car: string): void {
  const doors = own(INTRO_DOOR, car) ? [cabinPicture(car), ...[1, 2, 3].map((frame) => doorPicture(car, frame))] : [];
  for (const name of ['intro_bg', 'intro_logo', 'intro_lamp', `wheel_${INTRO_RIM}`, ...doors]) img(name);
}

/** The filmed car's picture; null while it is not ready. */
export const introHero = (): HTMLCanvasElement | null => filmCarPicture(INTRO.car, FILM_LOOK);
