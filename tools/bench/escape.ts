/** An escape in its dearest moment: a stormy night, four police cars around the player, and a harpoon's cable on his car. */
import type { Game } from '../../tests/bench';
import type { Figure } from './figure';
import { measureScene } from './frame';

/** In the page: holds 60 m of the road at 108 km/h, with the shooter behind and the others abreast. */
const HOLD = `() => {
  const places = [[2, -9], [1, 4], [3, 7], [3, -15]];
  Object.assign(S, { speed: 30, dist: 300 + (S.dist % 60), lane: 2, laneVis: 2 });
  KU.cops.forEach(({ tr }, i) => placeTraffic(Object.assign(tr, { lane: places[i][0] }), S.dist + places[i][1], 30));
  KU.tPh = 20;
  WX.nextT = 9;
  if (KU.emp?.st === 'bagli') KU.emp.t = 1;
}`;

async function stage(game: Game): Promise<void> {
  await game.eval('loadMissionCode()');
  await game.eval(`startLevel(CHAPTERS.findIndex(({ key }) => key === 'kacak'), 11)`);
  await game.loaded(true);
  await game.eval(`weather.NIGHT = true;
    kuFaz('kacis');
    KU.sp.yk.plan = [];
    KU.copWaveI = 99;
    while (KU.cops.length < 4) kuCopMake(2, S.dist - 14, 30);
    KU.empBek = 0;
    void (globalThis.holdScene = ${HOLD})`);
  await game.frames(100, 20, 'holdScene()');
  if ((await game.get('KU.emp?.st')) !== 'bagli') throw new Error('The harpoon has missed.');
  await game.frames(30, 60, 'holdScene()');
}

export const measure = (): Promise<Figure[]> =>
  measureScene({ name: 'four police cars and a harpoon', reach: 3.2, maps: true, stage });
