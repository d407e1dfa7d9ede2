/*
 * Runs the game through scripts passed to game.eval and judges its road scene by recorded canvas
 * calls, by counts on a patched prototype and by pixels read back. One opened game serves nearly
 * all tests, so map, weather, distance and settings carry over from one to the next. freeRide and
 * startLevelWith therefore begin a drive, overwrite map and sky, wait for loading and run two
 * frames before the test goes on. Scripts then change single values and call the drawing functions
 * directly, so that no step of the game comes between a change and its drawing.
 */
import { afterAll, beforeAll, beforeEach, describe, expect, it } from 'vitest';
import { closeGames, type DrawCall, type Game, openGame } from './bench';

/** Where regions of the Karma route begin, m. */
const CITY = 0;
const COUNTRY = 500;
const LAKE = 1700;
const AMBER = '#ffd166';

let game: Game;

beforeAll(async () => {
  game = await openGame({ storage: { zq_gfx2: 'hi' } });
});
// The low-tier test ends with GQUAL at 'lo'; setting the tier anew here keeps that from reaching
// the tests after it.
beforeEach(() => game.eval(`GQUAL = 'hi'; gqSync()`));
afterAll(async () => {
  await closeGames();
  expect(game.errors).toEqual([]);
});

/**
 * `!!` writes a flag that was left out as false, so a drive without sky options also ends the
 * night or rain of the test before. onKarma(500, { NIGHT: true }) yields KARMA_OFF = 500, NIGHT =
 * true and RAINY = false.
 */
const onKarma = (region: number, sky: { NIGHT?: boolean; RAINY?: boolean } = {}) =>
  `ML.on = false; CUR_MAP = 0; KARMA_OFF = ${region}; KAPALI = false; NIGHT = ${!!sky.NIGHT}; RAINY = ${!!sky.RAINY};`;

/**
 * The settings follow startFreeRide in the same script, so they win over what the start has set,
 * and no frame runs in between with half of them.
 */
async function freeRide(...scene: Parameters<typeof onKarma>): Promise<void> {
  await game.eval(`startFreeRide(); ${onKarma(...scene)}`);
  await game.loaded();
  await game.frames(2);
}

/** Starts the first level that passes a test on `level`. */
async function startLevelWith(test: string): Promise<void> {
  // `test` becomes the body of an arrow function, so it must be an expression and may name globals
  // of the game. If no level fits, findIndex gives -1 and CHAPTERS[-1].levels throws, which stops
  // the test instead of letting it run on a wrong level.
  await game.eval(`{
    const fits = (level) => ${test};
    const chapter = CHAPTERS.findIndex(({ levels }) => levels.some(fits));
    startLevel(chapter, CHAPTERS[chapter].levels.findIndex(fits));
    ${onKarma(COUNTRY)}
  }`);
  await game.loaded();
  await game.frames(2);
}

/** The canvas calls of a script, with no step of the game in between. */
async function callsOf(script: string): Promise<DrawCall[]> {
  return game.eval(`bench.recordCalls(() => { ${script} })`);
}

/** A script that gives the map a route with one tunnel. */
const tunnel = (a: number, b: number) =>
  `curModule().state.route = { period: 9000, periodStart: () => 0, sections: [{ tip: 'tunel', a: ${a}, b: ${b} }] }`;

/** How often a script calls a method, on any canvas. */
function countCalls(method: string, script: string): Promise<number> {
  // Replacing the method on the prototype catches calls on off-screen canvases too. `finally` puts
  // it back even when the script throws, or later drawing would still run through the wrapper. The
  // bare `count;` is the value eval hands back.
  return game.eval(`{
    const prototype = CanvasRenderingContext2D.prototype;
    const method = prototype.${method};
    let count = 0;
    prototype.${method} = function (...args) { count++; return method.apply(this, args); };
    try { ${script} } finally { prototype.${method} = method; }
    count;
  }`);
}

