import { afterAll, afterEach, beforeAll, describe, expect, test } from 'vitest';
import { closeGames, type Game, openGame } from './bench';
import { arriveAt, driveOn, type Light, type MapKey } from './bench/routes';

afterAll(closeGames);

describe('the USA, Europe and Japan', () => {
  let game: Game;

  beforeAll(async () => {
    game = await openGame({ maps: true, storage: { zq_gfx2: 'hi' } });
  });
  afterEach(() => expect(game.errors).toEqual([]));

  async function drive(map: MapKey, light: Light, metre: number, grade = 0): Promise<void> {
    await game.eval(`${driveOn(map, light)}; S.dist = ${metre}`);
    await game.loaded();
    await arriveAt(game, metre, 0, grade);
  }

  const held = async (state: string) => (await game.eval<string[]>(`Object.keys(${state}.img)`)).sort().join(' ');

  /** Draws the land and the road on an empty canvas, and counts the pixels left empty between two heights. */
  const holesBetween = (top: number, bottom: number) =>
    game.eval<number>(`{
      const sheet = newSurface(DW, DH);
      withContext(sheet, () => {
        drawMapLayer('far');
        drawRoadway();
      });
      sheet.getImageData(60, HORIZON + ${top}, 500, ${bottom - top}).data.filter((value, i) => i % 4 === 3 && value < 240).length;
    }`);

  test('hold only the pictures near the car, and let go of all for another map', async () => {
    await drive('us3d', 'night', 7600);
    await arriveAt(game, 7711, 0);
    expect(await held('US')).toMatch(/^hwdL hwdN kavsakL kavsakN laAgacL .* usAgacN$/);
    await game.eval('weather.NIGHT = false');
    await arriveAt(game, 7712.1, 0);
    expect(await held('US')).toBe('krsO1 krsU1 usAgac');

    await game.eval(`globalThis.lightCanvas = US.lc; ${driveOn('jp3d', 'day')}`);
    expect(await game.eval('[US.img, US.spr, lightCanvas.width]')).toEqual([{}, {}, 0]);

    // The second run asks for Tokyo at once, not for the place where the first ended.
    await drive('jp3d', 'day', 6000);
    expect(await held('JP')).toBe('agac kirU1 kyO1 kyO2 kyO3');
    await game.eval('MAP_FORCE = JP3D_IDX; AG3D_GECE = false; startFreeRide()');
    expect(await held('JP')).toMatch(/^gokagaci kule tkO1/);
  });

  test('show no sky under the land where the road falls away', async () => {
    await drive('us3d', 'day', 4000, -0.11);
    await game.eval('S.grade = -0.11');
    expect(await holesBetween(-10, 60)).toBe(0);
  });

  test('never show sunlit pictures under a winter sky', async () => {
    const modes = await game.eval<string[]>(`[false, true].map((night) => {
      const chapter = CHAPTERS.findIndex(({ key }) => key === 'kis');
      Object.assign(maps, { MAP_FORCE: US3D_IDX, AG3D_GECE: night });
      startLevel(chapter, CHAPTERS[chapter].levels.findIndex((level) => !level.night && !level.rain && !level.overcast));
      US_MAP.store.preload();
      return US_MAP.store.mode;
    })`);
    expect(modes).toEqual(['d', 'n']);
  });

  describe('at night', () => {
    /** Whether the world is drawn with the light layer after a change. */
    const shinesAfter = (change: string) => game.eval<boolean>(`${change}; US.lc = null; drawRoadSection(); !!US.lc`);

    test('light a canvas of half the size, in which an overpass hides the windows behind it', async () => {
      await drive('us3d', 'night', 5060);
      // On a busy machine the pictures take longer than one arrival.
      await arriveAt(game, 5060, 0);
      const [size, behind, beside] = await game.eval<[number[], number, number]>(`{
        const column = (x) => fovX(x + S.wOff) / 2;
        const lit = (x) => US.lc.getContext('2d').getImageData(column(x), fovY(HORIZON - 38) / 2, 14, 16).data.filter(Boolean).length;
        // The city begins under the overpass's right column.
        [[US.lc.width, US.lc.height], lit(120 + 12 * PXM + 4), lit(120 + 12 * PXM + 70)];
      }`);
      expect([size, behind]).toEqual([[480, 270], 0]);
      expect(beside).toBeGreaterThan(0);
    });

    test('do without it in a tunnel, on a device that struggles, on the low tier and by day', async () => {
      await drive('us3d', 'night', 7600);
      const changes = [
        'S.dist = 7671',
        'S.dist = 7673',
        'S.dist = 7600; GAUTO_LV = 1',
        "GAUTO_LV = 0; GQUAL = 'lo'",
        "GQUAL = 'hi'; weather.NIGHT = false",
      ];
      for (const change of changes) expect(await shinesAfter(change), change).toBe(change === changes[0]);
    });
  });
});

test('a map whose code did not come is fetched again when a drive begins', async () => {
  let online = false;
  const game = await openGame({
    maps: true,
    prepare: (page) =>
      page.route('**/code/module*', async (route) => {
        const response = await route.fetch();
        const lost = !online && (await response.text()).includes('Oberwesel');
        await (lost ? route.abort() : route.fulfill({ response }));
      }),
  });
  const keys = () => game.eval<string[]>('loadMapCode().then(() => MAPS.map(({ key }) => key))');
  expect(await keys()).not.toContain('eu3d');
  online = true;
  await game.eval('startFreeRide()');
  expect(await keys()).toContain('eu3d');
});
