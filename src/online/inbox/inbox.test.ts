/*
 * Checks the inbox from the arrival of notices to their deletion, along with gifts paid directly,
 * and the split of a message into title and body. Most tests build a world with a server, a
 * network and a player's device, bring notices in by a heartbeat or straight through noteAl, move
 * the time on, and compare the list, the balance or the requests sent. The text tests need no
 * world and only set the language.
 */
import { describe, expect, test, vi } from 'vitest';
import { dailyLetter, prizeLetter } from '../../../server/inbox/letters';
import { idIn } from '../../../server/testing/kit';
import { I18N_LANGS, i18n } from '../../i18n/state';
import { type Player, servicesWorld } from '../services.fixture';
import { noticeFrom } from './store';
import { noteParts } from './texts';

const DAY_SECONDS = 86_400;

const ids = ({ game }: Player) => game.NOTE.list.map(({ id }) => id);
/**
 * The fields left out are filled in by noticeFrom, so these notices have no time, gift or room
 * unless given one.
 */
const numbered = (from: number, count: number, fields = {}) =>
  Array.from({ length: count }, (_, i) => ({ id: from + i, tr: 'x', ...fields }));

describe('a direct gift', () => {
  test('is paid once and acknowledged each time, also in a mission, but neither while the balance cannot be stored', async () => {
    const { world, network, player, heartbeat } = await servicesWorld();
    const device = await player();
    device.game.lendCar('devriye');
    const give = async (gift: object) => {
      world.answer('presence', 200, { ok: 1, gift });
      await heartbeat(device);
      return [device.game.getS('zq_money'), network.to('giftack').length];
    };
    const gift = { id: 5, amount: 700 };
    device.game.shell.SAVE_KILIT = 1;
    // giftApply returns before both payment and acknowledgement, so the gift is not lost: the
    // server still has it to send.
    expect(await give(gift)).toEqual([10_000, 0]);
    device.game.shell.SAVE_KILIT = 0;
    // The three calls run in order. The first pays 700; the second finds id 5 in the stored list,
    // so it only acknowledges; the third has no amount and does neither.
    expect([await give(gift), await give(gift), await give({ id: 6, amount: 0 })]).toEqual([
      [10_700, 1],
      [10_700, 2],
      [10_700, 2],
    ]);
  });
});

test('a gift in the inbox cannot be deleted, and pays once although the first answer is lost', async () => {
  const { server, world, network, player, heartbeat } = await servicesWorld();
  const device = await player();
  const { game } = device;
  await server.operate('gift', 'Ada1', '500', 'Selam');
  await heartbeat(device);
  const [gift] = game.NOTE.list;
  game.noteSil(gift);
  expect([game.NOTE.giftError, game.noteOkunmamis()]).toEqual(['Önce ödülünü al.', 1]);

  // The request arrives and only its answer is lost, so the device must offer the gift again
  // without knowing that it is claimed.
  network.next('giftclaim', 'lose answer');
  await game.noteGiftClaim(gift);
  expect([game.NOTE.giftError, game.noteGiftState(gift).text]).toEqual(['Ödül alınamadı — tekrar dene.', 'AL']);
  // The first call marks the claim as busy before it waits, so the second returns at once. With
  // the lost one that makes two requests, and the balance grows by 500 once.
  await Promise.all([game.noteGiftClaim(gift), game.noteGiftClaim(gift)]);
  await world.pass(1);
  await heartbeat(device);
  expect([device.money, ids(device), network.to('giftclaim').length]).toEqual([10_500, [], 2]);
});

test('what is read is acknowledged with growing waits; what is deleted stays away after a restart', async () => {
  const { server, world, network, player, heartbeat } = await servicesWorld();
  const device = await player();
  const first = idIn(await server.operate('notice', 'Ada1', 'Bir'));
  const second = idIn(await server.operate('notice', 'Ada1', 'İki'));
  await heartbeat(device);
  expect(ids(device)).toEqual([second, first]);

  network.fate = ({ path }) => (path === 'noticeack' ? 'lose request' : 'pass');
  device.game.noteOku();
  // The waits add up to 4 + 8 + 16 + 32 + 60 = 120 seconds, so 125 steps are enough to see all six
  // requests.
  for (let second = 0; second < 125; second++) {
    await world.pass(1);
    device.game.noteAckGonder();
  }
  const times = network.to('noticeack').map(({ at }) => at / 1000);
  // After the first failure the wait is 2000 * 2 = 4000 ms, and it doubles each time; the fifth
  // would be 64 seconds but is capped at 60.
  expect(times.slice(1).map((time, i) => time - times[i])).toEqual([4, 8, 16, 32, 60]);

  device.game.noteSil(device.game.NOTE.list[0]);
  network.fate = () => 'pass';
  device.launch();
  await world.pass(100);
  // The deleted id is kept in the stored list of deletions, and the read mark is stored too, so
  // nothing returns as unread.
  expect([ids(device), device.game.noteOkunmamis()]).toEqual([[first], 0]);
  expect(network.to('presence').at(-1)?.answer).toMatchObject({ msg: [] });
});

