/** The ways of asking "is it dark?". They differ on purpose: in winter, in rain and in tunnels. */
import { activeLevel } from '../career/state';
import { clamp01 } from '../core/math';
import { curMap } from '../maps/registry';
import { B3, EU, FJ, JP, maps, US } from '../maps/state';
import { fx } from './fx/state';

/** The run or its level is at night, in any season. */
export function nightRun(): boolean {
  return fx.NIGHT || !!activeLevel()?.night;
}

/** The night test of props, bridges and map modules; while a map preloads it answers for the coming run. */
export function _nite(): boolean {
  return maps.HARITA_YUKLE_GECE ?? nightRun();
}

/** How far the view is inside a tunnel of the current map, 0..1. */
export function tunnelDepth(): number {
  const map = curMap();
  return clamp01(
    Math.max(FJ.ici, map.bogaz3d ? B3.ici : 0, map.jp3d ? JP.ici : 0, map.us3d ? US.ici : 0, map.eu3d ? EU.ici : 0),
  );
}

/** Darkness (karanlık) for brake lights and glows on the road, 0..1. */
export function stopKaranlik(): number {
  return nightRun() ? 1 : tunnelDepth();
}

export const DRY = 0;
export const RAIN = 1;
export const SNOW = 2;

/** What falls (yağış) through a car's light. */
export function isikYagis(): typeof DRY | typeof RAIN | typeof SNOW {
  if (fx.RAINY) return RAIN;
  return activeLevel()?.winter ? SNOW : DRY;
}
