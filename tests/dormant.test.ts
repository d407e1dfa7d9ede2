/** What the game keeps ready although no player meets it: switched on here, each still works. */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { closeGames, type Game, openGame } from './bench';

let game: Game;

/** In the page: starts a level of a chapter that is not offered, and counts the pixels that a drawing fills. */
const TOOLS = `
  globalThis.startUnoffered = (key, level) => {
    const chapter = CHAPTERS.push(buildChapters().find((one) => one.key === key)) - 1;
    startLevel(chapter, level - 1);
    mlEnd();
    isitSifirla();
    Object.assign(S, { running: true, gear: '4', speed: 30 });
  };
  globalThis.filled = (draw) => {
    const c = newSurface(960, 540);
    withContext(c, draw);
    return c.getImageData(0, 0, 960, 540).data.filter((alpha, i) => i % 4 === 3 && alpha > 200).length;
  };
  undefined`;

beforeAll(async () => {
  game = await openGame({ storage: { zq_lang: 'en' } });
  // The tools are set up only once the mission code is there, because `startUnoffered` ends the
  // loading screen at once and would otherwise start a level without its code.
  await game.eval(`loadMissionCode().then(() => { ${TOOLS} })`);
});
afterAll(async () => {
  await closeGames();
  expect(game.errors).toEqual([]);
});

test('a flight from the police: a bar tells how near they are, and a helicopter follows', async () => {
  // Each such start adds its chapter to the end of CHAPTERS, where it stays. The level is then
  // started by that new index.
  await game.eval("startUnoffered('polis', 3)");
  await game.frames(10, 30);
  expect((await game.texts()).join()).toMatch(/WANTED — pull away: \d+ \/ 90 m/);
  // No pixel at all is painted before the helicopter is sent, so those counted afterwards are its
  // own.
  expect(await game.eval('filled(drawHeli)')).toBe(0);
  await game.eval('LS.pol.heli = 2');
  await game.frames(2, 30);
  expect(await game.eval('filled(drawHeli)')).toBeGreaterThan(1000);
});

test('a chase with an EMP: a finger that lets go in the green slows the suspect down', async () => {
  await game.eval("startUnoffered('takip2', 4); S.time += 10");
  const near = `Object.assign(MSN, { ph: 'go', inR: true, npc: [] }); LNS.trf = [MSN.tr]; LNS.trfD = 1e9;
    Object.assign(S, { speed: 30, lane: 1, laneVis: 1 }); Object.assign(MSN.tr, { lane: 1, tgt: null });
    MSN.th.lcT = MSN.th.lcCool = 1e9; placeTraffic(MSN.tr, S.dist + 20, 30)`;
  // The scene is passed with every run of frames, to keep the suspect 20 metres ahead in the same
  // lane. Otherwise he could get away while the finger is held.
  await game.frames(10, 30, near);
  const { x, y } = await game.eval<{ x: number; y: number }>('p2EmpDaire()');
  await game.down(x, y);
  // 21 frames at 30 a second are 0.7 seconds, after which the release falls in the green. A change
  // to this hold or to the charging speed has to keep the two in step.
  await game.frames(21, 30, near);
  expect(await game.texts()).toContain('release on green');
  await game.up(x, y);
  await game.frames(12, 30, near);
  expect(await game.get('[MSN.emp.n, MSN.emp.cd > 0]')).toEqual([1, true]);
  await game.eval('msnLeave()');
});

