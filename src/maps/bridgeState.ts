import { clamp01 } from '../core/math';
import { maps } from '../drive/maps/state';
import { b3BridgeAt } from './hooks';
import { haritaKod3D } from './modules';
import { BOGAZ_LEN, BOGAZ_LOOP, BOGAZ_START, BOGAZ_TOWERS, type BridgeState } from './state';

/** Where a distance lies with respect to the Bosphorus bridge of its period. */
export function bridgeAt(distM: number): BridgeState {
  const ofModule = haritaKod3D(maps.CUR_MAP) === 'b3' ? b3BridgeAt(distM) : null;
  if (ofModule) return ofModule;

  const dist = Number.isFinite(distM) ? distM : 0;
  const cycle = Math.floor(dist / BOGAZ_LOOP);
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