const discs = (calls: DrawCall[], radius: number, colours: string[]) =>
  calls.filter(({ name, args, fill }) => name === 'arc' && args[2] === radius && colours.includes(fill)).length;

/** How many lamps burn after a script has drawn them; `places` is an expression for their centres as [x, y]. */
function litLamps(script: string, places: string): Promise<number> {
  // The script draws in design units under the scale RS, but getImageData ignores transforms, so
  // each centre is multiplied by RS by hand. A lamp counts as lit when the green channel of that
  // one pixel is above 180.
  return game.eval(`{
    const { ctx, RS } = shell;
    ctx.save();
    ctx.setTransform(RS, 0, 0, RS, 0, 0);
    ${script};
    ctx.restore();
    ${places}.filter(([x, y]) => ctx.getImageData(x * RS, y * RS, 1, 1).data[1] > 180).length;
  }`);
}

describe('start lights', () => {
  it('count down a career race in amber', async () => {
    await startLevelWith('level.race');
    // The first two rows lie on either side of 3 s before green: no lamp at 3.05, one at 2.95. The
    // next samples come 0.7 s apart and find one lamp more each time.
    for (const [untilGreen, lit] of [
      [3.05, 0],
      [2.95, 1],
      [2.25, 2],
      [1.55, 3],
    ]) {
      const lamps = '[-54, -18, 18, 54].map((x) => [shell.DW / 2 + x, 95])';
      expect(await litLamps(`LS.goT = S.time + ${untilGreen}; drawStartLights()`, lamps)).toBe(lit);
    }
    expect(await callsOf('LS.green = true; drawStartLights()')).toEqual([]);
  });

  it('follow the staging on a drag strip', async () => {
    await startLevelWith('level.drag');
    // Without staging the tree stays dark even with the clock at 9. Staged at 0, the clock equals
    // the time since then: two lamps at 1.95, four at 3.3.
    for (const [stagedAt, now, lit] of [
      [null, 9, 0],
      [0, 1.95, 2],
      [0, 3.3, 4],
    ]) {
      const lamps = '[0, 1, 2, 3].map((lamp) => [108, 178 + 15.5 * lamp])';
      expect(await litLamps(`LS.stageT = ${stagedAt}; LS.t = ${now}; drawDragTree(100, 200)`, lamps)).toBe(lit);
    }
  });
});

describe('a level', () => {
  it.each([
    ['at a finish line', 'level.goalDist && level.lights', true],
    ['in a zone when it carries a passenger', 'CHAPTERS[2].levels.includes(level)', false],
  ])('ends %s', async (_, test, finish) => {
    await startLevelWith(test);
    const calls = await callsOf('S.dist = curLevel().goalDist - 10; draw()');
    expect(calls.some(({ args }) => args[0] === 'FİNİŞ')).toBe(finish);
  });

  it('has no grandstand in a tunnel', async () => {
    await startLevelWith('level.drag');
    // The car stands at 200, in the middle of the tunnel from 0 to 400. The route is cleared in
    // the same script, so no later test inherits it.
    const drawn = (route: string) =>
      countCalls(
        'drawImage',
        `S.dist = 200; readScene('hi'); ${route}; drawDragStrip(); curModule().state.route = null`,
      );
    const usual = await drawn('');
    const inTunnel = await drawn(tunnel(0, 400));
    expect([usual > 2, inTunnel]).toEqual([true, 0]);
  });
});

