/**
 * In the page: the monkey itself, so that a step costs no more than its frames. His journal outlives a restart of the game.
 * What only the bench can do for him is in `MonkeyHelp`.
 */
import { middleOf, type Point, type Rect } from '../../src/core/geometry';
import { shell } from '../../src/shell/state';
import { type Sight, WATCH } from './monkeyEyes';
import { runScript } from './names';
import { DRAWN, SELDOM_DRAWN } from './seldomDrawn';

export interface MonkeyHelp {
  monkeyResizes(width: number, height: number): Promise<void>;
  /** Brings him and somebody else into a race. */
  monkeyMeets(): Promise<void>;
  /** Server and rival live until the page's time. Gives the errors of the rival's page, and whether he is still there. */
  monkeyWaits(now: number): Promise<{ errors: string[]; rival: boolean }>;
  monkeyTells(line: string): Promise<void>;
}

declare global {
  interface Window extends MonkeyHelp {}
  var monkeyPlays: (seed: number, steps: number) => Promise<Journal>;
}

export interface Journal {
  step: number;
  /** Of the chance that he follows. */
  state: number;
  faults: string[];
  /** Steps on each screen, and how often each deed has begun. */
  visits: Record<string, number>;
  deeds: Record<string, number>;
  trail: string[];
}

const upTo = (count: number) => [...Array(count).keys()];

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
/** Buttons that take or bring money, by screen; and those of the question that follows. */
const TILLS: Record<string, string[]> = {
  skinshop: ['SKIN_ACTION'],
  market: upTo(3).map((card) => `NITRO_SHOP.cards[${card}]`),
  gemshop: upTo(3).map((card) => `GEM_SHOP.cards[${card}]`),
  cars: ['shopBtn()', 'shopGemBtn()', 'shopSellBtn()', 'SKINSHOP_BTN()'],
  garage: [
    ...upTo(4).map((tab) => `ygTabRect(${tab})`),
    ...[
      'ygRects().next',
      'ygRects().act',
      'ygRects().act2',
      'ygCarRects().next',
      'ygCarRects().act',
      'ygNeonRects().act',
    ],
    ...['fixBtnRects().para', 'fixBtnRects().gem', 'airkGarRect()'],
  ],
};
const YES = ['confirmRects().coin', 'confirmRects().coin', 'confirmRects().gem', 'confirmRects().allGems'];
const MISSIONS = ['msnStart()', 'msn3Start()', 'startDailyCargo(0)'];
const FINGERS = 3;
const SLOW_DISPLAY_HZ = 20;
/** The verdict of a prize race stands for five seconds, whatever he presses. */
const MOST_BACK_PRESSES = 80;
const STEPS_REMEMBERED = 6;
const STEPS_TO_A_PICTURE = 25;
const STEPS_TO_A_REPORT = 1000;
/** The topmost window's texts are among the last of a frame. */
const LAST_LABELS = 12;
/** Of a drive that he takes seriously: its longest, and a step's frames, which a rival hears of in so many parts. */
const SOBER_STEPS = 100;
const SOBER_FRAMES = 60;
const NEWS_A_STEP = 10;
/** What grips him, so that he rather sees it through; and when a drive has ended. */
const GRIPPING = 'activeLevel() !== null || [MSN, MSN3, KU, MPR].some(({ on }) => on)';
const ENDED = 'levelOver() || MPR.over || [MSN, MSN3, KU].some(({ on, res }) => on && res)';
/** A rival's game is slow to open. */
const MEETINGS_A_STEP = 1 / 1000;
/** Between the server's looks for due work. */
const JOBS_EVERY_MS = 5000;

/** Before a frame: the scripted driver helps, so that the monkey gets to see the later parts of a drive. */
const HELP = `if (MPR.on && !MPR.green) S.running || tryStart();
  else driveBy(FINGERS, activeLevel() ? stylesFor(curLevel())[0] : FLAT_OUT);`;
const IN_MENU = "SCREEN === 'menu' && !ONB.on";

