/** The heist's cars in the lane traffic. */

import { placeOnRoad } from '../../drive/traffic';
import type { TrafficSource } from '../../drive/types/traffic';
import { liveTraffic } from '../liveTraffic';
import { MSN3 } from './state';
import { MSN3_CFG as C } from './tuning.data';

export const msn3Sync = placeOnRoad;

/** The police cars that have not crashed. */
export function msn3CopsActive(): number {
  let active = 0;
  if (MSN3.on) for (const cop of MSN3.cops) if (!cop.crashed) active++;
  return active;
}

/** What the heist hands to the traffic spawner. The more police, the fewer civilians. */
export const MSN3_TRF = {
  get goalDist() {
    return MSN3.noTrf ? 1 : 1e9;
  },
  traf: liveTraffic(C, () => Math.max(3, C.trfCap - Math.max(0, msn3CopsActive() - 2))),
} satisfies TrafficSource;
