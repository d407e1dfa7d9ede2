/** `npm run walk de /tmp/de`: a picture of every screen and window in one language, and what is wrong with their texts. */
import { mkdirSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { languageOf } from '../../src/i18n/language';
import { closeGames } from '../../tests/bench';
import { readArguments, refuse } from '../usage';
import { PLACES } from './places';
import { openWalk } from './walk';

const USAGE = `npm run walk -- CODE [FOLDER] [--only REGEXP] [--mph] [--width 900] [--ratio 1.25] [--accelerated]`;

const text = { type: 'string' } as const;
const flag = { type: 'boolean' } as const;
const options = { only: text, width: text, ratio: text, mph: flag, accelerated: flag } as const;
const { values, positionals } = readArguments(USAGE, options);
/**
 * `refuse` never returns, so `language` has a value from here on.
 */
const language = languageOf(positionals[0] ?? '') ?? refuse(USAGE, 'In which language?');
const folder = positionals[1] ?? `/tmp/walk/${language}`;
const wanted = new RegExp(values.only ?? '');
// Only a full walk empties the folder. With --only the earlier pictures stay beside the new ones,
// while texts.txt and faults.txt are written anew.
if (!values.only) rmSync(folder, { recursive: true, force: true });
mkdirSync(folder, { recursive: true });

const started = Date.now();
const lines: string[] = [];
const faults: string[] = [];
/** Where each fault was seen. */
const places = new Map<string, string[]>();
try {
  const walk = await openWalk(language, {
    width: Number(values.width ?? 900),
    ratio: Number(values.ratio ?? 1.25),
    miles: values.mph,
    accelerated: values.accelerated,
  });
  // Places that are not wanted are visited too, since each script starts from the state that the
  // one before has left; `looks` only decides about the picture and the texts.
  for (const [index, place] of PLACES.entries()) {
    const looks = wanted.test(place.name);
    // A place that fails becomes a fault and leaves `sight` undefined, so the walk goes on with
    // the next one.
    const sight = await walk.visit(place, looks).catch((error: Error) => {
      faults.push(`${place.name}: not reached: ${error.message.split('\n')[0]}`);
    });
    if (!looks || !sight) continue;
    // The number is the position in PLACES, not a count of pictures: the seventh place is 007 with
    // --only as well.
    const file = `${String(index + 1).padStart(3, '0')}-${place.name}.png`;
    await walk.game.shot(join(folder, file));
    lines.push(`## ${file}`, ...sight.texts, '');
    for (const fault of sight.faults) places.set(fault, [...(places.get(fault) ?? []), file]);
  }
  for (const error of walk.game.errors) faults.push(`error: ${error.split('\n').slice(0, 3).join(' ')}`);
} finally {
  await closeGames();
}
// A fault seen on three screens takes one line, with the first file and "and 2 more".
for (const [fault, [first, ...more]] of places)
  faults.push(`${first}${more.length ? ` and ${more.length} more` : ''}: ${fault}`);
writeFileSync(join(folder, 'texts.txt'), lines.join('\n'));
writeFileSync(join(folder, 'faults.txt'), `${faults.join('\n')}\n`);
console.log(faults.join('\n'));
console.log(
  `\n${folder}: pictures, texts.txt, faults.txt (${faults.length}); ${Math.round((Date.now() - started) / 1000)} s`,
);
