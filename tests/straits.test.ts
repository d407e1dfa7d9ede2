/** The fjord and the Bosphorus, as they are drawn and landingLevels. */
import { afterAll, beforeAll, describe, expect, it } from 'vitest';
import { closeGames, type DrawCall, type Game, openGame } from './bench';
import { arriveAt, driveOn, holdAt, type Light, type MapKey } from './bench/routes';

/**
 * Both groups use this one game in order: the fjord must have been loaded before the Bosphorus can
 * show that it was freed.
 */
let game: Game;

beforeAll(async () => {
  game = await openGame({ width: 1600, height: 540, maps: true, sound: true, storage: { zq_gfx2: 'hi' } });
});
// Looked at after the last test, so a page error in any of them fails the run.
afterAll(async () => {
  await closeGames();
  expect(game.errors).toEqual([]);
});

async function drive(map: MapKey, light: Light = 'day'): Promise<void> {
  await game.eval(driveOn(map, light));
  await game.loaded(true);
}

/** What some of the current map's layers draw. */
const callsOf = (slots: string[], before = ''): Promise<DrawCall[]> =>
  game.eval(`bench.recordCalls(() => { ${before}; readScene('hi'); ${JSON.stringify(slots)}.forEach(drawMapLayer); })`);

/**
 * Finds a part of the picture by its exact fill, as x, y, width and height. The colours passed in
 * must follow those of the drawing, or the list comes back empty.
 */
const boxesIn = (calls: DrawCall[], fill: string): number[][] =>
  calls.filter((call) => call.name === 'fillRect' && call.fill === fill).map(({ args }) => args.map(Number));

/** How many pixels from `top` down the drawing leaves uncovered, over the whole width. */
const uncovered = (drawing: string, top: string, rows: number): Promise<number> =>
  game.eval(`{
    box('#f0f', 0, 0, cv.width, cv.height);
    readScene('hi');
    ctx.save();
    fovApply(ctx);
    ctx.translate(S.wOff, 0);
    readView();
    ${drawing};
    ctx.restore();
    const { data } = ctx.getImageData(0, ${top}, cv.width, ${rows});
    data.filter((red, i) => i % 4 === 0 && red > 200 && data[i + 1] < 60 && data[i + 2] > 200).length;
  }`);

