/** One player before one game: presses, waits and drives, and keeps a diary with pictures. */
import { join } from 'node:path';
import type { Request } from 'playwright-core';
import type { Rect } from '../../src/core/geometry';
import type { Game } from '../../tests/bench';
import type { Input } from './input';

/** Frames a second: a slow phone's, and half the work. */
const HZ = 30;
/** Seconds that a player takes to find the next button, and those after which he gives up on a screen. */
const GLANCE = 0.6;
const PATIENCE = 30;
const LONGEST_DRIVE = 600;

export interface Album {
  folder: string;
  /** Seconds between the pictures of a drive. */
  every: number;
}

/** Coins and gems. */
type Purse = [coins: number, gems: number];

const clock = (seconds: number) =>
  [seconds / 60, seconds % 60].map((part) => String(Math.floor(part)).padStart(2, '0')).join(':');

export class Sitting {
  readonly game: Game;
  readonly input: Input;
  private readonly album: Album | undefined;
  private seconds = 0;
  private pictures = 0;
  private bytes = 0;
  /** What coins and gems must come to, once the player keeps accounts. */
  private purse: Purse | undefined;
  private lastPurse: Purse = [0, 0];

  constructor(game: Game, input: Input, album?: Album) {
    this.game = game;
    this.input = input;
    this.album = album;
    game.page.on('requestfinished', (request) => void this.count(request).catch(() => {}));
  }

  private async count(request: Request): Promise<void> {
    this.bytes += Math.max(0, (await request.sizes()).responseBodySize);
  }

  /** Reads from the game; nothing is ever written to it. */
  sees<T = boolean>(expression: string): Promise<T> {
    return this.game.get<T>(expression);
  }

  /** Lets frames pass; the script `each` runs before every one. */
  async watch(seconds: number, each?: string): Promise<void> {
    await this.game.frames(Math.max(1, Math.round(seconds * HZ)), HZ, each);
    this.seconds += seconds;
    if (this.game.errors.length) throw new Error(`The page failed:\n${this.game.errors.join('\n')}`);
  }

  async until(condition: string): Promise<void> {
    const end = this.seconds + PATIENCE;
    while (!(await this.sees(`Boolean(${condition})`))) {
      if (this.seconds > end) throw new Error(`A dead end: waited in vain for ${condition}`);
      await this.watch(0.3);
    }
  }

  /** Holds the middle of the rectangle that an expression gives, and does something else meanwhile. */
  async hold(rect: string, meanwhile: () => Promise<unknown>): Promise<void> {
    const { x, y, w = 0, h = 0 } = await this.sees<Rect>(rect);
    const middle = { x: x + w / 2, y: y + h / 2 };
    await this.input.down(this.game, middle);
    await meanwhile();
    await this.input.up(this.game, middle);
  }

  /** Presses a button, and waits until it has led to `outcome`. */
  async press(rect: string, outcome = 'true'): Promise<void> {
    await this.hold(rect, () => this.watch(0.1));
    await this.watch(GLANCE);
    await this.until(outcome);
  }

  /** The script that drives for one frame, in a style of `tools/levels/driver.ts`. */
  driving(style = 'FLAT_OUT'): string {
    return `driveBy(${this.input.hands}, ${style})`;
  }

  /** Drives until a condition holds. */
  async drive(name: string, end: string, style?: string): Promise<void> {
    const began = this.seconds;
    let pictured = began;
    while (!(await this.sees(`Boolean(${end})`))) {
      if (this.seconds - began > LONGEST_DRIVE) throw new Error(`A dead end: ${name} does not end`);
      await this.watch(1, this.driving(style));
      if (!this.album || this.seconds - pictured < this.album.every - 0.01) continue;
      pictured = this.seconds;
      await this.picture(`drive ${name}`);
    }
  }

  async letGo(): Promise<void> {
    await this.game.eval(`${this.input.hands}.letGo()`);
  }

  async picture(name: string): Promise<void> {
    if (!this.album) return;
    const file = `${String(++this.pictures).padStart(4, '0')}-${name.replace(/\W+/g, '-').slice(0, 40)}.jpg`;
    await this.game.shot(join(this.album.folder, file));
  }

  /** From here on every change of coins or gems needs a reason: the run fails at a line that has none. */
  async keepAccounts(): Promise<void> {
    this.purse = await this.sees<Purse>('[MONEY, GEMS.bal]');
    this.lastPurse = [...this.purse];
  }

  /** A reason for a change, with what it brings or costs by what the player was told. */
  expect(coins: number, gems = 0): void {
    if (this.purse) this.purse = [this.purse[0] + coins, this.purse[1] + gems];
  }

  /** Waits until the purse is as it must be. */
  async settled(): Promise<void> {
    if (this.purse) await this.until(`MONEY === ${this.purse[0]} && GEMS.bal === ${this.purse[1]}`);
  }

  private changes([coins, gems]: Purse): string {
    if (!this.purse) return '';
    const [earlierCoins, earlierGems] = this.lastPurse;
    this.lastPurse = [coins, gems];
    const signed = (change: number, unit: string) => (change ? ` ${change > 0 ? '+' : ''}${change} ${unit}` : '');
    return signed(coins - earlierCoins, 'coins') + signed(gems - earlierGems, 'gems');
  }

  /** A line of the diary, and a picture. */
  async note(what: string, result = ''): Promise<void> {
    const [screen, money, gems] = await this.sees<[string, number, number]>('[SCREEN, MONEY, GEMS.bal]');
    const fetched = (this.bytes / 1e6).toFixed(1).padStart(6);
    const outcome = (result && `: ${result}`) + this.changes([money, gems]);
    console.log(
      `${clock(this.seconds)} ${fetched} MB  ${screen.padEnd(9)}${String(money).padStart(7)}  ${what}${outcome}`,
    );
    await this.picture(what);
    if (this.purse && (money !== this.purse[0] || gems !== this.purse[1])) {
      throw new Error(
        `A change without a reason: ${money} coins and ${gems} gems, in place of ${this.purse.join(' and ')}`,
      );
    }
  }
}
