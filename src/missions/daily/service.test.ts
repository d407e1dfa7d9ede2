/** The service against the real server. The missions themselves only begin and end. */

import { describe, expect, test, vi } from 'vitest';
import { testServer } from '../../../server/testing/kit';
import { moveToDayOf } from '../../../server/testing/missionDay';
import { ask } from '../../../server/testing/players';
import { World } from '../../../tests/bench/devices/world';
import { fieldsOf, listOf, parseJson } from '../../core/json';
import type { MissionStatusReply } from '../../rules/wire/missions';
import type { MissionResult } from '../types';
import { statusIn } from './replies';

type Game = typeof import('../../../tests/bench/devices/missions');
type Fetched = Game['FETCHED'];

/**
 * No `why` and `ok` at 1 make it a win. The chase and the cargo plane both end with it, so its 20
 * s can differ from the time that a mission counts itself.
 */
const WIN: MissionResult = { ok: 1, t: 20, hp: 100, rank: 'S', method: 'spike' };
const NO_CONNECTION = 'Bağlantı yok — tekrar dene';

/** Replaces a part of a mission's code. */
function standIn<Name extends keyof Fetched>(game: Game, name: Name, part: Partial<Fetched[Name]>): void {
  // Spreading makes a new object, so the members that are not replaced stay as loaded. The code
  // has to be loaded first, or the object would hold nothing but the part.
  game.FETCHED[name] = { ...game.FETCHED[name], ...part } as Fetched[Name];
}

async function setUp() {
  const server = await testServer({ env: { STAND_INS: '1' } });
  moveToDayOf('polis', server.clock);
  const world = new World<Game>(server, 'missions');
  // Version 3 is just `GOREV_MIN_PV`; any lower and no start would reach the server. The mock only
  // records its arguments and ends no ad, so a test reports the end itself.
  const ZQADS = { protocolVersion: () => 3, rewardedSsvReady: () => true, showRewardedSsv: vi.fn() };
  const device = await world.player(10_000, { bridges: { ZQADS } });

  async function openScreen() {
    const { game } = device;
    await game.loadMissionCode();
    // The chase runs only if `gorevMsnIzin` permits it, so `MSN.on` also proves that the service
    // gave its permission before it called the mission.
    standIn(game, 'chase', { msnStart: () => void Object.assign(game.MSN, { on: game.gorevMsnIzin() }) });
    game.go('gorev');
    return game;
  }
  // The start is not awaited at once: the world must move first, so that requests and replies get
  // their turn.
  async function start(...choice: Parameters<Game['gorevBaslat']>) {
    const started = device.game.gorevBaslat(...choice);
    await world.pass(0);
    return started;
  }
  /** A run that is won after 30 s. */
  async function win(sev?: number) {
    expect(await start(undefined, sev)).toBe(true);
    await world.pass(30);
    device.game.gorevMsnSonuc(WIN, { t: 20, log: { ph: [['win', 20]], ev: [] } });
    await world.pass(0);
  }
  // Read from storage and not from `GOREV.kuyruk`, so it shows what a relaunched page would find.
  const stored = () => listOf(parseJson(device.storage.getItem('zq_gorev_bekle')));
  const game = await openScreen();
  return { server, world, network: server.network, device, game, ZQADS, openScreen, start, win, stored };
}

test('a status is read within bounds', () => {
  const day = { on: 1, gun: '2027-01-01', gorev: 'polis' };
  const odd = {
    hak: 0,
    odul: -1,
    reklam_hak: 3,
    reklam_kalan: 1,
    reklam_carpan: 2.5,
    seviye_on: 1,
    sev_odul: [16_001, 7.9],
  };
  // `hak` 0 falls back to 3, and -1 to 0. A numeric `reklam_hak` outranks `reklam_kalan`, and 3 is
  // neither 1 nor 2, so 0 are left. 2.5 is no known factor, hence 2. Two level rewards instead of
  // three switch the levels off; 16 001 is above the cap and gives 0, 7.9 is cut to 7, and the
  // absent third is 0.
  const read = { hak: 3, odul: 0, reklam_kalan: 0, carpan: 2, sevOn: 0, sevOdul: [0, 7, 0] };
  expect(statusIn(fieldsOf<MissionStatusReply>({ ...day, ...odd }))).toMatchObject(read);
  expect(statusIn(fieldsOf<MissionStatusReply>({ ...day, reklam_kalan: 1, reklam_carpan: 5 }))).toMatchObject({
    reklam_kalan: 1,
    carpan: 5,
  });
  expect(statusIn(fieldsOf<MissionStatusReply>({ ...day, on: true }))).toBeNull();
});

