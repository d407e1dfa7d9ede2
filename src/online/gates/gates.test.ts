/*
 * Checks what may keep a player from racing or from the whole game: a missing proof that the
 * server can be reached, a lock, maintenance, an app that is too old, and a campaign's one-time
 * gate. Most tests set the server's state with server.operate, let simulated time pass so that the
 * device learns of it, and then read GATE.kapi, which is true while a gate is up. The order
 * matters: what is set before a device launches is met at its start, what is set later has to come
 * with a save or a poll. Stored keys are read where a gate must outlive a restart or must not come
 * back.
 */
import { describe, expect, test, vi } from 'vitest';
import { fieldsOf } from '../../core/json';
import type { Manifest } from '../../rules/wire/status';
import { appOfBuild, MANIFEST, servicesWorld, tapGate } from '../services.fixture';

const HOUR = 3_600_000;

describe('no server, no race', () => {
  /** A player whose proof has run out in a race, and a start that has to wait. */
  async function waitingStart() {
    const scene = await servicesWorld();
    const device = await scene.player();
    const { game } = device;
    game.go('game');
    // Drops the proof that the player's start has brought, so that the next require has to ask.
    game.playNetReset();
    const start = vi.fn();
    // The start has asked for the manifest too, so probed counts from here.
    const probes = scene.network.to(MANIFEST).length;
    // It hands itself over as what is to be called once the proof is there. A start that waits
    // thus runs through the same check again, and start is called when that grants it, at once or
    // later.
    const require = (): boolean => {
      const granted = game.playNetRequire(require);
      if (granted) start();
      return granted;
    };
    return { ...scene, device, game, start, require, probed: () => scene.network.to(MANIFEST).length - probes };
  }

  test('a save is proof for a minute, and a start then asks nothing', async () => {
    const { world, network, device, require, probed } = await waitingStart();
    await device.push();
    // From here on no request gets through, so a true can come from the save's proof alone.
    network.fate = () => 'lose request';
    await world.pass(59);
    expect([require(), probed()]).toEqual([true, 0]);
    // That makes 60 s since the save, and the proof no longer holds at exactly a minute.
    await world.pass(1);
    expect(require()).toBe(false);
  });

  // The third column is how often the start may run once the held answer comes. What happens
  // during the wait decides it: a start must not throw the player into a race after he has gone
  // elsewhere.
  test.each([
    ['goes on by itself', () => {}, 1],
    ['is dropped when the player moves on', (game) => game.navPush('levels'), 0],
    ['is dropped behind a gate', (game) => game.kilitAc(), 0],
    ['is dropped when the network has changed', (game) => game.playNetReset(), 0],
  ] satisfies [string, (game: Awaited<ReturnType<typeof waitingStart>>['game']) => unknown, number][])(
    'a start that waits %s',
    async (_, meanwhile, starts) => {
      const { world, network, game, start, require } = await waitingStart();
      network.next(MANIFEST, 'hold answer');
      expect([require(), game.TOAST.note]).toEqual([false, 'sunucuya bağlanıyor…']);
      // Half the 1.2 s after which the second mirror would be asked, so the held answer is the one
      // that decides.
      await world.pass(0.6);
      meanwhile(game);
      await world.release();
      expect(start).toHaveBeenCalledTimes(starts);
      // Else the note would wait for the menu after the drive.
      expect(game.TOAST.ttl > 0).toBe(!starts);
    },
  );

  test('the note of the wait also goes when the player has tapped once more', async () => {
    const { world, network, game, require } = await waitingStart();
    network.next(MANIFEST, 'hold answer');
    require();
    await world.pass(0.6);
    // As every touch does.
    game.PLAY_NET.pending = null;
    await world.release();
    // The start was dropped, but the answer still counts as proof, so the next tap is granted
    // without a wait.
    expect([require(), game.TOAST.ttl]).toEqual([true, 0]);
  });

  test('a start that waits goes on although a new player gets an account meanwhile', async () => {
    const { world, network, game, start, require } = await waitingStart();
    const { uid, token } = game.CLOUD;
    // Begins the wait without an account and gives it back before the answer. Unlike a change of
    // network, this must not drop the start.
    Object.assign(game.CLOUD, { uid: '', token: '' });
    network.next(MANIFEST, 'hold answer');
    require();
    await world.pass(0.6);
    Object.assign(game.CLOUD, { uid, token });
    await world.release();
    expect(start).toHaveBeenCalledOnce();
  });

  test('a silent mirror gives way to the second after 1.2 s', async () => {
    const { world, network, game, start, require, probed } = await waitingStart();
    network.next(MANIFEST, 'hold request');
    require();
    await world.pass(1.19);
    expect(probed()).toBe(1);
    await world.pass(0.01);
    // The second mirror is asked at 1.2 s and its answer alone is enough for the start, while the
    // first is still silent.
    expect([probed(), game.PLAY_NET.source, start.mock.calls.length]).toEqual([2, 'pages', 1]);
  });

  test('what is no manifest proves nothing, and the next try within 2 s fails at once', async () => {
    const { world, game, start, require, probed } = await waitingStart();
    // Each of the two has one flaw: a hash of 63 digits instead of 64, and a version of 0. With
    // both mirrors answering like this, the start fails.
    world.answer(MANIFEST, 200, { vc: 547, sha256: 'a'.repeat(63) });
    world.answer(MANIFEST, 200, { vc: 0, sha256: 'a'.repeat(64) });
    require();
    await world.pass(1);
    expect(game.TOAST.note).toBe('Sunucuya bağlanılamadı — interneti kontrol et.');
    // Only a second has passed since the failed try. Nothing is left waiting and nothing has been
    // sent to the server, so the player has his answer at once.
    expect([require(), game.PLAY_NET.pending, probed(), start.mock.calls]).toEqual([false, null, 0, []]);
  });
});

