/** `npm run week`: a player's first week on a real server, through nothing but the game's own controls. */
import { mkdirSync } from 'node:fs';
import { MISSIONS_IN_TURN } from '../../server/missions/terms';
import { closeGames } from '../../tests/bench';
import { readArguments, refuse } from '../usage';
import { DAYS, FAR_IN_HIS_CAREER } from './days';
import { exploreMap } from './drives';
import { playMission } from './missions';
import { readInbox, takeLoginReward } from './morning';
import { repairEngine } from './races';
import { World } from './world';

/** One a day, until he has driven on all of them. */
const MAPS = 5;
const USAGE = `npm run week -- [FOLDER] [options]

Prints a diary, and fails at a dead end, an error of the page, or a change of coins or gems that has no reason.
FOLDER gets the pictures.

  --locale ja-JP   --every 20  (seconds between the pictures of a drive)
  --from 3 --to 4  (these days alone, with a player who has come later)
  --brief          (leaves out the missions from the fourth day on, which have all come by then)`;

const text = { type: 'string' } as const;
const flag = { type: 'boolean', default: false } as const;
const options = { locale: text, every: text, from: text, to: text, brief: flag };
const { values, positionals } = readArguments(USAGE, options);

/**
 * Both ends count: --from 3 --to 4 plays days 3 and 4, and without options the week runs from 1 to
 * DAYS.length.
 */
const [from, to] = [Number(values.from ?? 1), Number(values.to ?? DAYS.length)];
// Looking the entries up also catches what is no whole number: 0 asks for DAYS[-1], 2.5 for
// DAYS[1.5] and a word for DAYS[NaN], and each gives undefined.
if (!DAYS[from - 1] || !DAYS[to - 1]) refuse(USAGE, `The days are 1 to ${DAYS.length}.`);
const [folder] = positionals;
if (folder) mkdirSync(folder, { recursive: true });
try {
  const album = folder ? { folder, every: Number(values.every ?? 20) } : undefined;
  const world = await World.open(values.locale ?? 'tr-TR', album);
  // Comes before the player's phone is opened, so with --from 3 two days have gone by without him.
  await world.skip(from - 1);
  const player = await world.phone('ADAM', FAR_IN_HIS_CAREER);
  await player.keepAccounts();
  const mapsSeen = new Set<string>();
  try {
    for (let day = from; day <= to; day++) {
      const { name, play } = DAYS[day - 1];
      await world.nextMorning(player);
      console.log(name);
      await takeLoginReward(player);
      await readInbox(player);
      // Has to come before the mission and the levels, since yesterday's races may have left a
      // damaged engine.
      await repairEngine(player);
      if (!values.brief || day <= MISSIONS_IN_TURN.length) await playMission(player);
      // The set grows by one when a new map is drawn and stays as it is after a repeat, so this
      // may take more than five days.
      if (mapsSeen.size < MAPS) await exploreMap(player, mapsSeen);
      await play(world, player);
    }
  } catch (error) {
    // A page that is itself broken may fail to write its note. That failure is swallowed, so that
    // the other phones still get theirs and the first error is the one thrown on.
    for (const each of world.awake) await each.note('stuck').catch(() => {});
    for (const line of world.server.logs.slice(-20)) console.log(line.trimEnd());
    throw error;
  }
} finally {
  // Runs after a failure too, even one from opening the world, so that no game stays open behind
  // the diary.
  await closeGames();
}
