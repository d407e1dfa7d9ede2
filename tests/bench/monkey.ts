/** A seeded monkey: random touches, keys and interruptions, and after each a look at what must always hold. */
import type { Point } from '../../src/core/geometry';
import { type Game, type GameOptions, INTRODUCED, openGame, openServer } from '../bench';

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
const DOORS = ['SET', 'NICK', 'GARAGE', 'MARKET', 'FREE', 'MULTI', 'GOREV', 'LIG', 'MSG', 'SOCQ', 'GIFT'];
const MISSIONS = ['msnStart', 'msn3Start', 'kuStart'];
const FINGERS = 3;
const SLOW_DISPLAY_HZ = 20;
const MOST_BACK_PRESSES = 20;
const STEPS_REMEMBERED = 6;

/** In the page, before a frame: the scripted driver helps, so that the monkey gets to see the later parts of a drive. */
const HELP = `if (SCREEN === 'game' && !ML.on) {
  if (MPR.on) S.running || tryStart();
  else if (MSN.on) pursueStep();
  else if (MSN3.on) robStep();
  else if (KU.on) KU.sp ? escapeStep() : getawayStep();
  else if (LEVEL) driveStep(FLAT_OUT);
}`;

/** What the page has seen since it was last asked. */
interface Sight {
  screen: string;
  width: number;
  height: number;
  /** Where texts were written: most buttons lie under one. */
  labels: Point[];
  faults: string[];
}

/** Counts the main context's saves, and notes its texts. */
const WATCH_CANVAS = `{
  const seen = (globalThis.monkeySeen = { depth: 0, labels: [], faults: [] });
  const proto = CanvasRenderingContext2D.prototype;
  const before = (name, note) => {
    const call = proto[name];
    proto[name] = function (a, b, c) {
      note(this.canvas === cv, this, a, b, c);
      return call.apply(this, arguments);
    };
  };
  before('save', (main) => main && seen.depth++);
  before('restore', (main) => main && seen.depth--);
  before('fillText', (main, pen, text, x, y) => {
    if (/NaN|undefined|Infinity|\\[object/.test(text)) seen.faults.push('the text "' + text + '"');
    if (!main) return;
    const at = pen.getTransform().transformPoint({ x, y });
    if (seen.labels.push({ x: at.x / RS, y: at.y / RS - 3 }) > 400) seen.labels.splice(0, 200);
  });
}`;

const LOOK = `{
  const labels = monkeySeen.labels.splice(0), faults = monkeySeen.faults.splice(0);
  if (LAST_ERR) faults.push('caught: ' + LAST_ERR);
  for (const [name, record] of Object.entries({ S, LS, UPG, shell, garage }))
    for (const [field, value] of Object.entries(record)) if (Number.isNaN(value)) faults.push(name + '.' + field + ' is NaN');
  if (!(MONEY >= 0)) faults.push('money is negative');
  if (ctx.canvas !== cv) faults.push('a lent context was not given back');
  if (monkeySeen.depth) faults.push('saves and restores differ by ' + monkeySeen.depth);
  monkeySeen.depth = 0;
  const clean = { globalAlpha: 1, globalCompositeOperation: 'source-over', shadowBlur: 0, filter: 'none' };
  for (const [field, value] of Object.entries(clean)) if (ctx[field] !== value) faults.push(field + ' has leaked');
  if (ctx.getLineDash().length) faults.push('a line dash has leaked');
  ({ screen: SCREEN, width: DW, height: DH, labels, faults });
}`;

class Monkey {
  readonly game: Game;
  sight!: Sight;
  /** Fingers and keys stay down from one step to the next. */
  private readonly fingers = new Map<number, Point>();
  private readonly keys = new Set<string>();
  private state: number;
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
    await this.game.eval(WATCH_CANVAS);
    this.sight = await this.game.eval<Sight>(LOOK);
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
    const { x, y } =
      labels.length && this.chance() < 0.6
        ? this.pick(labels)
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

  /** Any level, also one that the save has not opened; from the menu, as a player would. */
  async startLevel(): Promise<string> {
    if (!(await this.game.get("SCREEN === 'menu' && !ONB.on"))) return this.tap();
    const sizes = await this.game.get<number[]>('CHAPTERS.map(({ levels }) => levels.length)');
    const chapter = this.pick(upTo(sizes.length));
    const start = await this.run(`startLevel(${chapter}, ${this.pick(upTo(sizes[chapter]))})`);
    if (this.chance() < 0.8) await this.game.loaded();
    return start;
  }

  async linger(): Promise<string> {
    const frames = this.pick([10, 20, 60]);
    await this.game.frames(frames, SLOW_DISPLAY_HZ, HELP);
    return `${frames} frames`;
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
  [4, (monkey) => monkey.answerStandIn()],
  [3, (monkey) => monkey.run('zqBack()')],
  [2, (monkey) => monkey.finishLevel()],
  [2, (monkey) => monkey.startMission()],
  [1, (monkey) => monkey.raceOnline()],
  [2, (monkey) => monkey.backToMenu()],
  [4, (monkey) => monkey.visit()],
  [1, (monkey) => monkey.hide()],
  [1, (monkey) => monkey.resize()],
];
const MOVE_BAG = MOVES.flatMap(([weight, move]) => upTo(weight).map(() => move));

/** Gives each fault once, with the steps that led to it, and the number of steps spent on each screen. */
export async function playMonkey(save: GameOptions, seed: number, steps: number) {
  const game = await openGame({ ...save, seed, server: await openServer({ env: { STAND_INS: '1' } }) });
  const monkey = new Monkey(game, seed);
  const faults = new Map<string, string>();
  const visits: Record<string, number> = {};
  const trail: string[] = [];
  await monkey.lookAround();

  for (let step = 1; step <= steps; step++) {
    await monkey.despiteRestart(async () => {
      const move = step === steps ? monkey.backToMenu() : monkey.pick(MOVE_BAG)(monkey);
      trail.push(`${monkey.sight.screen}: ${await move}`);
      await game.frames(monkey.pick([1, 2, 3]), SLOW_DISPLAY_HZ);
      monkey.sight = await game.eval<Sight>(LOOK);
    });
    const { screen } = monkey.sight;
    visits[screen] = (visits[screen] ?? 0) + 1;
    for (const fault of [...monkey.sight.faults, ...game.errors.splice(0)]) {
      if (faults.has(fault)) continue;
      faults.set(fault, `step ${step}, ${screen}: ${fault}\n    after ${trail.slice(-STEPS_REMEMBERED).join('; ')}`);
    }
  }
  return { faults: [...faults.values()], visits, game };
}
