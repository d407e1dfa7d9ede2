/** The fugitive series under a player's fingers. Its rules are tested beside its code. */
import { afterAll, beforeAll, describe, expect, test } from 'vitest';
import { middleOf, type Rect } from '../src/core/geometry';
import { closeGames, type Game, openGame, openServer } from './bench';

afterAll(closeGames);

/** In the page: flees by touches alone, unseen. */
const ESCAPE = `for (let frame = 0; frame < 6000 && !KU.res; frame++) {
  S.time += 1 / 60;
  driveBy(FINGERS);
  raceScreen.step(1 / 60);
}`;

test('an escape is won by touches alone, and the next begins as soon as the win has been saved', async () => {
  const server = await openServer();
  // Starting without money lets the rewards be read straight from the balance: 750 after the first
  // win, 750 + 850 = 1600 after the second.
  const game = await openGame({ server, maps: true, storage: { zq_lang: 'en', zq_money: 0 } });
  await game.eval("startLevel(CHAPTERS.findIndex(({ key }) => key === 'kacak'), 0)");
  // The missions' code may still be on its way.
  await expect.poll(() => game.get('KU.on')).toBe(true);
  await game.loaded();
  await game.frames(60, 20);
  expect(await game.texts()).toEqual(expect.arrayContaining(['Wrong Place, Wrong Time', 'HORN', 'FLASH']));
  // Runs at most 6000 steps of 1/60 s, which is 100 s of driving, in one evaluation, and stops as
  // soon as KU.res is set. A chase still undecided by then fails at the text expected below.
  await game.eval(ESCAPE);
  await game.frames(20, 20);
  expect(await game.texts()).toContain('YOU LOST THEM!');

  // The answer to the save is held back from here on, which keeps the game in the state between
  // winning and having the win confirmed.
  server.network.next('save', 'hold answer');
  await game.frames(60, 20);
  // Reward and completed level are there before the server has answered.
  expect(await game.get("[lvlDoneT, MONEY, lvlDone('kacak', 0)]")).toEqual([1, 750, true]);
  await game.wait(9);
  // The tap on next must not come before the save is really waiting at the server, or there would
  // be nothing left to wait for.
  await expect.poll(() => server.network.held).toBe(1);
  await game.tapOn('lvlDoneBtns().next');
  await game.frames(2);
  expect(await game.get('[SCREEN, TOAST.note]')).toEqual(['levels', 'Saving…']);
  // No further tap follows: the wish to go on is remembered, and the answer alone starts the level
  // with index 1.
  await server.network.release();
  await game.wait(1);
  await game.frames(2);
  expect(await game.get('[SCREEN, KU.sp.idx, KU.ph]')).toEqual(['game', 1, 'radio']);

  // Whoever leaves before the card comes has won all the same.
  await game.loaded();
  // Enters the escape and sets its clock to the full length at once, so that the next frames end
  // it without a chase being driven.
  await game.eval("kuFaz('kacis'); KU.tPh = KU.sp.kacisT");
  await game.frames(20, 20);
  await game.eval('quitToMenu()');
  await game.frames(3);
  // After the reload only what was stored can be read, so the win must have been written before
  // the player left.
  await game.reload();
  expect(await game.get("[lvlDone('kacak', 1), MONEY]")).toEqual([true, 750 + 850]);
  expect(game.errors).toEqual([]);
});

/** In the page: an escape from the first police cars alone, and what a drawing paints on an empty surface. */
const CHASE_SCENE = `
  globalThis.escapeFrom = (level) => {
    startLevel(CHAPTERS.findIndex(({ key }) => key === 'kacak'), level - 1);
    mlEnd();
    isitSifirla();
    kuFaz('kacis');
    KU.sp.yk.plan = [];
    Object.assign(S, { running: true, gear: '4' });
  };
  globalThis.driveBefore = (lane, policeLanes, apart) => {
    Object.assign(S, { speed: 30, lane, laneVis: lane });
    LNS.trf = KU.cops.map(({ tr }) => tr);
    LNS.trfD = 1e9;
    KU.copWaveI = 99;
    for (const [i, { tr }] of KU.cops.entries()) {
      tr.lane = policeLanes[i % policeLanes.length];
      placeTraffic(tr, S.dist - 6.5 - apart * i, 30);
    }
  };
  globalThis.painted = (draw) => {
    const c = newSurface(960, 540);
    withContext(c, draw);
    const { data } = c.getImageData(0, 0, 960, 540);
    const seen = { left: 960, right: 0, top: 540, bottom: 0, pixels: 0 };
    for (let i = 3; i < data.length; i += 4) {
      if (data[i] < 200) continue;
      const [x, y] = [((i - 3) / 4) % 960, Math.floor((i - 3) / 4 / 960)];
      seen.left = Math.min(seen.left, x);
      seen.right = Math.max(seen.right, x);
      seen.top = Math.min(seen.top, y);
      seen.bottom = Math.max(seen.bottom, y);
      seen.pixels++;
    }
    return seen;
  };
  undefined`;

