/** The own car's lamps. */

import { carart } from '../../../carart/state';
import { inTunnel, nightRun } from '../../../drive/weather/darkness';
import { weather } from '../../../drive/weather/state';
import { airkSelOn } from '../../../garage/air/modes';
import { guardDrawing } from '../../../shell/draw/guardDrawing';
import type { Car } from '../../../vehicle/cars';
import { car } from '../../../vehicle/cars';
import { S } from '../../../vehicle/state';
import { pfxAktif, pfxIsik } from '../../fx/skins/police';
import { PFX } from '../../fx/state';
import { drawOwnGlow, stopHzOwn } from '../../lights/groundGlow';
import { haleCiz } from '../../lights/halos';
import { LIGHT_IDS } from '../../lights/keptLight';
import { drawGleam, drawRoadLight, type RoadLight } from '../../lights/roadLight';
import { drawLight } from '../../lights/textures';
import { stopIzCiz } from '../../lights/trails';
import { beamOf, drawHeadlamp } from '../headlamps';
import type { LampView } from '../lampViews';

/** Modes of the tail lamp's halo. */
const HALO_BRAKING = 0;
const HALO_AT_NIGHT = 1;
/** The pool of light on the road: its y, its radii, the length of the lamp's reflection, and how much further the high beam throws it. */
const POOL = { y: 47, rx: 160, ry: 18, streak: 34, highBeam: 1.3 };

export const isBraking = (): boolean => S.brake > 0.1;
let rehearsed = false;
const lampsOn = (): boolean => (S.running || rehearsed) && (nightRun() || weather.RAINY || inTunnel());

/** Draws a car for a rehearsal, with the lamps that will burn once the engine runs. */
export function drawLit(drawCar: () => void): void {
  rehearsed = true;
  try {
    drawCar();
  } finally {
    rehearsed = false;
  }
}

/** The red glow on the road behind the car. A rehearsal needs it whole: the engine's start would have to paint it. */
export function drawTailGlow(lamps: LampView, groundY: number): void {
  if (rehearsed && lampsOn()) drawOwnGlow(lamps, groundY, 1);
  else stopHzOwn(lamps, groundY);
}

const headlampsOn = (): boolean => lampsOn() || airkSelOn();

/** The lamps on the body, in its frame. `spriteKey` names the picture whose outline the halo hugs. */
export function drawOwnLamps(C: Car, lamps: LampView, spriteKey: string): void {
  if (headlampsOn()) drawHeadlamp(lamps, airkSelOn(), true);
  stopIzCiz(lamps);
  if (isBraking() || lampsOn()) {
    haleCiz(spriteKey, carart.RCOMP, C, lamps.tailP, isBraking() ? HALO_BRAKING : HALO_AT_NIGHT, 1);
  }
  if (PFX.on && pfxAktif()) guardDrawing(drawLightBar);
}

function drawLightBar(): void {
  pfxIsik(car(), 1, S.time);
}

/** The pool being drawn: its radius, and how far before the lamp its middle lies. */
const pool = { rx: 0, ahead: 0 };

/** It is given about its middle. A wet road gleams in it, and mirrors the lamp. */
const POOL_LIGHT: RoadLight = {
  wet: false,
  id: () => LIGHT_IDS.ownPools + 2 * (1024 * Math.round(pool.ahead) + Math.round(pool.rx)) + Number(POOL_LIGHT.wet),
  extent() {
    const behind = Math.max(0.9 * pool.rx, pool.ahead + 10);
    return { x: -behind, y: -POOL.ry, w: behind + 1.3 * pool.rx, h: POOL.ry + POOL.streak };
  },
  paint() {
    drawLight('hav', 0.46, -0.9 * pool.rx, -POOL.ry, 2.2 * pool.rx, 2 * POOL.ry);
    if (POOL_LIGHT.wet) drawGleam(0, 0, pool.rx, -pool.ahead, 1);
  },
};

/** The light that the headlamps throw on the road, in the car's frame. */
export function drawLightPool(lamps: LampView): void {
  if (!headlampsOn()) return;
  const reach = airkSelOn() ? POOL.highBeam : 1;
  pool.rx = POOL.rx * reach;
  pool.ahead = 0.9 * beamOf(lamps)[0] * reach;
  drawRoadLight(POOL_LIGHT, lamps.light[0] + pool.ahead, POOL.y);
}
