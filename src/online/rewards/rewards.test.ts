/*
 * Plays the daily reward and the invitation of friends on simulated devices against a real test
 * server, and checks balances, messages and the requests sent. A test builds its own world, lets a
 * device act, and moves time on with `world.pass` so that answers and timers can run. Failures are
 * made by losing requests or answers on the network, or by preparing a server answer.
 */
import { describe, expect, test } from 'vitest';
import { dayAt } from '../../rules/day';
import { servicesWorld } from '../services.fixture';

describe('the daily reward', () => {
  test('is paid with the next save, never shows in the inbox, and then tells the time to the next', async () => {
    const { world, player, heartbeat } = await servicesWorld();
    const device = await player();
    const { game } = device;
    // Two claims at once must pay once: 10,000 + 2,000 = 12,000.
    await Promise.all([game.dailyClaim(), game.dailyClaim()]);
    await world.pass(0);
    await heartbeat(device);
    expect([device.money, game.NOTE.list, game.DAILY]).toMatchObject([12_000, [], { idx: 1, msg: '+🪙2.000' }]);
    const left = (seconds: number) => {
      game.DAILY.next = world.now + seconds * 1000;
      return game.dailyKalan();
    };
    // 7530 s are 2 h 5 min 30 s; the odd seconds are dropped, so 59 s read as 0 minutes.
    expect([7530, 59, -1].map(left)).toEqual(['2 sa 5 dk', '0 dk', '']);
  });

  test('whose answer is lost counts as claimed, waits in the inbox, and is paid once', async () => {
    const { world, network, player, heartbeat } = await servicesWorld();
    const device = await player();
    const { game } = device;
    // The server has booked the claim, but the device sees a failure and still offers the reward.
    // The later heartbeat corrects that, with the money still at 10,000 until the gift is taken
    // from the inbox.
    network.next('dailyclaim', 'lose answer');
    await game.dailyClaim();
    expect(game.DAILY).toMatchObject({ can: true, err: 'Ödül alınamadı — internet?' });
    await world.pass(6);
    await heartbeat(device);
    expect([game.DAILY.can, game.DAILY.idx, device.money]).toEqual([false, 1, 10_000]);
    expect(game.DAILY.err).toBe('Ödülün gelen kutunda — oradan alabilirsin.');
    await game.noteGiftClaim(game.NOTE.list[0]);
    // Leaves time for further saves, which must not pay the gift a second time.
    await world.pass(100);
    expect([device.money, game.NOTE.list]).toEqual([12_000, []]);
  });

  test('is there after a night in which the device slept, without a touch, and the clock is right again', async () => {
    const { world, network, player } = await servicesWorld();
    const device = await player();
    const { game } = device;
    await game.dailyClaim();
    await world.pass(60);
    // Counted after a minute, when the claim's own save is through, so that any save caused by the
    // sleep would show.
    const saves = network.to('save').length;
    await device.sleep(16 * 3600);
    await world.pass(90);
    expect(network.to('save')).toHaveLength(saves);
    expect(game.DAILY).toMatchObject({ can: true, idx: 1 });
    expect(Math.abs(game.oyunSimdi() - world.now)).toBeLessThan(1000);
    expect(game.gunSunucu()).toBe(dayAt(world.now));

    // A state that is already of the past must not be asked for in every frame.
    const asked = network.to('daily').length;
    game.DAILY.next = 1;
    // The prepared answer lies in the past as well, so the state is still overdue after it has
    // come. Even so, one request in 61 s is all that may go out.
    world.answer('daily', 200, { idx: 1, can: false, cycles: 0, next: 1 });
    await world.pass(61);
    expect(network.to('daily').length - asked).toBe(1);
  });

  test('is asked for ever more rarely while the server fails', async () => {
    const { network, world, player } = await servicesWorld();
    // Set before the player launches, so that the very first request fails too.
    network.fate = ({ path }) => (path === 'daily' ? 'lose answer' : 'pass');
    await player();
    await world.pass(180);
    const times = network.to('daily').map(({ at }) => at / 1000);
    // The wait doubles from 5 s and stops growing at 60. After `slice(1)`, `times[i]` is the
    // request before `time`.
    expect(times.slice(1).map((time, i) => time - times[i])).toEqual([5, 10, 20, 40, 60, 60]);
  });
});

test('who joins with the code of somebody with many friends reads that he has asked him', async () => {
  const { server, world, player } = await servicesWorld();
  const [inviter, friend] = [await player('Ada1'), await player('Bora')];
  inviter.game.refOpen();
  await world.pass(0);
  const { code: ref } = inviter.game.REFI;
  // Fills the inviter's list of friends, so that the next to join gets a pending request instead
  // of a friendship at once.
  for (let n = 0; n < 100; n++) await server.register({ ref });
  await friend.game.refEnter(ref);
  expect(friend.game.REFI.msg).toBe('⌛ Ada1 — istek gönderildi, onaylayınca eklenir');
});

test('a typed code is cleaned and checked; once the friend has come far enough, the inviter has a box', async () => {
  const { world, network, player } = await servicesWorld();
  const [inviter, friend] = [await player('Ada1'), await player('Bora')];
  for (const { game } of [inviter, friend]) game.refOpen();
  await world.pass(0);
  const { code } = inviter.game.REFI;
  const { REFI, refEnter } = friend.game;
  const errors = [];
  // The first two stop on the device: null leaves no code, and 'abc-12' has five characters
  // without its hyphen. The other three reach the server, hence the count of 3 below. The last is
  // the right code in lower case, with a hyphen and a space inside.
  for (const typed of [null, 'abc-12', REFI.code, '000000', `${code.slice(0, 3)}- ${code.slice(3)}`.toLowerCase()]) {
    await refEnter(typed);
    errors.push(REFI.err);
  }
  expect(errors).toEqual(['', 'Kod 6 karakter olmalı.', 'Kendi kodunu giremezsin.', 'Böyle bir kod yok.', '']);
  expect([REFI.canEnter, REFI.msg, network.to('mp/refenter').length]).toEqual([
    false,
    expect.stringContaining('Ada1'),
    3,
  ]);

  friend.game.markDone('sehir', 0);
  await friend.push();
  // The order matters: the friend's save must tell the server of his progress before the inviter's
  // can bring the box. Its amount is drawn by the server, so the test reads it from the box.
  await inviter.push();
  const [box] = inviter.game.GIFTQ.list;
  expect([friend.money, inviter.money, box.n]).toEqual([12_000, 10_000 + box.a, 'Bora']);

  // Both the invitation request and the fallback through the list of friends now fail. The code
  // loaded earlier must survive that, and `busy` must not stay set.
  network.fate = () => 'lose request';
  inviter.game.refOpen();
  await world.pass(0);
  expect(inviter.game.REFI).toMatchObject({ code, busy: false, err: 'Kod alınamadı — internet?' });
});
