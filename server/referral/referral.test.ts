/*
 * Follows a friend's code from the inviter's info page to the rewards of both sides, through the
 * same requests that a game sends. A code is entered either at registration or by a later request,
 * but pays only once the new player saves a won level. The inviter finds his box in his own next
 * save.
 */
import { expect, test } from 'vitest';
import { testServer } from '../testing/kit';
import type { TestPlayer } from '../testing/players';

const won = { done: { egitim: [0] } };

async function serverWithInviter() {
  const server = await testServer();
  const ada = await server.register({ nick: 'Ada1' });
  return { server, ada, code: String((await ada.get('mp/refinfo')).code) };
}

test('a code counts once, for a new player on a device that has used none', async () => {
  const { server, ada, code } = await serverWithInviter();
  const anchor = 'one-phone';
  // An unknown code does not stop the registration, and leaves Bob free to enter a good one later.
  const [bob, old] = [await server.register({ anchor, ref: 'NOSUCH' }), await server.register()];
  expect(code).toMatch(/^[A-Z0-9]{6}$/);
  expect(await bob.get('mp/refinfo')).toMatchObject({ canEnter: 1, referred: 0 });
  expect((await ada.post('mp/refenter', { code })).error).toBe('self');
  expect((await bob.post('mp/refenter', { code: 'NOSUCH' })).error).toBe('code');
  expect(await bob.post('mp/refenter', { code })).toMatchObject({ ok: 1, inviter: 'Ada1' });
  expect((await bob.post('mp/refenter', { code })).error).toBe('already');
  expect(await bob.get('mp/refinfo')).toMatchObject({ canEnter: 0, referred: 1 });

  // This save ties the second account to the device that Bob's referral has recorded, so its own
  // first code is refused.
  await old.save({}, { anchor });
  expect((await old.post('mp/refenter', { code })).error).toBe('device_used');
  // Eight days exceed the seven for which a player counts as new. The age is checked before the
  // device, so the reason changes to `late`.
  await server.pass(8 * 86_400);
  expect((await old.post('mp/refenter', { code })).error).toBe('late');
});

test('a won level and the milestone pay both, once, and outside the list of credits', async () => {
  const { server, ada, code } = await serverWithInviter();
  const bob = await server.register({ nick: 'Bob1', ref: code });
  // An empty list of won levels pays nothing yet.
  expect((await bob.save({ done: { egitim: [] } })).money).toBe(25_000);
  expect((await bob.save(won, { money: 9999 })).money).toBe(9999);
  expect(await ada.get('mp/refinfo')).toMatchObject({ invited: 1, done: 0 });
  // The welcome comes on top of the money that the save brings: 10,000 and 2000 make 12,000. The
  // next save with the same level adds nothing.
  expect(await bob.save(won, { money: 10_000 })).toMatchObject({ money: 12_000, welcome: 2000, credits: [] });
  expect((await bob.save(won)).money).toBe(12_000);

  const { tiers, done } = await ada.get('mp/refinfo');
  const { money, refEarned, refLog, credits } = await ada.save();
  // The test does not know beforehand which box comes up, so it finds the tier by the amount paid.
  const tier = Object(tiers).find(({ amt }: { amt: number }) => amt === refEarned);
  expect([done, money, credits, refLog]).toEqual([1, 25_000 + tier.amt, [], [{ a: tier.amt, t: tier.k, n: 'Bob1' }]]);
  expect(await ada.save()).not.toHaveProperty('refEarned');
});

test('an inviter gets fifty boxes and no more, also from friends who arrive together', async () => {
  const { server, ada, code } = await serverWithInviter();
  const friends: TestPlayer[] = [];
  while (friends.length < 54) friends.push(await server.register({ ref: code }));
  // All 54 save at once, so the boxes are claimed side by side. Each friend still gets his
  // welcome; only the inviter's boxes stop at 50.
  const answers = await Promise.all(friends.map((friend) => friend.save(won)));
  expect(answers.every(({ welcome }) => welcome === 2000)).toBe(true);
  expect((await ada.save()).refLog).toHaveLength(50);
});
