/** Races against the friend: in a room, in the league, for a prize; and alone against a recorded run. */
import { LATE_OR_DRIVE, until } from '../../tests/bench/racing';
import { DRAWN, SELDOM_DRAWN } from '../../tests/bench/seldomDrawn';
import type { Player, World } from './world';

/**
 * The rows of the lobby's menu by their index, as mplNavRect takes them.
 */
const LOBBY_ROW = { quick: 0, prize: 1, rooms: 2, create: 3, market: 4, repair: 5 };
/** A room's kinds of race, and the shortest distance of each. */
const DRAG = 0;
/**
 * Seconds that `all` allows for a race, in place of its usual 60.
 */
const LONGEST_RACE = 240;
/**
 * Run on the friend's page alone: `late()` holds there while less than 6 has passed since the
 * start. With t0 at 100 it is true at 105 and false at 106. The sums expected after the league and
 * prize races count on the player's winning.
 */
const HEAD_START = 'globalThis.late = () => S.time - MPR.t0 < 6';

/** Lets everybody who is awake live until a condition holds for all of them, and takes a picture. */
async function all(world: World, condition: string, seconds = 60, each = ''): Promise<void> {
  // Whoever is awake at the call has to meet the condition, so a phone left open without a part in
  // the race would hold up the wait.
  const games = world.awake.map(({ game }) => game);
  await until(world.server, games, condition, seconds, `${each}; ${SELDOM_DRAWN}`);
  for (const game of games) await game.eval(DRAWN);
}

/** Until all are on their way. */
async function setOff(world: World): Promise<void> {
  // The first phone awake writes the diary for both.
  const [player] = world.awake;
  await all(world, 'MPR.green', 40, LATE_OR_DRIVE);
  await player.note('green');
  // A race that is already over on one phone counts as well, or the wait for speed there would run
  // out.
  await all(world, 'S.speed > 20 || MPR.over', 40, LATE_OR_DRIVE);
  await player.note('side by side');
}

/**
 * Each kind of race names its own `end`: the room and the ghost MPR.over, the league and the prize
 * race a state of their own.
 */
async function raceOn(world: World, end: string): Promise<void> {
  await setOff(world);
  await all(world, end, LONGEST_RACE, LATE_OR_DRIVE);
}

/** What the board says that a race has brought. */
const PAID = "Number(MPR.odul.replace(/\\D/g, ''))";

/** The player opens a room, his friend finds it, and they wait for green. */
async function startInRoom(world: World, player: Player, friend: Player): Promise<void> {
  await player.press('MENU_MULTI', "SCREEN === 'mplobby'");
  await player.note('lobby');
  await player.press(`mplNavRect(${LOBBY_ROW.create})`, 'MPL.showCreate');
  await player.note('form for a room');
  await player.press('CREATE_FORM.mk', "MP.active && SCREEN === 'mproom'");
  await friend.press('MENU_MULTI', "SCREEN === 'mplobby'");
  await friend.press(`mplNavRect(${LOBBY_ROW.rooms})`, 'MPL.rooms.length > 0');
  await friend.note('rooms');
  await friend.press('mpRoomRect(0)', "SCREEN === 'mproom'");
  // The friend has to be in the room before the race is chosen and started.
  await player.until('MPL.players.length === 2');
  await player.press(`rmTypeRect(${DRAG})`);
  await player.press('rmOptRect(0, 2)');
  await player.note('room of two');
  await friend.press('RM_START');
  await all(world, 'MPR.on && !ML.on', 40);
  // The closing 0 makes the script's value a number instead of the function just assigned.
  await friend.game.eval(`${HEAD_START}; 0`);
}

export async function raceInRoom(world: World, player: Player, friend: Player): Promise<void> {
  await startInRoom(world, player, friend);
  await raceOn(world, 'MPR.over');
  await all(world, "MPR.odul !== ''", 60);
  // The board's text may come later than the end of the race, hence the wait above. PAID keeps its
  // digits alone: '+1.250' gives 1250, and a text without digits gives 0.
  for (const each of [player, friend]) each.expect(await each.sees<number>(PAID));
  await player.settled();
  await player.note('results');
  await player.until('mpLobiHazir()');
  await player.press('MP_LOBBTN', "SCREEN === 'mproom'");
  await player.note('back in the room');
  for (const each of [player, friend]) {
    // The friend has pressed nothing on the board; he is expected back in the room once the player
    // has gone there.
    await each.until("SCREEN === 'mproom'");
    // Leaving the room may lead to the lobby or straight to the menu. So this waits just for the
    // room to be gone, and the next line takes the second step where there is one.
    await each.press('MPB_BACK', "SCREEN !== 'mproom'");
    if (await each.sees("SCREEN === 'mplobby'")) await each.press('MPB_BACK', "SCREEN === 'menu'");
  }
}

