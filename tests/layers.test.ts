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
  ['fj', 'the same', 'the same'],
  ['jp', 'the same', 'brighter'],
  ['us', 'the same', 'brighter'],
])('makes a tunnel of %s %s by day and %s at night', async (id, byDay, atNight) => {
  await driveOn(id, '{}');
  const inTunnel = async (night: boolean) => {
    const [outside, inside] = await game.eval<number[]>(`[0, 1, 0].map((depth) => {
      NIGHT = ${night};
      curModule().state.ici = depth;
      box('#fff', 0, 0, cv.width, cv.height);
      readScene('hi');
      drawNight();
      return ctx.getImageData(500, 250, 1, 1).data[0];
    })`);
    return inside === outside ? 'the same' : inside < outside ? 'darker' : 'brighter';
  };
  expect([await inTunnel(false), await inTunnel(true)]).toEqual([byDay, atNight]);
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
