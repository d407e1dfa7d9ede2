/** The list of maps, and the one that is being driven. */

import { clamp01 } from '../../core/math';
import { BASE_MAPS } from './baseMaps.data';
import { emptyModuleState, type MapModule } from './module';
import { type MapEntry, maps } from './state';

/** The base maps, then the 3D maps in the order in which they registered. */
export const MAPS: MapEntry[] = BASE_MAPS.map((entry) => ({ ...entry }));

/** The number of base maps. Higher indices are local to this device and never sent. */
export const MAPS_TABAN_N = BASE_MAPS.length;

/** The map that is being driven. */
export const curMap = (): MapEntry => MAPS[maps.CUR_MAP] ?? MAPS[0];

/** The modules whose code has come, by their map's key and in the order of their coming. */
export const MAP_MODULES = new Map<MapEntry['key'], MapModule>();

const PLAIN: MapModule = { state: emptyModuleState() };

/** The module of an entry of `MAPS`; an empty one where the plain renderer draws it all. */
export const moduleOf = ({ key }: MapEntry): MapModule => MAP_MODULES.get(key) ?? PLAIN;

/** The module of the map that is being driven. */
export const curModule = (): MapModule => moduleOf(curMap());

/** How far the view is inside a tunnel, 0..1. */
export const tunnelDepth = (): number => clamp01(curModule().state.ici);

/** How far the map throws a car above its lane's ground, design units. */
export const jumpHeight = (dist: number, speed: number, laneScale?: number): number =>
  curModule().jump?.height(dist, speed, laneScale) ?? 0;

/** How far that jump moves a car's body down towards its wheels, design units. */
export const jumpBodyOffset = (dist: number, speed: number, scale: number): number =>
  curModule().jump?.bodyOffset(dist, speed, scale) ?? 0;

/** Whether no map holds the loading screen any longer. */
export function mapsReady(): boolean {
  for (const module of MAP_MODULES.values()) if (module.ready?.() === false) return false;
  return true;
}