describe('the fjord', () => {
  beforeAll(() => drive('fjord'));

  // A key that is another key plus one character is left out of the search; every other one must
  // have its `t`.
  it('has all its pictures when the loading screen goes', async () => {
    const missing = 'Object.keys(FJ3D_SRC).filter((key) => !(key.slice(0, -1) in FJ3D_SRC) && !FJ.img[key]?.t)';
    expect(await game.eval(`[${missing}, fjordPictures.queue.size, !!SUNBEAM.isinC]`)).toEqual([[], 0, true]);
  });

  // Counts the calls of `createImageData` while the four lights are asked for: none means that
  // they were made beforehand. The page's own method is put back before the count is returned.
  it("has the light of the cars' lamps ready for its tunnels by day", async () => {
    const made = await game.eval(`{
      const { prototype } = CanvasRenderingContext2D;
      const { createImageData } = prototype;
      let made = 0;
      prototype.createImageData = function (...args) { made++; return createImageData.apply(this, args); };
      for (const light of ['hz', 'hav', 'glare', 'iz']) isikTex(light);
      prototype.createImageData = createImageData;
      made;
    }`);
    expect(made).toBe(0);
  });

  // The canvas is first filled with magenta, so a pixel that neither backdrop nor roadway paints
  // is counted. The rows begin 4 above the horizon, where a gap would open.
  it.each([200, 690, 850, 980])('shows no sky under the land at %d m of a falling road', async (metre) => {
    await arriveAt(game, metre, 25, -0.06);
    expect(await uncovered('drawBackdrop(); drawRoadway()', 'HORIZON - 4', 90)).toBe(0);
  });

  // Where the game leaves the land out, the tunnel alone must paint all 90 rows above the horizon.
  // The list at the end proves that the check ran at three places, and that the land is drawn at
  // the other three.
  it("leaves the land out only while the tunnel's rock and curtains cover it", async () => {
    const hidden: number[] = [];
    for (const metre of [705, 710, 850, 955, 970, 985]) {
      await arriveAt(game, metre);
      if (!(await game.get('landHidden(scene.px)'))) continue;
      hidden.push(metre);
      expect(await uncovered('fjordTunelArka(scene.px, HORIZON)', 'HORIZON - 90', 90), `${metre} m`).toBe(0);
    }
    expect(hidden).toEqual([710, 850, 955]);
  });

  // The car stands at x = 190 and a metre is 22 pixels wide. Seen from 690 the dark begins 10 m
  // ahead, at x = 410, so at metre 700; seen from 980 it ends 20 m ahead, at x = 630, so at metre
  // 1000.
  it('is dark in its tunnels and nowhere else, wherever the car is', async () => {
    const darkAt = async (metre: number) =>
      boxesIn(await callsOf(['light'], `S.dist = ${metre}`), '#03050a').map(([x, , w]) => [x, x + w].map(Math.round));
    const [entering, leaving, outside] = [await darkAt(690), await darkAt(980), await darkAt(1200)];
    const from = Math.min(...entering.map(([left]) => left));
    const to = Math.max(...leaving.map(([, right]) => right));
    expect([from, to, outside]).toEqual([190 + 10 * 22, 190 + 20 * 22, []]);
  });

  it('stands its bridge on eight piers, and lights 28 lamps on a railing only at night', async () => {
    // Looks from every 50 m and turns the middle of each box into metres along the bridge, which
    // starts at 1800. From 1760 a box centred on x = 1730 is 70 m ahead, hence at 30. The set
    // keeps a pier that is seen from several places as one.
    const seenAlongBridge = async (fill: string, width: number) => {
      const metres = new Set<number>();
      for (let metre = 1760; metre < 2340; metre += 50) {
        const calls = await callsOf(['far', 'behindRoad'], `S.dist = ${metre}`);
        for (const [x, , w] of boxesIn(calls, fill)) {
          if (Math.abs(w - width) < 0.01) metres.add(Math.round(metre - 1800 + (x + w / 2 - 190) / 22));
        }
      }
      return [...metres].sort((a, b) => a - b);
    };
    expect(await seenAlongBridge('#5c666e', 32)).toEqual([30, 90, 150, 210, 270, 330, 390, 450]);
    expect(await seenAlongBridge('#ffe2a8', 2.1)).toEqual([]);
    await game.set('NIGHT', true);
    expect(await seenAlongBridge('#ffe2a8', 2.1)).toHaveLength(28);
  });

  it('hangs from twelve stays on either side of a pylon, and from six on the low tier', async () => {
    await arriveAt(game, 1925 - 20);
    // Each stay begins with one `moveTo`, so two sides of twelve make 24, and two of six make 12.
    const staysOn = async (tier: string) => {
      const calls: DrawCall[] = await game.eval(
        `GQUAL = '${tier}'; bench.recordCalls(() => fjordKopruArka(scene.px, HORIZON))`,
      );
      return calls.filter(({ name }) => name === 'moveTo').length;
    };
    expect([await staysOn('hi'), await staysOn('lo')]).toEqual([24, 12]);
    // The tier is put back because the following tests share the game.
    await game.set('GQUAL', 'hi');
  });
});

