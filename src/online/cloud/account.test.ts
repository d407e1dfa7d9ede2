/*
 * Runs whole simulated devices against a simulated server and checks what becomes of the account:
 * how it is made, found again, lost, replaced and restored, and what the first question and the
 * telemetry send. Each test builds its own world, scripts the fate or the answer of coming
 * requests, lets seconds pass, and then reads the game's state, the storage and the log of
 * requests. A fate has to be set before the time passes in which its request goes out. Launching a
 * device again keeps its storage, while asking the world for a device a second time stands for a
 * fresh install.
 */
import { describe, expect, test, vi } from 'vitest';
import type { Device } from '../../../tests/bench/devices/world';
import { middleOf } from '../../core/geometry';
import { PHONE, testWorld } from './world.fixture';

/**
 * Copies the storage into a plain object, so that two moments can be compared as a whole, keys
 * that should not be there included. The fallback to an empty key is for the type alone, as key(i)
 * is null only outside the length.
 */
const contents = ({ storage }: Device) =>
  Object.fromEntries(
    Array.from({ length: storage.length }, (_, i) => [storage.key(i), storage.getItem(storage.key(i) ?? '')]),
  );

describe('getting an account', () => {
  test('a new player registers once, with the code of his invitation; after a restart he saves at 20.2 s', async () => {
    const { world, timesOf, lastBody } = await testWorld();
    const device = await world.device({ query: '?ref=ab12cd99' });
    await world.pass(10);
    const { uid } = device.game.CLOUD;
    // The code in the link has eight characters, of which the first six are sent, in capitals. The
    // stored copy is gone once the registration has gone through.
    expect([lastBody('register'), device.storage.getItem('zq_ref')]).toEqual([{ ref: 'AB12CD' }, null]);
    device.launch();
    await world.pass(30);
    // The second launch comes at 10 s, so a save 20.2 s into it stands at 30.2 on the world's
    // clock. The single 2.5 shows that the restart did not register again.
    expect([device.game.CLOUD.uid, timesOf('register'), timesOf('save')]).toEqual([uid, [2.5], [30.2]]);
  });

  test('a late answer to an earlier registration does not swap the account', async () => {
    const { world, network } = await testWorld();
    // The first registration reaches an answer that is kept back. The second, started by hand at
    // 25 s, is answered at once and sets the uid; only then does release() deliver the older
    // answer, which must change neither memory nor storage.
    network.next('register', 'hold answer');
    const { game } = await world.device();
    await world.pass(25);
    game.cloudRegister();
    await world.pass(0);
    const { uid } = game.CLOUD;
    await world.release();
    expect(network.to('register')).toHaveLength(2);
    expect([game.CLOUD.uid, game.getS('zq_cloud')]).toEqual([uid, expect.objectContaining({ u: uid })]);
  });

  test('who closes the game before a taken name is refused has a free one at the next start, and gets notices', async () => {
    const { world, server, network } = await testWorld();
    await server.register({ nick: 'Taken' });
    // With this answer the refusal of the name is lost, so the next launch starts with the taken
    // name still in storage.
    network.next('presence', 'lose answer');
    const device = await world.player(0, { storage: { zq_nick: { n: 'taken' } } });
    await server.operate('notice', device.game.CLOUD.uid, 'Selam');
    device.launch();
    await world.pass(100);
    const { n } = device.game.NICK;
    // The server holds 'Taken' and the device 'taken': names that differ only in case count as the
    // same, hence the comparison in lower case.
    expect(n.toLowerCase()).not.toBe('taken');
    expect(network.to('presence').at(-1)?.answer).toMatchObject({ nick: n, msg: [{ tr: 'Selam' }] });
  });

  test('a browser takes no anchor from its link', async () => {
    const { world, network } = await testWorld();
    // Only the query of PHONE is passed on, not the rest of what makes the device the app.
    await world.player(0, { query: PHONE.query });
    expect(JSON.stringify(network.requests)).not.toContain('phone-1234');
  });

  test('a reinstalled app finds its account again, and gets no start money on top', async () => {
    const { world, network, events } = await testWorld();
    const before = await world.player(7000, PHONE);
    // The app asks for an account by its anchor before it registers. The 404 is the word that
    // there is none, and only that lets it make one.
    expect(network.to('recover').map(({ status }) => status)).toEqual([404]);
    before.close();
    const after = await world.device(PHONE);
    await world.pass(30);
    expect([after.game.CLOUD.uid, after.money, after.restarts]).toEqual([before.game.CLOUD.uid, 7000, 1]);
    // Still the one registration of the first install: the second got its uid and its 7000 coins
    // by recovery, with one restart to load them.
    expect(network.to('register')).toHaveLength(1);
    expect(events()).toContain('rst_recover');
  });

  test("reinstalled after a transfer, it finds the account that it has taken over, and not the phone's first", async () => {
    const { world } = await testWorld();
    const old = await world.player(7000);
    const phone = await world.player(100, PHONE);
    // From here the phone plays the old device's account, and the 30 s that follow give it time to
    // tell the server. The balances differ, 100 against 7000, so the last check shows which
    // account was found.
    phone.game.applyLinkedSave(await world.profileOf(old));
    await world.pass(30);
    phone.close();
    const reinstalled = await world.device(PHONE);
    await world.pass(30);
    expect([reinstalled.game.CLOUD.uid, reinstalled.money]).toEqual([old.game.CLOUD.uid, 7000]);
  });

  test('while the server does not say that the anchor is unknown, it is asked ever more rarely and no account is made', async () => {
    const { world, network, timesOf } = await testWorld();
    network.fate = ({ path }) => (path === 'recover' ? 'lose request' : 'pass');
    const { game } = await world.device(PHONE);
    await world.pass(46);
    // The gaps between the questions grow from 1.5 s to 3 s and then 38 s. Lost requests prove
    // nothing about the anchor, so the game goes on waiting and does not register.
    expect([timesOf('recover'), game.recBekliyor(), game.recKilit()]).toEqual([[2.5, 4, 7, 45], true, true]);

    // Neither a 200 that names no account nor a 429 says that the anchor is unknown, so no
    // registration may follow from them.
    world.answer('recover', 200, {});
    world.answer('recover', 429, { retry: 2000 });
    await world.pass(400);
    // The 429 asks for 2000 s. Even if it came at the very start of the 400 s, 1600 s or 1,600,000
    // ms are left, which is above the bound; an ordinary retry would be due far sooner.
    expect(game.REC.next - world.now).toBeGreaterThan(1_500_000);
    expect(network.to('register')).toEqual([]);
  });
});

