/*
 * Checks how a device leaves an account that its server no longer knows, and comes back once the
 * server knows it again. The server is restarted between two sets of records: the known ones, in
 * which the phone's first account was made, and an empty one. The usual path is to restart on the
 * empty set, go on with a new account, restart on the known set and look at the menu again. Money,
 * cars, name and account id then show whether what happened in between was brought along.
 */
import { expect, onTestFinished, test } from 'vitest';
import { freshStores } from '../../../server/testing/stores';
import type { Device } from '../../../tests/bench/devices/world';
import { middleOf } from '../../core/geometry';
import { replayPay } from '../../rules/rewards';
import { testWorld } from '../cloud/world.fixture';

/** A server that can start without its records, and be given them again. */
async function recordsThatCanGo() {
  const kit = await testWorld();
  const { world, server } = kit;
  // The server uses one set at a time, so both are registered for removal, whichever it ends on.
  const [known, empty] = [server.stores, await freshStores()];
  for (const { remove } of [known, empty]) onTestFinished(remove);

  /** The player saves, and looks at the menu for a minute. Tells whether he is asked to go on with a new account. */
  async function isAsked(device: Device): Promise<boolean> {
    // The save lets the server refuse the present account, and the step lets the window react. The
    // minute leaves time for asking about earlier accounts and for a restart. So this does more
    // than look: when it gives false, the game may have returned to another account meanwhile.
    await device.push();
    device.game.lostAccountWindow.step?.(0);
    await world.pass(60);
    return device.game.lostAccountWindow.open?.() ?? false;
  }
  return {
    ...kit,
    known,
    empty,
    isAsked,
    /** Gives the new account's id. */
    async goOnAnew(device: Device): Promise<string> {
      const { uid } = device.game.CLOUD;
      expect(await isAsked(device)).toBe(true);
      device.game.lostAccountWindow.tap?.(middleOf(device.game.GPG_YES));
      await world.pass(60);
      // A changed id proves that a new account was really made and taken up, not merely that the
      // window closed.
      expect(device.game.CLOUD.uid).not.toBe(uid);
      return device.game.CLOUD.uid;
    },
  };
}

test('an account that the server knows again is returned to, with all that was won, bought and chosen meanwhile', async () => {
  const { world, server, known, empty, isAsked, goOnAnew } = await recordsThatCanGo();
  const phone = await world.player(50_000, { storage: { zq_nick: { n: 'Ada1' }, zq_done: { sehir: [0] } } });
  const tablet = await world.secondDevice(phone);
  const { uid } = phone.game.CLOUD;
  phone.wear(0.25);
  await phone.push();
  await world.pass(100);

  await server.restart(empty);
  // Somebody else takes the name on the empty server, so the phone's new account cannot have it.
  // The name must come back with the old account.
  await server.register({ nick: 'Ada1' });
  phone.earn(100);
  // A replay finished under the lost account is still waiting to be sent; its pay must arrive
  // under the new one.
  phone.game.spReplayQueue('sehir', 0, false, 0);
  await goOnAnew(phone);
  const replay = replayPay({ key: 'sehir', idx: 0 }, false).base;
  expect([phone.money, phone.game.NICK.n === 'Ada1']).toEqual([50_000 + 100 + replay, false]);
  await world.gift(phone, 700);
  phone.getCar('m2', 5000);
  phone.getCar('r34', 6000);
  phone.repair(40);
  await phone.push();

  await server.restart(known);
  // The tablet still belongs to the first account and changes it before the phone returns, so the
  // phone has to merge with a state newer than the one it left.
  tablet.launch();
  await world.pass(60);
  // The phone has bought the same, and gets its price back.
  tablet.getCar('m2', 5000);
  tablet.earn(9);
  await tablet.push();
  tablet.close();
  phone.earn(1);
  expect(await isAsked(phone)).toBe(false);
  const { CLOUD, NICK, CARS_OWN, S } = phone.game;
  expect([CLOUD.uid, NICK.n, CARS_OWN, S.dmg]).toEqual([uid, 'Ada1', { hatch: 1, m2: 1, r34: 1 }, 0]);
  // The 5000 for m2 is taken once although both devices bought it. Without the replay's pay the
  // sum is 39,770, and device and server must both arrive at it.
  const money = 50_000 + 100 + replay + 700 - 5000 - 6000 - 40 + 9 + 1;
  expect([phone.money, (await world.askAs(phone, 'GET', 'purchases')).money]).toEqual([money, money]);
});

test('of several that the server knows, the one left last is returned to; a lock is no way out of an account', async () => {
  const { world, server, known, empty, isAsked, goOnAnew } = await recordsThatCanGo();
  const phone = await world.player();
  // The server does know the first account here; one refused save and one refused question make it
  // seem lost. The second account is therefore made in the known records too.
  for (const path of ['save', 'gems']) world.answer(path, 401, { error: 'auth' });
  const second = await goOnAnew(phone);
  await server.operate('lock', second, 'inceleme');
  await server.restart(empty);
  await goOnAnew(phone);
  await server.restart(known);
  expect(await isAsked(phone)).toBe(false);
  // Both accounts are known again, and the second, left last, is asked about first. Its lock
  // counts as being known, so the game returns to it, lock included, and does not pass on to the
  // unlocked first one.
  expect([phone.game.CLOUD.uid, phone.storage.getItem('zq_kilit')]).toEqual([second, second]);
});

