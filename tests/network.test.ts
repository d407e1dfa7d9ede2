/** The game on a line that is slow, dead or paid by the megabyte. */
import type { Page } from 'playwright-core';
import { afterAll, expect, test } from 'vitest';
import { closeGames, INTRODUCED, openGame, sharedBrowser } from './bench';

afterAll(closeGames);

/** A dead line behind a working Wi-Fi: the browser stays online and tells nothing. */
function deadLine(files: RegExp) {
  // The route's handler reads line.dead at each request, so a test heals the line by setting the
  // flag, without a new route. It reads the flag from this very object: the tests that spread it
  // into their options still change the original, and that works.
  const line = {
    dead: true,
    prepare: (page: Page) => page.route(files, (route) => (line.dead ? route.abort() : route.continue())),
  };
  return line;
}

test.each([
  ['any later load succeeds', "img('gem_1'); 0"],
  ['a screen needs them', 'shopKeys()'],
])('cars that were given up return when %s', async (_, sign) => {
  // Only the cars' base pictures are cut off. Other pictures come through, which is how gem_1 can
  // be the load that succeeds in the first case.
  const line = deadLine(/_base\.webp/);
  const game = await openGame(line);
  const loaded = () => game.get<number>('CARSHOP_ALL.filter((car) => IMG.get(CARS[car].base)?.naturalWidth).length');
  const all = await game.eval<number>('CARSHOP_ALL.map((car) => img(CARS[car].base)).length');
  await game.wait(10);
  // By now the game must have given up on every car. A picture that is merely still loading, with
  // failed at false, would not pass, and the return checked below would prove nothing.
  expect(await game.get('CARSHOP_ALL.every((car) => IMG.get(CARS[car].base)?.failed ?? true)')).toBe(true);
  line.dead = false;
  await game.eval(sign);
  await game.wait(10);
  expect([await loaded(), await game.get('shopKeys().length')]).toEqual([all, all]);
  // The boot counter has to agree with the number of pictures known, so one that failed first and
  // came later counts once.
  expect(await game.get('BOOT.img')).toBe(await game.get('IMG.size'));
  await game.close();
});

test('a file that is no picture comes late too, and a missing one is not asked for in every frame', async () => {
  const line = deadLine(/horn_spor/);
  const game = await openGame(line);
  let asked = 0;
  game.page.on('request', (request) => request.url().includes('absent') && asked++);
  await game.eval(
    "window.sizes = []; window.horn = loadAsset('horn_spor.mp3', (bytes) => sizes.push(bytes.byteLength)); 0",
  );
  // 300 frames at 10 a second are 30 s in which each frame wants the same missing picture. One
  // request a frame would make 300; fewer than 12 shows that the tries are spaced out.
  await game.frames(300, 10, "img('absent')");
  expect(await game.get('[horn.failed, sizes]')).toEqual([true, []]);
  expect(asked).toBeLessThan(12);
  line.dead = false;
  await game.eval('askAgain(horn)');
  await game.wait(20);
  // The callback ran exactly once: not for the failed tries, whose list was still empty above, and
  // not twice after the new request.
  expect(await game.get('[horn.failed, sizes.length]')).toEqual([false, 1]);
  await game.close();
});

test('without any picture a new player is offered three cars, and keeps the one he buys', async () => {
  const game = await openGame({ ...deadLine(/\.webp/), firstLaunch: true, storage: INTRODUCED });
  await game.eval('for (const car of CARSHOP_ALL) img(CARS[car].base)');
  await game.wait(7);
  await game.frames(60);
  await game.loaded();
  await game.tapOn('ONB_SKIP');
  // starterCard(2, 3) below is the third of three cards, so the purchase must be golf. The line
  // stays dead through the reload, so the car that is kept cannot depend on a picture.
  expect(await game.get('starterKeys()')).toEqual(['sahin', 'hatch', 'golf']);
  expect(await game.texts()).not.toContain('yükleniyor…');
  await game.tapOn('starterCard(2, 3)');
  await game.tapOn('STARTER_BTN');
  await game.reload();
  expect(await game.get('[CAR, CARS_OWN]')).toEqual(['golf', { golf: 1 }]);
  expect(game.errors).toEqual([]);
  await game.close();
});

