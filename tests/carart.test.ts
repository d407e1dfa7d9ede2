/*
 * Composes cars in a real page and checks the finished pictures, the way the work is spread over
 * time, and the limits of the caches. The tests of the group share one page, so paint, rims, jobs
 * and cached cars left by one are still there in the next, and many scripts first compose a known
 * paint or clear the jobs. Scripts run inside the page, and the value of their last expression
 * comes back to be compared. Pictures are mostly compared as data URLs, which differ if a single
 * pixel does, and cached objects by identity. The tests after the group open pages of their own.
 */
import { afterAll, beforeAll, describe, expect, it } from 'vitest';
import { closeGames, type Game, openGame } from './bench';

// Registered for the whole file, so that it also covers the pages that the tests after the group
// open for themselves.
afterAll(closeGames);

/** Counts the pixel reads of a script: a composition makes several, a call that has nothing to do none. */
const COUNT_READS = `window.readsOf = (run) => {
  const { prototype } = CanvasRenderingContext2D, { getImageData } = prototype;
  let reads = 0;
  prototype.getImageData = function (...area) { reads++; return getImageData.apply(this, area); };
  try { run(); } finally { prototype.getImageData = getImageData; }
  return reads;
}`;

/** Runs a script on a device so slow that every look at the clock finds a millisecond gone. */
const SLOWLY = `window.slowly = (run) => {
  const { now } = performance;
  let time = performance.now();
  performance.now = () => ++time;
  try { return run(); } finally { performance.now = now; }
}`;

