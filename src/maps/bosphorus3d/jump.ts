/** The leap ("zıplama") out of the tunnel. It follows from a car's distance and speed alone, and is only drawn. */

import { smoothstep } from '../../core/math';
import { between, chance } from '../../core/random';
import type { MapJump } from '../../drive/maps/module';
import { airkHoled, tyresAlone } from '../../render/cars/holedBody';
import { drawKeptBody } from '../../render/cars/keptBody';
import { emitSpark } from '../../render/fx/emit';
import { ART_SCALE, PXM } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { b3Yakin } from './route';

/** No car flies at or below this speed, m/s. */
const B3_ZIP_V = 6;
/** The shortest flight, and the stretch after it over which the body rebounds, m. */
const B3_ZIP_L = 10;
const B3_ZIP_R = 9;
/** A flight's seconds at the lowest speed and from 20 m/s on. */
const B3_ZIP_T0 = 0.8;
const B3_ZIP_T1 = 1;
/** Gravity on the way up, and on the way down, where the car glides. */
const B3_ZIP_G = 8;
const B3_ZIP_GD = 4;
/** How far the wheels hang in flight, and how deep the body dives on landing, at the own car's scale. */
const B3_GOVDE = { sark: 5.2, cok: 6.6 };
/** A car that is seen again this far (m) beyond its landing point has landed unseen. */
const LANDED_LONG_AGO = 30;

const b3ZipF = (speed: number): number => Math.min(1, (Math.abs(speed) - B3_ZIP_V) / 14);
const b3ZipT = (speed: number): number => B3_ZIP_T0 + (B3_ZIP_T1 - B3_ZIP_T0) * b3ZipF(speed);
const b3ZipL = (speed: number): number => Math.max(B3_ZIP_L, Math.abs(speed) * b3ZipT(speed));

/** Metres beyond the nearest tunnel's exit. */
const pastExit = (d: number): number => d - b3Yakin(d, 'tunel').b;

/** A car's height above the road, m. */
export function b3Zip(d: number, speed: number): number {
  if (!(Math.abs(speed) > B3_ZIP_V)) return 0;
  const flown = pastExit(d) / b3ZipL(speed);
  if (!(flown > 0 && flown <= 1)) return 0;
  const rise = b3ZipT(speed) / (1 + Math.sqrt(B3_ZIP_G / B3_ZIP_GD));
  const fromPeak = flown * b3ZipT(speed) - rise;
  const height = (B3_ZIP_G * rise ** 2 - (fromPeak < 0 ? B3_ZIP_G : B3_ZIP_GD) * fromPeak ** 2) / 2;
  return Math.max(0, height) * Math.min(1, 3 * b3ZipF(speed));
}

export const b3ZipY = (d: number, speed: number, laneScale = 1): number => b3Zip(d, speed) * PXM * laneScale;

/** How far a car's body ("gövde") sits below its usual place over the wheels. */
export function b3GovdeOfs(d: number, speed: number, scale = ART_SCALE): number {
  if (!(Math.abs(speed) > B3_ZIP_V)) return 0;
  const past = pastExit(d);
  const flight = b3ZipL(speed);
  if (!(past > 0 && past <= flight + B3_ZIP_R)) return 0;
  const size = (b3ZipF(speed) * scale) / ART_SCALE;
  if (past < flight) return -B3_GOVDE.sark * size * smoothstep(past / (0.18 * flight));
  const u = (past - flight) / B3_ZIP_R;
  const dive = u < 0.9 ? B3_GOVDE.cok * Math.exp(-2.4 * u) * Math.sin((Math.PI * u) / 0.45) : 0;
  return size * (dive * smoothstep(u / 0.06) - B3_GOVDE.sark * (1 - smoothstep(u / 0.1)));
}

/** The cars that were still before their landing point when last seen. That point moves with their speed. */
const yetToLand = new WeakSet<object>();

/** Whether a car lands ("iniş") in this frame. */
export function b3Inis(car: object, d: number, speed: number): boolean {
  const beyond = pastExit(d) - b3ZipL(speed);
  if (beyond < 0) {
    yetToLand.add(car);
    return false;
  }
  return yetToLand.delete(car) && speed > B3_ZIP_V && beyond < LANDED_LONG_AGO;
}

export const forgetFlight = (car: object): void => void yetToLand.delete(car);

/** One burst of sparks ("kıvılcım") under another car. */
function b3KivAt(middleX: number, groundY: number, s: number, relativeSpeed: number): void {
  for (let left = shell.EQN === 0 ? 6 : 11; left > 0; left--) {
    const x = middleX + between(-45, 45) * s;
    const vx = relativeSpeed - between(160, 420) * s;
    const colour = chance(0.55) ? '255,240,170' : '255,190,80';
    emitSpark(x, groundY - s, vx, -between(8, 50) * s, between(0.12, 0.34), between(1.6, 3.4) * s, colour);
  }
}

const b3InisKontrol: MapJump['checkLanding'] = (car, d, speed, middleX, groundY, laneScale, relativeSpeed) => {
  if (b3Inis(car, d, speed)) b3KivAt(middleX, groundY, laneScale, relativeSpeed);
};

const b3GovdeCiz: MapJump['drawBody'] = (sprites, art, scale, offset) => {
  if (offset === 0) {
    drawKeptBody(sprites.body, art, scale);
    return;
  }
  const wheels = art.wheels.map(([cx, cy]) => ({ cx, cy, rT: art.tireR || art.wr }));
  drawKeptBody(tyresAlone(sprites.body, wheels, art), art, scale);
  drawKeptBody(airkHoled(sprites, wheels, art), art, scale, offset);
};

export const tunnelJump: MapJump = {
  height: b3ZipY,
  bodyOffset: b3GovdeOfs,
  drawBody: b3GovdeCiz,
  checkLanding: b3InisKontrol,
};
