/** A drag race of four real games in one room. The frames of the last one are measured, with the others beside it. */
import type { Game } from '../../tests/bench';
import { inRoom, until } from '../../tests/bench/racing';
import type { Figure } from './figure';
import { measureScene } from './frame';

/** In the page: holds the race at 108 km/h, with the others' last packets just come. */
const HOLD = `() => {
  Object.assign(S, { running: true, gear: '4', gas: 0.9, rpm: 4000, speed: 30, dist: 50 + ((S.dist - 50) % 300) });
  if (!MPR.on || MPR.over) throw new Error('The race has ended.');
  MPR.t0 = S.time - MPR.goT - 5;
  MPN.lastAck = monoNow();
  Object.keys(MP.peers).filter((uid) => uid !== MP.you).forEach((uid, i) =>
    Object.assign(MP.peers[uid], { d: S.dist + 8 - 5 * i, v: 30, e: 1, r: 4000, ts: undefined, prev: undefined, rxT: S.time, rxMono: monoNow() }));
}`;

async function stage(game: Game): Promise<void> {
  const { server } = game;
  const rivals = await inRoom(server, 'ANNA', 'BOBO', 'CEMO');
  const games = [game, ...rivals];
  await game.eval("go('mplobby')");
  await until(server, games, "CLOUD.uid !== ''");
  await game.eval(`MP.join('${await rivals[0].get('MP.code')}', '', '', null, false)`);
  await until(server, games, 'MPL.players.length === 4');
  await rivals[0].eval('mpHostStart()');
  await until(server, games, 'MPR.on && MPR.green', 60, 'if (!S.running) tryStart()');
  await game.eval(`Object.assign(weather, { NIGHT: false, RAINY: false, KAPALI: false });
    void (globalThis.holdScene = ${HOLD})`);
  await game.frames(130, 20, 'holdScene()');
}

export const measure = (): Promise<Figure[]> => measureScene({ name: 'a race of four by day', reach: 2.5, stage });
