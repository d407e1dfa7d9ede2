/** Passing messages on: only the fields that a message of its kind has, under its sender's name. */

import { ROOM_MESSAGES, type RoomMessage, type RoomWord } from '../../src/rules/wire/rooms';
import { encoded } from '../frame/sockets';

const FIELDS = new Map<RoomWord, readonly string[]>(
  Object.values(ROOM_MESSAGES).map(({ properties }) => [properties.t.const, Object.keys(properties)]),
);

/** The message as the others get it. */
export function signed(uid: string, message: RoomMessage): Record<string, unknown> {
  const copy: Record<string, unknown> = { uid };
  for (const field of FIELDS.get(message.t) ?? []) copy[field] = Reflect.get(message, field);
  return copy;
}

export const relayed = (uid: string, message: RoomMessage): Uint8Array => encoded(signed(uid, message));
