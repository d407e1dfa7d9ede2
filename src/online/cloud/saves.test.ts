/*
 * Plays whole sessions of the game on simulated devices against a test server, and checks that
 * coins, cars, levels and engine wear survive faults without being lost or counted twice. A test
 * takes a world from testWorld, often through withGiftWaiting or twoDevices, then earns, spends,
 * pushes, closes and relaunches while network.next or network.fate spoils requests. Time moves
 * only when a test passes it in seconds, and held messages arrive on world.release, so the order
 * of these calls is the scenario itself. Most checks compare a balance worked out by hand with the
 * device's, and count restarts to tell a quiet reconciliation from a reload. The last test leaves
 * fixed scripts behind and runs random histories from a fixed seed.
 */
import { join } from 'node:path';
import fc from 'fast-check';
import { describe, expect, test } from 'vitest';
import { comeToRest, histories, holdings } from '../../../tests/bench/devices/histories';
import { FAULTS } from '../../../tests/bench/network';
import { SP_RETRO_CAMPAIGN } from '../../career/progress/backPay';
import { testWorld } from './world.fixture';

/** A player with one save on the server, which holds 500 coins more for him. */
async function withGiftWaiting(keepsSums = true) {
  const kit = await testWorld();
  // Set before the player is made, so that his first save already meets a server of the wanted
  // kind.
  kit.world.keepsSums = keepsSums;
  const phone = await kit.world.player(10_000);
  // The gift changes only the server's side. The phone still shows 10,000, and learns of the 500
  // from the reply to a later push, so tests expect 10,500 once that reply is taken in.
  await kit.world.gift(phone, 500);
  return { ...kit, phone };
}

/** Two devices of one account, in step with the server and past their opening. */
async function twoDevices(coins: number, keepsSums = true) {
  const kit = await testWorld();
  kit.world.keepsSums = keepsSums;
  const phone = await kit.world.player(coins);
  const tablet = await kit.world.secondDevice(phone);
  // These 15 seconds let both openings finish, so that the requests a test then spoils or counts
  // are its own.
  await kit.world.pass(15);
  return { ...kit, phone, tablet };
}

