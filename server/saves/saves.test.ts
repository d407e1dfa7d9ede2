/*
 * Runs whole saves through a test server and reads the outcome from the replies: merging and
 * conflicts, the collecting of credits, the limits on size, revision and rate, and the pay for
 * replays and daily picks. The steps of a test build on each other, since each accepted save
 * raises the revision and leaves coins, claims and a time for the next. Many steps send `money:
 * 0`, so that the balance in the answer is just what that save was paid.
 */
import { expect, test } from 'vitest';
import { spDailyPickFrom } from '../../src/rules/dailyPicks';
import { MONEY_MAX } from '../../src/rules/money';
import { levelReward } from '../../src/rules/rewards';
import { addCredit } from '../coins/credits';
import { inTransaction } from '../frame/work';
import { testServer } from '../testing/kit';

const TODAY = '2027-01-15';
const sid = '0001aaaaaaaaaaaa';

test('a save is merged into the stored one; one that builds on an older revision gets the conflict', async () => {
  const server = await testServer();
  const ada = await server.register();
  expect(await ada.get('load')).toMatchObject({ updated_at: 0, save: null });
  const gar = {
    hatch: { o: { motor: 3, tires: 1 }, b: { hood: { eq: 2, own: [0, 1, 2] }, air: { eq: 1, own: [0, 1] } } },
  };
  const hj = [{ k: 'yakit', a: 3, t: 1 }];
  const first = await ada.save({ cars: { hatch: 1 }, gar, retro: { c: 'x' } }, { rev: undefined, hj });
  expect(first).toMatchObject({ ok: 1, rev: 1, money: 25_000, credits: [], sg: TODAY, retroAck: 'x', spRxV: 5 });
  expect(first).not.toHaveProperty('garEk');

  // Lacks what the first save had: motor 3, hood 2 and the whole of `air`. The answer names only
  // what the merged garage has beyond the one sent, so the equal `tires` stay out of it.
  const poorer = {
    cars: { supra: 1 },
    gar: { hatch: { o: { motor: 1, tires: 1 }, b: { hood: { eq: 0, own: [0, 1] } } } },
  };
  // The first spend has the time and kind of the one already stored, so its amount grows from 3 to
  // 9 instead of making a second entry; the other is appended.
  const grown = [
    { k: 'yakit', a: 9, t: 1 },
    { k: 'arac', a: 500, t: 2 },
  ];
  const second = await ada.save(poorer, { money: 400, sid, hj: grown });
  expect([second.garEk, second.airEk]).toEqual([{ hatch: { o: { motor: 3 }, b: { hood: [2] } } }, ['hatch']]);

  const save = { cars: { hatch: 1, supra: 1 }, _rvk: { r: 2, k: 'c' } };
  const hjs = {
    r: 2,
    l: [
      [1, 9, 'yakit'],
      [2, 500, 'arac'],
    ],
  };
  const conflict = { status: 409, error: 'conflict', rev: 2, money: 400, sid, revSrc: 'save', save, hjs };
  // Revision 1 is behind the stored 2, so nothing of this save is kept: the load that follows
  // still finds 400 coins, not 1.
  expect(await ada.save({}, { rev: 1, money: 1 })).toMatchObject(conflict);
  expect(await ada.get('load')).toMatchObject({ updated_at: 2, money: 400, save, hjs, st: server.clock.now() });
  expect(await ada.get('purchases')).toMatchObject({ status: 200, ok: 1, rev: 2, money: 400, sid });
});

test('credits wait for a save, and of ten saves at once one takes them; a fee waits until it is covered', async () => {
  const server = await testServer();
  const ada = await server.register();
  // The cause is what makes a credit unique: the second `prize` is refused with false, although
  // its amount differs.
  const credit = (cause: string, amount: number) =>
    inTransaction(server.inside, (work) => addCredit(work, { uid: ada.uid, cause, kind: cause, amount }));
  await ada.save({}, { money: 100 });
  expect([await credit('fee', -2500), await credit('prize', 500), await credit('prize', 9)]).toEqual([
    true,
    true,
    false,
  ]);
  expect(await ada.get('purchases')).toMatchObject({ rev: 1, money: 100 });

  // All ten build on revision 1. The first to be accepted makes it 2 and takes the prize, 100 +
  // 500 = 600, and the other nine are then behind. The fee of 2500 exceeds 600, so it stays open
  // and is reported.
  const answers = await Promise.all(Array.from({ length: 10 }, () => ada.save()));
  expect(answers.filter(({ status }) => status !== 409)).toMatchObject([
    { rev: 2, money: 600, credits: [{ k: 'prize', a: 500 }], tahsilHata: 1 },
  ]);
  // 600 + 1900 is exactly the fee of 2500, which is enough to take it and leaves 0.
  await credit('lig', 1900);
  const covered = await ada.save();
  expect([covered.money, covered.credits, covered.tahsilHata]).toEqual([
    0,
    [
      { k: 'lig', a: 1900 },
      { k: 'fee', a: -2500 },
    ],
    undefined,
  ]);
  await credit('gift', 50);
  expect((await ada.save({}, { money: MONEY_MAX - 1 })).money).toBe(MONEY_MAX);
});

