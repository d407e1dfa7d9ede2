/** A seeded monkey: random touches, keys and interruptions, and after each a look at what must always hold. */
import type { Point } from '../../src/core/geometry';
import { DRAWN, SELDOM_DRAWN } from '../../tools/week/world';
import { type Game, type GameOptions, INTRODUCED, openGame, openServer } from '../bench';
import { Diary, type Sight, WATCH } from './monkeyEyes';
import { type Meeting, Rival } from './monkeyRival';

const upTo = (count: number) => [...Array(count).keys()];

export const SAVES = {
  first: { firstLaunch: true, storage: INTRODUCED, locale: 'en-GB' },
  rich: {
    storage: {
      zq_money: 5_000_000,
      zq_eg13: '1',
      zq_done: { egitim: upTo(13), sehir: upTo(20) },
      zq_prog: { egitim: 13, sehir: 20 },
    },
  },
  poor: { storage: { zq_money: 0, zq_lang: 'en' } },
} satisfies Record<string, GameOptions>;

const KEYS = [...'aaddsweeqxbhl ', 'Enter', 'Enter', 'Shift', 'Escape'];
const WINDOWS = [
  [960, 540],
  [844, 390],
  [390, 844],
  [1024, 768],
  [1200, 500],
  [568, 320],
];
// biome-ignore format: a table
const DOORS = [
  'PLAY', 'FREE', 'MULTI', 'GOREV', 'GARAGE', 'MARKET', 'DYNO', 'INV', 'ONB', 'SET', 'NICK', 'LIG', 'MSG', 'SOCQ', 'GIFT',
];
const MISSIONS = ['msnStart', 'msn3Start', 'kuStart'];
const FINGERS = 3;
const SLOW_DISPLAY_HZ = 20;
const MOST_BACK_PRESSES = 20;
const STEPS_REMEMBERED = 6;
/** The topmost window's texts are among the last of a frame. */
const LAST_LABELS = 12;
/** Of a drive that he takes seriously: its longest, and a step's frames. */
const SOBER_STEPS = 80;
const SOBER_FRAMES = 60;
/** A rival's game is slow to open. */
const MEETINGS_A_STEP = 1 / 800;
const LONGEST_MEETING = 250;
/** Seconds between the server's looks for due work. */
const JOBS_EVERY = 5;

/** In the page, before a frame: the scripted driver helps, so that the monkey gets to see the later parts of a drive. */
const HELP = `if (MPR.on && !MPR.green) S.running || tryStart();
  else driveBy(FINGERS, activeLevel() ? stylesFor(curLevel())[0] : FLAT_OUT);`;

class Monkey {
  readonly game: Game;
  sight!: Sight;
  /** Fingers and keys stay down from one step to the next. */
  private readonly fingers = new Map<number, Point>();
  private readonly keys = new Set<string>();
  private state: number;
  /** Steps for which he drives properly; rolled anew until a drive begins. */
  private sober = 0;
  /** The driver's fingers may be down. */
  private driving = false;
  private rival: Rival | null = null;
  private metFor = 0;
  /** The page's clock and the server's at the same moment. */
  private epoch: [page: number, server: number] = [0, 0];
  /** Settles when the page has loaded again, from the moment at which the game has begun to restart itself. */
  private restart: Promise<unknown> | null = null;

  constructor(game: Game, seed: number) {
    this.game = game;
    this.state = seed * 7919 + 1;
    game.page.on('request', (request) => {
      if (request.isNavigationRequest()) this.restart ??= game.page.waitForEvent('load', { timeout: 0 });
    });
  }

  async lookAround(): Promise<void> {
    await this.game.eval(WATCH);
    this.sight = await this.look(1);
    await this.startClock();
  }

  look(frames: number): Promise<Sight> {
    return this.game.eval(`bench.frames(${frames}, ${SLOW_DISPLAY_HZ}).then(() => look())`);
  }

