import { spawnSync } from 'node:child_process';
import { mkdirSync, mkdtempSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import type { Run } from './job';
import { root, workDir } from './paths';

/** A Python module under `art/`. With a `subject`, its `render(subject)` is called after loading. */
export interface Order {
  module: string;
  subject?: unknown;
}

/** Runs Blender and hands `collect` the folder with its results, which is deleted afterwards. */
export async function blender<T>(order: Order, run: Run, collect: (folder: string) => T | Promise<T>): Promise<T> {
  mkdirSync(workDir, { recursive: true });
  const work = mkdtempSync(join(workDir, 'blender-'));
  try {
    const script = ['-P', join(root, 'art/lib/launch.py'), '--', JSON.stringify({ ...order, ...run, work })];
    const result = spawnSync('blender', ['-b', '--factory-startup', '--python-exit-code', '1', ...script], {
      stdio: ['ignore', 'ignore', 'inherit'],
      env: { ...process.env, OPENBLAS_NUM_THREADS: '1' },
    });
    if (result.error) throw new Error('Blender could not be started: see art/README.md', { cause: result.error });
    if (result.status !== 0) throw new Error(`Blender failed on ${order.module}`);
    return await collect(work);
  } finally {
    rmSync(work, { recursive: true, force: true });
  }
}