describe('one device', () => {
  test('credits are paid with the reply, and announced', async () => {
    const { phone } = await withGiftWaiting();
    await phone.push();
    expect([phone.money, phone.game.TOAST.note]).toEqual([10_500, '🎁 HEDİYE GELDİ: +🪙500']);
    // The reply settles everything at once: the stored proof names the second save and the second
    // revision, and no receipt is left waiting for an answer.
    expect(phone.game.CLOUD).toMatchObject({ cap: { L: 10_500 }, saveProof: { seq: 2, rev: 2 }, makbuzlar: [] });
  });

  test('coins that arrive while a mission has lent a car survive the game being killed', async () => {
    const { world, network, phone } = await withGiftWaiting();
    // The server handles the save and adds the gift, but its answer reaches the phone only at the
    // release below, when the lent car is already in place.
    network.next('save', 'hold answer');
    await phone.push();
    phone.game.lendCar('devriye');
    await world.release();
    // A launch without a close before it is how these tests kill the game: the page gets no chance
    // to store anything on its way out.
    phone.launch();
    expect(phone.money).toBe(10_500);
    // The second push would show a gift paid twice: the balance would then be 11,000 instead of
    // 10,500.
    await phone.push();
    expect(phone.money).toBe(10_500);
  });

  test('a save whose answer is lost is not added again by a server that has learned to keep sums since', async () => {
    const { world, network, phone } = await withGiftWaiting(false);
    phone.earn(3000);
    network.next('save', 'lose answer');
    await phone.push();
    // The server handled the first save while it kept no sums. Its new ability must not make it
    // take the 3000 earned as news: 10,000 + 3000 + 500 is 13,500, and counting the earnings again
    // would give 16,500.
    world.keepsSums = true;
    await phone.push();
    expect(phone.money).toBe(13_500);
  });

  test('coins survive the game being killed when it has stored only a part of the reply that brings them', async () => {
    const { world, network, phone } = await withGiftWaiting();
    network.next('save', 'hold answer');
    await phone.push();
    let killed = false;
    phone.storage.refuses = (key) => {
      // The flag sticks. Writes before the first one to zq_money2 succeed, while that one and all
      // after it fail, as if the game had died in the middle of storing the reply. It also proves
      // that the key was really reached, which the last line of the test checks.
      killed ||= key === 'zq_money2';
      return killed;
    };
    await world.release();
    phone.storage.refuses = () => false;
    phone.launch();
    await world.pass(30);
    expect([killed, phone.money]).toEqual([true, 10_500]);
  });

  test.each([
    ['lose answer', true],
    ['lose answer', false],
    ['hold answer', true],
    ['hold answer', false],
    ['double', true],
    ['double', false],
  ] as const)(
    '%s: its receipt explains the conflict, whether the server keeps sums (%s) or not',
    async (fate, keepsSums) => {
      const { world, network, phone } = await withGiftWaiting(keepsSums);
      network.next('save', fate);
      await phone.push();
      // Spending after the spoiled push makes the next save differ from the one the server may
      // already hold. The end is 10,000 + 500 - 600 = 9900 for each fate.
      phone.spend(600);
      await world.pass(21);
      await phone.push();
      await world.release();
      // Without a 409 among the answers the row would prove nothing, since the balance could also
      // be right when no conflict ever took place. No restart may follow, because the phone finds
      // its own receipt behind the conflict.
      expect(network.to('save').map(({ status }) => status)).toContain(409);
      expect([phone.money, phone.restarts]).toEqual([9900, 0]);
    },
  );

  test("a push that arrives only after the next launch's first answer is still known as its own", async () => {
    const { world, network, phone } = await withGiftWaiting();
    // Here the server does not see the request until the release, which comes after the relaunched
    // game has had its first answers. The save then raises the revision behind the phone's back,
    // and the phone must still recognise it: 10,000 + 500 - 600 + 50 = 9950.
    network.next('save', 'hold request');
    await phone.push();
    phone.launch();
    await world.pass(10);
    await world.release();
    phone.spend(600);
    phone.earn(50);
    await world.pass(30);
    expect([phone.money, phone.restarts]).toEqual([9950, 0]);
  });

  test.each([true, false])(
    'a reconciliation whose revision found no room is repeated without paying twice (sums: %s)',
    async (keepsSums) => {
      const { world, network, phone } = await withGiftWaiting(keepsSums);
      network.next('save', 'lose answer');
      await phone.push();
      // Only the revision is refused, so the new balance is stored beside the old revision.
      phone.storage.refuses = (key) => key === 'zq_rev';
      await phone.push();
      phone.storage.refuses = () => false;
      // This is the state the test is about: 10,500 coins on the phone, but a revision of 1. The
      // next launch therefore runs into the same conflict again, and adding the gift a second time
      // would show 11,000.
      expect([phone.money, phone.storage.getItem('zq_rev')]).toEqual([10_500, '1']);
      phone.launch();
      await world.pass(30);
      expect([phone.money, phone.restarts]).toEqual([10_500, 0]);
    },
  );

  test('coins that found no room are stored with the next receipt, which would else take them away', async () => {
    const { world, phone } = await withGiftWaiting();
    // The balance finds no room while the rest of the reply does. Once writes work again, closing
    // must store the coins together with what says they were received, or the next launch would
    // count the gift as paid and show 10,000.
    phone.storage.refuses = (key) => key === 'zq_money2';
    await phone.push();
    phone.storage.refuses = () => false;
    phone.close();
    phone.launch();
    await world.pass(30);
    expect([phone.money, phone.restarts]).toEqual([10_500, 0]);
  });

  test('of 13 receipts the first and the 11 newest stay; of 17 spends the last 16, with like ones joined', async () => {
    const { network, phone, lastBody } = await withGiftWaiting();
    // As no request arrives, no receipt is ever confirmed and they pile up until the limit
    // applies.
    network.fate = () => 'lose request';
    for (let n = 1; n <= 17; n++) {
      // The two spellings reduce to the same key, yakt1, so each round's pair becomes one entry of
      // 2n coins. In the last round that is 17 + 17 = 34.
      phone.spend(n, 'Yakıt 1!');
      phone.spend(n, 'yakt1');
      // Rounds 5 to 17 push, which makes 13 receipts. The first four rounds only fill the list of
      // spends, with nitro between them to keep neighbours from being joined.
      if (n >= 5) await phone.push();
      else phone.spend(1, 'nitro');
    }
    // The first four hex digits of a sid hold the number of its save. The numbers run from 2 to
    // 14, as the player's first save took 1. Number 3 is the one dropped: the oldest receipt
    // stays, and room is made behind it.
    const numbers = phone.game.CLOUD.makbuzlar.map(({ sid }) => Number.parseInt(sid.slice(0, 4), 16));
    expect(numbers).toEqual([2, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14]);
    expect(lastBody('save').hj).toHaveLength(16);
    expect(phone.game.HARC.at(-1)).toMatchObject({ k: 'yakt1', a: 34 });
    network.fate = () => 'pass';
    await phone.push();
    // One answered push clears the whole list of spends, including what the lost pushes had
    // carried.
    expect(phone.game.HARC).toEqual([]);
  });

  test.each([
    [400, 'size', true],
    [400, 'bad', false],
    [401, 'auth', false],
    [409, 'other', true],
    [500, 'server', true],
  ])('after %i %s the push is tried again: %s', async (status, error, again) => {
    const { world, phone } = await withGiftWaiting();
    world.answer('save', status, { error });
    await phone.push();
    // dirty tells whether the change still waits to be sent. It stays set for answers that may
    // turn out otherwise next time, and is cleared for 'bad' and 'auth'. Whatever the answer, busy
    // and kUcus must be back at rest.
    expect(phone.game.CLOUD).toMatchObject({ dirty: again, busy: false, kUcus: 0 });
  });

  test('a collection that fails is asked for three more times, and bonuses are paid', async () => {
    const { world, phone } = await withGiftWaiting();
    // The two credits cancel each other, so only the bonuses count: 10,000 + 100 + 20 = 10,120.
    // The waiting gift is not in the sum, because this prepared answer stands in for the server's
    // own.
    world.answer('save', 200, { ok: 1, welcome: 100, refEarned: 20, credits: [{ a: 2500 }, { a: -2500 }] });
    await phone.push();
    expect([phone.money, phone.game.TOAST.note]).toEqual([10_120, '🎁 Hoş geldin +🪙100 · davet ödülü +🪙20']);
    const before = phone.game.CLOUD.saveSeq;
    // Nine failures are prepared but only four saves may follow, the first and its three repeats.
    // The surplus shows that the phone stops by its own limit and not because an answer at last
    // succeeded.
    for (let n = 0; n < 9; n++) world.answer('save', 200, { ok: 1, tahsilHata: 1 });
    await world.pass(300);
    expect(phone.game.CLOUD.saveSeq - before).toBe(4);
  });

  test("a code of its own account gives no coins back for a car that is in the server's save from here", async () => {
    const { world, network, phone } = await withGiftWaiting();
    network.next('save', 'lose answer');
    phone.getCar('m2', 6000);
    await phone.push();
    // The server already holds the car from the push whose answer was lost, so the merge meets a
    // car that both sides own. It must count as the same purchase: 10,000 + 500 - 6000 = 4500,
    // with no refund for a duplicate.
    phone.game.mergeOwnSave(await world.profileOf(phone));
    await world.pass(60);
    expect(holdings(phone)).toEqual({ money: 4500, cars: ['hatch', 'm2'], levels: [] });
  });

  test('a server that has gone back is believed the second time', async () => {
    const { world, phone } = await withGiftWaiting();
    // This push brings the phone to revision 2, so the revision 1 in the answers below is older
    // than what it knows.
    await phone.push();
    // The first such answer changes nothing, as it could be a stray. When the same one comes
    // again, the phone restarts once and takes over the server's revision, balance and car.
    for (const restarts of [0, 1]) {
      world.answer('save', 409, { error: 'conflict', rev: 1, money: 8000, save: { cars: { m2: 1 } } });
      await phone.push();
      expect(phone.restarts).toBe(restarts);
    }
    expect([phone.game.CLOUD.rev, holdings(phone)]).toEqual([1, { money: 8000, cars: ['hatch', 'm2'], levels: [] }]);
  });
});