test('of any number of open credits a save collects the oldest hundred, and as many fees; the next one takes more', async () => {
  const server = await testServer();
  const ada = await server.register();
  await ada.save({}, { money: 0 });
  // Revision 0 marks a credit as open; the query below finds the uncollected ones by it.
  const more = { uid: ada.uid, kind: 'x', about: null, rev: 0 };
  /** Credits of so many coins each, the newest first. */
  const owe = (coins: number, count = 150) =>
    server.inside.database
      .insertInto('credits')
      .values(
        Array.from({ length: count }, (_, n) => ({
          ...more,
          cause: `${coins}:${n}`,
          amount: coins,
          created: count - n,
        })),
      )
      .execute();
  const collected = async () => {
    const { money, credits, tahsilHata } = await ada.save();
    return [money, Object(credits).length, tahsilHata];
  };
  await owe(10);
  await owe(-4);
  const open = () => server.inside.database.selectFrom('credits').select('created').where('rev', '=', 0).execute();
  // The hundred oldest of each kind: 100 × 10 - 100 × 4 = 600. Those left were created at 101 to
  // 150, and bring 50 × 10 - 50 × 4 = 300 at the next save.
  expect(await collected()).toEqual([600, 200, undefined]);
  expect((await open()).every(({ created }) => created > 100)).toBe(true);
  expect([await collected(), await collected()]).toEqual([
    [900, 100, undefined],
    [900, 0, undefined],
  ]);

  // What is left of the credits covers the fee.
  await owe(-2200, 1);
  // The first save takes a hundred of these, 900 + 900 = 1800, still short of 2200. The next takes
  // the other fifty, 1800 + 450 - 2200 = 50, and so lists 51 credits.
  await owe(9);
  expect([await collected(), await collected()]).toEqual([
    [1800, 100, 1],
    [50, 51, undefined],
  ]);

  // A device that is ahead of a restored backup has had whatever that still owes.
  await owe(7);
  // One revision ahead of the server is read as a restored backup. With no restoring noted, the
  // start of the server is the limit, and these credits were created long before it. The second
  // save shows that they are closed, not merely put off.
  ada.rev++;
  expect([await collected(), await collected()]).toEqual([
    [50, 0, undefined],
    [50, 0, undefined],
  ]);
});

test('a save may be neither too large, sent or merged, nor too far ahead, nor too frequent', async () => {
  const server = await testServer();
  const ada = await server.register();
  // The letter takes two bytes in UTF-8, hence half as many of them; a limit that counted
  // characters would let these through.
  const garageOf = (car: string, bytes: number) => ({ gar: { [car]: 'ş'.repeat(bytes / 2) } });
  expect(await ada.save(garageOf('a', 140_000))).toEqual({ status: 400, error: 'size' });
  expect((await ada.save(garageOf('a', 100_000))).status).toBe(200);
  // Small enough as sent, but the merged garage holds both cars: 100,000 + 35,000 bytes exceed the
  // 131,072 allowed.
  expect(await ada.save(garageOf('b', 35_000))).toEqual({ status: 400, error: 'size' });
  // The stored revision is 1, so this is 1,000,001 ahead, one more than is accepted.
  expect((await ada.save({}, { rev: 1_000_002 })).status).toBe(400);

  const bob = await server.register();
  // However full his garage is.
  for (let saves = 0; saves < 60; saves++) expect((await bob.save(garageOf('a', 120_000))).status).toBe(200);
  // The sixty-first save within the minute. Ada's still passes, because the limit counts for each
  // player apart.
  expect((await bob.save()).status).toBe(429);
  expect((await ada.save()).status).toBe(200);
});

