/** From the splash to the menu: terms and name, the tutorial, the first car and its film. */
import type { Sitting } from './sitting';

/**
 * Also runs after a reload, so it assumes nothing about a first launch. The splash counts as gone
 * once its element has left the document, and `until` gives up on that after about 30 s of play.
 */
export async function launch(player: Sitting): Promise<void> {
  await player.watch(1);
  await player.note('splash');
  await player.until("!document.getElementById('zq-load')");
}

/**
 * Terms and name are reached by selector through Playwright, not in design units, so no frames are
 * stepped here and the diary's clock stands still.
 */
async function introduce(player: Sitting): Promise<void> {
  const { page } = player.game;
  await player.note('terms');
  await page.check('#zq-onay input');
  await page.click('#zq-onay button.on');
  await player.note('name');
  await page.click('#zq-nick button');
}

async function tutorial(player: Sitting): Promise<void> {
  for (let step = 0; await player.sees('ONB.on'); step++) {
    await player.until('ONB.wait <= 0');
    await player.note(`tutorial ${step + 1}`);
    await player.drive('tutorial', `!ONB.on || ONB.ok > 0`);
    // The tutorial may go off during a step, so both conditions accept that too; otherwise this
    // wait would run into its limit and report a dead end.
    await player.until(`!ONB.on || ONB.step > ${step}`);
  }
  await player.letGo();
}

async function film(player: Sitting): Promise<void> {
  for (let seconds = 0; await player.sees("SCREEN === 'intro' && INTRO.ph < 9"); seconds += 2) {
    await player.watch(2);
    await player.picture(`film ${seconds}`);
  }
}

export async function firstRun(player: Sitting, skipping: boolean): Promise<void> {
  await introduce(player);
  await player.until('ONB.on && ML.on');
  await player.watch(0.5);
  await player.note('loading');
  await player.until('!ML.on');
  if (skipping) await player.press('ONB_SKIP');
  else await tutorial(player);

  await player.until("SCREEN === 'starter'");
  await player.note('first car');
  await player.watch(4);
  await player.press("starterCard(starterKeys().indexOf('hatch'), 3)", 'ONB.sel');
  await player.note('first car chosen');
  await player.press('STARTER_BTN', "SCREEN === 'shiftsel'");
  await player.note('gearbox');
  await player.press(skipping ? 'shiftCard(1)' : 'shiftCard(0)');
  await player.press('swapCard(1)');
  await player.note('gearbox chosen');
  await player.press('SHSEL_BTN', "SCREEN === 'intro'");

  if (!skipping) await film(player);
  // The point has no `w` or `h`, which `hold` takes as 0, so the press lands on exactly that
  // point.
  await player.press(skipping ? 'INTRO_SKIP' : '({ x: DW / 2, y: DH / 2 })', "SCREEN === 'menu'");
  await player.watch(2);
  await player.note('menu');
}