test('a visitor gets the kits of his own car and of one he looks at, all at addresses that may be kept', async () => {
  const files = new Map<string, Record<string, string>>();
  const game = await openGame({
    launch: true,
    prepare: async (page) => page.on('response', (reply) => files.set(reply.url(), reply.headers())),
  });
  const media = () => [...files].filter(([url]) => url.includes('/assets/'));
  // An address with hatch_kit_5 in it yields hatch, and one without a match yields the empty list,
  // which flatMap drops. One numbered picture is enough to tell whose kit was fetched.
  const carsWithKits = () => new Set(media().flatMap(([url]) => /(\w+)_kit_5/.exec(url)?.[1] ?? []));
  await game.wait(300);
  expect(carsWithKits()).toEqual(new Set(['hatch']));
  // The map is keyed by address, so a file that came twice is weighed once. A reply without a
  // length would make the sum NaN and fail the comparison.
  expect(media().reduce((bytes, [, headers]) => bytes + Number(headers['content-length']), 0)).toBeLessThan(12e6);
  expect(media().filter(([, headers]) => !headers['cache-control'].includes('immutable'))).toEqual([]);
  expect(await game.get('BOOT.img >= BOOT.imgN')).toBe(true);

  // The r34 is selected for one second only, then the f40 for fifteen. The set below lacks r34: a
  // car that is merely passed over costs no kit.
  await game.eval("go('cars'); SHOP.sel = 'r34'");
  await game.wait(1);
  await game.set('SHOP.sel', 'f40');
  await game.wait(15);
  expect(carsWithKits()).toEqual(new Set(['hatch', 'f40']));
  await game.close();
});

test('a screen whose script does not come opens by itself once it does; only then is it imported', async () => {
  const line = deadLine(/\/code\/laterScreens/);
  const game = await openGame({ ...line, launch: true });
  const asked: string[] = [];
  game.page.on('request', (request) => request.url().includes('laterScreens') && asked.push(request.resourceType()));
  await game.wait(12);
  await game.eval("go('garage')");
  await game.frames(60 * 5);
  expect(await game.texts()).toContain('YÜKLENİYOR…');
  // As long as the line is dead the script is asked for by fetch alone. The import, which the
  // browser reports as a script, follows a fetch that succeeded, as the last two requests show at
  // the end.
  expect(new Set(asked)).toEqual(new Set(['fetch']));
  line.dead = false;
  // The game moves on only when frames are driven, so each poll has to run 60 of them before it
  // reads the texts; waiting alone would change nothing.
  const textsLater = () => game.frames(60).then(() => game.texts());
  await expect.poll(textsLater).not.toContain('YÜKLENİYOR…');
  expect(await game.get('shownScreen() === SCREENS.garage')).toBe(true);
  expect(asked.slice(-2)).toEqual(['fetch', 'script']);
  await game.close();
});

test('without its script the page shows the splash, and then says what is wrong', async () => {
  const game = await openGame({ launch: true });
  const page = await (await sharedBrowser()).newPage({ locale: 'en-GB' });
  // The promise resolves at the first request for the script and hands over the function that
  // aborts it. Until that is called the request hangs, and the splash can be seen without its
  // error.
  const script = new Promise<() => void>((held) => page.route('**/code/**', (route) => held(() => route.abort())));
  // The default would wait for the load event, which a script that hangs can hold back.
  await page.goto(game.page.url(), { waitUntil: 'commit' });
  await page.waitForSelector('#zq-splash-img.enter');
  expect(await page.isVisible('#zq-splash-stuck')).toBe(false);
  (await script)();
  await page.waitForSelector('#zq-splash-stuck');
  expect(await page.textContent('#zq-splash-stuck')).toMatch(/^The game could not be loaded/);
  // The game that did start serves as the counterpart: its page has no such message left.
  expect(await game.page.$('#zq-splash-stuck')).toBeNull();
  await Promise.all([page.close(), game.close()]);
});

test('a browser too old for the game is told so, not to check its connection', async () => {
  const game = await openGame({ launch: true });
  const page = await (await sharedBrowser()).newPage({ locale: 'en-GB' });
  // This runs before the page's own scripts. The line is in order here, so the message can only
  // come from the missing method.
  await page.addInitScript('delete Array.prototype.toReversed');
  await page.goto(game.page.url());
  await page.waitForSelector('#zq-splash-stuck');
  expect(await page.textContent('#zq-splash-stuck')).toMatch(/^This browser is too old/);
  await Promise.all([page.close(), game.close()]);
});
