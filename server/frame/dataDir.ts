/** `DATA_DIR`, the folder of the server's own files. */

import { chmodSync, chownSync, existsSync, mkdirSync, readdirSync, statSync, writeFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { fieldsOf, textOf } from '../../src/core/json';
import { OperatorError, type Settings } from './settings';

/** SQLite's file in there. */
export const DATABASE_FILE = 'torvessa.db';

export function makeDataDir({ dataDir }: Settings): void {
  try {
    mkdirSync(dataDir, { recursive: true, mode: 0o700 });
  } catch (error) {
    throw new OperatorError(`DATA_DIR ${dataDir} cannot be made: ${textOf(fieldsOf(error).code)}.`);
  }
}

/**
 * The settings, unless they would leave the records behind that `npm start` has made in the project's folder, or that have
 * been moved into `DATA_DIR` with their folder: a server that knows none of its players refuses all that they save.
 */
export function withRecords(settings: Settings, project = '.'): Settings {
  const { dataDir } = settings;
  const exists = existsSync(dataDir);
  if (exists && !statSync(dataDir).isDirectory()) throw new OperatorError(`DATA_DIR ${dataDir} is no folder.`);
  const isNew = !exists || readdirSync(dataDir).every((name) => name === 'data');
  const homes = [resolve(project, 'data'), join(dataDir, 'data')];
  const left = homes.find((home) => home !== dataDir && existsSync(join(home, DATABASE_FILE)));
  if (isNew && left)
    throw new OperatorError(
      `DATA_DIR ${dataDir} holds no records, but ${left} does. Move its files there, or rename that folder to begin anew.`,
    );
  return settings;
}

/**
 * A file in there, empty if it is new. Only its owner reads it, also where the operator has made the folder himself. One
 * that a command makes as root belongs to the folder's owner, as whom the server may run.
 */
export function ownFile({ dataDir }: Settings, name: string): string {
  const file = join(dataDir, name);
  const { uid, gid } = statSync(dataDir);
  const isNew = !existsSync(file);
  if (isNew) writeFileSync(file, '', { flag: 'a', mode: 0o600 });
  if (isNew && process.getuid?.() === 0) chownSync(file, uid, gid);
  else if (statSync(file).uid === process.getuid?.()) chmodSync(file, 0o600);
  return file;
}
