import { maps } from '../drive/maps/state';
import type { ModuleId } from './state';

/** The 3D modules in their order of precedence, with the fields of `maps` that tell of each. */
export const MODULES = [
  { id: 'fj', key: 'fjord', registered: 'HARITA_FJORD_TEST', forced: 'HARITA_FJORD_ZORLA', index: 'FJORD_IDX' },
  { id: 'b3', key: 'bogaz3d', registered: 'HARITA_BOGAZ_TEST', forced: 'HARITA_BOGAZ_ZORLA', index: 'BOGAZ3D_IDX' },
  { id: 'jp', key: 'jp3d', registered: 'HARITA_JP3D_TEST', forced: 'HARITA_JP3D_ZORLA', index: 'JP3D_IDX' },
  { id: 'us', key: 'us3d', registered: 'HARITA_US3D_TEST', forced: 'HARITA_US3D_ZORLA', index: 'US3D_IDX' },
  { id: 'eu', key: 'eu3d', registered: 'HARITA_EU3D_TEST', forced: 'HARITA_EU3D_ZORLA', index: 'EU3D_IDX' },
] as const;

type ModuleRow = (typeof MODULES)[number];

export const MODULE_BY_ID: Readonly<Record<ModuleId, ModuleRow>> = {
  fj: MODULES[0],
  b3: MODULES[1],
  jp: MODULES[2],
  us: MODULES[3],
  eu: MODULES[4],
};

/** The registered module that owns this entry of `MAPS`; null for a base map. */
function moduleAt(index: number): ModuleRow | null {
  for (const module of MODULES) if (maps[module.registered] && maps[module.index] === index) return module;
  return null;
}

/** The module id of an entry of `MAPS`; empty for a base map. */
export const haritaKod3D = (index: number): ModuleId | '' => moduleAt(index)?.id ?? '';
