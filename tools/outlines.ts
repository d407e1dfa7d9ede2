/** `npm run outlines`: traces the maps' wide pictures into each map's `outlines.json`. Run it when pictures change. */
import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { parse } from 'node:path';
import sharp from 'sharp';
import { trace } from './outlines/trace';

/** The folder of each map's pictures, and that of its code. */
const MAPS = { fjord: 'fjord', bosphorus: 'bosphorus3d', japan: 'japan', usa: 'usa', europe: 'europe' };
/** Narrower pictures are cheap enough as they are. */
const LEAST_COLUMNS = 800;
/** Sheets of trees are drawn cell by cell. Their lights (`L`) are traced to find the cells that have any. */
const CELLS = /agac(?!.*L$)/i;
/** Lights on black, which are added to the picture; the game spreads a halo of so many pixels around them. */
const ON_BLACK = { name: 'koyGeceP', halo: 10, black: 4 };

async function rowOf(name: string, file: Buffer): Promise<string | undefined> {
  const picture = sharp(file);
  const { width } = await picture.metadata();
  if (width < LEAST_COLUMNS || CELLS.test(name)) return undefined;
  const onBlack = name === ON_BLACK.name;
  const shape = onBlack ? picture.greyscale().threshold(ON_BLACK.black) : picture.ensureAlpha().extractChannel('alpha');
  const blocks = trace(await shape.toColourspace('b-w').raw().toBuffer(), width, onBlack ? ON_BLACK.halo : 0);
  return blocks.length > 1 ? [file.length, ...blocks.flat()].join(' ') : undefined;
}

for (const [pictures, code] of Object.entries(MAPS)) {
  const folder = `public/assets/harita/${pictures}`;
  const table: Record<string, string | undefined> = {};
  for (const file of readdirSync(folder).sort()) {
    const { name } = parse(file);
    table[name] = await rowOf(name, readFileSync(`${folder}/${file}`));
  }
  writeFileSync(`src/maps/${code}/outlines.json`, `${JSON.stringify(table, null, 2)}\n`);
}
