/** The room's vote on another rating limit. The host proposes it, has said yes, and settles it. */

import { clamp } from '../../core/math';
import { MPL } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { mpIsHost, mpRealPlayers } from '../../drive/seats';
import { LOWEST_RATING_LIMIT, NO_RATING_LIMIT } from '../../rules/rating';
import { MPV } from '../state';

const VOTE_SECONDS = 20;

/** A limit as it comes from another client. */
export const limitFrom = (value: number): number => clamp(value, LOWEST_RATING_LIMIT, NO_RATING_LIMIT);

/** Ends the vote, and drops the host's next proposal. */
export function mpVoteReset(): void {
  Object.assign(MPV, { on: false, pick: null, sent: false, votes: {} });
}

export function openVote(limit: number): void {
  const votes = MPL.host ? { [MPL.host]: 1 } : {};
  Object.assign(MPV, { on: true, sent: false, prop: limitFrom(limit), t: VOTE_SECONDS, votes });
}

/** The players, the votes for yes, and all votes. */
export function mpVoteTally(): { n: number; yes: number; cast: number } {
  const votes = mpRealPlayers().map(({ uid }) => MPV.votes[uid]);
  return { n: votes.length, yes: votes.filter((vote) => vote === 1).length, cast: votes.filter(Boolean).length };
}

/** Settles the vote once its outcome is sure or its time is up. Whoever hasn't voted then has said no. */
export function mpVoteResolve(): void {
  if (!MPV.on || MPV.sent || !mpIsHost()) return;
  const { n, yes, cast } = mpVoteTally();
  const passes = 2 * yes > n;
  if (!passes && cast < n && MPV.t > 0) return;
  MPV.sent = true;
  MP.send({ t: 'zqrs', v: MPV.prop, ok: passes ? 1 : 0 });
}