describe('an account that the server no longer knows', () => {
  // Taps the middle of the button through the window's own handler, so the position of the button
  // is tested along with the choice.
  const choose = ({ game }: Device, button: 'GPG_YES' | 'GPG_NO') =>
    game.lostAccountWindow.tap?.(middleOf(game[button]));
  const asks = ({ game }: Device) => game.lostAccountWindow.open?.();

  test('may be deleted on another device: nothing of it is sent any more, and a new one takes over all that is here', async () => {
    const { world, network } = await testWorld();
    const phone = await world.player(7000, PHONE);
    const tablet = await world.secondDevice(phone);
    await world.pass(15);
    await world.askAs(tablet, 'DELETE', 'me');
    tablet.close();
    phone.getCar('m2');
    await phone.push();
    expect([asks(phone), network.to('save').at(-1)?.status]).toEqual([true, 401]);

    choose(phone, 'GPG_NO');
    phone.earn(30);
    // Counted after the refused push, so that any save sent later shows, be it in the running game
    // or after the relaunch. The question must be open again by then, although it was answered
    // with no.
    const sent = network.to('save').length;
    await world.pass(60);
    phone.launch();
    await world.pass(60);
    expect([asks(phone), network.to('save').length]).toEqual([true, sent]);

    const { uid } = phone.game.CLOUD;
    choose(phone, 'GPG_YES');
    await world.pass(60);
    expect(phone.game.CLOUD.uid).not.toBe(uid);
    // The new account starts from what is on the phone: 7000 and the 30 won after the refusal, and
    // the car bought before it. The next check reads the same from the server.
    expect([asks(phone), phone.money, phone.game.CARS_OWN.m2]).toEqual([false, 7030, 1]);
    expect(await world.profileOf(phone)).toMatchObject({ money: 7030, save: { cars: { m2: 1 } } });
  });

  test('may be back an hour later, and then takes what was won meanwhile', async () => {
    const { world } = await testWorld();
    const phone = await world.player(7000);
    // Only this one answer is a refusal. The account is still on the server, so a later push with
    // the same login can succeed.
    world.answer('save', 401, { error: 'auth' });
    phone.earn(30);
    await phone.push();
    expect(asks(phone)).toBe(true);
    choose(phone, 'GPG_NO');
    await world.pass(3600);
    phone.earn(5);
    await phone.push();
    // The money is read from the server: 7000 + 30 + 5. The 30 coins won before the refusal and
    // the 5 won an hour later arrive together.
    expect([asks(phone), (await world.askAs(phone, 'GET', 'purchases')).money]).toEqual([false, 7035]);
  });

  test('takes this device back by a transfer code from another, with what it has won here', async () => {
    const { world } = await testWorld();
    const phone = await world.player(7000);
    const tablet = await world.secondDevice(phone);
    // The server does not know this token, so the push is refused although the account exists and
    // the tablet still plays it.
    phone.game.CLOUD.token = 'a'.repeat(64);
    phone.earn(30);
    await phone.push();
    expect(asks(phone)).toBe(true);
    // Of the profile only the token is taken; the balance here stays and is pushed with the new
    // login. That is why the 30 coins won under the refused one survive.
    phone.game.mergeOwnSave(await world.profileOf(tablet));
    await world.pass(60);
    expect([phone.restarts, asks(phone), phone.money]).toEqual([1, false, 7030]);
  });
});

