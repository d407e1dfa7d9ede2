/** Who sits in the room. */

import { MPL, type RoomPlayer } from './netRace';
import { MP } from './racers';

/** Whether the player hosts the room; until the server has named a host, the first in the list counts as one. */
export const mpIsHost = (): boolean => MP.you !== '' && (MPL.host || MPL.players[0]?.uid) === MP.you;

export const plyByUid = (uid: string): RoomPlayer | undefined => MPL.players.find((player) => player.uid === uid);

/** The player's own entry. */
export const mpMe = (): RoomPlayer | undefined => plyByUid(MP.you);

/** Everybody in the room who is no bot. */
export const mpRealPlayers = (): RoomPlayer[] => MPL.players.filter(({ bot }) => !bot);

/** Alone in the room, but for bots. */
export const mpBotsOnly = (): boolean => MP.active && mpRealPlayers().every(({ uid }) => uid === MP.you);
