/*
 * Changes one of 300 files in a temporary folder and compares the stamp of each file before and
 * after.
 */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { stampOf } from '../src/core/assetGroups';
import { folderStamps } from './assetStamps';

test('a changed file gets a new address, and hardly any other does', () => {
  const folder = mkdtempSync(join(tmpdir(), 'stamps-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  mkdirSync(join(folder, 'harita'));
  const files = Array.from({ length: 300 }, (_, index) => `harita/tile_${index}.webp`);
  for (const file of files) writeFileSync(join(folder, file), 'old');
  const before = folderStamps(folder);
  writeFileSync(join(folder, files[7]), 'new');
  const after = folderStamps(folder);

  // A stamp belongs to a group of files, so a few that share the group of file 7 may change with
  // it.
  const changed = files.filter((file) => stampOf(file, before) !== stampOf(file, after));
  expect(changed).toContain(files[7]);
  expect(changed.length).toBeLessThan(5);
});
