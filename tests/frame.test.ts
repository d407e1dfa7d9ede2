/*
 * Tests what lies beneath every screen: the size of the canvas, the passing of game time, the
 * loading screen, failing frames, the save's protection and the drawing caches. Each test opens a
 * game of its own and closes it, because many of them damage it on purpose, with fields that
 * throw, altered storage or a lost network. State is set and read by scripts run in the page, with
 * frames stepped by hand in between.
 */
import { afterAll, expect, test } from 'vitest';
import { closeGames, openGame } from './bench';

afterAll(closeGames);

// The design is 540 high and as wide as the window's shape asks, within 900 and 1600. At 1024 ×
// 768 that would be 720, so 900 holds; the box is 1024 × 540 / 900 = 614 high and starts (768 -
// 614) / 2 = 77 down. At 3200 × 1000 the 1728 is cut to 1600, which leaves bars at the sides.
test.each([
  [800, 450, 3, { DW: 960, pixels: [1600, 900], box: [0, 0, 800, 450] }],
  [1024, 768, 2, { DW: 900, pixels: [2048, 1229], box: [0, 77, 1024, 614] }],
  [3200, 1000, 1, { DW: 1600, pixels: [2963, 1000], box: [119, 0, 2963, 1000] }],
])('a window of %i × %i at ratio %i', async (width, height, ratio, expected) => {
  const game = await openGame({ width, height, ratio, launch: true });
  const box = '[cv.offsetLeft, cv.offsetTop, cv.offsetWidth, cv.offsetHeight]';
  expect(await game.get(`({ DW, pixels: [cv.width, cv.height], box: ${box} })`)).toEqual(expected);
  await game.close();
});

test('turning a tablet moves registered rectangles in place and scales its fonts only while it is one', async () => {
  const game = await openGame({ width: 1280, height: 800 });
  const fontSize = () => game.eval("ctx.font = 'bold 16px ZQFont'; ctx.font");
  await game.eval('window.edge = R(() => ({ x: DW - 10 }))');
  // 1280 × 800 asks for 864 and gets the least width of 900, hence the edge at 890; the font is
  // scaled by 0.88, as 16 × 0.88 = 14.08.
  expect([await fontSize(), await game.get('edge.x')]).toEqual(['bold 14.08px ZQFont', 890]);
  await game.page.setViewportSize({ width: 1200, height: 540 });
  await game.eval('zqResize()');
  // The same object is read again without being registered anew: DW is now 1200, so its x must
  // have moved to 1190.
  expect([await fontSize(), await game.get('edge.x')]).toEqual(['bold 16px ZQFont', 1190]);
  const digits = await game.eval<number[]>("['1111', '8047'].map((text) => ctx.measureText(text).width)");
  // Digits of equal width keep a changing number from jittering.
  expect(digits[0]).toBe(digits[1]);
  await game.close();
});

test('the canvas has as many pixels as its window, also on another monitor, and keeps them when races are slow', async () => {
  const game = await openGame({
    prepare: (page) =>
      page.addInitScript(() => {
        // The wrapper keeps the latest query about the resolution within the test's reach, since
        // the change event has to be sent to that very object.
        const ask = matchMedia;
        window.matchMedia = (query) => {
          const answer = ask(query);
          if (query.includes('resolution')) Object.assign(window, { ratioQuery: answer });
          return answer;
        };
      }),
  });
  const devtools = await game.page.context().newCDPSession(game.page);
  await game.eval("go('garage')");
  await game.frames(1);
  for (const deviceScaleFactor of [2, 1, 1.5]) {
    const metrics = { width: 960, height: 540, deviceScaleFactor, mobile: false };
    await devtools.send('Emulation.setDeviceMetricsOverride', metrics);
    // The old query must have stopped matching at every new ratio, so the game has to ask a new
    // one after each change; a query kept from the start would fail here sooner or later.
    expect(await game.get('ratioQuery.matches')).toBe(false);
    // An emulated monitor doesn't tell by itself.
    await game.eval("ratioQuery.dispatchEvent(new Event('change'))");
    expect(await game.get('cv.width')).toBe(960 * deviceScaleFactor);
  }
  await game.eval('GAUTO_LV = 6; zqResize()');
  // The window is still 960 wide at a ratio of 1.5, which makes 1440: the raised GAUTO_LV takes no
  // pixels away.
  expect(await game.get('cv.width')).toBe(1440);
  await game.close();
});

