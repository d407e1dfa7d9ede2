/** What the storage has to survive: a second tab, and entries that the game never wrote. */
import { afterAll, expect, test } from 'vitest';
import { PLAIN_KEYS, SIGNED_KEYS } from '../src/shell/storedKeys';
import { closeGames, Game, openGame } from './bench';

afterAll(closeGames);

const OWNED = '[MONEY, UOWN.motor]';

/** Another tab of the same browser, on the storage as it is. */
async function openBeside({ page, server }: Game): Promise<Game> {
  const tab = new Game(await page.context().newPage(), server);
  await tab.page.route('**/empty', (route) => route.fulfill({ contentType: 'text/html', body: '' }));
  const stored = await page.evaluate(() => ({ ...localStorage }));
  // The bench fills the storage anew for every tab.
  await tab.page.goto(new URL('/empty', page.url()).href);
  await tab.page.evaluate((entries) => Object.assign(localStorage, entries), stored);
  await tab.page.goto(page.url());
  await tab.started();
  return tab;
}

test('only the tab that was opened or touched last saves, and the other loses nothing of it', async () => {
  const first = await openGame({ storage: { zq_money: 5000 } });
  const second = await openBeside(first);
  await second.eval('buyUpgrade(MECH_PARTS[0]); buyUpgrade(MECH_PARTS[0])');
  const bought = await second.get(OWNED);
  expect(bought).toEqual([3000, 2]);

  // Timers and leaving the page save without a touch.
  await first.eval('UPG.paint = 2; saveUpg(); saveShop()');
  await first.setHidden(true);
  await first.setHidden(false);
  expect(await first.eval("askServer('/gems').then(({ status }) => status)")).toBe(0);

  await Promise.all([first.page.waitForEvent('load'), first.page.mouse.click(480, 270)]);
  await first.started();
  expect(await first.get(OWNED)).toEqual(bought);

  await first.eval('buyUpgrade(MECH_PARTS[0])');
  await second.eval('saveShop()');
  await Promise.all([second.page.waitForEvent('load'), second.page.keyboard.press('Enter')]);
  await second.started();
  expect(await second.get(OWNED)).toEqual([400, 3]);
  expect([...first.errors, ...second.errors]).toEqual([]);
  await first.close();
});

/** Converting it to a number or a text throws. */
const JUNK = { toString: 1, valueOf: 1 };
const FIELDS = 'hatch dag sehir own eq col i n k t c d u v day used ids claims done lvl horn tier motor rims'.split(
  ' ',
);
const inEveryField = (value: unknown) => Object.fromEntries(FIELDS.map((field) => [field, value]));
const slots = { air: { eq: JUNK, own: [JUNK] }, kit: { eq: JUNK, own: [JUNK] } };

test.each([
  ['itself', JUNK],
  ['a field', inEveryField(JUNK)],
  ['an item of a list', inEveryField([JUNK, { n: JUNK, s: inEveryField(JUNK) }])],
  ['a field of a field', inEveryField({ ...inEveryField(JUNK), u: { motor: JUNK }, o: { motor: JUNK }, b: slots })],
])('the game starts and drives when every entry has, as %s, what cannot be converted', async (_, value) => {
  const plain = PLAIN_KEYS.filter((key) => !key.startsWith('zq_onb')).map((key) => [key, JSON.stringify(value)]);
  const game = await openGame({ storage: Object.fromEntries([...plain, ...SIGNED_KEYS.map((key) => [key, value])]) });
  for (const step of ['', "go('garage')", "go('levels')", "go('cars')", "go('pcard')", 'startFreeRide()']) {
    await game.eval(step);
    await game.frames(3);
  }
  await game.loaded();
  await game.frames(3);
  expect([await game.get('SCREEN'), game.errors]).toEqual(['game', []]);
  await game.close();
});

test('where nothing can be stored the player is told so, once no form lies over the menu', async () => {
  const game = await openGame({
    firstLaunch: true,
    prepare: (page) =>
      page.addInitScript(() => {
        const { setItem } = Storage.prototype;
        Storage.prototype.setItem = function (key, text) {
          if (this === localStorage) throw new Error('refused');
          setItem.call(this, key, text);
        };
      }),
  });
  const toast = () => game.get('TOAST.note');
  await game.page.click('#zq-onay label');
  expect(await toast()).toBe('');
  await game.page.click('#zq-onay .on');
  await game.frames(10);
  expect(await toast()).toBe('');
  await game.page.click('#zq-nick button');
  await game.frames(10);
  // The tutorial comes first.
  await game.loaded();
  await game.eval("onbSkip(); navReset('menu')");
  await game.frames(10);
  expect(await toast()).toContain('Kayıt bu cihaza yazılamadı');
  await game.close();
});