class Monkey {
  private readonly journal: Journal;
  private sight: Sight;
  /** Fingers and keys stay down from one step to the next. */
  private readonly fingers = new Map<number, Point>();
  private readonly keys = new Set<string>();
  /** Steps for which he still drives properly; null until a drive begins. */
  private sober: number | null = null;
  /** The driver's fingers may be down. */
  private driving = false;
  private rival = false;
  /** The page's clock at the server's last look for due work. */
  private lived = performance.now();
  private doing = new Set<string>();

  constructor(journal: Journal) {
    this.journal = journal;
    runScript(WATCH);
    this.sight = monkeySeen.look();
  }

  private chance(): number {
    const { journal } = this;
    journal.state = (journal.state * 48271) % 2147483647;
    return journal.state / 2147483647;
  }

  private pick<T>(choices: readonly T[]): T {
    return choices[Math.floor(this.chance() * choices.length)];
  }

  private spot(): Point {
    const { labels } = this.sight;
    const aimed = labels.length > 0 && this.chance() < 0.6;
    const { x, y } = aimed
      ? this.pick(this.chance() < 0.5 ? labels.slice(-LAST_LABELS) : labels)
      : { x: this.chance() * shell.DW, y: this.chance() * shell.DH };
    return { x: Math.round(x), y: Math.round(y) };
  }

  private press({ x, y }: Point, times = 1): void {
    for (let count = 0; count < times; count++) {
      for (const type of ['pointerdown', 'pointerup']) bench.pointer(type, x, y, FINGERS + 1);
    }
  }

  private async pressOn(rect: string): Promise<void> {
    const place = runScript(rect) as Rect | null;
    if (place) this.press(middleOf(place));
    await this.watch(1);
  }

  /** Pixels are what costs: he seldom opens his eyes. */
  private watch(frames: number, each?: string): Promise<void> {
    return bench.frames(frames, SLOW_DISPLAY_HZ, each, this.journal.step % STEPS_TO_A_PICTURE === 0);
  }

  tap(times = 1): string {
    const at = this.spot();
    this.press(at, times);
    return `tap ${at.x} ${at.y} ×${times}`;
  }

  /** Puts a finger down, or moves it and perhaps lifts it. */
  drag(): string {
    const finger = 1 + this.pick(upTo(FINGERS));
    const from = this.fingers.get(finger);
    const { x, y } =
      from && this.chance() < 0.7
        ? { x: from.x + this.pick([-80, 0, 80]), y: from.y + this.pick([-60, 0, 60]) }
        : this.spot();
    this.fingers.set(finger, { x, y });
    bench.pointer(from ? 'pointermove' : 'pointerdown', x, y, finger);
    const lifts = from && this.chance() < 0.6;
    if (lifts) {
      this.fingers.delete(finger);
      bench.pointer(this.chance() < 0.2 ? 'pointercancel' : 'pointerup', x, y, finger);
    }
    return `${from ? 'move' : 'down'} ${x} ${y} ${finger}${lifts ? ' and up' : ''}`;
  }

  key(): string {
    const key = this.pick(KEYS);
    if (this.keys.delete(key)) bench.key('keyup', key);
    bench.key('keydown', key);
    if (this.chance() < 0.3) this.keys.add(key);
    else bench.key('keyup', key);
    return `key ${key}`;
  }

  run(script: string): string {
    runScript(script);
    return script;
  }

  async hide(): Promise<string> {
    bench.setHidden(true);
    await bench.wait(this.pick([0.2, 3, 20]));
    bench.setHidden(false);
    return 'hide and show';
  }

  async resize(): Promise<string> {
    const [width, height] = this.pick(WINDOWS);
    await window.monkeyResizes(width, height);
    dispatchEvent(new Event('resize'));
    return `resize ${width}x${height}`;
  }

  private loaded = () => this.run('mlEnd(); isitSifirla()');

