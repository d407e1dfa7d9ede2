/** Crashes in 3D, through the real shaders. Their motion is tested beside its code. */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { closeGames, type Game, openGame } from './bench';
import { headOn, readyChase } from './bench/crashes';

let game: Game;

/** In the page: counts the live 3D contexts, and measures what a drawing paints: its box, its solid pixels, their colour. */
const INSTRUMENTS = `
  const made = new Set();
  const { getContext } = HTMLCanvasElement.prototype;
  HTMLCanvasElement.prototype.getContext = function (kind, options) {
    const context = getContext.call(this, kind, options);
    if (kind === 'webgl') made.add(context);
    return context;
  };
  globalThis.liveContexts = () => [...made].filter((gl) => !gl.isContextLost()).length;
  globalThis.painted = (draw) => {
    const c = newSurface(960, 540);
    withContext(c, draw);
    const { data } = c.getImageData(0, 0, 960, 540);
    const seen = { l: 960, r: 0, t: 540, b: 0, n: 0, rgb: [0, 0, 0], solid: (x, y) => data[(y * 960 + x) * 4 + 3] > 200 };
    for (let i = 0; i < data.length; i += 4) {
      if (data[i + 3] < 250) continue;
      const [x, y] = [(i / 4) % 960, Math.floor(i / 4 / 960)];
      Object.assign(seen, { l: Math.min(seen.l, x), r: Math.max(seen.r, x), t: Math.min(seen.t, y), b: y, n: seen.n + 1 });
      seen.rgb = seen.rgb.map((mean, k) => mean + (data[i + k] - mean) / seen.n);
    }
    return seen;
  };
  globalThis.ownCarPixels = () => painted(() => { S.flashT = 0; ownRcCiz(); });
  undefined`;

/**
 * What `painted` measures, without its `solid` function, which is of use only inside the page. `n`
 * counts the pixels with an alpha of 250 or more and `rgb` is their mean colour. If nothing is
 * painted, `l` stays 960 and `r` stays 0, so the box is inside out.
 */
type Seen = Record<'l' | 'r' | 't' | 'b' | 'n', number> & { rgb: number[] };

beforeAll(async () => {
  game = await openGame();
  // Only contexts made after this patch are counted, so it has to be in place before the first
  // chase. They are kept in a set, because asking a canvas again gives the same context.
  await game.eval(INSTRUMENTS);
});

afterAll(async () => {
  await closeGames();
  expect(game.errors).toEqual([]);
});

test.each([
  ['dik', 'MSN.pk.tip === "ku"'],
  ['ezil', 'MSN.pk.d3'],
] as const)('the car is the same car as it turns solid for the crash "%s"', async (type, isSolid) => {
  await readyChase(game);
  const flat = await game.eval<Seen>('ownCarPixels()');
  // A step of a millionth starts the crash but hardly moves the car, so both measurements show the
  // same pose. The flash is put out because it would shift the mean colour.
  await game.eval(`${headOn(type, 40, 20)}; MSN.pk.step(1e-6); if (MSN.pk.pz) MSN.pk.pz.flash = 0`);
  const solid = await game.eval<Seen>('ownCarPixels()');
  expect(await game.eval(isSolid)).toBe(true);
  // The change from flat to solid may move an edge by less than 4 pixels, and below a colour
  // channel by less than 22 of 255.
  for (const edge of ['l', 'r', 't', 'b'] as const) expect(Math.abs(solid[edge] - flat[edge]), edge).toBeLessThan(4);
  for (const [i, mean] of solid.rgb.entries()) expect(Math.abs(mean - flat.rgb[i])).toBeLessThan(22);
});

test('retries leave no context behind, and lose none', async () => {
  await readyChase(game);
  // Each retry comes without waiting for the loading of the one before, the case in which a
  // context could be left over or given up twice.
  for (let retry = 0; retry < 3; retry++) await game.eval('startLevel(LEVEL.ch, LEVEL.idx)');
  await game.loaded();
  await game.page.waitForTimeout(200);
  // They are opened and given up between frames.
  await game.wait(1);
  // One start and three retries leave two contexts alive, not two for each start, and the count of
  // lost ones is still 0.
  expect(await game.eval('[kuPlHazir(), A3D.hazir("rs6"), KU_GL.kayip, liveContexts()]')).toEqual([true, true, 0, 2]);
  await game.eval('msnLeave()');
  await game.wait(1);
  // Leaving the chase has to give up both, again only once the time between frames has come.
  expect(await game.eval('liveContexts()')).toBe(0);
});

test('a crash whose context is lost goes on without it in the same frame, and wrecks return with it', async () => {
  await readyChase(game);
  await game.eval(headOn('dik', 40, 20));
  await game.frames(20);
  // The extension is kept in a global, because a lost context no longer hands out extensions and
  // the same object is needed to restore it.
  await game.eval(`void (globalThis.loss = KU_GL.gl.getExtension('WEBGL_lose_context')).loseContext()`);
  // The context is lost at once, but the browser's event comes later. The drawing must therefore
  // notice the loss by itself, still paint the car and turn the crash into 'fizik'.
  expect(await game.eval('[ownCarPixels().n > 2000, MSN.pk.tip]')).toEqual([true, 'fizik']);
  await expect.poll(() => game.get('KU_GL.kayip')).toBe(1);
  await game.eval('loss.restoreContext()');
  await expect.poll(() => game.eval('kuPlHazir()')).toBe(true);
  // A restored context comes back empty, without programs, buffers or textures. Solid pixels show
  // that these were made anew.
  expect(await game.eval('painted(kuPlSahne).n')).toBeGreaterThan(1500);
});

