/** The player's way into an account, to another device, and out again. */
import type { Page } from 'playwright-core';
import { afterAll, expect, test } from 'vitest';
import { TestPlayer } from '../server/testing/players';
import { freshStores } from '../server/testing/stores';
import { closeGames, type Game, openGame, openServer } from './bench';

// The test with two browsers doesn't close its games itself and leaves that to this hook.
afterAll(closeGames);

/**
 * Points to tap on the account screen. A change to its layout has to be followed here, or the taps
 * land elsewhere.
 */
const BUTTON = { getCode: [300, 175], enterCode: [300, 237], delete: [300, 318], back: [70, 30] } as const;
const press = (game: Game, button: keyof typeof BUTTON) => game.tap(BUTTON[button][0], BUTTON[button][1]);

/**
 * Needs a text entry that already has the focus. `insertText` puts the text in at once without key
 * events, so only the Enter that submits it is a real key press.
 */
async function type(game: Game, text: string): Promise<void> {
  await game.page.keyboard.insertText(text);
  await game.page.keyboard.press('Enter');
}

/**
 * Saves on the device before uploading, then leaves the request a moment to finish, so that
 * callers can look at the network or the server straight away.
 */
async function pushNow(game: Game): Promise<void> {
  await game.eval('saveShop(); cloudPush()');
  await game.wait(0.1);
}

test('a new player accepts the terms, is asked once about notifications, and gives a name', async () => {
  const game = await openGame({
    firstLaunch: true,
    query: '?anchor=phone-1234',
    storage: { zq_tos: '{"v":1}' },
    // An init script runs before the page's own scripts, so the game finds `ZQPUSH` at launch. The
    // status 'default' makes it ask the player, and a request is answered with 'granted' at once.
    prepare: (page) =>
      page.addInitScript("ZQPUSH = { status: () => 'default', request: () => zqPushSonuc('granted') }"),
  });
  const { page } = game;
  const stored = (key: string) => game.get(`localStorage.getItem('${key}')`);
  await page.getByRole('button', { name: 'KABUL ET' }).click();
  expect(await page.textContent('#zq-onay .warning')).toBe('Devam etmek için kutuyu işaretle.');
  // Neither Enter nor going back may get round the unticked box: the consent step stays open over
  // the menu.
  await game.press('Enter');
  expect(await game.get('[zqBack(), ONAY.adim, SCREEN]')).toEqual([false, 'onay', 'menu']);

  await page.check('#zq-onay input');
  await page.getByRole('button', { name: 'KABUL ET' }).click();
  await page.getByRole('button', { name: 'İZİN VER' }).click();
  expect(await stored('zq_push_sor')).toBe('izin_ok');

  await game.press('Enter');
  expect(await game.get('[SCREEN, ONB.on]'), 'nothing begins under the question').toEqual(['menu', false]);
  // An empty name fails on its length, and the second one, though long enough, on a protected
  // word.
  for (const [name, refusal] of [
    ['', '4-14 karakter'],
    ['Torvessa1', 'korumali'],
  ]) {
    await page.fill('#zq-nick input', name);
    await page.keyboard.press('Enter');
    expect(await page.textContent('#zq-nick .warning')).toContain(refusal);
  }
  // The field cleans the text as it is filled in: Turkish letters become plain ones, and the space
  // and the exclamation mark drop out, which turns ten characters into eight.
  await page.fill('#zq-nick input', 'Şükrü Çağ!');
  expect(await page.inputValue('#zq-nick input')).toBe('SukruCag');
  await page.keyboard.press('Enter');
  await pushNow(game);
  expect(game.server.network.to('save').at(-1)?.body).toMatchObject({ save: { nick: 'SukruCag', tos: { v: 1 } } });

  await game.reload();
  // After the reload neither the consent nor the name is asked for again.
  expect(await game.get('[ONAY.ac, nickAsked(), NICK.n]')).toEqual([false, false, 'SukruCag']);
  expect(await game.get('[ANCHOR, APP_LINK]')).toEqual(['phone-1234', `${game.server.origin}/yatay`]);
  expect(game.errors).toEqual([]);
  await game.close();
});

