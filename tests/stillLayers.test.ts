import { expect, test } from 'vitest';
import { closeGames, openGame } from './bench';

/** Each menu that keeps what it has painted, and what may change while it is open. */
const MENUS = {
  skinshop: [
    'MONEY = 7',
    'GEMS.bal = 900',
    "SKSH.sel = 'gt500_67_v3'",
    'CARS_OWN[SKINS[SKSH.sel].car] = 1',
    'SKIN.own[SKSH.sel] = 1',
    'SKIN.eq[SKINS[SKSH.sel].car] = SKSH.sel',
    'SKIN.own[skinKeys()[0]] = 1',
  ],
  gemshop: ['GEMS.bal = 12', 'NOADS = true'],
  market: ['NITROD.left = 3', 'NITROD.ad = 2', 'MONEY = 50_000'],
  mplobby: ['Object.assign(ONLINE, { n: 5, t: wallNow() })', 'GEMS.bal = 77', 'AVA.i = 3'],
  trophies: ['STAT.days = 7'],
  avasel: ['AVA.i = 5'],
  settings: ["SETV.tab = 'snd'", "SETV.tab = 'lang'"],
};

test('what a menu has painted once never outlives what it shows', async () => {
  const game = await openGame({ storage: { zq_money: 25_000 } });
  await game.eval(`
    // What is on show, without any time passing.
    window.pixelsNow = () => {
      drawShell();
      return shell.ctx.getImageData(0, 0, shell.cv.width, shell.cv.height).data;
    };
    // Another unit makes all pictures with letters void.
    window.pixelsAnew = () => {
      i18n.SPD_MPH = !i18n.SPD_MPH;
      pixelsNow();
      i18n.SPD_MPH = !i18n.SPD_MPH;
      return pixelsNow();
    };
    window.differ = (a, b) => a.some((byte, i) => Math.abs(byte - b[i]) > 12);
    KEY_CHECK.on = true;`);
  for (const [screen, changes] of Object.entries(MENUS)) {
    await game.eval(`navReset('menu'); navPush('${screen}')`);
    await game.frames(120);
    for (const change of changes) {
      const seen = await game.eval(`
        const before = pixelsAnew();
        ${change};
        const after = pixelsNow();
        [differ(before, after), differ(after, pixelsAnew())]`);
      expect(await game.get('[...KEY_CHECK.stale]'), `keys after ${change}`).toEqual([]);
      expect(seen, `${screen}: ${change} is seen, and everywhere`).toEqual([true, false]);
    }
  }
  const afterLoss = await game.eval(`
    const whole = pixelsAnew();
    for (const { cv } of [...STILL.values(), ...UISPR.m.values()]) cv.getContext('2d').reset();
    const blank = pixelsNow();
    shell.cv.dispatchEvent(new Event('contextrestored'));
    [differ(whole, blank), differ(whole, pixelsNow())]`);
  expect(afterLoss, 'whole again once the graphics chip is back').toEqual([true, false]);
  expect(game.errors).toEqual([]);
  await closeGames();
});

/** Whatever keeps pictures by a key, under one that leaves out the text. */
const KEEPERS: [key: string, draw: string][] = [
  ['widget|same', "uiSpr('widget', area, 'same', paint)"],
  ['card', "copyCard('card', area, paint)"],
  ['keptPart|same', "drawKept('same')"],
  ['screenPart|same', "drawOnScreen('same')"],
  // The widget's key is right, but not that of the layer around it.
  ['|layer', "drawLayer('layer')"],
  ['within|same', "drawSteady('steady', area, () => uiSpr('within', area, 'same', paint))"],
  ['egitim|', 'karKart({ ...area, buyuk: false }, { ...KAR.d[0], ad: text })'],
];

test('a key that leaves out a text or a colour is named', async () => {
  const game = await openGame();
  const [first, again, text, colour] = await game.eval<string[][]>(`{
    const area = { x: 10, y: 10, w: 300, h: 300 };
    let [text, colour] = ['old', '#fff'];
    const paint = () => write(text, 20, 30, font(12), colour);
    const copyCard = cardSprites(1, 0);
    const drawKept = keptPicture(area, function keptPart() { paint(); });
    const drawOnScreen = screenPicture(area, function screenPart() { paint(); });
    const drawLayer = stillLayer(() => uiSpr('inner', area, text, paint));
    const namedNow = () => {
      KEY_CHECK.stale.clear();
      ${KEEPERS.map(([, draw]) => draw).join('; ')};
      return [...KEY_CHECK.stale];
    };
    karYenile();
    ctx.save();
    ctx.setTransform(RS, 0, 0, RS, 0, 0);
    KEY_CHECK.on = true;
    const named = [namedNow(), namedNow()];
    text = 'new';
    named.push(namedNow());
    [text, colour] = ['old', '#f00'];
    named.push(namedNow());
    ctx.restore();
    named;
  }`);
  expect([first, again]).toEqual([[], []]);
  const named = KEEPERS.map(([key]) => expect.stringContaining(`the key "${key}`));
  expect(text).toEqual(named);
  expect(text[0]).toContain('stays while "fillText old" becomes "fillText new"');
  expect(colour[0]).toContain('stays while "fillStyle #fff" becomes "fillStyle #f00"');
  await game.close();
});

test('Chinese letters have one shape on the page and on pictures, whatever the device speaks', async () => {
  const game = await openGame({ locale: 'ja-JP', storage: { zq_lang: 'zh' } });
  const shapes = await game.eval<number[][]>(`{
    const write = (c) => {
      c.save();
      c.resetTransform();
      c.fillStyle = '#000';
      c.fillRect(0, 0, 300, 50);
      setFont(c, boldFont(30));
      c.fillStyle = '#fff';
      c.fillText('直骨海角刃', 5, 40);
      c.restore();
      return [...c.getImageData(0, 0, 300, 50).data];
    };
    [ctx, newSurface(300, 50, { alpha: false })].map(write)
  }`);
  expect(shapes[1]).toEqual(shapes[0]);
  await game.close();
});
