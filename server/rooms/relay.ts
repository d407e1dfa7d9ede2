/** Passing messages on: only the fields that a message of its kind has, under its sender's name. */

import { ROOM_MESSAGES, type RoomMessage, type RoomWord } from '../../src/rules/wire/rooms';
import { encoded } from '../frame/sockets';

const FIELDS = new Map<RoomWord, ReadonlySet<string>>(
  Object.values(ROOM_MESSAGES).map(({ properties }) => [properties.t.const, new Set(Object.keys(properties))]),
);

/** The message as the others get it. */
export function signed(uid: string, message: RoomMessage): Record<string, unknown> {
  const copy: Record<string, unknown> = { uid };
  for (const field of FIELDS.get(message.t) ?? []) copy[field] = Reflect.get(message, field);
  return copy;
}

export const relayed = (uid: string, message: RoomMessage): Uint8Array => encoded(signed(uid, message));

/** No state of a game takes more of the others' lines, in bytes: the longest has 310. */
const LONGEST = 350;

/**
 * The same, for what comes all the time: a message goes on in its own words, unless it has foreign fields or is longer than
 * any game would write it.
 */
export function forwarded(uid: string, message: RoomMessage, text: string): Uint8Array {
  const fields = FIELDS.get(message.t);
  for (const field in message) if (!fields?.has(field)) return relayed(uid, message);
  const bytes = Buffer.from(`{"uid":"${uid}",${text.slice(text.indexOf('{') + 1)}`);
  return bytes.length > LONGEST ? relayed(uid, message) : bytes;
}
