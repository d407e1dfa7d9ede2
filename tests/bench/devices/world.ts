/**
 * Devices that run the real game's cloud save in Node, against one real server and on one clock.
 *
 *     const world = new World(await startTestServer());
 *     const phone = await world.player();            // has an account, and has saved once
 *     const tablet = await world.secondDevice(phone);
 *     phone.earn(500);
 *     world.server.network.next('save', 'lose answer');
 *     await world.pass(60);                          // seconds
 *     phone.launch();                                // all in memory is lost; the storage stays
 */
import { join } from 'node:path';
import { compileFunction } from 'node:vm';
import { build } from 'vite';
import { addCredit } from '../../../server/coins/credits';
import { addGems } from '../../../server/coins/gems';
import { inTransaction } from '../../../server/frame/work';
import { TestPlayer } from '../../../server/testing/players';
import { fieldsOf, listOf, parseRecord, textOf } from '../../../src/core/json';
import { signedText } from '../../../src/shell/storage';
import { ROOT } from '../../../tools/root';
import { MemoryStorage } from '../memoryStorage';
import { pathOf } from '../network';
import type { TestServer } from '../server';

type Game = typeof import('./game');
type Page = Record<string, unknown>;

export interface DeviceOptions {
  /** As for `store`. */
  storage?: Record<string, unknown>;
  /** A query text, with its "?". */
  query?: string;
  /** The native shell's objects. With any, the device is a phone. */
  bridges?: Page;
}

interface Timer {
  due: number;
  run(): void;
}

/** By entry: its script, and that as a function of the page's globals. */
const scripts: Record<string, Promise<string>> = {};
const programs: Record<string, ReturnType<typeof compileFunction>> = {};

/** The game as one script, which each launch runs anew with globals of its own. */
async function bundle(entry: string): Promise<string> {
  const lib = { entry: join(ROOT, `tests/bench/devices/${entry}.ts`), name: 'game', formats: ['iife' as const] };
  const options = { lib, write: false, minify: false, copyPublicDir: false };
  const [result] = listOf(await build({ configFile: false, root: ROOT, logLevel: 'error', build: options }));
  return textOf(fieldsOf(listOf(fieldsOf(result).output)[0]).code);
}

export class Device<G extends Game = Game> {
  readonly storage: MemoryStorage;
  /** The running launch. */
  game!: G;
  /** How often the game has restarted itself. */
  restarts = 0;
  /** The options of every request. */
  readonly sent: RequestInit[] = [];
  /** How far its clock is ahead, ms. */
  clockError: number;
  /** What the page's own clock lacks, which stands still while the device sleeps, ms. */
  private slept = 0;
  private timers = new Set<Timer>();

  readonly world: World<G>;
  private readonly options: DeviceOptions;
  private readonly document = { hidden: false };
  private life = { on: false, listeners: new EventTarget() };

  constructor(world: World<G>, options: DeviceOptions) {
    this.world = world;
    this.options = options;
    // No two devices name their spends by the same time.
    this.clockError = 17 * world.devices++;
    this.storage = new MemoryStorage(() => world.now);
    this.store(options.storage);
    this.launch();
  }

  /** What the next launch finds. Texts are stored as they are, other values signed. */
  store(entries: DeviceOptions['storage'] = {}): void {
    for (const [key, value] of Object.entries(entries)) {
      if (typeof value === 'string') this.storage.setItem(key, value);
      else this.storage.setItem(`${key}2`, signedText(key, JSON.stringify(value)));
    }
  }

  get money(): number {
    return this.game.garage.MONEY;
  }

  /** Starts the game; one that is running is killed without warning. */
  launch(): void {
    this.life.on = false;
    this.life = { on: true, listeners: new EventTarget() };
    this.game = this.world.run(this.page());
    this.game.start();
  }

  /** The player closes the game, which gets its last word. */
  close(): void {
    if (this.life.on) this.life.listeners.dispatchEvent(new Event('pagehide'));
    this.life.on = false;
  }

  /** The battery is flat: the game gets no last word, and what the storage had not written to the disk is lost. */
  losePower(seconds: number): void {
    this.life.on = false;
    this.storage.goBackTo(this.world.now - seconds * 1000);
  }

  /** The device sleeps: its page stands still, with its clock and its timers. */
  async sleep(seconds: number): Promise<void> {
    const pending = [...this.timers].filter((timer) => this.world.timers.delete(timer));
    await this.world.pass(seconds);
    this.slept += seconds * 1000;
    for (const timer of pending) this.world.timers.add(Object.assign(timer, { due: timer.due + seconds * 1000 }));
  }

