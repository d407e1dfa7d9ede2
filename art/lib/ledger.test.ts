/*
 * Checks when `Ledger` calls a job due, on real files in a temporary folder. Before each test the
 * job is recorded against files that all hold `old`; a test then changes something and asks a
 * newly opened ledger, since one that has already read a source keeps its digest.
 */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import type { Job } from './job';
import { Ledger } from './ledger';

const job: Job = { name: 'card', sources: ['kit', 'card.py'], data: { red: 1 }, outputs: ['card.webp'], make() {} };
let root: string;
const write = (file: string, text = 'new') => writeFileSync(join(root, file), text);
const open = () => new Ledger(root, 'ledger/set.json');

beforeEach(() => {
  root = mkdtempSync(join(tmpdir(), 'ledger-'));
  mkdirSync(join(root, 'kit/deep'), { recursive: true });
  for (const file of ['kit/deep/road.py', 'card.py', 'card.webp']) write(file, 'old');
  open().record(job);
});
afterEach(() => rmSync(root, { recursive: true }));

// Each row gives the event, the act, and whether the job still counts as current. Contents decide,
// not file times, and `road.test.ts` is passed over by its name.
test.each([
  ['a source is saved unchanged', () => write('card.py', 'old'), true],
  ['a test appears among the sources', () => write('kit/road.test.ts'), true],
  ['a source changes', () => write('card.py'), false],
  ['a file deep in a source folder changes', () => write('kit/deep/road.py'), false],
  ['a source folder gains a file', () => write('kit/sky.py'), false],
  ['an output is lost', () => rmSync(join(root, 'card.webp')), false],
])('when %s', (_, change, current) => {
  change();
  expect(open().isCurrent(job)).toBe(current);
});

test('other data makes a job due', () => {
  expect(open().isCurrent({ ...job, data: { red: 2 } })).toBe(false);
});

test('a source edited during the render leaves the job due', () => {
  const ledger = open();
  // Stamping caches the digest of the old `card.py`; `record` notes that one, so the edited file
  // no longer matches.
  ledger.stamp(job);
  write('card.py');
  ledger.record(job);
  expect(open().isCurrent(job)).toBe(false);
});

test('a job that wrote nothing is not noted as done', () => {
  expect(() => open().record({ ...job, outputs: ['absent.webp'] })).toThrow('absent.webp');
});

test("two runs at once keep each other's entries", () => {
  const [first, second] = [open(), open()];
  const jobs = ['a', 'b'].map((name) => ({ ...job, name }));
  // Makes the second ledger read the file before the first one writes. Had it kept that reading,
  // its `record` would drop entry `a`.
  expect(second.isCurrent(jobs[1])).toBe(false);
  first.record(jobs[0]);
  second.record(jobs[1]);
  expect(jobs.map((each) => open().isCurrent(each))).toEqual([true, true]);
});
