/** The server's gates, windows and rewards under a player's finger. Their rules are tested in `src/online/`. */
import { afterAll, expect, test } from 'vitest';
import { closeGames, type Game, openGame, openServer } from './bench';

afterAll(closeGames);

const MANIFEST = '/torvessa/upd/version.json';

/** Past the launch, without the bench's pass for drives. */
async function launched(options: Parameters<typeof openGame>[0] = {}): Promise<Game> {
  const game = await openGame({ ...options, launch: true });
  await game.holdPreload();
  // A value that is already there stays; only null or undefined becomes 0.
  await game.eval('GYK.bootT0 ??= 0');
  await game.wait(12);
  return game;
}

test('a drive waits for the server and a tap calls it off; a lock then stops it, and only an appeal can be made', async () => {
  const game = await launched();
  const { server } = game;
  // Taps for a drive while the server's answer is held, does something in the meantime, then lets
  // the answer go and returns the screen it led to. The hold has to be set before the tap that
  // sends the request, and the answer is released only once it is really being held.
  const driveOnceAnswered = async (meanwhile: () => Promise<unknown>) => {
    await game.eval('playNetReset(); PLAY_NET.next = Infinity');
    server.network.next(MANIFEST, 'hold answer');
    await game.tapOn('MENU_FREE');
    expect(await game.get('[SCREEN, TOAST.note]')).toEqual(['menu', 'sunucuya bağlanıyor…']);
    await meanwhile();
    await expect.poll(() => server.network.held).toBeGreaterThan(0);
    await server.network.release();
    await expect.poll(() => game.get('PLAY_NET.busy')).toBe(false);
    return game.get('SCREEN');
  };
  await game.frames(2);
  // The two runs differ only in what happens during the wait: a tap elsewhere leaves the player in
  // the menu, 0.6 s without one lets him drive. The cancelled run comes first because the other
  // leaves the menu.
  expect(await driveOnceAnswered(() => game.tap(600, 300))).toBe('menu');
  expect(await driveOnceAnswered(() => game.wait(0.6))).toBe('game');

  await game.loaded();
  await game.wait(10);
  await server.operate('lock', await game.get('CLOUD.uid'), 'inceleme');
  // The lock is set on the server only. The game learns of it from the answer to a push, and
  // marking the save as dirty gives it something to push.
  await game.eval('CLOUD.dirty = true; cloudPush()');
  await expect.poll(() => game.get('GATE.kapi')).toBe(true);
  const time = await game.get('S.time');
  await game.press('d', 0.2);
  // The button begins at x = 370, so this tap misses it by one and no text field may open. The tap
  // at 480 below is in its middle.
  await game.tap(369, 330);
  // Time is compared with its value from before the key was pressed: neither the clock nor the
  // throttle may move behind the gate.
  expect(await game.get('[S.time, S.gas, txtOpen(), kilitBtn(gateGeo())]')).toEqual([
    time,
    0,
    false,
    { x: 370, y: 312, w: 220, h: 46 },
  ]);
  await game.tap(480, 330);
  await game.page.locator('textarea').fill('Bir yanlışlık olmalı');
  await game.eval('txtFin()');
  await expect.poll(() => server.operate('feedback')).toContain('Bir yanlışlık olmalı');
  expect(game.errors).toEqual([]);
  await game.close();
});

test('after an update the news hold the menu for 2 s; then rewards and gifts are a tap away', async () => {
  const game = await openGame({ width: 900, storage: { zq_lastvc: '541', zq_money: 1000 } });
  const { server } = game;
  await game.frames(2);
  // This tap comes after two frames and must not close the news, whose heading is still drawn
  // afterwards. The 40 frames at 20 a second that follow are the 2 s, after which the same tap
  // closes them and the version is stored as seen.
  await game.tapOn('wnewRects().ok');
  expect(await game.texts()).toContain('v0.38.40  ·  6 Kas 2026');
  await game.frames(40, 20);
  await game.tapOn('wnewRects().ok');
  expect(await game.get("[WNEW.on, lsGet('zq_lastvc')]")).toEqual([false, '547']);

  await game.wait(10);
  await game.tapOn('MENU_GIFT');
  await expect.poll(() => game.get('DAILY.busy')).toBe(false);
  await game.tapOn('dailyRects().claim');
  // 1000 coins were in the save, so the daily reward is 2000. The gift of 500 makes 3500 further
  // down.
  await expect.poll(() => game.get('MONEY')).toBe(3000);
  await game.tapOn('dailyRects().back');

  await server.operate('gift', 'PILOT', '500', 'Hediye');
  for (let i = 0; i < 6; i++) await server.operate('notice', 'PILOT', `${i} numaralı haber. Ayrıntısı burada`);
  // With the last ping infinitely long ago the next one is due at once. It brings the gift and the
  // six notices, seven unread in all.
  await game.eval('PRES.t = -Infinity; presencePing()');
  await expect.poll(() => game.get('noteOkunmamis()')).toBe(7);
  await game.tapOn('MENU_MSG');
  await game.tap(300, 160);
  // The notice was sent as one text; its first sentence has become the heading and the rest the
  // body.
  expect(await game.texts()).toEqual(expect.arrayContaining(['5 numaralı haber.', 'Ayrıntısı burada']));
  await game.tapOn('noteRects().sil');
  // The gift was sent first and so is the last card of the list. Dragging up by 280 brings it into
  // view before its button is tapped. Of seven entries one was deleted and one claimed, which
  // leaves five.
  await game.down(300, 380);
  await game.move(300, 100);
  await game.up(300, 100);
  await game.tapOn('cardClaimRect(noteCards().at(-1), noteRects().body)');
  await expect.poll(() => game.get('[MONEY, NOTE.list.length]')).toEqual([3500, 5]);
  await game.eval('zqBack()');

  await game.tapOn('MENU_INV');
  await expect.poll(() => game.get('REFI.code')).toHaveLength(6);
  expect(await game.get('(({ step, panel }) => step.x + step.w < panel.x)(invRects())')).toBe(true);
  await game.eval(
    "ZQSHARE = { share: (text) => (window.shared = text) }; giftPush([{ a: 8000, t: 'gumus' }, { a: 0 }])",
  );
  // Two gifts lie over the invitation. All three taps aim at the share button, with 16 frames at
  // 20 a second, or 0.8 s, after the second. At the end both gifts are gone and nothing has been
  // shared, so the gifts took every tap; only the next one reaches the button.
  for (const frames of [0, 16, 0]) {
    await game.tapOn('invRects().share');
    await game.frames(frames, 20);
  }
  expect(await game.get('[GIFTQ.list, window.shared ?? null]')).toEqual([[], null]);
  await game.tapOn('invRects().share');
  // The back reference demands that the code in the text and the one in the link are the same.
  expect(await game.get('shared')).toMatch(/Kodum: (\w{6})\nhttp:[^?]+\/torvessa\/\?ref=\1$/);
  expect(game.errors).toEqual([]);
  await game.close();
});