describe('a damaged storage', () => {
  test("a lost balance is the server's plus what was earned since, and 0 is never pushed", async () => {
    const { world, network, phone } = await withGiftWaiting();
    network.next('save', 'lose answer');
    await phone.push();
    phone.storage.setItem('zq_money2', 'garbage');
    // With purchases unreachable, the phone cannot learn the server's balance, and has to go on
    // without knowing its own.
    network.fate = ({ path }) => (path === 'purchases' ? 'lose request' : 'pass');
    phone.launch();
    phone.earn(70);
    await world.pass(100);
    // The 70 coins must also outlast a second launch, still without the server's balance.
    phone.launch();
    // The count of saves stays at 2 for the whole time. A push now would report 70 coins as the
    // full balance.
    expect([phone.money, network.to('save').length]).toEqual([70, 2]);
    network.fate = () => 'pass';
    await world.pass(30);
    // The third save is the first to carry a balance again: 10,000 + 500 + 70 = 10,570.
    expect([phone.money, phone.restarts, network.to('save')[2].answer]).toMatchObject([10_570, 0, { money: 10_570 }]);
  });

  test('lost progress comes back from the server before anything is pushed', async () => {
    const { world, network, phone, lastBody } = await withGiftWaiting();
    phone.game.markDone('sehir', 0);
    await phone.push();
    phone.storage.setItem('zq_done2', 'garbage');
    network.next('load', 'lose answer');
    phone.launch();
    // A level is won while the old list is unreadable. It has to be joined with the server's
    // later, not replace it and not be replaced by it.
    phone.game.markDone('sehir', 3);
    await world.pass(44);
    // The first load was spoiled, so after 44 seconds the phone still may not push: a save with
    // level 3 alone would cost the player level 0.
    expect(network.to('save')).toHaveLength(2);
    await world.pass(20);
    expect(lastBody('save')).toMatchObject({ save: { done: { sehir: [0, 3] } } });
  });

  test.each([
    ['zq_cars2', 'cars'],
    ['zq_neon2', 'underglow'],
  ])('an unreadable %s costs no %s', async (entry) => {
    const { world, phone } = await withGiftWaiting();
    phone.getCar('m2');
    // Both rows own a car and the neon, so each also shows that damage to one entry leaves the
    // other alone.
    Object.assign(phone.game.NEON, { own: 1, on: 1 });
    phone.game.saveNeon();
    await phone.push();
    phone.storage.setItem(entry, 'garbage');
    phone.launch();
    phone.earn(70);
    await world.pass(60);
    expect([holdings(phone), phone.game.NEON.own]).toEqual([{ money: 10_570, cars: ['hatch', 'm2'], levels: [] }, 1]);
  });

  test('the parts of a car that an old build forgot are pulled after the race, and in vain only once a day', async () => {
    const { world, network } = await testWorld();
    const storage = { zq_cars: { hatch: 1, leon: 1, e60: 1 }, zq_gar: { leon: { u: { motor: 2 }, o: { motor: 2 } } } };
    const phone = await world.player(0, { storage });
    phone.launch();
    await world.pass(10);
    expect(network.to('load')).toHaveLength(1);

    phone.game.putS('zq_gar', {});
    phone.launch();
    phone.game.go('game');
    await world.pass(6);
    phone.game.go('menu');
    // During the race the record stays absent, as the pull waits for the menu.
    expect(phone.game.GAR_ALL.leon).toBeUndefined();
    // Saves are lost from here on, so the parts can only have come back through a load and not
    // through the reply to a save.
    network.fate = ({ path }) => (path === 'save' ? 'lose request' : 'pass');
    await world.pass(40);
    expect(phone.game.GAR_ALL.leon).toMatchObject({ u: {}, o: { motor: 2 } });
  });
});

