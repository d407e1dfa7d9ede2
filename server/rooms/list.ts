/** A new room's code, and the rooms that wait for players. */

import { type CreateReply, RoomsQuery, type RoomsReply } from '../../src/rules/wire/rooms';
import { openRoute, playerRoute } from '../frame/routes';
import { keepCode, listedRooms } from './record';

const PAGE = 30;

export const create = playerRoute({
  method: 'POST',
  path: 'mp/create',
  perMinute: 20,
  transaction: false,
  async handle({ server, player }): Promise<CreateReply> {
    return { code: await keepCode(server, { members: [], pw: '', keptFor: [player.uid] }) };
  },
});

export const list = openRoute({
  method: 'GET',
  path: 'mp/rooms',
  // Of all players behind one address, some wait in the lobby.
  perMinute: 1200,
  query: RoomsQuery,
  handle: ({ live, query }): Promise<RoomsReply> => listedRooms(live, query.after ?? '', PAGE),
});