  /** Some settings restart the game, in the midst of whatever is being done. */
  async despiteRestart(act: () => Promise<void>): Promise<void> {
    await act().catch((error: unknown) => {
      if (!this.restart) throw error;
    });
    if (!this.restart) return;
    await this.restart;
    this.restart = null;
    this.fingers.clear();
    await this.game.started();
    await this.lookAround();
  }

  chance(): number {
    this.state = (this.state * 48271) % 2147483647;
    return this.state / 2147483647;
  }

  pick<T>(choices: readonly T[]): T {
    return choices[Math.floor(this.chance() * choices.length)];
  }

  private spot(): Point {
    const { labels, width, height } = this.sight;
    const aimed = labels.length > 0 && this.chance() < 0.6;
    const { x, y } = aimed
      ? this.pick(this.chance() < 0.5 ? labels.slice(-LAST_LABELS) : labels)
      : { x: this.chance() * width, y: this.chance() * height };
    return { x: Math.round(x), y: Math.round(y) };
  }

  async tap(times = 1): Promise<string> {
    const { x, y } = this.spot();
    for (let count = 0; count < times; count++) {
      await this.game.down(x, y, FINGERS + 1);
      await this.game.up(x, y, FINGERS + 1);
    }
    return `tap ${x} ${y} ×${times}`;
  }

  /** Puts a finger down, or moves it and perhaps lifts it. */
  async drag(): Promise<string> {
    const finger = 1 + this.pick(upTo(FINGERS));
    const from = this.fingers.get(finger);
    const { x, y } =
      from && this.chance() < 0.7
        ? { x: from.x + this.pick([-80, 0, 80]), y: from.y + this.pick([-60, 0, 60]) }
        : this.spot();
    this.fingers.set(finger, { x, y });
    await this.game[from ? 'move' : 'down'](x, y, finger);
    const lifts = from && this.chance() < 0.6;
    if (lifts) {
      this.fingers.delete(finger);
      await this.game.eval(
        `bench.pointer('${this.chance() < 0.2 ? 'pointercancel' : 'pointerup'}', ${x}, ${y}, ${finger})`,
      );
    }
    return `${from ? 'move' : 'down'} ${x} ${y} ${finger}${lifts ? ' and up' : ''}`;
  }

  async key(): Promise<string> {
    const key = this.pick(KEYS);
    if (this.keys.delete(key)) await this.game.keyUp(key);
    await this.game.keyDown(key);
    if (this.chance() < 0.3) this.keys.add(key);
    else await this.game.keyUp(key);
    return `key ${key}`;
  }

  async run(script: string): Promise<string> {
    await this.game.eval(`${script}; undefined`);
    return script;
  }

  async hide(): Promise<string> {
    await this.game.setHidden(true);
    await this.game.wait(this.pick([0.2, 3, 20]));
    await this.game.setHidden(false);
    return 'hide and show';
  }

  async resize(): Promise<string> {
    const [width, height] = this.pick(WINDOWS);
    await this.game.page.setViewportSize({ width, height });
    await this.game.eval("dispatchEvent(new Event('resize'))");
    return `resize ${width}x${height}`;
  }

  /** Any level, also one that the save has not opened; from the menu, as a player would. One in four is the police's. */
  async startLevel(): Promise<string> {
    if (!(await this.game.get("SCREEN === 'menu' && !ONB.on"))) return this.tap();
    const levels = await this.game.get<[number, number][][]>(`[({ takip, kacak }) => takip || kacak, () => true].map(
      (fits) => CHAPTERS.flatMap(({ levels }, chapter) => levels.flatMap((level, at) => (fits(level) ? [[chapter, at]] : []))))`);
    const start = await this.run(`startLevel(${this.pick(levels[this.chance() < 0.25 ? 0 : 1])})`);
    if (this.chance() < 0.8) await this.game.loaded();
    return start;
  }