describe('devices that take turns, with 100,000 coins', () => {
  /** Two devices; the phone is in hand, and in step with the server. */
  async function phoneInHand() {
    const kit = await twoDevices(100_000);
    kit.tablet.close();
    await kit.world.pass(1);
    // The relaunch comes after the tablet has closed, so the phone takes in whatever the tablet
    // sent last and starts each scenario from the server's state.
    kit.phone.launch();
    await kit.world.pass(60);
    return kit;
  }
  type Kit = Awaited<ReturnType<typeof phoneInHand>>;

  test.each<[string, (kit: Kit) => unknown, number]>([
    [
      'a save is lost before a purchase, and the one after it comes through',
      async ({ network, phone }) => {
        network.next('save', 'lose request');
        phone.earn(10);
        await phone.push();
        phone.getCar('m2', 60_000);
      },
      40_010,
    ],
    [
      'the clock is set back by two minutes before a purchase',
      ({ phone }) => {
        // Two minutes in milliseconds. The purchase now carries an earlier time than events before
        // it, and must still be charged exactly once.
        phone.clockError -= 120_000;
        phone.getCar('m2', 60_000);
      },
      40_000,
    ],
    [
      'coins are won without a network',
      ({ network, phone }) => {
        network.fate = () => 'lose request';
        phone.earn(3000);
      },
      103_000,
    ],
  ])('keep each coin and charge it once when %s', async (_, play, coins) => {
    const kit = await phoneInHand();
    const { world, network, phone, tablet } = kit;
    await play(kit);
    phone.close();
    await world.pass(5);
    network.fate = () => 'pass';
    tablet.launch();
    await world.pass(30);
    // The tablet takes its turn and saves before the phone returns, so the phone's unsent changes
    // meet a server that has moved on.
    await tablet.push();
    tablet.close();
    phone.launch();
    await world.pass(60);
    // The phone and the server are asked separately, since either could be right alone. In the
    // first case both must say 100,000 + 10 - 60,000 = 40,010.
    expect([phone.money, (await world.askAs(phone, 'GET', 'purchases')).money]).toEqual([coins, coins]);
  });

  test.each([
    [20, 0],
    [45, 1 / 64],
  ])('undo no repair after %i launches without a network, each with a wear of %f', async (launches, wear) => {
    const { world, network, phone, tablet } = await phoneInHand();
    phone.wear(0.5);
    // The server gets the wear of 0.5, but the phone never hears of it. After the loss of power
    // the phone cannot tell whether that wear is already in the save which the tablet then
    // repairs.
    network.next('save', 'lose answer');
    await phone.push();
    phone.losePower(0);
    tablet.launch();
    await world.pass(30);
    tablet.repair(4000);
    await tablet.push();
    tablet.close();

    network.fate = () => 'lose request';
    for (let launch = 0; launch < launches; launch++) {
      phone.launch();
      // A wear of 1/64 is exact in binary, so 45 launches add up to exactly 0.703125 and toEqual
      // can compare without a tolerance.
      phone.wear(wear);
      await world.pass(25);
    }
    network.fate = () => 'pass';
    phone.launch();
    await world.pass(60);
    // Only the wear since the repair may remain. If the old 0.5 came back, the second row would
    // end with a fully worn engine. The one repair leaves 100,000 - 4000 = 96,000 coins.
    expect([phone.game.S.dmg, phone.money]).toEqual([launches * wear, 96_000]);
  });

  test('are not charged again for what a flat battery has taken from the storage', async () => {
    const { world, network, phone } = await phoneInHand();
    network.fate = () => 'lose request';
    phone.earn(10);
    await phone.push();
    phone.getCar('m2', 60_000);
    await world.pass(25);
    network.fate = () => 'pass';
    await phone.push();
    // The purchase has reached the server, but the phone's storage falls back to a state from
    // before it. On return the phone must not read the gap as a new spend and charge 60,000 again.
    phone.losePower(15);
    phone.launch();
    await world.pass(60);
    expect(holdings(phone)).toEqual({ money: 40_010, cars: ['hatch', 'm2'], levels: [] });
  });
});

/** What fills each field of a save. One without entries follows from others, or never changes. */
// biome-ignore format: a table
const FIELDS: Record<string, Record<string, unknown>> = {
  car: { zq_car: 'm2' },
  cars: { zq_cars: { hatch: 1, m2: 1_700_000_000_000 } },
  sold: {},
  gar: { zq_gar: { hatch: { u: { motor: 1 }, o: { motor: 2 } }, m2: { u: { turbo: 1 }, o: { turbo: 3 }, b: { kit: { eq: 2, own: [0, 2] } } } } },
  upg: {},
  body: {},
  skins: { zq_skin: { own: { hatch: 1 }, eq: { hatch: 'hatch' } } },
  noads: { zq_noads: 1 },
  airk: { zq_airk: '{"lvl":{"m2":1},"horn":{"m2":"air"}}' },
  gt: { zq_gt: { m2: { g: { 1: 3.1 }, f: 4, b: 1.1, p: 30, m: 1 } } },
  gtp: { zq_gtp: { m2: [null, { n: 1, s: { g: { 1: 3.1 } } }, null] } },
  neon: { zq_neon: { own: 1, on: 1, col: 2 } },
  dmgs: { zq_dmgs: { hatch: { d: 0.25 }, m2: { d: 0.5, p: 1, b: 1 } } },
  dmg: {},
  prog: { zq_prog: { sehir: 3 } },
  done: { zq_done: { sehir: [0, 1, 2, 5] } },
  lvr: { zq_lvrank: { sehir: 'SA.B' } },
  econ: {},
  retro: { zq_spretro2: { c: SP_RETRO_CAMPAIGN, done: { sehir: [0] } } },
  spr: { zq_spr2: { day: '2030-01-01', used: 2 } },
  sprClaims: { zq_spr_pending: { uid: '', claims: [{ id: 'again', key: 'sehir', idx: 0, mul: 5 }] } },
  x5s: {},
  nick: { zq_nick: { n: 'Ayla' } },
  ava: { zq_ava: { i: 3 } },
  favs: { zq_fav: { ks: ['hatch'] } },
  favsGoc: {},
  fav: { zq_fav: { k: 'm2', ks: ['hatch'] } },
  stat: { zq_stat: { earn: 9000, play: 700, days: 4, lastDay: '2026-01-01', wins: 3, races: 5, tr: { first: 1 } } },
  shift: { zq_shift: 'seq' },
  tos: { zq_tos: '{"v":1,"t":1700000000000}' },
};

