/** What a command was given. `--help` answers with its usage, and so does whatever it does not know. */
import { type ParseArgsConfig, parseArgs } from 'node:util';
import { isOneOf } from '../src/core/json';

type Options = NonNullable<ParseArgsConfig['options']>;

export function refuse(usage: string, fault: string): never {
  console.error(`${fault}\n\n${usage}`);
  process.exit(1);
}

/** The options, by their names, and all other words as `positionals`. */
export function readArguments<T extends Options>(usage: string, options: T) {
  if (process.argv.includes('--help')) {
    console.log(usage);
    process.exit(0);
  }
  try {
    return parseArgs({ allowPositionals: true, options });
  } catch (error) {
    // Node adds how a word that begins like an option would have to be given.
    refuse(usage, String(error instanceof Error ? error.message : error).split('. To specify')[0]);
  }
}

/** The words, if all of them are in the list. */
export function known<T extends string>(usage: string, words: readonly string[], list: readonly T[]): T[] {
  return words.map((word) => (isOneOf(list, word) ? word : refuse(usage, `"${word}" is unknown.`)));
}

/** For a command that is given nothing. */
export function expectNoArguments(usage: string): void {
  known(usage, readArguments(usage, {}).positionals, []);
}
