/** A friend comes by the player's link, and brings a gift box once he has got going. */
import { backToMenu, startChapter, winLevel } from './drives';
import { type Player, SAVED, type World } from './world';

/** Shares the code as a player does, and gives the link that the friend gets. */
export async function shareLink(player: Player): Promise<string> {
  await player.press('MENU_INV', "SCREEN === 'invite' && REFI.code");
  await player.note('invitation', await player.sees('REFI.code'));
  const code = await player.sees<string>('REFI.code');
  await player.press('invRects().back', "SCREEN === 'menu'");
  return `?ref=${code}`;
}

/** The friend wins his first level, which brings both their rewards. */
export async function friendGetsGoing(friend: Player): Promise<void> {
  await startChapter(friend, 'egitim');
  await winLevel(friend, "the friend's first level");
  await backToMenu(friend);
  await friend.until(SAVED);
}

const IN_BOXES = 'GIFTQ.list.reduce((sum, { a }) => sum + a, 0)';

/** The box comes with the player's next save: while he still looks at the level's card, or later. */
export async function openBox(world: World, player: Player): Promise<void> {
  await startChapter(player, 'sehir');
  const coins = await winLevel(player, 'a level, and a box', `LS.pay + ${IN_BOXES}`);
  const early = coins - (await player.sees<number>('LS.pay'));
  await backToMenu(player);
  await player.until('GIFTQ.list.length > 0');
  player.expect((await player.sees<number>(IN_BOXES)) - early);
  await player.watch(1);
  await player.note('a gift box');
  await player.press('({ x: DW / 2, y: DH / 2 })', 'GIFTQ.ph === 2');
  await player.picture('box opened');
  await player.press('({ x: DW / 2, y: DH / 2 })', 'GIFTQ.list.length === 0');
  await world.server.pass(1);
}