describe('two devices', () => {
  test('every field of a save survives a conflict, and reaches the other device', async () => {
    const { world } = await testWorld();
    // Of these the server's save decides.
    const phone = await world.player(4000, { storage: { ...FIELDS.noads, ...FIELDS.nick, ...FIELDS.favs } });
    const tablet = await world.secondDevice(phone);
    await world.pass(15);
    await world.giveGems(phone, 50);
    // The skin that FIELDS lists as owned is paid for on the server, with all 50 gems given above.
    await world.askAs(phone, 'POST', 'gemspend', { skin: 'hatch', gem: 50 });
    phone.close();
    // The tablet saves while the phone is closed, which leaves the phone's revision behind and
    // forces the conflict at its next launch.
    await tablet.push();

    // Later entries win when two fields share a storage key. fav and favs both fill zq_fav, and
    // fav, the later one, repeats the list of favs, so both stay filled.
    phone.store(Object.assign({}, ...Object.values(FIELDS)));
    phone.launch();
    // The trip through JSON gives each field the form in which it would be sent, without undefined
    // members.
    const fieldsOn = ({ game }: Device) => JSON.parse(JSON.stringify(game.buildSave().save));
    // A field added to the save without a row in FIELDS fails here, so no field can escape the
    // test unnoticed.
    expect(Object.keys(phone.game.buildSave().save).sort()).toEqual(Object.keys(FIELDS).sort());
    // Only the server reads the counts of ads.
    const { x5s, ...filled } = fieldsOn(phone);
    function expectAllOn(device: Device) {
      const found = fieldsOn(device);
      // Soft expectations report every field that differs in one run. The values are wrapped in
      // arrays because toMatchObject takes only objects and arrays, while some fields are plain
      // strings or numbers.
      for (const [field, value] of Object.entries(filled)) expect.soft([found[field]], field).toMatchObject([value]);
    }
    await world.pass(5);
    expectAllOn(phone);
    await phone.push();
    await tablet.push();
    await world.pass(1);
    expectAllOn(tablet);
    expect([phone.restarts, tablet.restarts]).toEqual([1, 1]);
  });

  test.each([
    ['wins and', true, 5300],
    // Without sums nobody knows whether the server has them.
    ['only its', false, 4800],
  ])('the refused one keeps %s spends, and restarts only after the race', async (_, keepsSums, coins) => {
    const { world, network, phone, tablet } = await twoDevices(4000, keepsSums);
    // The server's side ends at 4000 + 1000 = 5000. With sums the phone adds its 500 won and takes
    // off 200, which gives 5300. Without them only the 200 is taken off, giving 4800.
    tablet.earn(1000);
    tablet.getCar('m2');
    await tablet.push();
    tablet.close();

    phone.game.go('game');
    phone.earn(500);
    network.next('save', 'hold answer');
    await phone.push();
    phone.spend(200);
    await world.release();
    await world.pass(100);
    // The balance is already reconciled during the race, but the restart that brings the tablet's
    // car has to wait for the menu.
    expect([phone.money, phone.restarts]).toEqual([coins, 0]);

    phone.game.markDone('sehir', 0);
    phone.getCar('r34');
    phone.earn(30);
    phone.game.go('menu');
    await world.pass(120);
    const all = { money: coins + 30, cars: ['hatch', 'm2', 'r34'], levels: [0] };
    expect([holdings(phone), phone.restarts]).toEqual([all, 1]);
  });

  test('a save that waited for the end of a race is taken in even if the game is closed first', async () => {
    const { world, phone, tablet } = await twoDevices(4000);
    tablet.getCar('m2');
    await tablet.push();
    tablet.close();
    phone.game.go('game');
    await phone.push();
    await phone.push();
    phone.earn(30);
    // The race never ends: the game is killed in it. The tablet's car and the phone's 30 coins
    // must both be there after the launch, so what was waiting has to have been stored.
    phone.launch();
    await world.pass(10);
    expect(holdings(phone)).toMatchObject({ money: 4030, cars: ['hatch', 'm2'] });
  });

  test.each([
    ['given back', false],
    ['lost with the page', true],
  ])('a conflict and a purchase during a mission cost nothing, when the lent car is %s', async (_, killed) => {
    const { world, network, phone, tablet } = await twoDevices(4000);
    tablet.getCar('m2', 1000);
    await tablet.push();
    tablet.close();
    network.next('save', 'hold answer');
    await phone.push();
    phone.game.lendCar('devriye');
    phone.game.go('game');
    await world.release();
    // Counted while the car is lent. No save may leave until it is returned, or the server would
    // be told of a garage that is not the player's own.
    const sent = network.to('save').length;
    expect(phone.game.gemTeslimParca({ kind: 'upg', id: 'motor', lvl: 1 }, 'hatch', 300)).toBe(true);
    phone.earn(50);
    await world.pass(30);
    expect([network.to('save').length, phone.restarts]).toEqual([sent, 0]);

    if (killed) phone.launch();
    else phone.game.returnCar();
    phone.game.go('menu');
    await world.pass(60);
    const { garage, vehicle, UOWN } = phone.game;
    // Each change counts once: 4000 - 1000 for the car - 300 for the part + 50 earned = 2750.
    expect(holdings(phone)).toEqual({ money: 2750, cars: ['hatch', 'm2'], levels: [] });
    // The player is back in his own car, and the part bought during the mission is on it, not on
    // the lent one.
    expect([vehicle.CAR, garage.GARCUR, UOWN.motor]).toEqual(['hatch', 'hatch', 1]);
  });

  test('a spend that the other device has built on is not charged again', async () => {
    const { world, network, phone, tablet } = await twoDevices(4000);
    phone.spend(200);
    network.next('save', 'lose answer');
    await phone.push();
    await tablet.push();
    // The tablet's first push was refused, because the phone's save had come first. This one
    // builds on the 3800 it then took over, so a second charge by the phone would show 3600.
    await world.pass(4);
    await tablet.push();
    await phone.push();
    expect([phone.money, tablet.money, phone.restarts]).toEqual([3800, 3800, 1]);
  });

  test('a debt from spending the same coins on both is not taken from what is won later', async () => {
    const { world, phone, tablet } = await twoDevices(1000);
    phone.spend(800);
    tablet.spend(700);
    await tablet.push();
    // The tablet has left 300 on the server, and the phone's 800 would bring that to -500. The
    // balance stops at 0 and the rest is dropped; carried along, it would swallow the 350 won
    // below.
    await phone.push();
    await world.pass(4);
    expect(phone.money).toBe(0);
    phone.earn(300);
    tablet.earn(50);
    await tablet.push();
    await phone.push();
    expect(phone.money).toBe(350);
  });

  test('what was spent just before closing is not charged again after the other device has spent too', async () => {
    const { world, phone, tablet } = await twoDevices(4000);
    tablet.close();
    for (const [device, coins] of [
      [phone, 200],
      [tablet, 50],
      [phone, 0],
    ] as const) {
      device.launch();
      await world.pass(30);
      // Marks the page as used by the player, which lets closing push at once. The test on
      // leaving, further down, shows the difference.
      device.game.gencEylem();
      device.spend(coins);
      device.close();
      // One second separates the two devices, so the closing push arrives before the other one
      // launches.
      await world.pass(1);
    }
    expect(phone.money).toBe(3750);
  });

  /** Both have worn engines, from an old save; the phone stays open while the tablet is played and closed. */
  async function openBesideAnother(playTablet: (tablet: Device) => void, inRace = false) {
    const kit = await testWorld();
    const phone = await kit.world.player(20_000, { storage: { zq_dmgs: { hatch: { d: 0.25 }, m2: { d: 0.5 } } } });
    const tablet = await kit.world.secondDevice(phone);
    await kit.world.pass(15);
    // The race starts before the tablet saves, so the phone meets the conflict at a time when it
    // cannot restart.
    if (inRace) phone.game.go('game');
    playTablet(tablet);
    // This puts the server one save ahead of the open phone, whose next push is bound to conflict.
    await tablet.push();
    tablet.close();
    return { ...kit, phone, tablet };
  }
  type Device = Awaited<ReturnType<typeof openBesideAnother>>['phone'];
  const engine = ({ game: { S, UPG } }: Device) => [S.dmg, S.blockCracked, UPG.motor];

  // Each row gives what the tablet does, what the phone then does, the engine as damage, crack and
  // stage, and the coins. Both engines start at 0.25. Wear adds up, so 0.25 + 0.125 + 0.125 is
  // 0.5, but it ends at 1 where 0.25 + 0.5 + 0.5 would exceed it.
  test.each<[string, (tablet: Device) => void, (phone: Device) => unknown, unknown[], number]>([
    ['a repair', (tablet) => tablet.earn(10), (phone) => phone.repair(4000), [0, false, 0], 16_010],
    [
      'a repair before a transfer code of its own account',
      (tablet) => tablet.earn(10),
      async (phone) => {
        phone.repair(4000);
        phone.game.mergeOwnSave(await phone.world.profileOf(phone));
      },
      [0, false, 0],
      16_010,
    ],
    ['a stage', (tablet) => tablet.earn(10), (phone) => phone.buyStage(600), [0.25, false, 1], 19_410],
    ['wear', (tablet) => tablet.wear(0.125), (phone) => phone.wear(0.125), [0.5, false, 0], 20_000],
    [
      'more wear than an engine stands',
      (tablet) => tablet.wear(0.5),
      (phone) => phone.wear(0.5),
      [1, false, 0],
      20_000,
    ],
    [
      'wear after a repair that both have paid',
      (tablet) => tablet.repair(4000),
      (phone) => {
        // Both repairs are charged, 20,000 - 4000 - 4000 = 12,000, though the engine was mended
        // only once in effect. The wear after them counts in full.
        phone.repair(4000);
        phone.wear(0.5);
      },
      [0.5, false, 0],
      12_000,
    ],
    [
      'a light repair, which mends no block that has cracked elsewhere,',
      (tablet) => {
        tablet.game.S.blockCracked = true;
        // The server's engine stands at 0.75. The phone's light repair takes away the 0.25 it knew
        // of, which leaves 0.5, and the crack it never saw stays.
        tablet.wear(0.5);
      },
      (phone) => phone.repair(100),
      [0.5, true, 0],
      19_900,
    ],
  ])('%s on a device that was open beside another holds on both', async (_, there, here, expected, coins) => {
    const { world, phone, tablet } = await openBesideAnother(there);
    await here(phone);
    await world.pass(90);
    phone.close();
    tablet.launch();
    await world.pass(60);
    expect([engine(phone), phone.money, phone.restarts]).toEqual([expected, coins, 1]);
    expect([engine(tablet), tablet.money]).toEqual([expected, coins]);
  });

  test.each([
    ['goes on', false],
    ['is killed', true],
  ])(
    'repairs on both hold when the conflict has to wait for the end of a race, and the game then %s',
    async (_, killed) => {
      const { world, phone, tablet } = await openBesideAnother((device) => {
        // Paint on the spare car is a change only the tablet makes. It shows later that the
        // phone's conflict over one engine does not overwrite another car's record.
        device.game.gemGarKaydi('m2').u.paint = 7;
        device.repair(4000);
      }, true);
      await phone.push();
      phone.wear(0.5);
      await phone.push();
      phone.repair(300);
      // Only this wear comes after the last repair, so 0.125 is all that may remain. Both repairs
      // are paid: 20,000 - 4000 - 300 = 15,700.
      phone.wear(0.125);
      await phone.push();
      if (killed) phone.launch();
      else phone.game.go('menu');
      await world.pass(60);
      phone.close();
      tablet.launch();
      await world.pass(60);
      for (const device of [phone, tablet]) {
        const spare = [device.game.GAR_ALL.m2?.u.paint, device.game.dmgOf('m2').d];
        expect([engine(device), spare, device.money]).toEqual([[0.125, false, 0], [7, 0.5], 15_700]);
      }
    },
  );

  test('a repair is not undone by a device whose own, of less damage, no save has told yet', async () => {
    const { world, network, phone, tablet } = await openBesideAnother((device) => device.wear(0.5));
    network.fate = ({ path }) => (path === 'save' ? 'lose request' : 'pass');
    phone.repair(100);
    phone.launch();
    await world.pass(30);
    // The phone has learned of the tablet's wear without sending a save: 0.25 + 0.5, less the 0.25
    // it has mended, is 0.5. Its own repair is still unknown to the server.
    expect(engine(phone)).toEqual([0.5, false, 0]);
    phone.close();
    await world.pass(1);
    network.fate = () => 'pass';
    tablet.launch();
    await world.pass(30);
    tablet.repair(4000);
    await tablet.push();
    phone.launch();
    await world.pass(60);
    // The full repair covers the 0.5 that the phone had worked out for itself. Both repairs are
    // charged: 20,000 - 100 - 4000 = 15,900.
    expect([engine(phone), phone.money]).toEqual([[0, false, 0], 15_900]);
  });

  test('a repair is not undone by a device that is in a race, sends its save, and never takes the repair in', async () => {
    const { world, phone, tablet } = await openBesideAnother((device) => device.repair(4000), true);
    for (let saves = 0; saves < 3; saves++) await phone.push();
    // Emptying the storage ends the phone's part in the story. If its pushes had brought the
    // damage back, nothing could correct it later, and the tablet would find it.
    phone.storage.clear();
    tablet.launch();
    await world.pass(60);
    expect([engine(tablet), tablet.money]).toEqual([[0, false, 0], 16_000]);
  });

  test.each([false, true])('what both have bought is paid once, also in a race: %s', async (inRace) => {
    const { world, phone, tablet } = await openBesideAnother((device) => {
      device.getCar('m2', 6000);
      device.buyStage(600);
    }, inRace);
    if (inRace) await phone.push();
    phone.getCar('m2', 5000);
    phone.buyStage(700);
    // The only purchase the tablet has not made. The car and the first stage stand at the prices
    // the server recorded first, 6000 and 600, and the phone's own 5000 and 700 for them are given
    // up.
    phone.buyStage(1000);
    await phone.push();
    phone.game.go('menu');
    await world.pass(90);
    phone.close();
    tablet.launch();
    await world.pass(60);
    const bought = { money: 20_000 - 6000 - 600 - 1000, cars: ['hatch', 'm2'], levels: [] };
    expect([phone, tablet].map((device) => [holdings(device), device.game.UOWN.motor])).toEqual([
      [bought, 2],
      [bought, 2],
    ]);
  });

  test('gems do not pay for what the other has bought with coins, which comes at once instead', async () => {
    const { world, phone, tablet } = await openBesideAnother((device) => device.buyStage(600));
    await world.giveGems(phone, 50);
    // The gift of gems is known only to the server, so the phone's balance is set by hand to let
    // the purchase begin.
    phone.game.GEMS.bal = 50;
    phone.game.gemBuyItem({ kind: 'upg', id: 'motor', lvl: 1 }, 600, () => {}, '', 0);
    await world.pass(3);
    tablet.launch();
    await world.pass(3.5);
    // The stage is there for the 600 coins the tablet paid, all 50 gems remain, and no gem
    // purchase is left pending.
    for (const { game, money } of [phone, tablet])
      expect([game.UOWN.motor, money, game.GEMS.bal, game.gemBekOku()]).toEqual([1, 19_400, 50, {}]);
  });

  test('a newer save is taken while the game loads, but not twice within two minutes', async () => {
    const { world, phone, tablet, events } = await twoDevices(4000);
    // The first launch restarts to take the newer save. The second comes seconds later and may not
    // restart again, so the phone stays at 4100 although the server has 4200.
    for (const restarts of [1, 1]) {
      tablet.earn(100);
      await tablet.push();
      phone.launch();
      await world.pass(4);
      expect([phone.money, phone.restarts]).toEqual([4100, restarts]);
    }
    expect([events(), phone.game.EVT.seen.has('acuz_tekrar')]).toEqual([expect.arrayContaining(['rst_409a']), true]);
  });

  test('in turns for a week over a bad network, both end with all that was earned, bought and won', async () => {
    const { world, server, network, phone, tablet } = await twoDevices(4000);
    const cars = ['m2', 'r34', 'golf', 'golf8', 'sahin', 'evo8', 'supra'];
    let requests = 0;
    phone.close();
    tablet.close();
    for (const [day, car] of cars.entries()) {
      const device = day % 2 ? tablet : phone;
      // Every third request is spoiled, and the kinds of fault take turns, so the week meets them
      // at changing points of a session.
      network.fate = () => (++requests % 3 ? 'pass' : FAULTS[(requests / 3) % FAULTS.length]);
      device.launch();
      await world.pass(100);
      device.earn(1000);
      device.getCar(car);
      device.game.markDone('sehir', day);
      await world.gift(device, 50);
      await world.pass(50);
      device.spend(300);
      await world.release();
      await world.pass(200);
      device.close();
      // Messages held back during the closing are delivered only now, after the device has gone.
      await world.release();
      await server.pass(86_000);
    }
    await comeToRest(world, [phone, tablet]);
    // Each of the seven days brings 1000 earned and 50 given, less 300 spent, which is 750. Both
    // devices must reach 4000 + 5250 = 9250.
    const all = { money: 4000 + 7 * 750, cars: [...cars, 'hatch'].sort(), levels: [...cars.keys()] };
    expect([holdings(phone), holdings(tablet)]).toEqual([all, all]);
  });
});

