import { isQuiet, restedFor } from '../../carart/peers/idleBaking';
import { previewUnderWay } from '../../carart/peers/schedule';
import { monoNow } from '../../core/clock';
import { ownsCar } from '../../garage/keys';
import { CARS_OWN } from '../../garage/state';
import { rehearse } from '../../shell/rehearse';
import { Jobs } from '../../shell/spareTime';
import { ACILIS_YUK } from '../../shell/state';
import { CARS } from '../../vehicle/cars';
import { vehicle } from '../../vehicle/state';
import { drawHall } from '../showroom/backdrop';
import { ASQ, asqPompa } from '../showroom/photoQueue';
import { asThumb } from '../showroom/thumbnails';
import { GYK } from './state';
import { collectHeroes, gyBaski, gyListe, gyMax, gyYap, gyYaricap, isMissing } from './warmUp';

// The first big pictures are made behind the game's loading screen, and what is left of them on quiet menus.

/** The longest that the loading screen waits for them, ms. */
export const GY_BOOT_MAX = 3000;
/** The pace of the showroom's warm-up. */
export const GY_TICK_MS = 150;
/** The rest on a menu, and between two compositions there, ms. */
const MENU_REST_MS = 1500;
const THUMBNAIL_RADIUS = 4;

const loadingScreenShown = (): boolean =>
  ACILIS_YUK.on && document.getElementById('zq-load')?.classList.contains('on') === true;

const outOfTime = (): boolean => monoNow() - (GYK.bootT0 ?? 0) >= GY_BOOT_MAX;

/** The driven car and its neighbours, then the other owned ones. */
export function gyBootListe(): string[] {
  const cars = new Set([...gyListe(vehicle.CAR, gyYaricap()), ...Object.keys(CARS_OWN).filter(ownsCar)]);
  return [...cars].filter((car) => Object.hasOwn(CARS, car)).slice(0, gyMax());
}

const pictures = new Jobs();

function gyBootBasla(): void {
  if (GYK.bootT0 !== null) return;
  GYK.bootT0 = monoNow();
  GYK.boot = gyBaski() ? [] : gyBootListe();
  GYK.thb = gyListe(vehicle.CAR, THUMBNAIL_RADIUS);
  pictures.add('hall', rehearse(drawHall));
}

/** One step: a big picture, or else a thumbnail. */
function gyBootAdim(): void {
  if (previewUnderWay()) return;
  GYK.boot = GYK.boot.filter(isMissing);
  const begun = GYK.boot.find(gyYap);
  if (begun) {
    // Once is enough, even if the cap has it dropped again.
    GYK.boot = GYK.boot.filter((car) => car !== begun);
    return;
  }
  if (ASQ.uc === 0) asqPompa();
  const ready = GYK.thb.findIndex((car) => asThumb(car));
  if (ready >= 0) GYK.thb.splice(ready, 1);
}

/** On a timer, for the whole launch. */
export function gyBootTick(): void {
  const launchOver = !ACILIS_YUK.on && monoNow() > GY_BOOT_MAX;
  if (loadingScreenShown() || launchOver) gyBootBasla();
  if (GYK.bootT0 === null) return;
  collectHeroes();
  if (gyBaski()) GYK.boot.length = GYK.thb.length = 0;
  const workLeft = GYK.boot.length + GYK.thb.length > 0;
  if (!workLeft || !loadingScreenShown() || outOfTime()) GYK.bootBitti = true;
  const onQuietMenu = isQuiet() && restedFor(MENU_REST_MS) && monoNow() - GYK.sonIs >= MENU_REST_MS;
  if (workLeft && (!GYK.bootBitti || onQuietMenu)) gyBootAdim();
}

/** Whether the shops' opening warm-up is over. */
export function gyBootHazir(): boolean {
  gyBootBasla();
  if (GYK.boot.length === 0 || outOfTime()) GYK.bootBitti = true;
  return GYK.bootBitti;
}