describe('night', () => {
  // GI.on opens the queue for lights only at night. drawNight lays the veil and then draws what
  // was queued, so 48 of the 60 lamps come after the veil, while the 12 that find no room are
  // drawn at once, beneath it.
  const SIXTY_LAMPS = `
    GI.on = scene.isNight;
    for (let i = 0; i < 60; i++) drawStreetLight(i, 200);
    drawNight();`;
  const isLampHead = ({ name, fill }: DrawCall) => name === 'ellipse' && fill === AMBER;

  it('keeps 48 lamps for above the veil and loses none of the rest', async () => {
    await freeRide(CITY, { NIGHT: true });
    const calls = await callsOf(SIXTY_LAMPS);
    // Without a veil findIndex would give -1, and the second part would be the last call alone,
    // which cannot hold 48 lamp heads.
    const veil = calls.findIndex(({ name, args }) => name === 'drawImage' && String(args[0]).startsWith('canvas 400x'));
    expect([calls.slice(0, veil), calls.slice(veil)].map((part) => part.filter(isLampHead).length)).toEqual([12, 48]);

    await freeRide(CITY);
    const byDay = await callsOf(SIXTY_LAMPS);
    expect(byDay.filter(({ name }) => name === 'drawImage')).toHaveLength(60);
    expect(byDay.some(isLampHead)).toBe(false);
  });

  it('veils all of a picture that is drawn smaller', async () => {
    await freeRide(CITY, { NIGHT: true });
    // At half scale a veil of 1920 by 600 covers exactly the 960 by 300 pixels of the surface. The
    // set collects the alpha values of one row; a veil that ended too soon would add a second
    // value.
    const shades = await game.eval(`{
      const c = newSurface(960, 300);
      c.scale(0.5, 0.5);
      withContext(c, () => geceOrtu(0, 0, 1920, 600, 0));
      new Set(c.getImageData(0, 250, 960, 1).data.filter((_, i) => i % 4 === 3)).size;
    }`);
    expect(shades).toBe(1);
  });

  it('survives drawings that throw with their saves still open', async () => {
    await freeRide(CITY, { NIGHT: true });
    // The first queued drawing leaves two saves and a ninefold scale behind and then throws. The
    // second must still run, and the transform must be identity after giBosalt, or what is drawn
    // next would be scaled as well.
    const afterQueued = await game.eval(`{
      const quiet = console.error;
      console.error = () => {};
      let ran = false;
      GI.on = true;
      giSonra(() => { ctx.save(); ctx.save(); ctx.scale(9, 9); throw new Error('lamp'); });
      giSonra(() => { ran = true; });
      giBosalt();
      console.error = quiet;
      [ran, ctx.getTransform().isIdentity];
    }`);
    expect(afterQueued).toEqual([true, true]);

    // A drawImage set on the context itself hides the prototype's method until `delete` uncovers
    // it. `broken` turns false only if drawRoadSection passes the error on, so the result is false
    // only when the error came out and GI.on was off again.
    const queueOpen = await game.eval(`{
      let broken = true;
      ctx.drawImage = () => { throw new Error('sky'); };
      KAPALI = true;
      try { drawRoadSection(); } catch { broken = false; }
      delete ctx.drawImage;
      broken || GI.on;
    }`);
    expect(queueOpen).toBe(false);
  });

  it("finds the own lamps' light painted when the engine starts", async () => {
    const game = await openGame({ storage: { zq_gfx2: 'hi' } });
    // The loading screen paints it, and so must stay.
    await game.eval(`startFreeRide(); ${onKarma(CITY, { NIGHT: true }).replace('ML.on = false;', '')}`);
    await game.loaded(true);
    await game.frames(2);
    // Only pictures drawn onto canvases other than cv count, as those are being prepared and not
    // shown. The count runs on through both draws, so [0, 0] means that neither the frame before
    // S.running nor the one after it prepared anything.
    const painted = await game.eval<number[]>(`{
      const prototype = CanvasRenderingContext2D.prototype;
      const { drawImage } = prototype;
      let painted = 0;
      prototype.drawImage = function (...args) {
        if (this.canvas !== cv) painted++;
        drawImage.apply(this, args);
      };
      drawRoadSection();
      const before = painted;
      S.running = true;
      drawRoadSection();
      prototype.drawImage = drawImage;
      [before, painted];
    }`);
    expect(painted).toEqual([0, 0]);
    await game.close();
  });

  it('cuts a halo to the body and keeps no more than 96', async () => {
    // The body begins at x = 0, so 1.5 lies on it and -1.5 beside it. alphaAt turns such a
    // position into a pixel of the halo's own canvas, which begins at halo.x. The loop then uses
    // 100 different keys, four more than may be kept.
    const [inside, outside, kept] = await game.eval<number[]>(`{
      const body = newSurface(200, 200);
      body.fillRect(0, 0, 200, 200);
      const frame = { W: 200, H: 200, ox: 0, oy: 0 };
      const halo = haleYap(body.canvas, frame, [0, 10, 2, 3, 0], HALE_MOD[0]);
      const alphaAt = (x) => halo.cv.getContext('2d').getImageData((x - halo.x) * HALE_R, halo.cv.height / 2, 1, 1).data[3];
      for (let car = 0; car < 100; car++) haleCiz('car' + car, body.canvas, frame, [0, 10, 2, 3, 0], 0, 1);
      [alphaAt(1.5), alphaAt(-1.5), HALE.m.size];
    }`);
    expect(inside).toBeGreaterThan(200);
    expect(outside).toBe(0);
    expect(kept).toBeLessThanOrEqual(96);
  });
});

