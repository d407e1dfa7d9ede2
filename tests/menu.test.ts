import { afterAll, expect, test } from 'vitest';
import { closeGames, type Game, openGame } from './bench';

afterAll(closeGames);

const LIGHT = { zq_mlite: '1' };

async function loadSceneCars(game: Game): Promise<void> {
  await game.eval('meetPictures().forEach(img)');
  await game.wait(6);
}

test('the car park fills four cars a second, skips one that cannot be made, and comes from the store next time', async () => {
  const game = await openGame({
    storage: LIGHT,
    // The first car of the scene, and three more.
    prepare: (page) => page.route(/hatch_base|meet_hatch_hood/, (route) => route.abort()),
  });
  await game.eval("SKIN.eq.supra = 'supra'");
  await loadSceneCars(game);
  await game.frames(60);
  expect(await game.get('thumbnailCount()')).toBeLessThanOrEqual(4);
  await game.frames(420);
  const made = 'MEET_CARS.map((car, i) => Boolean(MEET.th[i]))';
  expect(await game.get(made)).toEqual(await game.get("MEET_CARS.map((car) => car.k !== 'hatch')"));
  expect(await game.get('[MEETSC.n, SKIN.eq, PEER_COMP.has("_meet1")]')).toEqual([16, { supra: 'supra' }, false]);

  await game.reload();
  await game.page.waitForFunction(() => bench.runScript('MEETC.ready'), null, { polling: 50 });
  const cached = async () => {
    await game.frames(6);
    return game.get('MEET.th.filter((thumbnail) => thumbnail?.cached).length');
  };
  await expect.poll(cached).toBe(16);
  expect(game.errors).toEqual([]);
  await game.close();
});

test('the light menu never lacks its still picture, which is the same whenever it is painted', async () => {
  // No car is to arrive meanwhile.
  const game = await openGame({
    storage: LIGHT,
    prepare: (page) => page.route(/_base|_hood/, (route) => route.abort()),
  });
  await game.frames(20);
  const first = await game.get('MEETSC.cv.toDataURL()');
  const painted = async (after: string) => {
    await game.eval(`window.old = MEETSC.cv; ${after}`);
    await game.frames(20, 60, 'window.lacking ||= !MEETSC.cv');
    expect(await game.get('MEETSC.cv !== old'), after).toBe(true);
    expect((await game.get('MEETSC.cv.toDataURL()')) === first, after).toBe(true);
  };
  await painted('meetRepaint()');
  expect(await game.get('lacking')).toBe(false);
  await painted('releaseScopes(...SCOPES)');
  await game.eval('startFreeRide()');
  await game.loaded();
  await painted("releaseScopes(...SCOPES); navReset('menu')");
  expect(game.errors).toEqual([]);
  await game.close();
});

test('texts fit their room, a known one is not measured again, and every career view draws', async () => {
  const game = await openGame();
  await game.tapOn('MENU_PLAY');
  const fitted = await game.eval(`[
    karFit('Çok uzun bir bölüm adı', 14, true, 60, 11),
    karFit('Uzun', 14, true, 1, 11).t,
    karWrap('1234567890'.repeat(3), 12, false, 120, 12, 2).ls.join(''),
    karWrap('bir iki üç dört beş altı yedi sekiz dokuz on', 14, false, 70, 12, 2).ls,
  ]`);
  const cut = expect.stringMatching(/…$/);
  expect(fitted).toEqual([{ t: cut, px: 11 }, 'U…', '1234567890'.repeat(3), [expect.any(String), cut]]);

  for (const view of ['karListeGit(17)', 'karListeGit(0)', 'DLYW.on = true', 'Y2W.on = true']) {
    await game.eval(view);
    await game.frames(2);
    expect(
      (await game.drawn()).filter(({ name }) => name === 'measureText'),
      view,
    ).toEqual([]);
  }

  await game.eval('Y2W.on = DLYW.on = false; KARG.g.egitim = 0; karListeGit(0)');
  await game.frames(35);
  expect(await game.get('[KARG.g.egitim, LVW.snap]'), 'a page is seen, but keeps its marks').toEqual([8, 0]);
  expect(game.errors).toEqual([]);
  await game.close();
});

test('the racers are heard from their launch, over halved music, until the player leaves the menu', async () => {
  const game = await openGame({ sound: true, storage: { zq_mlite: '0' } });
  await game.press('Shift');
  await game.render(0.1);
  await expect.poll(() => game.get('MSES.buf.size')).toBe(2);
  await game.eval('Object.assign(MEET.drag, { ph: 1, pt: 3, i1: 1000, i2: 1001, sx: 470, x1: 470, x2: 440 })');
  await game.render(0.1);
  expect(await game.get('[MSES.lv.size, MUS.mkH]')).toEqual([0, 0.5]);
  await game.render(0.3);
  expect(await game.get("MSES.lv.get('d2').g.gain.value")).toBeGreaterThan(0.15);
  await game.tapOn('MENU_PLAY');
  expect(await game.get('[MSES.lv.size, MUS.mkH]')).toEqual([0, 1]);
  expect(game.errors).toEqual([]);
});

test('on a slow device the last picture stays until the next screen is whole, but not for ever', async () => {
  const game = await openGame();
  await game.frames(20);
  // Within a frame the clock stands still, and a rehearsal would go on to its end.
  await game.eval('{ const still = performance.now; let looks = 0; performance.now = () => still() + looks++ / 2; }');
  const pixels = 'cv.toDataURL()';
  const openedAfter = async (screen: string) => {
    const before = await game.get(pixels);
    await game.eval(`go('${screen}')`);
    for (let frames = 1; frames < 60; frames++) {
      await game.frames(1);
      if (!(await game.get('isOpening()'))) return frames;
      expect((await game.get(pixels)) === before, `${screen}, frame ${frames}`).toBe(true);
    }
    return Number.POSITIVE_INFINITY;
  };
  for (const screen of ['levels', 'settings']) {
    expect(await openedAfter(screen)).toBeGreaterThan(1);
    const texts = await game.texts();
    await game.frames(20);
    expect(await game.texts()).toEqual(texts);
  }
  await game.eval('{ const { draw } = missionScreen; missionScreen.draw = () => (comesLater(), draw()); }');
  expect(await openedAfter('gorev')).toBe(25);
  expect(game.errors).toEqual([]);
  await game.close();
});

test('the car park lacks nothing beside the panels that a screen puts over it', async () => {
  const game = await openGame();
  await loadSceneCars(game);
  await game.frames(300);
  const seen = await game.eval(`
    const panels = [{ x: 19, y: 116, w: 372, h: 400 }, { x: 403, y: 116, w: 538, h: 400 }];
    const pixels = (hidden, covered) => {
      standAt(0, 0, RS);
      meetDraw(hidden);
      if (covered) for (const panel of panels) framed(panel, 12, '#000');
      ctx.restore();
      return ctx.getImageData(0, 0, cv.width, cv.height).data;
    };
    const differ = (covered) => {
      const whole = pixels([], covered);
      return pixels(panels, covered).some((byte, i) => byte !== whole[i]);
    };
    [differ(false), differ(true)]`);
  expect(seen).toEqual([true, false]);
  await game.close();
});
