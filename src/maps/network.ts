import { randomOf } from '../core/random';
import { ML } from '../drive/loading';
import { MAPS, MAPS_TABAN_N } from '../drive/maps/current';
import { type Map3DKey, maps } from '../drive/maps/state';
import { GHOST } from '../drive/racers';
import { S } from '../vehicle/state';
import { haritaHavuz3D, haritaOnYukle, onMap, startSeededRoute } from './registry';
import { haritaBirakGecis } from './release';

// How the clients of a networked ("ağ") race arrive at the same map and the same night, whichever 3D maps each has.
// Values that come off the wire are taken as `unknown`.

/** The 3D maps in network order: a map's code is `AG3D_KOD0` plus its position. -1 means random; 0 to 2 are base maps. */
export const AG3D: readonly Map3DKey[] = ['fjord', 'bogaz3d', 'jp3d', 'us3d', 'eu3d'];
export const AG3D_KOD0 = 100;

const BASE_JAPAN = 1;
const BASE_BOSPHORUS = 2;
/** What a request for the Karma route becomes: the maps that have no base twin. */
const WITHOUT_TWIN: readonly Map3DKey[] = ['fjord', 'us3d', 'eu3d'];

/** A race seed's hash. Whole-number arithmetic only, so every device agrees. */
export function ag3dTohum(seed: unknown): number {
  let x = typeof seed === 'number' ? seed >>> 0 : 0;
  for (let round = 0; round < 2; round++) x = Math.imul(x ^ (x >>> 16), 0x45d9f3b);
  return (x ^ (x >>> 16)) >>> 0;
}

/** Whether a code off the wire is a valid (geçerli) one of a 3D map. */
export const ag3dKodGecerli = (code: unknown): code is number =>
  typeof code === 'number' && Number.isInteger(code) && code >= AG3D_KOD0 && code < AG3D_KOD0 + AG3D.length;

/** The local index of a registered 3D map, or -1. */
export const ag3dIdx = (key: unknown): number =>
  MAPS.findIndex((entry, index) => index >= MAPS_TABAN_N && entry.key === key);

/** Networked races may use 3D maps. */
export const ag3dHazir = (): boolean => !maps.AG3D_KAPALI && haritaHavuz3D().length > 0;

/** The base map that stands in for a 3D map on an old ("eski") client. */
export function ag3dEski(key: string): number {
  if (key === 'jp3d') return BASE_JAPAN;
  return key === 'bogaz3d' ? BASE_BOSPHORUS : 0;
}

/** The base map that stands in for a 3D map's code; -1 for any other value. */
export const ag3dEskiKod = (code: unknown): number => (ag3dKodGecerli(code) ? ag3dEski(AG3D[code - AG3D_KOD0]) : -1);

/** The local ("yerel") map to draw for a key: its own, else another 3D map that the key decides, else its base twin. */
export function ag3dYerel(key: Map3DKey): number {
  const own = ag3dIdx(key);
  if (own >= 0) return own;
  const pool = haritaHavuz3D();
  return pool.length > 0 ? pool[AG3D.indexOf(key) % pool.length] : ag3dEski(key);
}

/** The start is a ghost race's, not a room's. */
export const ag3dHayalet = (mapIdx: unknown, rid: unknown): boolean => Boolean(GHOST.on) && !rid && mapIdx == null;

/** The 3D map that a received code stands for. */
export function ag3dCoz(code: unknown, seed: unknown): Map3DKey {
  if (ag3dKodGecerli(code)) return AG3D[code - AG3D_KOD0];
  if (code === BASE_JAPAN) return 'jp3d';
  if (code === BASE_BOSPHORUS) return 'bogaz3d';
  const choices = code === 0 ? WITHOUT_TWIN : AG3D;
  return choices[ag3dTohum(seed) % choices.length];
}

const is3D = (index: number): boolean => index >= MAPS_TABAN_N && index < MAPS.length;

/** Night, where the start message (`nt`; `lb5` is 1 in the league) or the map settles it; null when the seed does. */
function settledNight(index: number, nt: unknown, lb5: unknown): boolean | null {
  if (lb5 === 1 || nt) return Boolean(nt);
  return !is3D(index) || MAPS[index].jp3d ? false : null;
}

/** Whether a networked race on this local map runs at night. */
export function ag3dGece(index: number, seed: unknown, nt?: unknown, lb5?: unknown): boolean {
  return settledNight(index, nt, lb5) ?? (ag3dTohum(seed) & 0x100) !== 0;
}

/** The local map to force for a race start; null leaves it to the base-map rule. */
export function ag3dHaritaSec(mapIdx: unknown, seed: unknown, lb5?: unknown, rid?: unknown): number | null {
  if (!ag3dHazir()) return ag3dKodGecerli(mapIdx) ? ag3dEskiKod(mapIdx) : null;
  if (ag3dHayalet(mapIdx, rid)) return randomOf(haritaHavuz3D());
  return ag3dYerel(ag3dCoz(lb5 === 1 ? -1 : mapIdx, seed));
}

/** Preloads the map of a race that is being prepared. Returns its local index, or -1 when that can't be known yet. */
export function ag3dOnYukle(code: unknown, seed: unknown, nt?: unknown, lb5?: unknown): number {
  if (!ag3dHazir()) return -1;
  const index = ag3dYerel(ag3dCoz(code, seed));
  if (seed == null) {
    const named = ag3dKodGecerli(code) || code === BASE_JAPAN || code === BASE_BOSPHORUS;
    if (!named || settledNight(index, nt, lb5) === null) return -1;
  }
  try {
    haritaBirakGecis(index);
    preloadStart(index, typeof seed === 'number' ? seed | 0 : 0, ag3dGece(index, seed, nt, lb5));
  } catch {
    return -1;
  }
  if (ML.on) {
    ML.ag3dIdx = index;
    ML.hrtOk = false;
  }
  return index;
}

/** The modules load what is near the player, so the player stands at the start for a moment. */
function preloadStart(index: number, seed: number, night: boolean): void {
  const { HARITA_YUKLE_GECE } = maps;
  const { dist } = S;
  maps.HARITA_YUKLE_GECE = night;
  S.dist = 0;
  try {
    onMap(index, () => {
      haritaOnYukle(index);
      startSeededRoute(seed);
    });
  } finally {
    maps.HARITA_YUKLE_GECE = HARITA_YUKLE_GECE;
    S.dist = dist;
  }
}

/** Preloads a race's map, but only once (bir) for each key. */
export function ag3dOnYukleBir(key: string, code: unknown, seed: unknown, nt?: unknown): void {
  if (maps.AG3D_ONY === key) return;
  maps.AG3D_ONY = key;
  ag3dOnYukle(code, seed, nt);
}

/** The map's name on the league's loading panel. */
export function ag3dLigAd(match: { seed?: unknown; mp?: unknown }): string {
  if (ag3dHazir()) return MAPS[ag3dYerel(ag3dCoz(-1, match.seed))].name;
  const named = typeof match.mp === 'number' && match.mp < MAPS_TABAN_N ? MAPS[match.mp] : undefined;
  return named?.name ?? '';
}
