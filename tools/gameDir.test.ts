import { spawnSync } from 'node:child_process';
import { mkdirSync, mkdtempSync, readdirSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { ownGameDir } from './gameDir';

test('a new server takes the game from none that still runs, and the disk keeps that of no ended one', () => {
  const folder = mkdtempSync(join(tmpdir(), 'games-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  const [running, ended] = [String(process.ppid), String(spawnSync(process.execPath, ['--version']).pid)];
  for (const name of [running, ended]) mkdirSync(join(folder, name, 'code'), { recursive: true });
  expect(ownGameDir(folder)).toBe(join(folder, String(process.pid)));
  expect(readdirSync(folder)).toEqual([running]);
});
