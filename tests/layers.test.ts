/** Where maps and modes come in the race's picture, tried with a map and a mode that only take notes. */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { closeGames, type Game, openGame } from './bench';

let game: Game;

beforeAll(async () => {
  game = await openGame({ storage: { zq_gfx2: 'hi' } });
  await game.eval('startFreeRide()');
  await game.loaded();
});
afterAll(async () => {
  await closeGames();
  expect(game.errors).toEqual([]);
});

const driveOn = (id: string, code: string) =>
  game.eval(
    `HARITA_ACIK.${id} = 1; registerMap('${id}', ${code}); CUR_MAP = spHaritaIdx('${id}'); NIGHT = RAINY = KAPALI = false; 0`,
  );

it('calls each layer once and in its place, and leans only those on the road', async () => {
  await game.eval(`
    globalThis.notes = [];
    globalThis.noting = (names) => Object.fromEntries(names.map((name) => [name, () => {
      notes.push(ctx.getTransform().b === 0 ? name : name + ' leaning');
    }])); 0`);
  await driveOn(
    'b3',
    `{ layers: noting(['front', 'light', 'verge', 'roadClip', 'behindRoad', 'near', 'middle', 'water', 'far']),
       ...noting(['drawRoadLine']), grade: () => 0.1 }`,
  );
  const notes = await game.eval(`{
    const slots = ['hud', 'overWorld', 'gauges', 'overCars', 'underCars', 'onRoad', 'amongCars', 'sky'];
    setModes([...MODES,
      { on: () => true, draw: noting(slots), camera: noting(['open', 'close']), ownCar: noting(['behind', 'over']) },
      { on: () => false, draw: noting(slots) },
    ]);
    draw();
    loadModes();
    notes;
  }`);
  // biome-ignore format: by stages
  expect(notes).toEqual([
    'open', 'sky', 'far', 'water', 'middle', 'near',
    'behindRoad leaning', 'roadClip leaning', 'verge leaning', 'drawRoadLine leaning', 'light',
    'amongCars', 'onRoad', 'underCars', 'behind', 'over', 'overCars', 'front',
    'gauges', 'close', 'overWorld', 'hud',
  ]);
});

it.each([
  ['fj', 'dark'],
  ['jp', 'lighter'],
  ['us', 'lighter still'],
])('lays the night of %s over a tunnel that is %s, wherever the car is', async (id, inTunnel) => {
  await driveOn(id, '{}');
  await game.eval(`
    curModule().state.route = { period: 9000, periodStart: () => 0, sections: [{ tip: 'tunel', a: 1000, b: 1500 }] };
    NIGHT = true;
    // How bright white is left so many metres from the mouth.
    globalThis.seen = (dist, metres) => {
      S.dist = dist;
      S.wOff = 0;
      curModule().state.ici = Number(dist > 1000);
      box('#fff', 0, 0, cv.width, cv.height);
      readScene('hi');
      drawNight();
      return ctx.getImageData(routeX(1000 + metres) * RSD, 250 * RSD, 1, 1).data[0];
    }; 0`);
  const [outside, inside] = await game.eval<number[]>('[seen(990, -3), seen(990, 10)]');
  expect(await game.eval('[seen(1001, -3), seen(1001, 10)]')).toEqual([outside, inside]);
  const lift = { dark: [0, 0], lighter: [10, 45], 'lighter still': [46, 255] }[inTunnel] ?? [];
  expect(inside - outside).toBeGreaterThanOrEqual(lift[0]);
  expect(inside - outside).toBeLessThanOrEqual(lift[1]);
});

it("lifts the own car and the traffic by the map's jump", async () => {
  await game.eval("LNS.trf = [newTraffic(S.dist + 12, 1, 0, 'hatch', 0)]; 0");
  const tops = async (height: number) => {
    await driveOn('b3', `{ jump: { height: () => ${height}, bodyOffset: () => 0, drawBody() {}, checkLanding() {} } }`);
    return game.eval<number[]>('draw(); RCARS.map(({ box }) => box[1])');
  };
  const [low, high] = [await tops(0), await tops(15)];
  expect(low.map((top, i) => Math.round(top - high[i]))).toEqual([15, 15]);
});
