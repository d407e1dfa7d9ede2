import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { build, type Plugin } from 'vite';
import { ROOT } from '../../tools/root';
import { serve } from '../../tools/serve';

/** Runs the bench's side of the page before the game, and brings the scripted driver with his hands. */
const benchInPage: Plugin = {
  name: 'bench-in-page',
  transformIndexHtml: {
    order: 'pre',
    handler: () => [
      { tag: 'script', attrs: { type: 'module', src: '/tests/bench/page.ts' }, injectTo: 'head' },
      { tag: 'script', attrs: { type: 'module', src: '/tools/levels/inPage.ts' }, injectTo: 'body' },
      { tag: 'script', attrs: { type: 'module', src: '/tests/bench/hands.ts' }, injectTo: 'body' },
    ],
  },
};

/** Builds the game for the bench and serves it on this machine. */
export async function serveTestBuild(): Promise<{ origin: string; close(): void }> {
  const outDir = mkdtempSync(join(tmpdir(), 'torvessa-bench-'));
  const remove = () => rmSync(outDir, { recursive: true, force: true });
  process.once('exit', remove);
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
  const { server, port } = await serve(outDir, 0, '127.0.0.1');
  server.unref();
  return {
    origin: `http://127.0.0.1:${port}`,
    close() {
      server.close().closeAllConnections();
      remove();
    },
  };
}
