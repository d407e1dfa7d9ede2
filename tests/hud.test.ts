/*
 * Checks what the instruments and overlays of a drive paint, by replacing fillText or save on a
 * canvas, by comparing pictures, or by recording the calls of a drawing. All tests share the one
 * game opened at the start, so they depend on their order: state such as MPR, the car or the
 * language stays as one test leaves it, and later tests set back what they need. Layout is judged
 * by numbers, from where each text begins and ends, and hardly ever by pixels.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { closeGames, type DrawCall, type Game, openGame } from './bench';

let game: Game;
beforeAll(async () => {
  game = await openGame();
});
afterAll(closeGames);

it('saves no state under a font while it draws a drive: each lengthens the halts of the collector', async () => {
  await game.frames(10);
  await game.eval('weather.NIGHT = weather.RAINY = true; startFreeRide()');
  await game.loaded();
  await game.frames(30);
  // The function is set on ctx itself and hides the one of the prototype, which it still calls, so
  // drawing goes on as usual. Deleting it below uncovers the original again.
  await game.eval(`globalThis.fonts = new Set();
    ctx.save = () => {
      fonts.add(ctx.font);
      CanvasRenderingContext2D.prototype.save.call(ctx);
    }`);
  await game.frames(3);
  // This is the font a canvas context starts with, so finding it alone means that no save happened
  // while another font was set.
  expect(await game.eval('[...fonts]')).toEqual(['10px sans-serif']);
  await game.eval('delete ctx.save; weather.NIGHT = weather.RAINY = false');
});

/** Where each text of the top bar's status begins and ends. */
const STATUS_SPANS = `(() => {
  const spans = [];
  const c = newSurface(DW, 34);
  c.fillText = (text, x, y, room = Infinity) => {
    const width = Math.min(room, c.measureText(text).width);
    if (c.textAlign !== 'center' && width) spans.push(c.textAlign === 'right' ? [x - width, x] : [x, x + width]);
  };
  withContext(c, drawTopBar);
  return spans;
})()`;

it.each(['egitim', 'sehir', 'drag', 'taksi', 'manevra'])(
  'keeps the texts of a %s level apart and off the buttons',
  async (key) => {
    await game.eval(`startLevel(CHAPTERS.findIndex(({ key }) => key === '${key}'), 0)`);
    await game.loaded();
    // Sorted by their left ends and laid out flat, the edges ascend only if each text ends before
    // the next begins and the last ends before the mute button. Spans 10 to 60 and 55 to 90 give
    // 10, 60, 55, 90 and fail. Centred texts are not collected.
    const spans = (await game.eval<[number, number][]>(STATUS_SPANS)).sort(([a], [b]) => a - b);
    const edges = [...spans.flat(), await game.get<number>('muteRect().x')];
    // With no texts found, the comparison of the edges would prove nothing.
    expect(spans.length).toBeGreaterThan(1);
    expect(edges).toEqual([...edges].sort((a, b) => a - b));
  },
);

it('draws the engine of every car, whole and broken, and leaves the context as it was', async () => {
  // Each car gets a fresh surface, so that a transform or transparency left behind is charged to
  // the car that caused it. The check comes after both drawings, whole and broken.
  const leaks = await game.eval(`Object.keys(CARS).filter((car) => {
    const c = newSurface(48, 32);
    vehicle.CAR = car;
    for (const broken of [false, true]) {
      Object.assign(S, { running: true, gas: 1, nosOn: +broken, pistonBroken: broken, blockCracked: broken, waterT: 125 });
      withContext(c, drawEngineSection);
    }
    return !c.getTransform().isIdentity || c.globalAlpha !== 1;
  })`);
  expect(leaks).toEqual([]);
  expect(game.errors).toEqual([]);
});

it('opens the result buttons of a networked race only once it is over', async () => {
  // The state is set by code that runs before the overlay is drawn, and it stays: each call below
  // builds on those before it.
  const buttons = (state: string, matchEnds = false) =>
    game.eval(`${state}; drawMpOverlay(() => ${matchEnds}, DW); [MP_REMBTN.on, MP_LOBBTN.on]`);
  // The player has finished, at 12, but the race is not over for all, so both buttons stay shut.
  expect(await buttons('Object.assign(MPR, { on: true, dist: 400, fin: 12, resT: 2 })')).toEqual([false, false]);
  expect(await buttons('MPR.over = true')).toEqual([true, false]);
  expect(await buttons('REM.t = 3')).toEqual([true, true]);
  // The state is unchanged from the line before. Only the answer that the match ends shuts both
  // buttons.
  expect(await buttons('', true)).toEqual([false, false]);
});

/** Places of a player and three rivals on the line at which their names lie on one another, or reach beyond the strip. */
const COVERED_NAMES = `(() => {
  const c = newSurface(DW, 50);
  let spans = [];
  c.fillText = (text, x, y) => y === 38 && spans.push([x - c.measureText(text).width / 2, x + c.measureText(text).width / 2]);
  Object.assign(MPR, { on: true, dist: 400, fin: null, over: false });
  MP.peers = { a: {}, b: {}, c: {} };
  MPL.players = ['a', 'b', 'c'].map((uid) => ({ uid, name: 'WWWWWWWWWW' }));
  const places = [0, 2, 30, 70, 200, 370, 400];
  const all = places.flatMap((own) => places.flatMap((a) => places.flatMap((b) => places.map((c) => [own, a, b, c]))));
  const covered = all.filter(([own, ...others]) => {
    spans = [];
    S.dist = own;
    Object.values(MP.peers).forEach((peer, i) => Object.assign(peer, { d: others[i] }));
    withContext(c, drawRaceStrip);
    const edges = spans.sort(([a], [b]) => a - b).flat();
    const outside = edges[0] < RACE_STRIP.x - 30 || edges.at(-1) > RACE_STRIP.x + RACE_STRIP.w + 30;
    return spans.length !== 4 || outside || edges.some((edge, i) => edge < edges[i - 1]);
  });
  Object.assign(MP, { peers: {} });
  return covered;
})()`;

