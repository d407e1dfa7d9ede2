/** Puts a game on one of the 3D maps, and its car anywhere along the route. */
import type { Game } from '../bench';

export const MAP_KEYS = ['fjord', 'bogaz3d', 'jp3d', 'us3d', 'eu3d'] as const;
export type MapKey = (typeof MAP_KEYS)[number];

export const LIGHTS = {
  day: { NIGHT: false, RAINY: false, KAPALI: false },
  overcast: { NIGHT: false, RAINY: false, KAPALI: true },
  rain: { NIGHT: false, RAINY: true, KAPALI: false },
  night: { NIGHT: true, RAINY: false, KAPALI: false },
  storm: { NIGHT: true, RAINY: true, KAPALI: false },
  winter: { NIGHT: false, RAINY: false, KAPALI: false },
  polar: { NIGHT: true, RAINY: false, KAPALI: false },
};
/** A winter level's land, without and with the veil of the night. */
const SNOWY: readonly Light[] = ['winter', 'polar'];
export type Light = keyof typeof LIGHTS;

/** A script that starts a free drive on a map, at the route's own metre 0. The game needs its `maps`. */
export const driveOn = (map: MapKey, light: Light): string => `{
  const light = ${JSON.stringify(LIGHTS[light])};
  Object.assign(weather, light);
  Object.assign(maps, { MAP_FORCE: MAPS.findIndex(({ key }) => key === '${map}'), AG3D_GECE: light.NIGHT });
  startFreeRide();
  Object.assign(weather, light);
  if (${SNOWY.includes(light)}) {
    const level = { t: '', g: '', r: 0, winter: 1, night: light.NIGHT };
    career.LEVEL = { ch: CHAPTERS.push({ key: 'kis', name: '', desc: '', levels: [level] }) - 1, idx: 0 };
  }
  curModule().state.bas = 0;
  curModule().preload();
}`;

/** A script that holds the car at a distance and a speed for one frame, on an empty road under a calm sky. */
export const holdAt = (metre: number, speed = 25, grade = 0): string => `
  Object.assign(S, { running: true, gear: 'N', rpm: 3000, speed: ${speed}, dist: ${metre} - ${speed} / 60, grade: ${grade} });
  LNS.trf.length = 0;
  WX.nextT = 9`;

/** Takes the car to a distance, and gives the map the frames that it needs to have its pictures ready there. */
export const arriveAt = (game: Game, metre: number, speed?: number, grade?: number): Promise<void> =>
  game.frames(24, 60, holdAt(metre, speed, grade));
