/**
 * The test bench: the built game in headless Chromium, with its time in the test's hands.
 *
 *     const game = await openGame({ storage: { zq_money: 5000 } });
 *     await game.eval('startFreeRide()');      // every export and shared value is in scope by its own name
 *     await game.loaded();                     // a drive begins with its loading screen
 *     await game.press('d', 0.5);              // the throttle key, for half a second of frames
 *     await game.tap(480, 362);                // design units
 *     await game.frames(60);
 *     expect(await game.get('S.speed')).toBeGreaterThan(0);
 *     expect(game.errors).toEqual([]);
 *
 * Nothing moves between the calls: no frame, no timer, no clock. Each game has a real server with empty stores,
 * `game.server` (see `bench/server.ts`). A test file ends with `afterAll(closeGames)`.
 */
import { type Browser, chromium, type Page } from 'playwright-core';
import { GAME_VC } from '../src/rules/build';
import { findChromium, NO_CHROMIUM } from '../tools/chromium.mjs';
import type { PageOptions } from './bench/page';
import { EPOCH } from './bench/pageClock';
import type { DrawCall } from './bench/recorder';
import { startTestServer, type TestServer, type TestServerOptions } from './bench/server';
import type { Written } from './bench/written';

export type { DrawCall };

export interface GameOptions {
  /** The window, 960 × 540 unless given, and its pixel ratio. */
  width?: number;
  height?: number;
  ratio?: number;
  /** A device with a touch screen and no mouse. */
  phone?: boolean;
  /** Texts are stored as they are, other values signed; null leaves out an entry of the returning player. */
  storage?: Record<string, unknown>;
  /** Empty storage, in place of a player who has been through the first run. */
  firstLaunch?: boolean;
  /** Stays at the first instant, with splash and loading screen still to come. */
  launch?: boolean;
  /** Time runs by itself, from the launch on: for measuring. Only `eval` and `get` are of use then. */
  realTime?: boolean;
  /** With the 3D maps, as a player has it; a query that forces one of them implies it. Else drives keep to the base maps. */
  maps?: boolean;
  /** A query text, with its "?". */
  query?: string;
  /** The device's language and its graphics chip. */
  locale?: string;
  renderer?: string;
  /** Canvases are drawn by a graphics driver, as on a player's device. */
  accelerated?: boolean;
  seed?: number;
  /** Sound is rendered offline and stands still but for `render`. */
  sound?: boolean;
  /** Notes where texts stand, for `written`. */
  watchTexts?: boolean;
  /** A server that it shares with other games, or that the test has prepared: from `openServer`. */
  server?: TestServer;
  /** Runs before the page loads: for routes and bridge objects. */
  prepare?(page: Page): Promise<unknown>;
}

/** The storage of a first launch that has got past the terms and the question for the name. */
export const INTRODUCED = { zq_tos: '{"v":1,"t":1}', zq_nick: { n: 'PILOT', t: 1 } };

export const RETURNING_PLAYER = {
  plain: {
    zq_lang: 'tr',
    zq_onb: '1',
    zq_onbt: '1',
    zq_secici: '1',
    zq_tos: INTRODUCED.zq_tos,
    zq_lastvc: `${GAME_VC}`,
  },
  signed: { zq_cars: { hatch: 1 }, zq_nick: INTRODUCED.zq_nick },
};
/** Longer than splash and loading screen together. */
const LAUNCH_SECONDS = 12;
/** More than any drive's loading screen may take. */
const LOADING_FRAMES = 30 * 60;
const SOFTWARE = ['--disable-gpu'];
/** By the system's own OpenGL, which needs no graphics chip. */
const ACCELERATED = [
  '--use-gl=angle',
  '--use-angle=gl-egl',
  '--ignore-gpu-blocklist',
  '--enable-gpu-rasterization',
  '--enable-accelerated-2d-canvas',
];
const BROWSER_FLAGS = [
  '--disable-quic',
  '--autoplay-policy=no-user-gesture-required',
  '--enable-precise-memory-info',
  '--js-flags=--expose-gc',
];