test('the menu asks once a day, and after failures ever more rarely', async () => {
  const { world, network, game } = await setUp();
  game.go('menu');
  await world.pass(100);
  expect([game.gorevGorunur(), network.to('gorevdurum').length]).toEqual([true, 1]);
  network.fate = ({ path }) => (path === 'gorevdurum' ? 'lose request' : 'pass');
  // The skew moves only the server's time as the game reckons it, so a new day begins while the
  // device's clock stays.
  game.GOREV.skew += 24 * 3_600_000;
  await world.pass(200);
  const [, ...tries] = network.to('gorevdurum');
  // The first request, which succeeded, is skipped. The failed ones are 60 s and then 120 s apart.
  expect(tries.map(({ at }) => Math.round((at - tries[0].at) / 1000))).toEqual([0, 60, 180]);
});

describe('a start', () => {
  test('keeps its id through a lost answer and so takes one entry; another difficulty meets the open run', async () => {
    const { network, game, start } = await setUp();
    network.next('gorevbasla', 'lose answer');
    // `bIstek` turns the second call away before it asks anything. The first gets status 0, which
    // is not final, so `GOREV.basla` keeps the id for the next try. That try gets the run already
    // opened, and 2 of 3 entries remain.
    expect([...(await Promise.all([start(undefined, 0), start(undefined, 0)])), game.GOREV.msg]).toEqual([
      false,
      false,
      NO_CONNECTION,
    ]);
    expect([await start(undefined, 0), game.GOREV.d?.hak_kalan, game.GOREV.oturum?.sev]).toEqual([true, 2, 0]);
    expect(network.to('gorevbasla')).toHaveLength(2);

    const open = game.GOREV.oturum?.sid;
    // Another level makes a new id, so the server sees a second run and names the open one.
    // Passing that id back as `terkSid` abandons it.
    expect([await start(undefined, 2), game.GOREV.ov, game.GOREV.terkSid]).toEqual([false, 'terk', open]);
    expect([await start(open, game.GOREV.terkSev), game.GOREV.oturum?.sev]).toEqual([true, 2]);
  });

  test('counts down the replays too, so that the screen promises no reward that is used up', async () => {
    const { world, game, start } = await setUp();
    await world.pass(1);
    const left = [];
    for (let run = 0; run < 9; run++) {
      // Each start abandons the run before it, and an abandoned run still costs its entry: three
      // full ones go first, then five replays. The ninth finds nothing to count down.
      await start(game.GOREV.oturum?.sid);
      left.push(`${game.GOREV.d?.hak_kalan}+${game.GOREV.d?.tekrar_kalan}`);
    }
    expect(left.join(' ')).toBe('2+5 1+5 0+5 0+4 0+3 0+2 0+1 0+0 0+0');
  });

  test('enters nothing once it is called off, and asks nothing while a save hangs', async () => {
    const { world, network, game, start } = await setUp();
    network.next('gorevbasla', 'hold answer');
    const calledOff = start();
    await world.pass(1);
    expect(game.gorevGecis()).toBe(true);
    game.gorevGecisIptal();
    await world.release();
    // Calling off sets `gecis` to 0, which no longer matches the number that the start holds, so
    // the released answer is dropped.
    expect([await calledOff, game.MSN.on, game.GOREV.bIstek]).toEqual([false, false, 0]);

    game.CLOUD.kUcus = 1;
    const waiting = game.gorevBaslat();
    await world.pass(21);
    expect([await waiting, game.GOREV.msg, network.to('gorevbasla').length]).toEqual([false, 'Kaydediliyor…', 1]);
  });

  test('tells why it was refused, and keeps its id only where the refusal may pass', async () => {
    const { world, game, start } = await setUp();
    // 429 and 408 may pass, and so may a 503 unless its error is `kapali`. `acik_oturum` comes
    // without a run id here, so it counts as a plain final refusal. The `kapali` row must be last:
    // it sets `on` to 0, after which a start returns false without a message.
    for (const [status, error, message, keepsId] of [
      [429, 'rate', 'Çok sık denendi — biraz sonra tekrar dene', true],
      [503, 'server', NO_CONNECTION, true],
      [408, '', NO_CONNECTION, true],
      [400, 'bad', NO_CONNECTION, false],
      [409, 'acik_oturum', NO_CONNECTION, false],
      [426, 'surum', 'Görev için oyunu güncelle', false],
      [409, 'gun_degisti', 'Gün değişti — görev yenilendi', false],
      [503, 'kapali', 'Görev şu an kapalı', false],
    ] as const) {
      await world.pass(1);
      world.answer('gorevbasla', status, { error });
      expect([error, await start(), game.GOREV.msg, game.GOREV.basla !== null]).toEqual([
        error,
        false,
        message,
        keepsId,
      ]);
    }
    expect(game.gorevGorunur()).toBe(false);
  });

  test('of a mission that this build cannot play is refused; the cargo plane is reported once', async () => {
    const { world, network, game, start } = await setUp();
    const run = { sid: 'a'.repeat(24), gorev: 'kargo' };
    // Today's mission is still the chase, so the start gets past its first check, and only the
    // mission named in the reply is turned down.
    game.PLAYABLE.kargo = false;
    world.answer('gorevbasla', 200, run);
    expect([await start(), game.GOREV.msg]).toEqual([false, 'Bu görev yakında']);

    game.PLAYABLE.kargo = true;
    standIn(game, 'cargo', { kuStart: () => false });
    world.answer('gorevbasla', 200, run);
    expect([await start(), game.GOREV.oturum, game.GOREV.izin, game.GOREV.donus]).toEqual([false, null, 0, false]);

    standIn(game, 'cargo', { kuStart: () => Object.assign(game.KU, { on: true, t: 70 }).on });
    world.answer('gorevbasla', 200, run);
    expect(await start()).toBe(true);
    // The log that is sent has one win, at the 70 s of `KU.t` and neither at 5 nor at the result's
    // 20. The other name becomes `lift_off`, and its NaN becomes 0.
    game.KU.log.ph.push(['win', 5], ['Lift-Off', Number.NaN]);
    game.ogkSonuc(WIN);
    game.ogkSonuc(WIN);
    await world.pass(0);
    const logs = network.to('gorevbitir').map(({ body }) => JSON.stringify(fieldsOf(body).log));
    // One request although the result was given twice. The run's id was made up here, so the
    // server refuses it for good and the view turns `gecersiz`.
    expect([logs, game.GOREV.sonuc?.durum]).toEqual([['{"ph":[["lift_off",0],["win",70]],"ev":[]}'], 'gecersiz']);
  });
});

