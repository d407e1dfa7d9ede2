import { expect, test } from 'vitest';
import { nameFault } from '../../src/rules/names';
import { savedScore, zqrOf } from '../../src/rules/rating';
import { writeRoom } from '../rooms/record';
import { allRecords, testServer } from '../testing/kit';

test('a name must be clean and free; a refusal brings the name that the player has, or one that he can have', async () => {
  const server = await testServer({ env: { VITE_RESERVED_NAMES: 'Boss, pilot' } });
  const bob = await server.register({ nick: 'Bob1' });
  await server.register({ nick: 'Ada1' });
  const refusals = { aDA1: 'taken', Fuck99: 'bad', TorvessaFan: 'bad', BigBOSS: 'bad', 'a b c': 'bad', abc: 'bad' };
  for (const [nick, nick_error] of Object.entries(refusals)) {
    expect(await bob.post('presence', { nick })).toMatchObject({ status: 200, nick_error, nick: 'Bob1' });
    const newcomer = await server.register();
    const offered = String((await newcomer.post('presence', { nick })).nick);
    expect(nameFault(offered, ['boss', 'pilot'])).toBeNull();
    expect(await newcomer.post('presence', { nick: offered })).toMatchObject({ nick: offered, msg: [] });
  }

  expect(await bob.post('presence', { nick: 'BOB1' })).not.toHaveProperty('nick_error');
  await bob.post('presence', { nick: 'Robert' });
  const rivals = await Promise.all(Array.from({ length: 6 }, () => server.register()));
  const verdicts = await Promise.all(rivals.map((rival) => rival.post('presence', { nick: 'Bob1' })));
  expect(verdicts.map(({ nick_error = 'won' }) => nick_error).sort()).toEqual([...Array(5).fill('taken'), 'won']);
});

test('a device that still has the old name is told the new one, and may choose the old one again', async () => {
  const server = await testServer();
  const phone = await server.register({ anchor: 'shared-phone' });
  const tablet = await server.register({ anchor: 'shared-phone' });
  const comesAs = async (device: typeof phone, nick: string) => (await device.post('presence', { nick })).nick;
  for (const device of [phone, tablet]) expect(await comesAs(device, 'Old1')).toBe('Old1');
  expect(await comesAs(phone, 'New1')).toBe('New1');
  for (const sent of ['Old1', 'Old1', 'New1']) expect(await comesAs(tablet, sent)).toBe('New1');
  expect(await comesAs(tablet, 'Old1')).toBe('Old1');
  expect(await comesAs(phone, 'New1')).toBe('Old1');
});

test('the list shows who was seen in the last 150 s, page by page, with the pictures that they may have', async () => {
  const env = { VITE_HONORARY_UIDS: '' };
  const server = await testServer({ env });
  const [ada, staff] = [await server.register(), await server.register()];
  env.VITE_HONORARY_UIDS = staff.uid;
  await server.restart();
  for (let n = 0; n < 40; n++) await server.register({ nick: `Racer${'abcdefghjk'[n % 10]}${Math.floor(n / 10)}` });
  const save = { car: 'hatch', gar: { hatch: { u: { motor: 3 } } } };
  await ada.save(save);
  await server.pass(149);
  await staff.post('presence', { nick: 'Staff', av: 46 });
  expect((await ada.post('presence', { nick: 'Ada1', av: 46, st: 'busy' })).on).toBe(42);

  const first = await ada.get('mp/online?after=');
  const second = await ada.get(`mp/online?after=${first.next}`);
  expect([new Set([first, second].flatMap(({ who }) => Object(who).map(JSON.stringify))).size, second.next]).toEqual([
    42,
    '',
  ]);
  await server.pass(1);
  const { who } = await ada.get('mp/online');
  expect(who).toHaveLength(2);
  expect(who).toContainEqual({ u: ada.uid, n: 'Ada1', av: 0, c: zqrOf(savedScore(save, 'hatch')), st: 'busy' });
  expect(who).toContainEqual({ u: staff.uid, n: 'Staff', av: 46, c: 0, st: 'menu' });
});

test("an invitation comes from inside the room, brings the room's own password, and dies when its sender leaves", async () => {
  const server = await testServer();
  const [ada, bob, away] = [
    await server.register({ nick: 'Ada1' }),
    await server.register({ nick: 'Bob1' }),
    await server.register(),
  ];
  const seat = (members: string[]) => writeRoom(server.inside.live, 'ab12', { members, pw: 'sesame' }, 3_600_000);
  const invite = async (to = bob.uid) => (await ada.post('mp/pinvite', { to, room: 'ab12', pw: 'guess' })).error;
  const inbox = async () => (await bob.post('presence', { nick: 'Bob1' })).msg;
  expect(await invite()).toBe('noroom');
  await seat([bob.uid]);
  expect(await invite()).toBe('notmember');
  await seat([ada.uid]);
  expect([await invite(away.uid), await invite(), await invite()]).toEqual(['offline', undefined, 'slow']);
  expect(await inbox()).toMatchObject([
    { room: 'ab12', pw: 'sesame', frm: 'Ada1', until: server.clock.now() + 120_000 },
  ]);
  expect(await allRecords(server)).not.toContain('sesame');

  for (let sent = 1; sent <= 20; sent++) {
    await server.pass(20);
    await inbox();
    expect(await invite()).toBe(sent < 20 ? undefined : 'slow');
  }
  await seat([away.uid]);
  expect(await inbox()).toEqual([]);
});