  /** Any level, also one that the save has not opened; from the menu, as a player would. One in four is the police's. */
  startLevel(): string {
    if (!runScript(IN_MENU)) return this.tap();
    const fits = this.chance() < 0.25 ? 'takip || kacak' : 'true';
    const levels = runScript(`CHAPTERS.flatMap(({ levels }, chapter) =>
      levels.flatMap(({ takip, kacak }, at) => (${fits} ? [[chapter, at]] : [])))`) as [number, number][];
    const start = this.run(`startLevel(${this.pick(levels)})`);
    if (this.chance() < 0.8) this.loaded();
    return start;
  }

  async linger(): Promise<string> {
    const frames = this.pick([5, 10, 40]);
    this.driving = true;
    await this.watch(frames, HELP);
    return `${frames} frames`;
  }

  /** With each drive he decides anew how seriously he takes it. */
  private isSober(): boolean {
    if (this.sight.screen !== 'game' || runScript(ENDED)) {
      this.sober = null;
      return false;
    }
    const gripped = runScript(GRIPPING) === true;
    this.sober ??= this.rival || this.chance() < (gripped ? 0.5 : 0.08) ? SOBER_STEPS : 0;
    return this.sober-- > 0 && (gripped || this.chance() < 0.9);
  }

  private async drive(): Promise<string> {
    this.driving = true;
    const parts = this.rival ? NEWS_A_STEP : 1;
    for (let part = 0; part < parts; part++) {
      await bench.frames(SOBER_FRAMES / parts, SLOW_DISPLAY_HZ, `${HELP}; ${SELDOM_DRAWN}`, false);
      await this.liveOutside();
    }
    runScript(DRAWN);
    return 'drive properly';
  }

  /** Wins one of the city's first levels in an instant, up to its result card. */
  finishLevel(): string {
    if (!runScript(IN_MENU)) return this.tap();
    return this.run(`winLevel(1, ${this.pick(upTo(6))})`);
  }

  async startMission(): Promise<string> {
    if (!runScript(IN_MENU)) return this.tap();
    await runScript('loadMissionCode()');
    const start = this.run(`GOREV.izin = 1; ${this.pick(MISSIONS)}`);
    this.loaded();
    return start;
  }

  /** Through the day's card, as the server has it. */
  async startDailyMission(): Promise<string> {
    await this.backToMenu();
    await this.pressOn('MENU_GOREV');
    await bench.wait(3);
    const button = this.pick(['tek', 'sevB[0]', 'sevB[1]']);
    await this.pressOn(`gorevGeo().${button}`);
    return `begin the day's mission by ${button}`;
  }

  /** Opens a room of its own, and races against the bots there. */
  async raceOnline(): Promise<string> {
    await this.backToMenu();
    await this.pressOn('MENU_MULTI');
    await bench.wait(3);
    const room = this.run("if (SCREEN === 'mplobby') { MPL.showCreate = true; mpCreateSelectedCar(); }");
    await bench.wait(3);
    await this.watch(6);
    this.run("if (SCREEN === 'mproom') { mpBotAdd(); mpBotAdd(); }");
    if (this.chance() < 0.5) await this.pressOn('RM_START');
    return room;
  }

  private async meetRival(): Promise<string> {
    await this.backToMenu();
    await window.monkeyMeets();
    this.rival = true;
    return 'meet a rival';
  }

  /** The stand-ins of store and ads are elements of the page. */
  private answerStandIn(): string {
    const buttons = [...document.querySelectorAll<HTMLElement>('.stand-in button')];
    if (!buttons.length) return 'no answer';
    const button = this.pick(buttons);
    button.click();
    return `answer ${button.textContent}`;
  }

  /** Chance alone seldom hits the menu's small buttons. */
  async visit(door = this.pick(DOORS)): Promise<string> {
    await this.backToMenu();
    await this.pressOn(`MENU_${door}`);
    return `back, then tap MENU_${door}`;
  }