test('game time: a pause is one short step, and none passes in the background or behind a gate', async () => {
  const game = await openGame();
  // One frame at half a frame per second lasts two seconds, yet game time moves by 0.05 s.
  await game.frames(1, 0.5);
  expect(await game.get('S.time')).toBeCloseTo(0.05);
  await game.setHidden(true);
  await game.frames(60);
  await game.setHidden(false);
  await game.eval('kilitAc()');
  await game.frames(60);
  await game.eval('kilitKaldir()');
  await game.frames(3);
  // The 60 frames in the background and the 60 behind the gate add nothing; the last three at 1/60
  // s add 0.05 to the 0.05 from before.
  expect(await game.get('S.time')).toBeCloseTo(0.1);
  await game.close();
});

test('the loading screen waits for a picture that never comes only once, and then shows the drive without it', async () => {
  const game = await openGame();
  await game.eval('loadMissionCode()');
  await game.eval('setModes([...MODES, { on: () => true, draw: { hud: comesLater } }]); startFreeRide()');
  await game.loaded(true);
  expect(await game.get('ML.painted')).toBe(true);
  // The bound is in game time, counted from ML.ts0, so a loading screen that waited for the
  // picture again and again would exceed it.
  expect(await game.get('S.time - ML.ts0')).toBeLessThan(5);
  await game.close();
});

test('a first rehearsal without time for the road leaves out what flies over it', async () => {
  const game = await openGame();
  // A budget of -1 is spent before it begins, so the rehearsal has to report that it isn't
  // complete.
  expect(await game.eval('startFreeRide(); rehearseOnce(draw, -1)')).toBe(false);
  await game.close();
});

test('three failing frames end a race and leave its room; an error outside the body stops nothing', async () => {
  const game = await openGame();
  // breaking() swaps a field for a getter that throws, so the error arises wherever the game reads
  // it. MP.leave is replaced by a counter, which shows how often the room is left.
  await game.eval(`
    window.breaking = (record, field) => Object.defineProperty(record, field, { get() { throw new Error('boom'); } });
    breaking(MUS, 'mk'); startFreeRide(); ML.on = false; window.left = 0; MP.leave = () => left++;`);
  await game.frames(5);
  // Five frames with the error in MUS would be enough to end the race if they counted, but the
  // count stays at 0.
  expect(await game.get('[SCREEN, CRASH.loopErrN]')).toEqual(['game', 0]);

  // The inbox's housekeeping reads it in every frame's body.
  await game.eval("breaking(NOTE, 'blinkUntil'); go('garage')");
  await game.frames(2);
  // Two frames have already failed in the garage, so the first one in the race is the third. The
  // code stands for a room, which must then be left exactly once.
  await game.eval("go('game'); MP.code = 'abcd'");
  await game.frames(1);
  expect(await game.get('[SCREEN, left, LAST_ERR, TOAST.note]')).toEqual([
    'menu',
    1,
    'kare: boom',
    '⚠ Bir hata yakalandı — menüye dönüldü',
  ]);
  await game.close();
});

test('an edited save falls back to the default and is marked', async () => {
  const game = await openGame({ storage: { zq_money: 12345 } });
  expect(await game.get('MONEY')).toBe(12345);
  // The push of a page that closes would store the balance anew.
  await game.eval("CLOUD.dirty = false; localStorage.zq_money2 = localStorage.zq_money2.replace('12345', '92345')");
  // The server would bring the true balance back.
  game.server.network.fate = () => 'lose request';
  await game.reload();
  // The result is 0, neither the true 12345 nor the altered 92345.
  expect(await game.get('[MONEY, localStorage.zq_tamper]')).toEqual([0, '1']);
  await game.close();
});