describe('composing cars', () => {
  let game: Game;
  // This is no mere question: it runs composeRoad, so a rebuild that is due happens during the
  // call, and asking again at once gives false.
  const rebuilds = () => game.eval<boolean>('readsOf(composeRoad) > 0');

  beforeAll(async () => {
    // One base picture is refused for the whole group. The test of an opponent without a picture
    // relies on this, since its car can then never be composed.
    game = await openGame({ prepare: (page) => page.route('**/honda_base.webp*', (route) => route.abort()) });
    // The helpers are installed once and stay on the page's window. The pictures are requested
    // here so that the tests can compose at once instead of waiting for them.
    await game.eval(`${COUNT_READS}; ${SLOWLY}; go('garage'); garage.GTAB = 'paint';
      for (const name of ['hatch_base', 'supra_base', 'garaj_bg', 'wheel_5', ...STOCK_RIM_PICTURES]) img(name)`);
    await game.wait(2);
    await game.frames(2);
  });

  it('works once for each look, and a black car keeps its whole shape', async () => {
    // Every fourth byte of the pixel data is an alpha value, so this counts the pixels that are
    // more than half opaque, whatever their colour.
    const outlineIn = (paint: number) =>
      game.eval<number>(`UPG.paint = ${paint}; composeRoad();
        pixelsOf(readableCopy(carart.RCOMP)).data.filter((value, at) => at % 4 === 3 && value > 128).length`);
    const [factory, black] = [await outlineIn(0), await outlineIn(6)];
    // Without a lower bound, two nearly empty pictures could agree and prove nothing about the
    // shape.
    expect(factory).toBeGreaterThan(200_000);
    // The outlines may differ by less than half a percent, which is under 1,000 pixels for a shape
    // of 200,000.
    expect(Math.abs(black / factory - 1)).toBeLessThan(0.005);
    expect(await game.eval('readsOf(composeRoad)')).toBe(0);
  });

  it('is left to a job by a drawing that nobody sees, which would hold up its frame', async () => {
    // Paint 12 is composed first so that paint 6 is really new work. The budget of 1e6 rules out
    // lack of time as the reason for 0 reads. The list is evaluated from left to right, so
    // isComposing looks before composeRoad asks for the car outright.
    const reads = await game.eval(`UPG.paint = 12; composeRoad(); UPG.paint = 6;
      [readsOf(() => rehearseOnce(composeRoad, 1e6)), isComposing(), composeRoad()]`);
    expect(reads).toEqual([0, true, true]);
  });

  it("gives the drag race's opponent the same other colour where canvases have no filters", async () => {
    // The scope is released before both drawings, or the second could be the first one out of the
    // cache. Deleting the filter property makes the canvas look like one without filters, and the
    // saved descriptor puts it back for the tests that follow.
    const difference = await game.eval<number>(`UPG.paint = 1; composeRoad();
      const opponent = () => { releaseScopes('drive'); return pixelsOf(readableCopy(botComp())).data; };
      const { prototype } = CanvasRenderingContext2D, filter = Object.getOwnPropertyDescriptor(prototype, 'filter');
      const filtered = opponent();
      delete prototype.filter;
      const byHand = opponent();
      Object.defineProperty(prototype, 'filter', filter);
      byHand.reduce((sum, value, at) => sum + Math.abs(value - filtered[at]), 0) / byHand.length`);
    // This is the mean difference per byte on a scale of 0 to 255. If one byte in four were off by
    // 1, the mean would be 0.25 and pass.
    expect(difference).toBeLessThan(0.5);
  });

  it('keeps the old paint on show in the garage while the new one is made, and ends with the same picture', async () => {
    // Paint 12 is composed at once as the reference, then paint 6 as the old look. The first three
    // results are taken while 12 is wanted but 6 is still shown, the last two after the generator
    // has run to its end.
    const result =
      await game.eval(`const paintIn = (paint) => { UPG.paint = paint; composeRoad(); return carart.RCOMP.toDataURL(); };
      const [atOnce, old] = [paintIn(12), paintIn(6)];
      composeSide();
      // A paint that is given up half-way must leave no trace.
      UPG.paint = 3;
      const givenUp = composeAhead();
      for (let step = 0; step < 100; step++) givenUp.next();
      UPG.paint = 12;
      const meanwhile = [composeSide(), isComposing(), carart.RCOMP.toDataURL() === old];
      for (const _ of composeAhead());
      [...meanwhile, composeSide(), carart.RCOMP.toDataURL() === atOnce]`);
    expect(result).toEqual([true, true, true, true, true]);
  });

  it('gives up a preview for one that the player looks at, or once nobody asks for it any more', async () => {
    // The names of the jobs are noted after each request. The clock is put 300 ms ahead for the
    // last one only, and set right in the finally block even if the request throws.
    const result = await game.eval(`const begun = (uid, car, goesFirst) => {
        previewOf(uid, car, '0|0|0|0|0|0|0|0|0|0', undefined, goesFirst);
        return [...PEER_JOBS.names].join();
      };
      const { now } = performance;
      const steps = [begun('_a', 'hatch'), begun('_b', 'supra'), begun('_b', 'supra', true), begun('_c', 'hatch')];
      performance.now = () => now.call(performance) + 300;
      try { steps.push(begun('_c', 'hatch')); } finally { performance.now = now; }
      PEER_JOBS.clear();
      steps`);
    // "_b" has to wait behind "_a" until it is asked for with goesFirst. "_c" then waits behind
    // "_b", and takes over once 300 ms have passed without a request for "_b".
    expect(result).toEqual(['_a', '_a', '_b', '_b', '_c']);
  });

  it('gives the memory of its work back at any moment, but none that a car under way still needs', async () => {
    // The shell and the spare masks are released between any two steps of the generator, so a step
    // that relied on released memory would spoil the final comparison with paint 12 composed at
    // once.
    const result =
      await game.eval(`const paintIn = (paint) => { UPG.paint = paint; composeRoad(); return carart.RCOMP.toDataURL(); };
      const [atOnce, mask] = [paintIn(12), borrowMask(100)];
      paintIn(6);
      returnMask(mask);
      UPG.paint = 12;
      let releases = 0;
      for (const _ of composeAhead()) {
        releaseShell();
        while (releaseSpareMask());
        releases++;
      }
      [mask.length, releases > 10, carart.RCOMP.toDataURL() === atOnce]`);
    // The script still holds the mask, so a length of 0 shows that its memory is really gone. More
    // than 10 releases show that the work was interrupted often enough for the comparison to mean
    // something.
    expect(result).toEqual([0, true, true]);
  });

  it('composes an opponent outside the frame that asks for it, a slice at a time', async () => {
    expect(await game.eval("readsOf(() => peerGet('asked', 'supra', '1'))")).toBe(0);
    // With the slowed clock a slice soon uses up its time, so a single call must leave the car
    // unfinished however fast the machine is.
    expect(await game.eval("slowly(() => composeBetweenFrames('sliced', 'supra', '6')); PEER_COMP.has('sliced')")).toBe(
      false,
    );
    // Its pictures are decoded beside the page, in real time, and asked for a few in each frame.
    await expect.poll(() => game.frames(12).then(() => game.eval("PEER_COMP.has('sliced')"))).toBe(true);
    // The reference has another name but the same car and look, so that it is composed afresh and
    // not fetched from the cache.
    const same = "PEER_COMP.get('sliced').cv.toDataURL() === composePeerCar('whole', 'supra', '6').cv.toDataURL()";
    expect(await game.eval(same)).toBe(true);
  });

  it('gathers late pictures into one rebuild that another car cannot swallow, and renews the sprites', async () => {
    const sprites = "carSprites('me|' + carart.RCOMP_KEY, carart.RCOMP, 1408, 768, wheelGeo(), 0.2)";
    await game.eval(`window.before = ${sprites}`);
    // An arrival starts the waiting anew. No rebuild is due 0.2 s after the last one, but 0.03 s
    // later, at 0.23 s, it is.
    for (const pause of [0.1, 0.1, 0.2]) {
      await game.eval("imgArrived('hatch_base')");
      await game.wait(pause);
      expect(await rebuilds()).toBe(false);
    }
    await game.wait(0.03);
    // An opponent is composed while the rebuild is due. The next line shows that this has not used
    // it up.
    expect(await game.eval("composePeerCar('rival', 'supra', '5').ok")).toBe(true);
    expect([await rebuilds(), await rebuilds()]).toEqual([true, false]);
    // The sprites are compared by identity, so a set kept from before the rebuild would fail.
    expect(await game.eval(`composeRoad() && ${sprites} !== before`)).toBe(true);
  });

  it('rebuilds after 1.2 s although pictures keep coming', async () => {
    const due: unknown[] = [];
    for (let arrival = 0; arrival < 12; arrival++) {
      await game.eval("imgArrived('hatch_base')");
      await game.wait(0.1);
      due.push(await rebuilds());
    }
    // The pauses of 0.1 s are too short to count as quiet, so only the upper limit can trigger the
    // rebuild. Twelve of them make 1.2 s, and the twelfth has index 11. An earlier rebuild would
    // give a smaller index, none at all -1.
    expect(due.indexOf(true)).toBe(11);
  });

  it('does not let an opponent without a picture keep the next one waiting', async () => {
    // Clearing the time of the last start lets the first request begin without a delay.
    await game.eval('carart.PEER_LAST_T = 0');
    const ask = "peerGet('lost', 'honda', '1'); peerGet('found', 'supra', '2')";
    // "lost" is asked for first in each frame and holds the turn for these 36 frames. By the end
    // of the next 30 it must have given way to "found".
    await game.frames(36, 60, ask);
    expect(await game.eval("PEER_COMP.has('found')")).toBe(false);
    await game.frames(30, 60, ask);
    expect(await game.eval("[PEER_COMP.has('lost'), PEER_COMP.has('found')]")).toEqual([false, true]);
  });

  it('begins no second car of a drive beside the first, but one beside a preview', async () => {
    // The helper sets the start time to 0 and asks for a car. A time above 0 afterwards means that
    // the request has begun one.
    const begins = await game.eval(`PEER_JOBS.clear();
      const begins = (uid) => { carart.PEER_LAST_T = 0; peerGet(uid, 'supra', '3'); return carart.PEER_LAST_T > 0; };
      composeBetweenFrames('_preview', 'supra', '4');
      const besidePreview = begins('second');
      composeBetweenFrames('first', 'supra', '5');
      const besideFirst = begins('third');
      PEER_JOBS.clear();
      [besidePreview, besideFirst]`);
    expect(begins).toEqual([true, false]);
  });

  it('paints traffic on its base over several frames, just as it would at once', async () => {
    // Passing time stands inside readsOf, so pixel reads made between the frames count too. The
    // loop ends as soon as the car is delivered, or after 9 rounds.
    const result = await game.eval(`const look = trafficLook(3), same = (a, b) => a.cv.toDataURL() === b.cv.toDataURL();
      releaseScopes(...SCOPES);
      const whole = composePeerCar('trf:a', 'supra', look);
      go('game');
      // Whatever else is under way ends before.
      bench.passTime(300);
      const reads = readsOf(() => { for (let i = 0; i < 9 && !peerGet('trf:b', 'supra', look); i++) bench.passTime(50); });
      go('garage');
      [reads, same(whole, PEER_COMP.get('trf:b'))]`);
    expect(result).toEqual([0, true]);
  });

  it('makes no traffic car with the makeshift rims of a base whose own have arrived', async () => {
    const result = await game.eval(`composePeerCar('trf:a', 'supra', trafficLook(3));
      go('game');
      const asked = () => { peerGet('trf:late', 'supra', trafficLook(5)); return PCD.size; };
      const paints = asked();
      imgArrived(stokJantAd('supra'));
      bench.passTime(500);
      go('garage');
      [paints, PEER_COMP.has('trf:late')]`);
    // The 1 shows that painting was under way when the rims arrived. Without it, a car that was
    // never begun would pass as well.
    expect(result).toEqual([1, false]);
  });

  it('keeps its caches within their limits, least recently used out first', async () => {
    // The rival is asked for in each of the 200 rounds, so it stays recently used while older
    // entries go. Six sprite sets at full scale then shrink the cache from 192 entries to 4, so
    // the limit is not only a number of entries.
    const kept = await game.eval(`const { cv } = composePeerCar('rival', 'supra', '5');
      for (let i = 0; i < 200; i++) {
        peerCompKoy('p' + i, 'supra', '', { cv, hi: null, ws: [], gt: false });
        carSprites('s' + i, cv, 1408, 768, [], 0.05);
        peerGet('rival', 'supra', '5');
      }
      const counts = [PEER_COMP.size, PEER_COMP.has('rival'), SPR_CACHE.size];
      for (let i = 0; i < 6; i++) carSprites('big' + i, cv, 1408, 768, [], 1);
      [...counts, SPR_CACHE.size]`);
    expect(kept).toEqual([48, true, 192, 4]);
  });

  it('keeps 6 big copies, 8 sharp rims or 3 MiB of them, 64 baked calipers and 4 schematics', async () => {
    // remakes makes item 0, then the others, then item 0 again, and a different object means that
    // it had been dropped. With 3 others, 4 schematics fit and the first survives. With 4 others
    // it does not.
    const kept =
      await game.eval(`const shop = Array.from({ length: 7 }, (_, i) => composePeerCar('_shop_' + i, 'supra', ''));
      const rimsAt = (scale) => { for (let i = 0; i < 6; i++) jnt8GarajSP(scale + i / 50); return JNT8.m.size; };
      const remakes = (make, others) => { const first = make(0); for (let i = 1; i <= others; i++) make(i); return make(0) !== first; };
      const caliper = (i) => kaliperCv(8 + 4 * i, 0, DISC, true, 0.6, 0);
      const schematic = (i) => {
        const g = newSurface(1, 1);
        let picture;
        g.drawImage = (drawn) => { picture = drawn; };
        SASI.draw(g, 0, 0, 100 + i, 60, { carKey: 'hatch' });
        return picture;
      };
      [shop.filter((peer) => peer.hi).length, rimsAt(0.2), rimsAt(180 / wheelGeo()[0].rS) < 8, remakes(caliper, 64), remakes(schematic, 3), remakes(schematic, 4)]`);
    expect(kept).toEqual([6, 8, true, true, false, true]);
  });

  it('draws at most three pictures under a rim, however hot the brakes', async () => {
    await game.eval("img('kaliper_t3')");
    await game.wait(0.3);
    // Only calls of drawImage are counted, on a surface of one pixel, since the number of pictures
    // matters and not their look.
    const draws = await game.eval(`[0, 1].map((heat) => {
      const g = newSurface(1, 1);
      let count = 0;
      g.drawImage = () => count++;
      kaliperAlt(g, ownSpritesAt(0.3).rims[0], 100, 0.3, 0, 0, 0, 0, heat, 0);
      return count;
    })`);
    expect(draws).toEqual([1, 3]);
  });

  it('stands the car on the floor of the garage photo, with a caliper behind each rim', async () => {
    const frame = '{ x: 14, y: 106, w: 500, h: 279 }';
    const view = await game.eval<{ s: number; dx: number; floor: number }>(`viewGeo(${frame})`);
    // The car is centred: 1408 × 0.2352 is about 331, and 14 + (500 - 331) / 2 gives about 98.4.
    // The floor lies three quarters down the frame: 106 + 0.75 × 279 = 315.25.
    expect([view.s.toFixed(4), view.dx.toFixed(1), view.floor]).toEqual(['0.2352', '98.4', 315.25]);
    await game.eval('BODY.wheels.eq = 5');
    await game.frames(40);
    // A Map keeps the order of insertion, so the last two entries are the newest.
    expect(await game.eval('[...JNT8.m.values()].slice(-2).map((disc) => Boolean(disc.kd))')).toEqual([true, true]);
    expect(game.errors).toEqual([]);
  });

  it('leaves the photo its rims while a car with others is being composed', async () => {
    // The rims left by the test before are composed first, so that choosing 0 is a real change.
    // The same object must come back until the car itself has been recomposed.
    const same = await game.eval(`composeRoad();
      const [shown] = jnt8GarajSP(0.2);
      BODY.wheels.eq = 0;
      jnt8GarajSP(0.2)[0] === shown`);
    expect(same).toBe(true);
  });

  it('shows the old car until the new one has failed, then none, and tries again after three seconds', async () => {
    // Writing pixels throws while the new paint is composed, and works again before the last call.
    // That call must still give false, because the failure is remembered for a while.
    const shown = await game.eval(`composeRoad();
      composeSide();
      const { prototype } = CanvasRenderingContext2D, { putImageData } = prototype;
      prototype.putImageData = () => { throw new Error('out of memory'); };
      UPG.paint = 2;
      const shown = composeSide();
      for (const _ of composeAhead());
      prototype.putImageData = putImageData;
      [shown, composeSide()]`);
    expect(shown).toEqual([true, false]);
    await game.wait(3.1);
    // It begins by having its pictures decoded, which takes real time.
    expect(await game.eval('composeSide()')).toBe(false);
    await expect.poll(() => game.wait(0.1).then(() => game.eval('composeSide()'))).toBe(true);
  });
});