export class Game {
  /** Errors that the page has thrown or logged. Missing files are not among them. */
  readonly errors: string[] = [];
  /** Whether the 3D maps may come. Their pictures would cost every test time, and arrive when they like. */
  maps = false;
  readonly page: Page;
  readonly server: TestServer;
  private readonly ownsServer: boolean;

  constructor(page: Page, server: TestServer, ownsServer = false) {
    this.page = page;
    this.server = server;
    this.ownsServer = ownsServer;
    page.on('pageerror', (error) => this.errors.push(error.stack ?? error.message));
    page.on('console', (message) => {
      if (message.type() === 'error' && !message.text().startsWith('Failed to load')) this.errors.push(message.text());
    });
  }

  /** Runs a script in the page and gives the value of its last statement, awaited. */
  eval<T = unknown>(script: string): Promise<T> {
    return this.page.evaluate((text) => bench.runScript(text), script) as Promise<T>;
  }

  /** A value by its name or path: 'DW', 'S.speed'. */
  get<T = unknown>(name: string): Promise<T> {
    return this.eval<T>(name);
  }

  async set(name: string, value: unknown): Promise<void> {
    await this.eval(`${name} = ${JSON.stringify(value)}`);
  }

  /** Callbacks of a display of `hz`; only the last one pays for pixels. The script `each` runs before every one. */
  frames(count: number, hz = 60, each?: string): Promise<void> {
    return this.page.evaluate((call) => bench.frames(call.count, call.hz, call.each), { count, hz, each });
  }

  /** The same when nobody looks: no pixels at all. */
  unseen(count: number, each?: string, hz = 60): Promise<void> {
    return this.page.evaluate((call) => bench.frames(call.count, call.hz, call.each, false), { count, hz, each });
  }

  /** Lets time pass without frames: timers fire and loads end. */
  wait(seconds: number): Promise<void> {
    return this.page.evaluate((time) => bench.wait(time), seconds);
  }

  /** Gets past the loading screen of a drive just started: at once, or `patiently`, by its own frames. */
  async loaded(patiently = false): Promise<void> {
    for (let frames = 0; patiently && (await this.get('ML.on')); frames += 6) {
      if (frames > LOADING_FRAMES) throw new Error(`The loading screen stays:\n${this.errors.join('\n')}`);
      await this.frames(6);
    }
    if (!patiently) await this.eval('mlEnd(); isitSifirla()');
  }

  private pointer(type: string, x: number, y: number, finger: number): Promise<void> {
    return this.page.evaluate((call) => bench.pointer(call.type, call.x, call.y, call.finger), { type, x, y, finger });
  }

  down(x: number, y: number, finger = 1): Promise<void> {
    return this.pointer('pointerdown', x, y, finger);
  }

  move(x: number, y: number, finger = 1): Promise<void> {
    return this.pointer('pointermove', x, y, finger);
  }

  up(x: number, y: number, finger = 1): Promise<void> {
    return this.pointer('pointerup', x, y, finger);
  }

  /** Down and up, then one frame. */
  async tap(x: number, y: number): Promise<void> {
    await this.down(x, y);
    await this.up(x, y);
    await this.frames(1);
  }

  /** Taps the middle of the rectangle that an expression gives: 'MENU_PLAY'. */
  async tapOn(rect: string): Promise<void> {
    const { x, y, w, h } = await this.get<{ x: number; y: number; w: number; h: number }>(rect);
    await this.tap(x + w / 2, y + h / 2);
  }

  keyDown(key: string): Promise<void> {
    return this.page.evaluate((name) => bench.key('keydown', name), key);
  }

  keyUp(key: string): Promise<void> {
    return this.page.evaluate((name) => bench.key('keyup', name), key);
  }

