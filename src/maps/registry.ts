import { BASE_MAPS, REGIONS } from '../drive/maps/baseMaps.data';
import { curModule, MAP_MODULES, MAPS, MAPS_TABAN_N, moduleOf } from '../drive/maps/current';
import type { MapCode } from '../drive/maps/module';
import { type MapEntry, maps } from '../drive/maps/state';
import { zqKbuild } from '../host/appBuild';
import { _L } from '../i18n/text';
import { shell } from '../shell/state';
import { lsGet } from '../shell/storage';
import type { PlainKey } from '../shell/storedKeys';
import { bosphorus } from './bosphorus/module';
import { MODULE_MAPS } from './maps.data';
import { MODULE_BY_ID } from './modules';
import type { ModuleId } from './state';
import { TRAITS } from './traits.data';

// A base map is there from the start.
MAP_MODULES.set('bogaz', bosphorus);

/** The lowest app build that may show 3D maps. */
export const HARITA_KBUILD_MIN = 430;
/** A module registers only while its switch is 1. */
export const HARITA_ACIK: Record<ModuleId, number> = { fj: 1, b3: 1, jp: 1, us: 1, eu: 1 };
/** The modules that have announced themselves. */
export const ZQ_HARITA: Partial<Record<ModuleId, 1>> = {};

/** Storage switches that force a module's map on every drive. */
const FORCE_KEYS: Record<ModuleId, PlainKey> = {
  fj: 'zq_fjord_test',
  b3: 'zq_bogaz3d_test',
  jp: 'zq_jp3d_test',
  us: 'zq_us3d_test',
  eu: 'zq_eu3d_test',
};

export const isMapIndex = (index: number): boolean => Number.isInteger(index) && index >= 0 && index < MAPS.length;

/** Puts the base maps into the player's language and takes up the stored choice. Runs before any module registers. */
export function loadMaps(): void {
  BASE_MAPS.forEach((entry, index) => {
    MAPS[index] = translated(entry);
  });
  for (const region of REGIONS) region.name = _L(region.name);
  const stored = Number.parseInt(lsGet('zq_map') ?? '', 10);
  maps.CUR_MAP = stored >= 0 && stored < MAPS_TABAN_N ? stored : 0;
}

const translated = (entry: MapEntry): MapEntry => ({ ...entry, name: _L(entry.name), city: _L(entry.city) });

/** Whether a module may register. */
export const zqHaritaAc = (id: ModuleId): boolean =>
  zqKbuild() >= HARITA_KBUILD_MIN && ZQ_HARITA[id] === 1 && HARITA_ACIK[id] === 1;

/** Takes in a 3D map's code and, if the gate lets it, appends its map. */
export function registerMap(id: ModuleId, code: MapCode = {}): boolean {
  const module = MODULE_BY_ID[id];
  ZQ_HARITA[id] = 1;
  MAP_MODULES.set(module.key, { ...TRAITS[id], ...code });
  if (maps[module.registered]) return true;
  if (!zqHaritaAc(id)) return false;

  const entry = MODULE_MAPS[id];
  const named = id === 'us' || id === 'eu' ? { ...entry } : translated(entry);
  maps[module.registered] = true;
  maps[module.index] = MAPS.push(named) - 1;
  maps[module.forced] = new RegExp(`[?&]${module.key}=1(&|$)`).test(shell.ZQQ) || lsGet(FORCE_KEYS[id]) === '1';
  return true;
}

/** The indices of the 3D maps that a run may be given. */
export function haritaHavuz3D(): number[] {
  return zqKbuild() < HARITA_KBUILD_MIN ? [] : [...MAPS.keys()].slice(MAPS_TABAN_N);
}

/** Starts the preload of a map whose route always begins at the same place. */
export function haritaOnYukle(index: number): void {
  const module = isMapIndex(index) ? moduleOf(MAPS[index]) : null;
  if (!module?.start) module?.preload?.();
}

/** On a map with a seeded start: chooses where its route begins, then preloads what is needed there. */
export function startSeededRoute(seed: number): void {
  const module = curModule();
  if (!module.start) return;
  module.start(seed);
  module.preload?.();
}

/** Works something out as if another map were current. */
export function onMap<T>(index: number, compute: () => T): T {
  const current = maps.CUR_MAP;
  maps.CUR_MAP = index;
  try {
    return compute();
  } finally {
    maps.CUR_MAP = current;
  }
}
