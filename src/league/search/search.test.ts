import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { CLOUD } from '../../account/state';
import { ML } from '../../drive/loading';
import { MP } from '../../drive/racers';
import { asked, inLobby, line, sockets } from '../../multiplayer/room.fixture';
import { shell } from '../../shell/state';
import { myZQR } from '../../vehicle/rating';
import { S } from '../../vehicle/state';
import { LIG_ONAY, LIG3Q, league, MPLB } from '../state';
import { lig3Sinif, rangeText, rowsFrom } from './bands';
import { ligOnayKatil, ligOnayTick } from './confirm';
import { lig3Find, lig3SearchCancel } from './search';

const queues = () => sockets.filter(({ url }) => url.includes('/mp/queue'));
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);

beforeEach(() => {
  inLobby();
  Object.assign(LIG3Q, { on: false, stopping: 0 });
  Object.assign(LIG_ONAY, { on: false, kabulEtti: false });
  ML.lig5 = league.LIG_DAMAGE = null;
  MP.searching = false;
  S.dmg = 0;
});
afterEach(() => vi.useRealTimers());

const found = { t: 'match', k: 'std', lb5: 1, code: 'ab12', players: [{ uid: 'me0001' }, { uid: 'ann', name: 'ANN' }] };

it('an unsent save goes first, and a search cancelled meanwhile never reaches the queue', async () => {
  Object.assign(CLOUD, { dirty: true, kilit: true });
  lig3Find();
  await pass(300);
  lig3SearchCancel();
  lig3Find();
  await pass(5000);
  expect([queues().length, LIG3Q.on]).toEqual([0, false]);
  lig3Find();
  await pass(2400);
  expect(queues().length).toBe(0);
  await pass(200);
  expect(queues().length).toBe(1);
});

it('the range of opponents stays while the queue only gives signs of life', () => {
  const pencere = { fark: 100, alt: 300, ust: 800 };
  lig3Find();
  line().say({ t: 'queued', pd: myZQR(), pencere }, { t: 'qping' });
  expect(LIG3Q).toMatchObject({ confirmed: true, pencere });
});

it('a match that nobody answers is declined after ten seconds', async () => {
  lig3Find();
  line().say({ t: 'queued', pd: myZQR() }, found);
  expect([LIG_ONAY.on, LIG3Q.on, MP.searching]).toEqual([true, false, false]);
  await pass(9900);
  ligOnayTick();
  expect(LIG_ONAY.on).toBe(true);
  await pass(200);
  ligOnayTick();
  expect([LIG_ONAY.on, asked('/mp/ligdecline')]).toEqual([false, [{ code: 'ab12', oto: 1 }]]);
  expect([MPLB.err, shell.SCREEN]).toEqual(['Katılmadın — arama durduruldu.', 'mplb']);
});

it.each([
  ['has not come', { t: 'prepx', lb5: 1 }, 2, 'Rakip katılmadı — arama sürüyor.'],
  ['plays in a room that this game does not know', { t: 'hello', you: 'me0001' }, 1, 'Lig yarışı için oyunu güncelle.'],
])('who has accepted an opponent that %s', async (_, word, searches, text) => {
  lig3Find();
  line().say(found);
  ligOnayKatil();
  line().say(word);
  expect([MPLB.err, ML.lig5, ML.on]).toEqual([text, null, false]);
  await pass(800);
  expect(queues().length).toBe(searches);
});

it('a damaged engine is asked about, once for each damage', () => {
  S.dmg = 0.51;
  lig3Find();
  const asking = league.LIG_DAMAGE;
  expect([asking?.damage, LIG3Q.on]).toEqual([0.51, false]);
  S.dmg = 0.6;
  lig3Find(asking ?? undefined);
  expect([league.LIG_DAMAGE?.damage, LIG3Q.on]).toEqual([0.6, false]);
  lig3Find(league.LIG_DAMAGE ?? undefined);
  expect([league.LIG_DAMAGE, LIG3Q.on]).toEqual([null, true]);
});

it.each([
  [250, '≤ 400'],
  [410, '310 – 510'],
  [900, '700+'],
])('who is rated %i can meet %s', (pd, text) => {
  Object.assign(LIG3Q, { pd, pencere: {} });
  const range = lig3Sinif();
  expect(range && rangeText(range)).toBe(text);
});

it('an answer about the queue counts only if all of it is sound', () => {
  const answers = [[], [{ band: -20, n: 1 }], [{ band: -21, n: 1 }], [{ band: 300, n: 0 }], [7], { band: 300, n: 1 }];
  expect(answers.map((answer) => rowsFrom(answer)?.length)).toEqual([0, 1, undefined, undefined, undefined, undefined]);
});