test('a consent that finds no room holds for this launch, and is asked for again in the next', async () => {
  const game = await openGame({ storage: { zq_tos: null } });
  // Only writes of `zq_tos` fail; other keys reach the real `setItem`. The change lasts until the
  // page reloads, so the next launch can store again. The closing 0 keeps the result of the
  // evaluation from being a function.
  await game.eval(`const { setItem } = Storage.prototype;
    Storage.prototype.setItem = function (key, text) {
      if (key === 'zq_tos') throw new Error('full');
      setItem.call(this, key, text);
    }; 0`);
  await game.page.check('#zq-onay input');
  await game.page.click('#zq-onay button.on');
  expect(await game.page.isVisible('#zq-onay')).toBe(false);
  await game.reload();
  expect(await game.page.isVisible('#zq-onay')).toBe(true);
  await game.close();
});

test('a code takes the account to another browser, once; from then on the two take turns', async () => {
  const server = await openServer();
  const { network } = server;
  // The two browsers share a server but start with different accounts. The first one's money, car
  // and name make it easy to see whose state a browser holds later on.
  const first = await openGame({ server, storage: { zq_money: 777, zq_cars: { m2: 1 }, zq_nick: { n: 'Ada1' } } });
  const second = await openGame({ server });
  async function fetchCode(): Promise<string> {
    await press(first, 'getCode');
    await first.wait(0.1);
    // The code is drawn as eight characters with spaces between them, and is returned that way, so
    // entering it also shows that spaces are accepted. If none is on the screen, the empty result
    // makes a later expectation fail.
    return (await first.texts()).find((text) => /^(\w ){7}\w$/.test(text)) ?? '';
  }
  async function enter(game: Game, code: string): Promise<void> {
    await press(game, 'enterCode');
    await type(game, code);
    await game.wait(0.1);
  }
  await pushNow(first);
  for (const game of [first, second]) await game.eval("navPush('account')");

  // Seven characters are refused on the device itself, without a request to the server.
  await enter(second, 'ABC2345');
  expect([await second.get('ACC.err'), network.to('link')]).toEqual(['Kod 8 harf/rakam olmalı.', []]);

  const early = await fetchCode();
  await enter(second, early);
  // Declining sends nothing, so the same code can be entered again below.
  await second.tapOn('GPG_NO');
  expect(network.to('link'), 'the device keeps the account that it has').toEqual([]);
  // The answer is held back until the player has left the account screen. When it arrives late, it
  // must not bring the other account over: the money stays at 25,000.
  network.next('link', 'hold answer');
  await enter(second, early);
  await second.tapOn('GPG_YES');
  await press(second, 'back');
  await network.release();
  await second.wait(1);
  expect(await second.get('[CLOUD.kilit, MONEY]'), 'the screen was left before the answer').toEqual([false, 25_000]);

  const code = await fetchCode();
  await second.eval("navPush('account')");
  await enter(second, ` ${code}`);
  await second.restartedBy(() => second.tapOn('GPG_YES'));
  expect(await second.get('[MONEY, CARS_OWN, NICK.n]')).toEqual([777, { m2: 1 }, 'Ada1']);
  // The code was used up by the second browser, so even the browser that asked for it cannot use
  // it again.
  await enter(first, code);
  await first.tapOn('GPG_YES');
  await first.wait(0.1);
  expect(await first.texts()).toContain('Kod geçersiz/süresi dolmuş.');

  // The second browser moves the shared account on, from 777 to 800 coins with one more car and a
  // finished level. The first one still has the older state, so its own push must end in a restart
  // with the newer one and not overwrite it.
  await second.eval("earnCoins(23); CARS_OWN.r34 = 1; saveCars(); markDone('sehir', 0)");
  await pushNow(second);
  await first.restartedBy(() => pushNow(first));
  expect(await first.get("[MONEY, CARS_OWN, lvlDone('sehir', 0)]")).toEqual([800, { m2: 1, r34: 1 }, true]);

  for (const game of [first, second]) await game.eval("navPush('account')");
  // These 50 coins are saved on the device without an explicit push. Ending at 850 and not 800
  // shows that linking to its own account doesn't replace them with an older state.
  await second.eval('earnCoins(50); saveShop()');
  await enter(second, await fetchCode());
  await second.restartedBy(async () => {
    await second.tapOn('GPG_YES');
    // It saves first.
    await second.wait(2);
  });
  expect(await second.get('MONEY'), 'a code of its own account costs a device nothing').toBe(850);
  expect([...first.errors, ...second.errors]).toEqual([]);
});