  async linger(): Promise<string> {
    const frames = this.pick([10, 20, 60]);
    this.driving = true;
    await this.game.frames(frames, SLOW_DISPLAY_HZ, HELP);
    return `${frames} frames`;
  }

  async drive(): Promise<string> {
    this.sober--;
    this.driving = true;
    await this.game.unseen(SOBER_FRAMES, `${HELP}; ${SELDOM_DRAWN}`, SLOW_DISPLAY_HZ);
    await this.game.eval(DRAWN);
    return 'drive properly';
  }

  /** Wins one of the city's first levels in an instant, up to its result card. */
  async finishLevel(): Promise<string> {
    if (!(await this.game.get("SCREEN === 'menu' && !ONB.on"))) return this.tap();
    return this.run(`winLevel(1, ${this.pick(upTo(6))})`);
  }

  async startMission(): Promise<string> {
    if (!(await this.game.get("SCREEN === 'menu' && !ONB.on"))) return this.tap();
    await this.game.eval('loadMissionCode()');
    const start = await this.run(`GOREV.izin = 1; ${this.pick(MISSIONS)}()`);
    await this.game.loaded();
    return start;
  }

  /** Through the day's card, as the server has it. */
  async startDailyMission(): Promise<string> {
    await this.backToMenu();
    await this.game.tapOn('MENU_GOREV');
    await this.game.wait(3);
    const button = this.pick(['tek', 'sevB[0]', 'sevB[1]']);
    await this.game.tapOn(`gorevGeo().${button}`);
    return `begin the day's mission by ${button}`;
  }

  /** Opens a room of its own, and races against the bots there. */
  async raceOnline(): Promise<string> {
    await this.backToMenu();
    await this.game.tapOn('MENU_MULTI');
    await this.game.wait(3);
    const room = await this.run("if (SCREEN === 'mplobby') { MPL.showCreate = true; mpCreateSelectedCar(); }");
    await this.game.wait(3);
    await this.game.frames(6, SLOW_DISPLAY_HZ);
    await this.run("if (SCREEN === 'mproom') { mpBotAdd(); mpBotAdd(); }");
    return room;
  }

  /** Somebody is there for once: in the league, or for a prize. */
  async meetRival(): Promise<string> {
    const meeting = this.pick<Meeting>(['league', 'prize']);
    await this.backToMenu();
    await this.leaveRival();
    this.rival = await Rival.meet(this.game.server, this.game, meeting);
    this.metFor = 0;
    await this.startClock();
    return `meet a rival: ${meeting}`;
  }

  async leaveRival(): Promise<void> {
    const { rival } = this;
    this.rival = null;
    await rival?.close();
  }

  async startClock(): Promise<void> {
    this.epoch = [await this.game.get<number>('performance.now()'), this.game.server.clock.now()];
  }

  /** Server and rival live as long as the page has lived; gives what has gone wrong with the rival. */
  async keepTime(): Promise<string[]> {
    const { clock } = this.game.server;
    const { now } = this.sight;
    const [page, server] = this.epoch;
    const passed = (now - page) / 1000;
    if (!this.rival && passed < JOBS_EVERY) return [];
    this.epoch = [now, Math.max(clock.now(), server + now - page)];
    clock.moveTo(this.epoch[1]);
    await this.game.server.pass(0);
    if (!this.rival) return [];
    await this.rival.live(passed);
    const { errors } = this.rival;
    if (++this.metFor > LONGEST_MEETING) await this.leaveRival();
    return errors;
  }

  /** Mostly presses anything; but he answers the questions of store and ad, and takes some drives seriously. */
  async act(): Promise<string> {
    const { screen, asked } = this.sight;
    if (asked && this.chance() < 0.5) return this.answerStandIn();
    if (this.chance() < MEETINGS_A_STEP) return this.meetRival();
    if (screen !== 'game') this.sober = this.rival || this.chance() < 0.05 ? SOBER_STEPS : 0;
    else if (this.sober > 0 && this.chance() < 0.9) return this.drive();
    if (this.driving) await this.game.eval('FINGERS.letGo()');
    this.driving = false;
    return this.pick(MOVE_BAG)(this);
  }

