import { finish, type Job } from '../core/job';
import { own } from '../core/json';
import { lsGet } from '../shell/storage';
import { CARS } from '../vehicle/cars';
import { vehicle } from '../vehicle/state';
import { cutOutJob } from './pixels/cutOut';
import type { Pixels } from './pixels/image';
import type { Surface } from './surfaces';

/** The cars that reach into the corner of the floor which is otherwise wiped. */
const IN_THE_CORNER = new Set('p106 polo12 golf impreza i20n p206 sahin honda e60 golf8 mini65'.split(' '));

let outlineOn: boolean | null = null;

/** Whether cut-out cars get their outline: a developer's switch, read once. */
export function kstdAcik(): boolean {
  outlineOn ??= lsGet('zq_kstd') !== '0';
  return outlineOn;
}

/** Cuts the player's car out of its composite. */
export const cutOutOwnCar = (pixels: Pixels, car: string, unpainted: Pixels): Job =>
  cutOutJob(pixels, { unpainted, residue: !IN_THE_CORNER.has(car), outline: kstdAcik() });

/** Cuts a car out of any other picture of it, of any size. */
export function cutOutOtherCar(pixels: Pixels, car: string, outline: boolean): Job {
  const { W, H } = own(CARS, car) ?? { W: pixels.width, H: pixels.height };
  return cutOutJob(pixels, { residue: car === 'm2', scaleX: pixels.width / W, scaleY: pixels.height / H, outline });
}

/** Cuts a car out of its background on a surface. */
export function stripCarBg(surface: Surface, w: number, h: number, car = vehicle.CAR): void {
  const pixels = surface.getImageData(0, 0, w, h);
  finish(cutOutOtherCar(pixels, car, kstdAcik()));
  surface.putImageData(pixels, 0, 0);
}
