/*
 * Plays the daily mission through a test server's routes, in the order a game does: ask for the
 * day, start a run, let the clock move on, send the result, and save to receive the coins. Small
 * helpers build requests that succeed as they stand, so a test names only what it varies. Most
 * steps hang on the server's clock, which the tests push forward themselves to reach midnight or a
 * deadline. Two tests need no server and call the rules for the day's turn and for believed wins
 * directly.
 */
import { expect, test } from 'vitest';
import { fieldsOf, finite } from '../../src/core/json';
import { DAY } from '../frame/clock';
import { testServer } from '../testing/kit';
import { moveToDayOf } from '../testing/missionDay';
import { type Answer, anyId, ask, type TestPlayer } from '../testing/players';
import { isBelievableWin, missionDay } from './terms';

/**
 * The status is read first because a start must name the server's current day and mission. What is
 * in `more` comes last and so replaces the defaults. Without an `istek` of its own, each call
 * counts as a new start.
 */
async function begin(player: TestPlayer, more = {}): Promise<Answer> {
  const { gun, gorev } = await player.get('gorevdurum');
  return player.post('gorevbasla', { istek: anyId(24), gun, gorev, ...more });
}

/**
 * By default a spike win after 20 seconds: more than the 6 that 'polis' demands, and less than the
 * 30 that `win` lets pass. The only phase is also the last one, which decides.
 */
function result(t = 20, method = 'spike', lastPhase = 'win') {
  const ph: [string, number][] = [[lastPhase, t]];
  return { sid: '', ok: 1 as const, t, log: { ph, ev: [] }, res: { method } };
}

/**
 * The run's own sid is spread last and replaces the empty one of `result`.
 */
const finish = (player: TestPlayer, { sid }: Answer, sent: object = result()) =>
  player.post('gorevbitir', { ...sent, sid });

/**
 * The day is one of 'polis', where the difficulty counts and a spike win of 20 seconds is enough.
 * On other days the same result would be too early.
 */
async function setUp(env = {}) {
  const server = await testServer({ env });
  moveToDayOf('polis', server.clock);
  const ada = await server.register();
  await ada.save();
  const wait = (seconds: number) => server.clock.moveTo(server.clock.now() + seconds * 1000);
  async function win(more = {}) {
    const run = await begin(ada, more);
    // A result may not claim more seconds than the run has been open, so this has to cover the 20
    // of `result`.
    wait(30);
    return { run, verdict: await finish(ada, run) };
  }
  // Rewards reach the player with a save, so the difference is all that was earned since the last
  // one.
  async function collect() {
    const before = ada.money;
    await ada.save();
    return ada.money - before;
  }
  return { server, ada, wait, win, collect };
}

test('a day has three full entries, five replays and then runs without a reward, until midnight at UTC+3', async () => {
  const { server, ada, win, collect } = await setUp();
  const paid = [];
  // Three full entries, five replays, and a ninth run that is played for nothing.
  for (const mod of ['kolay', undefined, 'zor', 'kolay', undefined, 'zor', 'zor', 'zor', 'zor']) {
    const { run, verdict } = await win({ mod });
    paid.push([run.seviye, verdict.tip, verdict.odul].join(' '));
  }
  expect(paid).toEqual([
    ...['0 tam 1500', '1 tam 2000', '2 tam 3000', '0 tekrar 600', '1 tekrar 800'],
    ...['2 tekrar 1200', '2 tekrar 1200', '2 tekrar 1200', '2 tekrar 0'],
  ]);
  // 1500 + 2000 + 3000 for the full entries, and 600 + 800 + 3 × 1200 for the replays, which pay
  // 40 percent.
  expect(await collect()).toBe(11_500);

  const today = await ada.get('gorevdurum');
  expect(today).toMatchObject({ on: 1, hak_kalan: 0, tekrar_kalan: 0, reklam_on: 0, reklam_hak: 0 });
  expect(new Date(finite(today.yenilenme)).toISOString()).toBe(`${today.gun}T21:00:00.000Z`);
  // The moment at which a day ends already belongs to the next, so a start that names the old date
  // is refused.
  server.clock.moveTo(finite(today.yenilenme));
  expect(await begin(ada, { gun: today.gun })).toEqual({ status: 409, error: 'gun_degisti' });
  expect(await ada.get('gorevdurum')).toMatchObject({ hak_kalan: 3, tekrar_kalan: 5 });
});

test('the missions take turns by the day', () => {
  const at = (time: string) => missionDay(Date.parse(time), ['polis', 'konteyner', 'kargo']).mission;
  // 20:59 UTC is still 1 January at UTC+3, and 21:00 is the 2nd. These are four days in a row, and
  // with three missions the fourth day repeats the first.
  const days = ['01T20:59', '01T21:00', '02T21:00', '03T21:00'].map((time) => at(`2027-01-${time}Z`));
  expect(new Set(days.slice(0, 3)).size).toBe(3);
  expect(days[3]).toBe(days[0]);
});

