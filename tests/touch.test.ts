/** The game under fingers, on a phone that is held upright. */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { closeGames, type Game, openGame } from './bench';

/**
 * Shared by all tests, which is why those that need a level start it anew.
 */
let game: Game;

beforeAll(async () => {
  game = await openGame({ width: 390, height: 844, phone: true });
});
afterAll(closeGames);

/**
 * Fingers are lifted first, or a pedal held in an earlier test would still be down in the new
 * level.
 */
async function startCityLevel(): Promise<void> {
  await game.eval('FINGERS.letGo(); startLevel(1, 0)');
  await game.loaded();
}

test('the page lies on its side and fills the screen, and a touch lands where the finger is', async () => {
  expect(await game.page.locator('#c').boundingBox()).toMatchObject({ x: 0, y: 0, width: 390, height: 844 });
  // The career's card, at the top left of a phone turned to the left.
  await game.page.touchscreen.tap(263, 140);
  expect(await game.get('SCREEN')).toBe('levels');
});

// The box is measured in the coordinates of the upright page: a field that lay on its side with
// the game would be taller than wide. The entry is cancelled before the check, so it does not stay
// open for the next test.
test('a text is typed upright, as the keyboard is', async () => {
  await game.eval("askText('?', 4, () => {})");
  const field = await game.page.locator('.text-entry .line').boundingBox();
  await game.eval('txtCancel()');
  expect(field?.width).toBeGreaterThan(field?.height ?? 0);
});

test('a level is won by fingers alone, and a late grab for the lever does not dismiss its card', async () => {
  await startCityLevel();
  // At most 150 stretches of six frames, 900 in all; a driver who has not finished by then fails
  // the checks below instead of running on.
  for (let stretch = 0; stretch < 150 && !(await game.get('levelOver()')); stretch++)
    await game.frames(6, 20, 'driveBy(FINGERS)');
  expect(await game.get('[lvlDoneT > 0, gearNumber(S.gear) > 1]')).toEqual([true, true]);

  // A point that lies over both the lever and the card's button for the next level. The first tap
  // comes too early and must leave the level at 0; the same tap a moment later must lead to level
  // 1.
  const overLever = await game.get<[number, number]>('[LEVER.x + 10, lvlDoneBtns().next.y + 30]');
  await game.tap(...overLever);
  expect(await game.get('LEVEL.idx')).toBe(0);
  await game.wait(1);
  await game.tap(...overLever);
  expect([await game.get('LEVEL.idx'), game.errors]).toEqual([1, []]);
});

test('a pedal comes up when the system takes its finger away', async () => {
  await startCityLevel();
  // Both events carry the same place and the same last number, so the cancel belongs to the finger
  // that pressed.
  const onGas = 'PEDALS.gas.x + 50, 480, 7';
  await game.eval(`bench.pointer('pointerdown', ${onGas})`);
  await game.frames(10);
  expect(await game.get('S.gas')).toBe(1);
  await game.eval(`bench.pointer('pointercancel', ${onGas})`);
  await game.frames(30);
  expect(await game.get('S.gas')).toBe(0);
});

test('a pedal that is down when a call comes in is up afterwards', async () => {
  await startCityLevel();
  await game.eval('FINGERS.pedals(0, 1, 0)');
  // No pointer event tells that the finger has gone; hiding the page must be enough to let the
  // pedal up.
  await game.setHidden(true);
  await game.setHidden(false);
  await game.frames(10);
  expect(await game.get('S.gas')).toBe(0);
});

test('the mentor speaks below the road, and above the lever', async () => {
  await startCityLevel();
  // Nine repetitions make some 200 characters, so the bubble has to be large when its place is
  // checked. Since y grows downwards, its top must be greater than the road's line and its bottom
  // less than the lever's.
  await game.eval(`ustaSay('long', 'Debriyajı yavaş bırak. '.repeat(9), { fail: true })`);
  await game.frames(10, 20);
  const [top, bottom] = await game.get<number[]>('[MENTOR.bubble.y, MENTOR.bubble.y + MENTOR.bubble.h]');
  expect(top).toBeGreaterThan(await game.get<number>('ROAD_Y + 0.8 * ROAD_H'));
  expect(bottom).toBeLessThan(await game.get<number>('LEVER.y'));
});

test('in free drive the mentor leaves the keys, the lane strip and the nearest lane in view', async () => {
  await game.eval('startFreeRide()');
  await game.loaded();
  await game.eval(`ustaSay('lanes', 'Debriyajı yavaş bırak. '.repeat(4), { fail: true })`);
  await game.frames(10, 20);
  const { x, y, w } = await game.get<{ x: number; y: number; w: number }>('MENTOR.bubble');
  // The bubble has three bounds here: the keys on its left, the lane strip on its right and the
  // ground of lane 0 above it.
  expect(x).toBeGreaterThan(await game.get<number>('airkRects().sel.x + airkRects().sel.w'));
  expect(x + w).toBeLessThan(await game.get<number>('drawLaneStrip().x'));
  expect(y).toBeGreaterThan(await game.get<number>('laneGroundY(0)'));
});

test('a picture that was missed without a network comes when that is back', async () => {
  await game.page.context().setOffline(true);
  // Asked for while the line is down, so that this first request fails and is noted as such.
  await game.eval("img('chassis_f40')");
  await game.wait(7);
  // Asking for the picture would itself fetch it.
  expect(await game.get("IMG.get('chassis_f40').failed")).toBe(true);
  await game.page.context().setOffline(false);
  // The browser tells of the network's return in its own time, at times before the line works: so it is told here.
  const arrived = async () => {
    await game.eval("dispatchEvent(new Event('online'))");
    await game.wait(1);
    return game.get("IMG.get('chassis_f40').failed === false");
  };
  // Repeats the event until the picture has come, as a single one could fall before the line
  // works.
  await expect.poll(arrived).toBe(true);
  expect(await game.get("imgOk('chassis_f40')")).toBe(true);
});
