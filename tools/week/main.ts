/** `npm run week`: a player's first week on a real server, through nothing but the game's own controls. */
import { mkdirSync } from 'node:fs';
import { parseArgs } from 'node:util';
import { closeGames } from '../../tests/bench';
import { launch } from '../hour/firstRun';
import { readInbox, takeLoginReward } from './morning';
import { type Player, World } from './world';

const USAGE = `npm run week -- [FOLDER] [options]

Prints a diary, and fails at a dead end, an error of the page, or a change of coins or gems that has no reason.
FOLDER gets the pictures.

  --locale ja-JP   --every 20  (seconds between the pictures of a drive)
  --from 3  (begins on that day, with a player who has got so far)   --to 4`;

const text = { type: 'string' } as const;
const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: { locale: text, every: text, from: text, to: text, help: { type: 'boolean' } },
});
if (values.help) {
  console.log(USAGE);
  process.exit(0);
}

type Day = (world: World, player: Player) => Promise<void>;

async function quiet(_world: World, _player: Player): Promise<void> {}

const DAYS: Day[] = [quiet, quiet, quiet];

const [folder] = positionals;
if (folder) mkdirSync(folder, { recursive: true });
const [from, to] = [Number(values.from ?? 1), Number(values.to ?? DAYS.length)];
try {
  const world = await World.open(values.locale ?? 'tr-TR', folder ? { folder, every: Number(values.every ?? 20) } : undefined);
  const player = await world.phone();
  await launch(player);
  await player.until("SCREEN === 'menu' && CLOUD.uid !== ''");
  await player.keepAccounts();
  try {
    for (const [index, day] of DAYS.entries()) {
      if (index + 1 < from || index >= to) continue;
      await world.nextMorning(player);
      await takeLoginReward(player);
      await readInbox(player);
      await day(world, player);
    }
  } catch (error) {
    await player.note('stuck').catch(() => {});
    throw error;
  }
} finally {
  await closeGames();
}
