import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { build, type Plugin } from 'vite';
import { ROOT } from '../../tools/root';

/** Runs the bench's side of the page before the game, and brings the scripted driver with his hands. */
const benchInPage: Plugin = {
  name: 'bench-in-page',
  transformIndexHtml: {
    order: 'pre',
    handler: () => [
      { tag: 'script', attrs: { type: 'module', src: '/tests/bench/page.ts' }, injectTo: 'head' },
      { tag: 'script', attrs: { type: 'module', src: '/tools/levels/inPage.ts' }, injectTo: 'body' },
      { tag: 'script', attrs: { type: 'module', src: '/tests/bench/hands.ts' }, injectTo: 'body' },
      { tag: 'script', attrs: { type: 'module', src: '/tests/bench/monkeyInPage.ts' }, injectTo: 'body' },
    ],
  },
};

/** Builds the game for the bench, into a folder that goes with this process. */
export async function buildForBench(): Promise<string> {
  const outDir = mkdtempSync(join(tmpdir(), 'torvessa-bench-'));
  process.once('exit', () => rmSync(outDir, { recursive: true, force: true }));
  await build({
    root: ROOT,
    mode: 'test',
    logLevel: 'error',
    plugins: [benchInPage],
    build: {
      outDir,
      emptyOutDir: true,
      copyPublicDir: false,
      minify: false,
      reportCompressedSize: false,
    },
  });
  return outDir;
}