test.each<[string, number, unknown]>([
  ['fails', 500, null],
  ['is in maintenance', 503, { error: 'unavailable' }],
  ['is busy', 429, { error: 'rate', retry: 9 }],
  ['is hidden by the page of a hotel', 200, null],
])('a server that %s has not said that it does not know an account', async (_, status, body) => {
  const { world, server, known, empty, isAsked, goOnAnew } = await recordsThatCanGo();
  const phone = await world.player();
  const { uid } = phone.game.CLOUD;
  // The new account's saves will have lower revisions.
  for (let times = 0; times < 3; times++) await phone.push();
  await server.restart(empty);
  const second = await goOnAnew(phone);
  await server.restart(known);
  // The present account is asked about first and takes this refusal; the next prepared answer then
  // meets the question about the earlier account. An unclear answer there must lead neither to a
  // return nor to the offer of a new account.
  world.answer('gems', 401, { error: 'auth' });
  world.answer('gems', status, body);
  expect([await isAsked(phone), phone.game.CLOUD.uid]).toEqual([false, second]);
  // With the server's real answers the return succeeds. The two restarts are the one into the new
  // account and the one back.
  expect([await isAsked(phone), phone.game.CLOUD.uid, phone.restarts]).toEqual([false, uid, 2]);
});

test('the present account may be back before a new one is made, and is kept', async () => {
  const { world, server, network, known, empty, isAsked } = await recordsThatCanGo();
  const phone = await world.player();
  await server.restart(empty);
  expect(await isAsked(phone)).toBe(true);
  await server.restart(known);
  // The window is already open when the records come back, so the yes must be checked against the
  // server once more. The single registration is the phone's own first one, and no restart
  // follows.
  phone.game.lostAccountWindow.tap?.(middleOf(phone.game.GPG_YES));
  await world.pass(60);
  expect([network.to('register').length, phone.restarts, await isAsked(phone)]).toEqual([1, 0, false]);
});

test.each(['first', 'second'])(
  'a balance that became unreadable under the %s account is mended by the one that the game returns to',
  async (under) => {
    const { world, server, known, empty, isAsked, goOnAnew } = await recordsThatCanGo();
    const phone = await world.player(7000);
    // Runs under just one of the two accounts, so 20 coins are earned once in either case: 7000 +
    // 20 + 30 = 7050.
    const damage = (account: string) => {
      if (account !== under) return;
      phone.storage.setItem('zq_money2', 'torn');
      phone.launch();
      phone.earn(20);
      return world.pass(5);
    };
    await server.restart(empty);
    await damage('first');
    await goOnAnew(phone);
    await server.restart(known);
    await damage('second');
    phone.earn(30);
    expect([await isAsked(phone), phone.money]).toEqual([false, 7050]);
    // The server's own figure must agree, or the balance would be mended on the device alone.
    expect((await world.askAs(phone, 'GET', 'purchases')).money).toBe(7050);
  },
);

test('while there is no room to store the return, the present account stays whole', async () => {
  const { world, server, known, empty, isAsked, goOnAnew } = await recordsThatCanGo();
  const phone = await world.player(7000);
  const { uid } = phone.game.CLOUD;
  await server.restart(empty);
  const second = await goOnAnew(phone);
  await server.restart(known);
  phone.earn(30);
  // restartAs writes this key after the sums and marks of the present account have been replaced.
  // A refusal here thus comes halfway through, and everything before it has to be undone.
  phone.storage.refuses = (key) => key === 'zq_cloud2';
  expect([await isAsked(phone), phone.game.CLOUD.uid]).toEqual([false, second]);
  phone.storage.refuses = () => false;
  phone.spend(5);
  // The 30 earned before and the 5 spent after the failed attempt both count: 7000 + 30 - 5 =
  // 7025.
  expect([await isAsked(phone), phone.game.CLOUD.uid, phone.money]).toEqual([false, uid, 7025]);
});

type Kit = Awaited<ReturnType<typeof recordsThatCanGo>>;

test.each<[string, (kit: Kit, phone: Device, first: string) => Promise<unknown>]>([
  [
    'has been deleted',
    async ({ server, known }, _, first) => {
      await server.restart(known);
      // The deletion needs the records in which the account exists, so it comes after the restart.
      await server.operate('delete', first);
    },
  ],
  [
    'was left before a transfer code brought another',
    async ({ world, server, known }, phone) => {
      // The transferred account is made on the empty server, so the known records lack it, while
      // they do hold the first one. If the first were still listed as an earlier account, the game
      // would return to it instead of asking.
      phone.game.applyLinkedSave(await world.profileOf(await world.player()));
      await world.pass(60);
      await server.restart(known);
    },
  ],
])('an account that %s is never returned to', async (_, happens) => {
  const kit = await recordsThatCanGo();
  const phone = await kit.world.player();
  const { uid } = phone.game.CLOUD;
  await kit.server.restart(kit.empty);
  await kit.goOnAnew(phone);
  await happens(kit, phone, uid);
  expect(await kit.isAsked(phone)).toBe(true);
  // The offer alone could have other causes; the stored list must no longer name the account
  // either.
  expect(phone.storage.getItem('zq_earlier2') ?? '').not.toContain(uid);
});