describe('scenery', () => {
  it('shows the skyline from edge to edge while the standing camera looks left of the start', async () => {
    await freeRide(CITY);
    const tiles = (await game.drawn()).filter(({ args }) => /^canvas 192x11[67]$/.test(String(args[0])));
    // The tiles must start at 0 or left of it, follow each other every 192 and reach 960. From 0,
    // five tiles are enough; from -100, five end at 860 and a sixth is needed.
    const lefts = tiles.map(({ args }) => Number(args[1]));
    expect(lefts[0]).toBeLessThanOrEqual(0);
    expect(lefts).toEqual(lefts.map((_, i) => lefts[0] + 192 * i));
    expect(lefts[0] + 192 * lefts.length).toBeGreaterThanOrEqual(960);
  });

  it('has the next region baked before it fades in, a few slices in a frame', async () => {
    await freeRide(LAKE);
    // `slices` adds up the painted flags of the strips, so its rise during a frame is what that
    // frame painted. The leap from the lake to 0 stays out of the maximum; after it the car moves
    // 1 m a frame, past the border at 500.
    const [most, kept] = await game.eval<number[]>(`{
      const slices = () => [...STRIPS.values()].reduce((sum, { painted }) => painted.reduce((a, b) => a + b, sum), 0);
      const frameAt = (distance) => { S.dist = distance; prepareWorld(); };
      frameAt(0);
      let most = 0;
      for (let distance = 1; distance < 520; distance++) {
        // What is painted between two frames holds none of them up.
        bench.passTime(17);
        const before = slices();
        frameAt(distance);
        most = Math.max(most, slices() - before);
      }
      [most, STRIPS.size];
    }`);
    expect(most).toBeLessThanOrEqual(4);
    // Those of the lake just left, of the mountains, and of the city to come.
    expect(kept).toBeLessThanOrEqual(12);
  });

  it('takes on another weather over many frames, behind a still of the old one', async () => {
    // Within a frame the clock stands still, and work that minds the time would go on to its end.
    await game.eval('{ const still = performance.now; let looks = 0; performance.now = () => still() + looks++; }');
    await game.eval(`fdSet('wx', 1)`);
    await freeRide(CITY);
    const slices = '[...STRIPS.values()].filter(({ air }) => air === AIRS.rain).flatMap(({ painted }) => [...painted])';
    const blueOfSky = () => game.eval<number>('ctx.getImageData(700, 40, 1, 1).data[2]');
    // Taken before the tap as the yardstick for both later readings. If it is 200, the still must
    // keep the pixel above 170 after three frames, and the rain must bring it below 160 in the
    // end.
    const fair = await blueOfSky();
    await game.tapOn('fdRects()[1].segments[2]');
    await game.frames(3);
    expect(await game.get('RAINY')).toBe(true);
    expect(await game.eval(`${slices}.some(Boolean)`)).toBe(false);
    expect(await blueOfSky()).toBeGreaterThan(fair - 30);
    await game.frames(170);
    await game.eval('WX.flashT = 0; draw()');
    expect(await game.eval('sceneryHeld()')).toBe(false);
    expect(await blueOfSky()).toBeLessThan(fair - 40);
    await game.eval(`fdSet('wx', 0)`);
  });

  it('leaves no still and no cloud behind when a drive ends in mid-change', async () => {
    const held = '[sceneryHeld(), GOK2.cache !== null]';
    await game.eval(`fdSet('wx', 2)`);
    await freeRide(CITY);
    await game.tapOn('fdRects()[1].segments[1]');
    await game.frames(2);
    expect(await game.eval(held)).toEqual([true, true]);
    await game.eval('quitToMenu()');
    await game.frames(2);
    expect(await game.eval(held)).toEqual([false, false]);
    await game.eval(`fdSet('wx', 0)`);
  });

  it('changes without a jump between regions, and on the way over the Bosphorus', async () => {
    await freeRide(CITY);
    // Each place is drawn once without comparison, then 1 mm before and 1 mm after it. More than
    // 2000 of the 960 x 275 x 4 = 1,056,000 channel values must differ by over 24 to make a jump.
    // The filter keeps the places that jump, so a failure names them.
    const jumps = await game.eval(`{
      const pixelsAt = (distance) => { S.dist = distance; drawRoadSection(); return ctx.getImageData(0, 40, 960, 275).data; };
      const jumpsAt = (map, distance) => {
        CUR_MAP = map;
        pixelsAt(distance);
        const [before, after] = [pixelsAt(distance - 0.001), pixelsAt(distance + 0.001)];
        return before.filter((value, i) => Math.abs(value - after[i]) > 24).length > 2000;
      };
      const { startM, endM } = bridgeAt(0);
      // Halfway into the forest the trees change their kind; the sea comes into view before the bridge.
      [[0, 935], [2, startM - BOGAZ_YAKLASIM], [2, startM], [2, endM]].filter(([map, distance]) => jumpsAt(map, distance));
    }`);
    expect(jumps).toEqual([]);
  });

  it('leans the viaduct with a road that still climbs', async () => {
    await freeRide(CITY);
    const calls = await callsOf('CUR_MAP = 2; S.dist = bridgeAt(0).startM - 60; S.grade = 0.06; drawRoadSection()');
    // Its girder is drawn piece by piece.
    const pieces = calls.filter(
      ({ name, args }) => name === 'drawImage' && /^canvas 2\d\dx\d\d$/.test(String(args[0])),
    );
    // Without this minimum the loop below would pass on an empty list. transform[1] is the change
    // in y for a step in x; as y grows downwards, a negative value rises to the right.
    expect(pieces.length).toBeGreaterThan(2);
    for (const { transform } of pieces) expect(transform[1]).toBeLessThan(0);
  });

  it('leaves no strip of sky between the hills and a tilted road', async () => {
    await freeRide(COUNTRY);
    const [red, green, blue] = await game.eval<number[]>(
      `S.grade = -0.12; draw(); [...ctx.getImageData(950, 215, 1, 1).data]`,
    );
    expect(green).toBeGreaterThan(Math.max(red, blue) + 20);
  });

  it('is thinned on the low tier', async () => {
    // Things are told apart by how they are drawn, such as flecks by a height of 1.5 and sheep by
    // the size of their picture. If the game changes such a size, it has to change here too.
    const census = async (tier: string) => {
      const calls = await callsOf(`GQUAL = '${tier}'; gqSync(); drawRoadSection()`);
      return {
        flecks: calls.filter(({ name, args }) => name === 'fillRect' && args[3] === 1.5).length,
        trees: calls.filter(({ args }) => args[0] === 'canvas 112x128').length,
        turbines: discs(calls, 1.7, ['#c3ccd6']),
        sheep: calls.filter(({ args }) => args[0] === 'canvas 22x17').length,
      };
    };
    await freeRide(COUNTRY);
    await game.eval('S.dist = 200');
    const high = await census('hi');
    const low = await census('lo');
    expect(high.flecks).toBe(52);
    expect(high.turbines * high.sheep).toBeGreaterThan(0);
    expect(low).toMatchObject({ flecks: 16, turbines: 0, sheep: 0 });
    expect(low.trees).toBeLessThan(high.trees);
  });

  it('makes no gradient in a steady frame, and 17 skies at most for a change of region', async () => {
    await freeRide(CITY, { NIGHT: true, RAINY: true });
    // Until the next region is baked too, and all that lies beside the view.
    await game.eval('for (let frame = 0; frame < 300; frame++) prepareWorld()');
    for (const method of ['createLinearGradient', 'createRadialGradient']) {
      expect(await countCalls(method, 'drawRoadSection()')).toBe(0);
    }
    await freeRide(CITY);
    // The loop draws 70 skies, from 360 to 498 in steps of 2. At most 17 gradients means that a
    // sky serves several steps; more than 10 means that the change is not made in a few coarse
    // leaps.
    const skies = await countCalls(
      'createLinearGradient',
      `for (S.dist = 360; S.dist < 500; S.dist += 2) { readScene('hi'); drawSky(); }`,
    );
    expect(skies).toBeGreaterThan(10);
    expect(skies).toBeLessThanOrEqual(17);
  });
});

