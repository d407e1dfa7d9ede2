/** Empty stores for a test's server: SQLite and memory, or PostgreSQL and Redis where the test run has started them. */

import { randomUUID } from 'node:crypto';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

export interface Stores {
  /** The settings that name them. */
  env: Record<string, string> & { DATA_DIR: string };
  remove(): Promise<void>;
}

/** Whether this run of the tests is the one on PostgreSQL and Redis. */
export const onSeveralMachines = (): boolean => process.env.BENCH_MACHINES === 'several';

export async function onPostgres(statement: string): Promise<void> {
  const { default: pg } = await import('pg');
  const client = new pg.Client(`${process.env.BENCH_POSTGRES}/postgres`);
  await client.connect();
  await client.query(statement).finally(() => client.end());
}

const folders = new Set<string>();

function removeFolder(folder: string): void {
  folders.delete(folder);
  rmSync(folder, { recursive: true, force: true });
}

function removeAllFolders(): void {
  for (const folder of folders) removeFolder(folder);
}

export async function freshStores(): Promise<Stores> {
  const DATA_DIR = mkdtempSync(join(tmpdir(), 'torvessa-data-'));
  if (!folders.size) process.off('exit', removeAllFolders).once('exit', removeAllFolders);
  folders.add(DATA_DIR);
  const remove = async () => removeFolder(DATA_DIR);
  if (!onSeveralMachines()) return { env: { DATA_DIR }, remove };

  const name = `test_${randomUUID().replaceAll('-', '')}`;
  await onPostgres(`create database ${name}`);
  const env = {
    DATA_DIR,
    DATABASE_URL: `${process.env.BENCH_POSTGRES}/${name}`,
    REDIS_URL: String(process.env.BENCH_REDIS),
    REDIS_PREFIX: `${name}:`,
    TOKEN_SECRET: randomUUID(),
  };
  return { env, remove: () => onPostgres(`drop database ${name} with (force)`).then(remove) };
}
