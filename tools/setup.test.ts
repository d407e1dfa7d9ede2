import { type ChildProcessWithoutNullStreams, spawn, spawnSync } from 'node:child_process';
import { once } from 'node:events';
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { delimiter, join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { ROOT } from './root';

const SETUP = join(ROOT, 'tools/setup.mjs');

/** Installs once its input ends, unless it has been interrupted: then it tidies up until that end. */
const NPM = `#!${process.execPath}
let ending = 0;
process.on('SIGINT', () => {
  ending = 1;
  console.log('tidying up');
});
process.stdin.resume().on('end', () => {
  if (!ending) require('fs').mkdirSync('node_modules/better-sqlite3');
  if (!ending) require('fs').writeFileSync('node_modules/better-sqlite3/index.js', 'module.exports = class {}');
  process.exit(ending);
});
console.log('installing');`;

/** The options of a process in a folder where nothing is installed, and whose npm is that one. */
function newFolder() {
  const cwd = mkdtempSync(join(tmpdir(), 'torvessa-setup-'));
  onTestFinished(() => rmSync(cwd, { recursive: true }));
  mkdirSync(join(cwd, 'bin'));
  writeFileSync(join(cwd, 'bin/npm'), NPM, { mode: 0o755 });
  writeFileSync(join(cwd, 'package-lock.json'), '{}');
  return { cwd, env: { PATH: [join(cwd, 'bin'), process.env.PATH].join(delimiter) } };
}

async function says({ stdout }: ChildProcessWithoutNullStreams, words: string): Promise<void> {
  for (let text = ''; !text.includes(words); ) text += (await once(stdout, 'data')).join('');
}

test('after Ctrl-C, a new start never meets the npm of the one before', async () => {
  const folder = newFolder();
  const setUp = () => spawnSync(process.execPath, [SETUP], { ...folder, input: '', encoding: 'utf8' });
  const first = spawn(process.execPath, [SETUP], { ...folder, detached: true });
  await says(first, 'installing');
  process.kill(-Number(first.pid), 'SIGINT');
  await says(first, 'tidying up');
  expect(setUp()).toMatchObject({ status: 1, stderr: expect.stringContaining('is just installing') });
  first.stdin.end();
  expect(await once(first, 'close')).toEqual([1, null]);
  expect(setUp()).toMatchObject({ status: 0, stderr: '' });
});

test.each(['18.20.8', '20.18.3', '22.11.0'])(
  'Node %s, which is too old, is named before anything is installed',
  (node) => {
    const older = `data:text/javascript,Object.defineProperty(process, 'versions', { value: { node: '${node}' } })`;
    const { status, stdout, stderr } = spawnSync(process.execPath, ['--import', older, SETUP], {
      ...newFolder(),
      encoding: 'utf8',
    });
    expect([status, stdout, stderr]).toEqual([1, '', expect.stringContaining(`Node ${node}`)]);
  },
);
