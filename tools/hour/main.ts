/** `npm run hour`: a new player's first hour in one sitting, through nothing but the game's own controls. */
import { mkdirSync } from 'node:fs';
import { closeGames, openGame } from '../../tests/bench';
import { readArguments } from '../usage';
import { firstLevels, onToTheDragStrip, replay } from './career';
import { firstRun, launch } from './firstRun';
import { interruptions, rainyNight } from './freeDrive';
import { buyAirSuspension, buySecondCar, improveCar } from './garage';
import { DESK, TOUCH } from './input';
import { Sitting } from './sitting';

const USAGE = `npm run hour -- [FOLDER] [options]

Prints a diary (time played, megabytes fetched, screen, money, what happened) and fails at a dead end or an error of the page.
FOLDER gets a picture of every screen, and of the drives every two seconds.

  --size 667x375   --ratio 2   --english   --seed 1
  --every 10  (seconds between the pictures of a drive)
  --desk      (keys and mouse on a desktop, in place of fingers on a phone)
  --skipping  (skips tutorial, film and training, and takes the paddles)
  --short     (leaves out the chapters after the city, and the second car that they pay for)`;

const text = { type: 'string' } as const;
/**
 * The default makes a flag that is left out false rather than undefined, as the steps that take
 * `skipping` as a boolean need.
 */
const flag = { type: 'boolean', default: false } as const;
const { values, positionals } = readArguments(USAGE, {
  size: text,
  ratio: text,
  seed: text,
  every: text,
  desk: flag,
  english: flag,
  skipping: flag,
  short: flag,
});

/**
 * Each step starts where the one before it stopped: on the menu from `firstLevels` on, until
 * `rainyNight` leaves the car driving for `interruptions`. The replay needs a level that is
 * already won, and `firstLevels` has by then won six of `sehir`.
 */
async function playTheHour(player: Sitting): Promise<void> {
  await launch(player);
  await firstRun(player, values.skipping);
  await firstLevels(player, values.skipping);
  await improveCar(player);
  await replay(player, 'sehir', 5);
  if (!values.short) {
    await onToTheDragStrip(player);
    await buySecondCar(player);
  }
  await buyAirSuspension(player);
  await rainyNight(player);
  await interruptions(player);
}

const input = values.desk ? DESK : TOUCH;
const [folder] = positionals;
/**
 * `667x375` gives 667 and 375; without the option the window of the chosen input counts.
 */
const [width, height] = values.size?.split('x').map(Number) ?? [input.window.width, input.window.height];
if (folder) mkdirSync(folder, { recursive: true });
try {
  // The named fields come after the spread, so they override the size and ratio of the window,
  // while its `phone` passes through.
  const game = await openGame({
    ...input.window,
    width,
    height,
    ratio: Number(values.ratio ?? input.window.ratio),
    seed: Number(values.seed ?? 1),
    locale: values.english ? 'en-GB' : 'tr-TR',
    firstLaunch: true,
    launch: true,
    maps: true,
  });
  const player = new Sitting(game, input, folder ? { folder, every: Number(values.every ?? 2) } : undefined);
  // A last diary line, and a picture if there is a folder, show where the player got stuck. The
  // error is thrown on, so that the run still fails once the games are closed.
  await playTheHour(player).catch(async (error: unknown) => {
    await player.note('stuck');
    throw error;
  });
} finally {
  await closeGames();
}
