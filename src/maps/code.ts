/** The code of the 3D maps, which the game's start does without. */

import { guard, report } from '../core/guard';
import { MAP_MODULES } from '../drive/maps/current';
import type { MapCode } from '../drive/maps/module';
import { MODULES } from './modules';
import { HARITA_ACIK, registerMap } from './registry';
import type { ModuleId } from './state';

type Sources = Partial<Record<ModuleId, () => Promise<MapCode>>>;

const SOURCES: Required<Sources> = {
  fj: async () => (await import('./fjord/module')).openFjord(),
  b3: async () => (await import('./bosphorus3d/module')).openBosphorus(),
  jp: async () => (await import('./japan/module')).japan,
  us: async () => (await import('./usa/module')).usa,
  eu: async () => (await import('./europe/module')).europe,
};

/**
 * Fetches at once all maps that are switched on and have not come yet, but registers them in the fixed order of
 * `MODULES`. The game goes on without one that does not come. Tells whether all did.
 */
export async function registerInOrder(sources: Sources): Promise<boolean> {
  const missing = MODULES.filter(({ id, key }) => HARITA_ACIK[id] === 1 && !MAP_MODULES.has(key));
  const coming = missing.map(({ id }) => ({ id, arrival: sources[id]?.().catch(report) }));
  for (const { id, arrival } of coming) {
    const code = await arrival;
    if (code) guard(registerMap, id, code);
  }
  return missing.every(({ id, key }) => MAP_MODULES.has(key) || !sources[id]);
}

let loading: Promise<void> | null = null;
let failed = false;

/** Starts the fetch, once. It settles when every map has come or failed. */
export function loadMapCode(): Promise<void> {
  loading ??= registerInOrder(SOURCES).then((complete) => {
    failed = !complete;
  });
  return loading;
}

/** Fetches again what has failed, for the drives to come. A map that comes late takes the next free index. */
export function askForMapCodeAgain(): void {
  if (!failed) return;
  failed = false;
  loading = null;
  void loadMapCode();
}