describe('rain', () => {
  it.each([
    ['in the open', 'EQN = 2', { haze: 1, sheen: 1, puddles: 1 }],
    ['deep in a tunnel', `EQN = 2; ${tunnel(-900, 900)}`, { haze: 0, sheen: 0, puddles: 0 }],
    ['at the lowest effects level', 'EQN = 0', { haze: 0, sheen: 0, puddles: 0 }],
  ])('has its haze, sheen and puddles %s', async (_, setUp, strengths) => {
    await freeRide(COUNTRY, { RAINY: true });
    const calls = await callsOf(`${setUp}; drawRoadSection(); curModule().state.route = null`);
    // The puddles are drawn alone to learn which picture they use; the calls of the whole frame
    // are then searched for that name. Scale and view are set by hand, as this runs outside
    // drawRoadSection.
    const asSeen = 'ctx.save(); ctx.setTransform(RSD, 0, 0, RSD, 0, 0); fovApply(ctx); drawPuddles(); ctx.restore()';
    const [puddle] = (await callsOf(asSeen)).filter(({ name }) => name === 'drawImage');
    // A rectangle that was not drawn counts as 0. The colour's own alpha is part of the string, so
    // the recorded alpha is the separate factor, 1 at full strength.
    const filled = (colour: string) =>
      calls.find(({ name, fill }) => name === 'fillRect' && fill === colour)?.alpha ?? 0;
    expect({
      haze: filled('rgba(30, 42, 62, 0.16)'),
      sheen: filled('rgba(150, 180, 220, 0.05)'),
      puddles: calls.find(({ args }) => args[0] === puddle.args[0])?.alpha ?? 0,
    }).toEqual(strengths);
  });

  it('leaves only the open sea of the coast of Japan', async () => {
    await freeRide(CITY, { RAINY: true });
    const calls = await callsOf("CUR_MAP = 1; readScene('hi'); drawBackdrop()");
    const pictures = new Set(calls.filter(({ name }) => name === 'drawImage').map(({ args }) => args[0]));
    expect([...pictures]).toEqual(['canvas 192x20']);
  });
});

