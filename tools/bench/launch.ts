/** The way in, on the production build and by the real clock: a known player with an empty cache takes a free drive. */
import { readFileSync, statSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { build } from 'vite';
import { _L } from '../../src/i18n/text';
import { MENU_FREE } from '../../src/screens/menu/layout';
import { signedText } from '../../src/shell/storage';
import { openServer, RETURNING_PLAYER, sharedBrowser } from '../../tests/bench';
import { ROOT } from '../root';
import type { Figure } from './figure';

const OUT_DIR = join(ROOT, '.cache/bench');
/**
 * The condition is looked at every 50 ms, so a time can come out that much too long. After two
 * minutes the wait throws.
 */
const PATIENCE = { timeout: 120_000, polling: 50 };

/**
 * A signed entry is stored under its key with a 2 appended, but signed with the bare key: `abc`
 * goes to `abc2`, with `signedText('abc', …)` as its text.
 */
const STORED = [
  ...Object.entries(RETURNING_PLAYER.plain),
  ...Object.entries(RETURNING_PLAYER.signed).map(([key, value]) => [`${key}2`, signedText(key, JSON.stringify(value))]),
];

/** In the page. The build has no names to ask for, but its texts tell: a drive is on when its loading screen isn't. */
const PREPARE = `
  for (const [key, text] of ${JSON.stringify(STORED)}) localStorage.setItem(key, text);
  performance.setResourceTimingBufferSize(1e4);
  window.uncoveredFrames = 0;
  const { fillText } = CanvasRenderingContext2D.prototype;
  CanvasRenderingContext2D.prototype.fillText = function (text, ...place) {
    if (text === '${_L('SERBEST SÜRÜŞ')}') uncoveredFrames++;
    if (text === '${_L('MAÇ HAZIRLANIYOR')}') uncoveredFrames = 0;
    fillText.call(this, text, ...place);
  };`;

/**
 * Both numbers count from the start of the page's navigation, so the figures for the drive include
 * those for the menu. Entries that carry no transfer size count as 0.
 */
const SO_FAR = `[
  performance.now() / 1000,
  performance.getEntries().reduce((bytes, { transferSize = 0 }) => bytes + transferSize, 0) / 1e6,
]`;

async function until(page: Page, condition: string, name: string, reference: string): Promise<Figure[]> {
  await page.waitForFunction(condition, undefined, PATIENCE);
  const [seconds, megabytes] = await page.evaluate<number[]>(SO_FAR);
  return [
    { name, value: seconds, unit: 's', reference },
    {
      name: '  fetched by then',
      value: megabytes,
      unit: 'MB',
      reference: 'as far as the preload got, on an unlimited line',
    },
  ];
}

/** The script without which there is no menu; an English player's table comes on top. */
function firstScript(): Figure {
  // `join` keeps a path that begins with a slash inside the build's folder. Without a match `file`
  // is undefined, and the figure becomes NaN instead of stopping the bench.
  const [, file] =
    readFileSync(join(OUT_DIR, 'index.html'), 'utf8').match(/<script type="module"[^>]* src="([^"]+)"/) ?? [];
  const value = file ? statSync(join(OUT_DIR, file)).size / 1000 : Number.NaN;
  return { name: 'script before the menu', value, unit: 'kB', reference: 'at most 1453' };
}

export async function measure(): Promise<Figure[]> {
  // The build comes first, since both the server and `firstScript` read its folder. The folder is
  // emptied each time, so no script of an earlier build stays in it.
  await build({ root: ROOT, logLevel: 'error', build: { outDir: OUT_DIR, emptyOutDir: true, copyPublicDir: false } });
  const { origin } = await openServer({ env: { GAME_DIR: OUT_DIR } });
  const context = await (await sharedBrowser()).newContext({ viewport: { width: 960, height: 540 } });
  try {
    // An init script runs before any script of the page, so the stored player and the counting
    // `fillText` are in place when the game starts. A new context brings an empty cache and
    // storage of its own.
    await context.addInitScript(PREPARE);
    const page = await context.newPage();
    await page.goto(`${origin}/yatay`);
    const loaded = "!document.getElementById('zq-load')";
    const menu = await until(page, loaded, 'until the menu reacts', 'splash and loading screen stay 7.1 at least');
    await page.mouse.click(MENU_FREE.x + MENU_FREE.w / 2, MENU_FREE.y + MENU_FREE.h / 2);
    // Two drawings of the free drive's title are needed with no loading text since. If the title
    // is drawn under the loading screen, the count goes 1, 0, 1, 0 and never gets to 2; once the
    // screen is gone it goes 1, 2 and the wait ends.
    const drive = await until(
      page,
      'uncoveredFrames > 1',
      'until the first drive',
      "the race's loading screen adds 1.5 at least",
    );
    return [firstScript(), ...menu, ...drive];
  } finally {
    await context.close();
  }
}
