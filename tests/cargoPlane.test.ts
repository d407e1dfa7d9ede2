/** The cargo plane in the race's picture, by each of the means that it can be drawn with. */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { closeGames, type Game, openGame } from './bench';

/**
 * The edges of the painted box and the number of solid pixels, on a surface of 960 by 540. If
 * nothing is painted, l stays 960, r stays 0 and n is 0.
 */
type Seen = Record<'l' | 'r' | 't' | 'b' | 'n', number>;

let game: Game;

/** Measures what a drawing paints: its box, and its solid pixels. */
const INSTRUMENTS = `
  globalThis.painted = (draw) => {
    const c = newSurface(960, 540);
    withContext(c, draw);
    const { data } = c.getImageData(0, 0, 960, 540);
    const seen = { l: 960, r: 0, t: 540, b: 0, n: 0 };
    for (let i = 3; i < data.length; i += 4) {
      if (data[i] < 250) continue;
      const [x, y] = [((i - 3) / 4) % 960, Math.floor(i / 4 / 960)];
      Object.assign(seen, { l: Math.min(seen.l, x), r: Math.max(seen.r, x), t: Math.min(seen.t, y), b: y, n: seen.n + 1 });
    }
    return seen;
  };
  undefined`;

/**
 * The arguments are the same for each picture, so that boxes taken by different means can be
 * compared.
 */
const draw = () => game.eval<Seen>('painted(() => kuUcakCiz(120, 450, KU.P, HORIZON, 450))');
/**
 * Loading and restoring take real time, so the condition is asked for again and again, for up to a
 * minute.
 */
const until = (script: string) => vi.waitFor(async () => expect(await game.eval(script)).toBe(true), 60_000);
const frames = (count: number) => game.frames(count, 60, 'KU.hp = 1000');

beforeAll(async () => {
  game = await openGame();
  await game.eval(INSTRUMENTS);
  // The mission is started without a server: a session is filled in by hand, and the entry flag is
  // raised only around kuStart. Both are taken back at once.
  await game.eval(`loadMissionCode().then(() => {
    GOREV.oturum = { sid: 'run', gun: '', gorev: 'kargo', tip: 'tam', sev: 0, son: 0, sk: 0, uid: '' };
    GOREV.izin = 1;
    missions.OGK_GIR = true;
    kuStart();
    missions.OGK_GIR = false;
    GOREV.oturum = null;
  })`);
  await game.loaded();
  // Between a drive's first frames nothing is prepared.
  await frames(30);
  await game.eval('KU.P = kuUcakYeni(S.dist, 0, 40); Object.assign(KU.P, { gnd: true, ramp: 0 })');
  await until('kuGlHazir()');
});

afterAll(async () => {
  await closeGames();
  expect(game.errors).toEqual([]);
});

test('the pictures of the police are fetched before the first car comes into sight', async () => {
  expect(await game.eval(`[...IMG.keys()].filter((name) => name.startsWith('crash/patrol_'))`)).toHaveLength(3);
});

test('cars drive over the open ramp, and under the rest of the plane', async () => {
  // The ramp is the only thing varied. Nearly shut, at 0.005, it must paint nothing beneath the
  // cars.
  const under = (ramp: number) =>
    game.eval<Seen>(`KU.P.ramp = ${ramp}; painted(() => kuSceneAlt(HORIZON, scene.viewDist))`);
  expect((await under(0.005)).n).toBe(0);
  const ramp = await under(1);
  expect(ramp.n).toBeGreaterThan(100);
  expect(ramp.r - ramp.l).toBeGreaterThan(60);
  // The plane is shared with the tests below, which measure it with its ramp shut.
  await game.eval('KU.P.ramp = 0');
});

test('a lost context leaves the plane to flat shapes until it is back', async () => {
  const solid = await draw();
  await game.eval(`globalThis.contextLoss = KU_GL.gl.getExtension('WEBGL_lose_context'); contextLoss.loseContext()`);
  await frames(1);
  const flat = await draw();
  expect(flat.n).toBeGreaterThan(10_000);
  // Flat shapes need only roughly the same outline, so an edge may be up to 40 pixels off.
  for (const edge of ['l', 'r', 't', 'b'] as const) expect(Math.abs(flat[edge] - solid[edge]), edge).toBeLessThan(40);
  await game.eval('contextLoss.restoreContext()');
  await until('kuGlHazir()');
  const again = await draw();
  expect(again.n / solid.n).toBeCloseTo(1, 1);
  // Closeness to one decimal means within 0.05. The flat picture must miss that, or the test could
  // not tell that the 3D had been gone.
  expect(flat.n / solid.n).not.toBeCloseTo(1, 1);
});

test('without 3D its pictures show the same plane in the same place', async () => {
  const solid = await draw();
  // This switches 3D off for the rest of the page's life, so a test that needs it has to come
  // before.
  await game.eval('KU_GL.izin = false; kuGlBirak(); kuSpriteYukle()');
  await until('[...KU_SPR_IMG.values()].every(Boolean) && kuCanliHazir()');
  const pictures = await draw();
  for (const edge of ['l', 'r', 't', 'b'] as const)
    expect(Math.abs(pictures[edge] - solid[edge]), edge).toBeLessThan(5);
  expect(pictures.n / solid.n).toBeCloseTo(1, 1);
  // A second call finds nothing left to load.
  expect(await game.eval('kuSpriteYukle()')).toBe(0);
});