describe('after a restored backup', () => {
  test.each([
    ['knows nothing of what the other has bought since', false],
    ['has it too', true],
  ])('no car is free when the first device to save %s', async (_, inStep) => {
    const { world, server, phone, tablet } = await twoDevices(100_000);
    const backup = join(server.stores.env.DATA_DIR, 'backup');
    await server.operate('backup', backup);
    phone.close();
    tablet.getCar('m2', 6000);
    // Five pushes carry the tablet's revision well past the one in the backup, so the restored
    // server is behind it.
    for (let saves = 0; saves < 5; saves++) await tablet.push();
    tablet.close();
    if (inStep) {
      phone.launch();
      await world.pass(60);
      phone.close();
    }
    await world.pass(60);
    await server.operate('restore', backup);
    await server.restart();

    // The phone is the first to save to the restored server, which has forgotten the tablet's car
    // and the 6000 paid for it.
    phone.launch();
    await world.pass(30);
    phone.getCar('r34', 60_000);
    await phone.push();
    phone.close();
    for (const device of [tablet, phone]) {
      device.launch();
      await world.pass(60);
      device.close();
      await world.pass(1);
    }
    // Both cars are paid for: 100,000 - 6000 - 60,000 = 34,000. A free m2 would leave 40,000.
    const all = { money: 34_000, cars: ['hatch', 'm2', 'r34'], levels: [] };
    expect([phone, tablet].map(holdings)).toEqual([all, all]);
  });
});

