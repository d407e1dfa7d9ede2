import { FRO, LS } from '../career/state';
import { own } from '../core/json';
import { _L } from '../i18n/text';
import { MPL } from './state';

// A racer is a friend on a free ride, a championship's bot, or a player in the room.
/** A racer's name as shown. */
export function mpName(uid: string): string {
  const friend = FRO.on ? own(FRO.names, uid) : undefined;
  return friend || own(LS.byName, uid) || MPL.players.find((player) => player.uid === uid)?.name || _L('RAKİP');
}
