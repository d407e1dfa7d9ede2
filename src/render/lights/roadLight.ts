/** The light that lamps throw on the road: a wet one gleams in it, and mirrors the lamp. */

import { DRY, isikYagis } from '../../drive/weather/darkness';
import { shell } from '../../shell/state';
import { render, scene } from '../state';
import { drawKeptLight, keepAhead, type Light } from './keptLight';
import { drawLight } from './textures';

/** A light with two pictures: on a wet road, and on a dry one as in tunnels. */
export interface RoadLight extends Light {
  wet: boolean;
}

/** The glare on a wet road, and the reflection of the lamp at `lampX`. */
export function drawGleam(x: number, y: number, width: number, lampX: number, scale: number): void {
  drawLight('hav', 0.42, x - 0.45 * width, y - 4 * scale, 1.5 * width, 14 * scale);
  drawLight('yan', 0.8, lampX - 10 * scale, y, 30 * scale, 34 * scale);
}

const isRoadWet = (): boolean => render.ISIK_ON && shell.EQN > 0 && isikYagis() !== DRY;

/** The same where the road is wet (ıslak). */
export function farIslakCiz(x: number, y: number, width: number, lampX: number, scale = 1): void {
  if (isRoadWet()) drawGleam(x, y, width, lampX, scale);
}

/** Draws such a light. Near the mouth of a tunnel its other picture is made too, or all cars would need theirs at once. */
export function drawRoadLight(light: RoadLight, x: number, y: number): void {
  light.wet = isRoadWet();
  drawKeptLight(light, x, y);
  if (!scene.atMouth || shell.EQN === 0) return;
  light.wet = !light.wet;
  keepAhead(light);
}