describe('a result', () => {
  test('outlives a page that is killed, and is paid once although its first answer was lost', async () => {
    const { world, network, device, game, win, stored } = await setUp();
    network.next('gorevbitir', 'lose answer');
    await win(2);
    expect([game.GOREV.sonuc?.durum, stored().length]).toEqual(['kuyruk', 1]);
    // The new page has only storage to go by. The first retry falls due about 2 s after the
    // failure, well within the minute, and the money rises by 3000 once although the result was
    // sent twice.
    device.launch();
    await world.pass(60);
    expect([device.money, stored(), network.to('gorevbitir').length]).toEqual([13_000, [], 2]);
  });

  test('holds up new starts, until the login has been refused three times in a row', async () => {
    const { world, game, start, win, stored } = await setUp();
    const refuse = (status: number) => world.answer('gorevbitir', status, { error: 'auth' });
    refuse(401);
    await win();
    // Every start forces the queue to be sent first, so this refusal is the second and the result
    // still blocks. The third sets `bl`, which lets the start through while the result stays
    // stored.
    refuse(401);
    expect([await start(), game.GOREV.msg]).toEqual([false, expect.stringContaining('gönderilemedi')]);
    refuse(401);
    await start();
    expect([game.GOREV.msg, game.MSN.on, game.gorevKuyrukBlok()]).toEqual([NO_CONNECTION, true, []]);
    // A 404 is final only with the error `sid`; with `auth` the result is kept. Since it is no
    // login refusal, it resets `hk` and `bl`, and the result blocks again. Counted from `n` = 0,
    // the third wait is 8 s, at most 10 with the random stretch, so 11 s are enough.
    refuse(404);
    await world.pass(11);
    expect([game.gorevKuyrukBlok().length, stored().length]).toEqual([1, 1]);
  });

  test('of another account is neither sent nor dropped, but only the newest twenty stay', async () => {
    const { world, network, game, stored } = await setUp();
    // Padded to 16 signs, the shortest id that `isRunId` accepts. Of the numbers 0 to 24 the last
    // twenty stay, so the oldest left is 5.
    const sid = (n: number) => `${n}`.padStart(16, '0');
    for (let n = 0; n < 25; n++)
      game.gorevKuyrukEkle({ sid: sid(n), uid: 'another', b: {}, son: 1, sk: 0, n: 0, t: 0 });
    await world.pass(5);
    expect([stored().length, fieldsOf(stored()[0]).sid, network.to('gorevbitir')]).toEqual([20, sid(5), []]);
  });
});

