import type { MapTraits } from '../drive/maps/module';
import { OWN_MID_X } from '../shell/raceLayout';
import { B3, EU, FJ, JP, type ModuleId, US } from './state';

/** The end joints of the Bosphorus bridges lie this far past their ends, m. */
export const BOGAZ_JOINTS = { entry: 22, exit: 32 };

/** What sets each 3D map apart, besides its own code. */
export const TRAITS: Readonly<Record<ModuleId, MapTraits>> = {
  fj: { state: FJ, ownLand: true, tunnels: 'dark', roadOrigin: OWN_MID_X, routeKind: { tip: 1, bridges: ['kopru'], tunnels: ['tunel'] } },
  b3: {
    state: B3,
    ownLand: true,
    tunnels: 'lit',
    // The undersea tunnel has ramps of its own, so the level's grade gives way there as on a bridge.
    routeKind: { tip: 2, bridges: ['kopru', 'tunel'], tunnels: [], joints: BOGAZ_JOINTS },
  },
  jp: { state: JP, ownLand: true, tunnels: 'lit', routeKind: { tip: 3, bridges: ['kopru'], tunnels: ['tunel'] } },
  us: {
    state: US,
    ownLand: true,
    tunnels: 'bright',
    americanLorries: true,
    routeKind: { tip: 4, bridges: ['gg'], tunnels: ['tunel'] },
  },
  eu: { state: EU, ownLand: true, tunnels: 'bright', routeKind: { tip: 5, bridges: ['rkp'], tunnels: ['tunel'] } },
};
