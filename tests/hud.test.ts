import { afterAll, beforeAll, expect, it } from 'vitest';
import { closeGames, type Game, openGame } from './bench';

let game: Game;
beforeAll(async () => {
  game = await openGame();
  await game.eval('musAvail.wrap(() => () => true)');
});
afterAll(closeGames);

/** Where each text of the top bar's status begins and ends. */
const STATUS_SPANS = `(() => {
  const spans = [];
  const c = newSurface(DW, 34);
  c.fillText = (text, x, y, room = Infinity) => {
    const width = Math.min(room, c.measureText(text).width);
    if (c.textAlign !== 'center' && width) spans.push(c.textAlign === 'right' ? [x - width, x] : [x, x + width]);
  };
  withContext(c, drawMissionBar);
  return spans;
})()`;

it.each(['egitim', 'sehir', 'drag', 'taksi', 'manevra'])(
  'keeps the texts of a %s level apart and off the buttons',
  async (key) => {
    await game.eval(`startLevel(CHAPTERS.findIndex(({ key }) => key === '${key}'), 0)`);
    await game.loaded();
    const spans = (await game.eval<[number, number][]>(STATUS_SPANS)).sort(([a], [b]) => a - b);
    const edges = [...spans.flat(), await game.get<number>('muteRect().x')];
    expect(spans.length).toBeGreaterThan(1);
    expect(edges).toEqual([...edges].sort((a, b) => a - b));
  },
);

it('draws the engine of every car, whole and broken, and leaves the context as it was', async () => {
  const leaks = await game.eval(`Object.keys(CARS).filter((car) => {
    const c = newSurface(48, 32);
    vehicle.CAR = car;
    for (const broken of [false, true]) {
      Object.assign(S, { running: true, gas: 1, nosOn: +broken, pistonBroken: broken, blockCracked: broken, waterT: 125 });
      withContext(c, drawEngineSection);
    }
    return !c.getTransform().isIdentity || c.globalAlpha !== 1;
  })`);
  expect(leaks).toEqual([]);
  expect(game.errors).toEqual([]);
});

it('opens the result buttons of a networked race only once it is over', async () => {
  const buttons = (state: string) => game.eval(`${state}; drawMpOverlay(); [MP_REMBTN.on, MP_LOBBTN.on]`);
  await game.eval('mpLobiHazir.wrap(() => () => REM.t >= REM_BEKLE)');
  expect(await buttons('Object.assign(MPR, { on: true, dist: 400, fin: 12, resT: 2 })')).toEqual([false, false]);
  expect(await buttons('MPR.over = true')).toEqual([true, false]);
  expect(await buttons('REM.t = 3')).toEqual([true, true]);
  expect(await buttons('drawLigEnd.wrap(() => () => true)')).toEqual([false, false]);
});
