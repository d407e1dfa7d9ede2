/** The own car's lamps. */

import { carart } from '../../../carart/state';
import { tunnelDepth } from '../../../drive/maps/current';
import { nightRun } from '../../../drive/weather/darkness';
import { weather } from '../../../drive/weather/state';
import { airkSelOn } from '../../../garage/air/modes';
import type { Car } from '../../../vehicle/cars';
import { car } from '../../../vehicle/cars';
import { S } from '../../../vehicle/state';
import { pfxAktif, pfxIsik } from '../../fx/skins/police';
import { PFX } from '../../fx/state';
import { guardDrawing } from '../../guardDrawing';
import { farIslakCiz } from '../../lights/beams';
import { haleCiz } from '../../lights/halos';
import { drawLight } from '../../lights/textures';
import { stopIzCiz } from '../../lights/trails';
import { beamOf, drawHeadlamp } from '../headlamps';
import type { LampView } from '../lampViews';

/** Modes of the tail lamp's halo. */
const HALO_BRAKING = 0;
const HALO_AT_NIGHT = 1;
/** The pool of light on the road: its y, its radii, and how much further the high beam throws it. */
const POOL = { y: 47, rx: 160, ry: 18, highBeam: 1.3 };

export const isBraking = (): boolean => S.brake > 0.1;
const lampsOn = (): boolean => S.running && (nightRun() || weather.RAINY || tunnelDepth() > 0.5);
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

/** The light that the headlamps throw on the road, in the car's frame. */
export function drawLightPool(lamps: LampView): void {
  if (!headlampsOn()) return;
  const highBeam = airkSelOn();
  const reach = highBeam ? POOL.highBeam : 1;
  const x = lamps.light[0] + 0.9 * beamOf(lamps)[0] * reach;
  drawLight('hav', 0.46, x - 0.9 * POOL.rx * reach, POOL.y - POOL.ry, 2.2 * POOL.rx * reach, 2 * POOL.ry);
  farIslakCiz(x, POOL.y, POOL.rx * reach, lamps.light[0], 1);
}
