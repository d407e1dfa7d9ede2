import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { ML } from '../../drive/loading';
import { MPL, MPR } from '../../drive/netRace';
import { GHOST, MP } from '../../drive/racers';
import { go } from '../../shell/navigation';
import { shell } from '../../shell/state';
import { myZQR } from '../../vehicle/rating';
import { S } from '../../vehicle/state';
import { mpBotAdd } from '../bots/roster';
import { mpInviteJoin } from '../invitation';
import { setMatches } from '../matches';
import { mpBackToLobby } from '../race/exit';
import { mpRaceStart } from '../race/start';
import { inLobby, inRace, inRoom, line, sockets } from '../room.fixture';
import { MPV } from '../state';
import { mpVoteResolve } from '../votes/limit';

const HOST = { uid: 'ann' };
const said = (type: string) => line().heard.filter(({ t }) => t === type);

beforeEach(() => inRoom('ann', 'me0001', 'bob'));
afterEach(() => {
  setMatches([]);
  vi.useRealTimers();
});

it('only the host chooses the race, and only what there is', () => {
  line().say({ t: 'cfg', uid: 'bob', di: 7, sm: 2 });
  expect([MPL.distIdx, MPL.smode]).toEqual([1, 0]);
  line().say({ t: 'cfg', ...HOST, di: 12, sm: 1, mi: 9, tf: 2, ln: 0, hv: 5 });
  expect(MPL).toMatchObject({ distIdx: 7, smode: 1, bo3: true, trfIdx: 2, laneOn: 1, wxIdx: 0 });
  MPL.distIdx = 1;
});

it.each([
  ['yaris', 0.2, 'Yarış sürerken veya hemen sonrasında oyuncu çıkarılamaz. Kalan sn: 1'],
  ['yaris', 5000, 'Yarış sürerken veya hemen sonrasında oyuncu çıkarılamaz. Kalan sn: 900'],
  ['yok', 0, 'Bu oyuncu artık odada değil.'],
  ['constructor', 0, 'Oyuncuyu yalnız oda sahibi çıkarabilir.'],
])('a kick refused for %s, %d s', (sebep, kalanSn, text) => {
  line().say({ t: 'kickRed', sebep, kalanSn });
  expect(MPL.err).toBe(text);
});

describe('the vote on the limit', () => {
  it('passes with more than half of the players', () => {
    MP.you = 'ann';
    line().say({ t: 'zqrp', ...HOST, v: 100 });
    expect([MPV.on, MPV.prop]).toEqual([true, 300]);
    line().say({ t: 'zqrv', uid: 'bob', ok: 0 });
    expect(said('zqrs')).toEqual([]);
    line().say({ t: 'zqrv', uid: 'me0001', ok: 1 });
    expect(said('zqrs')).toEqual([{ t: 'zqrs', v: 300, ok: 1 }]);
  });

  it('fails when its time is up', () => {
    MP.you = 'ann';
    line().say({ t: 'zqrp', ...HOST, v: 650 }, { t: 'zqrv', uid: 'bob', ok: 0 });
    MPV.t = 0;
    mpVoteResolve();
    expect(said('zqrs')).toEqual([{ t: 'zqrs', v: 650, ok: 0 }]);
  });

  it('takes the readiness from a car that is now over the limit', () => {
    line().say({ t: 'rdy', uid: 'me0001', on: 1 }, { t: 'zqrs', uid: 'bob', v: 300, ok: 1 });
    expect(MPL.maxTier).toBe(9999);
    line().say({ t: 'zqrs', ...HOST, v: 20_000, ok: 1 }, { t: 'zqrs', ...HOST, v: 310, ok: 1 });
    expect([myZQR() > 310, MPL.maxTier, said('rdy')]).toEqual([true, 310, [{ t: 'rdy', on: 0 }]]);
  });
});

it('everybody loads, and the car of each is prepared', () => {
  line().say({ t: 'prep', ...HOST, mode: 'elim', dist: 5000, mp: 0, sd: 1, nt: 0 });
  line().say({ t: 'prepok', uid: 'bob', c: 'golf', k: '0|0|0' });
  expect([ML.on, ML.ok.bob, ML.tasks.map(({ car }) => car), MPL.pendStartBk?.dist]).toEqual([true, 1, ['golf'], 5000]);
  line().say({ t: 'prepx' });
  expect([ML.on, MPL.err]).toEqual([false, 'Rakip bağlanamadı — maç iptal edildi.']);
});