describe('the scenes of an escape', () => {
  // One page serves all the scenes, so each test starts with escapeFrom and puts back the switches
  // that it has turned.
  let game: Game;

  beforeAll(async () => {
    game = await openGame({ maps: true, storage: { zq_lang: 'en' } });
    // The helpers go on globalThis because each evaluation is separate. In painted, i points at
    // the alpha bytes, so i = 3843 gives (3843 - 3) / 4 = 960, which is x 0 in row 1. Pixels with
    // an alpha below 200 are skipped, which keeps faint edges and shadows out of the measured box.
    await game.eval(`loadMissionCode().then(() => { ${CHASE_SCENE} })`);
  });
  afterAll(() => expect(game.errors).toEqual([]));

  test('a water tower comes down on the police when the player drives past it', async () => {
    await game.eval('escapeFrom(4)');
    await game.frames(3);
    // escapeFrom has emptied the plan, so the tower is added by hand and the car then moved to 25
    // before it. The police alternate between lanes 2 and 3, the first 6.5 behind the player and
    // each further one 2.5 more: 6.5, 9, 11.5.
    await game.eval(`globalThis.tower = kuYkDogur(KU.sp.yk, { t: 'Y2', f: 0.5, x: S.dist + 150, ok: true, ilk: 'Y2' });
      S.dist = tower.x0 - 25; driveBefore(4, [2, 3], 2.5)`);
    // A message is shown for a while only, so the texts of all looks are gathered. They are read
    // after the frames of each look, which includes the one that ends the loop.
    const seen = new Set<string>();
    for (let look = 0; look < 40 && (await game.get('tower.st')) !== 'enkaz'; look++) {
      await game.frames(12, 30, 'S.speed = 30');
      for (const text of await game.texts()) seen.add(text);
    }
    expect([...seen]).toEqual(expect.arrayContaining(["IT'S COMING DOWN", 'Right on top of the police! +3 s']));
    expect(await game.get('[tower.k3on, KU.sp.yk.isabet > 0]')).toEqual([true, true]);
    // The 3D canvas got its whole size at the start: to make it larger costs a frame.
    expect(await game.get('[KU_GL.cv.width, KU_GL.cv.height]')).toEqual([1152, 640]);
  });

  test.each([
    ['Y2', 'a water tower'],
    ['Y1', 'a fuel station, which no level shows in 3D,'],
  ])('(%s) %s stands and falls alike in 3D and in its strips', async (type) => {
    await game.eval(`escapeFrom(4); YK3D_BENZ.on = true; prepareStructures(['Y1'])`);
    // Both are ready before they come into view.
    const areReady = async () => {
      // Game time has to pass between two polls, or loading that goes on from frame to frame would
      // never finish.
      await game.wait(0.1);
      return game.eval('YK3D_BENZ.ready() && YK3D.ready() && kuYkAtlasHazir("Y1")');
    };
    await expect.poll(areReady).toBe(true);
    await game.eval(`globalThis.tower = kuYkDogur(KU.sp.yk, { t: '${type}', f: 0.5, x: S.dist + 150, ok: true, ilk: '${type}' });
      S.dist = tower.x0 - 5; driveBefore(4, [2], 9); tower.cep = null`);
    await game.frames(2);
    // The structure is compared standing, soon after it was set off, and late in its fall.
    for (const state of ["st: 'bekle'", "st: 'tetik', zT: 0.2", "st: 'tetik', zT: 0.9"]) {
      // Both drawings are made within one evaluation, 3D first and strips second, so nothing can
      // move between them and only the way of drawing differs.
      const [solid, flat] = await game.eval<Record<string, number>[]>(`Object.assign(tower, { ${state} });
        [true, false].map((on) => {
          YK3D.on = YK3D_BENZ.on = on;
          return painted(() => { kuYkCizArka(KU.sp.yk, HORIZON); kuYkCiz(KU.sp.yk, HORIZON); });
        })`);
      // Without this, two empty pictures would pass: both would report left 960 and right 0, and
      // every difference would be 0.
      expect(solid.pixels).toBeGreaterThan(5000);
      for (const edge of ['left', 'right', 'top', 'bottom'])
        expect(Math.abs(solid[edge] - flat[edge]), `${edge} with ${state}`).toBeLessThan(8);
    }
    // The next test uses the same page, so the switches are not left as the last drawing set them.
    await game.eval('YK3D.on = true; YK3D_BENZ.on = false');
  });

  test("a harpoon's cable holds the car until a finger has cut it in time", async () => {
    await game.eval('escapeFrom(6); KU.empBek = 0');
    await game.frames(3);
    // Run again with each group of frames, this holds player and police in lane 2 at the same
    // distance, whatever the chase would do with them.
    const inLane = 'driveBefore(2, [2], 14)';
    for (let look = 0; look < 30 && (await game.get('KU.emp?.st')) !== 'bagli'; look++)
      await game.frames(6, 30, inLane);
    await game.frames(1, 30, inLane);
    const cable = await game.eval<Record<string, number>>('painted(kuEmpCiz)');
    expect(cable.right - cable.left).toBeGreaterThan(60);

    const { x, y } = middleOf(await game.eval<Rect>('kuEmpKesBtn()'));
    // One cut need not be enough, so up to four are made for as long as the state is still
    // 'bagli'.
    for (let cuts = 0; cuts < 4 && (await game.get('KU.emp?.st')) === 'bagli'; cuts++) {
      await game.down(x, y, 5);
      // The finger stays down until the cursor lies within 0.1 of the middle, between 0.4 and 0.6,
      // and is lifted then. Single frames are drawn meanwhile so that this moment is not stepped
      // over.
      for (let look = 0; look < 60 && (await game.eval('Math.abs(kuEmpKesImlec(KU.emp) - 0.5) > 0.1')); look++)
        await game.frames(1, 30, inLane);
      await game.up(x, y, 5);
      await game.frames(12, 30, inLane);
    }
    // KU.res is still null: cutting the cable frees the car but does not decide the chase.
    expect(await game.get('[KU.emp?.st, KU.res]')).toEqual(['kes', null]);
    await game.frames(60, 30, inLane);
    expect(await game.get('KU.emp')).toBeNull();
  });
});