/** In the middle of a race nobody reaches the server any more, and it is over for all. */
export async function loseLine(world: World, player: Player, friend: Player): Promise<void> {
  // No sum is expected in this whole race, so a line lost halfway must leave both purses as they
  // were.
  await startInRoom(world, player, friend);
  await setOff(world);
  const { network } = world.server;
  // Kept so that the network afterwards behaves just as it did before, whatever that was.
  const { fate } = network;
  network.fate = () => 'lose request';
  // Comes after requests have begun to fail; otherwise a game could reach the server again at
  // once.
  world.server.cutSockets();
  await all(world, "SCREEN === 'mplobby'", 20);
  await player.note('the line is lost');
  network.fate = fate;
  await player.watch(10);
  await player.note('the line is back');
  for (const each of [player, friend]) await each.press('MPB_BACK', "SCREEN === 'menu'");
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
  // The player's own place in the list comes after the race, so the picture waits for it.
  await player.until('GHLB.you !== null');
  await player.note('ghosts after the race');
  await player.press('MPB_BACK', "SCREEN === 'menu'");
  await world.server.pass(1);
}

export async function raceInLeague(world: World, player: Player, friend: Player): Promise<void> {
  for (const each of [player, friend]) {
    await each.press('MENU_LIG', "SCREEN === 'mplb'");
    await each.note('league');
    // Either state will do: the second to search may be matched at once, and then the queue might
    // never be seen.
    await each.press('lig2Geo.search', 'LIG3Q.on || LIG_ONAY.on');
  }
  await player.note('search');
  await all(world, 'LIG_ONAY.on');
  await player.note('opponent found');
  // Both have to accept before the race loads, which the next wait asks of each.
  for (const each of [player, friend]) await each.press('ligOnayGeo.yes');
  await all(world, 'ML.lig5');
  await player.note('league race loads');
  await all(world, 'MPR.on && !ML.on');
  await friend.game.eval(`${HEAD_START}; 0`);
  await raceOn(world, "!LIGE || LIGE.kind !== 'race'");
  await player.note('league race decided');
  await all(world, "SCREEN === 'mplb'", 60, LATE_OR_DRIVE);
  // The list of finished races has to be empty and the save neither pending nor on its way. Until
  // then the prizes might not be in the purses.
  await all(world, "lsGet('zq_lig_end_v1') === '[]' && !CLOUD.dirty && !CLOUD.busy", 240);
  // Fixed sums for the winner and the loser, so they hold because the friend starts late.
  player.expect(750);
  friend.expect(250);
  await player.settled();
  await player.note('league after the race', `${await player.sees('MPLB.you?.pts')} points`);
  for (const each of [player, friend]) await each.press('MPB_BACK', "SCREEN === 'menu'");
}

async function openPrizePanel(player: Player): Promise<void> {
  await player.press('MENU_MULTI', "SCREEN === 'mplobby'");
  await player.press(`mplNavRect(${LOBBY_ROW.prize})`, 'PRIZE.info !== null');
}

/** Prize races are for those who have raced often enough. */
export async function mayRaceForPrize(player: Player): Promise<boolean> {
  await openPrizePanel(player);
  const bar = await player.sees<string>("PRIZE.info.why ?? ''");
  await player.note('prize race', bar);
  await player.press('MPB_BACK', "SCREEN === 'menu'");
  return !bar;
}

export async function raceForPrize(world: World, player: Player, friend: Player): Promise<void> {
  for (const each of [player, friend]) {
    await openPrizePanel(each);
    await each.press('prizeRects.go');
    // Both pay to enter. The winner's 5000 below is the two stakes together, so the player ends
    // 2500 up and the friend 2500 down.
    each.expect(-2500);
  }
  await all(world, "SCREEN === 'mproom' && MPL.players.length === 2");
  await player.note('room of the prize race');
  await all(world, 'MPR.on && !ML.on');
  await friend.game.eval(`${HEAD_START}; 0`);
  await raceOn(world, 'PRIZE_END.kind !== null');
  await player.note('prize race decided', await player.sees('PRIZE_END.kind'));
  // A key that was never stored counts as an empty list here, so both cases mean that no result is
  // left to send.
  await all(world, "SCREEN === 'mplobby' && (lsGet('zq_prize_end_v2') ?? '[]') === '[]'", 90);
  player.expect(5000);
  await player.settled();
  await player.note('prize paid');
  for (const each of [player, friend]) await each.press('MPB_BACK', "SCREEN === 'menu'");
}

/** Repairs in the lobby what a race has done to the engine: a ruined one wins no level. */
export async function repairEngine(player: Player): Promise<void> {
  // Returns while still in the menu if there is no damage, so main can call it each morning.
  if (!(await player.sees('fixHasar()'))) return;
  await player.press('MENU_MULTI', "SCREEN === 'mplobby'");
  // The cost is read before the repair takes the damage away, and expected as a loss: a cost of
  // 400 becomes -400.
  player.expect(-(await player.sees<number>('fixCost()')));
  await player.press(`mplNavRect(${LOBBY_ROW.repair})`, '!fixHasar()');
  await player.note('engine repaired');
  await player.press('MPB_BACK', "SCREEN === 'menu'");
}