test('three replays a day are paid, each once, and the difference once when an ad has multiplied it', async () => {
  const server = await testServer();
  const ada = await server.register();
  const base = levelReward('sehir', 1) * 0.4;
  const claim = (id: string, more = {}) => ({ id, key: 'sehir', idx: 1, mul: 1, ...more });
  async function paid(...sprClaims: object[]) {
    const { money, spReplay } = await ada.save({ done: { sehir: [0, 1], nowhere: [1] }, sprClaims }, { money: 0 });
    return { money, ...Object(spReplay) };
  }
  // A level not won, a chapter that pays nothing though it stands in `done`, and a key that every
  // object inherits. None leaves a row, so `used` stays 0.
  const unearned = [claim('x', { idx: 2 }), claim('y', { key: 'nowhere' }), claim('z', { key: 'constructor' })];
  expect(await paid(...unearned)).toMatchObject({
    money: 0,
    used: 0,
    replies: [{ base: 0 }, { base: 0 }, { base: 0 }],
  });
  // Claims are settled in turn, so the second finds the row that the first has just written.
  expect(await paid(claim('a'), claim('a'))).toMatchObject({ money: base, used: 1, day: TODAY });
  expect(await paid(claim('a'))).toMatchObject({ money: 0, replies: [{ id: 'a', base, mul: 1 }] });
  // The id alone finds the paid claim, so the changed `idx` does not matter. The ad adds the
  // missing four parts to the one already paid.
  expect(await paid(claim('a', { mul: 5, idx: 0 }))).toMatchObject({ money: 4 * base, replies: [{ base, mul: 5 }] });
  expect(await paid(claim('a', { mul: 5 }))).toMatchObject({ money: 0, replies: [{ mul: 5 }] });
  // 5 parts for `b` and 1 for `c`, whose 99 is no known multiplier, make 6. With `a` that is three
  // for the day, so `d` gets nothing.
  const rest = await paid(claim('b', { mul: 5 }), claim('c', { mul: 99 }), claim('d'));
  expect(rest).toMatchObject({ money: 6 * base, used: 3, replies: [{ mul: 5 }, { mul: 1 }, { id: 'd', base: 0 }] });

  await server.pass(12 * 3600);
  // `c` stays paid on the new day. `d` was refused without a row, so it can be paid now.
  expect(await paid(claim('c'), claim('d'))).toMatchObject({ money: base, used: 1, day: '2027-01-16' });
});

test('three picks a day pay in full, up to their cap, for the days since the last save', async () => {
  const server = await testServer();
  const ada = await server.register();
  const done = { yuz: [95, 96, 97, 98, 99], polis: [0] };
  // The multiplier is sent on purpose: a daily pick is not raised by an ad, and each pays 2500.
  const claims = (day: string) => spDailyPickFrom(ada.uid, day, done).map((pick) => ({ ...pick, mul: 5, dly: 1 }));
  const paid = (sprClaims: object[]) => ada.save({ done, sprClaims }, { money: 0 });
  const picks = claims(TODAY);
  const named = (key: string, idx: number, day = '20270115') => ({
    ...picks[0],
    key,
    idx,
    id: `dly_${day}_${key}_${idx}`,
  });
  // In turn: an index that differs from the id, a level not won, a won one that is no valid pick,
  // the day before yesterday, the day after tomorrow, and a day that does not exist.
  const forged = [
    { ...picks[0], idx: picks[0].idx - 1 },
    named('yuz', 1),
    named('polis', 0),
    named('yuz', 95, '20270113'),
    named('yuz', 95, '20270117'),
    named('yuz', 95, '20270100'),
  ];
  expect((await paid(forged)).money).toBe(0);

  const answer = await paid(picks.slice(0, 2));
  expect(answer).toMatchObject({ money: 5000, spReplay: { used: 0 }, spDaily: { on: 1, day: TODAY } });
  expect(Object(answer.spDaily).ids.sort()).toEqual([picks[0].id, picks[1].id].sort());
  // The third is won just before midnight.
  await server.pass(12 * 3600);
  // The two already paid bring nothing more. The third counts for the day in its id, so the list
  // for the new day is empty.
  expect(await paid(picks)).toMatchObject({ money: 2500, spDaily: { ids: [] } });
  expect((await paid([95, 96, 97, 98, 99].map((idx) => named('yuz', idx)))).money).toBe(0);

  await server.pass(10 * 24 * 3600);
  // The last save was on the 16th and it is now the 26th, so the 15th to the 27th count. The 15th
  // has had its three, which leaves the 16th, 20th, 26th and 27th.
  const away = ['20270114', '20270115', '20270116', '20270120', '20270126', '20270127', '20270128'];
  expect((await paid(away.map((day) => named('yuz', 95, day)))).money).toBe(4 * 2500);
});