test("an ad doubles the reward only on the network's word, which is awaited for fifteen polls", async () => {
  const { server, world, network, device, game, ZQADS, win } = await setUp();
  async function watch(finished: boolean) {
    game.gorevReklam2x();
    await world.pass(1);
    // Stands for the ad network's report to the game. `skip` is not among the errors that mean no
    // ad, so the player reads that the right to an ad remains, and the same result can be tried
    // again.
    game.takeAdResult('g2x', finished, finished ? '' : 'skip', 'test');
    await world.pass(0);
  }
  function confirm() {
    // Sends the server the very account and text that the bridge was given, as the ad network
    // would. Without this call the polls find no confirmation.
    const [, uid, custom] = ZQADS.showRewardedSsv.mock.lastCall ?? [];
    return ask(server.direct, 'POST', 'gorevssv', { uid, custom });
  }

  await win();
  await watch(false);
  expect(game.GOREV.sonuc).toMatchObject({ ad: 'yok', not: 'Katlama yapılmadı. Reklam hakkın duruyor.' });
  await watch(true);
  expect(game.GOREV.sonuc?.ad).toBe('dogrula');
  await confirm();
  await world.pass(30);
  expect([game.GOREV.sonuc?.y2?.odul2x, game.GOREV.d?.reklam_kalan, device.money]).toEqual([2000, 1, 14_000]);

  await win();
  const polls = network.to('gorevreklam').length;
  await watch(true);
  // Fifteen polls have fourteen waits of 2 s between them, so the count ends the loop at about 28
  // s, before the limit of 30 s does.
  await world.pass(40);
  expect([game.GOREV.sonuc?.ad, network.to('gorevreklam').length - polls]).toEqual(['suruyor', 15]);

  await win();
  // Two hours put the game past `teklif.son`, so the offer is withdrawn and no ad is shown.
  game.GOREV.skew += 2 * 3_600_000;
  game.gorevReklam2x();
  expect(game.GOREV.sonuc).toMatchObject({ ad: 'yok', not: 'Katlama süresi doldu', y: { teklif: null } });
});
