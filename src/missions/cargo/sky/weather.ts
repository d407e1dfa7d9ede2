/** The mission's weather, from its start to its end: night, and the storm's lightning, thunder and rain. */

import { thunder } from '../../../audio/weather/thunder';
import { guard } from '../../../core/guard';
import { between, chance, randomOf } from '../../../core/random';
import { STAGE_JOBS } from '../../../crash3d/gl/context';
import { weather, YAG } from '../../../drive/weather/state';
import { onPicturesLost } from '../../../shell/cache';
import { ROAD_H, ROAD_Y } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { lsGet } from '../../../shell/storage';
import { missions } from '../../state';
import { KU } from '../state';
import type { CargoWeather } from '../types';
import { kuAtmHv } from './current';
import { paintSky } from './skySet';
import { KU_ATM } from './state';
import { KU_HAVA, type WeatherId } from './weathers.data';

const STORED = 'zq_kargo_hava';
const IDS = Object.keys(KU_HAVA) as WeatherId[];

const isWeather = (id: string | null | undefined): id is WeatherId => IDS.some((known) => known === id);

/** The stored choice, which may leave it to chance. */
export function kuHavaSec(): WeatherId {
  const choice = lsGet(STORED);
  if (choice === 'rastgele') return randomOf(IDS);
  return isWeather(choice) ? choice : 'acik';
}

const NO_FLASH = -1;
const NO_THUNDER = -99;
const DROPS = 170;
const SPLASHES = 32;
/** Where the drops are scattered at first, design units. */
const SCATTER = { w: 1400, h: 700 };

/** A drop's four numbers: place, speed and length; and a splash's three: place, depth and life. */
export const DROP = 4;
export const SPLASH = 3;

const newSpeed = (): number => between(560, 1080);
const newLength = (): number => between(9, 25);

function scatterRain(): Float32Array {
  const rain = new Float32Array(DROPS * DROP);
  for (let i = 0; i < rain.length; i += DROP)
    rain.set([between(0, SCATTER.w), between(0, SCATTER.h), newSpeed(), newLength()], i);
  return rain;
}

function freshWeather(id: WeatherId, nOnce: boolean): CargoWeather {
  const { gece, yag } = KU_HAVA[id];
  return {
    ...{ id, gece, yag, nOnce, flA: NO_FLASH, nxt: between(2.2, 4.7), thT: NO_THUNDER, bolt: null, kuvvet: 1 },
    ...{ rain: yag ? scatterRain() : null, rN: yag ? DROPS : 0 },
    spl: yag ? new Float32Array(SPLASHES * SPLASH) : null,
  };
}

/** Whoever draws it next paints it at once. */
function forgetSky(): void {
  KU_ATM.spr = null;
  STAGE_JOBS.cancel('sky');
}
onPicturesLost(forgetSky);

export function kuHavaBasla(nightBefore: boolean, id?: string): void {
  const chosen = id === undefined ? kuHavaSec() : isWeather(id) ? id : 'acik';
  missions.KU_HV = freshWeather(chosen, nightBefore);
  weather.NIGHT = missions.KU_HV.gece;
  forgetSky();
  // Where a run is only simulated, there is no page to paint on.
  if (globalThis.document) STAGE_JOBS.add('sky', paintSky());
}

export function kuHavaBitir(): boolean {
  const { KU_HV } = missions;
  if (!KU_HV) return false;
  weather.NIGHT = KU_HV.nOnce;
  missions.KU_HV = null;
  Object.assign(KU_ATM, { spr: null, q: [], is: null } satisfies Partial<typeof KU_ATM>);
  return true;
}

/** A strike that flickers stronger than this shows its bolt. */
const BOLT_FROM = 0.8;
const BOLT_POINTS = 9;

function makeBolt(): [x: number, y: number][] {
  let x = between(0.15, 0.85);
  return Array.from({ length: BOLT_POINTS }, (_, i) => {
    const point: [number, number] = [x, i / (BOLT_POINTS - 1)];
    x += between(-0.035, 0.035);
    return point;
  });
}

/** A lightning strikes; its thunder follows. */
export function kuHavaVurus(): void {
  const { KU_HV } = missions;
  if (!KU_HV) return;
  KU_HV.flA = 0;
  KU_HV.kuvvet = chance(0.6) ? 1 : 0.55;
  KU_HV.bolt = KU_HV.kuvvet > BOLT_FROM ? makeBolt() : null;
  KU_HV.thT = between(1, 4.4);
}

/** It flares up, dips, flickers once more and fades. */
export function kuHavaEnv(): number {
  const { flA, kuvvet } = missions.KU_HV ?? { flA: NO_FLASH, kuvvet: 0 };
  if (flA < 0) return 0;
  if (flA < 0.05) return (flA / 0.05) * kuvvet;
  if (flA < 0.11) return (1 - (0.6 * (flA - 0.05)) / 0.06) * kuvvet;
  if (flA < 0.19) return (0.4 + (0.55 * (flA - 0.11)) / 0.08) * kuvvet;
  return Math.max(0, 0.95 * (1 - (flA - 0.19) / 0.26)) * kuvvet;
}

/** The weather's tint on what is drawn in 3D. */
export const kuHavaTn = () => kuAtmHv().tn;

/** A flash is over after this long, and no lightning strikes this far inside a tunnel. */
const FLASH_SECONDS = 0.5;
const IN_TUNNEL = 0.5;

function stepLightning(sky: CargoWeather, dt: number): void {
  sky.nxt -= dt;
  if (sky.nxt <= 0 && YAG.t <= IN_TUNNEL) {
    sky.nxt = between(4.5, 11);
    kuHavaVurus();
  }
  if (sky.flA >= 0) sky.flA += dt;
  if (sky.flA > FLASH_SECONDS) {
    sky.flA = NO_FLASH;
    sky.bolt = null;
  }
  if (sky.thT === NO_THUNDER) return;
  sky.thT -= dt;
  if (sky.thT > 0) return;
  sky.thT = NO_THUNDER;
  guard(thunder);
}

/** How far the rain slants; the plane flies into it. */
export const rainSlant = (): number => 0.16 + 0.55 * Math.min(1, (KU.P?.v ?? 40) / 140);

function stepRain(rain: Float32Array, dt: number): void {
  const slant = rainSlant();
  const bottom = ROAD_Y + ROAD_H + 40;
  const width = shell.DW + 160;
  for (let i = 0; i < rain.length; i += DROP) {
    rain[i] -= rain[i + 2] * dt * slant;
    rain[i + 1] += rain[i + 2] * dt;
    if (rain[i + 1] > bottom) rain.set([between(0, width), ROAD_Y - rain[i + 3], newSpeed(), newLength()], i);
    if (rain[i] < -80) rain[i] += width;
  }
}

const SPLASH_FADE = 4;
const SPLASHES_PER_SECOND = 14;

function stepSplashes(splashes: Float32Array, dt: number): void {
  for (let i = 0; i < splashes.length; i += SPLASH) {
    if (splashes[i + 2] > 0) splashes[i + 2] -= SPLASH_FADE * dt;
    else if (chance(SPLASHES_PER_SECOND * dt)) {
      splashes[i] = between(0, shell.DW + 160);
      splashes[i + 1] = between(0, 1);
      splashes[i + 2] = 1;
    }
  }
}

export function kuHavaTick(dt: number): void {
  const { KU_HV } = missions;
  if (!KU_HV?.yag) return;
  stepLightning(KU_HV, dt);
  if (KU_HV.rain) stepRain(KU_HV.rain, dt);
  if (KU_HV.spl) stepSplashes(KU_HV.spl, dt);
}