test('the drawing caches keep their limits, and a cached gradient paints what a plain one does', async () => {
  const game = await openGame();
  // A menu would make a gradient's bitmap only once it has been filled for a second.
  await game.eval(`
    SCREEN = 'game';
    for (let n = 0; n < 120; n++) {
      bench.passTime(40);
      last = n;
      noteFrameBegins();
      menuButton({ x: 10, y: 10, w: 100, h: 40 }, 'B' + n, '#ffffff');
      faceSprite('f' + n, 10, 10, () => {});
      window.redToBlue = () => { const g = ctx.createLinearGradient(0, 0, 0, 500); g.addColorStop(0, '#f00'); g.addColorStop(1, '#00f'); return g; };
      box(gradG('g' + n, redToBlue), 0, 0, 900 - n, 500);
    }`);
  // The third figure is converted from bytes to mebibytes to match its limit of 24.
  const sizes = await game.get<number[]>('[UISPR.m.size, FACE.size, GFILL.bytes / 2 ** 20, GFILL.havuz.length]');
  for (const [index, limit] of [48, 41, 24, 2].entries()) expect(sizes[index]).toBeLessThanOrEqual(limit);
  // A cache that stored nothing would keep its limits as well; more than 20 of the 24 shows that
  // it was really filled.
  expect(sizes[2]).toBeGreaterThan(20);
  const [cached, plain] = await game.eval<number[][]>(`[gradG('last', redToBlue), redToBlue()].map((style) => {
    box(style, 20, 20, 300, 400); return [...ctx.getImageData(100, 250, 1, 1).data]; })`);
  // A difference of one step in a colour channel is let through as rounding.
  for (const [channel, value] of plain.entries()) expect(Math.abs(cached[channel] - value)).toBeLessThanOrEqual(1);
  await game.close();
});

test('the wait for an ad darkens a whole sharp screen, and no deeper in frames that the light menu skips', async () => {
  const game = await openGame({ ratio: 1.25 });
  // Adds red, green and blue over a patch of 290 × 60 pixels near the top right corner and divides
  // by the number of pixels, so white would give 765. Every fourth value is the opacity and is
  // left out. The patch is at the edge, where a darkening that ignored the pixel ratio would fall
  // short.
  const brightness = () =>
    game.get<number>(`(() => {
      const { data } = ctx.getImageData(cv.width - 300, 10, 290, 60);
      return data.reduce((sum, value, i) => (i % 4 < 3 ? sum + value : sum), 0) / (290 * 60);
    })()`);
  await game.eval("MLITE.force = '1'; navReset('menu')");
  await game.frames(20, 10);
  const open = await brightness();
  await game.eval('AD_RET.on = true');
  await game.frames(3, 10);
  const waiting = await brightness();
  expect(waiting / open).toBeLessThan(0.5);
  // With the next drawing put off to Infinity the menu skips its frames; the script's value is the
  // count of skipped ones before that.
  const skipped = await game.eval<number>('MLITE.gec.length = 0; MLITE.next = Infinity; MLITE.skip');
  await game.frames(3);
  expect(await game.get<number>('MLITE.skip')).toBeGreaterThan(skipped);
  // Darkening laid again over a picture that isn't redrawn would add up: at one half each time,
  // three frames would leave an eighth.
  expect((await brightness()) / waiting).toBeGreaterThan(0.8);
  await game.close();
});

test('letters leave no trace on the main context, where they would make every state dearer that is saved from then on', async () => {
  const game = await openGame();
  await game.eval('startFreeRide()');
  await game.frames(120);
  // These are the values a new canvas context starts with, so the drive's 120 frames have left
  // neither a font nor a rendering mode behind.
  expect(await game.get('[SCREEN, ctx.font, ctx.textRendering]')).toEqual(['game', '10px sans-serif', 'auto']);
  await game.close();
});