test('a browser that has deleted all that the page stored brings its player back, and tells nobody else of him', async () => {
  const game = await openGame({ storage: { zq_money: 777, zq_cars: { m2: 1 }, zq_nick: { n: 'Ada1' } } });
  const { page, server } = game;
  await pushNow(game);
  // Clears local storage but leaves the cookies, which are then the way back to the account.
  await game.eval('localStorage.clear()');
  // The first attempt at recovery gets lost, so the game has to try again by itself.
  server.network.next('recover', 'lose request');
  await page.reload();
  await game.restartedBy(() => game.started());
  expect(await game.get('[MONEY, CARS_OWN, NICK.n, nickAsked(), ONAY.ac]')).toEqual([
    777,
    { m2: 1 },
    'Ada1',
    false,
    false,
  ]);
  // One registration in total means that no second account was made while the recovery was under
  // way. The cookie that scripts can read is a bare marker without the player's id.
  expect(server.network.to('register')).toHaveLength(1);
  expect([await game.get('document.cookie'), game.errors]).toEqual([expect.stringMatching(/^zq_kept\d+=1$/), []]);

  // Cookies ignore ports.
  const neighbour = await openServer();
  // A server on another port is a different origin, yet it shares the host's cookies. The browser
  // must therefore refuse this page the answer, even though the request asks for credentials to be
  // sent.
  await page.goto(`${neighbour.origin}/health`);
  const stolen = page.evaluate(async (url) => {
    const answer = await fetch(url, { method: 'POST', body: '{}', credentials: 'include' });
    return answer.text();
  }, `${server.origin}/torvessa/api/recover`);
  await expect(stolen).rejects.toThrow('Failed to fetch');
  await game.close();
});

/** Refuses every text longer than the `room` in the session's storage, or else than `first`. */
const limitStorage = (first: number) => (page: Page) =>
  page.addInitScript((most) => {
    const { setItem } = Storage.prototype;
    // Read again at each launch. Session storage survives both a reload and
    // `localStorage.clear()`, so a test can change the limit between launches.
    const room = Number(sessionStorage.getItem('room') ?? most);
    Storage.prototype.setItem = function (key, text) {
      // The check on `this` lets session storage through; without it a limit of 0 would also
      // refuse the write that sets a new `room`.
      if (this === localStorage && text.length > room) throw new Error('refused');
      setItem.call(this, key, text);
    };
  }, first);

test.each([
  ['nothing', 0],
  ['only short texts', 30],
])('a launch that can store %s leaves the cookie to the player’s own account', async (_, room) => {
  const game = await openGame({ storage: { zq_money: 777 }, prepare: limitStorage(Number.MAX_VALUE) });
  await pushNow(game);
  const uid = await game.get('CLOUD.uid');
  // The account is forgotten and the limit takes effect with the next launch.
  await game.eval(`localStorage.clear(); sessionStorage.setItem('room', '${room}')`);
  await game.reload();
  await pushNow(game);
  const [stranger, rev] = await game.get<unknown[]>('[CLOUD.uid, CLOUD.rev]');
  // The restricted launch plays on under another id, and revision 1 shows that this account is a
  // new one.
  expect([stranger === uid, rev]).toEqual([false, 1]);

  await game.eval("sessionStorage.removeItem('room')");
  // With the limit gone, the launch must find the first account again. That works only if the
  // restricted launch didn't put its own account into the cookie.
  await game.page.reload();
  await game.restartedBy(() => game.started());
  expect(await game.get('[CLOUD.uid, MONEY]')).toEqual([uid, 777]);
  await game.close();
});

