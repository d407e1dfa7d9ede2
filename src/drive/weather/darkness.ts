/** The ways of asking "is it dark?". They differ on purpose: in winter, in rain and in tunnels. */

import { activeLevel } from '../level';
import { tunnelDepth } from '../maps/current';
import { maps } from '../maps/state';
import { weather } from './state';

/** The run or its level is at night, in any season. */
export function nightRun(): boolean {
  return weather.NIGHT || !!activeLevel()?.night;
}

/** The night test of props, bridges and map modules; while a map preloads it answers for the coming run. */
export function _nite(): boolean {
  return maps.HARITA_YUKLE_GECE ?? nightRun();
}

/** Darkness (karanlık) for brake lights and glows on the road, 0..1. */
export function stopKaranlik(): number {
  return nightRun() ? 1 : tunnelDepth();
}

export const DRY = 0;
export const RAIN = 1;
export const SNOW = 2;

export const inTunnel = (): boolean => tunnelDepth() > 0.5;

/** What falls (yağış) through a car's light. */
export function isikYagis(): typeof DRY | typeof RAIN | typeof SNOW {
  if (inTunnel()) return DRY;
  if (weather.RAINY) return RAIN;
  return activeLevel()?.winter ? SNOW : DRY;
}
