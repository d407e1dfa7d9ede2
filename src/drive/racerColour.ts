import { MPL } from './netRace';

/** The players' colours, in the order in which they joined the room. */
export const MP_COLS = ['#ffd166', '#4ecdc4', '#c86bd8', '#ff9f43'] as const;
const STRANGER = '#8593a8';

/** A racer's colour, by his seat in the room. */
export function mpColor(uid: string): string {
  const seat = MPL.players.findIndex((player) => player.uid === uid);
  return seat < 0 ? STRANGER : MP_COLS[seat % MP_COLS.length];
}
