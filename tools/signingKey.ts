import { randomBytes } from 'node:crypto';
import { appendFileSync, chmodSync, existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { parseEnv } from 'node:util';
import type { Plugin } from 'vite';
import { markOfKey } from '../src/rules/signature.ts';

/**
 * Makes the key that signs the game's requests, unless there is one. It stays beside the other settings, where every
 * later build and the server find it.
 */
export function keepSigningKey(folder: string): void {
  const file = join(folder, '.env.local');
  const settings = existsSync(file) ? readFileSync(file, 'utf8') : '';
  if (process.env.VITE_SURK !== undefined || parseEnv(settings).VITE_SURK) return;
  const key = randomBytes(32).toString('base64');
  const added = `\n# Made by the first build. All later ones and all servers need the same.\nVITE_SURK=${key}\n`;
  // Only ever added to: another setting in there must not be lost, or all saves are void.
  appendFileSync(file, added, { mode: 0o600 });
  // The host may have made it himself.
  chmodSync(file, 0o600);
}

/** Marks a release by its key, so that no server with another key offers it. */
export function markKey(): Plugin {
  let key = '';
  return {
    name: 'mark-key',
    configResolved({ env }) {
      key = env.VITE_SURK ?? '';
    },
    generateBundle() {
      this.emitFile({ type: 'asset', fileName: 'signed-by.txt', source: markOfKey(key) });
    },
  };
}
