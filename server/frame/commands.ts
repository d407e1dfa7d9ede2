/** The operator's commands. */

import type { Command, Server, Service } from './service';
import { OperatorError } from './settings';
import { inTransaction, withoutTransaction } from './work';

/**
 * The first word of `usage` is the command's name, so rewording it renames the command. Without a
 * name nothing matches.
 */
export const commandNamed = (services: readonly Service[], name?: string): Command | undefined =>
  services.flatMap(({ commands = [] }) => commands).find(({ usage }) => usage.split(' ')[0] === name);

const manual = (commands: Command[]): string =>
  ['npm run operate -- …', ...commands.map(({ usage, about }) => `  ${usage}\n      ${about}`)].join('\n');

/** Gives what the command prints, or without one the manual. */
export async function runCommand(server: Server, [name, ...args]: string[]): Promise<string> {
  const commands = server.services.flatMap((service) => service.commands ?? []);
  if (!name) return `${manual(commands)}\nAn account is named by its id or by its player's name.`;
  const command = commandNamed(server.services, name);
  if (!command) throw new OperatorError(manual(commands));
  // The rest of `usage` is split at spaces, so a parameter's name must not contain any. Those that
  // begin with `<` are required and others optional: `name <a> [b]` takes one or two arguments.
  const parameters = command.usage.split(' ').slice(1);
  const needed = parameters.filter((parameter) => parameter.startsWith('<'));
  if (args.length < needed.length || args.length > parameters.length) throw new OperatorError(manual([command]));
  // Only an explicit `false` opts out; a command that says nothing runs in a transaction.
  const run = command.transaction === false ? withoutTransaction : inTransaction;
  return run(server, (work) => command.run(work, args));
}

/** An argument as a whole number from 1 to `most`. */
export function wholeArgument(text: string | undefined, what: string, most: number): number {
  // Whatever is not purely digits, such as a missing argument, `-5` or `1.5`, becomes 0, which the
  // range check below refuses.
  const value = /^\d+$/.test(text ?? '') ? Number(text) : 0;
  if (value < 1 || value > most) throw new OperatorError(`${what} must be a whole number from 1 to ${most}.`);
  return value;
}
