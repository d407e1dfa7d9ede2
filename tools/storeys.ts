/**
 * The order of the rooms, and of the parts of the largest missions. `npm run storeys -- [room …]` lists the imports that
 * break it.
 */
import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { join, posix } from 'node:path';
import { ROOT } from './root';
import { readArguments } from './usage';

type Storeys = readonly (readonly string[])[];

/** From the ground up. A room imports only from rooms below it, or before it in its row. */
const ROOMS: Storeys = [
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

/** The same for the parts of a mission, but that types may point anywhere: its one record holds what all of them keep. */
const MISSIONS: Readonly<Record<string, Storeys>> = {
  cargo: [
    ['types', 'tuning.data', 'police.data', 'planeModel', 'variant', 'state', 'messages', 'failText'],
    ['outcome', 'road', 'radio', 'police', 'harpoon', 'demolition', 'flight'],
    ['camera', 'memory', 'sky', 'plane', 'final', 'drawing', 'hud', 'sound'],
    ['busy', 'opening', 'dailyFlight', 'series'],
    ['phases', 'tick', 'scene', 'picture', 'leave', 'mode', 'entry'],
  ],
  chase: [
    ['types', 'tuning', 'patrolCar', 'cars', 'variant', 'state', 'messages', 'failText', 'difficulty', 'helpers'],
    ['view', 'alignment', 'sound', 'wreckLaw', 'autoBrake', 'partners', 'outcome', 'arrest', 'effects', 'crash'],
    ['takedown', 'damage', 'thief', 'spike', 'moves', 'range', 'hints', 'powerPenalty'],
    ['hud', 'looks'],
    ['emp'],
    ['start', 'tick', 'career', 'picture', 'mode', 'entry'],
  ],
  heist: [
    ['types', 'tuning.data', 'state', 'convoy', 'geometry', 'crew', 'traffic', 'cars', 'rating', 'rank', 'failText'],
    ['road', 'autopilot', 'sound', 'log', 'hookHint', 'outcome', 'lorry', 'contacts', 'sparks', 'yaw'],
    ['hook', 'police', 'container', 'release', 'bot'],
    ['camera', 'drawing', 'scenes', 'resultCard', 'hud'],
    ['crewCar', 'loan', 'start', 'runOut', 'winScene', 'tick', 'picture', 'mode', 'entry'],
  ],
};

/** All that the server shares with the game. */
const SHARED_WITH_SERVER = ['core', 'rules'];

const IMPORT = /(?:^(?:import|export)\b([^;'=]*?)(?:from )?|\bimport\()'(\.[^']*)'/gm;

interface Import {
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

/** The mission that a path belongs to, and its folder or file there. */
function partOf(path: string): { mission: string; part: string } {
  const [, mission = '', part = ''] = /^src\/missions\/(\w+)\/([^/]+)/.exec(path) ?? [];
  return { mission, part: part.replace(/\.ts$/, '') };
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
        names: names.replace(/\s+/g, ' ').trim(),
      })),
    );
}

/** What no row names may import nothing but itself, nor be imported. */
function isDownward(storeys: Storeys, from: string, to: string): boolean {
  const order = storeys.flat();
  return from === to || (order.includes(to) && order.indexOf(to) < order.indexOf(from));
}

/** Whether the tables allow this import. */
export function isAllowed({ file, module, names = '' }: Pick<Import, 'file' | 'module'> & Partial<Import>): boolean {
  const [from, to] = [roomOf(file), roomOf(module)];
  if (from === 'server') return from === to || SHARED_WITH_SERVER.includes(to);
  const [user, used] = [partOf(file), partOf(module)];
  const storeys = user.mission === used.mission && MISSIONS[user.mission];
  if (!storeys) return isDownward(ROOMS, from, to);
  return names.startsWith('type ') || isDownward(storeys, user.part, used.part);
}

export const upwardImports = (): Import[] =>
  [...importsUnder('src'), ...importsUnder('server')].filter((each) => !isAllowed(each));

if (process.argv[1]?.endsWith('storeys.ts')) {
  const { positionals: rooms } = readArguments('npm run storeys -- [ROOM …]', {});
  const found = upwardImports().filter(({ file }) => !rooms.length || rooms.includes(roomOf(file)));
  for (const { file, module, names } of found) console.log(`${file} → ${module}: ${names}`);
  console.log(`${found.length} imports run upward.`);
}