test('a car is sold for the price that the server names, once the question is answered', async () => {
  // Only requests to '/carsell' are answered here; the others go on to the original `fetch`.
  // `quote` is taken out and sent back, and the rest is noted in `asked` for the check at the end.
  await game.eval(`CARS_OWN.m2 = 1; saveCars(); rules.CARSELL_ON = true; globalThis.asked = []; globalThis.online = fetch;
    fetch = (url, request) => {
      if (!url.includes('/carsell')) return online(url, request);
      const { quote, ...sale } = JSON.parse(request.body);
      asked.push(sale);
      return Promise.resolve(Response.json({ ok: 1, quote, price: 40000, arac: 36000, parca: 4000, left: 2, max: 3, rev: 900 }));
    };
    navReset('menu'); navPush('cars')`);
  while (!(await game.get('CLOUD.uid'))) await game.wait(1);
  // Runs half a second of frames at least once, and goes on until GYK.kat is no longer set.
  do await game.frames(10, 20);
  while (await game.get('GYK.kat'));
  // Cancel has to come first, because after the sale there is no car left to ask about.
  for (const answer of ['cancel', 'sell']) {
    await game.eval("asSec('m2')");
    await game.tapOn('shopSellBtn()');
    // The answer comes between frames, so the test waits for the question, but for 20 tries at
    // most. If it never opens, the check of the texts fails.
    for (let tries = 0; tries < 20 && !(await game.get('SELL.conf')); tries++) await game.wait(1);
    // The price and the 2/3 come from the answer above, not from the game's own list. The
    // thousands may be parted by a comma or a dot.
    expect((await game.texts()).join()).toMatch(/Sell.*40[.,]000.*2\/3/);
    await game.tapOn(`sellRects(SELL.conf).${answer}`);
    for (let tries = 0; tries < 20 && (await game.get('SELL.conf')); tries++) await game.wait(1);
    expect(await game.get("[ownsCar('m2'), SELL.busy]")).toEqual([answer === 'cancel', false]);
  }
  // Each of the two questions asks for a price and names only the car. The third request is the
  // sale itself, and it alone carries an id of 24 characters and a revision, so cancelling has
  // sold nothing.
  expect(await game.get('asked')).toEqual([
    { car: 'm2' },
    { car: 'm2' },
    { car: 'm2', rid: expect.stringMatching(/^\w{24}$/), rev: expect.any(Number) },
  ]);
  // Puts the switch and `fetch` back, since the tests below share this page.
  await game.eval("rules.CARSELL_ON = false; fetch = online; navReset('menu')");
});

test('the staged take-off fills the screen in place of the final camera, until a tap skips it', async () => {
  // Jumps straight to the won flight: the permission is set only around kuStart, the loading
  // screen is ended by hand, and the plane, the phase and its time are put in place.
  await game.eval(`GOREV.oturum = { sid: 'run', gun: '', gorev: 'kargo', tip: 'tam', sev: 2, son: 0, sk: 0, uid: '' };
    GOREV.izin = 1; missions.OGK_GIR = true; kuStart(); missions.OGK_GIR = false; mlEnd(); isitSifirla();
    Object.assign(KU, { P: kuUcakYeni(S.dist, 60, 60), ph: 'zafer', zc: null, zT: KU_CFG.zaferT })`);
  for (let second = 0; second < 3; second++) {
    // 960 * 540 means that every pixel is covered. It is checked at the start and after one and
    // two seconds, because a single gap would let the camera behind show through.
    expect(await game.eval('filled(kuSinCiz)')).toBe(960 * 540);
    await game.frames(20, 20);
  }
  // Three seconds have not ended the phase by themselves, so the change below is due to the tap.
  expect(await game.get('KU.ph')).toBe('zafer');
  await game.tap(480, 200);
  await game.frames(2);
  expect(await game.get('KU.ph')).toBe('sonuc');
  await game.eval('kuLeave(); quitToMenu()');
});

test.each([
  ["the menu's icon of the no-ads offer", 'nyIkonCiz({ x: 100, y: 100, w: 90, h: 110 }, 1, 9e5)'],
  ["the gems campaign's", 'gemKampIkonCiz({ x: 100, y: 100, w: 90, h: 110 }, 1, 9e5)'],
  ...['galata', 'eiffel', 'bigben', 'liberty', 'colosseum'].map((kind) => [
    `the landmark "${kind}"`,
    `drawLandmark('${kind}', 300, 300, 1, false)`,
  ]),
])('%s is drawn', async (_, draw) => {
  // The drawings are called directly, without a scene. An exception fails the test as well as a
  // drawing that leaves the surface almost empty.
  expect(await game.eval(`filled(() => ${draw})`)).toBeGreaterThan(1000);
});