describe('the Bosphorus', () => {
  beforeAll(() => drive('bogaz3d'));

  it("keeps a car's spray behind the tower that hides the car", async () => {
    // The clip stays on while a huge black box is painted, so magenta remains just where the clip
    // shuts drawing out. With one row read, the count is the width of that strip in pixels.
    const hiddenAt = async (metre: number) => {
      await arriveAt(game, metre);
      return uncovered("curModule().clipFront(scene.px); box('#000', -2000, -2000, 9000, 9000)", 'HORIZON + 20', 1);
    };
    const besideTower = await hiddenAt(1121);
    expect([besideTower > 50, besideTower < 120, await hiddenAt(1200)]).toEqual([true, true, 0]);
  });

  it('has freed the fjord', async () => {
    expect(await game.eval('[FJ.img, FJ.spr]')).toEqual([{}, {}]);
  });

  it('draws no far view deep in the tunnel, whose floor stays dry in rain', async () => {
    await arriveAt(game, 6300);
    expect([await callsOf(['far']), await game.get('[B3.ici, B3.deniz]')]).toEqual([[], [1, 1]]);
    // Reads one pixel of the road, 40 below the horizon. The dry reading is taken last, which
    // leaves the rain off for the tests that follow.
    const floor = (rain: boolean) =>
      game.eval(
        `RAINY = ${rain}; readScene('hi'); drawRoadSurface(); [...ctx.getImageData(800, HORIZON + 40, 1, 1).data]`,
      );
    expect(await floor(true)).toEqual(await floor(false));
  });

  // Without posts the maximum is -Infinity, so an absent rail fails as well as a short one.
  it('runs the far rail to the edge of a wide screen', async () => {
    await arriveAt(game, 850);
    const posts = boxesIn(await callsOf(['behindRoad']), '#9aaeb8').map(([x]) => x);
    expect(Math.max(...posts)).toBeGreaterThan(await game.get<number>('view.vR - 50'));
  });

  it('keeps the guard rail before the piers of its viaducts', async () => {
    await arriveAt(game, 300, 0);
    // Draws road and front layer on an empty surface and reads one row along the rail. Each pixel
    // becomes one 32-bit number, so a pier in front of the rail would add a second colour to the
    // set.
    const coloursAlongRail = await game.eval(`{
      const sheet = newSurface(DW, DH);
      withContext(sheet, () => {
        readScene('hi');
        drawRoadway();
        drawMapLayer('front');
      });
      new Set(new Uint32Array(sheet.getImageData(0, HORIZON + 98, DW, 1).data.buffer)).size;
    }`);
    expect(coloursAlongRail).toBe(1);
  });

  it('leans particles with its ramps, and carries a flame along in the leap', async () => {
    const burning = 'S.nosOn = S.nosT = 2; S.nosDelay = 0';
    const flameY = async (metre: number) => {
      await game.frames(4, 60, `${holdAt(metre, 40)}; ${burning}`);
      return game.get<number>("nitroFlames.get('o0').y");
    };
    const onRamp = await flameY(7350);
    await game.eval("emitSpark(900, 270, 0, 0, 9, 2, '1,2,3')");
    // A canvas gives an opaque colour back as `#010203`, whatever way it was written, so both
    // spellings are accepted.
    const spark = (await game.drawn()).find(({ stroke }) => stroke === 'rgb(1,2,3)' || stroke === '#010203');
    // In a canvas matrix b / a is the slope, negative when it rises to the right since y grows
    // downwards. A spark that was not found gives 0 and fails.
    const [a = 1, b = 0] = spark?.transform ?? [];
    expect(b / a).toBeCloseTo(-0.0605, 3);
    // The height on the ramp was read first; in the leap the flame must be 15 pixels higher, to
    // within half a pixel.
    expect(onRamp - (await flameY(7380))).toBeCloseTo(15, 0);
    await game.eval('S.nosOn = 0');
  });

  it('chirps and scrapes once on landing, and falls silent again', async () => {
    await game.press('Shift');
    await game.eval('globalThis.landingLevels = []; 0');
    await game.frames(1, 60, holdAt(7360, 30));
    // Notes the level of both voices with every frame, while speed and neutral gear are set anew
    // so that the car rolls on.
    await game.render(
      2,
      `Object.assign(S, { speed: 30, gear: 'N' });
      landingLevels.push([audio.graph.skidToneGain.gain.value, LANDING.srt?.level.gain.value ?? 0])`,
    );
    const landingLevels = await game.get<number[][]>('landingLevels');
    // Writes a voice as one sign per frame, x for sounding. The patterns allow a single unbroken
    // run with silence on both sides, so a second chirp or a sound that hangs on fails.
    const framesOf = (voice: number) => landingLevels.map((levels) => (levels[voice] > 0 ? 'x' : '-')).join('');
    expect(framesOf(0)).toMatch(/^-+x{15,18}-+$/);
    expect(framesOf(1)).toMatch(/^-+x{25,28}-+$/);
    expect(Math.max(...landingLevels.map(([, scrape]) => scrape))).toBeCloseTo(0.1155);
  });

  it('after a rolling start brings the deck in with the drawn bridge, and starts the next drive unshifted', async () => {
    // This leaves `rollVis` at 111, so the 0 after `startFreeRide` shows a real reset.
    const calls = await callsOf(['far', 'behindRoad'], 'MPR.rollVis = 111; S.dist = 289');
    expect(boxesIn(calls, '#657d8a')[0][0]).toBeCloseTo(120);
    expect(await game.eval('startFreeRide(); MPR.rollVis')).toBe(0);
  });
});
