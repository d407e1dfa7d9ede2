/** The account on two phones, and its end. */
import { backToMenu, startChapter, winLevel } from './drives';
import { HOUR, type Player, SAVED, type World } from './world';

/** The account screen's buttons, from its left margin, which grows with a wide screen. */
const button = (y: number) => `({ x: 300 + Math.max(0, Math.round((DW - 692) / 2) - 60), y: ${y} })`;
const BUTTON = { getCode: button(175), enterCode: button(237), delete: button(318) };
const ACCOUNT_TAB = 3;
/** In the settings' tab, the row that leads to the account. */
const ACCOUNT_ROW = '({ x: setGeo().A, y: 232, w: setGeo().W - 48, h: 44 })';
const HOLD_SECONDS = 5.3;

async function openAccount(player: Player): Promise<void> {
  await player.press('MENU_SET', "SCREEN === 'settings'");
  await player.press(`setTabRect(${ACCOUNT_TAB})`);
  await player.note('account settings');
  await player.press(ACCOUNT_ROW, "SCREEN === 'account'");
  await player.note('account');
}

/** Types into the page's own field, which the game puts up for a text. */
async function type(player: Player, text: string): Promise<void> {
  await player.game.page.fill('.text-entry input', text);
  await player.picture(`typed ${text}`);
  await player.game.page.keyboard.press('Enter');
}

async function fetchCode(player: Player): Promise<string> {
  // A game that has only just begun has no save on the server yet.
  await player.until(SAVED);
  await openAccount(player);
  await player.press(BUTTON.getCode, "ACC.code !== ''");
  await player.note('code for another phone');
  return player.sees('ACC.code');
}

export async function moveAccount(world: World, from: Player, to: Player): Promise<void> {
  const code = await fetchCode(from);
  await openAccount(to);
  await to.press(BUTTON.enterCode, 'txtOpen()');
  await world.restarted(to, () => type(to, code));
  await to.keepAccounts();
  await from.settled();
  const purses = await Promise.all([from, to].map((phone) => phone.sees<number[]>('[MONEY, GEMS.bal]')));
  if (String(purses[0]) !== String(purses[1])) throw new Error(`The phones have ${purses.join(' and ')}`);
  await to.note('the account on the second phone');
}

/** Plays on one phone and puts it away. Some hours later the other starts afresh with all that was won. */
export async function playInTurn(world: World, one: Player, other: Player, chapter: string): Promise<void> {
  const before = await one.sees<number>('MONEY');
  await startChapter(one, chapter);
  await winLevel(one, `next level of ${chapter}`);
  await backToMenu(one);
  await world.throughRestarts(one, () => one.until(SAVED));
  other.expect((await one.sees<number>('MONEY')) - before);
  await world.close(one);
  await world.server.pass(3 * HOUR);
  await world.reopen(other);
  await world.throughRestarts(other, () => other.settled());
  await other.until("SCREEN === 'menu'");
  await other.note('the other phone has it too');
}

export async function deleteAccount(world: World, player: Player): Promise<void> {
  await openAccount(player);
  await player.press(BUTTON.delete, 'ACC.silAcik');
  await player.note('deleting');
  await player.press('accSilYerlesim().ACC_SIL_KUTU', 'txtOpen()');
  await type(player, 'DELETE');
  await player.watch(0.5);
  await world.restarted(player, () => player.hold('accSilYerlesim().ACC_DEL', () => player.watch(HOLD_SECONDS)));
  await player.until('ONAY.ac');
  await player.picture('a stranger again');
}