it('writes the names of racers who drive close together side by side', async () => {
  // Seven places for each of four racers make 7 * 7 * 7 * 7 = 2401 line-ups. One is reported if it
  // does not show exactly four names, if two overlap, or if a name reaches more than 30 beyond the
  // strip. The result lists the places themselves, so a failure tells which line-up to look at.
  expect(await game.eval(COVERED_NAMES)).toEqual([]);
});

/** How often a name moves aside while two rivals drive a little ahead of the player, and their packets come by turns. */
const HOPS = `(() => {
  const c = newSurface(DW, 50);
  const places = {};
  let hops = 0;
  c.fillText = (text, x, y) => {
    if (y !== 38) return;
    if (Math.abs(x - (places[text] ?? x)) > 10) hops++;
    places[text] = x;
  };
  Object.assign(MPR, { on: true, dist: 500, fin: null, over: false });
  MPL.players = [{ uid: 'a', name: 'ANNAWWWWWW' }, { uid: 'b', name: 'BOBOWWWWWW' }];
  for (let frame = 0; frame < 60; frame++) {
    S.time += 1 / 60;
    S.dist = 100 + frame;
    if (frame % 4 === 0) MP.peers.a = { d: S.dist + 2, v: 60, ts: S.time, off: 0 };
    if (frame % 4 === 2 || !frame) MP.peers.b = { d: S.dist + 5, v: 60, ts: S.time, off: 0 };
    withContext(c, drawRaceStrip);
  }
  Object.assign(MP, { peers: {} });
  return [Object.keys(places).length, hops];
})()`;

it('leaves the names of racers who drive abreast in their places', async () => {
  // Packets of a come in frames 0, 4, 8 and those of b in 0, 2, 6, 10, so one rival's data is
  // always older than the other's. A move of more than 10 between two frames counts as a hop. The
  // 3 makes sure that all the names were drawn.
  expect(await game.eval(HOPS)).toEqual([3, 0]);
});

/** Paints the instruments twice, from what is kept and with nothing kept; true if the pictures are the same. */
const KEPT_IS_FRESH = `(() => {
  const picture = () => {
    const c = newSurface(DW, DH);
    withContext(c, () => [drawControls, drawSpeedo, drawIgnition, drawEngineSection].forEach((draw) => draw()));
    withContext(c, () => drawLaneControls(56));
    withContext(c, drawTopBar);
    return c.canvas.toDataURL();
  };
  const kept = picture();
  KEPT.clear();
  return kept === picture();
})()`;

it('repaints its kept pictures when what they show has changed', async () => {
  // An earlier test leaves a networked race switched on, which is ended here before the drive
  // starts.
  await game.eval("MPR.on = false; CAR = 'hatch'; startFreeRide()");
  await game.loaded();
  await game.frames(2);
  const changes = [
    "S.gear = '2'",
    'S.grindFlash = 1',
    'S.running = !S.running',
    'S.nos = 0',
    'S.muted = !S.muted',
    'S.lane = 1',
    'Object.assign(S, { laneBlkT: S.time + 1, laneBlkD: 1 })',
    'S.blockCracked = !S.blockCracked',
    'PEDG.uyarT = 1',
    // Its gate moves the lever by a fraction of a pixel, which a kept knob rounds: hence another gear.
    "CAR = 'm3gtr'; S.gear = '3'",
    "CAR = 'huracan'",
    'vehicle.SWAP_VF = !vehicle.SWAP_VF; relayout()',
    "vehicle.SHIFT_MODE = 'seq'",
    'i18n.SPD_MPH = true',
    "i18n.LANG = 'en'",
  ];
  const stale: string[] = [];
  // The change is made while pictures from before it are still kept. If a kept picture does not
  // take account of the changed value, the first painting shows it outdated and differs from the
  // second, made after the clearing. That second painting also fills the store again for the next
  // change.
  for (const change of changes) if (!(await game.eval(`${change}; ${KEPT_IS_FRESH}`))) stale.push(change);
  expect(stale).toEqual([]);
});

it('ends the range where nothing is burnt', async () => {
  // Language and unit are set back, as the test before leaves them at English and miles. Dividing
  // 2 by 1e-12 gives 2e12, a range far too long to print, so the display has to stop at 9999.
  await game.eval(`Object.assign(i18n, { LANG: 'tr', SPD_MPH: false });
    Object.assign(S, { fuel: 2, fuelLegacy: false, fuelGoal: 0, dist: 100, fuelLpm: 1e-12 })`);
  const calls = await game.eval<DrawCall[]>('bench.recordCalls(drawFuelThermo)');
  expect(calls.map(({ args }) => args[0])).toContain('9999 km');
});

it("writes the pedals' travel in the language of the moment", async () => {
  async function travel(language: string) {
    // Both languages are drawn in the same page with the pedal at the same 0.37, so a text kept
    // from the first would show up in the second.
    await game.eval(`i18n.LANG = '${language}'; S.gas = 0.37`);
    const calls = await game.eval<DrawCall[]>('bench.recordCalls(drawPedals)');
    // The pattern lets the percent sign stand on either side, so the comparison below decides on
    // its place.
    return calls.map(({ args }) => String(args[0])).filter((text) => /^%?37%?$/.test(text));
  }
  expect([await travel('tr'), await travel('en')]).toEqual([['%37'], ['37%']]);
});
