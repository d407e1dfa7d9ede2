/** Gives each message of a room to those whom it concerns. */

import { own, textOf } from '../../core/json';
import { MPL } from '../../drive/netRace';
import type { RoomEvent } from '../../rules/wire/rooms';
import { type Heard, MATCHES, type Message } from '../matches';
import { hello, join, kicked, kickRed, leave, oda, pd, refusals } from './membership';
import { bump, dry, elim, finish, gate, remlobi, remreq } from './race';
import { cfg, rdy, zqrp, zqrs, zqrv } from './settings';
import { prep, prepok, prepx, start } from './start';

const HANDLERS: { [T in RoomEvent['t']]?: (message: Heard<T>, from: string) => void } = {
  ...refusals,
  ...{ hello, join, leave, kicked, kickRed, pd, oda },
  ...{ cfg, rdy, zqrp, zqrv, zqrs },
  ...{ prep, prepok, prepx, start },
  ...{ finish, gate, elim, bump, dry, remreq, remlobi },
};

/** `t` is the message's type, `message` all of it. */
export function onEvent(t: string, message: Message): void {
  for (const match of MATCHES) if (match.hears?.(message)) return;
  if (typeof message.host === 'string') MPL.host = message.host;
  own(HANDLERS, t)?.(message, textOf(message.uid));
}
