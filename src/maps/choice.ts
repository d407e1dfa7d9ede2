import { guard } from '../core/guard';
import { randomBelow, randomOf } from '../core/random';
import { activeLevel } from '../drive/level';
import { curMap, MAPS, MAPS_TABAN_N } from '../drive/maps/current';
import { karmaRandomStart } from '../drive/maps/karma';
import { maps, type Placement } from '../drive/maps/state';
import { weather } from '../drive/weather/state';
import { askForMapCodeAgain } from './code';
import { MODULES } from './modules';
import { gyzNoktaVar, kopruHaritaMaliyet, kopruTohum, MISFIT } from './placement/cost';
import { haritaHavuz3D, haritaOnYukle, isMapIndex, startSeededRoute } from './registry';
import { haritaBirakGecis } from './release';

/** The value of `MAP_FORCE` that asks for any map. */
export const RANDOM_MAP = -2;

/**
 * The map and night steps of a run reset, whole: chooses the map, tosses for night, takes the running level's
 * weather, frees the other maps' pictures and preloads the chosen one.
 */
export function chooseRunMap(): void {
  askForMapCodeAgain();
  const forced = maps.MAP_FORCE !== null;
  const next = maps.KOPRU_SONRAKI;
  maps.CUR_MAP = guard(pickMap) ?? 0;
  weather.NIGHT = next?.takip ? Boolean(next.night) : Math.random() < 0.5;
  takeWeather(activeLevel());
  maps.CUR_MAP = guard(jpGeceHaritaSec, weather.NIGHT || Boolean(next?.night), forced) ?? 0;
  guard(haritaBirakGecis, maps.CUR_MAP);
  weather.NIGHT = maps.AG3D_GECE ?? weather.NIGHT;
  maps.AG3D_GECE = null;
  preload(next, forced);
  karmaRandomStart();
}

function pickMap(): number {
  const wanted = maps.MAP_FORCE;
  maps.MAP_FORCE = null;
  if (wanted !== null && isMapIndex(wanted)) return wanted;

  const pool = haritaHavuz3D();
  if (wanted === RANDOM_MAP) return pool.length > 0 && !maps.AG3D_KAPALI ? randomOf(pool) : randomBelow(MAPS_TABAN_N);

  const underTest = MODULES.find((module) => maps[module.forced] && maps[module.registered]);
  return underTest ? maps[underTest.index] : kopruHaritaSec(pool.length > 0 ? pool : null);
}

function takeWeather(level: Placement | null): void {
  if (!level) return;
  weather.RAINY = Boolean(level.rain);
  weather.KAPALI = Boolean(level.overcast) && !weather.RAINY;
}

/** The modules read night and weather to choose their pictures, so the coming run's stand in while they preload. */
function preload(next: Placement | null, forced: boolean): void {
  const { HARITA_YUKLE_GECE } = maps;
  const { RAINY, KAPALI } = weather;
  maps.HARITA_YUKLE_GECE = weather.NIGHT || Boolean(next?.night);
  takeWeather(next);
  guard(haritaOnYukle, maps.CUR_MAP);
  // Whoever forces the map also gives the seed, so that all clients start at the same place.
  if (!forced) guard(startAtRandom);
  maps.HARITA_YUKLE_GECE = HARITA_YUKLE_GECE;
  weather.RAINY = RAINY;
  weather.KAPALI = KAPALI;
}

/** On a map with a seeded start: begins at a random place that suits the coming run. */
export function startAtRandom(): void {
  const { us3d, eu3d } = curMap();
  if (us3d || eu3d) startSeededRoute(kopruTohum(us3d ? 1 : 2, randomBelow(2 ** 32)));
}

/** The map for this run once night is decided: a single-player night leaves the Japan 3D map. */
export function jpGeceHaritaSec(night: boolean, forced: boolean): number {
  if (!maps.JP_GECE_KAPALI || forced || !night || !curMap().jp3d) return maps.CUR_MAP;
  const others = haritaHavuz3D().filter((index) => !MAPS[index].jp3d);
  if (others.length > 0) return kopruHaritaSec(others);
  if (maps.KOPRU_SONRAKI?.night) return 0;
  weather.NIGHT = false;
  return maps.CUR_MAP;
}

/** The local index of a police level's map (`us`, `eu`, `fj`, `bg`, `jp`); -1 when it is not registered. */
export function spHaritaIdx(key: string): number {
  const id = key === 'bg' ? 'b3' : key;
  const module = MODULES.find((candidate) => candidate.id === id);
  return module ? maps[module.index] : -1;
}

/** A random map of the pool (null: of all), avoiding those whose bridges and tunnels spoil the coming level. */
export function kopruHaritaSec(pool: readonly number[] | null): number {
  const level = maps.KOPRU_SONRAKI;
  const candidates = pool ?? [...MAPS.keys()];
  const drawn = randomOf(candidates);
  if (!level) return drawn;

  const named = level.takip && level.harita ? spHaritaIdx(level.harita) : -1;
  if (candidates.includes(named)) return named;
  if (candidates.length < 2 || !(level.stations?.length || gyzNoktaVar(level))) return drawn;

  const fits = (index: number) => kopruHaritaMaliyet(index, level) < MISFIT;
  if (fits(drawn)) return drawn;
  const others = candidates.filter((index) => index !== drawn && fits(index));
  return others.length > 0 ? randomOf(others) : drawn;
}
