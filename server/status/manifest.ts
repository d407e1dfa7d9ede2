/** `version.json`: the build that is served, and what the operator has announced. A race starts only if it answers. */

import { createHash } from 'node:crypto';
import { existsSync, readdirSync, readFileSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { GAME_VC } from '../../src/rules/build';
import type { Manifest } from '../../src/rules/wire/status';
import { openRoute } from '../frame/routes';
import { perServer, type Work } from '../frame/service';
import { readSwitch } from '../frame/switches';

/** The digest is the page's, which names its scripts by their content, as they name all others. */
function digestOf(gameDir: string): Pick<Manifest, 'sha256' | 'size'> {
  const [page, code] = [join(gameDir, 'index.html'), join(gameDir, 'code')];
  const bytes = existsSync(page) ? readFileSync(page) : '';
  const scripts = existsSync(code) ? readdirSync(code).filter((name) => name.endsWith('.js')) : [];
  const size = scripts.reduce((sum, name) => sum + statSync(join(code, name)).size, bytes.length);
  return { sha256: createHash('sha256').update(bytes).digest('hex'), size };
}

const buildOf = perServer(
  ({ settings }): Manifest => ({
    vc: GAME_VC,
    ...digestOf(settings.gameDir),
    standIns: settings.standIns ? 1 : undefined,
  }),
);
const lastAnswer = perServer((server) => ({ manifest: buildOf(server) }));

/** While the database is away, as it may be during maintenance, the last answer stands. */
async function currentManifest({ db, server, log }: Work): Promise<Manifest> {
  const last = lastAnswer(server);
  try {
    const { game: _, ...oldest } = (await readSwitch(db, 'oldest')) ?? {};
    last.manifest = { ...buildOf(server), ...oldest, bakim: (await readSwitch(db, 'maintenance')) ?? undefined };
  } catch (err) {
    log.warn({ err }, 'the manifest is answered from memory');
  }
  return last.manifest;
}

export const manifest = openRoute({
  method: 'GET',
  path: '/torvessa/upd/version.json',
  perMinute: 3000,
  handle: currentManifest,
});
