/** What can come between a player and his server. */
import { backToMenu, startChapter, winLevel } from './drives';
import { type Player, SAVED, type World } from './world';

/** The game looks for news of its server every five minutes. */
const POLL_SECONDS = 330;

async function setOff(player: Player): Promise<void> {
  await player.press('MENU_FREE', "SCREEN === 'game' && !ML.on");
  await player.drive('free drive', 'S.speed > 15', '{ ...FLAT_OUT, cruise: 26, shiftAt: 0.7 }');
}

async function leaveDrive(player: Player): Promise<void> {
  await player.letGo();
  await player.press('menuBarRect()', "SCREEN === 'menu'");
}

export async function restartServer(world: World, player: Player): Promise<void> {
  await setOff(player);
  await world.server.stop();
  await player.watch(5);
  await leaveDrive(player);
  await player.note('menu without a server');
  await world.server.start();
  await player.watch(10);
  await setOff(player);
  await leaveDrive(player);
  await player.note('the server is back');
}

export async function maintenance(world: World, player: Player): Promise<void> {
  await setOff(player);
  await world.server.operate('maintenance', '20');
  await player.game.wait(POLL_SECONDS);
  await player.note('maintenance announced in a drive');
  await leaveDrive(player);
  await player.until('GATE.kapi');
  await player.watch(1);
  await player.note('maintenance');
  await world.server.operate('maintenance', 'off');
  await world.restarted(player, () => player.watch(60));
  await player.note('maintenance over');
}

/** The server asks for a newer build than the open page has, which has just won something. */
export async function newBuild(world: World, player: Player): Promise<void> {
  const build = await player.sees<number>('GAME_VC');
  await startChapter(player, 'sehir');
  await world.server.operate('oldest', 'game', String(build + 1));
  await winLevel(player, 'a level for an old build');
  await backToMenu(player);
  await player.until("updDurum() !== ''");
  await player.note('a new build is out', await player.sees('updDurum()'));
  await world.server.operate('oldest', 'game', 'off');
  await world.restarted(player, () => player.press('UPD_BAR'));
  await player.until(SAVED);
  await player.settled();
  await player.note('the new build');
}
