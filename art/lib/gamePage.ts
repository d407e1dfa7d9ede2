/*
 * Starts a Vite server on the project's root, opens an empty page from it in headless Chromium,
 * hands that page to `use` and passes on its result. Browser and server are there for that one
 * call.
 */
import { chromium, type Page } from 'playwright-core';
import { createServer } from 'vite';
import { findChromium } from '../../tools/chromium.mjs';
import { root } from './paths';

const BLANK = '/blank';
const FLAGS = ['--disable-gpu', '--use-angle=swiftshader', '--enable-unsafe-swiftshader'];

/** An empty page in which modules of the game can be imported by their address, such as `/src/shell/images.ts`. */
export async function onGamePage<T>(use: (page: Page) => Promise<T>): Promise<T> {
  const blank = {
    name: 'blank-page',
    configureServer(server: Awaited<ReturnType<typeof createServer>>) {
      // Added directly in this hook, the route answers before Vite's own handlers see the request.
      server.middlewares.use(BLANK, (_, response) => {
        response.setHeader('content-type', 'text/html').end('<!doctype html><canvas id="canvas"></canvas>');
      });
    },
  };
  // Port 0 takes any free port, so the address must be read from `resolvedUrls` after `listen`.
  const server = await createServer({
    ...{ root, configFile: false, logLevel: 'error', plugins: [blank] },
    server: { port: 0, hmr: false, watch: null },
    optimizeDeps: { noDiscovery: true },
  });
  await server.listen();
  const browser = await chromium.launch({ executablePath: findChromium(), args: FLAGS });
  try {
    const page = await browser.newPage();
    await page.goto(new URL(BLANK, server.resolvedUrls?.local[0]).href);
    return await use(page);
  } finally {
    await browser.close();
    await server.close();
  }
}
