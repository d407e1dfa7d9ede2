/**
 * What a racer's messages say of his race, and whether his claims agree with it. Every time is one of his own game's
 * clock, which falls behind on a slow device but never runs ahead. No honest game must fail here on any line.
 */

import { roundTo } from '../../../src/core/math';
import { FOUL_METRES, FOUL_SECONDS, GREEN_AFTER } from '../../../src/rules/netRaces';
import type { RoomMessage } from '../../../src/rules/wire/rooms';
import { SECOND } from '../../frame/clock';

/** How far a claimed time may lie from what the states and the server's own clock show, s. */
const TIME_TOLERANCE = 0.3;
/** A message tells of a moment that the next state has yet to show: at most so much later, s, with so much to spare, m. */
const STATE_GAP = 0.5;
const SPARE_METRES = 5;
/** The longest that a game's clock moves at once, s. Green comes within one, and a rolling start is past the line in the next. */
const ONE_FRAME = 0.05;
/** A way that a single state claims is judged in pieces of so many metres: a car gains speed on it. */
const PIECE = 10;
/** No car reverses faster, m/s. */
const FASTEST_BACK = 20;
/** Two cars bump at most once in so many seconds. */
const BETWEEN_BUMPS = 0.8;
/** Games ping every 2 s. What a stall has held back comes at once, and the last of it tells the most. */
const PINGS_AT_ONCE = 8;
/** A slower car stands, m/s; and who has stood for so long drives no more, ms. */
const STANDING = 0.5;
const LONGEST_STAND = 15 * SECOND;
/** No car gains speed faster, m/s². What a state shows may be beyond that by so much, m/s, and beyond its speed's way, m. */
const QUICKEST = 25;
const SPARE_SPEED = 5;
const SPARE_WAY = 1;

type State = Pick<RoomMessage<'state'>, 'ts' | 'd' | 'v'>;

interface Finish {
  /** With the penalty. */
  time: number;
  foul: 0 | 1;
}

/** How a racer's race ended. A finish that nothing bears out is "refused". */
export type Verdict = ({ state: 'finished' } & Finish) | { state: 'out'; gate: number } | { state: 'left' | 'refused' };

export class Driver {
  readonly uid: string;
  verdict: Verdict | null = null;
  /** When his last state arrived, ms. */
  heardAt: number;
  /** The first thing in his states that no car can do. */
  fault = '';
  /** He has said that his tank is empty. */
  isDry = false;
  private first: State | null = null;
  private last: State | null = null;
  private lowest = 0;
  /** How far he has come, and the least time since his first state in which a car can be there, s. The first metres are free. */
  private farthest = SPARE_METRES;
  private least = 0;
  private rolledEarly = false;
  /** When a state last showed him on the move, ms; the first one counts as such. */
  private movedAt: number;
  /** The speed that he can have by now, as his states go; m/s. */
  private pace = 0;
  private bumpedAt = -Infinity;
  /** Until when his pings would have lasted at one a second, ms. */
  private pingedUntil = -Infinity;
  /** How fast others were who have run into him, as long as his own speed has not leapt for it; and the highest since then. */
  private readonly shoves: number[] = [];
  private shovedTo = 0;
  private readonly startedAt: number;

  constructor(uid: string, now: number) {
    this.uid = uid;
    this.heardAt = this.startedAt = this.movedAt = now;
  }

  /** Whether his game has shown him in this race. */
  get hasDriven(): boolean {
    return this.first !== null;
  }

  /** Takes a state in. `fastest` gives the highest speed possible after so many metres. */
  drive({ ts, d, v }: State, fastest: (metres: number) => number, now: number): void {
    const { last } = this;
    const state = { ts, d, v };
    this.heardAt = now;
    this.first ??= state;
    this.last = state;
    if (!last || Math.abs(v) >= STANDING) this.movedAt = now;
    const shown = ts - this.first.ts;
    if (d > FOUL_METRES && ts < this.first.ts + GREEN_AFTER - ONE_FRAME) this.rolledEarly = true;
    if (this.fault) return;
    if (!last) this.pace = v;
    const leap = last ? this.leapFrom(last, state) : '';
    const possible = (metres: number): number => Math.max(this.shovedTo, fastest(metres));
    if (d < this.lowest) this.backUp(d, shown);
    this.advance(d, possible);
    const passed = (now - this.startedAt) / SECOND;
    if (last && ts < last.ts) this.fault = `the clock went back by ${last.ts - ts} s`;
    else if (shown > passed + TIME_TOLERANCE) this.fault = `${shown} s on his clock, ${passed} s after the start`;
    else if (v > possible(d - this.lowest + SPARE_METRES) || v < -FASTEST_BACK) this.fault = `${v} m/s at ${d} m`;
    else if (this.least > shown + TIME_TOLERANCE) this.fault = `${d} m in ${shown} s`;
    else this.fault = leap;
  }