test('a lock comes with a save, outlives an offline restart, and goes with the first launch after the unlocking', async () => {
  const { server, world, network, player } = await servicesWorld();
  const device = await player();
  const cancelMatch = vi.fn();
  // A lock also has to end a search for opponents, or a match could begin behind the gate.
  Object.assign(device.game.MP, { searching: true, cancelMatch });
  await server.operate('lock', 'Ada1', 'inceleme');
  await device.push();
  expect([device.game.GATE.kapi, device.game.KILIT.n, cancelMatch.mock.calls.length]).toEqual([true, 'inceleme', 1]);

  network.fate = () => 'lose request';
  device.launch();
  await world.pass(3);
  // The lock has been read from storage, as no request gets through. Not even a direct release of
  // the gate may lift it.
  device.game.gateRelease();
  expect([device.game.GATE.kapi, device.game.KILIT.n]).toEqual([true, 'inceleme']);

  network.fate = () => 'pass';
  await server.operate('unlock', 'Ada1');
  device.launch();
  await world.pass(3);
  // The stored lock must go as well, or the next offline start would bring it back.
  expect([device.game.GATE.kapi, device.storage.getItem('zq_kilit')]).toEqual([false, null]);
});

describe('maintenance', () => {
  test('only a sound block counts, whatever the date on the device', async () => {
    const { world, player } = await servicesWorld();
    const device = await player();
    const { game } = device;
    // The device's clock is three days off, more than the whole span in which an end is accepted.
    // Judged by that clock, the sound blocks would fail.
    device.clockError = 72 * HOUR;
    const sound = { on: 1, bitis: world.now + HOUR, id: 'a-1' };
    const counts = (change: object) => {
      game.bakimOku(fieldsOf<Manifest>({ bakim: { ...sound, ...change } }));
      return game.bakimAktif();
    };
    const ends = (hours: number) => ({ bitis: world.now + hours * HOUR });
    // The end may be 47 hours ahead or 5 hours past, but not 49 ahead or 7 past. An end that has
    // just gone by does not yet stop the maintenance.
    expect([{}, ends(47), ends(-5)].map(counts)).toEqual([true, true, true]);
    const unsound = [{ on: '1' }, { on: true }, ends(49), ends(-7), { id: 'a b' }, { id: 'x'.repeat(33) }, { id: 7 }];
    // The last sound block is still in force when the first of these is read, so an unsound one
    // must also end what was there before.
    expect(unsound.filter(counts)).toEqual([]);
  });

  test('it lets a race end, holds the save, and restarts the game with nothing lost', async () => {
    const { server, world, network, player } = await servicesWorld();
    const device = await player();
    device.game.go('game');
    await server.operate('maintenance', '30');
    // Long enough for the device to learn of the maintenance during the race. The saves are
    // counted only then, as earlier ones may still go out.
    await world.pass(300);
    const saves = network.to('save').length;
    device.earn(500);
    await world.pass(100);
    // The 500 earned are kept on the device: no gate during the race, but no save either.
    expect([device.game.GATE.kapi, network.to('save').length]).toEqual([false, saves]);
    device.game.go('menu');
    await world.pass(1);
    expect(device.game.GATE.kapi).toBe(true);

    await server.operate('maintenance', 'off');
    await world.pass(90);
    const { money } = await world.askAs(device, 'GET', 'purchases');
    // The money is compared on the device and on the server, since the held save has to arrive as
    // well as survive the restart.
    expect([device.restarts, device.game.GATE.kapi, device.money, money]).toEqual([1, false, 10_500, 10_500]);
  });

  test('six failed polls end it; a restart that never comes is tried thrice, and again by the button', async () => {
    const { server, world, network, player } = await servicesWorld();
    const ZQUPD = appOfBuild(431);
    await server.operate('maintenance', '30');
    const device = await player('Ada1', { bridges: { ZQUPD } });
    const { game } = device;
    // The maintenance is known from the launch, so the failed polls start from an active block.
    network.fate = () => 'lose request';
    await world.pass(150);
    expect([game.bakimAktif(), game.GATE.kapi]).toEqual([true, true]);
    await world.pass(35);
    // The block has ended, but restart is a mock that does nothing. The gate stays up over the old
    // game, and after three tries it is left to the player's button.
    expect([game.bakimAktif(), game.GATE.kapi, ZQUPD.restart.mock.calls.length]).toEqual([false, true, 3]);
    tapGate(device, game.bakimRstBtn(game.gateGeo()));
    await world.pass(1);
    expect(ZQUPD.restart).toHaveBeenCalledTimes(4);
  });
});