test("the menu's banner tells how an update comes along, and installs it after one tap", async () => {
  const game = await openGame();
  // Stands in for the shell. Its state is read afresh at each call, so assigning shellSays is all
  // it takes to move the update along.
  await game.eval(
    'ZQUPD = { state: () => JSON.stringify(shellSays), apply: () => (window.applied = true) }; shellSays = {}',
  );
  const banner = async (state: object) => {
    await game.eval(`shellSays = ${JSON.stringify(state)}`);
    await game.wait(5);
    // A text may be drawn more than once, hence the set. The filter keeps only what belongs to the
    // banner.
    return [...new Set(await game.texts())].filter((text) => /🔄|GÜNCELLE$|YENİLE$/.test(text));
  };
  expect(await banner({ p: 'none' })).toEqual([]);
  expect(await banner({ p: 'down', pct: 42 })).toEqual(['🔄 Güncelleme iniyor  %42']);
  await game.tapOn('UPD_BAR');
  expect(await game.get('[SCREEN, window.applied ?? false]')).toEqual(['menu', false]);
  const ready = '🔄 Yeni sürüm hazır — menüdeyken dokun, yenilensin';
  expect(await banner({ p: 'ready' })).toEqual([ready, 'GÜNCELLE']);
  await game.tapOn('UPD_BAR');
  expect(await game.texts(), 'an hourglass turns in place of the word').not.toContain('GÜNCELLE');
  // The installation does not start at the tap itself. The game's own clock has to be driven for
  // it, here for up to 20 s.
  for (let tries = 0; tries < 20 && !(await game.get('window.applied')); tries++) await game.wait(1);
  expect(await game.get('window.applied')).toBe(true);
  expect(game.errors).toEqual([]);
  await game.close();
});

test('with the stand-in, the sign-in gate takes the place of the question for a name', async () => {
  const server = await openServer({ env: { STAND_INS: '1' } });
  const game = await openGame({ server, query: '?signin=1', storage: { zq_nick: null } });
  await game.frames(1);
  await game.tapOn('MENU_GARAGE');
  expect([await game.get('[SCREEN, glGateOn()]'), await game.page.isVisible('#zq-nick')]).toEqual([
    ['menu', true],
    false,
  ]);
  game.page.once('dialog', (dialog) => dialog.accept('Deniz'));
  await game.tapOn('GL_BTN');
  await expect.poll(() => game.get('__zqgl.state()')).toEqual({ on: false, linked: true, guest: false, nick: 'Deniz' });
  expect(game.errors).toEqual([]);
  await game.close();
});

test('a marked device reports a race of 6 s with its slow frames, but not one of 4 s', async () => {
  const game = await openGame({ storage: { zq_diagui: '1' } });
  const { server } = game;
  await server.operate('perflog', 'PILOT', 'on');
  await game.eval('PRES.t = -Infinity; presencePing()');
  await expect.poll(() => game.get('PLOG.on')).toBe(true);
  for (const seconds of [4, 6]) {
    await game.eval('startFreeRide()');
    await game.frames(1);
    await game.loaded();
    // At 10 frames a second this gives 40 frames for the first race and 60 for the second.
    await game.frames(10 * seconds, 10);
    expect(await game.texts()).toContainEqual(expect.stringMatching(/^TANI vc547 {2}\d+ fps/));
    await game.eval("navReset('menu')");
    await game.frames(3);
  }
  // Exactly one report arrived although two races were driven, and the body below shows that it is
  // the longer one's.
  await expect.poll(() => server.network.to('perflog').map(({ status }) => status)).toEqual([200]);
  const [{ body }] = server.network.to('perflog');
  // From the first to the last of 60 frames there are 59 steps of 0.1 s, hence 5.9. Every frame
  // takes 100 ms, so all 60 are in o33, and the list of slow ones holds exactly five.
  expect(body).toMatchObject({ md: 'free', dur: 5.9, o33: 60, ph: { phy: 0 }, x: { rain: 0 }, dev: { dprLim: 2 } });
  expect(body).toMatchObject({ slow: Array(5).fill({ ms: 100 }) });
  expect(game.errors).toEqual([]);
  await game.close();
});
