/** Races against the friend: in a room, in the league, for a prize; and alone against a recorded run. */
import { LATE_OR_DRIVE, together, until } from '../../tests/bench/racing';
import { DRAWN, type Player, SELDOM_DRAWN, type World } from './world';

const LOBBY_ROW = { quick: 0, prize: 1, rooms: 2, create: 3 };
/** A room's kinds of race, and the shortest distance of each. */
const DRAG = 0;
const LONGEST_RACE = 240;
const HEAD_START = 'globalThis.late = () => S.time - MPR.t0 < 6';

/** Lets everybody who is awake live until a condition holds for all of them, and takes a picture. */
async function all(world: World, condition: string, seconds = 60, each = ''): Promise<void> {
  const games = world.awake.map(({ game }) => game);
  await until(world.server, games, condition, seconds, `${each}; ${SELDOM_DRAWN}`);
  for (const game of games) await game.eval(DRAWN);
}

async function raceOn(world: World, end: string, meanwhile?: () => Promise<void>): Promise<void> {
  const [player] = world.awake;
  await all(world, 'MPR.green', 40, LATE_OR_DRIVE);
  await player.note('green');
  await all(world, 'S.speed > 20 || MPR.over', 40, LATE_OR_DRIVE);
  await player.note('side by side');
  await meanwhile?.();
  await all(world, end, LONGEST_RACE, LATE_OR_DRIVE);
}

/** What the board says that a race has brought. */
const PAID = "Number(MPR.odul.replace(/\\D/g, ''))";

/** For some seconds nobody reaches the server. */
export async function loseLine(world: World, player: Player): Promise<void> {
  const { network } = world.server;
  const games = world.awake.map(({ game }) => game);
  const { fate } = network;
  network.fate = () => 'lose request';
  world.server.cutSockets();
  await together(world.server, games, 4, LATE_OR_DRIVE);
  await player.note('the line is lost');
  network.fate = fate;
  await together(world.server, games, 3, LATE_OR_DRIVE);
  await player.note('the line is back');
}

export async function raceInRoom(
  world: World,
  player: Player,
  friend: Player,
  meanwhile?: () => Promise<void>,
): Promise<void> {
  await player.press('MENU_MULTI', "SCREEN === 'mplobby'");
  await player.note('lobby');
  await player.press(`mplNavRect(${LOBBY_ROW.create})`, 'MPL.showCreate');
  await player.note('form for a room');
  await player.press('CREATE_FORM.mk', "MP.active && SCREEN === 'mproom'");
  await friend.press('MENU_MULTI', "SCREEN === 'mplobby'");
  await friend.press(`mplNavRect(${LOBBY_ROW.rooms})`, 'MPL.rooms.length > 0');
  await friend.note('rooms');
  await friend.press('mpRoomRect(0)', "SCREEN === 'mproom'");
  await player.until('MPL.players.length === 2');
  await player.press(`rmTypeRect(${DRAG})`);
  await player.press('rmOptRect(0, 2)');
  await player.note('room of two');
  await friend.press('RM_START');
  await all(world, 'MPR.on && !ML.on', 40);
  await friend.game.eval(`${HEAD_START}; 0`);
  await raceOn(world, 'MPR.over', meanwhile);
  await all(world, "MPR.odul !== ''", 60);
  for (const each of [player, friend]) each.expect(await each.sees<number>(PAID));
  await player.settled();
  await player.note('results');
  await player.until('mpLobiHazir()');
  await player.press('MP_LOBBTN', "SCREEN === 'mproom'");
  await player.note('back in the room');
  for (const each of [player, friend]) {
    await each.until("SCREEN === 'mproom'");
    await each.press('MPB_BACK', "SCREEN !== 'mproom'");
    if (await each.sees("SCREEN === 'mplobby'")) await each.press('MPB_BACK', "SCREEN === 'menu'");
  }
}

export async function raceGhost(world: World, player: Player): Promise<void> {
  await player.press('MENU_DYNO', "SCREEN === 'ghost'");
  await player.watch(1);
  await player.note('ghosts');
  await player.press('GH_GO', "SCREEN === 'game' && !ML.on");
  await raceOn(world, 'MPR.over');
  await player.letGo();
  await player.watch(3);
  await player.note('ghost race over');
  await player.until('mpLobiHazir()');
  await player.press('MP_LOBBTN', "SCREEN === 'ghost'");
  await player.until('GHLB.you !== null');
  await player.note('ghosts after the race');
  await player.press('MPB_BACK', "SCREEN === 'menu'");
  await world.server.pass(1);
}

export async function raceInLeague(world: World, player: Player, friend: Player): Promise<void> {
  for (const each of [player, friend]) {
    await each.press('MENU_LIG', "SCREEN === 'mplb'");
    await each.note('league');
    await each.press('lig2Geo.search', 'LIG3Q.on || LIG_ONAY.on');
  }
  await player.note('search');
  await all(world, 'LIG_ONAY.on');
  await player.note('opponent found');
  for (const each of [player, friend]) await each.press('ligOnayGeo.yes');
  await all(world, 'ML.lig5');
  await player.note('league race loads');
  await all(world, 'MPR.on && !ML.on');
  await friend.game.eval(`${HEAD_START}; 0`);
  await raceOn(world, "!LIGE || LIGE.kind !== 'race'");
  await player.note('league race decided');
  await all(world, "SCREEN === 'mplb'", 60, LATE_OR_DRIVE);
  await all(world, "lsGet('zq_lig_end_v1') === '[]' && !CLOUD.dirty && !CLOUD.busy", 240);
  player.expect(750);
  friend.expect(250);
  await player.settled();
  await player.note('league after the race', `${await player.sees('MPLB.you?.pts')} points`);
  for (const each of [player, friend]) await each.press('MPB_BACK', "SCREEN === 'menu'");
}

export async function raceForPrize(world: World, player: Player, friend: Player): Promise<void> {
  for (const each of [player, friend]) {
    await each.press('MENU_MULTI', "SCREEN === 'mplobby'");
    await each.press(`mplNavRect(${LOBBY_ROW.prize})`, 'PRIZE.info !== null');
    await each.note('prize race', await each.sees<string>('String(PRIZE.info.why ?? "")'));
    await each.press('prizeRects.go');
    each.expect(-2500);
  }
  await all(world, "SCREEN === 'mproom' && MPL.players.length === 2");
  await player.note('room of the prize race');
  await all(world, 'MPR.on && !ML.on');
  await friend.game.eval(`${HEAD_START}; 0`);
  await raceOn(world, 'PRIZE_END.kind !== null');
  await player.note('prize race decided', await player.sees('PRIZE_END.kind'));
  await all(world, "SCREEN === 'mplobby' && (lsGet('zq_prize_end_v2') ?? '[]') === '[]'", 90);
  player.expect(5000);
  await player.settled();
  await player.note('prize paid');
  for (const each of [player, friend]) await each.press('MPB_BACK', "SCREEN === 'menu'");
}