  /** The stand-ins of store and ads are elements of the page. */
  async answerStandIn(): Promise<string> {
    return this.run(`{
      const buttons = [...document.querySelectorAll('.stand-in button')];
      buttons[Math.floor(${this.chance()} * buttons.length)]?.click();
    }`);
  }

  /** Chance alone seldom hits the menu's small buttons. */
  async visit(): Promise<string> {
    await this.backToMenu();
    const door = this.pick(DOORS);
    await this.game.tapOn(`MENU_${door}`);
    return `back, then tap MENU_${door}`;
  }

  async backToMenu(): Promise<string> {
    for (let press = 0; press < MOST_BACK_PRESSES; press++) {
      if (await this.game.get("!zqBack() && SCREEN === 'menu'")) return 'back to the menu';
      await this.game.frames(2, SLOW_DISPLAY_HZ);
    }
    return this.run("monkeySeen.faults.push('the back button does not reach the menu')");
  }
}

const MOVES: [weight: number, move: (monkey: Monkey) => Promise<string>][] = [
  [90, (monkey) => monkey.tap()],
  [12, (monkey) => monkey.tap(2)],
  [45, (monkey) => monkey.drag()],
  [24, (monkey) => monkey.key()],
  [12, (monkey) => monkey.linger()],
  [10, (monkey) => monkey.startLevel()],
  [3, (monkey) => monkey.run('zqBack()')],
  [2, (monkey) => monkey.finishLevel()],
  [2, (monkey) => monkey.startMission()],
  [1, (monkey) => monkey.startDailyMission()],
  [1, (monkey) => monkey.raceOnline()],
  [2, (monkey) => monkey.backToMenu()],
  [4, (monkey) => monkey.visit()],
  [1, (monkey) => monkey.hide()],
  [1, (monkey) => monkey.resize()],
];
const MOVE_BAG = MOVES.flatMap(([weight, move]) => upTo(weight).map(() => move));

/**
 * Tells each fault once, with the steps that led to it. Gives them all, the number of steps spent on each screen, and what
 * was done.
 */
export async function playMonkey(
  save: GameOptions,
  seed: number,
  steps: number,
  tell: (line: string) => void = () => {},
) {
  const game = await openGame({ ...save, seed, server: await openServer({ env: { STAND_INS: '1' } }) });
  const monkey = new Monkey(game, seed);
  const faults = new Map<string, string>();
  const started = Date.now();
  const visits: Record<string, number> = {};
  const diary = new Diary();
  const trail: string[] = [];
  await monkey.lookAround();

  for (let step = 1; step <= steps; step++) {
    const elsewhere: string[] = [];
    await monkey.despiteRestart(async () => {
      const move = step === steps ? monkey.backToMenu() : monkey.act();
      trail.push(`${monkey.sight.screen}: ${await move}`);
      monkey.sight = await monkey.look(monkey.pick([1, 2, 3]));
      for (const error of await monkey.keepTime()) elsewhere.push(`the rival's page: ${error}`);
    });
    const { screen, deeds } = monkey.sight;
    visits[screen] = (visits[screen] ?? 0) + 1;
    diary.note(deeds);
    for (const fault of [...monkey.sight.faults, ...game.errors.splice(0), ...elsewhere]) {
      if (faults.has(fault)) continue;
      faults.set(fault, `step ${step}, ${screen}: ${fault}\n    after ${trail.slice(-STEPS_REMEMBERED).join('; ')}`);
      tell(faults.get(fault) ?? '');
    }
    if (step % 500 === 0)
      tell(`step ${step}, ${Math.round((Date.now() - started) / 1000)} s: ${JSON.stringify(diary.deeds)}`);
  }
  await monkey.leaveRival();
  return { faults: [...faults.values()], visits, deeds: diary.deeds, game };
}
