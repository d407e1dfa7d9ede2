import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { CLOUD } from '../../account/state';
import { LNS } from '../../drive/lanes';
import { MPL, MPR } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { mpPrepStart } from '../../loading/handshake';
import { go } from '../../shell/navigation';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { inLobby, inRace, inRoom, line, type ScriptedSocket, sockets } from '../room.fixture';
import { MPN } from '../state';

const enter = () => MP.join('ab12', 'pw&1', '', null, false);
const settle = () => vi.advanceTimersByTimeAsync(0);

beforeEach(inLobby);
afterEach(() => vi.useRealTimers());

it('an entry names the account, and the greeting opens the room', () => {
  enter();
  const { pathname, searchParams } = new URL(line().url);
  expect([pathname, searchParams.get('code'), searchParams.get('uid'), searchParams.get('pw')]).toEqual([
    '/torvessa/api/mp/ws',
    'ab12',
    'me0001',
    'pw&1',
  ]);
  expect(MP.active).toBe(false);
  line().say({ t: 'hello', you: 'me0001', netv: 1, players: [{ uid: 'me0001', name: 'ME' }], host: 'me0001' });
  expect([MP.active, MPN.server, shell.SCREEN, line().words]).toEqual([true, true, 'mproom', ['cfg']]);
});

it.each<[string, object, string]>([
  ['a full room', { t: 'full' }, 'Oda dolu — en fazla 4 oyuncu katılabilir.'],
  ['a car over the limit', { t: 'badtier', you: 900, mt: 650 }, 'Araç değiştir: ZQR 900, oda sınırından (650) yüksek.'],
  ['a player who was sent out', { t: 'kicked' }, 'Oda sahibi seni odadan çıkardı.'],
])('%s refuses, and nothing that follows counts', async (_, refusal, text) => {
  enter();
  const refused = line();
  refused.say(refusal, { t: 'hello', you: 'me0001', players: [] });
  refused.close();
  await vi.advanceTimersByTimeAsync(20_000);
  expect([MPL.err, MP.active, MP.code, shell.SCREEN, sockets.length]).toEqual([text, false, '', 'mplobby', 1]);
});

it('a line that is lost in mid-race ends in the lobby, outside any room', async () => {
  inRoom('me0001', 'ann');
  inRace();
  await drop(line());
  expect([MPL.err, MPR.on, MP.code, shell.SCREEN]).toEqual(['Bağlantı kesildi', false, '', 'mplobby']);
});

it('a socket that hangs is replaced once, and given up after ten seconds', async () => {
  enter();
  await vi.advanceTimersByTimeAsync(3600);
  expect([sockets.length, sockets[0].readyState]).toEqual([2, 3]);
  await vi.advanceTimersByTimeAsync(6000);
  expect(MPL.err).toBe('');
  await vi.advanceTimersByTimeAsync(500);
  expect([sockets.length, MPL.err]).toEqual([2, 'Sunucuya bağlanılamadı — interneti kontrol et.']);
});

it('a change of car enters again without a farewell; leaving says one', () => {
  inRoom('me0001', 'ann');
  const first = line();
  enter();
  expect([first.words.includes('cik'), first.readyState, sockets.length]).toEqual([false, 3, 2]);
  line().say({ t: 'hello', you: 'me0001', players: [] });
  MP.leave();
  expect(line().words).toContain('cik');
});

it('an unsaved car waits outside', async () => {
  CLOUD.dirty = true;
  enter();
  await settle();
  expect([sockets.length, MPL.err]).toEqual([0, 'Bağlanıyor…']);
});

const drop = async (socket: ScriptedSocket) => {
  socket.close();
  await settle();
};

it('a break leads back into the room, or after three tries to the lobby and no further', async () => {
  inRoom('me0001', 'ann');
  go('market');
  await drop(line());
  await vi.advanceTimersByTimeAsync(700);
  line().say({ t: 'hello', you: 'me0001', players: [] });
  expect([MP.active, shell.SCREEN]).toEqual([true, 'market']);

  go('mproom');
  await vi.advanceTimersByTimeAsync(5000);
  const before = sockets.length;
  await drop(line());
  for (let refusals = 0; refusals < 6; refusals++) {
    await vi.advanceTimersByTimeAsync(2000);
    if (line().readyState !== 3) await drop(line());
  }
  await vi.advanceTimersByTimeAsync(20_000);
  expect([sockets.length - before, MPL.err, shell.SCREEN]).toEqual([
    3,
    'Bağlantı koptu — odaya yeniden gir.',
    'mplobby',
  ]);
});

it("a host's start outlives a break of the line, but not the room", async () => {
  inRoom('me0001');
  mpPrepStart({ t: 'start', mode: 'drag', dist: 400 });
  await drop(line());
  await vi.advanceTimersByTimeAsync(700);
  line().say({ t: 'hello', you: 'me0001', players: [], host: 'me0001' });
  expect(line().words).toContain('prep');

  await drop(line());
  go('mplobby');
  MP.join('cd34', '', '', null, true);
  line().say({ t: 'hello', you: 'me0001', players: [], host: 'me0001' });
  expect([line().words.includes('prep'), MPL.pendStart]).toEqual([false, null]);
});

it('whose seat has gone to his other device does not take it back', async () => {
  inRoom('me0001', 'ann');
  line().say({ t: 'noroom' });
  await drop(line());
  await vi.advanceTimersByTimeAsync(20_000);
  expect([sockets.length, MP.active, shell.SCREEN]).toEqual([1, false, 'mplobby']);
});

it('a racer believes no packet that no car can have sent', () => {
  inRoom('me0001', 'ann');
  inRace({ mode: 'elim', dist: 5000 });
  const ann = { uid: 'ann', rid: 'race1' };
  S.speed = 30;
  line().say(
    { t: 'state', ...ann, d: 10, v: 500, ts: 1 },
    { t: 'state', ...ann, d: 'far', v: 5, ts: 1 },
    { t: 'state', ...ann, rid: 'other', d: 10, v: 5, ts: 1 },
    { t: 'state', ...ann, uid: 'stranger', d: 10, v: 5, ts: 1 },
    { t: 'finish', ...ann, time: 'soon' },
    { t: 'gate', ...ann, rid: 'other', i: 3 },
    { t: 'elim', ...ann, rid: 'other', gi: 0 },
    { t: 'bump', uid: 'ann', to: 'me0001', v: 500 },
    { t: 'cfg', uid: 'me0001', di: 7 },
  );
  expect([MP.peers, MPR.fins, MPR.gates[3].openT, MPR.elims, S.speed]).toEqual([{}, {}, 0, {}, 30]);
  line().say({ t: 'state', ...ann, d: 10, v: 30, ts: 1, c: 'constructor', nz: 1, ne: '00e0ff' });
  line().say({ t: 'state', ...ann, d: 12, v: 30, ts: 1.1, u: 1 });
  expect(MP.peers.ann).toMatchObject({ d: 12, n: 0, ne: '00e0ff', prev: { d: 10 } });
  expect([MPR.oppFoul, LNS.on]).toEqual([true, true]);
});
