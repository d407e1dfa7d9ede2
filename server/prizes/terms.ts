/** The terms of prize races, and whom the day admits. */

import { DAY_MS, dayAt, dayStart } from '../../src/rules/day';
import type { PrizeBand, PrizeBar } from '../../src/rules/wire/prizes';
import { accountOf } from '../accounts/records';
import { DAY } from '../frame/clock';
import type { Db } from '../frame/database/tables';
import type { Command, Work } from '../frame/service';
import { OperatorError } from '../frame/settings';
import { readSwitch, setSwitch } from '../frame/switches';
import { careerOf } from '../leagues/career';

declare module '../frame/switches' {
  interface Switches {
    prizesClosed: true;
  }
}

/** Coins. */
export const FEE = 2500;
export const PRIZE = 5000;
export const MOST_RACES_A_DAY = 20;
const OLD_ENOUGH = DAY;
const RACES_BEFORE = 3;

const BAND = 200;
/** Ratings come in steps of 5. The lower band always admits the cars that a player starts with, rated 295 to 450. */
const LOWER = { from: 250, step: 5, choices: 10 };
const UPPER = { from: 500, step: 25, choices: 13 };

const bandOf = ({ from, step, choices }: typeof LOWER, number: number): PrizeBand => {
  const lo = from + step * (number % choices);
  return { lo, hi: lo + BAND };
};

/** The day's two bands. Each day's follow from its date. */
export function bandsAt(now: number): PrizeBand[] {
  const day = Math.round(Date.parse(dayAt(now)) / DAY_MS);
  return [bandOf(LOWER, 7 * day), bandOf(UPPER, 5 * day)];
}

export const holds = ({ lo, hi }: PrizeBand, rating: number): boolean => lo <= rating && rating <= hi;

export async function racesToday(db: Db, uid: string, now: number): Promise<number> {
  const { count } = await db
    .selectFrom('prizeEntries')
    .select(({ fn }) => fn.countAll().as('count'))
    .where('uid', '=', uid)
    .where('raced', '>=', dayStart(now))
    .executeTakeFirstOrThrow();
  return Number(count);
}

export const isOpen = async (db: Db): Promise<boolean> => !(await readSwitch(db, 'prizesClosed'));

/** Why this account cannot enter now; undefined if it can. */
export async function barOf({ db, now }: Work, uid: string): Promise<PrizeBar | undefined> {
  if (!(await isOpen(db))) return 'off';
  const account = await accountOf(db, uid);
  if (!account || now - account.created < OLD_ENOUGH) return 'age';
  // Nobody has driven a prize race before these.
  if (((await careerOf(db, uid))?.races ?? 0) < RACES_BEFORE) return 'races';
  return (await racesToday(db, uid, now)) >= MOST_RACES_A_DAY ? 'daily' : undefined;
}

export const openOrClose: Command = {
  usage: 'prizes <on|off>',
  about: 'opens or closes prize races; those that have begun are still paid',
  async run({ db }, [setting]) {
    if (setting !== 'on' && setting !== 'off') throw new OperatorError('Say on or off.');
    await setSwitch(db, 'prizesClosed', setting === 'off' || null);
    return `Prize races are ${setting}.`;
  },
};