describe('other cars', () => {
  it('show an opponent in plain shapes until its picture is there, with its name just above the roof', async () => {
    await freeRide(CITY);
    const calls = await callsOf(`
      RCARS.length = 0;
      peerRcEkle('late', { d: S.dist + 10, v: 0, l: 0, c: 'supra' });
      RCARS[0].draw();
      drawBadges();`);
    const [, roofY] = await game.eval<number[]>('RCARS[0].box');
    const name = calls.find((call) => call.name === 'fillText');
    expect(discs(calls, 1, ['#10141c'])).toBe(2);
    expect(roofY - (name?.transform[5] ?? 0)).toBeGreaterThan(7);
    expect(roofY - (name?.transform[5] ?? 0)).toBeLessThan(20);
  });

  it('stand on the same line as the own car', async () => {
    await freeRide(CITY);
    await game.wait(1);
    await game.frames(30);
    const [own, other] = await game.eval<number[]>(`
      RCARS.length = 0;
      trfRcEkle(newTraffic(S.dist + 10, 0, 0, 'hatch', 1), 0);
      [CARWHL.ry, RCARS[0].box[3]]`);
    expect(Math.abs(own - other)).toBeLessThan(1);
  });

  it('lean with a sloping road, where the own car leans by itself', async () => {
    await freeRide(CITY);
    // The first draw fills RCARS; the second meets the same entries with probes in place of their
    // draw functions. b / a is the slope of the transform a car is given: about -0.055 for other
    // cars at a grade of 0.1, rising to the right, and 0 for the own car. The real functions are
    // put back afterwards.
    const leans = await game.eval(`{
      LNS.trf.push(newTraffic(S.dist + 10, 0, 0, 'hatch', 1));
      S.grade = 0.1;
      drawRoadSection();
      const cars = RCARS.map((entry) => ({ entry, draw: entry.draw }));
      const leans = {};
      for (const { entry } of cars) entry.draw = () => {
        const { a, b } = ctx.getTransform();
        leans[entry.own ? 'own' : 'other'] = b / a;
      };
      drawRoadSection();
      for (const { entry, draw } of cars) entry.draw = draw;
      leans;
    }`);
    expect(leans).toEqual({ own: 0, other: expect.closeTo(-0.055, 3) });
  });
});

