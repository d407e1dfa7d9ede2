/** What every process may know of a room. The room's own process keeps it fresh. */

import type { Live } from '../frame/live/live';

export interface RoomRecord {
  /** Account ids. */
  members: string[];
  /** Empty for an open room. */
  pw: string;
}

export async function readRoom(live: Live, code: string): Promise<RoomRecord | null> {
  return JSON.parse((await live.get(`room:${code}`)) ?? 'null');
}

export function writeRoom(live: Live, code: string, record: RoomRecord, ms: number): Promise<void> {
  return live.set(`room:${code}`, JSON.stringify(record), ms);
}
