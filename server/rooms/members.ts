/** What a room and its races need to know of a player: from his account and his save, never from his own word. */

import { fieldsOf, finite, own, parseRecord } from '../../src/core/json';
import { clamp } from '../../src/core/math';
import type { RoomMember } from '../../src/rules/wire/rooms';
import { prepared } from '../frame/database/prepared';
import type { Db } from '../frame/database/tables';
import type { Player } from '../frame/service';
import { type SaveRow, storedSave } from '../saves/tables';

/** Whoever has chosen no name yet goes by this one. */
export const NAMELESS = 'OYUNCU';
/** The car of whoever has not saved yet. */
export const FIRST_CAR = 'hatch';

export interface Garage {
  /** The chosen car. */
  car: string;
  owns(car: string): boolean;
}

export function garageIn(stored: SaveRow | undefined): Garage {
  const cars = fieldsOf(parseRecord(stored?.save).cars);
  return { car: stored?.car || FIRST_CAR, owns: (car) => Boolean(own(cars, car)) };
}

export const garageOf = async (db: Db, uid: string): Promise<Garage> => garageIn(await storedSave(db, uid));

const ratingOf = prepared((db, { uid }: { uid: string }) =>
  db.selectFrom('saves').select('rating').where('uid', '=', uid),
);

export const storedRating = async (db: Db, uid: string): Promise<number> =>
  (await ratingOf(db, { uid }))[0]?.rating ?? 0;

/** `career` is the percentage that the game shows: nothing depends on it. */
export async function memberOf(db: Db, { uid, nick, av }: Player, career: number): Promise<RoomMember> {
  const stored = await storedSave(db, uid);
  const { wins, races } = fieldsOf(parseRecord(stored?.save).stat);
  const sp = clamp(career, 0, 100);
  return { uid, name: nick ?? NAMELESS, pd: stored?.rating ?? 0, av, w: finite(wins), r: finite(races), sp };
}
