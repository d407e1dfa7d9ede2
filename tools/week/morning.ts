/** What there is to take every morning: the login reward and the inbox. */
import type { Player } from './world';

export async function takeLoginReward(player: Player): Promise<void> {
  await player.note('menu in the morning');
  await player.press('MENU_GIFT', "SCREEN === 'daily' && DAILY.can && dailyKapiAcik()");
  await player.note('login reward');
  // Read while the reward is still unclaimed. Index 2 gives DAILY_COIN[2] and no gems; index 6,
  // the seventh, adds DAILY_GEM.
  const [coins, gems] = await player.sees<[number, number]>('[DAILY_COIN[DAILY.idx], DAILY.idx === 6 ? DAILY_GEM : 0]');
  player.expect(coins, gems);
  await player.press('dailyRects().claim', '!DAILY.can');
  await player.settled();
  await player.note('login reward taken');
  await player.press('dailyRects().back', "SCREEN === 'menu'");
}

/**
 * Opens and closes the inbox without claiming anything, so no coins are expected here. A league
 * prize is left for takeAward.
 */
export async function readInbox(player: Player): Promise<void> {
  await player.press('MENU_MSG');
  await player.note('inbox');
  await player.press('noteRects().ok', "SCREEN === 'menu'");
}

/** The league's prize for last week, which lies in the inbox. */
export async function takeAward(player: Player): Promise<void> {
  // Waits until the awards have come, for the amount is read from this screen although the prize
  // is claimed in the inbox.
  await player.press('MENU_LIG', "SCREEN === 'mplb' && MPLB.awards.length > 0");
  await player.note('league after its week', await player.sees<string>('lig2AwardText()'));
  player.expect(await player.sees<number>('MPLB.awards[0].amount'));
  await player.press('MPB_BACK', "SCREEN === 'menu'");
  await player.press('MENU_MSG');
  // Picks the first card whose item carries a gift_id, wherever it lies among the other messages.
  await player.press('cardClaimRect(noteCards().find(({ item }) => item.gift_id), noteRects().body)');
  await player.settled();
  await player.note('league prize taken');
  await player.press('noteRects().ok', "SCREEN === 'menu'");
}
