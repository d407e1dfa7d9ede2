/** The career, chapter by chapter, as far as the drag strip. */
import { repairEngine } from './garage';
import type { Sitting } from './sitting';

/** So many levels of a chapter open the next one. */
const TO_GO_ON = 5;
const ON_THE_WAY = ['kargo', 'manevra', 'dag', 'kis', 'firtina', 'ariza', 'taksi', 'yaris'];
const RECKLESS = '{ ...FLAT_OUT, reckless: true }';
/** The levels that are lost before they are won, and how: past a pedestrian, behind the rivals, before the green. */
const BLUNDERS: Record<string, string | undefined> = {
  'sehir 3': RECKLESS,
  'yaris 1': '{ ...FLAT_OUT, cruise: 12 }',
  'drag 1': RECKLESS,
};
/** With more damage than this the player goes to the garage. */
const BEARABLE_DAMAGE = 0.25;

const LEVEL_NAME = "curChapterKey() + ' ' + (LEVEL.idx + 1)";
const LARGE_CARD = 'karKartR(Math.round(LVW.p))';

/** From the menu to a chapter's card. */
async function findChapter(player: Sitting, key: string): Promise<void> {
  const index = await player.sees<number>(`CHAPTERS.findIndex(({ key }) => key === '${key}')`);
  await player.press('MENU_PLAY', "SCREEN === 'levels'");
  for (let at = await player.sees<number>('LVW.hedef'); at !== index; at += Math.sign(index - at)) {
    await player.press(at < index ? 'KG.sag' : 'KG.sol', `LVW.hedef !== ${at}`);
  }
  await player.note(`chapter ${key}`);
}

/** Drives the level just started to its card; true when it is won. */
async function attempt(player: Sitting, style: string): Promise<boolean> {
  await player.until("SCREEN === 'game' && !ML.on");
  const name = await player.sees<string>(LEVEL_NAME);
  await player.drive(name, 'levelOver()', style);
  await player.letGo();
  await player.watch(2);
  const won = await player.sees('lvlDoneT > 0');
  const result = await player.sees<string>(won ? "(LS.rank ?? '') + ' in ' + LS.t.toFixed(1) + ' s'" : 'LS.reason');
  await player.note(`${won ? 'won' : 'lost'} ${name} on ${await player.sees<string>('curMap().key')}`, result.trim());
  return won;
}

/** Tries the level in one style after the other until it is won. */
async function win(player: Sitting): Promise<void> {
  const styles = await player.sees<number>('stylesFor(curLevel()).length');
  for (let tried = 0; !(await attempt(player, `stylesFor(curLevel())[${tried % styles}]`)); tried++) {
    if (tried > styles + 1) throw new Error('A dead end: no way of driving wins this level');
    await player.press('LVB_R1', '!levelOver()');
  }
}

async function blunder(player: Sitting): Promise<void> {
  const style = BLUNDERS[await player.sees<string>(LEVEL_NAME)];
  if (!style) return;
  if (await attempt(player, style)) throw new Error('A blunder has won');
  await player.press('LVB_R1', '!levelOver()');
}

/** From the menu and back to it, with so many of a chapter's levels won. */
async function playChapter(player: Sitting, key: string, levels: number): Promise<void> {
  while (await player.sees(`progCnt('${key}') < ${levels}`)) {
    if (await player.sees("SCREEN === 'menu'")) {
      await findChapter(player, key);
      await player.press(`karDevamR(${LARGE_CARD})`, "SCREEN === 'game'");
    } else await player.press('lvlDoneBtns().next', '!levelOver()');
    await blunder(player);
    await win(player);
    if (await player.sees(`S.dmg < ${BEARABLE_DAMAGE} && progCnt('${key}') < ${levels}`)) continue;
    await player.press('lvlDoneBtns().menu', "SCREEN === 'menu'");
    if (await player.sees(`S.dmg >= ${BEARABLE_DAMAGE}`)) await repairEngine(player);
  }
}

async function skipTraining(player: Sitting): Promise<void> {
  await findChapter(player, 'egitim');
  await player.press(`karDevamR(${LARGE_CARD})`, "SCREEN === 'game' && !ML.on");
  await player.press('SKIP_BTN', "SCREEN === 'levels'");
  await player.note('training skipped');
  while (await player.sees("SCREEN === 'levels'")) await player.press('KG.geriK');
}

/** Drives a level that is already won once more, from its row in the list. */
export async function replay(player: Sitting, key: string, row: number): Promise<void> {
  await findChapter(player, key);
  await player.press(`karSeviR(${LARGE_CARD})`, "LVW.gor === 'seviye'");
  await player.note(`levels of ${key}`);
  await player.hold(`karSatirR(${row})`, () => player.until("SCREEN === 'game'"));
  await win(player);
  await player.press('lvlDoneBtns().menu', "SCREEN === 'menu'");
}

export async function firstLevels(player: Sitting, skipping: boolean): Promise<void> {
  if (skipping) await skipTraining(player);
  await playChapter(player, 'egitim', skipping ? TO_GO_ON : 13);
  await playChapter(player, 'sehir', TO_GO_ON + 1);
}

export async function onToTheDragStrip(player: Sitting): Promise<void> {
  for (const key of ON_THE_WAY) await playChapter(player, key, TO_GO_ON);
  await playChapter(player, 'drag', 2);
}
