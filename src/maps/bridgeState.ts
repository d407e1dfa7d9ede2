/*
 * Tells where a distance lies on a route whose bridge recurs once per loop. The current map's
 * module may answer first; otherwise the distance is folded into one loop and compared with the
 * bridge's constants.
 */
import { clamp01 } from '../core/math';
import { curModule } from '../drive/maps/current';
import type { BridgeState } from '../drive/maps/module';
import { BOGAZ_LEN, BOGAZ_LOOP, BOGAZ_START, BOGAZ_TOWERS } from './state';

/** Where a distance lies with respect to the Bosphorus bridge of its period. */
export function bridgeAt(distM: number): BridgeState {
  const ofModule = curModule().bridgeAt?.(distM);
  if (ofModule) return ofModule;

  const dist = Number.isFinite(distM) ? distM : 0;
  const cycle = Math.floor(dist / BOGAZ_LOOP);
  // Floor keeps this at 0 or above even for negative distances, which belong to cycle -1.
  const local = dist - cycle * BOGAZ_LOOP;
  const startM = cycle * BOGAZ_LOOP + BOGAZ_START;
  return {
    on: local >= BOGAZ_START && local < BOGAZ_START + BOGAZ_LEN ? 1 : 0,
    t: clamp01((local - BOGAZ_START) / BOGAZ_LEN),
    local,
    cycle,
    startM,
    endM: startM + BOGAZ_LEN,
    towerT: BOGAZ_TOWERS,
    towerM: [startM + BOGAZ_TOWERS[0] * BOGAZ_LEN, startM + BOGAZ_TOWERS[1] * BOGAZ_LEN],
  };
}