  /** Holds a key for so many seconds of frames, at least one frame. */
  async press(key: string, seconds = 0): Promise<void> {
    await this.keyDown(key);
    await this.frames(Math.max(1, Math.round(seconds * 60)));
    await this.keyUp(key);
  }

  /** Sends the page to the background, or brings it back. */
  setHidden(hidden: boolean): Promise<void> {
    return this.page.evaluate((state) => bench.setHidden(state), hidden);
  }

  /** The calls on the main context in the next frames. */
  drawn(frames = 1): Promise<DrawCall[]> {
    return this.page.evaluate((count) => bench.drawn(count), frames);
  }

  /** The texts written in the next frame, without those baked into sprites. */
  async texts(): Promise<string[]> {
    return (await this.drawn()).filter(({ name }) => name === 'fillText').map(({ args }) => String(args[0]));
  }

  /** With `watchTexts`: every text in the next frame, on a display of `hz`, and where it stands. */
  written(hz = 10): Promise<Written[]> {
    return this.page.evaluate((rate) => bench.written(rate), hz);
  }

  /** With `sound`: where the engine's nodes were last sent, by name. A gain's gain; the others' frequency. */
  targets(): Promise<Record<string, number>> {
    return this.page.evaluate(() => bench.soundTargets());
  }

  /**
   * With `sound`: runs frames at 60 Hz and gives what the device would play meanwhile, in one channel at 48 kHz.
   * The script `each` runs before every frame; without `withGame` nothing else does.
   */
  async render(seconds: number, each = '', withGame = true): Promise<Float32Array> {
    const text = await this.page.evaluate((call) => bench.render(call.seconds, call.each, call.withGame), {
      seconds,
      each,
      withGame,
    });
    return new Float32Array(Uint8Array.from(Buffer.from(text, 'base64')).buffer);
  }

  async shot(path: string): Promise<void> {
    await this.page.screenshot({ path, animations: 'disabled' });
  }

  /** The queue of pictures that may be wanted later stands still while this script is true, also once the missions come. */
  async holdPreload(condition = 'true'): Promise<void> {
    await this.eval(`{
      const bkdBekle = () => ${condition};
      let cargo = { bkdBekle };
      Object.defineProperty(FETCHED, 'cargo', { get: () => cargo, set: (code) => { cargo = { ...code, bkdBekle }; } });
    }`);
  }

  /** Waits for the game's start; unless `launch`, also until splash and loading screen are gone. */
  async started(launch = false): Promise<void> {
    const running = await this.page.evaluate(() => globalThis.bench?.started());
    if (!running) throw new Error(`The game did not start:\n${this.errors.join('\n')}`);
    if (!this.maps) await this.eval('for (const id in HARITA_ACIK) HARITA_ACIK[id] = 0');
    if (launch) return;
    // Pictures load when they are asked for; the queue of all the others would only cost time.
    await this.holdPreload();
    // So would the showroom's warm-up, which finds nothing to do once it counts as begun.
    await this.eval('GYK.bootT0 ??= 0');
    // A script's drive begins at once, however long ago the server has last answered.
    await this.eval('playNetRequire.define(() => true, { replace: true })');
    await this.wait(LAUNCH_SECONDS);
    await this.eval('loadScreenCode()');
    if (this.maps) await this.eval('loadMapCode()');
    await this.eval('resetPacer()');
  }

  /** Does what makes the game restart itself, and waits for the new start. */
  async restartedBy(act: () => Promise<unknown>): Promise<void> {
    // The page may be gone before the act has ended.
    await Promise.all([this.page.waitForEvent('load', { timeout: 0 }), act().catch(() => {})]);
    await this.started();
  }

  /** Closes the page and opens it again, with what it has stored. */
  async reload(): Promise<void> {
    await this.page.reload();
    await this.started();
  }

  async close(): Promise<void> {
    await this.page.context().close();
    if (this.ownsServer && servers.delete(this.server)) await this.server.close();
  }
}