  /** Sends the game to the background, or brings it back. */
  setHidden(hidden: boolean): void {
    this.document.hidden = hidden;
    this.life.listeners.dispatchEvent(new Event('visibilitychange'));
  }

  earn(coins: number): void {
    this.game.earnCoins(coins);
    this.game.saveShop();
  }

  spend(coins: number, kind = 'parca'): void {
    this.game.spendCoins(kind, coins);
    this.game.saveShop();
  }

  /** A price makes it a purchase, in one deal as in the shop. */
  getCar(car: string, price = 0): void {
    if (price) this.game.spendCoins('arac', price, { kind: 'car', id: car });
    this.game.CARS_OWN[car] = 1;
    this.game.saveCars();
    if (price) this.game.saveShop();
  }

  /** Buys the next stage of the driven car's engine, which is fitted at once. */
  buyStage(price: number): void {
    const { UOWN, UPG, garage } = this.game;
    const lvl = UOWN.motor + 1;
    this.game.spendCoins('parca', price, { kind: 'upg', id: 'motor', lvl, car: garage.GARCUR });
    UOWN.motor = UPG.motor = lvl;
    this.game.saveUpg();
    this.game.saveShop();
  }

  /** Wears the driven car's engine by so much of its life. */
  wear(share: number): void {
    this.game.S.dmg += share;
    this.game.saveDmg();
  }

  repair(price: number): void {
    this.game.spendCoins('tamir', price);
    Object.assign(this.game.S, { dmg: 0, pistonBroken: false, blockCracked: false });
    this.game.saveShop();
    this.game.saveDmg();
  }

  /** Pushes now, as a purchase does, and waits for all that is not held. */
  push(): Promise<void> {
    this.game.CLOUD.dirty = true;
    this.game.cloudPush();
    return this.world.pass(0);
  }

  private page(): Page {
    const { world, life } = this;
    const began = world.now;
    this.slept = 0;
    this.timers.clear();
    const after = (ms: number, run: () => void) => {
      const timer = world.after(ms, () => life.on && run());
      this.timers.add(timer);
      return timer;
    };
    const repeat = (run: () => void, ms: number): unknown => after(ms, () => [repeat(run, ms), run()]);
    const listen = life.listeners.addEventListener.bind(life.listeners);
    const reload = () =>
      after(0, () => {
        this.restarts++;
        this.close();
        this.launch();
      });
    const clock = () => world.now + this.clockError;
    const page: Page = {
      localStorage: this.storage,
      navigator: { language: 'tr', onLine: true },
      location: { href: '', origin: '', pathname: '/yatay', search: this.options.query ?? '', reload },
      document: Object.assign(this.document, { addEventListener: listen }),
      addEventListener: listen,
      performance: { now: () => world.now - began - this.slept },
      Date: class extends Date {
        static override now = clock;
      },
      setTimeout: (run: (...args: unknown[]) => void, ms = 0, ...args: unknown[]) => after(ms, () => run(...args)),
      clearTimeout: (timer: Timer) => world.timers.delete(timer),
      setInterval: repeat,
      fetch: (url: string, init: RequestInit) => {
        this.sent.push(init);
        // A game that has ended hears no answer.
        return new Promise((arrive, fail) =>
          world.fetch(url, init).then(
            (answer) => life.on && arrive(answer),
            (error) => life.on && fail(error),
          ),
        );
      },
    };
    return { ...page, globalThis: { ...page, ...this.options.bridges } };
  }
}

export class World<G extends Game = Game> {
  readonly server: TestServer;
  readonly timers = new Set<Timer>();
  devices = 0;
  /** The server is an older one, which keeps no sums of the devices' coins. */
  keepsSums = true;
  private readonly canned: { path: string; status: number; body: unknown }[] = [];
  private readonly entry: string;
  private code = '';
  private requests = 0;

  /** `entry` is the module beside this one that the devices run. */
  constructor(server: TestServer, entry = 'game') {
    this.server = server;
    this.entry = entry;
  }

  get now(): number {
    return this.server.clock.now();
  }

  after(ms: number, run: () => void): Timer {
    const timer = { due: this.now + Math.round(ms), run };
    this.timers.add(timer);
    return timer;
  }

