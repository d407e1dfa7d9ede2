/** `npm run hooks [room …]`: the hooks that nothing has defined, so that they only do their default. */
import { readdirSync, readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { ROOT } from './root';

const SOURCE = join(ROOT, 'src');
const isHooksFile = (file: string) => /(^|[\\/])hooks\.ts$/.test(file);
const namesIn = (text: string, pattern: RegExp) => [...text.matchAll(pattern)].map((match) => match[1]);

const modules = readdirSync(SOURCE, { recursive: true, encoding: 'utf8' })
  .filter((file) => file.endsWith('.ts') && !file.endsWith('.test.ts'))
  .map((file) => ({ file, text: readFileSync(join(SOURCE, file), 'utf8') }));

const filled = new Set(modules.flatMap(({ text }) => namesIn(text, /(\w+)\.define\(/g)));
const exporters = new Map<string, string[]>();
for (const { file, text } of modules) {
  for (const name of namesIn(text, /^export (?:async )?(?:const|function) (\w+)/gm)) {
    exporters.set(name, [...(exporters.get(name) ?? []), file]);
  }
}

const rooms = process.argv.slice(2);
for (const { file, text } of modules) {
  if (!isHooksFile(file) || (rooms.length && !rooms.includes(dirname(file)))) continue;
  const hooks = namesIn(text, /^export const (\w+)/gm);
  const open = hooks.filter((name) => !filled.has(name));
  if (open.length) console.log(`${dirname(file)} (${open.length} of ${hooks.length}): ${open.join(' ')}`);
  for (const name of hooks) {
    const twins = exporters.get(name)?.filter((other) => other !== file) ?? [];
    if (twins.length) console.log(`  ! ${name} of ${dirname(file)} is also exported by ${twins.join(', ')}`);
  }
}