describe('the hard update gate', () => {
  async function withFloor(ZQUPD: object, storage = {}) {
    const scene = await servicesWorld();
    // The floor is set before the player launches, so the gate is decided at the start and can be
    // read without passing time.
    await scene.server.operate('oldest', 'apkmin', '400');
    return { ...scene, device: await scene.player('Ada1', { bridges: { ZQUPD }, storage }) };
  }

  // The floor is 400, and an app of exactly 400 passes. An exemption names the floor it was given
  // for, so 396 does not help against 400. Nor does the report time of 5 stored with it, although
  // far more than an hour has gone by since.
  test.each([
    ['rises before an older app', appOfBuild(399), {}, true],
    ['not before the oldest allowed', appOfBuild(400), {}, false],
    ['not where there is no store', { ...appOfBuild(399), store: undefined }, {}, false],
    ['not for one that is exempt', appOfBuild(399), { zq_kapimuaf: '400' }, false],
    ['but for one exempt from an older floor', appOfBuild(399), { zq_kapimuaf: '396', zq_kapibld: '5' }, true],
  ])('%s', async (_, app, storage, up) => {
    expect((await withFloor(app, storage)).device.game.GATE.kapi).toBe(up);
  });

  test('it stays when the store has opened, and lets the player in when that has not', async () => {
    const { world, device } = await withFloor(appOfBuild(399));
    const { game } = device;
    // The opened store has to come first, as the second round lifts the gate.
    for (const opens of [true, false]) {
      tapGate(device, game.sertBtn(game.gateGeo()));
      // An opened store shows as the game being hidden and then seen again. Without that, the tap
      // counts as failed, and the player is not kept behind a button that leads nowhere.
      if (opens) for (const hidden of [true, false]) device.setHidden(hidden);
      await world.pass(10);
      expect(game.GATE.kapi).toBe(opens);
    }
  });

  test('an hour after a report that the store shows no update, it lifts for good', async () => {
    const { server, world, device } = await withFloor(appOfBuild(399));
    await device.game.sertBildir();
    expect(await server.operate('feedback')).toContain('[KAPI apk399]');
    await world.pass(5);
    expect(device.game.GATE.kapi).toBe(true);
    // Moves the stored time of the report back instead of waiting an hour. The gate lifts at the
    // next check and stores the floor, 400, as the exemption.
    device.storage.setItem('zq_kapibld', String(world.now - HOUR));
    await world.pass(5);
    expect([device.game.GATE.kapi, device.storage.getItem('zq_kapimuaf')]).toEqual([false, '400']);
  });
});

describe('the one-time gate', () => {
  async function campaign() {
    const scene = await servicesWorld();
    await scene.server.operate('gate', '430');
    return { ...scene, device: await scene.world.device({ bridges: { ZQUPD: appOfBuild(429) } }) };
  }

  test('it shows for two minutes at most, is reported once, and never comes again', async () => {
    const { world, network, device } = await campaign();
    await world.pass(119);
    expect(device.game.GATE.kapi).toBe(true);
    await world.pass(2);
    expect(device.game.GATE.kapi).toBe(false);
    device.launch();
    await world.pass(5);
    // The mark of the first showing outlives the launch, so there is neither a second gate nor a
    // second report.
    expect([device.game.GATE.kapi, network.to('/api/gate-once/hit').length]).toEqual([false, 1]);
  });

  test('it goes when its campaign is withdrawn', async () => {
    const { server, world, device } = await campaign();
    await world.pass(1);
    await server.operate('gate', 'off');
    await world.pass(11);
    // The gate was seen for some seconds, so it counts as used up although it was withdrawn.
    expect([device.game.GATE.kapi, device.storage.getItem('zq_gate_once_v1')]).toEqual([false, '1']);
  });

  test.each([
    ['too late', 2.6, false],
    ['to a player who has begun', 1, true],
  ])('an answer that comes %s is ignored, and uses nothing up', async (_, seconds, admitted) => {
    const { world, network, device } = await campaign();
    // Must come before any time passes, so that the request is caught when it leaves.
    network.next('/api/gate-once', 'hold answer');
    await world.pass(0.5 + seconds);
    device.game.GATE.admitted ||= admitted;
    await world.release();
    // No mark is stored, since the player has not seen the gate. It can still be shown at a later
    // launch.
    expect([device.game.GATE.kapi, device.storage.getItem('zq_gate_once_v1')]).toEqual([false, null]);
  });
});
