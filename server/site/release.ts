import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { markOfKey } from '../../src/rules/signature';
import { OperatorError, type Settings } from '../frame/settings';

/** The settings, if their folder holds a game that this server can serve. */
export function withRelease(settings: Settings): Settings {
  const { gameDir, signingKey } = settings;
  if (!existsSync(join(gameDir, 'index.html')))
    throw new OperatorError(`GAME_DIR ${gameDir} holds no release. "npm run build" makes one.`);
  const mark = join(gameDir, 'signed-by.txt');
  if (existsSync(mark) && readFileSync(mark, 'utf8') !== markOfKey(signingKey))
    throw new OperatorError(`The release in ${gameDir} was built with another VITE_SURK than this server has.`);
  return settings;
}