describe('restoring', () => {
  async function twoPlayers() {
    const kit = await testWorld();
    const friend = await kit.world.player(300, { storage: { zq_cars: { m2: 1 }, zq_stat: { wins: 2 } } });
    const storage = {
      zq_nick: { n: 'Veteran' },
      zq_stat: { wins: 100, tr: { kariyer: 1 } },
      zq_lvrank: { sehir: 'S' },
      zq_ligtop: { ends: 1, top: [], me: { rank: 1, p: 95 } },
    };
    const phone = await kit.world.player(90_000, { storage });
    // Closed before its profile is read, the friend's game can push nothing more that would make
    // the profile's revision out of date.
    friend.close();
    return { ...kit, phone, profile: await kit.world.profileOf(friend) };
  }

  test("another account takes nothing of this phone's, also in a mission's car and with a reply under way", async () => {
    const { world, network, phone, profile } = await twoPlayers();
    phone.spend(10);
    phone.game.spReplayQueue('sehir', 0, false, 0);
    for (let times = 0; times < 3; times++) await phone.push();
    // Three pushes have been answered by now and the fourth is still under way when the account
    // changes. Its answer belongs to the old account and must leave the new one's revision and
    // money alone.
    network.next('save', 'hold answer');
    await phone.push();
    phone.storage.setItem('zq_prog_lost', '1');
    phone.game.lendCar('devriye');
    phone.game.applyLinkedSave(profile);
    await network.release();
    await world.pass(0);

    const { CLOUD, CARS_OWN, STAT, NICK, LVR, HARC, SP_REPLAY_PENDING, progressLost } = phone.game;
    expect([CLOUD.uid, CLOUD.rev, phone.money, CARS_OWN]).toEqual([profile.uid, profile.rev, 300, { m2: 1 }]);
    // Fields that the friend's save lacks must come out empty and not keep the phone's values: tr,
    // the name and the ranks are such fields.
    expect([STAT.wins, STAT.tr, NICK.n, LVR, HARC, SP_REPLAY_PENDING]).toEqual([2, {}, '', {}, [], []]);
    expect([CLOUD.makbuzlar, progressLost(), phone.game.getS('zq_ligtop')]).toEqual([[], false, null]);
  });

  test('a storage that fills up halfway keeps the old profile whole, and the player is told', async () => {
    const { world, phone, profile } = await twoPlayers();
    const before = contents(phone);
    // Refuses the cars only when the text holds the friend's m2. The write fails in the middle of
    // the restore, while putting back the phone's own cars is still possible.
    phone.storage.refuses = (key, text) => key === 'zq_cars2' && text.includes('m2');
    expect(phone.game.applyLinkedSave(profile)).toBe(false);
    await world.pass(0);
    expect(contents(phone)).toEqual(before);
    expect([phone.restarts, phone.game.CLOUD.kilit, phone.game.STAT.wins]).toEqual([0, false, 100]);
    expect(phone.game.TOAST.note).toContain('yazılamadı');
  });

  test('a save of an old build is brought into range, with what the account has bought on top', async () => {
    const { world } = await testWorld();
    const device = await world.device({ storage: { zq_tos: '{"v":2,"t":5}' } });
    // The old shape: one damage record for the current car, progress as a number and a name that
    // is too long. It becomes damage by car, prog 2 becomes the finished races 0 and 1, and the
    // name is cut from 20 to 14 characters.
    const save = {
      nick: 'N'.repeat(20),
      car: 'golf8',
      cars: { golf8: 5000 },
      dmg: { d: 0.5, p: true },
      prog: { sehir: 2 },
      done: { dag: [4] },
      tos: { v: 1, t: 9 },
    };
    // Bought things are added to the save without replacing what it has: golf8 keeps its 5000 and
    // m2 is entered as 1. Ids that the game does not know are dropped.
    const ents = { noads: 1, gems: 12, cars: ['golf8', 'm2', 'unknown'], skins: ['rs6c8_polis', 'unknown'] };
    device.game.applyLinkedSave({ uid: 'abcdef', token: 't', money: 12_345_678.4, updated_at: 7, save, ents });
    // Each value is stored under its key with a 2 added, and the part before the first | is the
    // value itself. The money, 12,345,678.4, is cut to the highest balance, 9,999,999.
    expect(
      ['zq_money', 'zq_cars', 'zq_dmgs', 'zq_skin', 'zq_noads', 'zq_gems'].map(
        (key) => contents(device)[`${key}2`]?.split('|')[0],
      ),
    ).toEqual([
      '9999999',
      '{"golf8":5000,"m2":1}',
      '{"golf8":{"d":0.5,"p":1,"b":0}}',
      '{"own":{"rs6c8_polis":1},"eq":{"rs6c8":"rs6c8_polis"}}',
      '1',
      '12',
    ]);
    expect(device.game.getS('zq_spretro2')).toMatchObject({ done: { dag: [4], sehir: [0, 1] } });
    expect(device.game.getS('zq_nick')).toMatchObject({ n: 'N'.repeat(14) });
    // The profile has no rev, so its updated_at of 7 serves as the revision. The newer version 2
    // of zq_tos stays, although the save's version 1 has the later t.
    expect(contents(device)).toMatchObject({ zq_rev: '7', zq_car: 'golf8', zq_tos: '{"v":2,"t":5}' });
  });
});

