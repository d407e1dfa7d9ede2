import { mkdirSync, readdirSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { isRunning } from './isRunning.mjs';

/**
 * A place for the game that this process builds, named after it: whatever the port, no other server that runs from the
 * same sources may lose its files. Those that ended ones have left go.
 */
export function ownGameDir(folder: string): string {
  mkdirSync(folder, { recursive: true });
  for (const name of readdirSync(folder)) {
    if (!isRunning(Number(name))) rmSync(join(folder, name), { recursive: true, force: true });
  }
  return join(folder, String(process.pid));
}