describe('the storm sky', () => {
  it.each([1, 2])('drifts on without a jump where its decks wrap, at effects level %d', async (level) => {
    await freeRide(CITY, { RAINY: true });
    // Each change is the summed difference between the skies one unit before and one unit after a
    // drift. 500 is an ordinary place, 960 and 1920 are wraps; a seam there would add to the sum,
    // which must stay below twice the ordinary one.
    const changes = await game.eval<number[]>(`{
      const { abs } = Math;
      const q = ${level};
      const pixelsAt = (drift) => {
        bench.passTime(30);
        drawStormSky({ ...gokO, drift, fl: 0, q });
        return ctx.getImageData(0, gokO.y0, gokO.w, gokO.h).data;
      };
      [500, 960, 1920].map((drift) => {
        const [before, after] = [pixelsAt(drift - 1), pixelsAt(drift + 1)];
        return before.reduce((sum, value, i) => sum + abs(value - after[i]), 0);
      });
    }`);
    const [ordinary, ...atWraps] = changes;
    expect(ordinary).toBeGreaterThan(0);
    for (const change of atWraps) expect(change).toBeLessThan(2 * ordinary);
  });

  it('drifts evenly on a phone short of memory', async () => {
    await freeRide(CITY, { RAINY: true });
    // The step from 500 to 501 is the yardstick; each of the eleven steps after it, up to 512,
    // must change less than 1.5 times as much. memory and us3d are put back because later tests
    // share both objects.
    const [ordinary, ...changes] = await game.eval<number[]>(`{
      const { memory } = DEVICE;
      const map = curMap();
      Object.assign(DEVICE, { memory: 1 });
      map.us3d = true;
      GQN = 1;
      const pixelsAt = (drift) => {
        bench.passTime(1000 / 60);
        drawStormSky({ ...gokO, drift, fl: 0, q: 1 });
        return ctx.getImageData(0, gokO.y0, gokO.w, gokO.h).data;
      };
      let last = pixelsAt(500);
      const changes = Array.from({ length: 12 }, (_, i) => {
        const before = last;
        last = pixelsAt(501 + i);
        return last.reduce((sum, value, k) => sum + Math.abs(value - before[k]), 0);
      });
      delete map.us3d;
      Object.assign(DEVICE, { memory });
      changes;
    }`);
    for (const change of changes) expect(change).toBeLessThan(1.5 * ordinary);
  });

  it.each([1, 2])('moves on in every frame at effects level %d', async (level) => {
    await freeRide(CITY, { RAINY: true });
    const moved = await game.eval<boolean>(`{
      const pixelsAt = (drift) => {
        drawStormSky({ ...gokO, drift, fl: 0, q: ${level} });
        return ctx.getImageData(0, gokO.y0, gokO.w, gokO.h).data;
      };
      const before = pixelsAt(500);
      const after = pixelsAt(504);
      before.some((value, i) => value !== after[i]);
    }`);
    expect(moved).toBe(true);
  });

  it('rains in one stroke, beside a tunnel and not in it', async () => {
    await freeRide(CITY, { RAINY: true });
    const count = (calls: DrawCall[], wanted: string) => calls.filter(({ name }) => name === wanted).length;
    const rain = await callsOf('drawRain()');
    expect([count(rain, 'moveTo'), count(rain, 'stroke')]).toEqual([80, 1]);
    // 40 units before a mouth, and 80 behind it, wherever the car is.
    const wet = (distance: number) =>
      game.eval<boolean[]>(`{
        ${tunnel(1000, 1900)};
        S.dist = ${distance};
        readScene('hi');
        box('#000', 0, 0, cv.width, cv.height);
        inTheOpen(() => box('#fff', 0, 0, DW, DH));
        curModule().state.route = null;
        [-40, 80].map((x) => ctx.getImageData(fovX(routeX(1000) + x + S.wOff) * RSD, 200 * RSD, 1, 1).data[0] > 0);
      }`);
    // `wet` blackens the canvas and lets inTheOpen paint it white, so red above 0 marks a point
    // outside the tunnel. From 990 the mouth at 1000 lies ahead, from 1001 the car is just inside;
    // the two points must come out the same.
    expect([await wet(990), await wet(1001)]).toEqual([
      [true, false],
      [true, false],
    ]);
  });
});

