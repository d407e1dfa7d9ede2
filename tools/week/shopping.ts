/** Gems from the store's stand-in, a skin for them, and what a refund takes back. */
import type { Player, World } from './world';

async function openShop(player: Player): Promise<void> {
  await player.press('MENU_MARKET', "SCREEN === 'gemshop'");
  await player.watch(1);
}

/** Pays in the store's sheet, which belongs to the page and not to the game. */
async function pay(player: Player): Promise<void> {
  await player.watch(1);
  await player.picture('store sheet');
  await player.game.page.click('.stand-in .pay');
  await player.watch(1);
}

export async function buyGems(player: Player, pack: number): Promise<void> {
  await openShop(player);
  await player.note('gem shop');
  await player.press(`GEM_SHOP.cards[${pack}]`);
  await pay(player);
  player.expect(0, await player.sees(`GEM_PACKS[${pack}].gems`));
  await player.settled();
  await player.note('gems bought');
  await player.press('mkGeo().back', "SCREEN === 'menu'");
}

export async function buySkin(player: Player): Promise<void> {
  await openShop(player);
  await player.press('mkGeo().tabs[1]', "SCREEN === 'skinshop'");
  await player.watch(2);
  await player.note('skins');
  const price = await player.sees<number>('skinGemPrice(skinSel())');
  await player.press('SKIN_ACTION', 'SKIN.own[skinSel()]');
  player.expect(0, -price);
  await player.settled();
  await player.note('skin bought', await player.sees('skinSel()'));
  await player.press('mkGeo().back', "SCREEN === 'menu'");
}

/** The store has paid money back, and the gems go. */
export async function refund(world: World, player: Player, gems: number): Promise<void> {
  await world.server.operate('refund', await player.sees('CLOUD.uid'), String(gems));
  player.expect(0, -gems);
  await openShop(player);
  await player.settled();
  await player.note('purchase refunded');
  await player.press('mkGeo().back', "SCREEN === 'menu'");
}

/** The page dies after the store has the money, and before the gems have come. */
export async function dieWhilePaying(world: World, player: Player): Promise<void> {
  await openShop(player);
  world.server.network.next('purchase', 'lose answer');
  await player.press('GEM_SHOP.cards[0]');
  await pay(player);
  await player.note('payment cut off');
  player.expect(0, await player.sees('GEM_PACKS[0].gems'));
  await world.close(player);
  await world.reopen(player);
  await player.settled();
  await player.note('the payment has arrived');
}