test('a start that is repeated takes one entry; another needs the open run abandoned or overdue', async () => {
  const { server, ada, wait } = await setUp();
  const istek = anyId(24);
  // Both carry the same `istek`, so both get the same run, and 2 entries are left instead of 1.
  const [first, twin] = await Promise.all([begin(ada, { istek }), begin(ada, { istek })]);
  expect([twin, first.hak_kalan]).toEqual([first, 2]);

  await server.operate('missions', 'off');
  // A repeated start finds its open run before the switch is read, so closing the missions does
  // not take it away.
  expect(await begin(ada, { istek })).toEqual(first);
  expect(await begin(ada)).toEqual({ status: 503, error: 'kapali' });
  expect((await ada.get('gorevdurum')).on).toBe(0);
  await server.operate('missions', 'on');

  expect(await begin(ada, { terk_sid: anyId(24) })).toEqual({ status: 409, error: 'acik_oturum', sid: first.sid });
  const second = await begin(ada, { terk_sid: first.sid });
  // The abandoned run keeps its entry: two of three are used.
  expect(second.hak_kalan).toBe(1);
  expect(await finish(ada, first)).toEqual({ status: 409, error: 'terk' });

  // One second past the deadline is too late, while a result exactly on it, as for the third run
  // below, still counts.
  wait(24 * 3600 + 1);
  expect(await finish(ada, second)).toEqual({ status: 410, error: 'suresi_doldu' });
  moveToDayOf('polis', server.clock);
  const third = await begin(ada);
  wait(24 * 3600);
  // The run counts for the day it was opened, so the next day's three entries are untouched.
  expect(await finish(ada, third)).toMatchObject({ ok: 1, odul: 2000, hak_kalan: 3 });
});

test('whoever starts more runs in a day than anybody can play has to wait, and keeps the one that is open', async () => {
  const { server, ada, wait } = await setUp();
  const first = await begin(ada);
  // With the first start this makes 500 on the counter that starts use, the most for one day.
  await server.inside.live.count(`missions:${ada.uid}`, DAY, 499);
  expect(await begin(ada, { terk_sid: first.sid })).toMatchObject({ status: 429, error: 'rate' });
  wait(30);
  // The limit refused the new start before the old run was given up, so that one can still be won.
  expect((await finish(ada, first)).ok).toBe(1);
});

test('a run is judged once and paid once, and only for its own player', async () => {
  const { server, ada, wait, collect } = await setUp({ STAND_INS: '1' });
  const run = await begin(ada);
  wait(100);
  const unknown = { status: 404, error: 'sid' };
  // A stranger's run and a malformed result get the same answer as an unknown sid, and neither
  // closes the run.
  expect(await finish(await server.register(), run)).toEqual(unknown);
  expect(await finish(ada, run, { ok: 1 })).toEqual(unknown);
  const verdicts = await Promise.all(Array.from({ length: 10 }, () => finish(ada, run)));
  expect(verdicts[0]).toMatchObject({ ok: 1, odul: 2000, teklif: { nonce: expect.stringMatching(/^\w{16}$/) } });
  // The nonce is the same in all ten, so only one offer was made.
  expect(verdicts).toEqual(verdicts.map(() => verdicts[0]));

  const doubted = await begin(ada);
  wait(100);
  // It claims 200 seconds in a run open for 100, which closes it as lost. The sound result that
  // follows changes nothing.
  expect(await finish(ada, doubted, result(200))).toMatchObject({ status: 200, ok: 0, odul: 0 });
  expect(await finish(ada, doubted)).toMatchObject({ status: 200, ok: 0, odul: 0 });
  expect(await collect()).toBe(2000);
});

test.each([
  ['polis', 1, result(6), false],
  ['polis', 1, result(6.1), true],
  ['polis', 1, result(20, 'spike', 'fail'), false],
  ['polis', 1, { ...result(), ok: 0 as const }, false],
  ['polis', 2, result(130, 'pit'), false],
  ['polis', 2, result(131, 'sq'), true],
  ['polis', 0, result(126, 'pit'), true],
  ['konteyner', 1, result(60), false],
  ['kargo', 0, result(61, ''), true],
] as const)('%s at level %i: %j is believed: %s', (mission, level, sent, believed) => {
  // The 500 seconds exceed every time in the table, so only the lower bounds, the last phase and
  // `ok` decide. The bounds are exclusive: 6 fails and 6.1 passes.
  expect(isBelievableWin({ mission, level }, sent, 500)).toBe(believed);
});

test("the network's confirmation doubles a reward once, twice a day, also when nobody asks", async () => {
  const { server, ada, wait, win, collect } = await setUp({ STAND_INS: '1' });
  const wins = [await win(), await win(), await win()];
  // Takes the three rewards out of the way, so that the sum below holds only what comes later.
  await collect();
  const confirm = async ({ run, verdict }: (typeof wins)[0], nonce = fieldsOf(verdict.teklif).nonce) =>
    (await ask(server.direct, 'POST', 'gorevssv', { uid: ada.uid, custom: `g2x|${run.sid}|${nonce}` })).status;
  const poll = () => ada.post('gorevreklam', { sid: wins[0].run.sid, e: 1 });

  expect(await confirm(wins[0], anyId(16))).toBe(404);
  expect(await poll()).toMatchObject({ durum: 'bekliyor', odul2x: 0, reklam_hak: 2 });
  // A confirmation sent twice is accepted twice but uses up one doubling, as the next poll shows.
  expect(await Promise.all([confirm(wins[0]), confirm(wins[0])])).toEqual([200, 200]);
  expect(await poll()).toMatchObject({ durum: 'onaylandi', odul: 2000, odul2x: 2000, reklam_hak: 1 });
  expect([await confirm(wins[1]), await confirm(wins[2])]).toEqual([200, 409]);
  expect((await win()).verdict.teklif).toBeUndefined();
  // Two doublings of 2000, and 800 for the fourth win, which was a replay.
  expect(await collect()).toBe(4000 + 800);
  wait(24 * 3600);
  expect(await confirm(wins[2])).toBe(410);
});

test('without an ad network nothing is offered, and nobody can confirm', async () => {
  const { server, ada, win } = await setUp();
  const { run, verdict } = await win();
  expect(verdict.teklif).toBeUndefined();
  const confirmation = { uid: ada.uid, custom: `g2x|${run.sid}|null` };
  expect(await ask(server.direct, 'POST', 'gorevssv', confirmation)).toEqual({ status: 503, error: 'disabled' });
});