  /** Looks for something to buy, and mostly buys it. */
  async spend(): Promise<string> {
    if (runScript('BUY_CONF')) await bench.wait(0.5);
    const button = this.pick(runScript('BUY_CONF') ? YES : (TILLS[this.sight.screen] ?? ['']));
    if (!button) return this.visit(this.pick(['GARAGE', 'MARKET']));
    await this.pressOn(button);
    return `tap ${button}`;
  }

  async backToMenu(): Promise<string> {
    for (let press = 0; press < MOST_BACK_PRESSES; press++) {
      if (runScript("!zqBack() && SCREEN === 'menu'")) return 'back to the menu';
      await this.watch(2);
    }
    monkeySeen.faults.push('the back button does not reach the menu');
    return 'back in vain';
  }

  /** Mostly presses anything; but he answers the questions of store and ad, and takes some drives seriously. */
  private async act(): Promise<string> {
    const { screen, asked } = this.sight;
    if (asked && this.chance() < 0.5) return this.answerStandIn();
    if (this.isSober()) return this.drive();
    if (this.chance() < MEETINGS_A_STEP) return this.meetRival();
    if (this.chance() < (screen in TILLS ? 0.3 : 0.01)) return this.spend();
    if (this.driving) this.run('FINGERS.letGo()');
    this.driving = false;
    return this.pick(MOVE_BAG)(this);
  }

  private async liveOutside(): Promise<void> {
    const now = performance.now();
    if (!this.rival && now - this.lived < JOBS_EVERY_MS) return;
    this.lived = now;
    const { errors, rival } = await window.monkeyWaits(now);
    this.rival = rival;
    for (const error of errors) monkeySeen.faults.push(`the rival's page: ${error}`);
  }

  /** Notes what has begun with the last step, and each new fault with the steps that led to it. */
  private note({ screen, deeds, faults }: Sight): void {
    const { journal, doing } = this;
    journal.visits[screen] = (journal.visits[screen] ?? 0) + 1;
    for (const deed of deeds) if (!doing.has(deed)) journal.deeds[deed] = (journal.deeds[deed] ?? 0) + 1;
    this.doing = new Set(deeds);
    for (const fault of faults) {
      if (journal.faults.includes(fault)) continue;
      journal.faults.push(fault);
      void window.monkeyTells(`step ${journal.step}, ${screen}: ${fault}\n    after ${journal.trail.join('; ')}`);
    }
  }

  async play(steps: number): Promise<Journal> {
    const { journal } = this;
    while (journal.step < steps) {
      journal.step++;
      const before = this.sight.screen;
      const move = await (journal.step === steps ? this.backToMenu() : this.act());
      journal.trail.push(`${before}: ${move}`);
      journal.trail.splice(0, journal.trail.length - STEPS_REMEMBERED);
      await this.watch(this.pick([1, 1, 2]));
      await this.liveOutside();
      this.sight = monkeySeen.look();
      this.note(this.sight);
      if (journal.step % STEPS_TO_A_REPORT === 0) {
        void window.monkeyTells(`step ${journal.step}: ${JSON.stringify([journal.visits, journal.deeds])}`);
      }
    }
    return journal;
  }
}

const MOVES: [weight: number, move: (monkey: Monkey) => string | Promise<string>][] = [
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
  [6, (monkey) => monkey.visit()],
  [1, (monkey) => monkey.hide()],
  [1, (monkey) => monkey.resize()],
];
const MOVE_BAG = MOVES.flatMap(([weight, move]) => upTo(weight).map(() => move));

const KEPT = 'monkey';

/** Plays on from where a restart of the game has cut it short. */
globalThis.monkeyPlays = (seed, steps) => {
  const kept = sessionStorage.getItem(KEPT);
  const fresh: Journal = { step: 0, state: seed * 7919 + 1, faults: [], visits: {}, deeds: {}, trail: [] };
  const journal: Journal = kept ? JSON.parse(kept) : fresh;
  addEventListener('pagehide', () => sessionStorage.setItem(KEPT, JSON.stringify(journal)));
  return new Monkey(journal).play(steps);
};
