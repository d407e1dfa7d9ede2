import { mkdtempSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { parseEnv } from 'node:util';
import { expect, onTestFinished, test, vi } from 'vitest';
import { isSigningKey } from '../src/rules/signature';
import { keepSigningKey } from './signingKey';

test('the first build makes a key that others cannot read, and later ones keep it and all other settings', () => {
  vi.stubEnv('VITE_SURK', undefined);
  const folder = mkdtempSync(join(tmpdir(), 'key-'));
  onTestFinished(() => {
    vi.unstubAllEnvs();
    rmSync(folder, { recursive: true });
  });
  const file = join(folder, '.env.local');
  writeFileSync(file, 'VITE_SURK=\nVITE_SEC=void without me');
  keepSigningKey(folder);
  const first = readFileSync(file, 'utf8');
  const { VITE_SURK = '', VITE_SEC } = parseEnv(first);
  expect([isSigningKey(VITE_SURK), VITE_SEC]).toEqual([true, 'void without me']);
  expect(statSync(file).mode & 0o077).toBe(0);
  keepSigningKey(folder);
  expect(readFileSync(file, 'utf8')).toBe(first);
});
