/*
 * Checks on real folders who can read the server's files and when `withRecords` refuses a
 * `DATA_DIR`. The first test runs a whole server twice over the same folder; the second calls the
 * check alone, moving one database file from place to place. Its steps build on each other, so
 * their order matters.
 */
import { chmodSync, mkdirSync, readdirSync, renameSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { deleteAccount } from '../accounts/deletion';
import { testServer } from '../testing/kit';
import { freshStores } from '../testing/stores';
import { withRecords } from './dataDir';
import { readSettings } from './settings';

test('nobody but its owner reads what lies in DATA_DIR, whoever made the folder and whatever was open there', async () => {
  const server = await testServer();
  const folder = server.stores.env.DATA_DIR;
  const files = () => readdirSync(folder).map((name) => join(folder, name));
  // The second round finds the files that the first has opened to everybody, so it shows that a
  // restart closes them again.
  for (let start = 0; start < 2; start++) {
    await deleteAccount(server.inside, (await server.register()).uid);
    expect(files().length).toBeGreaterThan(0);
    // The mask keeps the rights of group and others; any file with one of them left is listed in
    // the failure.
    expect(files().filter((file) => statSync(file).mode & 0o077)).toEqual([]);
    await server.stop();
    for (const path of [folder, ...files()]) chmodSync(path, 0o755);
    await server.start();
  }
});

test('no server begins anew while the records of home lie in its project', async () => {
  const { env, remove } = await freshStores();
  onTestFinished(remove);
  const project = env.DATA_DIR;
  const [home, elsewhere] = [join(project, 'data'), join(project, 'elsewhere')];
  const open = (DATA_DIR: string) => withRecords(readSettings({ DATA_DIR }), project).dataDir;
  expect(open(elsewhere)).toBe(elsewhere);
  mkdirSync(home);
  // An empty file will do, since only its name is looked for.
  writeFileSync(join(home, 'torvessa.db'), '');
  expect(() => open(join(home, 'torvessa.db'))).toThrow('is no folder');
  expect(open(home)).toBe(home);
  expect(() => open(elsewhere)).toThrow(`${home} does`);
  mkdirSync(elsewhere);
  const within = join(elsewhere, 'data');
  renameSync(home, within);
  // A folder that holds nothing but `data` still counts as new, so records one level too deep are
  // refused.
  expect(() => open(elsewhere)).toThrow(`${within} does`);
  renameSync(join(within, 'torvessa.db'), join(elsewhere, 'torvessa.db'));
  expect(open(elsewhere)).toBe(elsewhere);
});
