/** In the page: every export of the game and every shared value of a room, by its own name. */

type Names = Record<string, unknown>;

declare global {
  /** The exports of each module by its path; only development and test builds have it. */
  var gameModules: Record<string, Names> | undefined;
}

const holders = new Map<string, object>();
let modulesSeen = 0;

function holderOf(name: string): object | undefined {
  const modules = Object.entries(globalThis.gameModules ?? {});
  if (modules.length !== modulesSeen) {
    modulesSeen = modules.length;
    for (const [path, exports] of modules) {
      const room = exports[/(\w+)\/state\.ts$/.exec(path)?.[1] ?? ''];
      if (typeof room === 'object' && room) for (const field of Object.keys(room)) holders.set(field, room);
    }
    for (const [, exports] of modules) for (const exported of Object.keys(exports)) holders.set(exported, exports);
  }
  return holders.get(name);
}

const names = new Proxy<Names>(
  {},
  {
    has: (_, name) => typeof name === 'string' && holderOf(name) !== undefined,
    get: (_, name) => (typeof name === 'string' ? Reflect.get(holderOf(name) ?? {}, name) : undefined),
    set: (_, name, value) => Reflect.set(holderOf(String(name)) ?? {}, name, value),
  },
);

/** Runs a script with all names in scope and gives the value of its last statement. */
export const runScript: (script: string) => unknown = new Function(
  'names',
  'return function (__script) { with (names) return eval(__script); }',
)(names);
