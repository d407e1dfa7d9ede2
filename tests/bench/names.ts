/** In the page: every export of the game and every shared value of a room, by its own name. */

type Names = Record<string, unknown>;

declare global {
  /** The exports of each module by its path; only development and test builds have it. */
  var gameModules: Record<string, Names> | undefined;
}

const holders = new Map<string, object>();
let modulesSeen = 0;

/** The name of the record in which a module may keep its room's shared values. The career's stands a few storeys down. */
const roomOf = (path: string) => (path === 'src/drive/level.ts' ? 'career' : /(\w+)\/state\.ts$/.exec(path)?.[1]);

function findHolders(): void {
  const found = globalThis.gameModules ?? {};
  // Before every frame of a drive, where an entry for each module would cost more than the step.
  const count = Object.keys(found).length;
  if (count === modulesSeen) return;
  modulesSeen = count;
  const modules = Object.entries(found);
  for (const [path, exports] of modules) {
    const room = exports[roomOf(path) ?? ''];
    if (typeof room === 'object' && room) for (const field of Object.keys(room)) holders.set(field, room);
  }
  for (const [, exports] of modules) for (const exported of Object.keys(exports)) holders.set(exported, exports);
  // A room's record wins over a translation table of the same name.
  for (const [path, exports] of modules) {
    const room = roomOf(path);
    if (room && room in exports) holders.set(room, exports);
  }
}

const names = new Proxy<Names>(
  {},
  {
    has: (_, name) => typeof name === 'string' && holders.has(name),
    get: (_, name) => (typeof name === 'string' ? Reflect.get(holders.get(name) ?? {}, name) : undefined),
    set: (_, name, value) => Reflect.set(holders.get(String(name)) ?? {}, name, value),
  },
);

const evaluate: (script: string) => unknown = new Function(
  'names',
  'return function (__script) { with (names) return eval(__script); }',
)(names);

/** Runs a script with all names in scope and gives the value of its last statement. */
export function runScript(script: string): unknown {
  findHolders();
  return evaluate(script);
}
