/** `npm run crashes -- FOLDER [names]`: a film strip of each kind of crash, twelve frames from just before it. */
import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import sharp from 'sharp';
import { closeGames, openGame } from '../tests/bench';
import { headOn, policeWreck, readyChase } from '../tests/bench/crashes';
import { known, readArguments } from './usage';

/** The script that starts it, and the frames between two pictures. */
const STRIPS: Record<string, [script: string, every: number]> = {
  crush: [headOn('ezil', 69, 30), 12],
  flat: [`GQUAL = 'lo'; ${headOn('ezil', 69, 30)}`, 12],
  flip: [`Math.random = mulberry32(7); ${headOn('dik', 70.3, 60)}`, 13],
  skid: [`POLIS2_KU.on = false; ${headOn('dik', 45, 25)}`, 12],
  fireball: [policeWreck(`{ tip: 'tirbuson' }`), 19],
  squash: [policeWreck('{ ykEz: 1 }'), 5],
};
const SIZE = { width: 1440, height: 810 };
const CROP = { left: 0, top: 200, width: 1100, height: 220 };
const [COLUMNS, FRAMES] = [2, 12];

async function film(name: string, folder: string): Promise<void> {
  const [script, every] = STRIPS[name];
  const game = await openGame(SIZE);
  await readyChase(game);
  const cells = [];
  for (let i = 0; i < FRAMES; i++) {
    if (i === 1) await game.eval(script);
    await game.frames(i < 2 ? 1 : every);
    const input = await sharp(await game.page.screenshot())
      .extract(CROP)
      .toBuffer();
    cells.push({ input, left: (i % COLUMNS) * CROP.width, top: Math.floor(i / COLUMNS) * CROP.height });
  }
  const sheet = { width: COLUMNS * CROP.width, height: (FRAMES / COLUMNS) * CROP.height };
  await sharp({ create: { ...sheet, channels: 3, background: '#000' } })
    .composite(cells)
    .toFile(join(folder, `${name}.png`));
  console.log(name, ...game.errors);
  await game.close();
}

const USAGE = `npm run crashes -- FOLDER [${Object.keys(STRIPS).join(' ')}]`;
const [folder, ...names] = readArguments(USAGE, {}).positionals;
known(USAGE, names, Object.keys(STRIPS));
if (!folder) console.log(USAGE);
else {
  mkdirSync(folder, { recursive: true });
  try {
    for (const name of names.length ? names : Object.keys(STRIPS)) await film(name, folder);
  } finally {
    await closeGames();
  }
}