test('it keeps 30 notices and the gifts beyond; seen ones for three days, others for seven; idle, it stores nothing', async () => {
  const { server, world, player } = await servicesWorld();
  const device = await player();
  const { game } = device;
  game.noteAl([{ id: 1, gift_id: 1 }, ...numbered(2, 35), { id: 207 }, { id: 1.5 }, null]);
  // The cap leaves 207, 36 down to 8, and the gift with id 1, which is beyond the cap but
  // unclaimed. Saving then drops the withdrawn 207, which leaves 30. The ids 1.5 and null become 0
  // and are never taken in.
  expect([ids(device).length, ids(device).at(-1), ids(device).includes(207)]).toEqual([30, 1, false]);
  game.noteOku();
  await world.pass(1);
  game.noteAl(numbered(300, 1));

  const write = vi.spyOn(device.storage, 'setItem');
  await world.pass(10);
  expect(write.mock.calls.filter(([key]) => key.startsWith('zq_notice'))).toEqual([]);
  const after = (days: number) => {
    server.clock.moveTo(world.now + days * DAY_SECONDS * 1000);
    game.noteTick();
    return ids(device).length;
  };
  // The steps add up to 2.9, 3.1, 6.9 and 7.1 days. The 30 seen notices, the gift among them, go
  // after three days; the unread 300 stays until seven.
  expect([after(2.9), after(0.2), after(3.8), after(0.2)]).toEqual([31, 1, 1, 0]);
});

test.each([
  [[], 29],
  [[{ id: 15, gift_id: 9 }], 14],
])('a full batch of claimed gifts is acknowledged unread, but not beyond an open one', async (open, acknowledged) => {
  const { game } = await (await servicesWorld()).player();
  // With or without the open gift the batch holds 20 notices, just enough to count as full. The
  // open gift 15 holds the acknowledgement at 14, though the hidden ones reach 29.
  const claimed = numbered(10, 20, { gift_id: 3, gift_taken: 1 }).filter(({ id }) => id !== open[0]?.id);
  game.noteAl([...open, ...claimed]);
  expect([game.NOTE.ackWant, game.NOTE.list.length]).toEqual([acknowledged, open.length]);
});

test('clearing takes two taps, and spares gifts, invitations and what is unread; another account finds nothing', async () => {
  const { world, player } = await servicesWorld();
  const device = await player();
  const { game } = device;
  game.noteAl([{ id: 1 }, { id: 2, gift_id: 2 }, { id: 3, room: 'R', until: world.now + 60_000 }]);
  game.noteOku();
  game.noteAl([{ id: 4 }]);
  game.noteTemizleHepsi();
  await world.pass(3);
  // Exactly three seconds later the first tap no longer counts, so this one only arms again. The
  // next tap confirms, and deletes just notice 1.
  game.noteTemizleHepsi();
  expect(ids(device)).toEqual([4, 3, 2, 1]);
  game.noteTemizleHepsi();
  expect(ids(device)).toEqual([4, 3, 2]);
  game.noteUid('another1');
  expect(game.getS('zq_notice')).toMatchObject({ uid: 'another1', list: [], seen: 0, ackWant: 0 });
});

const LONG = `${'a'.repeat(70)} ${'b'.repeat(70)}`;

test.each([
  ['tr', { tr: 'Başlık\r\n\r\nGövde. Devam' }, 'Başlık', 'Gövde. Devam'],
  ['tr', { tr: 'Sürüm 3. 5 geldi! Hemen dene.' }, 'Sürüm 3. 5 geldi!', 'Hemen dene.'],
  ['tr', { tr: '新しい車です。どうぞ' }, '新しい車です。', 'どうぞ'],
  ['tr', { tr: LONG }, `${'a'.repeat(70)}…`, LONG],
  ['tr', { tr: 'Selam {NICK}', en: 'Hi' }, 'Selam OYUNCU', ''],
  ['de', { tr: 'Selam', en: 'Hi' }, 'Hi', ''],
  ['de', { tr: '{"de":"Hallo","en":"Hi"}' }, 'Hallo', ''],
  ['de', { tr: '{"de":"","en":"Hi"}', en: 'No' }, 'Hi', ''],
  ['de', { tr: '{"en":""}', en: 'No' }, '', ''],
  ['tr', { tr: '@L:TAMAM', en: 'No' }, 'TAMAM', ''],
] as const)('in %s, the title and body of %j', (language, notice, title, body) => {
  i18n.LANG = language;
  expect(noteParts(noticeFrom(notice))).toEqual({ title, body });
});

test("the server's letters are read in every language, with its own numbers", () => {
  const read = (tr: string) =>
    I18N_LANGS.map(([language]) => {
      i18n.LANG = language;
      return noteParts(noticeFrom({ tr })).title;
    });
  const [daily, prize] = [read(dailyLetter(7, 7000, 5)), read(prizeLetter(10))];
  // Set back before the expectations, so that a failing one cannot leave another language behind.
  i18n.LANG = 'tr';
  // Two languages with the same title, as when one falls back on another, would make the set
  // smaller.
  expect([new Set(daily).size, new Set(prize).size]).toEqual([I18N_LANGS.length, I18N_LANGS.length]);
  expect(daily).toContain('Günlük giriş ödülün (7. gün): 🪙7.000 + 💎5');
  expect(daily).toContain('デイリーログイン報酬（7日目）：🪙7,000 + 💎5');
  expect(prize.filter((title) => !/^🏆 .*10/.test(title))).toEqual([]);
});
