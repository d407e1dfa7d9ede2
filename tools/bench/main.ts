/** `npm run bench [topic …]`: how fast the game is. Each module beside this one exports `measure()`. */
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import '../../tests/bench/node';
import { closeGames } from '../../tests/bench';
import { readArguments, refuse } from '../usage';
import type { Figure } from './figure';

const FOLDER = import.meta.dirname;
/**
 * Modules are searched as text, so none is loaded just to be listed. The word must stand alone in
 * a line that begins with `export`: `measureScene` by itself doesn't make a topic.
 */
const TOPICS = readdirSync(FOLDER)
  .filter((file) => /^export .*\bmeasure\b/m.test(readFileSync(join(FOLDER, file), 'utf8')))
  .map((file) => file.slice(0, -'.ts'.length));
const USAGE = `npm run bench -- [TOPIC …]

Topics: ${TOPICS.join(' ')}
Some take the names of what alone is to be measured: maps fjord, slowed garage skins`;

const asked = readArguments(USAGE, {}).positionals;
/**
 * Topics run in the folder's order, whatever the order asked for. Words that match none are passed
 * over as long as one does, which lets `maps fjord` through; `maps` reads its map from the command
 * line itself.
 */
const topics = TOPICS.filter((topic) => !asked.length || asked.includes(topic));
if (!topics.length) refuse(USAGE, `No topic is called ${asked[0]}.`);

try {
  for (const topic of topics) {
    const { measure }: { measure: () => Figure[] | Promise<Figure[]> } = await import(`./${topic}.ts`);
    console.log(`\n${topic}`);
    for (const { name, value, unit, reference = '' } of await measure()) {
      console.log(
        `  ${name.padEnd(52)} ${String(Number(value.toPrecision(3))).padStart(9)} ${unit.padEnd(12)} ${reference}`,
      );
    }
  }
} finally {
  await closeGames();
}
