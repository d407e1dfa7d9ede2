/** What the daily mission offers, and which wins are believed. */

import { DAY_MS, dayAt, ZONE_MS } from '../../src/rules/day';
import type { MissionEndBody, MissionKind } from '../../src/rules/wire/missions';

/** They take turns, day by day. Only a mission that the game can start belongs here. */
export const MISSIONS_IN_TURN: readonly MissionKind[] = ['polis', 'konteyner', 'kargo'];

export const [EASY, NORMAL, HARD] = [0, 1, 2];

/** Coins, by difficulty. */
export const FULL_REWARDS = [1500, 2000, 3000];
export const REPLAY_REWARDS = FULL_REWARDS.map((coins) => Math.round(coins * 0.4));
export const PER_DAY = { full: 3, replays: 5, doublings: 2 };
export const AD_FACTOR = 2;

/** The server's day at a time: its date, its mission, and when it ends. */
export function missionDay(now: number, turn = MISSIONS_IN_TURN) {
  const number = Math.floor((now + ZONE_MS) / DAY_MS);
  return { date: dayAt(now), mission: turn[number % turn.length], ends: (number + 1) * DAY_MS - ZONE_MS };
}

interface Terms {
  mission: MissionKind;
  level: number;
}

/** In seconds. A spike strip may stop the thief early; any other takedown is allowed only after following him. */
function soonestWin({ mission, level }: Terms, method: unknown): number {
  if (mission !== 'polis') return 60;
  if (method === 'spike') return 6;
  return level === EASY ? 125 : 130;
}

/** Events are no evidence: only the first 64 arrive. */
export function isBelievableWin(run: Terms, { ok, t, log, res }: MissionEndBody, secondsOpen: number): boolean {
  return ok === 1 && log.ph.at(-1)?.[0] === 'win' && t <= secondsOpen && t > soonestWin(run, res.method);
}
