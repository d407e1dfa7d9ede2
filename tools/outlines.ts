/** `npm run outlines`: traces the maps' wide pictures into each map's `outlines.json`. Run it when pictures change. */
import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { parse } from 'node:path';
import sharp from 'sharp';
import { isCellSheet } from '../src/maps/routes/files';
import { GRAIN, trace, traceThings } from './outlines/trace';
import { expectNoArguments } from './usage';

/** The folder of each map's pictures, and that of its code. */
const MAPS = { fjord: 'fjord', bosphorus: 'bosphorus3d', japan: 'japan', usa: 'usa', europe: 'europe' };
/** Narrower pictures are cheap enough as they are. */
const LEAST_COLUMNS = 800;
/** The lights of the picture that is named like them, but for this ending. */
const LIGHTS = /\wL$/;
/** Lights on black, which are added to the picture; the game spreads a halo of so many pixels around them. */
const HALOS: Record<string, number | undefined> = { koyGeceP: 10, ticiIsik: 0 };
const BLACK = 4;

async function rowOf(name: string, file: Buffer): Promise<string | undefined> {
  const picture = sharp(file);
  const { width } = await picture.metadata();
  if (width < LEAST_COLUMNS) return undefined;
  const halo = HALOS[name];
  const onBlack = halo !== undefined;
  const shape = onBlack ? picture.greyscale().threshold(BLACK) : picture.ensureAlpha().extractChannel('alpha');
  const alpha = await shape.toColourspace('b-w').raw().toBuffer();
  const grain = LIGHTS.test(name) ? GRAIN.lights : GRAIN.land;
  const blocks = isCellSheet(name) ? traceThings(alpha, width) : trace(alpha, width, grain, halo);
  return blocks.length > 1 ? [file.length, ...blocks.flat()].join(' ') : undefined;
}

expectNoArguments('npm run outlines');
for (const [pictures, code] of Object.entries(MAPS)) {
  const folder = `public/assets/harita/${pictures}`;
  const table: Record<string, string | undefined> = {};
  for (const file of readdirSync(folder).sort()) {
    const { name } = parse(file);
    table[name] = await rowOf(name, readFileSync(`${folder}/${file}`));
  }
  writeFileSync(`src/maps/${code}/outlines.json`, `${JSON.stringify(table, null, 2)}\n`);
}