test('a new player whose first launch can store nothing is the same one in the next', async () => {
  // A limit of 0 refuses any text that isn't empty, so the cookie has to carry the account into
  // the next launch.
  const game = await openGame({ firstLaunch: true, prepare: limitStorage(0) });
  await game.eval('earnCoins(500)');
  await pushNow(game);
  const player = await game.get('[CLOUD.uid, MONEY]');
  expect(await game.get('document.cookie')).toContain('zq_kept');
  await game.eval("sessionStorage.setItem('room', '1e9')");
  await game.page.reload();
  await game.restartedBy(() => game.started());
  expect(await game.get('[CLOUD.uid, MONEY]')).toEqual(player);
  await game.close();
});

test('who has gone on with a new account has his gems, friends and name again once the server has its records', async () => {
  const server = await openServer({ env: { STAND_INS: '1' } });
  const game = await openGame({ server, storage: { zq_money: 777, zq_nick: { n: 'Ada1' } } });
  // `known` keeps the records made so far, and `missing` knows none of them. Restarting the server
  // with one or the other makes it forget the account and remember it again.
  const [known, missing] = [server.stores, await freshStores()];
  // Read from the browser context and not from `document.cookie`, because this also includes
  // cookies that scripts in the page cannot see.
  const cookies = async () => JSON.stringify(await game.page.context().cookies());
  await pushNow(game);
  const ada = new TestPlayer(server.direct, await game.get('CLOUD'));
  const bob = await server.register({ nick: 'Bob1' });
  // Each player adds the other, so both sides agree to the friendship.
  await bob.post('mp/friendadd', { uid: ada.uid });
  await ada.post('mp/friendadd', { uid: bob.uid });
  await ada.post('purchase', { product: 'gem_m', token: `standin.gem_m.${server.clock.now()}.aaaaaaaa` });

  await server.restart(missing);
  // Somebody else takes the name while the records are missing, so the replacement account cannot
  // keep it.
  await server.register({ nick: 'Ada1' });
  await game.reload();
  await game.frames(30);
  // The player is warned of what stays behind before he agrees to a new account.
  expect(await game.texts()).toContain('Gemlerin ve arkadaşların geride kalır.');
  await game.restartedBy(async () => {
    await game.tapOn('GPG_YES');
    await game.wait(1);
  });
  // Earned under the new account. Together with the 777 from before they make the 800 that must
  // come along to the old one.
  await game.eval('earnCoins(23)');
  await pushNow(game);
  await game.wait(90);
  const [uid, nick] = await game.get<string[]>('[CLOUD.uid, NICK.n]');
  expect([uid === ada.uid, nick === 'Ada1', await cookies()]).toEqual([false, false, expect.stringContaining(uid)]);

  // With the old records back, the launch must return to the first id by itself. Gems, name and
  // friends come from those records, while the coins include what was earned in between.
  await server.restart(known);
  await game.reload();
  await game.restartedBy(async () => {
    await game.frames(2);
    await game.wait(1);
  });
  await pushNow(game);
  expect(await game.get('[CLOUD.uid, MONEY, NICK.n, GEMS.bal]')).toEqual([ada.uid, 800, 'Ada1', 105]);
  expect((await ada.get('mp/friends')).friends).toMatchObject([{ nick: 'Bob1' }]);
  expect(await cookies()).toContain(ada.uid);
  expect(game.errors).toEqual([]);
  await game.close();
  await known.remove();
  await missing.remove();
});

