/** The police chase in its dearest moment: a stormy night, the thief sliding on his rims, three patrol cars in view. */
import type { Game } from '../../tests/bench';
import type { Figure } from './figure';
import { measureScene } from './frame';

/** In the page: holds the first second of a takedown by the strip, with the partners abreast of it. */
const HOLD = `() => {
  Object.assign(S, { speed: 30, dist: 300 + (S.dist % 60) });
  Object.assign(MSN, { ct: 0.3 + (MSN.ct % 0.7), shk: 0.5 });
  WX.nextT = 9;
  placeTraffic(MSN.tr, S.dist + 12, 30);
  MSN.spk.pos = S.dist + 9;
  MSN.npc.forEach(({ tr }, i) => placeTraffic(tr, S.dist + 20 + 9 * i, 30));
}`;

async function stage(game: Game): Promise<void> {
  await game.eval('loadMissionCode()');
  await game.eval(`startLevel(CHAPTERS.findIndex(({ key }) => key === 'takip'), 13)`);
  await game.loaded(true);
  await game.eval(`Object.assign(MSN, { ph: 'go', spkAuth: 1 });
    msnSpikePress();
    msnSpikeLay(MSN.tr, MSN.spk);
    msnSpikeHit(MSN.spk);
    void (globalThis.holdScene = ${HOLD})`);
  await game.frames(100, 20, 'holdScene()');
  await game.frames(30, 60, 'holdScene()');
}

/** The same chase under the arrest camera, held while the officers run. */
async function stageArrest(game: Game): Promise<void> {
  await stage(game);
  await game.frames(400, 20, `if (msnCineU() > 1.3) MSN.cn.t -= 0.05; WX.nextT = 9`);
  await game.eval('void (globalThis.holdScene = () => { MSN.cn.t = MSN.cn.a + 1.3; WX.nextT = 9; })');
}

export const measure = async (): Promise<Figure[]> => [
  ...(await measureScene({ name: 'a takedown in a storm at night', reach: 3.2, maps: true, stage })),
  ...(await measureScene({ name: 'the arrest after it', reach: 3.2, maps: true, stage: stageArrest })),
];