const browsers = new Map<boolean, Promise<Browser>>();
let build: Promise<string> | undefined;
const servers = new Set<TestServer>();

async function launchBrowser(accelerated: boolean): Promise<Browser> {
  const executablePath = findChromium();
  if (!executablePath) throw new Error(NO_CHROMIUM);
  const args = [...BROWSER_FLAGS, ...(accelerated ? ACCELERATED : SOFTWARE)];
  const browser = await chromium.launch({ executablePath, args });
  if (!accelerated) return browser;
  // Without a driver it would draw as unaccelerated as ever, and not say so.
  const { gpu } = await (await browser.newBrowserCDPSession()).send('SystemInfo.getInfo');
  if (Object(gpu.featureStatus)['2d_canvas'] === 'enabled') return browser;
  await browser.close();
  throw new Error('Chromium finds no OpenGL driver to draw with: install one (on Debian libgl1-mesa-dri).');
}

/** The one browser of all games, launched on first use; those that want it `accelerated` share another. */
export function sharedBrowser(accelerated = false): Promise<Browser> {
  const browser = browsers.get(accelerated) ?? launchBrowser(accelerated);
  browsers.set(accelerated, browser);
  return browser;
}

async function findBuild(): Promise<string> {
  if (process.env.BENCH_BUILD) return process.env.BENCH_BUILD;
  build ??= import('./bench/build').then(({ buildForBench }) => buildForBench({ compiledAhead: true }));
  return build;
}

/** A server that has the game, until `closeGames`. */
export async function openServer(options: TestServerOptions = {}): Promise<TestServer> {
  const GAME_DIR = options.env?.GAME_DIR ?? (await findBuild());
  const server = await startTestServer({ ...options, env: { ...options.env, GAME_DIR } });
  servers.add(server);
  return server;
}

function pageOptions({
  storage = {},
  firstLaunch,
  sound = false,
  watchTexts = false,
  realTime = false,
  seed = 1,
  renderer = 'Adreno (TM) 740',
}: GameOptions): PageOptions {
  const plain: Record<string, string> = firstLaunch ? {} : { ...RETURNING_PLAYER.plain };
  const signed: Record<string, unknown> = firstLaunch ? {} : { ...RETURNING_PLAYER.signed };
  // A test that names the money does not want the start money on top.
  if ('zq_money' in storage && !firstLaunch) plain.zq_grant_100k = '1';
  for (const [key, value] of Object.entries(storage)) {
    delete plain[key];
    delete signed[key];
    if (typeof value === 'string') plain[key] = value;
    else if (value !== null) signed[key] = value;
  }
  return { plain, signed, seed, renderer, sound, watchTexts, realTime, epoch: EPOCH };
}

export async function openGame(options: GameOptions = {}): Promise<Game> {
  const { width = 960, height = 540, ratio = 1, locale = 'tr-TR', query = '' } = options;
  const server = options.server ?? (await openServer());
  const context = await (await sharedBrowser(options.accelerated)).newContext({
    viewport: { width, height },
    deviceScaleFactor: ratio,
    hasTouch: options.phone,
    isMobile: options.phone,
    locale,
  });
  const game = new Game(await context.newPage(), server, !options.server);
  game.maps = options.maps ?? /(fjord|3d)=1/.test(query);
  await context.addInitScript(`globalThis.benchOptions = ${JSON.stringify(pageOptions(options))}`);
  await options.prepare?.(game.page);
  await game.page.goto(`${server.origin}/yatay${query}`);
  if (!options.realTime) await game.started(options.launch);
  return game;
}

/** Closes every game, the browsers and the servers. */
export async function closeGames(): Promise<void> {
  const open = [...browsers.values()];
  browsers.clear();
  for (const browser of await Promise.allSettled(open)) if (browser.status === 'fulfilled') await browser.value.close();
  for (const server of servers) if (servers.delete(server)) await server.close();
}
