/** The rooms' share in their process's life. */

import { setTimeout as pause } from 'node:timers/promises';
import { perServer, type Server } from '../frame/service';
import { RECORD_MS } from './record';
import { passOn, type Room, roomsOf, share } from './room';

/** ms; a race that is being put on record has begun. */
const STORED_SOON = 20;

const renewing = perServer(() => ({ stop() {} }));

/** Renews what the other processes know, for as long as this one has rooms. */
export function keepSharing(server: Server): void {
  const renew = (): void => {
    for (const room of roomsOf(server).values()) share(room);
    keepSharing(server);
  };
  renewing(server).stop = server.clock.after(RECORD_MS / 3, renew);
}

/** Lets the last races end; no new one begins by now. Then the rooms go to whichever process is there for them. */
export async function endRaces(server: Server): Promise<void> {
  async function end(room: Room): Promise<void> {
    while (room.starting) await pause(STORED_SOON);
    await room.race?.ended;
    await room.race?.stored;
    passOn(room, 'wanted');
  }
  await Promise.all([...roomsOf(server).values()].map(end));
  renewing(server).stop();
}
