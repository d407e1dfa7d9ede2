/** `npm run hooks [room …]`: the hooks that nothing has defined, so that they only do their default. */
import { readdirSync, readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { ROOT } from './root';
import { readArguments } from './usage';

const SOURCE = join(ROOT, 'src');
const FOR_TESTS = /\.(test|fixture)\.ts$/;

interface Module {
  file: string;
  text: string;
}

const namesIn = (text: string, pattern: RegExp) => [...text.matchAll(pattern)].map((match) => match[1]);

function modules(): Module[] {
  return readdirSync(SOURCE, { recursive: true, encoding: 'utf8' })
    .filter((file) => file.endsWith('.ts') && !FOR_TESTS.test(file))
    .map((file) => ({ file: file.replaceAll('\\', '/'), text: readFileSync(join(SOURCE, file), 'utf8') }));
}

/** The hooks that nothing fills, and those whose name another module exports too: that one may be meant instead. */
export function openHooks(): string[] {
  const sources = modules();
  const filled = new Set(sources.flatMap(({ text }) => namesIn(text, /(\w+)\.define\(/g)));
  const exported = sources.flatMap(({ file, text }) =>
    namesIn(text, /^export (?:async )?(?:const|function) (\w+)/gm).map((name) => ({ name, file })),
  );
  return sources.flatMap(({ file, text }) =>
    namesIn(text, /^export const (\w+) = hook\(/gm).flatMap((name) => [
      ...(filled.has(name) ? [] : [`${file}: nothing defines ${name}`]),
      ...exported
        .filter((other) => other.name === name && other.file !== file)
        .map((other) => `${file}: ${name} is also exported by ${other.file}`),
    ]),
  );
}

if (process.argv[1]?.endsWith('hooks.ts')) {
  const { positionals: rooms } = readArguments('npm run hooks -- [ROOM …]', {});
  const found = openHooks().filter((line) => !rooms.length || rooms.includes(dirname(line.split(':')[0])));
  for (const line of found) console.log(line);
  console.log(`${found.length} hooks are open.`);
}
