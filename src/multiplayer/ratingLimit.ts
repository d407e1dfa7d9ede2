/** The room's limit on the rating of a car. */

import { MPL, type RoomPlayer } from '../drive/netRace';
import { MP } from '../drive/racers';
import { mpIsHost } from '../drive/seats';
import { NO_RATING_LIMIT } from '../rules/rating';
import { myZQR } from '../vehicle/rating';

export const roomZqrLim = (): number => MPL.maxTier || NO_RATING_LIMIT;

/** A player's rating: the own one as it is now, another's as the server has told it. */
export const plyZqr = ({ uid, pd = 0 }: RoomPlayer): number => (uid === MP.you ? myZQR() : pd);

/** Whether the player hosts a room and the own car is over its limit. */
export const mpHostOverLim = (): boolean => MP.active && mpIsHost() && myZQR() > roomZqrLim();