  /** Answers the next request to a path in the server's place: for what our server never says. */
  answer(path: string, status: number, body: unknown): void {
    this.canned.push({ path, status, body });
  }

  async fetch(url: string, init: RequestInit): Promise<Response> {
    this.requests++;
    const place = this.canned.findIndex(({ path }) => path === pathOf(url));
    if (place < 0) return this.server.fetch(this.keepsSums ? url : url.replace(/&dev=\w*/, ''), this.heard(init));
    const [{ status, body }] = this.canned.splice(place, 1);
    return Response.json(body, { status });
  }

  private heard(init: RequestInit): RequestInit {
    if (this.keepsSums || typeof init.body !== 'string') return init;
    return { ...init, body: JSON.stringify({ ...parseRecord(init.body), sums: undefined }) };
  }

  run(page: Page): G {
    programs[this.entry] ??= compileFunction(`${this.code}; return game`, Object.keys(page));
    return programs[this.entry](...Object.values(page));
  }

  /** Waits until every request that is not held has been answered, and those that followed from it. */
  private async settle(): Promise<void> {
    while (this.requests > 0) {
      this.requests = 0;
      await this.server.network.idle();
      await this.server.network.idle();
    }
  }

  /** Lets time pass: timers fire, each at its own time, and the network takes none. */
  async pass(seconds: number): Promise<void> {
    const end = this.now + Math.round(seconds * 1000);
    for (;;) {
      await this.settle();
      const [next] = [...this.timers].filter(({ due }) => due <= end).sort((a, b) => a.due - b.due);
      if (!next) break;
      this.timers.delete(next);
      this.server.clock.moveTo(next.due);
      next.run();
      await new Promise(setImmediate);
    }
    this.server.clock.moveTo(end);
  }

  /** Lets one request or answer that is held go on, or all. */
  async release(place?: number): Promise<void> {
    this.requests++;
    await this.server.network.release(place);
    await this.pass(0);
  }

  /** A device on which the game has just been started for the first time. */
  async device(options: DeviceOptions = {}): Promise<Device<G>> {
    scripts[this.entry] ??= bundle(this.entry);
    this.code = await scripts[this.entry];
    return new Device(this, options);
  }

  /** A player with so many coins, an account and a first save. */
  async player(coins = 10_000, options: DeviceOptions = {}): Promise<Device<G>> {
    const storage = { zq_grant_100k: '1', zq_money: coins, zq_cars: { hatch: 1 }, ...options.storage };
    const device = await this.device({ ...options, storage });
    // The launch's entitlements have planned a push of their own, which this one comes just before.
    await this.pass(20.1);
    await device.push();
    await this.pass(0.9);
    return device;
  }

  /** A request of the test's own, as that device's account. */
  async askAs({ game: { CLOUD } }: Device, method: string, path: string, body?: unknown) {
    return new TestPlayer(this.server.direct, CLOUD).ask(method, path, body);
  }

  /** The account's profile, as a transfer code fetches it. */
  async profileOf(device: Device): Promise<Record<string, unknown>> {
    const { code } = await this.askAs(device, 'POST', 'linkcode');
    return this.server.ask('POST', 'link', { code });
  }

  /** Another device that has just restarted as the same account. */
  async secondDevice(first: Device): Promise<Device<G>> {
    const device = await this.device();
    device.game.applyLinkedSave(await this.profileOf(first));
    await this.pass(0);
    device.restarts = 0;
    return device;
  }

  /** Coins that wait on the server for the account's next accepted save. */
  async gift(device: Device, coins: number): Promise<void> {
    const printed = await this.server.operate('gift', device.game.CLOUD.uid, String(coins), 'x');
    await this.askAs(device, 'POST', 'giftclaim', { id: Number(/\d+/.exec(printed)?.[0]) });
  }

  /** The same, for credits and fees without a notice. */
  async owe(device: Device, amounts: number[]): Promise<void> {
    const { uid } = device.game.CLOUD;
    await inTransaction(this.server.inside, async (work) => {
      for (const [n, amount] of amounts.entries())
        await addCredit(work, { uid, cause: `owed:${n}`, kind: 'x', amount });
    });
  }

  /** Gems, as if bought with money. */
  async giveGems({ game: { CLOUD } }: Device, amount: number): Promise<void> {
    await inTransaction(this.server.inside, (work) => addGems(work, { uid: CLOUD.uid, cause: 'given', amount }));
  }
}
