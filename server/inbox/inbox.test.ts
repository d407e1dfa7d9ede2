/*
 * Drives the inbox from both ends on a test server: the operator's commands put notices and gifts
 * in, and players read them in the answer to their presence heartbeat, then acknowledge or claim
 * them by id. The clock is moved by hand with server.pass, so a week or a midnight is reached
 * exactly. Claims are sent several at once to show that one alone pays. Coins are then checked in
 * a save, as that is where claimed ones arrive.
 */
import { expect, test } from 'vitest';
import type { Notice } from '../../src/rules/wire/inbox';
import { gemBalance } from '../coins/gems';
import { allRecords, idIn, testServer } from '../testing/kit';

const DAY = 86_400;

test('notices come twenty at a time, until they are acknowledged or a week old', async () => {
  const server = await testServer();
  const [ada, bob] = [await server.register({ nick: 'Ada1' }), await server.register({ nick: 'Bob1' })];
  const ids: number[] = [];
  // Odd n goes to all and even n to Ada, so she has 22 waiting, two more than one heartbeat
  // brings, and Bob has 11.
  for (let n = 0; n < 22; n++) ids.push(idIn(await server.operate('notice', n % 2 ? 'all' : 'ada1', `tr ${n}`, 'en')));
  const inbox = async (player = ada, nick = 'Ada1') =>
    Object((await player.post('presence', { nick })).msg).map(({ id }: { id: number }) => id);
  expect(await inbox()).toEqual(ids.slice(0, 20));
  // The newer one is acknowledged first. If the later post moved the mark back to ids[3],
  // everything from ids[4] on would come again.
  for (const id of [ids[19], ids[3]]) await ada.post('noticeack', { id });
  expect(await inbox()).toEqual(ids.slice(20));
  expect(await inbox(bob, 'Bob1')).toEqual(ids.filter((_, n) => n % 2));
  await server.pass(7 * DAY);
  // A notice must end after the present moment to be shown, so at exactly seven days it is gone.
  // The records are searched as well, since the rows must be deleted and not just hidden.
  expect(await inbox()).toEqual([]);
  expect(await allRecords(server)).not.toContain('notices {');
});

test('a gift is claimed once by each whom it is for, and its coins come with the next save', async () => {
  const server = await testServer();
  const [ada, bob] = [await server.register({ nick: 'Ada1' }), await server.register({ nick: 'Bob1' })];
  const send = async (...args: string[]) => idIn(await server.operate(...args, 'Selam'));
  const [hers, id, words] = [
    await send('gift', 'Ada1', '70'),
    await send('gift', 'all', '500'),
    await send('notice', 'all'),
  ];
  // Ada's own gift, a notice without coins and an id that no notice has are all answered alike.
  for (const other of [hers, words, 1]) expect((await bob.post('giftclaim', { id: other })).status).toBe(404);

  const answers = await Promise.all(Array.from({ length: 5 }, () => ada.post('giftclaim', { id })));
  expect(answers.filter(({ error }) => error !== 'taken')).toEqual([{ status: 200, ok: 1, id }]);
  expect(answers).toContainEqual({ status: 409, error: 'taken', id });
  const heartbeat = await ada.post('presence', { nick: 'Ada1' });
  expect(heartbeat).not.toHaveProperty('gift');
  const marks = Object(heartbeat.msg).map(({ gift_id, gift_taken }: Notice) => [gift_id, gift_taken]);
  // A gift still to be claimed carries its id alone, a claimed one also the mark, and a plain
  // notice neither.
  expect(marks).toEqual([
    [hers, undefined],
    [id, 1],
    [undefined, undefined],
  ]);
  // 25,000 and the 500 of the gift. The 70 are not among them, as Ada has not claimed that gift.
  expect(await ada.save()).toMatchObject({ money: 25_500, credits: [{ k: 'gift', a: 500 }] });
  expect((await bob.post('giftclaim', { id })).ok).toBe(1);

  await server.pass(7 * DAY);
  // The unclaimed gift has run out. The claimed one still answers 409, because its credit outlives
  // the notice.
  expect([(await ada.post('giftclaim', { id: hers })).status, (await ada.post('giftclaim', { id })).status]).toEqual([
    404, 409,
  ]);
});

test('the login reward is a gift, once in a day of UTC, rising for seven days unless one is missed', async () => {
  const server = await testServer();
  const ada = await server.register();
  async function claim() {
    const answers = await Promise.all(Array.from({ length: 10 }, () => ada.post('dailyclaim', { vc: 547 })));
    const paid = answers.filter(({ error }) => error !== 'done');
    expect(paid).toHaveLength(1);
    const { id } = Object(paid[0].gift);
    expect(await ada.gifts('Ada1')).toContain(id);
    await ada.post('giftclaim', { id });
    return paid[0];
  }
  // The clock starts at nine in the morning UTC, so the 15 hours passed below end exactly at this
  // midnight.
  const next = Date.UTC(2027, 0, 16);
  expect(await ada.get('daily')).toEqual({ status: 200, idx: 0, can: true, cycles: 0, next });
  expect(await claim()).toMatchObject({ idx: 1, coin: 2000, gem: 0, next, gift: { claim: 1 } });
  await server.pass(15 * 3600 - 1);
  expect(await ada.get('daily')).toMatchObject({ idx: 1, can: false });
  await server.pass(1);
  for (let day = 2; day <= 6; day++) await claim().then(() => server.pass(DAY));
  expect(await claim()).toMatchObject({ idx: 7, cycles: 1, coin: 7000, gem: 5 });
  // Seven days bring 30,000 coins on top of 25,000, and the gems of the seventh day.
  expect([(await ada.save()).money, await gemBalance(server.inside.database, ada.uid)]).toEqual([55_000, 5]);

  await server.pass(DAY);
  expect(await claim()).toMatchObject({ idx: 1, cycles: 1 });
  // Two days leave one without a claim, so the count falls back to 0.
  await server.pass(2 * DAY);
  expect(await ada.get('daily')).toMatchObject({ idx: 0, can: true });
});