it('a start names its racers; a roster without the player is none', () => {
  line().say({ t: 'start', rid: 'r001', racers: [{ uid: 'ann' }, { uid: 'bob' }] });
  expect([MPL.players.length, MPR.dist]).toEqual([3, 402]);
  line().say({ t: 'start', rid: 'r002', dist: 500, racers: [{ uid: 'bob' }, { uid: 'me0001' }] });
  expect([MPR.racers, S.lane]).toEqual([['bob', 'me0001'], 1]);
});

it('tells the host each time that everybody is ready', () => {
  inRoom('me0001', 'bob');
  const ready = (uid: string, on: 0 | 1) => {
    Object.assign(S, { msg: '' });
    line().say({ t: 'rdy', uid, on });
    return S.msg;
  };
  const news = '✓ HERKES HAZIR';
  expect([ready('bob', 1), ready('bob', 1), ready('bob', 0), ready('bob', 1)]).toEqual([news, '', '', news]);
  inRace();
  mpBackToLobby();
  expect(ready('bob', 1)).toBe(news);
  line().say({ t: 'leave', uid: 'bob' }, { t: 'join', uid: 'ann', name: 'ANN' });
  expect(ready('ann', 1)).toBe(news);
});

it('an opponent who is found during a race against a recorded run ends it', () => {
  inLobby();
  MP.findMatch('p1');
  const queue = line();
  GHOST.on = true;
  mpRaceStart({ dist: 500, mode: 'drag' });
  queue.say({ t: 'match', k: 'p1', code: 'cd34' });
  line().say({ t: 'hello', you: 'me0001', players: [{ uid: 'me0001' }, { uid: 'ann' }] });
  expect([GHOST.on, MPR.on, shell.SCREEN, MPL.players.length]).toEqual([false, false, 'mproom', 2]);
});

it('being sent out ends in the lobby, and nothing leads back', async () => {
  line().say({ t: 'kicked' });
  line().close();
  await vi.advanceTimersByTimeAsync(10_000);
  expect([MPL.err, shell.SCREEN, sockets.length]).toEqual(['Oda sahibi seni odadan çıkardı.', 'mplobby', 1]);
});

it('bots make room for people', () => {
  inRoom('me0001');
  for (let i = 0; i < 5; i++) mpBotAdd();
  expect(MPL.players.map(({ uid }) => uid)).toEqual(['me0001', 'bot1', 'bot2', 'bot3']);
  line().say({ t: 'join', uid: 'bob', name: 'BOB' });
  expect([MPL.players.map(({ uid }) => uid), MPL.err]).toEqual([
    ['me0001', 'bob'],
    'Gerçek oyuncu katıldı — botlar çıkarıldı.',
  ]);
});

it('an invitation that has run out opens nothing', () => {
  inLobby();
  go('menu');
  mpInviteJoin('ab12', '', Date.now() - 1);
  expect([MPL.err, shell.SCREEN, sockets.length]).toEqual([
    'Davet artık geçerli değil — yeni bir davet iste.',
    'mplobby',
    0,
  ]);
  mpInviteJoin('ab12', 'pw', Date.now() + 1000);
  expect([MPL.err, sockets.length, new URL(line().url).searchParams.has('mk')]).toEqual(['Bağlanıyor…', 1, false]);
});

it('a match that the server arranges hears everything first, and decides about its room', () => {
  inLobby();
  const heard: unknown[] = [];
  setMatches([
    {
      queued: ({ t }) => void heard.push(t),
      matched: ({ k }) => k === 'std',
      queueLost: () => void heard.push('lost'),
      hears: ({ t }) => heard.push(t) > 0 && t === 'start',
    },
  ]);
  MP.findMatch('std');
  const { searchParams } = new URL(line().url);
  expect([searchParams.get('lb5'), MP.searching]).toEqual(['1', true]);
  line().say({ t: 'qping' }, { t: 'queued', cls: 'B' }, { t: 'match', k: 'std', code: 'cd34' });
  expect([heard, MP.searching, MP.matched, sockets.length]).toEqual([['qping', 'queued', 'queued'], false, true, 1]);

  MP.findMatch('p1');
  line().say({ t: 'match', k: 'p1', code: 'cd34' });
  expect(new URL(line().url).searchParams.get('code')).toBe('cd34');
  line().say({ t: 'hello', you: 'me0001', players: [] }, { t: 'start', rid: 'r001' });
  expect(MPR.on).toBe(false);
});
