/** The scenes whose frames are timed. Staging one leaves `holdScene()` in the page, to be called before every frame. */
import type { Game } from '../../tests/bench';
import { driveOn, type Light, type MapKey } from '../../tests/bench/routes';

export interface Scene {
  name: string;
  /** The most that its whole frame may cost, in screens. */
  reach: number;
  /** It is driven on a 3D map. */
  maps?: boolean;
  /** How many frames are timed, where fewer will do. */
  frames?: { cold: number; warming: number; steady: number };
  stage(game: Game): Promise<void>;
}

/** In the page: holds the drive at 108 km/h on a stretch of road, with its bots and `cars` of traffic keeping pace in view. */
const HOLD_DRIVE = `(cars, from = 0, length = 300) => {
  const models = ['hatch', 'golf8', 'supra'];
  const traffic = Array.from({ length: cars }, (_, i) => newTraffic(0, 1 + (i % 3), 30, models[i % 3], i));
  const [state, level, lanes, lightning] = [S, LS, LNS, WX];
  return () => {
    Object.assign(state, { running: true, gear: '4', gas: 0.9, rpm: 4000, speed: 30, dist: from + (Math.max(0, state.dist - from) % length), lane: 0 });
    lightning.nextT = 9;
    level.t = 5;
    lanes.t0 = state.time;
    lanes.trf.length = 0;
    traffic.forEach((car, i) => lanes.trf.push(Object.assign(car, { d0: state.dist + 25 - 4 * i })));
    level.bots.forEach((bot, i) => Object.assign(bot, { d: state.dist + 13 - 4 * i, v: 30, lane: 1 + (i % 3) }));
  };
}`;

/** Seconds that outlast a race's countdown. */
const COUNTDOWN = 6;

function drive(start: string, cars: string, night: boolean, rain: boolean): Scene['stage'] {
  return async (game) => {
    await game.eval(`${start}; Object.assign(maps, { CUR_MAP: 0, KARMA_OFF: 0 });
      Object.assign(weather, { NIGHT: ${night}, RAINY: ${rain}, KAPALI: false })`);
    await game.loaded(true);
    if (await game.get('LS.bots.length > 0')) await game.frames(COUNTDOWN * 20, 20);
    await hold(game, cars);
  };
}

async function hold(game: Game, terms: string): Promise<void> {
  await game.eval(`void (globalThis.holdScene = (${HOLD_DRIVE})(${terms}))`);
  await game.frames(100, 20, 'holdScene()');
  await game.frames(30, 60, 'holdScene()');
}

/** A free drive over the 60 m of a 3D map that follow `metre`. */
export function driveOnMap(map: MapKey, metre: number, light: Light, cars: number): Scene['stage'] {
  return async (game) => {
    await game.eval(driveOn(map, light));
    await game.loaded(true);
    await hold(game, `${cars}, ${metre}, 60`);
  };
}

/** The live menu with all twenty cars in place. The bench holds the preload back, so their pictures are asked for here. */
async function stageMenu(game: Game): Promise<void> {
  await game.eval('globalThis.holdScene = () => {}; meetPictures().forEach(img)');
  await game.wait(1);
  await game.frames(480);
  if ((await game.get('thumbnailCount()')) !== 20) throw new Error('The car park did not fill.');
}

const FREE_RIDE = 'startFreeRide()';
const LANE_RACE = "startLevel(CHAPTERS.findIndex(({ key }) => key === 'sokak'), 11)";

export const SCENES: Scene[] = [
  { name: 'menu with its car park', reach: 2.5, stage: stageMenu },
  { name: 'by day, three other cars', reach: 2.5, stage: drive(FREE_RIDE, '3', false, false) },
  { name: 'night in the city, three other cars', reach: 3.5, stage: drive(FREE_RIDE, '3', true, false) },
  { name: 'storm at night, eight other cars', reach: 3.5, stage: drive(FREE_RIDE, '8', true, true) },
  { name: 'lane race, eight other cars', reach: 3.5, stage: drive(LANE_RACE, '8 - LS.bots.length', false, false) },
];