  /** What no car can do between two states, if they show it: it would throw others off their speed. */
  private leapFrom(last: State, { ts, d, v }: State): string {
    const seconds = Math.min(ts - last.ts, STATE_GAP);
    const way = Math.abs(d - last.d);
    if (way > seconds * Math.max(Math.abs(v), Math.abs(last.v)) + SPARE_WAY) return `${way} m in ${seconds} s`;
    if (v > this.pace + SPARE_SPEED && !this.wasShovedTo(v)) return `${v} m/s right after ${this.pace}`;
    this.pace = Math.max(0, Math.min(v, this.pace + QUICKEST * seconds));
    return '';
  }

  /** Whether somebody as fast as that has run into him. Each shove counts once. */
  private wasShovedTo(v: number): boolean {
    const shove = this.shoves.findIndex((speed) => v <= speed);
    if (shove < 0) return false;
    this.shovedTo = Math.max(this.shovedTo, ...this.shoves.splice(0, shove + 1));
    this.pace = v;
    return true;
  }

  /** Some back up first, for a run-up: it takes its time too. */
  private backUp(d: number, shown: number): void {
    this.lowest = d;
    this.farthest = d + SPARE_METRES;
    this.least = Math.max(shown, -this.farthest / FASTEST_BACK);
  }

  private advance(d: number, fastest: (metres: number) => number): void {
    while (this.farthest < d) {
      const isPastLine = this.farthest >= SPARE_METRES;
      if (isPastLine && !this.rolledEarly) this.least = Math.max(this.least, GREEN_AFTER);
      const next = Math.min(d, this.farthest + PIECE, isPastLine ? d : SPARE_METRES);
      this.least += (next - this.farthest) / fastest(next - this.lowest + SPARE_METRES);
      this.farthest = next;
    }
  }

  /**
   * The time that counts, or why none does. It is no less than the server's own clock shows, but for so many seconds that
   * the news may take: a game's clock stands still while its player is elsewhere.
   */
  judge(
    { time, u = 0 }: Pick<RoomMessage<'finish'>, 'time' | 'u'>,
    dist: number,
    sinceStart: number,
    longestDelay = Infinity,
  ): Finish | string {
    const { first, last, fault, least } = this;
    if (fault || !first || !last) return fault || 'no state';
    const driven = time - (u ? FOUL_SECONDS : 0);
    if (sinceStart < driven + GREEN_AFTER - TIME_TOLERANCE)
      return `${driven} s driven, ${sinceStart} s after the start`;
    const left = dist - last.d;
    if (left > STATE_GAP * last.v + 1) return `${left} m before the line`;
    const crossed = last.ts + Math.min(STATE_GAP, left / Math.max(last.v, 1));
    const shown = crossed - first.ts - GREEN_AFTER;
    if (Math.abs(shown - driven) > TIME_TOLERANCE) return `${driven} s claimed, ${shown} s shown`;
    if (driven + GREEN_AFTER < least) return `${driven} s claimed, ${least - GREEN_AFTER} s needed`;
    const foul = u || this.rolledEarly ? 1 : 0;
    const counted = Math.max(driven, sinceStart - GREEN_AFTER - longestDelay);
    return { time: roundTo(counted + (foul ? FOUL_SECONDS : 0), 3), foul };
  }

  /** Whether his last state puts him near a place on the road. */
  isNear(metres: number): boolean {
    const { last } = this;
    return last !== null && Math.abs(metres - last.d) <= STATE_GAP * Math.abs(last.v) + SPARE_METRES;
  }

  /**
   * How fast he has run into the other, if he says so; 0 if he cannot have. No faster than his last state: two who shove each
   * other in turn would else be as fast as they like.
   */
  bump(other: Driver, claimed: number): number {
    const { last, bumpedAt, fault } = this;
    if (fault || !last || !other.last) return 0;
    if (last.ts - bumpedAt < BETWEEN_BUMPS || claimed > last.v + SPARE_SPEED) return 0;
    if (!this.isNear(other.last.d) && !other.isNear(last.d)) return 0;
    this.bumpedAt = last.ts;
    const speed = Math.min(claimed, last.v);
    other.shoves.push(speed);
    return speed;
  }

  /** Whether the others get a ping of his. Each costs their games an answer, so it is one a second in the long run. */
  mayPing(now: number): boolean {
    const until = Math.max(this.pingedUntil, now - PINGS_AT_ONCE * SECOND) + SECOND;
    if (until > now) return false;
    this.pingedUntil = until;
    return true;
  }

  /**
   * Whether a new race would tear him out of this one. A line that stalls does not make him stand: the race itself ends
   * for who is silent for too long, or drives for longer than any race lasts.
   */
  get isDriving(): boolean {
    return !this.verdict && this.heardAt - this.movedAt < LONGEST_STAND;
  }
}
