/** The order of the rooms, and the imports that break it. `npm run storeys -- [room …]` lists those. */
import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { join, posix } from 'node:path';
import { ROOT } from './root';

/** From the ground up. A room imports only from rooms below it, or before it in its row. */
export const STOREYS = [
  ['core'],
  ['rules'],
  ['host', 'i18n', 'shell', 'account'],
  ['vehicle', 'drive', 'garage'],
  ['audio', 'carart', 'render'],
  ['graphics', 'physics'],
  ['loading', 'maps', 'mentor', 'ads', 'career', 'firstrun', 'multiplayer', 'league', 'crash3d', 'missions'],
  ['carpark', 'shop', 'online', 'profile', 'screens'],
  ['app'],
];

/** All that the server shares with the game. */
const SHARED_WITH_SERVER = ['core', 'rules'];

const ROOMS = STOREYS.flat();
const IMPORT = /(?:^(?:import|export)\b([^;'=]*?)(?:from )?|\bimport\()'(\.[^']*)'/gm;

export interface Import {
  file: string;
  module: string;
  names: string;
}

/** The loose files of `src/` start the game, and so count as `app`. */
function roomOf(path: string): string {
  const [top, room] = path.split('/');
  if (top !== 'src') return top;
  return /\.\w+$/.test(room) || existsSync(join(ROOT, top, `${room}.ts`)) ? 'app' : room;
}

/** Tests and what only they use may reach anywhere. */
const isForTests = (file: string) => /\.(test|fixture)\.ts$|\/testing\/|\/testKit\.ts$/.test(file);

function importsUnder(folder: string): Import[] {
  if (!existsSync(join(ROOT, folder))) return [];
  return readdirSync(join(ROOT, folder), { recursive: true, encoding: 'utf8' })
    .map((name) => posix.join(folder, name.replaceAll('\\', '/')))
    .filter((file) => file.endsWith('.ts') && !isForTests(file))
    .flatMap((file) =>
      [...readFileSync(join(ROOT, file), 'utf8').matchAll(IMPORT)].map(([, names = '', path]) => ({
        file,
        module: posix.join(posix.dirname(file), path),
        names: names.replace(/[{}\s]+/g, ' ').trim(),
      })),
    );
}

/** Whether the table allows this import. A room that it does not list may import nothing but itself. */
export function isAllowed({ file, module }: Pick<Import, 'file' | 'module'>): boolean {
  const [from, to] = [roomOf(file), roomOf(module)];
  if (from === to) return true;
  if (from === 'server') return SHARED_WITH_SERVER.includes(to);
  return ROOMS.includes(to) && ROOMS.indexOf(to) < ROOMS.indexOf(from);
}

export const upwardImports = (): Import[] =>
  [...importsUnder('src'), ...importsUnder('server')].filter((each) => !isAllowed(each));

if (process.argv[1]?.endsWith('storeys.ts')) {
  const rooms = process.argv.slice(2);
  const found = upwardImports().filter(({ file }) => !rooms.length || rooms.includes(roomOf(file)));
  for (const { file, module, names } of found) console.log(`${file} → ${module}: ${names}`);
  console.log(`${found.length} imports run upward.`);
}
