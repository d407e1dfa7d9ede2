/** Declining a match. Its room may be open by then, in another process, or may open later. */

import type { Ok } from '../../src/rules/wire/common';
import { DeclineBody } from '../../src/rules/wire/leagues';
import { Refusal } from '../frame/refusal';
import { playerRoute } from '../frame/routes';
import type { Server } from '../frame/service';
import { RECORD_MS, readRoom } from '../rooms/record';
import { roomsOf } from '../rooms/room';

const DECLINED = 'match declined';
const keyOf = (code: string): string => `${DECLINED}:${code}`;

/** Who has declined it. */
export const declinerOf = ({ live }: Server, code: string): Promise<string | null> => live.get(keyOf(code));

export const decline = playerRoute({
  method: 'POST',
  path: 'mp/ligdecline',
  body: DeclineBody,
  transaction: false,
  async handle({ live, player, body: { code } }): Promise<Ok> {
    const room = await readRoom(live, code);
    if (!room?.match?.uids.includes(player.uid)) throw new Refusal(404, 'nomatch');
    await live.set(keyOf(code), player.uid, RECORD_MS);
    await live.publish(DECLINED, `${code} ${player.uid}`);
    return { ok: 1 };
  },
});

export const listenForDeclined = (server: Server): Promise<() => void> =>
  server.live.subscribe(DECLINED, (text) => {
    const [code, uid] = text.split(' ');
    const room = roomsOf(server).get(code);
    room?.arrangement?.declined?.(room, uid);
  });
