import { expect, it, vi } from 'vitest';
import { MPR } from '../../drive/netRace';
import { GHOST } from '../../drive/racers';
import { go } from '../../shell/navigation';
import { inLobby, server } from '../room.fixture';
import { ghostLbRace, mpGhostGo, raceRecord } from './start';

const RUN = { trace: [0, 10, 20, 30, 40], time: 14, car: 'r34', cfg: '', nick: 'Efe', zqr: 600, own: false };

it.each<[string, () => unknown]>([
  ['a run that suits the car', mpGhostGo],
  ['the record', raceRecord],
  ['a run of the board', () => ghostLbRace('efe', 'r34')],
])('races %s over its own distance, though another is chosen while it is fetched', async (_, race) => {
  inLobby();
  go('ghost');
  server.answer = () => ({ ok: 1, ghost: RUN });
  Object.assign(GHOST, { dist: 500, top: {} });
  void race();
  GHOST.dist = 2000;
  await vi.advanceTimersByTimeAsync(0);
  expect([MPR.on, GHOST.data?.nick, MPR.dist, GHOST.dist]).toEqual([true, 'Efe', 500, 500]);
});