test('a car on its nose is whole', async () => {
  const { t, b } = await game.eval<Seen>(
    `painted(() => A3D.ciz3D('rs6', { ...REST_POSE, rot: Math.PI / 2 }, { gx: 400, gy: 400, k: 1, tr: null }))`,
  );
  // The unit is 680 * 0.115 = 78.2 pixels, and the height must be 1.9 of it to within 0.05, about
  // 145 to 152 pixels. A car cut off at an edge of its canvas would come out shorter.
  expect((b - t) / (680 * 0.115)).toBeCloseTo(1.9, 1);
});

test('a flat crush does not tear the car in two', async () => {
  await readyChase(game);
  await game.eval(`GQUAL = 'lo'; ${headOn('ezil', 69.5, 30)}`);
  await game.frames(30);
  // Looks at 90 columns, from 50 pixels left of the car's middle to 39 right of it, at 21 and 12
  // pixels above the ground. A column counts as a hole if either pixel is not solid.
  const holes = await game.eval(`(() => {
    const { solid } = ownCarPixels();
    const { gx, gy } = MSN.pk.frame.inCamera(MSN.pk.frame.cx, MSN.pk.frame.gy);
    const columns = Array.from({ length: 90 }, (_, i) => Math.round(gx) - 50 + i);
    return [MSN.pk.d3, columns.filter((x) => !solid(x, Math.round(gy) - 21) || !solid(x, Math.round(gy) - 12))];
  })()`);
  // The `false` makes sure that the flat way of drawing was measured, not the mesh.
  expect(holes).toEqual([false, []]);
});

test('a driving police car looks alike from its pictures and from its mesh', async () => {
  const draw = 'painted(() => drawPoliceAt({ ku: 1, lane: 1, v: 0 }, 300, 0))';
  const pictures = await game.eval<Seen>(draw);
  // One picture marked as failed is enough to send the same call down the other path, to the mesh.
  await game.eval('img(KU_PLS_VERI.teker).failed = true');
  const passes = await game.get<number>('KU_PL.bas');
  const mesh = await game.eval<Seen>(draw);
  // The counter has gone up by exactly one, so the second drawing really was a pass of the mesh
  // and not the pictures again.
  expect(await game.get('KU_PL.bas')).toBe(passes + 1);
  for (const edge of ['l', 'r', 't', 'b'] as const) expect(Math.abs(mesh[edge] - pictures[edge]), edge).toBeLessThan(4);
});

test('the shared canvas grows in steps, and has a limit', async () => {
  // The call's own result comes first in the `&&`, so a refusal would show up in the list in place
  // of a size.
  const sizes = await game.eval(`KU_GL.cv.width = KU_GL.cv.height = 64;
    [[100, 40], [300, 100], [3000, 2000]].map(([w, h]) => kuPlTuval(w, h) && [KU_GL.cv.width, KU_GL.cv.height])`);
  // Sizes go up to the next multiple of 128: 100 becomes 128 and 300 becomes 384. 3000 by 2000
  // stops at the limit of 2048 by 1600.
  expect(sizes).toEqual([
    [128, 128],
    [384, 128],
    [2048, 1600],
  ]);
});

/** A plane of two triangles, the body's over all its length and the ramp's at its tail, with two propellers. */
const PAPER_PLANE = `{
  parca: { 1: 'rampa' },
  pervane: { x: -0.3, y: 0, z: [-0.3, 0.3], r: 0.1 },
  yuksek: { n: 6, mn: [-1, -1, -1], mx: [1, 1, 1], p: { 0: [0, 3], 1: [3, 3] }, v: btoa(String.fromCharCode(...new Uint8Array(
    Int16Array.from([[-0.9, 0], [0.9, 0], [0.9, 0.2], [0.21, -0.29], [0.6, -0.29], [0.6, -0.25]]
      .flatMap(([x, y]) => [x * 32767, y * 32767, 0, 0, 0, 0])).buffer))) },
}`;

test('the plane is drawn whole, in part and in pieces, and leaves the context fit for a police car', async () => {
  await game.eval(`PLANE.KU_GL_VERI = ${PAPER_PLANE}; KU_GL.minW = KU_GL.minH = 0`);
  const plane = (options: string) =>
    game.eval<Seen>(`painted(() => ctx.drawImage(kuGlCiz({ s: 22, ${options} }).cv, 0, 0))`);
  // There is one hub for each of the two `z` values of the propellers.
  expect(await game.eval('kuGlCiz({ s: 22 })')).toMatchObject({
    W: 746,
    H: 455,
    ox: expect.closeTo(42.8, 0),
    hub: [{}, {}],
  });
  const [shut, open, front] = [
    await plane(`kip: 'rampa'`),
    await plane(`kip: 'rampa', ramp: 1`),
    await plane('kes: 1'),
  ];
  // Only the tail's triangle moves with `ramp: 1`, so the lowest painted pixel goes down while the
  // body stays.
  expect(open.b - shut.b).toBeGreaterThan(70);
  // 373 is half the width of 746, so the left edge should lie near 373 + 54.6 = 427.6. The
  // precision of -1 allows 5 pixels either way.
  expect(front.l).toBeCloseTo(373 + 0.15 * 363.7, -1);
  expect((await plane('')).n).toBeGreaterThan((await plane('sinDisk: true')).n);
  expect(await game.eval('painted(() => drawPoliceAt({ ku: 1, lane: 1, v: 0 }, 300, 0)).n')).toBeGreaterThan(1500);
  // WebGL keeps an error until it is asked for, so this one question covers the calls made before
  // it as well.
  expect(await game.eval('KU_GL.gl.getError()')).toBe(0);
});
