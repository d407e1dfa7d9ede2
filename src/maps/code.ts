/** The code of the 3D maps, which the game's start does without. */

import { guard, report } from '../core/guard';
import type { MapCode } from '../drive/maps/module';
import { MODULES } from './modules';
import { registerMap } from './registry';
import type { ModuleId } from './state';

type Sources = Partial<Record<ModuleId, () => Promise<MapCode>>>;

/** One row for each map, such as `fj: async () => (await import('./fjord/module')).fjord`. */
const SOURCES: Sources = {};

/**
 * Fetches all maps at once, but registers them in the fixed order of `MODULES`, on which their indices depend.
 * The game goes on without one that does not come.
 */
export async function registerInOrder(sources: Sources): Promise<void> {
  const coming = MODULES.map(({ id }) => ({ id, arrival: sources[id]?.().catch(report) }));
  for (const { id, arrival } of coming) {
    const code = await arrival;
    if (code) guard(registerMap, id, code);
  }
}

let loading: Promise<void> | null = null;

/** Starts the fetch, once. It settles when every map has come or failed. */
export function loadMapCode(): Promise<void> {
  loading ??= registerInOrder(SOURCES);
  return loading;
}
