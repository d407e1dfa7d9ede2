/** The players who wait for an opponent, in whatever process, and taking two of them out together. */

import { clamp } from '../../src/core/math';
import type { RatingWindow } from '../../src/rules/wire/leagues';
import type { Server } from '../frame/service';
import { keepCode, type Match } from '../rooms/record';
import { noteMatch } from './failures';
import { askWhomHeHasMet, knownToHaveMet } from './pairs';

/** Ratings beyond these are taken for the last of them. */
const [LOWEST, HIGHEST] = [300, 800];
/** So far apart two can be. While few are waiting, it grows for whoever has waited. */
const NEAR = { from: 100, step: 50, most: HIGHEST - LOWEST };
const FEW = 10;
/** A process renews what it knows three times as often. */
const WAITING_MS = 15_000;
const PAGE = 200;
const MOST_TRIED = 10;
export const FOUND = 'match found';

export interface Waiting {
  readonly kind: Match['kind'];
  /** Only players of one queue meet. */
  readonly queue: string;
  readonly uid: string;
  readonly name: string;
  rating: number;
  /** How far from his own rating the opponent's may be. */
  reach: number;
  /** He is known to come to his matches; for now he wants only such opponents. */
  isReliable: boolean;
  isWary: boolean;
}

type Player = Pick<Waiting, 'uid' | 'name' | 'rating'>;

/** What each process tells its own of the two. */
export interface Found {
  kind: Match['kind'];
  code: string;
  players: Player[];
}

const centreOf = (rating: number): number => clamp(rating, LOWEST, HIGHEST);
export const apart = (one: number, other: number): number => Math.abs(centreOf(one) - centreOf(other));
export const windowOf = ({ reach }: Waiting): RatingWindow => ({ fark: reach, alt: LOWEST, ust: HIGHEST });

/** Entries are named so that they stand in the order of their ratings. */
const orderOf = (rating: number): string => String(centreOf(rating)).padStart(4, '0');
const nameOf = ({ rating, uid }: Player): string => `${orderOf(rating)} ${uid}`;

/** Whoever has paid for a band meets anybody in it. */
export async function reachAfter({ live }: Server, { kind, queue }: Waiting, steps: number): Promise<number> {
  if (kind === 'prize') return NEAR.most;
  return (await live.size(queue)) > FEW ? NEAR.from : Math.min(NEAR.from + steps * NEAR.step, NEAR.most);
}

export const wait = ({ live }: Server, waiting: Waiting): Promise<void> =>
  live.enter(waiting.queue, nameOf(waiting), JSON.stringify(waiting), WAITING_MS);

export const stopWaiting = ({ live }: Server, waiting: Waiting): Promise<boolean> =>
  live.leave(waiting.queue, nameOf(waiting));

/** False once somebody has taken him out. */
export const isWaiting = async ({ live }: Server, waiting: Waiting): Promise<boolean> =>
  (await live.entry(waiting.queue, nameOf(waiting))) !== null;

const reachOf = (one: Waiting, other: Waiting): number => Math.min(one.reach, other.reach);

/** A wary player wants somebody who is known to come. */
const suit = (one: Waiting, other: Waiting): boolean =>
  (one.isReliable || !other.isWary) && (other.isReliable || !one.isWary);

/** Those whom he can meet, as far as is known without asking the database; the nearest first. */
async function candidatesFor(server: Server, own: Waiting): Promise<Waiting[]> {
  const { live, draw } = server;
  const distance = (other: Waiting): number => apart(other.rating, own.rating);
  const lowest = orderOf(centreOf(own.rating) - own.reach);
  const entries = await live.page(own.queue, lowest, PAGE);
  const hasMet = knownToHaveMet(server, own.kind, own.uid);
  return (
    entries
      .map(([, text]): Waiting => JSON.parse(text))
      .filter(({ uid }) => uid !== own.uid && !hasMet.has(uid))
      .filter((other) => suit(own, other) && distance(other) <= reachOf(own, other))
      // Of many who are equally near, each is to try another first.
      .map((other) => ({ other, order: distance(other) + draw(1000) / 1000 }))
      .sort((a, b) => a.order - b.order)
      .slice(0, MOST_TRIED)
      .map(({ other }) => other)
  );
}

/** Brings a waiting player together with another, if one can be had. */
export async function findOpponent(server: Server, own: Waiting): Promise<void> {
  const { live } = server;
  const { kind, queue } = own;
  const candidates = await candidatesFor(server, own);
  if (!candidates.length) return;
  const hasMet = await askWhomHeHasMet(server, kind, own.uid);
  for (const other of candidates) {
    const uids = [own.uid, other.uid];
    if (hasMet.has(other.uid) || !(await live.leave(queue, nameOf(own), nameOf(other)))) continue;
    const match = { kind, uids, reach: reachOf(own, other), ratings: [own.rating, other.rating] };
    const code = await keepCode(server, { members: [], pw: '', keptFor: uids, match });
    await noteMatch(server, code, uids);
    const players = [own, other].map(({ uid, name, rating }) => ({ uid, name, rating }));
    return live.publish(FOUND, JSON.stringify({ kind, code, players } satisfies Found));
  }
}