it('draws every level at its start, middle and end, with both cards, and gives the context back', async () => {
  // Clipping to an empty path shuts out every pixel, so the drawing code runs in full but paints
  // nothing on the canvas until the restore. The share also picks the card: none at 0, the failed
  // one at 0.5, the finished one at 1. A level is listed when a draw leaves a transform or an
  // alpha behind.
  const unbalanced = await game.eval(`{
    const faulty = [];
    ctx.save();
    ctx.beginPath();
    ctx.clip();
    // In one place and sorted by their light, so that the scenery is baked only a few times.
    const light = ({ level }) => (level.winter ? 2 : level.night ? 1 : 0);
    const all = CHAPTERS.flatMap(({ key, levels }, chapter) => levels.map((level, index) => ({ key, chapter, level, index })));
    all.sort((a, b) => light(a) - light(b)).forEach(({ key, chapter, level, index }) => {
      if (level.takip || level.kacak) return;
      startLevel(chapter, index);
      mlEnd();
      ${onKarma(COUNTRY)}
      for (const share of [0, 0.5, 1]) {
        S.dist = share * (level.goalDist ?? 50);
        lvlDoneT = +(share === 1);
        lvlFailT = +(share === 0.5);
        draw();
        if (!ctx.getTransform().isIdentity || ctx.globalAlpha !== 1) faulty.push(key + index);
      }
    });
    ctx.restore();
    faulty;
  }`);
  expect(unbalanced).toEqual([]);
});