it('can be played without a single picture', async () => {
  const game = await openGame({ prepare: (page) => page.route('**/*.webp*', (route) => route.abort()) });
  await game.eval("go('garage'); garage.GTAB = 'mech'; garage.GARAGE_SEL = 'inter'");
  expect(await game.texts()).toContain('INTERCOOLER  ·  BU ARAÇTA YOK');
  // A fill with arguments is one that is handed a path or a rule, so plain fills of the current
  // path are not counted.
  const shapes = async () => (await game.drawn()).filter(({ name, args }) => name === 'fill' && args.length > 0).length;
  await game.eval("garage.GTAB = 'paint'");
  expect(await shapes()).toBeGreaterThan(8);
  await game.eval('startFreeRide()');
  await game.loaded();
  await game.frames(300);
  expect(await shapes()).toBeGreaterThan(8);
  expect(game.errors).toEqual([]);
});

it('fades the car to a quarter round a chosen part, but not for its paint', async () => {
  const game = await openGame();
  await game.eval("go('garage'); garage.GTAB = 'paint'");
  await game.wait(1);
  await game.frames(120);
  // In a drawImage call with five arguments the fourth is the width, so only drawings as wide as
  // the whole car are kept.
  const opacities = (part: string) =>
    game.eval(`bench.recordCalls(() => drawSidePhoto('${part}')).then((calls) =>
      calls.filter(({ name, args }) => name === 'drawImage' && args[3] === viewGeo(SIDE_VIEW, 1).dw).map(({ alpha }) => alpha))`);
  // The reflection, the car, and the car again inside each wheel.
  expect(await opacities('wheels')).toEqual([0.25, 0.25, 1, 1]);
  // Nothing is faded for the paint, so the car is not drawn again inside the wheels and two calls
  // remain.
  expect(await opacities('paint')).toEqual([1, 1]);
});