test('deleting takes the word and five unbroken seconds, and leaves nothing behind', async () => {
  const game = await openGame({ storage: { zq_money: 777 } });
  const { network } = game.server;
  const HOLD = [480, 420] as const;
  async function hold(seconds: number): Promise<void> {
    await game.down(...HOLD);
    // Ten frames stand for a second, so 4.9 seconds take 49 of them. The finger stays down, and
    // the caller has to lift it.
    await game.frames(seconds * 10, 10);
  }
  await pushNow(game);
  const uid = await game.get<string>('CLOUD.uid');
  await game.eval("localStorage.setItem('other', '1'); navPush('account')");
  await press(game, 'delete');
  // The word counts only in capitals, but spaces around it do no harm: the second entry gets as
  // far as the complaint about the time.
  for (const word of ['Delete', ' DELETE ']) {
    await game.tapOn('accSilYerlesim().ACC_SIL_KUTU');
    await type(game, word);
    await hold(4.9);
    await game.up(...HOLD);
    expect(await game.get('ACC.err')).toContain(word === 'Delete' ? 'büyük harflerle' : '5 saniye');
  }
  const invite = () => game.eval('popUp({ until: oyunSimdi() + 9000 }); NOTE.pop = null');
  // Each round holds for 3 seconds, interrupts and holds for 3 more. The total of 6 would be
  // enough if the count went on, so the absence of a request shows that an interruption starts it
  // afresh.
  for (const interrupt of [() => game.move(480, 100), () => game.wait(0.8), invite]) {
    await hold(3);
    await interrupt();
    await game.frames(30, 10);
    await game.up(...HOLD);
  }
  expect(network.to('me')).toEqual([]);

  // With the answer lost, the game must report a failure and leave the player able to hold again.
  network.next('me', 'lose answer');
  await hold(5.1);
  await game.up(...HOLD);
  await game.wait(0.1);
  await game.frames(1);
  expect(await game.texts()).toContain('Silme başarısız — internet?');

  network.next('me', 'hold answer');
  await hold(5.1);
  // While the deletion is on its way, going back is swallowed and the dialog stays open.
  expect(await game.get('[zqBack(), ACC.silAcik, ACC.delBusy]')).toEqual([true, true, true]);
  // Coins earned and saved during the wait must not cause another upload, which the unchanged
  // number of saves confirms.
  await game.eval('earnCoins(1); saveShop()');
  const pushes = network.to('save').length;
  await game.restartedBy(() => network.release());
  expect(network.to('save')).toHaveLength(pushes);
  // The account's id and its keys are gone, but a key that the game doesn't own stays. The game
  // begins again with 25,000 coins and the question of consent.
  expect(await game.get('JSON.stringify(localStorage)')).not.toMatch(new RegExp(`${uid}|zq_pend2|zq_rev|zq_nick`));
  expect(await game.get('[MONEY, ONAY.ac, localStorage.other]')).toEqual([25_000, true, '1']);
  expect(await game.page.context().cookies()).toEqual([]);
  expect(game.errors).toEqual([]);
  await game.close();
});

test('a message to the makers is sent if it is long enough, and the next must wait a minute', async () => {
  const game = await openGame();
  async function write(text: string): Promise<string> {
    await game.eval('feedbackAsk()');
    // When the game refuses to ask, no entry opens and there is nothing to fill in; the note then
    // holds the reason.
    if (await game.get('txtOpen()')) await game.page.fill('.text-entry textarea', text);
    await game.eval('txtFin()');
    await game.wait(0.1);
    return game.get('SETV.note');
  }
  // The surrounding spaces don't count towards the length, which leaves two characters.
  expect(await write(' ab ')).toBe('Mesaj çok kısa.');
  // A message that never arrived must not start the minute's wait, so the next one goes through at
  // once.
  game.server.network.next('feedback', 'lose request');
  expect(await write('Merhaba')).toContain('internetini kontrol et');
  expect(await write(' Merhaba ')).toContain('Mesajın bize ulaştı');
  expect(await write('Yine ben')).toContain('Az önce gönderdin');
  expect(await game.server.operate('feedback')).toContain('Merhaba');
  await game.close();
});
