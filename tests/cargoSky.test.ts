/** The cargo flight's sky, its clouds, and the mountain under the plane. */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { closeGames, type Game, openGame } from './bench';

let game: Game;

const startIn = (sky: string) =>
  game.eval(`kuLeave();
    lsSet('zq_kargo_hava', '${sky}');
    GOREV.oturum = { sid: 'run', gun: '', gorev: 'kargo', tip: 'tam', sev: 0, son: 0, sk: 0, uid: '' };
    GOREV.izin = 1;
    missions.OGK_GIR = true;
    kuStart();
    missions.OGK_GIR = false;
    GOREV.oturum = null`);

/** The plane has left the ground, `before` metres before the mountain at the corridor's end. */
const takeOff = (before: number) =>
  game.eval(`(() => {
    const corridor = { bas: S.dist, E: S.dist + 30 + ${before}, tip: 'tepe', sanal: true, kisa: false };
    KU.kor = corridor;
    kuYaklasBasla(corridor);
    kuOtoAc();
    KU.car.st = 'icerde';
    Object.assign(KU.P, { x: S.dist, h: 119, v: 73, vy: 8, th: 8, gnd: false });
    kuFaz('kalkis');
  })()`);

beforeAll(async () => {
  game = await openGame();
  await game.eval('loadMissionCode()');
});

afterAll(async () => {
  await closeGames();
  expect(game.errors).toEqual([]);
});

test('clouds come as pictures; those that do not, and other skies, are painted between the frames', async () => {
  const clouds = () =>
    game.get('Object.values(KU_ATM.spr.bulut).map((cells) => cells.map((cell) => cell && (cell.a ?? 0)))');
  await startIn('acik');
  await game.loaded();
  // Between a drive's first frames nothing is painted.
  await game.frames(30);
  await expect.poll(clouds).toEqual([[], [], [1, 1, 1], [1, 1]]);

  await game.eval(
    `Object.assign(KU_ATM.spr.atlas, { hata: 1 }); KU_ATM.spr.bulut.b[1] = null; inSpareTime(kuAtmBakeTick)`,
  );
  await game.frames(60);
  expect(await clouds()).toEqual([[], [], [1, 0, 1], [1, 1]]);

  await startIn('firtina');
  await game.loaded();
  await game.frames(60);
  expect(await clouds()).toEqual([[], [0, 0, 0, 0], [0, 0, 0], []]);
});

test('the mountain under the plane stays there when the flight is won', async () => {
  /** How much of the land under the plane is the ridge's, at a height between it and the plane. */
  const ridge = () =>
    game.eval<number>(`(() => {
      const c = newSurface(960, 540);
      withContext(c, () => { fovApply(c); kuRidgeCiz(); });
      const { data } = c.getImageData(0, 300, 960, 1);
      return data.filter((value, i) => i % 4 === 3 && value > 250).length;
    })()`);
  await startIn('acik');
  await game.loaded();
  await takeOff(-150);
  await game.frames(10, 60, 'KU.P.h = 119');
  const before = await ridge();
  expect(before).toBeGreaterThan(900);
  await game.eval('KU.P.h = 121');
  for (let i = 0; i < 5; i++) {
    await game.frames(1);
    expect(await ridge()).toBeGreaterThan(before - 40);
  }
  expect(await game.get('KU.ph')).toBe('zafer');
});
