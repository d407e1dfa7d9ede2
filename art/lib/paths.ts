import { mkdirSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join, resolve } from 'node:path';
import { fileURLToPath } from 'node:url';
import type { Run } from './job';

export const root = resolve(dirname(fileURLToPath(import.meta.url)), '../..');

/** Half-made things, which may be deleted at any time. */
export const workDir = join(tmpdir(), 'torvessa-art');
export const previewDir = join(workDir, 'preview');

/** A picture's place among the game's assets, from the project's root. */
export const picture = (name: string): string => `public/assets/${name}.webp`;

/** Where this run writes one of a job's outputs. The folder is made. */
export function target(output: string, run: Run): string {
  const file = run.preview ? join(previewDir, output.replace(/^public\/(assets\/)?/, '')) : join(root, output);
  mkdirSync(dirname(file), { recursive: true });
  return file;
}
