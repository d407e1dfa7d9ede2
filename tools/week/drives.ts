/** The next level of the career, from the menu and back to it. */
import type { Player } from './world';

const LARGE_CARD = 'karKartR(Math.round(LVW.p))';
const MOST_ATTEMPTS = 6;
/** One way of driving after the other. An escape has no level until it is over. */
const styleOf = (tried: number) =>
  `activeLevel() ? stylesFor(curLevel())[${tried - 1} % stylesFor(curLevel()).length] : FLAT_OUT`;

/** Goes to a chapter, and on with the level that comes next there. */
export async function startChapter(player: Player, key: string): Promise<void> {
  const index = await player.sees<number>(`CHAPTERS.findIndex(({ key }) => key === '${key}')`);
  await player.press('MENU_PLAY', "SCREEN === 'levels'");
  for (let at = await player.sees<number>('LVW.hedef'); at !== index; at += Math.sign(index - at)) {
    await player.press(at < index ? 'KG.sag' : 'KG.sol', `LVW.hedef !== ${at}`);
  }
  await player.note(`chapter ${key}`);
  await player.press(`karDevamR(${LARGE_CARD})`, "SCREEN === 'game' && !ML.on");
}

/** Drives the level just started until it is won. Its card is then up, and `brings` tells in the page what has come. */
export async function winLevel(player: Player, name: string, brings = 'LS.pay'): Promise<number> {
  await player.note(`${name} begins`);
  for (let tried = 1; ; tried++) {
    await player.drive(name, 'levelOver() || MSN.ph === "cine"', styleOf(tried));
    await player.letGo();
    if (await player.sees("MSN.on && MSN.ph === 'cine'")) {
      await player.watch(3);
      await player.note('arrest');
      await player.press('msnCineSkipRect()', 'levelOver()');
    }
    await player.watch(2);
    if (await player.sees('lvlDoneT > 0')) break;
    await player.note(`${name} lost`, await player.sees<string>('LS.reason'));
    if (tried === MOST_ATTEMPTS) throw new Error(`A dead end: ${name} cannot be won`);
    await player.press('LVB_R1', '!levelOver() && !ML.on');
  }
  // A save on its way may bring a gift between two looks at the purse.
  await player.until('!CLOUD.busy');
  const coins = await player.sees<number>(brings);
  player.expect(coins);
  await player.note(`${name} won`);
  return coins;
}

export async function backToMenu(player: Player): Promise<void> {
  await player.press('lvlDoneBtns().menu', "SCREEN === 'menu'");
  // The ad between two levels lies over the whole page.
  await player.until("!document.querySelector('.stand-in.ad')");
}

/** Some levels fit only some of the maps. */
const MOST_STARTS = 8;

/** Plays on in the city, on a map that he hasn't driven on yet: he starts over until the game draws one. */
export async function exploreMap(player: Player, seen: Set<string>): Promise<void> {
  await startChapter(player, 'sehir');
  for (let starts = 1; starts < MOST_STARTS && seen.has(await player.sees('curMap().key')); starts++) {
    await player.press('retryBtn()', '!ML.on');
  }
  const map = await player.sees<string>('curMap().key');
  seen.add(map);
  await winLevel(player, `a level on ${map}`);
  await backToMenu(player);
}