describe('the pace', () => {
  test('ten requests in 2 s make one push; later ones keep 15 s apart, four in a minute', async () => {
    const { world, timesOf } = await testWorld();
    const { game } = await world.player();
    await world.pass(79);
    for (let n = 0; n < 10; n++) {
      game.cloudHizli();
      await world.pass(0.2);
    }
    // Only the opening save has gone out so far. The ten requests are still being gathered, and
    // leave as the single push at 102.5 below.
    expect(timesOf('save')).toEqual([20.1]);
    await world.pass(1);
    for (let n = 0; n < 62; n++) {
      // The service cycle, at 135 s, is to find nothing to send.
      if (n < 29 || n > 32) game.cloudHizli();
      await world.pass(1);
    }
    // The first four pushes are 15 seconds apart. The fifth would be due at 162.5 by that rule,
    // but four have already gone within the minute since 102.5, so it waits until that minute is
    // over, at 162.55.
    expect(timesOf('save').slice(1)).toEqual([102.5, 117.5, 132.5, 147.5, 162.55]);
  });

  test('a level sends its save only once it is left', async () => {
    const { world, timesOf } = await testWorld();
    const phone = await world.player();
    await world.pass(29);
    phone.game.go('game');
    phone.earn(5);
    await world.pass(20);
    phone.game.go('menu');
    await world.pass(10);
    // No save falls into the 20 seconds of the level. The 5 coins leave with the second push,
    // after the return to the menu.
    expect(timesOf('save')).toEqual([20.1, 76.5]);
  });

  test('coins earned after six pushes in a minute leave with the closing game, and reach the next device', async () => {
    const { world, phone, tablet } = await twoDevices(10_000);
    tablet.close();
    phone.launch();
    await world.pass(90);
    // Six pushes use up what the pace allows in a minute, so the 500 coins can leave in time only
    // if closing is exempt from it.
    for (let n = 0; n < 6; n++) await phone.push();
    phone.earn(500);
    phone.close();
    tablet.launch();
    await world.pass(60);
    tablet.spend(30);
    tablet.close();
    phone.launch();
    await world.pass(60);
    expect([tablet.money, phone.money]).toEqual([10_470, 10_470]);
  });

  test('leaving pushes at once: not from a page that is young and untouched, nor in a restart', async () => {
    const { world, network } = await testWorld();
    const phone = await world.player();
    async function leaveAfter(act: () => unknown) {
      phone.launch();
      await world.pass(5);
      act();
      // Both counts are taken just before closing, so that requests from the launch are not
      // mistaken for the farewell push.
      const [pushes, requests] = [network.to('save').length, phone.sent.length];
      phone.close();
      await world.pass(0);
      const push = phone.sent.slice(requests).find(({ body }) => String(body).includes('"mz"'));
      return [network.to('save').length - pushes, push?.keepalive, phone.storage.getItem('zq_cloud_kirli')];
    }
    // Nothing is sent from an untouched page, but the mark in the storage stays, so the next
    // launch knows that a change is still unsent. A push that succeeds removes it.
    expect(await leaveAfter(() => {})).toEqual([0, undefined, '1']);
    expect(await leaveAfter(() => phone.game.gencEylem())).toEqual([1, true, null]);
    // The page is in use here, but a restart is under way, and a push from it would interfere with
    // the state the new page is to load.
    expect(await leaveAfter(() => [phone.game.gencEylem(), phone.game.yenilemeUygula(() => {})])).toEqual([
      0,
      undefined,
      '1',
    ]);
    // Browsers limit the body of a keepalive request to 64 KiB. A save swollen by 60,000
    // characters is therefore sent as an ordinary request, which the last value but one shows.
    const swell = () => (phone.game.STAT.tr['x'.repeat(60_000)] = 1);
    expect(await leaveAfter(() => [phone.game.gencEylem(), swell()])).toEqual([1, false, null]);
  });
});

test.each([
  [12, { devices: 1 }],
  [5, { devices: 2 }],
  [2, { devices: 3 }],
  [3, { devices: 2, atOnce: true }],
  [6, { devices: 1, guessing: true }],
  [3, { devices: 2, guessing: true }],
])(
  '%i random histories of %o lose nothing, and pay nothing twice',
  async (numRuns, setting) => {
    // One server serves all runs of a row, and each row gets a new one.
    const { server } = await testWorld();
    // The fixed seed repeats the same histories on each run, so a failure can be replayed.
    // endOnFailure reports the first failing history as it is, without the long search for a
    // smaller one. With faults of 0.4 the network is much worse than in the scripted week.
    await fc.assert(histories(server, { ...setting, faults: 0.4 }), { numRuns, seed: 1, endOnFailure: true });
  },
  900_000,
);
