/** A rainy night without a goal, and all that can come between a player and the game. */
import { launch } from './firstRun';
import type { Sitting } from './sitting';

/**
 * Source text that is evaluated in the page, where `FLAT_OUT` is known; it overrides only `cruise`
 * and `shiftAt` of that style.
 */
const CRUISING = '{ ...FLAT_OUT, cruise: 26, shiftAt: 0.7 }';
/** Whether it is night is a toss of the coin, so the player starts again until it is. */
const MOST_TOSSES = 12;
const SAVE = 'JSON.stringify([MONEY, CAR, CARS_OWN, GAR_ALL, PROG])';

const cruise = (player: Sitting, seconds: number) => player.watch(seconds, player.driving(CRUISING));

/**
 * Speeds are in m/s, so the car has set off at 54 km/h. After an interruption this also shows that
 * it still answers to the controls.
 */
async function setOff(player: Sitting, name: string): Promise<void> {
  await player.drive(name, 'S.speed > 15', CRUISING);
}

/**
 * The note is taken before the button is released, so its picture shows the effect. If the sign
 * has not come after the first second, `until` goes on waiting without the driving script.
 */
async function holdWhileDriving(player: Sitting, what: string, button: string, sign: string): Promise<void> {
  await player.hold(button, async () => {
    await cruise(player, 1);
    await player.until(sign);
    await player.note(what);
  });
}

export async function rainyNight(player: Sitting): Promise<void> {
  await player.press('MENU_FREE', "SCREEN === 'game' && !ML.on");
  // At even odds the first drive and 12 tosses all come up day once in 2^13 = 8192 runs. The next
  // press then waits in vain for `NIGHT` and fails the run.
  for (let toss = 0; toss < MOST_TOSSES && !(await player.sees('NIGHT')); toss++)
    await player.press('retryBtn()', '!ML.on');
  await player.press('fdRects()[1].segments[2]', 'RAINY && NIGHT');
  await player.note('free drive');
  await setOff(player, 'in the rain');
  await holdWhileDriving(player, 'horn', 'airkRects().horn', 'AIRK.horn');
  await holdWhileDriving(player, 'high beam', 'airkRects().sel', 'airkSelOn()');
  // `hold` aims at the middle, so a width of 30 puts the press 15 units from the left edge of the
  // rectangle.
  await holdWhileDriving(player, 'lowered', '({ ...airkRects().air, w: 30 })', 'rideLevel() > 0');
  await holdWhileDriving(player, 'nitro', 'nosTubeRect()', 'S.nosOn');
  await player.drive('in the rain', 'S.dist > 900', CRUISING);
}

async function turnPhone(player: Sitting): Promise<void> {
  const { page } = player.game;
  const { width, height } = page.viewportSize() ?? player.input.window;
  // The bench cannot resize a window that fills the screen.
  await player.game.eval('document.fullscreenElement && document.exitFullscreen()');
  await cruise(player, 1);
  await page.setViewportSize({ width: height, height: width });
  await cruise(player, 2);
  await player.note('turned upright');
  await page.setViewportSize({ width, height });
  await cruise(player, 1);
  await setOff(player, 'turned back');
}

async function takeCall(player: Sitting): Promise<void> {
  await cruise(player, 1);
  const place = await player.sees<number>('S.dist');
  await player.game.setHidden(true);
  await player.game.wait(40);
  await player.game.setHidden(false);
  await cruise(player, 0.1);
  // The drive must not have gone on while the page was hidden: a car at 900 m has to be short of
  // 910 m, and the 0.1 s just driven adds only about 2.6 m at 26 m/s.
  await player.until(`S.dist < ${place + 10}`);
  await player.note('back from a call');
}

async function loseNetwork(player: Sitting): Promise<void> {
  const context = player.game.page.context();
  await context.setOffline(true);
  await cruise(player, 3);
  await player.letGo();
  await player.press('menuBarRect()', "SCREEN === 'menu'");
  await player.note('menu without a network');
  // The expected text goes through `_L` as well, so that the comparison does not depend on the
  // language of the run.
  await player.press('MENU_FREE', "TOAST.note === _L('Sunucuya bağlanılamadı — interneti kontrol et.')");
  await player.note('no drive without a network');
  await context.setOffline(false);
  await player.watch(3);
  await player.press('MENU_FREE', "SCREEN === 'game' && !ML.on");
  await setOff(player, 'with the network back');
}

async function closeAndReturn(player: Sitting): Promise<void> {
  await cruise(player, 1);
  const before = await player.sees<string>(SAVE);
  await player.game.page.reload();
  await player.game.started(true);
  await launch(player);
  await player.until("SCREEN === 'menu'");
  const after = await player.sees<string>(SAVE);
  if (after !== before) throw new Error(`Closing the page changed the save from\n${before}\nto\n${after}`);
  await player.watch(2);
  await player.note('back after closing the page');
}

/** Begins in the middle of a drive. */
export async function interruptions(player: Sitting): Promise<void> {
  // The order matters: the first three leave the car moving for the next one, while the last ends
  // on the menu.
  for (const interruption of [turnPhone, takeCall, loseNetwork, closeAndReturn]) await interruption(player);
}
