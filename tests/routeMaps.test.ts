/*
 * Checks the route maps in a running game: which pictures they hold, whether the land covers the
 * sky, how light and weather change it, and how a lost piece of map code is fetched again. `drive`
 * chooses map and light, waits for loading and brings the car to a metre; helpers then draw land
 * and road on a sheet of their own and measure its pixels. The tests of the first group share one
 * game, so place, weather and tier last until something sets them again.
 */
import { afterAll, afterEach, beforeAll, describe, expect, test } from 'vitest';
import { closeGames, type Game, openGame } from './bench';
import { arriveAt, driveOn, type Light, type MapKey } from './bench/routes';

afterAll(closeGames);

describe('the USA, Europe and Japan', () => {
  let game: Game;

  beforeAll(async () => {
    game = await openGame({ maps: true, storage: { zq_gfx2: 'hi' } });
  });
  // The list is checked after each test but not emptied here, so one error also fails the tests
  // that follow; the first failure is the one to look at.
  afterEach(() => expect(game.errors).toEqual([]));

  // S.dist is set in the same script as the map, so loading starts out from the wanted place and
  // not from where the last drive ended.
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
    expect(await held('US')).toMatch(/ ankrajN hwdL hwdN kavsakL kavsakN laAgacL .* usAgacN ustL ustN$/);
    // Only the light changes and the car moves 1.1 m, yet the exact list that follows has no night
    // picture left in it.
    await game.eval('weather.NIGHT = false');
    await arriveAt(game, 7712.1, 0);
    expect(await held('US')).toBe('agizD agizY ankraj krsO1 krsU1 usAgac ust');

    await game.eval(driveOn('jp3d', 'day'));
    expect(await game.eval('[US.img, US.spr]')).toEqual([{}, {}]);

    // The second run asks for Tokyo at once, not for the place where the first ended.
    await drive('jp3d', 'day', 6000);
    expect(await held('JP')).toBe('agac agizK agizT ankraj0 ankraj1 kirU1 kyO1 kyO2 kyO3');
    await game.eval('MAP_FORCE = JP3D_IDX; AG3D_GECE = false; startFreeRide()');
    expect(await held('JP')).toMatch(/ ankraj1 gokagaci kule tkO1/);
  });

  test('show no sky under the land where the road falls away', async () => {
    await drive('us3d', 'day', 4000, -0.11);
    await game.eval('S.grade = -0.11');
    // The sheet starts out transparent, so an alpha below 240 marks a spot that neither land nor
    // road has covered. Looked at are 500 x 70 = 35,000 pixels, from 10 above the horizon to 60
    // below it.
    expect(await holesBetween(-10, 60)).toBe(0);
  });

  test("keep the light of the fjord's tunnels on their walls where the road rises", async () => {
    await drive('fjord', 'day', 800, 0.08);
    // Only the light layer is drawn, on black, so red above 20 at this fixed point can come from
    // nothing else. On the flat the light falls there; at 0.08 it must have moved away with the
    // wall.
    const light = (grade: number) =>
      game.eval(`{
        S.grade = ${grade};
        ctx.save();
        ctx.resetTransform();
        box('#000', 0, 0, DW, DH);
        fovApply(ctx);
        drawMapLayer('light');
        ctx.restore();
        ctx.getImageData(900, HORIZON - 12, 1, 1).data[0] > 20;
      }`);
    expect([await light(0), await light(0.08)]).toEqual([true, false]);
  });

  /** How bright the land above the road is, in columns 40 wide, and then the road itself; 0 to 255. */
  const brightness = () =>
    game.eval<number[]>(`{
      const sheet = newSurface(DW, DH);
      withContext(sheet, () => {
        drawMapLayer('far');
        drawRoadway();
      });
      const mean = (x, top, w, h) => {
        const { data } = sheet.getImageData(x, HORIZON + top, w, h);
        return data.reduce((sum, value, i) => sum + (i % 4 === 3 ? 0 : value), 0) / (0.75 * data.length);
      };
      [...Array.from({ length: 14 }, (_, column) => mean(60 + 40 * column, -90, 40, 88)), mean(60, 20, 560, 30)];
    }`);

  test.each<[MapKey, string, number]>([
    ['us3d', 'an anchorage and bridge steel', 1805],
    ['eu3d', 'an overpass', 1706],
    ['eu3d', 'a tower and a river wall', 5320],
    ['eu3d', 'a green tunnel hill', 7390],
    ['jp3d', 'a wooded tunnel hill', 5526],
  ])('on %s %s are duller in rain than by day, and no brighter than the road in winter', async (map, _, metre) => {
    const seen: Partial<Record<Light, number[]>> = {};
    for (const light of ['day', 'rain', 'winter'] as const) {
      await drive(map, light, metre);
      seen[light] = await brightness();
    }
    // The last entry is the road, so slice(0, -1) leaves the 14 columns of land. A column at 40 by
    // day may reach 64 in rain, while one at 120 may not pass 120.
    const { day = [], rain = [], winter = [] } = seen;
    // Mist may lift the deepest shade a little.
    expect(day.slice(0, -1).filter((bright, column) => rain[column] > Math.max(64, bright))).toEqual([]);
    const land = winter.slice(0, -1);
    expect(land.reduce((sum, bright) => sum + bright, 0) / land.length).toBeLessThan(winter.at(-1) ?? 0);
  });

  test('lie under snow in winter, by day and by night', async () => {
    // The level chosen has no night, rain or overcast of its own, so the two runs differ only in
    // AG3D_GECE. Both must give 'w': winter goes before night.
    const modes = await game.eval<string[]>(`[false, true].map((night) => {
      const chapter = CHAPTERS.findIndex(({ key }) => key === 'kis');
      Object.assign(maps, { MAP_FORCE: US3D_IDX, AG3D_GECE: night });
      startLevel(chapter, CHAPTERS[chapter].levels.findIndex((level) => !level.night && !level.rain && !level.overcast));
      US_MAP.store.preload();
      return US_MAP.store.mode;
    })`);
    expect(modes).toEqual(['w', 'w']);
  });

  // litColumns draws a place twice, at the usual GAUTO_LV and at 1, and keeps the columns more
  // than 2% brighter in the first. Daylight and pale walls cancel out that way. Columns start at
  // 10 + 14 * i, so 584 is i = 41 and 388 is i = 27.
  describe('at night', () => {
    /** The columns of the land, 14 wide, that are brighter for the lights; so many design units from the left. */
    const litColumns = (change = '') =>
      game.eval<number[]>(`{
        ${change};
        const usual = shell.GAUTO_LV;
        const land = (level) => {
          shell.GAUTO_LV = level;
          drawRoadSection();
          const sheet = newSurface(DW, DH);
          withContext(sheet, () => {
            drawMapLayer('far');
            drawRoadway();
          });
          return (x) => sheet.getImageData(x, HORIZON - 46, 14, 16).data.reduce((sum, value) => sum + value);
        };
        const [lit, dark] = [land(usual), land(1)];
        shell.GAUTO_LV = usual;
        Array.from({ length: 64 }, (_, i) => 10 + 14 * i).filter((x) => lit(x) > 1.02 * dark(x));
      }`);

    test('let windows shine, but not through an overpass before them', async () => {
      await drive('us3d', 'night', 5060);
      // On a busy machine the pictures take longer than one arrival.
      await arriveAt(game, 5060, 0);
      // The city begins under the overpass's right end.
      const lit = await litColumns();
      expect(lit).toContain(584);
      expect(lit).not.toContain(388);
    });

    test('have no lights deep in a tunnel, on a device that struggles, on the low tier and by day', async () => {
      await drive('us3d', 'night', 7600);
      // The changes run in this order and build on each other: each of the last two first undoes
      // the one before. With GAUTO_LV already at 1 both drawings of litColumns are alike, so no
      // column can count as lit.
      const changes = [
        'S.dist = 7674',
        'S.dist = 7900',
        'S.dist = 7600; GAUTO_LV = 1',
        "GAUTO_LV = 0; GQUAL = 'lo'",
        "GQUAL = 'hi'; weather.NIGHT = false",
      ];
      for (const change of changes) expect((await litColumns(change)).length > 0, change).toBe(change === changes[0]);
    });
  });
});

test('a map whose code did not come is fetched again when a drive begins', async () => {
  let online = false;
  const game = await openGame({
    maps: true,
    prepare: (page) =>
      page.route('**/code/module*', async (route) => {
        // The response is fetched first because the module is recognised by its text, not by its
        // address. While `online` is false the one for Japan is aborted and the others go through;
        // once it is true, a new request succeeds.
        const response = await route.fetch();
        const lost = !online && (await response.text()).includes('folder: "japan"');
        await (lost ? route.abort() : route.fulfill({ response }));
      }),
  });
  const keys = () => game.eval<string[]>('loadMapCode().then(() => MAPS.map(({ key }) => key))');
  expect(await keys()).not.toContain('jp3d');
  online = true;
  await game.eval('startFreeRide()');
  expect(await keys()).toContain('jp3d');
});
