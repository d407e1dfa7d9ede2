/** `npm run bench [topic …]`: how fast the game is. Each module beside this one exports `measure()`. */
import { readdirSync } from 'node:fs';
import { dirname } from 'node:path';
import { fileURLToPath } from 'node:url';
import '../../tests/bench/node';
import { closeGames } from '../../tests/bench';
import type { Figure } from './figure';

const asked = process.argv.slice(2);
const topics = readdirSync(dirname(fileURLToPath(import.meta.url)))
  .filter((file) => file.endsWith('.ts') && file !== 'main.ts')
  .map((file) => file.slice(0, -'.ts'.length))
  .filter((topic) => !asked.length || asked.includes(topic));

try {
  for (const topic of topics) {
    const { measure }: { measure?: () => Figure[] | Promise<Figure[]> } = await import(`./${topic}.ts`);
    if (!measure) continue;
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
