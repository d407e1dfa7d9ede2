/** What a room and its races need to know of a player: from his account and his save, never from his own word. */

import { clamp } from '../../src/core/math';
import type { RoomMember } from '../../src/rules/wire/rooms';
import { prepared } from '../frame/database/prepared';
import type { Db } from '../frame/database/tables';
import type { Player } from '../frame/service';
import { shownOf } from '../saves/shown';

/** Whoever has chosen no name yet goes by this one. */
export const NAMELESS = 'OYUNCU';
/** The car of whoever has not saved yet. */
export const FIRST_CAR = 'hatch';

export interface Garage {
  /** The chosen car. */
  car: string;
  owns(car: string): boolean;
}

export async function garageOf(db: Db, uid: string): Promise<Garage> {
  const shown = await shownOf(db, uid);
  return { car: shown?.car || FIRST_CAR, owns: (car) => shown?.own.includes(car) ?? false };
}

const ratingOf = prepared((db, { uid }: { uid: string }) =>
  db.selectFrom('saves').select('rating').where('uid', '=', uid),
);

export const storedRating = async (db: Db, uid: string): Promise<number> =>
  (await ratingOf(db, { uid }))[0]?.rating ?? 0;

/** A save's counts are the game's own word. The others' loading screens have room for so much. */
const MOST_RACES = 999_999;

/** `career` is the percentage that the game shows: nothing depends on it. */
export async function memberOf(db: Db, { uid, nick, av }: Player, career: number): Promise<RoomMember> {
  const { rating: pd = 0, wins = 0, races = 0 } = (await shownOf(db, uid)) ?? {};
  const r = clamp(Math.trunc(races), 0, MOST_RACES);
  const w = clamp(Math.trunc(wins), 0, r);
  return { uid, name: nick ?? NAMELESS, pd, av, w, r, sp: clamp(career, 0, 100) };
}
