import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { build, type InlineConfig, type Plugin } from 'vite';
import { compileAhead } from '../../tools/compileAhead';
import { exposeNames } from '../../tools/exposeNames';
import { ROOT } from '../../tools/root';

const MODULES = [
  '/tests/bench/page.ts',
  '/tools/levels/inPage.ts',
  '/tests/bench/hands.ts',
  '/tests/bench/monkeyInPage.ts',
];

/** Runs the bench's side of the page before the game, and brings the scripted driver with his hands. */
const benchInPage = (modules: readonly string[]): Plugin => ({
  name: 'bench-in-page',
  transformIndexHtml: {
    order: 'pre',
    handler: () =>
      modules.map((src, place) => ({
        tag: 'script',
        attrs: { type: 'module', src },
        injectTo: place === 0 ? 'head' : 'body',
      })),
  },
});

/** Builds the game into a folder that goes with this process. */
async function buildInto(name: string, { build: settings, ...config }: InlineConfig): Promise<string> {
  const outDir = mkdtempSync(join(tmpdir(), `torvessa-${name}-`));
  process.once('exit', () => rmSync(outDir, { recursive: true, force: true }));
  const fixed = { outDir, emptyOutDir: true, copyPublicDir: false, reportCompressedSize: false };
  await build({ root: ROOT, logLevel: 'error', ...config, build: { ...settings, ...fixed } });
  return outDir;
}

/**
 * The game for the bench: every export is in scope. Where it may be measured, the browser compiles it ahead, as it does a
 * release; the hundreds of pages of a test run open sooner without.
 */
export const buildForBench = ({ compiledAhead }: { compiledAhead: boolean }): Promise<string> =>
  buildInto('bench', {
    mode: 'test',
    plugins: [benchInPage(MODULES), compiledAhead && compileAhead()],
    build: { minify: false },
  });

/** The game as players have it, for measuring: only the exports of these modules are in scope. */
export const buildAsReleased = (exposed: readonly string[]): Promise<string> =>
  buildInto('release', { plugins: [benchInPage(MODULES.slice(0, 1)), exposeNames(exposed)] });
