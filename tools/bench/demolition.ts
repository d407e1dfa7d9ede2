/** A structure comes down on the police at night in a storm: a fuel station from its strips, and the tower in 3D. */
import type { Game } from '../../tests/bench';
import type { Figure } from './figure';
import { measureScene } from './frame';

/** In the page: holds the middle of the fall, in full slow motion, with the level's four police cars under it. */
const HOLD = `() => {
  const { yk } = KU.sp;
  const [y] = yk.list;
  S.dist = y.x1 - 2 + (S.dist % 2);
  Object.assign(S, { speed: 28, lane: 4, laneVis: 4 });
  Object.assign(y, { st: 'tetik', zT: 0.5, zam: false });
  yk.cin ??= { t: 0, y, lane: 4, hedef: KU.cops.slice(0, 3), panM: 16, zoom: 1 };
  yk.cin.t = 1.5;
  KU.tPh = 40;
  KU.cops.forEach(({ tr }, i) => placeTraffic(Object.assign(tr, { lane: 2 + (i % 2) }), S.dist - 7 - 5 * i, 28));
}`;

/** Sets up one kind of structure in a level whose weather is a storm. */
const stageOf =
  (kind: 'Y1B' | 'Y2') =>
  async (game: Game): Promise<void> => {
    await game.eval('loadMissionCode()');
    await game.eval(`startLevel(CHAPTERS.findIndex(({ key }) => key === 'kacak'), 11)`);
    await game.loaded(true);
    await game.eval(`weather.NIGHT = true;
      kuFaz('kacis');
      const plan = { t: '${kind}', f: 0.1, ok: false, ilk: '${kind}' };
      KU.sp.yk.plan = [plan];
      KU.tPh = 40`);
    for (let tries = 0; tries < 50 && !(await game.get('KU.sp.yk.list.length')); tries++) await game.frames(10, 20);
    await game.eval(`void (globalThis.holdScene = ${HOLD})`);
    await game.frames(100, 20, 'holdScene()');
  };

/** The same two metres of road are driven again and again: few frames tell all. */
const SCENE = { reach: 3.5, maps: true, frames: { cold: 60, warming: 150, steady: 200 } };

export const measure = async (): Promise<Figure[]> => [
  ...(await measureScene({ ...SCENE, name: 'a station falls, from strips', stage: stageOf('Y1B') })),
  ...(await measureScene({ ...SCENE, name: 'the tower falls, in 3D', stage: stageOf('Y2') })),
];
