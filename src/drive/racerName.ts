import { own } from '../core/json';
import { _L } from '../i18n/text';
import { LS } from './level';
import { MPL, MPR } from './netRace';
import { FRO } from './racers';

/** The name shown for a friend on a free ride, a championship's bot, or a player in the room or in its race. */
export function mpName(uid: string): string {
  const friend = FRO.on ? own(FRO.names, uid) : undefined;
  const seated = MPL.players.find((player) => player.uid === uid)?.name;
  return friend || own(LS.byName, uid) || seated || own(MPR.names, uid) || _L('RAKİP');
}
