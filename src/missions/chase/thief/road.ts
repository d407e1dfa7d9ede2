/** The road as the thief reads it: which lanes he may enter, and how far they are open. */

import { MSN_CFG as C } from '../tuning';
import type { Civilian, Situation, Turn } from './mind';

/** He never moves in front of a player who is nearer than this, m. */
const PLAYER_ROOM = 15;

/** From his nose to the player's tail; positive when the player is wholly ahead. */
export const playerAhead = (s: Situation): number => -s.gap - 2 * C.carLen;

const playerIn = (s: Situation, lane: number): boolean =>
  Math.abs(s.pLane - lane) < 0.7 || (C.aggrOn && Math.abs(s.pTgt - lane) < 0.7);

export const onRoad = (s: Situation, lane: number): boolean => lane >= 0 && lane < s.lanes;

const roomAhead = (s: Situation, speed: number): number => C.civFront + Math.max(0, s.vT - speed) * C.civTau;
const roomBehind = (s: Situation, speed: number): number => C.civBack + Math.max(0, speed - s.vT) * C.civTau;

/** He may cut in close before this one. */
export const slowEnough = (s: Situation, car: Civilian): boolean => car.v < s.vT - 2;

function civilianBars(s: Situation, car: Civilian): boolean {
  if (!C.aggrOn) return Math.abs(car.rel) < C.civFree;
  if (car.rel >= 0) return car.rel - C.carLen < roomAhead(s, car.v);
  return -car.rel - C.carLen < (slowEnough(s, car) ? C.civCut : roomBehind(s, car.v));
}

function playerBars(s: Situation): boolean {
  if (!C.aggrOn) return Math.abs(s.gap) < PLAYER_ROOM;
  return s.gap >= 0 ? s.gap < Math.max(PLAYER_ROOM, roomBehind(s, s.vP)) : playerAhead(s) < roomAhead(s, s.vP);
}

export function free(s: Situation, lane: number): boolean {
  if (!onRoad(s, lane)) return false;
  for (const car of s.civ) if (car.lane === lane && civilianBars(s, car)) return false;
  return !(playerIn(s, lane) && playerBars(s));
}

/** Metres of open road before his nose. */
export function freeAhead(s: Situation, lane: number): number {
  let open = C.aggrFree;
  for (const car of s.civ) if (car.lane === lane && car.rel > 0) open = Math.min(open, car.rel - C.carLen);
  const player = playerAhead(s);
  return playerIn(s, lane) && player > 0 ? Math.min(open, player) : open;
}

type LaneTest = (s: Situation, lane: number) => boolean;

/** The side of a neighbour lane that passes the test, or 0; of two, either. */
export function pickAny({ s, random }: Turn, passes: LaneTest): number {
  const down = passes(s, s.lane - 1);
  const up = passes(s, s.lane + 1);
  if (down && up) return random() < 0.5 ? -1 : 1;
  return Number(up) - Number(down);
}

/** The same, but of two the one that is open for longer. */
export function pickFree(turn: Turn, passes: LaneTest = free): number {
  const { s } = turn;
  if (C.aggrOn && passes(s, s.lane - 1) && passes(s, s.lane + 1)) {
    const gain = freeAhead(s, s.lane + 1) - freeAhead(s, s.lane - 1);
    if (Math.abs(gain) > 1) return Math.sign(gain);
  }
  return pickAny(turn, passes);
}

/** The side of the free neighbour that is farthest from the player, or 0. */
export function awayFromPlayer(s: Situation): number {
  const down = free(s, s.lane - 1);
  const up = free(s, s.lane + 1);
  if (down && up) return s.pLane < s.lane ? 1 : -1;
  return Number(up) - Number(down);
}

/** He weaves through the traffic, which he does not while the player is alongside. */
export const weaving = (s: Situation): boolean => C.aggrOn && Math.abs(s.gap) >= C.aggrCalm;

/** The nearest civilian in his lane that he is coming up to. */
export function civAhead(s: Situation): Civilian | null {
  let reach = weaving(s) ? C.aggrLook : C.civAhead;
  let nearest: Civilian | null = null;
  for (const car of s.civ) {
    if (car.lane !== s.lane || car.rel <= 0 || car.rel >= reach || (C.aggrOn && car.v >= s.vT + 1)) continue;
    nearest = car;
    reach = car.rel;
  }
  return nearest;
}

const isNear = (car: Civilian): boolean => car.rel > -20 && car.rel < 70;

export const trafficNear = (s: Situation): boolean => weaving(s) && s.civ.some(isNear);
