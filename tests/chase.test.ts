/** The police chase under a player's fingers. Its rules are tested beside its code. */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { middleOf, type Rect } from '../src/core/geometry';
import { closeGames, type Game, openGame } from './bench';

let game: Game;

beforeAll(async () => {
  game = await openGame({ storage: { zq_lang: 'en' } });
});
afterAll(async () => {
  await closeGames();
  expect(game.errors).toEqual([]);
});

/**
 * Levels count from 1 here and from 0 in the call, so startLevel(1) passes index 0.
 */
const startLevel = (number: number) => `startLevel(CHAPTERS.findIndex(({ key }) => key === 'takip'), ${number - 1})`;

/** In the page: plays on unseen until a condition holds. */
const playUntil = (done: string, each = '') =>
  `for (let frame = 0; frame < 9000 && !(${done}); frame++) { S.time += 1 / 60; ${each}; physics(1 / 60); }`;

/** In the page: the patrol car in the middle lane beside the thief in lane 0, alone on the road. */
const BESIDE_HIM = `LNS.trf = [MSN.tr]; MSN.npc = []; MSN.th.lcT = MSN.th.lcCool = 9; MSN.tr.tgt = null; MSN.tr.lane = 0;
  S.lane = S.laneVis = 1; S.speed = 30; placeTraffic(MSN.tr, S.dist, 30)`;

it('a level waits for the code, and a long loading screen gives the thief no lead', async () => {
  // The level starts before the mission code is asked for, in one script, so it has to stand on
  // the loading screen until the code arrives.
  await game.eval(`go('levels'); ${startLevel(1)}; loadMissionCode()`);
  expect(await game.eval('[MSN.on, ML.on, vehicle.CAR]')).toEqual([true, true, 'devriye']);
  // Five seconds go by behind the loading screen. A thief who drove on meanwhile would be much
  // further off than the 55 expected below.
  await game.eval('S.time += 5');
  await game.loaded();
  expect(await game.eval('msnGap()')).toBeCloseTo(55, 0);
});

it('a finger holds the squeeze button until the thief is wounded', async () => {
  await game.eval(`MSN.ph = 'go'; MSN_CFG.resistBars = []; MSN.t = MSN_CFG.maxT - 25`);
  // The scene goes along with the frames, here and during the hold, so that neither car drifts out
  // of the other's reach.
  await game.frames(2, 60, BESIDE_HIM);
  expect(await game.texts()).toEqual(expect.arrayContaining(['🗜 SQUEEZE', 'SUSPECT', 'GAP −7 m']));
  const { x, y } = middleOf(await game.eval<Rect>('msnBtnRect()'));
  // A call takes the first finger away without a word.
  await game.down(x, y, 5);
  await game.setHidden(true);
  await game.setHidden(false);
  // This is a new finger on the same spot. If the lost one still held the button, the hold could
  // not begin again.
  await game.down(x, y);
  // 82 frames at 20 a second hold the button for 4.1 seconds.
  await game.frames(82, 20, BESIDE_HIM);
  await game.up(x, y);
  // Letting go must clear the press, and a wound alone must not end the chase, so the phase is
  // still 'go'.
  expect(await game.eval('[thiefLives(), MSN.press, MSN.ph]')).toEqual([3, null, 'go']);
});

it('a thumb on the throttle never revs the engine once the car drives itself', async () => {
  const x = await game.eval<number>('PEDALS.gas.x + 10');
  const y = await game.eval<number>('PED_Y + PED_H - 30');
  await game.tapOn('msnSpkRect()');
  // Speed and throttle are forced only while no method of arrest is set. From then on the script
  // leaves the car alone, until MSN.ct has passed 1.
  await game.eval(playUntil('MSN.ct > 1', 'if (!MSN.method) { S.speed = 30; S.gas = 1; }'));
  await game.down(x, y, 2);
  for (const slip of [1, 2, 3]) {
    await game.move(x, y - slip, 2);
    // This is read before any frame runs, so it shows what the finger's move alone has done. A
    // later frame could hide a throttle that was set for a moment.
    expect(await game.eval('[S.gas, S.clutch]')).toEqual([0, 1]);
    await game.frames(2);
  }
  await game.up(x, y, 2);
});

it('the paid level is saved with the own car, and still shows the patrol car with its engine running', async () => {
  // Goes on from the arrest that the test before has begun, so these tests need their order.
  await game.eval(playUntil('career.lvlDoneT'));
  await game.frames(30, 20);
  // The level is driven in 'devriye', yet the save must name 'hatch', or the player would lose the
  // own car to the borrowed one.
  expect(await game.eval('[career.lvlDoneT, buildSave().save.car, gorevKalkan(), S.running]')).toEqual([
    1,
    'hatch',
    false,
    true,
  ]);
  expect(await game.get('garage.RCOMP_KEY')).toContain('devriye');

  await game.eval('startFreeRide()');
  await game.loaded(true);
  await game.frames(5);
  // The picture kept for the patrol car must not outlive the level: its key has to name the own
  // car again.
  expect(await game.eval('[MSN.on, garage.RCOMP_KEY]')).toEqual([false, expect.stringContaining('hatch')]);
});
