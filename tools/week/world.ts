/** A server and the phones that play on it, through days that pass for all of them. */
import { randomBytes } from 'node:crypto';
import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { missionDay } from '../../server/missions/terms';
import { type Game, type GameOptions, openGame, openServer } from '../../tests/bench';
import { DRAWN, SELDOM_DRAWN } from '../../tests/bench/seldomDrawn';
import type { TestServer } from '../../tests/bench/server';
import { firstRun, launch } from '../hour/firstRun';
import { TOUCH } from '../hour/input';
import { type Album, Sitting } from '../hour/sitting';

/** Seconds. */
export const HOUR = 3600;
const DAY = 24 * HOUR;

/** In the page: the server has the player's coins, whatever lesser change still waits for its turn. */
export const SAVED = '!CLOUD.busy && CLOUD.saveProof && CLOUD.cap?.L === MONEY';

/** A player whose friends go on living while he looks for a button. */
export class Player extends Sitting {
  private readonly world: World;
  private readonly name: string;

  constructor(game: Game, world: World, name: string, album?: Album) {
    super(game, TOUCH, album);
    this.world = world;
    this.name = name;
  }

  override async picture(name: string): Promise<void> {
    await this.game.frames(1, 30);
    // Else his race would seem to have run ahead of the clock.
    await this.world.server.pass(1 / 30);
    await super.picture(name);
  }

  override note(what: string, result?: string): Promise<void> {
    return super.note(`${this.name}: ${what}`, result);
  }

  override async watch(seconds: number, each?: string): Promise<void> {
    const others = this.world.awake.filter((other) => other !== this);
    await Promise.all([
      super.watch(seconds, each && `${each}; ${SELDOM_DRAWN}`),
      ...others.map(({ game }) => game.unseen(Math.ceil(10 * seconds), '', 10)),
    ]);
    if (each) await this.game.eval(DRAWN);
    await this.world.server.pass(0);
  }
}

export class World {
  readonly server: TestServer;
  readonly album: Album | undefined;
  /** The players who have the game open. */
  awake: Player[] = [];
  friend: Player | undefined;
  private readonly locale: string;

  private constructor(server: TestServer, locale: string, album?: Album) {
    this.server = server;
    this.locale = locale;
    this.album = album;
  }

  static async open(locale: string, album?: Album): Promise<World> {
    // Game and server agree on it, as in a release: an old build is refused by its signature.
    process.env.VITE_SURK ??= randomBytes(32).toString('base64');
    const env = { STAND_INS: '1', VITE_SURK: process.env.VITE_SURK };
    return new World(await openServer({ env }), locale, album);
  }

  /** Days on which nobody plays. */
  async skip(days: number): Promise<void> {
    for (let hours = 0; hours < (days * DAY) / HOUR; hours++) await this.server.pass(HOUR);
  }

  /** Opens the game on a phone: a returning player's with that `storage`, else one that has never seen the game. */
  async phone(name: string, storage?: GameOptions['storage'], query = ''): Promise<Player> {
    const now = this.server.clock.now();
    const game = await openGame({
      ...TOUCH.window,
      locale: this.locale,
      seed: this.awake.length + 1,
      launch: true,
      maps: true,
      firstLaunch: !storage,
      storage: storage && { zq_lang: null, ...storage, zq_nick: { n: name, t: 1 } },
      query,
      server: this.server,
      // A page that is loaded again goes on at the time when it was left.
      prepare: (page) =>
        page.context().addInitScript(`if (location.protocol !== 'about:') {
          benchOptions.epoch = Math.max(${now}, Number(sessionStorage.getItem('left')));
          addEventListener('pagehide', () => sessionStorage.setItem('left', Date.now()));
        }`),
    });
    const folder = this.album && join(this.album.folder, name);
    if (folder) mkdirSync(folder, { recursive: true });
    const player = new Player(game, this, name, this.album && folder ? { ...this.album, folder } : undefined);
    this.awake.push(player);
    await launch(player);
    if (!storage) await firstRun(player, false);
    await player.until("SCREEN === 'menu' && CLOUD.uid !== ''");
    return player;
  }

  /** Puts a phone away, with what it has stored. */
  async close(player: Player): Promise<void> {
    this.awake = this.awake.filter((other) => other !== player);
    await player.game.page.goto('about:blank');
  }

  /** Opens the game again on a phone that was put away. */
  async reopen(player: Player): Promise<void> {
    const { game } = player;
    await game.page
      .context()
      .addInitScript(`benchOptions.epoch = Math.max(benchOptions.epoch, ${this.server.clock.now()})`);
    await game.page.goto(`${this.server.origin}/yatay`);
    this.awake.push(player);
    await this.throughRestarts(player, () => player.until("!document.getElementById('zq-load')"));
  }

  /** Does something that the game may cut short by a restart, as when another phone has played meanwhile. */
  async throughRestarts(player: Player, act: () => Promise<void>): Promise<void> {
    const { game } = player;
    try {
      await game.page.waitForFunction(() => globalThis.bench);
      await game.started(true);
      await act();
    } catch (error) {
      if (!/context was destroyed/.test(String(error))) throw error;
      await this.throughRestarts(player, act);
    }
  }

  /** Does what makes the game restart itself, and gets past the launch. */
  async restarted(player: Player, act: () => Promise<unknown>): Promise<void> {
    const { game } = player;
    const loaded = game.page.waitForEvent('load', { timeout: 120_000 });
    // The page may be gone before the act has ended.
    await Promise.all([loaded, act().catch(() => {})]);
    await game.started(true);
    await player.until("!document.getElementById('zq-load')");
  }

  /** Everybody sleeps; `player` is back at nine in the morning. */
  async nextMorning(player: Player): Promise<void> {
    for (const each of [...this.awake]) await this.close(each);
    const { clock } = this.server;
    const morning = missionDay(clock.now()).ends + 9 * HOUR * 1000;
    while (clock.now() < morning) await this.server.pass(Math.min(HOUR, (morning - clock.now()) / 1000));
    console.log(`\n${new Date(clock.now()).toUTCString().slice(0, 16)}`);
    await this.reopen(player);
    await player.until("SCREEN === 'menu'");
    await player.watch(2);
  }
}
