/*
 * Takes the garage, the horns and the dynamometer through taps and through state set in the page,
 * then reads the outcome back with expressions evaluated there. Each test opens a game of its own,
 * so nothing carries over, and checks that the page has recorded no errors before closing it. The
 * layout test walks through a list of screens in two languages. The horn tests follow a recording
 * from its download to the drive, and a rival's horn from its packet to its loudness.
 */
import { afterAll, expect, test } from 'vitest';
import { closeGames, openGame } from './bench';
import { LONG_TEXTS, misplacedTexts } from './bench/placement';

afterAll(closeGames);

const STORAGE = { zq_money: 2400, zq_gems: 5, zq_gar: { hatch: { u: { motor: 2 } } } };

/**
 * The order matters, as each view keeps what earlier ones have set: the damage done in the second,
 * for instance, is still there when the later screens are drawn.
 */
const VIEWS = [
  "go('garage'); garEnterTab('mech'); garage.GARAGE_SEL = 'motor'",
  "Object.assign(S, { dmg: 1, pistonBroken: true, blockCracked: true }); garage.GARAGE_SEL = 'airk'",
  "garEnterTab('body'); VIEW.kit = 3",
  "garEnterTab('wheels')",
  "garEnterTab('paint')",
  "go('geartune')",
  "go('dyno'); dynoReset()",
  "dynoStart('hp'); dynoStop()",
  "dynoStart('vmax')",
];

test.each([900, 1600])(
  'at a width of %i no text is cut off or covers another, also in a wordy language',
  async (width) => {
    const game = await openGame({ width, storage: STORAGE });
    for (const language of ['', LONG_TEXTS]) {
      await game.eval(language);
      for (const view of VIEWS) {
        await game.eval(view);
        expect.soft(await misplacedTexts(game, width), view).toEqual([]);
      }
    }
    expect(game.errors).toEqual([]);
    await game.close();
  },
);

/** Two seconds of a tone, as an 8-bit WAV file. */
function toneFile(): Buffer {
  // 8-bit WAV samples are unsigned with their middle at 128, so the tone swings between 28 and 228
  // and stays within a byte. The header is a constant and does not follow a change in the number
  // of samples.
  const samples = Buffer.from(Array.from({ length: 16_000 }, (_, i) => 128 + 100 * Math.sin(i / 5)));
  const header = '52494646a43e000057415645666d74201000000001000100401f0000401f00000100080064617461803e0000';
  return Buffer.concat([Buffer.from(header, 'hex'), samples]);
}

test('a horn is chosen in the garage and held in a drive; a recording that fails is asked for again', async () => {
  const requests: string[] = [];
  const game = await openGame({
    storage: STORAGE,
    prepare: (page) =>
      page.route('**/horn_*', (route) => {
        requests.push(route.request().url());
        // Only a request for kamyon that carries r=1 gets the tone; the others get a 404. The
        // first attempt therefore fails, and only asking again can bring the recording.
        return route.fulfill(/kamyon.*r=1/.test(route.request().url()) ? { body: toneFile() } : { status: 404 });
      }),
  });
  await game.eval("go('garage'); garEnterTab('body')");
  await game.frames(30);
  await game.tapOn('airkGarRect()');
  await game.tapOn('airkHpRects().cards[5].listen');
  expect(await game.get('AIRK.prev.id')).toBe('kamyon');
  await game.tapOn('airkHpRects().cards[5].select');
  await game.tapOn('GARAGE_BACK');
  // The time passes in single seconds, which leaves the answers from the route room to come in
  // between.
  for (let second = 0; second < 7; second++) await game.wait(1);
  await expect.poll(() => game.texts()).toContain('Yeni korna sesleri için uygulamayı güncelle');
  await expect.poll(() => game.get("'kamyon' in airkHornBufs")).toBe(true);
  await game.tapOn('airkHpRects().confirm');

  await game.eval('startFreeRide()');
  await game.loaded();
  await game.frames(200);
  await game.down(50, 296, 1);
  // A second finger comes and goes on the horn while the first stays down. The horn must sound on
  // until the first is lifted too.
  await game.down(60, 296, 2);
  await game.up(60, 296, 2);
  await game.frames(20);
  expect(await game.eval('[AIRK.prev, AIRK.horn.os[0].loop, mp5Out(MP5_TX).h]')).toEqual([null, true, 6]);
  await game.up(50, 296, 1);
  expect(await game.get('AIRK.horn')).toBeNull();
  await game.down(150, 296);
  expect(await game.eval('airkSelOn()')).toBe(true);
  await game.up(150, 296);
  expect(await game.eval('airkSelOn()')).toBe(false);
  // Two requests, the failed one and its repetition: once loaded, the recording is not fetched
  // again for the drive.
  expect([requests.filter((url) => url.includes('kamyon')).length, game.errors]).toEqual([2, []]);
  await game.close();
});

test("a peer's horn follows its distance, and one that is no number only silences it", async () => {
  const game = await openGame();
  // Renews the peer's packet at the present time, lets the horns follow, and gives the gain, or
  // undefined if no horn is kept for the peer. The distance is inserted as code, so "'x'" arrives
  // in the page as a string.
  const honkFrom = (distance: string) =>
    game.eval(`MP.peers.p = { h: 2, rxT: S.time, d: ${distance} }; mp5HornTick(); MP5H.get('p')?.dyn.gain.value`);
  await game.eval("initAudio(); go('game'); MP.active = MPR.on = true");
  expect(await honkFrom('S.dist + 10')).toBeCloseTo(0.7);
  expect(await honkFrom("'x'")).toBeUndefined();
  await game.wait(0.3);
  expect(await honkFrom('S.dist - 60')).toBeCloseTo(0.229);
  // Nothing renews the peer now, so its horn has to vanish from the map by itself.
  await game.wait(0.5);
  expect([await game.get('MP5H.size'), game.errors]).toEqual([0, []]);
  await game.close();
});

test('the dynamometer plays the engine only, and falls silent when another screen takes over', async () => {
  const game = await openGame();
  // These are leftovers of a drive: speed, brake, locked wheels and spin. All four must be cleared
  // once a test runs, while the engine keeps turning.
  await game.eval("go('dyno'); Object.assign(S, { speed: 30, brake: 1, lockup: true, spinVis: 1 })");
  await game.tapOn('dyL().tests[1]');
  await game.frames(30);
  expect(await game.eval('[DYSND.on, S.rpm > 800, S.speed, S.brake, S.lockup, S.spinVis]')).toEqual([
    1,
    true,
    0,
    0,
    false,
    0,
  ]);
  // The screen is changed directly, without any button of the dynamometer, and a single frame has
  // to be enough to stop sound and engine.
  await game.eval("go('mproom')");
  await game.frames(1);
  expect([await game.eval('[DYSND.on, S.running]'), game.errors]).toEqual([[0, false], []]);
  await game.close();
});
