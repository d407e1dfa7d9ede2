/** The container heist in its dearest moment: the container scrapes along, with five police cars around it. */
import type { Game } from '../../tests/bench';
import type { Figure } from './figure';
import { measureScene } from './frame';

/** In the page: holds the pull at 144 km/h on 60 m of road. */
const HOLD = `() => {
  const { K, cops, bots: [{ tr: partner }] } = MSN3;
  Object.assign(S, { speed: 40, dist: 300 + (S.dist % 60), lane: 1 });
  Object.assign(MSN3, { hp: 100, t: 60, pullStart: S.dist - 0.3 * msn3Kv('escapeDist'), catchT: 0, shk: 0.5 });
  Object.assign(K, { pos: S.dist - 9, v: 40 });
  placeTraffic(partner, S.dist + 4, 40);
  cops.forEach(({ tr }, i) => placeTraffic(Object.assign(tr, { lane: [0, 2, 3, 0, 2][i] }), S.dist - 8 * i, 40));
  WX.nextT = 9;
}`;

async function stage(game: Game): Promise<void> {
  await game.eval(`loadMissionCode()`);
  await game.eval(`GOREV.oturum = { sid: 'run', gun: '', gorev: 'konteyner', tip: 'tam', sev: -1, son: 0, sk: 0, uid: '' };
    GOREV.izin = 1;
    msn3Start();
    GOREV.oturum = null`);
  await game.loaded(true);
  await game.eval(`for (let i = 0; i < 3; i++) msn3CopMake(i, S.dist - 20, 30);
    MSN3.copMade = 5;
    Object.assign(MSN3.K, { attached: false, load: true });
    msn3PullStart(MSN3.K);
    void (globalThis.holdScene = ${HOLD})`);
  await game.frames(100, 20, 'holdScene()');
  await game.frames(30, 60, 'holdScene()');
}

export const measure = (): Promise<Figure[]> =>
  measureScene({ name: 'the pull with five police cars', reach: 3.2, maps: true, stage });