describe("the launch's first question", () => {
  test('hands the entitlements on once, and is asked again only if no answer came', async () => {
    const { world, network } = await testWorld();
    const device = await world.player();
    network.next('purchases', 'lose answer');
    device.launch();
    await world.pass(10);
    const gemBek = ['m2', 'hatch', 'unknown'].map((id) => ({ kind: 'car', id, coins: 40 }));
    world.answer('purchases', 200, { ok: 1, ents: { cars: ['r34'], gems: 7, gemBek } });
    await world.pass(200);
    expect([device.game.CARS_OWN.r34, device.game.GEMS.bal]).toEqual([1, 7]);
    expect(device.storage.getItem('zq_gembek')?.match(/car:\w+/g)).toEqual(['car:m2']);
    // One question whose answer was lost and one that was answered; the rest of the 200 s brings
    // no third.
    expect(network.to('purchases')).toHaveLength(2);
  });

  test('a call of the service cycle that throws does not stop the push', async () => {
    const { world, network } = await testWorld();
    const { game } = await world.player();
    const logged = vi.spyOn(console, 'error').mockImplementation(() => {});
    const refuse = () => {
      throw new Error('broken');
    };
    // Makes one call of the cycle throw. The push must still go out, and the error is logged a
    // single time.
    game.cloudRegister.define(refuse, { replace: true });
    game.CLOUD.dirty = true;
    await world.pass(45);
    expect([network.to('save').length, logged.mock.calls.length]).toEqual([2, 1]);
    logged.mockRestore();
  });
});

describe('telemetry', () => {
  test('each event counts once, and after 40 in the buffer none for the rest of the launch', async () => {
    const { world, events } = await testWorld();
    const { game } = await world.device();
    // n >> 1 halves the number, so 90 calls give e0 to e44, each twice. Those 45 names alone are
    // more than the 40 that are kept, and 'later' shows that sending the buffer does not open it
    // again.
    for (let n = 0; n < 90; n++) game.ev(`e${n >> 1}`);
    await world.pass(61);
    game.ev('later');
    await world.pass(300);
    expect([events().length, new Set(events()).size, events()[0]]).toEqual([40, 40, 'boot']);
  });

  // A value of the wrong type or out of range gives u for its own field and leaves the others
  // readable. 300 MB falls into the 256 step. The model 'constructor' is a name that every plain
  // object inherits, and must not be taken for a known brand. The last report is valid JSON but
  // 5002 characters long, and is refused like the list.
  test.each([
    ['{"crash":true,"prio":2,"low":false,"availMb":300,"model":" REDMI Note"}', 'v1 d1 p2 l0 m256 b_xiaomi'],
    ['{"crash":1,"prio":3,"availMb":-1,"model":"constructor"}', 'v1 du pu lu mu b_diger'],
    ['{"availMb":4096}', 'v1 du pu lu m4g b_unknown'],
    ['[]', 'bozuk'],
    [`{}${' '.repeat(5000)}`, 'bozuk'],
  ])('the report of a crash is summed up (%#)', async (report, summary) => {
    const { world, events } = await testWorld();
    await world.device({ bridges: { ZQDIAG: { crashInfo: () => report } } });
    await world.pass(7);
    expect(events()).toEqual(['rst_crash', 'rs_menu', ...summary.split(' ').map((key) => `cr_${key}`)]);
  });
});
