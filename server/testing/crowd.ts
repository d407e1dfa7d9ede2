/**
 * Many accounts, written straight into the database. Each has a name, a new player's save at revision 1, and a place in
 * the league's running week.
 */

import { weekStart } from '../../src/rules/day';
import type { Credentials } from '../../src/rules/wire/accounts';
import { tokenHash } from '../accounts/keys';
import type { Db } from '../frame/database/tables';
import { hashOf } from '../frame/secrets';

const AT_ONCE = 1000;
const MOST_POINTS = 700;

const fieldsWith = (keys: string, value: unknown) => Object.fromEntries(keys.split(' ').map((key) => [key, value]));
const CHAPTERS =
  'egitim sehir kargo manevra dag kis firtina ariza taksi yaris drag serit sokak uzun usta yuz yuz2 polis takip takip2 kacak';
const upg = fieldsWith('motor turbo clutch tires exhaust wing paint brakes radiator inter gearbox', 0);
const body = fieldsWith('fbump rbump hood ffender skirt rfender trunk shell kit wheels', { eq: 0, own: [0] });
const dmg = { d: 0, p: 0, b: 0 };

/** About 2.6 kB in its request. */
export const NEW_PLAYERS_SAVE = {
  ...{ upg, body, dmg, car: 'hatch', cars: { hatch: 1, golf8: 1 }, sold: {}, noads: 0, econ: 2, shift: 'h' },
  ...{ prog: fieldsWith(CHAPTERS, 0), done: fieldsWith(CHAPTERS, []), sprClaims: [], gt: {}, gtp: {}, favs: [] },
  gar: fieldsWith('hatch golf8', { u: upg, o: upg, b: body }),
  skins: { own: {}, eq: {} },
  neon: { own: false, on: false, col: 0 },
  stat: { earn: 25_000, play: 120, days: 1, lastDay: '2027-01-15', wins: 0, races: 0, tr: {} },
  tos: { v: 1, t: 1 },
};

/** Everybody plays on a device that has been launched often: the server remembers no more launches than these. */
export const launchOfCrowd = (n: number): string => n.toString(16).padStart(12, '0');
const LAUNCHES = Array.from({ length: 50 }, (_, n) => `${launchOfCrowd(n)}:20:12345`);

/** The account with this number. Their ids are scattered, so that requests in turn find them all over the database. */
export function memberOfCrowd(n: number): Credentials & { nick: string } {
  const uid = Buffer.from(hashOf(String(n)))
    .toString('hex')
    .slice(0, 16);
  return { uid, token: 'a'.repeat(64), nick: `Racer${n}` };
}

export async function addCrowd(database: Db, count: number): Promise<void> {
  const saved = {
    rev: 1,
    money: 25_000,
    at: 0,
    car: 'hatch',
    rating: 370,
    best: 'golf8',
    bestScore: 152,
    spends: '[]',
    sums: [launchOfCrowd(0), ...LAUNCHES].join(' '),
    save: JSON.stringify(NEW_PLAYERS_SAVE),
  };
  const score = {
    ...{ week: weekStart(Date.now()), wins: 1, losses: 0, draws: 0, dnf: 0, races: 1 },
    ...{ car: 'hatch', cars: '{"hatch":1}', reached: 1 },
  };
  const blank = { created: 0, av: 0, perflog: 0, noticeAck: 0, giftAck: 0 };
  await database.transaction().execute(async (db) => {
    for (let from = 0; from < count; from += AT_ONCE) {
      const members = Array.from({ length: Math.min(AT_ONCE, count - from) }, (_, n) => memberOfCrowd(from + n));
      const accounts = members.map(({ uid, nick }) => ({
        ...blank,
        uid,
        nick,
        nickKey: nick.toLowerCase(),
        code: uid,
      }));
      await db.insertInto('accounts').values(accounts).execute();
      const tokens = members.map(({ uid, token, nick }) => ({
        ...{ uid, hash: tokenHash(uid, token) },
        ...{ sentNick: nick, at: 0 },
      }));
      await db.insertInto('tokens').values(tokens).execute();
      const scores = members.map(({ uid }, n) => ({ ...score, uid, pts: (from + n) % MOST_POINTS }));
      await db.insertInto('leagueWeeks').values(scores).execute();
      const saves = members.map(({ uid }) => ({ ...saved, uid }));
      await db.insertInto('saves').values(saves).execute();
    }
  });
}
