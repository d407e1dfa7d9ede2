/** What there is to take every morning: the login reward and the inbox. */
import type { Player } from './world';

export async function takeLoginReward(player: Player): Promise<void> {
  await player.note('menu in the morning');
  await player.press('MENU_GIFT', "SCREEN === 'daily' && DAILY.can && dailyKapiAcik()");
  await player.note('login reward');
  const [coins, gems] = await player.sees<[number, number]>('[DAILY_COIN[DAILY.idx], DAILY.idx === 6 ? DAILY_GEM : 0]');
  player.expect(coins, gems);
  await player.press('dailyRects().claim', '!DAILY.can');
  await player.settled();
  await player.note('login reward taken');
  await player.press('dailyRects().back', "SCREEN === 'menu'");
}

export async function readInbox(player: Player): Promise<void> {
  await player.press('MENU_MSG');
  await player.note('inbox');
  await player.press('noteRects().ok', "SCREEN === 'menu'");
}
