/*
 * Checks how a command's words are read, with argv, the console and process.exit replaced, so that
 * each row can state both what is printed and how the run ends.
 */
import { expect, test, vi } from 'vitest';
import { known, readArguments } from './usage';

test.each([
  [['--fast', 'fjord'], '', 'fjord'],
  [['--help'], 'route MAP', 'exit 0'],
  [['--fats', 'fjord'], "Unknown option '--fats'\n\nroute MAP", 'exit 1'],
  [['fjrod'], '"fjrod" is unknown.\n\nroute MAP', 'exit 1'],
])('a command that is given %j prints "%s"', (words, printed, end) => {
  const print = vi.fn();
  vi.spyOn(console, 'log').mockImplementation(print);
  vi.spyOn(console, 'error').mockImplementation(print);
  // The real exit never returns, so the mock has to throw: otherwise refuse would return and the
  // command would run on. The message carries the code that `end` names.
  vi.spyOn(process, 'exit').mockImplementation((code) => {
    throw new Error(`exit ${code}`);
  });
  vi.spyOn(process, 'argv', 'get').mockReturnValue(['node', 'route.ts', ...words]);
  const run = () => {
    const { positionals } = readArguments('route MAP', { fast: { type: 'boolean' } });
    return known('route MAP', positionals, ['fjord', 'japan']).join();
  };
  if (end.startsWith('exit')) expect(run).toThrow(end);
  else expect(run()).toBe(end);
  expect(print.mock.calls.join()).toBe(printed);
});
